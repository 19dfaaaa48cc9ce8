// How every record is read, written and taken from a document.
#include <algorithm>
#include <charconv>
#include <set>

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Constants.h"
#include "data/compati/FeatureDefs.h"
#include "data/compati/Fields.h"
#include "data/compati/Friends.h"
#include "data/compati/GameDef.h"
#include "data/compati/GuideTalkDefs.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/PromotionDefs.h"
#include "data/compati/RankingDefs.h"
#include "data/compati/Rankings.h"
#include "data/compati/Results.h"
#include "data/compati/RuleDef.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/YolkmoteDefs.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

namespace wire {

/// A number in a list of elements that are no numbers is an empty element.
template <class T, class Number>
void setNumber(T& element, Number number) {
  // A Value takes the number in one of two forms: floats widen to double, shorts and ints to
  // int32_t.
  if constexpr (std::is_same_v<T, Value>) {
    if constexpr (std::is_floating_point_v<Number>) {
      element = double{number};
    } else {
      element = int32_t{number};
    }
  } else if constexpr (std::is_integral_v<T> && std::is_floating_point_v<Number>) {
    // A plain cast of a float beyond the integer's range is undefined in C++, so toInt makes the
    // integer first.
    element = static_cast<T>(runtime::toInt(double{number}));
  } else if constexpr (std::is_arithmetic_v<T>) {
    element = static_cast<T>(number);
  }
}

template <class T, class ReadNumber>
void readNumbers(RecordReader& in, size_t width, std::vector<T>& list, ReadNumber readNumber) {
  // The count is checked against the limit on elements before resize allocates, so a false claim
  // can't take up the memory.
  list.resize(in.count(width));
  for (T& element : list) setNumber(element, readNumber());
}

// Declared ahead because readAs, readList and readTagged call each other.
template <class T>
bool readAs(RecordReader& in, int32_t tag, T& value);

/// Whatever follows the next tag; an empty `value` when that is a null or of another kind.
template <class T>
void readTagged(RecordReader& in, T& value) {
  // For an optional, readAs creates the content before it knows whether the value fits; the reset
  // makes it empty again.
  if (!readAs(in, in.i16(), value)) value = T();
}

/// Any kind of list will do for any other.
template <class T>
bool readList(RecordReader& in, int32_t tag, std::vector<T>& list) {
  switch (tag) {
    case CompatibleDataIO::ID_OBJECT_ARRAY:
    case CompatibleDataIO::ID_ARRAYLIST: {
      // Only lists with tagged elements count towards the depth, since bare numbers can't hold
      // further values.
      const RecordReader::Nesting nesting(in);
      list.clear();
      // Each element takes at least the 2 bytes of its tag. A null still adds an empty element, so
      // the later ones keep their places.
      for (size_t left = in.count(2); left > 0; --left) readTagged(in, list.emplace_back());
      return true;
    }
    case CompatibleDataIO::ID_INT_ARRAY:
      readNumbers(in, 4, list, [&] { return in.i32(); });
      return true;
    case CompatibleDataIO::ID_SHORT_ARRAY:
      readNumbers(in, 2, list, [&] { return in.i16(); });
      return true;
    case CompatibleDataIO::ID_FLOAT_ARRAY:
      readNumbers(in, 4, list, [&] { return in.f32(); });
      return true;
    // Nothing has been read after the tag here, so readAs can still pass over the whole value.
    default:
      return false;
  }
}

template <class T>
void readRecord(RecordReader& in, Ptr<T>& record) {
  // The tag has been consumed already. Reading goes into a new record, so fields that an older
  // shape lacks get their defaults and not leftovers.
  const RecordReader::Nesting nesting(in);
  record = std::make_shared<T>();
  record->T::read(in);
}

/// Reads the value that follows `tag`. Answers false for a null and for a value of another kind,
/// which is left behind.
template <class T>
bool readAs(RecordReader& in, int32_t tag, T& value) {
  if constexpr (std::is_same_v<T, Value>) {
    // A Value takes every kind, a null included, and so is never reported as missing. In a map of
    // Values an entry with a null therefore stays.
    value = CompatibleDataIO::readBody(in, tag);
    return true;
  } else if constexpr (isA<T, std::optional>) {
    return readAs(in, tag, value.emplace());
  } else if constexpr (std::is_same_v<T, Bytes>) {
    if (tag == CompatibleDataIO::ID_ByteArray) {
      const int32_t length = in.i32();
      // The length is signed, and the cast below would turn -1 into a huge size, so it has to be
      // checked first.
      in.expect(length);
      value = in.bytes(static_cast<size_t>(length));
      return true;
    }
  } else if constexpr (isA<T, std::vector>) {
    if (readList(in, tag, value)) return true;
  } else if constexpr (std::is_same_v<T, std::string>) {
    if (tag == CompatibleDataIO::ID_String) {
      value = in.text();
      return true;
    }
  } else if constexpr (isA<T, std::shared_ptr>) {
    // The tag must be exactly that of the pointer's class; any other record is read and dropped
    // below.
    if (tag == T::element_type::CLASS_ID) {
      readRecord(in, value);
      return true;
    }
  } else {
    static_assert(std::is_arithmetic_v<T>);
    if (tag == CompatibleDataIO::ID_INT || tag == CompatibleDataIO::ID_SHORT) {
      value = static_cast<T>(tag == CompatibleDataIO::ID_INT ? in.i32() : in.u16());
      return true;
    }
  }
  // The unwanted value still has to be consumed, or the next field would start in the middle of
  // it. An ID_INT where a string belongs, for example, has 4 more bytes to go.
  CompatibleDataIO::readBody(in, tag);
  return false;
}

/// An entry without a value counts as none.
template <class Map, class ReadKey>
void readMap(RecordReader& in, size_t leastSize, Map& map, ReadKey readKey) {
  map.clear();
  for (size_t left = in.count(leastSize); left > 0; --left) {
    // The hint makes inserting cheap when keys come in ascending order, as writeField sends them.
    // A key that comes twice finds its first entry again, so a later value that doesn't fit
    // removes that one too.
    const auto entry = map.try_emplace(map.end(), readKey());
    if (!readAs(in, in.i16(), entry->second)) map.erase(entry);
  }
}

template <class T>
void readField(RecordReader& in, T& field) {
  if constexpr (std::is_same_v<T, int8_t>) {
    field = in.i8();
  } else if constexpr (std::is_same_v<T, int16_t>) {
    field = in.i16();
  } else if constexpr (std::is_same_v<T, int32_t>) {
    field = in.i32();
  } else if constexpr (std::is_same_v<T, float>) {
    field = in.f32();
  } else if constexpr (std::is_same_v<T, double>) {
    field = in.f64();
  } else if constexpr (std::is_same_v<T, bool>) {
    field = in.boolean();
  } else if constexpr (std::is_same_v<T, std::string>) {
    field = in.text();
  } else if constexpr (isA<T, Counted>) {
    field.clear();
    for (size_t left = in.count(2); left > 0; --left) readTagged(in, field.emplace_back());
  } else if constexpr (isA<T, std::map>) {
    if constexpr (std::is_same_v<typename T::key_type, int32_t>) {
      // The least size of an entry is 6 bytes: 4 for the key and 2 for the tag of its value.
      readMap(in, 6, field, [&] { return in.i32(); });
    } else {
      readMap(in, 4, field, [&] { return in.text(); });
    }
  } else {
    readTagged(in, field);
  }
}

/// How the field begins on the wire.
template <class T>
constexpr char kindOf(const T&) {
  // The letters end up in stored shapes, so a letter must keep its meaning, and passOver and
  // readNumber have to know it. bool and int8_t share one, which lets a field change between the
  // two and still be read directly.
  if (std::is_same_v<T, int8_t> || std::is_same_v<T, bool>) return 'b';
  if (std::is_same_v<T, int16_t>) return 'h';
  if (std::is_same_v<T, int32_t>) return 'i';
  if (std::is_same_v<T, float>) return 'f';
  if (std::is_same_v<T, double>) return 'd';
  if (std::is_same_v<T, std::string>) return 's';
  if (isA<T, Counted>) return 'c';
  if constexpr (isA<T, std::map>) return std::is_same_v<typename T::key_type, int32_t> ? 'm' : 'M';
  // All tagged types share this letter. When a field changes from one to another, readAs sorts out
  // by the tag whether the old value still fits.
  return 'v';
}

template <class T>
void passField(RecordReader& in) {
  // Reads into a field that is thrown away, so skipping consumes exactly the bytes that reading
  // would.
  T field{};
  readField(in, field);
}

// Moves the reader past fields that nobody wants. Only the letter of each entry matters; elements
// of lists and maps are read as Value, which accepts whatever tag they carry.
void passOver(RecordReader& in, std::string_view shape) {
  while (!shape.empty()) {
    switch (takeName(shape).front()) {
      case 'b':
        passField<int8_t>(in);
        break;
      case 'h':
        passField<int16_t>(in);
        break;
      case 'i':
        passField<int32_t>(in);
        break;
      case 'f':
        passField<float>(in);
        break;
      case 'd':
        passField<double>(in);
        break;
      case 's':
        passField<std::string>(in);
        break;
      case 'c':
        passField<Counted<Value>>(in);
        break;
      case 'm':
        passField<IdMap<Value>>(in);
        break;
      case 'M':
        passField<TextMap<Value>>(in);
        break;
      default:
        passField<Value>(in);
    }
  }
}

// Classes in place of lambdas are compiled once for each type of field, not for each record.

struct ShapeOfField {
  // Held by reference, because the call operator is const and still has to add to the text. The
  // fields sortedIndex, argi and screeningItems of a RankingRewardItemDef give "isortedIndex,
  // iargi, vscreeningItems".
  std::string& shape;

