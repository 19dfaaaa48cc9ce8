#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// The words and numbers that the client and the game server agree on.
struct TuvServletConstants : RecordOf<TuvServletConstants, 15> {
  RECORD_FIELDS()

  // Form fields of the requests, by servlet.
  static constexpr const char* REQUEST_PARAM_UIID = "u";          ///< entrance, report, takeover
  static constexpr const char* REQUEST_PARAM_APP_VERSION = "v";   ///< entrance
  static constexpr const char* REQUEST_PARAM_APP_PLATFORM = "p";  ///< entrance
  static constexpr const char* REQUEST_PARAM_COMPATIBLE_VERSION = "c";  ///< entrance
  static constexpr const char* REQUEST_PARAM_IDFV = "i";                ///< entrance
  static constexpr const char* REQUEST_PARAM_LOCALE = "l";              ///< entrance, takeover
  static constexpr const char* REQUEST_PARAM_NO_REDIRECT = "n";         ///< entrance
  static constexpr const char* REQUEST_PARAM_SESSION = "s";             ///< main
  static constexpr const char* REQUEST_PARAM_ENCRYPTED = "e";           ///< main
  static constexpr const char* REQUEST_PARAM = "r";
  static constexpr const char* REQUEST_PARAM_UID = "ui";                 ///< report
  static constexpr const char* REQUEST_PARAM_LOG = "log";                ///< report
  static constexpr const char* REQUEST_PARAM_TAKEOVER = "t";             ///< takeover
  static constexpr const char* REQUEST_PARAM_TAKEOVER_PLATFROM = "tp";   ///< takeover
  static constexpr const char* REQUEST_PARAM_TAKEOVER_PASSWORD = "pwt";  ///< takeover
  static constexpr const char* REQUEST_PARAM_DIRECT = "d";               ///< direct
  static constexpr const char* REQUEST_PARAM_DIRECT_APPPLATFORM = "a";   ///< direct

  // The signed byte that opens every answer.
  static constexpr int32_t RESPONSE_PLAIN = 125;  ///< a codec value follows
  /// the rest is enciphered with the session key
  static constexpr int32_t RESPONSE_ENCRYPTED = 78;
  /// likewise; its first byte is the sequence of the request
  static constexpr int32_t RESPONSE_ENCRYPTED_WITH_SEQUENCE = 64;
  static constexpr int32_t RESPONSE_ERROR_OTHERS = -1;
  static constexpr int32_t RESPONSE_SESSION_CLOSED = -2;  ///< log in again and resend
  static constexpr int32_t RESPONSE_MAINTENANCE = -3;
  static constexpr int32_t RESPONSE_CONGESTION = -4;
  static constexpr int32_t RESPONSE_UNAVAILABLE = -5;
  static constexpr int32_t RESPONSE_INVALID_REQUEST = -6;
  static constexpr int32_t RESPONSE_NOT_ALLOWED = -7;
  static constexpr int32_t RESPONSE_REJECT_WITH_MESSAGE = -8;  ///< a text for the player follows
  static constexpr int32_t RESPONSE_DECRYPT_ERROR = -9;

  // What opens the answer of the entrance.
  /// [[14, master-data version, country code], session id, session key, resource URL]
  static constexpr int32_t ENTRANCE_RESPONSE_OK = 14;
  /// [[7], host to log in at]
  static constexpr int32_t ENTRANCE_RESPONSE_REDIRECT = 7;
  /// [[11]]: the app is too old
  static constexpr int32_t ENTRANCE_RESPONSE_NEED_UPDATE = 11;

  // What opens the answer of the takeover; the new installation id follows a success.
  static constexpr int32_t TAKEOVER_RESPONSE_SUCCESS = 25;
  static constexpr int32_t TAKEOVER_RESPONSE_INVALID_CODE = 21;
  static constexpr int32_t TAKEOVER_RESPONSE_CODE_PUBLISHED_SAME_UIID = 34;
  static constexpr int32_t TAKEOVER_RESPONSE_UNKNOWN_ERROR = 42;

  // Codes of the answer to a chosen player name.
  static constexpr int32_t RESPONSE_SET_PLAYERNAME_CORRECT = 0;
  static constexpr int32_t RESPONSE_SET_PLAYERNAME_INVALID = 1;
  static constexpr int32_t RESPONSE_SET_PLAYERNAME_OVER = 2;
  static constexpr int32_t RESPONSE_SET_PLAYERNAME_NOT_ENOUGH = 3;
  static constexpr int32_t RESPONSE_SET_PLAYERNAME_BAD = 4;

