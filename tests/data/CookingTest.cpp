/*
 * Checks cooking from the kitchenware to the finished creature: slots and their countdowns,
 * grades, notes, recipes, events and the reasons that forbid an action. The definitions in KITCHEN
 * stay the same while login() supplies the player's records, often several times within a test to
 * start from another state. Time moves when pass() is called, so countdowns can be checked to the
 * second. The parts for slots, notes and creatures work on the same player, which is why a change
 * in one shows up in the results of another.
 */
#include "data/PlayerTest.h"
#include "data/YolkoActUtil.h"
#include "data/compati/OwnedData.h"
#include "data/compati/ProgressData.h"
#include "data/player/EventPart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/RecipeNotePart.h"
#include "data/player/YolkmotePart.h"

namespace yolkmote {
namespace {

using testing::ElementsAre;

/// A board (type 0) with two grades, a pan (1) and event kitchenware (4). Note 10 needs the board,
/// note 11 the better board, note 12 the event kitchenware of event 7.
constexpr const char* KITCHEN = R"({
  "rule": {"cookingTooMatchTimeHours": 2},
  "kitchenwareMap": {
    "1": {"id": 1, "type": 0, "grade": 0, "recipeNoteIds": [10, 12]},
    "2": {"id": 2, "type": 0, "grade": 1},
    "3": {"id": 3, "type": 1, "grade": 0},
    "4": {"id": 4, "type": 4, "grade": 0, "eventIds": [7]}},
  "recipeNoteMap": {
    "10": {"id": 10, "kitchenwareId": 1, "defaults": [100], "appends": [101], "happeningIds": [102],
           "failureIds": [103]},
    "11": {"id": 11, "kitchenwareId": 2, "defaults": [104]},
    "12": {"id": 12, "kitchenwareId": 4, "defaults": [105], "eventId": 7}},
  "yolkmoteMap": {
    "100": {"id": 100, "recipeNoteId": 10, "cost": 50},
    "101": {"id": 101, "recipeNoteId": 10, "requiredYolkmotes": [{"id": 100, "num": 2}]},
    "102": {"id": 102, "recipeNoteId": 10},
    "103": {"id": 103, "kitchenwareId": 1, "uncountable": true},
    "104": {"id": 104, "recipeNoteId": 11},
    "105": {"id": 105, "recipeNoteId": 12},
    "106": {"id": 106, "isGacha": true, "recipeNoteId": 11}}})";

// A slot of type 0 that owns the plain board. It names no recipe note, so nothing cooks there.
constexpr const char* BOARD = R"({"type": 0, "paramMap": {"1": {"id": 1, "available": true}}})";

// Takes the entries of the map without the braces around them.
std::string withSlots(const std::string& slots) {
  return R"({"kitchenwareMap": {)" + slots + "}}";
}
// Mind the order of the two times: the end of the event comes first, the end of its tally second.
Ptr<EventData> event(int32_t id, int32_t rest, int32_t tallyRest) {
  auto event = std::make_shared<EventData>();
  event->id = id;
  event->endRestTimeSecs = rest;
  event->endTallyRestTimeSecs = tallyRest;
  return event;
}

class CookingTest : public PlayerTest {
 protected:
  CookingTest() { define(KITCHEN); }

  // The references are bound once, before the constructor's body and before a test logs in. They
  // stay valid because login() refills these parts and doesn't replace them.
  KitchenwarePart& slots = UserDataWrapper::kitchenwarePart();
  RecipeNotePart& notes = UserDataWrapper::recipeNotePart();
  YolkmotePart& creatures = UserDataWrapper::yolkmotePart();
};

