#pragma once

#include "scene/ar/EditUI.h"
#include "scene/ar/Palette.h"
#include "scene/ar/Photo.h"

namespace yolkmote {

/// A photo that was just taken: the player puts stamps on it, saves and shares it.
class ARCapturedDialog : public Screen {
 public:
  static constexpr double CAPTURED_IMAGE_WIDTH = 405;

  /// The callback hears whether the player leaves for home or is back at the camera.
  static void show(Ptr<runtime::Bitmap> photo, Later<void(bool goesHome)> callback);

  ARCapturedDialog(Ptr<runtime::Bitmap> photo, Later<void(bool)> callback);
  void backButtonCallback() override;
  void dispose() override;

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void showPhoto();
  void noticeTutorialAction(int32_t index);

  void createStamp(int32_t stampId);
  void touchStamp(const Ptr<quorral::Image>& stamp, const quorral::Touch& touch);
  void pullHandle(const EditUI::Pull& pull);
  void setSelectedStamp(Ptr<quorral::Image> stamp);
  void removeStamp(Ptr<quorral::Image> stamp);
  void changeScrollEnable(bool on);
  void saveAndShare();

  Ptr<quorral::Texture> photo_;
  Later<void(bool)> callback_;
  Ptr<ItemParam> shareBonusItem_;
  Ptr<SpriteExtractor> stampTemplate_;
  std::optional<Palette> palette_;
  std::optional<EditUI> editUI_;
  std::map<Ptr<quorral::Image>, int32_t> stamps_;  ///< with their ids, from the tap on
  Ptr<quorral::Image> selected_;
  PhotoWait saving_{*this};
};

}  // namespace yolkmote
