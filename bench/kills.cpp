// Nothing lost: the game and its server, each a process of its own, are killed at random moments
// while the player cooks, buys in the store, draws and takes presents. Each next start has to reach
// home with the books in order: as much received as paid, no more than was asked for, and no less
// than was shown.
//
// usage: bench_kills [ROUNDS [SEED [android|ios]]]   from the project's root; 200 rounds take some
// minutes. Without a phone he has both, in turns.
#include <signal.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>
#include <thread>

#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/harness/OnPhone.h"
#include "journeys/harness/Sight.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"

using namespace yolkmote;

namespace {

constexpr int32_t DISH = 6, NOTE = 1, MACHINE = 1, DRAW_PRICE = 5, STAMP = 4;
constexpr int32_t PACK_METAL = 10, NIGHT_ROOM = 3, TICKET = 8, SET_TICKETS = 5;

/// Counted in deeds: only the differences between two of them mean anything.
struct Balance {
  double paid = 0, received = 0;
  int32_t unfinished = 0;  ///< of what was received: a dish that still cooks
};

/// One player's books. They lie in memory that outlives the game.
struct Books {
  Balance audited;
  int32_t asked = 0, shown = 0;  ///< since then
  /// Before then: made, made but never shown to him, and asked for but never made.
  int32_t made = 0, unseen = 0, dropped = 0;
};

// ---- the player ------------------------------------------------------------------------------

/// Plays by what he sees, since the server may be gone at any step. Each word answers whether there
/// was such a thing to do.
class Player {
 public:
  Player(Playthrough& game, Books& books) : game(game), books_(books) {}

  bool tap(const std::string& name) { return tap(topmost(sight::named(name))); }
  bool tapWords(const std::string& words) { return tap(topmost(sight::saying(words))); }
  bool tapScreenAt(const std::string& name) {
    if (!game.shows(name)) return false;
    game.tapAt(320, 610);
    return true;
  }
  bool pay(const std::string& name) {
    const auto button = topmost(sight::named(name));
    books_.asked += button != nullptr;
    return tap(button);
  }
  /// Closes the screen of that class, which tells of one thing received.
  bool admire(const std::string& screen) {
    const auto top = Engine::frontScene();
    if (sight::classNameOf(typeid(*top)) != screen) return false;
    books_.shown += std::exchange(admired_, top).lock() != top;
    game.pressBack();
    return true;
  }

  /// For what only a counter tells of.
  void watch(int32_t counter) { books_.shown += std::exchange(watched_, counter) < counter; }
  bool isAtHome() const { return Engine::frontScene() == game.opened<HomeScene>(); }

  Playthrough& game;

 private:
  /// Of those that a finger can reach, the one highest on the screen.
  static Playthrough::Object topmost(const sight::Fits& fits) {
    auto found = sight::all(fits);
    std::erase_if(found, [](const auto& object) { return !sight::isInReach(*object); });
    const auto first = std::ranges::min_element(
        found, {}, [](const auto& object) { return sight::middleOf(*object).y; });
    return first == found.end() ? nullptr : *first;
  }
  bool tap(const Playthrough::Object& object) {
    if (object) game.tap(object);
    return object != nullptr;
  }

