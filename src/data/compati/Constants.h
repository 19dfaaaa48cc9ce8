/*
 * Holds fixed numbers and words, grouped in structs that are mostly records with an empty field
 * list. The values are static constexpr, so code reads them through the struct's name and needs no
 * object, and a record of such a type has no field values of its own. Groups number their values
 * independently, so an int has a meaning only together with its group. MissionWords is a plain
 * base instead of a record, which lets several mission records offer the same words.
 */
#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

// Tag 12 is the first one free for records: in the enum of CompatibleDataIO the built-in tags run
// from ID_NULL, 0, to ID_SHORT, 11. The empty field list means that forEachField() visits nothing
// here.
struct CommonConstants : RecordOf<CommonConstants, 12> {
  RECORD_FIELDS()

  static constexpr int32_t PLATFORM_UNKNOWN = -1;
  // Passed to LinkageDef::getUrl(), these act as list positions that are clamped.
  // PLATFORM_UNKNOWN, -1, then gets the same address as iOS, and PLATFORM_OTHER, 3, gets the last
  // of a shorter list.
  static constexpr int32_t PLATFORM_IOS = 0;
  static constexpr int32_t PLATFORM_ANDROID = 1;
  static constexpr int32_t PLATFORM_WINDOWS = 2;
  static constexpr int32_t PLATFORM_OTHER = 3;

  static constexpr int32_t GENDER_MALE = 0;
  static constexpr int32_t GENDER_FEMALE = 1;

  // Compare these by content: == between two const char* compares addresses. The words for
  // Chinese, "cn" and "tw", are country codes and not the ISO language code "zh", so a device's
  // language code can't be matched to them directly.
  static constexpr const char* LOCALE_ALL = "all";
  static constexpr const char* LOCALE_JA = "ja";
  static constexpr const char* LOCALE_EN = "en";
  static constexpr const char* LOCALE_KO = "ko";
  static constexpr const char* LOCALE_CN = "cn";
  static constexpr const char* LOCALE_TW = "tw";
  static constexpr const char* LOCALE_PT = "pt";
  static constexpr const char* LOCALE_ID = "id";
  static constexpr const char* LOCALE_TH = "th";
  static constexpr const char* LOCALE_VI = "vi";

  static constexpr int32_t COUNTRY_CODE_ALL = 0;
  static constexpr int32_t COUNTRY_CODE_JA = 1;
  static constexpr int32_t COUNTRY_CODE_US = 2;
};

// Numbers repeat between the groups below: 3 is a phone, an inquiry, a useful item or Facebook,
// depending on the group.
struct YolkmoteConstants : RecordOf<YolkmoteConstants, 47> {
  RECORD_FIELDS()

  // What was touched: the index into the touch rewards and the pending touch counters.
  static constexpr int32_t TOUCH_INDEX_YOLKMOTE = 0;  ///< the creature itself
  // The values are positions, so a new kind of touch belongs at the end; one put in between would
  // shift the rewards and counters of those after it.
  static constexpr int32_t TOUCH_INDEX_VOICE = 1;     ///< a touch that plays a voice
  static constexpr int32_t TOUCH_INDEX_REMOTE = 2;
  static constexpr int32_t TOUCH_INDEX_PHONE = 3;
  static constexpr int32_t TOUCH_INDEX_SAUCE = 4;
  static constexpr int32_t TOUCH_INDEX_SOY_SAUCE = 5;
  static constexpr int32_t TOUCH_INDEX_SOY_SAUCE_FISH = 6;
  static constexpr int32_t TOUCH_INDEX_SOY_SAUCE_FISH_GOLD = 7;
  static constexpr int32_t TOUCH_INDEX_HEAVEN = 8;

  // Entries of the home menu.
  static constexpr int32_t MENU_LINKAGE = 0;    ///< collaborations
  static constexpr int32_t MENU_WATCHWORD = 1;  ///< promo code
  static constexpr int32_t MENU_HELP = 2;
  static constexpr int32_t MENU_INQUIRY = 3;
  static constexpr int32_t MENU_OPTION = 4;
  static constexpr int32_t MENU_TITLE = 5;
  static constexpr int32_t MENU_INFO = 6;
  static constexpr int32_t MENU_BLOCK = 7;

