#include "scene/gacha/GachaScene_Yolkmote.h"

#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/compati/Packet.h"
#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "data/player/GachaPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/PacketUtil.h"
#include "platform/quorral/events/SwipeRecognizer.h"
#include "scene/gacha/GachaActionDialog.h"
#include "scene/gacha/GachaConfirmDialog.h"
#include "scene/gacha/GachaLineupDialog.h"
#include "scene/gacha/GachaPrices.h"
#include "scene/shop/LessMetalDialog.h"
#include "scene/shop/LessMoneyDialog.h"
#include "ui/ads/VideoAdConfirmDialog.h"
#include "ui/dialogs/SmallMessageDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Price.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {

using Words = TuvServletConstants;

constexpr std::pair<const char*, int32_t> ARROWS[] = {{"rightButton", -1}, {"leftButton", 1}};
constexpr double ONCE_MORE_DELAY = 0.3;  ///< seconds

void applyResult(const GachaResult& result, bool isPaid) {
  drawsOf(result);  // A result that can't be shown changes nothing.
  UserDataWrapper::gachaPart().updateUserGachaData(result.userGachaData);
  player().addItems(*result.items, *result.params);
  if (isPaid && result.useItem && result.useItem->num > 0) player().useItem(*result.useItem);
}

}  // namespace

// ---- arriving ------------------------------------------------------------------------------

void GachaScene_Yolkmote::addTasks() {
  loadTemplate("_Gacha",
               guard(this, [this](Ptr<SpriteExtractor> loaded) { machineTemplate_ = loaded; }));
  fetch(PacketUtil::create(Words::GACHA_GET_AVAILABLE_DATA_LIST),
        guard(this, [this](const Value& answer) { takeMachines(answer); }));
}

void GachaScene_Yolkmote::takeMachines(const Value& answer) {
  for (const auto& machine : toRecords<GachaData>(answer.at(0))) {
    if (const auto def = GameSetting::getGacha(machine->id)) machines_.push_back(def);
  }
  std::ranges::sort(machines_, {},
                    [](const auto& def) { return std::pair(def->sortIndex, def->id); });
  for (const auto& counters : toRecords<UserGachaData>(answer.at(1)))
    UserDataWrapper::gachaPart().updateUserGachaData(counters);
  entryGachaId_ = answer.at(2).at(0).asInt();
}

void GachaScene_Yolkmote::layoutBuilt(const BuildResult&) {
  for (const auto& [name, step] : ARROWS) {
    onTap(std::string(name) + ".ArrowButton", [this, step = step] {
      SoundManager::playEffect(SoundEffectConstants::COOKING_PAGE_NEXT);
      turnMachines(step);
    });
  }
  swipe_ = std::make_shared<quorral::SwipeRecognizer>(displaySprite);
  Engine::setSwipeGestureDefaultParam(*swipe_);
  swipe_->onSwipe = [this](const quorral::Point& offset) {
    if (!Engine::isTouchInputLocked()) turnMachines(offset.x > 0 ? -1 : 1);
  };
  playButtons_.find(
      *this, [this](int32_t id, int32_t priceIndex, bool) { confirmPlay(id, priceIndex); },
      [this](int32_t id) { playFree(id); });
  onTap("detailButton", [this] { GachaLineupDialog::show(carousel_.current()->id); });
  onTap("offerwallButton", [] { OfferwallAdvertisingManager::showOfferwallAds(); });
}

void GachaScene_Yolkmote::ready() {
  carousel_.setup(*this, *machineTemplate_, machines_);
  setupInfo();
  onUpdate([this] { setupInfo(); });
  for (const auto& def : machines_) {
    queue->addTask(always([task = queue, id = def->id] {
      GachaActionDialog::preload(id, always([task] { task->taskDone(); }));
    }));
  }
}

void GachaScene_Yolkmote::addedToContainer() {
  setBackButtonCallback(always(goHome));
  showResidentMenuUI(VISIBLE_ON_ALL);
  setResting(!machines_.empty());
  setShown("empty", machines_.empty());
  for (const auto& [name, step] : ARROWS) setShown(name, !machines_.empty());
  if (GameSetting::getGacha(entryGachaId_)) offerVideoDraw(entryGachaId_, Words::GACHA_PLAY_ENTRY);
}

// ---- the carousel and its panel ------------------------------------------------------------

void GachaScene_Yolkmote::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  carousel_.advanceTime(seconds);
}

void GachaScene_Yolkmote::turnMachines(int32_t step) {
  if (!isResting_) return;
  setResting(false);
  carousel_.turn(step);
  setupInfo();
  after(SWITCH_INTERVAL, [this] { setResting(true); });
}

void GachaScene_Yolkmote::setResting(bool resting) {
  isResting_ = resting;
  for (const char* name : {"infoSprite", "detailButton", "playButtonGroup"})
    setShown(name, resting);
  for (const auto& [name, step] : ARROWS) {
    resting ? play(name, "start") : TweenAnimator::finishItself(part(name));
    setEnabled(std::string(name) + ".ArrowButton", resting);
  }
}

