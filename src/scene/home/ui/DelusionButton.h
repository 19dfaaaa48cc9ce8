#pragma once

#include "scene/home/ui/HomePart.h"

namespace vorel {
class SpineModel;
}

namespace yolkmote {

class SpriteExtractor;

/// The creature's thought bubble. It counts the daydreams whose time has come; a tap pays them out,
/// one coin after the other.
class DelusionButton : public HomePart {
 public:
  explicit DelusionButton(HomeScene& home);
  ~DelusionButton() override;
  /// `extractor` copies the layout "_DelusionItem"; the times are seconds from now.
  void setup(Ptr<SpriteExtractor> extractor, const std::vector<int32_t>& restTimes);
  /// Once a second.
  void count();
  /// Every frame.
  void advanceTime();

 private:
  void setRestTimes(const std::vector<int32_t>& restTimes);
  void update(int32_t count, const Later<void()>& settled = {});
  void claim();
  void payOut(std::vector<int32_t> amounts);
  void showCoin(const Later<void()>& arrived);

  const Ptr<vorel::SpineModel> model_;
  const Ptr<DisplayObject> number_;
  Ptr<SpriteExtractor> extractor_;
  std::vector<Ptr<DisplayObject>> coins_;  ///< the hidden ones are free
  std::vector<int64_t> readyTimes_;        ///< seconds of the game clock
  int32_t lastCount_ = 0;
  bool paying_ = false;
};

}  // namespace yolkmote
