#pragma once

#include "quorralbuilder/engine/localization/DefaultLocalizationHandler.h"

namespace yolkmote {

class LocalizationHandler : public quorralbuilder::DefaultLocalizationHandler {
 public:
  /// Chinese texts take the face of the system.
  void localize(quorral::DisplayObject& object, const std::string& text,
                const std::string& locale) override;
};

}  // namespace yolkmote
