#include "vorel/display/ManuallySpineButton.h"

#include <numbers>

#include "platform/runtime/Clock.h"
#include "platform/runtime/Text.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/FrameClock.h"

namespace vorel {

using quorral::Touch;
using quorral::TouchPhase;
using runtime::always;
using runtime::guard;

namespace {

/// The drag, in points, from one side of the turn to the other.
constexpr double TURN_DRAG = 160;

int32_t priority(const std::string& twname) {
  using B = ManuallySpineButton;
  static const std::string ASCENDING[] = {B::TWEEN_PRESSED, B::TWEEN_RELEASE, B::TWEEN_ITEM_0,
                                          B::TWEEN_ITEM_1,  B::TWEEN_FEVER,   B::TWEEN_SHOOT};
  const auto found = std::find(std::begin(ASCENDING), std::end(ASCENDING), twname);
  return found == std::end(ASCENDING) ? -1 : static_cast<int32_t>(found - std::begin(ASCENDING));
}

std::string imageName(const CreatureLook& look) {
  return "yolkmote-" + runtime::toText(look.rsrc) + "-image";
}

/// Lasting callbacks may replace themselves while they run.
void call(std::function<void()> callback) {
  if (callback) callback();
}

}  // namespace

const runtime::ClassInfo& ManuallySpineButton::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<ManuallySpineButton>("vorel.display.ManuallySpineButton",
                                             ContainerButton::classInfo())
          .constructor<Ptr<Texture>>();
  return info;
}

ManuallySpineButton::ManuallySpineButton(Ptr<Texture> texture)
    : ContainerButton(std::move(texture)) {
  setHitMargin(0, 0);
  holdInScroller();
}

void ManuallySpineButton::dispose() {
  touchBeganCallback_ = touchEndedCallback_ = releaseBeganCallback_ = rubCallback_ = nullptr;
  ContainerButton::dispose();
}

// The creature

void ManuallySpineButton::setup(const Ptr<TaskQueue>& queue, int32_t id, bool offset,
                                Later<void()> callback) {
  const CreatureLook look = prepare(id);
  const int32_t request = lastRequest_;
  const Later<void(const Ptr<Texture>&)> showStill =
      guard(this, [=, this](const Ptr<Texture>& texture) {
        if (request != lastRequest_) return;
        showImage(texture, offset ? look.imageOffsX : 0, offset ? look.imageOffsY : 0);
        callback();
      });
  const Later<void()> loadStill = always([=] {
    VorelGlobal::resources()->loadTexture(imageName(look), always([=](const Ptr<Texture>& texture) {
                                            showStill(texture);
                                            queue->taskDone();
                                          }));
  });
  if (look.disabledSpine) {
    queue->addTask(loadStill);
  } else {
    const SpineUtil::Callback show = guard(this, [=, this](const LoadedSkeleton& skeleton) {
      if (request != lastRequest_) return;
      showSkeleton(look.spineName, skeleton);
      callback();
      placeByBones();
    });
    queue->addTask(always([=] {
      SpineModel::preload(look.spineName, always([=](const LoadedSkeleton& skeleton) {
                            if (!skeleton.skeleton) return loadStill();
                            show(skeleton);
                            queue->taskDone();
                          }));
    }));
  }
  releaseTweenTime = VorelGlobal::tweenAnimator()->getTweenTime(self(), TWEEN_RELEASE);
}

void ManuallySpineButton::change(int32_t id, const LoadedSkeleton& skeleton) {
  const CreatureLook look = prepare(id);
  if (!look.disabledSpine && skeleton.skeleton) {
    showSkeleton(look.spineName, skeleton);
    placeByBones();
    startTween(TWEEN_RELEASE, true);
    return;
  }
  VorelGlobal::resources()->loadTexture(
      imageName(look),
      guard(this, [this, look, request = lastRequest_](const Ptr<Texture>& texture) {
        if (request != lastRequest_) return;
        showImage(texture, look.imageOffsX, look.imageOffsY);
        startTween(TWEEN_RELEASE, true);
      }));
}

