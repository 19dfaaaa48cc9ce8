// Rewards for watched films: their list begins anew each day.
#include "data/compati/PromotionDefs.h"
#include "data/compati/Results.h"
#include "localserver/MasterData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

int32_t secsToNewFilms(Call& call) {
  UserData& data = call.data();
  keepWithin(data.videoAdRewardUpdateTimeSecs, DAY);
  if (data.videoAdRewardUpdateTimeSecs <= now()) data.numAcquiredVideoAdReward = 0;
  return std::max(data.videoAdRewardUpdateTimeSecs - now(), 0);
}

void tellFilms(Call& call) {
  const int32_t rest = secsToNewFilms(call);
  call.tellText(Words::RESPONSE_EXTRA_VIDEO_AD_REWARD,
                std::to_string(call.data().numAcquiredVideoAdReward) + "," + std::to_string(rest));
}

Value rewardFilm(Call& call) {
  require(hasFinishedTutorial(call), "no films yet");
  UserData& data = call.data();
  if (secsToNewFilms(call) == 0) data.videoAdRewardUpdateTimeSecs = endOfDay();
  // While this one ran, newer master data may have come with fewer.
  const auto& items = orEmpty(call.world.masterData.issued().videoAdReward->items);
  require(data.numAcquiredVideoAdReward < std::ssize(items), "no reward is left");
  const auto reward = grantOrPost(call, *items[data.numAcquiredVideoAdReward++],
                                  call.inHisLanguage("server.present.film"));
  return Value::List{Value::List{reward->item}, Value::List{reward->param},
                     Value::List{data.numAcquiredVideoAdReward, secsToNewFilms(call)}};
}

}  // namespace

void filmsTopic(Topic& topic) {
  topic.answer(Words::HOME_VIDEO_AD_REWARD, rewardFilm);
  topic.after(Words::HOME_GET_INFO, tellFilms);
  topic.after(Words::GENERAL_EXTRA, tellFilms);
}

}  // namespace yolkmote::server
