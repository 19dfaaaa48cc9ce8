/*
 * Turns the blocks of an archive into bytes and back. A Header or DirBlock is saved to a payload
 * first, and SystemBlock puts the block's number, its successor and the payload's length before
 * it; loading takes the same steps backwards. Each pair of functions has to keep the same order
 * and widths of fields, as the bytes carry no names.
 */
#include "engine/resources/archive/ArfsFormat.h"

#include <algorithm>

namespace yolkmote::arfs {

using runtime::DataError;

void writeInt3(ByteWriter& output, int32_t value) {
  output.u8(static_cast<uint32_t>(value) >> 16 & 0xff);
  output.u16(static_cast<uint32_t>(value) & 0xffff);
}

// The high byte is read with its sign, so that negative numbers survive: -1 is written as ff and
// ffff and comes back as -1 * 65536 + 65535 = -1.
int32_t readInt3(ByteReader& input) {
  const int32_t high = input.i8();
  return high * 0x10000 + input.u16();
}

Bytes SystemBlock::save(int32_t block) const {
  if (payload.size() > DATASIZE) throw std::length_error("too much for a block of an archive");
  ByteWriter output;
  output.i32(block);
  output.i32(next);
  output.i32(static_cast<int32_t>(payload.size()));
  output.append(payload);
  Bytes bytes = output.take();
  // Zeros fill the block up to 2048 bytes. The three numbers before the payload take 12, so the
  // check above makes sure that nothing is cut off here.
  bytes.resize(BLKSIZE);
  return bytes;
}

SystemBlock SystemBlock::load(int32_t block, const Bytes& bytes) {
  ByteReader input(bytes);
  // A block that was never written, or holds the bytes of another one, is found out by its number.
  if (input.i32() != block) throw DataError("another block than " + std::to_string(block));
  SystemBlock result;
  result.next = input.i32();
  const int32_t length = input.i32();
  input.expect(length);
  result.payload = input.bytes(static_cast<size_t>(length));
  return result;
}

Bytes Header::save() const {
  ByteWriter output;
  output.i32(MAGICNO);
  output.i16(version);
  for (int32_t block : {lastBlkNo, rootdirBlkNo, savedDirBlkNo, fatTableBlkNo, savedFatTableBlkNo})
    writeInt3(output, block);
  output.text(comment);
  output.i16(static_cast<int32_t>(rmblks.size()));
  for (int32_t block : rmblks) writeInt3(output, block);
  return output.take();
}

Header Header::load(const Bytes& payload) {
  ByteReader input(payload);
  Header header;
  if (input.i32() != MAGICNO) throw DataError("invalid file format");
  header.version = input.i16();
  // Only older versions are refused; a newer one is read as if it had this layout.
  if (header.version < ARFS_VERSION) throw DataError("old version");
  for (int32_t* block : {&header.lastBlkNo, &header.rootdirBlkNo, &header.savedDirBlkNo,
                         &header.fatTableBlkNo, &header.savedFatTableBlkNo})
    *block = readInt3(input);
  header.comment = input.text();
  const int32_t count = input.i16();
  input.expect(count, 3);
  for (int32_t i = 0; i < count; ++i) header.rmblks.push_back(readInt3(input));
  return header;
}

void DirEntry::writeTo(ByteWriter& output) const {
  output.text(fileName);
  // The name takes 64 bytes whatever its length, which keeps all entries at 2 + 64 + 1 + 4 + 3 + 8
  // = 82 bytes. A longer name must not get here, since the subtraction is unsigned.
  output.append(Bytes(MAX_PATH_LENGTH - fileName.size()));
  output.u8(static_cast<uint32_t>(type));
  output.i32(size);
  writeInt3(output, firstBlkNo);
  output.append(Bytes(8));
}

DirEntry DirEntry::readFrom(ByteReader& input) {
  DirEntry entry;
  const size_t length = input.u16();
  entry.fileName = input.chars(MAX_PATH_LENGTH);
  entry.type = input.i8();
  entry.size = input.i32();
  entry.firstBlkNo = readInt3(input);
  input.skip(8);
  // An entry with an impossible length counts as removed but stays in the list, so the entries
  // behind it keep their index.
  if (length > MAX_PATH_LENGTH) entry.type = REMOVED_FILE;
  entry.fileName.resize(std::min(length, MAX_PATH_LENGTH));
  return entry;
}

Bytes DirBlock::save(int32_t seqno) const {
  ByteWriter output;
  output.i16(seqno);
  output.i16(static_cast<int32_t>(entries.size()));
  for (const DirEntry& entry : entries) entry.writeTo(output);
  Bytes payload = output.take();
  // A full block has 4 + 23 * 82 = 1890 bytes, so this adds zeros and cuts nothing.
  payload.resize(DATASIZE);
  return payload;
}

// Appends to the entries, so the block should be empty before. The sequence number is skipped.
void DirBlock::load(const Bytes& payload) {
  ByteReader input(payload);
  input.skip(2);
  const int32_t count = input.i16();
  input.expect(count, DirEntry::SIZE);
  for (int32_t i = 0; i < count; ++i) entries.push_back(DirEntry::readFrom(input));
}

}  // namespace yolkmote::arfs
