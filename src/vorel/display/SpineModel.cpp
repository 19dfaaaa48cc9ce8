#include "vorel/display/SpineModel.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/events/Touch.h"
#include "platform/runtime/Bitmap.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/FrameClock.h"

namespace vorel {

using quorral::Event;
using runtime::always;
using runtime::guard;

namespace {

/// How long the animations of a skeleton last that can't be had.
constexpr double BROKEN_SECONDS = 0.5;

bool repeats(const std::string& state) {
  return state.find("loop") != std::string::npos;
}

}  // namespace

const runtime::ClassInfo& SpineModel::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<SpineModel>("vorel.display.SpineModel", Sprite::classInfo())
          .property("resourceName", &SpineModel::resourceName, &SpineModel::setResourceName)
          .property("state", &SpineModel::state, &SpineModel::setState)
          .property("skin", &SpineModel::skin, &SpineModel::setSkin)
          .property("color", &SpineModel::color, &SpineModel::setColor);
  return info;
}

SpineModel::SpineModel() {
  setTouchable(VorelGlobal::isBuilderMode());
}

void SpineModel::dispose() {
  if (isDisposed()) return;
  removeSkeleton();
  Sprite::dispose();
}

// ---- loading --------------------------------------------------------------------------------

void SpineModel::preload(const std::string& name, SpineUtil::Callback callback) {
  SpineUtil::loadSkeletonAnimation(name, std::move(callback));
}

void SpineModel::load(const std::string& name, Later<void()> callback) {
  resourceName_ = name;
  SpineUtil::loadSkeletonAnimation(name, always([install = newest(&SpineModel::install),
                                                 callback](const LoadedSkeleton& loaded) {
                                     install(loaded);
                                     callback();
                                   }));
}

void SpineModel::setup(const std::string& name, const LoadedSkeleton& skeleton) {
  resourceName_ = name;
  newest (&SpineModel::install)(skeleton);
}

void SpineModel::setResourceName(const std::string& name) {
  // A model without a skeleton is hidden until its first animation, also when it never had one.
  if (name == resourceName_ && !name.empty()) return;
  resourceName_ = name;
  const SpineUtil::Callback install = newest(&SpineModel::installForLayout);
  if (name.empty()) return finish();
  if (skeletonAnimation_) onRemove();
  if (VorelGlobal::isBuilderMode()) return;
  const Ptr<TaskQueue> queue = VorelGlobal::getTaskQueue();
  queue->addTask(always([=] {
    SpineUtil::loadSkeletonAnimation(name, always([=](const LoadedSkeleton& loaded) {
                                       install(loaded);
                                       queue->taskDone();
                                     }));
  }));
}

SpineUtil::Callback SpineModel::newest(void (SpineModel::*install)(const LoadedSkeleton&)) {
  return guard(this, [this, install, load = ++lastLoad_](const LoadedSkeleton& loaded) {
    if (load == lastLoad_) (this->*install)(loaded);
  });
}

void SpineModel::install(const LoadedSkeleton& loaded) {
  if (skeletonAnimation_) removeSkeleton();
  loaded_ = true;
  isBroken_ = !loaded.skeleton;
  if (isBroken_) return;
  skeletonAnimation_ = std::make_shared<SkeletonAnimation>(loaded.skeleton, loaded.state);
  firstSkeletonAnimation_ = skeletonAnimation_;
  addChild(skeletonAnimation_);
}

void SpineModel::installForLayout(const LoadedSkeleton& loaded) {
  const bool show = showWhenLoaded_;
  install(loaded);
  if (containsAnimation(currentState_)) {
    skeletonAnimation_->state().setAnimation(0, currentState_, false);
    skeletonAnimation_->pose();
  }
  changeColor(color_);
  if (show) this->show();
}

void SpineModel::removeSkeleton() {
  for (auto* display : {&skeletonAnimation_, &firstSkeletonAnimation_}) {
    if (!*display) continue;
    frameClock().remove(*display);
    (*display)->dispose();
    *display = nullptr;
  }
  showWhenLoaded_ = false;
}

