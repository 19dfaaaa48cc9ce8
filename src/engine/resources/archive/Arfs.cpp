/*
 * Keeps many files inside one container file made of equal blocks: a header, a table that chains
 * blocks together, a directory, and the contents. Opening reads these structures and mends them,
 * or makes them anew when the container is missing or too small. Creating, loading and unlinking
 * become requests in a queue, run within the call in sync mode and deferred in async mode; those
 * made while an async opening is pending wait for it. Changes are written in such an order that
 * one cut off halfway leaves at worst blocks without an owner or a second entry of one name, which
 * the next reading clears up.
 */
#include "engine/resources/archive/Arfs.h"

#include "engine/Engine.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/Text.h"
#include "util/Logger.h"

namespace yolkmote {

using arfs::ArfsTable;
using arfs::BLKSIZE;
using arfs::DirBlock;
using arfs::DirEntry;
using arfs::SystemBlock;
using runtime::DataError;
using runtime::FileError;

namespace {

/// The end of a path that is too long, from a whole character on.
std::string trimPath(const std::string& path) {
  // Keeps the last MAX_PATH_LENGTH bytes. Bytes of the form 10xxxxxx continue a UTF-8 character:
  // if the cut falls on the second byte of a three-byte one, two more bytes are skipped. Requests
  // and exists() trim alike, so a long path finds its file again.
  if (path.size() <= DirEntry::MAX_PATH_LENGTH) return path;
  size_t start = path.size() - DirEntry::MAX_PATH_LENGTH;
  while (start < path.size() && (path[start] & 0xc0) == 0x80) ++start;
  return path.substr(start);
}

/// An empty file has a block too.
size_t blockCount(size_t size) {
  // Rounds up: BLKSIZE bytes take one block, BLKSIZE + 1 take two.
  return std::max<size_t>((size + BLKSIZE - 1) / BLKSIZE, 1);
}

int64_t offsetOf(int32_t block) {
  // Widened before multiplying, since the product may exceed 32 bits.
  return int64_t{block} * BLKSIZE;
}

/// Calls `work` for each run of consecutive blocks: their first number, how many there are, and how
/// many came before.
template <class Work>
void forEachRun(const std::vector<int32_t>& blocks, Work work) {
  // For the blocks 5, 6, 7, 12 `work` gets (5, 3, 0) and then (12, 1, 3), so neighbours are read
  // or written in one go.
  for (size_t begin = 0, end; begin < blocks.size(); begin = end) {
    for (end = begin + 1; end < blocks.size() && blocks[end] == blocks[end - 1] + 1;) ++end;
    work(blocks[begin], end - begin, begin);
  }
}

}  // namespace

Arfs::Arfs(std::string baseFileName, std::string comment, bool useCacheDir)
    : topDir_(useCacheDir ? runtime::folders().cache : runtime::folders().storage),
      baseFileName_(std::move(baseFileName)),
      comment_(std::move(comment)) {}

void Arfs::warn(const std::string& message) const {
  Logger::warn("[Arfs:" + baseFileName_ + "] ", message);
}

// ---- opening and closing -------------------------------------------------------------------

void Arfs::beginOpening(bool asyncMode) {
  if (opened_)
    throw FileError(std::string("already opened as ") + (asyncMode_ ? "async mode" : "sync mode"));
  opened_ = true;
  asyncMode_ = asyncMode;
}

void Arfs::open() {
  beginOpening(false);
  try {
    setup();
  } catch (...) {
    // Lets the caller try to open again after a failure.
    opened_ = false;
    throw;
  }
  initialized_ = true;
}

void Arfs::openAsync(Later<void(bool)> callback) {
  beginOpening(true);
  // Kept as a member so that close() can withdraw it; the deferred call then finds nothing to do,
  // and the callback is not called.
  openCallback_ = std::move(callback);
  runtime::defer(guard(this, [this] {
    if (openCallback_) finishOpening();
  }));
}

void Arfs::finishOpening() {
  const auto callback = *std::exchange(openCallback_, std::nullopt);
  try {
    setup();
    initialized_ = true;
  } catch (const std::exception& error) {
    warn(error.what());
  }
  // After a failure this does nothing: the archive still counts as opened, and waiting requests
  // stay until close() cancels them. After success it merely defers them, so the callback hears of
  // the opening first.
  startRequests();
  callback(initialized_);
}

void Arfs::openArfsFile(const runtime::Folder& folder, const std::string& name) {
  if (!opened_) {
    topDir_ = folder;
    baseFileName_ = name;
  }
  open();
}

void Arfs::openArfsFileAsync(const runtime::Folder& folder, const std::string& name,
                             Later<void(bool)> callback) {
  if (!opened_) {
    topDir_ = folder;
    baseFileName_ = name;
  }
  openAsync(std::move(callback));
}

void Arfs::close(Later<void()> callback) {
  // The flags fall before anybody is told: a cancelled caller that makes a new request gets an
  // error, and a running processRequests() stops after the current one.
  opened_ = initialized_ = false;
  openCallback_.reset();
  basefile_ = nullptr;
  for (const Request& waiting : std::exchange(processQueue_, {})) Engine::attempt(waiting.cancel);
  if (asyncMode_) {
    runtime::defer(std::move(callback));
  } else {
    callback();
  }
}

void Arfs::dispose() {
  if (opened_) throw FileError("can not dispose archive file opened !");
  try {
    topDir_.remove(baseFileName_);
  } catch (const FileError& error) {
    warn(std::string("deleteFile failed. ") + error.what());
  }
}

void Arfs::setup() {
  // Asked before the file is opened for writing. A negative size means that there was none, which
  // needs no warning.
  const int64_t size = topDir_.size(baseFileName_);
  basefile_ = topDir_.openToWrite(baseFileName_);
  if (size >= arfs::FIRST_BLOCKS * BLKSIZE) return readArfsInfo();
  if (size >= 0) warn("file size was too small, then recreated.");
  makeArfsInfo();
}

void Arfs::makeArfsInfo() {
  systemBlocks_.clear();
  header_ = {};
  header_.comment = comment_;
  fatTable_ = {};
  fatTable_.addPart();
  dirTable_ = {{header_.rootdirBlkNo}};
  fatTable_.link(header_.rootdirBlkNo, -1);
  directory_.clear();
  // The file reaches its least size with the last of them, so a part of them counts as none.
  writeHeader();
  writeFat();
  writeDirectory();
}

// ---- reading the structures, and mending them ----------------------------------------------

void Arfs::readArfsInfo() {
  systemBlocks_.clear();
  // Counts whole blocks from 0: a file of ten and a half blocks ends with block 9.
  lastBlkNo_ =
      static_cast<int32_t>(std::min<int64_t>(basefile_->size() / BLKSIZE - 1, arfs::LARGEST_BLOCK));
  header_ = arfs::Header::load(readBlock(0).payload);
  const ArfsTable stored = readFat();
  // Starts empty and takes over from `stored` just the chains that the directory and its files
  // lead to. Blocks that nobody reaches thereby become free.
  fatTable_ = {};
  while (fatTable_.parts() < stored.parts()) fatTable_.addPart();
  readDirectory(stored);
  adoptFiles(stored);
  // Chains that were still to be released belong to nobody now.
  header_.rmblks.clear();
  // Dropped entries are written as removed before the table frees their blocks; the other way
  // round, an entry could lead to blocks already given to another file. Unchanged blocks are
  // skipped by writeBlock().
  writeDirectory();
  writeFat();
  writeHeader();
}

ArfsTable Arfs::readFat() {
  ArfsTable table;
  try {
    for (int32_t next = 1; next > 0;) {
      // The part's own `next` merely tells whether another follows; its place comes from the
      // number of parts read. If a later part is damaged, the earlier ones are used; without the
      // first, reading fails.
      const SystemBlock part = readBlock(ArfsTable::placeOf(table.parts()));
      table.loadPart(part.payload);
      next = part.next;
    }
  } catch (const DataError& error) {
    if (table.parts() == 0) throw;
    warn(error.what());
  }
  int32_t part = 0;
  for (const int32_t wrong : table.cutBehind(lastBlkNo_)) {
    if (wrong != 0)
      warn("FAT-" + runtime::toText(part) + " contains invalid block:" + runtime::toText(wrong) +
           ", lastBlock:" + runtime::toText(lastBlkNo_));
    ++part;
  }
  return table;
}

void Arfs::readDirectory(const ArfsTable& stored) {
  dirTable_.clear();
  int32_t block = header_.rootdirBlkNo;
  while (block <= lastBlkNo_ && fatTable_.isFree(block)) {
    // Once linked the block is no longer free, so a chain that leads back to itself ends the loop.
    // It joins the directory before it is read: a damaged block stays part of it, but those behind
    // it are given up.
    fatTable_.link(block, -1);
    if (!dirTable_.empty()) fatTable_.link(dirTable_.back().myBlkNo, block);
    dirTable_.push_back({block});
    try {
      const SystemBlock content = readBlock(block);
      dirTable_.back().load(content.payload);
      block = content.next == 0 ? 0 : stored.next(block);
    } catch (const DataError& error) {
      warn(error.what());
      break;
    }
  }
  if (dirTable_.empty()) throw DataError("no directory");
}

/// Only what the directory leads to is taken; of two files with one name the later one stays.
void Arfs::adoptFiles(const ArfsTable& stored) {
  directory_.clear();
  for (size_t block = dirTable_.size(); block-- > 0;) {
    for (size_t i = dirTable_[block].entries.size(); i-- > 0;) {
      DirEntry& entry = dirTable_[block].entries[i];
      if (entry.type == DirEntry::REMOVED_FILE) continue;
      const bool isOlder = directory_.count(entry.fileName);
      // Adopting enters the chain in the new table, so it isn't tried for an older entry. A broken
      // later entry doesn't take the name, which leaves an earlier one its chance.
      if (!isOlder && entry.size >= 0 &&
          fatTable_.adopt(stored, entry.firstBlkNo, blockCount(static_cast<size_t>(entry.size)),
                          lastBlkNo_)) {
        directory_[entry.fileName] = {block, i};
        continue;
      }
      if (!isOlder) warn("path has invalid block. path=" + entry.fileName);
      entry.type = DirEntry::REMOVED_FILE;
    }
  }
}

// ---- blocks --------------------------------------------------------------------------------

SystemBlock Arfs::readBlock(int32_t block) {
  Bytes bytes(BLKSIZE);
  if (basefile_->read(offsetOf(block), bytes.data(), bytes.size()) < bytes.size())
    throw DataError("no block " + runtime::toText(block));
  const SystemBlock content = SystemBlock::load(block, bytes);
  systemBlocks_[block] = std::move(bytes);
  return content;
}

void Arfs::writeBlock(int32_t block, const SystemBlock& content) {
  Bytes bytes = content.save(block);
  Bytes& written = systemBlocks_[block];
  // The copy is what the file is known to hold, so equal bytes need no write. It is replaced after
  // writing, so that a write that throws doesn't pass for done.
  if (written == bytes) return;
  basefile_->write(offsetOf(block), bytes.data(), bytes.size());
  written = std::move(bytes);
}

void Arfs::writeHeader() {
  writeBlock(0, {0, header_.save()});
}

// A chain of blocks is written from its end, so that none ever leads to one that isn't there.

void Arfs::writeFat() {
  int32_t next = 0;
  // With three parts, part 2 is written first with next 0, then part 1 leading to it, then part 0.
  for (int32_t part = fatTable_.parts(); part-- > 0;) {
    writeBlock(ArfsTable::placeOf(part), {next, fatTable_.savePart(part)});
    next = ArfsTable::placeOf(part);
  }
}

void Arfs::writeDirectory() {
  int32_t next = 0;
  for (size_t i = dirTable_.size(); i-- > 0;) {
    writeBlock(dirTable_[i].myBlkNo, {next, dirTable_[i].save(static_cast<int32_t>(i))});
    next = dirTable_[i].myBlkNo;
  }
}

void Arfs::writeDataBlocks(const std::vector<int32_t>& blocks, const Bytes& content) {
  Bytes padded = content;
  padded.resize(blocks.size() * BLKSIZE);
  forEachRun(blocks, [&](int32_t first, size_t count, size_t before) {
    basefile_->write(offsetOf(first), padded.data() + before * BLKSIZE, count * BLKSIZE);
  });
}

// ---- requests ------------------------------------------------------------------------------

void Arfs::request(Request request) {
  if (!opened_) throw FileError("Arfs not opened");
  processQueue_.push_back(std::move(request));
  startRequests();
}

void Arfs::startRequests() {
  // While busy, a request made from a callback is just queued, and the running loop reaches it. In
  // sync mode, therefore, a request is answered before the call returns unless it comes from
  // within another one.
  if (!initialized_ || busy_ || processQueue_.empty()) return;
  busy_ = true;
  if (!asyncMode_) return processRequests();
  runtime::defer(guard(this, [this] { processRequests(); }));
}

void Arfs::processRequests() {
  while (initialized_ && !processQueue_.empty()) {
    // Taken out before it runs, since its callback may add requests or close the archive.
    const Request request = std::move(processQueue_.front());
    processQueue_.pop_front();
    Engine::attempt(request.run);
  }
  busy_ = false;
}

bool Arfs::change(const std::function<void()>& work) {
  try {
    work();
    return true;
  } catch (const FileError& error) {
    warn(error.what());
  }
  try {
    // The failed work may have changed the tables in memory already, so they are read back from
    // the file. If that fails too, requests wait until the archive is closed.
    readArfsInfo();
  } catch (const std::exception& error) {
    warn(error.what());
    initialized_ = false;
  }
  return false;
}

void Arfs::create(const std::string& path, Ptr<const Bytes> content, Later<void(bool)> callback) {
  request({[=, this, name = trimPath(path)] { callback(change([&] { store(name, *content); })); },
           [callback] { callback(false); }});
}

void Arfs::load(const std::string& path, Later<void(Ptr<const Bytes>)> callback) {
  request({[=, this, name = trimPath(path)] { callback(read(name)); },
           [callback] { callback(nullptr); }});
}

void Arfs::unlink(const std::string& path, Later<void(bool)> callback) {
  request({[=, this, name = trimPath(path)] {
             callback(directory_.count(name) && change([&] { remove(name); }));
           },
           [callback] { callback(false); }});
}

bool Arfs::exists(const std::string& path) const {
  if (!opened_) throw FileError("Arfs not opened");
  // Answers from memory without queueing, so a file whose creation still waits isn't there yet.
  return initialized_ && directory_.count(trimPath(path));
}

std::vector<std::string> Arfs::list() const {
  std::vector<std::string> names;
  for (const auto& [name, place] : directory_) names.push_back(name);
  return names;
}

// ---- files ---------------------------------------------------------------------------------

void Arfs::store(const std::string& name, const Bytes& content) {
  if (content.size() > std::numeric_limits<int32_t>::max()) throw FileError("too large a file");
  const Place place = reserveDirEntry();
  const std::vector<int32_t> blocks = fatTable_.reserve(blockCount(content.size()));
  // Contents go to fresh blocks, then the table, then the entry that leads to them. Until the
  // directory is written, an older file of this name stays whole; replacing it thus needs room for
  // both.
  writeDataBlocks(blocks, content);
  writeFat();
  entryAt(place) = {name, DirEntry::NORMAL_FILE, static_cast<int32_t>(content.size()),
                    blocks.front()};
  writeDirectory();
  // `directory_` still leads to the old entry here, and remove() erases the name, so the new place
  // has to be set afterwards.
  if (directory_.count(name)) remove(name);
  directory_[name] = place;
}

void Arfs::remove(const std::string& name) {
  const Place place = directory_.at(name);
  directory_.erase(name);
  entryAt(place).type = DirEntry::REMOVED_FILE;
  // The entry goes before its blocks are released. If this is cut off in between, they belong to
  // nobody and the next reading frees them.
  writeDirectory();
  fatTable_.release(entryAt(place).firstBlkNo);
  writeFat();
}

Ptr<const Bytes> Arfs::read(const std::string& name) const {
  const auto found = directory_.find(name);
  if (found == directory_.end()) return nullptr;
  const DirEntry& entry = entryAt(found->second);
  const std::vector<int32_t> blocks = fatTable_.chain(entry.firstBlkNo);
  const auto content = std::make_shared<Bytes>(blocks.size() * BLKSIZE);
  size_t total = 0;
  try {
    forEachRun(blocks, [&](int32_t first, size_t count, size_t before) {
      total +=
          basefile_->read(offsetOf(first), content->data() + before * BLKSIZE, count * BLKSIZE);
    });
  } catch (const FileError& error) {
    warn(error.what());
  }
  // Whole blocks are expected, padding included; the content is cut to its true size after this
  // check.
  if (total < content->size()) return nullptr;
  content->resize(static_cast<size_t>(entry.size));
  return content;
}

/// The first block with room gives a new entry, or that of a removed file.
Arfs::Place Arfs::reserveDirEntry() {
  for (size_t i = 0; i < dirTable_.size(); ++i) {
    auto& entries = dirTable_[i].entries;
    if (entries.size() < DirBlock::MAX_NUM_ENTRIES) {
      // Marked as removed until store() fills it in, so that the slot doesn't count as a file.
      entries.push_back({"", DirEntry::REMOVED_FILE});
      return {i, entries.size() - 1};
    }
    const auto removed = std::ranges::find(entries, DirEntry::REMOVED_FILE, &DirEntry::type);
    if (removed != entries.end()) return {i, static_cast<size_t>(removed - entries.begin())};
  }
  const int32_t block = fatTable_.reserve(1).front();
  // Linked in memory alone; store() writes the table before the directory, so the new block is
  // chained by the time it is written.
  fatTable_.link(dirTable_.back().myBlkNo, block);
  dirTable_.push_back({block, {{"", DirEntry::REMOVED_FILE}}});
  return {dirTable_.size() - 1, 0};
}

void Arfs::checkBlockAllocation(const std::vector<std::string>& verifyFiles) const {
  Logger::debug("---- checkBlockAllocation ----");
  std::map<int32_t, std::string> owners = {{0, "the header"}};
  const auto claim = [&](int32_t block, const std::string& owner) {
    const auto [other, isFree] = owners.emplace(block, owner);
    if (!isFree) Logger::debug("{} was already used by {}", block, other->second);
  };
  for (const DirBlock& block : dirTable_) claim(block.myBlkNo, "the directory");
  for (const auto& [name, place] : directory_) {
    const DirEntry& entry = entryAt(place);
    const std::vector<int32_t> blocks = fatTable_.chain(entry.firstBlkNo);
    Logger::debug("checking path: {}, size: {}", name, entry.size);
    std::string chain;
    for (const int32_t block : blocks) {
      claim(block, name);
      chain += runtime::toText(block) + " ";
    }
    if (std::ranges::count(verifyFiles, name)) Logger::debug("FAT chain: {}", chain);
    const auto expected = static_cast<int32_t>(blockCount(static_cast<size_t>(entry.size)));
    if (static_cast<int32_t>(blocks.size()) != expected) {
      Logger::debug("occupiedBlockNum was invalid: {}, actual blocks: {}", expected,
                    static_cast<int32_t>(blocks.size()));
    }
  }
}

}  // namespace yolkmote
