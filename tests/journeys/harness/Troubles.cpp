/*
 * Disturbs a running game at random, from slow answers to a full disk. `come` draws one trouble
 * from a weighted table and calls it; most act through the story, which holds the server, the
 * network, the clock and the disk. Some call back into `act_` so that the player is in the middle
 * of something when they strike. Those that would block him for long set `lasts_`, and `pass` may
 * later lift them through `end`. Choices are drawn from the shared `Chance`, so their order is
 * part of what a seed repeats.
 */
#include "journeys/harness/Troubles.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Packet.h"
#include "data/compati/RuleDef.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/harness/OnPhone.h"
#include "platform/runtime/Files.h"
#include "support/Damage.h"
#include "ui/ads/MovieDialog.h"

using namespace yolkmote;
using runtime::toText;
using Words = TuvServletConstants;

namespace {

// Pieces of messages, not whole lines, which these troubles can bring about. The constructor
// announces them to the story before the first trouble comes.
constexpr const char* WARNINGS[] = {"IO_ERROR",
                                    "IronSourceExtension#",
                                    "showBanner error",
                                    "Imobile banner return false",
                                    "NendBannerAdEvent.ERROR",
                                    "Maio failed",
                                    "chartboost video error",
                                    "Video advertisement was exhausted",
                                    "Time has passed too much",
                                    ", then removed",
                                    "is damaged and was put aside",
                                    "DataStorage can't load yolkmote_storage",
                                    "FileError",
                                    "not saved",
                                    "save failed",
                                    "GameSetting#setup failed"};
/// An invalid request is one that was played before the session got lost, or asks for what is gone.
constexpr int32_t REFUSALS[] = {Words::RESPONSE_SESSION_CLOSED, Words::RESPONSE_MAINTENANCE,
                                Words::RESPONSE_CONGESTION, Words::RESPONSE_INVALID_REQUEST};

}  // namespace

struct Troubles::Trouble {
  int32_t weight;  ///< how much likelier than others
  // A pointer to a member function, so a new trouble needs a method and a row in `ALL`. The
  // weights there count against their sum, not against a hundred.
  void (Troubles::*come)();
};

const Troubles::Trouble Troubles::ALL[] = {
    {20, &Troubles::slowAnswers},
    {15, &Troubles::loseAnswers},
    {10, &Troubles::loseSession},
    {4, &Troubles::closeServer},
    {8, &Troubles::publishMasterData},
    {2, &Troubles::moveAccount},
    {15, &Troubles::resizeWindow},
    {6, &Troubles::failPhone},
    {8, &Troubles::advertise},
    {6, &Troubles::leaveAlone},
    {6, &Troubles::setClock},
    {6, &Troubles::playOnAnotherPhone},
    {8, &Troubles::killServer},
    {4, &Troubles::joinForeignNetwork},
    {6, &Troubles::resizeDuringFilm},
    {4, &Troubles::leaveForMonths},
    {8, &Troubles::waitForMidnight},
    {6, &Troubles::leapDuringRequest},
    {4, &Troubles::travel},
    {6, &Troubles::fillDisk},
};

// Holds references to the story and the chance, so both must outlive it. An owner that has them as
// members has to declare them before this one.
Troubles::Troubles(Playthrough& story, Chance& chance, std::function<void(const std::string&)> note,
                   std::function<void()> act)
    : story_(story), chance_(chance), note_(std::move(note)), act_(std::move(act)) {
  for (const char* words : WARNINGS) story.announce(words);
  // The comma ends the number, so that a code of 1 would not also stand for 12.
  for (const int32_t code : REFUSALS) story.announce("error response: " + toText(code) + ",");
}

void Troubles::come() {
  (this->*chance_.anyOf(ALL).come)();
}

void Troubles::pass() {
  // Comes on top of what `come` draws, and only with packages of one's own to choose from.
  if (!packages.empty() && chance_.oneIn(15)) publishMasterData();
  // Each call has one chance in 15 to end what lasts, so a trouble goes on for about 15 calls on
  // average.
  if (!lasts_ || !chance_.oneIn(15)) return;
  note_("the trouble is over");
  end();
}

