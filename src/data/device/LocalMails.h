/*
 * Plain records of what players wrote to each other, kept as public fields. A LocalSentMailData
 * can point back to the mail it answers. Messages come in two shapes: MessageData uses narrow
 * integers, and setMessageData() brings one into LocalMessageData, whose fields are wider. Reading
 * and writing go in pairs, writeExternal() with readExternal() and write() with read(), so a
 * change to one side needs the same change on the other.
 */
#pragma once

#include "data/compati/Record.h"

/// Mails and messages between players. This game has neither, but old settings may hold them.
namespace yolkmote {

struct LocalMailData {
  int32_t uniqueKey = 0;
  int32_t sender = 0;  ///< encodedUid
  std::string playerName;
  std::string message;
  double receivedTime = 0;
  bool alreadyReturn = false;  ///< answered

  void setMailData(int32_t uniqueKey, int32_t sender, const std::string& playerName,
                   const std::string& message, double receivedTime);
  // Only sets the flag: nothing is transmitted or stored here, so the change lasts only if the
  // record is written afterwards.
  void send() { alreadyReturn = true; }
  void writeExternal(ByteWriter& output) const;
  void readExternal(runtime::ByteReader& input);
};

struct LocalSentMailData {
  int32_t destinationEncodedUid = 0;
  std::string destinationPlayerName;
  std::string message;
  // NaN compares unequal even to itself, so an unset time has to be tested with std::isnan() and
  // not with ==.
  double sentTime = std::numeric_limits<double>::quiet_NaN();
  int32_t receivedMailUKey = 0;  ///< the mail that this one answers

  void setMailData(int32_t destinationEncodedUid, const std::string& playerName,
                   const std::string& message, int32_t receivedMailUKey);
  void writeExternal(ByteWriter& output) const;
  void readExternal(runtime::ByteReader& input);
};

struct MessageData {
  static constexpr int32_t TYPE_UNKNOWN = 0;
  static constexpr int32_t TYPE_UNKNOWNS = 1;
  static constexpr int32_t TYPE_SOMEONE = 2;
  static constexpr int32_t TYPE_SOMEPEOPLE = 3;
  static constexpr int32_t TYPE_FRIEND = 4;
  static constexpr int32_t TYPE_FRIENDS = 5;
  static constexpr int32_t TYPE_CHANNEL_MEMBERS = 9;
  static constexpr int32_t TYPE_GUILD_MEMBERS = 11;
  static constexpr int32_t TYPE_IMPORTANT_SOMEPEOPLE = 15;
  static constexpr int32_t TYPE_BROADCAST = 17;
  static constexpr int32_t TYPE_IMPORTANT_BROADCAST = 19;
  static constexpr int32_t TYPE_HALT_SOMEPEOPLE = 20;
  static constexpr int32_t TYPE_HALT_BROADCAST = 21;
  static constexpr int32_t TYPE_ALL = 66;
  static constexpr int32_t OPERATOR_ID = 0;

  int16_t messageVersion = 0;
  std::vector<int32_t> seq;  ///< 16-bit numbers
  // The constants above reach 66 and fit. Above 127 an int8_t turns negative, so 200 would become
  // -56, while LocalMessageData counts its type from 0 to 255.
  int8_t type = TYPE_UNKNOWN;
  int16_t bookId = 0;
  int32_t groupId = 0;
  std::vector<int32_t> receivers;
  std::vector<std::string> receiverNames;
  int32_t sender = OPERATOR_ID;
  std::string senderName;
  int32_t uniqueKey = 0;
  std::string message;
  int32_t receivedSecs = 0;

  void write(ByteWriter& out) const;
  void read(RecordReader& in);
};

struct LocalMessageData {
  static constexpr int32_t VERSION = 3;
  static constexpr int32_t OPERATOR_ID = MessageData::OPERATOR_ID;

  int16_t messageVersion = VERSION;
  std::vector<int32_t> seq;  ///< 16-bit numbers
  int32_t sender = OPERATOR_ID;
  std::string senderName;
  int32_t type = MessageData::TYPE_UNKNOWN;  ///< 0 to 255
  std::string message;
  int32_t receivedSecs = 0;
  int32_t bookId = 0;
  int32_t groupId = 0;
  // These two are not stored.
  std::vector<int32_t> receivers;
  std::vector<std::string> receiverNames;

  LocalMessageData() = default;
  // The default member values are in place before setMessageData() runs, so a field that it leaves
  // alone keeps its default.
  explicit LocalMessageData(const MessageData& message) { setMessageData(message); }
  void setMessageData(const MessageData& message);
  /// Whether the message is part of the talk with a player or a group.
  bool checkTargetId(int32_t target) const;
  std::string toString() const;

  void writeExternal(ByteWriter& output) const;
  void readExternal(runtime::ByteReader& input);
  // As the server would send it.
  void write(ByteWriter& out) const;
  void read(RecordReader& in);
};

}  // namespace yolkmote
