/*
 * Reads the written form of a score into notes with times in seconds and pitches in half tones.
 * Reader::read checks the tempo, reads the voices and then walks through the sections of the form.
 * In each section the chords come first, because they set its length and give numbered steps their
 * pitch; then the line of each voice is read and repeated to fill it. Beats count from the start
 * of the section until a note is added, where they become swung seconds. Syllables are handed out
 * last, when the notes of all sections are there. The result is moved out of the Reader, so one
 * Reader serves one read.
 */
#include "Score.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <sstream>

#include "platform/runtime/Text.h"

namespace packer {

using runtime::Value;

namespace {

[[noreturn]] void fail(const std::string& message) {
  throw std::runtime_error(message);
}

void allowKeys(const Value& map, std::initializer_list<std::string_view> keys) {
  for (const auto& [key, value] : map.asMap()) {
    if (std::find(keys.begin(), keys.end(), key) == keys.end()) fail("unknown key \"" + key + "\"");
  }
}

// A null value counts as not written and gives the default, but a number written as a text fails.
double readNumber(const Value& map, const char* key, double otherwise) {
  const Value& value = map[key];
  if (value.isNull()) return otherwise;
  if (!value.isNumber()) fail(std::string("\"") + key + "\" must be a number");
  return value.asNumber();
}

/// "2", "0.5" or "3/2".
double readBeats(const std::string& text) {
  const size_t slash = text.find('/');
  const double above = runtime::toNumber(text.substr(0, slash));
  const double below = slash == std::string::npos ? 1 : runtime::toNumber(text.substr(slash + 1));
  const double beats = above / below;
  // Written as a negation so that NaN from "0/0" fails as well; "1/0" is infinite and fails at the
  // upper limit.
  if (!(beats > 0 && beats < 1000)) fail("\"" + text + "\" is no length");
  return beats;
}

/// The half tones of a letter and its accidental above the c below it; moves past them.
int32_t readLetter(std::string_view& text) {
  // Ordered from a to g, so a is 9 and c is 0. The caller must have checked that the text begins
  // with one of these letters, in either case.
  constexpr int32_t STEPS[] = {9, 11, 0, 2, 4, 5, 7};
  int32_t tone = STEPS[std::tolower(text[0]) - 'a'];
  text.remove_prefix(1);
  // The letter is gone already, so "bb" is b with a flat: 11 - 1 = 10. At most one accidental is
  // taken; a second one stays in the text for the caller to refuse.
  if (text.starts_with("#")) tone++;
  if (text.starts_with("b")) tone--;
  if (text.starts_with("#") || text.starts_with("b")) text.remove_prefix(1);
  return tone;
}

/// A pitch in half tones, or a step of the chord that sounds at its time.
struct Tone {
  bool step = false;
  int32_t value = 0;
};

struct Chord {
  double beat = 0;     ///< where it begins in its section
  int32_t root = 0;    ///< half tones above c
  int32_t steps[7]{};  ///< half tones above the root