// Undoes more than the troubles that set `lasts_`: delays left by `slowAnswers` and answers still
// to be lost go too. The phone's clock, its time zone, its window and `areRefusalsForeign` stay as
// they are.
void Troubles::end() {
  lasts_ = false;
  story_.http.delay = story_.http.unrest = 0;
  story_.http.foreignPage.clear();
  story_.freeDisk();
  story_.order({{"lose", 0}, {"maintenance", 0}});
}

// ---- the server ------------------------------------------------------------------------------

void Troubles::slowAnswers() {
  // Half of the entries in each list are zero, so this trouble can also make the network fast
  // again. `lasts_` stays untouched, as slow answers don't keep him from playing.
  story_.http.delay = chance_.anyOf({0.0, 0.0, 0.3, 1.5});
  story_.http.unrest = chance_.anyOf({0.0, 0.0, 2.0, 30.0});
  note_("answers take " + toText(story_.http.delay) + " s, and up to " +
        toText(story_.http.unrest) + " s more");
}

void Troubles::loseAnswers() {
  const int32_t count = chance_.anyOf({1, 1, 2, 3});
  note_("lose " + toText(count) + " answers");
  story_.loseAnswers(count);
}

void Troubles::loseSession() {
  note_("lose the session");
  story_.order({{"close", 1}});
}

void Troubles::closeServer() {
  const bool isFull = chance_.oneIn(2);
  note_(isFull ? "the server is full" : "maintenance begins");
  story_.order({{isFull ? "congestion" : "maintenance", 1}});
  // Lets `pass` call `end` later, and keeps `moveAccount` away until then.
  lasts_ = true;
}

void Troubles::publishMasterData() {
  const std::string package = packages.empty() ? "build/package" : chance_.anyOf(packages);
  note_("the master data of " + package);
  story_.order({{"publish", package}});
}

/// To another phone. Whoever plays freely has a game of the same size here afterwards.
void Troubles::moveAccount() {
  // Before the player's data are there, no account can move, and during a lasting trouble the move
  // itself might fail.
  if (!UserDataWrapper::isInitialized() || lasts_) return;
  note_("the account moves to another phone");
  // Asked before the move, as it is about the account that leaves.
  const bool playsFreely = player().isCompletedTutorial();
  // An answer still due to be lost could otherwise be one the move needs.
  story_.order({{"lose", 0}});
  story_.moveAccount();
  if (playsFreely) story_.order({{"veteran"}, {"close", 1}});
}

/// The other one was made from a copy of this one, so both are the same to the server.
void Troubles::playOnAnotherPhone() {
  if (!UserDataWrapper::isInitialized() || !player().isCompletedTutorial()) return;
  const auto packet = std::make_shared<Packet>();
  packet->type = Words::GENERAL_GET_PRESENT_BULK;
  note_("another phone takes the presents");
  story_.order({{"close", 1}});
  try {
    // Asks the server directly under this phone's id, past the game, which learns nothing of it
    // until it next compares or loads its record.
    story_.server.ask(DataStorage::getUiid(), packet);
  } catch (const std::exception&) {
    // There are none.
  }
}

/// Right after it has played a request, or before it gets one.
void Troubles::killServer() {
  const bool hasPlayed = chance_.oneIn(2);
  note_(hasPlayed ? "the server ends before it answers" : "the server ends");
  // The order makes the difference. With a lost answer the server still plays the request that
  // `act_` causes and stops afterwards; otherwise it is gone before the request is sent.
  hasPlayed ? story_.loseAnswers(1) : story_.stopServer();
  act_();
  if (hasPlayed) story_.stopServer();
  // The game has to cope without a server for this while before `start` brings it back.
  story_.run(chance_.between(0, 20));
  note_("the server is back");
  story_.server.start();
}

/// A hotel's, which wants a login of its own.
void Troubles::joinForeignNetwork() {
  note_("a foreign network answers");
  for (const char* words : {"handleComplete failed", "downloadGameSetting callback failed",
                            "validation error", "generateUiid failed", "loadErrorOccurred"}) {
    // Announced here and not in the constructor, since these belong to a network that answers with
    // a page instead of data.
    story_.announce(words);
  }
  // A page that isn't empty stands in for the answers until `end` clears it.
  story_.http.foreignPage = "<!DOCTYPE html><html><body>Welcome! Please log in.</body></html>";
  areRefusalsForeign = true;
  lasts_ = true;
}

