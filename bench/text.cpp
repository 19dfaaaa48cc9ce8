// What it costs to lay out and compose a page of 1,000 characters whose glyphs are there already,
// beside the same page drawn by SDL_ttf.

#include <SDL_ttf.h>
#include <benchmark/benchmark.h>

#include "support/SystemFaces.h"
#include "vorel/text/ColorTextField.h"

namespace {

constexpr int32_t WIDTH = 600, HEIGHT = 2000;
constexpr double SIZE = 26;

const std::string& page() {
  static const std::string text = [] {
    const std::string sentence =
        "きょうのりょうりはふわふわの卵焼きです。甘い匂いがお部屋いっぱいに広がって、Lv.12に!\n";
    std::string all;
    for (int i = 0; i < 21; ++i) all += sentence;
    return all;
  }();
  return text;
}

void composeTextField(benchmark::State& state) {
  useSystemFaces();
  const auto field = std::make_shared<vorel::ColorTextField>(WIDTH, HEIGHT, page());
  for (auto _ : state) {
    field->setRequiresRecomposition();
    field->validate();
  }
}
BENCHMARK(composeTextField);

/// What a label costs whose text changes to one with the same few characters.
void changeLabel(benchmark::State& state) {
  useSystemFaces();
  const auto field = std::make_shared<vorel::ColorTextField>(300, 40);
  const char* texts[] = {"ふわふわの卵焼き", "卵焼きのふわふわ"};
  for (size_t i = 0; auto _ : state) {
    field->setText(texts[++i % 2]);
    field->validate();
  }
}
BENCHMARK(changeLabel);

void renderWithSdlTtf(benchmark::State& state) {
  TTF_Init();
  TTF_Font* font = TTF_OpenFont(runtime::faces::packageFaces()[0].source, SIZE);
  for (auto _ : state) {
    SDL_Surface* picture = TTF_RenderUTF8_Blended_Wrapped(font, page().c_str(), {}, WIDTH);
    if (!picture) return state.SkipWithError(TTF_GetError());
    SDL_FreeSurface(picture);
  }
  TTF_CloseFont(font);
  TTF_Quit();
}
BENCHMARK(renderWithSdlTtf);

}  // namespace
