#pragma once

#include <functional>
#include <map>

#include "platform/quorral/display/Sprite.h"
#include "quorralbuilder/engine/IAssetMediator.h"

namespace quorralbuilder {

using quorral::DisplayObject;
using quorral::DisplayObjectContainer;

/// Which layout node an object was made from.
using NodeTable = std::map<Ptr<DisplayObject>, Value>;

/// Resources that were loaded for one layout, by name: textures and particle configurations.
using ResourceTable = std::map<std::string, Value, std::less<>>;

struct BuildResult {
  Ptr<DisplayObject> object;    ///< the root of the tree
  Ptr<const NodeTable> params;  ///< every object of the tree
  Value data;                   ///< the document as read
  Ptr<const ResourceTable>
      textureCache;  ///< what the tree was built with, for building parts again

  /// The root as the sprite that nearly every layout has.
  Ptr<quorral::Sprite> sprite() const { return std::dynamic_pointer_cast<quorral::Sprite>(object); }
};

class ITweenBuilder;
class Localization;

/// Makes display trees of layout documents.
class UIBuilder {
 public:
  /// Called for each object after its children were added.
  using CreateHook = std::function<void(DisplayObject& object, const Value& node)>;
  /// Called after a localized text was put into an object.
  using LocalizeHook = std::function<void(DisplayObject& object, const std::string& text,
                                          const std::string& locale)>;

  explicit UIBuilder(IAssetMediator& assetMediator, bool forEditor = false);
  ~UIBuilder();

  /// Builds a document (parsed, or JSON text). Throws with the node's path when a node can't be
  /// made.
  BuildResult load(const Value& document, bool trimLeadingSpace = true);
  Ptr<DisplayObject> create(const Value& document, bool trimLeadingSpace = true) {
    return load(document, trimLeadingSpace).object;
  }

  void setDisplayObjectHandler(CreateHook hook);
  void setLocalizationHandler(LocalizeHook hook);
  void setLocalization(Ptr<Localization> localization);

  /// The object at a path of names such as "frame.title", or null.
  static Ptr<DisplayObject> find(const Ptr<DisplayObject>& container, const std::string& path);
  static std::vector<Ptr<DisplayObject>> findByTag(const std::string& tag, const NodeTable& params);

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace quorralbuilder
