/*
 * Keeps the counts of useful items in the record's usefulMap and picks out those that shorten the
 * cooking. Every lookup by id goes through findOrMake, so a query can add a record. The list of
 * hurry items starts from the master data and is then narrowed to what the player holds.
 */
#include "data/player/UsefulPart.h"

#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"

namespace yolkmote {

void UsefulPart::updateUsefuls(const Ptr<UsefulInfo>& info) {
  if (info) update(data().usefulMap, info->updateUsefuls, info->removeUsefulIds);
}
void UsefulPart::updateUseful(const Ptr<UsefulData>& useful) {
  put(data().usefulMap, useful);
}
Ptr<UsefulData> UsefulPart::createAndGetUsefulData(int32_t id) const {
  return findOrMake(data().usefulMap, id);
}

void UsefulPart::addUseful(const ItemParam& item) {
  add(*getUseful(item.id), item.num, UsefulData::USEFUL_MAX);
}
bool UsefulPart::isUsefulAddable(const ItemParam& item) const {
  return int64_t{getNumUseful(item.id)} + item.num <= UsefulData::USEFUL_MAX;
}
void UsefulPart::consumeUseful(int32_t id, int32_t num) {
  consume(*getUseful(id), num);
}
void UsefulPart::consumeUsefulItem(const ItemParam& item) {
  consumeUseful(item.id, item.num);
}
int32_t UsefulPart::getNumUseful(int32_t id) const {
  return getUseful(id)->num;
}
bool UsefulPart::hasUsefulItem(const ItemParam& item) const {
  return getNumUseful(item.id) >= item.num;
}
bool UsefulPart::isAvailable(int32_t id) const {
  // Needs no null check, because getUseful makes a missing record; the answer is then that new
  // record's default.
  return getUseful(id)->available;
}

std::vector<int32_t> UsefulPart::getHurryUsefulIds() const {
  std::vector<int32_t> ids = getAllHurryUsefulIds();
  // hasUseful makes a record for each id that has none, so this const call can grow usefulMap.
  std::erase_if(ids, [this](int32_t id) { return !hasUseful(id); });
  return ids;
}

std::vector<int32_t> UsefulPart::getAllHurryUsefulIds() const {
  std::vector<int32_t> ids;
  for (const auto& [id, def] : GameSetting::def().usefulMap) {
    if (def && def->existsAbilityKind(AbilityParam::KIND_HURRY)) ids.push_back(id);
  }
  return ids;
}

}  // namespace yolkmote
