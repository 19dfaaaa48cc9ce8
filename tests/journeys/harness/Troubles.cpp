#include "journeys/harness/Troubles.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/InterstitialAdvertisingManager.h"
#include "common/ads/OfferwallAdvertisingManager.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/harness/OnPhone.h"
#include "platform/runtime/Files.h"
#include "support/Damage.h"

using namespace yolkmote;
using runtime::toText;
using Words = TuvServletConstants;

namespace {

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
                                    "GameSetting#setup failed"};
/// An invalid request is one that was played before the session got lost, or asks for what is gone.
constexpr int32_t REFUSALS[] = {Words::RESPONSE_SESSION_CLOSED, Words::RESPONSE_MAINTENANCE,
                                Words::RESPONSE_CONGESTION, Words::RESPONSE_INVALID_REQUEST};

}  // namespace

struct Troubles::Trouble {
  int32_t weight;  ///< how much likelier than others
  void (Troubles::*come)();
};

const Troubles::Trouble Troubles::ALL[] = {
    {20, &Troubles::slowAnswers},  {15, &Troubles::loseAnswers},      {10, &Troubles::loseSession},
    {4, &Troubles::closeServer},   {8, &Troubles::publishMasterData}, {2, &Troubles::moveAccount},
    {15, &Troubles::resizeWindow}, {6, &Troubles::failPhone},         {8, &Troubles::advertise},
    {6, &Troubles::leaveAlone},    {6, &Troubles::setClock},
};

Troubles::Troubles(Playthrough& story, Chance& chance, std::function<void(const std::string&)> note)
    : story_(story), chance_(chance), note_(std::move(note)) {
  for (const char* words : WARNINGS) story.announce(words);
  for (const int32_t code : REFUSALS) story.announce("error response: " + toText(code) + ",");
}

void Troubles::come() {
  (this->*chance_.anyOf(ALL).come)();
}

void Troubles::pass() {
  if (!packages.empty() && chance_.oneIn(15)) publishMasterData();
  if (!isServerClosed_ || !chance_.oneIn(15)) return;
  note_("the server opens again");
  end();
}

void Troubles::end() {
  isServerClosed_ = false;
  story_.http.delay = 0;
  story_.order({{"lose", 0}, {"maintenance", 0}});
}

// ---- the server ------------------------------------------------------------------------------

void Troubles::slowAnswers() {
  story_.http.delay = chance_.anyOf({0.0, 0.0, 0.3, 1.5});
  note_("answers take " + toText(story_.http.delay) + " s");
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
  isServerClosed_ = true;
}

void Troubles::publishMasterData() {
  const std::string package = packages.empty() ? "build/package" : chance_.anyOf(packages);
  note_("the master data of " + package);
  story_.order({{"publish", package}});
}

/// To another phone. Whoever plays freely has a game of the same size here afterwards.
void Troubles::moveAccount() {
  if (!UserDataWrapper::isInitialized() || isServerClosed_) return;
  note_("the account moves to another phone");
  const bool playsFreely = player().isCompletedTutorial();
  story_.order({{"lose", 0}});
  story_.moveAccount();
  if (playsFreely) story_.order({{"veteran"}, {"close", 1}});
}

// ---- the phone -------------------------------------------------------------------------------

void Troubles::resizeWindow() {
  struct Size {
    int32_t width, height;
  };
  const Size size = chance_.anyOf<Size>(
      {{640, 1136}, {640, 960}, {768, 1024}, {1136, 500}, {400, 1136}, {320, 480}, {1600, 900}});
  note_("the window is " + toText(size.width) + " x " + toText(size.height));
  story_.resize(size.width, size.height);
}

void Troubles::failPhone() {
  using enum phone::Trouble;
  const phone::Trouble trouble = chance_.anyOf({NO_ADS, ADS_FAIL, REFUSE, NO_CAMERA, NO_RECORDING});
  const bool on = chance_.oneIn(4);
  note_("the phone's trouble " + toText(static_cast<int32_t>(trouble)) + ": " + toText(on));
  onPhone::device().setTrouble(trouble, on);
}

/// At whatever place he is.
void Troubles::advertise() {
  if (!UserDataWrapper::isInitialized() || onPhone::isCovered()) return;
  switch (chance_.anyOf({0, 1, 2, 3})) {
    case 0:
      note_("an offerwall opens");
      return OfferwallAdvertisingManager::showOfferwallAds();
    case 1:
      note_("another banner");
      return BannerAdvertisingManager::ratesChanged();
    default:
      note_("an interstitial opens");
      // None comes within ten minutes of the last one.
      story_.passTime(minutes(11));
      return InterstitialAdvertisingManager::showInterstitialAds();
  }
}

/// The window stays open, and nobody touches it.
void Troubles::leaveAlone() {
  const double seconds = chance_.anyOf({minutes(5), hours(1), hours(8)});
  note_("leave the window alone for " + toText(seconds) + " s");
  constexpr int32_t FRAMES = 300;
  for (int32_t frame = 0; frame < FRAMES; ++frame) story_.passTime(seconds / FRAMES);
}

/// Ahead, and next time back to where it was.
void Troubles::setClock() {
  const double ahead =
      clockIsAhead_ != 0 ? 0 : chance_.anyOf({hours(1), days(1), days(40), -hours(2)});
  note_("the clock is " + toText(ahead) + " s ahead");
  const double change = ahead - std::exchange(clockIsAhead_, ahead);
  story_.clock.setUnixMillis(story_.clock.unixMillis() + static_cast<int64_t>(change * 1000));
}

void Troubles::restart() {
  if (chance_.oneIn(3)) damageFile();
  story_.launch();
}

void Troubles::damageFile() {
  const runtime::Folder phone(story_.folder() + "/phone");
  std::vector<std::string> files = phone.listAll("cache");
  for (const std::string& file : phone.listAll("storage")) {
    if (file.find("yolkmote_storage") != std::string::npos) files.push_back(file);
  }
  if (files.empty()) return;
  const std::string file = chance_.anyOf(files);
  note_("damage " + file);
  std::mt19937 places(chance_.between(0, UINT32_MAX));
  phone.write(file, damaged(*phone.read(file), places));
}
