// One spin of the roulette: from the first tap to a retry, or to the creature that comes out.
#include "data/compati/ValueLists.h"
#include "data/player/UsefulPart.h"
#include "net/HttpConnector.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/kitchen/roulette/CookingResultDialog.h"
#include "scene/kitchen/roulette/MetalOffers.h"
#include "scene/kitchen/roulette/RouletteDialog.h"
#include "ui/ads/VideoAdConfirmDialog.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using namespace kitchen;

namespace {

constexpr int32_t DRUM_ROLL_REPEATS = 1000;

struct Fanfare {
  const char *animation, *sound;
};
Fanfare fanfareOf(int32_t result) {
  if (result == YolkmoteDef::ROULETTE_SUCCESS) return {"01_success", Sounds::ROULETTE_SUCCESS_TEXT};
  if (result == YolkmoteDef::ROULETTE_HAPPENING)
    return {"02_Happening", Sounds::ROULETTE_HAPPENING_TEXT};
  return {"03_Error", Sounds::ROULETTE_FAILED_TEXT};
}

/// After a silent login the stock has them taken already.
void spendBoosters(const std::vector<int32_t>& ids) {
  UsefulPart& stock = UserDataWrapper::usefulPart();
  for (const int32_t id : ids) {
    if (stock.hasUseful(id)) stock.consumeUseful(id, 1);
  }
}

/// Stores what the cooking has brought, and answers it.
CookingResult takeHome(const Value& answer, int32_t result) {
  const auto slot = answer.at(0).as<KitchenwareData>();
  const auto aimed = answer.at(1).at(0).as<YolkmoteData>(),
             got = answer.at(1).at(1).as<YolkmoteData>();
  const bool hasBonus = !answer.at(4).isNull();
  // Built before anything is stored: isNew asks whether the creature was cooked before
  // addRecipes() adds it, and lastLevel is the rank from before the gains. Moved below, the result
  // dialog could take a new creature for a known one.
  const CookingResult cooked{.yolkmoteId = got->id,
                             .isNew = !creatures().isCooked(got->id),
                             .result = result,
                             .reward = answer.at(2).at(0).asInt(),
                             .extraYolkmote = answer.at(2).at(1).asInt(),
                             .extraRankingPoint = answer.at(2).at(2).asInt(),
                             .lastLevel = player().getRank(),
                             .bonusItems = toRecords<ItemParam>(answer.at(3)),
                             .bonusParams = hasBonus ? answer.at(4).asList() : Value::List()};
  slots().addKitchenware(slot);
  player().addRecipes({aimed, got});
  if (cooked.reward > 0) ResidentMenuUI_Yolkmote::addFreeMoney(cooked.reward);
  if (hasBonus) player().addItems(cooked.bonusItems, cooked.bonusParams);
  ResidentMenuUI_Yolkmote::updateUserInfo();
  return cooked;
}

}  // namespace

// ---- the needle ----------------------------------------------------------------------------

void RouletteDialog::resetNeedle() {
  waitsForStart_ = true;
  needle_.reset();
  verdict_.reset();
  drumRoll_.stop();
  pointer_->setRotation(0);
  pose("rouletteGroup", "ready");
  setShown("usefulGroup", true);
  for (const char* hidden : {"tapStop", "pleaseWait", "cancelButton"}) setShown(hidden, false);
}

void RouletteDialog::start() {
  // Only resetNeedle() sets the flag again, so quick taps send one request and taps during a spin
  // do nothing.
  if (!std::exchange(waitsForStart_, false)) return;
  request(PacketUtil::create(Words::COOKING_ROULETTE_START), Answer(),
          guard(this, [this](const Value& answer) {
            const int32_t slowing =
                boosters().total(AbilityParam::TYPE_ROULETTE_SPEED) +
                UserDataWrapper::featurePart().getValue(FeatureDef::TYPE_ROULETTE_SPEED);
            // The needle is made only now because its slip comes with the answer. Its fields are
            // const, so it cannot be assigned, only built in place. Boosters and feature slow it
            // by their sum: 5 and 15 make 20 percent, and a plain time of 1000 ms becomes 1250, if
            // the rule's lowest percent is 80 or less.
            needle_.emplace(
                Needle::timePerRound(dish_->rouletteTimePerRound, slowing,
                                     GameSetting::getRule().lowerLimitPercentForRouletteSpeed),
                answer.at(0).asInt(), autoStop_);
            drumRoll_.start(Sounds::ROULETTE_DRUM_ROLL, DRUM_ROLL_REPEATS);
            offerWayBack(false);
            setShown("usefulGroup", false);
            setEnabled("cancelButton", true);
            setShown("cancelButton", !inTutorial());
          }));
}

void RouletteDialog::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  if (!needle_) return;
  const Needle::State before = needle_->state();
  needle_->advance(Engine::elapsed());
  pointer_->setRotation(needle_->angle());
  const Needle::State now = needle_->state();
  // Rest and verdict can come in either order, so both are checked in each frame. The test must
  // stand before the comparison of states: when the answer comes late, the needle is already at
  // rest and its state changes no more. presentResult() resets the needle, so this happens once in
  // a spin.
  if (now == Needle::STATE_RESULT && verdict_) return presentResult();
  if (now == before) return;
  // Seen here only when the needle stopped itself. After a stop by hand `before` already says
  // DECELERATE, so stopped() does not run twice.
  if (now == Needle::STATE_ROULETTE_DECELERATE) stopped();
  if (now == Needle::STATE_ROULETTE) {
    const char* prompt = needle_->stopsItself() ? "pleaseWait" : "tapStop";
    setShown(prompt, true);
    play(prompt, "start");
  }
}