CreatureLook ManuallySpineButton::prepare(int32_t id) {
  if (!spineModel_) {
    spineModel_ = child<SpineModel>("spineModel");
    imageGroup_ = child<quorral::Sprite>("imageGroup");
    image_ = imageGroup_->child<quorral::Image>("image");
  }
  finish();
  const CreatureLook look = VorelGlobal::creatures()->getCreature(id);
  disabledSpine_ = look.disabledSpine;
  image_->setVisible(disabledSpine_);
  return look;
}

void ManuallySpineButton::finish() {
  ++lastRequest_;
  if (!spineModel_) return;
  spineModel_->finish();
  image_->setVisible(false);
}

void ManuallySpineButton::showSkeleton(const std::string& name, const LoadedSkeleton& skeleton) {
  spineModel_->setup(name, skeleton);
  spineModel_->show();
  spineModel_->changeAnimation("idle_loop", true);
  spineModel_->setManuallyAnimation("animation");
  turn(0.5);
}

void ManuallySpineButton::placeByBones() {
  const Point leftTop = spineModel_->getBonePositionAtName("left_top");
  const Point rightBottom = spineModel_->getBonePositionAtName("right_bottom");
  const double standsAt = spineModel_->y() - leftTop.y;
  spineModel_->setX(spineModel_->x() - leftTop.x);
  spineModel_->setY(standsAt);
  const double height = rightBottom.y - leftTop.y;
  setWidth(rightBottom.x - leftTop.x);
  setHeight(height);
  setPivotX((rightBottom.x - leftTop.x) / 2);
  setPivotY(height / 2);
  if (origin_) setY(origin_->y - (standsAt - height / 2));
}

void ManuallySpineButton::showImage(const Ptr<Texture>& texture, double offsetX, double offsetY) {
  disabledSpine_ = true;
  image_->setVisible(true);
  if (!texture) return;
  const double width = texture->width(), height = texture->height();
  image_->setTexture(texture);
  image_->readjustSize();
  image_->setPivotX(width / 2);
  image_->setPivotY(height / 2);
  // Turns and grows about the middle of the picture's foot.
  imageGroup_->setX(width / 2);
  imageGroup_->setY(height);
  imageGroup_->setPivotY(height / 2);
  setWidth(width);
  setHeight(height);
  setPivotX(width / 2 - offsetX);
  setPivotY(height / 2 - offsetY);
  VorelGlobal::tweenAnimator()->startItself(image_, "idle");
}

Rectangle ManuallySpineButton::getSpineBounds() const {
  if (disabledSpine_) return {0, 0, image_->width(), image_->height()};
  const Point leftTop = spineModel_->getBonePositionAtName("left_top");
  const Point rightBottom = spineModel_->getBonePositionAtName("right_bottom");
  return {0, 0, rightBottom.x - leftTop.x, rightBottom.y - leftTop.y};
}

Ptr<DisplayObject> ManuallySpineButton::getSpineDisplayObject() const {
  if (disabledSpine_) return image_;
  return spineModel_;
}

// Tweens and states

bool ManuallySpineButton::startTween(const std::string& twname, bool once,
                                     TweenService::Callback completionCallback) {
  auto* tweens = VorelGlobal::tweenAnimator();
  if (!tweens || !spineModel_) return false;
  if (priority(twname) < priority(currentTween_)) return true;
  currentTween_ = twname;
  const Later<void()> letGo = guard(this, [this, tween = ++lastTween_] {
    if (tween == lastTween_) currentTween_.clear();
  });
  const Ptr<DisplayObject> target = disabledSpine_ ? Ptr<DisplayObject>(imageGroup_) : spineModel_;
  const bool started =
      tweens->startItself(target, twname, once, always([=](const Ptr<DisplayObject>& object) {
                            letGo();
                            completionCallback(object);
                          }));
  if (!started) letGo();
  return started;
}

void ManuallySpineButton::release() {
  if (VorelGlobal::isBuilderMode()) return;
  call(releaseBeganCallback_);
  startTween(TWEEN_RELEASE, true);
}

void ManuallySpineButton::showEnabled() {
  if (alphaWhenDisabled() < 1) setAlpha(1);
}
void ManuallySpineButton::showDisabled() {
  if (alphaWhenDisabled() < 1) setAlpha(alphaWhenDisabled());
}

