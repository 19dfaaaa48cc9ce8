/*
 * Holds the current master data and answers lookups in it. File bytes become a GameDef in
 * decode(), and install() or replace() makes that current. While install() forgets all earlier
 * data, replace() first saves the records that the new data lacks, so that lookups by id still
 * find them. Before anything is loaded an empty GameDef stands in, so texts read as missing and
 * lookups as null.
 */
#include "data/GameSetting.h"

#include "data/DataHooks.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/ItemParam.h"
#include "platform/runtime/Crypto.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {
/// Texts and flags can be asked for before anything is loaded.
Ptr<GameDef>& current() {
  static Ptr<GameDef> def = std::make_shared<GameDef>();
  return def;
}

// Gathers over several calls of replace(), until install() empties it.
GameDef& formerDef() {
  static GameDef def;
  return def;
}

// Takes the maps of records. With last {2, 3} and next {3}, record 2 is added to former, over any
// older record of that id. An id that comes back later stays in former too, which does no harm, as
// find() looks into the current data first.
template <class T>
void keepGone(IdMap<Ptr<T>>& former, const IdMap<Ptr<T>>& last, const IdMap<Ptr<T>>& next) {
  for (const auto& [id, record] : last) {
    if (!next.contains(id)) former[id] = record;
  }
}
// Catches the fields that aren't maps of records, since the overload above is more specialized and
// wins for those. Nothing of these fields is kept.
template <class T>
void keepGone(T&, const T&, const T&) {}

std::optional<std::string> findText(const TextMap<std::string>& texts, const std::string& key) {
  const auto text = texts.find(key);
  return text == texts.end() ? std::nullopt : std::optional(text->second);
}

// Refers into the current data, so don't hold the result across install() or replace().
const DictDef& dict() {
  static const DictDef none;
  return current()->dict ? *current()->dict : none;
}
const InitDictDef& initDict() {
  static const InitDictDef none;
  return current()->initDict ? *current()->initDict : none;
}
}  // namespace

// The reference can dangle after the next install() or replace(); to keep a record longer, hold
// its Ptr.
const GameDef& GameSetting::def() {
  return *current();
}
const GameDef& GameSetting::former() {
  return formerDef();
}
// Written into the current record itself, so newly installed data brings its own version again.
void GameSetting::setVersion(int32_t version) {
  current()->version = version;
}

// ---- records and bytes ---------------------------------------------------------------------

Bytes GameSetting::checkAndUncompress(const Bytes& bytes) {
  constexpr size_t LARGEST = 256 << 20;
  // The header of the best compression; every other start is plain.
  const bool compressed = bytes.size() > 1 && bytes[0] == 0x78 && bytes[1] == 0xDA;
  // Input of 0 or 1 bytes counts as plain, as it can't hold both header bytes.
  if (!compressed) return bytes;
  Bytes plain = runtime::inflate(bytes, LARGEST);
  Logger::debug("GameSetting was uncompressed.");
  return plain;
}

Ptr<GameDef> GameSetting::decode(const Bytes& bytes) {
  const Bytes plain = checkAndUncompress(bytes);
  RecordReader reader(plain);
  // A record that this client doesn't know would leave everything behind it misread.
  reader.refuseUnknownTags();
  return CompatibleDataIO::read(reader).as<GameDef>();
}

void GameSetting::install(Ptr<GameDef> def) {
  // From here on an id that the new data lacks gives null, unlike after replace().
  formerDef() = {};
  // The record must not be null, because def() dereferences it unchecked.
  current() = std::move(def);
  dataHooks().masterDataInstalled();
}

void GameSetting::replace(Ptr<GameDef> def) {
  // The nested calls open the fields of all three records as packs, and the fold calls keepGone()
  // once per field. This relies on fields() listing them in the same order for each record.
  formerDef().fields([&](auto&... former) {
    current()->fields([&](const auto&... last) {
      def->fields([&](const auto&... next) { (keepGone(former, last, next), ...); });
    });
  });
  // Has to come after the comparison above, which still reads the old data, and before the hook,
  // so that its receiver sees the new.
  current() = std::move(def);
  dataHooks().masterDataInstalled();
}

// ---- texts ---------------------------------------------------------------------------------

