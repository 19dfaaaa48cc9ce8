/*
 * Hashes, searches and prints data. The hashes build 31 * hash + next item in unsigned arithmetic,
 * where overflow wraps by definition, and become signed only at the end. dumpObject() walks a
 * value recursively, with getInstanceId() for the heading lines and isDynamic() deciding where to
 * go deeper.
 */
#include "util/ObjectUtil.h"

#include <sstream>

#include "platform/runtime/Device.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

namespace {

constexpr size_t WHOLE_FILE_LIMIT = 50 * 1024;

/// Four bytes, big-endian; zeros beyond the end.
uint32_t wordAt(const runtime::Bytes& bytes, size_t offset) {
  uint32_t word = 0;
  for (size_t i = offset; i < offset + 4; ++i) word = word << 8 | (i < bytes.size() ? bytes[i] : 0);
  return word;
}

}  // namespace

int32_t ObjectUtil::hashValueExt(const runtime::Bytes& bytes) {
  // The two ways can give different hashes for the same bytes, so the limit is part of the result:
  // 51200 bytes are still hashed whole, 51201 are sampled.
  if (bytes.size() > WHOLE_FILE_LIMIT) return samplingHash(bytes, 4000);
  uint32_t hash = 0;
  for (size_t offset = 0; offset < bytes.size(); offset += 4)
    hash = 31 * hash + wordAt(bytes, offset);
  return static_cast<int32_t>(hash);
}

int32_t ObjectUtil::samplingHash(const runtime::Bytes& bytes, int32_t samples) {
  const size_t length = bytes.size();
  uint32_t hash = 0;
  if (length >= 4) {
    size_t count = std::min<size_t>(std::max(samples, 0), length / 4);
    if (count < 1) count = 2;
    // Rounded down to whole words, which keeps the samples inside the data. 60000 bytes with 4000
    // samples give 60000 / 3999 = 15, so a step of 12 and 3999 words, the last at offset 47976.
    const size_t step = count > 1 ? length / (count - 1) / 4 * 4 : 0;
    for (size_t i = 0; i + 1 < count; ++i) hash = 31 * hash + wordAt(bytes, i * step);
  }
  // The last four bytes count singly on top of the samples; shorter data has only this loop.
  for (size_t i = length < 4 ? 0 : length - 4; i < length; ++i) hash = 31 * hash + bytes[i];
  return static_cast<int32_t>(hash);
}

int32_t ObjectUtil::hashCode(const std::string& text) {
  uint32_t hash = 0;
  for (const char16_t unit : runtime::toUtf16(text)) hash = 31 * hash + unit;
  return static_cast<int32_t>(hash);
}

int32_t ObjectUtil::binarySearch(const std::vector<int32_t>& list, int32_t key) {
  const auto found = std::lower_bound(list.begin(), list.end(), key);
  const auto index = static_cast<int32_t>(found - list.begin());
  // In {2, 5, 9}, 5 gives 1 and 6 gives -(2 + 1) = -3. The extra one keeps a miss at the front,
  // -1, apart from a hit at 0.
  return found != list.end() && *found == key ? index : -(index + 1);
}

std::string ObjectUtil::concatString(const runtime::Value& values) {
  std::string text;
  const auto add = [&](const runtime::Value& value) { text += "{" + value.print() + "},"; };
  if (values.isList()) std::for_each(values.asList().begin(), values.asList().end(), add);
  if (values.isMap()) {
    for (const auto& [key, value] : values.asMap()) add(value);
  }
  return text;
}

std::string ObjectUtil::getInstanceId(const runtime::Value& value) {
  if (value.isNull()) return "";
  if (value.isText()) return "String:" + value.asText();
  const auto object = value.maybe<runtime::Object>();
  if (!object) return "Unknown";
  std::ostringstream id;
  id << "@" << std::hex << reinterpret_cast<uintptr_t>(object.get());
  return id.str();
}

void ObjectUtil::dumpObject(const runtime::Value& value, const std::string& indent) {
  using runtime::device::debugPrint;
  debugPrint(indent + "dump:" + getInstanceId(value));
  int32_t index = 0;
  const auto dump = [&](const std::string& key, const runtime::Value& element) {
    debugPrint(indent + runtime::toText(index++) + ":" + key + " " + element.print());
    if (isDynamic(element)) dumpObject(element, indent + "\t");
  };
  if (value.isMap()) {
    for (const auto& [key, element] : value.asMap()) dump(key, element);
  } else if (value.isList()) {
    // The key is made before dump() counts index up, so both numbers on the line agree.
    for (const auto& element : value.asList()) dump(runtime::toText(index), element);
  }
}

}  // namespace yolkmote
