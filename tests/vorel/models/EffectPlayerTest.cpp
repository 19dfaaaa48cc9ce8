/*
 * Plays effects assembled from small JSON nodes and checks when their parts appear, vanish and
 * report the end. Parts are added as named children, setup matches the node's timing to them, init
 * places the player in a holder and start runs the clock. At the end a player is disposed or, when
 * it is cached, handed to the pool, which is faked here to record what it receives. Models,
 * particles, nested effects and layouts each change when an effect may begin or end.
 */
#include "vorel/display/EffectPlayerWrapper.h"

#include "ModelsTest.h"
#include "vorel/display/Particle.h"
#include "vorel/display/SpineModel.h"

using namespace vorel;
using quorral::Image;
using quorral::Sprite;
using runtime::always;

namespace {

class Pool : public EffectService {
 public:
  void releaseEffectPlayer(const Ptr<EffectPlayer>& player) override { released.push_back(player); }
  std::vector<Ptr<EffectPlayer>> released;
};

class EffectPlayerTest : public ModelsTest {
 protected:
  EffectPlayerTest() {
    // Particle configurations are kept in a pool shared by all systems, so it is emptied here to
    // keep one test's files out of the next.
    ParticleSystem::disposeConfigPool();
    bind({.tweenAnimator = &tweens, .effects = &pool});
    resources.atOnce = true;
    stage().addChild(holder);
  }
  // Lets go of pooled players while the other members still exist. Members are destroyed in
  // reverse order, so the holder would otherwise be gone before them.
  ~EffectPlayerTest() override { pool.released.clear(); }

  /// An effect whose children stand in its node, on the stage.
  Ptr<EffectPlayer> play(const std::vector<std::pair<Ptr<DisplayObject>, std::string>>& parts,
                         bool cache = false) {
    const auto player = std::make_shared<EffectPlayer>("show", cache);
    player->addEventListener(EffectPlayer::EFFECT_COMPLETED, [this] { ++completed; });
    // nodeOf adds the children while it builds the text, so they are in place when setup looks for
    // them by name.
    player->setup(runtime::parseJson(nodeOf(*player, parts)));
    player->init(holder);
    player->start();
    return player;
  }

  /// Adds the parts, and describes them as a layout would.
  static std::string nodeOf(Sprite& player,
                            const std::vector<std::pair<Ptr<DisplayObject>, std::string>>& parts) {
    std::string nodes;
    for (const auto& [part, rest] : parts) {
      // The number is the count before adding, so the first part is "part0". Numbering is per
      // player, and a nested effect starts again at 0.
      part->setName("part" + std::to_string(player.numChildren()));
      player.addChild(part);
      nodes += (nodes.empty() ? "" : ",") + (R"({"params": {"name": ")" + part->name() + "\"}") +
               "," + rest + "}";
    }
    return R"({"children": [)" + nodes + "]}";
  }

  // Starts out invisible, so that whatever is seen later was shown by the player.
  static Ptr<Image> hidden() {
    const auto image = std::make_shared<Image>();
    image->setVisible(false);
    return image;
  }

  FakeTweens tweens;
  Pool pool;
  Ptr<Sprite> holder = std::make_shared<Sprite>();
  int32_t completed = 0;
};

TEST_F(EffectPlayerTest, ShowsAndHidesOnTime) {
  const auto early = hidden(), late = hidden(), never = hidden(), looping = hidden();
  tweens.known = {"start", "finish"};
  const auto player = play({
      {early, R"("effectData": {"appearTime": 0, "disappearTime": 1})"},
      {late,
       R"("effectData": {"appearTime": 0.5, "disappearTime": 2}, "tweenData": {"twname": "finish"})"},
  });
  const auto seen = [&] {
    return std::string(early->visible() ? "early " : "") + (late->visible() ? "late " : "");
  };
  frame();
  EXPECT_EQ(seen(), "early ");
  run(0.6);
  EXPECT_EQ(seen(), "early late ");
  run(0.6);
  EXPECT_EQ(seen(), "late ");
  // By now 2.2 seconds have passed, beyond the 2 at which the late part should vanish. Its
  // "finish" tween has not ended, and both hiding the part and completing the effect wait for
  // that.
  run(1);
  EXPECT_EQ(seen(), "late ") << "it is still vanishing";
  EXPECT_EQ(completed, 0);
  tweens.end();
  EXPECT_EQ(seen(), "");
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(player->isDisposed());

  play({{looping, R"("effectData": {"appearTime": 0.5, "disappearTime": 1, "loop": true},
                     "tweenData": {"twname": "start"})"},
        {never, R"("effectData": {"disappearTime": 1.5})"}});
  // Drops the names recorded so far, so that the three starts counted below belong to the looping
  // part.
  tweens.started.clear();
  run(3.2);
  EXPECT_TRUE(looping->visible());
  EXPECT_FALSE(never->visible()) << "nothing says when";
  EXPECT_EQ(tweens.started.size(), 3u);
  // Still 1 from the first effect: a looping part keeps its effect from completing.
  EXPECT_EQ(completed, 1);
}

