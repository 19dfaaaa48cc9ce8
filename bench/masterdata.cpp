// Reading a master-data file of about 10 MB, beside the same content as CBOR.

#include <benchmark/benchmark.h>

#include <nlohmann/json.hpp>

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/GameDef.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/YolkmoteDefs.h"

namespace yolkmote {
namespace {

using nlohmann::json;

// Fills a GameDef with generated records and times reading it back from two encodings, the game's
// own and CBOR. masterData() gets its records from one helper for each type, and each benchmark
// encodes them once before its loop. On the way to CBOR the records become JSON values: toJson()
// chooses by type, and recordToJson() and partsToJson() call it again for whatever they contain,
// down to numbers and strings.
std::string text(int32_t i, const char* words) {
  return std::to_string(i) + words;
}

constexpr const char* SENTENCE = "番目の卵はふわふわで、朝ごはんにぴったりです。";

Ptr<YolkmoteDef> creature(int32_t id) {
  auto def = std::make_shared<YolkmoteDef>();
  def->id = def->number = def->rsrc = id;
  def->name = text(id, "たまご");
  def->desc = text(id, SENTENCE);
  def->conditionDesc = text(id, "回つくる");
  def->cost = 100;
  def->reward = 250;
  // Creature 3 gets voices 6 and 7. The 10,000 creatures thus name the ids 0 to 19,999, just those
  // that masterData() puts into voiceMap.
  def->voices = {{id * 2, id * 2 + 1}};
  def->roulettes.emplace();
  // Four entries of 25 percent make 100, and type 0 comes twice, so it has half of the whole.
  for (const int8_t type : {0, 1, 0, 2}) {
    auto roulette = std::make_shared<PossibleRouletteParam>();
    roulette->type = type;
    roulette->percent = 25;
    def->roulettes->push_back(roulette);
  }
  def->requiredYolkmotes = {{std::make_shared<ItemParam>(7, id, 3)}};
  def->touchTextParams = {{{1, 2, 3, 4}}};
  def->rubTextParams = {{{5, 6, 7}}};
  return def;
}

Ptr<VoiceDef> voice(int32_t id) {
  auto def = std::make_shared<VoiceDef>();
  def->id = def->rsrc = id;
  def->name = text(id, "おはよう！");
  def->offset = {{10, -20}};
  auto step = std::make_shared<VoiceParam>();
  step->resources = {{id, id + 1}};
  step->names = {{"たまご", "まだねむい"}};
  step->delays = {{0, 500}};
  def->params = {{step}};
  return def;
}

Ptr<UsefulDef> useful(int32_t id) {
  auto def = std::make_shared<UsefulDef>();
  def->id = def->rsrc = id;
  def->name = text(id, "しお");
  def->desc = text(id, SENTENCE);
  auto ability = std::make_shared<AbilityParam>();
  ability->values = {{30}};
  def->abilities = {{ability}};
  def->price = std::make_shared<ItemParam>(0, 0, 500);
  return def;
}

Ptr<FileInfoDef> file(int32_t i) {
  auto info = std::make_shared<FileInfoDef>();
  info->path = "rsrc/yolkmote/" + text(i, "/yolkmote-image.png");
  info->size = 20'000 + i;
  // The largest product, 29,999 * 7919 = 237,562,081, still fits into 32 bits.
  info->hash = i * 7919;
  return info;
}

Ptr<GameDef> masterData() {
  auto game = std::make_shared<GameDef>();
  game->dict = std::make_shared<DictDef>();
  for (int32_t i = 0; i < 30'000; ++i) {
    game->dict->uitext["screen.part.text" + std::to_string(i)] = text(i, SENTENCE);
  }
  for (int32_t i = 0; i < 10'000; ++i) game->yolkmoteMap[i] = creature(i);
  for (int32_t i = 0; i < 20'000; ++i) game->voiceMap[i] = voice(i);
  for (int32_t i = 0; i < 8'000; ++i) game->usefulMap[i] = useful(i);
  // The list is optional and starts out absent, so it must be made before push_back can reach into
  // it.
  game->fileInfos.emplace();
  for (int32_t i = 0; i < 30'000; ++i) game->fileInfos->push_back(file(i));
  return game;
}

// The same content as JSON values, an object for each record.

template <class T>
json toJson(const T& value);

template <class T>
json recordToJson(T& record) {
  json object = json::object();
  std::string_view names = T::fieldNames();
  const auto add = [&](const auto& field) {
    // Names are parted by a comma and a space. From "id, name" the first call takes "id" and drops
    // four characters; the next finds no comma, so both limits fall back to the size and "name" is
    // taken whole, leaving nothing.
    const size_t end = std::min(names.find(','), names.size());
    object[std::string(names.substr(0, end))] = toJson(field);
    names.remove_prefix(std::min(end + 2, names.size()));
  };
  // The fold over the comma operator runs from left to right, and each add() uses up one name. The
  // fields must therefore come in the same order as fieldNames() lists them, or values would land
  // under the wrong names.
  record.fields([&](const auto&... fields) { (add(fields), ...); });
  return object;
}

template <class T>
json partsToJson(const std::optional<T>& value) {
  // An absent value becomes null, so the key stays in the object of its record.
  return value ? toJson(*value) : json();
}
template <class T>
json partsToJson(const std::vector<T>& list) {
  json array = json::array();
  for (const T& element : list) array.push_back(toJson(element));
  return array;
}
template <class K, class V, class Less>
json partsToJson(const std::map<K, V, Less>& map) {
  json object = json::object();
  for (const auto& [key, value] : map) {
    // Keys of a JSON object must be strings, so a numeric key such as 42 is written as "42".
    if constexpr (std::is_same_v<K, std::string>) {
      object[key] = toJson(value);
    } else {
      object[std::to_string(key)] = toJson(value);
    }
  }
  return object;
}
template <class T>
json partsToJson(const Ptr<T>& record) {
  // The test is made at compile time: recordToJson() is only instantiated for types that have
  // fieldNames(). A null pointer to such a record becomes null.
  if constexpr (requires { T::fieldNames(); }) return record ? recordToJson(*record) : json();
  return {};  // a record that this file has no use for
}

template <class T>
json toJson(const T& value) {
  if constexpr (std::is_same_v<T, Value>) {
    return {};  // none of the fields in use
  } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
    return value;
  } else {
    // What is left is an optional, a list, a map or a pointer, and overload resolution picks the
    // function; a type without an overload doesn't compile.
    return partsToJson(value);
  }
}

void codec(benchmark::State& state) {
  ByteWriter out;
  CompatibleDataIO::writeAny(out, masterData());
  const Bytes bytes = out.take();
  for (auto _ : state) {
    RecordReader in(bytes);
    benchmark::DoNotOptimize(CompatibleDataIO::read(in));
  }
  // The size of one copy times the number of passes, from which the library works out bytes per
  // second; the MB counter is a single copy.
  state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(bytes.size()));
  state.counters["MB"] = static_cast<double>(bytes.size()) / 1e6;
}

// The loop ends at a tree of JSON values. Turning that into a GameDef would be a further step,
// which the time leaves out.
void cbor(benchmark::State& state) {
  const Bytes bytes = json::to_cbor(recordToJson(*masterData()));
  for (auto _ : state) benchmark::DoNotOptimize(json::from_cbor(bytes));
  state.counters["MB"] = static_cast<double>(bytes.size()) / 1e6;
}

BENCHMARK(codec)->Unit(benchmark::kMillisecond);
BENCHMARK(cbor)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace yolkmote
