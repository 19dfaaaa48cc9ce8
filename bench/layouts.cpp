// What it costs to build a layout of 500 nodes from its text, beside a common JSON library that
// only parses the same text.

#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "platform/quorral/core/Classes.h"
#include "platform/runtime/Json.h"
#include "quorralbuilder/FakeMediator.h"
#include "quorralbuilder/engine/UIBuilder.h"
#include "support/FakeEngine.h"
#include "support/SystemFaces.h"
#include "vorel/core/VorelClasses.h"

namespace {

// Turns one generated text into a tree of display objects in one benchmark and into a plain JSON
// value in the other, so that the two times can be set side by side. Both call document() before
// their loop, so making the text isn't timed. Each loop times only the work on the text and stops
// the clock while the result of that pass is thrown away.
constexpr int32_t ROWS = 100;  ///< of five nodes each, as the game's layouts have them

std::string document() {
  const std::string row = R"({
    "cls": "quorral.display.Sprite",
    "params": {"name": "row", "x": 30, "y": 128, "pivotX": 290, "pivotY": 60},
    "constructorParams": [], "customParams": {},
    "tweenData": [{"std": "FADE_IN", "twname": "show"}, {"std": "FADE_OUT", "twname": "hide"}],
    "children": [
      {"cls": "quorral.display.Quad", "customParams": {},
       "constructorParams": [{"type": "Number", "value": 580}, {"type": "Number", "value": 120}],
       "params": {"name": "back", "color": 16773836, "alpha": 0.9, "touchable": true}},
      {"cls": "quorral.display.Image", "customParams": {},
       "constructorParams": [{"cls": "quorral.textures.Texture", "textureName": "common1@egg"}],
       "params": {"name": "icon", "x": 12.5, "y": 14, "width": 92, "height": 92, "rotation": 0.1}},
      {"cls": "vorel.text.ColorTextField", "customParams": {}, "constructorParams": [],
       "params": {"name": "title", "x": 120, "y": 16, "width": 300, "height": 40, "text": "卵焼き",
                  "format": {"cls": "quorral.text.TextFormat", "params": {"size": 28,
                             "color": 5908238, "bold": true, "horizontalAlign": "left"}}}},
      {"cls": "vorel.display.SimpleImageButton", "customParams": {},
       "constructorParams": [{"cls": "quorral.textures.Texture", "textureName": "common1@egg"}],
       "params": {"name": "button", "x": 460, "y": 30, "scaleX": 0.8, "scaleY": 0.8}}]})";
  std::string rows = row;
  // The first row is already in, so the count starts at 1 and each further row brings its own
  // comma: 100 rows, 99 commas.
  for (int32_t i = 1; i < ROWS; ++i) rows += "," + row;
  // One root sprite holds the rows, which makes 100 * 5 + 1 = 501 display nodes.
  return R"({"version": "2.0", "layout": {"cls": "quorral.display.Sprite", "children": [)" + rows +
         "]}}";
}

void buildLayout(benchmark::State& state) {
  useSystemFaces();
  quorral::registerClasses();
  vorel::registerClasses();
  const FakeEngine engine;
  quorralbuilder::FakeMediator mediator;
  // The name has to match the textureName in the rows, where the image and the button of each row
  // ask for it.
  mediator.addTexture("common1@egg", 92, 92);
  quorralbuilder::UIBuilder builder(mediator);
  // The value holds the text itself, so load() gets it unparsed and the parsing is part of its
  // time.
  const runtime::Value text = document();
  quorralbuilder::BuildResult built;
  for (auto _ : state) {
    built = builder.load(text, false);
    state.PauseTiming();
    // The object is disposed while built still refers to it; only then is the result dropped, and
    // releaseKept() comes last.
    built.object->dispose();
    built = {};
    runtime::releaseKept();
    state.ResumeTiming();
  }
}
BENCHMARK(buildLayout);

void parseWithNlohmann(benchmark::State& state) {
  const std::string text = document();
  nlohmann::json parsed;
  for (auto _ : state) {
    parsed = nlohmann::json::parse(text);
    state.PauseTiming();
    // Frees the tree while the clock stands still; otherwise the next assignment would pay for
    // destroying it.
    parsed = {};
    state.ResumeTiming();
  }
}
BENCHMARK(parseWithNlohmann);

}  // namespace
