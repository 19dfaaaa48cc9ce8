/*
 * Checks the tagged binary format of CompatibleDataIO byte by byte, in both directions. The
 * expected data is hex text that hex() turns into bytes. write() and writeAny() turn a Value into
 * bytes, and read() turns bytes into a Value and expects that none are left over. A value starts
 * with a tag of two bytes, big-endian like the counts and numbers behind it. The later tests feed
 * damaged or deeply nested input, which has to end in a DataError.
 */
#include "data/compati/CompatibleDataIO.h"

#include <gtest/gtest.h>

#include "data/compati/ItemParam.h"
#include "data/compati/ValueLists.h"

namespace yolkmote {
namespace {

using runtime::DataError;

/// "00 0A ff" as bytes.
Bytes hex(std::string_view text) {
  Bytes bytes;
  // A step of three takes two digits and skips one space, so bytes need exactly one space between
  // them. An empty text gives no bytes.
  for (size_t i = 0; i + 1 < text.size(); i += 3) {
    bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(text.substr(i, 2)), nullptr, 16)));
  }
  return bytes;
}

Value read(const Bytes& bytes) {
  RecordReader in(bytes);
  Value value = CompatibleDataIO::read(in);
  EXPECT_EQ(in.remaining(), 0u);
  return value;
}

// With the tag left at -1 the kind of the value decides: null, texts and bytes are written, a
// plain number or list gives nothing.
Bytes write(const Value& value, int32_t tag = -1) {
  ByteWriter out;
  CompatibleDataIO::write(out, value, tag);
  return out.take();
}

Bytes writeAny(const Value& value) {
  ByteWriter out;
  CompatibleDataIO::writeAny(out, value);
  return out.take();
}

using Io = CompatibleDataIO;

TEST(CompatibleDataIO, BytesOfEveryKindOfValue) {
  struct Case {
    Value value;
    int32_t tag;
    const char* bytes;
  };
  // The tag decides the form of a number: 3.0 becomes 00 00 00 03 in an int array, -2 becomes C0
  // 00 00 00 in a float array. FF FF means -1 inside of a short array, but 65535 as a single
  // ID_SHORT.
  const Case cases[] = {
      {nullptr, -1, "00 00"},
      {nullptr, Io::ID_INT_ARRAY, "00 00"},
      {"abc", -1, "00 06 00 03 61 62 63"},
      {"", -1, "00 06 00 00"},
      {Bytes{}, -1, "00 04 00 00 00 00"},
      {Bytes{7, 255}, -1, "00 04 00 00 00 02 07 FF"},
      {Value::List{}, Io::ID_INT_ARRAY, "00 02 00 00"},
      {Value::List{1, -2, 3.0}, Io::ID_INT_ARRAY,
       "00 02 00 03 00 00 00 01 FF FF FF FE 00 00 00 03"},
      {Value::List{-1, 2}, Io::ID_SHORT_ARRAY, "00 03 00 02 FF FF 00 02"},
      {Value::List{0.5, -2}, Io::ID_FLOAT_ARRAY, "00 05 00 02 3F 00 00 00 C0 00 00 00"},
      {Value::List{"a", nullptr}, Io::ID_OBJECT_ARRAY, "00 01 00 02 00 06 00 01 61 00 00"},
      {Value::List{"a", nullptr}, Io::ID_ARRAYLIST, "00 09 00 02 00 06 00 01 61 00 00"},
      {Value::IntMap{{-1, "a"}}, Io::ID_INTHASHMAP, "00 07 00 01 FF FF FF FF 00 06 00 01 61"},
      {Value::Map{{"a", nullptr}}, Io::ID_HASHMAP, "00 08 00 01 00 01 61 00 00"},
      {-5, Io::ID_INT, "00 0A FF FF FF FB"},
      {65535, Io::ID_SHORT, "00 0B FF FF"},
  };
  for (const Case& c : cases) {
    EXPECT_EQ(write(c.value, c.tag), hex(c.bytes)) << c.bytes;
    // The int array gives 3 back for 3.0, so this needs Values to compare numbers by amount and
    // not by type.
    EXPECT_EQ(read(hex(c.bytes)), c.value) << c.bytes;
  }
  // Flags travel as numbers.
  EXPECT_EQ(write(Value::List{9, true}, Io::ID_INT_ARRAY),
            hex("00 02 00 02 00 00 00 09 00 00 00 01"));
}

TEST(CompatibleDataIO, RecordsStandBehindTheirTag) {
  // An object array of two. Each record is the tag 00 1D and three ints: 7, 42, 3 in the first,
  // zeros in the second.
  const Bytes bytes =
      hex("00 01 00 02 00 1D 00 00 00 07 00 00 00 2A 00 00 00 03 "
          "00 1D 00 00 00 00 00 00 00 00 00 00 00 00");
  const Value items = read(bytes);
  const auto item = items.at(0).as<ItemParam>();
  EXPECT_EQ(item->kind, ItemParam::KIND_YOLKMOTE);
  EXPECT_EQ(item->id, 42);
  EXPECT_EQ(item->num, 3);
  EXPECT_EQ(write(items, Io::ID_OBJECT_ARRAY), bytes);
  EXPECT_EQ(items.print(), "[object ItemParam],[object ItemParam]");
}

