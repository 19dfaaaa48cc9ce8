/*
 * Turns a Value into AMF 3 bytes and back: a marker byte names the kind, and the content follows.
 * write() recurses and spells everything out, without references. Reading uses one Reader for each
 * outermost value, whose tables collect values, texts and traits in the order they appear, because
 * a reference in the data is an index into one of them. Parts that nobody needs must therefore
 * still be read in their turn.
 */
#include "util/Amf3.h"

namespace yolkmote {

using runtime::ByteReader;
using runtime::ByteWriter;
using runtime::DataError;
using runtime::Value;

namespace {

enum Marker : uint8_t {
  UNDEFINED = 0,
  NONE = 1,
  FALSE = 2,
  TRUE = 3,
  INTEGER = 4,
  DOUBLE = 5,
  STRING = 6,
  ARRAY = 9,
  OBJECT = 10,
  BYTE_ARRAY = 12
};

/// Numbers of up to 29 bits, seven in each byte and eight in the fourth.
constexpr uint32_t MAX_U29 = 0x1FFFFFFF;

// The highest bits go first, with 0x80 set on each byte that another one follows: 300 is 2 * 128 +
// 44 and becomes 0x82 0x2C. In the four-byte form the last byte carries eight bits and no mark.
void writeU29(ByteWriter& out, uint32_t number) {
  if (number > MAX_U29) throw DataError("a value is too large for its form");
  if (number > 0x1FFFFF) {
    out.u8(number >> 22 | 0x80);
    out.u8((number >> 15 & 0x7F) | 0x80);
    out.u8((number >> 8 & 0x7F) | 0x80);
    return out.u8(number & 0xFF);
  }
  if (number > 0x3FFF) out.u8(number >> 14 | 0x80);
  if (number > 0x7F) out.u8((number >> 7 & 0x7F) | 0x80);
  out.u8(number & 0x7F);
}

uint32_t readU29(ByteReader& in) {
  uint32_t number = 0;
  for (int i = 0; i < 3; ++i) {
    const uint8_t byte = in.u8();
    number = number << 7 | (byte & 0x7F);
    if (byte < 0x80) return number;
  }
  return number << 8 | in.u8();
}

/// A size that isn't a reference to an earlier value.
void writeSize(ByteWriter& out, size_t size) {
  // Capped before the cast so that a huge size can't wrap to a small one. Above 0x0FFFFFFF the
  // shifted number exceeds MAX_U29, and writeU29() throws.
  writeU29(out, static_cast<uint32_t>(std::min<size_t>(size, MAX_U29)) << 1 | 1);
}

void writeText(ByteWriter& out, const std::string& text) {
  writeSize(out, text.size());
  out.chars(text);
}

class Reader {
 public:
  explicit Reader(ByteReader& in) : in_(in) {}

  Value value() {
    switch (in_.u8()) {
      case UNDEFINED:
      case NONE:
        return {};
      case FALSE:
        return false;
      case TRUE:
        return true;
      // Shifting up and back spreads the sign: 0x1FFFFFFF becomes 0xFFFFFFF8, which is -8, and
      // then -1.
      case INTEGER:
        // The 29th bit is the sign.
        return static_cast<int32_t>(readU29(in_) << 3) >> 3;
      case DOUBLE:
        return in_.f64();
      case STRING:
        return text();
      case ARRAY:
        return shared([this](uint32_t size) { return array(size); });
      case OBJECT:
        return shared([this](uint32_t traits) { return object(traits); });
      case BYTE_ARRAY:
        return shared([this](uint32_t size) { return Value(in_.bytes(size)); });
      default:
        throw DataError("a value of an unknown type");
    }
  }

 private:
  static constexpr int32_t DEEPEST = 32;

  struct Traits {
    bool isDynamic;
    std::vector<std::string> names;
  };

  template <class T>
  static const T& earlier(const std::vector<T>& values, uint32_t index) {
    if (index >= values.size()) throw DataError("a reference to nothing");
    return values[index];
  }

