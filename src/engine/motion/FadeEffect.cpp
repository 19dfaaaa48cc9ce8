/*
 * Builds one overlay of a coloured quad, up to two clips and a caption, and fades its alpha to
 * cover or uncover the scene. Both halves first stop the running fade, then let prepare() put the
 * overlay on the root, then start the new fade. Closing leaves the overlay there; the end of an
 * opening calls finish(), which removes it and forgets the chosen clip.
 */
#include "engine/motion/FadeEffect.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "engine/Engine.h"
#include "engine/motion/TweenAnimator.h"
#include "platform/runtime/Clock.h"

namespace yolkmote {

namespace {

constexpr uint32_t OVERLAY_COLOR = 0xFBA369;
constexpr double CAPTION_Y = 280, CLIP_RATE = 7, FADE_IN_TIME = 0.3, FADE_OUT_TIME = 0.4;

Ptr<quorral::Texture> captionTexture() {
  static const std::map<std::string, const char*> names = {
      {"ja", "Loading"}, {"ko", "LoadingKo"}, {"cn", "LoadingCn"}, {"tw", "LoadingTw"}};
  return Engine::assetManager().getTexture(
      runtime::valueAt(names, Engine::getLocale(), "LoadingEn"));
}

}  // namespace

void FadeEffect::setup() {
  overlay_ = std::make_shared<quorral::Sprite>();
  overlay_->setAlpha(0);
  const auto color = std::make_shared<quorral::Quad>(Engine::sceneWidthAndMargin(),
                                                     Engine::sceneHeight(), OVERLAY_COLOR);
  // The quad is wider than the scene, so it starts one margin further left; at 0 the left margin
  // would stay uncovered.
  color->setX(-Engine::sceneWidthMargin());
  overlay_->addChild(color);
  for (int i = 0; i < 2; ++i) {
    const auto atlas = Engine::assetManager().getTextureAtlas("Loading" + std::to_string(i + 1));
    if (!atlas) continue;
    clips_[i] = overlay_->addChild(
        std::make_shared<quorral::FrameClip>(atlas->getTextures("loading_"), CLIP_RATE));
    clips_[i]->setX((Engine::sceneWidth() - clips_[i]->width()) / 2);
    clips_[i]->setY((Engine::sceneHeight() - clips_[i]->height()) / 2);
  }
  caption_ = overlay_->addChild(std::make_shared<quorral::Image>());
}

void FadeEffect::fit() {
  overlay_->setX(Engine::sceneX());
  overlay_->setY(Engine::sceneY());
}

void FadeEffect::prepare(quorral::DisplayObjectContainer& root) {
  fit();
  caption_->setTexture(captionTexture());
  caption_->readjustSize();
  caption_->setX((Engine::sceneWidth() - caption_->width()) / 2);
  caption_->setY(CAPTION_Y);
  caption_->setVisible(true);
  // Drawn only when none is chosen, so the opening shows the clip of the closing. If the drawn
  // clip's atlas was missing, both clips stay hidden and only the colour and the caption show.
  if (!chosen_) chosen_ = clips_[runtime::random() < 0.5 ? 0 : 1];
  for (const auto& clip : clips_) {
    if (clip) clip->setVisible(clip == chosen_);
  }
  if (chosen_) {
    chosen_->play();
    quorral::Display::current().juggler().add(chosen_);
  }
  root.addChild(overlay_);
}

void FadeEffect::fade(bool in, Later<void()> callback) {
  TweenAnimator::startTween(overlay_, in ? "FADEIN_CURRENT_ALPHA" : "FADEOUT_CURRENT_ALPHA",
                            Value::Map{{"time", in ? FADE_IN_TIME : FADE_OUT_TIME}},
                            always([callback] { callback(); }));
}

void FadeEffect::close(quorral::DisplayObjectContainer& root, Later<void()> callback) {
  // An interrupted half reports its end now, and this one goes on from the alpha it had reached.
  TweenAnimator::stopTween(overlay_);
  // Has to follow stopTween(): an interrupted opening runs its callback there, and that shows the
  // banner again.
  BannerAdvertisingManager::visibleBanner(false);
  prepare(root);
  fade(!invert_, std::move(callback));
}

void FadeEffect::open(quorral::DisplayObjectContainer& root, Later<void()> callback) {
  // Has to precede prepare(): stopping an earlier opening runs its finish(), which would take away
  // the overlay and the clip that prepare() has just set up.
  TweenAnimator::stopTween(overlay_);
  prepare(root);
  fade(invert_, always([this, &root, callback] {
         finish(root);
         callback();
         BannerAdvertisingManager::visibleBanner(true);
       }));
}

void FadeEffect::finish(quorral::DisplayObjectContainer& root) {
  caption_->setVisible(false);
  for (const auto& clip : clips_) {
    if (!clip) continue;
    clip->stop();
    quorral::Display::current().juggler().remove(clip.get());
  }
  chosen_ = nullptr;
  root.removeChild(overlay_);
}

}  // namespace yolkmote