// Cooking is done below zero, not at zero: after 2 + 3 seconds the rest is 0 and the slot still
// unfinished, one second later it is -1 and done. After the step back by 3600 and forward by 3599
// the clock is one second short of its highest point, so the rest stays at -1. Of the next 2
// seconds just one is new, which gives -2.
TEST_F(CookingTest, SlotsCountDownOnTheGameClock) {
  login(withSlots(
      R"("0": {"type": 0, "recipeNoteId": 10, "yolkmoteId": 100, "restTimeSecs": 5},
         "1": {"type": 1, "restTimeSecs": 9})"));
  struct Step {
    int32_t passed, rest;
    bool isDone;
  };
  // The clock that goes back an hour stops the countdown until it is where it was.
  for (const Step& step : {Step{0, 5, false},
                           {2, 3, false},
                           {0, 3, false},
                           {3, 0, false},
                           {1, -1, true},
                           {-3600, -1, true},
                           {3599, -1, true},
                           {2, -2, true}}) {
    pass(step.passed);
    EXPECT_EQ(slots.getRestCookingTime(0), step.rest);
    EXPECT_EQ(slots.finishedCooking(0), step.isDone);
  }
  EXPECT_EQ(slots.getRestCookingTime(1), 0) << "nothing cooks there";
  EXPECT_FALSE(slots.isCookingTooMatchTime(0));
  // Brings the rest from -2 to -7200, exactly the two hours of cookingTooMatchTimeHours, so the
  // limit itself already counts.
  pass(2 * 3600 - 2);
  EXPECT_TRUE(slots.isCookingTooMatchTime(0));
}

// The friend's 3 seconds run from the moment the record is made. Counted from the login they would
// be over at the first check, and counted from that first check they would not be over at the
// second, when the rest is 3 - 4 = -1. The player's own slot goes on by itself: 100 - 14 = 86.
TEST_F(CookingTest, AFriendsSlotHasACountdownOfItsOwn) {
  login(withSlots(R"("0": {"type": 0, "recipeNoteId": 10, "restTimeSecs": 100})"));
  pass(10);
  const auto ofFriend =
      record<KitchenwareData>(R"({"type": 0, "recipeNoteId": 10, "restTimeSecs": 3})");
  pass(2);
  EXPECT_FALSE(slots.finishedCookingByKitchenware(ofFriend));
  pass(2);
  EXPECT_TRUE(slots.finishedCookingByKitchenware(ofFriend));
  EXPECT_EQ(slots.getRestCookingTime(0), 86);
}

// The state follows from the note and the rest: slot 0 has no note and is empty, slots 1 and 3 are
// below zero and completed, slot 2 has 60 seconds left and is cooking. The minimum is the lowest
// type in that state, so 1 wins over 3, and -1 means there is none.
TEST_F(CookingTest, CountsSlotsByTheirState) {
  login();
  EXPECT_EQ(slots.getMinimumCompletedType(), -1);
  EXPECT_EQ(slots.getMinimumCookingType(), -1);
  EXPECT_EQ(slots.getMinimumEmptyType(), -1);
  EXPECT_FALSE(slots.hasKitchenwareTypes());
  login(withSlots(R"("0": {"type": 0, "paramMap": {"1": {"id": 1, "available": true}}},
                     "1": {"type": 1, "recipeNoteId": 10, "restTimeSecs": -1,
                           "paramMap": {"3": {"id": 3, "available": true}}},
                     "2": {"type": 2, "recipeNoteId": 10, "restTimeSecs": 60},
                     "3": {"type": 3, "recipeNoteId": 10, "restTimeSecs": -5})"));
  const auto& all = slots.getKitchenwareMap();
  EXPECT_THAT((Ints{slots.getNumEmpty(all), slots.getNumCompleted(all), slots.getNumCooking(all)}),
              ElementsAre(1, 2, 1));
  EXPECT_EQ(slots.getMinimumEmptyType(), 0);
  EXPECT_EQ(slots.getMinimumCompletedType(), 1);
  EXPECT_EQ(slots.getMinimumCookingType(), 2);
  EXPECT_TRUE(slots.hasKitchenwareTypes());
}

// Grade 0 is a real grade and also the answer when there is no slot, while -1 means a slot without
// available kitchenware. Such a piece is still found by hasKitchenware(), but it isn't reported as
// newly activated.
TEST_F(CookingTest, GradesAndNewKitchenware) {
  login();
  slots.addKitchenware(nullptr);
  EXPECT_EQ(slots.getKitichenwareHighestGrade(0), 0);
  slots.addKitchenware(record<KitchenwareData>(R"({"type": 0, "paramMap": {"1": {"id": 1}}})"));
  EXPECT_EQ(slots.getKitichenwareHighestGrade(0), -1);
  EXPECT_EQ(slots.getHighestGradeKitchenwareId(0), 0);
  EXPECT_TRUE(slots.hasKitchenware(1));
  EXPECT_EQ(slots.popNewlyActivatedKitchenware(), 0);

  const auto both = record<KitchenwareData>(
      R"({"type": 0, "paramMap": {"1": {"id": 1, "available": true},
                                  "2": {"id": 2, "available": true}}})");
  slots.addKitchenware(both);
  // Adding the same record again must not report its pieces twice. They are handed out last first,
  // 2 and then 1, and 0 says that nothing is left.
  slots.addKitchenware(both);
  EXPECT_EQ(slots.getHighestGradeKitchenwareId(0), 2);
  EXPECT_EQ(slots.popNewlyActivatedKitchenware(), 2);
  EXPECT_EQ(slots.popNewlyActivatedKitchenware(), 1);
  EXPECT_EQ(slots.popNewlyActivatedKitchenware(), 0);
}

