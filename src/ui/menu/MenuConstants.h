#pragma once

#include <cstdint>

namespace yolkmote {

/// The words in which screens speak to the permanent menu.
struct MenuConstants {
  static constexpr int32_t VISIBLE_NONE = 1, VISIBLE_ON_UPPER_SPRITE = 2,
                           VISIBLE_ON_LOWER_SPRITE = 4, BTN_BACK = 8, BTN_ROOM = 16,
                           VISIBLE_UPPER_ABILITY = 32, VISIBLE_LOWER_ABILITY = 64;
  static constexpr int32_t VISIBLE_ON_LOWER_BACK = 12,
                           VISIBLE_ON_LOWER_SPRITE_WITHOUT_ROOM_BUTTON = 12,
                           VISIBLE_ON_LOWER_SPRITE_WITHOUT_LOWER_ABILITY = 28,
                           VISIBLE_ON_WITHOUT_LOWER_ABILITY = 30,
                           VISIBLE_ON_SPRITE_WITH_UPPER_ABILITY = 38, VISIBLE_ON_UPPER_UI_ALL = 66,
                           VISIBLE_ON_LOWER_SPRITE_WITH_LOWER_ABILITY = 68,
                           VISIBLE_ON_WITHOUT_LOWER_BUTTON = 70,
                           VISIBLE_ON_LOWER_UI_WITHOUT_ROOM_BUTTON = 76,
                           VISIBLE_ON_WITHOUT_ROOM_BUTTON = 78, VISIBLE_ON_LOWER_UI_ALL = 92,
                           VISIBLE_ON_ALL = 94;

  /// What the server is told before a main screen opens; each is also the type of its request.
  enum State {
    STATE_HOME = 60,
    STATE_SHOP = 62,
    STATE_FRIEND = 63,
    STATE_OPENING = 77,
    STATE_COOKING = 141,
    STATE_COLLECTION = 142,
    STATE_GACHA = 143,
    STATE_MISSION = 144,
    STATE_PROFILE = 145,
    STATE_DECORATION = 146,
    STATE_LINKAGE = 147,
    STATE_OPTION = 148,
    STATE_AR = 149,
    STATE_RANKING = 150
  };
};

}  // namespace yolkmote
