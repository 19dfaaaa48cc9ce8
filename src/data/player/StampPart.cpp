/*
 * Keeps the player's stamp counts in the record's stampMap through the helpers shared by
 * UserDataPart. Counting, adding and consuming go through findOrMake, so even asking for a number
 * leaves a record behind, while getStamp and isAvailable only look.
 */
#include "data/player/StampPart.h"

#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"

namespace yolkmote {

void StampPart::updateStamps(const Ptr<StampInfo>& info) {
  if (info) update(data().stampMap, info->updateStamps, info->removeStampIds);
}
void StampPart::updateStamp(const Ptr<StampData>& stamp) {
  put(data().stampMap, stamp);
}
Ptr<StampData> StampPart::createAndGetStampData(int32_t id) const {
  return findOrMake(data().stampMap, id);
}
Ptr<StampData> StampPart::getStamp(int32_t id) const {
  return valueAt(data().stampMap, id);
}

void StampPart::addStamp(const ItemParam& item) {
  // A sum above STAMP_MAX is cut to it and the surplus is lost; isStampAddable tells beforehand.
  add(*createAndGetStampData(item.id), item.num, StampData::STAMP_MAX);
}
bool StampPart::isStampAddable(const ItemParam& item) const {
  // Summed in 64 bits, so that a huge item.num can't overflow.
  return int64_t{getNumStamp(item.id)} + item.num <= StampData::STAMP_MAX;
}
void StampPart::consumeStamp(int32_t id, int32_t num) {
  consume(*createAndGetStampData(id), num);
}
void StampPart::consumeStampItem(const ItemParam& item) {
  consumeStamp(item.id, item.num);
}
int32_t StampPart::getNumStamp(int32_t id) const {
  return createAndGetStampData(id)->num;
}
bool StampPart::hasStampItem(const ItemParam& item) const {
  return getNumStamp(item.id) >= item.num;
}
bool StampPart::isAvailable(int32_t id) const {
  return isOffered(getStamp(id));
}

}  // namespace yolkmote