  int32_t pitch(int32_t step, int32_t octave) const {
    // High roots go below the octave's c, so that accompaniments stay in one place.
    const int32_t low = root > 6 ? root - 12 : root;
    // Steps count from 1, and seven of them make an octave. For a G chord in octave 4, low is 7 -
    // 12 = -5, so step 1 is 60 - 5 = 55 and step 8 is 55 + 12 = 67.
    return 12 * (octave + 1) + low + steps[(step - 1) % 7] + (step - 1) / 7 * 12;
  }
};

Chord readChord(const std::string& name) {
  // Root, third, fifth, and what the seventh step is.
  static const std::map<std::string_view, std::array<int32_t, 4>> KINDS = {
      {"", {0, 4, 7, 12}},     {"m", {0, 3, 7, 12}},    {"7", {0, 4, 7, 10}},
      {"maj7", {0, 4, 7, 11}}, {"m7", {0, 3, 7, 10}},   {"6", {0, 4, 7, 9}},
      {"m6", {0, 3, 7, 9}},    {"dim", {0, 3, 6, 9}},   {"aug", {0, 4, 8, 12}},
      {"sus4", {0, 5, 7, 12}}, {"m7b5", {0, 3, 6, 10}}, {"7sus4", {0, 5, 7, 10}},
  };
  std::string_view rest = name;
  if (rest[0] < 'A' || rest[0] > 'G') fail("\"" + name + "\" is no chord");
  Chord chord;
  chord.root = readLetter(rest);
  // All that is left after the root must be a kind. "Bbm7" is root 10 with "m7", and "Bb" leaves
  // an empty rest, the plain major chord.
  const auto kind = KINDS.find(rest);
  if (kind == KINDS.end()) fail("\"" + name + "\" is no chord");
  const auto& [first, third, fifth, seventh] = kind->second;
  // The second, fourth and sixth steps are the same in each kind. "C7" gets 0, 2, 4, 5, 7, 9, 10;
  // in a plain "C" the seventh step is 12, the same tone as step 8.
  const int32_t steps[] = {first, 2, third, 5, fifth, 9, seventh};
  std::copy(std::begin(steps), std::end(steps), chord.steps);
  return chord;
}

Tone readTone(const std::string& text, int32_t octave) {
  // A drum stroke needs some pitch, so it takes the c of the octave, 60 in octave 4.
  if (text == "x") return {false, 12 * (octave + 1)};
  std::string_view rest = text;
  if (!rest.empty() && rest[0] >= 'a' && rest[0] <= 'g') {
    const int32_t tone = readLetter(rest);
    // One digit replaces the voice's octave. Whatever follows it keeps the text from being
    // accepted as a letter, so it must then pass as a step below.
    if (!rest.empty() && std::isdigit(rest[0])) {
      octave = rest[0] - '0';
      rest.remove_prefix(1);
    }
    if (rest.empty()) return {false, 12 * (octave + 1) + tone};
  }
  // Whole steps from 1 to 21 cover three octaves. Chord::pitch relies on the lower limit: step 0
  // would index its steps with -1.
  const double step = runtime::toNumber(text);
  if (step >= 1 && step <= 21 && step == std::floor(step))
    return {true, static_cast<int32_t>(step)};
  fail("\"" + text + "\" is no note");
}

struct Written {
  double beat = 0, beats = 0, loudness = 1;
  std::vector<std::pair<Tone, Tone>> tones;  ///< from, to
};

struct Line {
  std::vector<Written> notes;
  double beats = 0;
};

// An empty text has no parts and a separator at the end adds none, but "c++e" has an empty part in
// the middle, which readLine refuses.
std::vector<std::string> split(const std::string& text, char separator) {
  std::vector<std::string> parts;
  std::istringstream stream(text);
  for (std::string part; std::getline(stream, part, separator);) parts.push_back(part);
  return parts;
}

std::vector<std::string> words(const std::string& text) {
  std::istringstream stream(text);
  return {std::istream_iterator<std::string>(stream), {}};
}

// Counts from the start of the section, so a bar line is right after each whole number of bars.
// With 4 beats a bar, a line at beat 7 fails with "bar 2 ends after 3 beats". The tolerance
// absorbs rounding in sums of lengths like 1/3.
void checkBar(double beats, double beatsOfBar) {
  const double bars = beats / beatsOfBar;
  if (std::abs(bars - std::round(bars)) < 1e-6) return;
  fail("bar " + runtime::toText(std::floor(bars) + 1) + " ends after " +
       runtime::toText(beats - std::floor(bars) * beatsOfBar) + " beats");
}

Line readLine(const std::string& text, int32_t octave, double beatsOfBar) {
  Line line;
  double length = 1;
  for (std::string word : words(text)) {
    if (word == "|") {
      checkBar(line.beats, beatsOfBar);
      continue;
    }
    // The length is cut off first, so that in "c!:2" the mark is the last character below. It
    // stays in force for later words: "e g:1/2 a" lasts 1, 1/2 and 1/2.
    if (const size_t colon = word.find(':'); colon != std::string::npos) {
      length = readBeats(word.substr(colon + 1));
      word.resize(colon);
    }
    Written note{line.beats, length};
    // The time moves on before rests are skipped, so a rest counts in the length of the line.
    line.beats += length;
    if (word == "-") continue;
    if (word.ends_with('!')) note.loudness = 1.4;
    if (word.ends_with('?')) note.loudness = 0.6;
    if (note.loudness != 1) word.pop_back();
    for (const std::string& tone : split(word, '+')) {
      // A tone without ">" has one end, which is then both front and back and so doesn't slide. In
      // "c+e>g" the c holds while the e slides.
      const auto ends = split(tone, '>');
      if (ends.empty() || ends.size() > 2) fail("\"" + word + "\" is no note");
      note.tones.emplace_back(readTone(ends.front(), octave), readTone(ends.back(), octave));
    }
    // A word such as ":2" is empty once its length is cut off.
    if (note.tones.empty()) fail("a note is missing before \":\"");
    line.notes.push_back(std::move(note));
  }
  return line;
}

/// What is written for a section: a text, a list of texts, or one of them for each section.
std::string textOf(const Value& written, std::string section) {
  if (written.isText()) return written.asText();
  if (written.isList()) {
    std::string text;
    // The blank keeps the last word of one part from joining the first of the next.
    for (const Value& part : written.asList()) text += part.asText() + " ";
    return text;
  }
  while (!written.has(section) && section.ends_with('\'')) section.pop_back();
  // The name has lost apostrophes only until an entry was found: "A''" tries "A'" and then "A".
  // The entry may itself be a text or a list; without one the section is empty here.
  const Value& own = written[section];
  return own.isNull() ? "" : textOf(own, section);
}

class Reader {
 public:
  explicit Reader(const Value& document) : document_(document) {}

