/*
 * Simulates an advertising company's library as its AdCompany describes it. Each product has a
 * slot: load fills it after a delay, show uses up what was loaded and opens a view, and close
 * disposes of the view, tells the events and reloads what loads itself. Banners go another way and
 * appear when they are both wanted and loaded. Troubles are looked up at each step, so switching
 * one affects a network that is already running. Imobile puts other function names on the same
 * steps.
 */
#include "platform/phone/ads/AdNetwork.h"

#include "platform/phone/Screen.h"
#include "platform/phone/ads/AdViews.h"
#include "platform/runtime/Json.h"

namespace phone {

using enum AdKind;

namespace {

// How long a connection and each load take before their outcome is told.
constexpr uint32_t LOAD_MILLIS = 1000;
constexpr double PLACED_BANNER_SHAPE = 70.0 / 320;  ///< height by width

/// A function without an answer.
template <class Work>
auto doing(Work work) {
  // Lets work that returns nothing stand in the function table. The work may take the arguments or
  // leave them out.
  return [work](const Value::List& arguments) {
    runtime::callWith(work, arguments);
    return Value();
  };
}

}  // namespace

AdNetwork::AdNetwork(std::shared_ptr<SimulatedDevice> device, const AdCompany& company,
                     Platform platform)
    : SimulatedContext(std::move(device)),
      company_(company),
      isAndroid_(platform == Platform::ANDROID) {
  // The slots must exist before the functions can be called, as delayed loads and the actions of
  // views hold references to them.
  for (const AdProduct& product : company.products) slots_.emplace(product.kind, Slot{product});
  // isReady answers a bool, but show answers 0 for success and 1 for failure.
  functions_ = {
      {"start", doing([this](const Arguments& given) { start(given.at(0).asText()); })},
      {"load", doing([this](const Arguments& given) {
         Slot& slot = slotNamed(given.at(0));
         // A load without a placement clears the one given before.
         slot.placement = given.size() > 1 ? given[1].toText() : "";
         // Marked as wanted before loading, so the banner appears by itself when the load
         // succeeds.
         if (slot.product.kind == BANNER && company_.showsBannerOnLoad) setBannerWanted(true);
         load(slot);
       })},
      {"isReady", [this](auto& given) { return isReady(slotNamed(given.at(0))); }},
      {"show", [this](auto& given) { return show(slotNamed(given.at(0))) ? 0 : 1; }},
      {"placeBanner", doing([this](const Arguments& given) { bannerPlace_ = given; })},
      {"hideBanner", doing([this] { setBannerWanted(false); })},
      {"getPoints", doing([this] { tellPoints(); })},
      {"spendPoints", doing([this](const Arguments& given) { spendPoints(given.at(0).asInt()); })},
      {"configure", nothing},
      {"complete", nothing},
  };
}

AdNetwork::~AdNetwork() {
  for (auto& [kind, slot] : slots_) {
    // The screen has the view too. Left open, it would keep actions that call into a network that
    // is gone.
    if (slot.view) slot.view->dispose();
  }
}

// The name must be one of these four; KINDS.at throws std::out_of_range for another.
AdNetwork::Slot& AdNetwork::slotNamed(const Value& kind) {
  static const std::map<std::string, AdKind> KINDS = {{"banner", BANNER},
                                                      {"interstitial", INTERSTITIAL},
                                                      {"rewardedvideo", FILM},
                                                      {"offerwall", OFFERWALL}};
  return slot(KINDS.at(kind.asText()));
}

void AdNetwork::tell(const AdEvents& events, const std::string& placement) {
  for (const AdEvent& event : events)
    report(event.code, event.level.empty() ? placement : event.level);
}

// ---- loading -------------------------------------------------------------------------------

void AdNetwork::start(const std::string& key) {
  // An empty key doesn't use up the start, because isStarted_ is set only when the first test
  // fails. Later calls with a key change nothing.
  if (key.empty() || std::exchange(isStarted_, true)) return;
  after(LOAD_MILLIS, [this] {
    tell(device_->has(Trouble::NO_ADS) ? company_.connectFailed : company_.connected);
  });
  // These loads don't wait for the connection's outcome: both delays run from here.
  for (auto& [kind, slot] : slots_) {
    if (slot.product.loadsItself) load(slot);
  }
}

void AdNetwork::load(Slot& slot) {
  slot.isAskedFor = true;
  // A second load joins the one under way, and just one outcome is told. It carries the placement
  // given last, since the slot is read only when the delay is over.
  if (std::exchange(slot.isLoading, true)) return;
  after(LOAD_MILLIS, [this, &slot] {
    slot.isLoading = false;
    // Decided at the end of the delay, so trouble set meanwhile still makes the load fail. A
    // failed reload also discards what was loaded before.
    slot.isLoaded = !device_->has(Trouble::NO_ADS);
    // Comes before the event, so that the banner is already up, or gone, when the event is told.
    if (slot.product.kind == BANNER) updateBanner();
    tell(slot.isLoaded ? slot.product.loaded : slot.product.loadFailed, slot.placement);
  });
}

bool AdNetwork::isReady(Slot& slot) {
  if (device_->has(Trouble::NO_ADS)) return false;
  // What loads itself tries again after a failure, once it is wanted.
  if (!slot.isLoaded && slot.isAskedFor && slot.product.loadsItself && !slot.view) load(slot);
  // A load begun just above doesn't change this answer; the game has to ask again after the delay.
  return slot.isLoaded;
}

// ---- showing -------------------------------------------------------------------------------

void AdNetwork::setBannerWanted(bool wanted) {
  isBannerWanted_ = wanted;
  updateBanner();
}

void AdNetwork::updateBanner() {
  Slot& banner = slot(BANNER);
  const bool isShown = isBannerWanted_ && banner.isLoaded;
  // Nothing to do when the screen already agrees, so this may be called after any change. Hiding a
  // banner keeps it loaded, and it can return without another load.
  if (isShown == (banner.view != nullptr)) return;
  if (!isShown) return std::exchange(banner.view, nullptr)->dispose();
  Screen& screen = device_->screen();
  // The place holds x, y and width in pixels. At 0.5 points per pixel a width of 640 becomes 320
  // points, and the shape makes that 70 high.
  const auto point = [&](size_t i) { return bannerPlace_.at(i).asInt() * screen.pointsPerPixel(); };
  banner.view = bannerPlace_.empty()
                    ? adViews::banner(company_.key)
                    : adViews::banner(company_.key, {point(0), point(1), point(2),
                                                     point(2) * PLACED_BANNER_SHAPE});
  screen.open(banner.view);
}

bool AdNetwork::show(Slot& slot) {
  const AdKind kind = slot.product.kind;
  if (kind == BANNER) {
    setBannerWanted(true);
    // False doesn't end the matter: the banner is wanted now and appears once a load succeeds.
    return slot.isLoaded;
  }
  if (kind == FILM) return showFilm(slot);
  if (slot.view || !isReady(slot)) return false;
  const auto leave = [this, &slot] { close(slot, slot.product.closed); };
  // Points go straight to the device's memory without an event; the game finds them when it calls
  // getPoints.
  const auto earn = [this] { device_->addPoints(company_.key, adViews::TASK_POINTS); };
  open(slot, kind == OFFERWALL ? adViews::offerwall(company_.key, earn, leave)
                               : adViews::interstitial(company_.key, isAndroid_, leave));
  return true;
}

bool AdNetwork::showFilm(Slot& film) {
  const AdProduct& product = film.product;
  // ADS_FAIL is tested here and not in isReady, so a film can be ready and still fail. A film that
  // is already open counts as a failed show too.
  if (film.view || !isReady(film) || device_->has(Trouble::ADS_FAIL)) {
    tell(product.showFailed, film.placement);
    return false;
  }
  // Reaching the end only tells the events and leaves the view open; the film is closed by an
  // action of its own.
  adViews::FilmActions actions{.ended = [this, &film] { tell(film.product.ended, film.placement); },
                               .close = [this, &film] { close(film, film.product.closed); }};
  if (!product.skipped.empty()) actions.skip = [this, &film] { close(film, film.product.skipped); };
  open(film, adViews::film(company_.key, isAndroid_, actions));
  return true;
}

void AdNetwork::open(Slot& slot, Ptr<View> view) {
  // An advertisement is used up when it opens, not when it closes, so another show needs another
  // load.
  slot.isLoaded = false;
  slot.view = std::move(view);
  device_->screen().open(slot.view);
  tell(slot.product.opened, slot.placement);
}

void AdNetwork::close(Slot& slot, const AdEvents& events) {
  // The player and the program may both close a view. The second call ends here, so the events are
  // told once.
  if (!slot.view) return;
  std::exchange(slot.view, nullptr)->dispose();
  tell(events, slot.placement);
  if (slot.product.loadsItself) load(slot);
}

// ---- points --------------------------------------------------------------------------------

void AdNetwork::tellPoints() {
  const bool spends = company_.tellsPointsOnce;
  // Telling points that vanish is also spending them, so ADS_FAIL applies to it. For other
  // companies only NO_ADS makes the query fail.
  if (device_->has(Trouble::NO_ADS) || (spends && device_->has(Trouble::ADS_FAIL))) {
    return report(company_.pointsFailed,
                  runtime::toJson(Value::Map{{"error_code", 520}, {"error_description", "Busy"}}));
  }
  const int32_t points = device_->points(company_.key);
  // With 30 points, the first query tells 30 and the next 0. A failed query has returned above and
  // takes nothing.
  if (spends) device_->addPoints(company_.key, -points);
  report(company_.pointsTold, runtime::toJson(Value::Map{{"credits", points}}));
}

void AdNetwork::spendPoints(int32_t points) {
  // Spending the exact balance works: of 30 points 30 can be spent, while 31 fails and leaves all
  // 30.
  const bool fails = device_->has(Trouble::NO_ADS) || device_->has(Trouble::ADS_FAIL) ||
                     points > device_->points(company_.key);
  if (!fails) device_->addPoints(company_.key, -points);
  report(fails ? company_.spendFailed : company_.spent);
}

// ---- i-mobile ------------------------------------------------------------------------------

namespace {

/// Reached through the maker's own extensions, whose functions have names of their own. Its
/// interstitial is closed by the program.
class Imobile : public AdNetwork {
 public:
  Imobile(std::shared_ptr<SimulatedDevice> device, const AdCompany& company, Platform platform)
      : AdNetwork(std::move(device), company, platform) {
    // Replaces the table that AdNetwork's constructor filled. With it goes "start", so the
    // interstitial first loads when the game prepares it, and reloads itself after each closing.
    platform == Platform::ANDROID ? nameForAndroid() : nameForIos();
  }

