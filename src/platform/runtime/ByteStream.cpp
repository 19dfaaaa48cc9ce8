/*
 * Carries the longer reads and writes of both streams; the reads come down to take(), which checks
 * the bounds before it moves the position.
 */
#include "platform/runtime/ByteStream.h"

#include <bit>

namespace runtime {

void ByteReader::endEarly() {
  throw DataError("the data ends early");
}

float ByteReader::f32() {
  return std::bit_cast<float>(u32());
}
double ByteReader::f64() {
  // Read in a statement of its own, because the two operands of | may be evaluated in either
  // order.
  const uint64_t high = u32();
  return std::bit_cast<double>(high << 32 | u32());
}

std::string ByteReader::text() {
  return chars(u16());
}

std::string ByteReader::chars(size_t length) {
  return {reinterpret_cast<const char*>(take(length)), length};
}

Bytes ByteReader::bytes(size_t length) {
  const uint8_t* start = take(length);
  return {start, start + length};
}

void ByteReader::expect(int64_t count, size_t leastSize) const {
  if (count < 0) throw DataError("a negative count");
  // Divides instead of multiplying, so that a huge count can't overflow: with 10 bytes left and a
  // least size of 4, 2 things pass and 3 throw. The least size must not be 0.
  if (static_cast<uint64_t>(count) > remaining() / leastSize) endEarly();
}

void ByteWriter::number(uint64_t value, int length) {
  for (int i = length - 1; i >= 0; --i) bytes_.push_back(static_cast<uint8_t>(value >> (8 * i)));
}

void ByteWriter::f32(float value) {
  u32(std::bit_cast<uint32_t>(value));
}
void ByteWriter::f64(double value) {
  number(std::bit_cast<uint64_t>(value), 8);
}

void ByteWriter::text(std::string_view value) {
  if (value.size() > 0xFFFF) throw DataError("a text of more than 65,535 bytes");
  u16(static_cast<uint32_t>(value.size()));
  chars(value);
}

}  // namespace runtime
