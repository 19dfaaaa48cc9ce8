#include "data/compati/Record.h"

#include "data/compati/CompatibleDataIO.h"

namespace yolkmote {

namespace {
/// Deeper than any message; keeps a malformed one from using up the stack.
constexpr int32_t MAX_DEPTH = 256;
}  // namespace

size_t RecordReader::count(size_t leastSize) {
  const int16_t count = i16();
  expect(count, leastSize);
  return static_cast<size_t>(count);
}

RecordReader::Nesting::Nesting(RecordReader& reader) : reader_(reader) {
  if (reader.depth_ == MAX_DEPTH) throw runtime::DataError("values are nested too deeply");
  ++reader.depth_;
}

const runtime::ClassInfo& Record::classOf() const {
  return CompatibleDataIO::recordClass(classId()).info;
}

}  // namespace yolkmote
