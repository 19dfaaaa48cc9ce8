/*
 * Switches text fields to the font "_sans" when the locale is "cn_ZH", then leaves the text itself
 * to the default handler.
 */
#include "engine/LocalizationHandler.h"

#include "platform/quorral/text/TextField.h"

namespace yolkmote {

void LocalizationHandler::localize(quorral::DisplayObject& object, const std::string& text,
                                   const std::string& locale) {
  const auto* field = dynamic_cast<quorral::TextField*>(&object);
  if (field && locale == "cn_ZH") field->format()->setFont("_sans");
  DefaultLocalizationHandler::localize(object, text, locale);
}

}  // namespace yolkmote
