#include "scene/kitchen/book/ConfirmUI.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/UserData.h"
#include "data/player/WantedPart.h"
#include "scene/collection/CreatureParts.h"
#include "scene/collection/YolkmoteDetailDialog.h"
#include "scene/collection/YolkmoteShortageDialog.h"
#include "scene/friend/FriendPresentListDialog.h"
#include "scene/kitchen/KitchenWords.h"
#include "ui/kit/Price.h"
#include "ui/kit/Tell.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

using namespace kitchen;
using quorral::Image;
using vorel::ContainerButton;

namespace {

constexpr uint32_t WHITE = 0xFFFFFF, GREY = 0x808080, ENOUGH = 0x3F352C, TOO_FEW = 0xFF0000;

}  // namespace

ConfirmUI::ConfirmUI(CookingScene& owner, std::string_view path) : KitchenUI(owner, path) {
  onTap("btn_cooking", [this] { start(); });
  onTap("unlockButton", [this] { unlock(); });
  onTap("btn_present", [this] { present(); });
  onTap("btn_list", [this] { want(); });
  onTap("successQuad", [this] { aimAt(KitchenwareData::TARGET_SUCCESS); });
  onTap("happeningQuad", [this] { aimAt(KitchenwareData::TARGET_HAPPENING); });
}

// ---- filling -------------------------------------------------------------------------------

void ConfirmUI::setup(int32_t yolkmoteId, int32_t recipeNoteId) {
  creature_ = GameSetting::getYolkmote(yolkmoteId);
  noteId_ = recipeNoteId;
  const bool unlocked = creatures().isUnlocked(yolkmoteId);
  setVisitPicture(*this, "icon", largeIconName(*creature_));
  part<Image>("icon")->setColor(unlocked ? WHITE : GREY);
  setShown("lock", !unlocked && !creatures().isUnlockable(yolkmoteId));
  setShown("numberGroup", creature_->type == YolkmoteDef::TYPE_NUMBERING);
  setText("numberGroup.number", uiText("common.number", creature_->number));
  pose("rarity", "rare" + std::to_string(creature_->rarity));
  setText("name", creature_->name);
  setText("category", uiText("yolkmote.category." + std::to_string(creature_->category)));
  setShown("cookingGroup", unlocked);
  setShown("unlockGroup", !unlocked);
  unlocked ? setupCooking() : setupUnlocking();
}

void ConfirmUI::setupCooking() {
  const YolkmoteData& record = known(creatures().getYolkmote(creature_->id));
  setText("cost", uiText("common.money", withCommas(creature_->cost)));
  setText("reward", uiText("common.money", withCommas(creature_->reward)));
  setText("count", record.count > 0 ? std::to_string(record.count) : uiText("yolkmote.count.none"));
  const bool mayAim = hasFeature(FeatureDef::TYPE_FRIEND);
  setShown("targetGroup", mayAim && creature_->existsHappening());
  if (mayAim) aimAt(record.currentTarget);
  update();
}

void ConfirmUI::setupUnlocking() {
  const auto& required = orEmpty(creature_->requiredYolkmotes);
  const size_t rows = part<quorral::Sprite>("unlocks")->children().size();
  for (size_t i = 0; i < rows; ++i) {
    const std::string row = "required" + std::to_string(i);
    setShown(row, i < required.size());
    if (i < required.size()) setupRequired(row, *required[i]);
  }
  pose("unlocks", "pos" + std::to_string(std::clamp<size_t>(required.size(), 1, rows) - 1));
  const bool unlockable = creatures().isUnlockable(creature_->id);
  TweenAnimator::finishItself(part("unlockButton.sprite"));
  part<ContainerButton>("unlockButton")->setEnableWithDrawCache(unlockable);
  if (unlockable) play("unlockButton.sprite", "show");
  setShown("unlockGroup.shortage", !unlockable);
  scene.processNoticeTutorial(NoticeFlagData::NOTICE_RECIPE_RELEASE, {},
                              guard(this, [this](int32_t arrow) -> GuidePlace {
                                if (arrow == 0) return placeOf("required0");
                                return arrow == 1 ? placeOf("unlockButton") : GuidePlace();
                              }));
}