// Owning the piece isn't enough for type 4, whose eventIds name event 7. Without that event just
// the plain hasKitchenwareByType() says yes.
TEST_F(CookingTest, EventKitchenwareNeedsItsEvent) {
  login(withSlots(R"("4": {"type": 4, "paramMap": {"4": {"id": 4, "available": true}}})"));
  const auto usable = [&] {
    return Ints{slots.isAvailable(4, 0, false), slots.isAvailable(4, 0, true),
                slots.hasKitchenwareByType(4, true), slots.hasKitchenwareByType(4)};
  };
  EXPECT_THAT(usable(), ElementsAre(0, 0, 0, 1));
  UserDataWrapper::eventPart().update({event(7, 10, 3)});
  EXPECT_THAT(usable(), ElementsAre(1, 1, 1, 1));
  pass(4);
  // After 4 seconds the tally time of 3 is over while the event itself has 6 seconds left. The
  // calls that pass true go by the tally and turn to 0; isAvailable() with false lasts until the
  // event ends.
  UserDataWrapper::eventPart().advanceTime();
  EXPECT_THAT(usable(), ElementsAre(1, 0, 0, 1));
}

// The count goes from 1 to 2 when recipe 101 arrives and back to 1 when 100 returns with
// alreadyChallenge set. Recipe 104 belongs to note 11, which needs kitchenware 2, so it has to
// wait for the better board.
TEST_F(CookingTest, NewRecipesAreMarkedUntilTheyAreTried) {
  const std::string untried = R"("available": true, "unlocked": true)";
  login(R"({"kitchenwareMap": {"0": )" + std::string(BOARD) + R"(},
            "recipeNoteMap": {"10": {"id": 10, "available": true, "purchased": true},
                              "11": {"id": 11, "available": true, "purchased": true}},
            "yolkmoteMap": {"100": {"id": 100, )" +
        untried + R"(}, "102": {"id": 102, )" + untried + R"(}, "104": {"id": 104, )" + untried +
        "}}}");
  // The update comes first so that the count takes in the records just added.
  const auto count = [] {
    player().updateNumNewRecipe();
    return player().getNewRecipeCount(0);
  };
  EXPECT_EQ(count(), 1) << "not the happening, nor what needs a better board";
  player().addRecipe(record<YolkmoteData>(R"({"id": 101, )" + untried + "}"));
  EXPECT_EQ(count(), 2);
  player().addRecipe(record<YolkmoteData>(R"({"id": 100, "count": 1, "alreadyChallenge": true, )" +
                                          untried + "}"));
  EXPECT_EQ(count(), 1);
  EXPECT_EQ(player().getRank(), 1);

  // A note that is bought opens the recipes that were there before.
  slots.addKitchenware(
      record<KitchenwareData>(R"({"type": 0, "paramMap": {"2": {"id": 2, "available": true}}})"));
  // The slot added before holds kitchenware 2 alone and takes the place of the earlier one. That
  // is why 104 counts now and 101, whose note needs kitchenware 1, no longer does.
  const auto note = record<RecipeNoteData>(R"({"id": 11, "available": true, "purchased": true})");
  notes.addRecipeNote(note);
  EXPECT_EQ(count(), 1) << "104 now, 101 without its board not";
  EXPECT_EQ(notes.popNewlyActivatedRecipeNote(), nullptr) << "it had been bought before";
  notes.addRecipeNote(record<RecipeNoteData>(R"({"id": 12, "purchased": true})"));
  EXPECT_EQ(notes.popNewlyActivatedRecipeNote()->id, 12);
  login();
  EXPECT_EQ(count(), 0);
}

TEST_F(CookingTest, WhatTheCollectionAndTheNotesShow) {
  // The last brace closes the whole object, so the callers open it and put this part at the end.
  const std::string all = R"("yolkmoteMap": {
      "100": {"id": 100, "available": true}, "104": {"id": 104, "available": true},
      "105": {"id": 105, "available": true}, "106": {"id": 106, "available": true}}})";
  // Runs one of the player's checks, given as a pointer to a member function, over the ids 100 to
  // 106 and keeps those that pass.
  const auto shown = [](auto test) {
    Ints ids;
    for (int32_t id = 100; id < 107; ++id) {
      if ((player().*test)(id)) ids.push_back(id);
    }
    return ids;
  };
  login("{" + all);
  // Without kitchenware and notes the event recipe 105 and the gacha creature 106 are still shown.
  // 100 and 104 are available too but stay hidden, as their notes are missing.
  EXPECT_THAT(shown(&UserDataWrapper::isScreenableInCollection), ElementsAre(105, 106));
  EXPECT_THAT(shown(&UserDataWrapper::isScreenableInRecipeNote), ElementsAre());

  login(R"({"kitchenwareMap": {"0": )" + std::string(BOARD) + R"(,
                "4": {"type": 4, "paramMap": {"4": {"id": 4, "available": true}}}},
            "recipeNoteMap": {
                "10": {"id": 10, "visible": true, "available": true, "purchased": true},
                "12": {"id": 12, "visible": true, "available": true, "purchased": true}}, )" +
        all);
  EXPECT_THAT(shown(&UserDataWrapper::isScreenableInCollection), ElementsAre(100, 105, 106));
  EXPECT_THAT(shown(&UserDataWrapper::isScreenableInRecipeNote), ElementsAre(100));
  EXPECT_THAT(player().createPossessingRecipeNoteIds(0, 0), ElementsAre(10));
  UserDataWrapper::eventPart().update({event(7, 10, 10)});
  // Note 12 belongs to event 7, so its recipe 105 joins the list once the event is running.
  // Kitchenware 1 lists notes 10 and 12, which is why both ids come back for type 0 and grade 0;
  // kitchenware 2, of grade 1, lists none.
  EXPECT_THAT(shown(&UserDataWrapper::isScreenableInRecipeNote), ElementsAre(100, 105));
  EXPECT_THAT(player().createPossessingRecipeNoteIds(0, 0), ElementsAre(10, 12));
  EXPECT_THAT(player().createPossessingRecipeNoteIds(0, 1), ElementsAre());
}