  Score read() {
    allowKeys(document_, {"tempo", "beats", "swing", "loop", "level", "form", "chords", "voices"});
    beatsOfBar_ = readNumber(document_, "beats", 4);
    secondsOfBeat_ = 60 / readNumber(document_, "tempo", 120);
    swing_ = readNumber(document_, "swing", 0);
    // The limits allow tempos between 1 and 6000. As a negation this refuses NaN too, and tempo 0
    // fails because its beat is infinite.
    if (!(beatsOfBar_ > 0 && secondsOfBeat_ > 0.01 && secondsOfBeat_ < 60 && swing_ >= 0 &&
          swing_ < 1)) {
      fail("\"tempo\", \"beats\" or \"swing\" is out of range");
    }
    score_.loop = document_["loop"].toBool();
    score_.level = readNumber(document_, "level", 0);

    const Value::List& voices = document_["voices"].asList();
    // All voices are read before the first section, since addSection and sing pair score_.voices
    // with the written voices by index.
    for (size_t i = 0; i < voices.size(); i++) {
      inVoice(i, [&] { score_.voices.push_back(readVoice(voices[i])); });
    }
    double beat = 0;
    const auto form = words(document_["form"].toText());
    for (const std::string& section : form.empty() ? std::vector<std::string>{""} : form) {
      beat += addSection(section, beat);
    }
    score_.length = beat * secondsOfBeat_;
    if (!(score_.length > 0)) fail("there is nothing to play");
    for (size_t i = 0; i < voices.size(); i++)
      inVoice(i, [&] { sing(voices[i], score_.voices[i]); });
    return std::move(score_);
  }

 private:
  template <class Work>
  void inVoice(size_t index, Work work) {
    try {
      work();
    } catch (const std::exception& error) {
      fail("voice " + std::to_string(index + 1) + ": " + error.what());
    }
  }

  static Voice readVoice(const Value& written) {
    allowKeys(written, {"instrument", "octave", "gain", "pan", "reverb", "attack", "decay",
                        "release", "notes", "sing"});
    Voice voice;
    voice.instrument = written["instrument"].asText();
    voice.gain = readNumber(written, "gain", 1);
    voice.pan = std::clamp(readNumber(written, "pan", 0), -1.0, 1.0);
    voice.reverb = readNumber(written, "reverb", 0.15);
    // A key that is absent stays empty rather than 0, so it can be told from a written time.
    // Written times are at least 0.0001 seconds.
    const auto seconds = [&](const char* key) {
      return written.has(key) ? std::optional(std::max(1e-4, readNumber(written, key, 0)))
                              : std::nullopt;
    };
    voice.attack = seconds("attack");
    voice.decay = seconds("decay");
    voice.release = seconds("release");
    return voice;
  }

  /// Answers how many beats the section has.
  double addSection(const std::string& section, double start) {
    // This also fills chords_, which addLine needs for steps, so it must come before the lines are
    // added. A sum of 0 beats means the section has no chords, and the longest line sets its
    // length.
    double beats = readChords(section);
    const bool startsOver = beats > 0;
    std::vector<Line> lines;
    const Value::List& voices = document_["voices"].asList();
    for (size_t i = 0; i < voices.size(); i++) {
      inVoice(i, [&] {
        lines.push_back(
            readLine(textOf(voices[i]["notes"], section), octaveOf(voices[i]), beatsOfBar_));
        if (startsOver && lines.back().beats > beats + 1e-6) {
          fail("the notes are longer than the chords" + (section.empty() ? "" : " of " + section));
        }
      });
    }
    if (!startsOver) {
      for (const Line& line : lines) beats = std::max(beats, line.beats);
    }
    for (size_t i = 0; i < voices.size(); i++) {
      // Without chords a line is played once.
      const double end = startsOver ? beats : lines[i].beats;
      inVoice(i, [&] { addLine(lines[i], octaveOf(voices[i]), start, end, score_.voices[i]); });
    }
    return beats;
  }

