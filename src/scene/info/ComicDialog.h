#pragma once

#include <cstdint>

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// The story and the rules of a ranking event, as a comic.
class ComicDialog {
 public:
  static void show(int32_t rankingId, const Ptr<ComicDef>& storyDef, const Ptr<ComicDef>& howtoDef,
                   Later<void()> callback);
};

}  // namespace yolkmote
