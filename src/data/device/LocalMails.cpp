/*
 * Fills mails and messages, and writes and reads them in fixed field orders. LocalMessageData has
 * two layouts that can't be exchanged: writeExternal() and readExternal() serve the stored
 * settings and leave out the receivers, while write() and read() carry them as tagged lists. In
 * both, the version at the front tells the reader which fields are there. Mails have a single
 * layout, whose version byte is read but selects nothing.
 */
#include "data/device/LocalMails.h"

#include "data/TimeZoneUtil.h"
#include "data/compati/CompatibleDataIO.h"
#include "platform/runtime/ClassInfo.h"

namespace yolkmote {

using runtime::ByteReader;
using runtime::Convert;

namespace {

constexpr uint32_t MAIL_VERSION = 0;

template <class T>
void writeList(ByteWriter& out, const std::vector<T>& list, int32_t tag) {
  CompatibleDataIO::write(out, Convert<std::vector<T>>::to(list), tag);
}
template <class T>
void readList(RecordReader& in, std::vector<T>& list) {
  list = Convert<std::vector<T>>::from(CompatibleDataIO::read(in));
}

}  // namespace

// ---- mails --------------------------------------------------------------------------------

void LocalMailData::setMailData(int32_t key, int32_t from, const std::string& name,
                                const std::string& text, double time) {
  uniqueKey = key;
  sender = from;
  playerName = name;
  message = text;
  receivedTime = time;
}
void LocalMailData::writeExternal(ByteWriter& output) const {
  output.u8(MAIL_VERSION);
  output.i32(uniqueKey);
  output.i32(sender);
  output.text(playerName);
  output.text(message);
  output.f64(receivedTime);
  output.boolean(alreadyReturn);
}
void LocalMailData::readExternal(ByteReader& input) {
  // The version byte has to be taken off the stream, or the key would start one byte too early.
  input.u8();
  uniqueKey = input.i32();
  sender = input.i32();
  playerName = input.text();
  message = input.text();
  receivedTime = input.f64();
  alreadyReturn = input.boolean();
}

// Leaves sentTime alone. The answered key is what LocalData::getMySentMailByUniqukey() searches
// by.
void LocalSentMailData::setMailData(int32_t encodedUid, const std::string& name,
                                    const std::string& text, int32_t answeredKey) {
  destinationEncodedUid = encodedUid;
  destinationPlayerName = name;
  message = text;
  receivedMailUKey = answeredKey;
}
void LocalSentMailData::writeExternal(ByteWriter& output) const {
  output.u8(MAIL_VERSION);
  output.i32(destinationEncodedUid);
  output.text(destinationPlayerName);
  output.text(message);
  output.f64(sentTime);
  output.i32(receivedMailUKey);
}
void LocalSentMailData::readExternal(ByteReader& input) {
  input.u8();
  destinationEncodedUid = input.i32();
  destinationPlayerName = input.text();
  message = input.text();
  sentTime = input.f64();
  receivedMailUKey = input.i32();
}

// ---- messages -----------------------------------------------------------------------------

void MessageData::write(ByteWriter& out) const {
  // The version is passed on as it stands, and read() doesn't choose by it: the same fields follow
  // whatever its value.
  out.i16(messageVersion);
  writeList(out, seq, CompatibleDataIO::ID_SHORT_ARRAY);
  out.u8(static_cast<uint8_t>(type));
  out.i16(bookId);
  out.i32(groupId);
  writeList(out, receivers, CompatibleDataIO::ID_INT_ARRAY);
  writeList(out, receiverNames, CompatibleDataIO::ID_OBJECT_ARRAY);
  out.i32(sender);
  out.text(senderName);
  out.i32(uniqueKey);
  out.text(message);
  out.i32(receivedSecs);
}
void MessageData::read(RecordReader& in) {
  messageVersion = in.i16();
  readList(in, seq);
  // Read with a sign, unlike the type in LocalMessageData: -1 goes out as 255 and comes back as
  // -1.
  type = in.i8();
  bookId = in.i16();
  groupId = in.i32();
  readList(in, receivers);
  readList(in, receiverNames);
  sender = in.i32();
  senderName = in.text();
  uniqueKey = in.i32();
  message = in.text();
  receivedSecs = in.i32();
}

// The unique key of the data isn't taken over; LocalData stores each message beside a key given
// separately.
void LocalMessageData::setMessageData(const MessageData& data) {
  messageVersion = data.messageVersion;
  seq = data.seq;
  sender = data.sender;
  senderName = data.senderName;
  type = data.type;
  message = data.message;
  receivedSecs = data.receivedSecs;
  bookId = data.bookId;
  groupId = data.groupId;
  receivers = data.receivers;
  receiverNames = data.receiverNames;
}

// Messages to a channel or guild match by the group, a friend's by who sent it, and other types
// match nothing. For messages below version 3 readExternal() sets the group to 0, so of the group
// messages among them only a target of 0 matches.
bool LocalMessageData::checkTargetId(int32_t target) const {
  switch (type) {
    case MessageData::TYPE_CHANNEL_MEMBERS:
    case MessageData::TYPE_GUILD_MEMBERS:
      return target == groupId;
    case MessageData::TYPE_FRIEND:
      return target == sender;
    default:
      return false;
  }
}

std::string LocalMessageData::toString() const {
  using runtime::toText;
  return Convert<std::vector<int32_t>>::to(seq).print() + " " +
         TimeZoneUtil::getDateTime(receivedSecs) + " from:" + senderName +
         ", to=" + Convert<std::vector<std::string>>::to(receiverNames).print() +
         ", msg:" + message + ", type:" + toText(type) + ", group:" + toText(groupId);
}

void LocalMessageData::writeExternal(ByteWriter& output) const {
  // Checked before the first byte of the message is written. The length takes one byte, so 255
  // numbers pass and 256 throw.
  if (seq.size() > UINT8_MAX) throw runtime::DataError("a message with too long a number");
  output.i16(VERSION);
  output.u8(static_cast<uint32_t>(seq.size()));
  for (const int32_t number : seq) output.i16(number);
  output.i32(sender);
  output.text(senderName);
  output.i16(bookId);
  output.u8(static_cast<uint32_t>(type));
  output.text(message);
  output.i32(receivedSecs);
  output.i32(groupId);
}
void LocalMessageData::readExternal(ByteReader& input) {
  messageVersion = input.i16();
  seq.resize(input.u8());
  for (int32_t& number : seq) number = input.i16();
  sender = input.i32();
  senderName = input.text();
  // Present from version 1 on; reading it in version 0 would take the type and part of the text
  // for it.
  bookId = messageVersion >= 1 ? input.i16() : 0;
  type = input.u8();
  message = input.text();
  receivedSecs = input.i32();
  // Versions below 3 end before the group in this layout, whereas read() expects it from version 2
  // on.
  groupId = messageVersion >= 3 ? input.i32() : 0;
}

void LocalMessageData::write(ByteWriter& out) const {
  out.i16(VERSION);
  writeList(out, seq, CompatibleDataIO::ID_SHORT_ARRAY);
  out.i32(sender);
  out.text(senderName);
  // Wider here than in writeExternal(), so read() has to take it with i32() as well.
  out.i32(bookId);
  out.u8(static_cast<uint32_t>(type));
  out.text(message);
  out.i32(receivedSecs);
  out.i32(groupId);
  writeList(out, receivers, CompatibleDataIO::ID_INT_ARRAY);
  writeList(out, receiverNames, CompatibleDataIO::ID_OBJECT_ARRAY);
}
void LocalMessageData::read(RecordReader& in) {
  messageVersion = in.i16();
  readList(in, seq);
  sender = in.i32();
  senderName = in.text();
  bookId = messageVersion >= 1 ? in.i32() : 0;
  type = in.u8();
  message = in.text();
  receivedSecs = in.i32();
  // Records of versions 0 and 1 end here, and the group and receivers keep the values they had.
  // This works only because these fields stand last.
  if (messageVersion < 2) return;
  groupId = in.i32();
  readList(in, receivers);
  readList(in, receiverNames);
}

}  // namespace yolkmote
