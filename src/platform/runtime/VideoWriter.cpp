/*
 * Turns bitmaps into H.264 pictures and a sound given up front into AAC, both held in memory by
 * one MP4 muxer. The constructor adds the tracks, starts the muxer and hands over the whole sound;
 * addPicture() then scales each bitmap straight into the encoder's frame, and finish() takes out
 * the file.
 */
#include "platform/runtime/VideoWriter.h"

extern "C" {
#include <libavutil/opt.h>
#include <libswscale/swscale.h>
}

#include "platform/runtime/Muxer.h"

namespace runtime {

struct VideoWriter::Impl {
  ~Impl() { sws_freeContext(scaler); }

  Muxer muxer{"mp4"};
  Muxer::Track pictures = 0;
  int64_t numPictures = 0;
  SwsContext* scaler = nullptr;
};

VideoWriter::VideoWriter(const Settings& settings) : impl_(std::make_unique<Impl>()) {
  Muxer& muxer = impl_->muxer;
  impl_->pictures = muxer.addTrack("libx264", [&](AVCodecContext& codec) {
    // Colours are stored for two by two pixels.
    codec.width = settings.width & ~1;
    codec.height = settings.height & ~1;
    codec.pix_fmt = AV_PIX_FMT_YUV420P;
    // One tick is one picture, so a plain count can serve as time: at 25 per second, picture 50
    // stands at 2 seconds.
    codec.time_base = {1, settings.picturesPerSecond};
    codec.framerate = {settings.picturesPerSecond, 1};
    codec.max_b_frames = 0;
    av_opt_set(codec.priv_data, "preset", "veryfast", 0);  // keeps up with a running game
  });
  // The tracks must be complete before start(), so the left channel alone settles here whether
  // there is sound.
  if (settings.left.empty()) {
    muxer.start();
    return;
  }
  const Muxer::Track sound = muxer.addSoundTrack("aac", settings.soundRate);
  muxer.start();
  muxer.addSound(sound, settings.left, settings.right);
}

VideoWriter::~VideoWriter() = default;

void VideoWriter::addPicture(const Bitmap& picture) {
  // The scaler takes pixels in pairs, and would read past the end of an odd row.
  const int32_t width = picture.width() & ~1, height = picture.height() & ~1;
  impl_->muxer.addPicture(impl_->pictures, impl_->numPictures++, [&](AVFrame& frame) {
    // Gives back the same scaler while the sizes stay the same, else frees it and makes another,
    // so the result must be stored again.
    impl_->scaler = sws_getCachedContext(impl_->scaler, width, height, AV_PIX_FMT_RGBA, frame.width,
                                         frame.height, AV_PIX_FMT_YUV420P, SWS_BILINEAR, nullptr,
                                         nullptr, nullptr);
    if (!impl_->scaler) throw std::runtime_error("encoding: a picture can't be scaled");
    const uint8_t* const planes[4] = {picture.data()};
    // The stride counts the whole row, even the pixel left out: 101 pixels take 404 bytes, of
    // which 400 are scaled.
    const int strides[4] = {picture.width() * 4};
    sws_scale(impl_->scaler, planes, strides, 0, height, frame.data, frame.linesize);
  });
}

Bytes VideoWriter::finish() {
  return impl_->muxer.finish();
}

}  // namespace runtime
