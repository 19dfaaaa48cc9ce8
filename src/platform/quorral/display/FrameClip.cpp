/*
 * Plays a list of textures by swapping the one the image shows. A clock calls advanceTime with the
 * seconds passed; they gather in time_, and for each frame time used up, show moves the frame
 * number and the texture on together. At the end of the last frame COMPLETE goes out, and the clip
 * starts over or stays there.
 */
#include "platform/quorral/display/FrameClip.h"

namespace quorral {

const runtime::ClassInfo& FrameClip::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<FrameClip>("quorral.display.FrameClip", Image::classInfo())
          .needsArguments()
          .constructor<std::vector<Ptr<Texture>>>()
          .constructor<std::vector<Ptr<Texture>>, double>()
          .property("fps", &FrameClip::fps, &FrameClip::setFps)
          .property("loop", &FrameClip::loop, &FrameClip::setLoop)
          .property("currentFrame", &FrameClip::currentFrame, &FrameClip::setCurrentFrame);
  return info;
}

FrameClip::FrameClip(std::vector<Ptr<Texture>> textures, double framesPerSecond)
    : Image(textures.empty() ? nullptr : textures.front()), frames_(std::move(textures)) {
  setFps(framesPerSecond);
}

Ptr<Texture> FrameClip::getFrameTexture(int32_t frame) const {
  return frame >= 0 && frame < numFrames() ? frames_[frame] : nullptr;
}

void FrameClip::setFrameTexture(int32_t frame, Ptr<Texture> texture) {
  frames_.at(frame) = std::move(texture);
  if (frame == currentFrame_) show(frame);
}

void FrameClip::setFps(double framesPerSecond) {
  // Zero or less gives an infinite frame time, which no finite time_ reaches, so the clip stands
  // still and fps() reads 0.
  frameTime_ = 1 / std::max(framesPerSecond, 0.0);
}

void FrameClip::setCurrentFrame(int32_t frame) {
  time_ = 0;
  show(std::clamp(frame, 0, std::max(numFrames() - 1, 0)));
}

void FrameClip::show(int32_t frame) {
  currentFrame_ = frame;
  if (getFrameTexture(frame) != texture()) setTexture(getFrameTexture(frame));
}

bool FrameClip::isComplete() const {
  return !loop_ && currentFrame_ + 1 >= numFrames() && time_ >= frameTime_;
}

void FrameClip::stop() {
  pause();
  rewind();
}

void FrameClip::advanceTime(double seconds) {
  if (!playing_ || frames_.empty() || isComplete()) return;
  // Frames that last a whole number of steps must not fall behind by rounding.
  constexpr double ROUNDING = 1e-9;
  time_ += seconds;
  // One long step may pass several frames: at 10 fps, 0.25 s moves on two frames and leaves 0.05
  // in time_. playing_ is tested each turn because a COMPLETE listener may pause the clip.
  while (playing_ && time_ >= frameTime_ - ROUNDING) {
    if (currentFrame_ + 1 < numFrames()) {
      time_ -= frameTime_;
      show(currentFrame_ + 1);
      continue;
    }
    if (loop_) {
      time_ -= frameTime_;
      show(0);
    } else {
      // Exactly one frame time is what isComplete looks for, so later calls return early.
      time_ = frameTime_;
    }
    dispatchEventWith(Event::COMPLETE);
    if (isComplete()) return;
  }
}

}  // namespace quorral
