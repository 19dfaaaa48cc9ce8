#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/skeleton/SkeletonData.h"

namespace skeleton {

class Skeleton;
struct Pose;

/// The way from one key to the next: a Bézier curve through (0, 0) and (1, 1), kept as points that
/// are joined by lines.
class Curve {
 public:
  Curve(float x1, float y1, float x2, float y2);
  float at(float ratio) const;

 private:
  static constexpr int POINTS = 9;
  std::array<float, POINTS> x_, y_;
};

/// Values over time: `width` numbers for each key.
class Keys {
 public:
  explicit Keys(int32_t width) : width_(width) {}

  /// Throws DataError when the time is before that of the last key.
  void add(float time, const float* values = nullptr);
  /// How the last key added leads to the next one; linear unless told.
  void setStepped() { curves_.back() = STEPPED; }
  void setCurve(const Curve& curve);

  bool empty() const { return times_.empty(); }
  float duration() const { return times_.empty() ? 0 : times_.back(); }
  /// The last key at or before the time, or -1.
  int32_t indexAt(float time) const;
  /// How far the time has come from key `index` to the next one.
  float ratioAt(int32_t index, float time) const;
  const float* values(int32_t index) const { return &values_[static_cast<size_t>(index) * width_]; }
  /// Writes `width` numbers; false before the first key.
  bool read(float time, float* values) const;

 private:
  static constexpr int32_t LINEAR = -1, STEPPED = -2;

  int32_t width_;
  std::vector<float> times_, values_;
  std::vector<int32_t> curves_;  ///< an index into the Béziers, or one of the two above
  std::vector<Curve> beziers_;
};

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

/// An event at its time in an animation.
struct Event {
  float time = 0;
  Ptr<const EventData> data;
  int32_t intValue = 0;
  float floatValue = 0;
  std::string stringValue;

  const std::string& name() const { return data->name; }
};

class Animation {
 public:
  Animation(std::string name, std::vector<std::unique_ptr<const Timeline>> timelines,
            std::vector<Event> events);

  const std::string& name() const { return name_; }
  float duration() const { return duration_; }                  ///< in seconds
  const std::vector<Event>& events() const { return events_; }  ///< in the order of time

  /// Changes what the animation has keys for; the rest of the pose stays.
  void apply(const Skeleton& skeleton, Pose& pose, float time) const;

 private:
  std::string name_;
  std::vector<std::unique_ptr<const Timeline>> timelines_;
  std::vector<Event> events_;
  float duration_ = 0;
};

}  // namespace skeleton
