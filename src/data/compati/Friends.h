#pragma once

#include "data/compati/Record.h"

/// Other players as the client sees them. `encodedUid` is a player's public id; `snsType` tells the
/// network of the picture: 0 Twitter, 1 Facebook.
namespace yolkmote {

struct UserProfileData : RecordOf<UserProfileData, 48> {
  static constexpr int8_t FOLLOWSTATE_NONE = 0;
  static constexpr int8_t FOLLOWSTATE_FOLLOW = 1;    ///< the player has asked to follow
  static constexpr int8_t FOLLOWSTATE_FOLLOWER = 2;  ///< the other has asked
  static constexpr int8_t FOLLOWSTATE_FOLLOW_MUTUAL = 3;

  int32_t encodedUid = 0;
  std::string playerName;
  int32_t playerRank = 0;
  int32_t avatar = 0;
  int32_t gender = 0;
  int32_t area = 0;
  int32_t comment = 0;  ///< see getComment()
  int8_t followState = FOLLOWSTATE_NONE;
  int32_t followRequestSecs = 0;
  std::optional<Bytes> snsProfileImage;
  int32_t lastActiveSec = 0;
  std::string snsId;
  int8_t snsType = 0;
  RECORD_FIELDS(encodedUid, playerName, playerRank, avatar, gender, area, comment, followState,
                followRequestSecs, snsProfileImage, lastActiveSec, snsId, snsType)

  /// The id of the profile comment, 0 to 65,535.
  int32_t getComment() const { return comment >= 0 ? comment : comment + 65536; }
};

/// A creature that somebody gave.
struct PresentLogData : RecordOf<PresentLogData, 50> {
  int32_t encodedUid = 0;
  int32_t playerRank = 0;
  std::string playerName;
  int32_t avatar = 0;
  int32_t itemId = 0;  ///< the creature
  int32_t itemNum = 0;
  int32_t time = 0;
  std::optional<Bytes> snsProfileImage;
  int8_t snsType = 0;
  RECORD_FIELDS(encodedUid, playerRank, playerName, avatar, itemId, itemNum, time, snsProfileImage,
                snsType)
};

struct FriendInfo : RecordOf<FriendInfo, 51> {
  Ptr<FriendlyData> friendlyData;
  MaybeList<Ptr<UserWantedData>> wantedYolkmotes;
  MaybeList<Ptr<PresentLogData>> friendPresentLogDiff;  ///< to be appended to the log
  int32_t lastFriendlyLevel = 0;                        ///< up to which the rewards were seen
  RECORD_FIELDS(friendlyData, wantedYolkmotes, friendPresentLogDiff, lastFriendlyLevel)
};

struct FriendPresentResult : RecordOf<FriendPresentResult, 52> {
  Ptr<FriendlyData> friendlyData;
  Ptr<YolkmoteData> consumedYolkmote;
  int32_t lastFriendly = 0;
  int32_t addFriendly = 0;
  MaybeList<Ptr<PresentLogData>> friendPresentLogDiff;
  int32_t lastFriendlyLevel = 0;
  MaybeList<int32_t> deliveredEventIds;  ///< events in which the present counted as a delivery
  RECORD_FIELDS(friendlyData, consumedYolkmote, lastFriendly, addFriendly, friendPresentLogDiff,
                lastFriendlyLevel, deliveredEventIds)
};

struct FriendAssistResult : RecordOf<FriendAssistResult, 53> {
  Ptr<UserRoomInfo> userRoomInfo;
  int32_t lastFriendly = 0;
  int32_t addFriendly = 0;
  int32_t lastFriendlyLevel = 0;
  RECORD_FIELDS(userRoomInfo, lastFriendly, addFriendly, lastFriendlyLevel)
};

struct UserRoomInfo : RecordOf<UserRoomInfo, 81> {
  int32_t placedYolkmoteId = 0;
  int32_t questionId = 0;                      ///< above 0 when the room has a question
  IdMap<Ptr<KitchenwareData>> kitchenwareMap;  ///< by kitchenware type
  Ptr<FriendlyData> friendlyData;
  int32_t lastFriendlyLevel = 0;
  /// Money presents given so far, a second value, and the limit for this friend if there is one.
  MaybeList<int32_t> friendPresentMoneyParam;
  Ptr<UserAssistData> assistData;  ///< null before the first assist
  int32_t decorationId = 0;
  RECORD_FIELDS(placedYolkmoteId, questionId, kitchenwareMap, friendlyData, lastFriendlyLevel,
                friendPresentMoneyParam, assistData, decorationId)
};

/// A friend helped the player's cooking.
struct AssistInfo : RecordOf<AssistInfo, 82> {
  double aid = 0;
  int32_t encodedUid = 0;
  std::string playerName;
  int32_t playerRank = 0;
  int32_t kitchenwareType = 0;
  int32_t yolkmoteId = 0;
  int32_t finishTimeSecs = 0;
  int32_t usefulId = 0;
  int32_t assistTimeSecs = 0;
  int32_t avatar = 0;
  std::optional<Bytes> snsProfileImage;
  int8_t snsType = 0;
  RECORD_FIELDS(aid, encodedUid, playerName, playerRank, kitchenwareType, yolkmoteId,
                finishTimeSecs, usefulId, assistTimeSecs, avatar, snsProfileImage, snsType)
};

/// A friend gave the player money.
struct UserPresentMoneyData : RecordOf<UserPresentMoneyData, 83> {
  double pid = 0;
  int32_t encodedUid = 0;
  std::string playerName;
  int32_t playerRank = 0;
  int32_t money = 0;
  int32_t presentTimeSecs = 0;
  int32_t avatar = 0;
  std::optional<Bytes> snsProfileImage;
  int8_t snsType = 0;
  RECORD_FIELDS(pid, encodedUid, playerName, playerRank, money, presentTimeSecs, avatar,
                snsProfileImage, snsType)
};

struct UserAssistData : RecordOf<UserAssistData, 84> {
  int32_t num = 0;  ///< assists that the player has given today, in all rooms
  RECORD_FIELDS(num)
};

/// A friend's answer to the question in the player's room.
struct QuestionInfo : RecordOf<QuestionInfo, 99> {
  int32_t encodedUid = 0;
  int32_t avatar = 0;
  std::string friendName;
  int32_t questionId = 0;
  int32_t choiceIndex = 0;
  std::optional<Bytes> snsProfileImage;
  int8_t snsType = 0;
  RECORD_FIELDS(encodedUid, avatar, friendName, questionId, choiceIndex, snsProfileImage, snsType)
};

}  // namespace yolkmote