  // Result codes of single requests.
  // GENERAL_FRIEND_REQUEST_FOLLOW
  static constexpr int32_t SUCCESS = 0;
  static constexpr int32_t SUCCESS_MUTUAL = 1;
  static constexpr int32_t FAIL_OVER_FOLLOWERS = -1;
  static constexpr int32_t FAIL_ALREADY_FOLLOW = -2;
  static constexpr int32_t FAIL_OVER_FOLLOWERS_SELF = -3;
  static constexpr int32_t FAIL_OVER_FRIENDS = -4;
  static constexpr int32_t FAIL_OVER_FRIENDS_SELF = -5;
  // GENERAL_PRESENT_TO_FRIEND, GENERAL_PRESENT_TO_FRIEND_AT_FREE, GENERAL_PRESENT_TO_FRIEND_AT_YP
  static constexpr int32_t FRIEND_PRESENT_WARN_NOT_MUTUAL = -1;
  static constexpr int32_t FRIEND_PRESENT_WARN_NOT_WANTED = -2;
  // GENERAL_PRESENT_MONEY_TO_FRIEND
  static constexpr int32_t FRIEND_PRESENT_MONEY_WARN_ZERO = -3;
  // FRIEND_ASSIST
  static constexpr int32_t FRIEND_ASSIST_WARN_NOT_COOKING = -1;
  static constexpr int32_t FRIEND_ASSIST_WARN_COMPLETED = -2;
  static constexpr int32_t FRIEND_ASSIST_WARN_EXISTS_USEFUL = -3;
  // COOKING_START
  static constexpr int32_t COOKING_START_WARN_OUT_OF_TERM = 0;
  // COOKING_CANCEL
  static constexpr int32_t COOKING_CANCEL_WARN_COMPLETED = 0;
  // COOKING_HURRY_UP, COOKING_HURRY_UP_BY_USEFUL
  static constexpr int32_t COOKING_HURRY_UP_WARN_COMPLETED = 0;
  // COOKING_HURRY_UP_BY_USEFUL
  static constexpr int32_t COOKING_HURRY_UP_WARN_OUT_OF_TERM = 1;
  // HOME_USE_CODE
  static constexpr int32_t USE_CODE_FAILED_NOTFOUND = -1;
  static constexpr int32_t USE_CODE_FAILED_USED = -2;
  static constexpr int32_t USE_CODE_FAILED_LIMIT = -3;
  static constexpr int32_t USE_CODE_FAILED_ACQUIRED = -4;
  // RANKING_DELIVER, RANKING_DELIVER_ALL
  static constexpr int32_t FAIL_RANKING_INVALID = -1;
  static constexpr int32_t FAIL_RANKING_NOT_FOUND = -2;
  // gacha draws
  static constexpr int32_t ERROR_GACHA_NOT_PLAYABLE = 0;

  // Extra responses behind an answer. These are texts: the key, then the value.
  /// master-data version
  static constexpr const char* RESPONSE_EXTRA_RELOAD_SETTING = "reload_setting:";
  static constexpr const char* RESPONSE_EXTRA_NUM_PRESENTS = "prs:";  ///< unread,friendPresents
  /// followers,friends
  static constexpr const char* RESPONSE_EXTRA_NUM_FOLLOWERS = "num_followers:";
  static constexpr const char* RESPONSE_EXTRA_NUM_FOLLOWS = "num_follows:";  ///< follows,friends
  /// network:rate,network:rate,...
  static constexpr const char* RESPONSE_EXTRA_RATE_INTER_ADS = "interstitialads:";
  static constexpr const char* RESPONSE_EXTRA_RATE_BANNER_ADS = "bannerads:";  ///< likewise
  static constexpr const char* RESPONSE_EXTRA_RATE_VIDEO_ADS = "videoads:";    ///< likewise
  /// network,network,...
  static constexpr const char* RESPONSE_EXTRA_PRIORITY_VIDEO_ADS = "priorityvideoads:";
  /// acquired,restSecs
  static constexpr const char* RESPONSE_EXTRA_VIDEO_AD_REWARD = "video_ad_reward:";
  static constexpr const char* RESPONSE_EXTRA_TOUCH = "touch:";  ///< money to add
  /// the new balance of free money
  static constexpr const char* RESPONSE_EXTRA_TOUCH_UPDATE = "touch_u:";
  static constexpr const char* RESPONSE_EXTRA_NEW_FRIEND = "new_friend:";        ///< count
  static constexpr const char* RESPONSE_EXTRA_PRESENT_MONEY = "present_money:";  ///< count
  static constexpr const char* RESPONSE_EXTRA_ASSIST = "assist:";                ///< count
  static constexpr const char* RESPONSE_EXTRA_HIDE_YOLKO = "hideyolko:";         ///< id
  static constexpr const char* RESPONSE_EXTRA_OFFERWALL = "offerwall:";          ///< 0 or 1
  /// game-clock seconds
  static constexpr const char* RESPONSE_EXTRA_MONTHLY_PREMIUM_BONUS = "monthly:";
  static constexpr const char* RESPONSE_EXTRA_NOTICE_PREMIUM = "n_pre:";  ///< game-clock seconds
  static constexpr const char* RESPONSE_EXTRA_MENU_ITEMS = "menu:";  ///< entries of the home menu
  static constexpr const char* RESPONSE_EXTRA_TOUCH_COUNT = "touch_count:";  ///< count