  static int32_t octaveOf(const Value& voice) {
    return static_cast<int32_t>(readNumber(voice, "octave", 4));
  }

  /// Repeats the line until the section ends.
  void addLine(const Line& line, int32_t octave, double start, double beats, Voice& voice) {
    // A line of 3 beats in a section of 8 begins at 0, 3 and 6, and the last pass keeps only notes
    // that start before beat 8. Such a note isn't shortened. The test for an empty line prevents
    // an endless loop.
    for (double pass = 0; line.beats > 0 && pass < beats - 1e-6; pass += line.beats) {
      for (const Written& note : line.notes) {
        const double beat = pass + note.beat;
        if (beat < beats - 1e-6) add(note, start, beat, octave, voice);
      }
    }
  }

  // A chord without a length lasts one bar. With 4 beats, "C Am F:2 G7:2" begins chords at 0, 4, 8
  // and 10 and returns 12. The chords are thus in order of time, as pitch needs.
  double readChords(const std::string& section) {
    chords_.clear();
    double beat = 0;
    for (const std::string& word : words(textOf(document_["chords"], section))) {
      if (word == "|") {
        checkBar(beat, beatsOfBar_);
        continue;
      }
      const size_t colon = word.find(':');
      Chord chord = readChord(word.substr(0, colon));
      chord.beat = beat;
      chords_.push_back(chord);
      beat += colon == std::string::npos ? beatsOfBar_ : readBeats(word.substr(colon + 1));
    }
    return beat;
  }

  void add(const Written& note, double sectionStart, double beat, int32_t octave, Voice& voice) {
    const double start = seconds(sectionStart + beat);
    // The difference of two swung times, so notes on the second half of a beat come out shorter.
    // At swing 1 a half beat from 0.5 lasts a third of a beat.
    const double length = seconds(sectionStart + beat + note.beats) - start;
    for (const auto& [from, to] : note.tones) {
      voice.notes.push_back(
          {start, length, pitch(from, beat, octave), pitch(to, beat, octave), note.loudness, ""});
    }
  }

  double pitch(const Tone& tone, double beat, int32_t octave) const {
    if (!tone.step) return tone.value;
    // The chord that sounds is the one before the first that begins later. Both ends of a slide
    // use the chord at the start of the note. No chord comes before only if the section has none,
    // because the first begins at 0.
    const auto next = std::find_if(chords_.begin(), chords_.end(),
                                   [&](const Chord& chord) { return chord.beat > beat + 1e-6; });
    if (next == chords_.begin()) fail("a step needs a chord");
    return std::prev(next)->pitch(tone.value, octave);
  }

  double seconds(double beat) const {
    // The small addition makes a beat of 1.9999999999 count as 2; the remainder is then slightly
    // negative and is raised to 0.
    const double whole = std::floor(beat + 1e-9);
    const double part = std::max(0.0, beat - whole);
    const double middle = 0.5 + swing_ / 6;  // 1 makes triplets of it
    // Stretches the first half of the beat and squeezes the second, so whole beats stay where they
    // are. At swing 1 the middle is 2/3, and 0.75 moves to 1 - 0.5 / 3, about 0.833.
    const double late = part < 0.5 ? part / 0.5 * middle : 1 - (1 - part) / 0.5 * (1 - middle);
    return (whole + late) * secondsOfBeat_;
  }

  static void sing(const Value& written, Voice& voice) {
    const auto syllables = words(written["sing"].toText());
    if (syllables.empty()) return;
    // Stable, so tones struck together keep their written order. Each of them takes a syllable of
    // its own, and the syllables start over when they run out.
    std::stable_sort(voice.notes.begin(), voice.notes.end(),
                     [](const Note& a, const Note& b) { return a.start < b.start; });
    for (size_t i = 0; i < voice.notes.size(); i++) {
      voice.notes[i].syllable = syllables[i % syllables.size()];
    }
  }

  // Only a reference, so the document must outlive the Reader.
  const Value& document_;
  double beatsOfBar_ = 4, secondsOfBeat_ = 0.5, swing_ = 0;
  std::vector<Chord> chords_;  ///< of the section that is being read
  Score score_;
};

}  // namespace

Score readScore(const Value& document) {
  return Reader(document).read();
}

}  // namespace packer
