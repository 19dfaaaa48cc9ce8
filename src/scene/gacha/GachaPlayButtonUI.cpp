#include "scene/gacha/GachaPlayButtonUI.h"

#include "data/compati/Constants.h"
#include "data/player/GachaPart.h"
#include "data/player/UserDataWrapper.h"
#include "scene/gacha/GachaPrices.h"

namespace yolkmote {

namespace {

constexpr const char* BALLOONS[] = {"ticketBalloon", "freeBalloon", "limitBalloon"};
constexpr double GAP = 10;

int32_t held(const ItemParam& item) {
  return player().getNumItem(item.kind, item.id);
}

std::string pictureOf(const ItemParam& ticket) {
  return "gacha1@ticket" + std::to_string(ticket.id);
}

}  // namespace

// ---- faces ---------------------------------------------------------------------------------

void GachaPlayButtonUI::showFamily(std::string_view family, bool isMulti) {
  for (const char* name : {"freeGroup", "metalGroup", "moneyGroup"}) setShown(name, name == family);
  for (const char* name : BALLOONS) setShown(name, false);
  pose("", isMulti ? "multi" : "single");
}

std::string GachaPlayButtonUI::showFace(bool forMoney, bool isMulti, bool isTicket) {
  const std::string family = forMoney ? "moneyGroup" : "metalGroup";
  const std::string face = family + (isMulti ? ".multiGroup" : ".singleGroup");
  showFamily(family, isMulti);
  setShown(family + ".singleGroup", !isMulti);
  setShown(family + ".multiGroup", isMulti);
  setShown(face + ".priceSprite", !isTicket);
  setShown(face + (isMulti ? ".ticketSprite" : ".ticketGroup"), isTicket);
  return face;
}

void GachaPlayButtonUI::showBalloon(const std::string& name, const std::string& key,
                                    int32_t count) {
  setShown(name, !disabledBalloon);
  setText(name + ".message", uiText(key, count));
}

void GachaPlayButtonUI::showLimit(const GachaDef& def, int32_t priceIndex) {
  const ItemParam& price = gacha::getPrice(def, priceIndex);
  const int32_t left = UserDataWrapper::gachaPart().getRestCountAtDaily(def.id, priceIndex);
  const bool isTold = isMoney(gacha::getLastPrice(def, priceIndex))
                          ? price.kind == ItemParam::KIND_MONEY && left > 0
                          : isMetal(price) && left >= 0;
  if (isTold) showBalloon("limitBalloon", "gacha.playButton.daily", left);
}

void GachaPlayButtonUI::arm(const GachaDef& def, int32_t priceIndex, bool playAll, bool enabled) {
  setEnabled("button", enabled);
  onTap("button",
        [this, id = def.id, priceIndex, playAll] { playGachaCallback_(id, priceIndex, playAll); });
}

bool GachaPlayButtonUI::existsBalloon() const {
  return isVisible() &&
         std::ranges::any_of(BALLOONS, [this](const char* name) { return part(name)->visible(); });
}

// ---- set-ups -------------------------------------------------------------------------------

void GachaPlayButtonUI::setup(const GachaDef& def, int32_t priceIndex, bool confirmDialog) {
  const ItemParam& price = gacha::getPrice(def, priceIndex);
  const int32_t draws = gacha::tierOf(def, priceIndex).num;
  const bool forMoney = isMoney(gacha::getLastPrice(def, priceIndex));
  if (forMoney ? isMoney(price) : isMetal(price)) {
    const std::string face = showFace(forMoney, draws > 1, false);
    setText(face + ".price", withCommas(price.num));
    if (draws > 1) setText(face + ".label", uiText("gacha.playButton.money.multi.label", draws));
  } else {
    const std::string face = showFace(forMoney, false, true);
    setPicture(face + ".ticket", pictureOf(price));
    if (confirmDialog)
      setText(face + ".ticketGroup.text", uiText("gacha.playButton.ticket.collect", 1));
    showBalloon("ticketBalloon", "gacha.playButton.ticket", held(price));
  }
  showLimit(def, priceIndex);
  arm(def, priceIndex, false,
      UserDataWrapper::gachaPart().playableAtDaily(def.id, priceIndex) ||
          !gacha::isLastPrice(def, priceIndex));
}

void GachaPlayButtonUI::setupMoneyAll(const GachaDef& def, int32_t priceIndex) {
  const int32_t count = std::max(gacha::playsForAllMoney(def, priceIndex), 0);
  const std::string face = showFace(true, true, false);
  setText(face + ".price", withCommas(1.0 * gacha::getPrice(def, priceIndex).num * count));
  setText(face + ".label", uiText("gacha.playButton.money.multi.label", count));
  showLimit(def, priceIndex);
  arm(def, priceIndex, true, count > 0);
}

void GachaPlayButtonUI::setupMetalTicketAll(const GachaDef& def, int32_t priceIndex) {
  setupTicketAll(def, priceIndex, false);
}

void GachaPlayButtonUI::setupMoneyTicketAll(const GachaDef& def, int32_t priceIndex) {
  setupTicketAll(def, priceIndex, true);
}

void GachaPlayButtonUI::setupTicketAll(const GachaDef& def, int32_t priceIndex, bool forMoney) {
  const ItemParam& ticket = gacha::getPrice(def, priceIndex);
  const int32_t count = std::min(YolkmoteConstants::MAX_GACHA_COLLECT, held(ticket));
  const std::string face = showFace(forMoney, true, true);
  setPicture(face + ".ticket", pictureOf(ticket));
  setText(face + ".ticketSprite.text", uiText("gacha.playButton.ticket.collect", count));
  setText(face + ".label", uiText("gacha.playButton.money.multi.label", count));
  arm(def, priceIndex, true, count > 0);
}

void GachaPlayButtonUI::setupFree(const GachaDef& def) {
  showFamily("freeGroup", false);
  showBalloon("freeBalloon", "gacha.playButton.free",
              UserDataWrapper::gachaPart().getRestCountAtFree(def.id));
  arm(def, 0, false, true);
  if (playFreeGachaCallback_) onTap("button", [this, id = def.id] { playFreeGachaCallback_(id); });
}

// ---- side by side --------------------------------------------------------------------------

void GachaPlayButtons::find(const Parts& screen, const GachaPlayButtonUI::Play& play,
                            const GachaPlayButtonUI::PlayFree& playFree) {
  group_ = screen.part("playButtonGroup");
  for (int32_t i = 0; i < screen.part<quorral::Sprite>("playButtonGroup")->numChildren(); ++i) {
    buttons_.push_back(std::make_shared<GachaPlayButtonUI>(
        screen.part<quorral::Sprite>("playButton" + std::to_string(i)), play, playFree));
  }
}

void GachaPlayButtons::arrange(int32_t count, double width) const {
  double x = 0;
  for (int32_t i = 0; i < size(); ++i) {
    buttons_[i]->setVisible(i < count);
    buttons_[i]->getDisplaySprite()->setX(x);
    if (i >= count) continue;
    // Without its growth: the swipe to this machine may have begun on it.
    const auto button = buttons_[i]->part("button");
    x += button->getBounds(button.get()).width + GAP;
  }
  group_->setX((width - (x - GAP)) / 2);
}

}  // namespace yolkmote
