#pragma once

#include <array>
#include <functional>
#include <optional>

#include "engine/SceneControl.h"
#include "platform/quorral/display/Sprite.h"
#include "vorel/core/TaskQueue.h"

namespace quorralbuilder {
struct BuildResult;
}

namespace yolkmote {

using quorral::Event;
using runtime::always;
using runtime::guard;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;
using vorel::TaskQueue;

/// What a sentence of the guide asks the screen to do, by number.
using GuideAction = Later<void(int32_t action)>;
/// What an arrow of the guide points at: centre x and y in the scene, width, height; or nothing.
using GuidePlace = std::optional<std::array<double, 4>>;
using GuideArrow = Later<GuidePlace(int32_t arrow)>;

/// A screen or a dialog. The engine's stack sets it up through its queue, places it, advances it
/// and takes it away again, and tells it so through the hooks below.
class BaseScene : public quorral::Sprite, public SceneControl {
 public:
  /// How the stack draws a scene over those below it.
  enum Type {
    TYPE_COVER_ALL = 0,       ///< hides everything below
    TYPE_CAPTURED_COVER = 1,  ///< shows one picture of what is below
    TYPE_MODAL = 2,           ///< over a blocker for touches
    TYPE_FREE = 3,            ///< floats; never counts as the front scene
    TYPE_MODAL_COVER = 4      ///< as modal, but leaves the shop buttons alone
  };

  /// Clears the back and room actions of whatever is on screen: they come back when this scene is
  /// popped.
  explicit BaseScene(Type type);
  void dispose() override;

  JugglerEx& getSceneJuggler() override { return *juggler; }
  double getSceneFrameRate() override;

  // Called by the engine.
  void processSetupProgress(Later<void(double)> onProgress);
  virtual void cancelSetup() {}
  void endQueue() { queue->end(); }
  virtual void advanceTime(double seconds);
  virtual void onFocusLost() { focusLost(); }
  virtual void onFocusGainedStart() {}
  virtual void onFocusGainedFinish() { focusGainedFinish(); }
  virtual void onFocusGainedInterrupt() {}
  /// One slice of catching up after an absence; `clientTime` is the clock of that catching up.
  virtual void advanceTimeOnFocusGained(double seconds, uint32_t clientTime);
  virtual bool usesGradualFocusGained() const { return false; }
  virtual bool needsManualTransition() const { return false; }
  virtual bool isSkipUnchangedFrames() const { return true; }
  // What a scene may tell of itself; the engine doesn't ask.
  virtual bool needsLoadingTips() const { return false; }
  virtual bool needsForceClearCache() const { return false; }
  virtual void disposeForCache() {}
  bool isPermanentScene() const { return scenePermanent; }
  Type getType() const { return type; }
  void setType(Type value) { type = value; }
  /// Disposes the scene unless it is permanent.
  void removedFromStack();

  /// The action of the back button and the hardware key; overrides begin with the base's, which
  /// lets the scene below restore its menu bars.
  virtual void backButtonCallback();
  virtual bool isClosing() const { return false; }
  /// Without menu bars of its own it has those of the scene below.
  virtual bool hasMenuBars() const { return true; }
  /// While the front scene waits for the server, the ways back and home do nothing.
  virtual bool isBusy() const { return false; }

  bool disabledUpperButton = false;  ///< while on top, the menu's currency buttons are off

 protected:
  /// Adds the scene's loads to `queue` and starts it with `onProgress`.
  virtual void setupProgress(Later<void(double)> onProgress);
  /// The same for a permanent scene that was set up before.
  virtual void setupProgressForPermanent(Later<void(double)> onProgress);
  virtual void addedToContainer() {}
  virtual void transitionCloseFinished() {}  ///< the screen is covered; the set-up begins
  virtual void transitionOpenFinished() {}   ///< the scene is fully visible
  virtual void focusLost() {}
  virtual void focusGainedFinish() {}
  virtual void pressedBackFromContainer();
  virtual void removedPushedSceneFromContainer();

  virtual void setBackButtonCallback(Later<void()> callback);
  void setRoomButtonCallback(Later<void()> callback);
  /// For main scenes: applies the flags and brings the menu bars on the stack.
  void showResidentMenuUI(int32_t visibleFlags);
  void setVisibleState(int32_t visibleFlags);

  /// Starts the guide talk of a notice flag if the player may see it now.
  bool processNoticeTutorial(int32_t noticeFlag, GuideAction noticeTutorialAction = {},
                             GuideArrow arrowPosCallback = {}, Later<void()> showFinishFunc = {});
  bool resumeNoticeTutorial(int32_t noticeFlag, GuideAction callback = {},
                            GuideArrow guideCallback = {});

  /// A panel above all scenes. While it is the topmost, the back key and button are its own.
  void addPopup(const Ptr<quorral::DisplayObject>& object, Later<void()> backButtonFunc = {});
  void removePopup(const Ptr<quorral::DisplayObject>& object, bool dispose = true);

  /// Builds the scene's layout as a task of `queue` and adds it as `displaySprite`. What `built`
  /// loads through the queue is waited for, too.
  void loadLayout(const Value& layout,
                  std::function<void(const quorralbuilder::BuildResult&)> built);

  Ptr<quorral::Sprite> displaySprite;  ///< the root of the built layout, a child of the scene
  Ptr<TaskQueue> queue = std::make_shared<TaskQueue>();
  Ptr<JugglerEx> juggler = std::make_shared<JugglerEx>();
  bool scenePermanent = false;  ///< survives leaving the stack
  Type type;
  Later<void()> currentBackButtonCallback, currentRoomButtonCallback;

 private:
  int32_t currentVisibleState_ = 0;
};

}  // namespace yolkmote