// Charged and free money count together: 20 + 29 = 49 misses the cost of 50 by one, and a single
// coin more is enough. Recipe 101 asks for two of creature 100, so it becomes unlockable when
// their number goes from 1 to 2.
TEST_F(CookingTest, Creatures) {
  login(R"({"chargeMoney": 20, "freeMoney": 29, "yolkmoteMap": {
      "100": {"id": 100, "num": 1, "unlockedVoiceIndex": 5}, "102": {"id": 102, "count": 1}}})");
  EXPECT_FALSE(creatures.hasCookableYP(100));
  player().addFreeMoney(1);
  EXPECT_TRUE(creatures.hasCookableYP(100));
  EXPECT_TRUE(creatures.isUnlockable(100));
  EXPECT_FALSE(creatures.isUnlockable(101));
  creatures.setYolkmoteNum(100, 2);
  EXPECT_TRUE(creatures.isUnlockable(101));
  // Two are left, so taking three throws. Taking none and setting a negative number throw as well.
  EXPECT_THROW(creatures.consumeYolkmote(100, 3), std::runtime_error);
  EXPECT_THROW(creatures.consumeYolkmote(100, 0), std::runtime_error);
  EXPECT_THROW(creatures.setYolkmoteNum(100, -1), std::runtime_error);
  // The player has no record of 101, and setting a number doesn't give him the recipe.
  creatures.setYolkmoteNum(101, 5);
  EXPECT_FALSE(creatures.hasRecipe(101));

  EXPECT_EQ(creatures.getNumUnlockedVoice(100), 1);
  creatures.unlockVoice(100, 1);
  EXPECT_EQ(creatures.getNumUnlockedVoice(100), 2);
  EXPECT_THAT(creatures.getCookableYolkmoteIds(10), ElementsAre(100));
  EXPECT_TRUE(creatures.isHappening(102));
  EXPECT_TRUE(creatures.isFailure(103));
  // 102 is the one happening of note 10 and has a count of 1, so the set is complete. Its one
  // failure, 103, has no record yet.
  EXPECT_TRUE(player().isHappeningCompleted(10));
  EXPECT_FALSE(player().isFailureCompleted(10));
}

