#pragma once

#include <deque>
#include <map>

#include "engine/BaseScene.h"
#include "engine/LockKey.h"
#include "engine/motion/TransitionEffect.h"
#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Image.h"
#include "platform/quorral/textures/AssetManager.h"
#include "quorralbuilder/engine/UIBuilder.h"

namespace quorral {
class SwipeRecognizer;
}
namespace runtime {
class Window;
}

namespace yolkmote {

class AssetMediator;
class GuideTalkPanel;
class YolkmoteTouchProcessor;

/// The root of the display tree and the program's centre: frame loop, scene stack, locks, focus,
/// recovery. Nearly everything is reached through its static functions; there is one engine.
class Engine : public quorral::Sprite {
 public:
  // Scene events.
  static constexpr const char* FINISHED_TRANSITION_EFFECT_OPEN = "finished_transition_open";
  static constexpr const char* FINISHED_TRANSITION_EFFECT_CLOSE = "finished_transition_close";
  static constexpr const char* ADDED_SCENE_TO_CONTAINER = "added_scene_to_container";
  static constexpr const char* REMOVED_SCENE_FROM_CONTAINER = "removed_scene_from_container";
  static constexpr const char* REFRESHED_SCENE_CONTAINER = "refreshed_scene_container";
  static constexpr const char* PRESSED_BACK_FROM_CONTAINER = "pressed_back_from_container";
  static constexpr const char* REMOVED_PUSHED_SCENE_FROM_CONTAINER =
      "removed_pushed_scene_from_container";
  static constexpr const char* UPDATE_SCENE = "update_scene";

  // ---- start -------------------------------------------------------------------------------
  struct Settings {
    std::function<Ptr<BaseScene>()> initialScene;
    int32_t width = 640, height = 1136, margin = 30;  ///< the design canvas and its side margin
    std::string assetsDir = "assets";
    int32_t platform = 3;  ///< 0 iOS, 1 Android, 2 Windows, 3 other
    std::string applicationVersion = "1.0.0";
  };
  /// Creates the display over the window and starts everything; there must be no engine yet.
  static void init(runtime::Window& window, const Settings& settings);
  /// One frame of the program: input, engine update, drawing.
  static void nextFrame();
  /// Takes everything down again, in the order that leaves nothing behind.
  static void shutdown();
  static Engine* ifRunning();

  explicit Engine(const Settings& settings);
  ~Engine() override;

  // ---- geometry, platform, services --------------------------------------------------------
  static int32_t sceneX();  ///< letterbox offsets of the scene container on the stage
  static int32_t sceneY();
  static int32_t sceneWidth();
  static int32_t sceneHeight();
  static int32_t sceneWidthMargin();
  static int32_t sceneHeightMargin();
  static int32_t sceneWidthAndMargin();
  static const quorral::Rectangle& getSceneBounds();
  /// A point inside an object in scene coordinates.
  static quorral::Point getCoordGlobal(const quorral::DisplayObject& object, double x = 0,
                                       double y = 0);

  static int32_t platform();
  static bool isMobilePlatform() { return platform() == 0 || platform() == 1; }
  static bool isIosPlatform() { return platform() == 0; }
  static bool isAndroidPlatform() { return platform() == 1; }
  static std::string getPlatform() { return isIosPlatform() ? "ios" : "android"; }
  static bool isIosLayout() { return true; }
  static const std::string& applicationVersion();
  static const std::string& getLocale();
  /// Keeps the current locale for a code that the game doesn't know.
  static void setLocale(const std::string& code);

  static quorral::AssetManager& assetManager();
  static AssetMediator& assetMediator();
  static quorralbuilder::UIBuilder& uiBuilder();

  static constexpr double REQUESTED_FRAMERATE = 30;  ///< unless a scene wants another

  // ---- clocks ------------------------------------------------------------------------------
  static uint32_t now();  ///< scaled game time, milliseconds
  /// Whether now() has reached that millisecond.
  static bool hasCome(uint32_t time) { return static_cast<int32_t>(now() - time) >= 0; }
  static int32_t elapsed();       ///< the frame's scaled step, milliseconds
  static uint32_t currentTime();  ///< real milliseconds at the start of the frame
  static int32_t serverTimeOffsetSec();
  static void setServerTimeOffsetSec(int32_t seconds);
  static JugglerEx& tweenJuggler();
  static JugglerEx& realTimeJuggler();  ///< unscaled, and goes on while suspended
  static void addSequentialCallback(Later<void()> callback);
  static void suspend(bool on, bool focusLost = false);
  static bool isSuspended();
  // Measures the frame rate between the two calls; the second logs it.
  static void startAggregateFps();
  static void finishAggregateFps();

