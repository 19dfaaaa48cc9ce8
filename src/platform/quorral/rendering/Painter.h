#pragma once

#include <array>
#include <memory>
#include <string>

#include "platform/quorral/geom/Perspective.h"
#include "platform/quorral/rendering/MeshData.h"

namespace runtime {
class Bitmap;
}

namespace quorral {

class DisplayObject;
class Texture;
struct BlendFactors;

/// Four rows of five: each channel from red, green, blue, alpha and a constant in 0..255.
using ColorMatrix = std::array<double, 20>;
constexpr ColorMatrix SAME_COLORS = {1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};

/// A blur along one axis, then a change of colours.
struct FilterPass {
  /// How many times the deviation a blur reaches.
  static constexpr double REACH = 2.5;

  double blurX = 0, blurY = 0;  ///< standard deviation in points; one of the two is 0
  ColorMatrix colors = SAME_COLORS;
};

/// Draws on the current target. Collects meshes that share texture, style and blend mode into one
/// draw call; whatever changes a state finishes the batch first.
class Painter {
 public:
  struct State {
    Matrix matrix;  ///< from the current object's space into the target's
    double alpha = 1;
    const BlendFactors* blend;  ///< of the blend mode; "normal" to begin with

    State();
  };

  Painter();
  ~Painter();

  const State& state() const;
  /// Enters an object's space; "auto" keeps the blend mode.
  void pushState(const Matrix& transformation, double alpha, const std::string& blendMode);
  void popState();

  /// Draws an object with its transformation, alpha, mask and filter.
  void drawObject(DisplayObject& object);
  /// Vertices in the current object's space; null texture means plain colour, null style none.
  void drawMesh(const MeshData& mesh, const Texture* texture, const MeshStyle* style = nullptr);
  void drawMesh(const Vertex* vertices, size_t numVertices, const uint16_t* indices,
                size_t numIndices, const Texture* texture, const MeshStyle* style = nullptr);
  void finishBatch();

  /// Draws a picture over an area through a pass of a filter.
  void drawFiltered(const Texture& picture, const Rectangle& area, const FilterPass& pass);
  /// Pixels of the target for each point of the current object's space.
  double pixelScale() const;
  /// Until leavePerspective(), which takes the answer, everything drawn is seen through `view`.
  Perspective enterPerspective(const Perspective& view);
  void leavePerspective(const Perspective& before);

  /// Masks nest; each pair surrounds what the mask lets through. Called in the maskee's space.
  /// Masks and filters on a mask itself do not count.
  void beginMask(DisplayObject& mask, const DisplayObject& maskee);
  void endMask(DisplayObject& mask, const DisplayObject& maskee);

  /// Draws into a texture until endTarget(); `area` in stage points is what the texture shows.
  void beginTarget(Texture& texture, const Rectangle& area, bool clear = true);
  void endTarget();

  /// The upper left pixels of the current target; outside of all, those of the window, whose
  /// height is then the one to ask for.
  Ptr<runtime::Bitmap> readPixels(int32_t width, int32_t height);

  /// A frame into the window: `stageArea` is shown in `viewPort` (pixels from the top left).
  void beginFrame(const Rectangle& viewPort, const Rectangle& stageArea, int32_t windowHeight,
                  uint32_t color);
  void endFrame();

  int32_t drawCount() const;  ///< draw calls of this frame

  /// The context is gone, and everything that the painter kept in it.
  void restore();

 private:
  void addMesh(const Vertex* vertices, size_t numVertices, const uint16_t* indices,
               size_t numIndices);
  void addQuad(const Texture& texture, const Rectangle& area);
  void drawIntoStencil(DisplayObject& mask, int32_t change);

  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace quorral
