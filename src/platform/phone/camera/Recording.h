#pragma once

#include <optional>

#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/VideoWriter.h"

namespace phone {

/// A silent film of the program's window, without the phone's own views. It keeps the size of its
/// first picture, and all later ones go through the same memory.
class Recording {
 public:
  static constexpr int32_t PICTURES_PER_SECOND = 15;

  void takePicture();
  /// Null until one was taken.
  const runtime::Ptr<runtime::Bitmap>& firstPicture() const { return first_; }
  /// The MP4 file; it needs a picture.
  runtime::Bytes finish() { return writer_->finish(); }
  const runtime::Life& life() const { return life_; }

 private:
  void begin();

  std::optional<runtime::VideoWriter> writer_;
  runtime::Ptr<quorral::Texture> canvas_;
  runtime::Ptr<runtime::Bitmap> first_, latest_;
  uint32_t began_ = 0;
  int64_t taken_ = 0;
  runtime::Life life_;
};

}  // namespace phone
