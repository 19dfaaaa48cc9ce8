/*
 * Steps through touch events and decodes their codes by testing mask bits.
 */
#include "data/compati/ProgressData.h"

#include "data/compati/ItemParam.h"
#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {

// Relies on ascending touchNum and compares numbers, not pointers, so `current` needn't be in the
// list. With 10, 30, 30, 50 the event after a 30 is 50; the second 30 is passed over.
Ptr<TouchEventParam> TouchInfo::next(const Ptr<TouchEventParam>& current) const {
  for (const Ptr<TouchEventParam>& event : orEmpty(params)) {
    if (event && (!current || event->touchNum > current->touchNum)) return event;
  }
  return nullptr;
}

bool TouchEventParam::isPlayVoice() const {
  return (event & TouchEventDef::TAGMASK_VOICE) != 0;
}

bool TouchEventParam::isDropItem() const {
  // Either item bit is enough; isDropItem0 tells which one.
  return (event & (TouchEventDef::TAGMASK_ITEM0 | TouchEventDef::TAGMASK_ITEM1)) != 0;
}

bool TouchEventParam::isDropItem0() const {
  return (event & TouchEventDef::TAGMASK_ITEM0) != 0;
}

bool TouchEventParam::isHeaven() const {
  return (event & TouchEventDef::TAGMASK_HEAVEN) != 0;
}

bool TouchEventParam::isPlayRamdomVoice() const {
  return voice == TouchEventDef::VOICE_RANDOM;
}

std::string TouchEventParam::toString() const {
  using runtime::toText;
  // The order of the fields is part of the reported format. The byte is widened to be passed as an
  // int32_t like the others.
  return toText(touchNum) + "," + toText(event) + "," + toText(voice) + "," +
         toText(int32_t{paramByte});
}

}  // namespace yolkmote
