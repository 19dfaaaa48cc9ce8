#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// The events that run. They outlast a new login of the same player and are replaced only by the
/// server's next list. Where several events could answer, the one with the lowest id does.
class EventPart {
 public:
  using Event = Ptr<EventData>;
  using EventMap = IdMap<Event>;

  void update(const std::vector<Event>& events);
  /// Counts the events down to now and drops those that have ended.
  void advanceTime();

  /// `isTally`: the event still counts; without it, it still runs. Always true for ids below 1.
  bool inTerm(int32_t id, bool isTally) const;
  int32_t getRestTimeSecs(int32_t id) const;
  const std::optional<EventMap>& getEventMap() const { return events_; }  ///< null at the start

  std::string getBackgroundName() const;   ///< empty: the normal one
  std::string getButtonImageName() const;  ///< likewise
  int32_t getEventDecorationId() const;    ///< 0: none
  /// `index` is 0 for the music by day and 1 for that by night.
  std::string getEventBGM(int32_t index) const;
  static Ptr<SystemMailData> getEventMailData(const EventData& event);  ///< null without a text
  Ptr<SystemMailData> getSystemMailData() const;
  bool existsYolkmoteId(int32_t yolkmoteId) const;

  // Ranking events. `checkAttendable` leaves out those that the player can't take part in.
  std::vector<int32_t> getRankingIds(bool isTally = true, bool checkAttendable = true) const;
  std::vector<int32_t> getRankingEventIds(bool isTally = true, bool checkAttendable = true) const;
  Event getEventDataByRankingId(int32_t rankingId) const;
  std::string getRankingPointText(bool checkAttendable = true) const;
  std::string getRankingPointRewardText() const;
  std::string getRankingPointGetText() const;

 private:
  const EventMap& events() const;
  Event find(int32_t id) const;  ///< null when it doesn't run
  /// Null when no event fits.
  template <class Fits>
  Event first(Fits fits) const;
  std::vector<Event> rankingEvents(bool isTally, bool checkAttendable) const;
  std::string rankingText(const std::string& key, bool checkAttendable) const;

  std::optional<EventMap> events_;
  int32_t updateTimeSecs_ = 0;
};

}  // namespace yolkmote
