/*
 * Turns a JSON description into a skeleton ready to play and gives the tests short ways to pose
 * and measure it. The description is written to binary and read back, so the writer and the reader
 * are exercised too. A state then poses the skeleton, and the helpers compare the world places
 * that result.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "packer/SkeletonWriter.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Json.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/SkeletonBinary.h"
#include "platform/skeleton/SkeletonMesh.h"

using namespace skeleton;

/// Every drawing is 40 wide and 20 high and fills a page of its own.
inline Ptr<AttachmentLoader> anyDrawing() {
  return std::make_shared<TextureAttachmentLoader>(nullptr, 40, 20);
}

// The size must agree with that of anyDrawing, or the written and the loaded drawings would
// differ.
inline runtime::Bytes written(const std::string& description) {
  return writeSkeleton(runtime::parseJson(description), [](const std::string&) {
    return Size{40, 20};
  });
}

/// A described skeleton that went through its binary file.
struct Model {
  explicit Model(const std::string& description)
      : reader(anyDrawing()),
        data(reader.readSkeletonData(written(description))),
        state(std::make_shared<AnimationStateData>(data)),
        skeleton(data) {}

  // The order matters: world places are derived from the pose that apply has just set.
  void advance(double seconds) {
    state.update(seconds);
    state.apply(skeleton);
    skeleton.updateWorldTransform();
  }
  void pose(const std::string& animation, double seconds) {
    // Without this, a mix could blend in what was playing before.
    state.clearTracks();
    state.setAnimation(0, animation, false);
    advance(seconds);
  }
  const Bone& bone(const std::string& name) const { return *skeleton.findBone(name); }
  std::vector<float> points(const std::string& slot) {
    std::vector<float> world;
    world.resize(skeleton.worldVertices(data->rig->findSlot(slot), world));
    return world;
  }

  // The fields are built in this order, each from the ones above it.
  SkeletonBinary reader;
  Ptr<SkeletonData> data;
  AnimationState state;
  Skeleton skeleton;
};

inline auto near(std::vector<float> values, float tolerance = 0.01f) {
  return testing::Pointwise(testing::FloatNear(tolerance), values);
}

#define EXPECT_PLACE(bone, x, y)           \
  do {                                     \
    EXPECT_NEAR((bone).worldX(), x, 0.01); \
    EXPECT_NEAR((bone).worldY(), y, 0.01); \
  } while (false)
