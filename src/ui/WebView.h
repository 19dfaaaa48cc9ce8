#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/quorral/events/Touch.h"
#include "platform/runtime/WebPage.h"

namespace yolkmote {

/// A web page on the display: a finger scrolls it, a tap follows a link.
class WebView : public quorral::Image {
 public:
  /// In points of the stage.
  WebView(double width, double height);

  runtime::WebPage& page() { return *page_; }

 private:
  void onTouch(const quorral::TouchEvent& event);

  const double pixels_;  ///< for each point
  runtime::Ptr<runtime::Bitmap> bitmap_;
  runtime::Ptr<runtime::WebPage> page_;
  double travelled_ = 0;  ///< by the finger since it came down
};

}  // namespace yolkmote
