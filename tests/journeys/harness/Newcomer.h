#pragma once

#include "journeys/harness/RestlessFinger.h"

/// A new player who always wants something: he cooks, looks around, uses what he has, quits, comes
/// back hours later, in any order. He mostly does what the guide says, and now and then tries
/// something else first.
class Newcomer : public RestlessFinger {
 public:
  Newcomer(Playthrough& story, uint32_t seed);

 private:
  struct Aim;
  static const std::vector<Aim> AIMS;

  void act() override;
  void startAnew() override;
  void pursue();
  void choose();
  /// False when none of that name is in reach.
  bool tapAny(const std::string& name);

  // What he does where an aim has led him.
  void enjoy() {}
  void lookAround();
  void wait();
  void goBack();

  const Aim* aim_ = nullptr;
  int32_t aims_ = 0, tapsLeft_ = 0;  ///< for this aim
  int32_t curiosity_ = 0;            ///< how often he will touch whatever he sees
};
