/*
 * Reads and writes values in a binary form where a 16-bit tag tells how the body after it is laid
 * out. Reading takes the tag and goes by it, calling itself for the elements of lists, maps and
 * records. The two ways of writing share writeBody and differ in how they choose tags: write needs
 * one named for numbers, lists and maps, while writeAny finds one that fits.
 */
#include "data/compati/CompatibleDataIO.h"

#include <algorithm>
#include <iostream>

#include "data/compati/Fields.h"
#include "platform/runtime/Text.h"

namespace yolkmote {

using runtime::DataError;

namespace {

void reportUnsupported(const std::string& what) {
  std::clog << "not supported type: " << what << '\n';
}

template <class ReadNumber>
Value readNumbers(RecordReader& in, size_t width, ReadNumber readNumber) {
  // The elements have no tags of their own, only the array has. The width is the bytes that each
  // of them takes.
  Value::List list(in.count(width));
  for (Value& element : list) element = readNumber();
  return list;
}

Value readList(RecordReader& in) {
  const RecordReader::Nesting nesting(in);
  Value::List list;
  // Nothing is reserved: nested lists could claim much more than they hold.
  for (size_t left = in.count(2); left > 0; --left) list.push_back(CompatibleDataIO::read(in));
  return list;
}

template <class Map, class ReadKey>
Value readMap(RecordReader& in, size_t leastSize, ReadKey readKey) {
  const RecordReader::Nesting nesting(in);
  Map map;
  for (size_t left = in.count(leastSize); left > 0; --left) {
    // Read in a statement of its own, as the order in which arguments are evaluated is not fixed
    // and the key precedes its value in the data.
    auto key = readKey();
    // When a key comes twice, the later value replaces the earlier.
    map.insert_or_assign(map.end(), std::move(key), CompatibleDataIO::read(in));
  }
  return map;
}

Value readRecord(RecordReader& in, int32_t tag) {
  const RecordReader::Nesting nesting(in);
  // Broken master data must not pass for good: it would be kept and installed.
  if (tag == CompatibleDataIO::ID_GameDef) in.refuseUnknownTags();
  Ptr<Record> record = CompatibleDataIO::recordClass(tag).create();
  record->read(in);
  return record;
}

/// Flags travel as 1 and 0 among other numbers.
int32_t wireInt(const Value& value) {
  return value.isBool() ? value.asBool() : value.asInt();
}

using WriteElement = void (*)(ByteWriter&, const Value&);

void writeElement(ByteWriter& out, const Value& value) {
  if (CompatibleDataIO::getClassID(value) < 0) {
    // The count is already written at this point. Leaving the element out would make the reader
    // take whatever follows for it.
    throw DataError("a list or map holds a value that needs its tag named");
  }
  CompatibleDataIO::write(out, value);
}

// Writes what follows the tag, which the caller has written already. The function passed in
// chooses the tags of nested elements; the number arrays don't use it, as their elements have
// none.
void writeBody(ByteWriter& out, const Value& value, int32_t tag, WriteElement writeElement) {
  const auto writeList = [&](auto write) {
    const Value::List& list = value.asList();
    CompatibleDataIO::writeCount(out, list.size());
    for (const Value& element : list) write(element);
  };
  const auto writeMap = [&](const auto& map, auto writeKey) {
    CompatibleDataIO::writeCount(out, map.size());
    for (const auto& [key, element] : map) {
      writeKey(key);
      writeElement(out, element);
    }
  };
  switch (tag) {
    case CompatibleDataIO::ID_NULL:
      // A null consists of its tag alone.
      return;
    case CompatibleDataIO::ID_OBJECT_ARRAY:
    case CompatibleDataIO::ID_ARRAYLIST:
      return writeList([&](const Value& element) { writeElement(out, element); });
    case CompatibleDataIO::ID_INT_ARRAY:
      return writeList([&](const Value& element) { out.i32(wireInt(element)); });
    case CompatibleDataIO::ID_SHORT_ARRAY:
      return writeList([&](const Value& element) { out.i16(wireInt(element)); });
    case CompatibleDataIO::ID_FLOAT_ARRAY:
      return writeList(
          [&](const Value& element) { out.f32(static_cast<float>(element.asNumber())); });
    case CompatibleDataIO::ID_ByteArray:
      // The length takes 32 bits here, so the limit of writeCount on lists and maps doesn't apply
      // to bytes.
      out.i32(static_cast<int32_t>(value.asBytes().size()));
      return out.append(value.asBytes());
    case CompatibleDataIO::ID_String:
      return out.text(value.asText());
    case CompatibleDataIO::ID_INTHASHMAP:
      return writeMap(value.asIntMap(), [&](int32_t key) { out.i32(key); });
    case CompatibleDataIO::ID_HASHMAP:
      return writeMap(value.asMap(), [&](const std::string& key) { out.text(key); });
    case CompatibleDataIO::ID_INT:
      return out.i32(wireInt(value));
    case CompatibleDataIO::ID_SHORT:
      return out.i16(wireInt(value));
    default:
      // Whatever tag is left must belong to a record.
      return value.as<Record>()->write(out);
  }
}

int32_t fittingTag(const Value& value) {
  const int32_t tag = CompatibleDataIO::getClassID(value);
  if (tag >= 0) return tag;
  if (value.isIntMap()) return CompatibleDataIO::ID_INTHASHMAP;
  if (value.isMap()) return CompatibleDataIO::ID_HASHMAP;
  // Flags have no tag of their own and end up here, to be written as 1 or 0.
  if (!value.isList()) return CompatibleDataIO::ID_INT;

  const Value::List& list = value.asList();
  // The test for an empty list is needed because all_of is true for one. Without it an empty list
  // would become an array of integers instead of objects.
  const auto all = [&](auto test) { return !list.empty() && std::ranges::all_of(list, test); };
  // Integers are tested first, so a list of nothing else keeps its exact values and doesn't pass
  // through 32-bit floats.
  if (all([](const Value& element) { return element.isInt(); })) {
    return CompatibleDataIO::ID_INT_ARRAY;
  }
  if (all([](const Value& element) { return element.isNumber(); })) {
    return CompatibleDataIO::ID_FLOAT_ARRAY;
  }
  return CompatibleDataIO::ID_OBJECT_ARRAY;
}

}  // namespace

Value CompatibleDataIO::read(RecordReader& in) {
  return readBody(in, in.i16());
}

Value CompatibleDataIO::readBody(RecordReader& in, int32_t tag) {
  switch (tag) {
    case ID_NULL:
      return {};
    case ID_OBJECT_ARRAY:
    case ID_ARRAYLIST:
      return readList(in);
    case ID_INT_ARRAY:
      return readNumbers(in, 4, [&] { return in.i32(); });
    case ID_SHORT_ARRAY:
      return readNumbers(in, 2, [&] { return int32_t{in.i16()}; });
    case ID_FLOAT_ARRAY:
      return readNumbers(in, 4, [&] { return double{in.f32()}; });
    case ID_ByteArray: {
      const int32_t length = in.i32();
      // Checks the signed length before the cast below, which would turn a negative one into a
      // huge size.
      in.expect(length);
      return in.bytes(static_cast<size_t>(length));
    }
    case ID_String:
      return in.text();
    case ID_INTHASHMAP:
      // Six bytes are the least for an entry: four for the key and two for the tag of its value.
      return readMap<Value::IntMap>(in, 6, [&] { return in.i32(); });
    case ID_HASHMAP:
      return readMap<Value::Map>(in, 4, [&] { return in.text(); });
    case ID_INT:
      return in.i32();
    case ID_SHORT:
      // A single short is read without a sign, those in an array with one: the bytes FF FF give
      // 65535 here and -1 there.
      return int32_t{in.u16()};
    default:
      if (tag > ID_SHORT && tag < ID_END) return readRecord(in, tag);
  }
  // An unknown tag whose shape the data describes is passed over, which leaves the reader at the
  // next value. This comes before the refusal, so such a tag is accepted even in master data.
  if (const std::string* shape = in.shapeOf(tag)) {
    wire::passOver(in, *shape);
    return {};
  }
  if (in.unknownTagsRefused()) throw DataError("an unknown tag: " + runtime::toText(tag));
  reportUnsupported(runtime::toText(tag));
  return {};
}

int32_t CompatibleDataIO::getClassID(const Value& value) {
  if (value.isNull()) return ID_NULL;
  if (value.isText()) return ID_String;
  if (value.isBytes()) return ID_ByteArray;
  const auto record = value.maybe<Record>();
  // Numbers, flags, lists and maps give -1, since several tags could fit them.
  return record ? record->classId() : -1;
}

void CompatibleDataIO::writeCount(ByteWriter& out, size_t count) {
  // The limit is the largest signed 16-bit number, although the two bytes could hold more.
  if (count > 0x7FFF) throw DataError("a list or map of more than 32,767 elements");
  out.u16(static_cast<uint32_t>(count));
}

void CompatibleDataIO::write(ByteWriter& out, const Value& value, int32_t tag) {
  // A null overrides even a tag that the caller named, so it is never written as a number or a
  // record.
  if (value.isNull()) tag = ID_NULL;
  if (tag < 0) tag = getClassID(value);
  // Nothing is written in this case, not even a tag.
  if (tag < 0) return reportUnsupported(value.print());
  out.u16(static_cast<uint32_t>(tag));
  writeBody(out, value, tag, writeElement);
}

void CompatibleDataIO::writeAny(ByteWriter& out, const Value& value) {
  const int32_t tag = fittingTag(value);
  out.u16(static_cast<uint32_t>(tag));
  // Passes itself on for the elements, so lists and maps find fitting tags at any depth.
  writeBody(out, value, tag, writeAny);
}

const CompatibleDataIO::RecordClass& CompatibleDataIO::recordClass(int32_t id) {
#define ENTRY(name) {runtime::ClassInfo(#name, nullptr), &RecordOf<name, ID_##name>::create},
  static const std::vector<RecordClass> table = {RECORD_CLASSES(ENTRY)};
#undef ENTRY
  // The first record class has the id after ID_SHORT and sits at index 0. The entries of
  // RECORD_CLASSES must therefore follow their ids in order and without gaps; an id past the end
  // throws.
  return table.at(static_cast<size_t>(id - ID_SHORT - 1));
}

}  // namespace yolkmote