  // These are lists: the key, then the values.
  /// A MissionData, or a list of MissionData and [key, value] where a negative value ends the
  /// mission; the keys of the daily missions, null keeps them; [game-clock time of next supply].
  static constexpr const char* RESPONSE_EXTRA_MODIFIED_MISSION = "m_mod:";
  static constexpr const char* RESPONSE_EXTRA_TOUCH_INFO = "touch_info:";  ///< TouchInfo
  /// map of item-set id to SetItemBuyData
  static constexpr const char* RESPONSE_EXTRA_SET_ITEM = "set_item:";
  static constexpr const char* RESPONSE_EXTRA_ABILITY = "ability:";  ///< list of UserAbilityData
  static constexpr const char* RESPONSE_EXTRA_FEATURE = "feature:";  ///< list of ints
  /// list of KitchenwareData
  static constexpr const char* RESPONSE_EXTRA_KITCHENWARE = "kitchenware:";
  /// list of RecipeNoteData
  static constexpr const char* RESPONSE_EXTRA_RECIPE_NOTE = "recipe_note:";
  static constexpr const char* RESPONSE_EXTRA_YOLKMOTE = "yolkmote:";      ///< list of YolkmoteData
  static constexpr const char* RESPONSE_EXTRA_AVATAR = "avatar:";          ///< AvatarInfo
  static constexpr const char* RESPONSE_EXTRA_DECORATION = "decoration:";  ///< DecorationInfo
  static constexpr const char* RESPONSE_EXTRA_STAMP = "stamp:";            ///< StampInfo
  static constexpr const char* RESPONSE_EXTRA_USEFUL = "useful:";          ///< UsefulInfo
  static constexpr const char* RESPONSE_EXTRA_UTENSIL = "utensil:";        ///< UtensilInfo
  static constexpr const char* RESPONSE_EXTRA_LINKAGE = "linkage:";        ///< list of LinkageData
  static constexpr const char* RESPONSE_EXTRA_SNS_LINK_BONUS = "slb:";     ///< GetItemResult
  static constexpr const char* RESPONSE_EXTRA_EVENT = "event:";            ///< list of EventData
  static constexpr const char* RESPONSE_EXTRA_ID_PRESENT = "id_present:";  ///< list of ints
  /// ranking id, points added
  static constexpr const char* RESPONSE_EXTRA_RANKING_POINT_ADD = "rpadd:";
  /// ranking id, points added, list of point thresholds reached, index of the ranking's content
  static constexpr const char* RESPONSE_EXTRA_RANKING_POINT_REWARD = "rpreward:";
  /// ranking id, list of point thresholds reached, content id
  static constexpr const char* RESPONSE_EXTRA_RANKING_GLOBAL_POINT_REWARD = "rgpreward:";

  // These are known and ignored.
  static constexpr const char* RESPONSE_EXTRA_BANNERIDS = "bannerids:";
  static constexpr const char* RESPONSE_EXTRA_UPDATED_DAILY_MISSION = "m_ud:";
  static constexpr const char* RESPONSE_EXTRA_PRIMAL_MISSION = "m_prm:";
  static constexpr const char* RESPONSE_EXTRA_INACTIVE_MISSION = "m_deact:";
  static constexpr const char* RESPONSE_EXTRA_RECENT_MET_DIRTY = "rm_dirty:";
  static constexpr const char* RESPONSE_EXTRA_MENU_BALLOON = "m_balloon:";
  static constexpr const char* RESPONSE_EXTRA_NUM_TASTING_QUIZ = "num_quizzes:";
  static constexpr const char* RESPONSE_EXTRA_CONTRIBUTE_QUIZ_REWARD = "cont_reward:";

  // Texts that the client attaches to a request.
  /// Counts by touch index, "-", bonus sum, "-", last "touch_count:", "-", 1 once touched.
  static constexpr const char* SEND_EXTRA_TOUCH = "send_touch:";
  static constexpr const char* SEND_EXTRA_DROP = "send_drop:";      ///< a TouchEventParam
  static constexpr const char* SEND_EXTRA_HEAVEN = "send_heaven:";  ///< a TouchEventParam
  /// house banners shown since the last one
  static constexpr const char* SEND_EXTRA_SHOW_TFBANNER = "send_show_tfbanner:";
  /// id,times shown
  static constexpr const char* SEND_EXTRA_SHOW_TFBANNER_IDS = "send_show_tfbanner_ids:";
  /// id,times shown
  static constexpr const char* SEND_EXTRA_SHOW_TFINTERSTITIAL = "send_show_tfinter:";

  // Lengths of texts, in UTF-16 units.
  static constexpr int32_t UIID_LENGTH = 36;
  static constexpr int32_t PLAYERNAME_LENGTH_MIN = 2;
  static constexpr int32_t PLAYERNAME_LENGTH_MAX = 8;
  static constexpr int32_t TAKEOVER_CODE_LENGTH = 9;
  static constexpr int32_t TAKEOVER_PASSWORD_LENGTH_MIN = 4;
  static constexpr int32_t TAKEOVER_PASSWORD_LENGTH_MAX = 12;
  static constexpr int32_t PLAYERCOMMENT_LENGTH_MIN = 2;
  static constexpr int32_t PLAYERCOMMENT_LENGTH_MAX = 30;
  static constexpr int32_t MESSAGE_LENGTH_MIN = 2;
  static constexpr int32_t MESSAGE_LENGTH_MAX = 120;
  static constexpr int32_t SUPPORTOR_PRENSET_MESSAGE_LENGTH_MIN = 2;
  static constexpr int32_t SUPPORTOR_PRENSET_MESSAGE_LENGTH_MAX = 15;
  static constexpr int32_t GUILDNAME_LENGTH_MIN = 2;
  static constexpr int32_t GUILDNAME_LENGTH_MAX = 10;
  static constexpr int32_t GUILDCOMMENT_LENGTH_MIN = 2;
  static constexpr int32_t GUILDCOMMENT_LENGTH_MAX = 15;
  static constexpr int32_t GUILDKEY_LENGTH_MIN = 2;
  static constexpr int32_t GUILDKEY_LENGTH_MAX = 10;

