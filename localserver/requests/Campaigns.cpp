// The campaigns with partners.

#include "data/compati/OwnedData.h"
#include "localserver/Topic.h"
#include "localserver/rules/Items.h"
#include "platform/runtime/Clock.h"

namespace yolkmote::server {

namespace {

struct Campaign {
  int32_t id, rank;
  const char* codeHead;
};
constexpr Campaign CAMPAIGNS[] = {{1, 3, "CAFE-"}, {2, 8, "RAIL-"}};

Ptr<LinkageData> unlock(Call& call, const Campaign& campaign) {
  recordOf(call.data().linkageMap, campaign.id).code =
      campaign.codeHead + std::to_string(100'000 + runtime::toInt(runtime::random() * 900'000));
  return call.data().linkageMap[campaign.id];
}

void unlockEarned(Call& call) {
  Value::List unlocked;
  for (const Campaign& campaign : CAMPAIGNS) {
    if (call.data().rank >= campaign.rank && !call.data().linkageMap.contains(campaign.id))
      unlocked.push_back(unlock(call, campaign));
  }
  if (!unlocked.empty()) call.tell(Words::RESPONSE_EXTRA_LINKAGE, Value(unlocked));
}

Value noteAnnounced(Call& call) {
  const auto record = valueAt(call.data().linkageMap, call.number());
  require(record, "the campaign is locked");
  record->notified = true;
  return nullptr;
}

void announceAll(Call& call) {
  for (const Campaign& campaign : CAMPAIGNS) unlock(call, campaign)->notified = true;
}

}  // namespace

void campaignsTopic(Topic& topic) {
  topic.answer(Words::HOME_LINKAGE_NOTIFY, noteAnnounced);
  topic.after(Words::GENERAL_ENTER_HOME, unlockEarned);
  topic.veteran(announceAll);
  topic.order("quietCampaigns", announceAll);
  topic.order("lockCampaigns", [](Call& call) { call.data().linkageMap.clear(); });
}

}  // namespace yolkmote::server
