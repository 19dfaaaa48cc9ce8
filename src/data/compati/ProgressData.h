#pragma once

#include "data/compati/Constants.h"

/// The player's progress, and what the server schedules for him.
namespace yolkmote {

struct MissionParam : RecordOf<MissionParam, 22>, MissionWords {
  int32_t number = 0;
  int8_t type = TYPE_NONE;
  int8_t category = 0;
  int16_t guide = 0;
  int16_t goalValue = 0;
  int32_t finishSecs = 0;
  std::string targetDescKey;  ///< empty: the default of the type
  std::string titleKey;
  std::string nextTitleKey;
  MaybeList<Ptr<ItemParam>> rewards;
  MaybeList<Value> titleParam;  ///< a CONDITION_ name and its value
  int32_t counterType = 0;
  RECORD_FIELDS(number, type, category, guide, goalValue, finishSecs, targetDescKey, titleKey,
                nextTitleKey, rewards, titleParam, counterType)
};

/// A mission of the player.
struct MissionData : RecordOf<MissionData, 39> {
  int32_t key = 0;
  Ptr<MissionParam> param;
  int16_t currentValue = 0;  ///< cleared when it reaches the goal
  int16_t id = 0;            ///< of the MissionDef; 0: none
  RECORD_FIELDS(key, param, currentValue, id)

  int32_t guide() const { return parameters().guide; }
  int32_t type() const { return parameters().type; }
  int32_t goal() const { return parameters().goalValue; }
  int32_t category() const { return parameters().category; }
  int32_t finishSecs() const { return parameters().finishSecs; }
  const MaybeList<Ptr<ItemParam>>& rewards() const { return parameters().rewards; }
  int32_t number() const { return parameters().number; }
  int32_t counterType() const { return parameters().counterType; }
  // Texts of the master data, with what the mission asks for in their places.
  std::string title() const;
  std::string targetDesc() const;
  std::string nextTitle() const;  ///< empty when no mission follows

 private:
  const MissionParam& parameters() const;
};

/// A running event.
struct EventData : RecordOf<EventData, 118> {
  int32_t id = 0;
  int32_t endRestTimeSecs = 0;  ///< on receipt
  std::string background;       ///< empty: the normal one
  std::string buttonImage;      ///< "&" in front: with the text picture over it
  // The event's mail; there is one when any of these is set.
  std::string title;
  std::string message;
  std::string url;

  int32_t decorationId = 0;          ///< 0: none
  int32_t endTallyRestTimeSecs = 0;  ///< on receipt
  int32_t rankingId = 0;             ///< above 0: a ranking event
  int32_t noticeIconRsrc = 0;        ///< 0: none
  MaybeList<int32_t> yolkmoteIds;
  MaybeList<std::string> chBGM;  ///< music at home
  std::string noticeTextKey;
  bool attendable = false;
  RECORD_FIELDS(id, endRestTimeSecs, background, buttonImage, title, message, url, decorationId,
                endTallyRestTimeSecs, rankingId, noticeIconRsrc, yolkmoteIds, chBGM, noticeTextKey,
                attendable)

  bool isRankingEvent() const { return rankingId > 0; }
};

/// The touch events that are due on the creature at home.
struct TouchInfo : RecordOf<TouchInfo, 88> {
  MaybeList<Ptr<TouchEventParam>> params;  ///< by increasing touchNum
  MaybeList<int32_t> bonusRange;           ///< bounds of the touch bonus; null or empty: none
  RECORD_FIELDS(params, bonusRange)

  /// The event after `current`, or the first one; null when there is none.
  Ptr<TouchEventParam> next(const Ptr<TouchEventParam>& current) const;
};

struct TouchEventParam : RecordOf<TouchEventParam, 89> {
  int32_t touchNum = 0;  ///< the touch at which it fires
  int32_t event = 0;     ///< event code of TouchEventDef
  int32_t voice = 0;     ///< likewise
  int8_t paramByte = 0;  ///< for the heaven effect
  RECORD_FIELDS(touchNum, event, voice, paramByte)

  bool isPlayVoice() const;
  bool isDropItem() const;
  bool isDropItem0() const;
  bool isHeaven() const;
  int32_t getTouchIndex() const { return event & 0xFF; }
  bool isPlayRamdomVoice() const;
  /// As the server wants it reported: "30,768,0,0".
  std::string toString() const;
};

/// Friendliness with another player.
struct FriendlyData : RecordOf<FriendlyData, 111> {
  int32_t encodedUid = 0;
  int32_t friendly = 0;
  int32_t friendlyLevel = 0;
  RECORD_FIELDS(encodedUid, friendly, friendlyLevel)
};

struct UserRankingData : RecordOf<UserRankingData, 46> {
  int32_t rankingPoint = 0;
  RECORD_FIELDS(rankingPoint)
};

/// Never travels.
struct StaminaData {
  static constexpr int32_t STAMINA_MAX = 9999;

  int16_t currentValue = 0;
  int16_t maxChargeableValue = 0;
  int32_t nextChargeTimeRest = 0;
};

}  // namespace yolkmote
