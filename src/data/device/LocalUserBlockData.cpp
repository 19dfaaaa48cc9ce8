/*
 * Keeps the blocked profiles in a vector and turns it into bytes and back. Players are matched by
 * encodedUid alone. Changes are made in memory first, then save() hands the whole object to
 * DataStorage. Reading has to follow the field order of writing exactly, since the bytes carry no
 * field names.
 */
#include "data/device/LocalUserBlockData.h"

#include <algorithm>

#include "data/device/DataStorage.h"
#include "platform/runtime/ClassInfo.h"

namespace yolkmote {

using runtime::DataError;

namespace {
constexpr uint32_t LIST_VERSION = 0;
}

const runtime::ClassInfo& LocalUserBlockData::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<LocalUserBlockData>("LocalUserBlockData", Object().classOf());
  return info;
}

void LocalUserBlockData::writeExternal(ByteWriter& output) const {
  output.u8(LIST_VERSION);
  output.u32(DataStorage::getHashId());
  output.i32(static_cast<int32_t>(profiles.size()));
  for (const auto& profile : profiles) {
    output.i32(profile->encodedUid);
    output.text(profile->playerName);
    output.i32(profile->playerRank);
    output.i32(profile->avatar);
    output.i32(profile->area);
    output.i32(profile->comment);
    const Bytes picture = profile->snsProfileImage.value_or(Bytes());
    output.i32(static_cast<int32_t>(picture.size()));
    output.append(picture);
    output.u8(static_cast<uint8_t>(profile->snsType));
  }
}

void LocalUserBlockData::readExternal(runtime::ByteReader& input) {
  // The version is skipped without a comparison, but the byte must be consumed or the hash id
  // would be read one byte early.
  input.u8();
  // This check comes before clear(), so a foreign hash id leaves the present list untouched.
  if (input.u32() != DataStorage::getHashId()) throw DataError("LocalUserBlockData broken");
  profiles.clear();
  // Six 32-bit fields and one byte make 25 bytes; the other 2 are for an empty name.
  constexpr size_t SMALLEST = 27;
  const int32_t count = input.i32();
  input.expect(count, SMALLEST);
  for (int32_t i = 0; i < count; ++i) {
    UserProfileData& profile = *profiles.emplace_back(std::make_shared<UserProfileData>());
    profile.encodedUid = input.i32();
    profile.playerName = input.text();
    profile.playerRank = input.i32();
    profile.avatar = input.i32();
    profile.area = input.i32();
    profile.comment = input.i32();
    const int32_t size = input.i32();
    input.expect(size);
    // Size 0 leaves the picture unset, so an empty picture and a missing one read back alike.
    if (size > 0) profile.snsProfileImage = input.bytes(static_cast<size_t>(size));
    profile.snsType = input.i8();
  }
}

std::vector<Ptr<UserProfileData>>::iterator LocalUserBlockData::find(int32_t encodedUid) {
  return std::ranges::find_if(
      profiles, [&](const auto& profile) { return profile->encodedUid == encodedUid; });
}

bool LocalUserBlockData::containsBlock(int32_t encodedUid) const {
  return std::ranges::any_of(
      profiles, [&](const auto& profile) { return profile->encodedUid == encodedUid; });
}

// A player who is already blocked gets the new profile in his old place, so the order stays. The
// profile must not be null.
void LocalUserBlockData::addBlock(const Ptr<UserProfileData>& profile) {
  const auto known = find(profile->encodedUid);
  if (known == profiles.end()) {
    profiles.push_back(profile);
  } else {
    *known = profile;
  }
  save();
}

bool LocalUserBlockData::removeBlock(const Ptr<UserProfileData>& profile) {
  const auto known = find(profile->encodedUid);
  if (known == profiles.end()) return false;
  profiles.erase(known);
  save();
  return true;
}

void LocalUserBlockData::reset() {
  profiles.clear();
  save();
}

// shared_from_this() needs an object that a shared_ptr already owns; otherwise it throws
// std::bad_weak_ptr.
void LocalUserBlockData::save() {
  DataStorage::saveUserBlockData(shared_from_this());
}

}  // namespace yolkmote
