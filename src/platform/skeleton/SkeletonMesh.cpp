/*
 * Turns the pose into vertices, indices and runs, slot by slot in draw order. Each visible region
 * or mesh has its world points written to a shared buffer, which is read at once, before the next
 * slot overwrites it. Its triangles join the last run if page, blend mode and index range allow,
 * otherwise they open a new one.
 */
#include "platform/skeleton/SkeletonMesh.h"

namespace skeleton {

namespace {

/// Between 0 and 1; what is no number gives 0.
float limited(float value) {
  return value > 0 ? std::min(value, 1.0f) : 0;
}

uint32_t toByte(float value) {
  // Adding a half rounds to the nearest: 0.5 becomes 128.
  return static_cast<uint32_t>(limited(value) * 255 + 0.5f);
}

/// Premultiplied, red first in memory.
uint32_t premultiplied(const Color& a, const Color& b, const Color& c) {
  const float alpha = limited(a.a * b.a * c.a);
  return toByte(a.r * b.r * c.r * alpha) | toByte(a.g * b.g * c.g * alpha) << 8 |
         toByte(a.b * b.b * c.b * alpha) << 16 | toByte(alpha) << 24;
}

}  // namespace

void SkeletonMesh::update(const Skeleton& skeleton) {
  // Clearing keeps the capacity for the next frame.
  vertices_.clear();
  indices_.clear();
  runs_.clear();
  for (const int32_t slot : skeleton.pose().drawOrder) {
    const SlotPose& pose = skeleton.pose().slots[slot];
    if (!pose.attachment) continue;
    const BlendMode blendMode = skeleton.data().rig->slots[slot].blendMode;
    if (pose.attachment->type == AttachmentType::region) {
      const auto& region = static_cast<const RegionAttachment&>(*pose.attachment);
      const uint32_t color = premultiplied(region.color, pose.color, skeleton.color);
      // Nothing would be seen, so the world points aren't even computed.
      if (color == 0) continue;
      skeleton.worldVertices(slot, world_);
      addRegion(region, blendMode, color);
    } else if (pose.attachment->type == AttachmentType::mesh) {
      const auto& mesh = static_cast<const MeshAttachment&>(*pose.attachment);
      const uint32_t color = premultiplied(mesh.color, pose.color, skeleton.color);
      if (color == 0 || mesh.geometry->triangles.empty()) continue;
      skeleton.worldVertices(slot, world_);
      addMesh(mesh, blendMode, color);
    }
  }
}

SkeletonMesh::Run& SkeletonMesh::runFor(const AtlasPage* page, BlendMode blendMode,
                                        size_t numVertices) {
  // Only the last run is considered, as joining an earlier one would break the order from back to
  // front. Indices have 16 bits, so a run holds up to 65536 vertices: at 65534, a region's four
  // open a new run.
  if (runs_.empty() || runs_.back().page != page || runs_.back().blendMode != blendMode ||
      runs_.back().numVertices + numVertices > 1 << 16) {
    runs_.push_back({page, blendMode, vertices_.size(), 0, indices_.size(), 0});
  }
  return runs_.back();
}

void SkeletonMesh::addRegion(const RegionAttachment& region, BlendMode blendMode, uint32_t color) {
  Run& run = runFor(region.region.page.get(), blendMode, 4);
  for (int i = 0; i < 8; i += 2) {
    vertices_.push_back({world_[i], world_[i + 1], region.uvs[i], region.uvs[i + 1], color});
  }
  // Two triangles share the corners 0 and 2. In a run that already has 4 vertices, the indices are
  // 4, 5, 6, 6, 7, 4.
  for (const size_t corner : {0, 1, 2, 2, 3, 0}) {
    indices_.push_back(static_cast<uint16_t>(run.numVertices + corner));
  }
  run.numVertices += 4;
  run.numIndices += 6;
}

void SkeletonMesh::addMesh(const MeshAttachment& mesh, BlendMode blendMode, uint32_t color) {
  const MeshGeometry& geometry = *mesh.geometry;
  Run& run = runFor(mesh.page.get(), blendMode, geometry.uvs.size() / 2);
  for (size_t i = 0; i < geometry.uvs.size(); i += 2) {
    const float u = geometry.uvs[i], v = geometry.uvs[i + 1];
    vertices_.push_back({world_[i], world_[i + 1], mesh.map.u(u, v), mesh.map.v(u, v), color});
  }
  for (const uint16_t index : geometry.triangles) {
    indices_.push_back(static_cast<uint16_t>(run.numVertices + index));
  }
  // Raised only after the indices are written, since they build on the old count.
  run.numVertices += geometry.uvs.size() / 2;
  run.numIndices += geometry.triangles.size();
}

}  // namespace skeleton