 private:
  void nameForIos() {
    // displayBanner only loads, and visibleBanner decides whether the banner is seen. The
    // interstitial gets no back action, so removeInterstitial is what closes it and tells the
    // event.
    functions_ = {
        {"displayBanner", doing([this] { load(slot(BANNER)); })},
        {"visibleBanner",
         doing([this](const Arguments& given) { setBannerWanted(given.at(0).asBool()); })},
        {"setupInterstitial", doing([this] { load(card()); })},
        {"displayInterstitial", [this](auto&) { return display(nullptr); }},
        {"removeInterstitial", doing([this] { close(card(), card().product.closed); })},
    };
  }

  void nameForAndroid() {
    const auto loading = [this](AdKind kind) {
      // True says that the load was asked for, not that it succeeded.
      return [this, kind](const Arguments&) {
        load(slot(kind));
        return true;
      };
    };
    // The back key closes the interstitial and tells "closed", while RemoveImobileInline closes it
    // without an event.
    functions_ = {
        {"DisplayImobileBanner", loading(BANNER)},
        {"VisibleDisplayImobile",
         doing([this](const Arguments& given) { setBannerWanted(given.at(0).asBool()); })},
        {"PrePareImobileInterstitial", loading(INTERSTITIAL)},
        {"DisplayImobileInterstitial",
         [this](auto&) { return display([this] { close(card(), card().product.closed); }); }},
        {"VisibleDisplayImobileInline", doing([this](const Arguments& given) {
           // Hiding keeps the view in its slot, so display answers false until the interstitial is
           // removed.
           if (card().view) card().view->setVisible(given.at(0).asBool());
         })},
        {"RemoveImobileInline", doing([this] { close(card(), {}); })},
    };
  }

  Slot& card() { return slot(INTERSTITIAL); }

  bool display(adViews::Action onBack) {
    if (card().view || !isReady(card())) return false;
    open(card(), adViews::bareInterstitial(company_.key));
    card().view->onBack = std::move(onBack);
    return true;
  }
};

}  // namespace

std::unique_ptr<NativeContext> openAdNetwork(const std::string& extensionId, Platform platform,
                                             const std::shared_ptr<SimulatedDevice>& device) {
  const AdCompany* company = adCompanyOf(extensionId);
  if (!company) return nullptr;
  if (company->key != "Imobile") return std::make_unique<AdNetwork>(device, *company, platform);
  const bool isForAndroid = extensionId == "yolkmote.ane.yolkmoteExtension";
  // The two ids share one company key, so the id decides: either one opened on the other platform
  // gives null.
  if (isForAndroid != (platform == Platform::ANDROID)) return nullptr;
  return std::make_unique<Imobile>(device, *company, platform);
}

}  // namespace phone
