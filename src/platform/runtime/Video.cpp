#include "platform/runtime/Video.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <cstring>
#include <deque>
#include <mutex>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Owned.h"
#include "platform/runtime/SoundMixer.h"

namespace runtime {
namespace {

/// How much sound is kept ready, in seconds: it must outlast a slow frame.
constexpr double SOUND_AHEAD = 0.5;
/// What lies farther ahead got its time by damage.
constexpr double FARTHEST = 60;

using Format = Owned<AVFormatContext, avformat_close_input>;
using Codec = Owned<AVCodecContext, avcodec_free_context>;
using Frame = Owned<AVFrame, av_frame_free>;
using Packet = Owned<AVPacket, av_packet_free>;
using Resampler = Owned<SwrContext, swr_free>;
using Scaler = Owned<SwsContext, sws_freeContext>;

Frame newFrame() {
  Frame frame(av_frame_alloc());
  if (!frame) throw std::bad_alloc();
  return frame;
}

/// It has another name since FFmpeg 6.
int64_t durationOf(const auto& frame) {
  if constexpr (requires { frame.duration; }) {
    return frame.duration;
  } else {
    return frame.pkt_duration;
  }
}

/// Decoded sound on its way to the mixer: silent while nothing is ready.
class SoundQueue : public SoundSource {
 public:
  size_t read(int16_t* samples, size_t frames) override {
    std::lock_guard lock(mutex_);
    auto ready = static_cast<ptrdiff_t>(std::min(2 * frames, samples_.size()));
    auto end = std::copy_n(samples_.begin(), ready, samples);
    samples_.erase(samples_.begin(), samples_.begin() + ready);
    std::fill(end, samples + 2 * frames, int16_t{0});
    return frames;
  }

  double seconds() const {
    std::lock_guard lock(mutex_);
    return static_cast<double>(samples_.size()) / 2 / SoundMixer::RATE;
  }
  void push(const int16_t* samples, size_t frames) {
    std::lock_guard lock(mutex_);
    samples_.insert(samples_.end(), samples, samples + 2 * frames);
  }
  void pushSilence(double seconds) {
    std::lock_guard lock(mutex_);
    samples_.resize(samples_.size() + 2 * static_cast<size_t>(seconds * SoundMixer::RATE));
  }
  void clear() {
    std::lock_guard lock(mutex_);
    samples_.clear();
  }

 private:
  mutable std::mutex mutex_;
  std::deque<int16_t> samples_;
};

Format openFile(const std::string& path) {
  av_log_set_level(AV_LOG_QUIET);
  AVFormatContext* context = avformat_alloc_context();
  if (!context) throw std::bad_alloc();
  // Nothing that a file says makes the reader open another file or an address.
  AVDictionary* options = nullptr;
  av_dict_set(&options, "protocol_whitelist", "file", 0);
  av_dict_set(&options, "format_whitelist", "mov,mp4,m4a,3gp,3g2,mj2", 0);
  int result = avformat_open_input(&context, ("file:" + path).c_str(), nullptr, &options);
  av_dict_free(&options);
  if (result < 0) throw DataError("No MP4 film in " + path);  // the context is freed already
  Format format(context);
  if (avformat_find_stream_info(context, nullptr) < 0) throw DataError("Damaged film " + path);
  return format;
}

/// One of the streams of a file, with its decoder; without one when the file has no such stream.
struct Track {
  Track(AVFormatContext& format, AVMediaType type) {
    const AVCodec* decoder = nullptr;
    index = av_find_best_stream(&format, type, -1, -1, &decoder, 0);
    if (index < 0) return;
    stream = format.streams[index];
    Codec opened(avcodec_alloc_context3(decoder));
    if (!opened) throw std::bad_alloc();
    opened->max_pixels = Bitmap::MAX_PIXELS;
    opened->pkt_timebase = stream->time_base;
    if (avcodec_parameters_to_context(opened.get(), stream->codecpar) < 0) return;
    if (avcodec_open2(opened.get(), decoder, nullptr) < 0) return;
    codec = std::move(opened);
  }

  double seconds(int64_t ticks) const {
    return static_cast<double>(ticks) * av_q2d(stream->time_base);
  }