  // Categories of the shop.
  static constexpr int32_t SHOP_PURCHASE_METAL = 0;
  static constexpr int32_t SHOP_PURCHASE_MONEY = 1;
  static constexpr int32_t SHOP_UTENSIL = 2;
  static constexpr int32_t SHOP_USEFUL = 3;
  static constexpr int32_t SHOP_DECORATION = 4;
  static constexpr int32_t SHOP_AVATAR = 5;
  static constexpr int32_t SHOP_STAMP = 6;
  static constexpr int32_t SHOP_SET_ITEM = 7;

  // Tabs of the collection.
  static constexpr int32_t COLLECTION_NUMBER = 0;
  static constexpr int32_t COLLECTION_CATEGORY = 1;
  static constexpr int32_t COLLECTION_AREA = 2;
  static constexpr int32_t COLLECTION_EVENT = 3;

  // Where a picture is shared to. Not the numbers of linked accounts: see TuvConstants.
  static constexpr int32_t SNS_TWITTER = 0;
  // Only Twitter has the same number in both sets, 0. Facebook is 3 here and 1 in TuvConstants,
  // where 3 isn't a network at all, so a mix-up goes unnoticed as long as only Twitter is tried.
  static constexpr int32_t SNS_INSTAGRAM = 1;
  static constexpr int32_t SNS_LINE = 2;
  static constexpr int32_t SNS_FACEBOOK = 3;
  static constexpr int32_t SNS_KAKAO = 4;
  static constexpr int32_t SNS_PLURK = 5;
  static constexpr int32_t SNS_WEIBO = 6;
  static constexpr int32_t SNS_WEIXIN = 7;

  // What is shared.
  static constexpr int32_t SHARE_AR_IMAGE = 0;
  static constexpr int32_t SHARE_AR_VIDEO = 1;
  static constexpr int32_t SHARE_HIDE_YOLKO = 2;
  static constexpr int32_t SHARE_WANTED = 3;
  static constexpr int32_t SHARE_YOLKO_IMAGE = 4;  ///< a creature's card
  static constexpr int32_t SHARE_DIALOG = 5;       ///< a picture named by a mail from the server

  // The notifications that the player accepts.
  static constexpr int32_t PUSH_PERMIT_INFO = 1;
  // Each permit is a bit of its own, so that one int holds any choice: info and friends' creatures
  // together are 1 + 4 = 5. Test a permit with &, not with ==.
  static constexpr int32_t PUSH_PERMIT_COOK = 2;
  static constexpr int32_t PUSH_PERMIT_FRIEND_PRESENT_YOLKO = 4;
  static constexpr int32_t PUSH_PERMIT_FRIEND_PRESENT_YP = 8;
  static constexpr int32_t PUSH_PERMIT_DELUSION = 16;
  // The sum of the five bits, 1 + 2 + 4 + 8 + 16. A sixth permit would be 32 and raise this to 63.
  static constexpr int32_t PUSH_PERMIT_ALL = 31;

  // Fixed ids and limits.
  static constexpr int32_t USEFUL_ID_HURRY_GOLD = 62;
  static constexpr int32_t USEFUL_ID_HURRY_SILVER = 63;
  static constexpr int32_t MAX_GACHA_COLLECT = 10;
  static constexpr int32_t NUM_PREFECTURES = 47;
  static constexpr int32_t NUM_COMMENTS = 1;
  static constexpr int32_t NUM_WANTED = 3;
  static constexpr int32_t MAX_LOGS = 20;
  static constexpr int32_t MAX_OTHERS_LOGS = 5;
  static constexpr int32_t MAX_KEEP_LOG_DAYS = 7;
  static constexpr int32_t NUM_TOUCH_TEXT = 3;
};

/// Shared by everything that describes a mission.
struct MissionWords {
  // The value that MissionDef::counterType starts with.
  static constexpr int32_t TYPE_NONE = 0;
  static constexpr int32_t TYPE_ACCUMULATION = 1;
  static constexpr int32_t TYPE_ONETIME = 2;
  static constexpr int32_t TYPE_COUNTER = 3;
  // Conditions are told by text, not by number, so spelling and capitals count.
  static constexpr const char* CONDITION_COOKING_CATEGORY = "CookingCategory";
  static constexpr const char* CONDITION_YOLKMOTE_TARGET = "YolkmoteTarget";
  static constexpr const char* CONDITION_USE_USEFUL_ITEM = "UseUsefulItem";
};

// Adds only the tag: the words come from MissionWords, which MissionDef also derives from under
// its own tag, 21.
struct MissionConstants : RecordOf<MissionConstants, 23>, MissionWords {
  RECORD_FIELDS()
};

struct TuvConstants : RecordOf<TuvConstants, 13> {
  RECORD_FIELDS()

