#pragma once

#include "data/compati/Record.h"

/// The collectible creatures, and what belongs to them.
namespace yolkmote {

struct YolkmoteDef : RecordOf<YolkmoteDef, 60> {
  static constexpr int8_t TYPE_PRIVATELY = 0;  ///< not in the collection
  static constexpr int8_t TYPE_NUMBERING = 1;
  static constexpr int8_t TYPE_EVENT = 2;

  static constexpr int8_t RARE_0 = 0;
  static constexpr int8_t RARE_1 = 1;
  static constexpr int8_t RARE_2 = 2;
  static constexpr int8_t RARE_3 = 3;
  static constexpr int8_t RARE_4 = 4;

  static constexpr int8_t CATEGORY_NATURAL = 0;
  static constexpr int8_t CATEGORY_CONFECTIONERY = 1;
  static constexpr int8_t CATEGORY_BOIL = 2;
  static constexpr int8_t CATEGORY_WONDER = 3;
  static constexpr int8_t CATEGORY_SOLID = 4;
  static constexpr int8_t CATEGORY_SIMPLE = 5;
  static constexpr int8_t CATEGORY_DRESS_UP = 6;
  static constexpr int8_t CATEGORY_PLENTIFULLY = 7;
  static constexpr int8_t CATEGORY_NOODLE = 8;
  static constexpr int8_t CATEGORY_RICE = 9;
  static constexpr int8_t CATEGORY_MORNING = 10;
  static constexpr int8_t CATEGORY_SOBER = 11;
  static constexpr int8_t CATEGORY_PSEUDO = 12;
  static constexpr int8_t CATEGORY_XMAS = 13;
  static constexpr int8_t CATEGORY_SEVEN_GODS = 14;

  static constexpr int8_t COUNTRY_JAPAN = 0;
  static constexpr int8_t COUNTRY_NONE = 127;

  // Prefectures; players' profiles use the same numbers.
  static constexpr int16_t AREA_HOKKAIDO = 0;
  static constexpr int16_t AREA_AOMORI = 1;
  static constexpr int16_t AREA_IWATE = 2;
  static constexpr int16_t AREA_MIYAGI = 3;
  static constexpr int16_t AREA_AKITA = 4;
  static constexpr int16_t AREA_YAMAGATA = 5;
  static constexpr int16_t AREA_FUKUSHIMA = 6;
  static constexpr int16_t AREA_IBARAKI = 7;
  static constexpr int16_t AREA_TOCHIGI = 8;
  static constexpr int16_t AREA_GUMMA = 9;
  static constexpr int16_t AREA_SAITAMA = 10;
  static constexpr int16_t AREA_CHIBA = 11;
  static constexpr int16_t AREA_TOKYO = 12;
  static constexpr int16_t AREA_KANAGAWA = 13;
  static constexpr int16_t AREA_NIIGATA = 14;
  static constexpr int16_t AREA_TOYAMA = 15;
  static constexpr int16_t AREA_ISHIKAWA = 16;
  static constexpr int16_t AREA_FUKUI = 17;
  static constexpr int16_t AREA_YAMANASHI = 18;
  static constexpr int16_t AREA_NAGANO = 19;
  static constexpr int16_t AREA_GIFU = 20;
  static constexpr int16_t AREA_SHIZUOKA = 21;
  static constexpr int16_t AREA_AICHI = 22;
  static constexpr int16_t AREA_MIE = 23;
  static constexpr int16_t AREA_SHIGA = 24;
  static constexpr int16_t AREA_KYOTO = 25;
  static constexpr int16_t AREA_OSAKA = 26;
  static constexpr int16_t AREA_HYOGO = 27;
  static constexpr int16_t AREA_NARA = 28;
  static constexpr int16_t AREA_WAKAYAMA = 29;
  static constexpr int16_t AREA_TOTTORI = 30;
  static constexpr int16_t AREA_SHIMANE = 31;
  static constexpr int16_t AREA_OKAYAMA = 32;
  static constexpr int16_t AREA_HIROSHIMA = 33;
  static constexpr int16_t AREA_YAMAGUCHI = 34;
  static constexpr int16_t AREA_TOKUSHIMA = 35;
  static constexpr int16_t AREA_KAGAWA = 36;
  static constexpr int16_t AREA_EHIME = 37;
  static constexpr int16_t AREA_KOCHI = 38;
  static constexpr int16_t AREA_FUKUOKA = 39;
  static constexpr int16_t AREA_SAGA = 40;
  static constexpr int16_t AREA_NAGASAKI = 41;
  static constexpr int16_t AREA_KUMAMOTO = 42;
  static constexpr int16_t AREA_OITA = 43;
  static constexpr int16_t AREA_MIYAZAKI = 44;
  static constexpr int16_t AREA_KAGOSHIMA = 45;
  static constexpr int16_t AREA_OKINAWA = 46;
  static constexpr int16_t AREA_NONE = 999;