  int32_t index;
  AVStream* stream = nullptr;
  Codec codec;
};

}  // namespace

class Video::Film {
 public:
  explicit Film(const std::string& path)
      : format_(openFile(path)),
        pictures_(*format_, AVMEDIA_TYPE_VIDEO),
        sounds_(*format_, AVMEDIA_TYPE_AUDIO) {
    if (format_->start_time != AV_NOPTS_VALUE) start_ = seconds(format_->start_time);
    if (pictures_.codec) next_ = decodePicture();
    if (!next_) throw DataError("No picture in the film " + path);
    const int32_t width = next_->width, height = next_->height;
    if (std::max(width, height) > Bitmap::MAX_SIDE) throw DataError("Too large a film " + path);
    picture = std::make_shared<Bitmap>(width, height, false);
    canvas_->width = width;
    canvas_->height = height;
    canvas_->format = AV_PIX_FMT_RGBA;
    if (av_frame_get_buffer(canvas_.get(), 0) < 0) throw std::bad_alloc();
    showPresent();
  }
  ~Film() { silence(); }

  bool advance(double seconds) {
    if (!paused && !ended()) {
      time_ += seconds;
      if (next_ && timeOf(*next_) <= time_) showPresent();
      if (sounds_.codec) sound();
    }
    if (ended()) silence();
    return std::exchange(changed_, false);
  }

  void pause() {
    paused = true;
    silence();
  }

  void seek(double time) {
    time_ = std::clamp(time, 0.0, duration());
    av_seek_frame(format_.get(), -1, static_cast<int64_t>((start_ + time_) * AV_TIME_BASE),
                  AVSEEK_FLAG_BACKWARD);
    avcodec_flush_buffers(pictures_.codec.get());
    if (sounds_.codec) avcodec_flush_buffers(sounds_.codec.get());
    packets_.clear();
    queue_->clear();
    next_ = decodePicture();
    if (next_) showPresent();
  }

  double time() const { return std::min(time_, std::max(duration(), end_)); }
  double duration() const {
    return format_->duration == AV_NOPTS_VALUE ? end_ : seconds(format_->duration);
  }
  bool ended() const { return !next_ && time_ >= end_; }

  void setVolume(double volume) {
    volume_ = volume;
    if (channel_) channel_->setVolume(volume);
  }

  Ptr<Bitmap> picture;
  bool paused = true;
  ErrorCallback onError;

 private:
  static double seconds(int64_t time) { return static_cast<double>(time) / AV_TIME_BASE; }

  /// Whether a call of the library went well. Its end and its wish for more are no errors.
  bool went(int result) {
    if (result >= 0) return true;
    if (result != AVERROR_EOF && result != AVERROR(EAGAIN)) {
      char text[AV_ERROR_MAX_STRING_SIZE] = "";
      av_strerror(result, text, sizeof text);
      if (const auto tell = std::exchange(onError, nullptr)) tell(result, text);
    }
    return false;
  }

  double timeOf(const AVFrame& frame) const {
    if (frame.best_effort_timestamp == AV_NOPTS_VALUE) return time_;
    return pictures_.seconds(frame.best_effort_timestamp) - start_;
  }

  void sound() {
    while (queue_->seconds() < SOUND_AHEAD && readPacket()) {
    }
    if (!channel_) channel_ = soundMixer().play(queue_, 0, 0, volume_);
  }

  void silence() {
    if (channel_) channel_->stop();
    channel_ = nullptr;
  }

  /// Takes the next piece of the file to where it belongs; false at the end of the file.
  bool readPacket() {
    Packet packet(av_packet_alloc());
    if (!packet) throw std::bad_alloc();
    if (!went(av_read_frame(format_.get(), packet.get()))) return false;
    if (packet->stream_index == pictures_.index) {
      packets_.push_back(std::move(packet));
    } else if (packet->stream_index == sounds_.index && sounds_.codec) {
      decodeSound(*packet);
    }
    return true;
  }

  /// Null at the end of the film. What can't be decoded, or would never come, is passed over.
  Frame decodePicture() {
    Frame frame = newFrame();
    int result;
    while (!went(result = avcodec_receive_frame(pictures_.codec.get(), frame.get())) ||
           timeOf(*frame) > time_ + FARTHEST) {
      if (result == AVERROR_EOF) return nullptr;
      if (result == 0) continue;
      while (packets_.empty() && readPacket()) {
      }
      Packet packet;  // none tells the decoder that the end has come
      if (!packets_.empty()) {
        packet = std::move(packets_.front());
        packets_.pop_front();
      }
      went(avcodec_send_packet(pictures_.codec.get(), packet.get()));
    }
    end_ = std::max(end_, timeOf(*frame) + pictures_.seconds(durationOf(*frame)));
    return frame;
  }

