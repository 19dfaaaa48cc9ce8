/*
 * Holds one moment in milliseconds and a set of wheels, each tied to one field of its calendar
 * form. The moment is what lasts; the wheels are made anew whenever the mode or the value is set.
 */
#pragma once

#include "platform/runtime/Clock.h"
#include "platform/tolvane/controls/LayoutGroup.h"
#include "platform/tolvane/controls/SpinnerList.h"

namespace tolvane {

/// Wheels for a date or a time of day, in the machine's time zone. Sends Event::CHANGE.
class DateTimeSpinner : public LayoutGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  static constexpr const char* DATE = "date";
  static constexpr const char* TIME = "time";

  DateTimeSpinner();

  const std::string& editingMode() const { return editingMode_; }
  void setEditingMode(const std::string& mode);
  int64_t value() const { return value_; }  ///< milliseconds since 1970
  void setValue(int64_t unixMillis);

 private:
  void rebuild();
  void addWheel(int32_t first, int32_t count, int32_t runtime::CalendarTime::*field);
  void turn();

  struct Wheel {
    Ptr<SpinnerList> list;
    // Number in the top row; the field equals this plus the selected index.
    int32_t first;
    int32_t runtime::CalendarTime::*field;
  };
  std::vector<Wheel> wheels_;
  std::string editingMode_ = DATE;
  int64_t value_;
  // While true, turn() ignores changes from the wheels.
  bool building_ = false;
};

}  // namespace tolvane
