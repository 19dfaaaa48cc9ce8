// The roulette that judges a finished dish, and what comes out of it.
#include "data/RouletteRing.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/RuleDef.h"
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Abilities.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Changes.h"
#include "localserver/rules/Dishes.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Points.h"
#include "localserver/rules/Portrait.h"
#include "localserver/rules/Progress.h"
#include "localserver/rules/Recipes.h"

namespace yolkmote::server {

namespace {

constexpr int32_t NONE = OpenRoulette::NONE, SUCCESS = YolkmoteDef::ROULETTE_SUCCESS,
                  HAPPENING = YolkmoteDef::ROULETTE_HAPPENING;
constexpr int32_t EARLY_SECS = 2;  ///< the game's countdown may be so much ahead
constexpr int32_t REPAIR_PRICE = 3, RETRY_PRICE = 3, BY_FILM = -1;
constexpr int32_t AIMED_POINTS = 10, MAX_SLIP = 10, STEERED_SLIP = 5;
constexpr int32_t LUCKY = 10;  ///< one in so many dishes brings an extra, and one a bonus
constexpr int32_t RANKING_POINTS_PER_STAR = 20;

// ---- the ring ------------------------------------------------------------------------------

OpenRoulette& openRoulette(Call& call) {
  auto& roulette = call.kept<OpenRoulette>();
  require(roulette.type != NONE, "no roulette is open");
  return roulette;
}

OpenRoulette& undecidedRoulette(Call& call) {
  auto& roulette = openRoulette(call);
  require(roulette.result == NONE, "the roulette has decided");
  return roulette;
}

/// Aiming at the happening takes its points from success.
std::vector<Ptr<PossibleRouletteParam>> outcomesOf(Call& call, const KitchenwareData& slot) {
  std::vector<Ptr<PossibleRouletteParam>> outcomes;
  for (const auto& outcome : orEmpty(call.master.yolkmoteMap.at(slot.yolkmoteId)->roulettes))
    outcomes.push_back(std::make_shared<PossibleRouletteParam>(*outcome));
  const auto success = std::ranges::find(outcomes, SUCCESS, &PossibleRouletteParam::type),
             happening = std::ranges::find(outcomes, HAPPENING, &PossibleRouletteParam::type);
  if (slot.target == KitchenwareData::TARGET_HAPPENING && success != outcomes.end() &&
      happening != outcomes.end()) {
    const int32_t moved = std::min(AIMED_POINTS, (*success)->percent);
    (*success)->percent -= moved;
    (*happening)->percent += moved;
  }
  return outcomes;
}

RouletteRing ringOf(Call& call, const OpenRoulette& roulette) {
  if (roulette.repairPrice > 0) return RouletteRing::burnt();
  const auto slot = busySlot(call, roulette.type);
  RouletteRing ring(outcomesOf(call, *slot), roulette.offset);
  ring.boost(Boosters(call.master, roulette.boosters, orEmpty(slot->assistUsefulIds)));
  return ring;
}

/// The stop from which the needle slips into the middle of that result, if the ring has it.
std::optional<int32_t> stopFor(const RouletteRing& ring, int32_t result) {
  constexpr int32_t POINTS = RouletteRing::POINTS;
  const auto arcs = ring.arcsOf(result);
  const auto widest = std::ranges::max_element(arcs, {}, [](auto a) { return a.end - a.start; });
  if (widest == arcs.end() || widest->start == widest->end) return {};
  const auto middle = static_cast<int32_t>(std::lround((widest->start + widest->end) * POINTS) / 2);
  return (middle - STEERED_SLIP + POINTS) % POINTS;
}

/// The first dish succeeds, and a result that was left behind comes out again. The game has to spin
/// for both, so the needle is steered there.
void setForSpin(Call& call, OpenRoulette& roulette) {
  constexpr int32_t LAST_POINT = RouletteRing::POINTS - 1;
  roulette.boosters.clear();
  roulette.slip = roulette.result = NONE;
  roulette.retryPrice = 0;
  roulette.offset = draw("offset", 0, LAST_POINT);
  const int32_t due = isFirstCooking(call) ? SUCCESS : spinsOn(call, roulette.type).result;
  const auto stop = stopFor(ringOf(call, roulette), due);
  roulette.steered = stop.has_value();
  if (stop) {
    roulette.autoStop = *stop;
  } else {
    roulette.autoStop =
        hasFeature(call, FeatureDef::TYPE_MANUAL_STOP) ? NONE : draw("autoStop", 0, LAST_POINT);
  }
}

// ---- spinning ------------------------------------------------------------------------------

Value open(Call& call) {
  const auto slot = busySlot(call, call.number());
  require(slot->restTimeSecs < EARLY_SECS, "the dish is not done");
  const bool burnt = !isFirstCooking(call) && spinsOn(call, slot->type).result == NONE &&
                     -slot->restTimeSecs >= call.master.rule->cookingTooMatchTimeHours * HOUR;
  auto& roulette = call.kept<OpenRoulette>() = {};
  roulette.type = slot->type;
  roulette.repairPrice = burnt ? REPAIR_PRICE : 0;
  setForSpin(call, roulette);

  Value::IntMap assistants;
  for (const int32_t uid : orEmpty(slot->assistEncodedUids)) {
    if (Call* helper = call.other(uid)) assistants[uid] = profileOf(*helper);
  }
  return Value::List{toList(outcomesOf(call, *slot)),
                     Value::List{roulette.repairPrice, roulette.offset, roulette.autoStop}, nullptr,
                     nullptr, assistants};
}

Value repair(Call& call) {
  auto& roulette = undecidedRoulette(call);
  require(roulette.repairPrice > 0, "the dish is not burnt");
  pay(call, metal(std::exchange(roulette.repairPrice, 0)));
  busySlot(call, roulette.type)->restTimeSecs = -1;
  changed(call, Part::SLOT, roulette.type);
  return nullptr;
}

Value chooseBoosters(Call& call) {
  for (const int32_t id : call.numbers()) {
    const auto item = valueAt(call.master.usefulMap, id);
    require(item && item->isUsable(UsefulDef::USABLE_COOKING), "that is no booster");
    require(canPay(call, useful(id)) && std::ranges::count(call.numbers(), id) == 1,
            "he lacks the booster");
  }
  undecidedRoulette(call).boosters = call.numbers();
  return nullptr;
}

Value spin(Call& call) {
  auto& roulette = undecidedRoulette(call);
  roulette.slip = roulette.steered ? STEERED_SLIP : draw("slip", 0, MAX_SLIP);
  // A needle that stops itself rests on a whole point, which must not be where two colours meet.
  if (roulette.autoStop != NONE) {
    const RouletteRing ring = ringOf(call, roulette);
    const int32_t rest = roulette.autoStop + roulette.slip;
    if (ring.resultAt(rest) != ring.resultAt(rest - 1))
      roulette.slip += roulette.slip < MAX_SLIP ? 1 : -1;
  }
  return Value::List{roulette.slip};
}

void decide(Call& call, OpenRoulette& roulette, int32_t stop) {
  require(roulette.slip != NONE, "the needle stands still");
  require(stop >= 0 && stop < RouletteRing::POINTS, "no such point");
  require(roulette.autoStop == NONE || stop == roulette.autoStop, "the needle stops elsewhere");
  roulette.result = ringOf(call, roulette).resultAt(stop + roulette.slip);
  for (const int32_t id : roulette.boosters) {
    pay(call, useful(id));
    count(call, Deed::USED_ITEM, 1, id);
  }
  // The black ring can only fail again, and its repair stays on offer until the result is fetched.
  if (roulette.repairPrice > 0) return;
  Spins& spins = spinsOn(call, roulette.type);
  spins.result = roulette.result;
  if (roulette.result != SUCCESS &&
      held(call, ItemParam::KIND_UTENSIL, UtensilDef::UTENSIL_MICROWAVE))
    roulette.retryPrice = spins.retries == 0 ? BY_FILM : RETRY_PRICE;
}

Value stop(Call& call) {
  auto& roulette = openRoulette(call);
  if (roulette.result == NONE) {
    decide(call, roulette, call.number());
  } else {
    // The game takes the boosters with every answer, from a stock that may be lower already.
    for (const int32_t id : roulette.boosters) changed(call, Part::USEFUL, id);
  }
  return Value::List{roulette.result, roulette.retryPrice};
}

template <bool forMetal>
Value retry(Call& call) {
  auto& roulette = openRoulette(call);
  require(forMetal ? roulette.retryPrice > 0 : roulette.retryPrice < 0, "no such retry is offered");
  if (forMetal) pay(call, metal(roulette.retryPrice));
  Spins& spins = spinsOn(call, roulette.type);
  spins = {.retries = spins.retries + 1};
  setForSpin(call, roulette);
  return Value::List{roulette.offset, roulette.autoStop};
}

// ---- what comes out ------------------------------------------------------------------------

int32_t creatureOf(Call& call, const KitchenwareData& slot, int32_t result) {
  const RecipeNoteDef& note = *call.master.recipeNoteMap.at(slot.recipeNoteId);
  const auto& accidents = orEmpty(result == HAPPENING ? note.happeningIds : note.failureIds);
  return result == SUCCESS || accidents.empty() ? slot.yolkmoteId : pick("accident", accidents);
}

/// An earlier server counted none of a creature that is one of a kind.
void countUnique(Call& call) {
  for (const auto& [id, record] : call.data().yolkmoteMap) {
    const auto def = valueAt(call.master.yolkmoteMap, id);
    if (def && def->uncountable && record->count > 0) record->num = 1;
  }
}

/// Answers how many came beyond the one.
int32_t welcome(Call& call, const YolkmoteDef& def) {
  constexpr int32_t MOST = YolkmoteData::YOLKMOTE_MAX;
  YolkmoteData& record = recordOf(call.data().yolkmoteMap, def.id);
  record.available = true;  // an accident has no recipe, and gets its page in the book only now
  if (record.count < MOST) ++record.count;
  if (def.uncountable) record.num = 1;  // one of a kind
  if (def.uncountable || record.num == MOST) return 0;
  ++record.num;
  if (record.num == MOST || isFirstCooking(call) || !oneIn("extraCreature", LUCKY)) return 0;
  ++record.num;
  return 1;
}

/// One of the useful items that money buys, or none.
Ptr<ItemParam> drawBonus(Call& call) {
  if (isFirstCooking(call) || !oneIn("cookingBonus", LUCKY)) return nullptr;
  std::vector<int32_t> ids;
  for (const auto& [id, item] : call.master.usefulMap) {
    if (item->price && item->price->kind == ItemParam::KIND_MONEY && !item->event &&
        hasRoom(call, useful(id)))
      ids.push_back(id);
  }
  return ids.empty() ? nullptr : shared(useful(pick("bonusItem", ids)));
}

int32_t earnRankingPoints(Call& call, const YolkmoteDef& def) {
  if (!rankingCounts(call)) return 0;
  const int32_t points = (def.rarity + 1) * RANKING_POINTS_PER_STAR *
                         abilityPercent(call, AbilityParam::KIND_GET_PTS_COOK) / 100;
  if (points > 0) addPoints(call, points, true);
  return points;
}

Value finish(Call& call) {
  const int32_t result = openRoulette(call).result;
  require(result != NONE, "the roulette has not decided");
  const auto slot = busySlot(call, openRoulette(call).type);
  const YolkmoteDef& dish = *call.master.yolkmoteMap.at(creatureOf(call, *slot, result));
  const auto aimed = call.data().yolkmoteMap.at(slot->yolkmoteId);
  aimed->cookedHappening |= result == HAPPENING;
  aimed->cookedFailure |= result == YolkmoteDef::ROULETTE_FAILURE;
  emptySlot(call, *slot);

  const int32_t extra = welcome(call, dish);
  const int32_t earned = grantWhatFits(call, ItemParam::KIND_MONEY, dish.reward);
  Value::List items, acquired;
  if (const auto bonus = drawBonus(call)) {
    items.push_back(bonus);
    acquired.push_back(grant(call, *bonus));
  }
  const int32_t points = earnRankingPoints(call, dish);
  recountRank(call);
  count(call, Deed::COOKED, 1, dish.id);
  call.kept<LastDish>().creature = dish.id;
  return Value::List{slot, Value::List{aimed, call.data().yolkmoteMap.at(dish.id)},
                     Value::List{earned, extra, points}, items, acquired};
}

Value place(Call& call) {
  const int32_t creature = call.kept<LastDish>().creature;
  require(creature > 0, "he has cooked nothing");
  call.data().placedYolkmoteId = creature;
  return nullptr;
}

}  // namespace

void rouletteTopic(Topic& topic) {
  topic.before(Topic::LOGIN, countUnique);
  topic.answer(Words::COOKING_ROULETTE, open);
  topic.answer(Words::COOKING_REPAIR, repair);
  topic.answer(Words::COOKING_USEFUL, chooseBoosters);
  topic.answer(Words::COOKING_ROULETTE_START, spin);
  topic.answerAgain(Words::COOKING_COMPLETE, stop);
  topic.answer(Words::COOKING_RETRY, retry<true>);
  topic.answer(Words::COOKING_RETRY_FREE, retry<false>);
  topic.answer(Words::COOKING_FINISH, finish);
  topic.answer(Words::COOKING_PLACE, place);
}

}  // namespace yolkmote::server
