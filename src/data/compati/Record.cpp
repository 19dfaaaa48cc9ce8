#include "data/compati/Record.h"

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Fields.h"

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

const std::string* RecordReader::shapeOf(int32_t tag) const {
  const int32_t place = tag - CompatibleDataIO::ID_SHORT - 1;
  return shapes_ && place >= 0 && place < std::ssize(*shapes_) ? &(*shapes_)[place] : nullptr;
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

}  // namespace yolkmote
