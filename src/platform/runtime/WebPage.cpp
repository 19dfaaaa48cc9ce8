#include "platform/runtime/WebPage.h"

#include <algorithm>

#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Text.h"
#include "platform/runtime/WebDocument.h"

namespace runtime {
namespace {

constexpr uint32_t PAPER = 0xFFFFFDF6;

bool isOnWeb(std::string_view address) {
  return address.starts_with("http://") || address.starts_with("https://");
}

std::string_view withoutFragment(std::string_view address) {
  return address.substr(0, address.find('#'));
}

std::string_view fragment(std::string_view address) {
  return address.substr(withoutFragment(address).size());
}

std::string toText(const Bytes& bytes) {
  return {bytes.begin(), bytes.end()};
}

/// Null for what is no picture.
Ptr<Bitmap> toPicture(const Bytes& bytes) {
  try {
    return Bitmap::decodeNow(bytes);
  } catch (const DataError&) {
    return nullptr;
  }
}

}  // namespace

/// Gets what pages name, each thing once, and has the page laid out again when it comes later.
class WebPage::Resources : public WebResources {
 public:
  explicit Resources(WebPage& page) : page_(page) {}

  Ptr<Bitmap> picture(const std::string& address) override {
    const auto [entry, isNew] = pictures_.try_emplace(address);
    if (isNew && isOnWeb(address)) {
      http().get(address, guard(&page_, [this, address](const HttpAnswer& answer) {
                   pictures_[address] = toPicture(answer.body);
                   page_.outdate(Stale::LAYOUT);
                 }));
    } else if (isNew) {
      entry->second = toPicture(folders().package.read(address).value_or(Bytes()));
    }
    return entry->second;
  }

  std::string styleSheet(const std::string& address) override {
    const auto [entry, isNew] = styleSheets_.try_emplace(address);
    if (isNew && isOnWeb(address)) {
      ++awaitedSheets_;
      http().get(address, guard(&page_, [this, address](const HttpAnswer& answer) {
                   --awaitedSheets_;
                   if (answer.ok()) styleSheets_[address] = toText(answer.body);
                   page_.outdate(Stale::DOCUMENT);
                 }));
    } else if (isNew) {
      entry->second = toText(folders().package.read(address).value_or(Bytes()));
    }
    return entry->second;
  }

  bool awaitsStyle() const { return awaitedSheets_ > 0; }

 private:
  WebPage& page_;
  std::map<std::string, Ptr<Bitmap>> pictures_;
  std::map<std::string, std::string> styleSheets_;
  int32_t awaitedSheets_ = 0;
};

WebPage::WebPage(int32_t width, int32_t height)
    : width_(width), height_(height), resources_(std::make_unique<Resources>(*this)) {}

WebPage::~WebPage() {
  stop();
}

void WebPage::load(const std::string& address) {
  stop();
  if (isOnWeb(address)) {
    call_ = http().get(address, guard(this, [this, address](const HttpAnswer& answer) {
                         if (!answer.ok()) return fail(answer.message);
                         std::string shown(withoutFragment(answer.url));
                         show(toText(answer.body), shown.append(fragment(address)));
                       }));
    return;
  }
  defer(guard(this, [this, address, number = load_] {
    if (number == load_) openFile(address);
  }));
}

void WebPage::openFile(const std::string& address) {
  const std::string file = address.substr(0, address.find_first_of("?#"));
  if (const auto page = folders().package.read(file)) {
    show(toText(*page), address);
  } else if (address.find(':') < address.find('/')) {
    fail("This view can't open " + address);
  } else {
    fail("No page " + address + " in the package");
  }
}

void WebPage::show(const std::string& html, const std::string& address) {
  stop();
  // Broken characters are replaced; a NUL would end the page.
  std::string text = toUtf8(toUtf16(html));
  std::erase(text, '\0');
  if (text.starts_with("\uFEFF")) text.erase(0, 3);
  try {
    document_ = std::make_unique<WebDocument>(text, address, width_, height_, *resources_);
  } catch (const DataError& error) {
    return fail(error.what());
  }
  entries_.push_back({std::move(text), address});
  stale_ = Stale::NOTHING;
  changed_ = true;
  scrollTo(fragment(address));
}

void WebPage::stop() {
  ++load_;
  if (call_) call_->cancel();
  call_ = nullptr;
}

void WebPage::fail(const std::string& message) {
  if (const auto listener = onError) listener(message);
}

void WebPage::goBack() {
  if (!canGoBack()) return;
  stop();
  entries_.pop_back();
  outdate(Stale::DOCUMENT);
}

std::string WebPage::address() const {
  return entries_.empty() ? "" : entries_.back().address;
}

void WebPage::resize(int32_t width, int32_t height) {
  width_ = width;
  height_ = height;
  outdate(Stale::DOCUMENT);
}

void WebPage::outdate(Stale what) {
  stale_ = std::max(stale_, what);
  changed_ = true;
}

WebDocument& WebPage::document() {
  const Entry& page = entries_.back();
  if (stale_ == Stale::DOCUMENT) {
    document_ =
        std::make_unique<WebDocument>(page.html, page.address, width_, height_, *resources_);
  } else if (stale_ == Stale::LAYOUT) {
    document_->layOut();
  }
  stale_ = Stale::NOTHING;
  return *document_;
}

void WebPage::scrollBy(double distance) {
  if (entries_.empty()) return;
  double& top = entries_.back().top;
  const double lowest = std::max(0, document().height() - height_);
  const double moved = std::clamp(top + distance, 0.0, lowest);
  if (moved == top) return;
  top = moved;
  changed_ = true;
}

void WebPage::scrollTo(std::string_view fragment) {
  if (fragment.size() < 2) return;
  if (const auto top = document().topOf(std::string(fragment.substr(1)))) {
    scrollBy(*top - entries_.back().top);
  }
}

void WebPage::tap(int32_t x, int32_t y) {
  if (entries_.empty()) return;
  const auto top = static_cast<int32_t>(entries_.back().top);
  const std::string target = document().linkAt(x, y, top);
  if (target.empty() || target.starts_with("javascript:")) return;
  if (!fragment(target).empty() && withoutFragment(target) == withoutFragment(address())) {
    return scrollTo(fragment(target));
  }
  const auto alive = life_.token();
  const auto listener = onNavigate;
  if (listener && !listener(target)) return;
  if (!alive.expired()) load(target);
}

void WebPage::render(Bitmap& target) {
  target.fill(PAPER);
  if (!entries_.empty()) {
    WebDocument& page = document();
    scrollBy(0);  // the page may have become shorter
    const auto top = static_cast<int32_t>(entries_.back().top);
    if (!resources_->awaitsStyle()) page.draw(target, top);
  }
  changed_ = false;
}

}  // namespace runtime
