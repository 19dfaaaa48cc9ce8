/*
 * Shows a full page about one creature out of a list and lets the player turn to its neighbours,
 * hear its voices, and place, share, wish for, give or cook it. `index_` picks the current
 * creature, and the page is drawn from it by fill, which calls fillFacts, fillVoices and
 * updateButtons. Updates repeat only the facts and buttons, while turning a page repeats the whole
 * fill once the next picture has loaded. Wishing, giving and cooking are delegated to
 * CreatureActs; placing is requested here.
 */
#include "scene/collection/YolkmoteDetailDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/YolkoActUtil.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/FeaturePart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "net/PacketUtil.h"
#include "platform/quorral/events/SwipeRecognizer.h"
#include "scene/collection/CreatureActs.h"
#include "scene/collection/CreatureParts.h"
#include "scene/collection/UnlockPlaceDialog.h"
#include "ui/kit/Tell.h"
#include "ui/room/SerifUI.h"
#include "ui/share/YolkmoteShareDialog.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

namespace {

using Act = YolkoActUtil;
using Player = UserDataWrapper;

/// Empty when nobody knows where it comes from.
std::string placeOfDiscovery(const YolkmoteDef& creature) {
  // Both texts are lambdas so that a key is looked up only for a value that exists. Country and
  // area together give the joined text, one alone gives just itself, and neither gives an empty
  // string.
  const auto country = [&] { return uiText("common.country." + std::to_string(creature.country)); };
  const auto area = [&] { return uiText("yolkmote.area." + std::to_string(creature.area)); };
  const bool hasArea = creature.area != YolkmoteDef::AREA_NONE;
  if (creature.country == YolkmoteDef::COUNTRY_NONE) return hasArea ? area() : "";
  return hasArea ? uiText("yolkmoteDetail.discovery", country(), area()) : country();
}

/// Empty for a creature without a recipe note.
std::string howToCook(const YolkmoteDef& creature) {
  const auto note = GameSetting::getRecipeNote(creature.recipeNoteId);
  if (!note) return "";
  return uiText(Player::recipeNotePart().isVisible(note->id) ? "yolkmoteDetail.yetCooking"
                                                             : "yolkmoteDetail.yetBuyingyetCooking",
                YolkmoteUtil::getKitchenwareNameByRecipeNote(*note));
}

int32_t placeStates(const YolkmoteDef& creature) {
  // Only two bits are asked for: the place feature being locked, and the creature already standing
  // in the room, which counts as disabled.
  return Act::checkState(creature.id, Act::STATE_LOCKED | Act::STATE_DISABLED,
                         !hasFeature(FeatureDef::TYPE_PLACE),
                         player().getPlacedYolkmoteId() != creature.id);
}

}  // namespace

void YolkmoteDetailDialog::show(const Creatures& yolkmotes, int32_t currentIndex,
                                bool fromCollection) {
  push<YolkmoteDetailDialog>(yolkmotes, currentIndex, fromCollection);
}

void YolkmoteDetailDialog::tryCook(const Ptr<YolkmoteDef>& def, Later<void()> buyRecipeNoteFunc) {
  // The states are computed at the moment of the call, so a button set up earlier can't pass on
  // old ones.
  cook(def, tryCookStates(*def), std::move(buyRecipeNoteFunc));
}

void YolkmoteDetailDialog::addWantedYolkmote(Screen& screen, const Ptr<YolkmoteDef>& def,
                                             Later<void()> callback) {
  // Passes STATE_ENABLED instead of asking wantStates, so callers have to make sure beforehand
  // that the creature can be wished for.
  want(screen, def, Act::STATE_ENABLED, std::move(callback));
}

// ---- life ----------------------------------------------------------------------------------

YolkmoteDetailDialog::YolkmoteDetailDialog(Creatures creatures, int32_t index, bool fromCollection)
    : ModalScene({.layout = "YolkmoteDetailDialog",
                  .menu = fromCollection ? VISIBLE_ON_ALL : VISIBLE_ON_LOWER_BACK,
                  .type = fromCollection ? TYPE_CAPTURED_COVER : TYPE_MODAL}),
      creatures_(std::move(creatures)),
      index_(index),
      fromCollection_(fromCollection) {}

YolkmoteDetailDialog::~YolkmoteDetailDialog() = default;

