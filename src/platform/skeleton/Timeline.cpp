/*
 * Writes what an animation holds for a given time into a pose. Each timeline asks its keys for the
 * time and returns early before the first one. Results replace what the pose had instead of adding
 * to it, so applying twice gives the same pose. An attachment change drops the slot's deform, and
 * a deform depends on the attachment shown, so for one slot the attachment timeline has to come
 * first.
 */
#include "platform/skeleton/Timeline.h"

#include "platform/skeleton/Skeleton.h"

namespace skeleton {

int32_t ValueTimeline::widthOf(Kind kind) {
  switch (kind) {
    case rotate:
    case pathPosition:
    case pathSpacing:
      return 1;
    case color:
    case transform:
      return 4;
    default:
      return 2;
  }
}

void ValueTimeline::apply(const Skeleton& skeleton, Pose& pose, float time) const {
  // Room for the widest kind, which has four numbers.
  float value[4];
  if (!keys.read(time, value)) return;
  const Rig& rig = *skeleton.data().rig;
  switch (kind_) {
    case rotate:
      // Starts from the setup pose: a setup of 30 degrees and a key of 15 give 45, whatever the
      // pose held.
      pose.bones[target_].rotation = rig.bones[target_].setup.rotation + value[0];
      break;
    case translate:
      pose.bones[target_].x = rig.bones[target_].setup.x + value[0];
      pose.bones[target_].y = rig.bones[target_].setup.y + value[1];
      break;
    case scale:
      pose.bones[target_].scaleX = rig.bones[target_].setup.scaleX * value[0];
      pose.bones[target_].scaleY = rig.bones[target_].setup.scaleY * value[1];
      break;
    case shear:
      pose.bones[target_].shearX = rig.bones[target_].setup.shearX + value[0];
      pose.bones[target_].shearY = rig.bones[target_].setup.shearY + value[1];
      break;
    case color:
      pose.slots[target_].color = {value[0], value[1], value[2], value[3]};
      break;
    case ik:
      // The side to which a limb bends changes at its key, not on the way there.
      pose.iks[target_] = {value[0], keys.values(keys.indexAt(time))[1] < 0 ? -1 : 1};
      break;
    case transform:
      pose.transforms[target_] = {value[0], value[1], value[2], value[3]};
      break;
    case pathPosition:
      pose.paths[target_].position = value[0];
      break;
    case pathSpacing:
      pose.paths[target_].spacing = value[0];
      break;
    case pathMix:
      pose.paths[target_].rotateMix = value[0];
      pose.paths[target_].translateMix = value[1];
      break;
  }
}

void AttachmentTimeline::apply(const Skeleton& skeleton, Pose& pose, float time) const {
  const int32_t index = keys.indexAt(time);
  if (index < 0) return;
  pose.slots[slot_].attachment = skeleton.findAttachment(slot_, names[index]);
  // The offsets were meant for the points of the attachment shown until now.
  pose.slots[slot_].deform.clear();
}

void DeformTimeline::apply(const Skeleton&, Pose& pose, float time) const {
  SlotPose& slot = pose.slots[slot_];
  // Must precede the cast, as a region is no vertex attachment.
  if (!slot.attachment || slot.attachment->type == AttachmentType::region) return;
  if (!static_cast<const VertexAttachment&>(*slot.attachment).takesDeformOf(attachment_)) return;
  const int32_t index = keys.indexAt(time);
  if (index < 0) return;

  // Points outside a frame's range count as zero offset.
  slot.deform.assign(length_, 0);
  const auto add = [&](const Frame& frame, float ratio) {
    for (size_t i = 0; i < frame.offsets.size(); ++i) {
      slot.deform[frame.start + i] += frame.offsets[i] * ratio;
    }
  };
  // At a ratio of 0.25, offsets 4 and 8 blend to 4 * 0.75 + 8 * 0.25 = 5.
  const float ratio = keys.ratioAt(index, time);
  add(frames[index], 1 - ratio);
  if (ratio != 0) add(frames[index + 1], ratio);
}

void DrawOrderTimeline::apply(const Skeleton&, Pose& pose, float time) const {
  const int32_t index = keys.indexAt(time);
  if (index < 0) return;
  std::vector<int32_t>& order = pose.drawOrder;
  // Marks free places with -1. With four slots and slot 0 moved to place 2, the others fill the
  // gaps in turn: {1, 2, 0, 3}.
  std::ranges::fill(order, -1);
  for (const Move& move : frames[index]) order[move.place] = move.slot;
  auto place = order.begin();
  auto move = frames[index].begin();
  for (int32_t slot = 0; slot < static_cast<int32_t>(order.size()); ++slot) {
    // One iterator is enough because the moves are sorted by slot.
    if (move != frames[index].end() && move->slot == slot) {
      ++move;
      continue;
    }
    while (*place != -1) ++place;
    *place = slot;
  }
}

}  // namespace skeleton