void RouletteDialog::stopByHand() {
  // Needle::stop() is meant for full speed: touches during the start, the slowing down or an
  // automatic spin are ignored.
  if (!needle_ || needle_->state() != Needle::STATE_ROULETTE || needle_->stopsItself()) return;
  needle_->stop();
  stopped();
}

/// The server is asked while the needle slows down, so no overlay shows.
void RouletteDialog::stopped() {
  drumRoll_.stop();
  SoundManager::playEffect(Sounds::ROULETTE_DRUM_ROLL_FINISH);
  setShown("tapStop", false);
  setEnabled("cancelButton", false);
  lockInput(true);
  const Answer note = guard(this, [this](const Value& answer) {
    verdict_ = Verdict{answer.at(0).asInt(), answer.at(1).asInt()};
  });
  // The verdict needs the dialog and is guarded; spending the boosters does not, so it works on a
  // copy of the ids taken now. retry() clears selectedUsefulIds_ later.
  HttpConnector::main().sendRequest(
      PacketUtil::createWithInt(Words::COOKING_COMPLETE, needle_->stopPercent()),
      always([note, spent = selectedUsefulIds_](const Value& answer) {
        note(answer);
        spendBoosters(spent);
      }));
}

// ---- the result ----------------------------------------------------------------------------

/// Snaps the needle to its place, and logs what a complaint about the result would need.
void RouletteDialog::settleNeedle() {
  // Read before the pointer is snapped, so that the log has both angles. restAngle() leaves out
  // the turns already made: a stop at 40 with a slip of 5 rests at 0.45 of a turn, however often
  // the pointer went round.
  const double stoppedRadian = pointer_->rotation();
  pointer_->setRotation(needle_->restAngle());
  std::string sectors;
  for (int32_t result = 0; result <= YolkmoteDef::ROULETTE_FAILURE; ++result) {
    std::string arcs;
    for (const auto& arc : ring().arcsOf(result))
      arcs += StringUtil::format(arcs.empty() ? "[%1,%2]" : ",[%1,%2]", arc.start, arc.end);
    sectors += (result == 0 ? "[" : ",[") + arcs + "]";
  }
  Logger::info(
      "[RouletteDialog] kitchenwareType:{} yolkmoteId:{} stoppedRadian:{} resultRadian:{} "
      "rouletteInfo:[{}]",
      kitchenwareType_, dish_->id, stoppedRadian, pointer_->rotation(), sectors);
}

void RouletteDialog::presentResult() {
  // settleNeedle() still needs the needle, and without the reset advanceTime() would present the
  // result again in the next frame. verdict_ stays, for the fanfare, the retry offer and
  // fetchResult().
  settleNeedle();
  needle_.reset();
  loadModel("efx_spine-workmanship_result", [this] {
    const Fanfare fanfare = fanfareOf(verdict_->result);
    play("rouletteGroup", "hide");
    setShown("cancelButton", false);
    SoundManager::playEffect(fanfare.sound);
    model_->changeAnimation(fanfare.animation, true, guard(this, [this] {
                              // Dropped before the retry offer, as a retry loads the curtain into
                              // the same model_.
                              dropModel();
                              burntRibbon_->show("");
                              boosterRibbon_->show("");
                              offerRetry();
                            }));
  });
}

void RouletteDialog::offerRetry() {
  const int32_t price = verdict_->retryPrice;
  // Without a price there is no offer. Otherwise both dialogs end in `decided`: YES retries, and
  // whatever else is chosen fetches the result.
  if (price == 0) return fetchResult();
  const auto decided = guard(this, [this, price](int32_t choice) {
    choice == ModalScene::YES ? retry(price) : fetchResult();
  });
  if (price > 0) return CookingRetryDialog::show(price, decided);
  VideoAdConfirmDialog::show(VideoAdConfirmDialog::TYPE_OTHER, uiText("videoAdConfirm.title"),
                             uiText("videoAdConfirm.retry.desc"),
                             uiText("videoAdConfirm.retry.caution"), decided, 0,
                             VISIBLE_ON_LOWER_UI_WITHOUT_ROOM_BUTTON);
}

void RouletteDialog::retry(int32_t price) {
  // Runs behind the closed curtain, after offset_ and autoStop_ have their new values, so update()
  // draws the turned ring. The boosters were spent in stopped(), so the selection is emptied;
  // outcomes_ stay as they were.
  const auto resetStage = [this] {
    selectedUsefulIds_.clear();
    resetNeedle();
    play("tapStart", "start");
    update();
    updateRibbons();
  };
  request(PacketUtil::create(price > 0 ? Words::COOKING_RETRY : Words::COOKING_RETRY_FREE),
          paying(price), guard(this, [this, resetStage](const Value& answer) {
            offset_ = answer.at(0).asInt();
            autoStop_ = answer.at(1).asInt();
            drawCurtain("workmanship_check", resetStage, [this] { offerWayBack(true); });
          }));
}

void RouletteDialog::fetchResult() {
  // takeHome() runs before show(), so the marks and the result dialog already count what was won.
  // It stands outside the guard and takes `result` by copy, as storing needs nothing of the
  // dialog.
  const Later<void(const CookingResult&)> show = guard(this, [this](const CookingResult& cooked) {
    showCompletedMarks();
    CookingResultDialog::show(cooked, guard(this, [this] { backButtonCallback(); }));
  });
  request(PacketUtil::create(Words::COOKING_FINISH),
          always([show, result = verdict_->result](const Value& answer) {
            show(takeHome(answer, result));
          }));
}

}  // namespace yolkmote