// ---- life on the screen ---------------------------------------------------------------------

void SpineModel::show() {
  showWhenLoaded_ = !skeletonAnimation_;
  if (skeletonAnimation_) frameClock().add(skeletonAnimation_);
}

void SpineModel::hide() {
  showWhenLoaded_ = false;
  if (skeletonAnimation_) frameClock().remove(skeletonAnimation_);
  setShown(false);
}

void SpineModel::finish(bool cache) {
  onRemove(cache);
  setShown(false);
}

void SpineModel::onRemove(bool cache) {
  if (!cache) return removeSkeleton();
  if (skeletonAnimation_) frameClock().remove(skeletonAnimation_);
}

void SpineModel::setShown(bool shown) {
  shown_ = shown;
  setVisible(shown);
}

void SpineModel::changeSkeleton(Ptr<SkeletonAnimation> skeleton) {
  if (!skeletonAnimation_) return;
  const bool changed = skeletonAnimation_ != firstSkeletonAnimation_;
  if (!skeleton && !changed) return;
  frameClock().remove(skeletonAnimation_);
  if (changed) skeletonAnimation_->removeFromParent();
  firstSkeletonAnimation_->setVisible(!skeleton);
  skeletonAnimation_ = skeleton ? addChild(std::move(skeleton)) : firstSkeletonAnimation_;
  frameClock().add(skeletonAnimation_);
}

void SpineModel::addTouchEvent(Later<void()> callback) {
  setTouchable(true);
  if (!touchListener_) {
    touchListener_ = addEventListener(quorral::TouchEvent::TOUCH, [this](Event& event) {
      const auto* touch =
          static_cast<quorral::TouchEvent&>(event).getTouch(*this, quorral::TouchPhase::BEGAN);
      if (touch && !touch->isTaken()) dispatchEventWith(Event::TRIGGERED, true);
    });
  }
  addEventListener(Event::TRIGGERED, std::move(callback));
}

void SpineModel::setWidth(double width) {
  if (width != 0) Sprite::setWidth(width);
}
void SpineModel::setHeight(double height) {
  if (height != 0) Sprite::setHeight(height);
}

// ---- animations -----------------------------------------------------------------------------

void SpineModel::changeAnimation(const std::string& state, bool setup,
                                 Later<void()> completeCallback) {
  // Screens wait for the end of an animation.
  if (isBroken_ && completeCallback)
    quorral::Display::current().juggler().delayCall(completeCallback, BROKEN_SECONDS);
  if (state.empty() || !skeletonAnimation_) return;
  // Listeners run within the first step, and may replace or remove the skeleton.
  const Ptr<SkeletonAnimation> shown = skeletonAnimation_;
  const auto entry = shown->state().setAnimation(0, state, repeats(state));
  currentState_ = state;
  if (setup) shown->skeleton().setToSetupPose();
  listen(entry, std::move(completeCallback));
  setShown(true);
  shown->advanceTime(0);
}

void SpineModel::appendAnimation(const std::string& state, int32_t trackIndex, double delay,
                                 Later<void()> completeCallback) {
  if (state.empty() || !skeletonAnimation_) return;
  listen(skeletonAnimation_->state().addAnimation(trackIndex, state, repeats(state), delay),
         std::move(completeCallback));
  currentState_ = state;
  setShown(true);
}

void SpineModel::listen(const Ptr<skeleton::TrackEntry>& entry, Later<void()> completeCallback) {
  const Later<void(const skeleton::Event&)> onEvent =
      guard(this, [this](const skeleton::Event& event) {
        processUpdateEvent(event.name(), SpineUtil::parsEventString(event.stringValue));
      });
  entry->onEvent(onEvent);
  if (completeCallback) entry->onComplete(completeCallback);
}

