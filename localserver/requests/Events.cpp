// The running events, as the game is told them.
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/ProgressData.h"
#include "localserver/Topic.h"
#include "localserver/World.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Missions.h"
#include "localserver/rules/Progress.h"
#include "platform/runtime/Text.h"

namespace yolkmote::server {

namespace {

constexpr const char* MISSIONS = "type#10!scene#mission!";

/// What the last list depended on.
struct ToldEvents {
  std::vector<int32_t> state;
  KEPT(ToldEvents, state)
};

Ptr<EventData> event(Call& call, int32_t id) {
  const auto event = std::make_shared<EventData>();
  event->id = id;
  event->endRestTimeSecs = endOfRound() - now();
  event->endTallyRestTimeSecs = eventCounts(call, id) ? event->endRestTimeSecs : 0;
  return event;
}

Ptr<EventData> announced(Call& call, int32_t id) {
  const auto made = event(call, id);
  made->noticeTextKey = "event.notice." + runtime::toText(id);
  return made;
}

/// The talk about event missions leaves only the event button alive, and waits in the missions.
bool leadsToMissions(Call& call) {
  return noticeState(call, NoticeFlagData::NOTICE_MISSION_EVENT_INFO) == NoticeFlagData::FLAG_SET;
}

Ptr<EventData> festival(Call& call) {
  const auto made = announced(call, FESTIVAL);
  made->title = call.inHisLanguage("server.event.festival");
  made->message = call.inHisLanguage("server.event.festival.message");
  made->background = "bg-festival";
  made->buttonImage = "&event-festival";
  made->noticeIconRsrc = 1;
  made->url = leadsToMissions(call) ? MISSIONS : "type#11!scene#ranking!";
  made->yolkmoteIds.emplace();
  for (const auto& [id, note] : call.master.recipeNoteMap) {
    if (note->eventId != FESTIVAL) continue;
    for (const auto* ids :
         {&note->defaults, &note->appends, &note->happeningIds, &note->failureIds}) {
      std::ranges::copy(orEmpty(*ids), std::back_inserter(*made->yolkmoteIds));
    }
  }
  return made;
}

/// All there is to do in it is a mission.
Ptr<EventData> fair(Call& call) {
  const auto made = announced(call, FAIR);
  made->title = call.inHisLanguage("server.event.fair");
  made->message = call.inHisLanguage("server.event.fair.message");
  made->url = MISSIONS;
  return made;
}

Ptr<EventData> ranking(Call& call) {
  const auto made = event(call, rankingEventOf(thisRound()));
  made->rankingId = rankingOf(thisRound());
  made->attendable = canAttendRanking(call);
  return made;
}

void tellEvents(Call& call) {
  if (!hasFinishedTutorial(call)) return;
  const std::vector<int32_t> state = {thisRound(), call.world.kept<Season>().state,
                                      canAttendRanking(call), leadsToMissions(call),
                                      hasEventMissions(call)};
  if (std::exchange(call.sinceLogin<ToldEvents>().state, state) == state) return;
  Value::List events;
  if (eventRuns(call, FESTIVAL)) events = {festival(call)};
  if (eventRuns(call, rankingEventOf(thisRound()))) events.push_back(ranking(call));
  if (hasEventMissions(call)) events.insert(events.begin() + 1, fair(call));
  call.tell(Words::RESPONSE_EXTRA_EVENT, events);
}

void orderSeason(World& world, const std::string& text) {
  static const TextMap<Season::State> STATES = {
      {"normal", Season::NORMAL}, {"closed", Season::TALLY_CLOSED}, {"none", Season::NOTHING_RUNS}};
  world.kept<Season>().state = STATES.at(text);
}

}  // namespace

void eventsTopic(Topic& topic) {
  topic.afterEach(tellEvents);
  topic.order("event", orderSeason);
}

}  // namespace yolkmote::server
