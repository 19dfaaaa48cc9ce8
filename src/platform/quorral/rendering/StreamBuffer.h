#pragma once

#include <cstddef>
#include <cstdint>

namespace quorral {

/// GPU memory for data that is drawn once. Each frame writes into another buffer than the two
/// before, which the GPU may still be reading, and nothing is allocated once they are large enough.
class StreamBuffer {
 public:
  /// GL_ARRAY_BUFFER or GL_ELEMENT_ARRAY_BUFFER.
  explicit StreamBuffer(uint32_t kind) : kind_(kind) {}
  ~StreamBuffer();
  StreamBuffer(const StreamBuffer&) = delete;

  void nextFrame();
  /// Binds the buffer and answers where in it the data begins.
  size_t write(const void* data, size_t size);
  /// The context is gone, and the buffers with it.
  void forget();

 private:
  static constexpr int32_t FRAMES = 3;

  const uint32_t kind_;
  uint32_t names_[FRAMES] = {};
  size_t capacities_[FRAMES] = {};
  int32_t current_ = 0;
  size_t used_ = 0;
};

}  // namespace quorral
