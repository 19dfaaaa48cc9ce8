#include "platform/tolvane/controls/WebView.h"

#include "platform/quorral/core/Display.h"
#include "platform/runtime/Bitmap.h"

namespace tolvane {

using quorral::Texture;
using quorral::TouchPhase;

namespace {
constexpr double TAP_SLOP = 12;  ///< points that a finger may wander while it taps
}

const runtime::ClassInfo& WebView::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<WebView>("tolvane.controls.WebView", Control::classInfo())
          .constructor<double, double>();
  return info;
}

WebView::WebView(double width, double height)
    : page_(std::make_shared<runtime::WebPage>(1, 1)), image_(std::make_shared<quorral::Image>()) {
  image_->setTouchable(false);
  addChild(image_);
  setWidth(width);
  setHeight(height);
  addEventListener(Event::ENTER_FRAME, [this] { draw(); });
  addEventListener(quorral::TouchEvent::TOUCH,
                   [this](Event& event) { onTouch(dynamic_cast<quorral::TouchEvent&>(event)); });
}

void WebView::refresh() {
  pixels_ = quorral::Display::current().pixelsPerPoint();
  // Up to the next whole pixel, so that no edge of the page shows what lies behind it.
  const auto pixels = [this](double size) {
    return std::max(runtime::toInt(std::ceil(size * pixels_)), 1);
  };
  const int32_t width = pixels(size().width), height = pixels(size().height);
  if (bitmap_ && bitmap_->width() == width && bitmap_->height() == height) return;
  bitmap_ = std::make_shared<runtime::Bitmap>(width, height);
  page_->resize(width, height);
  image_->setTexture(Texture::fromBitmap(bitmap_, pixels_));
  image_->readjustSize();
  draw();
}

void WebView::draw() {
  if (!bitmap_ || !page_->changed()) return;
  page_->render(*bitmap_);
  image_->texture()->refresh();
}

void WebView::onTouch(const quorral::TouchEvent& event) {
  const quorral::Touch* touch = event.getTouch(*this);
  if (!touch) return;
  if (touch->phase == TouchPhase::BEGAN) travelled_ = 0;
  if (touch->phase == TouchPhase::MOVED) {
    const Point moved = touch->getMovement(this);
    travelled_ += std::hypot(moved.x, moved.y);
    page_->scrollBy(-moved.y * pixels_);
  }
  if (touch->phase == TouchPhase::ENDED && !touch->isTaken() && travelled_ < TAP_SLOP) {
    const Point at = touch->getLocation(this);
    page_->tap(static_cast<int32_t>(at.x * pixels_), static_cast<int32_t>(at.y * pixels_));
  }
}

}  // namespace tolvane
