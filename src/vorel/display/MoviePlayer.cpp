#include "vorel/display/MoviePlayer.h"

#include <numbers>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Files.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/FrameClock.h"

namespace vorel {

namespace {

/// The design canvas, with the margin that wide screens show at its sides.
constexpr double SCENE_WIDTH = 640, SCENE_HEIGHT = 1136, SCENE_MARGIN = 30;
constexpr double SMALL_TOP = 200;
constexpr double RECONNECT_SECONDS = 1.5;

std::string pathOf(const std::string& fileName) {
  return VorelGlobal::makePathFromName(fileName, ".mp4");
}

void callOnce(MoviePlayer::Callback& callback) {
  if (const auto once = std::exchange(callback, nullptr)) once();
}

}  // namespace

const runtime::ClassInfo& MoviePlayer::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<MoviePlayer>("vorel.display.MoviePlayer", Sprite::classInfo())
          .property("resource", &MoviePlayer::resource, &MoviePlayer::setResource);
  return info;
}

void MoviePlayer::dispose() {
  if (isDisposed()) return;
  readyCallback_ = finishedCallback_ = nullptr;
  stop();
  video_ = nullptr;
  texture_ = nullptr;
  Sprite::dispose();
  log("dispose()");
}

void MoviePlayer::log(const std::string& call) const {
  LogService* logger = VorelGlobal::logger();
  if (!logger || VorelGlobal::isBuilderMode()) return;
  logger->debug("MoviePlayer " + call + " uid : " +
                runtime::toText(VorelGlobal::engine()->getUid()) + " resourceName : " + resource_);
}

// Opening

bool MoviePlayer::isSmallMovie(const std::string& fileName) {
  return runtime::folders().package.exists(pathOf(fileName + "_s"));
}

bool MoviePlayer::setup(const std::string& fileName) {
  if (!choose(fileName)) {
    VorelGlobal::logger()->error("not found resource video file : " + fileName + " !!!");
    return false;
  }
  log("setup(path)");
  setVisible(false);
  connectLater(0);
  return small_;
}

bool MoviePlayer::choose(const std::string& fileName) {
  const runtime::Folders& folders = runtime::folders();
  for (const bool small : {true, false}) {
    const std::string path = pathOf(small ? fileName + "_s" : fileName);
    for (const runtime::Folder& folder : {folders.package, folders.cache}) {
      if (!folder.exists(path)) continue;
      path_ = path;
      resource_ = folder.resolve(path);
      small_ = small;
      return true;
    }
  }
  return false;
}

void MoviePlayer::connectLater(double seconds) {
  connecting_ = frameClock().delayCall(runtime::guard(this, [this] { connect(); }), seconds);
}

void MoviePlayer::connect() {
  try {
    video_ = runtime::Video::open(resource_);
  } catch (const runtime::DataError& error) {
    VorelGlobal::logger()->debug("MoviePlayer " + resource_ + " : " + error.what());
    // The machine may be short of memory or open files just now.
    waited_ += RECONNECT_SECONDS;
    if (waited_ <= forcedFinishTime_) return connectLater(RECONNECT_SECONDS);
    // Else the film is damaged, and comes anew the next time.
    VorelGlobal::resources()->discard(path_);
    return forceStop();
  }
  video_->setErrorCallback([](int32_t id, const std::string& message) {
    VorelGlobal::logger()->warn("!!! asyncErrorHandler !!! " + runtime::toText(id) + " " + message);
  });
  showFirstFrame();
}

void MoviePlayer::showFirstFrame() {
  texture_ = Texture::fromBitmap(video_->picture());
  const auto image = std::make_shared<quorral::Image>(texture_);
  image->setTouchable(false);
  small_ ? placeSmall(*image) : placeFull(*image);
  addChild(image);
  video_->setVolume(0);
  callOnce(readyCallback_);
}

void MoviePlayer::placeSmall(quorral::Image& image) {
  const double width = image.width(), height = image.height();
  setPivotX(width / 2);
  setPivotY(height / 2);
  setX(-SCENE_MARGIN + width / 2);
  setY(SMALL_TOP + height / 2);
}

void MoviePlayer::placeFull(quorral::Image& image) {
  image.setBlendMode("none");
  image.setRotation(std::numbers::pi / 2);
  const double scale = SCENE_HEIGHT / image.height();
  image.setScaleX(scale);
  image.setScaleY(scale);
  // Turned about its corner, the picture lies to the left of it.
  setX(SCENE_WIDTH / 2 + image.width() / 2);
  setY(0);
}

// Playing

void MoviePlayer::play(std::optional<Trim> trim) {
  log("play()");
  if (!video_ || ended_) return;
  if (!small_) trim_ = trim;
  setVisible(true);
  setAlpha(1);
  playing_ = true;
  video_->setVolume(1);
  video_->resume();
  frameClock().add(self<MoviePlayer>());
}

void MoviePlayer::advanceTime(double seconds) {
  if (trim_ && video_->time() >= trim_->cutTime) {
    video_->seek(trim_->seekTime);
    trim_.reset();
  }
  if (video_->advance(seconds)) texture_->refresh();
  if (video_->ended()) stop();
}

void MoviePlayer::forceStop() {
  if (resource_.empty()) return;
  log("forceStop()");
  setVisible(false);
  stop();
}

void MoviePlayer::stop() {
  if (std::exchange(ended_, true)) return;
  playing_ = false;
  if (connecting_) connecting_->cancel();
  if (video_) video_->pause();
  frameClock().remove(this);
  callOnce(finishedCallback_);
}

}  // namespace vorel
