/*
 * Keeps the chains of blocks in one array, where the entry of a block is the number of the next.
 * New chains come from reserve(), which adds parts when the free blocks run out; stored ones come
 * in through adopt(), which checks them against what is already taken. The parts form a chain of
 * their own, whose blocks are never handed out to files.
 */
#include "engine/resources/archive/ArfsTable.h"

#include "platform/runtime/Files.h"

namespace yolkmote::arfs {

namespace {
/// The last block of each part is kept for the next part.
bool isForParts(int32_t block) {
  // With 678 blocks in a part these are 677, 1355 and so on, the places of the second and third
  // part.
  return block % ArfsTable::FATSIZE == ArfsTable::FATSIZE - 1;
}
}  // namespace

// The first part marks the header and itself as taken, blocks 0 and 1. Block 2 is still free then,
// so it has to be linked before reserve() could hand it out. A third part links 677 to 1355 and
// ends the chain there.
void ArfsTable::addPart() {
  const int32_t part = parts();
  entries_.resize(entries_.size() + FATSIZE);
  link(part == 0 ? 0 : placeOf(part - 1), part == 0 ? -1 : placeOf(part));
  link(placeOf(part), -1);
}

int32_t ArfsTable::next(int32_t block) const {
  const auto index = static_cast<size_t>(block);
  return block >= 0 && index < entries_.size() ? entries_[index] : 0;
}

bool ArfsTable::isFree(int32_t block) const {
  return block > 0 && block < parts() * FATSIZE && next(block) == 0 && !isForParts(block);
}

// Stops at 0 as well as at -1, and needs a chain without a loop; adopt() lets none in from a
// stored table.
std::vector<int32_t> ArfsTable::chain(int32_t first) const {
  std::vector<int32_t> blocks;
  for (int32_t block = first; block > 0; block = next(block)) blocks.push_back(block);
  return blocks;
}

// Links only after all blocks are found, so a full archive throws without a chain half made. If 5,
// 6 and 9 are the lowest free blocks, a count of 3 gives 5 -> 6 -> 9 -> -1.
std::vector<int32_t> ArfsTable::reserve(size_t count) {
  std::vector<int32_t> blocks;
  for (int32_t block = 0; blocks.size() < count; ++block) {
    if (block > LARGEST_BLOCK) throw runtime::FileError("the archive is full");
    if (block == static_cast<int32_t>(entries_.size())) addPart();
    if (isFree(block)) blocks.push_back(block);
  }
  for (size_t i = 0; i < count; ++i) link(blocks[i], i + 1 < count ? blocks[i + 1] : -1);
  return blocks;
}

void ArfsTable::release(int32_t first) {
  for (int32_t block : chain(first)) link(block, 0);
}

// This table needs its parts before, as isFree() refuses blocks beyond them. A stored loop 5 -> 6
// -> 5 takes 5 and 6, then meets 5 as taken; the walk ends on a positive number, so both are freed
// again. A chain longer than `count` is taken over whole.
bool ArfsTable::adopt(const ArfsTable& stored, int32_t first, size_t count, int32_t lastBlock) {
  std::vector<int32_t> blocks;
  int32_t block = first;
  const auto isSound = [&] {
    return block <= lastBlock && stored.next(block) != 0 && isFree(block);
  };
  for (; block > 0 && isSound(); block = stored.next(block)) {
    link(block, -1);  // taken at once, so that a chain that returns is found out
    blocks.push_back(block);
  }
  const bool isWhole = block <= 0 && blocks.size() >= count;
  for (size_t i = 0; i < blocks.size(); ++i) {
    const int32_t following = i + 1 < blocks.size() ? blocks[i + 1] : -1;
    link(blocks[i], isWhole ? following : 0);
  }
  return isWhole;
}

Bytes ArfsTable::savePart(int32_t part) const {
  ByteWriter output;
  for (int32_t i = 0; i < FATSIZE; ++i) writeInt3(output, next(part * FATSIZE + i));
  return output.take();
}

void ArfsTable::loadPart(const Bytes& payload) {
  ByteReader input(payload);
  // A short payload leaves the rest of the part at 0, which means free.
  const size_t end = entries_.size() + FATSIZE;
  while (entries_.size() < end && input.remaining() >= 3) entries_.push_back(readInt3(input));
  entries_.resize(end);
}

// With a last block of 10, the chain 8 -> 12 -> 13 is cut to 8 -> -1, blocks 12 and 13 become
// free, and the answer for the part is 13, the last one found.
std::vector<int32_t> ArfsTable::cutBehind(int32_t lastBlock) {
  std::vector<int32_t> wrong(static_cast<size_t>(parts()));
  for (int32_t block = 0; block < static_cast<int32_t>(entries_.size()); ++block) {
    int32_t& next = entries_[static_cast<size_t>(block)];
    if (isForParts(block) || next == 0) continue;
    int32_t& found = wrong[static_cast<size_t>(block / FATSIZE)];
    if (block > lastBlock) {
      found = block;
      next = 0;
    } else if (next > lastBlock) {
      found = next;
      next = -1;
    }
  }
  return wrong;
}

}  // namespace yolkmote::arfs
