#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Value.h"

namespace runtime {

/// A record that stores keep. It brings its own form of bytes, and a class description, added to
/// `classes`, whose name tells stores what to make of them.
class StoredRecord : public Object {
 public:
  virtual void writeExternal(ByteWriter& output) const = 0;
  virtual void readExternal(ByteReader& input) = 0;
};

/// What a store held is damaged or gone. Opened again, the store is empty.
class StoreLostError : public FileError {
 public:
  using FileError::FileError;
};

/// A few values under keys that outlast the program: texts, numbers, bytes and records. Each store
/// has a name and a file of its own in the storage folder.
class ObjectStore {
 public:
  /// A store that was never written is empty. Throws FileError when it can't be opened; a damaged
  /// one is put aside as NAME.damaged, which is a StoreLostError.
  explicit ObjectStore(std::string name);
  ObjectStore(const ObjectStore&) = delete;
  ObjectStore& operator=(const ObjectStore&) = delete;
  virtual ~ObjectStore() = default;

  const std::string& name() const { return name_; }
  std::vector<std::string> keys() const;
  /// Null for a key that isn't there. A record is read now: what its reader throws comes through.
  Value get(std::string_view key) const;
  /// Null takes the key out. Throws ValueError for a value that stores don't keep.
  void set(const std::string& key, Value value);

  /// Writes all keys at once. When it returns they are on the device, whatever becomes of the
  /// program; `durably`, which takes long, they outlast a loss of power, too. When it throws
  /// (FileError, or what a record's writer throws) the store is there as it was before.
  void flush(bool durably = false);
  /// Takes all keys out, on the device too.
  void erase();
  /// The same, but the content is kept in the store NAME.damaged.
  void putAside();

 protected:
  /// Added to the name of what is put aside.
  static constexpr const char* DAMAGED = ".damaged";

  struct Unread {};
  ObjectStore(std::string name, Unread) : name_(std::move(name)) {}

  /// Where stores keep their files.
  static Folder place();
  /// Hands the content of a file over and answers whether there is one. When `take` throws
  /// DataError, the file is put aside.
  bool open(const std::string& file, const std::function<void(const Bytes&)>& take);
  StoreLostError damaged(const DataError& error) const;
  /// Takes what save() was given; throws DataError when it isn't that.
  void restore(const Bytes& content);

 private:
  struct Entry {
    Value value;
    std::string recordClass;  ///< the value is the bytes of a record of this class, not yet read
  };

  virtual void save(const Bytes& content, bool durably);

  std::string name_;
  std::map<std::string, Entry, std::less<>> entries_;
};

}  // namespace runtime
