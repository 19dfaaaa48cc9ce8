#pragma once

#include <litehtml/litehtml.h>
#include <litehtml/url.h>

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "platform/runtime/WebCanvas.h"

namespace runtime {

/// What a page consists of besides its own text. Everything is named by its full address.
class WebResources {
 public:
  virtual ~WebResources() = default;
  /// Null while the picture is on its way, and when there is none.
  virtual Ptr<Bitmap> picture(const std::string& address) = 0;
  /// Empty in the same cases.
  virtual std::string styleSheet(const std::string& address) = 0;
};

/// A page that was read, laid out as on a phone and magnified to the width of its view. Places and
/// sizes are pixels of the view.
class WebDocument : private litehtml::document_container {
 public:
  /// Throws DataError for a page that is too broken, or nested too deeply, to be laid out.
  WebDocument(const std::string& html, std::string address, int32_t width, int32_t height,
              WebResources& resources);
  WebDocument(const WebDocument&) = delete;

  /// To be called again when a picture has come.
  void layOut();
  int32_t height() const;
  /// Draws the part that begins at `top`.
  void draw(Bitmap& target, int32_t top);

  /// The full address of the link at a place; empty when there is none.
  std::string linkAt(int32_t x, int32_t y, int32_t top) const;
  /// Where the element with this name begins, for links within the page.
  std::optional<int32_t> topOf(const std::string& name) const;

 private:
  struct Font {
    TextStyle style;
    uint32_t decoration;
  };

  bool read(const std::string& html);
  std::string fullAddress(const char* reference, const char* base = nullptr) const;
  Ptr<Bitmap> pictureAt(const char* source, const char* base) const;
  double toView(int32_t length) const;
  int32_t toPage(double length) const { return static_cast<int32_t>(length / scale_); }
  void drawPicture(const Ptr<Bitmap>& picture, const litehtml::position& place,
                   const litehtml::position& clip, bool repeatsX = false, bool repeatsY = false);
  RoundBox toView(const litehtml::position& box, const litehtml::border_radiuses& corners) const;

  litehtml::uint_ptr create_font(const char* name, int size, int weight, litehtml::font_style style,
                                 unsigned int decoration, litehtml::font_metrics* metrics) override;
  void delete_font(litehtml::uint_ptr font) override;
  int text_width(const char* text, litehtml::uint_ptr font) override;
  void draw_text(litehtml::uint_ptr canvas, const char* text, litehtml::uint_ptr font,
                 litehtml::web_color color, const litehtml::position& place) override;
  int pt_to_px(int points) const override { return points * 4 / 3; }
  int get_default_font_size() const override { return 16; }
  const char* get_default_font_name() const override { return ""; }
  void draw_list_marker(litehtml::uint_ptr canvas, const litehtml::list_marker& marker) override;
  void load_image(const char* source, const char* base, bool redraw) override;
  void get_image_size(const char* source, const char* base, litehtml::size& size) override;
  void draw_background(litehtml::uint_ptr canvas,
                       const litehtml::background_paint& background) override;
  void draw_borders(litehtml::uint_ptr canvas, const litehtml::borders& borders,
                    const litehtml::position& place, bool root) override;
  void set_caption(const char*) override {}
  void set_base_url(const char* address) override { address_ = fullAddress(address); }
  void link(const litehtml::document::ptr&, const litehtml::element::ptr&) override {}
  void on_anchor_click(const char*, const litehtml::element::ptr&) override {}
  void set_cursor(const char*) override {}
  void transform_text(std::string& text, litehtml::text_transform transform) override;
  void import_css(std::string& text, const std::string& address, std::string& base) override;
  void set_clip(const litehtml::position& clip, const litehtml::border_radiuses& corners,
                bool clipsX, bool clipsY) override;
  void del_clip() override;
  void get_client_rect(litehtml::position& client) const override;
  litehtml::element::ptr create_element(const char* tag, const litehtml::string_map& attributes,
                                        const litehtml::document::ptr& document) override;
  void get_media_features(litehtml::media_features& media) const override;
  void get_language(std::string& language, std::string& culture) const override;
  void split_text(const char* text, const std::function<void(const char*)>& onWord,
                  const std::function<void(const char*)>& onSpace) override;

  std::string address_;
  int32_t viewWidth_, viewHeight_;
  double scale_ = 1;  ///< pixels of the view for each pixel of the page
  int32_t top_ = 0;   ///< of the view on the page, while it is drawn
  WebResources& resources_;
  bool usesStyleSheets_ = true;
  int32_t sheets_ = 0;           ///< that the page has named so far
  WebCanvas* canvas_ = nullptr;  ///< while it is drawn
  std::map<std::pair<const Bitmap*, std::pair<int32_t, int32_t>>, Ptr<Bitmap>> scaledPictures_;
  litehtml::context context_;
  litehtml::document::ptr document_;  ///< goes first, since it gives its fonts back
};

}  // namespace runtime
