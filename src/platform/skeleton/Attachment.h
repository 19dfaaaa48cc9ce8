#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/skeleton/Atlas.h"
#include "platform/skeleton/SkeletonData.h"

namespace skeleton {

enum class AttachmentType { region, boundingBox, mesh, linkedMesh, path };

/// What a slot can show. Copies are cheap: they share geometry, page and texture.
struct Attachment {
  Attachment(AttachmentType type, std::string name) : type(type), name(std::move(name)) {}
  virtual ~Attachment() = default;
  virtual Ptr<Attachment> clone() const = 0;

  const AttachmentType type;
  std::string name;
};

/// A drawing on a rectangle.
struct RegionAttachment : Attachment {
  RegionAttachment(std::string name, const AtlasRegion& region);
  Ptr<Attachment> clone() const override { return std::make_shared<RegionAttachment>(*this); }
  /// Call it after a change of place or size.
  void updateOffset();

  std::string path;
  float x = 0, y = 0, scaleX = 1, scaleY = 1, rotation = 0, width = 0, height = 0;
  Color color;
  AtlasRegion region;
  /// Left lower, left upper, right upper and right lower corner in the bone's space and on the
  /// page.
  float corners[8] = {}, uvs[8] = {};
};

/// Points that move with one bone or with several.
struct Vertices {
  int32_t count = 0;
  /// For each point the number of its bones and then their indices; empty when all points move
  /// with the slot's bone.
  std::vector<int32_t> bones;
  /// x and y for each point; with bones x, y and weight for each bone of each point.
  std::vector<float> values;

  bool weighted() const { return !bones.empty(); }
  /// How many numbers deform all points.
  size_t deformLength() const { return weighted() ? values.size() / 3 * 2 : values.size(); }
};

struct MeshGeometry {
  Vertices vertices;
  std::vector<float> uvs;  ///< on the whole drawing
  std::vector<uint16_t> triangles;
  int32_t hullLength = 0;
  std::vector<uint16_t> edges;
};

struct VertexAttachment : Attachment {
  using Attachment::Attachment;
  virtual const Vertices& vertices() const = 0;
  bool takesDeformOf(int32_t other) const { return id == other || source == other; }

  int32_t id = 0;      ///< the same in every copy of the skeleton
  int32_t source = 0;  ///< the mesh whose deformation a linked mesh takes over, or 0
};

struct MeshAttachment : VertexAttachment {
  MeshAttachment(std::string name, const AtlasRegion& region)
      : VertexAttachment(AttachmentType::mesh, std::move(name)), page(region.page), map(region) {}
  Ptr<Attachment> clone() const override { return std::make_shared<MeshAttachment>(*this); }
  const Vertices& vertices() const override { return geometry->vertices; }

  std::string path;
  Color color;
  float width = 0, height = 0;
  Ptr<const AtlasPage> page;
  TextureMap map;
  Ptr<const MeshGeometry> geometry;  ///< a linked mesh shares that of its parent
};

struct BoundingBoxAttachment : VertexAttachment {
  explicit BoundingBoxAttachment(std::string name)
      : VertexAttachment(AttachmentType::boundingBox, std::move(name)) {}
  Ptr<Attachment> clone() const override { return std::make_shared<BoundingBoxAttachment>(*this); }
  const Vertices& vertices() const override { return *points; }

  Ptr<const Vertices> points;
};

/// A line of curves. Each knot has three points: handle, knot, handle.
struct PathAttachment : VertexAttachment {
  explicit PathAttachment(std::string name)
      : VertexAttachment(AttachmentType::path, std::move(name)) {}
  Ptr<Attachment> clone() const override { return std::make_shared<PathAttachment>(*this); }
  const Vertices& vertices() const override { return *points; }

  Ptr<const Vertices> points;
  std::vector<float> lengths;  ///< from the start to the end of each curve, in the setup pose
  bool closed = false, constantSpeed = false;
  Color color;
};

}  // namespace skeleton
