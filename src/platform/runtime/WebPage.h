#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Http.h"

namespace runtime {

class WebDocument;

/// A web page in the game: text, pictures, links, style sheets; no scripts and no forms. Places and
/// distances are pixels of the view, from its top left.
///
/// An address is a URL (http, https) or the name of a file in the package.
class WebPage : public Object {
 public:
  WebPage(int32_t width, int32_t height);
  ~WebPage() override;

  /// The new page takes the place of the present one once it is there.
  void load(const std::string& address);
  /// Shows a page at once. Its links and pictures are named from `address`.
  void show(const std::string& html, const std::string& address = "");
  void stop();

  bool canGoBack() const { return entries_.size() > 1; }
  void goBack();
  /// Of the page shown; empty before the first.
  std::string address() const;

  void resize(int32_t width, int32_t height);
  void scrollBy(double distance);
  void tap(int32_t x, int32_t y);

  /// Whether render() would draw something new.
  bool changed() const { return changed_; }
  /// Draws the view; the bitmap has its size.
  void render(Bitmap& target);

  /// The player tapped a link. The page is loaded when this answers true or is missing. Links
  /// within a page need no leave.
  std::function<bool(const std::string& address)> onNavigate;
  /// Loading failed, and the present page stays. The message holds a URL only when it is one that
  /// another program may be able to open, such as a mail address or a shop.
  std::function<void(const std::string& message)> onError;

  const Life& life() const { return life_; }

 private:
  struct Entry {
    std::string html;
    std::string address;
    double top = 0;  ///< of the view on the page
  };
  class Resources;
  enum class Stale { NOTHING, LAYOUT, DOCUMENT };

  void fail(const std::string& message);
  void openFile(const std::string& address);
  void outdate(Stale what);
  /// The present page, laid out with all that has come so far.
  WebDocument& document();
  void scrollTo(std::string_view fragment);

  int32_t width_, height_;
  std::vector<Entry> entries_;  ///< the last one is shown
  Ptr<HttpCall> call_;
  uint32_t load_ = 0;  ///< the number of the latest: older answers come too late
  std::unique_ptr<Resources> resources_;
  std::unique_ptr<WebDocument> document_;
  Stale stale_ = Stale::DOCUMENT;
  bool changed_ = true;
  Life life_;
};

}  // namespace runtime
