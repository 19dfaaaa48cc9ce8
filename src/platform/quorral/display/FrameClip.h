#pragma once

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/display/Image.h"

namespace quorral {

/// An image that plays textures in turn. Advances only on a clock it was added to.
class FrameClip : public Image, public Animatable {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  FrameClip() : FrameClip(std::vector<Ptr<Texture>>()) {}
  explicit FrameClip(std::vector<Ptr<Texture>> textures) : FrameClip(std::move(textures), 12) {}
  FrameClip(std::vector<Ptr<Texture>> textures, double framesPerSecond);

  int32_t numFrames() const { return static_cast<int32_t>(frames_.size()); }
  Ptr<Texture> getFrameTexture(int32_t frame) const;
  void setFrameTexture(int32_t frame, Ptr<Texture> texture);
  double fps() const { return 1 / frameTime_; }
  void setFps(double framesPerSecond);  ///< 0 stands still
  bool loop() const { return loop_; }
  void setLoop(bool loop) { loop_ = loop; }
  int32_t currentFrame() const { return currentFrame_; }
  void setCurrentFrame(int32_t frame);
  bool isPlaying() const { return playing_; }
  bool isComplete() const;

  void play() { playing_ = true; }
  void pause() { playing_ = false; }
  void stop();  ///< and back to the first frame
  void rewind() { setCurrentFrame(0); }
  /// Sends Event::COMPLETE at the end of the last frame, in a loop each time.
  void advanceTime(double seconds) override;

 private:
  void show(int32_t frame);

  std::vector<Ptr<Texture>> frames_;
  double frameTime_;
  double time_ = 0;  ///< since the current frame began
  int32_t currentFrame_ = 0;
  bool loop_ = true, playing_ = true;
};

}  // namespace quorral
