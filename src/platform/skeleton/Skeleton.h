#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "platform/quorral/geom/Geometry.h"
#include "platform/skeleton/BoneFrame.h"
#include "platform/skeleton/PathLine.h"
#include "platform/skeleton/Pose.h"

namespace skeleton {

/// A bone as the display sees it: x to the right, y down.
class Bone {
 public:
  const BoneData& data() const { return *data_; }
  float worldX() const { return frame_.x; }
  float worldY() const { return -frame_.y; }
  float worldScaleX() const;
  float worldScaleY() const;
  float worldRotation() const;  ///< of the x axis, in degrees clockwise

 private:
  friend class Skeleton;
  friend class BoneSolver;

  const BoneData* data_ = nullptr;
  BoneFrame frame_;
  /// What the frame was made of. Constraints that move the frame itself leave it stale.
  BonePose applied_;
  bool stale_ = false;
};

/// One posed skeleton over shared data.
class Skeleton {
 public:
  explicit Skeleton(Ptr<const SkeletonData> data);
  Skeleton(const Skeleton&) = delete;
  Skeleton& operator=(const Skeleton&) = delete;

  const SkeletonData& data() const { return *data_; }

  void setToSetupPose();
  void setSlotsToSetupPose();
  /// As setToSetupPose(), for every frame: without looking the attachments up again.
  void resetPose() { pose_ = setup_; }
  /// Attachments that this skin lacks come from the default skin. Throws when there is no skin of
  /// that name. Follow it with setSlotsToSetupPose() to show the skin's attachments at once.
  void setSkin(std::string_view name);
  void setSkin(Ptr<const Skin> skin);
  const Ptr<const Skin>& skin() const { return skin_; }

  /// Tints everything.
  Color color;

  /// What animations and callers change; updateWorldTransform() brings it into the world.
  Pose& pose() { return pose_; }
  const Pose& pose() const { return pose_; }
  void updateWorldTransform();

  /// Null where there is none of that name.
  const Bone* findBone(std::string_view name) const;
  const std::vector<Bone>& bones() const { return bones_; }
  const Bone& boneOf(int32_t slot) const { return bones_[data_->rig->slots[slot].bone]; }

  /// The attachment of that name in the skin or the default skin, or null.
  Ptr<const Attachment> findAttachment(int32_t slot, std::string_view name) const;
  /// Writes the points of the slot's attachment, x and y each, y down; answers how many numbers.
  /// `world` only grows. A region has its four corners.
  size_t worldVertices(int32_t slot, std::vector<float>& world) const;
  /// The area of all regions and meshes that are shown; none when there are none.
  std::optional<quorral::Rectangle> bounds() const;

 private:
  friend class BoneSolver;
  void findSetupAttachments();
  void placeWeighted(const Vertices& points, const std::vector<float>& deform, float* world) const;

  Ptr<const SkeletonData> data_;
  Ptr<const Skin> skin_;
  Pose setup_, pose_;
  std::vector<Bone> bones_;
  PathLine path_;  ///< kept for its memory, as the next one
  mutable std::vector<float> scratch_;
};

}  // namespace skeleton