  void operator()(std::string_view name, const auto& field) const {
    // takeName steps over exactly these two characters, so the separator can't change on one side
    // alone.
    if (!shape.empty()) shape += ", ";
    shape += kindOf(field);
    shape += name;
  }
};

template <class T>
std::string shapeOf() {
  // Only the types and names of the fields count; a default record is there to have something to
  // visit.
  T record;
  std::string shape;
  forEachField(record, ShapeOfField{shape});
  return shape;
}

// Offered every present field in turn for one entry of a written shape, such as "iargi": kind
// first, then name. The field of that name takes the value, directly if the kind is the same, else
// as a converted number. If isTaken stays false, nothing has been read.
struct ReadOfThatShape {
  RecordReader& in;
  std::string_view written;
  bool& isTaken;

  void operator()(std::string_view name, auto& field) const {
    // Once the value is taken its bytes are gone, so a second read would eat into the next entry.
    if (isTaken || name != written.substr(1)) return;
    if (kindOf(field) == written[0]) {
      readField(in, field);
      isTaken = true;
    } else if constexpr (std::is_arithmetic_v<std::remove_reference_t<decltype(field)>>) {
      // One that has no place in the field any more becomes the nearest that has.
      using Limits = std::numeric_limits<std::remove_reference_t<decltype(field)>>;
      // A 300 written as 'i' arrives in an int8_t field as 127, and a 2.7 written as 'f' arrives
      // as 2.
      const std::optional<double> number = readNumber();
      if (number) field = std::clamp<double>(*number, Limits::lowest(), Limits::max());
      isTaken = number.has_value();
    }
  }