// The states are bits, and the mask passed to checkState() limits which of them can come back. The
// mask for cooking is 1 + 16 + 32 + 64 + 128 + 256 + 512 + 1024 = 2033, so 2, 4 and 8 can't appear
// in its results. The others are 13 = 1 + 4 + 8, 3 = 1 + 2 and 11 = 1 + 2 + 8.
TEST_F(CookingTest, TellsWhatIsInTheWay) {
  using Act = YolkoActUtil;
  const int32_t cook = Act::getCookCheckStates();
  const auto toCook = [&](int32_t id) { return Act::checkState(id, cook, false, false, true); };
  EXPECT_THAT((Ints{cook, Act::getWantCheckStates(), Act::getShareCheckStates(),
                    Act::getPresentCheckStates()}),
              ElementsAre(2033, 13, 3, 11));
  login();
  EXPECT_EQ(toCook(100), 32 | 128 | 256 | 512 | 1024);
  EXPECT_EQ(toCook(102), 32 | 128 | 256 | 512) << "what happens by chance has no recipe";
  EXPECT_EQ(toCook(103), 1 | 32) << "nor has what goes wrong";
  // The same as for 100 plus 64, the difference being that note 12 of recipe 105 is tied to an
  // event that isn't running.
  EXPECT_EQ(toCook(105), 32 | 64 | 128 | 256 | 512 | 1024);
  // No creature 99 is defined, so 16 takes the place of the kitchenware and note states.
  EXPECT_EQ(toCook(99), 16 | 1024);
  EXPECT_EQ(Act::checkState(103, Act::getShareCheckStates(), false, true), 1);
  EXPECT_EQ(Act::checkState(100, Act::getWantCheckStates(), true, false), 4 | 8);
  EXPECT_EQ(Act::checkState(100, Act::getPresentCheckStates(), true, true), 2);

  login(R"({"kitchenwareMap": {"0": )" + std::string(BOARD) + R"(},
      "recipeNoteMap": {"10": {"id": 10, "visible": true, "available": true, "purchased": true}},
      "yolkmoteMap": {"100": {"id": 100, "available": true}}})");
  // With the board, the bought note and the available recipe nothing is in the way. The login
  // names no money although recipe 100 costs 50, so with these arguments the cost isn't reported.
  EXPECT_EQ(toCook(100), 0);
}

}  // namespace
}  // namespace yolkmote
