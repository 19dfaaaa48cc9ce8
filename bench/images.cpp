// A frame with many moving, turned images out of one atlas, beside the same scene in SDL's own
// renderer and as one bare call of OpenGL ES. The CPU column is the time of the main thread. Each
// frame waits until its picture is drawn: without a display nothing else would slow the frames, and
// they would pile up in the driver.
//
// Read the others against the bare call. Mesa's software driver prepares every triangle on the
// calling thread, in memory that its own threads have just read, and that takes nearly three times
// as long when their cores share no cache. To measure without that, keep all on one core:
//   LP_NUM_THREADS=1 taskset -c 0 build/play/bin/bench_images --benchmark_min_time=0.1

#include <GLES3/gl3.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

#include "platform/quorral/core/Display.h"
#include "platform/quorral/display/Image.h"
#include "platform/quorral/rendering/Program.h"
#include "platform/quorral/textures/GpuTexture.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Window.h"

namespace {

constexpr int32_t WIDTH = 540, HEIGHT = 960, SIDE = 24, COLUMNS = 8;

/// Where an image stands in a frame, in points and radians.
struct Place {
  double x, y, angle;
};
Place placeOf(int32_t image, int32_t frame) {
  return {static_cast<double>((image * 37 + frame) % WIDTH),
          static_cast<double>((image * 91 + frame * 2) % HEIGHT), image + frame * 0.05};
}

runtime::Ptr<runtime::Bitmap> atlas() {
  auto bitmap = std::make_shared<runtime::Bitmap>(SIDE * COLUMNS, SIDE * COLUMNS);
  for (int32_t i = 0; i < COLUMNS * COLUMNS; ++i)
    bitmap->fill({i % COLUMNS * SIDE + 2, i / COLUMNS * SIDE + 2, SIDE - 4, SIDE - 4},
                 0xC0000000 | (i * 0x3F5A7u));
  return bitmap;
}

/// Times `draw(frame)`. The first frame does not count: programs are compiled in it.
void timeFrames(benchmark::State& state, const std::function<void(int32_t)>& draw) {
  int32_t frame = 0;
  const auto next = [&] {
    draw(frame++);
    glFinish();
  };
  next();
  for (auto _ : state) next();
}

void displayTree(benchmark::State& state) {
  runtime::Window window({.title = "images", .width = WIDTH, .height = HEIGHT});
  quorral::Display display(window, WIDTH, HEIGHT);
  std::vector<runtime::Ptr<quorral::Image>> images;
  {
    const auto texture = quorral::Texture::fromBitmap(atlas());
    for (int32_t i = 0; i < state.range(0); ++i) {
      const int32_t cell = i % (COLUMNS * COLUMNS);
      const auto region = quorral::Texture::region(
          texture, {cell % COLUMNS * 1.0 * SIDE, cell / COLUMNS * 1.0 * SIDE, SIDE, SIDE});
      images.push_back(display.stage().addChild(std::make_shared<quorral::Image>(region)));
      images.back()->alignPivot();
    }
  }
  timeFrames(state, [&](int32_t frame) {
    for (int32_t i = 0; i < state.range(0); ++i) {
      const Place place = placeOf(i, frame);
      images[i]->setX(place.x);
      images[i]->setY(place.y);
      images[i]->setRotation(place.angle);
    }
    display.nextFrame();
  });
  state.counters["drawCalls"] = display.painter().drawCount();
}

/// The images of the first frame, in the clip space of a view port with a margin.
quorral::MeshData firstFrame(int32_t count, int32_t margin) {
  quorral::MeshData mesh;
  for (int32_t i = 0; i < count; ++i) {
    const Place place = placeOf(i, 0);
    const double sine = std::sin(place.angle), cosine = std::cos(place.angle);
    quorral::Matrix matrix = quorral::Matrix()
                                 .translate(-0.5, -0.5)
                                 .scale(SIDE, SIDE)
                                 .then({cosine, sine, -sine, cosine, 0, 0});
    matrix.translate(place.x - WIDTH / 2.0, place.y - HEIGHT / 2.0);
    matrix.scale(2.0 / (WIDTH + 2 * margin), -2.0 / (HEIGHT + 2 * margin));
    quorral::appendQuadIndices(mesh.indices, mesh.vertices.size());
    for (int32_t corner = 0; corner < 4; ++corner) {
      const int32_t right = corner & 1, lower = corner >> 1;
      const quorral::Point point = matrix.transform(right, lower);
      mesh.vertices.push_back({static_cast<float>(point.x), static_cast<float>(point.y),
                               static_cast<float>(i % COLUMNS + right) / COLUMNS,
                               static_cast<float>(i / COLUMNS % COLUMNS + lower) / COLUMNS});
    }
  }
  return mesh;
}

/// What the driver takes by itself: finished vertices that need no clipping, and one call.
void bareCall(benchmark::State& state) {
  runtime::Window window({.title = "images", .width = WIDTH, .height = HEIGHT});
  quorral::Program program(R"(#version 300 es
      in vec2 position, texCoords; in vec4 color; out vec2 uv; out vec4 tint;
      void main() { gl_Position = vec4(position, 0.0, 1.0); uv = texCoords; tint = color; })",
                           R"(#version 300 es
      precision mediump float; uniform sampler2D picture; in vec2 uv; in vec4 tint; out vec4 result;
      void main() { result = texture(picture, uv) * tint; })");
  program.use();
  quorral::GpuTexture texture(atlas());
  glBindTexture(GL_TEXTURE_2D, texture.name());
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glViewport(-SIDE, -SIDE, WIDTH + 2 * SIDE, HEIGHT + 2 * SIDE);
  const quorral::MeshData mesh = firstFrame(static_cast<int32_t>(state.range(0)), SIDE);
  const auto point = [](quorral::Attribute attribute, int32_t size, GLenum type, const void* data) {
    glEnableVertexAttribArray(attribute);
    glVertexAttribPointer(attribute, size, type, GL_TRUE, sizeof(quorral::Vertex), data);
  };
  point(quorral::POSITION, 2, GL_FLOAT, &mesh.vertices[0].x);
  point(quorral::TEX_COORDS, 2, GL_FLOAT, &mesh.vertices[0].u);
  point(quorral::COLOR, 4, GL_UNSIGNED_BYTE, &mesh.vertices[0].color);
  timeFrames(state, [&](int32_t) {
    glClear(GL_COLOR_BUFFER_BIT);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(mesh.indices.size()), GL_UNSIGNED_SHORT,
                   mesh.indices.data());
    window.present();
  });
  if (glGetError() != GL_NO_ERROR) state.SkipWithError("OpenGL refused a call");
}

