/*
 * Turns mp3 data into 16-bit stereo frames at the mixer's rate, either while it plays or all at
 * once beforehand. For each playing, play() turns the start time into a frame, has open() make a
 * new source there, wraps it if the rate isn't 1, and hands it to the mixer. Playings of one sound
 * share the immutable bytes or samples but have positions of their own, which is why they can
 * overlap.
 */
#include "platform/runtime/Sound.h"

#include <mpg123.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <sstream>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Owned.h"
#include "platform/runtime/SoundMixer.h"

namespace runtime {
namespace {

/// Bytes that the decoder reads as if they were a file.
struct BytesReader {
  const Ptr<const Bytes> bytes;
  size_t position = 0;

  // Gives 0 at the end, which mpg123 takes for the end of the file.
  static ssize_t read(void* self, void* target, size_t size) {
    auto& [bytes, position] = *static_cast<BytesReader*>(self);
    size = std::min(size, bytes->size() - position);
    if (size > 0) std::memcpy(target, bytes->data() + position, size);
    position += size;
    return static_cast<ssize_t>(size);
  }

  // A target outside the bytes gives -1 and leaves the position alone, so `size() - position` in
  // read() can't wrap around. With 100 bytes and position 40, SEEK_CUR by -50 comes to -10 and
  // fails, while SEEK_END by -10 goes to 90.
  static off_t seek(void* self, off_t offset, int whence) {
    auto& [bytes, position] = *static_cast<BytesReader*>(self);
    auto size = static_cast<off_t>(bytes->size());
    if (whence == SEEK_CUR) offset += static_cast<off_t>(position);
    if (whence == SEEK_END) offset += size;
    if (offset < 0 || offset > size) return -1;
    position = static_cast<size_t>(offset);
    return offset;
  }
};

/// Decodes an mp3 step by step.
class Mp3Decoder : public SoundSource {
 public:
  /// Throws DataError, with the name, when the bytes are no mp3.
  Mp3Decoder(Ptr<const Bytes> mp3, const std::string& name) : reader_{std::move(mp3)} {
    mpg123_replace_reader_handle(handle_.get(), BytesReader::read, BytesReader::seek, nullptr);
    expect(mpg123_open_handle(handle_.get(), &reader_), name);
    long rate;
    int channels, encoding;
    // The format itself isn't used: asking for it makes mpg123 parse up to the first frame, so
    // that bytes without an mp3 fail here and not during playback.
    expect(mpg123_getformat(handle_.get(), &rate, &channels, &encoding), name);
  }
  // The handle keeps the address of reader_, so a copy would read through the other decoder's
  // reader.
  Mp3Decoder(const Mp3Decoder&) = delete;

  size_t read(int16_t* samples, size_t frames) override {
    size_t size = frames * FRAME_SIZE;
    size_t total = 0;
    int result = MPG123_OK;
    // MPG123_NEW_FORMAT merely announces the format, so reading goes on. Any other result, be it
    // the end or an error, stops the loop, and what was decoded before it is still given.
    while (total < size && (result == MPG123_OK || result == MPG123_NEW_FORMAT)) {
      size_t got = 0;
      result = mpg123_read(handle_.get(), reinterpret_cast<unsigned char*>(samples) + total,
                           size - total, &got);
      total += got;
    }
    return total / FRAME_SIZE;
  }

  void rewind() override { seek(0); }
  void seek(uint64_t frame) { mpg123_seek(handle_.get(), static_cast<off_t>(frame), SEEK_SET); }

 private:
  static constexpr size_t FRAME_SIZE = 2 * sizeof(int16_t);

  static mpg123_handle* create() {
    mpg123_handle* handle = mpg123_new(nullptr, nullptr);
    if (!handle) throw std::bad_alloc();
    mpg123_param(handle, MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_FORCE_STEREO, 0);
    // Clears mpg123's list of allowed outputs, so that the one format added next is all it may
    // deliver. read() counts on that when it takes a frame for two 16-bit samples.
    mpg123_format_none(handle);
    mpg123_format(handle, SoundMixer::RATE, MPG123_STEREO, MPG123_ENC_SIGNED_16);
    return handle;
  }

  void expect(int result, const std::string& name) {
    if (result == MPG123_OK) return;
    throw DataError("No mp3 in " + name + ": " + mpg123_strerror(handle_.get()));
  }

