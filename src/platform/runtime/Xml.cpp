/*
 * Has pugixml parse the bytes and turns a failure into a DataError that names the line.
 */
#include "platform/runtime/Xml.h"

#include <algorithm>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Text.h"

namespace runtime {

XmlDocument::XmlDocument(const Bytes& text) {
  const pugi::xml_parse_result result = document_.load_buffer(text.data(), text.size());
  if (result) return;
  const auto place = text.begin() + std::clamp<ptrdiff_t>(result.offset, 0, std::ssize(text));
  const auto line = static_cast<int64_t>(std::count(text.begin(), place, '\n')) + 1;
  throw DataError("no XML at line " + toText(line) + ": " + result.description());
}

}  // namespace runtime
