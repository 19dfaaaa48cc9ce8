#pragma once

#include <string>
#include <vector>

#include "platform/runtime/ByteStream.h"

/// How an archive lies on the device: a grid of blocks. Block 0 holds the header, block 1 the
/// beginning of the table that tells which block follows which, block 2 that of the directory. All
/// others hold the contents of files, or more of the table and the directory.
namespace yolkmote::arfs {

using runtime::ByteReader;
using runtime::Bytes;
using runtime::ByteWriter;

constexpr int32_t BLKSIZE = 2048;
constexpr int32_t DATASIZE = BLKSIZE - 12;  ///< of a block that begins with its number
constexpr int32_t FIRST_BLOCKS = 3;
constexpr int32_t LARGEST_BLOCK = 0x7fffff;  ///< numbers have three bytes, signed

void writeInt3(ByteWriter& output, int32_t value);
int32_t readInt3(ByteReader& input);

/// A block of the header, the table or the directory.
struct SystemBlock {
  int32_t next = 0;  ///< 0 or below for none
  Bytes payload;

  Bytes save(int32_t block) const;
  /// Throws DataError when this isn't the block of that number.
  static SystemBlock load(int32_t block, const Bytes& bytes);
};

struct Header {
  static constexpr int32_t MAGICNO = 0x7C62EAB3, ARFS_VERSION = 21;

  int32_t version = ARFS_VERSION;
  int32_t lastBlkNo = 2;  ///< when the header was written; the size of the file tells the truth
  int32_t rootdirBlkNo = 2, savedDirBlkNo = 2;
  int32_t fatTableBlkNo = 1, savedFatTableBlkNo = 0;
  std::string comment;
  std::vector<int32_t> rmblks;  ///< chains that were still to be released

  Bytes save() const;
  static Header load(const Bytes& payload);
};

struct DirEntry {
  enum Type { NORMAL_FILE = 0, DIRECTORY_FILE = 1, REMOVED_FILE = 2 };
  static constexpr int32_t SIZE = 82;
  static constexpr size_t MAX_PATH_LENGTH = 64;  ///< bytes

  std::string fileName;
  int32_t type = NORMAL_FILE;
  int32_t size = 0;
  int32_t firstBlkNo = 0;

  void writeTo(ByteWriter& output) const;
  static DirEntry readFrom(ByteReader& input);
};

struct DirBlock {
  static constexpr size_t MAX_NUM_ENTRIES = 23;

  int32_t myBlkNo = 0;
  std::vector<DirEntry> entries;

  Bytes save(int32_t seqno) const;
  void load(const Bytes& payload);
};

}  // namespace yolkmote::arfs
