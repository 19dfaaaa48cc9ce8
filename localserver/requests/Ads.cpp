// Which networks show advertisements, and what they pay.
#include <cstdio>

#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Items.h"

namespace yolkmote::server {

namespace {

/// Companies and their rates, as "Nend:33,Tallowfin:100". An order of each extra's name sets it;
/// until then no banner and no interstitial comes.
struct AdRates {
  std::string banners, interstitials;
  std::string videos = "Maio:20,Tapjoy:25,Nend:33,IronSource:50,Chartboost:100";
  std::string priorityVideos = "Tapjoy";
  std::string offerwallDisabled = "0";
  KEPT(AdRates, banners, interstitials, videos, priorityVideos, offerwallDisabled)
};

template <std::string AdRates::*text>
void set(World& world, const std::string& value) {
  world.kept<AdRates>().*text = value;
}

void tellUnlessEmpty(Call& call, const char* key, const std::string& text) {
  if (!text.empty()) call.tellText(key, text);
}

void tellBanners(Call& call) {
  tellUnlessEmpty(call, Words::RESPONSE_EXTRA_RATE_BANNER_ADS, call.world.kept<AdRates>().banners);
}

void tellAll(Call& call) {
  const AdRates& rates = call.world.kept<AdRates>();
  tellBanners(call);
  tellUnlessEmpty(call, Words::RESPONSE_EXTRA_RATE_INTER_ADS, rates.interstitials);
  tellUnlessEmpty(call, Words::RESPONSE_EXTRA_RATE_VIDEO_ADS, rates.videos);
  tellUnlessEmpty(call, Words::RESPONSE_EXTRA_PRIORITY_VIDEO_ADS, rates.priorityVideos);
  call.tellText(Words::RESPONSE_EXTRA_OFFERWALL, rates.offerwallDisabled);
}

Value bannersBeforeLogin(World& world, const Form&) {
  const std::string& banners = world.kept<AdRates>().banners;
  return banners.empty() ? Value() : banners;
}

/// One free metal for each point.
Value offerwallReward(Call& call) {
  require(call.number() > 0, "no points");
  return Value::List{grantWhatFits(call, ItemParam::KIND_FREE_METAL, call.number())};
}

Value print(const char* what, const std::string& text) {
  std::printf("ads: %s %s\n", what, text.c_str());
  return nullptr;
}

Value print(const char* what, Call& call) {
  return print(what, std::to_string(call.number()));
}

}  // namespace

void adsTopic(Topic& topic) {
  topic.order("bannerads", set<&AdRates::banners>);
  topic.order("interstitialads", set<&AdRates::interstitials>);
  topic.order("videoads", set<&AdRates::videos>);
  topic.order("priorityvideoads", set<&AdRates::priorityVideos>);
  topic.order("offerwall", set<&AdRates::offerwallDisabled>);

  topic.direct("b", bannersBeforeLogin);
  topic.after(Topic::LOGIN, tellAll);
  topic.after(Words::GENERAL_ENTER_HOME, tellBanners);
  topic.answer(Words::GENERAL_GET_VIDEO_RATE,
               [](Call& call) -> Value { return call.world.kept<AdRates>().videos; });
  topic.answer(Words::GENERAL_GET_OFFERWALL_REWARD, offerwallReward);

  topic.answer(Words::GENERAL_STARTED_VIDEO, [](Call& call) { return print("video of", call); });
  topic.answer(Words::GENERAL_TOUCH_BANNER,
               [](Call& call) { return print("banner pressed", call); });
  topic.answer(Words::GENERAL_TOUCH_IINTERSTITIAL,
               [](Call& call) { return print("interstitial pressed", call); });
  topic.readExtra(Words::SEND_EXTRA_SHOW_TFBANNER,
                  [](Call&, const std::string& count) { print("house banner chosen", count); });
  topic.readExtra(Words::SEND_EXTRA_SHOW_TFBANNER_IDS,
                  [](Call&, const std::string& count) { print("banner shown", count); });
  topic.readExtra(Words::SEND_EXTRA_SHOW_TFINTERSTITIAL,
                  [](Call&, const std::string& count) { print("interstitial shown", count); });
}

}  // namespace yolkmote::server
