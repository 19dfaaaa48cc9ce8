/*
 * Runs real particle systems from short configurations and judges them by the pixels on the stage.
 * The "fountain" rises from (100, 200) in a straight column at 100 points a second, so the height
 * of a pixel tells the age of the particle there: y 150 is half a second old. Tests start it with
 * show() or by auto start, stop it with hide() and look at what is left. Configurations are pooled
 * beyond a single test, so the constructor empties the pool first.
 */
#include "vorel/display/Particle.h"

#include "ModelsTest.h"

using namespace vorel;
using runtime::always;

namespace {

/// Red squares of 10 that rise from the emitter, 10 a second for as long as it is told.
std::string rising(const std::string& duration) {
  // Ten particles that live for one second make ten a second. They are 10 points apart and 10 in
  // size, so the column has no gaps. A duration of "-1" never ends.
  return R"(<particleEmitterConfig><texture name="spark.png"/>
    <maxParticles value="10"/><particleLifeSpan value="1"/><duration value=")" +
         duration + R"("/>
    <speed value="100"/><angle value="-90"/>
    <startParticleSize value="10"/><finishParticleSize value="10"/>
    <startColor red="1" green="0" blue="0" alpha="1"/>
    <finishColor red="1" green="0" blue="0" alpha="1"/>
    <blendFuncSource value="1"/><blendFuncDestination value="771"/></particleEmitterConfig>)";
}

class ParticleTest : public ModelsTest {
 protected:
  ParticleTest() {
    ParticleSystem::disposeConfigPool();
    add("fountain", rising("-1"));
    const auto white = std::make_shared<runtime::Bitmap>(4, 4);
    white->fill({0, 0, 4, 4}, 0xFFFFFFFF);
    // The fake finds the texture under the path of the configuration, not under the name in the
    // XML. White lets the colours of the particles show unchanged.
    resources.textures["fountain.pex"] = Texture::fromBitmap(white);
    resources.atOnce = true;
    particle->setX(100);
    particle->setY(200);
    stage().addChild(particle);
  }

  void add(const std::string& name, const std::string& text) {
    resources.files[name + ".pex"] = runtime::Bytes(text.begin(), text.end());
  }
  uint32_t colorAt(int32_t x, int32_t y) { return display->screenshot()->pixel(x, y); }
  const ParticleSystem* system() const {
    // Null when there is no child and also when the child is something else, so it tells whether a
    // system is in place.
    return dynamic_cast<ParticleSystem*>(particle->getChildAt(0).get());
  }

  Ptr<Particle> particle = std::make_shared<Particle>();
};

constexpr uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, GROUND = 0xFF000000;

TEST_F(ParticleTest, RisesDiesOutAndTells) {
  int32_t removed = 0;
  particle->setParticleName("fountain");
  // The name alone loads the configuration but starts nothing.
  EXPECT_EQ(system(), nullptr);
  particle->show();
  // Longer than one life, so births and deaths balance at about 10.
  run(1.5);
  ASSERT_NE(system(), nullptr);
  EXPECT_NEAR(system()->numParticles(), 10, 1);
  EXPECT_EQ(colorAt(100, 150), RED);
  // The particles die at y 100 and reach 5 further with half their size, so 90 stays clear.
  EXPECT_EQ(colorAt(100, 90), GROUND) << "dead after 100 points";

  particle->setRemoveCallback(always([&] { ++removed; }));
  particle->hide();
  // Nothing new is born after hide(), but the living rise on: the column now covers 50 to 100
  // above the emitter, so y 190 is empty and 120 still red. The callback waits for the last one,
  // which the next 0.6 seconds outlast.
  run(0.5);
  EXPECT_EQ(removed, 0);
  EXPECT_EQ(colorAt(100, 190), GROUND);
  EXPECT_EQ(colorAt(100, 120), RED);
  run(0.6);
  EXPECT_EQ(removed, 1);
  EXPECT_EQ(system(), nullptr);

  // With this set, hide() does not wait for the particles; the callback comes within the call.
  particle->clearParticle = true;
  particle->show();
  run(0.5);
  particle->setRemoveCallback(always([&] { ++removed; }));
  particle->hide();
  EXPECT_EQ(removed, 2);
  particle->setRemoveCallback(always([&] { ++removed; }));
  particle->hide();
  EXPECT_EQ(removed, 3) << "at once when nothing runs";
}

