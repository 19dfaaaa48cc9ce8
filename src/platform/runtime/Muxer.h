#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <functional>
#include <span>
#include <vector>

#include "platform/runtime/Value.h"

namespace runtime {

/// Encodes tracks of sound and pictures into one file in memory. What fails throws
/// std::runtime_error.
class Muxer {
 public:
  using Track = size_t;

  /// Formats and encoders go by FFmpeg's names.
  explicit Muxer(const char* format);
  ~Muxer();
  Muxer(const Muxer&) = delete;

  /// `describe` fills in what the encoder must know. All tracks come before start().
  Track addTrack(const char* encoder, const std::function<void(AVCodecContext&)>& describe);
  /// Stereo.
  Track addSoundTrack(const char* encoder, int32_t rate,
                      const std::function<void(AVCodecContext&)>& describe = {});
  /// `options` of the format, as "name=value:name=value".
  void start(const char* options = "");

  /// `fill` gets an empty frame of the track's form; `time` counts in the track's time base.
  void addPicture(Track track, int64_t time, const std::function<void(AVFrame&)>& fill);
  /// All of a sound track at once.
  void addSound(Track track, std::span<const float> left, std::span<const float> right);
  Bytes finish();

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace runtime
