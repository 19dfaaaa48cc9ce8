#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/skeleton/Keys.h"

namespace skeleton {

class Skeleton;
struct Pose;

/// Moves one thing of a skeleton. Before its first key it leaves the thing alone.
class Timeline {
 public:
  virtual ~Timeline() = default;
  virtual float duration() const = 0;
  virtual void apply(const Skeleton& skeleton, Pose& pose, float time) const = 0;
};

/// Whatever is numbers that run smoothly.
class ValueTimeline : public Timeline {
 public:
  enum Kind {
    rotate,  ///< one number; added to the setup pose, as translate and shear are
    translate,
    scale,  ///< times the setup pose
    shear,
    color,
    ik,  ///< mix, bend
    transform,
    pathPosition,
    pathSpacing,
    pathMix
  };

  ValueTimeline(Kind kind, int32_t target) : keys(widthOf(kind)), kind_(kind), target_(target) {}
  static int32_t widthOf(Kind kind);

  float duration() const override { return keys.duration(); }
  void apply(const Skeleton& skeleton, Pose& pose, float time) const override;

  Keys keys;

 private:
  Kind kind_;
  int32_t target_;  ///< the index of the bone, slot or constraint
};

class AttachmentTimeline : public Timeline {
 public:
  explicit AttachmentTimeline(int32_t slot) : keys(0), slot_(slot) {}
  float duration() const override { return keys.duration(); }
  void apply(const Skeleton& skeleton, Pose& pose, float time) const override;

  Keys keys;
  std::vector<std::string> names;  ///< one for each key; empty shows nothing

 private:
  int32_t slot_;
};

/// Moves the points of one attachment, wherever its slot shows it.
class DeformTimeline : public Timeline {
 public:
  /// `attachment` is the attachment's id, `length` its deform length.
  DeformTimeline(int32_t slot, int32_t attachment, size_t length)
      : keys(0), slot_(slot), attachment_(attachment), length_(length) {}
  float duration() const override { return keys.duration(); }
  void apply(const Skeleton& skeleton, Pose& pose, float time) const override;

  /// What is added to the points from the number `start` on; the rest stays in place.
  struct Frame {
    size_t start = 0;
    std::vector<float> offsets;
  };
  Keys keys;
  std::vector<Frame> frames;  ///< one for each key

 private:
  int32_t slot_, attachment_;
  size_t length_;
};

class DrawOrderTimeline : public Timeline {
 public:
  DrawOrderTimeline() : keys(0) {}
  float duration() const override { return keys.duration(); }
  void apply(const Skeleton& skeleton, Pose& pose, float time) const override;

  /// A slot and the place to which it moves. The others keep their order around it.
  struct Move {
    int32_t slot, place;
  };
  Keys keys;
  /// One for each key, each in the order of slots; no slot and no place occurs twice.
  std::vector<std::vector<Move>> frames;
};

}  // namespace skeleton