  static constexpr int32_t MAX_NUM_VOICE = 2;
  /// From a voice type other than the normal one to its group of random voices.
  static constexpr int32_t VOICE_OFFSET = 2;
  static constexpr int8_t VOICE_NORMAL_YOLKMOTE = 0;
  static constexpr int8_t VOICE_SULKMOTE = 1;
  static constexpr int8_t VOICE_MOCKMOTE = 2;
  static constexpr int8_t VOICE_HARDBOILED = 3;

  static constexpr int32_t DROP_ANIME_SWING = 0;
  static constexpr int32_t DROP_ANIME_SCALING = 1;

  static constexpr int32_t MATERIAL_SOY_SAUCE = 1;
  static constexpr int32_t MATERIAL_BACON = 2;
  static constexpr int32_t MATERIAL_SUGAR = 4;
  static constexpr int32_t MATERIAL_BREAD = 8;
  static constexpr int32_t MATERIAL_PASTA = 16;
  static constexpr int32_t MATERIAL_VEGETABLE = 32;
  static constexpr int32_t MATERIAL_MEAT = 64;
  static constexpr int32_t MATERIAL_RICE = 128;
  static constexpr int32_t MATERIAL_MILK = 256;
  static constexpr int32_t MATERIAL_NUM = 9;

  static constexpr int32_t MAX_PERCENT = 100;
  static constexpr int32_t ROULETTE_SUCCESS = 0;
  static constexpr int32_t ROULETTE_HAPPENING = 1;
  static constexpr int32_t ROULETTE_FAILURE = 2;

  int32_t id = 0;
  int32_t rsrc = 0;
  bool uncountable = false;    ///< not held as a count
  bool disabledSpine = false;  ///< a still picture stands in for the model
  int32_t imageOffsX = 0;
  int32_t imageOffsY = 0;
  int32_t kitchenwareId = 0;  ///< where the recipe note names none
  int32_t recipeNoteId = 0;   ///< 0 or less: none
  int8_t type = TYPE_PRIVATELY;
  int32_t number = 0;
  std::string name;
  std::string wrappedName;
  std::string desc;
  int32_t cost = 0;
  int32_t reward = 0;
  int8_t rarity = RARE_0;
  int8_t category = CATEGORY_NATURAL;
  int8_t country = COUNTRY_JAPAN;
  int16_t area = AREA_HOKKAIDO;
  MaybeList<int32_t> voices;  ///< its own VoiceDefs
  int8_t voiceType = VOICE_NORMAL_YOLKMOTE;
  int32_t dropAnime = DROP_ANIME_SWING;
  bool dish = false;
  int32_t materials = 0;  ///< MATERIAL_ bits
  std::string conditionDesc;
  MaybeList<Ptr<PossibleRouletteParam>> roulettes;
  int32_t rouletteTimePerRound = 0;              ///< milliseconds
  int32_t cookingResultType = ROULETTE_SUCCESS;  ///< the outcome that yields the creature
  bool isGacha = false;
  MaybeList<Ptr<ItemParam>> requiredYolkmotes;      ///< to unlock the recipe; null: none
  MaybeList<std::vector<int32_t>> touchTextParams;  ///< numbers of the texts that pop up
  MaybeList<std::vector<int32_t>> rubTextParams;
  RECORD_FIELDS(id, rsrc, uncountable, disabledSpine, imageOffsX, imageOffsY, kitchenwareId,
                recipeNoteId, type, number, name, wrappedName, desc, cost, reward, rarity, category,
                country, area, voices, voiceType, dropAnime, dish, materials, conditionDesc,
                roulettes, rouletteTimePerRound, cookingResultType, isGacha, requiredYolkmotes,
                touchTextParams, rubTextParams)

  /// The name for list cells.
  const std::string& getWrappedName() const { return wrappedName.empty() ? name : wrappedName; }
  bool existsHappening() const;
};

/// A sector of the cooking roulette.
struct PossibleRouletteParam : RecordOf<PossibleRouletteParam, 62> {
  int8_t type = 0;  ///< ROULETTE_ value of YolkmoteDef
  int32_t percent = 0;
  RECORD_FIELDS(type, percent)
};

/// A voice is a sequence of steps; each is one or more lines that start together.
struct VoiceDef : RecordOf<VoiceDef, 63> {
  static constexpr int8_t TYPE_PRIVATELY = 0;
  static constexpr int8_t TYPE_NUMBERING = 1;
  static constexpr int8_t TYPE_EVENT = 2;
  static constexpr int32_t POS_RIGHT = 0;
  static constexpr int32_t POS_LEFT = 1;

