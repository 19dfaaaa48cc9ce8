#include "localserver/rules/Portrait.h"

#include "data/compati/Constants.h"
#include "localserver/rules/Calendar.h"

namespace yolkmote::server {

namespace {

struct LogEntry {
  int32_t number = 0;  ///< counts up from 1
  int32_t giver = 0, creature = 0, time = 0;
  KEPT(LogEntry, number, giver, creature, time)
};

struct PresentLog {
  std::vector<LogEntry> entries;
  KEPT(PresentLog, entries)
};

struct SentLogs {
  IdMap<int32_t> lastNumbers;  ///< by the owner's public id
  KEPT(SentLogs, lastNumbers)
};

Ptr<PresentLogData> describe(const LogEntry& entry, Call& giver) {
  const auto log = std::make_shared<PresentLogData>();
  introduce(giver, *log);
  log->itemId = entry.creature;
  log->itemNum = 1;
  log->time = entry.time;
  return log;
}

}  // namespace

std::optional<Bytes> shownPicture(Call& call) {
  const auto& pictures = call.kept<NetworkPictures>().byNetwork;
  const auto shown = pictures.find(call.data().snsInterlockType);
  return shown == pictures.end() ? std::nullopt : std::optional(shown->second);
}

Ptr<UserProfileData> profileOf(Call& call) {
  const UserData& data = call.data();
  const auto profile = std::make_shared<UserProfileData>();
  introduce(call, *profile);
  profile->gender = data.gender;
  profile->area = data.area;
  profile->comment = data.comment;
  profile->lastActiveSec = call.player.lastActive;
  return profile;
}

void logPresent(Call& receiver, Call& giver, int32_t creatureId) {
  auto& entries = receiver.kept<PresentLog>().entries;
  const int32_t number = entries.empty() ? 1 : entries.back().number + 1;
  entries.push_back({number, giver.data().encodedUid, creatureId, now()});
  if (entries.size() > YolkmoteConstants::MAX_LOGS) entries.erase(entries.begin());
}

std::vector<Ptr<PresentLogData>> takeUnsentLog(Call& reader, Call& owner, size_t atMost) {
  const auto& entries = owner.kept<PresentLog>().entries;
  int32_t& lastSent = reader.sinceLogin<SentLogs>().lastNumbers[owner.data().encodedUid];
  std::vector<Ptr<PresentLogData>> unsent;
  for (size_t i = entries.size() - std::min(atMost, entries.size()); i < entries.size(); ++i) {
    if (entries[i].number <= lastSent) continue;
    lastSent = entries[i].number;
    if (Call* giver = owner.other(entries[i].giver)) unsent.push_back(describe(entries[i], *giver));
  }
  return unsent;
}

}  // namespace yolkmote::server
