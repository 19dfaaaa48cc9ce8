// The creature's daydreams: each pays once its time has come.
#include "data/compati/YolkmoteDefs.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

struct Delusions {
  std::vector<int32_t> readyAt;
  KEPT(Delusions, readyAt)
};

/// They begin when there are none.
Value delusionRests(Call& call) {
  auto& readyAt = call.kept<Delusions>().readyAt;
  if (!call.master.delusion || !hasFeature(call, FeatureDef::TYPE_DELUSION)) return Value::List{};
  const auto& all = orEmpty(call.master.delusion->param);
  if (readyAt.empty()) readyAt.assign(all.size(), INT32_MAX);
  Value::List rests;
  for (size_t i = 0; i < std::min(readyAt.size(), all.size()); ++i) {
    keepWithin(readyAt[i], all[i]->pastMinutes * MINUTE);
    rests.push_back(readyAt[i] - now());
  }
  return rests;
}

Value claimDelusions(Call& call) {
  auto& readyAt = call.kept<Delusions>().readyAt;
  Value::List money;
  for (const int32_t ready : readyAt) {
    if (ready >= now()) continue;
    money.push_back(grantWhatFits(call, ItemParam::KIND_MONEY,
                                  draw("delusion", 20, 60) * std::max(call.data().rank, 1)));
  }
  if (!money.empty()) readyAt.clear();
  return Value::List{money, delusionRests(call)};
}

}  // namespace

void daydreamsTopic(Topic& topic) {
  topic.answer(Words::HOME_DELUSION, claimDelusions);
  topic.fill(Words::HOME_GET_INFO, 2, delusionRests);
}

}  // namespace yolkmote::server