std::string GameSetting::getUIText(const std::string& key) {
  const auto text = findText(dict().uitext, key);
  return text ? *text : getInitUIText(key);
}
std::string GameSetting::getInitUIText(const std::string& key) {
  return findText(initDict().uitext, key).value_or("?" + key);
}
TextMap<std::string> GameSetting::getLayoutTexts() {
  auto texts = initDict().uitext;
  // insert() leaves existing keys alone, so the text from initDict wins here, whereas getUIText()
  // asks dict first.
  texts.insert(dict().uitext.begin(), dict().uitext.end());
  return texts;
}
std::string GameSetting::getOtherText(const std::string& key) {
  const auto text = findText(dict().others, key);
  return text ? *text : getInitOtherText(key);
}
std::string GameSetting::getInitOtherText(const std::string& key) {
  const auto text = initDict().others.find(key);
  return text == initDict().others.end() ? "?" + key : text->second.toText();
}
int32_t GameSetting::getInitOtherInt(const std::string& key, int32_t otherwise) {
  const auto number = initDict().others.find(key);
  // A value that exists but isn't an integer gives the fallback too.
  return number != initDict().others.end() && number->second.isInt() ? number->second.asInt()
                                                                     : otherwise;
}
std::string GameSetting::getGuideText(const std::string& key) {
  return findText(dict().guide, key).value_or("?" + key);
}
std::string GameSetting::getTextPlain(const std::string& key) {
  return findText(dict().textplain, key).value_or(key);
}
std::optional<std::string> GameSetting::getOtherTextWithOutKey(const std::string& key) {
  return findText(dict().others, key);
}
std::optional<std::string> GameSetting::getGuideTextWithOutKey(const std::string& key) {
  return findText(dict().guide, key);
}

std::string GameSetting::getUITextArray(const std::string& key, int32_t index) {
  const auto text = findText(dict().uitext, key);
  if (!text || index < 0) return "?" + key;
  const size_t escaped = text->find("\\,");
  std::string element;
  // For "a\,b,c", index 0 gives "a,b" and index 1 gives "c". The index is counted down at each
  // separating comma, and the element is returned at the one where it was 0.
  for (size_t i = 0; i < text->size(); ++i) {
    if (i == escaped) {
      element += ',';
      // Skips the comma behind the backslash, which would otherwise end the element.
      ++i;
    } else if ((*text)[i] != ',') {
      element += (*text)[i];
    } else if (index-- == 0) {
      return element;
    } else {
      element.clear();
    }
  }
  // The last element has no comma behind it, so it is returned here. With the text above, index 2
  // has only come down to 1 and gives "?" and the key.
  return index == 0 ? element : "?" + key;
}

std::string GameSetting::getNotice(int32_t index) {
  // Qualified because the class has an orEmpty() of its own, for single records, that hides this
  // one.
  const auto& notices = yolkmote::orEmpty(dict().notice);
  return index >= 0 && index < static_cast<int32_t>(notices.size()) ? notices[index]
                                                                    : "?" + runtime::toText(index);
}
int32_t GameSetting::getHintNum() {
  return dict().hintNum;
}
const std::vector<Value>* GameSetting::getUIVoice(const std::string& key) {
  const auto voices = dict().voice.find(key);
  // Points into the current data, so it is good only until that is replaced.
  return voices == dict().voice.end() ? nullptr : &voices->second;
}

int32_t GameSetting::getScreeningFlagValue(int32_t index) {
  return current()->screening ? current()->screening->getFlagValue(index) : 0;
}

// ---- lookups -------------------------------------------------------------------------------

Ptr<ARExpansionGoodsDef> GameSetting::getARExpansionGoods(int32_t id) {
  auto goods = find(&GameDef::arExpansionGoodsMap, id);
  if (!goods) Logger::error("arExpansionGoodsMap undefined: {}", id);
  return goods;
}

Ptr<ARExpansionGoodsDef> GameSetting::getARExpansionGoodsAtCount(int32_t type,
                                                                 int32_t extensionCount) {
  // A stamp expansion at count 2, for example, has the id STAMP_OFFSET + 2.
  return getARExpansionGoods(extensionCount + (type == 1 ? ARExpansionGoodsDef::STAMP_OFFSET
                                                         : ARExpansionGoodsDef::YOLKMOTE_OFFSET));
}

Ptr<KitchenwareDef> GameSetting::getKitchenwareByType(int32_t type, int32_t grade) {
  // Searches the current data alone, so kitchenware that newer data dropped isn't found, unlike by
  // id.
  for (const auto& [id, kitchenware] : def().kitchenwareMap) {
    if (kitchenware && kitchenware->type == type && kitchenware->grade == grade) return kitchenware;
  }
  return nullptr;
}

