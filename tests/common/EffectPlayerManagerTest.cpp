/*
 * Checks how effects are loaded, handed out, reused and thrown away, and finally how one looks on
 * screen. Layouts are written to the cache folder first, then effects are acquired by name, played
 * in the scene container and followed by letting time run. Idle effects are shared static state,
 * so the order of acquiring and releasing decides which object comes next. Two ways lead to an
 * effect: directly, or through a TaskQueue that has to be started.
 */
#include "common/EffectPlayerManager.h"

#include "support/EngineTest.h"
#include "vorel/display/EffectPlayerWrapper.h"

using namespace yolkmote;
using runtime::always;
using vorel::EffectPlayer;

namespace {

class EffectPlayerManagerTest : public EngineTest {
 protected:
  // Both layouts are the same but for the file name: a quad that is there from 0 to 0.5 seconds.
  // The times in the tests rest on that end.
  EffectPlayerManagerTest() {
    for (const std::string name : {"Flash", "Other"}) {
      write("rsrc/json/" + name + ".json",
            R"({"layout": {"cls": "quorral.display.Sprite", "children": [
        {"cls": "vorel.display.EffectPlayer", "params": {"name": "flash"}, "children": [
          {"cls": "quorral.display.Quad", "constructorParams": [{"value": 9}, {"value": 9}],
           "params": {"name": "white"}, "effectData": {"appearTime": 0, "disappearTime": 0.5}}
        ]}]}})");
    }
  }

  static void write(const std::string& path, const std::string& text) {
    runtime::folders().cache.write(path, runtime::Bytes(text.begin(), text.end()));
  }

  void play(const Ptr<EffectPlayer>& player) {
    player->init(Engine::getSceneContainer());
    player->start();
  }
};

TEST_F(EffectPlayerManagerTest, UsesAnEffectAgain) {
  Ptr<EffectPlayer> loaded;
  // The layout isn't loaded yet, so the callback is checked after some time has run.
  const auto first = EffectPlayerManager::acquireEffectPlayer(
      "Flash", true, always([&](const auto& player) { loaded = player; }));
  // Counted before play(), which puts the effect into the container.
  const int32_t before = Engine::getSceneContainer()->numChildren();
  play(first);
  // 0.3 seconds lie within the effect's 0.5; the 0.6 further down bring it to 0.9, past the end,
  // where the effect has to leave the container by itself.
  run(0.3);
  EXPECT_EQ(loaded, first);
  EXPECT_EQ(Engine::getSceneContainer()->numChildren(), before + 1);
  run(0.6);
  EXPECT_EQ(Engine::getSceneContainer()->numChildren(), before);

  // The layout is at hand now, and one effect idle.
  loaded = nullptr;
  const auto again = EffectPlayerManager::acquireEffectPlayer(
      "Flash", true, always([&](const auto& player) { loaded = player; }));
  // No time has run since the call: with the layout loaded, the callback comes before
  // acquireEffectPlayer returns.
  EXPECT_EQ(loaded, again);
  // The first call gave a wrapper, as its layout was still to come. What went back to the idle
  // ones is the player inside it, so the two pointers differ though the effect is the same.
  EXPECT_EQ(std::dynamic_pointer_cast<vorel::EffectPlayerWrapper>(first)->wrappee(), again);
  const auto second = EffectPlayerManager::acquireEffectPlayer("Flash");
  EXPECT_NE(second, again);

  // The longest idle one first; for tasks the latest.
  EffectPlayerManager::releaseEffectPlayer(again);
  // The order of the two releases matters: `again` has now been idle longer than `second`, so the
  // plain call gets it.
  EffectPlayerManager::releaseEffectPlayer(second);
  EXPECT_EQ(EffectPlayerManager::acquireEffectPlayer("Flash"), again);
  // Now `second` is the longest idle and `again` the latest, so a task that took from the wrong
  // end would get `second`.
  EffectPlayerManager::releaseEffectPlayer(again);
  const auto queue = std::make_shared<vorel::TaskQueue>();
  EXPECT_EQ(EffectPlayerManager::acquireEffectPlayerForTask(queue, "Flash"), again);
}

TEST_F(EffectPlayerManagerTest, PreparesEffectsAndForgetsThem) {
  const auto queue = std::make_shared<vorel::TaskQueue>();
  EffectPlayerManager::prepareEffectPlayersForTask(queue, {"Flash", "Other"});
  queue->startTask();
  run(0.5);
  EXPECT_TRUE(queue->isFinished());
  // No time runs between this and the check below: a prepared effect is loaded when it is handed
  // out.
  const auto prepared = EffectPlayerManager::acquireEffectPlayer("Other");
  EXPECT_TRUE(prepared->isLoaded());
  // Given back first, because it is as an idle effect that disposeCache() disposes it.
  EffectPlayerManager::releaseEffectPlayer(prepared);
  EffectPlayerManager::disposeCache();
  EXPECT_TRUE(prepared->isDisposed());
  // `prepared` still holds the old object, so a new one can't have the same address by chance.
  EXPECT_NE(EffectPlayerManager::acquireEffectPlayer("Other"), prepared);
}