  // Scene tags: the top byte of a packet type.
  static constexpr int32_t TAG_GENERAL = 0;
  static constexpr int32_t TAG_HOME = 1;
  static constexpr int32_t TAG_RANKING = 2;
  static constexpr int32_t TAG_SHOP = 3;
  static constexpr int32_t TAG_FRIEND = 4;
  static constexpr int32_t TAG_OPENING = 6;
  static constexpr int32_t TAG_DEBUG = 7;
  static constexpr int32_t TAG_COOKING = 8;
  static constexpr int32_t TAG_COLLECTION = 9;
  static constexpr int32_t TAG_GACHA = 10;
  static constexpr int32_t TAG_MISSION = 11;
  static constexpr int32_t TAG_PROFILE = 12;
  static constexpr int32_t TAG_DECORATION = 13;
  static constexpr int32_t TAG_LINKAGE = 14;
  static constexpr int32_t TAG_OPTION = 15;
  static constexpr int32_t TAG_AR = 16;

  static constexpr int32_t TAGMASK_GENERAL = TAG_GENERAL << 24;
  static constexpr int32_t TAGMASK_HOME = TAG_HOME << 24;
  static constexpr int32_t TAGMASK_RANKING = TAG_RANKING << 24;
  static constexpr int32_t TAGMASK_SHOP = TAG_SHOP << 24;
  static constexpr int32_t TAGMASK_FRIEND = TAG_FRIEND << 24;
  static constexpr int32_t TAGMASK_OPENING = TAG_OPENING << 24;
  static constexpr int32_t TAGMASK_DEBUG = TAG_DEBUG << 24;
  static constexpr int32_t TAGMASK_COOKING = TAG_COOKING << 24;
  static constexpr int32_t TAGMASK_COLLECTION = TAG_COLLECTION << 24;
  static constexpr int32_t TAGMASK_GACHA = TAG_GACHA << 24;
  static constexpr int32_t TAGMASK_MISSION = TAG_MISSION << 24;
  static constexpr int32_t TAGMASK_PROFILE = TAG_PROFILE << 24;
  static constexpr int32_t TAGMASK_DECORATION = TAG_DECORATION << 24;
  static constexpr int32_t TAGMASK_LINKAGE = TAG_LINKAGE << 24;
  static constexpr int32_t TAGMASK_OPTION = TAG_OPTION << 24;
  static constexpr int32_t TAGMASK_AR = TAG_AR << 24;

