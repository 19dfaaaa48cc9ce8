/*
 * Turns the settings into one flat run of bytes and back. The fields carry no names in the stream,
 * so writeExternal() and readExternal() must go through them in the same order and with the same
 * widths. The version at the front lets the reader take older settings, which end earlier, and the
 * hash id behind it is compared before the first member changes. Small helpers hold the formats of
 * counts, records, volumes and name maps.
 */
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/device/LocalMails.h"
#include "util/Amf3.h"

namespace yolkmote {

using runtime::ByteReader;
using runtime::Convert;
using runtime::DataError;

namespace {

// A new field goes at the end of the stream with a raised version, and is read only from that
// version on.
constexpr uint32_t VERSION = 3;

// These bits are stored, so their values must stay. AR permission requested and AR mode on make 1
// + 4 = 5.
enum Flag : int32_t {
  REQUESTED_FIRST_PERMISSION_AR = 1,
  REQUESTED_FIRST_STORAGE_PERMISSION = 2,
  AR_MODE = 4,
  NEED_DOWNLOAD_FIRST_RSRC = 8
};

/// Lists with a count of one byte.
void writeCount(ByteWriter& out, size_t count) {
  // 255 still fits in the byte, 256 doesn't, and a wrong count would make the reader take the
  // bytes behind it for something else.
  if (count > UINT8_MAX) throw DataError("a list is too long for the settings");
  out.u8(static_cast<uint32_t>(count));
}

int32_t readCount(ByteReader& in) {
  const int32_t count = in.i32();
  in.expect(count);
  return count;
}

template <class T>
void writeRecords(ByteWriter& out, const std::vector<Ptr<T>>& records) {
  out.i32(static_cast<int32_t>(records.size()));
  for (const auto& record : records) record->writeExternal(out);
}
template <class T>
void readRecords(ByteReader& in, std::vector<Ptr<T>>& records) {
  records.clear();
  for (int32_t left = readCount(in); left > 0; --left)
    records.emplace_back(std::make_shared<T>())->readExternal(in);
}

// Stored in hundredths; the rest is cut.
void writeVolume(ByteWriter& out, double volume) {
  // 0.457 becomes 45 and comes back as 0.45.
  out.i32(runtime::toInt(volume * 100));
}
double readVolume(ByteReader& in) {
  return in.i32() / 100.0;
}

void writeNames(ByteWriter& out, const TextMap<std::string>& names) {
  Amf3::write(out, Value::Map(names.begin(), names.end()));
}
TextMap<std::string> readNames(ByteReader& in) {
  TextMap<std::string> names;
  // Kept in a variable because the loop may run over a map inside it, which would be gone with a
  // temporary.
  const Value stored = Amf3::read(in);
  for (const auto& [uid, name] : stored.asMap()) names[uid] = name.toText();
  return names;
}

}  // namespace

void LocalData::writeExternal(ByteWriter& output) const {
  output.u8(VERSION);
  output.u32(DataStorage::getHashId());
  output.text(friendKey);
  output.i32((requestedFirstPermissionAR_ ? REQUESTED_FIRST_PERMISSION_AR : 0) |
             (requestedFirstStoragePermission_ ? REQUESTED_FIRST_STORAGE_PERMISSION : 0) |
             (arMode_ ? AR_MODE : 0) | (needDownloadFirstRsrc_ ? NEED_DOWNLOAD_FIRST_RSRC : 0));
  writeCount(output, receipts_.size());
  for (const auto& [uid, receipts] : receipts_) {
    output.i32(uid);
    writeCount(output, receipts.size());
    for (const std::string& receipt : receipts) output.text(receipt);
  }
  writeRecords(output, mails_);
  writeRecords(output, sentMails_);
  output.text(pushToken_);
  output.text(locale_);
  output.text(playerName);
  output.i32(gender);
  output.text(appsFlyerUid_);
  writeVolume(output, musicVolume);
  writeVolume(output, effectVolume);
  writeVolume(output, voiceVolume);
  output.i32(static_cast<int32_t>(messages_.size()));
  for (const auto& [key, message] : messages_) {
    output.i32(key);
    message->writeExternal(output);
  }
  output.boolean(noUseSoundPool_);
  writeCount(output, pendingNums_.size());
  for (const int32_t num : pendingNums_) output.i32(num);
  output.i32(pendingBonusValues_);
  output.i32(pendingFriendEncodedUid_);
  output.i32(pendingFriendPresentMoney_);
  Value::Map pictures;
  // The types become text to serve as keys: 1 is stored as "1", and the reader turns it into a
  // number again. Textures aren't stored; restorationSnsImageByByteArray() makes them from these
  // bytes.
  for (const auto& [snsType, picture] : snsPictures_) pictures[runtime::toText(snsType)] = picture;
  Amf3::write(output, pictures);
  Amf3::write(output, Convert<std::vector<std::string>>::to(twitter_.uids));
  Amf3::write(output, Convert<std::vector<std::string>>::to(facebook_.uids));
  writeNames(output, twitter_.names);
  writeNames(output, facebook_.names);
  output.i32(interstitialIntervalSecs_);
  // One byte: a type from 0 to 255 comes back unchanged.
  output.u8(static_cast<uint32_t>(friendSortType_));
  output.i32(showedPriorityVideoCount);
  output.text(priorityVideoDate_ ? priorityVideoDate_->toText() : "");
  output.i32(videoAdRewardUpdateTimeSecs);
}

void LocalData::readExternal(ByteReader& input) {
  const int32_t version = input.u8();
  // Settings written under another hash id are refused while the object is still as it was. An
  // exception further down leaves it partly filled.
  if (input.u32() != DataStorage::getHashId()) throw DataError("broken data");
  friendKey = input.text();
  const int32_t flags = input.i32();
  requestedFirstPermissionAR_ = (flags & REQUESTED_FIRST_PERMISSION_AR) != 0;
  requestedFirstStoragePermission_ = (flags & REQUESTED_FIRST_STORAGE_PERMISSION) != 0;
  arMode_ = (flags & AR_MODE) != 0;
  needDownloadFirstRsrc_ = (flags & NEED_DOWNLOAD_FIRST_RSRC) != 0;
  receipts_.clear();
  for (int32_t players = input.u8(); players > 0; --players) {
    const int32_t uid = input.i32();
    // The entry is made by its first receipt, so a count of 0 leaves no uid with an empty list,
    // which getOldestReceipt() couldn't take.
    for (int32_t left = input.u8(); left > 0; --left) receipts_[uid].push_back(input.text());
  }
  readRecords(input, mails_);
  readRecords(input, sentMails_);
  pushToken_ = input.text();
  locale_ = input.text();
  playerName = input.text();
  gender = input.i32();
  appsFlyerUid_ = input.text();
  musicVolume = readVolume(input);
  effectVolume = readVolume(input);
  voiceVolume = readVolume(input);
  messages_.clear();
  for (int32_t left = readCount(input); left > 0; --left) {
    const int32_t key = input.i32();
    const auto message = std::make_shared<LocalMessageData>();
    message->readExternal(input);
    messages_[key] = message;
  }
  noUseSoundPool_ = input.boolean();
  pendingNums_.resize(input.u8());
  for (int32_t& num : pendingNums_) num = input.i32();
  pendingBonusValues_ = input.i32();
  pendingFriendEncodedUid_ = input.i32();
  pendingFriendPresentMoney_ = input.i32();
  snsPictures_.clear();
  const Value pictures = Amf3::read(input);
  for (const auto& [snsType, picture] : pictures.asMap())
    snsPictures_[runtime::toInt(std::string_view(snsType))] = picture.asSharedBytes();
  twitter_.uids = Convert<std::vector<std::string>>::from(Amf3::read(input));
  facebook_.uids = Convert<std::vector<std::string>>::from(Amf3::read(input));
  twitter_.names = readNames(input);
  facebook_.names = readNames(input);
  interstitialIntervalSecs_ = input.i32();
  // Older settings stop before the fields they don't know, and those members keep the values they
  // had: version 1 brings the sort type, but nothing about videos.
  if (version >= 1) friendSortType_ = input.u8();
  if (version >= 2) {
    showedPriorityVideoCount = input.i32();
    priorityVideoDate_ = Date::fromText(input.text());
    // The count is that of a day, once a date stands beside it.
    if (priorityVideoDate_ && notEqualShowedPriorityVideoDate()) showedPriorityVideoCount = 0;
  }
  if (version >= 3) videoAdRewardUpdateTimeSecs = input.i32();
}

// The stored months count from 0.

std::string LocalData::Date::toText() const {
  using runtime::toText;
  return toText(year) + " " + toText(month - 1) + " " + toText(day);
}

std::optional<LocalData::Date> LocalData::Date::fromText(const std::string& text) {
  Date date{};
  // Fewer than three numbers mean no date. A stored month of 0 becomes 1 and 11 becomes 12; the
  // ranges aren't checked.
  if (std::sscanf(text.c_str(), "%d %d %d", &date.year, &date.month, &date.day) != 3) return {};
  ++date.month;
  return date;
}

}  // namespace yolkmote
