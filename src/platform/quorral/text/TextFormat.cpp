/*
 * Holds the look of a text and copies it between formats. copyFrom() announces the new values with
 * Event::CHANGE, which is how a text field learns that it must lay out its text again.
 */
#include "platform/quorral/text/TextFormat.h"

namespace quorral {

const runtime::ClassInfo& TextFormat::classInfo() {
  using F = TextFormat;
  // Built once, at the first call; scripts or other callers of the description reach the fields
  // through the same setters as C++ code.
  static const runtime::ClassInfo info =
      runtime::Describe<F>("quorral.text.TextFormat", runtime::Object().classOf())
          .constructor<std::string, double>()
          .constructor<std::string, double, uint32_t>()
          .property("font", &F::font, &F::setFont)
          .property("size", &F::size, &F::setSize)
          .property("color", &F::color, &F::setColor)
          .property("bold", &F::bold, &F::setBold)
          .property("italic", &F::italic, &F::setItalic)
          .property("underline", &F::underline, &F::setUnderline)
          .property("horizontalAlign", &F::horizontalAlign, &F::setHorizontalAlign)
          .property("verticalAlign", &F::verticalAlign, &F::setVerticalAlign)
          .property("kerning", &F::kerning, &F::setKerning)
          .property("leading", &F::leading, &F::setLeading)
          .property("letterSpacing", &F::letterSpacing, &F::setLetterSpacing);
  return info;
}

runtime::Ptr<TextFormat> TextFormat::clone() const {
  // The copy starts with no listeners, so the event from copyFrom() reaches nobody, and listeners
  // of this format stay with this format.
  auto copy = std::make_shared<TextFormat>();
  copy->copyFrom(*this);
  return copy;
}

void TextFormat::copyFrom(const TextFormat& other) {
  font_ = other.font_;
  size_ = other.size_;
  color_ = other.color_;
  bold_ = other.bold_;
  italic_ = other.italic_;
  underline_ = other.underline_;
  horizontalAlign_ = other.horizontalAlign_;
  verticalAlign_ = other.verticalAlign_;
  kerning_ = other.kerning_;
  leading_ = other.leading_;
  letterSpacing_ = other.letterSpacing_;
  // Sent once and last, so that listeners find all the values in place, and sent even if nothing
  // differs. A new field must be copied above this line, or clone() loses it too.
  dispatchEventWith(Event::CHANGE);
}

}  // namespace quorral
