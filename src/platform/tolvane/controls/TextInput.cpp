#include "platform/tolvane/controls/TextInput.h"

#include "platform/quorral/events/Touch.h"
#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

const runtime::ClassInfo& TextInput::classInfo() {
  using I = TextInput;
  static const runtime::ClassInfo info =
      runtime::Describe<I>("tolvane.controls.TextInput", Control::classInfo())
          .property("text", &I::text, &I::setText)
          .property("maxChars", &I::maxChars, &I::setMaxChars)
          .property("restrict", &I::restrictTo, &I::setRestrictTo)
          .property("displayAsPassword", &I::displayAsPassword, &I::setDisplayAsPassword)
          .property("backgroundSkin", &I::backgroundSkin, &I::setBackgroundSkin)
          .property("defaultIcon", &I::defaultIcon, &I::setDefaultIcon)
          .property("gap", &I::gap, &I::setGap)
          .property("padding", &I::padding, &I::setPadding);
  return info;
}

TextInput::TextInput() {
  useEditor(std::make_shared<TextEditor>());
  addEventListener(quorral::TouchEvent::TOUCH, [this](Event& event) {
    const auto* touch =
        dynamic_cast<quorral::TouchEvent&>(event).getTouch(*this, quorral::TouchPhase::ENDED);
    if (touch && !touch->isTaken()) setFocus();
  });
}

void TextInput::useEditor(Ptr<TextEditor> editor) {
  editor_ = addChild(std::move(editor));
  editor_->setEnabled(enabled());
  for (const char* type : {Event::CHANGE, TextEditor::FOCUS_IN, TextEditor::FOCUS_OUT,
                           TextEditor::SOFT_KEYBOARD_ACTIVATE, TextEditor::SOFT_KEYBOARD_DEACTIVATE,
                           TextEditor::ENTER}) {
    editor_->addEventListener(type, [this, type] { dispatchEventWith(type); });
  }
}

void TextInput::setTextEditorFactory(const EditorFactory& factory) {
  const Ptr<TextEditor> old = editor_;
  const auto editor = factory();
  editor->setText(old->text());
  editor->setMaxChars(old->maxChars());
  editor->setRestrictTo(old->restrictTo());
  editor->setDisplayAsPassword(old->displayAsPassword());
  editor->setIsMultiline(old->isMultiline());
  editor->format()->copyFrom(*old->format());
  useEditor(editor);
  old->dispose();
  invalidate();
}

void TextInput::setEnabled(bool enabled) {
  Control::setEnabled(enabled);
  if (!enabled) clearFocus();
  editor_->setEnabled(enabled);
}

void TextInput::setBackgroundSkin(Ptr<DisplayObject> skin) {
  if (backgroundSkin_) backgroundSkin_->removeFromParent();
  backgroundSkin_ = std::move(skin);
  if (backgroundSkin_) addChildAt(backgroundSkin_, 0);
  invalidate();
}

void TextInput::setDefaultIcon(Ptr<DisplayObject> icon) {
  if (icon_) icon_->removeFromParent();
  icon_ = std::move(icon);
  if (icon_) addChild(icon_);
  invalidate();
}

void TextInput::refresh() {
  const double before = padding_ + (icon_ ? icon_->width() + gap_ : 0);
  editor_->validate();
  resize({editor_->size().width + before + padding_, editor_->size().height + 2 * padding_});
  if (backgroundSkin_) fit(*backgroundSkin_, size().width, size().height);
  if (icon_) {
    icon_->setX(padding_);
    icon_->setY((size().height - icon_->height()) / 2);
  }
  editor_->setX(before);
  editor_->setY(padding_);
  fit(*editor_, size().width - before - padding_, size().height - 2 * padding_);
}

}  // namespace tolvane
