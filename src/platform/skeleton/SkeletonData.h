#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/runtime/Object.h"

/// Poses and draws skeletons. Inside, as in the files, y points up and angles run counterclockwise;
/// what leaves for the display (vertices, bounds, worldX() and worldY() of bones) has y down.
namespace skeleton {

using runtime::Ptr;

class Animation;
class Skin;

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
};

enum class BlendMode { normal, additive, multiply, screen };

/// What a bone takes over from its parent beside the place.
enum class Inherit {
  normal,
  onlyTranslation,
  noRotationOrReflection,
  noScale,
  noScaleOrReflection
};

/// Where a bone stands in its parent; angles in degrees.
struct BonePose {
  float x = 0, y = 0, rotation = 0, scaleX = 1, scaleY = 1, shearX = 0, shearY = 0;
};

struct BoneData {
  std::string name;
  int32_t parent = -1;  ///< always less than the bone's own index
  float length = 0;
  BonePose setup;
  Inherit inherit = Inherit::normal;
};

struct SlotData {
  std::string name;
  int32_t bone = 0;
  std::string attachment;  ///< empty shows nothing
  BlendMode blendMode = BlendMode::normal;
};

struct IkPose {
  float mix = 1;
  int32_t bend = 1;  ///< 1 or -1
};
struct IkConstraintData {
  std::string name;
  int32_t order = 0;
  std::vector<int32_t> bones;
  int32_t target = 0;
  IkPose setup;
};

struct TransformPose {
  float rotateMix = 0, translateMix = 0, scaleMix = 0, shearMix = 0;
};
struct TransformConstraintData {
  std::string name;
  int32_t order = 0;
  std::vector<int32_t> bones;
  int32_t target = 0;
  BonePose offset;  ///< added to what the target has; no shearX
  TransformPose setup;
};

enum class PositionMode { fixed, percent };
enum class SpacingMode { length, fixed, percent };
enum class RotateMode { tangent, chain, chainScale };

struct PathPose {
  float position = 0, spacing = 0, rotateMix = 0, translateMix = 0;
};
struct PathConstraintData {
  std::string name;
  int32_t order = 0;
  std::vector<int32_t> bones;
  int32_t target = 0;  ///< the slot that shows the path
  PositionMode positionMode = PositionMode::fixed;
  SpacingMode spacingMode = SpacingMode::length;
  RotateMode rotateMode = RotateMode::tangent;
  float offsetRotation = 0;
  PathPose setup;
};

struct EventData {
  std::string name;
  int32_t intValue = 0;
  float floatValue = 0;
  std::string stringValue;
};

/// Bones, slots and constraints: the part of a skeleton that all its copies share.
struct Rig {
  struct Step {
    enum Kind { bone, ik, transform, path } kind;
    int32_t index;
  };

  std::vector<BoneData> bones;
  std::vector<SlotData> slots;
  std::vector<IkConstraintData> iks;
  std::vector<TransformConstraintData> transforms;
  std::vector<PathConstraintData> paths;
  /// How the bones are brought into the world: constraints after the bones they look at, bones
  /// again after a constraint that moved what they hang on.
  std::vector<Step> steps;

  /// -1 where there is none of that name.
  int32_t findBone(std::string_view name) const;
  int32_t findSlot(std::string_view name) const;
  /// Fills `steps`. The skins tell on which bones the paths lie. Throws DataError when the
  /// constraints entangle so many bones that no frame could follow.
  void sortSteps(const std::vector<Ptr<Skin>>& skins);
};

/// What a skeleton file holds. Only the skins belong to this copy; the rest is shared.
struct SkeletonData {
  std::string hash, version, imagesPath;
  float width = 0, height = 0, fps = 0;
  Ptr<const Rig> rig;
  std::vector<Ptr<Skin>> skins;  ///< the default skin first when there is one
  Ptr<Skin> defaultSkin;
  std::vector<Ptr<const EventData>> events;
  std::vector<Ptr<const Animation>> animations;

  /// Null where there is none of that name.
  Ptr<const Animation> findAnimation(std::string_view name) const;
  Ptr<Skin> findSkin(std::string_view name) const;
};

}  // namespace skeleton
