#pragma once

#include "data/compati/Record.h"

/// The ring of the cooking roulette and what boosters do to it, for the game and its server: both
/// must arrive at the same ring.
namespace yolkmote {

/// The useful items that work on one spin.
struct Boosters {
  /// Keeps those of the friends' items that the player's own don't override.
  Boosters(const GameDef& master, const std::vector<int32_t>& ownIds,
           const std::vector<int32_t>& assistIds);

  /// Items for success and items for a happening rule each other out.
  static bool exclude(const UsefulDef& one, const UsefulDef& other);
  /// The strength of all of them together, for one type of ability.
  int32_t total(int32_t abilityType) const;

  std::vector<Ptr<UsefulDef>> own, assists;
};

/// Sectors of a hundred points, clockwise from the top.
class RouletteRing {
 public:
  /// Fractions of a turn.
  struct Arc {
    double start, end;
    friend bool operator==(const Arc&, const Arc&) = default;
  };
  static constexpr int32_t POINTS = 100;

  /// The outcomes in their order, turned by `offset` points.
  RouletteRing(const std::vector<Ptr<PossibleRouletteParam>>& outcomes, int32_t offset);
  /// Nothing but failure.
  static RouletteRing burnt();

  /// Moves points to success, then to the happening: from failure first, then from each other.
  void boost(int32_t success, int32_t happening);
  void boost(const Boosters& boosters);

  /// In the ring's order, those without width too.
  std::vector<Arc> arcsOf(int32_t result) const;
  /// Any number of points from the top; a gap in the ring counts as failure.
  int32_t resultAt(int32_t points) const;

 private:
  struct Sector {
    int32_t result, width;
    int64_t start;  ///< before the ring was wrapped; decides between sectors of one width
  };

  RouletteRing() = default;
  void shift(int32_t points, int32_t to, int32_t rival);
  std::vector<Sector*> narrowestFirst(int32_t result);

  std::vector<Sector> sectors_;
};

}  // namespace yolkmote
