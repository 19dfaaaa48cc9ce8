#pragma once

#include <cstdint>
#include <vector>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// The card of a creature.
class YolkmoteDetailDialog {
 public:
  static void show(const std::vector<Ptr<YolkmoteDef>>& yolkmotes, int32_t currentIndex,
                   bool fromCollection = true);
  /// Leads to the kitchen, or says what is in the way; calls back after buying the note.
  static void tryCook(const Ptr<YolkmoteDef>& def, Later<void()> buyRecipeNoteFunc = {});
  /// `callback` runs only after a wanted slot was written.
  static void addWantedYolkmote(const Ptr<YolkmoteDef>& def, Later<void()> callback = {});
};

}  // namespace yolkmote