void GachaScene_Yolkmote::setupInfo() {
  const auto def = carousel_.current();
  if (!def) return;
  setText("infoSprite.name", def->name);
  setText("infoSprite.desc", def->desc);
  const bool isFree = UserDataWrapper::gachaPart().playableAtFree(def->id);
  const int32_t tiers =
      isFree ? 0 : std::min<int32_t>(std::ssize(orEmpty(def->prices)), playButtons_.size());
  bool costsMetal = false;
  for (int32_t i = 0; i < tiers; ++i) {
    playButtons_[i].setup(*def, i);
    costsMetal |= isMetal(getPrice(*def, i));
  }
  if (isFree) playButtons_[0].setupFree(*def);
  playButtons_.arrange(isFree ? 1 : tiers, Engine::sceneWidth());
  setShown("offerwallButton", costsMetal && Price::hasOfferwall());
}

// ---- drawing -------------------------------------------------------------------------------

void GachaScene_Yolkmote::confirmPlay(int32_t id, int32_t priceIndex) {
  if (!isResting_) return;
  const auto def = GameSetting::getGacha(id);
  const ItemParam& price = getPrice(*def, priceIndex);
  if (!player().hasItem(price)) {
    if (isMoney(price)) LessMoneyDialog::show();
    if (isMetal(price)) LessMetalDialog::show();
    return;
  }
  const GachaConfirmDialog::Confirmed pay = guard(this, [this, id, priceIndex](bool playAll) {
    drawAndShow(id, PacketUtil::createWithInt(Words::GACHA_PLAY, {id, priceIndex, playAll}));
  });
  if (!gacha::isTicket(price) ||
      GameSetting::hasScreeningFlag(ScreeningDef::FLAG_COLLECT_GACHA_TICKET))
    return GachaConfirmDialog::show(id, priceIndex, pay);
  SmallMessageDialog::show(
      uiText("gacha.confirm.ticket"), always([pay](int32_t answer) {
        if (answer == SmallMessageDialog::RESULT_POSITIVE) pay(false);
      }),
      gacha::isCompleted(*def) ? uiText("%gachaCompletedConfirm.message") : "");
}

void GachaScene_Yolkmote::playFree(int32_t id) {
  if (isResting_) drawAndShow(id, PacketUtil::createWithInt(Words::GACHA_PLAY_FREE, id));
}

void GachaScene_Yolkmote::draw(Ptr<Packet> packet, std::function<void(GachaDraws, bool)> show) {
  const bool isPaid = packet->type == Words::GACHA_PLAY;
  request(std::move(packet),
          always([isPaid](const Value& answer) { applyResult(*answer.as<GachaResult>(), isPaid); }),
          guard(this, [show](const Value& answer) {
            const auto result = answer.as<GachaResult>();
            show(drawsOf(*result), result->onceMore);
          }));
}

void GachaScene_Yolkmote::drawAndShow(int32_t id, Ptr<Packet> packet) {
  draw(std::move(packet), [this, id](GachaDraws draws, bool onceMore) {
    GachaActionDialog::show(id, std::move(draws), guard(this, [this, id, onceMore] {
                              drawShown();
                              if (onceMore) offerOnceMore(id);
                            }));
  });
}

void GachaScene_Yolkmote::drawShown() {
  setupInfo();
  ResidentMenuUI_Yolkmote::updateUserInfo();
}

void GachaScene_Yolkmote::offerOnceMore(int32_t id) {
  const LockKey key = classKey<GachaScene_Yolkmote>();
  Engine::showLoading(key);
  awaitsOffer_ = true;
  after(ONCE_MORE_DELAY, [this, id, key] {
    Engine::hideLoading(key);
    awaitsOffer_ = false;
    offerVideoDraw(id, Words::GACHA_PLAY_ONCE_MORE);
  });
}

/// The machine is loaded before the offer, so that the draw follows the film at once.
void GachaScene_Yolkmote::offerVideoDraw(int32_t id, int32_t requestType) {
  const auto chosen = guard(this, [this, requestType](int32_t choice) {
    const auto machine = Engine::getSceneFromStack<GachaActionDialog>();
    if (choice != VideoAdConfirmDialog::RESULT_POSITIVE) {
      machine->backButtonCallback();
      return setVisibleState(VISIBLE_ON_ALL);
    }
    draw(PacketUtil::create(requestType), [this, machine](GachaDraws draws, bool) {
      machine->startWithParam(std::move(draws), guard(this, [this] { drawShown(); }));
    });
  });
  GachaActionDialog::show(id, {}, always([chosen] {
                            VideoAdConfirmDialog::show(
                                VideoAdConfirmDialog::TYPE_OTHER, uiText("videoAdConfirm.title"),
                                uiText("videoAdConfirm.gacha.desc"),
                                uiText("videoAdConfirm.gacha.caution"), chosen);
                          }));
}

}  // namespace yolkmote