TEST_F(ParticleTest, LivesInAnotherSpace) {
  const auto space = std::make_shared<quorral::Sprite>();
  space->setX(50);
  stage().addChild(space);
  particle->setParticleName("fountain");
  // The space lies 50 to the right, so the emitter's place must be converted: x 100 on the stage
  // is 50 in there.
  particle->setTargetSpace(space);
  particle->show();
  run(0.5);
  // When 0.2 more seconds have passed, the old column stands 20 to 70 above the emitter at x 100,
  // and a new one reaches up to 20 at x 200.
  particle->setX(200);
  run(0.2);
  EXPECT_EQ(colorAt(100, 150), RED) << "what has left stays where it is";
  EXPECT_EQ(colorAt(200, 190), RED);

  int32_t removed = 0;
  particle->setRemoveCallback(always([&] { ++removed; }));
  // The system goes with the space that it lives in, and the callback must come even though hide()
  // was not called. The next show() has to work without that space.
  space->dispose();
  EXPECT_EQ(removed, 1);
  particle->show();
  run(0.2);
  EXPECT_EQ(colorAt(200, 190), RED);
}

TEST_F(ParticleTest, TakesOtherColorsWhileItRuns) {
  particle->changeColor = true;
  particle->setStartColor(0x00FF00);
  particle->setEndColor(0x00FF00);
  // Starts the emitter as soon as it is loaded, so show() is not needed here.
  particle->setAutoStart(true);
  particle->setParticleName("fountain");
  run(0.5);
  EXPECT_EQ(colorAt(100, 190), GREEN);
  // A particle keeps the colours that it was born with. After 0.3 seconds the red ones are at most
  // 30 above the emitter, while those 65 above, at y 135, are still green.
  particle->setStartColor(0xFF0000);
  particle->setEndColor(0xFF0000);
  run(0.3);
  EXPECT_EQ(colorAt(100, 190), RED);
  EXPECT_EQ(colorAt(100, 135), GREEN);
}

TEST_F(ParticleTest, WaitsForItsLoadUnlessItWasHidden) {
  resources.atOnce = false;
  EXPECT_TRUE(particle->isLoaded()) << "without a name there is nothing to wait for";
  particle->setParticleName("fountain");
  EXPECT_FALSE(particle->isLoaded());
  particle->show();
  // Hiding before the answer arrives takes back the show(), but the load itself still counts as
  // done.
  particle->hide();
  resources.deliver();
  EXPECT_TRUE(particle->isLoaded());
  EXPECT_EQ(system(), nullptr);

  // Put in before the name is set, since the fake copies the text when it is asked. A text that
  // can't be read must end the loading too, or whoever waits for isLoaded() would wait forever.
  add("broken", "<particle");
  particle->setParticleName("broken");
  particle->show();
  resources.deliver();
  EXPECT_TRUE(particle->isLoaded());
  EXPECT_EQ(system(), nullptr);
}

TEST_F(ParticleTest, ReadsAConfigurationOnceAScene) {
  const auto duration = [](const std::string& text) {
    // The name stays the same while the text differs, so a second answer of 2 shows that the pool
    // goes by the name and does not read the new text.
    return ParticleSystem(text, nullptr, "fountain").settings().defaultDuration;
  };
  EXPECT_EQ(duration(rising("2")), 2);
  EXPECT_EQ(duration(rising("3")), 2);
  ParticleSystem::disposeConfigPool();
  EXPECT_EQ(duration(rising("3")), 3);
}