  // ---- scene stack -------------------------------------------------------------------------
  /// Replaces the whole stack.
  static void switchScene(Ptr<BaseScene> scene, int32_t transition = TransitionEffect::TYPE_FADE,
                          double delay = 0.5, bool leaveTutorialScene = false);
  /// Hears of the next scene at every switch, just before the old ones go.
  static void setSwitchObserver(Later<void(const BaseScene&)> observer);
  static void pushScene(Ptr<BaseScene> scene, int32_t transition = TransitionEffect::TYPE_NONE,
                        bool useLoading = true);
  static void popScene(Ptr<BaseScene> scene, int32_t transition = TransitionEffect::TYPE_NONE);
  static void sceneMoveToMostFront(const Ptr<BaseScene>& scene);
  /// The next switch calls `interrupt` first and goes on when the continuation is called, or at
  /// once when the owner of `interrupt` is gone.
  static void setInterruptFunctionAtSwitchScene(Later<void(Later<void()>)> interrupt);

  /// Any scene may replace the stack.
  static bool checkSwitchScene(const BaseScene&) { return true; }

  /// Tells the scene whose menu bars show once this one has gone; without one, the front scene.
  static void dispatchEventToPreviousScene(const char* event, const BaseScene* leaving = nullptr);
  static void broadcastEventToSceneStackWith(const std::string& type, Value data = {});
  static Ptr<BaseScene> getTopScene();
  static bool isTopScene(const BaseScene* scene);
  /// The topmost scene that is not free, or the one so many below it; null when there is none.
  static Ptr<BaseScene> frontScene(int32_t depth = 0);
  template <class T>
  static Ptr<T> getSceneFromStack() {
    for (const auto& scene : sceneStack()) {
      if (auto found = std::dynamic_pointer_cast<T>(scene)) return found;
    }
    return nullptr;
  }
  template <class T>
  static bool containsSceneStack() {
    return getSceneFromStack<T>() != nullptr;
  }
  static bool containsSceneContainer(const quorral::DisplayObject* object);
  static const Ptr<quorral::Sprite>& getSceneContainer();
  static const Ptr<quorral::Sprite>& getPopupContainer();
  static const std::vector<Ptr<BaseScene>>& sceneStack();  ///< bottom first

  /// The halves of a transition effect; the callback runs when the screen is covered or free again.
  static void closeTransition(Later<void()> callback, int32_t type, bool priority = false);
  static void openTransition(Later<void()> callback = {}, int32_t type = -1, bool priority = false);
  static void resetMask();

  // ---- locks and input ---------------------------------------------------------------------
  // A lock keeps the player from the screens, but never from a popup that lies over them.
  static void lockTouchInput(const LockKey& key);
  static void unlockTouchInput(const LockKey& key);
  static void unlockTouchInputForce();
  /// Only if a screen loads, whose coming or going releases it.
  static void lockWhileLoading();
  static bool isTouchInputLocked();
  /// Whether anybody holds a lock, also while a popup makes up for it.
  static bool hasLocks();
  static void cancelTouches();
  /// To the left or right, and by their speed alone.
  static void setSwipeGestureDefaultParam(quorral::SwipeRecognizer& recognizer);
  /// Seconds for which a load may keep the player waiting before the overlay tells of it.
  static constexpr double LONGEST_SILENT_LOAD = 1;
  static void showLoading(const LockKey& key = 0, bool loadingMode = false);
  static void hideLoading(const LockKey& key = 0);
  static void hideLoadingForce();
  static void showLoadingWithoutLock();
  /// One for each key, in the order in which they came; it hears of every touch until it is
  /// removed, its owner is gone, or a switch.
  using TouchCallback = Later<void(const quorral::Touch&)>;
  static void addTouchStageCallback(const LockKey& key, TouchCallback callback);
  static void removeTouchStageCallback(const LockKey& key);
  /// Switches all buttons below `parent` to `flag`, and those chosen to the contrary.
  static void setDisabledExceptSpecificButton(
      quorral::DisplayObjectContainer& parent, bool flag,
      const std::vector<const quorral::DisplayObject*>& buttons);

  // ---- focus, back key, recovery -----------------------------------------------------------
  static void setHardwareBackKeyFunction(Later<void()> callback);
  static void removeHardwareBackKeyFunction() { setHardwareBackKeyFunction({}); }
  /// What the back key does now.
  static Later<void()> getHardwareBackKeyFunction();
  /// The topmost popup's action if one is open, else the scene's, or none while that is busy.
  static Later<void()> backActionOver(Later<void()> sceneAction);
  static void setRecoverSceneFunction(Later<void()> callback);
  /// Resets everything in doubt, then runs the recover function.
  static void recoverScene();
  static void procErrorOccurred();
  static void setForceRecoverScene();
  static bool ping(Later<void(int32_t)> callback);

  /// Runs a hook; what it throws costs that hook and nothing else.
  static void attempt(const std::function<void()>& work);
  /// Reports an unexpected failure, a bounded number of times; never twice the same.
  static void traceLog(const std::exception& error, const std::string& details = "");
  static void traceLog(const std::string& text, const std::string& details = "");
  // For what must hold: the first reports it and goes on, the second throws.
  static void assertWithTraceLog(bool condition, const Value::List& details = {});
  static void assertWithError(bool condition, const Value::List& details = {});

