/*
 * Reads and changes files by names relative to a folder, using POSIX calls and std::filesystem.
 * Names become paths in resolve(), or in resolveToChange() for whatever alters files, which also
 * refuses read-only folders. Lookups answer a missing file with false, -1, null or something
 * empty, while failed changes throw FileError. write() and writeDurably() build a new file beside
 * the target and rename it into place, whereas openToWrite() gives a stream that alters the file
 * itself.
 */
#include "platform/runtime/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <system_error>

namespace runtime {

namespace fs = std::filesystem;

namespace {

// The error number comes as an argument because calls made in between, such as a clean-up, may
// change errno.
[[noreturn]] void failFor(std::string_view name, const std::string& what, int error) {
  throw FileError(std::string(name) + " " + what + ": " + std::generic_category().message(error));
}

/// Everything written is readable by its owner alone, as an app's files on a phone are.
constexpr mode_t OWNER_ONLY = S_IRUSR | S_IWUSR;

void createFolderOf(const std::string& path, std::string_view name) {
  std::error_code error;
  fs::create_directories(fs::path(path).parent_path(), error);
  if (error) failFor(name, "can't get its folder", error.value());
}

/// Makes a new name in a folder outlast a loss of power.
void syncFolderOf(const std::string& path) {
  const int folder = open(fs::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  // The file is already in place by now, so a failure here isn't reported.
  if (folder < 0) return;
  fsync(folder);
  close(folder);
}

}  // namespace

// The stream owns its descriptor, so nobody else may close it.
FileStream::~FileStream() {
  close(file_);
}

void FileStream::fail(const char* what) const {
  failFor(name_, what, errno);
}

int64_t FileStream::size() const {
  struct stat status;
  if (fstat(file_, &status) != 0) fail("can't be measured");
  return status.st_size;
}

// Returns less than `length` only at the end of the file. A short count just continues the loop,
// and a call that a signal interrupted is repeated.
size_t FileStream::read(int64_t position, uint8_t* to, size_t length) const {
  size_t done = 0;
  while (done < length) {
    const ssize_t count = pread(file_, to + done, length - done, position + done);
    if (count == 0) break;
    if (count > 0) {
      done += count;
    } else if (errno != EINTR) {
      fail("can't be read");
    }
  }
  return done;
}

void FileStream::write(int64_t position, const uint8_t* from, size_t length) {
  size_t done = 0;
  while (done < length) {
    // pwrite may take only a part, so the loop goes on behind what is done. Like pread it names
    // its position and leaves the descriptor's own offset alone.
    const ssize_t count = pwrite(file_, from + done, length - done, position + done);
    if (count >= 0) {
      done += count;
    } else if (errno != EINTR) {
      fail("can't be written");
    }
  }
}

// Made absolute at once, so a later change of the working directory doesn't move the folder.
Folder::Folder(const std::string& path, Access access)
    : path_(fs::absolute(path).lexically_normal()), access_(access) {}

// Returns an empty path for a refused name. In /data, "a//./b" gives /data/a/b and "" gives /data
// itself, while "a/../b" is refused although it would stay inside.
std::string Folder::resolve(std::string_view name) const {
  if (path_.empty() || name.starts_with('/') ||
      name.find_first_of(std::string_view("\\\0", 2)) != std::string_view::npos)
    return {};
  std::string path = path_;
  while (!name.empty()) {
    // Without a slash find() gives npos, which min() cuts to the rest of the name.
    const size_t length = std::min(name.find('/'), name.size());
    const std::string_view part = name.substr(0, length);
    name.remove_prefix(std::min(length + 1, name.size()));
    if (part == "..") return {};
    if (part.empty() || part == ".") continue;
    if (!path.ends_with('/')) path += '/';
    path += part;
  }
  return path;
}

Folder Folder::folder(std::string_view name) const {
  Folder inner;
  // A refused name leaves the inner path empty, and resolve() then refuses every name in that
  // folder.
  inner.path_ = resolve(name);
  inner.access_ = access_;
  return inner;
}

bool Folder::exists(std::string_view name) const {
  std::error_code ignored;
  return fs::exists(resolve(name), ignored);
}

bool Folder::isFolder(std::string_view name) const {
  std::error_code ignored;
  return fs::is_directory(resolve(name), ignored);
}

int64_t Folder::size(std::string_view name) const {
  std::error_code error;
  const uintmax_t size = fs::file_size(resolve(name), error);
  return error ? -1 : static_cast<int64_t>(size);
}

std::vector<std::string> Folder::list(std::string_view name) const {
  std::vector<std::string> names;
  std::error_code error;
  // An error ends the listing without an exception, and the names found so far are returned.
  for (fs::directory_iterator entry(resolve(name), error), end; !error && entry != end;
       entry.increment(error))
    names.push_back(entry->path().filename());
  std::sort(names.begin(), names.end());
  return names;
}

std::vector<std::string> Folder::listAll(std::string_view name) const {
  std::vector<std::string> names;
  std::error_code error, ignored;
  for (fs::recursive_directory_iterator entry(resolve(name), error), end; !error && entry != end;
       entry.increment(error)) {
    // Relative to this folder, not to `name`: listAll("a") gives "a/b.txt", which read() takes as
    // it stands.
    if (entry->is_regular_file(ignored)) names.push_back(entry->path().lexically_relative(path_));
  }
  std::sort(names.begin(), names.end());
  return names;
}

std::optional<Bytes> Folder::read(std::string_view name) const {
  const Ptr<FileStream> file = openToRead(name);
  if (!file) return {};
  try {
    Bytes content(file->size());
    // The file may have shrunk since it was measured, so the content is cut to what was really
    // read.
    content.resize(file->read(0, content.data(), content.size()));
    return content;
  } catch (const FileError&) {
    return {};
  }
}

void Folder::write(std::string_view name, const Bytes& content) const {
  replace(name, content, false);
}

void Folder::writeDurably(std::string_view name, const Bytes& content) const {
  replace(name, content, true);
}

std::string Folder::resolveToChange(std::string_view name) const {
  const std::string path = resolve(name);
  // The folder itself is refused too, so remove("") can't delete everything in it.
  if (path.empty() || path == path_) throw FileError("no file can have this name");
  if (access_ != Access::Full) throw FileError(std::string(name) + " can't be changed: read-only");
  return path;
}

void Folder::replace(std::string_view name, const Bytes& content, bool durably) const {
  const std::string path = resolveToChange(name), part = path + ".part";
  createFolderOf(path, name);
  // One that a killed program has left behind.
  unlink(part.c_str());
  // O_EXCL demands a new file, so an existing one with other permissions, or a link, is never
  // written through.
  const int file = open(part.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, OWNER_ONLY);
  if (file < 0) failFor(name, "can't be written", errno);
  try {
    // Closes the descriptor when the block ends, before the rename or the clean-up.
    FileStream stream(file, std::string(name));
    stream.write(0, content.data(), content.size());
    // The content must reach the disk before the rename; otherwise a loss of power could leave the
    // new name on an incomplete file.
    if (durably && fsync(file) != 0) failFor(name, "can't be written", errno);
  } catch (const FileError&) {
    unlink(part.c_str());
    throw;
  }
  if (::rename(part.c_str(), path.c_str()) != 0) {
    // Saved because unlink() may overwrite errno.
    const int error = errno;
    unlink(part.c_str());
    failFor(name, "can't be put in place", error);
  }
  if (durably) syncFolderOf(path);
}

void Folder::rename(std::string_view name, std::string_view newName) const {
  // An existing file under the new name is replaced, as POSIX rename does.
  if (::rename(resolveToChange(name).c_str(), resolveToChange(newName).c_str()) != 0)
    failFor(name, "can't be renamed", errno);
}

void Folder::remove(std::string_view name) const {
  // A missing or refused name is no error, even in a read-only folder. Otherwise a folder goes
  // with all that it holds.
  if (!exists(name)) return;
  std::error_code error;
  fs::remove_all(resolveToChange(name), error);
  if (error) failFor(name, "can't be deleted", error.value());
}

Ptr<FileStream> Folder::openToRead(std::string_view name) const {
  const std::string path = resolve(name);
  std::error_code ignored;
  // Folders are turned away here, since open() would accept them for reading.
  if (!fs::is_regular_file(path, ignored)) return nullptr;
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  return file < 0 ? nullptr : std::make_shared<FileStream>(file, std::string(name));
}

Ptr<FileStream> Folder::openToWrite(std::string_view name) const {
  const std::string path = resolveToChange(name);
  createFolderOf(path, name);
  // Without O_TRUNC the old content stays, so that parts of it can be read and overwritten.
  const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, OWNER_ONLY);
  if (file < 0) failFor(name, "can't be opened", errno);
  return std::make_shared<FileStream>(file, std::string(name));
}

Folders& folders() {
  static Folders folders;
  return folders;
}

}  // namespace runtime
