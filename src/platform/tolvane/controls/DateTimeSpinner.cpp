/*
 * Shows a time as a row of number wheels and writes turned wheels back into it. rebuild() makes
 * the wheels from value_, and turn() reads them all into value_ when one changes. A new month or
 * year leads back to rebuild(), since the day wheel may need another length.
 */
#include "platform/tolvane/controls/DateTimeSpinner.h"

#include "platform/tolvane/layout/HorizontalLayout.h"

namespace tolvane {

const runtime::ClassInfo& DateTimeSpinner::classInfo() {
  using C = DateTimeSpinner;
  static const runtime::ClassInfo info =
      runtime::Describe<DateTimeSpinner>("tolvane.controls.DateTimeSpinner",
                                         LayoutGroup::classInfo())
          .property("editingMode", &C::editingMode, &C::setEditingMode);
  return info;
}

using runtime::CalendarTime;

namespace {
// For February 2024 this asks for day 0 of March and gets 29. Noon keeps clear of clock changes
// around midnight.
int32_t daysIn(int32_t year, int32_t month) {
  // The zeroth day of the next month is the last of this one.
  return runtime::localTime(
             runtime::fromLocalTime({.year = year, .month = month + 1, .day = 0, .hours = 12}))
      .day;
}
}  // namespace

DateTimeSpinner::DateTimeSpinner() : value_(runtime::unixMillis()) {
  setLayout(std::make_shared<HorizontalLayout>());
  rebuild();
}

void DateTimeSpinner::setEditingMode(const std::string& mode) {
  editingMode_ = mode;
  rebuild();
}

void DateTimeSpinner::setValue(int64_t unixMillis) {
  value_ = unixMillis;
  rebuild();
}

void DateTimeSpinner::rebuild() {
  // Until all wheels stand, turn() must not read a partial set into value_.
  building_ = true;
  for (const Wheel& wheel : std::exchange(wheels_, {})) wheel.list->dispose();
  if (editingMode_ == TIME) {
    addWheel(0, 24, &CalendarTime::hours);
    addWheel(0, 60, &CalendarTime::minutes);
  } else {
    constexpr int32_t FIRST_YEAR = 1900, YEARS = 200;
    const CalendarTime now = runtime::localTime(value_);
    addWheel(FIRST_YEAR, YEARS, &CalendarTime::year);
    addWheel(1, 12, &CalendarTime::month);
    addWheel(1, daysIn(now.year, now.month), &CalendarTime::day);
  }
  building_ = false;
}

void DateTimeSpinner::addWheel(int32_t first, int32_t count, int32_t CalendarTime::*field) {
  constexpr double WIDTH = 80, HEIGHT = 200;
  Value::List numbers;
  for (int32_t i = 0; i < count; ++i) numbers.push_back(first + i);
  const auto list = addChild(std::make_shared<SpinnerList>());
  list->setWidth(WIDTH);
  list->setHeight(HEIGHT);
  list->setDataProvider(std::make_shared<ListCollection>(std::move(numbers)));
  // Rows count from zero: the year 2024 on a wheel from 1900 is row 124.
  list->setSelectedIndex(runtime::localTime(value_).*field - first);
  list->addEventListener(Event::CHANGE, [this] { turn(); });
  wheels_.push_back({list, first, field});
}

void DateTimeSpinner::turn() {
  if (building_) return;
  // Starting from the present value keeps the fields that have no wheel, such as the date in TIME
  // mode.
  CalendarTime time = runtime::localTime(value_);
  const int32_t month = time.month, year = time.year;
  for (const Wheel& wheel : wheels_) time.*wheel.field = wheel.first + wheel.list->selectedIndex();
  // Turning from 31 January to February 2023 gives the 28th; day 31 would run over into March.
  time.day = std::min(time.day, daysIn(time.year, time.month));
  // Must be stored before rebuild(), which sets the new wheels from it.
  value_ = runtime::fromLocalTime(time);
  // Another month may have other days.
  if (time.month != month || time.year != year) rebuild();
  dispatchEventWith(Event::CHANGE);
}

}  // namespace tolvane
