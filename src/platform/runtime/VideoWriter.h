#pragma once

#include <memory>
#include <span>

#include "platform/runtime/Bitmap.h"

namespace runtime {

/// Makes an MP4 film in memory, picture by picture. What fails throws std::runtime_error.
class VideoWriter {
 public:
  struct Settings {
    int32_t width, height;  ///< an odd one loses a pixel
    int32_t picturesPerSecond;
    /// The whole sound, in samples from -1 to 1; without any the film is silent.
    std::span<const float> left, right;
    int32_t soundRate = 44100;
  };

  explicit VideoWriter(const Settings& settings);
  ~VideoWriter();

  /// The next picture; one of another size is stretched, and alpha is dropped.
  void addPicture(const Bitmap& picture);
  /// The file. Nothing may be added afterwards.
  Bytes finish();

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace runtime
