/*
 * Shows how many daydreams are ready and pays them out on a tap. Rest times become clock times,
 * which count() compares with the present; update() then sets the number and shows or hides the
 * bubble. claim() credits the whole sum and starts payOut(), which sends one coin after another.
 * While paying_ is set, payOut() alone drives the number, and count() holds back.
 */
#include "scene/home/ui/DelusionButton.h"

#include "data/TimeZoneUtil.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"
#include "ui/kit/SpriteExtractor.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

DelusionButton::DelusionButton(HomeScene& home)
    : HomePart(home, "delusionButton"),
      model_(part<vorel::SpineModel>("spineModel")),
      number_(part("delusion")) {
  onFirmTap("", [this] { claim(); });
  setVisible(false);
  setTouchable(false);
}

DelusionButton::~DelusionButton() {
  // The counter outlives home, and would lack the coins that were still to come.
  if (paying_) ResidentMenuUI_Yolkmote::updateCounter();
}

void DelusionButton::setup(Ptr<SpriteExtractor> extractor, const std::vector<int32_t>& restTimes) {
  extractor_ = std::move(extractor);
  setRestTimes(restTimes);
}

void DelusionButton::setRestTimes(const std::vector<int32_t>& restTimes) {
  const int64_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  readyTimes_.clear();
  // Stored as points in time, so count() needs no countdown of its own.
  for (const int32_t rest : restTimes) readyTimes_.push_back(now + rest);
}

void DelusionButton::count() {
  if (paying_) return;
  const int32_t now = TimeZoneUtil::epochMillisToOffsetSecs();
  // Strictly earlier: a rest of 10 taken at 100 is ready at 111, not at 110.
  const auto ready = std::ranges::count_if(readyTimes_, [now](int64_t time) { return time < now; });
  // Calling only on a change avoids needless updates of the text.
  if (ready != lastCount_) update(static_cast<int32_t>(ready));
}

void DelusionButton::advanceTime() {
  // The number is a separate sprite, so it has to copy the place and scale of the model's bone to
  // move with it.
  const skeleton::Bone* bone = isVisible() ? model_->getBoneAtName("number") : nullptr;
  if (!bone) return;
  const quorral::Point place = model_->getBonePositionAtName("number");
  number_->setX(place.x);
  number_->setY(place.y);
  number_->setScaleX(bone->worldScaleX());
  number_->setScaleY(bone->worldScaleY());
}

void DelusionButton::update(int32_t count, const Later<void()>& settled) {
  const int32_t before = std::exchange(lastCount_, count);
  setText("delusion", uiText("mult.mark", count));
  // Only a step between zero and more than zero moves the bubble. From 3 to 2 just the text
  // changes, and settled runs at once.
  if ((before == 0) == (count == 0)) return settled();
  if (count > 0) {
    setVisible(true);
    SoundManager::playEffect(SoundEffectConstants::HOME_TAP_BALLOON);
    model_->show();
    model_->changeAnimation("start", true, guard(this, [this] {
                              model_->changeAnimation("loop");
                              // Taps count only after the opening animation, and not during a
                              // payout.
                              setTouchable(!paying_);
                            }));
    return play("delusion", "show");
  }
  setTouchable(false);
  play("delusion", "hide");
  model_->changeAnimation("finish", false, guard(this, [this, settled] {
                            model_->hide();
                            setVisible(false);
                            settled();
                          }));
}

void DelusionButton::claim() {
  // Shared by both callbacks: credit fills it with what earn() returned, and show reads it, so
  // credit has to run first.
  const auto earned = std::make_shared<std::vector<int32_t>>();
  const auto credit = always([earned](const Value& answer) {
    for (const int32_t amount : toInts(answer.at(0))) earned->push_back(earn(amount));
  });
  // The player has it all at once; the counter shows it coin by coin.
  const auto show = guard(this, [this, earned](const Value& answer) {
    for (const int32_t amount : *earned) ResidentMenuUI_Yolkmote::addMoneyActual(amount);
    setRestTimes(toInts(answer.at(1)));
    // Set before payOut(), so that the new rest times cannot change the number between coins.
    paying_ = true;
    setTouchable(false);
    payOut(*earned);
  });
  home.request(PacketUtil::create(TuvServletConstants::HOME_DELUSION), credit, show);
}

void DelusionButton::payOut(std::vector<int32_t> amounts) {
  const Later<void()> paid = guard(this, [this] { paying_ = false; });
  // An answer without amounts still empties the bubble and ends the payout.
  if (amounts.empty()) return update(0, paid);
  const int32_t amount = amounts.back();
  amounts.pop_back();
  // The number drops as the coin sets out. Amounts of 5, 7 and 9 are paid from the back: 9 leaves
  // 2, 7 leaves 1, and 5 leaves 0, which passes paid on to run when the bubble has closed.
  update(static_cast<int32_t>(amounts.size()), amounts.empty() ? paid : nullptr);
  SoundManager::playEffect(SoundEffectConstants::HOME_ITEM_GET);
  showCoin(guard(this, [this, amount, amounts] {
    // An amount of 0 or less still gets its coin, but adds nothing to the counter.
    if (amount > 0) ResidentMenuUI_Yolkmote::addMoneySeparately(amount);
    // Not from inside the tween's end: a switch of scenes ends tweens until none is left.
    if (!amounts.empty()) home.after(0, [this, amounts] { payOut(amounts); });
  }));
}

void DelusionButton::showCoin(const Later<void()>& arrived) {
  // Takes a hidden coin again before copying a new one, so the list grows only to the number in
  // flight at once.
  const auto free = std::ranges::find(coins_, false, &DisplayObject::visible);
  const auto coin = free != coins_.end() ? *free : coins_.emplace_back(extractor_->duplicateAll());
  part<quorral::Sprite>("delusionGroup")->addChild(coin)->setVisible(true);
  const TweenAnimator::Callback hide =
      guard(this, [coin = coin.get()] { coin->setVisible(false); });
  // The raw pointers hold because coins_ keeps its coins and the guard ties the callbacks to this
  // button. arrived runs before the finish tween, so the next coin may start while this one is
  // still vanishing.
  TweenAnimator::startItself(coin, "start", false, guard(this, [coin = coin.get(), arrived, hide] {
                               arrived();
                               TweenAnimator::startItself(coin->self(), "finish", false, hide);
                             }));
}

}  // namespace yolkmote
