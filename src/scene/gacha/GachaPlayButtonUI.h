#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

/// One play button of a machine, over a copy of "_GachaButton". The last set-up decides its face
/// and what a press reports.
class GachaPlayButtonUI : public UIBase {
 public:
  using Play = std::function<void(int32_t gachaId, int32_t priceIndex, bool playAll)>;
  using PlayFree = std::function<void(int32_t gachaId)>;

  /// Without `playFree` the free face reports a play of the first tier.
  GachaPlayButtonUI(Ptr<quorral::Sprite> sprite, Play play, PlayFree playFree = {})
      : UIBase(std::move(sprite)),
        playGachaCallback_(std::move(play)),
        playFreeGachaCallback_(std::move(playFree)) {}

  void setup(const GachaDef& def, int32_t priceIndex, bool confirmDialog = false);
  void setupMoneyAll(const GachaDef& def, int32_t priceIndex);
  void setupMetalTicketAll(const GachaDef& def, int32_t priceIndex);
  void setupMoneyTicketAll(const GachaDef& def, int32_t priceIndex);
  void setupFree(const GachaDef& def);
  bool existsBalloon() const;

  bool disabledBalloon = false;

 private:
  /// Hides all other faces and the balloons; answers the path of the face.
  std::string showFace(bool forMoney, bool isMulti, bool isTicket);
  void showFamily(std::string_view family, bool isMulti);
  void showBalloon(const std::string& name, const std::string& key, int32_t count);
  void showLimit(const GachaDef& def, int32_t priceIndex);
  void setupTicketAll(const GachaDef& def, int32_t priceIndex, bool forMoney);
  void arm(const GachaDef& def, int32_t priceIndex, bool playAll, bool enabled);

  const Play playGachaCallback_;
  const PlayFree playFreeGachaCallback_;
};

/// The buttons "playButton0", "playButton1", … of a layout's "playButtonGroup".
class GachaPlayButtons {
 public:
  void find(const Parts& screen, const GachaPlayButtonUI::Play& play,
            const GachaPlayButtonUI::PlayFree& playFree = {});
  int32_t size() const { return static_cast<int32_t>(buttons_.size()); }
  GachaPlayButtonUI& operator[](int32_t index) const { return *buttons_.at(index); }
  /// Shows the first so many side by side, in the middle of that width.
  void arrange(int32_t count, double width) const;

 private:
  Ptr<DisplayObject> group_;
  std::vector<Ptr<GachaPlayButtonUI>> buttons_;
};

}  // namespace yolkmote
