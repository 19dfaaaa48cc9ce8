/*
 * Drives the counters at the head of the menu and decides which of them open a shop when touched.
 * Setters change a counter's opensShop, and updateTouchable() turns that and the game rules into
 * what can really be touched. The tweens of the counters move only while advanceTime() is called.
 */
#include "ui/menu/UpperPart.h"

#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

using quorral::Sprite;

namespace {
constexpr uint32_t PLUS_ENABLED = 0xFFFFFF, PLUS_DISABLED = 0x808080;
}

UpperPart::UpperPart(Ptr<Sprite> display)
    : UIBase(display),
      metal(display->child<Sprite>("metal")),
      money(display->child<Sprite>("money")),
      ability(display->child<Sprite>("ability")) {
  metal.getDisplaySprite()->addEventListener(quorral::Event::TRIGGERED,
                                             [] { ResidentMenuUI_Yolkmote::showMetalShop(); });
  money.getDisplaySprite()->addEventListener(quorral::Event::TRIGGERED,
                                             [] { ResidentMenuUI_Yolkmote::showMoneyShop(); });
}

void UpperPart::init() {
  metal.init(player().getMetal());
  money.init(player().getMoney());
  update();
}

void UpperPart::update() {
  // The rule is read anew here, so this has to run again when the rules change, or the money
  // counter keeps its old position.
  const bool forSale = GameSetting::getRule().enabledMoneyShop;
  money.startTween(forSale ? "pos1" : "pos0");
  updateTouchable();
}

void UpperPart::showLevel(int32_t rank) {
  child<Sprite>("level")->child<vorel::ColorTextField>("text")->setText(runtime::toText(rank));
}

// Shares opensShop with setOpensShops(), so the later call decides about touches, but only this
// one changes the plus.
void UpperPart::setEnabled(CounterUI& counter, bool enabled) {
  counter.opensShop = enabled;
  updateTouchable();
  const auto plus = counter.getDisplaySprite()->child<quorral::Image>("plus");
  plus->setColor(enabled ? PLUS_ENABLED : PLUS_DISABLED);
  plus->setAlpha(enabled ? 1 : 0.4);  // the grey alone would be nearly black on the green
}

void UpperPart::setOpensShops(bool opens) {
  metal.opensShop = money.opensShop = opens;
  updateTouchable();
}

// Money needs both its own flag and the shop rule: with the rule off, setEnabled(money, true)
// gives a bright plus that still takes no touch.
void UpperPart::updateTouchable() {
  metal.setTouchable(metal.opensShop);
  money.setTouchable(money.opensShop && GameSetting::getRule().enabledMoneyShop);
}

void UpperPart::advanceTime(double seconds) {
  metal.advanceTime(seconds);
  money.advanceTime(seconds);
  ability.look();
}

}  // namespace yolkmote
