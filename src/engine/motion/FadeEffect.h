#pragma once

#include "engine/motion/TransitionEffect.h"
#include "platform/quorral/display/FrameClip.h"

namespace yolkmote {

/// The warm loading overlay with one of two small animations and a caption in the player's
/// language.
class FadeEffect : public TransitionEffect {
 public:
  /// An inverted one fades out to close and in to open.
  explicit FadeEffect(bool invert = false) : invert_(invert) {}

  void setup() override;
  void fit() override;
  void finish(quorral::DisplayObjectContainer& root) override;
  void close(quorral::DisplayObjectContainer& root, Later<void()> callback) override;
  void open(quorral::DisplayObjectContainer& root, Later<void()> callback) override;
  void closeManual(quorral::DisplayObjectContainer& root, Later<void()> callback) override {
    FadeEffect::close(root, std::move(callback));
  }
  void openManual(quorral::DisplayObjectContainer& root, Later<void()> callback) override {
    FadeEffect::open(root, std::move(callback));
  }

 private:
  void prepare(quorral::DisplayObjectContainer& root);
  void fade(bool in, Later<void()> callback);

  const bool invert_;
  runtime::Ptr<quorral::Sprite> overlay_;
  runtime::Ptr<quorral::Image> caption_;
  runtime::Ptr<quorral::FrameClip> clips_[2];
  runtime::Ptr<quorral::FrameClip> chosen_;  ///< stays the same for both halves
};

}  // namespace yolkmote
