/*
 * Keeps pictures as rows of four bytes, red, green, blue and alpha, with the colours already
 * multiplied by alpha. Colours come in and go out as plain ARGB numbers, and fromArgb() and
 * toArgb() translate between the two. Drawing methods clip their area first and then work on raw
 * rows, so callers may pass areas that reach outside. Decoding reads the size from the file's
 * header, checks it, makes the bitmap and lets the PNG or JPEG reader fill it. A bitmap without
 * alpha keeps 255 in each alpha byte.
 */
#include "platform/runtime/Bitmap.h"

#include <SDL2/SDL_image.h>
#include <png.h>

#include <algorithm>
#include <array>
#include <cstring>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/Owned.h"

namespace runtime {

namespace {

using Pixel = std::array<uint8_t, 4>;

// Multiplies two values that stand for 0 to 1 as 0 to 255, rounded to the nearest: 128 and 128
// give 16511 / 255, so 64. With 255 the other value comes back unchanged.
uint8_t multiply(uint32_t a, uint32_t b) {
  return static_cast<uint8_t>((a * b + 127) / 255);
}

Pixel fromArgb(uint32_t color, bool hasAlpha) {
  // Without alpha the top byte of the colour is ignored. With it, 0x80FF0000 is stored as 128, 0,
  // 0, 128.
  const uint32_t alpha = hasAlpha ? color >> 24 : 255;
  return {multiply(color >> 16 & 255, alpha), multiply(color >> 8 & 255, alpha),
          multiply(color & 255, alpha), static_cast<uint8_t>(alpha)};
}

// Undoes the multiplication as far as it can: a colour of 100 at alpha 1 was stored as 0 and comes
// back as 0. Alpha 0 leaves early, as it would divide by zero. The limit of 255 matters when a
// stored colour is greater than its alpha.
uint32_t toArgb(const uint8_t* pixel) {
  const uint32_t alpha = pixel[3];
  if (alpha == 0) return 0;
  const auto plain = [&](int i) { return std::min(255u, (pixel[i] * 255u + alpha / 2) / alpha); };
  return alpha << 24 | plain(0) << 16 | plain(1) << 8 | plain(2);
}

/// `over` drawn on `under`.
void blendPixel(uint8_t* under, const uint8_t* over) {
  // What `over` leaves free is filled from below. A half red 128, 0, 0, 128 on white has a rest of
  // 127 and gives 255, 127, 127, 255. The limit keeps a sum above 255 from wrapping to a dark
  // value.
  const uint32_t rest = 255 - over[3];
  for (int i = 0; i < 4; i++) {
    under[i] = static_cast<uint8_t>(std::min(255, over[i] + multiply(under[i], rest)));
  }
}

/// Spreads each value over `blur` neighbours in its row, the outermost two by the fraction that is
/// left. The result is turned over: its rows are the columns, so that a second call does those.
std::vector<float> blurRows(const std::vector<float>& values, int32_t width, int32_t height,
                            double blur) {
  // A blur of 4 reaches 1.5 pixels to each side: one whole neighbour and half of the next. The
  // weights 0.5, 1, 1, 1, 0.5 add up to the 4 that the sum is divided by. A blur of 1 or less
  // changes nothing.
  const double box = std::max(1.0, blur);
  // Reaching further than the row is wide adds nothing, and the limit keeps the cast and the
  // indexes below in range.
  const double reach = std::min<double>((box - 1) / 2, width);
  const int32_t whole = static_cast<int32_t>(reach);
  const float fraction = static_cast<float>(reach - whole);
  std::vector<float> turned(values.size());
  // Running totals, with sums[0] staying 0: the sum of a stretch is one subtraction, so the cost
  // does not grow with the blur. Each row overwrites the totals of the one before.
  std::vector<float> sums(width + 1);
  for (int32_t y = 0; y < height; y++) {
    const float* row = &values[static_cast<size_t>(y) * width];
    for (int32_t x = 0; x < width; x++) sums[x + 1] = sums[x] + row[x];
    // Neighbours outside the row count as 0, so the result fades towards the edges.
    const auto at = [&](int32_t x) { return x >= 0 && x < width ? row[x] : 0; };
    for (int32_t x = 0; x < width; x++) {
      const float inner = sums[std::min(width, x + whole + 1)] - sums[std::max(0, x - whole)];
      const float outer = fraction * (at(x - whole - 1) + at(x + whole + 1));
      turned[static_cast<size_t>(x) * height + y] = (inner + outer) / static_cast<float>(box);
    }
  }
  return turned;
}

/// Most pixels are opaque, and look the same with their colours multiplied or not.
template <class Visit>
void forEachTranslucent(uint8_t* pixels, size_t size, Visit visit) {
  for (size_t i = 0; i < size; i += 4) {
    if (pixels[i + 3] != 255) visit(pixels + i);
  }
}

// The decoder's own size has to agree with the header's, because the bitmap's memory was measured
// by the header.
void expectSize(const Bitmap& bitmap, int64_t width, int64_t height) {
  if (width != bitmap.width() || height != bitmap.height()) throw DataError("picture: two sizes");
}

void readPng(const Bytes& bytes, Bitmap& bitmap) {
  png_image image = {.version = PNG_IMAGE_VERSION};
  const Owned<png_image, png_image_free> reading(&image);
  const auto expect = [&](bool succeeded) {
    if (!succeeded) throw DataError(std::string("picture: ") + image.message);
  };
  expect(png_image_begin_read_from_memory(&image, bytes.data(), bytes.size()));
  // Must come before the pixels are read, as libpng is given the buffer without its length.
  expectSize(bitmap, image.width, image.height);
  image.format = PNG_FORMAT_RGBA;
  image.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
  expect(png_image_finish_read(&image, nullptr, bitmap.data(), 0, nullptr));
  // libpng delivers colours that are not multiplied by alpha, so they are brought into the form of
  // the bitmap.
  forEachTranslucent(bitmap.data(), bitmap.size(), [](uint8_t* pixel) {
    for (int i = 0; i < 3; i++) pixel[i] = multiply(pixel[i], pixel[3]);
  });
}

void readJpeg(const Bytes& bytes, Bitmap& bitmap) {
  using Surface = Owned<SDL_Surface, SDL_FreeSurface>;
  SDL_RWops* input = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  // The 1 hands the input over, to be closed by the loader whether it succeeds or not.
  const Surface read(IMG_LoadTyped_RW(input, 1, "JPG"));
  // RGBA32 means this byte order in memory on each kind of machine. A failed load passes null on,
  // so both failures end in the one throw below.
  const Surface rgba(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0)
                          : nullptr);
  if (!rgba) throw DataError(std::string("picture: ") + SDL_GetError());
  expectSize(bitmap, rgba->w, rgba->h);
  std::memcpy(bitmap.data(), rgba->pixels, bitmap.size());
}

// Joins the size with the function that can read the rest, so that the size is judged before
// anything is decoded. The 64-bit fields hold each 32-bit value of a PNG without a change of sign.
struct PictureHeader {
  void (*read)(const Bytes&, Bitmap&);
  int64_t width, height;
};

/// The frame header that follows the other segments of a JPEG file.
PictureHeader readJpegHeader(ByteReader& reader) {
  reader.skip(2);
  for (;;) {
    if (reader.u8() != 0xFF) throw DataError("picture: a JPEG segment is missing");
    // A marker may be preceded by several 0xFF bytes as filling.
    uint8_t marker = reader.u8();
    while (marker == 0xFF) marker = reader.u8();
    const int32_t length = reader.u16();
    // Frame headers are C0 to CF without C4, C8 and CC. Those three are divisible by 4, and so is
    // C0, which is therefore named apart.
    const bool isFrame = marker >= 0xC0 && marker <= 0xCF && (marker == 0xC0 || marker % 4 != 0);
    if (isFrame) {
      // Passes the byte for the sample precision. The height comes before the width in the file,
      // so it is read first.
      reader.skip(1);
      const int32_t height = reader.u16();
      return {readJpeg, reader.u16(), height};
    }
    // The length includes its own two bytes, which are already read: a length of 16 leaves 14 to
    // skip.
    reader.skip(std::max(0, length - 2));
  }
}

PictureHeader readHeader(const Bytes& bytes) {
  const auto startsWith = [&](std::string_view start) {
    return bytes.size() >= start.size() &&
           std::equal(start.begin(), start.end(), bytes.begin(),
                      [](char a, uint8_t b) { return uint8_t(a) == b; });
  };
  ByteReader reader(bytes);
  if (startsWith("\x89PNG\r\n\x1A\n")) {
    // Eight bytes of signature, four of chunk length and four of chunk type stand before the
    // width.
    reader.skip(16);
    const uint32_t width = reader.u32();
    return {readPng, width, reader.u32()};
  }
  if (startsWith("\xFF\xD8\xFF")) return readJpegHeader(reader);
  throw DataError("picture: neither PNG nor JPEG");
}

// The sides are tested before the product, which is 64 bits wide and so cannot overflow.
bool isSizeAllowed(int64_t width, int64_t height) {
  return width >= 1 && height >= 1 && width <= Bitmap::MAX_SIDE && height <= Bitmap::MAX_SIDE &&
         width * height <= Bitmap::MAX_PIXELS;
}

std::string sizeText(int64_t width, int64_t height) {
  return std::to_string(width) + " x " + std::to_string(height);
}

}  // namespace

