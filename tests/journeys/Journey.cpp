#include "journeys/Journey.h"

#include "app/YolkmoteMain.h"
#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Stage.h"
#include "platform/quorral/text/TextField.h"
#include "scene/home/HomeScene.h"
#include "scene/title/TitleScene.h"
#include "support/Pictures.h"

using quorral::DisplayObject;
using runtime::InputEvent;
using runtime::Ptr;
using yolkmote::Engine;

namespace {

constexpr int32_t FRAME_MILLIS = 50;
constexpr int32_t FRAMES_AT_MOST = 30'000 / FRAME_MILLIS;

}  // namespace

Journey::Journey(const Device& device)
    : device(device), server({.data = folder.place() + "/server", .veterans = device.hasPlayer}) {
  runtime::installClock(&clock);
  runtime::installHttp(&http);
}

Journey::~Journey() {
  quit();
  runtime::installHttp(nullptr);
  runtime::installClock(nullptr);
}

void Journey::launch() {
  quit();
  setenv("LANG", device.language.c_str(), 1);
  unsetenv("LANGUAGE");
  std::vector<std::string> words = {
      "yolkmote", "--phone",   device.phone, "--data", folder.place() + "/phone",
      "--server", server.url()};
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  window_ = std::make_unique<runtime::Window>(runtime::Window::Settings{
      .title = "journey", .width = device.width, .height = device.height});
  yolkmote::YolkmoteMain(static_cast<int>(arguments.size()), arguments.data()).start(*window_);
}

void Journey::quit() {
  if (!window_) return;
  Engine::shutdown();
  EXPECT_EQ(quorral::Texture::liveCount(), 0) << quorral::Texture::liveList();
  window_ = nullptr;
}

void Journey::goToTitle() {
  launch();
  tap(read("日本語"));
  tap(read("はい"));
  arriveAt<yolkmote::TitleScene>();
}

void Journey::goHome() {
  goToTitle();
  tap("imgTap");
  arriveAt<yolkmote::HomeScene>();
}

void Journey::frame() {
  clock.advance(FRAME_MILLIS);
  Engine::nextFrame();
}

void Journey::run(double seconds) {
  for (double left = seconds * 1000; left > 0; left -= FRAME_MILLIS) frame();
}

void Journey::until(const std::string& what, const std::function<bool()>& condition) {
  for (int32_t i = 0; i < FRAMES_AT_MOST; ++i) {
    if (condition()) return;
    frame();
  }
  takePicture("journey-stuck");
  std::string scenes;
  for (const auto& scene : Engine::sceneStack()) scenes += std::string(" ") + typeid(*scene).name();
  throw std::runtime_error("waited for " + what + " in vain, on" + scenes +
                           (canTouch() ? "" : ", out of reach"));
}

namespace {

/// The topmost one; what was added last lies on top.
Ptr<DisplayObject> find(quorral::DisplayObjectContainer& container,
                        const std::function<bool(DisplayObject&)>& fits) {
  for (int32_t i = container.numChildren() - 1; i >= 0; --i) {
    const auto child = container.getChildAt(i);
    if (!child->visible() || child->alpha() == 0) continue;
    if (auto* inner = dynamic_cast<quorral::DisplayObjectContainer*>(child.get())) {
      if (auto found = find(*inner, fits)) return found;
    }
    if (fits(*child)) return child;
  }
  return nullptr;
}

}  // namespace

bool Journey::shows(const std::string& name) {
  return find(quorral::Display::current().stage(),
              [&](DisplayObject& object) { return object.name() == name; }) != nullptr;
}

Ptr<DisplayObject> Journey::see(const std::string& name) {
  return wait("\"" + name + "\"", [&](DisplayObject& object) { return object.name() == name; });
}

Ptr<DisplayObject> Journey::read(const std::string& text) {
  return wait("the text \"" + text + "\"", [&](DisplayObject& object) {
    const auto* field = dynamic_cast<quorral::TextField*>(&object);
    return field && field->text().find(text) != std::string::npos;
  });
}

namespace {

quorral::DisplayObjectContainer& engine() {
  return dynamic_cast<quorral::DisplayObjectContainer&>(*quorral::Display::current().root());
}
/// The scenes and the engine's popups always stay; a transition comes on top of them.
bool isInTransition() {
  return engine().numChildren() > 2;
}

}  // namespace

bool Journey::canTouch() {
  return !Engine::isTouchInputLocked() && !isInTransition();
}

Ptr<DisplayObject> Journey::wait(const std::string& what,
                                 const std::function<bool(DisplayObject&)>& fits) {
  Ptr<DisplayObject> found;
  until(what, [&] {
    if (Engine::isTouchInputLocked()) return false;
    found = find(quorral::Display::current().stage(), fits);
    // Messages lie above a transition.
    return found && !(isInTransition() && engine().contains(found.get()));
  });
  return found;
}

void Journey::tap(const Ptr<DisplayObject>& object) {
  press(object);
  run(0.1);
  release();
  run(0.1);
}

void Journey::press(const Ptr<DisplayObject>& object) {
  const auto bounds = object->getBounds(nullptr);
  finger_ = {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
  touch(InputEvent::POINTER_DOWN);
}

void Journey::move(double dx, double dy) {
  finger_ = {finger_.x + dx, finger_.y + dy};
  touch(InputEvent::POINTER_MOVE);
  frame();
}

void Journey::touch(InputEvent::Type type) {
  const double pixels = window_->width() / quorral::Display::current().stage().stageWidth();
  window_->push({.type = type, .x = finger_.x * pixels, .y = finger_.y * pixels});
}

void Journey::pressBack() {
  for (const auto type : {InputEvent::KEY_DOWN, InputEvent::KEY_UP}) {
    window_->push({.type = type, .key = runtime::keys::BACK});
  }
  run(0.1);
}