  // Packet types. A comment tells what the packet carries, its ints in brackets and its objects
  // behind them, and what the server answers. Where nothing is told the packet carries nothing and
  // the answer doesn't matter.
  static constexpr int32_t GENERAL_DUMMY = 0;
  /// [current game-clock seconds]; locale text -> [UserData, list of UserProfileData followed,
  /// [server time offset in seconds], [followers, friends], list of FriendlyData]
  static constexpr int32_t GENERAL_INIT_AT_LOGIN = 10;
  /// like GENERAL_INIT_AT_LOGIN
  static constexpr int32_t GENERAL_RELOGIN = 11;
  static constexpr int32_t GENERAL_PUSH_PACKET = 19;
  /// one store receipt text -> [[code, metal bought, bonus metal, money bought, bonus money], list
  /// of GetItemResult, item-set purchase map, purchase counts]
  static constexpr int32_t GENERAL_PURCHASE = 23;
  /// push token text -> a list when stored (the client then keeps the token)
  static constexpr int32_t GENERAL_PUSH_TOKEN = 25;
  static constexpr int32_t GENERAL_SEND_MESSAGE = 26;
  static constexpr int32_t GENERAL_GET_MESSAGES = 27;
  /// the chosen takeover password -> the issued takeover code
  static constexpr int32_t GENERAL_REQUEST_TAKEOVER_CODE = 28;
  /// the unconsumed Android purchases, each followed by ";", and their signatures likewise ->
  /// [product ids to consume, [metal, bonus metal, money, bonus money], list of GetItemResult,
  /// item-set purchase map, purchase counts]
  static constexpr int32_t GENERAL_PURCHASE_CHECK = 29;
  /// [push-permission bits] -> the bits now stored
  static constexpr int32_t GENERAL_PUSH_PERMIT = 38;
  /// ints: ranking ids -> map of ranking information, or null when none runs
  static constexpr int32_t GENERAL_RANKING_INFO = 51;
  static constexpr int32_t GENERAL_PING = 59;
  static constexpr int32_t GENERAL_ENTER_HOME = 60;
  static constexpr int32_t GENERAL_ENTER_SHOP = 62;
  static constexpr int32_t GENERAL_ENTER_FRIEND = 63;
  /// -> list of SystemMailData
  static constexpr int32_t GENERAL_GET_AVAILABLE_SYSTEM_MAILS = 66;
  static constexpr int32_t PACKET_GET_NUM_FOLLOWERS = 69;
  /// [mail unique key] -> [MailPresentResult, UserProfileData of the sender]
  static constexpr int32_t GENERAL_GET_PRESENT = 72;
  static constexpr int32_t PACKET_GET_PRESENT = GENERAL_GET_PRESENT;
  /// -> [available mails, received mails, MailPresentResult]
  static constexpr int32_t GENERAL_GET_PRESENT_BULK = 73;
  /// -> a list handed to the opening scene
  static constexpr int32_t GENERAL_ENTER_OPENING = 77;
  /// -> [store public key text]
  static constexpr int32_t PACKET_GET_ANDROID_PUBLIC_KEY = 114;
  /// attribution id text -> a list when stored (the client then keeps the id)
  static constexpr int32_t GENERAL_APPSFLYER_UID = 119;
  /// -> the takeover code already issued, or null
  static constexpr int32_t GENERAL_CHECK_TAKEOVER_CODE = 124;
  static constexpr int32_t GENERAL_REQUEST_FOLLOW = 127;
  static constexpr int32_t GENERAL_REQUEST_CHOOSE_COUNTRY = 139;
  static constexpr int32_t GENERAL_ENTER_COOKING = 141;
  static constexpr int32_t GENERAL_ENTER_COLLECTION = 142;
  static constexpr int32_t GENERAL_ENTER_GACHA = 143;
  static constexpr int32_t GENERAL_ENTER_MISSION = 144;
  static constexpr int32_t GENERAL_ENTER_PROFILE = 145;
  static constexpr int32_t GENERAL_ENTER_DECORATION = 146;
  static constexpr int32_t GENERAL_ENTER_LINKAGE = 147;
  static constexpr int32_t GENERAL_ENTER_OPTION = 148;
  static constexpr int32_t GENERAL_ENTER_AR = 149;
  static constexpr int32_t GENERAL_ENTER_RANKING = 150;
  /// -> list of cleared MissionData
  static constexpr int32_t GENERAL_CHECK_CLEARED_MISSION = 159;
  /// [mail unique key] -> MailPresentResult
  static constexpr int32_t GENERAL_READ_INFORMATION = 160;
  /// [encodedUid] -> [code]
  static constexpr int32_t GENERAL_FRIEND_REQUEST_FOLLOW = 162;
  /// [encodedUid]
  static constexpr int32_t GENERAL_FRIEND_REMOVE_FOLLOW = 163;
  /// [slot index, creature id] -> the whole new wanted list
  static constexpr int32_t GENERAL_UPDATE_WANTED = 166;
  /// [encodedUid] -> FriendInfo
  static constexpr int32_t GENERAL_FRIEND_DETAIL = 167;
  /// [encodedUid, creature id, counts as a ranking delivery] -> FriendPresentResult; or [code]; or
  /// -1 when the ranking delivery period has ended
  static constexpr int32_t GENERAL_PRESENT_TO_FRIEND = 168;
  /// [useful item id] -> a result object; -1 when the item cannot be used now
  static constexpr int32_t GENERAL_USE_USEFUL = 189;
  /// asked for its extra responses
  static constexpr int32_t GENERAL_EXTRA = 190;
  /// [tutorial progress]
  static constexpr int32_t PACKET_START_TUTORIAL_GUIDE = 202;
  /// [tutorial progress]
  static constexpr int32_t PACKET_CHECK_AND_START_TUTORIAL_GUIDE = 203;
  /// [tutorial progress]
  static constexpr int32_t PACKET_CHECK_TUTORIAL_GUIDE = 204;
  /// [social network (0 Twitter, 1 Facebook)]; the account id text
  static constexpr int32_t GENERAL_LINK_SNS = 208;
  /// [social network]; the friends' account ids joined by commas -> list of UserProfileData found
  static constexpr int32_t GENERAL_SEARCH_SNS_PROFILE = 209;
  /// [notice flag]
  static constexpr int32_t PACKET_DONE_NOTICE_GUIDE = 210;
  /// [share target, share argument] -> list of GetItemResult granted, or null
  static constexpr int32_t PACKET_SHARED = 217;
  /// ints: the share argument, or nothing -> [ItemParam of the bonus]; or [share-bonus definition
  /// id, waiting share-bonus id]; or null
  static constexpr int32_t PACKET_GET_SHARE_BONUS_PARAM = 218;
  /// [creature id] -> list of UserProfileData of friends who want it
  static constexpr int32_t GENERAL_GET_WANTED_FRIENDS = 219;
  /// the name text -> [[name code], name]
  static constexpr int32_t GENERAL_PROFILE_NAME = 220;
  /// like GENERAL_PRESENT_TO_FRIEND
  static constexpr int32_t GENERAL_PRESENT_TO_FRIEND_AT_FREE = 221;
  /// [social network] -> [1 when the profile picture link to that network was dropped too, else 0]
  static constexpr int32_t GENERAL_UNLINK_SNS = 225;
  /// [encodedUid, amount] of the money earned in the friend's room -> [[money added], FriendlyData,
  /// [friendliness before, added, level before]]; or [negative code]
  static constexpr int32_t GENERAL_PRESENT_MONEY_TO_FRIEND = 228;
  /// [offerwall points] -> [free metal granted]
  static constexpr int32_t GENERAL_GET_OFFERWALL_REWARD = 229;
  /// [share target] or [share target, share argument] -> nothing, or as PACKET_SHARED
  static constexpr int32_t PACKET_TRIED_SHARE = 236;
  /// [video network (0 maio, 1 Tapjoy, 3 nend, 4 Unity Ads, 5 ironSource, 6 house promotion video,
  /// 7 Chartboost)]
  static constexpr int32_t GENERAL_STARTED_VIDEO = 237;
  /// -> video-ad rate text (form of "videoads:")
  static constexpr int32_t GENERAL_GET_VIDEO_RATE = 238;
  /// [house banner id]
  static constexpr int32_t GENERAL_TOUCH_BANNER = 239;
  /// [identified present id] or [id, share target] -> [items, acquired records]
  static constexpr int32_t GENERAL_IDENTIFIED_PRESENT = 240;
  /// like GENERAL_PRESENT_TO_FRIEND
  static constexpr int32_t GENERAL_PRESENT_TO_FRIEND_AT_YP = 241;
  /// [encodedUid] -> [money presents left, video presents left, money presents left over all
  /// friends]
  static constexpr int32_t GENERAL_CHECK_YOLKO_PRESENT = 242;
  /// [house interstitial id]
  static constexpr int32_t GENERAL_TOUCH_IINTERSTITIAL = 243;
  /// ints: the share argument -> as PACKET_GET_SHARE_BONUS_PARAM
  static constexpr int32_t GENERAL_GET_DIALOG_SHARE_BONUS = 247;
  /// [share target, share argument] -> as PACKET_SHARED
  static constexpr int32_t GENERAL_SHARED_DIALOG = 248;

