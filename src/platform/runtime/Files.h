#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "platform/runtime/Value.h"

namespace runtime {

/// Thrown when a file can't be written or deleted, or breaks while it is read; tells why.
class FileError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// An open file, read and written at any position.
class FileStream {
 public:
  FileStream(int descriptor, std::string name) : file_(descriptor), name_(std::move(name)) {}
  FileStream(const FileStream&) = delete;
  FileStream& operator=(const FileStream&) = delete;
  ~FileStream();

  int64_t size() const;
  /// Answers how many bytes were read: fewer than `length` only at the end of the file.
  size_t read(int64_t position, uint8_t* to, size_t length) const;
  void write(int64_t position, const uint8_t* from, size_t length);

 private:
  [[noreturn]] void fail(const char* what) const;

  int file_;
  std::string name_;
};

/// A folder of the device and what lies below it. Names are relative to it, with "/" between their
/// parts. A name that could lead out of it names a missing file.
class Folder {
 public:
  enum class Access { ReadOnly, Full };

  /// No place on the device: every file is missing and none can be written.
  Folder() = default;
  explicit Folder(const std::string& path, Access access = Access::Full);

  /// The full path of a name, for libraries that open files themselves. Empty for a name that is
  /// refused: an absolute one, or one with "..", a backslash or a NUL in it.
  std::string resolve(std::string_view name) const;
  /// A folder in this one; it needn't exist yet.
  Folder folder(std::string_view name) const;

  bool exists(std::string_view name) const;  ///< a file or a folder
  bool isFolder(std::string_view name) const;
  /// The size of a file, -1 when it is missing.
  int64_t size(std::string_view name) const;
  /// The names of the files and folders in a folder, ascending.
  std::vector<std::string> list(std::string_view name = "") const;
  /// All files below a folder, ascending, named so that this folder's other functions take them.
  std::vector<std::string> listAll(std::string_view name = "") const;

  /// The whole file; nothing when it is missing or can't be read.
  std::optional<Bytes> read(std::string_view name) const;
  /// Puts a whole file in place, and the folders above it: readers find the old content or the new
  /// one, never a part. What can't be written leaves the old content and throws FileError.
  void write(std::string_view name, const Bytes& content) const;
  /// As write(), and the content outlasts a loss of power from here on. Slow.
  void writeDurably(std::string_view name, const Bytes& content) const;
  /// Replaces what already has the new name.
  void rename(std::string_view name, std::string_view newName) const;
  /// Deletes a file, or a folder with all that it holds; nothing happens when it is missing.
  void remove(std::string_view name) const;

  /// Null when the file is missing.
  Ptr<FileStream> openToRead(std::string_view name) const;
  /// Keeps the content of the file, or makes an empty one.
  Ptr<FileStream> openToWrite(std::string_view name) const;

 private:
  std::string resolveToChange(std::string_view name) const;
  void replace(std::string_view name, const Bytes& content, bool durably) const;

  std::string path_;
  Access access_ = Access::ReadOnly;
};

/// Where the program's files lie. Set once, at the start.
struct Folders {
  Folder package;  ///< what came with the program; read-only
  Folder storage;  ///< what must be kept
  Folder cache;    ///< what can be fetched again
};
Folders& folders();

}  // namespace runtime
