#pragma once

#include "platform/quorral/display/Quad.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/quorral/text/TextField.h"
#include "platform/tolvane/core/Control.h"

namespace tolvane {

/// The text of an input, and its cursor while the system's text entry is open for it.
class TextEditor : public Control {
 public:
  static constexpr const char* FOCUS_IN = "focusIn";
  static constexpr const char* FOCUS_OUT = "focusOut";
  static constexpr const char* SOFT_KEYBOARD_ACTIVATE = "softKeyboardActivate";
  static constexpr const char* SOFT_KEYBOARD_DEACTIVATE = "softKeyboardDeactivate";
  static constexpr const char* ENTER = "enter";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  TextEditor();
  void dispose() override;

  /// With what the input method is still composing.
  std::string text() const;
  void setText(const std::string& text);
  const Ptr<quorral::TextFormat>& format() const { return field_->format(); }

  /// UTF-16 units that may be typed; 0 is without end.
  int32_t maxChars() const { return maxChars_; }
  void setMaxChars(int32_t count) { maxChars_ = count; }
  /// The characters that may be typed, such as "0-9a-f"; after "^" those that may not. Empty allows
  /// all.
  const std::string& restrictTo() const { return restrict_; }
  void setRestrictTo(const std::string& characters) { restrict_ = characters; }
  bool displayAsPassword() const { return displayAsPassword_; }
  void setDisplayAsPassword(bool password) { change(displayAsPassword_, password); }
  bool isMultiline() const { return isMultiline_; }
  void setIsMultiline(bool multiline);

  /// The editor that the system's text entry is open for, or null. The hardware keys are its own
  /// then.
  static TextEditor* focused();
  bool hasFocus() const { return focused() == this; }
  void setFocus();
  void clearFocus();

 protected:
  void refresh() override;
  /// Where the system shows what belongs to the entry, in pixels of the window.
  virtual Rectangle entryArea() const;

 private:
  void listen();
  void onText(const runtime::InputEvent& input);
  void onComposition(const runtime::InputEvent& input);
  void onKey(const runtime::InputEvent& input);
  void onDeactivated(const runtime::InputEvent&);
  std::u16string withComposed() const;
  bool allows(char16_t character) const;
  std::u16string narrowed(const std::string& typed) const;
  void insert(const std::string& typed);
  void erase(size_t from, size_t to);
  /// The place one character before or after another; the halves of a pair stay together.
  size_t before(size_t place) const;
  size_t after(size_t place) const;
  void moveCursor(size_t place);
  std::u16string shown(std::u16string text) const;
  double widthOf(const std::u16string& text);
  void placeCursor();

  std::u16string text_, composing_;  ///< the second is not decided on yet
  size_t cursor_ = 0;
  int32_t maxChars_ = 0;
  std::string restrict_;
  bool displayAsPassword_ = false, isMultiline_ = false;
  Ptr<quorral::TextField> field_, ruler_;
  Ptr<quorral::Quad> cursorMark_;
  double blink_ = 0;
  std::vector<std::pair<std::string, quorral::Listener>> windowListeners_;
  quorral::Listener stageListener_;
};

}  // namespace tolvane
