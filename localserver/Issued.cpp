/*
 * Gathers every record that master data has held, by language file, and gives later data back the
 * goods that it has dropped. Each file of a package is decoded, filled up from the earlier note of
 * that file, written to the notes folder and kept in byFile_; the union of all files becomes all_.
 * Merging gives precedence to whatever is in the target first, so the order of the calls decides
 * which record wins. add has to run before all() or addGoods, since the constructor leaves all_
 * null.
 */
#include "localserver/Issued.h"

#include <numeric>

#include "data/GameSetting.h"
#include "data/StoreProducts.h"
#include "data/compati/CompatibleDataIO.h"
#include "localserver/rules/MissionPlan.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Json.h"

namespace yolkmote::server {

namespace {

constexpr const char *MASTER_DATA = "rsrc/setting", *PLANS = "server/missions.json";

// ---- notes ---------------------------------------------------------------------------------

/// Players' records may have other fields one day, and so may these.
Bytes packNote(const Ptr<GameDef>& def) {
  ByteWriter out;
  const RecordShapes& shapes = CompatibleDataIO::recordShapes();
  // The shapes in force at writing go ahead of the data, because readNote has to hand them to its
  // reader before it reads the GameDef.
  CompatibleDataIO::writeAny(out, Value::List(shapes.begin(), shapes.end()));
  CompatibleDataIO::write(out, def);
  return runtime::deflate(out.take());
}

// Reads in the order in which packNote wrote. An exception from here ends in the constructor,
// which gives up this one note and goes on with the next.
Ptr<GameDef> readNote(const Bytes& packed) {
  const Bytes plain = GameSetting::checkAndUncompress(packed);
  RecordReader in(plain);
  in.refuseUnknownTags();
  const Value written = CompatibleDataIO::read(in);
  RecordShapes shapes;
  for (const Value& shape : written.asList()) shapes.push_back(shape.asText());
  in.expectShapes(shapes);
  return CompatibleDataIO::read(in).as<GameDef>();
}

// ---- what a newer record doesn't replace ---------------------------------------------------

template <class T>
void addMissing(IdMap<Ptr<T>>& records, const IdMap<Ptr<T>>& earlier) {
  // insert skips ids that are already there, so a newer record stays whole and is never mixed with
  // the fields of an earlier one.
  records.insert(earlier.begin(), earlier.end());
}
// Takes the members of GameDef that aren't maps of records, so that the fold over all members
// compiles and leaves them alone.
template <class T>
void addMissing(T&, const T&) {}

template <class T>
void keepLength(MaybeList<T>& list, const MaybeList<T>& earlier) {
  // Only the entries past the end of the newer list are appended: {5, 6} after an earlier {1, 2,
  // 3} becomes {5, 6, 3}. Every index that was valid once stays valid.
  for (size_t i = orEmpty(list).size(); i < orEmpty(earlier).size(); ++i) {
    if (!list) list.emplace();
    list->push_back((*earlier)[i]);
  }
}

std::vector<Ptr<MetalShopItemDef>> productsOf(const MetalShopDef& shop) {
  return orEmpty(shop.items);
}
std::vector<Ptr<MetalShopItemDef>> productsOf(const SetItemDef& set) {
  return {set.chargeItem};
}
std::vector<Ptr<MetalShopItemDef>> productsOf(const MonthlyPremiumBonusDef& pass) {
  return {pass.item};
}

// Follows the chain of overlapping products and fails at the first id that can't be found. A null
// product counts as known, since the loop doesn't run.
bool knows(const GameDef& def, Ptr<MetalShopItemDef> product) {
  for (; product; product = product->overlap) {
    if (!findProduct(def, product->product_id).def) return false;
  }
  return true;
}

/// A record that sells other products by now stays beside its successor, under a free number.
void keepProducts(const GameDef& now, auto& records, const auto& earlier) {
  for (const auto& [id, record] : earlier) {
    const auto products = productsOf(*record);
    // One unknown product is enough for the record to be kept. A record without products is never
    // copied, as all_of is true for an empty list.
    if (std::ranges::all_of(products, [&](const auto& each) { return knows(now, each); })) continue;
    // Free numbers run downwards below zero: with a lowest id of 3 the first is min(3, 0) - 1 =
    // -1, and the next is min(-1, 0) - 1 = -2.
    records.emplace(std::min(records.begin()->first, 0) - 1, record);
  }
}

/// Places in the camera are bought by steps.
void keepPlaces(MaybeList<int16_t>& places, const MaybeList<int16_t>& earlier) {
  keepLength(places, earlier);
  if (!places) return;
  // The running maximum keeps the steps from falling: {1, 8} after an earlier {2, 4, 6} is
  // lengthened to {1, 8, 6} and then becomes {1, 8, 8}.
  std::partial_sum(places->begin(), places->end(), places->begin(),
                   [](int16_t before, int16_t now) { return std::max(before, now); });
}

void keepPlaces(RuleDef& now, const RuleDef& earlier) {
  keepPlaces(now.placeArYolkmoteNumTable, earlier.placeArYolkmoteNumTable);
  keepPlaces(now.placeArStampNumTable, earlier.placeArStampNumTable);
}

void addMissing(GameDef& now, GameDef& earlier) {
  // Both calls of fields expand their members in the same order, which pairs each table with its
  // earlier self.
  now.fields([&](auto&... records) {
    earlier.fields([&](const auto&... before) { (addMissing(records, before), ...); });
  });
  // These come after the merge by id, which has filled the tables: keepProducts reads the first id
  // of a table and can't do so in an empty one.
  keepProducts(now, now.metalShopTable, earlier.metalShopTable);
  keepProducts(now, now.setItemMap, earlier.setItemMap);
  keepProducts(now, now.monthlyPremiumBonusTable, earlier.monthlyPremiumBonusTable);
  if (earlier.videoAdReward) keepLength(now.videoAdReward->items, earlier.videoAdReward->items);
  if (earlier.rule) keepPlaces(*now.rule, *earlier.rule);
}

/// Without the texts, and without what tunes the game.
Ptr<GameDef> emptyNote() {
  const auto note = std::make_shared<GameDef>();
  // addMissing writes through this pointer and the next without testing them, so a note must have
  // both.
  note->rule = std::make_shared<RuleDef>();
  note->videoAdReward = std::make_shared<VideoAdRewardDef>();
  return note;
}

// ---- goods that newer data lacks -----------------------------------------------------------

template <class T>
void enter(IdMap<Ptr<T>>& records, int32_t id, MaybeList<int32_t> T::*list, int32_t entry) {
  const auto found = records.find(id);
  if (found == records.end()) return;
  // The record is replaced by a changed copy, so whoever else holds the old pointer doesn't see
  // the new entry.
  const auto changed = std::make_shared<T>(*found->second);
  MaybeList<int32_t>& entries = changed.get()->*list;
  if (!entries) entries.emplace();
  if (std::ranges::count(*entries, entry) == 0) entries->push_back(entry);
  found->second = changed;
}

void withdraw(GameDef&, auto& goods) {
  if constexpr (requires { goods.price = nullptr; }) goods.price = nullptr;
}

/// Who has bought it finds it in its kitchenware's book.
void withdraw(GameDef& now, RecipeNoteDef& note) {
  enter(now.kitchenwareMap, note.kitchenwareId, &KitchenwareDef::recipeNoteIds, note.id);
}

/// The collection shows it to those who have cooked it, and lacks it for nobody else: its number
/// may be another's by now. Who knows its recipe finds it in the note, which teaches it to no one.
void withdraw(GameDef& now, YolkmoteDef& creature) {
  if (creature.type == YolkmoteDef::TYPE_NUMBERING) creature.type = YolkmoteDef::TYPE_EVENT;
  creature.isGacha = true;
  // Looked up in the data being completed, so the notes must have been brought over before the
  // creatures.
  const auto note = valueAt(now.recipeNoteMap, creature.recipeNoteId);
  if (note && creature.cookingResultType == YolkmoteDef::ROULETTE_SUCCESS &&
      !note->existsInRecipe(creature.id))
    enter(now.recipeNoteMap, note->id, &RecipeNoteDef::appends, creature.id);
}

template <class T>
void addGoods(GameDef& now, const GameDef& ever, IdMap<Ptr<T>> GameDef::*goods) {
  for (const auto& [id, record] : ever.*goods) {
    // An id that is lacking gets a null entry here, which is filled below. A record that the data
    // has itself is left as it is.
    Ptr<T>& kept = (now.*goods)[id];
    if (kept) continue;
    // A copy, because withdraw changes it, while the original belongs to the note and has to keep
    // its price and type.
    kept = std::make_shared<T>(*record);
    withdraw(now, *kept);
  }
}

void addGoods(GameDef& now, const GameDef& ever) {
  // Kitchenware goes before notes and notes before creatures: withdraw enters each in a record of
  // the kind before it, and does nothing if that record is absent.
  addGoods(now, ever, &GameDef::kitchenwareMap);
  addGoods(now, ever, &GameDef::recipeNoteMap);
  addGoods(now, ever, &GameDef::yolkmoteMap);
  addGoods(now, ever, &GameDef::voiceMap);
  addGoods(now, ever, &GameDef::usefulMap);
  addGoods(now, ever, &GameDef::decorationMap);
  addGoods(now, ever, &GameDef::utensilMap);
  addGoods(now, ever, &GameDef::stampMap);
  addGoods(now, ever, &GameDef::avatarMap);
  addGoods(now, ever, &GameDef::commentMap);
}

}  // namespace

// "en." gives "rsrc/setting/0.en.dat", and an empty language gives "rsrc/setting/0.dat".
std::string Issued::fileOf(const std::string& language) {
  return std::string(MASTER_DATA) + "/0." + language + "dat";
}

Issued::Issued(runtime::Folder notes) : notes_(std::move(notes)) {
  for (const std::string& file : notes_.listAll()) {
    try {
      read(file, notes_.read(file).value());
    } catch (const std::exception& error) {
      std::printf("the note of %s begins anew: %s\n", file.c_str(), error.what());
    }
  }
}

void Issued::read(const std::string& file, const Bytes& note) {
  if (file == PLANS) {
    const Value plans = runtime::parseJson(note);
    // Called only for the exception that it may throw: the result is dropped, and missionPlans_ is
    // assigned after it has passed.
    readMissionPlans(plans);
    missionPlans_ = plans;
  } else if (file.ends_with(".dat")) {
    byFile_[file] = readNote(note);
  }
}

/// What the disk has no room for is noted at the next start.
void Issued::write(const std::string& file, const Bytes& note) const {
  try {
    // Comparing first spares a durable write for each file that hasn't changed.
    if (notes_.read(file) != note) notes_.writeDurably(file, note);
  } catch (const runtime::FileError& error) {
    std::printf("not noted: %s\n", error.what());
  }
}

void Issued::add(const runtime::Folder& package) {
  for (const std::string& file : package.listAll(MASTER_DATA)) {
    const auto note = emptyNote();
    // The package's records go in first and so win over those of the earlier note, which are added
    // next.
    addMissing(*note, *GameSetting::decode(package.read(file).value()));
    if (const auto before = valueAt(byFile_, file)) addMissing(*note, *before);
    write(file, packNote(note));
    byFile_[file] = note;
  }
  // Built anew from all notes, including those of languages that this package doesn't have.
  all_ = emptyNote();
  for (const auto& [file, note] : byFile_) addMissing(*all_, *note);

  const auto newest = package.read(PLANS);
  Value::Map plans = newest ? runtime::parseJson(*newest).asMap() : Value::Map();
  // The package's plans are in the map already, so a noted plan is added only under a key that the
  // package lacks.
  plans.insert(missionPlans_.asMap().begin(), missionPlans_.asMap().end());
  missionPlans_ = plans;
  const std::string text = runtime::toJson(missionPlans_);
  write(PLANS, {text.begin(), text.end()});
}

void Issued::addGoods(GameDef& def, const std::string& language) const {
  // The language's own note comes first, so its texts win. For "en." or the first language one
  // note comes up twice, and the second pass finds nothing lacking.
  for (const std::string& each : {language, std::string("en."), std::string()}) {
    if (const auto note = valueAt(byFile_, fileOf(each))) server::addGoods(def, *note);
  }
  addMissing(def.arExpansionGoodsMap, all_->arExpansionGoodsMap);
  if (!def.rule) return;
  // keepPlaces changes the rule in place, so def gets one of its own first.
  def.rule = std::make_shared<RuleDef>(*def.rule);
  keepPlaces(*def.rule, *all_->rule);
}

}  // namespace yolkmote::server
