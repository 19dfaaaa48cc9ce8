#pragma once

#include <functional>
#include <memory>

#include "platform/quorral/animation/Juggler.h"
#include "platform/quorral/display/Stage.h"
#include "platform/quorral/events/TouchProcessor.h"
#include "platform/quorral/rendering/Painter.h"

namespace runtime {
class Bitmap;
struct InputEvent;
class Window;
}  // namespace runtime

namespace quorral {

class Overlay;

/// The display framework over one window: its stage, its clock, its frames. There is one.
class Display {
 public:
  static Display& current();    ///< throws when there is none
  static Display* ifCurrent();  ///< null when there is none

  Display(runtime::Window& window, double stageWidth, double stageHeight);
  ~Display();  ///< disposes the stage; textures must be gone before the window is

  runtime::Window& window() { return window_; }
  Stage& stage() { return *stage_; }
  const Ptr<Stage>& sharedStage() const { return stage_; }
  Painter& painter() { return painter_; }
  /// The framework's own clock; stands still while rendering is suspended.
  Juggler& juggler() { return *juggler_; }
  TouchProcessor& touchProcessor() { return *touchProcessor_; }
  void setTouchProcessor(std::unique_ptr<TouchProcessor> processor) {
    touchProcessor_ = std::move(processor);
  }

  /// Keys, activation and all else that WindowEvent tells of.
  EventDispatcher& windowEvents() { return *windowEvents_; }

  /// The stage's first child, added once.
  void setRoot(Ptr<DisplayObject> root);

  /// What the system lays over the program, or null. The caller keeps it alive.
  void setOverlay(Overlay* overlay) { overlay_ = overlay; }

  /// The part of the window that shows the stage, in pixels.
  const Rectangle& viewPort() const { return viewPort_; }
  void setViewPort(const Rectangle& viewPort);
  double pixelsPerPoint() const { return viewPort_.width / stage_->stageWidth(); }

  /// Frames at the window's rate until quit().
  void run();
  void quit() { quit_ = true; }
  bool hasQuit() const { return quit_; }
  /// One frame: deferred answers, input, clock, per-frame event, drawing. Measures its own time, at
  /// most 1 s.
  void nextFrame();
  /// Calls once, when everything has moved and just before the next picture: for objects that bring
  /// themselves up to date only when somebody will see it.
  void beforeDrawing(Later<void()> call) { beforeDrawing_.push_back(std::move(call)); }
  /// Told of exceptions inside a frame, whose other steps go on; without it they leave nextFrame().
  std::function<void(const std::exception&)> onError;
  /// Frames go on while suspended, but the clock stands and only an overlay has them drawn.
  void setSuspended(bool suspended);
  /// Forgets the time since the last frame, after an absence.
  void resetFrameTime();
  /// When set, a frame in which nothing changed is not drawn.
  void setSkipUnchangedFrames(bool skip) { skipUnchangedFrames_ = skip; }
  void setRequiresRedraw() { changed_ = true; }
  bool requiresRedraw() const { return changed_; }
  /// The speed of the framework's own clock.
  double timeScale() const { return timeScale_; }
  void setTimeScale(double scale) { timeScale_ = scale; }
  int32_t numFramesDrawn() const { return numFramesDrawn_; }

  /// Draws an object's content now, without its own place, alpha, mask and filter: `area` in its
  /// own space, at `pixelsPerPoint`. Null for an area of less than a pixel. The objects in `hidden`
  /// are left out and get their visibility back.
  Ptr<runtime::Bitmap> drawToBitmap(DisplayObject& object, const Rectangle& area,
                                    double pixelsPerPoint,
                                    const std::vector<Ptr<DisplayObject>>& hidden = {});
  Ptr<Texture> drawToTexture(DisplayObject& object, const Rectangle& area, double pixelsPerPoint,
                             const std::vector<Ptr<DisplayObject>>& hidden = {});
  /// What the window shows, for the pictures of tests.
  Ptr<runtime::Bitmap> screenshot();

 private:
  void step(const std::function<void()>& work);
  void processInput();
  void process(const runtime::InputEvent& input);
  void sendWindowEvent(const char* type, const runtime::InputEvent& input);
  void prepare();
  void render();

  runtime::Window& window_;
  Painter painter_;
  Ptr<Stage> stage_;
  Ptr<Juggler> juggler_;
  Ptr<DisplayObject> root_;
  std::unique_ptr<TouchProcessor> touchProcessor_;
  Ptr<EventDispatcher> windowEvents_;
  std::vector<Later<void()>> beforeDrawing_;
  Overlay* overlay_ = nullptr;
  Rectangle viewPort_;
  uint32_t lastFrame_ = 0;
  double timeScale_ = 1;
  int32_t numFramesDrawn_ = 0;
  bool suspended_ = false, skipUnchangedFrames_ = false, changed_ = true, quit_ = false;
};

}  // namespace quorral
