// The roulette's stage: ring, ribbons and curtain, and what changes the ring before a spin.
#include "scene/kitchen/roulette/RouletteDialog.h"

#include "data/compati/Friends.h"
#include "data/compati/ValueLists.h"
#include "data/player/FollowLists.h"
#include "data/player/FriendPart.h"
#include "engine/resources/TextureCollector.h"
#include "scene/collection/CreatureParts.h"
#include "scene/kitchen/KitchenWords.h"
#include "scene/kitchen/roulette/CookingUsefulDialog.h"
#include "scene/kitchen/roulette/MetalOffers.h"
#include "ui/kit/OnTouch.h"
#include "ui/kit/Price.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/display/CircleImage.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using namespace kitchen;

void RouletteDialog::show(int32_t kitchenwareType, Later<void()> closedCurtain,
                          Later<void()> openedCurtain) {
  Engine::pushScene(std::make_shared<RouletteDialog>(kitchenwareType, closedCurtain, openedCurtain),
                    TransitionEffect::TYPE_NONE, false);
}

RouletteDialog::RouletteDialog(int32_t kitchenwareType, Later<void()> closedCurtain,
                               Later<void()> openedCurtain)
    : Screen("RouletteDialog", TYPE_MODAL),
      kitchenwareType_(kitchenwareType),
      closedCurtain_(std::move(closedCurtain)),
      openedCurtain_(std::move(openedCurtain)) {
  setVisible(false);
}

void RouletteDialog::dispose() {
  // A second run would reset the frame rate and clear the textures again, though another scene may
  // be using them by then.
  if (isDisposed()) return;
  drumRoll_.stop();
  ResidentMenuUI_Yolkmote::setSceneFrameRate(Engine::REQUESTED_FRAMERATE);
  TextureCollector::clearAtName("roulette0");
  Screen::dispose();
}

// ---- loading -------------------------------------------------------------------------------

void RouletteDialog::addTasks() {
  FriendPart& friends = UserDataWrapper::friendPart();
  fetch(PacketUtil::createWithInt(Words::COOKING_ROULETTE,
                                  {kitchenwareType_, friends.isRequestedUpdateFollower(),
                                   friends.isRequestedUpdateFollow()}),
        guard(this, [this](const Value& answer) { readRoulette(answer); }));
}

// The answer holds the outcomes, then repair price, offset and automatic stop, then the two follow
// lists, and last the assistants' profiles by uid, which may be null. A negative automatic stop
// leaves the stopping to the player.
void RouletteDialog::readRoulette(const Value& answer) {
  outcomes_ = toRecords<PossibleRouletteParam>(answer.at(0));
  repairPrice_ = answer.at(1).at(0).asInt();
  offset_ = answer.at(1).at(1).asInt();
  autoStop_ = answer.at(1).at(2).asInt();
  takeFollowLists(answer.at(2), answer.at(3));
  if (answer.at(4).isNull()) return;
  for (const auto& [uid, profile] : answer.at(4).asIntMap())
    assistants_.assistantMap[uid] = profile.maybe<UserProfileData>();
}

// pointer_ has to be set before resetNeedle(), which turns it, and dish_ before the marks and
// pictures that read it. update() then draws the ring from what readRoulette() has stored.
void RouletteDialog::ready() {
  const KitchenwareData& slot = known(slots().getKitchenwareByType(kitchenwareType_));
  dish_ = GameSetting::getYolkmote(slot.yolkmoteId);
  assistants_.usefulIds = orEmpty(slot.assistUsefulIds);
  assistants_.encodedUids = orEmpty(slot.assistEncodedUids);
  pointer_ = part("target");
  model_ = part<vorel::SpineModel>("spineModel");
  burntRibbon_.emplace(part<quorral::Sprite>("tooMatchTimeMessageGroup"));
  boosterRibbon_.emplace(part<quorral::Sprite>("usefulMessageGroup"));

  setPicture("rouletteGroup.icon", largeIconName(*dish_));
  part<quorral::Image>("happeningSprite.bg")
      ->setColor(dish_->existsHappening() ? 0xFFFFFF : 0x808080);
  showCompletedMarks();
  setShown("targetGroup", hasFeature(FeatureDef::TYPE_FRIEND));
  pose("targetGroup", stateOfTarget(slot.target));
  setShown("friendIcon", !assistants_.encodedUids.empty());
  resetNeedle();
  update();

  // A spin starts when the finger lifts and stops when it comes down, so the touch that starts the
  // needle cannot stop it as well. The lifting after a stop does nothing, as waitsForStart_ is
  // false by then.
  onTouch(part("quad"), quorral::TouchPhase::ENDED, [this] { start(); });
  onTouch(part("quad"), quorral::TouchPhase::BEGAN, [this] { stopByHand(); });
  onTap("usefulButton", [this] { chooseBoosters(); });
  // Cancelling sends no request and keeps the chosen boosters; the next tap asks the server for a
  // new start.
  onTap("cancelButton", [this] {
    resetNeedle();
    offerWayBack(true);
  });
}