/// Through OpenGL ES too. SDL draws each image on its own once a driver was asked for, unless it is
/// told to collect them.
void sdlRenderer(benchmark::State& state, const char* collects) {
  SDL_InitSubSystem(SDL_INIT_VIDEO);
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, collects);
  SDL_Window* window = SDL_CreateWindow("images", 0, 0, WIDTH, HEIGHT, SDL_WINDOW_OPENGL);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
  const auto bitmap = atlas();
  SDL_Texture* texture =
      SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC,
                        bitmap->width(), bitmap->height());
  SDL_UpdateTexture(texture, nullptr, bitmap->data(), bitmap->width() * 4);
  SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
  timeFrames(state, [&](int32_t frame) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
    }
    SDL_RenderClear(renderer);
    for (int32_t i = 0; i < state.range(0); ++i) {
      const Place place = placeOf(i, frame);
      const int32_t cell = i % (COLUMNS * COLUMNS);
      const SDL_Rect from = {cell % COLUMNS * SIDE, cell / COLUMNS * SIDE, SIDE, SIDE};
      const SDL_FRect to = {static_cast<float>(place.x - SIDE / 2.0),
                            static_cast<float>(place.y - SIDE / 2.0), SIDE, SIDE};
      SDL_RenderCopyExF(renderer, texture, &from, &to, place.angle * 57.29577951308232, nullptr,
                        SDL_FLIP_NONE);
    }
    SDL_RenderPresent(renderer);
  });
  SDL_DestroyTexture(texture);
  SDL_DestroyRenderer(renderer);
  SDL_DestroyWindow(window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void fewAndMany(benchmark::internal::Benchmark* run) {
  run->Arg(2000)->Arg(10000)->Unit(benchmark::kMicrosecond);
}

BENCHMARK(displayTree)->Apply(fewAndMany);
BENCHMARK(bareCall)->Apply(fewAndMany);
BENCHMARK_CAPTURE(sdlRenderer, asItComes, nullptr)->Apply(fewAndMany);
BENCHMARK_CAPTURE(sdlRenderer, collecting, "1")->Apply(fewAndMany);

}  // namespace
