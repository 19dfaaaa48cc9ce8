#pragma once

#include "journeys/harness/Chance.h"
#include "journeys/harness/Playthrough.h"

/// The world around a player, which never stands still: the network, the server and its makers, the
/// phone, its window and its clock.
class Troubles {
 public:
  /// Whoever notes them hears of each just before it comes, since it may be the last. Some come in
  /// the middle of what the player does, so they make him act.
  Troubles(Playthrough& story, Chance& chance, std::function<void(const std::string&)> note,
           std::function<void()> act);

  /// Their master data are published every few moments. Without any, the same ones come again as
  /// new, and seldom.
  std::vector<std::string> packages;

  /// What the game takes for a refusal may be the page of a foreign network; until he is at home.
  bool areRefusalsForeign = false;

  /// One of them comes.
  void come();
  /// A moment passes, in which what lasts for a while may end.
  void pass();
  /// All that would keep a new start from going well.
  void end();
  /// Starts the program again. Meanwhile a file that it can do without may have been damaged.
  void restart();

 private:
  struct Trouble;
  static const Trouble ALL[];

  void slowAnswers();
  void loseAnswers();
  void loseSession();
  void closeServer();
  void publishMasterData();
  void moveAccount();
  void playOnAnotherPhone();
  void killServer();
  void joinForeignNetwork();
  void resizeWindow();
  void failPhone();
  void advertise();
  void resizeDuringFilm();
  void leaveAlone();
  void leaveForMonths();
  void waitForMidnight();
  void setClock();
  void leapDuringRequest();
  void travel();
  void fillDisk();
  void damageFile();

  Playthrough& story_;
  Chance& chance_;
  const std::function<void(const std::string&)> note_;
  const std::function<void()> act_;
  bool lasts_ = false;  ///< one that keeps him from playing
};
