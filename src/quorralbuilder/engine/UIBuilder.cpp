#include "quorralbuilder/engine/UIBuilder.h"

#include "platform/runtime/Json.h"
#include "quorralbuilder/engine/Localization.h"
#include "quorralbuilder/engine/UIElementFactory.h"

namespace quorralbuilder {

struct UIBuilder::Impl {
  Impl(IAssetMediator& assetMediator, bool forEditor)
      : assetMediator(assetMediator), forEditor(forEditor), factory(assetMediator, forEditor) {}

  Ptr<DisplayObject> build(const Value& node, NodeTable& params);
  void buildChildren(DisplayObjectContainer& container, const Value& node, NodeTable& params);
  void addExternal(DisplayObjectContainer& container, const std::string& source, NodeTable& params);
  void localize(DisplayObject& object, const NodeTable& params);

  IAssetMediator& assetMediator;
  const bool forEditor;
  const UIElementFactory factory;
  CreateHook onCreate;
  LocalizeHook onLocalize;
  Ptr<Localization> localization;
  std::vector<std::string> sources;  ///< sub-layouts being built, to notice one that holds itself
};

namespace {

Value read(const Value& document) {
  return document.isText() ? runtime::parseJson(document.asText()) : document;
}

std::string describe(const Value& node) {
  const std::string name = node["params"]["name"].toText();
  return name.empty() ? node["cls"].toText("?") : name;
}

/// Moves the children so that together they begin at 0, 0.
void trim(DisplayObjectContainer& root) {
  double left = std::numeric_limits<int32_t>::max(), top = left;
  for (const auto& child : root.children()) {
    const quorral::Rectangle bounds = child->getBounds(&root);
    left = std::min(left, bounds.x);
    top = std::min(top, bounds.y);
  }
  for (const auto& child : root.children()) {
    child->setX(child->x() - left);
    child->setY(child->y() - top);
  }
}

void setText(DisplayObject& object, const char* property, const std::string& text) {
  const auto* found = object.classOf().find(property);
  if (found && found->set) found->set(object, text);
}

}  // namespace

UIBuilder::UIBuilder(IAssetMediator& assetMediator, bool forEditor)
    : impl_(std::make_unique<Impl>(assetMediator, forEditor)) {}
UIBuilder::~UIBuilder() = default;

void UIBuilder::setDisplayObjectHandler(CreateHook hook) {
  impl_->onCreate = std::move(hook);
}
void UIBuilder::setLocalizationHandler(LocalizeHook hook) {
  impl_->onLocalize = std::move(hook);
}
void UIBuilder::setLocalization(Ptr<Localization> localization) {
  impl_->localization = std::move(localization);
}

BuildResult UIBuilder::load(const Value& document, bool trimLeadingSpace) {
  BuildResult result;
  result.data = read(document);
  const auto params = std::make_shared<NodeTable>();
  result.object = impl_->build(result.data["layout"], *params);
  const auto container = std::dynamic_pointer_cast<DisplayObjectContainer>(result.object);
  if (trimLeadingSpace && container) trim(*container);
  if (impl_->localization && !impl_->localization->locale().empty())
    impl_->localize(*result.object, *params);
  result.params = params;
  return result;
}

Ptr<DisplayObject> UIBuilder::Impl::build(const Value& node, NodeTable& params) {
  try {
    const auto object = factory.create(node).as<DisplayObject>();
    params[object] = node;
    if (const auto container = std::dynamic_pointer_cast<DisplayObjectContainer>(object)) {
      buildChildren(*container, node, params);
    }
    if (onCreate) onCreate(*object, node);
    return object;
  } catch (const std::exception& error) {
    // Each level adds its name, so that the message shows the way to the node.
    throw LayoutError(describe(node) + " > " + error.what());
  }
}

void UIBuilder::Impl::buildChildren(DisplayObjectContainer& container, const Value& node,
                                    NodeTable& params) {
  if (node["children"].isList()) {
    for (const Value& child : node["children"].asList()) {
      if (forEditor || !child["customParams"]["forEditor"].toBool())
        container.addChild(build(child, params));
    }
  }
  const std::string source = node["customParams"]["source"].toText();
  if (!source.empty()) addExternal(container, source, params);
}

void UIBuilder::Impl::addExternal(DisplayObjectContainer& container, const std::string& source,
                                  NodeTable& params) {
  if (std::find(sources.begin(), sources.end(), source) != sources.end()) {
    throw LayoutError("sub-layout " + source + " holds itself");
  }
  const Value document = read(assetMediator.getExternalData(source));
  if (document.isNull()) return;
  sources.push_back(source);
  struct Leave {
    std::vector<std::string>& sources;
    ~Leave() { sources.pop_back(); }
  } leave{sources};
  NodeTable external;
  const auto root =
      std::dynamic_pointer_cast<DisplayObjectContainer>(build(document["layout"], external));
  if (!root) throw LayoutError("sub-layout " + source + " is no container");
  if (forEditor) {
    // One unit that can't be taken apart.
    container.addChild(root);
    return;
  }
  external.erase(root);
  for (const auto& child : std::vector<Ptr<DisplayObject>>(root->children()))
    container.addChild(child);
  params.merge(external);
}

void UIBuilder::Impl::localize(DisplayObject& object, const NodeTable& params) {
  const auto node = params.find(object.self());
  const std::string key =
      node == params.end() ? "" : node->second["customParams"]["localizeKey"].toText();
  if (!key.empty()) {
    const std::string text = localization->getLocalizedText(key);
    setText(object, "text", text);
    setText(object, "label", text);
    if (onLocalize) onLocalize(object, text, localization->locale());
    // The place of a text that sizes itself marks its middle.
    const auto* autoSize = object.classOf().find("autoSize");
    if (autoSize && autoSize->get(object).toText() != "none") object.alignPivot();
  }
  if (const auto* container = dynamic_cast<DisplayObjectContainer*>(&object)) {
    for (const auto& child : container->children()) localize(*child, params);
  }
}

Ptr<DisplayObject> UIBuilder::find(const Ptr<DisplayObject>& container, const std::string& path) {
  Ptr<DisplayObject> object = container;
  size_t start = 0;
  while (start <= path.size()) {
    const size_t dot = std::min(path.find('.', start), path.size());
    const auto* parent = dynamic_cast<DisplayObjectContainer*>(object.get());
    if (!parent) return nullptr;
    object = parent->getChildByName(std::string_view(path).substr(start, dot - start));
    start = dot + 1;
  }
  return object;
}

std::vector<Ptr<DisplayObject>> UIBuilder::findByTag(const std::string& tag,
                                                     const NodeTable& params) {
  std::vector<Ptr<DisplayObject>> found;
  for (const auto& [object, node] : params) {
    if (node["customParams"]["tag"].toText() == tag) found.push_back(object);
  }
  return found;
}

}  // namespace quorralbuilder