// Touches

const Touch* ManuallySpineButton::findTouch(const quorral::TouchEvent& event) const {
  const Touch* own = ContainerButton::findTouch(event);
  const auto dispatcher = dispatcher_.lock();
  return own || !dispatcher ? own : event.getTouch(*dispatcher);
}

void ManuallySpineButton::handleTouch(const Touch* touch) {
  ContainerButton::handleTouch(touch);
  if (!touch || isDisposed()) return;
  const bool forwarded = !touch->isTouching(*this);
  if (touch->phase == TouchPhase::BEGAN) {
    beginStroke(*touch);
    if (!forwarded) call(touchBeganCallback_);
  } else if (touch->phase == TouchPhase::MOVED && !cancelsOnMove()) {
    if (VorelGlobal::engine()->now() - touchStartTime_ >= MANUALLY_THRESHOLD) {
      followStroke(*touch, forwarded);
    }
  } else if (touch->phase == TouchPhase::ENDED && !forwarded) {
    call(touchEndedCallback_);
  }
}

void ManuallySpineButton::loseTouch() {
  ContainerButton::loseTouch();
  call(touchEndedCallback_);
}

void ManuallySpineButton::beginStroke(const Touch& touch) {
  touchStartTime_ = VorelGlobal::engine()->now();
  rubX_ = touch.globalX;
  rubCount_ = 0;
  doneRub_ = firstRub_ = false;
}

void ManuallySpineButton::followStroke(const Touch& touch, bool forwarded) {
  const double dx = touch.globalX - touch.previousGlobalX;
  if (rubDirection_ == Direction::LEFT ? dx > 0 : dx < 0) {
    rubDirection_ = dx > 0 ? Direction::RIGHT : Direction::LEFT;
    rubX_ = touch.previousGlobalX;
    doneRub_ = false;
    if (forwarded) firstRub_ = true;
  }
  if (!disabledSpine_) turn(std::clamp(lastOrientationRate_ + dx / TURN_DRAG, 0.0, 1.0));
  const double length = firstRub_ ? RUB_THRESHOLD : RUB_THRESHOLD / 2;
  if (doneRub_ || std::abs(touch.globalX - rubX_) < length) return;
  doneRub_ = firstRub_ = true;
  if (++rubCount_ % 2 == 0) call(rubCallback_);
}

// Turns

void ManuallySpineButton::turn(double rate) {
  lastOrientationRate_ = rate;
  setManuallySpineTime(rate);
}

void ManuallySpineButton::setManuallySpineTime(double rate) {
  if (spineModel_ && !disabledSpine_) spineModel_->setManuallyTime(rate);
}

void ManuallySpineButton::startSwingAnime(double seconds, Later<void()> callback) {
  if (disabledSpine_ || !spineModel_) return callback();
  swing_ = runtime::random() > 0.5 ? Swing::LEFT : Swing::RIGHT;
  // The point of the sine at which the creature stands already.
  const double place = std::clamp(2 * spineModel_->getManuallyTrackTime() - 1, -1.0, 1.0);
  swingTime_ = runtime::toInt(std::asin(place) / (2 * std::numbers::pi) * SWING_TIME);
  lastSwingTime_ = VorelGlobal::engine()->now();
  const auto end = guard(this, [this, callback] {
    swing_ = Swing::NONE;
    lastOrientationRate_ = spineModel_->getManuallyTrackTime();
    callback();
  });
  frameClock().delayCall(end, seconds);
}

void ManuallySpineButton::advanceTime(double) {
  if (swing_ == Swing::NONE) return;
  const uint32_t now = VorelGlobal::engine()->now();
  const auto elapsed = static_cast<int32_t>(now - std::exchange(lastSwingTime_, now));
  swingTime_ += swing_ == Swing::LEFT ? -elapsed : elapsed;
  swingTime_ %= SWING_TIME;
  const double phase = static_cast<double>(swingTime_) / SWING_TIME;
  setManuallySpineTime(0.5 * (1 + std::sin(2 * std::numbers::pi * phase)));
}

}  // namespace vorel
