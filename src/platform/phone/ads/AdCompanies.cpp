/*
 * Describes advertising companies as data: the kinds of advertisement each one offers, which of
 * them load by themselves, and the events told at each stage. adCompanyOf finds a description by
 * extension id, and AdNetwork makes a slot for each product in it and reports a stage's events in
 * the order listed here. A stage without events passes in silence, so the game then has to ask
 * whether an advertisement is ready.
 */
#include "platform/phone/ads/AdCompanies.h"

#include <map>

namespace phone {

namespace {

using enum AdKind;

// JSON that is reported as it stands, as the level of an event.
const char* const NO_FILL = R"({"error_code":606,"error_description":"No ads to show"})";

AdCompany ironSource() {
  // Films and the offerwall use one event for both outcomes of loading, told apart by "true" and
  // "false". A film seen to its end tells the reward before it is closed, while a skipped one
  // tells only the closing. Since points that are told are taken off at once, no events for
  // spending are named.
  return {.key = "IronSource",
          .products = {{.kind = BANNER,
                        .loaded = {{"onBannerAdLoaded"}},
                        .loadFailed = {{"onBannerAdLoadFailed", NO_FILL}}},
                       {.kind = INTERSTITIAL,
                        .loaded = {{"onInterstitialAdReady"}},
                        .loadFailed = {{"onInterstitialAdLoadFailed", NO_FILL}},
                        .opened = {{"onInterstitialAdOpened"}},
                        .closed = {{"onInterstitialAdClosed"}}},
                       {.kind = FILM,
                        .loadsItself = true,
                        .loaded = {{"onRewardedVideoAvailabilityChanged", "true"}},
                        .loadFailed = {{"onRewardedVideoAvailabilityChanged", "false"}},
                        .opened = {{"onRewardedVideoAdOpened"}},
                        .closed = {{"onRewardedVideoAdClosed"}},
                        .ended = {{"onRewardedVideoAdRewarded"}, {"onRewardedVideoAdEnded"}},
                        .skipped = {{"onRewardedVideoAdClosed"}},
                        .showFailed = {{"onRewardedVideoAdShowFailed", NO_FILL}}},
                       {.kind = OFFERWALL,
                        .loadsItself = true,
                        .loaded = {{"onOfferwallAvailable", "true"}},
                        .loadFailed = {{"onOfferwallAvailable", "false"}},
                        .opened = {{"onOfferwallOpened"}},
                        .closed = {{"onOfferwallClosed"}}}},
          .showsBannerOnLoad = true,
          .tellsPointsOnce = true,
          .pointsTold = "onOfferwallAdCredited",
          .pointsFailed = "onGetOfferwallCreditsFailed"};
}

AdCompany tapjoy() {
  // Films and the offerwall share these codes, so only the placement tells them apart. Neither
  // loads itself, so the game must load again after each show. Without skipped events a film can't
  // be skipped, and without ended events only its closing is told.
  const auto content = [](AdKind kind) {
    return AdProduct{.kind = kind,
                     .loaded = {{"onRequestSuccess"}, {"onContentReady"}},
                     .loadFailed = {{"onRequestFailure"}},
                     .opened = {{"onContentShow"}},
                     .closed = {{"onContentDismiss"}}};
  };
  return {.key = "Tapjoy",
          .products = {content(FILM), content(OFFERWALL)},
          .connected = {{"onConnectSuccess"}},
          .connectFailed = {{"onConnectFail"}},
          .pointsTold = "GET_CURRENCY_BALANCE_SUCCESS",
          .pointsFailed = "GET_CURRENCY_BALANCE_FAILURE",
          .spent = "SPEND_CURRENCY_SUCCESS",
          .spendFailed = "SPEND_CURRENCY_FAILURE"};
}

AdCompany nend() {
  // The interstitial has no events at all: the game learns of it only through isReady and the
  // answer of show. Closing and skipping a film look alike, so videoAdVideoComplete is the sign
  // that it was seen to the end.
  return {.key = "Nend",
          .products = {{.kind = BANNER,
                        .loaded = {{"bannerAdComplete"}},
                        .loadFailed = {{"bannerAdError", "204"}}},
                       {.kind = INTERSTITIAL, .loadsItself = true},
                       {.kind = FILM,
                        .loaded = {{"videoAdComplete"}},
                        .loadFailed = {{"videoAdError", "204"}},
                        .closed = {{"videoAdClose"}},
                        .ended = {{"videoAdVideoComplete"}},
                        .skipped = {{"videoAdClose"}}}}};
}

AdCompany five() {
  // The banner loads at the start but stays hidden until it is shown, as showsBannerOnLoad is off.
  return {.key = "Five",
          .products = {{.kind = BANNER,
                        .loadsItself = true,
                        .loaded = {{"onFiveAdLoad"}},
                        .loadFailed = {{"onFiveAdError", "2"}}}}};
}

AdCompany maio() {
  // There is no event at the end of the film itself. onFinishedAd comes when the film is left, and
  // its level says whether it was skipped; onClosedAd follows in both cases.
  return {.key = "Maio",
          .products = {{.kind = FILM,
                        .loadsItself = true,
                        .loaded = {{"onChangedCanShow", "true"}},
                        .loadFailed = {{"onFailed", "AD_STOCK_OUT"}},
                        .opened = {{"onStartedAd"}},
                        .closed = {{"onFinishedAd", R"({"skipped":false})"}, {"onClosedAd"}},
                        .skipped = {{"onFinishedAd", R"({"skipped":true})"}, {"onClosedAd"}},
                        .showFailed = {{"onFailed", "VIDEO"}}}}};
}

AdCompany chartboost() {
  // Shared by closing and skipping, so only didCompleteRewardedVideo before them tells that the
  // film was seen.
  const AdEvents gone = {{"didDismissRewardedVideo"}, {"didCloseRewardedVideo"}};
  const AdEvents failed = {{"didFailToLoadRewardedVideo", "NO_AD_FOUND"}};
  // A successful load is silent, while a failed load and a failed show tell the same event.
  return {.key = "Chartboost",
          .products = {{.kind = FILM,
                        .loadsItself = true,
                        .loadFailed = failed,
                        .opened = {{"didDisplayRewardedVideo"}},
                        .closed = gone,
                        .ended = {{"didCompleteRewardedVideo"}},
                        .skipped = gone,
                        .showFailed = failed}}};
}

AdCompany imobileOnIos() {
  // A banner reports only its failure. The interstitial tells whether it can be displayed and when
  // it was removed, but not its opening.
  return {.key = "Imobile",
          .products = {{.kind = BANNER, .loadFailed = {{"error_log_event", "no banner"}}},
                       {.kind = INTERSTITIAL,
                        .loadsItself = true,
                        .loaded = {{"displayable_interstitial_event"}},
                        .loadFailed = {{"not_displayable_interstitial_event"}},
                        .closed = {{"removed_interstitial_event"}}}}};
}

AdCompany imobileOnAndroid() {
  // Here the code of the banner's event is the outcome itself, and the level names the kind. The
  // interstitial loads in silence.
  return {.key = "Imobile",
          .products = {
              {.kind = BANNER, .loaded = {{"true", "banner"}}, .loadFailed = {{"false", "banner"}}},
              {.kind = INTERSTITIAL, .loadsItself = true, .closed = {{"closed", "inline"}}}}};
}

}  // namespace

const AdCompany* adCompanyOf(const std::string& extensionId) {
  // Built on the first call and kept until the program ends, so the pointer handed out stays good
  // while networks use it. Both i-mobile entries carry the key "Imobile" and differ in their
  // events.
  static const std::map<std::string, AdCompany> COMPANIES = {
      {"IronSourceExtension", ironSource()},
      {"TapjoyExtension", tapjoy()},
      {"NendExtension", nend()},
      {"FiveExtension", five()},
      {"MaioExtension", maio()},
      {"ChartboostExtension", chartboost()},
      {"com.tallowfin.IMobileNativeExtension", imobileOnIos()},
      {"yolkmote.ane.yolkmoteExtension", imobileOnAndroid()}};
  const auto found = COMPANIES.find(extensionId);
  return found == COMPANIES.end() ? nullptr : &found->second;
}

}  // namespace phone
