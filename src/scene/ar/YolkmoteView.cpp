/*
 * Draws one creature over the camera's picture and turns the player's gestures into changes of its
 * place, size and rotation. While the camera recognizes a scene, the target leads: follow copies
 * its place to the button, and a drag on a mobile platform moves the target instead of the button.
 * Otherwise the button leads, and lieFlat reads the rates back from it. Both ways end in pose,
 * which applies the player's own scale and rotation. update does nothing until load has finished,
 * or while the frame holds no target for this view.
 */
#include "scene/ar/YolkmoteView.h"

#include <numbers>

#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "ui/kit/Screen.h"
#include "util/Chance.h"

namespace yolkmote {

using quorral::Point;
using quorral::TouchPhase;

namespace {

/// The angles from which it is seen at the two ends of its turn.
constexpr double YOLKMOTE_ANIMATION_MIN = std::numbers::pi / 4,
                 YOLKMOTE_ANIMATION_MAX = 3 * std::numbers::pi / 4;
constexpr double MIN_SCALE_OFFSET = 0.01, MAX_SCALE_OFFSET = 5, MIN_FRAME_SCALE = 0.6;
constexpr double SWIPE_SPEED = 0.08;

}  // namespace

// The words' sprite and the swipe recognizer are made from button_, so button_ has to stay
// declared before them in the class. The button stays hidden until update shows it.
YolkmoteView::YolkmoteView(CameraPicture& camera, Ptr<vorel::ManuallySpineButton> button,
                           int32_t yolkmoteId, std::function<void(YolkmoteView&)> touched)
    : camera_(camera),
      button_(std::move(button)),
      yolkmoteId_(yolkmoteId),
      touched_(std::move(touched)),
      wordsSprite_(button_->child<quorral::Sprite>("touchTextGroup")),
      words_(wordsSprite_),
      swipe_(button_),
      targetId_(camera.addTarget()) {
  button_->setVisible(false);
  button_->setStopPropagation(true);
  button_->setTouchMovedCancel(true);
  button_->addEventListener(Event::TRIGGERED, [this] {
    touched_(*this);
    words_.show();
    SoundManager::playEffect(oneOf(
        {SoundEffectConstants::HOME_YOLKMOTE_TAP_1, SoundEffectConstants::HOME_YOLKMOTE_TAP_2}));
  });
  button_->addEventListener(quorral::TouchEvent::TOUCH, [this](Event& event) {
    if (const auto* touch = static_cast<quorral::TouchEvent&>(event).getTouch(*button_))
      drag(*touch);
  });
  swipe_.directions = quorral::SwipeRecognizer::UP | quorral::SwipeRecognizer::DOWN;
  swipe_.minSpeed = SWIPE_SPEED;
  // Swipes count only while recording, and drag refuses to move the creature just then, so one
  // finger movement never does both.
  swipe_.onSwipe = [this](const Point&) {
    if (camera_.isRecording) camera_.ar.startAppearance(targetId_);
  };
}

YolkmoteView::~YolkmoteView() {
  words_.dispose();
  button_->dispose();
}

void YolkmoteView::load(Screen& scene, Ptr<SpriteExtractor> touchWords, Later<void()> ready) {
  // The steps are written last to first: the model's load leads to loadWords, and that to loaded.
  // isLoaded_ is set before ready() so that an update from there on already draws the creature.
  const Later<void()> loaded = guard(this, [this, ready] {
    isLoaded_ = true;
    ready();
  });
  // The words need the size of the model.
  const Later<void()> loadWords = guard(this, [this, &scene, touchWords, loaded] {
    scene.load(
        [&] { words_.setup(scene.tasks(), yolkmoteId_, touchWords, button_->getSpineBounds()); },
        loaded);
  });
  scene.load([&] { button_->setup(scene.tasks(), yolkmoteId_); }, loadWords);
}

// ---- its place -----------------------------------------------------------------------------

void YolkmoteView::enter(Point place) {
  rates_ = place;
  button_->setX(camera_.toPlace(rates_).x);
  button_->setY(camera_.toPlace(rates_).y);
  // Without recognition the button's place is enough, as lieFlat derives the rates from it.
  if (!camera_.isRecognizing || isParked()) return;
  camera_.ar.unproject(targetId_, place.x, place.y);
  camera_.ar.startAppearance(targetId_);
}

void YolkmoteView::removeTarget() {
  // The id becomes -1 in the same step, which is what isParked tests, so a second call does
  // nothing.
  if (!isParked()) camera_.ar.removeTarget(std::exchange(targetId_, -1));
}

void YolkmoteView::park() {
  removeTarget();
  // update would no longer switch touch off, since it returns early without a target; after unpark
  // it sets touch again.
  button_->setTouchable(false);
}

void YolkmoteView::unpark() {
  targetId_ = camera_.addTarget();
  // The target goes back to where the creature was last, edges included. If that lies outside the
  // picture, as with x = 1.2, it goes to the middle instead, where the player can see it.
  const bool isInSight = rates_.x >= 0 && rates_.x <= 1 && rates_.y >= 0 && rates_.y <= 1;
  const Point rates = isInSight ? rates_ : camera_.middle();
  camera_.ar.unproject(targetId_, rates.x, rates.y);
}

void YolkmoteView::update(const ARParam& frame) {
  const auto target = frame.targetMap.find(targetId_);
  if (!isLoaded_ || target == frame.targetMap.end()) return;
  // Once set, this stays set, so a later loss of tracking doesn't shrink the creature to scale 0.
  wasTracked_ |= frame.isTracking();
  camera_.isRecognizing ? follow(target->second, frame) : lieFlat();
  button_->setVisible(!camera_.isRecognizing || frame.recognized);
  button_->setTouchable(isAtRest_);
  const quorral::Rectangle bounds = button_->getSpineBounds();
  words_.updateRect(bounds);
  wordsSprite_->setX(bounds.width / 2);
}

void YolkmoteView::follow(const TargetData& target, const ARParam& frame) {
  rates_ = {target.screenPosX, target.screenPosY};
  cameraDistance_ = target.cameraDistance;
  isAtRest_ = frame.recognized && !target.appearance;
  const Point place = camera_.toPlace(rates_);
  button_->setX(place.x);
  button_->setY(place.y);
  // Maps the viewing angle to the animation's time: pi/4 gives 0, pi/2 gives 0.5 and 3*pi/4 gives
  // 1. Angles beyond the ends are clamped below.
  const double turn =
      (target.theta - YOLKMOTE_ANIMATION_MIN) / (YOLKMOTE_ANIMATION_MAX - YOLKMOTE_ANIMATION_MIN);
  pose(wasTracked_ ? CameraPicture::scaleAt(cameraDistance_, scaleOffset_) : 0,
       frame.cameraRot.z + rotateOffset_, std::clamp(turn, 0.0, 1.0));
  if (frame.recognized && target.landingSound) {
    TweenAnimator::startTween(button_->getSpineDisplayObject(), "YOLKMOTE_RELEASED");
    SoundManager::playEffect(SoundEffectConstants::HOME_YOLKMOTE_TAP_1);
  }
}

void YolkmoteView::lieFlat() {
  rates_ = camera_.toRates({button_->x(), button_->y()});
  isAtRest_ = true;
  // 0.5 is the middle of the turn, the same pose that follow gives at an angle of pi/2.
  pose(scaleOffset_, rotateOffset_, 0.5);
}

void YolkmoteView::pose(double scale, double rotation, double turn) {
  button_->setScaleX(scale);
  button_->setScaleY(scale);
  button_->setRotation(rotation);
  button_->setManuallySpineTime(turn);
}

void YolkmoteView::updateFrame(EditUI& editUI) const {
  editUI.setVisible(isAtRest_ && !(camera_.isRecognizing && isAnimation()));
  if (!isAtRest_) return;
  const quorral::Rectangle size = button_->getSpineBounds();
  // The frame never follows the creature below scale 0.6, so a tiny one keeps a frame of usable
  // size. From there up, the scale is capped so that the longer side is at most MAX_FRAME_SIZE.
  const double scale =
      button_->scaleX() < MIN_FRAME_SCALE
          ? MIN_FRAME_SCALE
          : std::min(button_->scaleX(), EditUI::MAX_FRAME_SIZE / std::max(size.width, size.height));
  editUI.update(*button_, size.width * scale, size.height * scale);
}

// ---- the player's finger -------------------------------------------------------------------

void YolkmoteView::pull(const EditUI::Pull& pull) {
  // Stores how far the finger would be from the centre at scale 1, so that resizing starts without
  // a jump. Beginning at distance 120 with scale 1.5 gives 80; moving out to 160 then gives 160 /
  // 80 = 2. A reach of 0 is refused below, as it would be a divisor.
  if (pull.phase == TouchPhase::BEGAN) reachAtScaleOne_ = pull.distance / scaleOffset_;
  if (pull.phase != TouchPhase::MOVED || isAnimation() || reachAtScaleOne_ <= 0) return;
  rotateOffset_ += pull.turn;
  scaleOffset_ = std::clamp(pull.distance / reachAtScaleOne_, MIN_SCALE_OFFSET, MAX_SCALE_OFFSET);
}

void YolkmoteView::drag(const quorral::Touch& touch) {
  // Each drag starts afresh from the button's place, not from where the last one ended.
  if (touch.phase == TouchPhase::BEGAN || touch.phase == TouchPhase::ENDED) dragPoint_.reset();
  if (touch.phase != TouchPhase::MOVED || isAnimation() || camera_.isRecording || isParked())
    return;
  touched_(*this);
  if (Engine::isMobilePlatform() && camera_.isRecognizing) return dragTarget(touch);
  const Point step = touch.getMovement(button_->parent());
  button_->setX(button_->x() + step.x);
  button_->setY(button_->y() + step.y);
}

/// The step is measured on the sensor's picture, which lies on its side.
void YolkmoteView::dragTarget(const quorral::Touch& touch) {
  const Point step = touch.getMovement(camera_.image.get());
  const int32_t rotation = camera_.ar.getCameraImageRot();
  const bool isFront = camera_.isFacing;
  const bool isUpsideDown = rotation == 270 || (isFront && rotation != 90 && rotation != 180);
  // The button moves only when update follows the target, so several moves between two frames are
  // summed in dragPoint_; reading the button each time would lose steps.
  Point point = dragPoint_.value_or(Point{button_->x(), button_->y()});
  // The axes are swapped, with signs by rotation and camera. A step of (3, 2) moves the point by
  // (-2, 3) at 90 with the back camera, by (2, 3) at 90 with the front one, and by (-2, -3) at 270
  // with either.
  point.x += rotation == 90 && isFront ? step.y : -step.y;
  point.y += isUpsideDown ? -step.x : step.x;
  dragPoint_ = point;
  const ARParam& sensor = camera_.ar.getARParam();
  const Point rates = rotation == 180 ? Point{1 - point.x / sensor.width, point.y / sensor.height}
                                      : camera_.toRates(point);
  camera_.ar.unproject(targetId_, rates.x, rates.y);
}

}  // namespace yolkmote
