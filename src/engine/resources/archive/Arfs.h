#pragma once

#include <deque>
#include <map>

#include "engine/resources/archive/ArfsTable.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Bytes;
using runtime::Later;
using runtime::Ptr;

/// Many small files in a single one. Requests are served one at a time, in their order. After
/// openAsync() their callbacks come in a later frame, after open() inside the call.
///
/// Whenever the program ends in the middle of a change, a file has its old content or the new one:
/// contents are written to free blocks, then the table, then the directory, and only then are old
/// blocks free. What a broken end leaves taken is free again after the next opening.
class Arfs {
 public:
  /// The file lies in the cache folder or, else, in the storage folder. The comment is kept in it.
  Arfs(std::string baseFileName, std::string comment, bool useCacheDir = true);

  /// Makes a missing archive. Throws FileError or DataError when it can't be used.
  void open();
  /// Tells whether the archive can be used. One that can't has to be closed and disposed.
  void openAsync(Later<void(bool)> callback = {});
  // The same for any file, which becomes the archive's.
  void openArfsFile(const runtime::Folder& folder, const std::string& name);
  void openArfsFileAsync(const runtime::Folder& folder, const std::string& name,
                         Later<void(bool)> callback = {});
  bool isOpened() const { return opened_; }
  bool wasOpenProcessCompleted() const { return opened_ && initialized_; }
  const std::string& baseDirName() const { return baseFileName_; }

  /// Ends the requests that wait, as if they had failed.
  void close(Later<void()> callback = {});
  /// Deletes the file of a closed archive, which may be opened afresh afterwards.
  void dispose();

  // Requests. Each throws FileError when the archive isn't open; before it is ready, they wait.
  // Files go by the last 64 bytes of their path.

  /// Puts a file in place of any of that path, and tells whether it is stored.
  void create(const std::string& path, Ptr<const Bytes> content, Later<void(bool)> callback = {});
  /// Null when there is no such file or it can't be read.
  void load(const std::string& path, Later<void(Ptr<const Bytes>)> callback);
  /// Tells whether there was such a file and it is gone.
  void unlink(const std::string& path, Later<void(bool)> callback = {});

  bool exists(const std::string& path) const;  ///< false while the archive is being opened
  std::vector<std::string> list() const;
  bool isBusyState() const { return busy_ || !processQueue_.empty(); }
  /// Logs the chains of all files that are wrong, and those of the files named.
  void checkBlockAllocation(const std::vector<std::string>& verifyFiles = {}) const;

  const runtime::Life& life() const { return life_; }

 private:
  struct Place {
    size_t block, entry;
  };
  struct Request {
    std::function<void()> run, cancel;
  };

  void beginOpening(bool asyncMode);
  void setup();
  void finishOpening();

  // The structures, in memory as long as the archive is open.
  void makeArfsInfo();
  void readArfsInfo();
  arfs::ArfsTable readFat();
  void readDirectory(const arfs::ArfsTable& stored);
  void adoptFiles(const arfs::ArfsTable& stored);
  void writeFat();
  void writeDirectory();
  void writeHeader();

  arfs::SystemBlock readBlock(int32_t block);
  void writeBlock(int32_t block, const arfs::SystemBlock& content);
  void writeDataBlocks(const std::vector<int32_t>& blocks, const Bytes& content);

  void request(Request request);
  void startRequests();
  void processRequests();
  /// Runs a change. When it fails, the archive is as the file tells; the answer is false then.
  bool change(const std::function<void()>& work);

  void store(const std::string& name, const Bytes& content);
  void remove(const std::string& name);
  Ptr<const Bytes> read(const std::string& name) const;
  Place reserveDirEntry();
  arfs::DirEntry& entryAt(const Place& place) {
    return dirTable_[place.block].entries[place.entry];
  }
  const arfs::DirEntry& entryAt(const Place& place) const {
    return dirTable_[place.block].entries[place.entry];
  }
  void warn(const std::string& message) const;

  runtime::Folder topDir_;
  std::string baseFileName_;
  const std::string comment_;
  Ptr<runtime::FileStream> basefile_;
  int32_t lastBlkNo_ = 0;

  bool opened_ = false, initialized_ = false, asyncMode_ = false;
  std::optional<Later<void(bool)>> openCallback_;  ///< while the archive waits to be opened
  std::deque<Request> processQueue_;
  bool busy_ = false;

  arfs::Header header_;
  arfs::ArfsTable fatTable_;
  std::vector<arfs::DirBlock> dirTable_;
  std::map<std::string, Place> directory_;
  std::map<int32_t, Bytes> systemBlocks_;  ///< as they are in the file
  runtime::Life life_;
};

}  // namespace yolkmote
