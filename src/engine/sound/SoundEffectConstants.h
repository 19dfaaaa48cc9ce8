#pragma once

namespace yolkmote {

/// Every sound of the game by the moment that plays it: the name of a file under rsrc/sound, or
/// under rsrc/music for the three BGM names.
struct SoundEffectConstants {
  // The home screen: room, creature, the voices of its buttons.
  static constexpr const char* HOME_HEAVEN_VOICE1 = "voice_heaven1";
  static constexpr const char* HOME_HEAVEN_VOICE2 = "voice_heaven2";
  static constexpr const char* HOME_HEAVEN_VOICE3 = "voice_heaven3";
  static constexpr const char* HOME_HEAVEN_VOICE4 = "9969";
  static constexpr const char* HOME_HEAVEN_SHAKE = "egg_shake";
  static constexpr const char* HOME_HEAVEN_LANDING = "heaven_burning";
  static constexpr const char* HOME_HEAVEN_SHINE = "heaven_shine";
  static constexpr const char* HOME_HEAVEN_SHOOT = "tap_mockmote";
  static constexpr const char* HOME_YOLKMOTE_TAP_1 = "put_egg";
  static constexpr const char* HOME_YOLKMOTE_TAP_2 = "tap_mockmote";
  static constexpr const char* HOME_ITEM_GET = "popup_open_item";
  static constexpr const char* HOME_TAP_BALLOON = "Tap_Balloon";
  static constexpr const char* HOME_CAMERA_BUTTON1 = "voice_camera1";
  static constexpr const char* HOME_CAMERA_BUTTON2 = "voice_camera2";
  static constexpr const char* HOME_CAMERA_BUTTON3 = "voice_camera3";
  static constexpr const char* HOME_CAMERA_BUTTON4 = "voice_camera_def";
  static constexpr const char* HOME_CHALLENGE_BUTTON = "voice_challenge_def";
  static constexpr const char* HOME_COLLECTION_BUTTON1 = "voice_collection1";
  static constexpr const char* HOME_COLLECTION_BUTTON2 = "voice_collection2";
  static constexpr const char* HOME_COLLECTION_BUTTON3 = "voice_collection_def";
  static constexpr const char* HOME_EVENT_BUTTON1 = "voice_event_def";
  static constexpr const char* HOME_EVENT_BUTTON2 = "voice_event1";
  static constexpr const char* HOME_FRIEND_BUTTON1 = "voice_friend1";
  static constexpr const char* HOME_FRIEND_BUTTON2 = "voice_friend_def";
  static constexpr const char* HOME_GACHA_BUTTON1 = "voice_gacha2";
  static constexpr const char* HOME_PROFILE_BUTTON1 = "voice_profile_def";
  static constexpr const char* HOME_ROOMDECO_BUTTON1 = "voice_roomdeco";
  static constexpr const char* HOME_ROOMDECO_BUTTON2 = "voice_roomdeco_def";
  static constexpr const char* HOME_SHOP_BUTTON1 = "voice_shop1";
  static constexpr const char* HOME_SHOP_BUTTON2 = "voice_shop2";
  static constexpr const char* HOME_SHOP_BUTTON3 = "voice_shop_def";
  static constexpr const char* HOME_USEFUL_BUTTON1 = "voice_useful_def";
  static constexpr const char* HOME_CHALLENGE_CLEAR = "challenge_clear";
  static constexpr const char* HOME_CATCH_HIDDEN_YOLKMOTE = "catch_yolkmote";

  // Buttons and shared dialogs.
  static constexpr const char* BUTTON_OK = "btn_ok";
  static constexpr const char* BUTTON_CANCEL = "btn_cancel";
  static constexpr const char* BUTTON_NORMAL = "btn_normal";
  static constexpr const char* BUTTON_CLOSE = "btn_close";
  static constexpr const char* BUTTON_PUSH = "btn_push";
  static constexpr const char* BUTTON_OPEN = "btn_open";
  static constexpr const char* BUTTON_SHARE_SCREENSHOT = "capture";
  static constexpr const char* DIALOG_ITEM_GET = "get_item";
  static constexpr const char* DIALOG_LEVELUP = "level_up";
  static constexpr const char* DIALOG_LUCKY_CHANCE = "lucky";
  static constexpr const char* DIALOG_PRESENT = "MaxComboSuccess";
  static constexpr const char* SHOP_BUY_ITEM = "buy_item";

  // The title.
  static constexpr const char* TITLE_CALL = "title_call";
  static constexpr const char* TITLE_START_VOICE = "TopYolkmote_koke";
  static constexpr const char* TITLE_START_SE = "title_soy";

  // Cooking, its roulette, utensils, gacha.
  static constexpr const char* ROULETTE_CARTAIN = "curtain";
  static constexpr const char* ROULETTE_START = "check";
  static constexpr const char* ROULETTE_DRUM_ROLL = "drumroll_A";
  static constexpr const char* ROULETTE_DRUM_ROLL_FINISH = "drumroll_finish_B";
  static constexpr const char* ROULETTE_SUCCESS_TEXT = "succeed";
  static constexpr const char* ROULETTE_SUCCESS = "discover";
  static constexpr const char* ROULETTE_FAILED_TEXT = "failed";
  static constexpr const char* ROULETTE_FAILED = "failed_yolkmote";
  static constexpr const char* ROULETTE_HAPPENING_TEXT = "happening";
  static constexpr const char* COOKING_DONE = "Cook_Finish";
  static constexpr const char* COOKING_PAGE_NEXT = "Recipe_PageNext";
  static constexpr const char* COOKING_START_ANIME = "egg_jump";
  static constexpr const char* COOKING_CHOP_BOARD_SE = "ChopBoard_Cooking";
  static constexpr const char* COOKING_PAN_SE = "Pan_Cooking";
  static constexpr const char* COOKING_POT_SE = "Pot_Cooking";
  static constexpr const char* COOKING_MICROWAVE_SE = "Microwave_Cooking";
  static constexpr const char* COOKING_LEARNING_BTN = "Learning";
  static constexpr const char* COOKING_LEARNING_DIALOG = "Learning_jin";
  static constexpr const char* COOKING_LEARNING_VOICE_A = "0030";
  static constexpr const char* COOKING_LEARNING_VOICE_B = "0031";
  static constexpr const char* COOKING_LEARNING_VOICE_C = "0032";
  static constexpr const char* UTENSIL_MICROWAVE = "microwave_opened";
  static constexpr const char* GACHA_EGG_SHOOT = "pon";
  static constexpr const char* GACHA_EGG_CRACK = "egg_crack";
  static constexpr const char* GACHA_EGG_FLY = "take_off";

  // Music.
  static constexpr const char* BGM_YOLKO_HOME = "Home";
  static constexpr const char* BGM_TITLE_HOME = "Title_home";
  static constexpr const char* BGM_SHOP = "Shop";
};

}  // namespace yolkmote
