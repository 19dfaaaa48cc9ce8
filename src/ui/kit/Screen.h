#pragma once

#include "engine/BaseScene.h"
#include "net/Sending.h"
#include "ui/kit/Parts.h"
#include "ui/menu/MenuConstants.h"

namespace yolkmote {

class SpriteExtractor;
struct Packet;

using quorralbuilder::BuildResult;

/// A scene that is built from one layout: the base of the main screens and of ModalScene.
///
/// Its set-up runs addTasks(), then layoutBuilt() when the layout is there, then ready() when all
/// that they asked for has come. The screen is placed when what ready() asked for has come too.
class Screen : public BaseScene, public Parts, public MenuConstants {
 public:
  using Answer = Later<void(const Value&)>;

  /// The one way from a tap to the server. Shows the overlay, and the screen ignores touches and
  /// the back key until the answer, whatever becomes of the overlay. `apply` changes the player and
  /// is made with always(); `show` changes the screen and is made with guard().
  void request(Ptr<Packet> packet, Answer apply, Answer show = {});
  void request(Ptr<Packet> packet, Sending sending, Answer apply, Answer show = {});
  /// What was paid must be credited, also once the screen is gone.
  template <class F>
  void request(Ptr<Packet> packet, runtime::Guarded<F> apply, Answer show = {}) = delete;
  template <class F>
  void request(Ptr<Packet> packet, Sending sending, runtime::Guarded<F> apply,
               Answer show = {}) = delete;
  /// A request that the set-up waits for.
  void fetch(Ptr<Packet> packet, Answer received);
  /// A further layout that the set-up waits for, to make copies of.
  void loadTemplate(const std::string& layout, Later<void(Ptr<SpriteExtractor>)> loaded);
  /// After the set-up: `fill` sets pictures or adds tasks to `queue`, which is a fresh one, and
  /// `done` is called when all of it has come.
  void load(const std::function<void()>& fill, Later<void()> done = {});
  const Ptr<TaskQueue>& tasks() const { return queue; }

  /// Turns a part about its pivot for as long as the screen lives: the light behind a prize.
  void turn(std::string_view path, double secondsPerTurn = 10);
  /// Runs on the screen's own clock.
  void after(double seconds, std::function<void()> action);
  /// Runs whenever a screen tells all others, by updateScenes(), that the player has changed.
  void onUpdate(std::function<void()> refresh);
  static void updateScenes();

  bool isBusy() const override { return request_.use_count() > 1; }
  Ptr<DisplayObject> hitTest(const quorral::Point& local) override;
  void advanceTime(double seconds) override;
  void dispose() override;

 protected:
  explicit Screen(std::string layout, Type type = TYPE_COVER_ALL)
      : BaseScene(type), layoutName(std::move(layout)) {}

  /// Loads that need no layout, as tasks of `queue`.
  virtual void addTasks() {}
  /// Finds and wires the parts. Other tasks may still run.
  virtual void layoutBuilt(const BuildResult&) {}
  /// Layout, templates and answers are all there.
  virtual void ready() {}

  /// Nothing on the stage can be touched while the screen moves.
  void lockInput(bool locked);

  void setupProgress(Later<void(double)> onProgress) override;
  Ptr<DisplayObject> root() const override { return displaySprite; }
  Ptr<TaskQueue> loads() const override { return queue; }

  const std::string layoutName;

 private:
  /// Each request that is out holds a share, so one that the connector drops frees the screen too.
  const Ptr<const void> request_ = std::make_shared<char>();
  std::vector<std::pair<Ptr<DisplayObject>, double>> turning_;  ///< with radians a second
};

/// A request under the loading overlay, for those who are no screen.
void sendUnderOverlay(Ptr<Packet> packet, Screen::Answer answered, Sending sending = {});

}  // namespace yolkmote
