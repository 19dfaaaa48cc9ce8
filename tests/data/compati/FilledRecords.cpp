/*
 * Builds sample records for the tests by walking over the fields of each record class. Filler
 * picks a value by the type of a field and goes on into optionals, lists, maps and nested records.
 * One counter runs through the whole set, so neighbouring fields differ and each call of
 * filledRecords() gives the same data.
 */
#include "FilledRecords.h"

#include "data/compati/Constants.h"
#include "data/compati/FeatureDefs.h"
#include "data/compati/Friends.h"
#include "data/compati/GameDef.h"
#include "data/compati/GuideTalkDefs.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/PromotionDefs.h"
#include "data/compati/RankingDefs.h"
#include "data/compati/Rankings.h"
#include "data/compati/Results.h"
#include "data/compati/RuleDef.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {

namespace {

/// Puts something else than the default into every field of a record, and into the records that it
/// contains.
class Filler {
 public:
  template <class T>
  void fill(T& value) {
    // This has to stand before the numbers, because bool is an arithmetic type too.
    if constexpr (std::is_same_v<T, bool>) {
      value = true;
    } else if constexpr (std::is_arithmetic_v<T>) {
      // Gives 1 to 100, which is never 0 and fits a signed byte: a count of 99 gives 100, a count
      // of 100 gives 1.
      value = static_cast<T>(++count_ % 100 + 1);
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = "text " + std::to_string(++count_);
    } else if constexpr (std::is_same_v<T, Value>) {
      value = Value::List{"value", ++count_};
    } else {
      fillParts(value);
    }
  }

  template <class T>
  Ptr<T> record() {
    auto record = std::make_shared<T>();
    record->fields([this](auto&... fields) { (fill(fields), ...); });
    return record;
  }

 private:
  template <class T>
  void fillParts(std::optional<T>& value) {
    fill(value.emplace());
  }
  template <class T>
  void fillParts(std::vector<T>& list) {
    list.resize(2);
    // At the depth limit a list of records keeps two null elements.
    for (T& element : list) fill(element);
  }
  template <class K, class V>
  void fillParts(std::map<K, V, std::less<>>& map) {
    for (int i = 0; i < 2; ++i) fill(map[key<K>()]);
  }
  template <class V>
  void fillParts(std::map<int32_t, V>& map) {
    for (int i = 0; i < 2; ++i) fill(map[++count_]);
  }
  template <class T>
  void fillParts(Ptr<T>& value) {
    // A product may contain another one, and so on.
    if (depth_ == 3) return;
    // The outermost record has depth 0, so records are nested up to three deep and pointers below
    // stay null.
    ++depth_;
    value = record<T>();
    --depth_;
  }
  template <class K>
  K key() {
    return "key " + std::to_string(++count_);
  }

  int32_t count_ = 0;
  int32_t depth_ = 0;
};

}  // namespace

std::vector<Ptr<Record>> filledRecords() {
  Filler filler;
#define FILLED(name) filler.record<name>(),
  // A braced list is evaluated from left to right, so the records keep the order of
  // RECORD_CLASSES.
  return {RECORD_CLASSES(FILLED)};
#undef FILLED
}

}  // namespace yolkmote
