#pragma once

#include "journeys/harness/Chance.h"
#include "journeys/harness/Playthrough.h"

/// The world around a player, which never stands still: the network, the server and its makers, the
/// phone, its window and its clock.
class Troubles {
 public:
  /// Whoever notes them hears of each just before it comes, since it may be the last.
  Troubles(Playthrough& story, Chance& chance, std::function<void(const std::string&)> note);

  /// One of them comes.
  void come();
  /// What lasts for a while may end.
  void abate();
  /// All that would keep a new start from going well.
  void end();
  /// Only while the program doesn't run: one of the files that it can do without.
  void damageFile();

 private:
  struct Trouble;
  static const Trouble ALL[];

  void slowAnswers();
  void loseAnswers();
  void loseSession();
  void closeServer();
  void publishMasterData();
  void moveAccount();
  void resizeWindow();
  void failPhone();
  void advertise();
  void leaveAlone();
  void setClock();

  Playthrough& story_;
  Chance& chance_;
  const std::function<void(const std::string&)> note_;
  bool isServerClosed_ = false;
  double clockIsAhead_ = 0;  ///< in seconds
};
