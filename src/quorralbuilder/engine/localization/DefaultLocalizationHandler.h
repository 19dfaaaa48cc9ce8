#pragma once

#include <string>

#include "platform/quorral/display/DisplayObject.h"

namespace quorralbuilder {

/// Adjusts an object after its localized text was put into it.
class DefaultLocalizationHandler {
 public:
  virtual ~DefaultLocalizationHandler() = default;
  /// The place of a text field that sizes itself marks the middle of the new text.
  virtual void localize(quorral::DisplayObject& object, const std::string& text,
                        const std::string& locale);
};

}  // namespace quorralbuilder
