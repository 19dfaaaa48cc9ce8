/*
 * Builds the ring from the possible outcomes, moves points between its sectors for the boosters,
 * and then answers which result lies where. The order of the sectors is their position; arcs and
 * results come from adding up widths. Points are whole numbers throughout, and ties are settled by
 * a fixed rule, so equal input gives an equal ring.
 */
#include "data/RouletteRing.h"

#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {

namespace {

constexpr int32_t SUCCESS = YolkmoteDef::ROULETTE_SUCCESS,
                  HAPPENING = YolkmoteDef::ROULETTE_HAPPENING,
                  FAILURE = YolkmoteDef::ROULETTE_FAILURE;

// Ids that the master data doesn't know are left out silently; an id given twice counts twice.
std::vector<Ptr<UsefulDef>> itemsOf(const GameDef& master, const std::vector<int32_t>& ids) {
  std::vector<Ptr<UsefulDef>> items;
  for (const int32_t id : ids) {
    if (const auto found = master.usefulMap.find(id); found != master.usefulMap.end())
      items.push_back(found->second);
  }
  return items;
}

/// What the first of so many gets of the points, rounded up.
int32_t shareOf(int32_t points, size_t among) {
  // Ten points among three go out as 4, 3 and 3 when the caller takes each share off before asking
  // again. The points must not be negative, as the sum is unsigned.
  return static_cast<int32_t>((points + among - 1) / among);
}

}  // namespace

Boosters::Boosters(const GameDef& master, const std::vector<int32_t>& ownIds,
                   const std::vector<int32_t>& assistIds)
    : own(itemsOf(master, ownIds)), assists(itemsOf(master, assistIds)) {
  // Only friends' items are dropped. The player's own are not checked against each other.
  for (const auto& chosen : own)
    std::erase_if(assists, [&](const auto& assist) { return exclude(*chosen, *assist); });
}

bool Boosters::exclude(const UsefulDef& one, const UsefulDef& other) {
  const int32_t type = one.getUniqueType(), otherType = other.getUniqueType();
  // A negative type marks an item that rules out nothing.
  return type >= 0 && otherType >= 0 && type != otherType;
}

int32_t Boosters::total(int32_t abilityType) const {
  int32_t sum = 0;
  for (const auto& item : own) sum += item->sumAbilities(abilityType);
  for (const auto& item : assists) sum += item->sumAssistAbilities(abilityType);
  return sum;
}

RouletteRing::RouletteRing(const std::vector<Ptr<PossibleRouletteParam>>& outcomes,
                           int32_t offset) {
  std::vector<Sector> wrapped;
  int64_t end = offset;
  for (const auto& outcome : outcomes) {
    const int64_t start = std::exchange(end, end + outcome->percent);
    Sector sector{outcome->type, outcome->percent, start};
    // With an offset of 30 and widths of 50, 30 and 20, the second sector runs from 80 to 110. It
    // is split into 20 points at the end of the ring and 10 at its top; the third, starting at
    // 110, follows that piece. The widths then read 10, 20, 50, 20.
    if (offset > 0 && start < POINTS && end > POINTS) {
      const auto tail = static_cast<int32_t>(end % POINTS);
      sector.width -= tail;
      wrapped.push_back({sector.result, tail, 0});
    }
    (offset > 0 && start >= POINTS ? wrapped : sectors_).push_back(sector);
  }
  sectors_.insert(sectors_.begin(), wrapped.begin(), wrapped.end());
}

RouletteRing RouletteRing::burnt() {
  RouletteRing ring;
  ring.sectors_ = {{FAILURE, POINTS, 0}};
  return ring;
}

void RouletteRing::boost(int32_t success, int32_t happening) {
  // The order matters: the happening comes second and can take back points that success has just
  // gained.
  shift(success, SUCCESS, HAPPENING);
  shift(happening, HAPPENING, SUCCESS);
}

void RouletteRing::boost(const Boosters& boosters) {
  boost(boosters.total(AbilityParam::TYPE_SUCCESS_PROB),
        boosters.total(AbilityParam::TYPE_HAPPENING_PROB));
}

void RouletteRing::shift(int32_t points, int32_t to, int32_t rival) {
  if (points <= 0) return;
  int32_t gained = 0;
  for (const int32_t from : {FAILURE, rival}) {
    const std::vector<Sector*> givers = narrowestFirst(from);
    for (size_t i = 0; i < givers.size(); ++i) {
      // Taking 30 from failures of 10 and 40 asks the first for 15 and gets 10, then asks the
      // second for the remaining 20. Going from narrow to wide passes on what a small sector can't
      // give.
      const int32_t taken = std::min(givers[i]->width, shareOf(points - gained, givers.size() - i));
      givers[i]->width -= taken;
      gained += taken;
    }
  }
  if (gained <= 0) return;
  const std::vector<Sector*> takers = narrowestFirst(to);
  // The new sector goes to the end of the ring. The largest possible start ranks it behind others
  // of its width in later boosts.
  if (takers.empty()) return sectors_.push_back({to, gained, std::numeric_limits<int64_t>::max()});
  for (size_t i = 0; i < takers.size(); ++i) {
    const int32_t added = shareOf(gained, takers.size() - i);
    takers[i]->width += added;
    gained -= added;
  }
}

// The pointers lead into the sector list, so they are good only until a sector is added. Sectors
// without width are included and can gain points again.
std::vector<RouletteRing::Sector*> RouletteRing::narrowestFirst(int32_t result) {
  std::vector<Sector*> found;
  for (Sector& sector : sectors_) {
    if (sector.result == result) found.push_back(&sector);
  }
  std::ranges::stable_sort(found, {},
                           [](const Sector* s) { return std::pair(s->width, s->start); });
  return found;
}

std::vector<RouletteRing::Arc> RouletteRing::arcsOf(int32_t result) const {
  std::vector<Arc> arcs;
  double end = 0;
  for (const Sector& sector : sectors_) {
    const double start = std::exchange(end, end + sector.width);
    if (sector.result == result) arcs.push_back({start / POINTS, end / POINTS});
  }
  return arcs;
}

int32_t RouletteRing::resultAt(int32_t points) const {
  // Brings negative numbers into the ring as well: -10 becomes 90, and 250 becomes 50.
  int32_t rest = (points % POINTS + POINTS) % POINTS;
  for (const Sector& sector : sectors_) {
    // A point on a border belongs to the sector that begins there, and a sector without width is
    // never hit.
    if ((rest -= sector.width) < 0) return sector.result;
  }
  return FAILURE;
}

}  // namespace yolkmote