  // Networks that an account can be linked to.
  static constexpr int32_t SNS_NONE = -1;
  // These agree with the snsType fields of Friends.h. Those fields start at 0, which reads as
  // Twitter and not as SNS_NONE.
  static constexpr int32_t SNS_TWITTER = 0;
  static constexpr int32_t SNS_FACEBOOK = 1;

  // Words of the server that this game has no use for.
  static constexpr int32_t ID_CHARA_MAX = 99;
  static constexpr int32_t ID_MAIN_STORYGROUP = 1;
  static constexpr int32_t NUM_QUIZ_OPTIONS = 4;
  static constexpr int32_t NUM_QUIZ_TWO_OPTIONS = 2;
  static constexpr int32_t NUM_ELIMINATION_QUIZ_OPTIONS = 5;
  static constexpr int32_t NUM_NORMAL_QUIZZES = 4;
  static constexpr int32_t QUIZ_RATING_DECIMAL_DIGIT = 1000;
  static constexpr int32_t QUIZ_RATING_MAX = 10000000;
  // Equals -QUIZ_RATING_OFFSET * QUIZ_RATING_DECIMAL_DIGIT, that is -3000 * 1000, but is written
  // out, so it doesn't follow when one of the two changes.
  static constexpr int32_t QUIZ_RATING_INITIAL = -3000000;
  static constexpr int32_t QUIZ_RATING_OFFSET = 3000;
  static constexpr int32_t QUIZ_DIFFICULY_UNKNOWN_RATING = 25;
  static constexpr int32_t QUIZ_GUILDPOINT_DECIMAL_DIGIT = 1000;
  static constexpr int32_t QUIZ_GUILDPOINT_MAX = 10000000;
  static constexpr int32_t NUM_QUEST_MEMBERS = 4;
  static constexpr int32_t NUM_JOBS = 4;
  static constexpr int32_t NUM_JOB_BOOKS = 7;
  static constexpr int32_t NUM_STATUS_BOOKS = 3;
  static constexpr int32_t MAX_BATTLE_ENEMIES = 3;
  static constexpr int32_t NUM_MISSION_REWARD = 3;
  static constexpr int32_t TIME_ATTACK_PRECISION = 10;
  static constexpr int32_t TIME_ATTACK_MAX = 90000;
  static constexpr int32_t TYPE_ROOM_PUBLIC = 0;
  static constexpr int32_t TYPE_ROOM_SPECIFIC_JOB = 1;
  static constexpr int32_t TYPE_ROOM_PRIVATE = 2;
  static constexpr int32_t TYPE_ROOM_PROHIBIT = 3;
  static constexpr int32_t TYPE_ROOM_RENTAL = 4;
  static constexpr int32_t TYPE_ROOM_ALL_RENTAL = 5;
  static constexpr int32_t TYPE_ROOM_EVENT = 6;
  static constexpr int32_t STATE_MEMBER_ACTIVE = 0;
  static constexpr int32_t STATE_MEMBER_READY = 1;
  static constexpr int32_t STATE_MEMBER_PREPARE = 2;
  static constexpr int32_t STATE_MEMBER_SUSPEND = 3;
  static constexpr int32_t STATE_MEMBER_DISCONNECTED = 4;
  static constexpr int32_t STATE_MEMBER_LOST = 5;
  static constexpr int32_t TYPE_PLAYSTYLE_NONE = 0;
  static constexpr int32_t TYPE_PLAYSTYLE_LEVEL = 1;
  static constexpr int32_t TYPE_PLAYSTYLE_BEGINNER = 2;
  static constexpr int32_t TYPE_PLAYSTYLE_EXPERT = 3;
  static constexpr int32_t TYPE_PLAYSTYLE_MATERIAL = 4;
  static constexpr int32_t TYPE_PLAYSTYLE_RARE = 5;
  // The count of the styles above, 0 to 5, and not a style itself. A new style would take 6 and
  // move this to 7.
  static constexpr int32_t TYPE_PLAYSTYLE_NUM = 6;
  // Giving up is -1, which is true as a condition just like a victory, so compare with the names
  // instead of testing for non-zero.
  static constexpr int32_t BATTLERESULT_GIVEUP = -1;
  static constexpr int32_t BATTLERESULT_DEFEAT = 0;
  static constexpr int32_t BATTLERESULT_VICTORY = 1;
  static constexpr int32_t CHAT_MAX_TEXTLINES = 10;
};

}  // namespace yolkmote
