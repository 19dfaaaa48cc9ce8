/*
 * Holds a store's values in a map in memory and moves them to and from its file as one block. The
 * constructor has open() read the file and restore() check and parse it; from then on get(), set()
 * and keys() touch the map alone, and nothing reaches the device until flush() builds the whole
 * block and passes it to the virtual save(). A record read from a file stays as raw bytes beside
 * its class name until get() asks for it, while a value given to set() stays as it is until
 * flush().
 */
#include "platform/runtime/ObjectStore.h"

#include <stdexcept>

#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Crypto.h"

namespace runtime {

namespace {

// A store's file: the SHA-256 of all that follows, the number of entries, then for each its key,
// its kind and its value.
enum class Kind : uint8_t { Text = 1, Int, Number, Bytes, Record };

constexpr size_t DIGEST_SIZE = 32;

void writeBytes(ByteWriter& out, const Bytes& bytes) {
  out.u32(static_cast<uint32_t>(bytes.size()));
  out.append(bytes);
}

void writeKind(ByteWriter& out, Kind kind) {
  out.u8(static_cast<uint8_t>(kind));
}

void writeRecord(ByteWriter& out, const std::string& recordClass, const Bytes& content) {
  writeKind(out, Kind::Record);
  out.text(recordClass);
  writeBytes(out, content);
}

// An int is asked for before a number, so that it keeps its own kind when it is read back.
void writeValue(ByteWriter& out, const Value& value) {
  if (value.isText()) {
    writeKind(out, Kind::Text);
    const std::string& text = value.asText();
    writeBytes(out, {text.begin(), text.end()});
  } else if (value.isInt()) {
    writeKind(out, Kind::Int);
    out.i32(value.asInt());
  } else if (value.isNumber()) {
    writeKind(out, Kind::Number);
    out.f64(value.asNumber());
  } else if (value.isBytes()) {
    writeKind(out, Kind::Bytes);
    writeBytes(out, value.asBytes());
  } else {
    const auto record = value.as<StoredRecord>();
    // Written apart first, because the record's length must stand before its content.
    ByteWriter content;
    record->writeExternal(content);
    writeRecord(out, record->classOf().name(), content.bytes());
  }
}

// For a record this gives the raw bytes; restore() has already read the class name that stands
// between the kind and the length.
Value readValue(Kind kind, ByteReader& in) {
  switch (kind) {
    case Kind::Text:
      return in.chars(in.u32());
    case Kind::Int:
      return in.i32();
    case Kind::Number:
      return in.f64();
    case Kind::Bytes:
    case Kind::Record:
      return in.bytes(in.u32());
  }
  throw DataError("a value of an unknown kind");
}

}  // namespace

// The other constructor sets the name first, as open() needs it. Subclasses that read from
// elsewhere call that one directly.
ObjectStore::ObjectStore(std::string name) : ObjectStore(std::move(name), Unread()) {
  open(name_, [this](const Bytes& content) { restore(content); });
}

Folder ObjectStore::place() {
  return folders().storage.folder("stores");
}

bool ObjectStore::open(const std::string& file, const std::function<void(const Bytes&)>& take) {
  const auto content = place().read(file);
  // A file that exists but can't be read must not pass for a new store: the next flush() would
  // write over it.
  if (!content && place().exists(file)) throw FileError("the store " + name_ + " can't be read");
  if (!content) return false;
  try {
    take(*content);
    return true;
  } catch (const DataError& error) {
    // With the file renamed, the next opening finds none and starts empty. Other exceptions than
    // DataError leave the file where it is.
    place().rename(file, file + DAMAGED);
    throw damaged(error);
  }
}

StoreLostError ObjectStore::damaged(const DataError& error) const {
  return StoreLostError("the store " + name_ + " is damaged and was put aside: " + error.what());
}

void ObjectStore::restore(const Bytes& content) {
  ByteReader in(content);
  const Bytes digest = in.bytes(DIGEST_SIZE);
  if (digest != sha256({content.begin() + DIGEST_SIZE, content.end()}))
    throw DataError("its digest doesn't match");
  // Filled apart and moved into place at the end, so that a DataError halfway leaves the present
  // entries untouched.
  std::map<std::string, Entry, std::less<>> entries;
  for (uint32_t left = in.u32(); left > 0; --left) {
    const std::string key = in.text();
    const Kind kind{in.u8()};
    std::string recordClass = kind == Kind::Record ? in.text() : "";
    entries[key] = {readValue(kind, in), std::move(recordClass)};
  }
  entries_ = std::move(entries);
}

std::vector<std::string> ObjectStore::keys() const {
  std::vector<std::string> keys;
  for (const auto& [key, entry] : entries_) keys.push_back(key);
  return keys;
}

Value ObjectStore::get(std::string_view key) const {
  const auto found = entries_.find(key);
  if (found == entries_.end()) return nullptr;
  const auto& [value, recordClass] = found->second;
  // No class name means a plain value or a record from set(), handed out as it is. A record still
  // in bytes is built anew at every call, so changes to it reach the store only through set().
  if (recordClass.empty()) return value;
  const ClassInfo* info = classes::find(recordClass);
  if (!info) throw std::logic_error("a record of the unknown class " + recordClass);
  const auto record = std::dynamic_pointer_cast<StoredRecord>(info->create());
  if (!record) throw std::logic_error(recordClass + " is no record for stores");
  ByteReader in(value.asBytes());
  record->readExternal(in);
  return record;
}

void ObjectStore::set(const std::string& key, Value value) {
  if (value.isNull()) {
    entries_.erase(key);
    return;
  }
  // Called just for its exception, before the map is changed.
  if (!value.isText() && !value.isNumber() && !value.isBytes()) value.as<StoredRecord>();
  entries_[key] = {std::move(value), ""};
}

void ObjectStore::flush(bool durably) {
  ByteWriter out;
  out.u32(static_cast<uint32_t>(entries_.size()));
  for (const auto& [key, entry] : entries_) {
    out.text(key);
    if (entry.recordClass.empty()) {
      writeValue(out, entry.value);
    } else {
      // Bytes from the file go back unread, so a record survives flush() even when its class isn't
      // known to `classes`.
      writeRecord(out, entry.recordClass, entry.value.asBytes());
    }
  }
  // The digest covers the count and all entries. All of it is built before save(), so a record's
  // writer that throws leaves the file alone.
  Bytes content = sha256(out.bytes());
  content.insert(content.end(), out.bytes().begin(), out.bytes().end());
  save(content, durably);
}

// The file remains, holding the digest and a count of 0.
void ObjectStore::erase() {
  entries_.clear();
  flush();
}

// Since save() goes by name_, a change of name sends the same content to the other store. That
// copy is written durably before erase() empties this one, and if writing fails, the name comes
// back and the entries stay. An empty store returns at once and so doesn't replace an earlier
// copy.
void ObjectStore::putAside() {
  if (entries_.empty()) return;
  const std::string name = name_;
  name_ += DAMAGED;
  try {
    flush(true);
  } catch (...) {
    name_ = name;
    throw;
  }
  name_ = name;
  erase();
}

void ObjectStore::save(const Bytes& content, bool durably) {
  durably ? place().writeDurably(name_, content) : place().write(name_, content);
}

}  // namespace runtime