  // Must stand before handle_: members are destroyed in reverse order, so the handle goes while
  // its reader still exists.
  BytesReader reader_;
  Owned<mpg123_handle, mpg123_delete> handle_{create()};
};

/// Keeps the file in memory, since the decoder reads on in the mixer's lock.
class StreamedSound : public Sound {
 public:
  explicit StreamedSound(const std::string& path) {
    std::ostringstream content;
    content << std::ifstream(path, std::ios::binary).rdbuf();
    mp3_ = std::make_shared<const Bytes>(content.view().begin(), content.view().end());
    // Built for its exception alone, so that a bad file is reported now and not when it is played.
    // A file that couldn't be opened leaves no bytes and fails here as well.
    Mp3Decoder check(mp3_, path);
  }

 protected:
  Ptr<SoundSource> open(uint64_t startFrame) const override {
    auto decoder = std::make_shared<Mp3Decoder>(mp3_, "memory");
    if (startFrame > 0) decoder->seek(startFrame);
    return decoder;
  }

 private:
  Ptr<const Bytes> mp3_;
};

using Samples = std::vector<int16_t>;

class SamplesReader : public SoundSource {
 public:
  // Two samples make a frame, so frame 100 is index 200. A start past the end is held at the end,
  // and the first read gives nothing.
  SamplesReader(Ptr<const Samples> samples, uint64_t startFrame)
      : samples_(std::move(samples)),
        next_(static_cast<size_t>(std::min<uint64_t>(2 * startFrame, samples_->size()))) {}

  size_t read(int16_t* samples, size_t frames) override {
    size_t count = std::min(2 * frames, samples_->size() - next_);
    std::copy_n(samples_->begin() + static_cast<ptrdiff_t>(next_), count, samples);
    next_ += count;
    return count / 2;
  }
  void rewind() override { next_ = 0; }

 private:
  Ptr<const Samples> samples_;
  size_t next_;
};

class DecodedSound : public Sound {
 public:
  explicit DecodedSound(const Bytes& mp3) {
    Mp3Decoder decoder(std::make_shared<const Bytes>(mp3), "bytes");
    Samples samples;
    // Room for one second: RATE frames of two samples.
    Samples block(2 * size_t{SoundMixer::RATE});
    while (size_t frames = decoder.read(block.data(), block.size() / 2)) {
      samples.insert(samples.end(), block.begin(),
                     block.begin() + static_cast<ptrdiff_t>(2 * frames));
    }
    samples.shrink_to_fit();
    samples_ = std::make_shared<const Samples>(std::move(samples));
  }

 protected:
  Ptr<SoundSource> open(uint64_t startFrame) const override {
    return std::make_shared<SamplesReader>(samples_, startFrame);
  }

 private:
  Ptr<const Samples> samples_;
};

/// Leaves frames of another source out, or gives them again.
class RatedSource : public SoundSource {
 public:
  RatedSource(Ptr<SoundSource> source, double rate) : source_(std::move(source)), rate_(rate) {}

  // due_ tells how many source frames to fetch before the next one is given; the last fetched is
  // used. At rate 2 that gives frames 0, 2, 4; at rate 0.5 it gives 0, 0, 1, 1, as due_ goes 1,
  // 0.5, 1, 0.5. The fraction stays in due_ between calls, so the size of the blocks doesn't
  // matter.
  size_t read(int16_t* samples, size_t frames) override {
    for (size_t given = 0; given < frames; ++given, due_ += rate_) {
      for (; due_ >= 1; --due_) {
        if (source_->read(frame_, 1) == 0) return given;
      }
      std::copy_n(frame_, 2, samples + 2 * given);
    }
    return frames;
  }
  // One frame due makes the next read fetch the first frame instead of giving the old one again.
  void rewind() override {
    source_->rewind();
    due_ = 1;
  }

 private:
  const Ptr<SoundSource> source_;
  const double rate_;
  double due_ = 1;  ///< frames to go on by
  int16_t frame_[2] = {};
};

}  // namespace

Ptr<Sound> Sound::stream(const std::string& path) {
  return std::make_shared<StreamedSound>(path);
}

Ptr<Sound> Sound::decode(const Bytes& mp3) {
  return std::make_shared<DecodedSound>(mp3);
}

Ptr<SoundChannel> Sound::play(double startMillis, int32_t repeats, double volume, double pan,
                              double rate) const {
  constexpr double LONGEST_MILLIS = 1e10;
  // Clamped before the cast, because converting a negative or too large double to an unsigned
  // integer is undefined. 1500 ms becomes one and a half times RATE.
  auto startFrame =
      static_cast<uint64_t>(std::clamp(startMillis, 0.0, LONGEST_MILLIS) * SoundMixer::RATE / 1000);
  // Set to its start before it is wrapped, since RatedSource just reads on from where its source
  // stands.
  auto source = open(startFrame);
  if (rate != 1) source = std::make_shared<RatedSource>(std::move(source), rate);
  return soundMixer().play(std::move(source), startFrame, repeats, volume, pan, this);
}

}  // namespace runtime