// ---- the phone -------------------------------------------------------------------------------

void Troubles::resizeWindow() {
  struct Size {
    int32_t width, height;
  };
  // Upright and wide, from small to large, with some extreme shapes. The type is spelled out
  // because bare braces don't tell the template what they hold.
  const Size size = chance_.anyOf<Size>(
      {{640, 1136}, {640, 960}, {768, 1024}, {1136, 500}, {400, 1136}, {320, 480}, {1600, 900}});
  note_("the window is " + toText(size.width) + " x " + toText(size.height));
  story_.resize(size.width, size.height);
}

void Troubles::failPhone() {
  using enum phone::Trouble;
  const phone::Trouble trouble = chance_.anyOf({NO_ADS, ADS_FAIL, REFUSE, NO_CAMERA, NO_RECORDING});
  // Switches the trouble off three times out of four, so that few are on at once. `end` doesn't
  // reach these; one that is on stays until it is drawn again with `on` false.
  const bool on = chance_.oneIn(4);
  note_("the phone's trouble " + toText(static_cast<int32_t>(trouble)) + ": " + toText(on));
  onPhone::device().setTrouble(trouble, on);
}

/// At whatever place he is.
void Troubles::advertise() {
  // Nothing is opened over something that already covers the game, nor before there is a player.
  if (!UserDataWrapper::isInitialized() || onPhone::isCovered()) return;
  switch (chance_.anyOf({0, 1, 2, 3})) {
    case 0:
      note_("an offerwall opens");
      return OfferwallAdvertisingManager::showOfferwallAds();
    case 1:
      note_("another banner");
      return BannerAdvertisingManager::ratesChanged();
    // Stands for both 2 and 3, so an interstitial has two of the four entries.
    default:
      note_("an interstitial opens");
      // None comes within ten minutes of the last one.
      story_.passTime(minutes(11));
      return InterstitialAdvertisingManager::showInterstitialAds();
  }
}

void Troubles::resizeDuringFilm() {
  const auto& films = orEmpty(GameSetting::getRule().promotionVideoIdAndRatio);
  if (!UserDataWrapper::isInitialized() || onPhone::isCovered() || films.empty()) return;
  note_("a film begins");
  MovieDialog::show(chance_.anyOf(films).at(0), {});
  for (int32_t times = chance_.anyOf({1, 2}); times > 0; --times) {
    // A pause of up to three seconds lets the resize fall at different moments of the film's
    // opening, and a second one may follow the first.
    story_.run(chance_.between(0, 3));
    resizeWindow();
  }
}

/// The window stays open, and nobody touches it.
void Troubles::leaveAlone() {
  const double seconds = chance_.anyOf({minutes(5), hours(1), hours(8)});
  note_("leave the window alone for " + toText(seconds) + " s");
  constexpr int32_t FRAMES = 300;
  // Time passes in 300 slices, not in one leap: five minutes go by in steps of 1 s, eight hours in
  // steps of 96 s. So the open window lives through the wait.
  for (int32_t frame = 0; frame < FRAMES; ++frame) story_.passTime(seconds / FRAMES);
}

void Troubles::leaveForMonths() {
  const double seconds = chance_.anyOf({days(30), days(31), days(62), days(366)});
  note_("away for " + toText(seconds) + " s");
  const bool staysOpen = chance_.oneIn(2);
  // Either the program sleeps in the background and finds the time gone on its return, or it is
  // closed and starts anew, perhaps with a damaged file or a full disk through `restart`.
  staysOpen ? story_.loseFocus() : story_.quit();
  story_.passTime(seconds);
  staysOpen ? story_.regainFocus() : restart();
}

