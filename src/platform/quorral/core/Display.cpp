/*
 * Runs the framework over one window, frame by frame. nextFrame() goes through deferred work,
 * network, sound, input, touches, clock, stage and overlay in a fixed order, then makes the last
 * preparations and draws if something changed or unchanged frames aren't skipped. Window input
 * becomes either touches in stage coordinates or window events. Drawing an object into a texture
 * or bitmap uses the same painter, with its target switched for the time being.
 */
#include "platform/quorral/core/Display.h"

#include "platform/quorral/core/Overlay.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/Http.h"
#include "platform/runtime/SoundMixer.h"

namespace quorral {

namespace {

Display* display = nullptr;

/// Takes objects off the screen while it lives.
class Hidden {
 public:
  explicit Hidden(const std::vector<Ptr<DisplayObject>>& objects) {
    for (const auto& object : objects) {
      // Objects that were invisible already are not remembered, so the destructor doesn't reveal
      // them.
      if (!object->visible()) continue;
      object->setVisible(false);
      hidden_.push_back(object);
    }
  }
  ~Hidden() {
    for (const auto& object : hidden_) object->setVisible(true);
  }
  Hidden(const Hidden&) = delete;

 private:
  std::vector<Ptr<DisplayObject>> hidden_;
};

/// Sends drawing into a texture while it lives.
class Target {
 public:
  Target(Painter& painter, Texture& texture, const Rectangle& area) : painter_(painter) {
    painter.beginTarget(texture, area);
  }
  ~Target() { painter_.endTarget(); }
  Target(const Target&) = delete;

