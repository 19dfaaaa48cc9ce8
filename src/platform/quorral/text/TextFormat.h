/*
 * Keeps the look of a text as plain values and tells listeners when one of them really changes.
 * The setters share one private template, change(), which compares, stores and then dispatches, so
 * a setter that is given the present value stays silent. Getters read the fields directly. The
 * constructor with a font writes its fields without an event, and what it is not given keeps the
 * default set beside the field.
 */
#pragma once

#include "platform/quorral/events/EventDispatcher.h"

namespace quorral {

/// How a text looks. Sends Event::CHANGE when a setter changes something.
class TextFormat : public EventDispatcher {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  TextFormat() = default;
  TextFormat(std::string font, double size, uint32_t color = 0)
      : font_(std::move(font)), size_(size), color_(color) {}
  runtime::Ptr<TextFormat> clone() const;
  void copyFrom(const TextFormat& other);

  const std::string& font() const { return font_; }
  void setFont(const std::string& font) { change(font_, font); }
  double size() const { return size_; }
  void setSize(double size) { change(size_, size); }
  uint32_t color() const { return color_; }
  void setColor(uint32_t color) { change(color_, color); }
  bool bold() const { return bold_; }
  void setBold(bool bold) { change(bold_, bold); }
  bool italic() const { return italic_; }
  void setItalic(bool italic) { change(italic_, italic); }
  bool underline() const { return underline_; }
  void setUnderline(bool underline) { change(underline_, underline); }
  const std::string& horizontalAlign() const { return horizontalAlign_; }
  void setHorizontalAlign(const std::string& align) { change(horizontalAlign_, align); }
  const std::string& verticalAlign() const { return verticalAlign_; }
  void setVerticalAlign(const std::string& align) { change(verticalAlign_, align); }
  bool kerning() const { return kerning_; }
  void setKerning(bool kerning) { change(kerning_, kerning); }
  double leading() const { return leading_; }
  void setLeading(double leading) { change(leading_, leading); }
  double letterSpacing() const { return letterSpacing_; }
  void setLetterSpacing(double spacing) { change(letterSpacing_, spacing); }

 private:
  // Order matters here: the field is stored before the event goes out, so a listener that reads
  // the format sees the new value. Setting size 12 on a fresh format returns at the comparison,
  // while 14 is stored and sends one event.
  template <class T>
  void change(T& field, const T& value) {
    // A NaN is unequal to itself, so setting it sends the event each time.
    if (field == value) return;
    field = value;
    dispatchEventWith(Event::CHANGE);
  }

  std::string font_ = "Verdana";
  double size_ = 12;
  uint32_t color_ = 0;
  bool bold_ = false, italic_ = false, underline_ = false, kerning_ = true;
  std::string horizontalAlign_ = "center", verticalAlign_ = "center";
  double leading_ = 0, letterSpacing_ = 0;
};

}  // namespace quorral
