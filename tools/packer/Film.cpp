/*
 * Renders a film from a script of moving drawings and a score. The sound is made first and cut to
 * the film's length, since the video writer takes it when it is created. The studio then loads one
 * drawing for each layer and paints picture after picture, working out each layer's position, size
 * and opacity from the time alone, and the writer collects the pictures until it is finished.
 */
#include "Film.h"

#include <cairo.h>

#include <numbers>

#include "Files.h"
#include "Noise.h"
#include "Picture.h"
#include "Sound.h"
#include "platform/runtime/Owned.h"
#include "platform/runtime/VideoWriter.h"

namespace packer {

using runtime::Value;

namespace {

constexpr int32_t PICTURES_PER_SECOND = 24;

using Surface = runtime::Owned<cairo_surface_t, cairo_surface_destroy>;

// The surface only borrows the pixels, so they must outlive it. Rows follow each other without
// padding, four bytes a pixel.
Surface surfaceOver(void* pixels, int32_t width, int32_t height) {
  return Surface(cairo_image_surface_create_for_data(
      static_cast<unsigned char*>(pixels), CAIRO_FORMAT_ARGB32, width, height, width * 4));
}

// A missing key gives `otherwise` and a plain number holds for the whole film. Keys must be in
// order of time; before the first and after the last their value stands still. With [[0, -100],
// [0.5, 480]] at 0.25, part is 0.5, its smoothed weight also 0.5, and the result 190. Two keys at
// the same time make a jump.
double valueAt(const Value& keys, double time, double otherwise) {
  if (!keys.isList()) return keys.isNull() ? otherwise : keys.asNumber();
  double from = 0, value = keys.at(0).at(1).asNumber();
  for (const Value& key : keys.asList()) {
    const double to = key.at(0).asNumber(), next = key.at(1).asNumber();
    if (time < to) {
      const double part = (time - from) / (to - from);
      return std::lerp(value, next, part * part * (3 - 2 * part));
    }
    from = to;
    value = next;
  }
  return value;
}

class Studio {
 public:
  Studio(const std::filesystem::path& folder, Value script)
      : script_(std::move(script)),
        width_(script_["size"].at(0).asInt()),
        height_(script_["size"].at(1).asInt()) {
    // Keeps the order of the layers, since shoot() pairs drawings and layers by index.
    for (const Value& layer : script_["layers"].asList()) {
      const auto file = folder / (layer["drawing"].asText() + ".svg");
      drawings_.push_back(inFile(file, [&] { return drawSvg(readFile(file)); }));
    }
  }

  int32_t storedWidth() const { return std::max(width_, height_); }
  int32_t storedHeight() const { return std::min(width_, height_); }

  runtime::Bitmap shoot(double time) {
    runtime::Bitmap picture(storedWidth(), storedHeight());
    const Surface surface = surfaceOver(picture.data(), picture.width(), picture.height());
    const runtime::Owned<cairo_t, cairo_destroy> pen(cairo_create(surface.get()));
    // Lays an upright film on its side: a point (x, y) lands at (y, width_ - x). With 540 x 960
    // the left upper corner goes to (0, 540), the left lower one of the stored picture.
    if (height_ > width_) {
      cairo_translate(pen.get(), 0, width_);
      cairo_rotate(pen.get(), -std::numbers::pi / 2);
    }
    for (int32_t i = 0; i < script_["layers"].size(); ++i)
      draw(pen.get(), script_["layers"].at(i), drawings_[i], time);
    // Cairo must finish its pending drawing before the pixels are changed directly.
    cairo_surface_flush(surface.get());
    // Cairo has blue first, a bitmap red.
    uint8_t* const end = picture.data() + picture.size();
    for (uint8_t* pixel = picture.data(); pixel < end; pixel += 4) std::swap(pixel[0], pixel[2]);
    return picture;
  }

 private:
  void draw(cairo_t* pen, const Value& layer, Picture& drawing, double time) const {
    const auto now = [&](const char* key, double otherwise) {
      return valueAt(layer[key], time, otherwise);
    };
    // Dividing by the drawing's own scale evens out the size at which it was rasterized: one of
    // scale 2 is painted at half its pixels.
    const double scale = now("scale", 1) / drawing.scale;
    const double scaleX = scale * now("scaleX", 1), scaleY = scale * now("scaleY", 1);
    // A scale of 0 can't be inverted. Cairo would put the pen into an error state that lasts, and
    // the layers after this one would be missing too.
    if (scaleX == 0 || scaleY == 0) return;
    cairo_save(pen);
    // Cairo applies the last transformation first: the drawing is centred on the origin, scaled,
    // turned around its middle and then moved into place.
    cairo_translate(pen, now("x", width_ / 2.0), now("y", height_ / 2.0));
    cairo_rotate(pen, now("rotation", 0) * std::numbers::pi / 180);
    cairo_scale(pen, scaleX, scaleY);
    const Surface source = surfaceOver(drawing.pixels.data(), drawing.width, drawing.height);
    cairo_set_source_surface(pen, source.get(), -drawing.width / 2.0, -drawing.height / 2.0);
    cairo_paint_with_alpha(pen, now("alpha", 1));
    cairo_restore(pen);
  }

  const Value script_;
  const int32_t width_, height_;
  std::vector<Picture> drawings_;  ///< one for each layer
};

}  // namespace

runtime::Bytes makeFilm(const std::filesystem::path& folder) {
  const Value script = readJson(folder / "film.json");
  const double seconds = script["seconds"].asNumber();
  Stereo sound = render(readScore(readJson(folder / "sound.notes.json")));
  // Cuts a longer sound and fills a shorter one with silence, so that both sides last as long as
  // the pictures.
  for (Samples* side : {&sound.left, &sound.right})
    side->resize(static_cast<size_t>(seconds * RATE));

  Studio studio(folder, script);
  runtime::VideoWriter film({studio.storedWidth(), studio.storedHeight(), PICTURES_PER_SECOND,
                             sound.left, sound.right, RATE});
  // A fraction of a picture counts as a whole one: 5 seconds make 120 pictures, 0.1 seconds make
  // 3.
  for (int32_t i = 0; i < seconds * PICTURES_PER_SECOND; ++i)
    film.addPicture(studio.shoot(static_cast<double>(i) / PICTURES_PER_SECOND));
  return film.finish();
}

}  // namespace packer
