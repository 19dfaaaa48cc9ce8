/*
 * Turns an SVG document into pixels and pixels into a PNG file. drawSvg checks the ids and the
 * size, then lets librsvg draw through cairo straight into the memory of the picture; toPng puts a
 * surface over the same kind of memory and gathers what cairo writes. Failures are thrown as
 * std::runtime_error.
 */
#include "Picture.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <cmath>
#include <pugixml.hpp>
#include <set>
#include <string_view>

#include "platform/runtime/Owned.h"

namespace packer {

using runtime::Bytes;

namespace {

constexpr int32_t LARGEST_SIDE = 8192;

using Surface = runtime::Owned<cairo_surface_t, cairo_surface_destroy>;

// Takes over the error: the message is copied before the error is freed. Null gives the general
// message.
[[noreturn]] void fail(GError* error) {
  const std::string message = error ? error->message : "the drawing can't be read";
  g_clear_error(&error);
  throw std::runtime_error(message);
}

double scaleOf(const Bytes& document) {
  pugi::xml_document xml;
  xml.load_buffer(document.data(), document.size());
  const double scale = xml.document_element().attribute("data-scale").as_double(1);
  // Written as a negation so that NaN is refused too.
  if (!(scale > 0)) throw std::runtime_error("data-scale must be above 0");
  return scale;
}

/// The surface draws into the pixels of the picture.
Surface surfaceOver(const Picture& picture) {
  // Cairo wants a pointer it may write to, even for reading. The surface owns no pixels, so the
  // picture must outlive it; rows follow each other without gaps, 4 bytes a pixel.
  auto* pixels = reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(picture.pixels.data()));
  return Surface(cairo_image_surface_create_for_data(pixels, CAIRO_FORMAT_ARGB32, picture.width,
                                                     picture.height, picture.width * 4));
}

/// A drawing that was put together of others may hold two masks of one name, and would use the
/// wrong one.
void refuseTwins(std::string_view drawing) {
  // The leading blank keeps attributes such as data-id from being taken for an id.
  constexpr std::string_view ID = " id=\"";
  std::set<std::string_view> known;
  for (size_t at = drawing.find(ID); at != drawing.npos; at = drawing.find(ID, at)) {
    at += ID.size();
    const std::string_view id = drawing.substr(at, drawing.find('"', at) - at);
    if (!known.insert(id).second)
      throw std::runtime_error("two elements have the id \"" + std::string(id) + "\"");
  }
}

}  // namespace

Picture drawSvg(const Bytes& document) {
  refuseTwins({reinterpret_cast<const char*>(document.data()), document.size()});
  const double scale = scaleOf(document);
  GError* error = nullptr;
  const runtime::Owned<RsvgHandle, g_object_unref> svg(
      rsvg_handle_new_from_data(document.data(), document.size(), &error));
  if (!svg) fail(error);

  double width = 0, height = 0;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &width, &height)) {
    throw std::runtime_error("the root needs a width and a height in pixels");
  }
  width *= scale;
  height *= scale;
  // Comes before the conversion to int32_t and the allocation, and NaN fails it as well.
  if (!(width > 0 && height > 0 && width <= LARGEST_SIDE && height <= LARGEST_SIDE)) {
    throw std::runtime_error("the picture would be empty or too large");
  }

  // Rounded up so that no edge is cut: a width of 33 at scale 1.5 is 49.5 and gets 50 pixels,
  // while the drawing keeps its 49.5.
  Picture picture(static_cast<int32_t>(std::ceil(width)), static_cast<int32_t>(std::ceil(height)));
  picture.scale = scale;
  const auto surface = surfaceOver(picture);
  const runtime::Owned<cairo_t, cairo_destroy> context(cairo_create(surface.get()));
  const RsvgRectangle place{0, 0, width, height};
  if (!rsvg_handle_render_document(svg.get(), context.get(), &place, &error)) fail(error);
  // Finishes pending drawing before the pixels are read directly.
  cairo_surface_flush(surface.get());
  return picture;
}

Bytes toPng(const Picture& picture) {
  const auto surface = surfaceOver(picture);
  Bytes png;
  // Cairo hands over the file in pieces, and each is appended to the bytes that come back as
  // target.
  const auto append = [](void* target, const unsigned char* data, unsigned int length) {
    static_cast<Bytes*>(target)->insert(static_cast<Bytes*>(target)->end(), data, data + length);
    return CAIRO_STATUS_SUCCESS;
  };
  const cairo_status_t status = cairo_surface_write_to_png_stream(surface.get(), append, &png);
  if (status != CAIRO_STATUS_SUCCESS) throw std::runtime_error(cairo_status_to_string(status));
  return png;
}

}  // namespace packer
