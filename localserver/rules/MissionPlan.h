#pragma once

#include "data/compati/ItemParam.h"

namespace yolkmote::server {

enum class Deed {
  COOKED,  ///< its subject is the creature
  TOUCHED,
  USED_ITEM,  ///< its subject is the useful item
  CHANGED_ROOM,
  MADE_FRIEND,
  LEVEL,  ///< counted by the missions themselves
  ASSISTED,
  DELIVERED,
};

/// What a mission asks for and brings. The game is told it with the mission.
struct MissionPlan {
  enum Group { NORMAL, DAILY, EVENT };

  int32_t id = 0;  ///< of the definition, and of the title
  Group group = NORMAL;
  int32_t number = 0;
  Deed deed = Deed::COOKED;
  int32_t goal = 0;
  ItemParam reward;
  int32_t subject = 0;     ///< 0: any
  int32_t category = -1;   ///< of the creature; -1: any
  int32_t forerunner = 0;  ///< whose count this one carries on
};

/// As content/server/missions.json has them, by id.
IdMap<MissionPlan> readMissionPlans(const Value& document);

}  // namespace yolkmote::server
