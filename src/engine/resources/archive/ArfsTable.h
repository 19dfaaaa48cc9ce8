#pragma once

#include "engine/resources/archive/ArfsFormat.h"

namespace yolkmote::arfs {

/// Tells for every block of an archive which one follows it in its chain: 0 for a free block, -1
/// for the last of a chain. The table lies in parts, each in a block of its own.
class ArfsTable {
 public:
  static constexpr int32_t FATSIZE = 678;  ///< blocks that a part describes

  /// The place of a part: the last block that the part before describes.
  static int32_t placeOf(int32_t part) { return part == 0 ? 1 : part * FATSIZE - 1; }
  int32_t parts() const { return static_cast<int32_t>(entries_.size()) / FATSIZE; }
  /// Adds a part, in which nothing is taken.
  void addPart();

  int32_t next(int32_t block) const;  ///< 0 for blocks that no part describes
  bool isFree(int32_t block) const;   ///< for a chain to take it
  void link(int32_t block, int32_t next) { entries_.at(static_cast<size_t>(block)) = next; }
  std::vector<int32_t> chain(int32_t first) const;

  /// Takes the lowest free blocks and links them, in rising order. Throws FileError when the
  /// archive can't grow so far.
  std::vector<int32_t> reserve(size_t count);
  void release(int32_t first);

  /// Takes over a chain from the table as it was stored. False, and nothing is taken, when it is
  /// shorter than `count`, leads behind `lastBlock` or meets a block that was free or is taken.
  bool adopt(const ArfsTable& stored, int32_t first, size_t count, int32_t lastBlock);

  Bytes savePart(int32_t part) const;
  void loadPart(const Bytes& payload);
  /// Frees what lies behind the end of the file and ends the chains that lead there. Answers the
  /// last wrong number in each part, 0 for none.
  std::vector<int32_t> cutBehind(int32_t lastBlock);

 private:
  std::vector<int32_t> entries_;
};

}  // namespace yolkmote::arfs
