#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

#include "platform/runtime/Value.h"

namespace runtime {

/// Thrown for data from a file or the network that is broken: it ends early, tells sizes that it
/// can't back, or isn't in the form that it should be in.
class DataError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Reads big-endian numbers from bytes that it does not own. Never reads past the end.
class ByteReader {
 public:
  ByteReader(const uint8_t* data, size_t size) : data_(data), size_(size) {}
  explicit ByteReader(const Bytes& bytes) : ByteReader(bytes.data(), bytes.size()) {}
  explicit ByteReader(Bytes&&) = delete;

  size_t position() const { return position_; }
  size_t remaining() const { return size_ - position_; }

  uint8_t u8() { return *take(1); }
  int8_t i8() { return static_cast<int8_t>(u8()); }
  bool boolean() { return u8() != 0; }
  uint16_t u16() {
    const uint8_t* bytes = take(2);
    return static_cast<uint16_t>(bytes[0] << 8 | bytes[1]);
  }
  int16_t i16() { return static_cast<int16_t>(u16()); }
  uint32_t u32() {
    const uint8_t* bytes = take(4);
    return uint32_t{bytes[0]} << 24 | uint32_t{bytes[1]} << 16 | uint32_t{bytes[2]} << 8 | bytes[3];
  }
  int32_t i32() { return static_cast<int32_t>(u32()); }
  float f32();
  double f64();
  /// A 16-bit length, then that many bytes of UTF-8.
  std::string text();
  std::string chars(size_t length);
  Bytes bytes(size_t length);
  void skip(size_t length) { take(length); }

  /// Throws unless `count` things of at least `leastSize` bytes can still follow. Call it before
  /// anything is allocated by a count that the data tells.
  void expect(int64_t count, size_t leastSize = 1) const;

 private:
  const uint8_t* take(size_t length) {
    if (length > remaining()) endEarly();
    const uint8_t* start = data_ + position_;
    position_ += length;
    return start;
  }
  [[noreturn]] static void endEarly();

  const uint8_t* data_;
  size_t size_;
  size_t position_ = 0;
};

/// Appends big-endian numbers to bytes of its own.
class ByteWriter {
 public:
  const Bytes& bytes() const { return bytes_; }
  Bytes take() { return std::move(bytes_); }

  void u8(uint32_t value) { number(value, 1); }
  void boolean(bool value) { u8(value ? 1 : 0); }
  void u16(uint32_t value) { number(value, 2); }
  void i16(int32_t value) { number(static_cast<uint32_t>(value), 2); }
  void u32(uint32_t value) { number(value, 4); }
  void i32(int32_t value) { number(static_cast<uint32_t>(value), 4); }
  void f32(float value);
  void f64(double value);
  /// A 16-bit length, then the text; throws DataError beyond 65,535 bytes.
  void text(std::string_view value);
  void chars(std::string_view value) { bytes_.insert(bytes_.end(), value.begin(), value.end()); }
  void append(const Bytes& value) { bytes_.insert(bytes_.end(), value.begin(), value.end()); }

 private:
  void number(uint64_t value, int length);

  Bytes bytes_;
};

}  // namespace runtime