void SpineModel::processUpdateEvent(const std::string& eventName, const SpineUtil::EventParams&) {
  constexpr std::string_view SOUND = "sound_";
  if (!eventName.starts_with(SOUND)) return;
  if (auto* sounds = VorelGlobal::soundManager())
    sounds->playEffect(eventName.substr(SOUND.size()));
}

bool SpineModel::containsAnimation(const std::string& state) const {
  return skeletonAnimation_ && skeletonAnimation_->skeleton().data().findAnimation(state);
}

std::vector<std::string> SpineModel::getAniamtionStates() const {
  std::vector<std::string> names;
  if (!skeletonAnimation_) return names;
  for (const auto& animation : skeletonAnimation_->skeleton().data().animations) {
    names.push_back(animation->name());
  }
  return names;
}

void SpineModel::setMixAniamtion(const std::string& from, const std::string& to, double seconds) {
  if (skeletonAnimation_) skeletonAnimation_->state().data()->setMix(from, to, seconds);
}

void SpineModel::changeTimeScale(double scale) {
  if (skeletonAnimation_ && !currentState_.empty()) skeletonAnimation_->state().timeScale = scale;
}

void SpineModel::setManuallyAnimation(const std::string& state) {
  if (!skeletonAnimation_) return;
  const auto animation = skeletonAnimation_->skeleton().data().findAnimation(state);
  if (!animation) throw std::invalid_argument("manually animation cannot be null.");
  skeletonAnimation_->state().setManualAnimation(animation);
  animeDuration_ = animation->duration();
}

void SpineModel::setManuallyTime(double rate) {
  if (skeletonAnimation_) skeletonAnimation_->setManualTime(animeDuration_ * rate);
}

double SpineModel::getManuallyTrackTime() const {
  if (!skeletonAnimation_ || animeDuration_ == 0) return 0.5;
  return skeletonAnimation_->state().manualTime() / animeDuration_;
}

// ---- looks ----------------------------------------------------------------------------------

void SpineModel::changeSkin(const std::string& skin) {
  if (skin.empty() || !skeletonAnimation_) return;
  skeletonAnimation_->skeleton().setSkin(skin);
  skeletonAnimation_->skeleton().setSlotsToSetupPose();
  setRequiresRedraw();
}

void SpineModel::changeColor(uint32_t color) {
  if (!skeletonAnimation_) return;
  color_ = color;
  const auto channel = [color](int shift) {
    return static_cast<float>(color >> shift & 255) / 255;
  };
  skeleton::Color& tint = skeletonAnimation_->skeleton().color;
  tint = {channel(16), channel(8), channel(0), tint.a};
  setRequiresRedraw();
}

void SpineModel::setColor(uint32_t color) {
  color_ = color;
  changeColor(color);
}

void SpineModel::changeTexture(const Ptr<quorral::Texture>& texture, const std::string& slotName,
                               const std::string& attachmentName, const std::string& skinName) {
  if (!skeletonAnimation_) return;
  SpineUtil::changeSkeletonAttachmentTexture(skeletonAnimation_->skeleton(), texture, slotName,
                                             attachmentName, skinName);
  setRequiresRedraw();
}

const skeleton::Bone* SpineModel::getBoneAtName(const std::string& boneName) const {
  return skeletonAnimation_ ? skeletonAnimation_->skeleton().findBone(boneName) : nullptr;
}

Point SpineModel::getBonePositionAtName(const std::string& boneName) const {
  const skeleton::Bone* bone = getBoneAtName(boneName);
  if (!bone) throw std::invalid_argument("no bone named \"" + boneName + "\"");
  return {bone->worldX() + x(), bone->worldY() + y()};
}

Rectangle SpineModel::getModelBounds() const {
  if (!skeletonAnimation_) return {};
  return skeletonAnimation_->skeleton().bounds().value_or(Rectangle());
}

Ptr<runtime::Bitmap> SpineModel::drawToBitmapData() {
  auto& display = quorral::Display::current();
  return display.drawToBitmap(*this, getModelBounds(), display.pixelsPerPoint());
}

}  // namespace vorel
