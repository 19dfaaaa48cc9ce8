#include "platform/runtime/Value.h"

#include <cmath>

#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Text.h"

namespace runtime {

namespace {
const Value NOTHING;

constexpr const char* KIND_NAMES[] = {"null",  "bool", "int",      "number",  "text",
                                      "bytes", "list", "text map", "int map", "object"};
}  // namespace

Value::Value(Ptr<const Bytes> bytes) {
  if (bytes) data_ = std::move(bytes);
}

void Value::mismatch(const char* wanted) const {
  throw ValueError(std::string("expected ") + wanted + ", found " + KIND_NAMES[data_.index()]);
}

bool Value::asBool() const {
  if (const auto* truth = std::get_if<bool>(&data_)) return *truth;
  mismatch("bool");
}

int32_t Value::asInt() const {
  if (const auto* number = std::get_if<int32_t>(&data_)) return *number;
  if (const auto* number = std::get_if<double>(&data_)) {
    if (runtime::toInt(*number) == *number) return runtime::toInt(*number);
  }
  mismatch("int");
}

double Value::asNumber() const {
  if (const auto* number = std::get_if<int32_t>(&data_)) return *number;
  if (const auto* number = std::get_if<double>(&data_)) return *number;
  mismatch("number");
}

const std::string& Value::asText() const {
  if (const auto* text = std::get_if<std::string>(&data_)) return *text;
  mismatch("text");
}

const Ptr<const Bytes>& Value::asSharedBytes() const {
  if (const auto* bytes = std::get_if<Ptr<const Bytes>>(&data_)) return *bytes;
  mismatch("bytes");
}

const Bytes& Value::asBytes() const {
  return *asSharedBytes();
}

const Value::List& Value::asList() const {
  if (const auto* list = std::get_if<Ptr<const List>>(&data_)) return **list;
  mismatch("list");
}

const Value::Map& Value::asMap() const {
  if (const auto* map = std::get_if<Ptr<const Map>>(&data_)) return **map;
  mismatch("text map");
}

const Value::IntMap& Value::asIntMap() const {
  if (const auto* map = std::get_if<Ptr<const IntMap>>(&data_)) return **map;
  mismatch("int map");
}

const Value& Value::operator[](std::string_view key) const {
  if (isNull()) return NOTHING;
  const auto entry = asMap().find(key);
  return entry == asMap().end() ? NOTHING : entry->second;
}

const Value& Value::at(int32_t index) const {
  if (isNull()) return NOTHING;
  if (isIntMap()) {
    const auto entry = asIntMap().find(index);
    return entry == asIntMap().end() ? NOTHING : entry->second;
  }
  const List& list = asList();
  return index >= 0 && static_cast<size_t>(index) < list.size() ? list[index] : NOTHING;
}

bool Value::has(std::string_view key) const {
  return isMap() && asMap().count(key) != 0;
}

int32_t Value::size() const {
  if (isList()) return static_cast<int32_t>(asList().size());
  if (isMap()) return static_cast<int32_t>(asMap().size());
  if (isIntMap()) return static_cast<int32_t>(asIntMap().size());
  return 0;
}

int32_t Value::toInt(int32_t otherwise) const {
  const double number = toNumber(otherwise);
  return runtime::toInt(number);
}

double Value::toNumber(double otherwise) const {
  if (isNumber()) return asNumber();
  if (isBool()) return asBool();
  if (!isText()) return otherwise;
  const double number = runtime::toNumber(asText());
  return std::isnan(number) ? otherwise : number;
}

bool Value::toBool(bool otherwise) const {
  if (isNull()) return otherwise;
  if (isBool()) return asBool();
  if (isNumber()) return asNumber() != 0 && !std::isnan(asNumber());
  if (isText()) return !asText().empty();
  return true;
}

std::string Value::toText(std::string_view otherwise) const {
  return isNull() ? std::string(otherwise) : print();
}

std::string Value::print() const {
  if (isNull()) return "null";
  if (isBool()) return runtime::toText(asBool());
  if (isNumber()) return runtime::toText(asNumber());
  if (isText()) return asText();
  if (isBytes()) return "[" + runtime::toText(static_cast<int64_t>(asBytes().size())) + " bytes]";
  if (isList()) {
    std::string text;
    for (const Value& element : asList()) {
      if (&element != &asList().front()) text += ",";
      text += element.print();
    }
    return text;
  }
  if (const auto object = maybe<Object>()) return "[object " + object->classOf().name() + "]";
  return "[object Object]";
}

bool operator==(const Value& a, const Value& b) {
  if (a.isNumber() && b.isNumber()) return a.asNumber() == b.asNumber();
  if (a.data_.index() != b.data_.index()) return false;
  if (a.isBytes()) return a.asBytes() == b.asBytes();
  if (a.isList()) return a.asList() == b.asList();
  if (a.isMap()) return a.asMap() == b.asMap();
  if (a.isIntMap()) return a.asIntMap() == b.asIntMap();
  return a.data_ == b.data_;
}

}  // namespace runtime
