#pragma once

#include "data/compati/Record.h"
#include "platform/runtime/ClassInfo.h"

namespace yolkmote {

/// The binary form of everything that the game server and the client exchange, and of the master
/// data: a 16-bit tag, then the body that the tag calls for. All numbers are big-endian.
class CompatibleDataIO {
 public:
  /// The version of the format. It is told at login and is part of the master data's file names.
  static constexpr uint32_t CURRENT_VERSION = 20;

#define ID(name) , ID_##name
  enum : int32_t {
    ID_NULL,
    ID_OBJECT_ARRAY,
    ID_INT_ARRAY,
    ID_SHORT_ARRAY,
    ID_ByteArray,
    ID_FLOAT_ARRAY,
    ID_String,
    ID_INTHASHMAP,
    ID_HASHMAP,
    ID_ARRAYLIST,
    ID_INT,
    ID_SHORT RECORD_CLASSES(ID),
    ID_END
  };
#undef ID

  /// The value at the reader's position. Throws DataError for data that ends early or is malformed.
  /// An unknown tag gives null, and what follows it can't be trusted.
  static Value read(RecordReader& in);
  /// The value whose tag has been read already.
  static Value readBody(RecordReader& in, int32_t tag);

  /// Appends a value as the client writes it. Numbers, lists and maps need their tag named: without
  /// one nothing is written, and inside of a list or map such a value throws DataError.
  static void write(ByteWriter& out, const Value& value, int32_t tag = -1);
  /// Appends any value under the tag that fits it. Numbers are written as ints where they are
  /// whole; a fraction can only stand in a list of numbers.
  static void writeAny(ByteWriter& out, const Value& value);

  /// The tag that write() picks, or -1 for a value that needs its tag named.
  static int32_t getClassID(const Value& value);
  static uint32_t countKeys(const Value& map) {
    return static_cast<uint32_t>(map.size());
  }
  /// Opens a list or map; throws DataError for more than 32,767 elements.
  static void writeCount(ByteWriter& out, size_t count);

  struct RecordClass {
    runtime::ClassInfo info;
    Ptr<Record> (*create)();
  };
  /// `id` is the tag of a record.
  static const RecordClass& recordClass(int32_t id);
  static const RecordShapes& recordShapes();
};

}  // namespace yolkmote