TEST_F(EffectPlayerManagerTest, HandsOutNothingOfAnEarlierScene) {
  bool told = false;
  const auto queue = std::make_shared<vorel::TaskQueue>();
  EffectPlayerManager::acquireEffectPlayerForTask(queue, "Flash", true,
                                                  always([&] { told = true; }));
  // The task is waiting but not started when the cache goes. It must still finish, or the queue
  // would hang, but its callback belongs to the earlier scene and stays silent.
  EffectPlayerManager::disposeCache();
  queue->startTask();
  run(0.5);
  EXPECT_TRUE(queue->isFinished());
  EXPECT_FALSE(told);

  const auto disposed = EffectPlayerManager::acquireEffectPlayer("Flash");
  EffectPlayerManager::releaseEffectPlayer(disposed);
  // Disposed from outside while it lies among the idle ones; the next call has to pass it over and
  // give a live effect.
  disposed->dispose();
  EXPECT_FALSE(EffectPlayerManager::acquireEffectPlayer("Flash")->isDisposed());
}

TEST_F(EffectPlayerManagerTest, PlaysModelsAndParticlesTogether) {
  write("rsrc/particle/eggs.pex", R"(<particleEmitterConfig><texture name="yolkmote-3-icon.png"/>
    <sourcePositionVariance x="260" y="0"/><maxParticles value="40"/>
    <particleLifeSpan value="2"/><duration value="1.5"/><speed value="200"/><speedVariance value="80"/>
    <angle value="-90"/><angleVariance value="20"/><gravity x="0" y="500"/>
    <startParticleSize value="70"/><startParticleSizeVariance value="20"/>
    <finishParticleSize value="70"/><rotationStartVariance value="40"/>
    <rotationEndVariance value="180"/>
    <startColor red="1" green="1" blue="1" alpha="1"/>
    <finishColor red="1" green="1" blue="1" alpha="0"/>
    <blendFuncSource value="1"/><blendFuncDestination value="771"/></particleEmitterConfig>)");
  write("rsrc/json/Party.json", R"({"layout": {"cls": "quorral.display.Sprite", "children": [
    {"cls": "vorel.display.EffectPlayer", "params": {"name": "party", "x": 320, "y": 568}, "children": [
      {"cls": "vorel.display.SpineModel", "params": {"name": "sign",
        "resourceName": "efx_spine-level_up", "width": 0, "height": 0},
       "effectData": {"appearTime": 0, "disappearTime": 4, "customParams": [
         {"state": {"time": 0, "name": "level_up_start"}},
         {"state": {"time": 1, "name": "level_up_loop"}}]}},
      {"cls": "vorel.display.Particle", "params": {"name": "eggs", "particleName": "eggs", "y": 200},
       "effectData": {"appearTime": 0.3, "disappearTime": 1.5}}]}]}})");
  play(EffectPlayerManager::acquireEffectPlayer("Party"));
  // One plain colour behind everything, so that a pixel unlike the background counts as drawn.
  quorral::Display::current().stage().setColor(0x5B7FB5);
  // How many pixels of a band across the screen are drawn on.
  const auto covered = [](const runtime::Bitmap& picture, int32_t top, int32_t bottom) {
    int32_t count = 0;
    for (int32_t y = top; y < bottom; ++y) {
      for (int32_t x = 0; x < picture.width(); ++x)
        count += picture.pixel(x, y) != picture.pixel(0, 0);
    }
    return count;
  };
  // Summed over the three pictures, since a single moment may show few eggs in the lower band.
  int32_t eggs = 0;
  for (const char* name : {"effect-early", "effect-middle", "effect-late"}) {
    // The pictures are taken at about 0.9, 1.8 and 2.7 seconds: the first before the sign changes
    // to its loop at 1, the others after it.
    run(0.9);
    const auto picture = takePicture(name);
    EXPECT_GT(covered(*picture, 500, 620), 5000) << "the sign in " << name;
    // The emitter sits at 568 + 200 = 768, so what is drawn from 900 down has fallen there. The
    // band of the sign, 500 to 620, lies around the effect's own y of 568.
    eggs += covered(*picture, 900, 1136);
  }
  EXPECT_GT(eggs, 1000) << "they fall below the sign";
}

}  // namespace
