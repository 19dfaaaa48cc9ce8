// The machines.
#include "data/compati/OwnedData.h"
#include "data/compati/Results.h"
#include "data/compati/ShopDefs.h"
#include "localserver/MasterData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Items.h"

namespace yolkmote::server {

namespace {

constexpr int32_t RARE_UP_TO = 500, UNCOMMON_UP_TO = 1000;  ///< rates
constexpr int32_t SUB_METAL_BY_RARITY[] = {10, 30, 50};     ///< for a prize without room
constexpr size_t MOST_MACHINES = 6;                         ///< on the screen
constexpr int32_t MOST_TICKETS = 10, ONCE_MORE_ONE_IN = 4;

/// The draws that are paid by watching a film.
struct FilmDraws {
  int32_t day = 0;
  bool entryUsed = false;
  int32_t onceMoreAt = 0;  ///< the machine whose last draw earned one
  KEPT(FilmDraws, day, entryUsed, onceMoreAt)
};

/// When he sees the machines: until then he gets what his screen offers, also past midnight.
void beginNewDay(Call& call) {
  FilmDraws& films = call.kept<FilmDraws>();
  if (std::exchange(films.day, today()) == today()) return;
  films.entryUsed = false;
  for (const auto& [id, counters] : call.data().gachaMap) {
    counters->prices.reset();
    counters->onceMorePlayCount = 0;
  }
}

UserGachaData& countersOf(Call& call, const GachaDef& machine) {
  return recordOf(call.data().gachaMap, machine.id);
}

int32_t& playedToday(Call& call, const GachaDef& machine, int32_t tier) {
  auto& tiers = countersOf(call, machine).prices;
  if (!tiers) tiers.emplace();
  while (std::ssize(*tiers) <= tier) tiers->push_back(std::make_shared<UserGachaPriceData>());
  return (*tiers)[tier]->dailyPlayCount;
}

bool hasFreeDraw(Call& call, const GachaDef& machine) {
  const auto counters = valueAt(call.data().gachaMap, machine.id);
  return machine.numFree > (counters ? counters->freePlayCount : 0);
}

/// Those whose time it is: when there are too many for one screen, they take turns by the week.
std::vector<Ptr<GachaDef>> offeredMachines(const GameDef& master) {
  std::vector<Ptr<GachaDef>> machines;
  for (const auto& [id, machine] : master.gachaMap) machines.push_back(machine);
  if (machines.size() > MOST_MACHINES) {
    const auto first = thisRound() * MOST_MACHINES % machines.size();
    std::ranges::rotate(machines, machines.begin() + static_cast<std::ptrdiff_t>(first));
    machines.resize(MOST_MACHINES);
  }
  return machines;
}

/// The machines take turns by the day; 0 when today's is used.
int32_t entryMachine(Call& call) {
  const auto machines = offeredMachines(call.master);
  if (call.kept<FilmDraws>().entryUsed || machines.empty()) return 0;
  return machines[static_cast<size_t>(call.kept<FilmDraws>().day) % machines.size()]->id;
}

// ---- drawing -------------------------------------------------------------------------------

const ScreeningGachaItemParam& drawPrize(const GachaDef& machine) {
  int32_t total = 0;
  for (const auto& prize : orEmpty(machine.screeningItems)) total += prize->rate;
  int32_t lot = draw("prize", 0, total - 1);
  for (const auto& prize : orEmpty(machine.screeningItems)) {
    if ((lot -= prize->rate) < 0) return *prize;
  }
  refuse("a machine without prizes");
}

Ptr<GachaResult> drawFrom(Call& call, const GachaDef& machine, int32_t draws) {
  const auto result = std::make_shared<GachaResult>();
  auto &items = result->items.emplace(), &duplicates = result->convertedItems.emplace();
  auto &rarities = result->rarities.emplace(), &worth = result->worthFlags.emplace();
  result->params.emplace();
  for (int32_t i = 0; i < draws; ++i) {
    const ScreeningGachaItemParam& prize = drawPrize(machine);
    const int32_t rarity = (prize.rate <= RARE_UP_TO) + (prize.rate <= UNCOMMON_UP_TO);
    const bool fits = hasRoom(call, *prize.item);
    items.push_back(fits ? prize.item
                         : shared({ItemParam::KIND_SUB_METAL, 0, SUB_METAL_BY_RARITY[rarity]}));
    result->params->push_back(grant(call, *items.back()));
    duplicates.push_back(fits ? nullptr : prize.item);
    rarities.push_back(rarity);
    worth.push_back(prize.pickupFlag);
  }
  countersOf(call, machine).playCount += draws;
  result->userGachaData = call.data().gachaMap[machine.id];
  call.kept<FilmDraws>().onceMoreAt = 0;
  return result;
}

Ptr<GachaResult> maybeOnceMore(Call& call, const GachaDef& machine, Ptr<GachaResult> result) {
  result->onceMore = countersOf(call, machine).onceMorePlayCount < machine.numOnceMore &&
                     oneIn("onceMore", ONCE_MORE_ONE_IN);
  if (result->onceMore) call.kept<FilmDraws>().onceMoreAt = machine.id;
  return result;
}

// ---- requests ------------------------------------------------------------------------------

Value listMachines(Call& call) {
  beginNewDay(call);
  Value::List machines, counters;
  for (const auto& def : offeredMachines(call.master)) {
    const auto machine = std::make_shared<GachaData>();
    machine->id = def->id;
    machines.push_back(machine);
  }
  for (const auto& [id, each] : call.data().gachaMap) counters.push_back(each);
  return Value::List{machines, counters, Value::List{entryMachine(call)}};
}

/// The first that the player holds.
const ItemParam& priceAt(Call& call, const GachaPriceDef& tier) {
  for (const auto& price : orEmpty(tier.prices)) {
    if (canPay(call, *price)) return *price;
  }
  refuse("too little to pay with");
}

int32_t playsForAll(Call& call, const GachaPriceDef& tier, const ItemParam& price, int32_t played) {
  require(tier.enabledCollect && tier.num == 1 && price.num > 0, "no play-all at this price");
  const int32_t affordable = held(call, price.kind, price.id) / price.num;
  if (price.kind == ItemParam::KIND_USEFUL) return std::min(affordable, MOST_TICKETS);
  require(price.kind == ItemParam::KIND_MONEY && tier.numDaily > 0, "no play-all at this price");
  return std::min(affordable, tier.numDaily - played);
}

Value play(Call& call) {
  const GachaDef& machine = *call.master.gachaMap.at(call.number(0));
  const GachaPriceDef& tier = *orEmpty(machine.prices).at(call.number(1));
  const ItemParam& price = priceAt(call, tier);
  int32_t& played = playedToday(call, machine, call.number(1));
  const int32_t plays = call.number(2) ? playsForAll(call, tier, price, played) : 1;
  if (price.kind != ItemParam::KIND_USEFUL) {
    played += plays;
    require(plays > 0 && (tier.numDaily <= 0 || played <= tier.numDaily), "over today's limit");
  }
  const ItemParam spent(price.kind, price.id, price.num * plays);
  pay(call, spent);
  const auto result = drawFrom(call, machine, tier.num * plays);
  result->useItem = shared(spent);
  return maybeOnceMore(call, machine, result);
}

Value playFree(Call& call) {
  const GachaDef& machine = *call.master.gachaMap.at(call.number());
  require(hasFreeDraw(call, machine), "no free draw is left");
  ++countersOf(call, machine).freePlayCount;
  return maybeOnceMore(call, machine, drawFrom(call, machine, 1));
}

Value playOnceMore(Call& call) {
  // It may be gone since the film began.
  const auto machine =
      valueAt(call.world.masterData.issued().gachaMap, call.kept<FilmDraws>().onceMoreAt);
  require(machine, "no further draw was earned");
  ++countersOf(call, *machine).onceMorePlayCount;
  return drawFrom(call, *machine, 1);
}

Value playEntry(Call& call) {
  const auto machine = valueAt(call.master.gachaMap, entryMachine(call));
  require(machine, "today's entry draw is used");
  call.kept<FilmDraws>().entryUsed = true;
  return drawFrom(call, *machine, 1);
}

Value tellFreeDraw(Call& call) {
  const bool any = std::ranges::any_of(offeredMachines(call.master), [&](const auto& machine) {
    return hasFreeDraw(call, *machine);
  });
  return Value::List{any ? 1 : 0};
}

void useUpFilmDraws(Call& call) {
  beginNewDay(call);
  call.kept<FilmDraws>() = {.day = today(), .entryUsed = true};
  for (const auto& [id, machine] : call.master.gachaMap)
    countersOf(call, *machine).onceMorePlayCount = static_cast<int8_t>(machine->numOnceMore);
}

}  // namespace

void gachaTopic(Topic& topic) {
  topic.answer(Words::GACHA_GET_AVAILABLE_DATA_LIST, listMachines);
  topic.answer(Words::GACHA_PLAY, play);
  topic.answer(Words::GACHA_PLAY_FREE, playFree);
  topic.answer(Words::GACHA_PLAY_ONCE_MORE, playOnceMore);
  topic.answer(Words::GACHA_PLAY_ENTRY, playEntry);
  topic.fill(Words::HOME_GET_INFO, 3, tellFreeDraw);

  topic.order("noFilmDraws", useUpFilmDraws);  // for today
}

}  // namespace yolkmote::server