std::string GameSetting::getComment(int32_t id) {
  // Without a comment 1 the result is an empty text.
  const auto comment = getCommentDef(id), first = comment ? comment : getCommentDef(1);
  return first ? first->name : "";
}

bool GameSetting::existsDecorationPrice() {
  const auto& map = def().decorationMap;
  return std::any_of(map.begin(), map.end(),
                     [](const auto& entry) { return entry.second && entry.second->price; });
}

Ptr<PurchasePresentDef> GameSetting::getPurchasePresent(int32_t price) {
  for (const auto& [id, present] : def().purchasePresentTable) {
    if (present && present->getItem(price)) return present;
  }
  return nullptr;
}

bool GameSetting::isPrivately(int32_t kind, int32_t id) {
  const auto isHidden = [id](const auto& defs) {
    const auto def = valueAt(defs, id);
    // An id without a current definition counts as hidden. Asking getUseful() or getStamp()
    // instead would still find dropped ones.
    return !def || def->privately;
  };
  if (kind == ItemParam::KIND_USEFUL) return isHidden(def().usefulMap);
  return kind == ItemParam::KIND_STAMP && isHidden(def().stampMap);
}

bool GameSetting::isEnableBannerByPlatformVersion(const std::string& platformVersion,
                                                  const std::string& company) {
  // "android_1" comes before "android_10": the last match is the longest.
  const std::vector<std::string>* disabled = nullptr;
  for (const auto& [version, companies] : getRule().disableBannerOSVersionMap) {
    if (platformVersion.starts_with(version)) disabled = &companies;
  }
  // Just the one matched entry counts: if its list is empty, banners run, even where a shorter
  // version prefix bans the company.
  return !disabled || std::ranges::none_of(*disabled, [&](const std::string& each) {
    return company.starts_with(each);
  });
}

bool GameSetting::existsRankingContent(int32_t rankingId, int32_t contentType) {
  const auto ranking = getRanking(rankingId);
  if (!ranking) return false;
  const auto& contents = yolkmote::orEmpty(ranking->content);
  return std::any_of(contents.begin(), contents.end(),
                     [&](const auto& content) { return content && content->type == contentType; });
}

double GameSetting::getSequenceValue(const SequenceTable& table, int32_t index) {
  const auto& values = table.values.value();
  const int64_t last = static_cast<int64_t>(values.size()) - 1;
  // With three values and an indexOffset of 1, index 2 reads place 1, index 0 place 0 and index 9
  // place 2. There must be at least one value, or the bounds of the clamp cross. The 64-bit
  // subtraction can't overflow.
  const int64_t place = std::clamp<int64_t>(int64_t{index} - table.indexOffset, 0, last);
  return double{values.at(place)} * table.rate + table.offset;
}

double GameSetting::getLinearValue(const LinearTable& table, int32_t index) {
  const auto& indexes = table.indexes.value();
  const auto& values = table.values.value();
  const double x = static_cast<double>(index) - table.indexOffset;
  // If the lists differ in length, the surplus of the longer one is left out.
  const int64_t last = static_cast<int64_t>(std::min(indexes.size(), values.size())) - 1;
  // The first entry above x, which needs the indexes in ascending order.
  const int64_t place = std::upper_bound(indexes.begin(), indexes.end(), x) - indexes.begin();
  // Low and high are kept to a neighbouring pair, so that x beyond an end uses the outermost line.
  // With indexes {0, 10, 20} and values {0, 100, 300}, x = 15 gives 100 + 5 * 200 / 10 = 200, x =
  // 25 gives 400 and x = -5 gives -50.
  const int64_t low = std::clamp<int64_t>(place - 1, 0, std::max<int64_t>(last - 1, 0));
  const int64_t high = std::clamp<int64_t>(place, std::min<int64_t>(last, 1), last);
  const double x0 = indexes.at(low), y0 = values.at(low);
  const double run = indexes.at(high) - x0, rise = values.at(high) - y0;
  // The run is 0 for a table of one entry, where low and high are the same; its value then holds
  // for every x.
  return (run == 0 ? y0 : y0 + (x - x0) * rise / run) * table.rate + table.offset;
}

}  // namespace yolkmote