TEST_F(EffectPlayerTest, WaitsForItsModelAndKeepsItInThePool) {
  addSkeleton("pet-egg",
              R"({"bones": [{"name": "root"}], "slots": [{"name": "egg", "bone": "root"}],
    "animations": {"hop": {"bones": {"root": {"translate": [[0, 0, -10], [0.2, 0, -90]]}}},
                   "rest": {"bones": {"root": {"translate": [[0, 50, 0], [0.2, 50, 0]]}}}}})");
  resources.atOnce = false;
  const auto model = std::make_shared<SpineModel>();
  model->setResourceName("pet-egg");
  const auto player = play({{model, R"("effectData": {"appearTime": 0.5, "disappearTime": 1.5,
      "customParams": [{"state": {"time": 0.4, "name": "rest"}},
                       {"state": {"time": 0, "name": "hop"}}]})"}},
                           true);
  // Longer than the whole effect lasts. The clock must not run while the model is missing, or
  // everything would be over on delivery.
  run(2);
  EXPECT_FALSE(player->isLoaded());
  resources.deliver();
  const auto place = [&] { return model->getModelBounds(); };
  for (int round = 1; round <= 2; ++round) {
    frame();
    frame();
    EXPECT_TRUE(model->visible());
    // The bounds begin 10 above the root, so the first pose at -10 gives -20, the end of the hop
    // at -90 gives -100, and a rest at 50 gives 40 sideways.
    EXPECT_NEAR(place().y, -20, 0.1) << "the first pose, standing still";
    // The states are listed out of order but play by their time, counted from the appearance at
    // 0.5. The hop runs from 0.5 to 0.7 and the rest begins at 0.9, so after 0.8 the hop has ended
    // and nothing else has begun.
    run(0.8);
    EXPECT_NEAR(place().y, -100, 0.1);
    run(0.35);
    EXPECT_NEAR(place().x, 40, 0.1);
    run(0.6);
    EXPECT_FALSE(model->visible());
    EXPECT_EQ(completed, round);
    ASSERT_EQ(pool.released.size(), static_cast<size_t>(round));
    EXPECT_EQ(player->parent(), nullptr);
    // A pooled player is used again by init and start alone, without another setup. After the
    // second round this begins a third run, which the removal below cuts short.
    player->init(holder);
    player->start();
  }
  holder->removeChild(player);
  EXPECT_EQ(completed, 3) << "leaving the stage ends it";
  EXPECT_FALSE(player->isDisposed());
}

TEST_F(EffectPlayerTest, EndsWithItsLastParticleAndItsInnerEffects) {
  const std::string sparks =
      R"(<a><texture name="spark.png"/><maxParticles value="9"/><particleLifeSpan value="0.5"/>
         <duration value="-1"/><startParticleSize value="9"/></a>)";
  resources.files["sparks.pex"] = runtime::Bytes(sparks.begin(), sparks.end());
  resources.textures["sparks.pex"] = Texture::empty(4, 4);
  const auto particle = std::make_shared<Particle>();
  // Makes the particles live in the parent of the effect, which is why the holder counts two
  // children.
  particle->targetSpaceMode = Particle::TARGET_SPACE_PARENT;
  particle->setParticleName("sparks");
  const auto inner = std::make_shared<EffectPlayer>();
  const std::string innerNode =
      nodeOf(*inner, {{hidden(), R"("effectData": {"appearTime": 0, "disappearTime": 2})"}});
  // The outer braces are cut off, so that the inner node's children can follow the name in the
  // part's own braces.
  play({{particle, R"("effectData": {"appearTime": 0, "disappearTime": 1})"},
        {inner, innerNode.substr(1, innerNode.size() - 2)}});
  run(0.5);
  EXPECT_EQ(holder->numChildren(), 2) << "the particles live beside the effect";
  // At 1.2 seconds emitting has ended, but particles last 0.5 and the latest are alive until about
  // 1.5. At 1.7 they are gone, and the inner effect, which lasts until 2, still holds back
  // completion.
  run(0.7);
  EXPECT_EQ(holder->numChildren(), 2);
  run(0.5);
  EXPECT_EQ(holder->numChildren(), 1);
  EXPECT_EQ(completed, 0);
  run(0.5);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(holder->numChildren(), 0);
}

