#pragma once

#include <functional>
#include <memory>
#include <string>

#include "platform/runtime/Bitmap.h"

namespace runtime {

/// An MP4 film. Its owner moves it on, frame by frame; its sound goes through the mixer.
class Video : public Object {
 public:
  /// Opens a local file and shows its first frame, paused. Throws DataError for a file that can't
  /// be read or holds no picture.
  static Ptr<Video> open(const std::string& path);
  ~Video() override;

  /// The frame now shown. It stays the same bitmap; advance() tells when its pixels have changed.
  const Ptr<Bitmap>& picture() const;
  /// Moves the film on unless it is paused. True when the picture has changed since the last call,
  /// by a seek too.
  bool advance(double seconds);

  void pause();
  void resume();
  /// Shows the frame of that time, in seconds, paused or not.
  void seek(double time);

  double time() const;
  double duration() const;
  /// True from the end of the last frame on, until a seek.
  bool ended() const;

  /// Hears of the first piece that can't be read once the film is open; the film goes on behind it.
  using ErrorCallback = std::function<void(int32_t id, const std::string& message)>;
  void setErrorCallback(ErrorCallback callback);

  void setVolume(double volume);

 private:
  class Film;
  explicit Video(std::unique_ptr<Film> film);

  std::unique_ptr<Film> film_;
};

}  // namespace runtime
