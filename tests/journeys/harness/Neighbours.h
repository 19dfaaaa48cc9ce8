#pragma once

#include "journeys/harness/Chance.h"
#include "journeys/harness/Playthrough.h"

/// Other players, who have everything but a phone. At any moment they ask the player to be their
/// friend, visit him, give, help, and part again.
class Neighbours {
 public:
  /// They move in at once.
  explicit Neighbours(Playthrough& story);

  /// One of them does something. Answers what, or nothing when he couldn't.
  std::string act(Chance& chance);

 private:
  Playthrough& story_;
};