TEST_F(ParticleTest, Looks) {
  const auto glow = std::make_shared<runtime::Bitmap>(32, 32);
  for (int32_t y = 0; y < 32; ++y) {
    for (int32_t x = 0; x < 32; ++x) {
      // The light falls from the middle of the bitmap to nothing at a distance of 16; the clamp
      // keeps the corners, about 22 away, from going below 0. Squaring softens the edge. At (15,
      // 15) it is 1 - 0.707 / 16 = 0.956, which gives an alpha of 232.
      const double light = std::clamp(1 - std::hypot(x - 15.5, y - 15.5) / 16, 0.0, 1.0);
      glow->setPixel(x, y, static_cast<uint32_t>(light * light * 255) << 24 | 0xFFFFFF);
    }
  }
  resources.textures["flame.pex"] = resources.textures["ring.pex"] = Texture::fromBitmap(glow);
  add("flame", R"(<particleEmitterConfig><texture name="glow.png"/>
    <sourcePositionVariance x="12" y="2"/><maxParticles value="300"/>
    <particleLifeSpan value="1"/><particleLifespanVariance value="0.4"/><duration value="-1"/>
    <speed value="90"/><speedVariance value="30"/><angle value="270"/><angleVariance value="12"/>
    <startParticleSize value="50"/><startParticleSizeVariance value="10"/>
    <finishParticleSize value="8"/>
    <startColor red="1" green="0.45" blue="0.1" alpha="0.6"/>
    <finishColor red="0.7" green="0.1" blue="0" alpha="0"/>
    <blendFuncSource value="770"/><blendFuncDestination value="1"/></particleEmitterConfig>)");
  add("ring", R"(<particleEmitterConfig><texture name="glow.png"/><emitterType value="1"/>
    <maxParticles value="200"/><particleLifeSpan value="1.5"/><duration value="-1"/>
    <angleVariance value="180"/><maxRadius value="80"/><rotatePerSecond value="120"/>
    <startParticleSize value="14"/><finishParticleSize value="4"/>
    <startColor red="0.4" green="0.8" blue="1" alpha="0.2"/>
    <finishColor red="1" green="1" blue="1" alpha="1"/>
    <blendFuncSource value="770"/><blendFuncDestination value="1"/></particleEmitterConfig>)");
  particle->setAutoStart(true);
  particle->setParticleName("flame");
  const auto ring = std::make_shared<Particle>();
  ring->setX(220);
  ring->setY(120);
  ring->setAutoStart(true);
  ring->setParticleName("ring");
  stage().addChild(ring);
  // Longer than the longest lives, 1.4 seconds in the flame and 1.5 in the ring, so both have
  // reached their full look.
  run(2.5);
  const auto shown = picture("particles");
  // Adds up one colour channel over a square of 30 x 30. The sum is at most 900 * 255 = 229500, so
  // it can't overflow.
  const auto sum = [&](int32_t left, int32_t top, int32_t shift) {
    uint32_t light = 0;
    for (int32_t y = top; y < top + 30; ++y) {
      for (int32_t x = left; x < left + 30; ++x) light += shown->pixel(x, y) >> shift & 0xFF;
    }
    return light;
  };
  constexpr int32_t REDS = 16, BLUES = 0;
  // The square lies 30 to 60 above the flame's emitter, where red must outweigh blue.
  EXPECT_GT(sum(85, 140, REDS), sum(85, 140, BLUES)) << "the flame";
  // This square surrounds the ring's position at (220, 120). Particles start 80 away from it, so
  // light here means that they have moved inwards.
  EXPECT_GT(sum(205, 105, BLUES), 0u) << "the middle of the ring";
  // A corner that neither emitter reaches must stay dark.
  EXPECT_EQ(sum(0, 0, REDS), 0u);
}

}  // namespace