/// That of a day, and maybe of a round of events, a month or a year as well.
void Troubles::waitForMidnight() {
  const int64_t now = story_.clock.unixMillis();
  // In milliseconds, like `now`.
  const int64_t round = int64_t{TimeZoneUtil::DAY} * 7000;
  const runtime::CalendarTime date = runtime::localTime(now);
  const int64_t midnight = chance_.anyOf({
      runtime::fromLocalTime({.year = date.year, .month = date.month, .day = date.day + 1}),
      now + round - (now - TimeZoneUtil::OFFSET_MILLIS) % round,
      runtime::fromLocalTime({.year = date.year, .month = date.month + 1, .day = 1}),
      runtime::fromLocalTime({.year = date.year + 1, .month = 1, .day = 1}),
  });
  const double seconds = static_cast<double>(midnight - now) / 1000 - chance_.between(0, 5);
  note_("a few seconds to midnight in " + toText(seconds) + " s");
  // Close to midnight the random lead can exceed what is left: 2 s to go less 4 s gives -2, and
  // then no time passes.
  if (seconds > 0) story_.passTime(seconds);
}

/// Seconds to weeks from the server's, which is right.
void Troubles::setClock() {
  // Counted from the server's time, not from the last setting, so offsets don't add up. Negative
  // values put the phone behind, and the zeros set it right again.
  const double ahead =
      chance_.anyOf({0.0, 0.0, 2.0, -2.0, 90.0, hours(1), -hours(9), days(1), days(40), -days(40)});
  note_("the phone's clock is " + toText(ahead) + " s ahead");
  story_.setPhoneClock(ahead);
}

void Troubles::leapDuringRequest() {
  note_("a leap in time follows at once");
  // Keeps the answers to what `act_` asks for on their way while the time leaps. The delay stays
  // afterwards, until `slowAnswers` or `end` changes it.
  story_.http.delay = 1.5;
  act_();
  chance_.oneIn(2) ? setClock() : story_.passTime(chance_.anyOf({60.0, hours(1), days(31)}));
}

void Troubles::travel() {
  const char* zone = chance_.anyOf({"Asia/Tokyo", "America/Los_Angeles", "Pacific/Kiritimati",
                                    "Europe/London", "Asia/Kolkata", "Australia/Lord_Howe"});
  note_(std::string("he travels to ") + zone);
  setenv("TZ", zone, 1);
  // Makes the C library read `TZ` again. The zone holds for the whole process until the next
  // journey; the list has places far from the date line's middle, and some with offsets of half an
  // hour.
  tzset();
}

/// Or nothing can be written at all.
void Troubles::fillDisk() {
  // -1 stands for a disk that can't be written to; the others are the largest size a file may
  // reach.
  const int32_t bytes = chance_.anyOf({-1, 0, 100, 1000, 5000, 30'000});
  note_(bytes < 0 ? "the disk is read-only" : "no file grows beyond " + toText(bytes) + " bytes");
  if (bytes < 0) {
    // A damaged file can neither go nor be replaced then: the game goes on without what it shows.
    story_.announce("undecodable picture");
    story_.announce("The skeleton");
  }
  bytes < 0 ? story_.lockDisk() : story_.fillDisk(bytes);
  lasts_ = true;
}

void Troubles::restart() {
  // A file is damaged in one start of three, and the disk fills up in one of six of the others,
  // which is one in nine overall. Both come before `launch`, so the program meets them as it
  // starts.
  if (chance_.oneIn(3)) {
    damageFile();
  } else if (chance_.oneIn(6)) {
    fillDisk();
  }
  story_.launch();
}

void Troubles::damageFile() {
  const runtime::Folder phone(story_.folder() + "/phone");
  // Whatever is in the cache may be hit, but of the storage only files with this piece in their
  // names.
  std::vector<std::string> files = phone.listAll("cache");
  for (const std::string& file : phone.listAll("storage")) {
    if (file.find("yolkmote_storage") != std::string::npos) files.push_back(file);
  }
  if (files.empty()) return;
  const std::string file = chance_.anyOf(files);
  note_("damage " + file);
  // Drawn from the shared chance, so the same seed damages the same places.
  std::mt19937 places(chance_.between(0, UINT32_MAX));
  // A disk still full or locked from an earlier trouble would not take the damaged copy.
  story_.freeDisk();
  phone.write(file, damaged(*phone.read(file), places));
}