  int32_t id = 0;
  int32_t rsrc = 0;  ///< above 0: a first step of one line, told by this and the next fields
  int32_t yolkmoteId = 0;
  int8_t type = TYPE_PRIVATELY;
  int32_t number = 0;
  std::string name;              ///< text of the balloon
  int32_t position = POS_RIGHT;  ///< side of the balloon
  MaybeList<int32_t> offset;     ///< [x, y] of the balloon
  MaybeList<Ptr<VoiceParam>> params;
  RECORD_FIELDS(id, rsrc, yolkmoteId, type, number, name, position, offset, params)

  /// The number of steps.
  int32_t length() const;
  // What a step consists of, line by line; null past the last step.
  MaybeList<int32_t> getResources(int32_t step) const;
  MaybeList<std::string> getNames(int32_t step) const;
  MaybeList<int32_t> getDelays(int32_t step) const;
  MaybeList<int32_t> getPositions(int32_t step) const;
  MaybeList<MaybeList<int32_t>> getOffsets(int32_t step) const;

 private:
  bool isBaseStep(int32_t step) const { return rsrc > 0 && step == 0; }
  /// Null for the base step and past the last one.
  const VoiceParam* param(int32_t step) const;
};

/// A step of a voice. The lists go by line; `resources` tells how many there are, the others may be
/// shorter.
struct VoiceParam : RecordOf<VoiceParam, 122> {
  MaybeList<int32_t> resources;
  MaybeList<std::string> names;
  MaybeList<int32_t> delays;  ///< milliseconds from the start of the step
  MaybeList<int32_t> positions;
  MaybeList<MaybeList<int32_t>> offsets;
  RECORD_FIELDS(resources, names, delays, positions, offsets)
};

/// A creature that hides in the room.
struct HideYolkmoteDef : RecordOf<HideYolkmoteDef, 114> {
  int32_t id = 0;
  std::string name;
  RECORD_FIELDS(id, name)
};

/// What can happen when the creature at home is touched.
struct TouchDef : RecordOf<TouchDef, 113> {
  MaybeList<Ptr<TouchEventDef>> voiceEvents;
  MaybeList<Ptr<TouchEventDef>> itemEvents;
  /// By group: morning, day, evening, then the voice types other than the normal one.
  MaybeList<std::vector<int32_t>> randomVoiceIds;
  RECORD_FIELDS(voiceEvents, itemEvents, randomVoiceIds)
};

struct TouchEventDef : RecordOf<TouchEventDef, 85> {
  // An event code: the touch index in the low 8 bits, and what happens above.
  static constexpr int32_t TAGMASK_NONE = 0;
  static constexpr int32_t TAGMASK_VOICE = 256;
  static constexpr int32_t TAGMASK_ITEM0 = 512;
  static constexpr int32_t TAGMASK_ITEM1 = 1024;
  static constexpr int32_t TAGMASK_HEAVEN = 2048;
  static constexpr int32_t EVENT_YOLKMOTE = 0;
  static constexpr int32_t EVENT_VOICE = 1 | TAGMASK_VOICE;
  static constexpr int32_t EVENT_REMOTE = 2 | TAGMASK_VOICE | TAGMASK_ITEM0;
  static constexpr int32_t EVENT_PHONE = 3 | TAGMASK_VOICE | TAGMASK_ITEM0;
  static constexpr int32_t EVENT_SAUCE = 4 | TAGMASK_VOICE | TAGMASK_ITEM0;
  static constexpr int32_t EVENT_SOY_SAUCE = 5 | TAGMASK_VOICE | TAGMASK_ITEM0;
  static constexpr int32_t EVENT_SOY_SAUCE_FISH = 6 | TAGMASK_VOICE | TAGMASK_ITEM1;
  static constexpr int32_t EVENT_SOY_SAUCE_FISH_GOLD = 7 | TAGMASK_VOICE | TAGMASK_ITEM1;
  static constexpr int32_t EVENT_HEAVEN = 8 | TAGMASK_VOICE | TAGMASK_HEAVEN;

  static constexpr int32_t VOICE_RANDOM = 0;
  static constexpr int32_t VOICE_YOLKMOTE_0 = -1;  ///< the creature's own first voice
  static constexpr int32_t VOICE_YOLKMOTE_1 = -2;

  int32_t voice = VOICE_RANDOM;  ///< a VoiceDef, or one of the values above
  RECORD_FIELDS(voice)
};

struct DelusionDef : RecordOf<DelusionDef, 86> {
  MaybeList<Ptr<DelusionParam>> param;
  RECORD_FIELDS(param)
};

struct DelusionParam : RecordOf<DelusionParam, 87> {
  int32_t pastMinutes = 0;
  RECORD_FIELDS(pastMinutes)
};

}  // namespace yolkmote