Bitmap::Bitmap(int32_t width, int32_t height, bool hasAlpha, uint32_t color)
    : width_(width), height_(height), hasAlpha_(hasAlpha) {
  if (!isSizeAllowed(width, height)) {
    throw std::invalid_argument("no bitmap can be " + sizeText(width, height));
  }
  pixels_.resize(static_cast<size_t>(width) * height * 4);
  // New memory is zero, which already is transparent. Without alpha even black has to be filled
  // in, to set the alpha bytes to 255.
  if (color != 0 || !hasAlpha) fill(color);
}

uint32_t Bitmap::pixel(int32_t x, int32_t y) const {
  return clip({x, y, 1, 1}).empty() ? 0 : toArgb(at(x, y));
}

void Bitmap::setPixel(int32_t x, int32_t y, uint32_t color) {
  fill({x, y, 1, 1}, color);
}

// Replaces the pixels, also with translucent colours; nothing is blended.
void Bitmap::fill(PixelRect area, uint32_t color) {
  area = clip(area);
  if (area.empty()) return;
  const Pixel pixel = fromArgb(color, hasAlpha_);
  for (int32_t y = area.y; y < area.y + area.height; y++) {
    uint8_t* row = at(area.x, y);
    for (int32_t x = 0; x < area.width; x++) std::memcpy(row + x * 4, pixel.data(), 4);
  }
}

