#pragma once

#include <memory>
#include <string>
#include <vector>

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

  bool paused() const;
  void pause();
  void resume();
  /// Shows the frame of that time, in seconds, paused or not.
  void seek(double time);

  double time() const;
  double duration() const;
  /// The times that can be reached fastest, as the file lists them.
  std::vector<double> seekPoints() const;
  /// True from the end of the last frame on, until a seek.
  bool ended() const;

  double volume() const;
  void setVolume(double volume);

 private:
  class Film;
  explicit Video(std::unique_ptr<Film> film);

  std::unique_ptr<Film> film_;
};

}  // namespace runtime
