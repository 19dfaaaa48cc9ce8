#pragma once

#include <deque>
#include <map>

#include "journeys/harness/Neighbours.h"
#include "journeys/harness/Troubles.h"
#include "platform/quorral/geom/Geometry.h"

/// A player without a plan. He taps, swipes, holds and presses back, also during fades and
/// requests, and prefers what he has touched least. Now and then he looks away, stays away or
/// starts anew. Meanwhile his neighbours do what they like, and all kinds of troubles come. One
/// seed gives one run.
///
/// A step fails, with the seed and the last steps, at a warning, when touches stay locked for a
/// minute, when a message or pop-up doesn't hear a tap on its button, when nothing leads on, and
/// when the player's record at home isn't the server's.
class RestlessFinger {
 public:
  /// Seeds the game's chance too, so it is made before the program starts. Nothing leads on when
  /// `patience` steps change nothing, and one step in `luck` makes trouble.
  RestlessFinger(Playthrough& story, uint32_t seed, int32_t patience = 600, int32_t luck = 12);
  virtual ~RestlessFinger() = default;

  void step();
  /// After a failed step: kills the program and starts it again.
  void startOver();

  /// New master data are those of these packages.
  void vary(std::vector<std::string> packages) { troubles_.packages = std::move(packages); }
  /// How often he has touched each thing, by its path.
  const std::map<std::string, int32_t>& touches() const { return touches_; }

 protected:
  virtual void act();
  void note(const std::string& deed);
  void stayAway();
  virtual void startAnew();

  Playthrough& story_;
  Chance chance_;
  Troubles troubles_;

 private:
  struct Target {
    std::string path;
    quorral::Point place;  ///< on the stage
  };

  // Acting.
  void meetNeighbour();
  void suffer();
  std::vector<Target> targets();
  Target anywhere();
  Target leastTouched();
  void press(const std::string& deed, const Target& target);
  void tap(const Target& target, double seconds);
  void doTwoThings();
  void sweep(const Target& target);
  void type();

  // Watching.
  void awaitFreeTouches();
  void expectHearing();
  bool isHeardBy(const Playthrough::Object& button);
  void expectProgress();
  void compareRecords();

  Neighbours neighbours_;
  const uint32_t seed_;
  const int32_t patience_, luck_;
  int32_t steps_ = 0;
  std::deque<std::string> lastSteps_;
  std::map<std::string, int32_t> touches_;

  std::string situation_;
  int32_t situationSince_ = 0;  ///< a step
  bool isRecordDue_ = false, isBackFromBrowser_ = false;
};
