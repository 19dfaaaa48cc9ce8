#include "platform/skeleton/Animation.h"

#include "platform/runtime/ByteStream.h"
#include "platform/skeleton/Skeleton.h"

namespace skeleton {

Curve::Curve(float x1, float y1, float x2, float y2) {
  for (int i = 0; i < POINTS; ++i) {
    const float t = static_cast<float>(i + 1) / (POINTS + 1), s = 1 - t;
    x_[i] = 3 * s * s * t * x1 + 3 * s * t * t * x2 + t * t * t;
    y_[i] = 3 * s * s * t * y1 + 3 * s * t * t * y2 + t * t * t;
  }
}

float Curve::at(float ratio) const {
  float fromX = 0, fromY = 0;
  for (int i = 0; i <= POINTS; ++i) {
    const float x = i < POINTS ? x_[i] : 1, y = i < POINTS ? y_[i] : 1;
    if (x >= ratio && x > fromX) return fromY + (y - fromY) * (ratio - fromX) / (x - fromX);
    fromX = x;
    fromY = y;
  }
  return 1;
}

void Keys::add(float time, const float* values) {
  if (time < duration()) throw runtime::DataError("keys are not in the order of time");
  times_.push_back(time);
  values_.insert(values_.end(), values, values + width_);
  curves_.push_back(LINEAR);
}

void Keys::setCurve(const Curve& curve) {
  curves_.back() = static_cast<int32_t>(beziers_.size());
  beziers_.push_back(curve);
}

int32_t Keys::indexAt(float time) const {
  const auto next = std::upper_bound(times_.begin(), times_.end(), time);
  return static_cast<int32_t>(next - times_.begin()) - 1;
}

float Keys::ratioAt(int32_t index, float time) const {
  const size_t next = static_cast<size_t>(index) + 1;
  if (next >= times_.size() || curves_[index] == STEPPED) return 0;
  const float ratio = (time - times_[index]) / (times_[next] - times_[index]);
  return curves_[index] == LINEAR ? ratio : beziers_[curves_[index]].at(ratio);
}

bool Keys::read(float time, float* values) const {
  const int32_t index = indexAt(time);
  if (index < 0) return false;
  const float ratio = ratioAt(index, time);
  const float* from = this->values(index);
  const float* to = ratio == 0 ? from : from + width_;
  for (int32_t i = 0; i < width_; ++i) values[i] = from[i] + (to[i] - from[i]) * ratio;
  return true;
}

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
  float value[4];
  if (!keys.read(time, value)) return;
  const Rig& rig = *skeleton.data().rig;
  switch (kind_) {
    case rotate:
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
  pose.slots[slot_].deform.clear();
}

void DeformTimeline::apply(const Skeleton&, Pose& pose, float time) const {
  SlotPose& slot = pose.slots[slot_];
  if (!slot.attachment || slot.attachment->type == AttachmentType::region) return;
  if (!static_cast<const VertexAttachment&>(*slot.attachment).takesDeformOf(attachment_)) return;
  const int32_t index = keys.indexAt(time);
  if (index < 0) return;

  slot.deform.assign(length_, 0);
  const auto add = [&](const Frame& frame, float ratio) {
    for (size_t i = 0; i < frame.offsets.size(); ++i) {
      slot.deform[frame.start + i] += frame.offsets[i] * ratio;
    }
  };
  const float ratio = keys.ratioAt(index, time);
  add(frames[index], 1 - ratio);
  if (ratio != 0) add(frames[index + 1], ratio);
}

void DrawOrderTimeline::apply(const Skeleton&, Pose& pose, float time) const {
  const int32_t index = keys.indexAt(time);
  if (index < 0) return;
  std::vector<int32_t>& order = pose.drawOrder;
  std::ranges::fill(order, -1);
  for (const Move& move : frames[index]) order[move.place] = move.slot;
  auto place = order.begin();
  auto move = frames[index].begin();
  for (int32_t slot = 0; slot < static_cast<int32_t>(order.size()); ++slot) {
    if (move != frames[index].end() && move->slot == slot) {
      ++move;
      continue;
    }
    while (*place != -1) ++place;
    *place = slot;
  }
}

Animation::Animation(std::string name, std::vector<std::unique_ptr<const Timeline>> timelines,
                     std::vector<Event> events)
    : name_(std::move(name)), timelines_(std::move(timelines)), events_(std::move(events)) {
  for (const auto& timeline : timelines_) duration_ = std::max(duration_, timeline->duration());
  if (!events_.empty()) duration_ = std::max(duration_, events_.back().time);
}

void Animation::apply(const Skeleton& skeleton, Pose& pose, float time) const {
  for (const auto& timeline : timelines_) timeline->apply(skeleton, pose, time);
}

}  // namespace skeleton