TEST_F(EffectPlayerTest, TakesItsPartsFromALayout) {
  const auto player = std::make_shared<EffectPlayer>();
  // In a layout the children bring their own timing, so neither setup nor init is called. The
  // plain sprite without any timing must do no harm.
  player->inLayout = true;
  const auto image = hidden();
  image->userObject()["effectData"] =
      runtime::Value::Map{{"appearTime", 0}, {"disappearTime", 0.5}};
  player->addChild(image);
  player->addChild(std::make_shared<Sprite>());
  holder->addChild(player);
  player->start();
  frame();
  EXPECT_TRUE(image->visible());
  player->finishAll();
  // A player that belongs to a layout stays in its place when it ends and can be started again.
  EXPECT_EQ(player->parent(), holder.get());
  player->start();
  run(0.6);
  EXPECT_FALSE(image->visible());
  EXPECT_FALSE(player->isDisposed());
}

TEST_F(EffectPlayerTest, AWrapperPassesOnWhatItWasAsked) {
  const auto wrapper = std::make_shared<EffectPlayerWrapper>("late", true);
  wrapper->init(holder);
  // Init, start and the listener all come before there is a player to receive them. The wrapper
  // keeps them and passes them on in wrap.
  wrapper->start();
  int32_t ends = 0;
  wrapper->addEventListenerToWrappee(
      EffectPlayer::EFFECT_COMPLETED,
      std::make_shared<quorral::Listener::element_type>(runtime::always([&] { ++ends; })));
  EXPECT_FALSE(wrapper->isLoaded());
  run(0.5);

  const auto player = std::make_shared<EffectPlayer>();
  const auto image = hidden();
  player->setup(runtime::parseJson(
      nodeOf(*player, {{image, R"("effectData": {"appearTime": 0, "disappearTime": 0.5})"}})));
  wrapper->wrap(player);
  // The half second spent waiting does not count: the image, due to vanish after 0.5, is only now
  // appearing.
  frame();
  EXPECT_TRUE(image->visible());
  run(0.6);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(pool.released, std::vector{player});
  // The name and the caching given to the wrapper are handed on, so the player ends up in the pool
  // under that name.
  EXPECT_EQ(player->effectName, "late");
  EXPECT_EQ(holder->numChildren(), 0);
}

TEST_F(EffectPlayerTest, EndsEarlyOrNotAtAll) {
  const auto image = hidden();
  // Without a time to disappear the part stays, and the effect goes on until finishAll ends it.
  const auto player = play({{image, R"("effectData": {"appearTime": 0})"}});
  run(0.1);
  player->changeColor(0xFF0000);
  EXPECT_EQ(image->color(), 0xFF0000u);
  player->finishAll();
  EXPECT_EQ(completed, 1);

  const auto gone = play({{hidden(), R"("effectData": {"appearTime": 0, "disappearTime": 1})"}});
  // Disposing ends the effect silently: the count stays at 1 even after its time has passed.
  gone->dispose();
  run(2);
  EXPECT_EQ(completed, 1);

  const auto moving = std::make_shared<EffectPlayer>();
  moving->setName("moving");
  moving->movePos({10, 20}, {15, 50}, 0.5);
  // The start position applies at once, and the way to the end is left to the tween service.
  EXPECT_EQ(moving->x(), 10);
  EXPECT_EQ(tweens.started.back().substr(0, 16), "moving MOVE_POS ");
}

}  // namespace