  static constexpr int32_t HOME_CHANGE_DECK = TAGMASK_HOME | 10;
  static constexpr int32_t HOME_ABSORPTION = TAGMASK_HOME | 11;
  static constexpr int32_t HOME_SELL_BOOK = TAGMASK_HOME | 12;
  /// -> [list of money rewards, delusion uses left]
  static constexpr int32_t HOME_DELUSION = TAGMASK_HOME | 186;
  /// -> [TouchInfo, question data, delusion uses left, [1 when a free gacha draw is available],
  /// mail notice icon ids]
  static constexpr int32_t HOME_GET_INFO = TAGMASK_HOME | 187;
  /// [linkage id]
  static constexpr int32_t HOME_LINKAGE_NOTIFY = TAGMASK_HOME | 192;
  /// the code text -> [code; when not negative, element 1 is the number of new unread mails]
  static constexpr int32_t HOME_USE_CODE = TAGMASK_HOME | 193;
  /// [-1 or -2, the voice event] -> [GetItemResult or null]
  static constexpr int32_t HOME_UNLOCK_VOICE = TAGMASK_HOME | 194;
  /// -> TouchInfo or null
  static constexpr int32_t PACKET_GET_YOLKMOTE_VOICE_EVENT_TUTORIAL = TAGMASK_HOME | 205;
  /// -> TouchInfo or null
  static constexpr int32_t PACKET_GET_HEAVEN_EVENT_TUTORIAL = TAGMASK_HOME | 206;
  static constexpr int32_t PACKET_FINISHED_TUTORIAL_GUIDE = TAGMASK_HOME | 207;
  /// -> [items, acquired records, [rewards taken, seconds until the next]]
  static constexpr int32_t HOME_VIDEO_AD_REWARD = TAGMASK_HOME | 212;
  /// -> [assists or null, money presents or null]
  static constexpr int32_t HOME_ASSIST_FROM_FRIEND = TAGMASK_HOME | 230;
  /// -> GetItemResult of the found creature
  static constexpr int32_t HOME_HIDE_YOLKO = TAGMASK_HOME | 231;
  /// ints: the share argument -> as PACKET_GET_SHARE_BONUS_PARAM
  static constexpr int32_t HOME_GET_HIDE_YOLKO_SHARE_BONUS = TAGMASK_HOME | 232;
  /// [share target, share argument] -> as PACKET_SHARED
  static constexpr int32_t HOME_HIDE_YOLKO_SHARE = TAGMASK_HOME | 234;
  /// [decoration id]
  static constexpr int32_t HOME_DECORATION_CHANGE = TAGMASK_HOME | 244;
  /// [2]
  static constexpr int32_t GENERATE_HIDE_YOLKO_4GUIDE = TAGMASK_HOME | 245;

  /// [ranking id, creature id, count] -> [points, rank, total points]; or a code
  static constexpr int32_t RANKING_DELIVER = TAGMASK_RANKING | 1;
  /// [ranking id] -> as RANKING_DELIVER
  static constexpr int32_t RANKING_DELIVER_ALL = TAGMASK_RANKING | 2;

