#include "platform/tolvane/controls/TextEditor.h"

#include "platform/quorral/core/Display.h"
#include "platform/quorral/events/Touch.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Window.h"

namespace tolvane {

using quorral::Display;
using quorral::WindowEvent;

namespace {

constexpr double BLINK_SECONDS = 0.5;

runtime::Weak<DisplayObject>& focus() {
  static runtime::Weak<DisplayObject> editor;
  return editor;
}

bool isSecondHalf(char16_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

}  // namespace

const runtime::ClassInfo& TextEditor::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<TextEditor>("tolvane.controls.TextEditor", Control::classInfo());
  return info;
}

TextEditor::TextEditor()
    : field_(std::make_shared<quorral::TextField>()),
      ruler_(std::make_shared<quorral::TextField>()),
      cursorMark_(std::make_shared<quorral::Quad>(2, 20, 0)) {
  format()->setSize(20);
  field_->setTouchable(false);
  field_->setWordWrap(false);
  ruler_->setAutoSize("horizontal");
  cursorMark_->setVisible(false);
  addChild(field_);
  addChild(cursorMark_);
  format()->addEventListener(Event::CHANGE, runtime::guard(this, [this] { invalidate(); }));
  addEventListener(Event::REMOVED_FROM_STAGE, [this] { clearFocus(); });
  addEventListener(Event::ENTER_FRAME, [this](Event& event) {
    if (!hasFocus()) return;
    blink_ = std::fmod(blink_ + event.data.asNumber(), 2 * BLINK_SECONDS);
    cursorMark_->setVisible(!isMultiline_ && blink_ < BLINK_SECONDS);
  });
}

void TextEditor::dispose() {
  if (isDisposed()) return;
  clearFocus();
  ruler_->dispose();
  Control::dispose();
}

std::string TextEditor::text() const {
  return runtime::toUtf8(withComposed());
}

std::u16string TextEditor::withComposed() const {
  std::u16string text = text_;
  return text.insert(cursor_, composing_);
}

void TextEditor::setText(const std::string& text) {
  if (text == this->text()) return;
  text_ = runtime::toUtf16(text);
  composing_.clear();
  cursor_ = text_.size();
  invalidate();
  dispatchEventWith(Event::CHANGE);
}

void TextEditor::setIsMultiline(bool multiline) {
  isMultiline_ = multiline;
  field_->setWordWrap(multiline);
  invalidate();
}

// Focus

TextEditor* TextEditor::focused() {
  return static_cast<TextEditor*>(focus().lock().get());
}

void TextEditor::setFocus() {
  if (hasFocus() || !stage() || !enabled()) return;
  if (TextEditor* other = focused()) other->clearFocus();
  focus() = weak_from_this();
  blink_ = 0;
  listen();
  const Rectangle area = entryArea();
  Display::current().window().startTextInput(area.x, area.y, area.width, area.height);
  invalidate();
  dispatchEventWith(FOCUS_IN);
  dispatchEventWith(SOFT_KEYBOARD_ACTIVATE);
}

void TextEditor::clearFocus() {
  if (!hasFocus()) return;
  if (!composing_.empty()) onText({.text = runtime::toUtf8(composing_)});
  focus().reset();
  auto& display = Display::current();
  display.window().stopTextInput();
  for (const auto& [type, listener] : std::exchange(windowListeners_, {}))
    display.windowEvents().removeEventListener(type, listener);
  display.stage().removeEventListener(quorral::TouchEvent::TOUCH, stageListener_);
  cursorMark_->setVisible(false);
  invalidate();
  dispatchEventWith(SOFT_KEYBOARD_DEACTIVATE);
  dispatchEventWith(FOCUS_OUT);
}

void TextEditor::listen() {
  auto& display = Display::current();
  const auto on = [&](const char* type, void (TextEditor::*handle)(const runtime::InputEvent&)) {
    windowListeners_.emplace_back(type,
                                  display.windowEvents().addEventListener(
                                      type, runtime::guard(this, [this, handle](Event& event) {
                                        (this->*handle)(dynamic_cast<WindowEvent&>(event).input);
                                      })));
  };
  on(WindowEvent::TEXT, &TextEditor::onText);
  on(WindowEvent::TEXT_EDIT, &TextEditor::onComposition);
  on(WindowEvent::KEY_DOWN, &TextEditor::onKey);
  on(WindowEvent::DEACTIVATED, &TextEditor::onDeactivated);
  // A touch elsewhere closes the keyboard.
  stageListener_ = display.stage().addEventListener(
      quorral::TouchEvent::TOUCH, runtime::guard(this, [this](Event& event) {
        const auto& touches = dynamic_cast<quorral::TouchEvent&>(event);
        const auto* around = parent() ? static_cast<DisplayObject*>(parent()) : this;
        const auto* touch = touches.getTouch(*stage(), quorral::TouchPhase::BEGAN);
        if (touch && !touch->isTouching(*around)) clearFocus();
      }));
}

Rectangle TextEditor::entryArea() const {
  const auto& display = Display::current();
  const Rectangle area = getBounds(nullptr), &view = display.viewPort();
  const double density = display.pixelsPerPoint();
  return {view.x + area.x * density, view.y + area.y * density, area.width * density,
          area.height * density};
}

// Typing

void TextEditor::onText(const runtime::InputEvent& input) {
  // In a password nobody would see which letters of a word are missing.
  const bool fits = std::ranges::all_of(
      narrowed(input.text), [this](char16_t unit) { return unit < 0x80 || allows(unit); });
  insert(fits ? input.text : "");
}

void TextEditor::onComposition(const runtime::InputEvent& input) {
  std::u16string units = narrowed(input.text);
  if (units == composing_) return;
  composing_ = std::move(units);
  invalidate();
  dispatchEventWith(Event::CHANGE);
}

void TextEditor::onKey(const runtime::InputEvent& input) {
  namespace keys = runtime::keys;
  // While a word is composed, the keys belong to the system.
  if (!composing_.empty()) return;
  switch (input.key) {
    case keys::BACKSPACE:
      return erase(before(cursor_), cursor_);
    case keys::DELETE:
      return erase(cursor_, after(cursor_));
    case keys::LEFT:
      return moveCursor(before(cursor_));
    case keys::RIGHT:
      return moveCursor(after(cursor_));
    case keys::HOME:
      return moveCursor(0);
    case keys::END:
      return moveCursor(text_.size());
    case keys::BACK:
      return clearFocus();
    case keys::ENTER:
      if (isMultiline_) return insert("\n");
      dispatchEventWith(ENTER);
      return clearFocus();
    case 'V':
      if (input.ctrl) insert(runtime::device::clipboardText());
      return;
    case 'C':
      if (input.ctrl && !displayAsPassword_) runtime::device::setClipboardText(text());
      return;
  }
}

/// An input method forgets what it was composing when the player turns to something else.
void TextEditor::onDeactivated(const runtime::InputEvent&) {
  if (!composing_.empty()) clearFocus();
}

bool TextEditor::allows(char16_t character) const {
  if (character < ' ') return isMultiline_ && character == '\n';
  const std::u16string set = runtime::toUtf16(restrict_);
  if (set.empty()) return true;
  const bool excludes = set.front() == '^';
  for (size_t i = excludes ? 1 : 0; i < set.size(); ++i) {
    const bool isRange = i + 2 < set.size() && set[i + 1] == '-';
    if (character >= set[i] && character <= set[isRange ? i + 2 : i]) return !excludes;
    if (isRange) i += 2;
  }
  return excludes;
}

/// In plain letters where an input method wrote wide ones that may not be typed.
std::u16string TextEditor::narrowed(const std::string& typed) const {
  constexpr char16_t FIRST = u'！', LAST = u'～', TO_PLAIN = FIRST - '!';
  std::u16string units = runtime::toUtf16(typed);
  for (char16_t& unit : units) {
    const bool isWide = unit >= FIRST && unit <= LAST;
    if (isWide && !allows(unit) && allows(unit - TO_PLAIN)) unit -= TO_PLAIN;
  }
  return units;
}

/// In place of what was being composed.
void TextEditor::insert(const std::string& typed) {
  const std::string replaced = text();
  composing_.clear();
  const std::u16string units = narrowed(typed);
  std::u16string fitting;
  for (size_t i = 0; i < units.size();) {
    const size_t length = i + 1 < units.size() && isSecondHalf(units[i + 1]) ? 2 : 1;
    const bool fits =
        maxChars_ <= 0 || text_.size() + fitting.size() + length <= static_cast<size_t>(maxChars_);
    if (fits && allows(units[i])) fitting += units.substr(i, length);
    i += length;
  }
  invalidate();
  text_.insert(cursor_, fitting);
  cursor_ += fitting.size();
  if (text() != replaced) dispatchEventWith(Event::CHANGE);
}

void TextEditor::erase(size_t from, size_t to) {
  if (from == to) return;
  text_.erase(from, to - from);
  moveCursor(from);
  dispatchEventWith(Event::CHANGE);
}

size_t TextEditor::before(size_t place) const {
  if (place == 0) return 0;
  return place > 1 && isSecondHalf(text_[place - 1]) ? place - 2 : place - 1;
}

size_t TextEditor::after(size_t place) const {
  if (place >= text_.size()) return text_.size();
  return place + 1 < text_.size() && isSecondHalf(text_[place + 1]) ? place + 2 : place + 1;
}

void TextEditor::moveCursor(size_t place) {
  cursor_ = place;
  blink_ = 0;
  invalidate();
}

// Look

std::u16string TextEditor::shown(std::u16string text) const {
  return displayAsPassword_ ? std::u16string(text.size(), u'*') : text;
}

double TextEditor::widthOf(const std::u16string& text) {
  // A blank at the end has no ink, so something that has is measured with it.
  const auto width = [&](const std::u16string& measured) {
    ruler_->setFormat(format());
    ruler_->setText(runtime::toUtf8(measured));
    return ruler_->width();
  };
  return text.empty() ? 0 : width(text + u"|") - width(u"|");
}

void TextEditor::refresh() {
  constexpr double USUAL_WIDTH = 160;
  resize({USUAL_WIDTH, format()->size() * 1.5});
  std::u16string text = withComposed();
  // A cursor between wrapped lines is written with the text.
  if (isMultiline_ && hasFocus()) text.insert(cursor_ + composing_.size(), u"|");
  field_->setText(runtime::toUtf8(shown(text)));
  field_->setHeight(size().height);
  field_->setWidth(isMultiline_ ? size().width : std::max(size().width, widthOf(shown(text)) + 4));
  field_->setX(0);
  if (!isMultiline_) placeCursor();
}

void TextEditor::placeCursor() {
  const std::u16string text = withComposed();
  const double all = widthOf(shown(text)),
               done = widthOf(shown(text.substr(0, cursor_ + composing_.size())));
  const std::string& align = format()->horizontalAlign();
  const double share = align == "center" ? 0.5 : align == "right" ? 1 : 0;
  const double at = std::max(size().width - all, 0.0) * share + done;
  // Of a text that is too long the part with the cursor shows.
  const double hidden = std::max(at + 4 - size().width, 0.0);
  field_->setX(-hidden);
  setMask(all > size().width ? std::make_shared<quorral::Quad>(size().width, size().height)
                             : nullptr);
  cursorMark_->setColor(format()->color());
  cursorMark_->readjustSize(2, format()->size() * 1.2);
  cursorMark_->setX(at - hidden);
  cursorMark_->setY((size().height - format()->size() * 1.2) / 2);
}

}  // namespace tolvane
