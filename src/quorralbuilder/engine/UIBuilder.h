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

class DefaultDataFormatter;
class DefaultLocalization;
class DefaultLocalizationHandler;
class TemplateTweenBuilder;

/// Makes display trees of layout documents, and in the layout editor documents of trees.
class UIBuilder {
 public:
  /// Called for each object after its children were added.
  using CreateHook = std::function<void(DisplayObject& object, const Value& node)>;

  /// The editor's template describes the components it offers; only saving needs it.
  explicit UIBuilder(IAssetMediator& assetMediator, bool forEditor = false,
                     const Value& editorTemplate = {});
  ~UIBuilder();

  /// Builds a document (parsed, or JSON text). Throws with the node's path when a node can't be
  /// made. A binder gets the objects whose names begin with "_" as its properties of these names.
  BuildResult load(const Value& document, bool trimLeadingSpace = true,
                   runtime::Object* binder = nullptr);
  Ptr<DisplayObject> create(const Value& document, bool trimLeadingSpace = true,
                            runtime::Object* binder = nullptr) {
    return load(document, trimLeadingSpace, binder).object;
  }
  /// The object of a single node, without its children, and the node as the editor keeps it.
  struct Element {
    Value object, params;
  };
  Element createUIElement(const Value& node) const;

  // For the editor: trees back into documents. Both need the template.
  /// The document of the tree below the container's first child.
  std::string save(const DisplayObjectContainer& container, const NodeTable& params,
                   const std::string& version, const Value& setting = {}) const;
  /// One object with what is below it, for paste().
  std::string copy(const Ptr<DisplayObject>& object, const NodeTable& params) const;
  /// A document of what was copied, ready to be loaded.
  static Value paste(const std::string& copied);
  /// Whether the editor lets children be added to a node's object.
  bool isContainer(const Value& node) const;
  /// The node with its content taken from another layout.
  static Value setExternalSource(const Value& node, const std::string& name);

  /// Gives every object whose node names a key its text in the current locale.
  void localizeTexts(const Ptr<DisplayObject>& root, const NodeTable& params) const;

  void setDisplayObjectHandler(CreateHook hook);
  void setLocalizationHandler(Ptr<DefaultLocalizationHandler> handler);
  void setLocalization(Ptr<DefaultLocalization> localization);
  const Ptr<DefaultLocalization>& localization() const;
  void setDataFormatter(Ptr<DefaultDataFormatter> formatter);
  DefaultDataFormatter& dataFormatter() const;
  /// Kept for whoever animates the trees; building doesn't start any tween.
  void setTweenBuilder(Ptr<TemplateTweenBuilder> tweenBuilder);
  const Ptr<TemplateTweenBuilder>& tweenBuilder() const;

  /// Data of its own for whoever goes on to change it; values share what nobody can change.
  static Value cloneObject(const Value& object) { return object; }
  /// The object at a path of names such as "frame.title", or null.
  static Ptr<DisplayObject> find(const Ptr<DisplayObject>& container, const std::string& path);
  static std::vector<Ptr<DisplayObject>> findByTag(const std::string& tag, const NodeTable& params);
  /// Throws when the view lacks a property for one of the objects.
  static void bind(runtime::Object& view, const NodeTable& params);

 private:
  struct Impl;
  std::unique_ptr<Impl> impl_;
};

}  // namespace quorralbuilder