// The sums are 64 bits wide, so an area near the largest int does not wrap. On a 5 x 5 bitmap,
// -3,2,10,4 becomes 0,2,5,3. A negative width or height gives an empty area.
PixelRect Bitmap::clip(const PixelRect& area) const {
  const int64_t left = std::max(0, area.x), top = std::max(0, area.y);
  const int64_t right = std::min<int64_t>(width_, int64_t{area.x} + area.width);
  const int64_t bottom = std::min<int64_t>(height_, int64_t{area.y} + area.height);
  if (right <= left || bottom <= top) return {};
  return {static_cast<int32_t>(left), static_cast<int32_t>(top), static_cast<int32_t>(right - left),
          static_cast<int32_t>(bottom - top)};
}

template <class Row>
void Bitmap::transfer(const Bitmap& source, PixelRect area, int32_t x, int32_t y, Row row) {
  // Within one bitmap the rows could overlap and be overwritten before they are read, so the
  // source is copied first.
  if (&source == this) return transfer(Bitmap(source), area, x, y, row);
  const PixelRect from = source.clip(area);
  // What the source's edge cuts off moves the target along: an area starting at -2 is drawn two
  // pixels further right.
  const int64_t left = int64_t{x} + from.x - area.x, top = int64_t{y} + from.y - area.y;
  // Tested before the casts below, since these sums may lie beyond 32 bits.
  if (from.empty() || left >= width_ || top >= height_) return;
  const PixelRect to =
      clip({static_cast<int32_t>(left), static_cast<int32_t>(top), from.width, from.height});
  if (to.empty()) return;
  // The second cut, by this bitmap's edges, moves the start in the source: with a left of -4,
  // reading begins four pixels further in.
  const int32_t sourceX = static_cast<int32_t>(from.x + to.x - left);
  const int32_t sourceY = static_cast<int32_t>(from.y + to.y - top);
  for (int32_t i = 0; i < to.height; i++) {
    row(at(to.x, to.y + i), source.at(sourceX, sourceY + i), to.width);
  }
}