  static constexpr int32_t PACKET_PLAY_GACHA = TAGMASK_SHOP | 10;
  static constexpr int32_t PACKET_PLAY_GACHA_REDRAW = TAGMASK_SHOP | 11;
  static constexpr int32_t PACKET_PLAY_GACHA_DECIDE = TAGMASK_SHOP | 12;
  /// [item id, item kind, count] -> [ItemParam price spent, acquired record]; or [count now held]
  /// when the holding limit would be passed
  static constexpr int32_t PURCHASE_ITEM = TAGMASK_SHOP | 16;
  /// -> money granted
  static constexpr int32_t PACKET_SEND_MONEY_4PICTUREBOOK = TAGMASK_SHOP | 211;

  /// [refresh followers, refresh follows] -> [recommended profiles, follower list or null, follow
  /// list or null, list of lists that begin with a FriendlyData, assistable-follower map,
  /// money-present parameters]
  static constexpr int32_t FRIEND_GET_LIST = TAGMASK_FRIEND | 161;
  /// friend key text -> UserProfileData, or null when nobody has that key
  static constexpr int32_t FRIEND_SEARCH = TAGMASK_FRIEND | 164;
  /// [encodedUid] -> UserRoomInfo
  static constexpr int32_t FRIEND_ENTER_ROOM = TAGMASK_FRIEND | 169;
  /// [encodedUid, kitchenware type, useful item id] -> FriendAssistResult; or [[code],
  /// UserRoomInfo]
  static constexpr int32_t FRIEND_ASSIST = TAGMASK_FRIEND | 170;
  /// [choice index]
  static constexpr int32_t FRIEND_ANSWER_QUESTION = TAGMASK_FRIEND | 171;
  static constexpr int32_t FRIEND_EXTENSION = TAGMASK_FRIEND | 172;
  /// ints: encodedUids of blocked players
  static constexpr int32_t FRIEND_REMOVE_FOLLOWER_AUTO = TAGMASK_FRIEND | 173;

  static constexpr int32_t PACKET_CHECKED_TERMS_OF_SERVICE = TAGMASK_OPENING | 11;
  static constexpr int32_t PACKET_WATCHED_DEMO_MOVIE = TAGMASK_OPENING | 12;
  /// FirstLoginInfo -> [UserData], or null when the name is refused
  static constexpr int32_t PACKET_SET_FIRSTLOGIN_INFO = TAGMASK_OPENING | 13;

  /// [recipe note id, creature id, target] -> KitchenwareData; or [code]
  static constexpr int32_t COOKING_START = TAGMASK_COOKING | 181;
  /// [kitchenware type] -> [KitchenwareData, [money refunded]]; or [code]
  static constexpr int32_t COOKING_CANCEL = TAGMASK_COOKING | 182;
  /// [kitchenware type, step index]; in the cooking tutorial [kitchenware type, last step, 0] ->
  /// [KitchenwareData, [metal spent]]; or [code]
  static constexpr int32_t COOKING_HURRY_UP = TAGMASK_COOKING | 183;
  /// [roulette stop percent] -> [result, retry price]
  static constexpr int32_t COOKING_COMPLETE = TAGMASK_COOKING | 184;
  /// [kitchenware type, refresh followers, refresh follows] -> [roulette sectors, [repair price,
  /// rotation offset, auto-stop percent], follower list or null, follow list or null, assistant
  /// map]
  static constexpr int32_t COOKING_ROULETTE = TAGMASK_COOKING | 195;
  /// ints: the selected booster useful ids
  static constexpr int32_t COOKING_USEFUL = TAGMASK_COOKING | 196;
  /// [creature id] -> YolkmoteData
  static constexpr int32_t COOKING_UNLOCK = TAGMASK_COOKING | 197;
  /// [recipe note id] -> [RecipeNoteData, list of KitchenwareData, list of RecipeNoteData, list of
  /// YolkmoteData]
  static constexpr int32_t COOKING_PURCHASE_RECIPE = TAGMASK_COOKING | 198;
  /// -> [KitchenwareData, [YolkmoteData of the recipe's creature, YolkmoteData of the creature
  /// cooked], [money earned, two further result values], items, acquired records]
  static constexpr int32_t COOKING_FINISH = TAGMASK_COOKING | 214;
  /// -> [rotation offset, auto-stop percent]
  static constexpr int32_t COOKING_RETRY = TAGMASK_COOKING | 215;
  /// -> [rotation offset, auto-stop percent]
  static constexpr int32_t COOKING_RETRY_FREE = TAGMASK_COOKING | 223;
  static constexpr int32_t COOKING_REPAIR = TAGMASK_COOKING | 224;
  static constexpr int32_t COOKING_PLACE = TAGMASK_COOKING | 226;
  /// -> [slip value]
  static constexpr int32_t COOKING_ROULETTE_START = TAGMASK_COOKING | 235;
  /// [kitchenware type, useful item id] -> [KitchenwareData, UsefulData]; or [code]
  static constexpr int32_t COOKING_HURRY_UP_BY_USEFUL = TAGMASK_COOKING | 243;

