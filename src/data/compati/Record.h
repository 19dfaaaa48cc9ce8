#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Lookup.h"
#include "platform/runtime/Object.h"
#include "platform/runtime/Value.h"

namespace yolkmote {

using runtime::Bytes;
using runtime::ByteWriter;
using runtime::fieldAt;
using runtime::Ptr;
using runtime::Value;
using runtime::valueAt;

/// The fields of each record class, in the order of the tags: a letter for the kind before each
/// name. Who stores records for good stores these too.
using RecordShapes = std::vector<std::string>;

/// What codec values are read from: bytes, and how deeply the value at hand is nested.
class RecordReader : public runtime::ByteReader {
 public:
  using ByteReader::ByteReader;

  /// The count that opens a list or map whose elements take at least `leastSize` bytes each.
  size_t count(size_t leastSize);

  /// From here on an unknown tag is an error instead of a null.
  void refuseUnknownTags() { unknownTagsRefused_ = true; }
  bool unknownTagsRefused() const { return unknownTagsRefused_; }

  /// The records to come were written with other fields: those are taken by their names.
  void expectShapes(const RecordShapes& shapes) { shapes_ = &shapes; }
  /// Null where records are as they are now.
  const std::string* shapeOf(int32_t tag) const;

  /// Stands for as long as a container or record is read.
  class Nesting {
   public:
    explicit Nesting(RecordReader& reader);
    ~Nesting() { --reader_.depth_; }
    Nesting(const Nesting&) = delete;

   private:
    RecordReader& reader_;
  };

 private:
  int32_t depth_ = 0;
  size_t elements_ = 0;  ///< that all lists and maps so far have announced
  bool unknownTagsRefused_ = false;
  const RecordShapes* shapes_ = nullptr;
};

/// A thing with fields that travels through CompatibleDataIO.
class Record : public runtime::Object {
 public:
  /// The tag that stands before the record on the wire.
  virtual int32_t classId() const = 0;
  /// The fields in their fixed order; the tag is the codec's business.
  virtual void read(RecordReader& in) = 0;
  virtual void write(ByteWriter& out) const = 0;
  /// Takes fields from a document by their names; the others stay as they are. Throws ValueError
  /// for a name that is no field, and for a value that doesn't fit.
  virtual void set(const Value::Map& document) = 0;

  const runtime::ClassInfo& classOf() const override;
};

/// The base of every record class. Its methods work on the list that RECORD_FIELDS gives, and are
/// compiled once, in RecordBodies.cpp.
template <class T, int32_t ID>
class RecordOf : public Record {
 public:
  static constexpr int32_t CLASS_ID = ID;

  int32_t classId() const override { return ID; }
  void read(RecordReader& in) override;
  void write(ByteWriter& out) const override;
  void set(const Value::Map& document) override;
  static Ptr<Record> create();
};

/// Lists the fields of a record in wire order. The type of a field is its form on the wire:
/// - int8_t, int16_t, int32_t, float, double, bool and std::string stand bare;
/// - Ptr<record>, Value, std::optional<Bytes> and MaybeList follow a tag;
///   they are null when the wire has a null
///   or a value of another kind;
/// - std::map and Counted stand bare, each of their values follows a tag.
#define RECORD_FIELDS(...)                         \
  void fields(auto visit) {                        \
    visit(__VA_ARGS__);                            \
  }                                                \
  static constexpr std::string_view fieldNames() { \
    return #__VA_ARGS__;                           \
  }

/// A list that is never null on the wire.
template <class T>
struct Counted : std::vector<T> {
  using std::vector<T>::vector;
};

template <class T>
using MaybeList = std::optional<std::vector<T>>;
/// For readers to whom no list is the same as an empty one.
template <class T>
const std::vector<T>& orEmpty(const MaybeList<T>& list) {
  static const std::vector<T> empty;
  return list ? *list : empty;
}

template <class T>
using IdMap = std::map<int32_t, T>;
template <class T>
using TextMap = std::map<std::string, T, std::less<>>;

}  // namespace yolkmote