void ConfirmUI::setupRequired(const std::string& row, const ItemParam& needed) {
  const YolkmoteDef& def = known(GameSetting::getYolkmote(needed.id));
  const int32_t held = creatures().getNumYolkmote(needed.id);
  const bool isShort = held < needed.num;
  setShown(row + ".numberGroup", def.type == YolkmoteDef::TYPE_NUMBERING);
  setText(row + ".number", paddedNumber(def));
  setText(row + ".name", def.getWrappedName());
  setShown(row + ".imgHappening", def.cookingResultType == YolkmoteDef::ROULETTE_HAPPENING);
  setText(row + ".num", std::to_string(held));
  setTextColor(row + ".num", isShort ? TOO_FEW : ENOUGH);
  setText(row + ".max", std::to_string(needed.num));
  onTap(row + ".button", [id = needed.id] { YolkmoteShortageDialog::show(id); });
  scene.loadTexture(YolkmoteUtil::getCollectionIconName(needed.id),
                    guard(this, [this, row, isShort](const Ptr<quorral::Texture>& texture) {
                      setTexture(row + ".icon", texture);
                      const auto button = part<ContainerButton>(row + ".button");
                      button->setTouchable(isShort);
                      button->setDisableColor(GREY);
                      button->enableDrawCache(texture != nullptr, false, isShort);
                    }));
}

void ConfirmUI::update() {
  if (!creature_ || !creatures().isUnlocked(creature_->id)) return;
  const bool affordable = player().hasMoney(creature_->cost);
  const int32_t held = creatures().getNumYolkmote(creature_->id);
  setEnabled("btn_cooking", affordable);
  setShown("cookingGroup.shortage", !affordable);
  setText("possession", std::to_string(held));
  showFeature("btn_list", canBeWanted(), false);
  showFeature("btn_present", held > 0, !hasFeature(FeatureDef::TYPE_FRIEND));
}

/// The button takes taps in every look, to say why it can't act.
void ConfirmUI::showFeature(const std::string& button, bool enabled, bool locked) {
  setShown(button, !creature_->uncountable);
  pose(button, locked ? "lock" : enabled ? "enable" : "disable");
}

void ConfirmUI::aimAt(int32_t target) {
  target_ = target;
  pose("targetGroup", stateOfTarget(target));
  play("targetGroup", "show");
}

// ---- friends -------------------------------------------------------------------------------

bool ConfirmUI::canBeWanted() const {
  return creatures().isCooked(creature_->id) &&
         !UserDataWrapper::wantedPart().exists(creature_->id);
}

void ConfirmUI::want() {
  if (inTutorial()) return;
  if (canBeWanted())
    return YolkmoteDetailDialog::addWantedYolkmote(scene, creature_,
                                                   guard(this, [this] { update(); }));
  tell(uiText(creatures().isCooked(creature_->id) ? "yolkmoteDetail.message.list.disabled.desc"
                                                  : "yolkmoteDetail.message.list.notCooked.desc"),
       uiText("yolkmoteDetail.message.list.title"));
}

void ConfirmUI::present() {
  const std::string title = uiText("yolkmoteDetail.message.present.title");
  if (inTutorial()) return;
  if (!hasFeature(FeatureDef::TYPE_FRIEND))
    return tell(YolkmoteUtil::getFriendUnlockConditionText(), title);
  if (creatures().getNumYolkmote(creature_->id) == 0)
    return tell(uiText("yolkmoteDetail.message.present.disabled.desc"), title);
  FriendPresentListDialog::show(creature_->id);
}

// ---- the server ----------------------------------------------------------------------------

void ConfirmUI::start() {
  const auto begin = always([dish = creature_, target = target_](const Value& answer) {
    if (refusalOf(answer)) return;
    slots().addKitchenware(answer.as<KitchenwareData>());
    Price::money(dish->cost).pay();
    if (const auto record = creatures().getYolkmote(dish->id))
      record->currentTarget = dish->existsHappening() ? target : KitchenwareData::TARGET_SUCCESS;
  });
  const auto show = guard(this, [this](const Value& answer) {
    const auto refusal = refusalOf(answer);
    if (!refusal) return scene.setupForRecipeNote(-1, CookingScene::COOKING_STARTS);
    const std::string code = std::to_string(*refusal);
    tell(uiText("cooking.start.warn.message." + code), uiText("cooking.start.warn.title." + code),
         guard(this, [this] { scene.setupForRecipeNote(-1, CookingScene::PAGE_TURNS); }));
  });
  scene.request(PacketUtil::createWithInt(Words::COOKING_START, {noteId_, creature_->id, target_}),
                begin, show);
}

void ConfirmUI::unlock() {
  SoundManager::playEffect(Sounds::COOKING_LEARNING_BTN);
  const auto learn = always([creature = creature_](const Value& answer) {
    const auto record = answer.maybe<YolkmoteData>();
    if (!record) return;
    player().addRecipe(record);
    for (const auto& needed : orEmpty(creature->requiredYolkmotes)) player().useItem(*needed);
  });
  scene.request(PacketUtil::createWithInt(Words::COOKING_UNLOCK, creature_->id), learn,
                guard(this, [this](const Value& answer) {
                  if (answer.maybe<YolkmoteData>()) scene.celebrateUnlock(creature_->id, noteId_);
                }));
}

}  // namespace yolkmote
