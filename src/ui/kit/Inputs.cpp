#include "ui/kit/Inputs.h"

namespace yolkmote {

Ptr<tolvane::TextInput> setupInput(const Parts& parts, std::string_view path, int32_t maxChars) {
  const auto input = parts.part<tolvane::TextInput>(path);
  input->setMaxChars(maxChars);
  // The skin comes with the style, at the first validation.
  input->validate();
  input->setBackgroundSkin(nullptr);
  input->editor()->format()->setVerticalAlign("center");
  return input;
}

}  // namespace yolkmote