  Books& books_;
  runtime::Weak<BaseScene> admired_;
  int32_t watched_ = INT32_MAX;
};

// ---- what he does ----------------------------------------------------------------------------

struct Deed {
  const char* name;
  void (*prepare)(Playthrough&);
  bool (*step)(Player&);
  Balance (*balance)(Playthrough&, const std::string& player, const UserData&);
};

int32_t stampsOf(const UserData& record) {
  return record.stampMap.contains(STAMP) ? record.stampMap.at(STAMP)->num : 0;
}

const Deed COOKING = {
    "cooking", [](Playthrough&) {},
    [](Player& he) {
      if (he.game.shows("hurryButton")) return he.game.passTime(minutes(1)), true;
      return he.admire("CookingResultDialog") || he.tapScreenAt("tapStart") ||
             he.tapScreenAt("tapStop") || he.pay("btn_cooking") || he.tap("kitchenwareButton") ||
             he.tapWords(GameSetting::getYolkmote(DISH)->name) ||
             he.tapWords(GameSetting::getRecipeNote(NOTE)->name) || he.tap("kitchenware0.button") ||
             (he.isAtHome() && he.tap("leftButton.ArrowButton"));
    },
    [](Playthrough&, const std::string&, const UserData& record) {
      double spent = -1.0 * record.freeMoney - record.chargeMoney;
      const int32_t cooking = std::ranges::count_if(
          record.kitchenwareMap, [](const auto& slot) { return slot.second->isCooking(); });
      double dishes = cooking;
      for (const auto& [id, creature] : record.yolkmoteMap) {
        spent += creature->count * GameSetting::getYolkmote(id)->reward;
        dishes += creature->count;
      }
      return Balance{spent / GameSetting::getYolkmote(DISH)->cost, dishes, cooking};
    }};

/// The first pack of the list, and the campaign that stands in its place at first.
const Deed PACKS = {
    "packs", [](Playthrough&) {},
    [](Player& he) {
      he.watch(player().getChargeMetal());  // its present is free metal
      return he.tap("btn0") || he.pay("buyButton") || (he.isAtHome() && he.tap("metal"));
    },
    [](Playthrough&, const std::string&, const UserData& record) {
      return Balance{1.0 * onPhone::device().sales(), 1.0 * record.chargeMetal / PACK_METAL};
    }};

/// The first set among the utensils: once that with the night room, then that with the tickets.
const Deed SETS = {"sets", [](Playthrough&) {},
                   [](Player& he) {
                     return he.admire("ItemsGetDialog") || he.tap("btn0") || he.pay("buyBtn") ||
                            he.tapWords(uiText("shop.entry.2")) || he.tap("shopButton");
                   },
                   [](Playthrough&, const std::string&, const UserData& record) {
                     return Balance{1.0 * onPhone::device().sales(),
                                    record.decorationMap.at(NIGHT_ROOM)->acquired +
                                        1.0 * record.usefulMap.at(TICKET)->num / SET_TICKETS};
                   }};

/// Every egg holds the stamp: see startServer().
const Deed DRAWING = {
    "drawing",
    [](Playthrough& game) {
      game.order({{"hold", {ItemParam::KIND_USEFUL, TICKET, 0}},
                  {"hold", {ItemParam::KIND_FREE_METAL, 0, 100'000}}});
    },
    [](Player& he) {
      return he.admire("GachaResultDialog") || he.tap("skipButton") || he.tapScreenAt("hint") ||
             he.pay("dialogSprite.playButton0.button") || he.pay("playButton0.freeGroup") ||
             he.tap("playButton0.button") || he.tap("gachaButton");
    },
    [](Playthrough&, const std::string&, const UserData& record) {
      const auto counters = record.gachaMap.find(MACHINE);
      const int32_t free = counters == record.gachaMap.end() ? 0 : counters->second->freePlayCount;
      const double metal = record.freeMetal + record.chargeMetal;
      return Balance{free - metal / DRAW_PRICE, 1.0 * stampsOf(record)};
    }};

/// A present is paid for by leaving the box.
const Deed TAKING = {
    "taking",
    [](Playthrough& game) {
      for (int32_t i = 0; i < 400; ++i)
        game.order({{"present", {ItemParam::KIND_STAMP, STAMP, 1}}});
    },
    [](Player& he) {
      return he.admire("MailPresentDialog") || he.pay("list.button") || he.tap("infoButton");
    },
    [](Playthrough& game, const std::string& player, const UserData& record) {
      const auto asking =
          PacketUtil::create(TuvServletConstants::GENERAL_GET_AVAILABLE_SYSTEM_MAILS);
      const auto box = toRecords<SystemMailData>(game.ask(player, asking).at(0));
      return Balance{-1.0 * std::ssize(box), 1.0 * stampsOf(record)};
    }};

// ---- one life of the game --------------------------------------------------------------------

struct Account {
  const Deed& deed;
  std::string phone;
  Books& books;

  std::string name() const { return deed.name + ("-" + phone); }
};

/// One step of his; where he sees none for a while, he goes back.
void playOn(Player& he, const std::function<bool()>& step) {
  int32_t idle = 0;
  he.game.until("something to do", [&] {
    if (he.tapWords(uiText("%dialog.button.retry"))) return true;
    if (he.tapWords(uiText("%dialog.button.continue"))) return true;
    if (!he.game.canTouch()) return false;
    if (step()) return true;
    if (++idle % 30 == 0) he.game.pressBack();
    return false;
  });
}

void comeHome(Player& he) {
  Playthrough& game = he.game;
  game.logIn();
  game.arriveAt<HomeScene>();
  // Purchases that were left over are told by and by.
  for (int32_t calm = 0; calm < 2;) {
    game.run(1);
    game.settle();
    const bool isAlone = he.isAtHome() && !game.shows("btn0");
    calm = isAlone ? calm + 1 : 0;
    if (!isAlone) game.pressBack();
  }
}

void audit(Playthrough& game, const Account& account) {
  Books& books = account.books;
  const Balance there = account.deed.balance(game, account.name(), *game.serverRecord());
  const Balance here = account.deed.balance(game, account.name(), *UserDataWrapper::data());
  const double paid = there.paid - books.audited.paid;
  const double received = there.received - books.audited.received;
  const auto made = static_cast<int32_t>(std::lround(received));
  const int32_t finished = made + books.audited.unfinished - there.unfinished;
  const auto same = [](double one, double other) { return std::abs(one - other) < 1e-6; };
  if (!same(here.paid, there.paid) || !same(here.received, there.received))
    game.fail("the game's record is not the server's");
  if (!same(paid, received) || made > books.asked || finished < books.shown) {
    game.fail(StringUtil::format("asked for %1, paid %2, received %3, was shown %4", books.asked,
                                 paid, received, books.shown));
  }
  if (!onPhone::device().purchases().empty()) game.fail("the store still keeps a purchase");
  books.audited = there;
  books.made += made;
  books.unseen += finished - std::exchange(books.shown, 0);
  books.dropped += std::exchange(books.asked, 0) - made;
}

// ---- the killer ------------------------------------------------------------------------------

template <class T>
T& sharedWithGames() {
  return *new (mmap(nullptr, sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
      T();
}

/// The game never runs in this process. Each of its lives is a child, which takes the server, the
/// folders and the clock from here, and tells through a pipe of each request that leaves.
class Killer {
 public:
  explicit Killer(uint32_t seed) : chance_(seed) {
    for (const char* words : {"IO_ERROR", "loadErrorOccurred", "error response"})
      game_.announce(words);
    now_ = game_.clock.unixMillis();
    startServer();
  }

  void open(const Account& account) {
    begin(account, [&] {
      game_.order({{"veteran"}, {"hiding", "0"}, {"quietMissions"}});
      account.deed.prepare(game_);
      game_.startAtTitle();
      Player he(game_, account.books);
      comeHome(he);
      account.books.audited = account.deed.balance(game_, account.name(), *game_.serverRecord());
    });
    awaitEnd();
  }

  void close(const Account& account) {
    begin(account, [&] { arrive(account); });
    awaitEnd();
  }

  void playRound(const Account& account) {
    // What the last kill has left is recovered at the start, so starts are killed too.
    if (oneIn(4)) {
      begin(account, [&] {
        tellsRequests_ = true;
        game_.restartAtTitle();
        game_.logIn();
        while (true) game_.frame();
      });
      waitForMoment(6);
      killGame();
    }
    begin(account, [&] {
      Player he = arrive(account);
      tellsRequests_ = true;
      while (true) playOn(he, [&] { return account.deed.step(he); });
    });
    waitForMoment(12);
    game_.server.stop();
    if (!oneIn(3)) {
      pause();
      // No request may come before the server knows the time.
      kill(child_, SIGSTOP);
      startServer();
      kill(child_, SIGCONT);
      waitForMoment(12);
    }
    killGame();
    if (!game_.server.isRunning()) startServer();
  }

  int32_t gamesKilled = 0;

 private:
  Player arrive(const Account& account) {
    Player he(game_, account.books);
    game_.restartAtTitle();
    comeHome(he);
    audit(game_, account);
    return he;
  }

  void begin(const Account& account, const std::function<void()>& life) {
    game_.useDevice(account.name());
    game_.device.phone = account.phone;
    game_.clock.setUnixMillis(now_ += 10'000);
    int ends[2];
    if (pipe(ends) != 0 || (child_ = fork()) < 0) throw std::runtime_error("no further process");
    if (child_ == 0) live(life, ends[1]);
    ::close(ends[1]);
    requests_ = ends[0];
  }

  [[noreturn]] void live(const std::function<void()>& life, int requests) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    game_.http.onRequest = [this, requests](const runtime::HttpRequest& request) {
      if (request.url.ends_with("/report")) return;
      now_ = game_.clock.unixMillis();
      tellTime();
      if (tellsRequests_ && write(requests, "r", 1) != 1) _exit(1);
    };
    try {
      life();
      _exit(0);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s\n", error.what());
      _exit(1);
    }
  }

  void tellTime() {
    try {
      game_.server.order({{"now", runtime::toText(now_.load())}});
    } catch (const std::exception&) {
      // It has been killed, and will be told at its start.
    }
  }

  void startServer() {
    game_.server.start();
    tellTime();
    std::string lastLots = "prize:9999";
    for (int32_t i = 0; i < 200; ++i) lastLots += ",prize:9999";
    game_.server.order({{"chance", lastLots}});
  }

  /// Some requests on, and a little after one of them has left.
  void waitForMoment(int32_t requestsAtMost) {
    char request;
    for (int32_t left = std::uniform_int_distribution(1, requestsAtMost)(chance_); left > 0;
         --left) {
      if (read(requests_, &request, 1) != 1) break;
    }
    pause();
  }

  /// From 20 microseconds to a fifth of a second, each order of magnitude as likely as the others.
  void pause() {
    const double micros = 20 * std::pow(10, std::uniform_real_distribution(0.0, 4.0)(chance_));
    std::this_thread::sleep_for(std::chrono::duration<double, std::micro>(micros));
  }

  bool oneIn(uint32_t times) { return chance_() % times == 0; }

  int reap() {
    int status = 0;
    waitpid(child_, &status, 0);
    ::close(requests_);
    return status;
  }
  void awaitEnd() {
    if (reap() != 0) throw std::runtime_error("the game failed");
  }
  void killGame() {
    kill(child_, SIGKILL);
    const int status = reap();
    if (!WIFSIGNALED(status) || WTERMSIG(status) != SIGKILL)
      throw std::runtime_error("the game failed before it was killed");
    ++gamesKilled;
  }

  Playthrough game_{"kills"};
  std::mt19937 chance_;
  std::atomic<int64_t>& now_ = sharedWithGames<std::atomic<int64_t>>();
  pid_t child_ = 0;
  int requests_ = -1;
  bool tellsRequests_ = false;  ///< in a child
};

}  // namespace

int main(int argc, char** argv) {
  const int32_t rounds = argc > 1 ? std::atoi(argv[1]) : 200;
  const uint32_t seed = argc > 2 ? std::atoi(argv[2]) : 1;
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  std::vector<Account> accounts;
  std::vector<std::string> phones = {"android", "ios"};
  if (argc > 3) phones = {argv[3]};
  for (const Deed* deed : {&COOKING, &PACKS, &SETS, &DRAWING, &TAKING}) {
    for (const std::string& phone : phones)
      accounts.push_back({*deed, phone, sharedWithGames<Books>()});
  }
  int32_t round = 0;
  try {
    Killer killer(seed);
    for (const Account& account : accounts) killer.open(account);
    for (; round < rounds; ++round) killer.playRound(accounts[round % accounts.size()]);
    for (const Account& account : accounts) {
      killer.close(account);
      std::printf("%-16s %4d made once (%d of them unseen), %d not at all\n",
                  account.name().c_str(), account.books.made, account.books.unseen,
                  account.books.dropped);
    }
    std::printf("The game was killed %d times and the server %d times.\n", killer.gamesKilled,
                rounds);
    return 0;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "round %d, %s: %s\n", round + 1,
                 accounts[round % accounts.size()].name().c_str(), error.what());
    return 1;
  }
}
