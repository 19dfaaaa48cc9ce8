/*
 * Presents a cooked creature and then leads through a fixed chain: level-up, bonus items, the
 * question of placing it, and the end. Each link calls the next, directly when it has nothing to
 * show or from the callback of its dialog. A tap and the back key both enter at
 * backButtonCallback(), which lets the chain start only once. The cooking result stays constant
 * throughout; only the placing changes the player's data here.
 */
#include "scene/kitchen/roulette/CookingResultDialog.h"

#include "common/YolkmoteUtil.h"
#include "scene/collection/CreatureParts.h"
#include "scene/info/LevelUpDialog.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/kitchen/roulette/CookingPlaceConfirmDialog.h"
#include "scene/kitchen/roulette/RouletteDialog.h"
#include "ui/items/AcquiredItemDialog.h"
#include "ui/items/ConvertDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/OnTouch.h"
#include "ui/share/YolkmoteShareDialog.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using namespace kitchen;

namespace {
/// The first creatures are nothing to cheer about, even as a happening.
constexpr int32_t LAST_PLAIN_CREATURE = 5;

// A happening with creature 5 sounds like a failure, one with creature 6 like a success.
const char* soundOf(const CookingResult& cooked) {
  const bool sad = cooked.result == YolkmoteDef::ROULETTE_FAILURE ||
                   (cooked.result == YolkmoteDef::ROULETTE_HAPPENING &&
                    cooked.yolkmoteId <= LAST_PLAIN_CREATURE);
  return sad ? Sounds::ROULETTE_FAILED : Sounds::ROULETTE_SUCCESS;
}
}  // namespace

// The base is built first, so soundOf() reads `cooked` before it is moved into cooked_.
CookingResultDialog::CookingResultDialog(CookingResult cooked, const Later<void()>& callback)
    : ModalScene({.layout = "CookingResultDialog",
                  .menu = VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY,
                  .sound = soundOf(cooked),
                  .backKey = inTutorial() ? BACK_IGNORED : BACK_CLOSES},
                 callback),
      cooked_(std::move(cooked)) {}

double CookingResultDialog::getSceneFrameRate() {
  return RouletteDialog::FRAME_RATE;
}

void CookingResultDialog::layoutBuilt(const BuildResult&) {
  const YolkmoteDef& creature = known(GameSetting::getYolkmote(cooked_.yolkmoteId));
  setPicture("icon", largeIconName(creature));
  setText("name", creature.name);
  setText("desc", creature.desc);
  setText("money", withCommas(cooked_.reward));
  setShown("new", cooked_.isNew);
  showExtras();

  const bool failed = cooked_.result == YolkmoteDef::ROULETTE_FAILURE;
  setShown("rotate", !failed);
  turn("rotate");
  const auto smoke = part<vorel::SpineModel>("missSpineModel");
  // Hidden until its data is loaded, which happens only after a failure.
  smoke->hide();
  if (failed) {
    // The task is reported done from inside the load's callback, when the smoke is already
    // showing.
    queue->addTask(guard(this, [this, smoke = smoke.get(), task = queue] {
      smoke->load("efx_spine-miss_spine", guard(this, [smoke, task] {
                    smoke->show();
                    smoke->changeAnimation("start_loop", true);
                    task->taskDone();
                  }));
    }));
  }

  setShown("btn_share", !inTutorial());
  onTap("btn_share", [this] { YolkmoteShareDialog::show({cooked_.yolkmoteId}); });
  onTouch(part("quad"), quorral::TouchPhase::ENDED, [this] { backButtonCallback(); });
}

void CookingResultDialog::showExtras() {
  const bool creatures = cooked_.extraYolkmote > 0, points = cooked_.extraRankingPoint > 0;
  setText("extraYolkmoteGroup.num", uiText("add.mark", cooked_.extraYolkmote));
  setText("extraPointGroup.num", uiText("add.mark", cooked_.extraRankingPoint));
  if (creatures)
    setPicture("extraYolkmoteGroup.icon", YolkmoteUtil::getCollectionIconName(cooked_.yolkmoteId));
  // The pose number adds 1 for extra creatures and 2 for extra points: pos0 is neither, pos3 both.
  pose("", "pos" + std::to_string((creatures ? 1 : 0) + (points ? 2 : 0)));
}

void CookingResultDialog::shown() {
  play("icon", "idle");
  if (inTutorial()) resumeTalkIn("CookingResultDialog");
}

void CookingResultDialog::backButtonCallback() {
  // The first call sets the flag and goes on; later taps return here, so the follow-up dialogs
  // cannot be opened twice.
  if (std::exchange(goesOn_, true)) return;
  // The rank is already the new one, so it is compared with the one before: from 7 to 7 skips the
  // level-up dialog, from 7 to 8 shows it.
  if (player().getRank() <= cooked_.lastLevel) return showBonus();
  LevelUpDialog::show(cooked_.lastLevel, guard(this, [this] { showBonus(); }));
}

void CookingResultDialog::showBonus() {
  if (cooked_.bonusItems.empty()) return offerPlace();
  AcquiredItemDialog::show(cooked_.bonusItems, ConvertDialog::among(cooked_.bonusParams),
                           guard(this, [this] { offerPlace(); }), VISIBLE_ON_WITHOUT_ROOM_BUTTON);
}

void CookingResultDialog::offerPlace() {
  // Captures just the creature's id, so placing it does not depend on this dialog. The room is
  // also scrolled to its right end.
  const auto moveIn = always([id = cooked_.yolkmoteId] {
    player().placeYolkmote(id);
    player().setHomeScrollPosition(UserDataWrapper::HOME_RIGHT);
  });
  CookingPlaceConfirmDialog::show(guard(this, [this, moveIn](int32_t choice) {
    // Whatever is not YES goes on without a request and leaves the room as it is.
    if (choice != YES) return leave();
    request(PacketUtil::create(Words::COOKING_PLACE), moveIn, guard(this, [this] { leave(); }));
  }));
}

void CookingResultDialog::leave() {
  // In the tutorial the progress is reported to the server and the way leads home instead of
  // through close().
  if (!inTutorial()) return close();
  request(
      PacketUtil::createWithInt(Words::PACKET_CHECK_TUTORIAL_GUIDE, player().getTutorialProgress()),
      Answer(), guard(this, goHome));
}

}  // namespace yolkmote