// ---- what it shows -------------------------------------------------------------------------

void RouletteDialog::showCompletedMarks() {
  setShown("successSprite.complete", creatures().isCooked(dish_->id));
  setShown("happeningSprite.complete",
           dish_->existsHappening() && player().isHappeningCompleted(dish_->recipeNoteId));
  setShown("failureSprite.complete", player().isFailureCompleted(dish_->recipeNoteId));
}

Boosters RouletteDialog::boosters() const {
  return {GameSetting::def(), selectedUsefulIds_, assistants_.usefulIds};
}

// Built anew on each call, so a change of price, offset or boosters shows only after update() has
// drawn it. While a repair is unpaid the burnt ring stands in, and offset and boosters are left
// aside.
RouletteRing RouletteDialog::ring() const {
  if (repairPrice_ > 0) return RouletteRing::burnt();
  RouletteRing turned(outcomes_, offset_);
  turned.boost(boosters());
  return turned;
}

void RouletteDialog::update() {
  setShown("roulette", repairPrice_ <= 0);
  setShown("rouletteBlack", repairPrice_ > 0);
  setEnabled("usefulButton", !inTutorial() && repairPrice_ <= 0);
  const RouletteRing sectors = ring();
  // Results count up from 0 to ROULETTE_FAILURE, and each has an image of its own: the arcs of
  // result 1 go into "roulette1". A result without arcs still gets its image set up, with an empty
  // list.
  for (int32_t result = 0; result <= YolkmoteDef::ROULETTE_FAILURE; ++result) {
    std::vector<vorel::CircleImage::Slice> slices;
    for (const auto& arc : sectors.arcsOf(result)) slices.push_back({arc.start, arc.end});
    const auto image = part<vorel::CircleImage>("roulette" + std::to_string(result));
    image->init();
    image->setup(slices);
  }
}

void RouletteDialog::updateRibbons() {
  const Boosters working = boosters();
  burntRibbon_->show(repairPrice_ > 0 ? uiText("roulette.message.tooMatchTime") : "");
  boosterRibbon_->setColour(working.assists.empty() ? RibbonUI::BG_GREEN : RibbonUI::BG_PINK);
  boosterRibbon_->show(assistants_.describe(working));
}

// ---- coming and going ----------------------------------------------------------------------

/// The tutorial has none.
void RouletteDialog::offerWayBack(bool offered) {
  offered = offered && !inTutorial();
  setVisibleState(offered ? VISIBLE_ON_LOWER_UI_WITHOUT_ROOM_BUTTON
                          : VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY);
  setBackButtonCallback(offered ? guard(this, [this] { backButtonCallback(); }) : Later<void()>());
}

/// Curtain and result are large, and are kept only while they play.
void RouletteDialog::loadModel(const std::string& skeleton, std::function<void()> loaded) {
  model_->load(skeleton, guard(this, [this, loaded] {
                 model_->show();
                 loaded();
               }));
}

void RouletteDialog::dropModel() {
  model_->finish();
  Engine::removeSpineCache(model_->resourceName());
}

