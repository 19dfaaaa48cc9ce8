#include "data/compati/Record.h"

#include <charconv>
#include <set>

#include "data/compati/RecordBody.h"

namespace yolkmote {

namespace {
/// Deeper than any message; keeps a malformed one from using up the stack.
constexpr int32_t MAX_DEPTH = 256;
/// Many times what the largest message holds. Without a limit a short file could claim gigabytes:
/// nulls pack to nothing, and each may stand for a large element.
constexpr size_t MAX_ELEMENTS = 1'000'000;
}  // namespace

size_t RecordReader::count(size_t leastSize) {
  const int16_t count = i16();
  expect(count, leastSize);
  elements_ += static_cast<size_t>(count);
  if (elements_ > MAX_ELEMENTS) throw runtime::DataError("there are too many values");
  return static_cast<size_t>(count);
}

RecordReader::Nesting::Nesting(RecordReader& reader) : reader_(reader) {
  if (reader.depth_ == MAX_DEPTH) throw runtime::DataError("values are nested too deeply");
  ++reader.depth_;
}

const runtime::ClassInfo& Record::classOf() const {
  return CompatibleDataIO::recordClass(classId()).info;
}

std::string_view wire::takeName(std::string_view& names) {
  const std::string_view name = names.substr(0, names.find(','));
  names.remove_prefix(std::min(name.size() + std::string_view(", ").size(), names.size()));
  return name;
}

void wire::setAt(std::string_view place, const std::function<void()>& set) {
  try {
    set();
  } catch (const runtime::ValueError& error) {
    throw runtime::ValueError(std::string(place) + ": " + error.what());
  }
}

int32_t wire::keyFromText(const std::string& text) {
  int32_t key = 0;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, key);
  if (error != std::errc() || stop != end) throw runtime::ValueError("the key is no number");
  return key;
}

void wire::refuseStranger(std::string_view names, const Value::Map& document) {
  std::set<std::string_view> known;
  while (!names.empty()) known.insert(takeName(names));
  for (const auto& [name, value] : document) {
    if (!known.contains(name)) throw runtime::ValueError("there is no field \"" + name + "\"");
  }
  throw std::logic_error("every name is known");
}

}  // namespace yolkmote
