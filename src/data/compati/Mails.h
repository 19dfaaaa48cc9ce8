#pragma once

#include "data/compati/Record.h"

namespace yolkmote {

/// A mail from the server: a present, an information, or a dialog to be shown.
struct SystemMailData : RecordOf<SystemMailData, 35> {
  static constexpr int8_t TYPE_PRESENT = 0;
  static constexpr int8_t TYPE_INFO = 1;
  static constexpr int8_t TYPE_PRESENT_TO_FRIEND = 2;  ///< a creature from a friend
  static constexpr int8_t TYPE_DIALOG_MESSAGE = 10;
  static constexpr int8_t TYPE_DIALOG_WITH_PRESENT = 11;
  static constexpr int8_t TYPE_DIALOG_WITH_INFO = 12;
  static constexpr int8_t TYPE_DIALOG_SYSTEMINFO = 13;
  static constexpr int8_t TYPE_CHAT_OP_MESSAGE = 14;
  static constexpr int8_t TYPE_CHAT_OP_GUILD_MESSAGE = 15;

  static constexpr int8_t KIND_INFO = 0;
  static constexpr int8_t KIND_UPDATE = 1;
  static constexpr int8_t KIND_MAINTENANCE = 2;
  static constexpr int8_t KIND_BUG = 3;

  /// Opens the message of a present from a player; the creature's name follows.
  static constexpr const char* MSG_PREFIX_USER_PRESENT = "#UP";

  int8_t type = TYPE_PRESENT;
  int8_t kind = KIND_INFO;
  int32_t senderEncodedUid = 0;
  Ptr<ItemParam> item;
  std::string title;
  std::string url;
  std::string urlAndroid;
  bool alreadyRead = false;
  int32_t noticeIconId = 0;
  int32_t uniqueKey = 0;
  std::string message;  ///< plain, behind the prefix above, or a JSON object for a dialog
  int32_t receivedSecs = 0;
  RECORD_FIELDS(type, kind, senderEncodedUid, item, title, url, urlAndroid, alreadyRead,
                noticeIconId, uniqueKey, message, receivedSecs)
};

struct CheckedMessageInfo : RecordOf<CheckedMessageInfo, 42> {
  MaybeList<int16_t> seq;
  int32_t type = 0;
  int32_t target = 0;
  RECORD_FIELDS(seq, type, target)

  explicit CheckedMessageInfo(MaybeList<int16_t> seq = {}, int32_t type = 0, int32_t target = 0)
      : seq(std::move(seq)), type(type), target(target) {}
};

}  // namespace yolkmote
