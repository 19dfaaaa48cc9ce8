/*
 * Looks up parts of a skeleton by name and decides in what order bones and constraints are
 * computed. The sorting takes the constraints by their order number and lets a sorter append steps
 * to the rig, with a flag for each bone telling whether its latest place is already worked out. A
 * constraint clears the flags of the bones below those it moves, so these are placed again when a
 * later constraint needs them, or at the end.
 */
#include "platform/skeleton/SkeletonData.h"

#include "platform/runtime/ByteStream.h"
#include "platform/skeleton/Animation.h"
#include "platform/skeleton/Skin.h"

namespace skeleton {

namespace {

int32_t indexOf(const auto& list, std::string_view name) {
  const auto found = std::ranges::find(list, name, [](const auto& item) { return item.name; });
  return found == list.end() ? -1 : static_cast<int32_t>(found - list.begin());
}

/// Puts the bones and constraints of a rig into an order in which they can be worked out.
class StepSorter {
 public:
  explicit StepSorter(Rig& rig) : rig_(rig), done_(rig.bones.size()) {}

  // Both the bones looked at and the bones moved must be in place before the constraint's own
  // step.
  void constrain(Rig::Step step, const auto& lookedAt, const std::vector<int32_t>& bones) {
    if (bones.empty()) return;
    for (const int32_t bone : lookedAt) place(bone);
    for (const int32_t bone : bones) place(bone);
    push(step);

    std::vector<bool> moved(rig_.bones.size());
    for (const int32_t bone : bones) moved[bone] = true;
    // One pass reaches all descendants because a parent's index is less than its child's.
    for (size_t i = 0; i < rig_.bones.size(); ++i) {
      const int32_t parent = rig_.bones[i].parent;
      if (parent < 0 || !moved[parent]) continue;
      moved[i] = true;
      done_[i] = false;
    }
    // Comes after the loop, which also clears constrained bones that hang on each other: with
    // bones 1 and 2, 2 being the child of 1, the constraint itself has set 2.
    for (const int32_t bone : bones) done_[bone] = true;
  }

  void place(int32_t bone) {
    std::vector<int32_t> chain;
    // Climbs to the nearest ancestor that is up to date; the steps are then pushed in reverse,
    // parents first.
    for (; bone >= 0 && !done_[bone]; bone = rig_.bones[bone].parent) chain.push_back(bone);
    for (auto next = chain.rbegin(); next != chain.rend(); ++next) {
      push({Rig::Step::bone, *next});
      done_[*next] = true;
    }
  }

 private:
  void push(Rig::Step step) {
    if (rig_.steps.size() >= 1 << 16) throw runtime::DataError("too many entangled constraints");
    rig_.steps.push_back(step);
  }

  Rig& rig_;
  std::vector<bool> done_;
};

/// For each slot with paths the bones on which their points lie.
std::map<int32_t, std::set<int32_t>> bonesOfPaths(const std::vector<Ptr<Skin>>& skins) {
  std::map<int32_t, std::set<int32_t>> bones;
  for (const auto& skin : skins) {
    for (const auto& [key, attachment] : skin->attachments()) {
      if (attachment->type != AttachmentType::path) continue;
      const auto& counted = static_cast<const PathAttachment&>(*attachment).points->bones;
      // Each point has a count followed by that many bones: {2, 5, 7, 1, 3} gives 5 and 7, then 3.
      for (size_t i = 0; i < counted.size(); i += counted[i] + 1) {
        const int32_t* first = &counted[i] + 1;
        bones[key.first].insert(first, first + counted[i]);
      }
    }
  }
  return bones;
}

}  // namespace

int32_t Rig::findBone(std::string_view name) const {
  return indexOf(bones, name);
}

int32_t Rig::findSlot(std::string_view name) const {
  return indexOf(slots, name);
}

void Rig::sortSteps(const std::vector<Ptr<Skin>>& skins) {
  std::vector<std::pair<int32_t, Step>> constraints;
  const auto collect = [&](const auto& list, Step::Kind kind) {
    for (const auto& data : list) {
      constraints.push_back({data.order, {kind, static_cast<int32_t>(&data - list.data())}});
    }
  };
  collect(iks, Step::ik);
  collect(transforms, Step::transform);
  collect(paths, Step::path);
  // Each constraint scans all bones, so this bounds the work before any step is pushed.
  if (constraints.size() * bones.size() > 100'000'000) {
    throw runtime::DataError("too many bones and constraints");
  }
  // Stable, so equal order numbers keep IK before transform before path.
  std::ranges::stable_sort(constraints, {}, [](const auto& item) { return item.first; });

  steps.clear();
  StepSorter sorter(*this);
  std::map<int32_t, std::set<int32_t>> pathBones = bonesOfPaths(skins);
  for (const auto& [order, step] : constraints) {
    if (step.kind == Step::ik) {
      sorter.constrain(step, std::array{iks[step.index].target}, iks[step.index].bones);
    } else if (step.kind == Step::transform) {
      sorter.constrain(step, std::array{transforms[step.index].target},
                       transforms[step.index].bones);
    } else {
      const PathConstraintData& path = paths[step.index];
      std::set<int32_t>& lookedAt = pathBones[path.target];
      // The slot's own bone counts too, even if no skin has a path there.
      lookedAt.insert(slots[path.target].bone);
      sorter.constrain(step, lookedAt, path.bones);
    }
  }
  for (size_t i = 0; i < bones.size(); ++i) sorter.place(static_cast<int32_t>(i));
}

Ptr<const Animation> SkeletonData::findAnimation(std::string_view name) const {
  const auto found = std::ranges::find(animations, name, [](const auto& a) { return a->name(); });
  return found == animations.end() ? nullptr : *found;
}

Ptr<Skin> SkeletonData::findSkin(std::string_view name) const {
  const auto found = std::ranges::find(skins, name, [](const auto& skin) { return skin->name(); });
  return found == skins.end() ? nullptr : *found;
}

}  // namespace skeleton
