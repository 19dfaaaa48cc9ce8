/*
 * Runs a screen's set-up and carries its requests to the server. The set-up has two rounds on a
 * task queue: the layout and whatever addTasks() and layoutBuilt() asked for must finish before
 * ready() runs, then load() swaps in a fresh queue whose end reports progress 1. Later requests
 * pass through sendUnderOverlay(), and a share of request_ held by the callback makes hitTest()
 * catch touches until the answer.
 */
#include "ui/kit/Screen.h"

#include <numbers>

#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "net/HttpConnector.h"
#include "ui/kit/SpriteExtractor.h"

namespace yolkmote {

// ---- loading -------------------------------------------------------------------------------

namespace {
/// A queue may report its end more than once.
void whenDone(TaskQueue& queue, Later<void()> done) {
  // The callback is moved out before it runs, so a second report of 1 finds an empty Later and
  // `done` isn't run twice.
  queue.startTask(always([once = std::make_shared<Later<void()>>(std::move(done))](double part) {
    if (part >= 1) std::exchange(*once, {})();
  }));
}

/// The overlay shows until they have come.
void tellOfDownloads(TaskQueue& loads) {
  if (loads.isFinished() || !RsrcManager::getInstance().isLoading()) return;
  Engine::showLoadingWithoutLock();
  loads.registerOnProgress(always([](double part) {
    if (part >= 1) Engine::hideLoading(classKey<Screen>());
  }));
}
}  // namespace

void Screen::setupProgress(Later<void(double)> onProgress) {
  // whenDone() starts the queue, so it comes after the calls that fill it.
  addTasks();
  loadLayout(layoutName, [this](const BuildResult& result) { layoutBuilt(result); });
  whenDone(*queue, guard(this, [this, onProgress] {
    load([this] { ready(); }, guard(this, [onProgress] { onProgress(1); }));
  }));
}

void Screen::lockInput(bool locked) {
  const LockKey key = "screen " + layoutName;
  locked ? Engine::lockTouchInput(key) : Engine::unlockTouchInput(key);
}

void Screen::load(const std::function<void()>& fill, Later<void()> done) {
  const auto fresh = std::make_shared<TaskQueue>();
  // The old queue may be the one reporting its end just now, as in setupProgress(), so it is
  // handed on instead of being destroyed inside its own callback.
  runtime::keepForNow(std::exchange(queue, fresh));
  fill();
  whenDone(*fresh, std::move(done));
  after(Engine::LONGEST_SILENT_LOAD, [this, waiting = std::weak_ptr(fresh)] {
    // The weak pointer doesn't prolong the queue's life: if it is gone by now, there is nothing
    // left to announce.
    const auto loads = waiting.lock();
    if (loads && stage() && Engine::isTouchInputLocked()) tellOfDownloads(*loads);
  });
}

void Screen::loadTemplate(const std::string& layout, Later<void(Ptr<SpriteExtractor>)> loaded) {
  Engine::setupLayoutForTask(queue, layout, guard(this, [loaded](const BuildResult& result) {
                               loaded(SpriteExtractor::forGross(result.sprite(), result));
                             }));
}

// ---- the server ----------------------------------------------------------------------------

void sendUnderOverlay(Ptr<Packet> packet, Screen::Answer answered, Sending sending) {
  static uint32_t sent = 0;
  // A number of its own for each request keeps the answer to one from naming the key of another.
  const LockKey key = "request " + std::to_string(++sent);
  Engine::showLoading(key);
  if (const auto refused = sending.refused) {
    // The caller's handler is wrapped so that the overlay is taken down before it runs.
    sending.refused = always([key, refused] {
      Engine::hideLoading(key);
      refused();
    });
  }
  HttpConnector::main().sendRequest(std::move(packet), always([key, answered](const Value& answer) {
                                      Engine::hideLoading(key);
                                      answered(answer);
                                    }),
                                    std::move(sending));
}

void Screen::request(Ptr<Packet> packet, Answer apply, Answer show) {
  request(std::move(packet), Sending(), std::move(apply), std::move(show));
}

void Screen::request(Ptr<Packet> packet, Sending sending, Answer apply, Answer show) {
  const auto share = std::make_shared<Ptr<const void>>(request_);
  sendUnderOverlay(std::move(packet), always([share, apply, show](const Value& answer) {
                     // With one request out, request_ has a use count of 2 and isBusy() is true.
                     // The share goes first, so `apply` and `show` already find the count back at
                     // 1 and may send the next request.
                     share->reset();
                     apply(answer);
                     show(answer);
                   }),
                   sending);
}

void Screen::fetch(Ptr<Packet> packet, Answer received) {
  queue->addTask(guard(this, [this, packet, received] {
    // The queue is captured when the task starts, because load() may have replaced `queue` by the
    // time of the answer. `received` runs before taskDone(), which may end the queue and so lead
    // to ready().
    HttpConnector::main().sendRequest(packet, always([task = queue, received](const Value& answer) {
                                        received(answer);
                                        task->taskDone();
                                      }));
  }));
}

Ptr<DisplayObject> Screen::hitTest(const quorral::Point& local) {
  const auto hit = BaseScene::hitTest(local);
  // A touch that hit something lands on the screen itself while busy, so no button gets it; a miss
  // stays null.
  return hit && isBusy() ? self() : hit;
}

// ---- time and changes ----------------------------------------------------------------------

void Screen::turn(std::string_view path, double secondsPerTurn) {
  // Kept as radians a second: 10 seconds a turn give about 0.63.
  turning_.emplace_back(part(path), 2 * std::numbers::pi / secondsPerTurn);
}

void Screen::advanceTime(double seconds) {
  BaseScene::advanceTime(seconds);
  for (const auto& [light, speed] : turning_)
    light->setRotation(light->rotation() + speed * seconds);
}

void Screen::after(double seconds, std::function<void()> action) {
  juggler->delayCall(guard(this, std::move(action)), seconds);
}

void Screen::onUpdate(std::function<void()> refresh) {
  addEventListener(Engine::UPDATE_SCENE, std::move(refresh));
}

void Screen::updateScenes() {
  Engine::broadcastEventToSceneStackWith(Engine::UPDATE_SCENE);
}

void Screen::dispose() {
  releaseParts();
  turning_.clear();
  BaseScene::dispose();
}

}  // namespace yolkmote