  /// Nothing, and nothing read, when no number was written.
  std::optional<double> readNumber() const {
    switch (written[0]) {
      case 'b':
        return in.i8();
      case 'h':
        return in.i16();
      case 'i':
        return in.i32();
      case 'f':
        return in.f32();
      case 'd':
        return in.f64();
      default:
        return std::nullopt;
    }
  }
};

/// Fields that came since keep their first value.
template <class T>
void readShaped(RecordReader& in, std::string_view shape, T& record) {
  // Follows the written order, because the bytes lie in that order, and looks for the field by
  // name each time. An entry without a taker is passed over so that the reader stands at the next
  // one. A renamed field thus loses its old value and keeps its default.
  while (!shape.empty()) {
    const std::string_view written = takeName(shape);
    bool isTaken = false;
    forEachField(record, ReadOfThatShape{in, written, isTaken});
    if (!isTaken) passOver(in, written);
  }
}

template <class T>
constexpr int32_t listTag() {
  // Elements of these three types carry no tag of their own, so the tag of the list has to tell
  // their width.
  if (std::is_same_v<T, int32_t>) return CompatibleDataIO::ID_INT_ARRAY;
  if (std::is_same_v<T, int16_t>) return CompatibleDataIO::ID_SHORT_ARRAY;
  if (std::is_same_v<T, float>) return CompatibleDataIO::ID_FLOAT_ARRAY;
  return CompatibleDataIO::ID_OBJECT_ARRAY;
}

// Declared ahead because writeField and writeTagged call each other.
template <class T>
void writeField(ByteWriter& out, const T& field);

template <class T>
void writeTagged(ByteWriter& out, const T& value) {
  if constexpr (std::is_same_v<T, Value>) {
    CompatibleDataIO::writeAny(out, value);
  } else if constexpr (isA<T, std::optional> || isA<T, std::shared_ptr>) {
    // An optional leaves no trace of its own on the wire: it is either a null or just its content,
    // which is what readAs expects.
    if (!value) {
      out.u16(CompatibleDataIO::ID_NULL);
    } else if constexpr (isA<T, std::optional>) {
      writeTagged(out, *value);
    } else {
      out.u16(T::element_type::CLASS_ID);
      value->write(out);
    }
  } else if constexpr (std::is_same_v<T, Bytes>) {
    out.u16(CompatibleDataIO::ID_ByteArray);
    out.u32(static_cast<uint32_t>(value.size()));
    out.append(value);
  } else if constexpr (isA<T, std::vector>) {
    using Element = typename T::value_type;
    out.u16(listTag<Element>());
    CompatibleDataIO::writeCount(out, value.size());
    for (const Element& element : value) {
      if constexpr (std::is_arithmetic_v<Element>) {
        writeField(out, element);
      } else {
        writeTagged(out, element);
      }
    }
  } else if constexpr (std::is_same_v<T, std::string>) {
    out.u16(CompatibleDataIO::ID_String);
    out.text(value);
  } else {
    // Goes out as an int whatever its own width. An entry of an IdMap<int32_t> so takes 10 bytes:
    // 4 for the key, 2 for this tag and 4 for the value.
    out.u16(CompatibleDataIO::ID_INT);
    out.i32(value);
  }
}

// Has to mirror readField branch by branch. Bare fields carry no mark of kind or end, so one
// difference in width would shift everything after it.
template <class T>
void writeField(ByteWriter& out, const T& field) {
  if constexpr (std::is_same_v<T, int8_t>) {
    out.u8(static_cast<uint32_t>(field));
  } else if constexpr (std::is_same_v<T, int16_t>) {
    out.i16(field);
  } else if constexpr (std::is_same_v<T, int32_t>) {
    out.i32(field);
  } else if constexpr (std::is_same_v<T, float>) {
    out.f32(field);
  } else if constexpr (std::is_same_v<T, double>) {
    out.f64(field);
  } else if constexpr (std::is_same_v<T, bool>) {
    out.boolean(field);
  } else if constexpr (std::is_same_v<T, std::string>) {
    out.text(field);
  } else if constexpr (isA<T, Counted>) {
    CompatibleDataIO::writeCount(out, field.size());
    for (const auto& element : field) writeTagged(out, element);
  } else if constexpr (isA<T, std::map>) {
    CompatibleDataIO::writeCount(out, field.size());
    // The map yields its keys in ascending order, so equal maps give equal bytes.
    for (const auto& [key, value] : field) {
      writeField(out, key);
      writeTagged(out, value);
    }
  } else {
    writeTagged(out, field);
  }
}

/// Calls `set`; a ValueError that comes out of it tells the place.
void setAt(std::string_view place, const std::function<void()>& set) {
  try {
    set();
  } catch (const runtime::ValueError& error) {
    // Places add up from the inside out. The key "7x" in a deliverPtsPercentMap is reported as
    // "deliverPtsPercentMap: 7x: the key is no number".
    throw runtime::ValueError(std::string(place) + ": " + error.what());
  }
}

int32_t keyFromText(const std::string& text) {
  int32_t key = 0;
  const char* end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, key);
  // The whole text must be the number: "12a" stops early, while an empty text and one beyond
  // int32_t set the error.
  if (error != std::errc() || stop != end) throw runtime::ValueError("the key is no number");
  return key;
}

