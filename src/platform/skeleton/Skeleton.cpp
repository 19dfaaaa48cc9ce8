/*
 * Holds a skeleton's current pose and turns it into points for the display. The setup pose is
 * built once from the shared rig and copied into the current pose, which animations then change.
 * updateWorldTransform() has the solver work out the bones' frames from that pose, and
 * worldVertices() and bounds() read those frames, so it must run after each change of the pose.
 * Frames count y upwards, and everything handed out has y negated.
 */
#include "platform/skeleton/Skeleton.h"

#include "platform/skeleton/BoneSolver.h"
#include "platform/skeleton/Skin.h"

namespace skeleton {

namespace {

/// Points that move with the slot's bone.
void placeRigid(const Vertices& points, const std::vector<float>& deform, const BoneFrame& frame,
                float* world) {
  // Values and offsets both lie as x, y pairs, so a deform that isn't empty must be as long as the
  // values.
  const float* value = points.values.data();
  const float* offset = deform.empty() ? nullptr : deform.data();
  for (size_t i = 0; i < points.values.size(); i += 2) {
    const float x = offset ? value[i] + offset[i] : value[i];
    const float y = offset ? value[i + 1] + offset[i + 1] : value[i + 1];
    world[i] = frame.toWorldX(x, y);
    world[i + 1] = -frame.toWorldY(x, y);
  }
}

}  // namespace

float Bone::worldScaleX() const {
  // The length of the frame's x axis, so a mirrored bone also answers a positive scale.
  return std::hypot(frame_.a, frame_.c);
}

float Bone::worldScaleY() const {
  return std::hypot(frame_.b, frame_.d);
}

float Bone::worldRotation() const {
  // The minus turns the angle of a y-up frame into one clockwise on the display: an axis of a = 0,
  // c = 1 gives -90.
  return -std::atan2(frame_.c, frame_.a) / RADIANS;
}

Skeleton::Skeleton(Ptr<const SkeletonData> data) : data_(std::move(data)) {
  const Rig& rig = *data_->rig;
  bones_.resize(rig.bones.size());
  for (size_t i = 0; i < bones_.size(); ++i) {
    // Points into the rig, which data_ keeps alive. bones_ isn't resized after this, so pointers
    // from findBone() last as long as the skeleton.
    bones_[i].data_ = &rig.bones[i];
    setup_.bones.push_back(rig.bones[i].setup);
  }
  setup_.slots.resize(rig.slots.size());
  for (size_t i = 0; i < rig.slots.size(); ++i) {
    // The slots' own order is the setup draw order.
    setup_.drawOrder.push_back(static_cast<int32_t>(i));
  }
  for (const auto& ik : rig.iks) setup_.iks.push_back(ik.setup);
  for (const auto& transform : rig.transforms) setup_.transforms.push_back(transform.setup);
  for (const auto& path : rig.paths) setup_.paths.push_back(path.setup);
  // Needs setup_ filled, since it looks up the attachments and copies the whole; the solver then
  // needs the copy.
  setToSetupPose();
  updateWorldTransform();
}

void Skeleton::setToSetupPose() {
  findSetupAttachments();
  pose_ = setup_;
}

void Skeleton::setSlotsToSetupPose() {
  // Looks the names up with the current skin before the copy. The setup slots have no deform, so
  // the copy drops old offsets too.
  findSetupAttachments();
  pose_.slots = setup_.slots;
  pose_.drawOrder = setup_.drawOrder;
}

void Skeleton::findSetupAttachments() {
  for (size_t i = 0; i < setup_.slots.size(); ++i) {
    setup_.slots[i].attachment =
        findAttachment(static_cast<int32_t>(i), data_->rig->slots[i].attachment);
  }
}

void Skeleton::setSkin(std::string_view name) {
  Ptr<const Skin> skin = data_->findSkin(name);
  // Thrown before skin_ changes, so an unknown name leaves the skeleton as it was.
  if (!skin) throw std::invalid_argument("no skin named \"" + std::string(name) + "\"");
  setSkin(std::move(skin));
}

void Skeleton::setSkin(Ptr<const Skin> skin) {
  skin_ = std::move(skin);
  // Renews only setup_; pose_ goes on showing the former attachments until it is next set from the
  // setup.
  findSetupAttachments();
}

const Bone* Skeleton::findBone(std::string_view name) const {
  const int32_t index = data_->rig->findBone(name);
  return index < 0 ? nullptr : &bones_[index];
}

Ptr<const Attachment> Skeleton::findAttachment(int32_t slot, std::string_view name) const {
  // A slot that shows nothing has an empty name, so neither skin is asked.
  if (name.empty()) return nullptr;
  Ptr<const Attachment> attachment = skin_ ? skin_->find(slot, name) : nullptr;
  if (!attachment && data_->defaultSkin) attachment = data_->defaultSkin->find(slot, name);
  return attachment;
}

void Skeleton::updateWorldTransform() {
  BoneSolver(*this).run();
}

size_t Skeleton::worldVertices(int32_t slot, std::vector<float>& world) const {
  const SlotPose& pose = pose_.slots[slot];
  if (!pose.attachment) return 0;
  const BoneFrame& frame = boneOf(slot).frame_;
  if (pose.attachment->type == AttachmentType::region) {
    // Grows but doesn't shrink, so a caller may pass one buffer for many slots and must read only
    // as many numbers as are answered.
    if (world.size() < 8) world.resize(8);
    const auto& region = static_cast<const RegionAttachment&>(*pose.attachment);
    for (int i = 0; i < 8; i += 2) {
      world[i] = frame.toWorldX(region.corners[i], region.corners[i + 1]);
      world[i + 1] = -frame.toWorldY(region.corners[i], region.corners[i + 1]);
    }
    return 8;
  }
  // Whatever isn't a region is taken for a VertexAttachment without a check.
  const Vertices& points = static_cast<const VertexAttachment&>(*pose.attachment).vertices();
  const size_t length = static_cast<size_t>(points.count) * 2;
  if (world.size() < length) world.resize(length);
  if (points.weighted()) {
    placeWeighted(points, pose.deform, world.data());
  } else {
    placeRigid(points, pose.deform, frame, world.data());
  }
  return length;
}

// `bones` holds for each point a count and then that many bone indices; `values` holds x, y and
// weight for each of these. A point on bones 0 and 3 is {2, 0, 3} with six values. The deform has
// one x, y pair for each bone of a point, not one for each point, so `offset` moves on in the
// inner loop.
void Skeleton::placeWeighted(const Vertices& points, const std::vector<float>& deform,
                             float* world) const {
  const int32_t* bone = points.bones.data();
  const float* value = points.values.data();
  const float* offset = deform.empty() ? nullptr : deform.data();
  for (int32_t i = 0; i < points.count; ++i) {
    float worldX = 0, worldY = 0;
    for (int32_t count = *bone++; count > 0; --count, ++bone, value += 3) {
      const BoneFrame& frame = bones_[*bone].frame_;
      const float x = offset ? value[0] + offset[0] : value[0];
      const float y = offset ? value[1] + offset[1] : value[1];
      if (offset) offset += 2;
      // Adds up the weighted places: 10 at weight 0.75 and 20 at 0.25 give 12.5. The weights are
      // used as they are, without being brought to a sum of 1.
      worldX += frame.toWorldX(x, y) * value[2];
      worldY += frame.toWorldY(x, y) * value[2];
    }
    *world++ = worldX;
    *world++ = -worldY;
  }
}

std::optional<quorral::Rectangle> Skeleton::bounds() const {
  float left = 0, top = 0, right = 0, bottom = 0;
  bool any = false;
  for (size_t slot = 0; slot < pose_.slots.size(); ++slot) {
    const Attachment* attachment = pose_.slots[slot].attachment.get();
    if (!attachment ||
        (attachment->type != AttachmentType::region && attachment->type != AttachmentType::mesh)) {
      continue;
    }
    // scratch_ is shared by all calls on this skeleton, so they must not overlap. It may still
    // hold numbers of a longer attachment, hence the loop ends at `length`.
    const size_t length = worldVertices(static_cast<int32_t>(slot), scratch_);
    for (size_t i = 0; i < length; i += 2) {
      const float x = scratch_[i], y = scratch_[i + 1];
      // The first point starts the box. Otherwise points from 5 to 9 would give a left edge of 0.
      left = any ? std::min(left, x) : x;
      right = any ? std::max(right, x) : x;
      top = any ? std::min(top, y) : y;
      bottom = any ? std::max(bottom, y) : y;
      any = true;
    }
  }
  if (!any) return std::nullopt;
  return quorral::Rectangle{left, top, right - left, bottom - top};
}

}  // namespace skeleton
