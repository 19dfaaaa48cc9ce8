#pragma once

#include <vector>

#include "platform/quorral/rendering/MeshData.h"
#include "platform/skeleton/Skeleton.h"

namespace skeleton {

/// The triangles of a posed skeleton, from the back to the front. Keep one for each skeleton on
/// screen: its vectors only grow, so that a frame allocates nothing.
class SkeletonMesh {
 public:
  /// Triangles that are drawn at once. Texture coordinates are those of the page's whole texture.
  struct Run {
    const AtlasPage* page;
    BlendMode blendMode;
    size_t firstVertex, numVertices;
    size_t firstIndex, numIndices;  ///< indices count from the run's first vertex
  };

  void update(const Skeleton& skeleton);

  const std::vector<Run>& runs() const { return runs_; }
  quorral::Vertex* vertices(const Run& run) { return &vertices_[run.firstVertex]; }
  const uint16_t* indices(const Run& run) const { return &indices_[run.firstIndex]; }

 private:
  /// The run into which the next triangles go.
  Run& runFor(const AtlasPage* page, BlendMode blendMode, size_t numVertices);
  void addRegion(const RegionAttachment& region, BlendMode blendMode, uint32_t color);
  void addMesh(const MeshAttachment& mesh, BlendMode blendMode, uint32_t color);

  std::vector<quorral::Vertex> vertices_;
  std::vector<uint16_t> indices_;
  std::vector<Run> runs_;
  std::vector<float> world_;
};

}  // namespace skeleton
