#pragma once

#include "data/compati/Constants.h"

/// Definitions of what players unlock, do together and are rewarded for.
namespace yolkmote {

/// The levels of friendliness between two players.
struct FriendlyDef : RecordOf<FriendlyDef, 109> {
  MaybeList<Ptr<FriendlyParam>> params;  ///< by level
  MaybeList<int32_t> heartBorders;       ///< friendliness at which the hearts fill, ascending
  RECORD_FIELDS(params, heartBorders)

  /// Null past the last level.
  Ptr<FriendlyParam> getParam(int32_t level) const;
  Ptr<FriendlyParam> getLastParam() const;
};

struct FriendlyParam : RecordOf<FriendlyParam, 110> {
  int32_t index = 0;
  int32_t max = 0;  ///< friendliness that closes the level
  MaybeList<Ptr<ItemParam>> rewards;
  RECORD_FIELDS(index, max, rewards)
};

/// A question that a room's creature asks visitors.
struct QuestionDef : RecordOf<QuestionDef, 97> {
  static constexpr int32_t POSITIVE = 0;
  static constexpr int32_t NEGATIVE = 1;

  int32_t id = 0;
  std::string question;
  int32_t questionVoiceId = 0;
  MaybeList<Ptr<QuestionParam>> params;  ///< the choices
  RECORD_FIELDS(id, question, questionVoiceId, params)
};

struct QuestionParam : RecordOf<QuestionParam, 98> {
  std::string choice;
  std::string message;  ///< what the owner of the room reads, "%1" where the visitor stands
  int32_t messageVoiceId = 0;
  RECORD_FIELDS(choice, message, messageVoiceId)
};

struct MissionDef : RecordOf<MissionDef, 21>, MissionWords {
  int16_t id = 0;
  int32_t number = 0;  ///< 0 or less: not listed
  int32_t counterType = TYPE_NONE;
  int32_t eventId = 0;  ///< above 0: a mission of that event
  RECORD_FIELDS(id, number, counterType, eventId)
};

/// A collaboration with a partner service.
struct LinkageDef : RecordOf<LinkageDef, 94> {
  int32_t id = 0;
  int32_t rsrc = 0;
  std::string title;
  std::string name;
  std::string linkTitle;
  std::string linkMessage;
  MaybeList<std::string> linkUrl;  ///< by platform
  std::string conditionDesc;
  RECORD_FIELDS(id, rsrc, title, name, linkTitle, linkMessage, linkUrl, conditionDesc)

  /// The last one for a platform without its own; empty when there is none.
  std::string getUrl(int32_t platform) const;
};

/// The features that have to be unlocked; all others are there from the start.
struct FeatureDef : RecordOf<FeatureDef, 92> {
  static constexpr int32_t TYPE_COLLECTION = 0;
  static constexpr int32_t TYPE_AR = 1;
  static constexpr int32_t TYPE_MANUAL_STOP = 2;
  static constexpr int32_t TYPE_OVEN = 3;
  static constexpr int32_t TYPE_PLACE = 4;
  static constexpr int32_t TYPE_RARE_VOICE = 5;
  static constexpr int32_t TYPE_DELUSION = 6;
  static constexpr int32_t TYPE_ROULETTE_SPEED = 7;
  static constexpr int32_t TYPE_MISSION = 8;
  static constexpr int32_t TYPE_USEFUL = 9;
  static constexpr int32_t TYPE_GACHA = 10;
  static constexpr int32_t TYPE_MISSION_DAILY = 11;
  static constexpr int32_t TYPE_FRIEND = 12;
  static constexpr int32_t TYPE_SNS_ICON = 13;
  static constexpr int32_t TYPE_ROOM_DECO = 14;

  IdMap<Ptr<FeatureParam>> paramMap;  ///< by type
  RECORD_FIELDS(paramMap)

  bool exists(int32_t type) const { return paramMap.contains(type); }
};

struct FeatureParam : RecordOf<FeatureParam, 93> {
  int32_t type = 0;
  int32_t value = 0;
  RECORD_FIELDS(type, value)
};

/// A present for sharing a promotion.
struct IdentifiedPresentDef : RecordOf<IdentifiedPresentDef, 121> {
  int32_t id = 0;
  int32_t limit = 0;  ///< how often a player can receive it
  std::string url;    ///< start of the keys of its share messages
  RECORD_FIELDS(id, limit, url)
};

/// The bonus for sharing a picture.
struct ShareBonusDef : RecordOf<ShareBonusDef, 129> {
  int32_t id = 0;
  Ptr<ItemParam> item;
  std::string message;
  std::string alternativeMessage;  ///< for a set that counts as its alternative
  RECORD_FIELDS(id, item, message, alternativeMessage)
};

struct VideoAdRewardDef : RecordOf<VideoAdRewardDef, 106> {
  MaybeList<Ptr<ItemParam>> items;  ///< one for each video of a period
  RECORD_FIELDS(items)
};

/// A picture story.
struct ComicDef : RecordOf<ComicDef, 126> {
  int32_t id = 0;
  MaybeList<int32_t> rsrcs;  ///< the pages
  RECORD_FIELDS(id, rsrcs)
};

}  // namespace yolkmote