  /// [creature id]
  static constexpr int32_t COLLECTION_PLACE = TAGMASK_COLLECTION | 185;

  /// -> [list of GachaData, list of UserGachaData, [entry gacha id]]
  static constexpr int32_t GACHA_GET_AVAILABLE_DATA_LIST = TAGMASK_GACHA | 155;
  /// [gacha id, price step index, draw as often as can be paid] -> GachaResult
  static constexpr int32_t GACHA_PLAY = TAGMASK_GACHA | 156;
  /// [gacha id] -> GachaResult
  static constexpr int32_t GACHA_PLAY_FREE = TAGMASK_GACHA | 157;
  /// -> GachaResult
  static constexpr int32_t GACHA_PLAY_ONCE_MORE = TAGMASK_GACHA | 158;
  /// -> GachaResult
  static constexpr int32_t GACHA_PLAY_ENTRY = TAGMASK_GACHA | 213;

  /// [refresh followers, refresh follows] -> [present logs, follower list or null, follow list or
  /// null]
  static constexpr int32_t PROFILE_INIT = TAGMASK_PROFILE | 165;
  /// [avatar id, social network whose picture is used or -1]; that picture's bytes or null
  static constexpr int32_t PROFILE_SET_AVATAR = TAGMASK_PROFILE | 199;
  /// the name text -> as GENERAL_PROFILE_NAME
  static constexpr int32_t PROFILE_NAME = TAGMASK_PROFILE | 200;
  /// [comment id]
  static constexpr int32_t PROFILE_SET_COMMENT = TAGMASK_PROFILE | 201;

  static constexpr int32_t DECORATION_CHANGE = TAGMASK_DECORATION | 191;

  /// [expansion type (0 creatures, 1 stamps), goods id] -> [new expansion count; 0 or less changes
  /// nothing]
  static constexpr int32_t PACKET_AR_EXTENSION_PLACE = TAGMASK_AR | 216;
  /// [in AR mode]
  static constexpr int32_t AR_CAPTURE = TAGMASK_AR | 227;

  static constexpr int32_t DEBUG_GENERATE_USERDATA = TAGMASK_DEBUG | 999;
  static constexpr int32_t DEBUG_RELOAD_CONF = TAGMASK_DEBUG | 989;
  static constexpr int32_t DEBUG_USER_NAME = TAGMASK_DEBUG | 986;
  static constexpr int32_t DEBUG_PURCHASE = TAGMASK_DEBUG | 985;
  static constexpr int32_t DEBUG_INPUT_MONEY = TAGMASK_DEBUG | 984;
  static constexpr int32_t DEBUG_HIDE_YOLKO = TAGMASK_DEBUG | 983;
  static constexpr int32_t DEBUG_NOTICE_RETRY = TAGMASK_DEBUG | 982;
  static constexpr int32_t DEBUG_LOGOUT = TAGMASK_DEBUG | 981;
  static constexpr int32_t DEBUG_UNLOCK_VOICE = TAGMASK_DEBUG | 980;
  static constexpr int32_t DEBUG_UNLOCK_ALL = TAGMASK_DEBUG | 979;
  static constexpr int32_t DEBUG_UNLOCK_MISSION = TAGMASK_DEBUG | 978;
  static constexpr int32_t DEBUG_CHANGE_NOTICE_BIT_FLAG = TAGMASK_DEBUG | 977;
  static constexpr int32_t DEBUG_FREE_YOLKMOTE = TAGMASK_DEBUG | 976;
  static constexpr int32_t DEBUG_CHANGE_METAL = TAGMASK_DEBUG | 975;
  static constexpr int32_t DEBUG_FREE_USEFULITEM = TAGMASK_DEBUG | 974;
  static constexpr int32_t DEBUG_COOK_YOLKMOTE = TAGMASK_DEBUG | 973;
  static constexpr int32_t DEBUG_RESET_LOGIN_PRESENT_TIME = TAGMASK_DEBUG | 972;
  static constexpr int32_t DEBUG_RESET_ZADEVOV = TAGMASK_DEBUG | 971;
  static constexpr int32_t DEBUG_RESET_SHARE_BONUS = TAGMASK_DEBUG | 970;
  static constexpr int32_t DEBUG_RESET_MONTHLY_PREMIUMBONUS = TAGMASK_DEBUG | 969;
  static constexpr int32_t DEBUG_SEND_PRESENT = TAGMASK_DEBUG | 968;
  static constexpr int32_t DEBUG_RESET_DAILY_MISSION = TAGMASK_DEBUG | 967;
  static constexpr int32_t DEBUG_RESET_NEXT_HIDE_YOLKO = TAGMASK_DEBUG | 966;
  static constexpr int32_t DEBUG_CHANGE_AREA = TAGMASK_DEBUG | 965;
  static constexpr int32_t DEBUG_RESET_YOLKO_PRESENT_REST = TAGMASK_DEBUG | 964;
  static constexpr int32_t DEBUG_RESET_SETITEM_BUYDATA = TAGMASK_DEBUG | 963;
  static constexpr int32_t DEBUG_COOKING_UNLOCK = TAGMASK_DEBUG | 962;
};

}  // namespace yolkmote
