// What it costs to make the glyphs of a text: each is measured, drawn alone and given its outline.

#include <benchmark/benchmark.h>

#include "platform/runtime/Faces.h"
#include "platform/runtime/Text.h"
#include "support/SystemFaces.h"

namespace {

using namespace runtime;

void drawGlyphs(benchmark::State& state, const char* face, AntiAlias antiAlias, double outline) {
  useSystemFaces();
  const std::u16string text = u"きょうのりょうりはふわふわの卵焼きです。Lv.12になったよ！";
  const TextStyle style{.face = face, .size = 26, .antiAlias = antiAlias};
  // One bitmap serves all glyphs, so it is cleared before each; otherwise the ink box would take
  // in the glyphs before.
  Bitmap scratch(64, 64);
  for (auto _ : state) {
    for (const char16_t unit : text) {
      // Converts one UTF-16 unit at a time, which works only while the text has no character that
      // needs a surrogate pair.
      const std::string character = toUtf8({&unit, 1});
      scratch.fill(0);
      benchmark::DoNotOptimize(faces::measure(character, style));
      faces::draw(scratch, 4, 4, character, style);
      if (outline > 0) {
        scratch.glow({0, 0, 40, 40}, {.blurX = outline, .blurY = outline, .strength = 5});
      }
      benchmark::DoNotOptimize(scratch.inkBox());
    }
  }
  // Makes the rate one per glyph instead of one per pass through the text; repeated characters
  // count each time.
  state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(text.size()));
}

// Each of the later runs changes one thing against "advanced": roundedStrokes the face, outlined
// the glow, which an outline of 0 skips. The difference between two runs is therefore the price of
// that one thing.
BENCHMARK_CAPTURE(drawGlyphs, fitted, "capie", AntiAlias::Normal, 0);
BENCHMARK_CAPTURE(drawGlyphs, advanced, "capie", AntiAlias::Advanced, 0);
BENCHMARK_CAPTURE(drawGlyphs, roundedStrokes, "waku", AntiAlias::Advanced, 0);
BENCHMARK_CAPTURE(drawGlyphs, outlined, "capie", AntiAlias::Advanced, 3.5);

}  // namespace