void Bitmap::copy(const Bitmap& source, PixelRect area, int32_t x, int32_t y) {
  // A picture without alpha shows translucent pixels as they look on black.
  transfer(source, area, x, y, [this](uint8_t* to, const uint8_t* from, int32_t count) {
    std::memcpy(to, from, static_cast<size_t>(count) * 4);
    for (int32_t i = 0; !hasAlpha_ && i < count; i++) to[i * 4 + 3] = 255;
  });
}

// An opaque target stays opaque, since alpha a plus the rest of 255 - a is 255 again.
void Bitmap::blend(const Bitmap& source, PixelRect area, int32_t x, int32_t y) {
  transfer(source, area, x, y, [](uint8_t* to, const uint8_t* from, int32_t count) {
    for (int32_t i = 0; i < count; i++) blendPixel(to + i * 4, from + i * 4);
  });
}

void Bitmap::paint(const Coverage& coverage, int32_t x, int32_t y, uint32_t color) {
  const PixelRect area = clip({x, y, coverage.width, coverage.height});
  for (int32_t row = area.y; row < area.y + area.height; row++) {
    // The coverage is not clipped itself, so the pointer skips what lies outside: with x at -3,
    // reading starts at its fourth column.
    const uint8_t* parts = coverage.data + ptrdiff_t{row - y} * coverage.stride + (area.x - x);
    uint8_t* to = at(area.x, row);
    for (int32_t i = 0; i < area.width; i++) {
      if (parts[i] == 0) continue;
      // Coverage thins the colour's own alpha: 128 of 255 on a colour with alpha 128 gives 64.
      const uint32_t alpha = multiply(color >> 24, parts[i]);
      blendPixel(to + i * 4, fromArgb(alpha << 24 | (color & 0xFFFFFF), true).data());
    }
  }
}

PixelRect Bitmap::inkBox() const {
  int32_t left = width_, right = 0, top = height_, bottom = 0;
  for (int32_t y = 0; y < height_; y++) {
    const uint8_t* row = at(0, y);
    const auto isInk = [&](int32_t x) { return row[x * 4 + 3] != 0; };
    int32_t first = 0;
    while (first < width_ && !isInk(first)) first++;
    if (first == width_) continue;
    // Needs no lower bound, because the row is known to hold ink at `first`.
    int32_t last = width_ - 1;
    while (!isInk(last)) last--;
    left = std::min(left, first);
    // Right and bottom point one past the ink. A single dot at 3,2 thus gives 3,2,1,1, and a right
    // of 0 below means that no ink was found.
    right = std::max(right, last + 1);
    top = std::min(top, y);
    bottom = y + 1;
  }
  if (right == 0) return {};
  return {left, top, right - left, bottom - top};
}

