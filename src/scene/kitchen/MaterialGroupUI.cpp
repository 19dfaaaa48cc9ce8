#include "scene/kitchen/MaterialGroupUI.h"

#include "scene/kitchen/KitchenWords.h"
#include "ui/kit/SpriteExtractor.h"

namespace yolkmote {

using namespace kitchen;

void MaterialGroupUI::setup(int32_t kitchenwareType) {
  for (const auto& item : items_) item->setShown("", false);
  count_ = 0;
  const auto dish = GameSetting::getYolkmote(slots().getYolkmoteId(kitchenwareType));
  if (!dish) return;
  const bool behind = known(GameSetting::getKitchenwareByType(kitchenwareType, 0)).materialLayer ==
                      KitchenwareDef::LAYER_BACK;
  const auto layer = part<quorral::Sprite>(behind ? "backMaterialGroup" : "frontMaterialGroup");
  for (int32_t bit = 0; bit < YolkmoteDef::MATERIAL_NUM && count_ < MATERIAL_NUM; ++bit) {
    if (!(dish->materials >> bit & 1)) continue;
    if (count_ == items_.size())
      items_.push_back(std::make_unique<Row>(scene.templates().material->duplicateAll()));
    Row& item = *items_[count_];
    layer->addChild(item.part(""));
    item.setShown("", false);
    item.pose("", "pos" + std::to_string(count_++));
    setVisitPicture(item, "image", "material-" + std::to_string(bit));
  }
}

void MaterialGroupUI::show(bool flying) {
  constexpr double SECONDS_APART = 0.2;
  for (size_t i = 0; i < count_; ++i) {
    if (!flying) {
      items_[i]->setShown("", true);
      continue;
    }
    scene.after(SECONDS_APART * i, [this, i] {
      items_[i]->setShown("", i < count_);
      items_[i]->play("", i % 2 == 0 ? "fromLeft" : "fromRight");
    });
  }
}

}  // namespace yolkmote
