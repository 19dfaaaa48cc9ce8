/*
 * Reads scores from JSON with packer::readScore and compares the notes of a voice, printed as
 * short texts, with the expected start, length and pitch. The cases go from single notes to
 * patterns that follow the chords of each section, and end with the messages for broken scores.
 * Pitches are MIDI numbers, so 60 is middle C and 69 the A above it.
 */
#include "packer/Score.h"

#include <gmock/gmock.h>

#include "platform/runtime/Json.h"

using namespace testing;
using packer::Note;
using packer::Score;

namespace {

Score read(const std::string& json) {
  return packer::readScore(runtime::parseJson(json));
}

// An empty text means that the score was read without a fault.
std::string faultOf(const std::string& json) {
  try {
    read(json);
  } catch (const std::exception& error) {
    return error.what();
  }
  return "";
}

/// "start+length from>to" in beats and half tones.
std::string print(const Note& note) {
  std::ostringstream text;
  text << note.start << "+" << note.length << " " << note.from;
  if (note.to != note.from) text << ">" << note.to;
  return text.str();
}

std::vector<std::string> played(const std::string& json, size_t voice = 0) {
  std::vector<std::string> notes;
  const Score score = read(json);
  for (const Note& note : score.voices.at(voice).notes) notes.push_back(print(note));
  return notes;
}

TEST(ScoreTest, readsNotes) {
  const auto notes = [](const std::string& text) {
    return played(R"({"tempo": 60, "voices": [{"instrument": "tone", "notes": ")" + text + "\"}]}");
  };
  // A length holds until the next one is given: bb and the rest both last the 1/2 of c5, so f#3
  // starts at 2.5.
  EXPECT_THAT(notes("a c5:1/2 bb - f#3:3/2"),
              ElementsAre("0+1 69", "1+0.5 72", "1.5+0.5 70", "2.5+1.5 54"));
  EXPECT_THAT(notes("c+e:4 | x>c5!:1"), ElementsAre("0+4 60", "0+4 64", "4+1 60>72"));
}

TEST(ScoreTest, accompaniesTheChordsOfEachSection) {
  // A' has no chords of its own and takes those of A, which gives 4 + 4 + 2 = 10 beats. The bass
  // repeats its two steps over them. A plain chord has no seventh, so step 7 plays the root an
  // octave higher, 48 and then 60 on C; over Am7 and G the pattern meets each chord for one beat.
  const std::string json = R"({
    "tempo": 60, "beats": 2, "form": "A A' B", "chords": {"A": "C Am7:1 G:1", "B": "F"},
    "voices": [
      {"instrument": "bass", "octave": 3, "notes": "1 7"},
      {"instrument": "flute", "notes": {"A": "c:2 | d", "A'": "e:4"}}
    ]})";
  EXPECT_THAT(played(json, 0), ElementsAre("0+1 48", "1+1 60", "2+1 45", "3+1 55", "4+1 48",
                                           "5+1 60", "6+1 45", "7+1 55", "8+1 53", "9+1 65"));
  // The flute has no line for B, so it is silent there.
  EXPECT_THAT(played(json, 1), ElementsAre("0+2 60", "2+2 62", "4+4 64"));
  EXPECT_EQ(read(json).length, 10);
}

TEST(ScoreTest, playsALineOnceWhereThereAreNoChords) {
  // The flute lasts two beats, but without chords the shorter line isn't repeated to fill them.
  const std::string json = R"({"tempo": 60, "voices": [
      {"instrument": "flute", "notes": "c:2"}, {"instrument": "tom", "notes": "c:1/2 c"}]})";
  EXPECT_THAT(played(json, 1), ElementsAre("0+0.5 60", "0.5+0.5 60"));
}

TEST(ScoreTest, tellsWhereAFaultIs) {
  const auto voice = [](const std::string& inside) {
    return R"({"chords": "C", "voices": [{"instrument": "tone", )" + inside + "}]}";
  };
  // A bar has 4 beats unless the score says otherwise, so three are too few, and 5 beats don't fit
  // over the single chord C.
  const std::pair<std::string, std::string> cases[] = {
      {voice(R"("notes": "c h")"), "voice 1: \"h\" is no note"},
      {voice(R"("notes": "c:0")"), "voice 1: \"0\" is no length"},
      {voice(R"("notes": "c c c |")"), "voice 1: bar 1 ends after 3 beats"},
      {voice(R"("notes": "c:5")"), "voice 1: the notes are longer than the chords"},
      {voice(R"("note": "c")"), "voice 1: unknown key \"note\""},
      {R"({"chords": "Hm", "voices": []})", "\"Hm\" is no chord"},
      {R"({"voices": [{"instrument": "tone", "notes": "3"}]})", "voice 1: a step needs a chord"},
      {R"({"voices": []})", "there is nothing to play"},
  };
  for (const auto& [json, fault] : cases) EXPECT_EQ(faultOf(json), fault);
}

}  // namespace
