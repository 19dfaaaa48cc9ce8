#pragma once

#include "platform/tolvane/controls/TextEditor.h"

namespace tolvane {

/// A field to type in. A touch opens the system's text entry. Sends Event::CHANGE after every
/// change of the text, and the events of its editor.
class TextInput : public Control {
 public:
  using EditorFactory = std::function<Ptr<TextEditor>()>;

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  TextInput();
  void setEnabled(bool enabled) override;

  std::string text() const { return editor_->text(); }
  void setText(const std::string& text) { editor_->setText(text); }
  int32_t maxChars() const { return editor_->maxChars(); }
  void setMaxChars(int32_t count) { editor_->setMaxChars(count); }
  const std::string& restrictTo() const { return editor_->restrictTo(); }
  void setRestrictTo(const std::string& characters) { editor_->setRestrictTo(characters); }
  bool displayAsPassword() const { return editor_->displayAsPassword(); }
  void setDisplayAsPassword(bool password) { editor_->setDisplayAsPassword(password); }

  const Ptr<TextEditor>& editor() const { return editor_; }
  /// Takes another editor, which keeps the text and the rules of the present one.
  void setTextEditorFactory(const EditorFactory& factory);
  bool hasFocus() const { return editor_->hasFocus(); }
  void setFocus() { editor_->setFocus(); }
  void clearFocus() { editor_->clearFocus(); }

  const Ptr<DisplayObject>& backgroundSkin() const { return backgroundSkin_; }
  void setBackgroundSkin(Ptr<DisplayObject> skin);
  /// Stands before the text.
  const Ptr<DisplayObject>& defaultIcon() const { return icon_; }
  void setDefaultIcon(Ptr<DisplayObject> icon);
  double gap() const { return gap_; }
  void setGap(double gap) { change(gap_, gap); }
  double padding() const { return padding_; }
  void setPadding(double padding) { change(padding_, padding); }

 protected:
  void refresh() override;
  const runtime::ClassInfo* styleKind() const override { return &TextInput::classInfo(); }

 private:
  void useEditor(Ptr<TextEditor> editor);

  Ptr<TextEditor> editor_;
  Ptr<DisplayObject> backgroundSkin_, icon_;
  double gap_ = 0, padding_ = 4;
};

}  // namespace tolvane