  // ---- layouts, popups, caches -------------------------------------------------------------
  using BuildResult = quorralbuilder::BuildResult;
  /// `layout` is a name, a JSON text or a parsed document. Loads what it needs, then builds it.
  static void setupLayout(const Value& layout, Later<void(const BuildResult&)> callback,
                          int32_t cacheMode = 0);
  /// The same as a task of a queue, which then also waits for what the layout's parts load.
  static void setupLayoutForTask(const Ptr<TaskQueue>& queue, const Value& layout,
                                 Later<void(const BuildResult&)> callback, int32_t cacheMode = 0);
  /// A modal one takes the back key, and no lock keeps the player from it.
  static void addPopUp(const Ptr<quorral::DisplayObject>& popup, bool isModal = true,
                       Later<void()> backAction = {});
  /// Null takes the topmost one.
  static void removePopUp(const Ptr<quorral::DisplayObject>& popup = nullptr, bool dispose = true,
                          bool all = false);
  static void clearCache();
  static Ptr<GuideTalkPanel> getGuideTalkPanel();  ///< null while no talk runs
  static bool resumeGuideTalk(GuideAction callback = {}, GuideArrow guideCallback = {});
  static void removeSpineCache(const std::string& name, int32_t cacheMode = 0);

  // ---- small chores with the server --------------------------------------------------------
  static void sendReceiptForiOS(bool normal, Later<void(int32_t)> callback);
  static void sendReceiptDirect(const std::string& receipt, bool normal,
                                Later<void(int32_t)> callback);
  static void showGetPurchaseItem(const Value& getItemResults, Later<void()> callback);
  static void checkPushToken(Later<void()> callback = {});
  static void procAppsFlyer(Later<void()> callback = {});
  static void setCountryCode(int32_t code);
  static int32_t getCountryCode();
  static bool isJapanIp() { return getCountryCode() == 1; }

 private:
  struct Impl;
  static Impl& state();
  static const Ptr<Engine>& singleton();

  // Start.
  void bindServices();
  void listen();
  void loadAssets();
  void startInitialScene();
  void fit();  ///< letterboxes the design canvas on the window

  // Frame.
  static void update();
  static void advanceGame(double seconds);
  static void runSequentialCallbacks();

  // Layouts. What a layout's parts load joins the queue when there is one.
  static void buildLayout(const Ptr<TaskQueue>& queue, const Value& layout,
                          Later<void(const BuildResult&)> callback, int32_t cacheMode);

  // Scenes.
  static bool containsScene(const Ptr<BaseScene>& scene);
  static void send(const Ptr<BaseScene>& scene, const char* event);
  static void replaceStack(const Ptr<BaseScene>& scene, int32_t transition, double delay,
                           bool leaveTutorialScene);
  static void leaveScenes(const Ptr<BaseScene>& next, bool keepsPicture, bool leaveTutorialScene);
  static void finishSwitch(const Ptr<BaseScene>& scene, double delay, int32_t change);
  static void finishPush(const Ptr<BaseScene>& scene);
  static void beginSetup(const Ptr<BaseScene>& scene);
  static void runSetup(const Ptr<BaseScene>& scene, std::function<void()> completed);
  static void endSetup(const Ptr<BaseScene>& scene);
  static void watchSetup(const Ptr<BaseScene>& scene, int32_t count);
  static void stopWatching();
  static void checkTimeout(const Ptr<BaseScene>& scene, int32_t count);
  /// The highest scene of a type, as an index; 0 when there is none.
  static int32_t lastOf(BaseScene::Type type);
  static void refreshSceneContainer(const Ptr<BaseScene>& source, bool fromPop = false);
  static void tellRefreshed(const Ptr<BaseScene>& source, bool fromPop);
  /// One picture of the scenes from an index up to the topmost captured cover; null for nothing.
  static Ptr<quorral::Image> captureStack(int32_t from);
  static Ptr<quorral::Image> captureContainer();
  static void showCapture(const Ptr<quorral::Image>& picture);
  static void updateMetalButtonEnabled();

  // Input, focus, keys.
  static void onStageTouch(Event& event);
  static void onFocusLost();
  static void onFocusGained();
  static void finishFocusGained(bool interrupted);
  static bool processAdvanceTimeOnFocusGained();
  static void catchUp();
  static void checkConnectedSession();
  static void onKeyDown(Event& event);
  static void onKeyUp(Event& event);
  static void sendTrace(std::string trace, const std::string& details, bool sendable);

  std::unique_ptr<Impl> impl_;
  Ptr<quorral::Sprite> bars_;  ///< what covers the screen beside the canvas
};

}  // namespace yolkmote
