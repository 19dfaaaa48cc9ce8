#include "platform/runtime/Muxer.h"

#include <cstring>
#include <map>

#include "platform/runtime/Owned.h"

namespace runtime {

namespace {

void check(bool succeeded, const std::string& what) {
  if (!succeeded) throw std::runtime_error("encoding: " + what + " failed");
}

/// Takes what the format writes; it comes back to its beginning to fill in lengths.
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

  template <class Byte>  // const since FFmpeg 7
  static int write(void* self, Byte* data, int size) {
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

}  // namespace

struct Muxer::Impl {
  using Picture = Owned<AVFrame, av_frame_free>;

  /// Null brings out what the encoder still holds.
  void encode(Track track, const AVFrame* frame) {
    AVCodecContext* codec = codecs[track].get();
    check(avcodec_send_frame(codec, frame) >= 0, "a frame");
    while (avcodec_receive_packet(codec, packet.get()) >= 0) {
      if (codec->codec_type == AVMEDIA_TYPE_VIDEO) packet->duration = 1;
      av_packet_rescale_ts(packet.get(), codec->time_base, format->streams[track]->time_base);
      packet->stream_index = static_cast<int>(track);
      check(av_interleaved_write_frame(format.get(), packet.get()) >= 0, "writing");
    }
  }

  Target target;
  Owned<AVFormatContext, avformat_free_context> format;
  std::vector<Owned<AVCodecContext, avcodec_free_context>> codecs;
  std::map<Track, Picture> pictures;  ///< the latest of each track
  const Owned<AVPacket, av_packet_free> packet{av_packet_alloc()};
};

Muxer::Muxer(const char* format) : impl_(std::make_unique<Impl>()) {
  av_log_set_level(AV_LOG_QUIET);
  AVFormatContext* made = nullptr;
  check(avformat_alloc_output_context2(&made, nullptr, format, nullptr) >= 0, format);
  impl_->format.reset(made);
  made->pb = impl_->target.context();
}

Muxer::~Muxer() = default;

Muxer::Track Muxer::addTrack(const char* name,
                             const std::function<void(AVCodecContext&)>& describe) {
  const AVCodec* encoder = avcodec_find_encoder_by_name(name);
  check(encoder, std::string("finding ") + name);
  const auto& codec = impl_->codecs.emplace_back(avcodec_alloc_context3(encoder));
  describe(*codec);
  if (impl_->format->oformat->flags & AVFMT_GLOBALHEADER)
    codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
  check(avcodec_open2(codec.get(), encoder, nullptr) >= 0, std::string("opening ") + name);
  AVStream* stream = avformat_new_stream(impl_->format.get(), nullptr);
  check(stream && avcodec_parameters_from_context(stream->codecpar, codec.get()) >= 0, "a track");
  stream->time_base = codec->time_base;
  return impl_->codecs.size() - 1;
}

Muxer::Track Muxer::addSoundTrack(const char* encoder, int32_t rate,
                                  const std::function<void(AVCodecContext&)>& describe) {
  return addTrack(encoder, [&](AVCodecContext& codec) {
    codec.sample_fmt = AV_SAMPLE_FMT_FLTP;
    codec.sample_rate = rate;
    codec.time_base = {1, rate};
    av_channel_layout_default(&codec.ch_layout, 2);
    if (describe) describe(codec);
  });
}

void Muxer::start(const char* options) {
  AVDictionary* parsed = nullptr;
  av_dict_parse_string(&parsed, options, "=", ":", 0);
  const int result = avformat_write_header(impl_->format.get(), &parsed);
  av_dict_free(&parsed);
  check(result >= 0, "writing the header");
}

void Muxer::addPicture(Track track, int64_t time, const std::function<void(AVFrame&)>& fill) {
  const AVCodecContext& codec = *impl_->codecs.at(track);
  Impl::Picture& frame = impl_->pictures[track];
  if (!frame) {
    frame.reset(av_frame_alloc());
    frame->format = codec.pix_fmt;
    frame->width = codec.width;
    frame->height = codec.height;
    check(av_frame_get_buffer(frame.get(), 0) >= 0, "a picture");
  }
  // It is copied only while the encoder still reads it.
  check(av_frame_make_writable(frame.get()) >= 0, "a picture");
  frame->pts = time;
  fill(*frame);
  impl_->encode(track, frame.get());
}

void Muxer::addSound(Track track, std::span<const float> left, std::span<const float> right) {
  const AVCodecContext& codec = *impl_->codecs.at(track);
  const size_t length = std::min(left.size(), right.size());
  for (size_t at = 0; at < length; at += codec.frame_size) {
    const Impl::Picture frame(av_frame_alloc());
    frame->format = codec.sample_fmt;
    frame->sample_rate = codec.sample_rate;
    frame->nb_samples = static_cast<int>(std::min<size_t>(codec.frame_size, length - at));
    frame->pts = static_cast<int64_t>(at);
    check(av_channel_layout_copy(&frame->ch_layout, &codec.ch_layout) >= 0 &&
              av_frame_get_buffer(frame.get(), 0) >= 0,
          "a sound");
    std::memcpy(frame->data[0], left.data() + at, frame->nb_samples * sizeof(float));
    std::memcpy(frame->data[1], right.data() + at, frame->nb_samples * sizeof(float));
    impl_->encode(track, frame.get());
  }
}

Bytes Muxer::finish() {
  for (Track track = 0; track < impl_->codecs.size(); ++track) impl_->encode(track, nullptr);
  check(av_write_trailer(impl_->format.get()) >= 0, "writing the end");
  return impl_->target.take();
}

}  // namespace runtime
