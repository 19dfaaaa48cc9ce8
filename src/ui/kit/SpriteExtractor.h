#pragma once

#include "quorralbuilder/engine/UIBuilder.h"

namespace tolvane {
class ScrollContainer;
}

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
  /// Copies one of the container's children; `discardChildren` takes these templates out of it.
  static Ptr<SpriteExtractor> forPart(const Ptr<DisplayObjectContainer>& container,
                                      const BuildResult& built, bool discardChildren = false);
  /// The same for what a scroll container scrolls.
  static Ptr<SpriteExtractor> forScrollContainer(
      const Ptr<tolvane::ScrollContainer>& scrollContainer, const BuildResult& built,
      bool discardItems = true);

  const BuildResult& getBuilderData() const { return built_; }
  int32_t numContents() const { return static_cast<int32_t>(items_.size()); }
  // All throw when there is no such item, or none that came from the layout. The items of a scroll
  // container have functions of their own, and each kind refuses the other's.
  Ptr<DisplayObject> duplicateAll() const;
  Ptr<DisplayObject> duplicateContainerAt(int32_t index = 0) const;
  Ptr<DisplayObject> duplicateContainer(const std::string& name) const;
  Ptr<DisplayObject> duplicateScrollContainerItemAt(int32_t index = 0) const;
  Ptr<DisplayObject> duplicateScrollContainerItem(const std::string& name) const;

  /// The first object of that name, level by level; a name closer to the top wins.
  static Ptr<DisplayObject> getChildByNameRecursively(const DisplayObjectContainer& container,
                                                      const std::string& name);
  /// Gives a like object the shown values of another; false when the two are of different kinds.
  static bool copyValues(const DisplayObject& from, DisplayObject& to);

 private:
  enum Type { TYPE_GROSS, TYPE_PART, TYPE_SCROLL_CONTAINER };

  void refuse(bool isWrong) const;
  Ptr<DisplayObject> duplicateAt(int32_t index) const;
  Ptr<DisplayObject> duplicateNamed(const std::string& name) const;
  Ptr<DisplayObject> duplicate(const Ptr<DisplayObject>& item) const;

  Type type_ = TYPE_GROSS;
  Ptr<DisplayObjectContainer> container_;  ///< only for copies of the whole
  std::vector<Ptr<DisplayObject>> items_;
  BuildResult built_;
};

}  // namespace yolkmote
