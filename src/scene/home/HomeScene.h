#pragma once

#include "ui/kit/Screen.h"
#include "scene/kitchen/NavigateParam.h"

namespace vorel {
class ManuallySpineButton;
}

namespace yolkmote {

/// The player's room, with the creature that he placed there. What can be done in it comes later.
class HomeScene : public Screen {
 public:
  static constexpr uint32_t UPDATE_INTERVAL = 1000;
  static constexpr int32_t TIME_TYPE_MORNING = 0, TIME_TYPE_NOON = 1, TIME_TYPE_NIGHT = 2;
  /// The two creatures that the guide introduces.
  static constexpr std::array<int32_t, 2> TUTORIAL_YOLKMOTE_LIST = {10, 17};

  /// With a kitchenware type it opens on the kitchen wall and goes on into that kitchenware.
  explicit HomeScene(int32_t kitchenwareType = -1, std::optional<NavigateParam> navigateParam = {});

  /// Tells the server, then leaves all other screens for a new home.
  static void open() { openKitchen(-1); }
  /// The same, and on into a kitchenware.
  static void openKitchen(int32_t kitchenwareType, std::optional<NavigateParam> navigateParam = {});
  /// The files of all that these creatures may say when they are touched, each once.
  static std::vector<std::string> getVoicePaths(const std::vector<int32_t>& yolkmoteIds);
  /// Whether home would begin the guide's talk of that notice now.
  static bool isStartableConditionByNotice(int32_t notice);
  static void usefulButtonSE();

 protected:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void advanceTime(double seconds) override;

 private:
  void layoutBuilt();

  const int32_t kitchenwareType_;
  const std::optional<NavigateParam> navigateParam_;
  Ptr<vorel::ManuallySpineButton> creature_;
};

}  // namespace yolkmote
