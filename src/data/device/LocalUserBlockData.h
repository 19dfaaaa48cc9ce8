#pragma once

#include "data/compati/Friends.h"
#include "platform/runtime/ObjectStore.h"

namespace yolkmote {

/// The players whom the player of this device has blocked. Every change is saved at once.
class LocalUserBlockData : public runtime::StoredRecord,
                           public std::enable_shared_from_this<LocalUserBlockData> {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  void writeExternal(runtime::ByteWriter& output) const override;
  void readExternal(runtime::ByteReader& input) override;

  bool containsBlock(int32_t encodedUid) const;
  void addBlock(const Ptr<UserProfileData>& profile);
  bool removeBlock(const Ptr<UserProfileData>& profile);  ///< false when he wasn't blocked
  void reset();

  /// In the order of blocking. A stored profile keeps name, rank, looks, area and comment.
  std::vector<Ptr<UserProfileData>> profiles;

 private:
  std::vector<Ptr<UserProfileData>>::iterator find(int32_t encodedUid);
  void save();
};

}  // namespace yolkmote
