/*
 * Plays voices made of steps and checks which words begin and end, in what order, and that the end
 * is told once. A step holds clips with their words and delays. The manager's two callbacks and
 * the result of updateVoice() write into one list, so a whole course can be compared at once. Time
 * moves on in listen(), which also has to call updateVoice() after each frame.
 */
#include "common/voice/VoiceManager.h"

#include "data/compati/YolkmoteDefs.h"
#include "support/EngineTest.h"

using namespace yolkmote;
using Lines = std::vector<std::string>;

namespace {

Ptr<VoiceParam> step(std::vector<int32_t> resources, Lines names,
                     std::vector<int32_t> delays = {}) {
  const auto step = std::make_shared<VoiceParam>();
  step->resources = resources;
  step->names = names;
  step->delays = delays;
  return step;
}

Ptr<VoiceDef> voiceOf(std::vector<Ptr<VoiceParam>> steps) {
  const auto voice = std::make_shared<VoiceDef>();
  voice->params = steps;
  return voice;
}

class VoiceManagerTest : public EngineTest {
 protected:
  // One test turns voices off and leaves them so; the switch is static and would silence later
  // tests.
  ~VoiceManagerTest() override { SoundManager::enableVoice = true; }

  // A false from updateVoice() is noted as "end", so a single "end" in a long stretch means it was
  // false for one frame and true again afterwards.
  void listen(double seconds) {
    for (; seconds > 0; seconds -= 0.05) {
      frame(0.05);
      if (!manager.updateVoice()) told.push_back("end");
    }
  }

  // Stands before the manager, so that it is there before the callbacks and outlasts them.
  Lines told;
  VoiceManager manager{[this](const auto& words) { told.push_back("+" + words.text); },
                       [this](const auto& words) { told.push_back("-" + words.text); }};
  // In the second step "c" begins 1500 milliseconds after "b".
  const Ptr<VoiceDef> threeSteps =
      voiceOf({step({1}, {"a"}), step({2, 3}, {"b", "c"}, {0, 1500}), step({4}, {"d"})});
};

TEST_F(VoiceManagerTest, TellsItsWordsInOrderAndEndsOnceWhateverCanBeHeard) {
  const std::function<void()> inItsMiddle[] = {[] {}, [] { SoundManager::pauseInApp(); },
                                               [] { SoundManager::enableVoice = false; }};
  for (const auto& happen : inItsMiddle) {
    manager.playVoice(threeSteps);
    while (told.size() < 3) listen(0.05);
    // "b" has just begun; 1.3 seconds fall short of the 1.5 that "c" waits, so what happens next
    // hits the gap between the two.
    listen(1.3);
    EXPECT_EQ(std::ranges::count(told, "+c"), 0);
    happen();
    listen(6);
    // Undoes the pause before the next voice. Turning voices off comes last in the list, as
    // nothing in the loop turns them on again.
    SoundManager::resumeInApp();
    EXPECT_EQ(std::exchange(told, {}),
              (Lines{"+a", "-a", "+b", "-b", "+c", "-c", "+d", "-d", "end"}));
  }
}

TEST_F(VoiceManagerTest, ASecondVoiceCutsTheFirstOffEvenWhileItLoads) {
  manager.playVoice(voiceOf({step({1, 2}, {"a", "late"}, {0, 100})}));
  // No frame runs between the two calls. The first voice has told "+a" but gets neither "-a" nor
  // "late", and the empty step at the start of the second is passed over.
  manager.playVoice(voiceOf({step({}, {}), step({3}, {"b"})}));
  listen(4);
  EXPECT_EQ(told, (Lines{"+a", "+b", "-b", "end"}));

  manager.playVoice(voiceOf({step({5}, {"c"})}));
  // Disposed right after the start: the clip must not begin to play later, and "+c" or "-c" isn't
  // checked.
  manager.dispose();
  run(0.2);
  EXPECT_FALSE(SoundManager::hasVoicePlayingList());
  EXPECT_FALSE(manager.updateVoice());
}

TEST_F(VoiceManagerTest, AVoiceWithoutClipsEndsAtOnce) {
  // True while nothing has been played: false marks the end of a voice, not idleness.
  EXPECT_TRUE(manager.updateVoice());
  manager.playVoice(voiceOf({}));
  listen(0.2);
  EXPECT_EQ(told, Lines{"end"});
}

TEST_F(VoiceManagerTest, ListsFilesAndWords) {
  // Paths run on through the steps, 1, 2, 3, 4, so index 2 is the second clip of the second step.
  EXPECT_EQ(VoiceManager::getPaths(*threeSteps).at(2), "rsrc/voice/3.mp3");
  EXPECT_EQ(VoiceManager::getCombinedNames(*threeSteps), "a\nb\nc\nd");
  // Resource 0 has no part in the words: "mute" is left out.
  EXPECT_EQ(VoiceManager::getCombinedNames(*voiceOf({step({3, 0}, {"a", "mute"})})), "a");
}

}  // namespace
