/*
 * Keeps a text, its format and a box, and lays them out only when someone needs the result.
 * Setters just mark the field as stale; bounds, size, textBounds() and render() go through
 * recomposeIfNeeded(), which has composeText() fill meshes_ by way of the compositor for the font,
 * then fits the border to the box. Auto-sizing writes the box back, so even reading width() may
 * compose first.
 */
#include "platform/quorral/text/TextField.h"

#include "platform/quorral/display/Quad.h"
#include "platform/quorral/text/PictureCompositor.h"

namespace quorral {

namespace {

/// The width of a box that grows with its text.
constexpr double ENDLESS = 100'000;

// Created at the first call, so compositors can be registered while other statics are still being
// set up.
std::map<std::string, Ptr<TextCompositor>>& compositors() {
  static std::map<std::string, Ptr<TextCompositor>> byFont;
  return byFont;
}

}  // namespace

const runtime::ClassInfo& TextField::classInfo() {
  using F = TextField;
  static const runtime::ClassInfo info =
      runtime::Describe<F>("quorral.text.TextField", DisplayObjectContainer::classInfo())
          .constructor<double, double, std::string>()
          .constructor<double, double, std::string, Ptr<TextFormat>>()
          .property("text", &F::text, &F::setText)
          .property("format", &F::format, &F::setFormat)
          .property("autoScale", &F::autoScale, &F::setAutoScale)
          .property("autoSize", &F::autoSize, &F::setAutoSize)
          .property("wordWrap", &F::wordWrap, &F::setWordWrap)
          .property("padding", &F::padding, &F::setPadding)
          .property("border", &F::border, &F::setBorder);
  return info;
}

TextField::TextField(double width, double height, std::string text, Ptr<TextFormat> format)
    : boxWidth_(width),
      boxHeight_(height),
      text_(std::move(text)),
      format_(format ? format->clone() : std::make_shared<TextFormat>()),
      meshes_(std::make_shared<Sprite>()) {
  meshes_->setTouchable(false);
  addChild(meshes_);
  format_->addEventListener(Event::CHANGE,
                            runtime::guard(this, [this] { setRequiresRecomposition(); }));
}

void TextField::setText(const std::string& text) {
  if (text_ == text) return;
  text_ = text;
  setRequiresRecomposition();
}

void TextField::setFormat(Ptr<TextFormat> format) {
  // The object stays the same, so the listener remains in place, and copyFrom() raises the change
  // that marks the field. Null changes nothing.
  if (format) format_->copyFrom(*format);
}

void TextField::setAutoScale(bool autoScale) {
  options_.autoScale = autoScale;
  setRequiresRecomposition();
}

void TextField::setAutoSize(const std::string& autoSize) {
  options_.autoSize = autoSize;
  setRequiresRecomposition();
}

void TextField::setWordWrap(bool wordWrap) {
  options_.wordWrap = wordWrap;
  setRequiresRecomposition();
}

void TextField::setPadding(double padding) {
  options_.padding = padding;
  setRequiresRecomposition();
}

void TextField::setBorder(bool border) {
  // Past this line the border is either missing and wanted or present and unwanted, so border_ is
  // never null where it is removed.
  if (border == this->border()) return;
  if (border) {
    border_ = addChild(std::make_shared<Sprite>());
    // The size doesn't matter yet; layoutBorder() sets it and counts on exactly four quads.
    for (int32_t side = 0; side < 4; ++side) border_->addChild(std::make_shared<Quad>(1, 1));
  } else {
    border_->removeFromParent(true);
    border_ = nullptr;
  }
  setRequiresRecomposition();
}

double TextField::width() const {
  return getBounds(parent()).width;
}

void TextField::setWidth(double width) {
  // The box is kept in the field's own space: a width of 200 at a scale of 2 gives 100. At scale 0
  // there is nothing to divide by, and the value is taken as it is. Horizontal auto-sizing
  // replaces it at the next composition.
  boxWidth_ = scaleX() == 0 ? width : width / std::abs(scaleX());
  setRequiresRecomposition();
}

double TextField::height() const {
  return getBounds(parent()).height;
}

void TextField::setHeight(double height) {
  boxHeight_ = scaleY() == 0 ? height : height / std::abs(scaleY());
  setRequiresRecomposition();
}

Rectangle TextField::textBounds() const {
  // Must come first, as composing is what sets lines_.
  recomposeIfNeeded();
  return meshes_->getTransformationMatrix(parent()).transform(lines_);
}

void TextField::setRequiresRecomposition() {
  stale_ = true;
  setRequiresRedraw();
}

void TextField::recomposeIfNeeded() const {
  if (!stale_ || isDisposed()) return;
  // Composing is part of looking at the text, and looking changes nothing that a caller set.
  auto& self = const_cast<TextField&>(*this);
  // Cleared before composing, so that a composeText() that asks for bounds or size doesn't end up
  // here again without end. Cleared once more afterwards, because changes made while composing set
  // the mark again.
  self.stale_ = false;
  self.composeText();
  self.stale_ = false;
  // After composing, which may have changed the box.
  if (border_) self.layoutBorder();
}

void TextField::layoutBorder() {
  // Lines one point thick inside the box: at 100 by 30 the lower one lies at y = 29 and the right
  // one at x = 99.
  const Rectangle sides[] = {{0, 0, boxWidth_, 1},
                             {0, boxHeight_ - 1, boxWidth_, 1},
                             {0, 0, 1, boxHeight_},
                             {boxWidth_ - 1, 0, 1, boxHeight_}};
  for (int32_t i = 0; i < 4; ++i) {
    auto& quad = static_cast<Quad&>(*border_->getChildAt(i));
    quad.readjustSize(sides[i].width, sides[i].height);
    quad.setX(sides[i].x);
    quad.setY(sides[i].y);
    quad.setColor(format_->color());
  }
}

void TextField::composeText() {
  const bool wide = options_.autoSize == "horizontal" || options_.autoSize == "bothDirections",
             high = options_.autoSize == "vertical" || options_.autoSize == "bothDirections";
  // Alignment is changed on a copy, so that format() keeps what the caller chose.
  const auto format = format_->clone();
  // In an endless box, centred text would land near the middle of 100,000 points and the box would
  // grow to match.
  if (wide) format->setHorizontalAlign("left");
  if (high) format->setVerticalAlign("top");
  // The compositor adds to the container, so the previous text has to go first.
  meshes_->removeChildren(0, -1, true);
  const double inset = 2 * options_.padding;
  lines_ = getCompositor(format->font())
               ->fillMeshes(*meshes_, wide ? ENDLESS : boxWidth_ - inset,
                            high ? ENDLESS : boxHeight_ - inset, text_, *format, options_);
  meshes_->setX(options_.padding);
  meshes_->setY(options_.padding);
  // Lines that end at 80 with a padding of 5 make a box 90 wide.
  if (wide) boxWidth_ = lines_.right() + inset;
  if (high) boxHeight_ = lines_.bottom() + inset;
}

Rectangle TextField::getBounds(const DisplayObject* targetSpace) const {
  recomposeIfNeeded();
  // The box counts, not the letters: text that sticks out adds nothing.
  return getTransformationMatrix(targetSpace).transform({0, 0, boxWidth_, boxHeight_});
}

Ptr<DisplayObject> TextField::hitTest(const Point& local) {
  // Passes over the container's own test, so the field answers as one object and not through its
  // children.
  return DisplayObject::hitTest(local);
}

void TextField::render(Painter& painter) {
  recomposeIfNeeded();
  DisplayObjectContainer::render(painter);
}

void TextField::registerCompositor(Ptr<TextCompositor> compositor, const std::string& fontName) {
  if (compositor) {
    compositors()[fontName] = std::move(compositor);
  } else {
    compositors().erase(fontName);
  }
}

Ptr<TextCompositor> TextField::getCompositor(const std::string& fontName) {
  // One shared instance serves each font name that has no entry.
  static const auto plain = std::make_shared<PictureCompositor>();
  const auto found = compositors().find(fontName);
  return found == compositors().end() ? plain : found->second;
}

}  // namespace quorral