void YolkmoteDetailDialog::layoutBuilt(const BuildResult&) {
  if (!YolkmoteUtil::isTranslateByTf(Engine::getLocale())) {
    part<vorel::ColorTextField>("desc")->setIgnoreHeadLinefeed(true);
    setShown("lines", false);
  }
  // Has to exist before fill runs, because the voice buttons set up there call it when tapped.
  serif_ =
      std::make_unique<SerifUI>(part<Sprite>("rightSerifGroup"), part<Sprite>("leftSerifGroup"));
  serif_->setup();
  setText("rarityInvisible", uiText("common.invisible"));
  setShown("voiceButton1", hasFeature(FeatureDef::TYPE_RARE_VOICE));
  onTap("btnGuni", [] { tell(uiText("yolkmoteDetail.can.guni")); });
  pose("", fromCollection_ ? "collection" : "other");
  setupPaging();
  // Picture, name and voices belong to the creature and change only with the page; counts and
  // button states can change while the page stays, so just these are refreshed.
  onUpdate([this] {
    fillFacts();
    updateButtons();
  });
  fill();
}

void YolkmoteDetailDialog::transitionOpenFinished() {
  ModalScene::transitionOpenFinished();
  // With a single creature setupPaging has hidden the arrows, so there is nothing to animate.
  if (creatures_.size() < 2) return;
  for (const char* arrow : {"leftButton", "rightButton"}) play(arrow, "start");
}

void YolkmoteDetailDialog::shown() {
  // The tutorial is picked up again only if its guide panel is on screen.
  if (Engine::getGuideTalkPanel()) resumeNoticeTutorial(NoticeFlagData::NOTICE_FIRST_PICTURE_BOOK);
}

void YolkmoteDetailDialog::backButtonCallback() {
  // Going back is ignored while the guide panel is up, so the player can't leave the page in the
  // middle of the tutorial.
  if (!Engine::getGuideTalkPanel()) close();
}

void YolkmoteDetailDialog::advanceTime(double seconds) {
  ModalScene::advanceTime(seconds);
  // `serif_` stays null until layoutBuilt has run, hence the test here and in dispose.
  if (serif_) serif_->advanceTime(seconds);
}

void YolkmoteDetailDialog::dispose() {
  // The speech bubbles and the swipe recognizer were made from parts of this layout, so they are
  // released before the base class disposes of the scene.
  if (serif_) serif_->dispose();
  swipes_.reset();
  ModalScene::dispose();
}

// ---- paging --------------------------------------------------------------------------------

void YolkmoteDetailDialog::setupPaging() {
  // A lone creature gets neither arrows nor swipes, and `swipes_` stays null.
  const bool hasOthers = creatures_.size() > 1;
  setShown("leftButton", hasOthers);
  setShown("rightButton", hasOthers);
  if (!hasOthers) return;
  onTap("leftButton.ArrowButton", [this] { turnTo(BACK); });
  onTap("rightButton.ArrowButton", [this] { turnTo(NEXT); });
  swipes_ = std::make_unique<quorral::SwipeRecognizer>(part("quad"));
  Engine::setSwipeGestureDefaultParam(*swipes_);
  swipes_->onSwipe = [this](const quorral::Point& offset) {
    // A swipe to the right turns back and one to the left turns on, like leafing through a book; a
    // purely vertical one does nothing. Swipes are also dropped while touch input is locked, so
    // they can't start a second turn then.
    if (offset.x != 0 && !Engine::isTouchInputLocked()) turnTo(offset.x > 0 ? BACK : NEXT);
  };
}

void YolkmoteDetailDialog::turnTo(int32_t direction) {
  const auto count = static_cast<int32_t>(creatures_.size());
  // Paging wraps around at both ends. Adding `count` keeps the sum from going negative, since %
  // keeps the sign in C++: with 5 creatures, index 0 and direction -1 give 4, and index 4 with
  // direction 1 gives 0.
  const int32_t next = (index_ + direction + count) % count;
  Engine::showLoading(classKey<YolkmoteDetailDialog>());
  // The page stays whole until the next picture is there.
  TextureCollector::loadTexture(largeIconName(*creatures_[next]), guard(this, [this, next] {
                                  // Until this point the buttons still act on the creature that is
                                  // visible, because everything on the page goes through `index_`.
                                  index_ = next;
                                  load([this] { fill(); }, guard(this, [] {
                                         // Must use the same key as showLoading above, so that the
                                         // loading sign raised for this turn is the one taken
                                         // down.
                                         Engine::hideLoading(classKey<YolkmoteDetailDialog>());
                                       }));
                                }));
}

// ---- the page ------------------------------------------------------------------------------

void YolkmoteDetailDialog::fill() {
  const YolkmoteDef& def = *creature();
  // Decides between two faces of the page. A cooked creature shows its description and rarity; an
  // uncooked one shows how to get it and a placeholder for the rarity.
  const bool cooked = Player::yolkmotePart().isCooked(def.id);
  setPicture("icon", largeIconName(def));
  pose("icon", cooked ? "enabled" : "disabled");
  setText("number", numberText("yolkmoteDetail.number", def));
  setText("name", def.name);
  setShown("imgHappening", def.cookingResultType == YolkmoteDef::ROULETTE_HAPPENING);
  setShown("btnGuni", !def.disabledSpine);
  setText("desc", def.desc);
  setShown("desc", cooked);
  setText("yet", howToCook(def));
  setShown("yet", !cooked);
  pose("rarity", "rare" + std::to_string(def.rarity));
  setShown("rarity", cooked);
  setShown("rarityInvisible", !cooked);
  fillFacts();
  fillVoices();
  updateButtons();
}

