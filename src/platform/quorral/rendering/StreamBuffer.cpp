#include "platform/quorral/rendering/StreamBuffer.h"

#include <GLES3/gl3.h>

namespace quorral {

StreamBuffer::~StreamBuffer() {
  glDeleteBuffers(FRAMES, names_);
}

void StreamBuffer::nextFrame() {
  current_ = (current_ + 1) % FRAMES;
  used_ = 0;
}

size_t StreamBuffer::write(const void* data, size_t size) {
  uint32_t& name = names_[current_];
  size_t& capacity = capacities_[current_];
  if (!name) glGenBuffers(1, &name);
  glBindBuffer(kind_, name);
  if (used_ + size > capacity) {
    // What was drawn from the old memory keeps it until the GPU is done.
    constexpr size_t LEAST = 1 << 16, MOST = 1 << 23;
    capacity = std::max({LEAST, std::min(2 * capacity, MOST), size});
    glBufferData(kind_, static_cast<GLsizeiptr>(capacity), nullptr, GL_STREAM_DRAW);
    used_ = 0;
  }
  const size_t start = used_;
  glBufferSubData(kind_, static_cast<GLintptr>(start), static_cast<GLsizeiptr>(size), data);
  // Vertices begin at multiples of four bytes.
  used_ += (size + 3) / 4 * 4;
  return start;
}

void StreamBuffer::forget() {
  std::fill_n(names_, FRAMES, 0);
  std::fill_n(capacities_, FRAMES, 0);
  used_ = 0;
}

}  // namespace quorral
