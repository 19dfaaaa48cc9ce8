/*
 * Builds display trees from layout documents and writes edited trees back as documents. load()
 * reads the document, builds the nodes recursively through the factory, and then trims, localizes
 * and binds, in that order. Building fills a table from objects to their nodes, and localizing,
 * tag search, binding and saving work from that table. Sub-layouts named by a node are fetched and
 * built the same way, but the editor keeps them whole, while the game moves their objects into the
 * parent and its table.
 */
#include "quorralbuilder/engine/UIBuilder.h"

#include "platform/runtime/Json.h"
#include "quorralbuilder/engine/LayoutSaver.h"
#include "quorralbuilder/engine/UIElementFactory.h"
#include "quorralbuilder/engine/format/DefaultDataFormatter.h"
#include "quorralbuilder/engine/format/StableJSONEncoder.h"
#include "quorralbuilder/engine/localization/DefaultLocalization.h"
#include "quorralbuilder/engine/localization/DefaultLocalizationHandler.h"
#include "quorralbuilder/engine/tween/TemplateTweenBuilder.h"
#include "quorralbuilder/engine/util/ObjectLocaterUtil.h"

namespace quorralbuilder {

struct UIBuilder::Impl {
  Impl(IAssetMediator& assetMediator, bool forEditor, const Value& editorTemplate)
      : assetMediator(assetMediator),
        forEditor(forEditor),
        factory(assetMediator, forEditor),
        editorTemplate(editorTemplate) {}

  Ptr<DisplayObject> build(const Value& node, NodeTable& params);
  void buildChildren(DisplayObjectContainer& container, const Value& node, NodeTable& params);
  void addExternal(DisplayObjectContainer& container, const std::string& source, NodeTable& params);
  void localize(const Ptr<DisplayObject>& object, const NodeTable& params) const;
  LayoutSaver saver(const NodeTable& params) const;