void YolkmoteDetailDialog::fillFacts() {
  const YolkmoteDef& def = *creature();
  const auto record = Player::yolkmotePart().getYolkmote(def.id);
  const int32_t cookings = record ? record->count : 0;
  // Hides a fact until the creature has been cooked. It goes by the record's count, and no record
  // counts as 0, so area, category, reward and cost then read as the invisible text while count
  // and possession still show 0.
  const auto onceCooked = [&](const std::string& text) {
    return cookings > 0 ? text : uiText("common.invisible");
  };
  const std::string place = placeOfDiscovery(def);
  const std::string category = uiText("yolkmote.category." + std::to_string(def.category));
  // The group depends on whether a place is known, not on cooking, so an uncooked creature with a
  // known place shows the group with the hidden text in it.
  setShown("areaGroup", !place.empty());
  setText("area", onceCooked(place));
  setText("category", uiText("yolkmoteDetail.category", onceCooked(category)));
  setText("reward", onceCooked(uiText("common.money", withCommas(def.reward))));
  setText("cost", onceCooked(uiText("common.money", withCommas(def.cost))));
  setText("count", uiText("common.count", cookings));
  setText("possession", std::to_string(record ? record->num : 0));
}

void YolkmoteDetailDialog::fillVoices() {
  const auto& ids = orEmpty(creature()->voices);
  for (int32_t i = 0; i < YolkmoteDef::MAX_NUM_VOICE; ++i) {
    const std::string button = "voiceButton" + std::to_string(i);
    // A creature may have fewer voices than there are buttons, or no list at all. With two ids,
    // buttons 0 and 1 look up their voices and the later ones get null and are disabled.
    const auto voice = i < std::ssize(ids) ? GameSetting::getVoice(ids[i]) : nullptr;
    // Unlocking is recorded by the position of the voice in the list, not by its id.
    setEnabled(button, voice && Player::yolkmotePart().isUnlockedVoice(creature()->id, i));
    // Set anew on every fill so that the button speaks for the current page. A voice that is still
    // playing is not interrupted; the tap is ignored.
    onTap(button, [this, voice] {
      if (!serif_->isPlaying()) serif_->play(voice);
    });
  }
}

void YolkmoteDetailDialog::updateButtons() {
  const Ptr<YolkmoteDef> def = creature();
  const bool cooked = Player::yolkmotePart().isCooked(def->id);
  for (const char* name : {"btn_place", "btn_share"}) setShown(name, cooked);
  // Uncountable creatures lose the buttons for wishing, giving and cooking altogether, while
  // placing and sharing depend on having been cooked.
  for (const char* name : {"btn_list", "btn_present", "btn_cooking"})
    setShown(name, !def->uncountable);

  // Each button keeps the states it was set up with, so a written wish or a bought note has to run
  // this whole method again.
  const Later<void()> changed = guard(this, [this] { updateButtons(); });
  setupFeatureButton(*this, "btn_place", placeStates(*def), [this](int32_t states) {
    if (states & Act::STATE_LOCKED) return UnlockPlaceDialog::show();
    // The lock was handled above, so what remains after this line is a creature already in the
    // room.
    if (!states) return placeInRoom();
    explain("yolkmoteDetail.message.place.disabled.desc", "yolkmoteDetail.message.place.title");
  });
  onTap("btn_share", [def] { YolkmoteShareDialog::show({def->id}); });
  setupFeatureButton(*this, "btn_list", wantStates(*def),
                     [this, def, changed](int32_t states) { want(*this, def, states, changed); });
  setupFeatureButton(*this, "btn_present", presentStates(*def),
                     [def](int32_t states) { present(def, states); });
  // The states here only choose the look of the button; the tap ignores them because tryCook works
  // them out again.
  setupFeatureButton(*this, "btn_cooking", tryCookStates(*def),
                     [def, changed](int32_t) { tryCook(def, changed); });
}

void YolkmoteDetailDialog::placeInRoom() {
  // The id is fixed before the request, so the answer places the creature that was asked for even
  // if `index_` has moved on. Going home waits for the answer.
  const int32_t id = creature()->id;
  request(PacketUtil::createWithInt(TuvServletConstants::COLLECTION_PLACE, id),
          always([id] { player().placeYolkmote(id); }), guard(this, [] { goHome(); }));
}

}  // namespace yolkmote