TEST(CompatibleDataIO, LaterEntryOfAKeyWins) {
  EXPECT_EQ(read(hex("00 07 00 02 00 00 00 07 00 06 00 01 61 00 00 00 07 00 06 00 01 62")),
            Value(Value::IntMap{{7, "b"}}));
}

TEST(CompatibleDataIO, ClientWritesNoValueWithoutATag) {
  EXPECT_EQ(write(7), Bytes());
  EXPECT_EQ(write(Value::List{"a"}), Bytes());
  // Inside of a list that would leave a damaged packet.
  EXPECT_THROW(write(Value::List{"a", 7}, Io::ID_OBJECT_ARRAY), DataError);
  EXPECT_THROW(write(Value::Map{{"a", Value::List{}}}, Io::ID_HASHMAP), DataError);
  // The count is a signed 16-bit number, and 32768 is the first that doesn't fit.
  EXPECT_THROW(write(Value::List(32768), Io::ID_OBJECT_ARRAY), DataError);
  // 65536 is the first length that two bytes can't hold.
  EXPECT_THROW(write(std::string(65536, 'a')), DataError);
}

TEST(CompatibleDataIO, AnyValueFindsItsTag) {
  const Value value(Value::List{Value::List{1, 2}, Value::List{0.5, 2}, Value::List{},
                                Value::List{1, "a"}, 7, true, Value::IntMap{{1, Value::List{3}}},
                                Value::Map{{"k", std::make_shared<ItemParam>(1, 2, 3)}}});
  const Bytes bytes = writeAny(value);
  const Value back = read(bytes);
  // The bytes have to be the same again, though the flag at position 5 comes back as the number 1.
  EXPECT_EQ(writeAny(back), bytes);
  EXPECT_EQ(back.at(0), value.at(0));
  EXPECT_EQ(back.at(1), value.at(1));
  EXPECT_EQ(back.at(3), value.at(3));
  EXPECT_EQ(back.at(5), 1);
  EXPECT_EQ(back.at(6), value.at(6));
  EXPECT_EQ(back.at(7)["k"].as<ItemParam>()->num, 3);
  // A lone fraction is refused, while the list with 0.5 above can be written.
  EXPECT_THROW(writeAny(0.5), runtime::ValueError);
}

TEST(CompatibleDataIO, UnknownTagsReadAsNull) {
  // Nothing follows the tag, and read() also expects that both of its bytes are used up.
  EXPECT_TRUE(read(hex("00 83")).isNull());
  EXPECT_TRUE(read(hex("FF FF")).isNull());
}

TEST(CompatibleDataIO, BrokenDataThrows) {
  const char* cases[] = {
      "",                                     // not even a tag
      "00 01 FF FF",                          // a negative count
      "00 02 00 05 00 00 00 01 00 00 00 02",  // fewer numbers than told
      "00 04 FF FF FF FF",                    // a negative length
      "00 04 7F FF FF FF 00",                 // a length that would take all memory
      "00 06 00 05 61",
      "00 08 7F FF 00 00",
      "00 1D 00 00 00 07",  // half a record
  };
  // The counts promise more than follows: 00 08 7F FF 00 00 announces 32767 entries and ends
  // behind the first key.
  for (const char* bytes : cases) EXPECT_THROW(read(hex(bytes)), DataError) << bytes;
}

/// `levels` lists, each the only element of the one before.
Bytes nestedLists(size_t levels) {
  Bytes bytes;
  // Each 00 01 00 01 is an object array of one element, and the null at the end fills the
  // innermost. The bytes are complete, so only the depth can be refused.
  for (size_t i = 0; i < levels; ++i) bytes.insert(bytes.end(), {0, 1, 0, 1});
  bytes.insert(bytes.end(), {0, 0});
  return bytes;
}

TEST(CompatibleDataIO, DeepNestingIsRefused) {
  EXPECT_NO_THROW(read(nestedLists(256)));
  EXPECT_THROW(read(nestedLists(257)), DataError);
  // About 4 MB of input: the reader has to stop at its limit of levels, before the recursion uses
  // up the stack.
  EXPECT_THROW(read(nestedLists(1'000'000)), DataError);
}

TEST(ValueLists, ANullAmongRecordsIsSkipped) {
  const auto item = std::make_shared<ItemParam>();
  // Nulls are dropped, so the result can be shorter than the list and positions may shift.
  EXPECT_EQ(toRecords<ItemParam>(Value::List{nullptr, item, nullptr}), std::vector{item});
  EXPECT_THROW(toRecords<ItemParam>(Value::List{item, 7}), runtime::ValueError);
}

}  // namespace
}  // namespace yolkmote