 private:
  Painter& painter_;
};

}  // namespace

Display& Display::current() {
  if (!display) throw std::logic_error("there is no display");
  return *display;
}

Display* Display::ifCurrent() {
  return display;
}

Display::Display(runtime::Window& window, double stageWidth, double stageHeight)
    : window_(window),
      stage_(std::make_shared<Stage>(stageWidth, stageHeight)),
      juggler_(std::make_shared<Juggler>()),
      touchProcessor_(std::make_unique<TouchProcessor>(*stage_)),
      windowEvents_(std::make_shared<EventDispatcher>()),
      viewPort_{0, 0, static_cast<double>(window.width()), static_cast<double>(window.height())} {
  if (display) throw std::logic_error("there is a display already");
  display = this;
  // Without this the first frame would count all the time since the timer's zero, up to the limit
  // of 1 s.
  resetFrameTime();
}

Display::~Display() {
  // Listeners hear of the end while stage and clock are still whole. The global pointer is cleared
  // last, because what is disposed or released here may still ask for current().
  sendWindowEvent(WindowEvent::CLOSED, {});
  juggler_->purge();
  stage_->dispose();
  root_ = nullptr;
  runtime::releaseKept();
  display = nullptr;
}

void Display::setRoot(Ptr<DisplayObject> root) {
  if (root_) throw std::logic_error("the display has its root");
  root_ = std::move(root);
  stage_->addChildAt(root_, 0);
}

void Display::setViewPort(const Rectangle& viewPort) {
  viewPort_ = viewPort;
  setRequiresRedraw();
}

void Display::run() {
  // Checked between frames only, so a frame in which quit() is called still runs to its end.
  while (!quit_) {
    nextFrame();
    window_.waitForNextFrame();
  }
}

void Display::step(const std::function<void()>& work) {
  // Without a handler the exception passes through and the remaining steps of the frame are
  // skipped.
  if (!onError) return work();
  try {
    work();
  } catch (const std::exception& error) {
    onError(error);
  }
}

void Display::nextFrame() {
  const uint32_t now = runtime::getTimer();
  // The unsigned difference stays right when the timer wraps around. After a pause of 5 s the
  // program moves on by only 1 s.
  const double seconds = std::min((now - lastFrame_) / 1000.0, 1.0);
  lastFrame_ = now;
  step([] { runtime::runDeferred(); });
  step([] { runtime::http().update(); });
  step([] { runtime::soundMixer().advance(); });
  step([this] { processInput(); });
  step([&] { touchProcessor_->advanceTime(seconds); });
  // Only this clock follows suspension and the time scale; touches and the stage get the real
  // seconds.
  if (!suspended_) step([&] { juggler_->advanceTime(seconds * timeScale_); });
  step([&] { stage_->advanceTime(seconds); });
  if (overlay_) step([this] { overlay_->advance(); });
  prepare();
  // While suspended, a frame is drawn only for an overlay that asks for pictures.
  const bool isShown = !suspended_ || (overlay_ && overlay_->needsPictures());
  if (isShown && window_.isVisible() && (changed_ || !skipUnchangedFrames_))
    step([this] { render(); });
  // Comes last, so that objects kept during the frame, such as a view disposed by its own button,
  // live until all steps are over.
  runtime::releaseKept();
}

void Display::prepare() {
  // What is brought up to date may concern others in turn; whoever never comes to rest goes on in
  // the next frame.
  constexpr int32_t MOST_ROUNDS = 10;
  for (int32_t round = 0; round < MOST_ROUNDS && !beforeDrawing_.empty(); ++round) {
    // The list is swapped for an empty one first: a call may register another, which goes into the
    // next round instead of changing the vector being walked.
    for (const auto& call : std::exchange(beforeDrawing_, {})) step([&] { call(); });
  }
}

void Display::setSuspended(bool suspended) {
  suspended_ = suspended;
  setRequiresRedraw();
}

void Display::resetFrameTime() {
  lastFrame_ = runtime::getTimer();
}

void Display::processInput() {
  // Each event is a step of its own, so with onError set a failing listener doesn't cost the
  // events behind it.
  for (const runtime::InputEvent& input : window_.takeInput()) step([&] { process(input); });
}

void Display::process(const runtime::InputEvent& input) {
  using runtime::InputEvent;
  InputEvent onStage = input;
  // From window pixels to stage points: with a view port at x = 100, 640 wide, and a stage 320
  // wide, pixel 420 becomes 160.
  onStage.x = (input.x - viewPort_.x) / viewPort_.width * stage_->stageWidth();
  onStage.y = (input.y - viewPort_.y) / viewPort_.height * stage_->stageHeight();
  // The overlay is asked first, and what it takes reaches neither touches nor window events.
  if (overlay_ && overlay_->takes(onStage)) return;
  const auto touch = [&](TouchPhase phase) {
    touchProcessor_->enqueue(input.pointer, phase, onStage.x, onStage.y);
  };
  switch (input.type) {
    case InputEvent::POINTER_DOWN:
      return touch(TouchPhase::BEGAN);
    case InputEvent::POINTER_MOVE:
      return touch(TouchPhase::MOVED);
    case InputEvent::POINTER_UP:
      return touch(TouchPhase::ENDED);
    case InputEvent::POINTER_HOVER:
      return touch(TouchPhase::HOVER);
    case InputEvent::POINTER_LEFT:
      return touchProcessor_->enqueueMouseLeftStage();
    case InputEvent::KEY_DOWN:
      touchProcessor_->setKeys(input.shift, input.ctrl);
      return sendWindowEvent(WindowEvent::KEY_DOWN, input);
    case InputEvent::KEY_UP:
      touchProcessor_->setKeys(input.shift, input.ctrl);
      return sendWindowEvent(WindowEvent::KEY_UP, input);
    case InputEvent::TEXT:
      return sendWindowEvent(WindowEvent::TEXT, input);
    case InputEvent::TEXT_EDIT:
      return sendWindowEvent(WindowEvent::TEXT_EDIT, input);
    case InputEvent::WHEEL:
      // Unlike the other window events, this one carries the position in stage coordinates.
      return sendWindowEvent(WindowEvent::WHEEL, onStage);
    case InputEvent::RESIZED:
      setRequiresRedraw();
      sendWindowEvent(WindowEvent::RESIZED, input);
      // No frame would draw it.
      if (suspended_ && window_.isVisible()) render();
      return;
    case InputEvent::ACTIVATED:
      return sendWindowEvent(WindowEvent::ACTIVATED, input);
    case InputEvent::DEACTIVATED:
      return sendWindowEvent(WindowEvent::DEACTIVATED, input);
    case InputEvent::OPENED_URL:
      return sendWindowEvent(WindowEvent::OPENED_URL, input);
    case InputEvent::CONTEXT_RENEWED:
      painter_.restore();
      Texture::restoreAll();
      setRequiresRedraw();
      // Sent last, so that listeners find painter and textures already restored.
      return sendWindowEvent(WindowEvent::CONTEXT_RENEWED, input);
    case InputEvent::QUIT:
      return sendWindowEvent(WindowEvent::QUIT, input);
  }
}

void Display::sendWindowEvent(const char* type, const runtime::InputEvent& input) {
  WindowEvent event(type, input);
  windowEvents_->dispatchEvent(event);
  // Quitting and the back key end the program unless a listener prevents it, so this is decided
  // after the dispatch.
  const bool leaves =
      input.type == runtime::InputEvent::QUIT ||
      (input.type == runtime::InputEvent::KEY_DOWN && input.key == runtime::keys::BACK);
  if (leaves && !event.isDefaultPrevented()) quit();
}

void Display::render() {
  // Cleared before drawing, so that a drawing that throws is not tried again in every frame.
  changed_ = false;  // whatever becomes of the drawing
  painter_.beginFrame(viewPort_, {0, 0, stage_->stageWidth(), stage_->stageHeight()},
                      window_.height(), stage_->color());
  stage_->render(painter_);
  if (overlay_) overlay_->render(painter_);
  painter_.endFrame();
  window_.present();
  ++numFramesDrawn_;
  // Texts are composed as they are drawn, and the picture has them.
  changed_ = false;
}

Ptr<Texture> Display::drawToTexture(DisplayObject& object, const Rectangle& area,
                                    double pixelsPerPoint,
                                    const std::vector<Ptr<DisplayObject>>& hidden) {
  // Written as a negation so that NaN, which fails every comparison, is turned away too.
  if (!(area.width * pixelsPerPoint >= 1 && area.height * pixelsPerPoint >= 1)) return nullptr;
  auto texture = Texture::target(area.width, area.height, pixelsPerPoint);
  // Locals are destroyed in reverse order, also after an exception: first the target ends, then
  // the hidden objects become visible again.
  const Hidden leftOut(hidden);
  const Target target(painter_, *texture, area);
  object.render(painter_);
  return texture;
}

Ptr<runtime::Bitmap> Display::drawToBitmap(DisplayObject& object, const Rectangle& area,
                                           double pixelsPerPoint,
                                           const std::vector<Ptr<DisplayObject>>& hidden) {
  // The small addition makes up for rounding: 0.29 * 100 is slightly less than 29 in floating
  // point and would lose a pixel.
  const double width = std::floor(area.width * pixelsPerPoint + 1e-6),
               height = std::floor(area.height * pixelsPerPoint + 1e-6);
  if (!(width >= 1 && height >= 1)) return nullptr;
  // Cut down to whole pixels, so that texture and bitmap agree: 10.3 points at 2 pixels each are
  // 20.6, hence 20 pixels and 10 points.
  const Rectangle whole = {area.x, area.y, width / pixelsPerPoint, height / pixelsPerPoint};
  const auto texture = Texture::target(whole.width, whole.height, pixelsPerPoint);
  const Hidden leftOut(hidden);
  const Target target(painter_, *texture, whole);
  object.render(painter_);
  // The pixels are read before the destructor of target runs, so they come from the texture and
  // not from the window.
  return painter_.readPixels(static_cast<int32_t>(width), static_cast<int32_t>(height));
}

Ptr<runtime::Bitmap> Display::screenshot() {
  // nextFrame() doesn't draw for an invisible window, so the picture has to be made here.
  if (!window_.isVisible()) render();
  return painter_.readPixels(window_.width(), window_.height());
}

}  // namespace quorral
