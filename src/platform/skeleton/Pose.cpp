/*
 * Blends one skeleton pose into another in place. Pose::mix walks the bones, slots and constraints
 * of both poses side by side by index, so the two must come from skeletons with the same lists.
 * Numbers move by a ratio, while attachments, bend directions and the draw order are taken over
 * whole.
 */
#include "platform/skeleton/Pose.h"

#include "platform/skeleton/BoneFrame.h"

namespace skeleton {

namespace {

void mixValue(float& value, float other, float ratio) {
  value += (other - value) * ratio;
}

void mixDeform(SlotPose& slot, const SlotPose& other, float ratio) {
  if (slot.attachment != other.attachment) {
    slot.deform = other.deform;
    return;
  }
  slot.deform.resize(std::max(slot.deform.size(), other.deform.size()));
  for (size_t i = 0; i < slot.deform.size(); ++i) {
    mixValue(slot.deform[i], i < other.deform.size() ? other.deform[i] : 0, ratio);
  }
}

}  // namespace

void Pose::mix(const Pose& other, float ratio) {
  for (size_t i = 0; i < bones.size(); ++i) {
    BonePose& bone = bones[i];
    const BonePose& to = other.bones[i];
    // Goes through turned() so that the bone takes the shorter way: from 350 to 10 degrees is a
    // turn of 20, not of -340.
    bone.rotation += turned(to.rotation - bone.rotation) * ratio;
    mixValue(bone.x, to.x, ratio);
    mixValue(bone.y, to.y, ratio);
    mixValue(bone.scaleX, to.scaleX, ratio);
    mixValue(bone.scaleY, to.scaleY, ratio);
    mixValue(bone.shearX, to.shearX, ratio);
    mixValue(bone.shearY, to.shearY, ratio);
  }
  for (size_t i = 0; i < slots.size(); ++i) {
    SlotPose& slot = slots[i];
    const SlotPose& to = other.slots[i];
    mixValue(slot.color.r, to.color.r, ratio);
    mixValue(slot.color.g, to.color.g, ratio);
    mixValue(slot.color.b, to.color.b, ratio);
    mixValue(slot.color.a, to.color.a, ratio);
    // Has to come before the next line, because it compares the old attachment with the new one.
    mixDeform(slot, to, ratio);
    slot.attachment = to.attachment;
  }
  for (size_t i = 0; i < iks.size(); ++i) {
    mixValue(iks[i].mix, other.iks[i].mix, ratio);
    iks[i].bend = other.iks[i].bend;
  }
  for (size_t i = 0; i < transforms.size(); ++i) {
    mixValue(transforms[i].rotateMix, other.transforms[i].rotateMix, ratio);
    mixValue(transforms[i].translateMix, other.transforms[i].translateMix, ratio);
    mixValue(transforms[i].scaleMix, other.transforms[i].scaleMix, ratio);
    mixValue(transforms[i].shearMix, other.transforms[i].shearMix, ratio);
  }
  for (size_t i = 0; i < paths.size(); ++i) {
    mixValue(paths[i].position, other.paths[i].position, ratio);
    mixValue(paths[i].spacing, other.paths[i].spacing, ratio);
    mixValue(paths[i].rotateMix, other.paths[i].rotateMix, ratio);
    mixValue(paths[i].translateMix, other.paths[i].translateMix, ratio);
  }
  drawOrder = other.drawOrder;
}

}  // namespace skeleton
