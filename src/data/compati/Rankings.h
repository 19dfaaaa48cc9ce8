#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// Where the player stands in one content of a ranking event.
struct RankingInfo : RecordOf<RankingInfo, 38> {
  int32_t contentIndex = 0;  ///< in the contents of the RankingDef
  int32_t type = 0;
  std::string contentTitle;
  int32_t argi = 0;
  bool showOnly = false;  ///< the player is never merged into the top list
  bool guild = false;
  std::string desc;
  int32_t myPoint = 0;
  int32_t myRoughPlace = 0;                  ///< 0 or less: unranked
  MaybeList<Ptr<RankingRecord>> topRecords;  ///< highest points first
  int32_t rewardId = 0;
  MaybeList<Value> rewardPlaceAndPoint;
  int32_t topRecordSizeMax = 0;
  int32_t totalPoint = 0;  ///< of all players together
  RECORD_FIELDS(contentIndex, type, contentTitle, argi, showOnly, guild, desc, myPoint,
                myRoughPlace, topRecords, rewardId, rewardPlaceAndPoint, topRecordSizeMax,
                totalPoint)
};

/// A row of the top list.
struct RankingRecord : RecordOf<RankingRecord, 36> {
  int32_t point = 0;
  int32_t encodeUid = 0;
  std::string playerName;
  int32_t avatar = 0;
  int32_t snsType = 0;
  std::optional<Bytes> snsProfileImage;
  RECORD_FIELDS(point, encodeUid, playerName, avatar, snsType, snsProfileImage)
};

}  // namespace yolkmote
