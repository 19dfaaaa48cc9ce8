#pragma once

#include "data/compati/RecordClasses.h"
#include "ui/kit/Lists.h"

namespace yolkmote {

/// The missions of one kind, as rows that a column filters and orders.
class MissionList {
 public:
  enum Type { TYPE_DAILY_MISSION, TYPE_NORMAL_MISSION, TYPE_EVENT_MISSION };
  enum Column { SORT_NUMBER, SORT_UNACHIEVE, SORT_ACHIEVE };

  void setup(Screen& screen, std::string_view path);
  /// Takes the player's missions of that kind as they are now; updateList() shows them.
  void collect(Type type);
  /// By number; the same column again turns the order.
  void updateList(Column column);
  void updateCountdowns();

  size_t total() const { return missions_.size(); }
  size_t achieved() const;

 private:
  struct Entry {
    int32_t number, id;
    Ptr<MissionData> record;  ///< null: the player has not come to it yet

    bool isAchieved() const;
  };

  void bind(Row& row, const Entry& entry) const;
  void writeCountdown(Row& row, const Entry& entry) const;

  Type type_ = TYPE_NORMAL_MISSION;
  std::vector<Entry> missions_;  ///< ascending
  std::optional<Column> column_;
  bool descending_ = false;
  Rows<Entry> rows_;
};

}  // namespace yolkmote