// Locks the input, loads the model, plays the closing, runs `behind` while the stage is covered,
// plays the opening, drops the model, unlocks and only then runs `opened`. The kind picks the
// animations: "curtain" plays "curtain_close" and "curtain_open".
void RouletteDialog::drawCurtain(const std::string& kind, std::function<void()> behind,
                                 std::function<void()> opened) {
  lockInput(true);
  const auto move = [this](const std::string& animation, std::function<void()> then) {
    SoundManager::playEffect(Sounds::ROULETTE_CARTAIN);
    model_->changeAnimation(animation, true, guard(this, std::move(then)));
  };
  // The animations may end after this function has returned, so the lambdas hold copies of `move`,
  // `kind` and the callbacks; references would dangle.
  const auto open = [=, this] {
    behind();
    move(kind + "_open", [=, this] {
      dropModel();
      lockInput(false);
      opened();
    });
  };
  loadModel("efx_spine-workmanship_start", [=] { move(kind + "_close", open); });
}

void RouletteDialog::addedToContainer() {
  // The menu lies on top of the stack, and sets the pace whenever a dialog has closed.
  ResidentMenuUI_Yolkmote::setSceneFrameRate(FRAME_RATE);
  offerWayBack(false);
  lockInput(true);
}

void RouletteDialog::transitionOpenFinished() {
  setVisible(true);
  setShown("dialogSprite", false);
  // Silences what still sounds from before; it has to precede drawCurtain(), whose own sound it
  // would cut off.
  SoundManager::stopEffectAll();
  after(0.5, [] { SoundManager::playEffect(Sounds::ROULETTE_START); });
  const auto setStage = [this] {
    setShown("dialogSprite", true);
    play("dialogSprite", "show");
    updateRibbons();
  };
  // setStage runs behind the closed curtain, so the ring and ribbons appear only as it opens. The
  // repair offer and the tutorial's talk wait for the open stage.
  drawCurtain("workmanship_check", setStage, [this] {
    play("tapStart", "start");
    offerWayBack(true);
    if (repairPrice_ > 0) offerRepair();
    if (inTutorial()) resumeTalkIn("RouletteDialog");
  });
}

// The way out, for the back button as well as after the result dialog. Start and callback are
// disabled first, so that neither a tap nor a second press interferes while the curtain moves.
void RouletteDialog::backButtonCallback() {
  waitsForStart_ = false;
  setBackButtonCallback({});
  const auto clearStage = [this] {
    setShown("dialogSprite", false);
    BaseScene::backButtonCallback();
    closedCurtain_();
  };
  // `then` is a copy of openedCurtain_, so calling it after popScene() reads no member of a dialog
  // that has left the stack.
  drawCurtain("curtain", clearStage, [this, then = openedCurtain_] {
    Engine::popScene(self<RouletteDialog>());
    then();
  });
}

// ---- before the spin -----------------------------------------------------------------------

void RouletteDialog::offerRepair() {
  // A price of 0 turns ring() from the burnt ring to the real outcomes and, outside the tutorial,
  // enables the boosters' button. Declining leaves the burnt ring, and the spin can still start.
  const auto repaired = guard(this, [this] {
    repairPrice_ = 0;
    update();
    updateRibbons();
  });
  CookingRepairDialog::show(repairPrice_, guard(this, [this, repaired](int32_t choice) {
                              if (choice != ModalScene::YES) return;
                              request(PacketUtil::create(Words::COOKING_REPAIR),
                                      paying(repairPrice_), repaired);
                            }));
}

Screen::Answer RouletteDialog::paying(int32_t metal) {
  return always([metal] {
    Price::metal(metal).pay();
    ResidentMenuUI_Yolkmote::updateUserInfo();
  });
}

// The choice counts only once the server has answered; until then ring and ribbons show the former
// one. The boosters leave the stock later, when stopped() has its answer.
void RouletteDialog::chooseBoosters() {
  const auto announce = guard(this, [this](const std::vector<int32_t>& ids) {
    request(PacketUtil::createWithInt(Words::COOKING_USEFUL, ids), Answer(),
            guard(this, [this, ids] {
              selectedUsefulIds_ = ids;
              update();
              updateRibbons();
            }));
  });
  CookingUsefulDialog::show(selectedUsefulIds_, dish_->existsHappening(), assistants_, announce);
}

}  // namespace yolkmote
