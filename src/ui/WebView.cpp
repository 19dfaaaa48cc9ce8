#include "ui/WebView.h"

#include "platform/quorral/core/Display.h"
#include "platform/runtime/Bitmap.h"

namespace yolkmote {

using quorral::Event;
using quorral::Texture;
using quorral::TouchPhase;

namespace {
constexpr double TAP_SLOP = 12;  ///< points that a finger may wander while it taps
}

WebView::WebView(double width, double height)
    : pixels_(quorral::Display::current().pixelsPerPoint()) {
  const auto pixelWidth = static_cast<int32_t>(width * pixels_),
             pixelHeight = static_cast<int32_t>(height * pixels_);
  bitmap_ = std::make_shared<runtime::Bitmap>(pixelWidth, pixelHeight);
  page_ = std::make_shared<runtime::WebPage>(pixelWidth, pixelHeight);
  setTexture(Texture::fromBitmap(bitmap_, pixels_));
  readjustSize();
  addEventListener(Event::ENTER_FRAME, [this] {
    if (!page_->changed()) return;
    page_->render(*bitmap_);
    texture()->refresh();
    setRequiresRedraw();
  });
  addEventListener(quorral::TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(static_cast<quorral::TouchEvent&>(event)); });
}

void WebView::onTouch(const quorral::TouchEvent& event) {
  const quorral::Touch* touch = event.getTouch(*this);
  if (!touch) return;
  if (touch->phase == TouchPhase::BEGAN) travelled_ = 0;
  if (touch->phase == TouchPhase::MOVED) {
    const quorral::Point moved = touch->getMovement(this);
    travelled_ += std::hypot(moved.x, moved.y);
    page_->scrollBy(-moved.y * pixels_);
  }
  if (touch->phase == TouchPhase::ENDED && !touch->cancelled && travelled_ < TAP_SLOP) {
    const quorral::Point at = touch->getLocation(this);
    page_->tap(static_cast<int32_t>(at.x * pixels_), static_cast<int32_t>(at.y * pixels_));
  }
}

}  // namespace yolkmote