/// Throws with the first name in the document that is not among the others.
[[noreturn]] void refuseStranger(std::string_view names, const Value::Map& document) {
  std::set<std::string_view> known;
  while (!names.empty()) known.insert(takeName(names));
  for (const auto& [name, value] : document) {
    if (!known.contains(name)) throw runtime::ValueError("there is no field \"" + name + "\"");
  }
  // Reached only if the caller counted wrongly, since it calls this when some name found no field.
  throw std::logic_error("every name is known");
}

// Replaces the whole field, never merges. Lists and maps are emptied first, so an element that
// doesn't fit leaves those before it in place when the exception passes.
template <class T>
void setField(T& field, const Value& value) {
  if constexpr (std::is_same_v<T, Value>) {
    field = value;
  } else if constexpr (std::is_same_v<T, bool>) {
    field = value.asBool();
  } else if constexpr (std::is_floating_point_v<T>) {
    field = static_cast<T>(value.asNumber());
  } else if constexpr (std::is_integral_v<T>) {
    field = static_cast<T>(value.asInt());
    // The cast wraps instead of failing: 300 becomes 44 in an int8_t. Comparing with the original
    // reveals the loss.
    if (field != value.asInt()) throw runtime::ValueError(value.toText() + " is out of range");
  } else if constexpr (std::is_same_v<T, std::string>) {
    field = value.asText();
  } else if constexpr (isA<T, std::optional>) {
    field.reset();
    if (!value.isNull()) setField(field.emplace(), value);
  } else if constexpr (isA<T, std::shared_ptr>) {
    field.reset();
    if (value.isNull()) return;
    // A new record is filled, so fields that the document doesn't name get their defaults, not the
    // values of the record held before.
    field = std::make_shared<typename T::element_type>();
    field->set(value.asMap());
  } else if constexpr (isA<T, std::map>) {
    field.clear();
    for (const auto& [key, element] : value.asMap()) {
      setAt(key, [&, &key = key, &element = element] {
        if constexpr (std::is_same_v<typename T::key_type, int32_t>) {
          setField(field.try_emplace(field.end(), keyFromText(key))->second, element);
        } else {
          setField(field.try_emplace(field.end(), key)->second, element);
        }
      });
    }
  } else {
    field.clear();
    for (const Value& element : value.asList()) setField(field.emplace_back(), element);
  }
}

