#include "scene/ar/Palette.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/StampPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "engine/ControlStyles.h"
#include "platform/tolvane/controls/List.h"
#include "scene/ar/ARExpansionDialog.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

namespace {

constexpr int32_t MENU = MenuConstants::VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY;

}

Palette::Palette(Screen& screen, const std::string& path, Capacity capacity,
                 std::function<void(int32_t)> chosen)
    : UIBase(screen.part<quorral::Sprite>(path)), capacity_(capacity), chosen_(std::move(chosen)) {
  tiles_.setup(screen, path + ".list", "_ARYolkmoteStampListItem",
               {.gap = 15, .lineGap = 5, .scene = controlStyles::AR_SCENE},
               [this](Row& tile, int32_t id) { bind(tile, id); });
  tiles_.list()->setHasElasticEdges(false);
  tiles_.show(takeStock());
  onTap("plusBtn", [this] { offerExpansion(); });
  showCount();
}

/// Answers the ids in the order of their tiles.
std::vector<int32_t> Palette::takeStock() {
  std::vector<int32_t> ids;
  const auto take = [&](const auto& owned, const auto& defs) {
    for (const auto& [id, record] : owned) {
      if (record->num <= 0 || !defs.contains(id)) continue;
      countMap_[id] = record->num;
      ids.push_back(id);
    }
  };
  if (capacity_.isForStamps()) {
    take(UserDataWrapper::stampPart().getStampMap(), GameSetting::def().stampMap);
    return ids;
  }
  take(UserDataWrapper::yolkmotePart().getYolkmoteMap(), GameSetting::def().yolkmoteMap);
  std::ranges::stable_sort(ids, {},
                           [](int32_t id) { return GameSetting::getYolkmote(id)->number; });
  return ids;
}

void Palette::bind(Row& tile, int32_t id) {
  tile.setPicture("icon", capacity_.isForStamps() ? YolkmoteUtil::getARStampIconName(id)
                                                  : YolkmoteUtil::getARYolkmoteIconName(id));
  tile.part("icon")->setAlpha(countMap_[id] > 0 ? 1 : 0.4);
  tile.setShown("newImage", false);  // nothing is new to the player here
  tile.setText("numText", std::to_string(std::max(countMap_[id], 0)));
  tile.part<vorel::ContainerButton>("iconBtn")->setTweenDisable();
  tile.onTap("iconBtn", [this, id] {
    if (placed_ < capacity_.maximum() && countMap_[id] > 0) chosen_(id);
  });
}

bool Palette::hasOneLeft() const {
  return std::ranges::any_of(countMap_, [](const auto& left) { return left.second > 0; });
}

void Palette::count(int32_t id, int32_t more) {
  placed_ = std::max(placed_ + more, 0);
  countMap_[id] -= more;
  tiles_.refresh();
  showCount();
}

void Palette::showCount() {
  setText("plusContainer.numText",
          std::to_string(placed_) + "/" + std::to_string(capacity_.maximum()));
  if (findPart("resetBtn")) setEnabled("resetBtn", placed_ > 0);
}

void Palette::offerExpansion() {
  if (capacity_.canGrow())
    return ARExpansionDialog::show(capacity_.type, guard(this, [this] { showCount(); }));
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_YES,
                           capacity_.text("expansion.fullMsg"), {},
                           capacity_.text("expansion.title"), MENU);
}

void Palette::tellReset() const {
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_CLOSE, capacity_.text("reset.msg"), {},
                           capacity_.text("reset.title"), MENU);
}

GuidePlace Palette::placeOfFirstTile() const {
  const Row* tile = tiles_.records().empty() ? nullptr : tiles_.rowAt(0);
  return tile ? GuidePlace(tile->placeOf("iconBtn")) : std::nullopt;
}

}  // namespace yolkmote