  /// An earlier value again, or a new one that later ones may refer to.
  template <class Read>
  Value shared(Read read) {
    // The low bit tells the cases apart: 6 refers to value 3, while 7 announces a new value with 3
    // as its size or traits.
    const uint32_t head = readU29(in_);
    if ((head & 1) == 0) return earlier(values_, head >> 1);
    if (++depth_ > DEEPEST) throw DataError("values are nested too deeply");
    // The slot is taken before the content is read, since an outer value has a lower index than
    // those inside it. An index stays valid when they make the vector grow.
    const size_t index = values_.size();
    values_.emplace_back();
    values_[index] = read(head >> 1);
    --depth_;
    return values_[index];
  }

  std::string text() {
    const uint32_t head = readU29(in_);
    if ((head & 1) == 0) return earlier(texts_, head >> 1);
    std::string text = in_.chars(head >> 1);
    // Empty texts get no index in AMF 3; adding one would shift the later references.
    if (!text.empty()) texts_.push_back(text);
    return text;
  }

  /// Names and values up to an empty name.
  void members(Value::Map& map) {
    for (std::string name = text(); !name.empty(); name = text()) map[name] = value();
  }

  Value array(uint32_t size) {
    // Named elements come before the numbered ones and are read only to get past them.
    Value::Map named;
    members(named);
    Value::List list;
    for (in_.expect(size); size > 0; --size) list.push_back(value());
    return list;
  }

  Value object(uint32_t head) {
    // A copy, since objects among the members may add to traits_ and move its elements.
    const Traits traits = readTraits(head);
    Value::Map map;
    for (const std::string& name : traits.names) map[name] = value();
    if (traits.isDynamic) members(map);
    return map;
  }

  // shared() has already taken off the lowest bit. Of the rest, bit 0 marks new traits, bit 1 a
  // form of its own and bit 2 members beyond the listed names; the higher bits count those names.
  Traits readTraits(uint32_t head) {
    if ((head & 1) == 0) return earlier(traits_, head >> 1);
    if ((head & 2) != 0) throw DataError("an object with a form of its own");
    Traits traits{(head & 4) != 0, {}};
    text();  // the name of its class
    uint32_t count = head >> 3;
    for (in_.expect(count); count > 0; --count) traits.names.push_back(text());
    traits_.push_back(traits);
    return traits;
  }

  ByteReader& in_;
  int32_t depth_ = 0;
  std::vector<Value> values_;
  std::vector<std::string> texts_;
  std::vector<Traits> traits_;
};

}  // namespace

void Amf3::write(ByteWriter& out, const Value& value) {
  if (value.isNull()) {
    out.u8(NONE);
  } else if (value.isBool()) {
    out.u8(value.asBool() ? TRUE : FALSE);
  } else if (value.isNumber()) {
    out.u8(DOUBLE);
    out.f64(value.asNumber());
  } else if (value.isText()) {
    out.u8(STRING);
    writeText(out, value.asText());
  } else if (value.isBytes()) {
    out.u8(BYTE_ARRAY);
    writeSize(out, value.asBytes().size());
    out.append(value.asBytes());
  } else if (value.isList()) {
    out.u8(ARRAY);
    writeSize(out, value.asList().size());
    writeText(out, "");  // no named elements
    for (const Value& element : value.asList()) write(out, element);
  } else {
    // shared() makes 5 of it, binary 101: new traits, open to further members, with no listed
    // names.
    constexpr uint32_t DYNAMIC_WITHOUT_CLASS = 0x0B;
    const Value::Map& map = value.asMap();
    out.u8(OBJECT);
    writeU29(out, DYNAMIC_WITHOUT_CLASS);
    writeText(out, "");
    for (const auto& [name, member] : map) {
      if (name.empty()) continue;  // would end the object
      writeText(out, name);
      write(out, member);
    }
    writeText(out, "");
  }
}

Value Amf3::read(ByteReader& in) {
  return Reader(in).value();
}

}  // namespace yolkmote
