#pragma once

#include "platform/quorral/display/DisplayObject.h"
#include "platform/quorral/rendering/MeshData.h"
#include "platform/quorral/textures/Texture.h"

namespace quorral {

/// Triangles with an optional texture.
class Mesh : public DisplayObject {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  const MeshData& data() const { return data_; }
  void setData(MeshData data);
  const Ptr<Texture>& texture() const { return texture_; }
  virtual void setTexture(Ptr<Texture> texture);
  const Ptr<MeshStyle>& style() const { return style_; }
  virtual void setStyle(Ptr<MeshStyle> style);
  /// Tints every vertex; 0xFFFFFF leaves the texture as it is.
  uint32_t color() const { return color_; }
  virtual void setColor(uint32_t color);

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  Ptr<DisplayObject> hitTest(const Point& local) override;  ///< inside a triangle
  void render(Painter& painter) override;

 protected:
  MeshData data_;  ///< call setRequiresRedraw() after a change

 private:
  Ptr<Texture> texture_;
  Ptr<MeshStyle> style_;
  uint32_t color_ = 0xFFFFFF;
};

/// Many meshes drawn as one object: texts, tiles. All share the batch's texture and style.
class MeshBatch : public Mesh {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// A textured rectangle at (x, y), in the texture's own size times `scale`.
  void addQuad(const Texture& texture, double x, double y, double scaleX = 1, double scaleY = 1,
               uint32_t color = 0xFFFFFF, double alpha = 1);
};

}  // namespace quorral
