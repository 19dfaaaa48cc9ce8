#include "platform/tolvane/controls/TextItemRenderer.h"

namespace tolvane {

const runtime::ClassInfo& TextItemRenderer::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<TextItemRenderer>(
      "tolvane.controls.TextItemRenderer", ListItemRenderer::classInfo());
  return info;
}

std::string labelOf(const Value& record) {
  return record.isMap() ? record["label"].toText() : record.toText();
}

void TextItemRenderer::initialize() {
  text_ = addChild(std::make_shared<quorral::TextField>(200, 40, ""));
  text_->format()->setSize(20);
  text_->setAutoSize("horizontal");
}

void TextItemRenderer::commitData() {
  text_->setText(labelOf(data()));
}

}  // namespace tolvane
