#pragma once

#include <string_view>

namespace yolkmote {
class RecordReader;
}

/// What those need who take the fields of RECORD_FIELDS apart.
namespace yolkmote::wire {

template <class T, template <class...> class Kind>
constexpr bool isA = false;
template <class... Args, template <class...> class Kind>
constexpr bool isA<Kind<Args...>, Kind> = true;

/// Takes the first name off a list of names that are separated by commas.
std::string_view takeName(std::string_view& names);

/// Calls `visit(name, field)` for each field.
template <class T, class Visit>
void forEachField(T& record, Visit visit) {
  std::string_view names = T::fieldNames();
  record.fields([&](auto&... fields) { (visit(takeName(names), fields), ...); });
}

/// Reads what fields of such a shape have left, and forgets it.
void passOver(RecordReader& in, std::string_view shape);

}  // namespace yolkmote::wire
