/*
 * Moves the pivot of a text field through alignPivot() when its autoSize is not "none"; other
 * objects and fixed fields stay untouched.
 */
#include "quorralbuilder/engine/localization/DefaultLocalizationHandler.h"

#include "platform/quorral/text/TextField.h"

namespace quorralbuilder {

void DefaultLocalizationHandler::localize(quorral::DisplayObject& object, const std::string&,
                                          const std::string&) {
  const auto* field = dynamic_cast<quorral::TextField*>(&object);
  if (field && field->autoSize() != "none") object.alignPivot();
}

}  // namespace quorralbuilder
