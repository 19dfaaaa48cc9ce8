extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

#include <cstring>

#include "Noise.h"
#include "Sound.h"

namespace packer {

using runtime::Bytes;

namespace {

void check(int result, const char* what) {
  if (result < 0) throw std::runtime_error(std::string("mp3: ") + what + " failed");
}

/// Takes what the muxer writes; it comes back to the first frame to fill in the length.
class Target {
 public:
  Target() {
    auto* buffer = static_cast<unsigned char*>(av_malloc(BUFFER));
    context_ = avio_alloc_context(buffer, BUFFER, 1, this, nullptr, write, seek);
  }
  ~Target() {
    av_freep(&context_->buffer);
    avio_context_free(&context_);
  }
  Target(const Target&) = delete;

  AVIOContext* context() { return context_; }
  Bytes take() {
    avio_flush(context_);
    return std::move(bytes_);
  }

 private:
  static constexpr int BUFFER = 1 << 16;

  static int write(void* self, uint8_t* data, int size) {
    auto& target = *static_cast<Target*>(self);
    const size_t end = target.at_ + size;
    if (target.bytes_.size() < end) target.bytes_.resize(end);
    std::memcpy(target.bytes_.data() + target.at_, data, size);
    target.at_ = end;
    return size;
  }
  static int64_t seek(void* self, int64_t offset, int whence) {
    auto& target = *static_cast<Target*>(self);
    if (whence == AVSEEK_SIZE) return static_cast<int64_t>(target.bytes_.size());
    if (whence != SEEK_SET || offset < 0) return -1;
    target.at_ = static_cast<size_t>(offset);
    return offset;
  }

  Bytes bytes_;
  size_t at_ = 0;
  AVIOContext* context_;
};

struct Free {
  void operator()(AVCodecContext* codec) const { avcodec_free_context(&codec); }
  void operator()(AVFormatContext* format) const { avformat_free_context(format); }
  void operator()(AVFrame* frame) const { av_frame_free(&frame); }
  void operator()(AVPacket* packet) const { av_packet_free(&packet); }
};
template <class T>
using Held = std::unique_ptr<T, Free>;

Held<AVCodecContext> openEncoder() {
  const AVCodec* encoder = avcodec_find_encoder_by_name("libmp3lame");
  if (!encoder) throw std::runtime_error("this FFmpeg has no mp3 encoder");
  Held<AVCodecContext> codec(avcodec_alloc_context3(encoder));
  codec->sample_fmt = AV_SAMPLE_FMT_FLTP;
  codec->sample_rate = RATE;
  av_channel_layout_default(&codec->ch_layout, 2);
  codec->time_base = {1, RATE};
  codec->flags |= AV_CODEC_FLAG_QSCALE;
  codec->global_quality = 4 * FF_QP2LAMBDA;  // about 150 kbit a second for music, less for effects
  check(avcodec_open2(codec.get(), encoder, nullptr), "opening the encoder");
  return codec;
}

}  // namespace

Bytes toMp3(const Stereo& sound) {
  const Held<AVCodecContext> codec = openEncoder();
  Target target;
  AVFormatContext* made = nullptr;
  check(avformat_alloc_output_context2(&made, nullptr, "mp3", nullptr), "opening the file format");
  const Held<AVFormatContext> format(made);
  format->pb = target.context();
  AVStream* stream = avformat_new_stream(format.get(), nullptr);
  check(avcodec_parameters_from_context(stream->codecpar, codec.get()), "describing the sound");
  stream->time_base = codec->time_base;
  AVDictionary* options = nullptr;
  av_dict_set(&options, "id3v2_version", "0", 0);
  const int started = avformat_write_header(format.get(), &options);
  av_dict_free(&options);
  check(started, "writing the header");

  const Held<AVPacket> packet(av_packet_alloc());
  const auto writeReady = [&] {
    while (avcodec_receive_packet(codec.get(), packet.get()) >= 0) {
      av_packet_rescale_ts(packet.get(), codec->time_base, stream->time_base);
      check(av_write_frame(format.get(), packet.get()), "writing");
      av_packet_unref(packet.get());
    }
  };
  for (size_t at = 0; at < sound.left.size(); at += codec->frame_size) {
    const Held<AVFrame> frame(av_frame_alloc());
    frame->format = codec->sample_fmt;
    frame->sample_rate = RATE;
    frame->nb_samples =
        static_cast<int>(std::min<size_t>(codec->frame_size, sound.left.size() - at));
    frame->pts = static_cast<int64_t>(at);
    check(av_channel_layout_copy(&frame->ch_layout, &codec->ch_layout), "a frame");
    check(av_frame_get_buffer(frame.get(), 0), "a frame");
    std::memcpy(frame->data[0], sound.left.data() + at, frame->nb_samples * sizeof(float));
    std::memcpy(frame->data[1], sound.right.data() + at, frame->nb_samples * sizeof(float));
    check(avcodec_send_frame(codec.get(), frame.get()), "encoding");
    writeReady();
  }
  check(avcodec_send_frame(codec.get(), nullptr), "encoding");
  writeReady();
  check(av_write_trailer(format.get()), "writing the end");
  return target.take();
}

}  // namespace packer