// Sets one field if the document names it and counts the hit. The count goes through a reference
// because the call operator is const; RecordOf::set compares it with the size of the document.
struct TakeFrom {
  const Value::Map& document;
  size_t& taken;

  void operator()(std::string_view name, auto& field) const {
    const auto entry = document.find(name);
    if (entry == document.end()) return;
    setAt(name, [&] { setField(field, entry->second); });
    ++taken;
  }
};

}  // namespace wire

template <class T, int32_t ID>
void RecordOf<T, ID>::read(RecordReader& in) {
  auto& record = static_cast<T&>(*this);
  // Stored records may have been written with other fields, and then the stored shape leads.
  // Without shapes the wire has exactly the present fields.
  if (const std::string* shape = in.shapeOf(ID)) return wire::readShaped(in, *shape, record);
  // A fold over the comma operator runs from left to right, so the order in RECORD_FIELDS is the
  // order on the wire.
  record.fields([&](auto&... fields) { (wire::readField(in, fields), ...); });
}

template <class T, int32_t ID>
void RecordOf<T, ID>::write(ByteWriter& out) const {
  // The list of fields is the same for both ways, but only reading changes them.
  auto& record = const_cast<T&>(static_cast<const T&>(*this));
  record.fields([&](const auto&... fields) { (wire::writeField(out, fields), ...); });
}

template <class T, int32_t ID>
void RecordOf<T, ID>::set(const Value::Map& document) {
  size_t taken = 0;
  wire::forEachField(static_cast<T&>(*this), wire::TakeFrom{document, taken});
  // Names in a document are unique, so fewer hits than entries means an unknown name. The check
  // comes last: a refused document has already changed the fields it did name.
  if (taken < document.size()) wire::refuseStranger(T::fieldNames(), document);
}

template <class T, int32_t ID>
Ptr<Record> RecordOf<T, ID>::create() {
  // Returning the base pointer gives create the same signature in all record classes.
  return std::make_shared<T>();
}

// Ties the number each struct passes to RecordOf to its place in the list, so a mismatch stops the
// build. The instantiation needs the full struct, so the header of a new record must be included
// above.
#define BODIES(name)                                           \
  static_assert(name::CLASS_ID == CompatibleDataIO::ID_##name, \
                "its place in RecordClasses.h is another");    \
  template class RecordOf<name, CompatibleDataIO::ID_##name>;
RECORD_CLASSES(BODIES)
#undef BODIES

const RecordShapes& CompatibleDataIO::recordShapes() {
#define SHAPE(name) wire::shapeOf<name>(),
  // Built once, at the first call. The order of the list makes the index follow from the tag, as
  // RecordReader::shapeOf relies on: tag 36 is at index 24.
  static const RecordShapes shapes = {RECORD_CLASSES(SHAPE)};
#undef SHAPE
  return shapes;
}

}  // namespace yolkmote
