#pragma once

#include "quorralbuilder/engine/UIBuilder.h"

namespace yolkmote {

using quorral::DisplayObject;
using quorral::DisplayObjectContainer;
using runtime::Ptr;

/// Makes copies of parts of a built layout, by building their nodes again with the same textures:
/// list rows, floating labels.
class SpriteExtractor {
 public:
  using BuildResult = quorralbuilder::BuildResult;

  /// Copies the whole container.
  static Ptr<SpriteExtractor> forGross(const Ptr<DisplayObjectContainer>& container,
                                       const BuildResult& built);
  /// Copies one of the container's children; `discardChildren` takes these templates out of it. A
  /// scroll container serves as well as any other.
  static Ptr<SpriteExtractor> forPart(const Ptr<DisplayObjectContainer>& container,
                                      const BuildResult& built, bool discardChildren = false);

  const BuildResult& getBuilderData() const { return built_; }
  int32_t numContents() const { return static_cast<int32_t>(items_.size()); }
  // All throw when there is no such item, or none that came from the layout.
  Ptr<DisplayObject> duplicateAll() const;
  Ptr<DisplayObject> duplicateContainerAt(int32_t index = 0) const;
  Ptr<DisplayObject> duplicateContainer(const std::string& name) const;

  /// The first object of that name, level by level; a name closer to the top wins.
  static Ptr<DisplayObject> getChildByNameRecursively(const DisplayObjectContainer& container,
                                                      const std::string& name);
  /// Gives a like object the shown values of another; false when the two are of different kinds.
  static bool copyValues(const DisplayObject& from, DisplayObject& to);

 private:
  Ptr<DisplayObject> duplicate(const Ptr<DisplayObject>& item) const;

  Ptr<DisplayObjectContainer> container_;  ///< only for copies of the whole
  std::vector<Ptr<DisplayObject>> items_;
  BuildResult built_;
};

}  // namespace yolkmote
