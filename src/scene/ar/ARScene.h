#pragma once

#include <list>

#include "scene/ar/CameraTalk.h"
#include "scene/ar/LightingManager.h"
#include "scene/ar/Palette.h"
#include "scene/ar/Photo.h"
#include "scene/ar/TrackingManager.h"
#include "scene/ar/YolkmoteView.h"

namespace yolkmote {

/// The camera, with creatures in the picture. The way to it is enterCamera().
class ARScene : public Screen {
 public:
  ARScene();

  void advanceTime(double seconds) override;
  bool isSkipUnchangedFrames() const override { return false; }
  void backButtonCallback() override;
  void dispose() override;

 private:
  enum Phase { LOADING, LIVE, CAPTURED, OFF };
  static constexpr const char *PALETTE = "yolkmoteListContainer", *LIGHTING = "lightingContainer";

  // The screen and its buttons: ARScene.cpp.
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void focusLost() override;
  void focusGainedFinish() override;
  bool isShow(const char* panel) const { return part(panel)->visible(); }
  void showPanel(const char* panel, const std::string& tween);
  void hidePanel(const char* panel, Later<void()> hidden = {});
  void togglePalette();
  void toggleLighting();
  void switchARMode(bool on);
  void changeCamera();
  void turnCameraAround();
  void finishCamera();
  void leave();
  void noticeTutorialAction(int32_t index);
  GuidePlace getGuideArrowPos(int32_t index) const;
  void guideTo(std::optional<std::string> button);
  void updateButtons();
  /// After what the guide waits for, and only then.
  void resumeTalk(CameraArrow done);
  void moveGuideArrow();

  // The creatures: ARCreatures.cpp.
  bool isPlaceableYolkmote() const;
  void createYolkmote(int32_t yolkmoteId, Later<void()> placed, bool visibleTargetMark = false);
  void setSelectedYolkmote(YolkmoteView* view);
  void removeYolkmote(YolkmoteView& view);
  void resetPlacedYolkmote();
  void updateYolkmotes(const ARParam& frame);
  void sortByDepth();
  void autoResetRecognizer();
  void bringBackParked();
  const YolkmoteView* viewOf(const DisplayObject& button) const;

  // Photos and films: ARCapture.cpp.
  bool needsYolkmote();
  void capture();
  Ptr<runtime::Bitmap> processCapturedComposition(const Ptr<runtime::Bitmap>& still,
                                                  int32_t rotation, bool isUpright);
  void confirmScreenRecord();
  void startScreenRecord();
  void stopScreenRecord();
  void finishedScreenRecord(const std::string& path, bool canceled);
  void changeScreenRecordingUI(bool on);

  Phase phase_ = LOADING;
  CameraPicture camera_;
  Ptr<quorral::Sprite> models_;
  Ptr<SpriteExtractor> yolkmoteTemplate_, touchWordTemplate_;
  std::optional<Palette> palette_;
  std::optional<LightingManager> lighting_;
  std::optional<EditUI> editUI_;
  std::optional<TrackingManager> tracking_;
  std::list<YolkmoteView> views_;  ///< from the tap on; the parked ones too
  YolkmoteView* selected_ = nullptr;
  Ptr<ItemParam> shareBonusItem_;
  std::optional<std::string> guidedTo_;  ///< the button that the guide waits for
  bool awaitsFirstDrop_ = false;         ///< the creature of the player's room comes by itself
  PhotoWait capturing_{*this};
};

}  // namespace yolkmote