void Bitmap::glow(PixelRect area, const Glow& glow) {
  area = clip(area);
  if (area.empty()) return;
  std::vector<float> shape(static_cast<size_t>(area.width) * area.height);
  const auto forEachPixel = [&](auto visit) {
    size_t i = 0;
    for (int32_t y = 0; y < area.height; y++) {
      uint8_t* row = at(area.x, area.y + y);
      for (int32_t x = 0; x < area.width; x++) visit(row + x * 4, shape[i++]);
    }
  };
  // The alphas are copied out before anything is written, so the glow comes from the untouched
  // shape.
  forEachPixel([](const uint8_t* pixel, float& alpha) { alpha = pixel[3]; });
  shape = blurRows(shape, area.width, area.height, glow.blurX);
  // The first call turned the values over, so width and height change places here, and this call
  // turns them back into rows.
  shape = blurRows(shape, area.height, area.width, glow.blurY);
  forEachPixel([&](uint8_t* pixel, float spread) {
    // Strength may push the blurred shape up to full cover, but no further; the glow's own alpha
    // then thins the result.
    const double alpha = std::clamp(spread * glow.strength, 0.0, 255.0) * glow.alpha;
    const uint32_t rounded = static_cast<uint32_t>(std::clamp(alpha, 0.0, 255.0) + 0.5);
    // An opaque pixel would hide the glow anyway.
    if (rounded == 0 || pixel[3] == 255) return;
    Pixel result = fromArgb(rounded << 24 | (glow.color & 0xFFFFFF), true);
    // The glow is laid down first and the old pixel drawn on it, so the picture stays in front.
    blendPixel(result.data(), pixel);
    std::memcpy(pixel, result.data(), 4);
  });
}

Bytes Bitmap::encodePng() const {
  // Works on a copy, because PNG stores colours without the multiplication and this bitmap must
  // keep its own.
  Bytes plain = pixels_;
  forEachTranslucent(plain.data(), plain.size(), [](uint8_t* pixel) {
    const uint32_t color = toArgb(pixel);
    for (int i = 0; i < 3; i++) pixel[i] = color >> (16 - 8 * i) & 255;
  });
  png_image image = {.version = PNG_IMAGE_VERSION,
                     .width = static_cast<uint32_t>(width_),
                     .height = static_cast<uint32_t>(height_),
                     .format = PNG_FORMAT_RGBA,
                     .flags = PNG_IMAGE_FLAG_FAST};
  // An upper bound for the file. Writing replaces it with the true size, so one pass is enough and
  // just the used part is returned.
  size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  const auto file = std::make_unique_for_overwrite<uint8_t[]>(size);
  if (!png_image_write_to_memory(&image, file.get(), &size, 0, plain.data(), 0, nullptr)) {
    throw std::runtime_error(std::string("PNG: ") + image.message);
  }
  return Bytes(file.get(), file.get() + size);
}

// The picture is decoded before this method returns, so the bytes are not needed afterwards. Only
// the answer is deferred, and a DataError reaches `done` as null.
void Bitmap::decode(const Bytes& bytes, Later<void(Ptr<Bitmap>)> done) {
  Ptr<Bitmap> bitmap;
  try {
    bitmap = decodeNow(bytes);
  } catch (const DataError& error) {
    SDL_LogWarn(SDL_LOG_CATEGORY_APPLICATION, "Bitmap: %s", error.what());
  }
  defer(always([done, bitmap] { done(bitmap); }));
}

Ptr<Bitmap> Bitmap::decodeNow(const Bytes& bytes) {
  const PictureHeader header = readHeader(bytes);
  // A few header bytes can claim a huge picture, so the claim is tested before memory is taken. It
  // also makes this a DataError, where the constructor would throw invalid_argument.
  if (!isSizeAllowed(header.width, header.height)) {
    throw DataError("picture: a size of " + sizeText(header.width, header.height));
  }
  const auto bitmap = std::make_shared<Bitmap>(header.width, header.height);
  header.read(bytes, *bitmap);
  return bitmap;
}

}  // namespace runtime
