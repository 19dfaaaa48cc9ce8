/*
 * Works out what stands in the way of cooking, giving away or wishing for a creature, then carries
 * out the act or tells the player why not. For each act, a function ending in States collects
 * blocking bits through YolkoActUtil::checkState, and the acting function receives those bits as
 * an argument instead of computing them. The order in which an acting function tests the bits is
 * therefore the order of importance: with several set, the player sees one explanation. A wish
 * also goes to the server, by way of wantedRequest, takeWantedAnswer and tellWanted in that order.
 */
#include "scene/collection/CreatureActs.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/YolkoActUtil.h"
#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "data/player/FeaturePart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/WantedPart.h"
#include "data/player/YolkmotePart.h"
#include "net/PacketUtil.h"
#include "scene/collection/AcquiredDialog.h"
#include "scene/collection/CookingGuideDialog.h"
#include "scene/collection/LockedRecipeDialog.h"
#include "scene/collection/LockedRecipeNoteDialog.h"
#include "scene/collection/PurchaseRecipeDialog.h"
#include "scene/collection/WantedReplacementDialog.h"
#include "scene/friend/FriendPresentListDialog.h"
#include "scene/friend/present/Presents.h"
#include "scene/home/HomeScene.h"
#include "ui/kit/Tell.h"

namespace yolkmote {

namespace {

using Act = YolkoActUtil;
using Player = UserDataWrapper;

constexpr const char* COOK_TITLE = "yolkmoteShortage.cooking.title";
constexpr const char* PRESENT_TITLE = "yolkmoteDetail.message.present.title";

Ptr<RecipeNoteDef> noteOf(const YolkmoteDef& creature) {
  return GameSetting::getRecipeNote(creature.recipeNoteId);
}

void openKitchen(const NavigateParam& page) {
  HomeScene::openKitchen(page.kitchenwareType, page);
}

/// Opens the recipe book as far as the creature can be aimed at.
void moveToCookingScene(const YolkmoteDef& creature, const KitchenwareDef& kitchenware) {
  // The page starts with the kitchenware alone and gains detail as the creature allows. A failure
  // stops there, a happening creature adds its recipe note, and any other creature adds the note
  // and its own id.
  NavigateParam page{.kitchenwareType = kitchenware.type, .kitchenwareId = kitchenware.id};
  if (!Player::yolkmotePart().isFailure(creature.id)) {
    page.recipeNoteId = creature.recipeNoteId;
    if (!Player::yolkmotePart().isHappening(creature.id)) page.yolkmoteId = creature.id;
  }
  // Kitchenware of this type that is already cooking calls for a confirmation first. The page is
  // captured by value because the answer comes after this function has returned.
  if (!Player::kitchenwarePart().isCooking(kitchenware.type)) return openKitchen(page);
  confirm(uiText("yolkmoteShortage.cooking.alreadyCooking.desc"), uiText(COOK_TITLE),
          always([page] { openKitchen(page); }));
}

void explainHiddenNote(const RecipeNoteDef& note) {
  const auto& premises = orEmpty(note.premises);
  // Only the first premise is named, even if the note has several. Without premises, or when the
  // first one has no definition, nothing is shown at all.
  const auto first = premises.empty() ? nullptr : GameSetting::getRecipeNote(premises.front());
  if (!first) return;
  tell(uiText("yolkmoteShortage.cooking.invisible.desc",
              YolkmoteUtil::getKitchenwareNameByRecipeNote(*first)),
       uiText(COOK_TITLE));
}

void sellNote(int32_t id, const Later<void()>& bought) {
  PurchaseRecipeDialog::show(id, always([bought] {
                               // The dialog calls back only after a purchase, so neither call
                               // happens when the player backs out. The acquired notice is raised
                               // before the caller hears of it.
                               showAcquired();
                               bought();
                             }));
}

}  // namespace

void explain(const std::string& key, const std::string& titleKey) {
  tell(uiText(key), uiText(titleKey));
}

void explainFriendLock(const std::string& titleKey) {
  tell(YolkmoteUtil::getFriendUnlockConditionText(), uiText(titleKey));
}

bool areFriendsLocked() {
  return !hasFeature(FeatureDef::TYPE_FRIEND);
}

// ---- cooking -------------------------------------------------------------------------------

Ptr<KitchenwareDef> kitchenwareOf(const YolkmoteDef& creature) {
  const auto note = noteOf(creature);
  const auto ofNote = note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
  // The fallback covers two cases: a creature without a note, and a note whose kitchenware id
  // finds nothing.
  return ofNote ? ofNote : GameSetting::getKitchenware(creature.kitchenwareId);
}

int32_t cookStates(const YolkmoteDef& creature) {
  // A creature for which kitchenwareOf finds nothing gets STATE_NOT_COOKABLE on top of the checked
  // states. cook relies on this bit, since it returns on it before it uses the kitchenware.
  return Act::checkState(creature.id, Act::getCookCheckStates(), false, false, true) |
         (kitchenwareOf(creature) ? 0 : Act::STATE_NOT_COOKABLE);
}

int32_t tryCookStates(const YolkmoteDef& creature) {
  const bool isFailure = Player::yolkmotePart().isFailure(creature.id);
  // Clearing bits lets the next obstacle show. A failure with STATE_UNCOUNTABLE, STATE_OUT_OF_TERM
  // and STATE_NEED_PURCHASE keeps only the last, so cook offers its note for sale; for any other
  // creature STATE_OUT_OF_TERM stays and cook reports that instead.
  return cookStates(creature) & ~Act::STATE_UNCOUNTABLE & ~(isFailure ? Act::STATE_OUT_OF_TERM : 0);
}

void cook(const Ptr<YolkmoteDef>& creature, int32_t states, Later<void()> boughtNote) {
  // This test has to stay ahead of the rest, because the kitchenware fetched below is dereferenced
  // without a further check.
  if (states & (Act::STATE_UNCOUNTABLE | Act::STATE_NOT_COOKABLE))
    return explain("yolkmoteShortage.cooking.uncountable.desc", COOK_TITLE);
  const auto kitchenware = kitchenwareOf(*creature);
  const int32_t noteId = creature->recipeNoteId;
  if (states & Act::STATE_NEED_AVAILABLE_KITCHENWARE)
    return tell(uiText("yolkmoteShortage.cooking.needAvailableKitchenware.desc", kitchenware->name),
                uiText(COOK_TITLE));
  if (states & Act::STATE_OUT_OF_TERM)
    return explain("yolkmoteShortage.cooking.outOfTerm.desc", COOK_TITLE);
  if (states & Act::STATE_INVISIBLE_RECIPE_NOTE) return explainHiddenNote(*noteOf(*creature));
  // A note that is still locked is explained before its price comes up: with this bit and
  // STATE_NEED_PURCHASE both set, the player sees the lock. Only the purchase branch passes on
  // `boughtNote`.
  if (states & Act::STATE_NEED_AVAILABLE_RECIPE_NOTE) return LockedRecipeNoteDialog::show(noteId);
  if (states & Act::STATE_NEED_PURCHASE) return sellNote(noteId, boughtNote);
  if (states & Act::STATE_NEED_AVAILABLE_RECIPE) return LockedRecipeDialog::show(creature->id);
  moveToCookingScene(*creature, *kitchenware);
}

// ---- giving --------------------------------------------------------------------------------

int32_t presentStates(const YolkmoteDef& creature) {
  // The two arguments at the end are the friend lock and whether the player holds at least one.
  // present answers the first with STATE_LOCKED and the lack of the second with STATE_DISABLED.
  return Act::checkState(creature.id, Act::getPresentCheckStates(), areFriendsLocked(),
                         Player::yolkmotePart().hasYolkmote(creature.id, 1));
}

void showCookingGuideDialog(const YolkmoteDef& creature) {
  const auto note = noteOf(creature);
  // There is no fallback to the creature's own kitchenware as in kitchenwareOf, because the guide
  // leads to a page of the note. A kitchenware found here also proves that `note` is not null,
  // which the purchase test below depends on.
  const auto kitchenware = note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
  if (!kitchenware || !Player::yolkmotePart().isAvailable(creature.id) ||
      !Player::recipeNotePart().isPurchased(note->id))
    return tellNoneToGive();
  const NavigateParam page{kitchenware->type, kitchenware->id, note->id, creature.id};
  CookingGuideDialog::show(always([page] { openKitchen(page); }));
}

void present(const Ptr<YolkmoteDef>& creature, int32_t states) {
  if (states & Act::STATE_LOCKED) return explainFriendLock(PRESENT_TITLE);
  if (states & Act::STATE_UNCOUNTABLE)
    return explain("yolkmoteDetail.message.present.uncountable.desc", PRESENT_TITLE);
  if (states & Act::STATE_DISABLED) return showCookingGuideDialog(*creature);
  FriendPresentListDialog::show(creature->id);
}

// ---- wishing -------------------------------------------------------------------------------

int32_t wantStates(const YolkmoteDef& creature) {
  // A creature that is already on the wanted list counts as disabled, so the same wish can't fill
  // two slots.
  return Act::checkState(creature.id, Act::getWantCheckStates(), false,
                         !Player::wantedPart().exists(creature.id));
}

void want(Screen& screen, const Ptr<YolkmoteDef>& creature, int32_t states, Later<void()> written,
          const WantTexts& texts) {
  if (states & Act::STATE_UNCOUNTABLE) return explain(texts.uncountable, texts.title);
  if (states & Act::STATE_NOT_COOKED)
    return explain("yolkmoteDetail.message.list.notCooked.desc", texts.title);
  if (states & Act::STATE_DISABLED)
    return explain("yolkmoteDetail.message.list.disabled.desc", texts.title);

  const int32_t id = creature->id;
  const WantedPart& wanted = Player::wantedPart();
  // Slots are tried from 0 upwards and the return ends the search, so one wish sends one request.
  // With slots 0 and 1 taken and slot 2 empty, slot 2 is written.
  for (int32_t slot = 0; slot < std::ssize(wanted.getWantedYolkmotes()); ++slot) {
    if (!wanted.isEmpty(slot)) continue;
    // Storing the answer needs no screen and is wrapped in always; the message that follows is
    // bound to `screen` by guard.
    return screen.request(wantedRequest(slot, id), always(takeWantedAnswer),
                          guard(&screen, [id, written] { tellWanted(id, written); }));
  }
  // Reached only when no slot is empty. The loop's lambda holds a copy of `written`, and that path
  // has returned, so it can be moved here.
  WantedReplacementDialog::show(id, std::move(written));
}

Ptr<Packet> wantedRequest(int32_t slot, int32_t yolkmoteId) {
  // The order of the two numbers is part of the request: the slot first, then the creature.
  return PacketUtil::createWithInt(TuvServletConstants::GENERAL_UPDATE_WANTED, {slot, yolkmoteId});
}

void takeWantedAnswer(const Value& slots) {
  // The slots are taken from the answer instead of being patched with the value just sent, so the
  // local list follows the server.
  Player::wantedPart().setWantedYolkmotes(toRecords<UserWantedData>(slots));
}

void tellWanted(int32_t yolkmoteId, const Later<void()>& closed) {
  // Needs the id of a defined creature, because its name goes into the message; it is not meant
  // for the 0 that empties a slot. The title is the default one, whatever texts were passed to
  // want.
  const std::string& name = GameSetting::getYolkmote(yolkmoteId)->name;
  tell(uiText("yolkmoteShortage.wanted.success.desc", name), uiText(WantTexts().title), closed);
}

}  // namespace yolkmote
