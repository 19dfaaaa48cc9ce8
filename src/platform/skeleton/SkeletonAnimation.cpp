/*
 * Plays and draws a skeleton as an object of the display tree. Each advance moves the animation
 * state on, lays it over the skeleton's pose and brings the bones into the world; render() then
 * builds the mesh from that result and paints it run by run.
 */
#include "platform/skeleton/SkeletonAnimation.h"

#include "platform/quorral/rendering/Painter.h"
#include "platform/quorral/textures/Texture.h"

namespace skeleton {

namespace {

/// A normal slot is drawn as the whole skeleton is.
const std::string& blendModeName(BlendMode mode) {
  // Indexed by the enum's value, so the names must stay in the enum's order.
  static const std::string NAMES[] = {"auto", "add", "multiply", "screen"};
  return NAMES[static_cast<size_t>(mode)];
}

}  // namespace

SkeletonAnimation::SkeletonAnimation(Ptr<const SkeletonData> data, Ptr<AnimationStateData> mixes)
    : skeleton_(std::move(data)), state_(std::move(mixes)) {}

void SkeletonAnimation::dispose() {
  state_.clearTracks();
  DisplayObject::dispose();
}

void SkeletonAnimation::advanceTime(double seconds) {
  state_.update(seconds);
  // Asked after update(), so that a skeleton disposed of in the meantime isn't posed again.
  if (!isDisposed()) pose();
}

void SkeletonAnimation::pose() {
  // The state writes the pose first, because the world transform is worked out from it.
  state_.apply(skeleton_);
  skeleton_.updateWorldTransform();
  setRequiresRedraw();
}

void SkeletonAnimation::setManualTime(double seconds) {
  state_.setManualTime(seconds);
  pose();
}

quorral::Rectangle SkeletonAnimation::getBounds(const DisplayObject* targetSpace) const {
  // A skeleton that shows nothing counts as a default rectangle at its own origin.
  const auto bounds = skeleton_.bounds().value_or(quorral::Rectangle());
  return getTransformationMatrix(targetSpace).transform(bounds);
}

void SkeletonAnimation::render(quorral::Painter& painter) {
  mesh_.update(skeleton_);
  for (const SkeletonMesh::Run& run : mesh_.runs()) {
    const auto* texture = dynamic_cast<const quorral::Texture*>(run.page->texture.get());
    if (!texture) continue;
    quorral::Vertex* vertices = mesh_.vertices(run);
    for (size_t i = 0; i < run.numVertices; ++i) {
      const quorral::Point place = texture->toGpu(vertices[i].u, vertices[i].v);
      // Written over the mesh's own vertices, so this relies on update() supplying fresh texture
      // coordinates for each render.
      vertices[i].u = static_cast<float>(place.x);
      vertices[i].v = static_cast<float>(place.y);
    }
    // Runs without a usable texture are skipped before this, which keeps each push paired with its
    // pop.
    painter.pushState({}, 1, blendModeName(run.blendMode));
    painter.drawMesh(vertices, run.numVertices, mesh_.indices(run), run.numIndices, texture);
    painter.popState();
  }
}

}  // namespace skeleton
