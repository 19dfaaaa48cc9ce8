/*
 * Collects changes to a control and works them off in one pass before the next picture. A setter
 * marks the look as stale through invalidate(), which on the stage books a single call with the
 * display; that call runs validate(). The first validate() makes the parts and applies the style
 * registered for the control's kind, and every pass that goes ahead ends in refresh(), which may
 * report the content's size through resize().
 */
#include "platform/tolvane/core/Control.h"

#include "platform/quorral/core/Display.h"

namespace tolvane {

namespace {

std::map<const runtime::ClassInfo*, std::function<void(Control&)>>& styles() {
  static std::map<const runtime::ClassInfo*, std::function<void(Control&)>> byKind;
  return byKind;
}

// The absolute value keeps mirrored controls at a positive size: a width of 200 at scale -2 gives
// 100. At scale 0 the size is taken as it is, which avoids a division by zero.
double unscaled(double size, double scale) {
  return scale == 0 ? size : size / std::abs(scale);
}

}  // namespace

const runtime::ClassInfo& Control::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<Control>("tolvane.core.Control", DisplayObjectContainer::classInfo())
          .property("enabled", &Control::enabled, &Control::setEnabled)
          .property("explicitWidth", &Control::explicitWidth)
          .property("explicitHeight", &Control::explicitHeight);
  return info;
}

Control::Control() {
  addEventListener(Event::ADDED_TO_STAGE, [this] {
    if (stale_) schedule();
  });
}

void Control::setEnabled(bool enabled) {
  if (std::exchange(enabled_, enabled) != enabled) invalidate();
}

void Control::setWidth(double width) {
  if (std::isnan(width)) return;
  ownWidth_ = std::max(unscaled(width, scaleX()), 0.0);
  setSize({*ownWidth_, size_.height});
}

void Control::setHeight(double height) {
  if (std::isnan(height)) return;
  ownHeight_ = std::max(unscaled(height, scaleY()), 0.0);
  setSize({size_.width, *ownHeight_});
}

void Control::setOwnSize(std::optional<double> width, std::optional<double> height) {
  change(ownWidth_, width);
  change(ownHeight_, height);
  // A side just cleared keeps its old size for now; the content's size arrives with the next
  // refresh().
  resize(size_);
}

void Control::setSize(const Size& size) {
  if (size_ == size) return;
  size_ = size;
  // During validate() the new size comes from the layout itself, and marking it stale would book
  // another pass.
  if (!validating_) invalidate();
  setRequiresRedraw();
  dispatchEventWith(RESIZE);
  if (auto* around = dynamic_cast<Control*>(parent()); around && !around->validating_)
    around->childResized();
}

void Control::resize(const Size& content) {
  setSize({ownWidth_.value_or(content.width), ownHeight_.value_or(content.height)});
}

void Control::invalidate() {
  stale_ = true;
  if (stage()) schedule();
}

void Control::schedule() {
  quorral::Display* display = quorral::Display::ifCurrent();
  if (scheduled_ || !display) return;
  scheduled_ = true;
  display->beforeDrawing(guard(this, [this] {
    // Cleared first, so that a change made while validating can book the next call.
    scheduled_ = false;
    // Off the stage it waits until it is seen again.
    if (stage()) validate();
  }));
}

void Control::validate() {
  if (!stale_ || validating_ || isDisposed()) return;
  validating_ = true;
  const std::unique_ptr<bool, void (*)(bool*)> until(&validating_, [](bool* on) { *on = false; });
  const bool first = !std::exchange(initialized_, true);
  if (first) {
    initialize();
    const auto style = styles().find(styleKind());
    if (style != styles().end()) style->second(*this);
  }
  // Cleared before refresh(), so that an invalidate() from inside it isn't lost.
  stale_ = false;
  refresh();
  if (first) dispatchEventWith(CREATION_COMPLETE);
}

void Control::setStyleOf(const runtime::ClassInfo& kind, std::function<void(Control&)> style) {
  if (style) {
    styles()[&kind] = std::move(style);
  } else {
    styles().erase(&kind);
  }
}

Rectangle Control::getBounds(const DisplayObject* targetSpace) const {
  return getTransformationMatrix(targetSpace).transform({0, 0, size_.width, size_.height});
}

Ptr<DisplayObject> Control::hitTest(const Point& local) {
  if (auto child = DisplayObjectContainer::hitTest(local)) return child;
  return DisplayObject::hitTest(local);
}

}  // namespace tolvane