  IAssetMediator& assetMediator;
  const bool forEditor;
  const UIElementFactory factory;
  const Value editorTemplate;
  CreateHook onCreate;
  Ptr<DefaultLocalization> localization;
  Ptr<DefaultLocalizationHandler> localizationHandler =
      std::make_shared<DefaultLocalizationHandler>();
  Ptr<DefaultDataFormatter> formatter = std::make_shared<DefaultDataFormatter>();
  Ptr<TemplateTweenBuilder> tweenBuilder;
  std::vector<std::string> sources;  ///< sub-layouts being built, to notice one that holds itself
};

namespace {

std::string describe(const Value& node) {
  const std::string name = node["params"]["name"].toText();
  return name.empty() ? node["cls"].toText("?") : name;
}

/// Moves the children so that together they begin at 0, 0.
void trim(DisplayObjectContainer& root) {
  // All bounds are taken before any child moves. With children beginning at x 20 and 50, left is
  // 20 and they end up at 0 and 30. Without children the start value is never used.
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

UIBuilder::UIBuilder(IAssetMediator& assetMediator, bool forEditor, const Value& editorTemplate)
    : impl_(std::make_unique<Impl>(assetMediator, forEditor, editorTemplate)) {}
UIBuilder::~UIBuilder() = default;

void UIBuilder::setDisplayObjectHandler(CreateHook hook) {
  impl_->onCreate = std::move(hook);
}
void UIBuilder::setLocalizationHandler(Ptr<DefaultLocalizationHandler> handler) {
  impl_->localizationHandler = std::move(handler);
}
void UIBuilder::setLocalization(Ptr<DefaultLocalization> localization) {
  impl_->localization = std::move(localization);
}
const Ptr<DefaultLocalization>& UIBuilder::localization() const {
  return impl_->localization;
}
// The formatter must not be null: load(), save() and the building of sub-layouts call it directly.
void UIBuilder::setDataFormatter(Ptr<DefaultDataFormatter> formatter) {
  impl_->formatter = std::move(formatter);
}
DefaultDataFormatter& UIBuilder::dataFormatter() const {
  return *impl_->formatter;
}
void UIBuilder::setTweenBuilder(Ptr<TemplateTweenBuilder> tweenBuilder) {
  impl_->tweenBuilder = std::move(tweenBuilder);
}
const Ptr<TemplateTweenBuilder>& UIBuilder::tweenBuilder() const {
  return impl_->tweenBuilder;
}

// ---- building ------------------------------------------------------------------------------

BuildResult UIBuilder::load(const Value& document, bool trimLeadingSpace, runtime::Object* binder) {
  BuildResult result;
  result.data = impl_->formatter->read(document);
  const auto params = std::make_shared<NodeTable>();
  result.object = impl_->build(result.data["layout"], *params);
  const auto container = std::dynamic_pointer_cast<DisplayObjectContainer>(result.object);
  if (trimLeadingSpace && container) trim(*container);
  // Follows the trim, so texts set here have no effect on the measured offset. Binding comes after
  // both.
  localizeTexts(result.object, *params);
  if (binder) bind(*binder, *params);
  result.params = params;
  return result;
}

UIBuilder::Element UIBuilder::createUIElement(const Value& node) const {
  const Value kept = impl_->factory.withFrameNames(node);
  return {impl_->factory.create(kept), kept};
}

// If "title" inside "frame" lacks its texture "a", the inner call throws "title > Texture a not
// found" and the outer one makes it "frame > title > Texture a not found". Other standard
// exceptions become a LayoutError here too.
Ptr<DisplayObject> UIBuilder::Impl::build(const Value& given, NodeTable& params) {
  try {
    const Value node = factory.withFrameNames(given);
    const auto object = factory.create(node).as<DisplayObject>();
    // The table gets the node with the frame names added, since saving copies them from there.
    params[object] = node;
    if (const auto container = std::dynamic_pointer_cast<DisplayObjectContainer>(object)) {
      buildChildren(*container, node, params);
    }
    if (onCreate) onCreate(*object, node);
    return object;
  } catch (const std::exception& error) {
    // Each level adds its name, so that the message shows the way to the node.
    throw LayoutError(describe(given) + " > " + error.what());
  }
}

void UIBuilder::Impl::buildChildren(DisplayObjectContainer& container, const Value& node,
                                    NodeTable& params) {
  if (node["children"].isList()) {
    for (const Value& child : node["children"].asList()) {
      // The game skips nodes marked forEditor together with all that they hold.
      if (forEditor || !child["customParams"]["forEditor"].toBool())
        container.addChild(build(child, params));
    }
  }
  const std::string source = node["customParams"]["source"].toText();
  if (!source.empty()) addExternal(container, source, params);
}

void UIBuilder::Impl::addExternal(DisplayObjectContainer& container, const std::string& source,
                                  NodeTable& params) {
  // The list is a stack of the sub-layouts now open, so the same one may appear twice side by
  // side. If a holds b and b holds a, the stack is a, b when a comes up again, and building stops.
  if (std::find(sources.begin(), sources.end(), source) != sources.end()) {
    throw LayoutError("sub-layout " + source + " holds itself");
  }
  const Value document = formatter->read(assetMediator.getExternalData(source));
  // A null document isn't an error; the container just gets nothing added.
  if (document.isNull()) return;
  sources.push_back(source);
  // Takes the name off again on every way out, a throw included. Otherwise a later load with the
  // same builder would report a loop that isn't there.
  struct Leave {
    std::vector<std::string>& sources;
    ~Leave() { sources.pop_back(); }
  } leave{sources};
  NodeTable external;
  const auto root =
      std::dynamic_pointer_cast<DisplayObjectContainer>(build(document["layout"], external));
  if (!root) throw LayoutError("sub-layout " + source + " is no container");
  // The walk from load() looks only in its own table, so the texts of this unit have to be set
  // here, from the unit's table.
  if (forEditor) {
    // One unit that can't be taken apart: its objects don't join the table.
    localize(root, external);
    container.addChild(root);
    return;
  }
  // In the game only the children of root move over. Root itself isn't part of the final tree, so
  // tag search and binding must not find it.
  external.erase(root);
  // The list is copied first, because giving a child a new parent can change the list being
  // walked.
  for (const auto& child : std::vector<Ptr<DisplayObject>>(root->children()))
    container.addChild(child);
  params.merge(external);
}

// ---- localizing ----------------------------------------------------------------------------

void UIBuilder::localizeTexts(const Ptr<DisplayObject>& root, const NodeTable& params) const {
  impl_->localize(root, params);
}

// The key is taken from the node and not from the text shown, so the walk can be repeated after a
// change of locale. Objects without a key are passed over, but their children are still visited.
void UIBuilder::Impl::localize(const Ptr<DisplayObject>& object, const NodeTable& params) const {
  if (!localization || localization->locale().empty()) return;
  const auto node = params.find(object);
  const std::string key =
      node == params.end() ? "" : node->second["customParams"]["localizeKey"].toText();
  if (!key.empty()) {
    const std::string text = localization->getLocalizedText(key).value_or(key);
    setText(*object, "text", text);
    setText(*object, "label", text);
    if (localizationHandler) localizationHandler->localize(*object, text, localization->locale());
  }
  if (const auto* container = dynamic_cast<DisplayObjectContainer*>(object.get())) {
    for (const auto& child : container->children()) localize(child, params);
  }
}

// ---- saving --------------------------------------------------------------------------------

LayoutSaver UIBuilder::Impl::saver(const NodeTable& params) const {
  if (editorTemplate.isNull()) throw std::logic_error("template not found!");
  return LayoutSaver(editorTemplate, params);
}

std::string UIBuilder::save(const DisplayObjectContainer& container, const NodeTable& params,
                            const std::string& version, const Value& setting) const {
  // Only the first child is written; whatever else the container holds isn't part of the document.
  const Value layout = impl_->saver(params).save(container.getChildAt(0));
  return impl_->formatter->write(
      Value::Map{{"version", version}, {"layout", layout}, {"setting", setting}});
}

std::string UIBuilder::copy(const Ptr<DisplayObject>& object, const NodeTable& params) const {
  return StableJSONEncoder::stringify(impl_->saver(params).save(object));
}

Value UIBuilder::paste(const std::string& copied) {
  // Wraps the node under "layout", where load() looks for it, so that a copied object can be built
  // like any document.
  return Value::Map{{"layout", runtime::parseJson(copied)}};
}

bool UIBuilder::isContainer(const Value& node) const {
  return LayoutSaver::isContainer(impl_->editorTemplate, node);
}

Value UIBuilder::setExternalSource(const Value& node, const std::string& name) {
  return ObjectLocaterUtil::set(node, "customParams.source", name);
}

// ---- finding -------------------------------------------------------------------------------

Ptr<DisplayObject> UIBuilder::find(const Ptr<DisplayObject>& container, const std::string& path) {
  Ptr<DisplayObject> object = container;
  size_t start = 0;
  // For "frame.title" the first round takes positions 0 to 4 and goes on at 6; the second takes
  // the rest and sets start to 12, beyond the size of 11, which ends the loop. A missing object
  // halfway, or one that is no container, gives null.
  while (start <= path.size()) {
    const size_t dot = std::min(path.find('.', start), path.size());
    const auto* parent = dynamic_cast<DisplayObjectContainer*>(object.get());
    if (!parent) return nullptr;
    object = parent->getChildByName(std::string_view(path).substr(start, dot - start));
    start = dot + 1;
  }
  return object;
}

// The result follows the order of the table, which is sorted by pointer, and not the order of the
// tree.
std::vector<Ptr<DisplayObject>> UIBuilder::findByTag(const std::string& tag,
                                                     const NodeTable& params) {
  std::vector<Ptr<DisplayObject>> found;
  for (const auto& [object, node] : params) {
    if (node["customParams"]["tag"].toText() == tag) found.push_back(object);
  }
  return found;
}

void UIBuilder::bind(runtime::Object& view, const NodeTable& params) {
  for (const auto& [object, node] : params) {
    if (!object->name().starts_with("_")) continue;
    const runtime::Property* property = view.classOf().find(object->name());
    if (!property || !property->set)
      throw std::logic_error("Property name not defined: " + object->name());
    property->set(view, object);
  }
}

}  // namespace quorralbuilder
