#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/quorral/events/Touch.h"
#include "platform/runtime/WebPage.h"
#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// A web page: a finger scrolls it, a tap follows a link.
class WebView : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  WebView() : WebView(300, 300) {}
  WebView(double width, double height);

  runtime::WebPage& page() { return *page_; }

 protected:
  void refresh() override;

 private:
  void onTouch(const quorral::TouchEvent& event);
  void draw();

  double pixels_ = 1;  ///< for each point
  Ptr<runtime::Bitmap> bitmap_;
  Ptr<runtime::WebPage> page_;
  Ptr<quorral::Image> image_;
  double travelled_ = 0;  ///< by the finger since it came down
};

}  // namespace tolvane
