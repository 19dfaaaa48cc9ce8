#pragma once

#include <functional>
#include <optional>

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/display/Image.h"
#include "platform/quorral/display/Sprite.h"
#include "platform/runtime/Video.h"

namespace vorel {

using quorral::Texture;
using runtime::Ptr;

/// Plays a film. It comes in up to two variants: a small one ("…_s"), shown as it is near the top
/// of the screen, or else one that lies on its side and fills the screen's height.
class MoviePlayer : public quorral::Sprite, public quorral::Animatable {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// A film whose first frame can't be had for so many seconds ends.
  explicit MoviePlayer(double forcedFinishTime = 15) : forcedFinishTime_(forcedFinishTime) {}
  void dispose() override;

  /// Whether the package has the small variant.
  static bool isSmallMovie(const std::string& fileName);
  /// Opens the film, for one time; answers whether it is the small variant. Without a file nothing
  /// follows.
  bool setup(const std::string& fileName);

  using Callback = std::function<void()>;
  /// The first frame is there, and waits for play().
  void setReadyCallback(Callback callback) { readyCallback_ = std::move(callback); }
  /// The film has ended, however that came; its last frame stays.
  void setFinishedCallback(Callback callback) { finishedCallback_ = std::move(callback); }

  /// Seconds: at `cutTime` the film goes on from `seekTime`.
  struct Trim {
    double cutTime, seekTime;
  };
  void play(std::optional<Trim> trim = {});
  void forceStop();  ///< and hides it
  bool isPlaying() const { return playing_; }
  double getPlayTime() const { return video_ ? video_->duration() : 0; }
  double getTime() const { return video_ ? video_->time() : 0; }

  /// The film's file; before setup(), what the layout says.
  const std::string& resource() const { return resource_; }
  void setResource(const std::string& resource) { resource_ = resource; }

  void advanceTime(double seconds) override;

 private:
  bool choose(const std::string& fileName);
  void connect();
  void connectLater(double seconds);
  void showFirstFrame();
  void placeSmall(quorral::Image& image);
  void placeFull(quorral::Image& image);
  void stop();
  void log(const std::string& call) const;

  const double forcedFinishTime_;
  std::string resource_, path_;  ///< its file, and the same as a resource
  bool small_ = false, playing_ = false, ended_ = false;
  Ptr<quorral::DelayedCall> connecting_;
  double waited_ = 0;  ///< seconds for the first frame
  Ptr<runtime::Video> video_;
  Ptr<Texture> texture_;
  std::optional<Trim> trim_;
  Callback readyCallback_, finishedCallback_;
};

}  // namespace vorel
