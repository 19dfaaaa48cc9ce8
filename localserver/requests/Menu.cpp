// What the home menu leads to: options, promotion codes and campaigns.
#include "data/compati/Constants.h"
#include "data/compati/OwnedData.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Mails.h"
#include "platform/runtime/Clock.h"

namespace yolkmote::server {

namespace {

Value setPushPermit(Call& call) {
  return call.data().pushFlags = call.number() & YolkmoteConstants::PUSH_PERMIT_ALL;
}

// ---- promotion codes -----------------------------------------------------------------------

enum Verdict { ACCEPTED = 0, UNKNOWN = -1, USED = -2, TOO_MANY_TRIES = -3, OWNED = -4 };
constexpr int32_t GUESSES = 5;

const TextMap<std::vector<ItemParam>>& promotionCodes() {
  static const TextMap<std::vector<ItemParam>> codes = {
      {"SUNNYSIDE", {money(1000), metal(10)}},
      {"NEWLOOK", {{ItemParam::KIND_AVATAR, 4, 1}}},
      {"HELLO", {}}};
  return codes;
}

struct CodeTries {
  std::set<std::string> used;
  int32_t wrong = 0;  ///< since the last pause
  int32_t pausedUntil = 0;
  KEPT(CodeTries, used, wrong, pausedUntil)
};

/// [verdict, new presents]
Value useCode(Call& call) {
  CodeTries& tries = call.kept<CodeTries>();
  const auto answer = [](int32_t verdict, size_t presents = 0) {
    return Value::List{verdict, static_cast<int32_t>(presents)};
  };
  if (now() < tries.pausedUntil) return answer(TOO_MANY_TRIES);
  const auto code = promotionCodes().find(call.text());
  if (code == promotionCodes().end()) {
    tries.wrong = (tries.wrong + 1) % GUESSES;
    if (tries.wrong == 0) tries.pausedUntil = now() + MINUTE;
    return answer(UNKNOWN);
  }
  const auto& [word, rewards] = *code;
  if (tries.used.contains(word)) return answer(USED);
  // What is counted can wait in the box until there is room.
  const auto isOwned = [&](const ItemParam& item) {
    return !item.hasNumber() && !hasRoom(call, item);
  };
  if (std::ranges::any_of(rewards, isOwned)) return answer(OWNED);
  tries.used.insert(word);
  for (const ItemParam& item : rewards)
    postPresent(call, item, call.inHisLanguage("あいことばのごほうび", "For the secret word"));
  return answer(ACCEPTED, rewards.size());
}

// ---- campaigns -----------------------------------------------------------------------------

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
  const auto record = find(call.data().linkageMap, call.number());
  require(record, "the campaign is locked");
  record->notified = true;
  return nullptr;
}

void announceAll(Call& call) {
  for (const Campaign& campaign : CAMPAIGNS) unlock(call, campaign)->notified = true;
}

}  // namespace

void menuTopic(Topic& topic) {
  topic.answer(Words::GENERAL_PUSH_PERMIT, setPushPermit);
  topic.answer(Words::HOME_USE_CODE, useCode);
  topic.answer(Words::HOME_LINKAGE_NOTIFY, noteAnnounced);
  topic.after(Words::GENERAL_ENTER_HOME, unlockEarned);
  topic.veteran(announceAll);
  topic.order("quietCampaigns", announceAll);
  topic.order("lockCampaigns", [](Call& call) { call.data().linkageMap.clear(); });
  topic.order("menu",
              [](Call& call) { call.tellText(Words::RESPONSE_EXTRA_MENU_ITEMS, call.text()); });
}

}  // namespace yolkmote::server