  void decodeSound(const AVPacket& packet) {
    if (!went(avcodec_send_packet(sounds_.codec.get(), &packet))) return;
    Frame frame = newFrame(), converted = newFrame();
    while (avcodec_receive_frame(sounds_.codec.get(), frame.get()) == 0) {
      converted->format = AV_SAMPLE_FMT_S16;
      converted->sample_rate = SoundMixer::RATE;
      av_channel_layout_default(&converted->ch_layout, 2);
      if (resample(*converted, *frame)) {
        queueSound(*converted, sounds_.seconds(frame->best_effort_timestamp) - start_);
      }
      av_frame_unref(converted.get());
    }
  }

  bool resample(AVFrame& to, const AVFrame& from) {
    if (swr_convert_frame(resampler_.get(), &to, &from) == 0) return true;
    // A film may be joined from parts with other channels or another rate: then it sets up anew.
    swr_close(resampler_.get());
    return swr_convert_frame(resampler_.get(), &to, &from) == 0;
  }

  void queueSound(const AVFrame& sound, double time) {
    const double end = time + static_cast<double>(sound.nb_samples) / SoundMixer::RATE;
    // An empty queue has lost step with the pictures, as at the start and after a long frame.
    if (queue_->seconds() == 0) {
      if (end <= time_) return;
      queue_->pushSilence(std::clamp(time - time_, 0.0, FARTHEST));
    }
    if (end < time_ + FARTHEST) end_ = std::max(end_, end);
    queue_->push(reinterpret_cast<const int16_t*>(sound.data[0]),
                 static_cast<size_t>(sound.nb_samples));
  }

  /// Shows the next picture, or the latest one behind it whose time has come too.
  void showPresent() {
    Frame shown;
    do {
      shown = std::move(next_);
      next_ = decodePicture();
    } while (next_ && timeOf(*next_) <= time_);
    draw(*shown);
  }

  void draw(const AVFrame& frame) {
    scaler_.reset(sws_getCachedContext(scaler_.release(), frame.width, frame.height,
                                       static_cast<AVPixelFormat>(frame.format), picture->width(),
                                       picture->height(), AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr,
                                       nullptr, nullptr));
    if (!scaler_) return;
    constexpr int ONE = 1 << 16;
    sws_setColorspaceDetails(scaler_.get(), sws_getCoefficients(frame.colorspace),
                             frame.color_range == AVCOL_RANGE_JPEG,
                             sws_getCoefficients(SWS_CS_DEFAULT), 1, 0, ONE, ONE);
    // The scaler leaves the right edge out where it can't write beyond it, so it gets wider rows.
    sws_scale_frame(scaler_.get(), canvas_.get(), &frame);
    const size_t row = 4 * static_cast<size_t>(picture->width());
    for (int32_t y = 0; y < picture->height(); ++y) {
      std::memcpy(picture->data() + row * y, canvas_->data[0] + ptrdiff_t{canvas_->linesize[0]} * y,
                  row);
    }
    changed_ = true;
  }

  Format format_;
  Track pictures_, sounds_;
  std::deque<Packet> packets_;  ///< of pictures, read while sound was looked for
  Frame next_;                  ///< the picture after the one shown
  Frame canvas_ = newFrame();   ///< the shown picture with padded rows
  Scaler scaler_;
  Resampler resampler_{swr_alloc()};
  Ptr<SoundQueue> queue_ = std::make_shared<SoundQueue>();
  Ptr<SoundChannel> channel_;
  double start_ = 0;  ///< the file's time at the beginning of the film
  double time_ = 0;
  double end_ = 0;  ///< of all that was decoded so far
  double volume_ = 1;
  bool changed_ = false;
};

Video::Video(std::unique_ptr<Film> film) : film_(std::move(film)) {}
Video::~Video() = default;

Ptr<Video> Video::open(const std::string& path) {
  return Ptr<Video>(new Video(std::make_unique<Film>(path)));
}

const Ptr<Bitmap>& Video::picture() const {
  return film_->picture;
}

bool Video::advance(double seconds) {
  return film_->advance(seconds);
}

void Video::pause() {
  film_->pause();
}

void Video::resume() {
  film_->paused = false;
}

void Video::seek(double time) {
  film_->seek(time);
}

double Video::time() const {
  return film_->time();
}

double Video::duration() const {
  return film_->duration();
}

bool Video::ended() const {
  return film_->ended();
}

void Video::setErrorCallback(ErrorCallback callback) {
  film_->onError = std::move(callback);
}

void Video::setVolume(double volume) {
  film_->setVolume(volume);
}

}  // namespace runtime
