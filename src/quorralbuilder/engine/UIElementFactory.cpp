/*
 * Makes one object from one layout node. create() first tries the node as a resource, which is
 * returned without further properties; otherwise it finds the class, constructs it and applies the
 * params in ranked order. Arguments and property values that carry a cls are nodes themselves and
 * go back through create(). withFrameNames() stands apart: it creates nothing and only adds to a
 * node before that is built and recorded.
 */
#include "quorralbuilder/engine/UIElementFactory.h"

#include "platform/quorral/display/Image.h"
#include "platform/runtime/Device.h"
#include "vorel/core/VorelGlobal.h"

namespace quorralbuilder {

using quorral::Texture;
using vorel::VorelGlobal;

namespace {

/// Properties that come after all others, and in which order.
constexpr std::pair<std::string_view, int32_t> PARAMS[] = {
    {"x", 1}, {"y", 1}, {"width", 2}, {"height", 2}, {"scaleX", 3}, {"scaleY", 3}, {"rotation", 4}};

int32_t rank(std::string_view name) {
  for (const auto& [late, rank] : PARAMS) {
    if (name == late) return rank;
  }
  return 0;
}

// The view points into the node's text, so the node has to outlive it. A cls that is no text gives
// an empty name.
std::string_view classNameOf(const Value& node) {
  const Value& cls = node["cls"];
  return cls.isText() ? std::string_view(cls.asText()) : "";
}

/// A property value or argument that is to be made first.
bool isNode(const Value& value) {
  return value.has("cls");
}

const runtime::ClassInfo& knownClass(std::string_view cls) {
  const runtime::ClassInfo* info = runtime::classes::find(cls);
  if (!info) throw LayoutError("Class " + std::string(cls) + " is unknown");
  return *info;
}

}  // namespace

std::vector<const UIElementFactory::Param*> UIElementFactory::sortParams(const Value::Map& params) {
  std::vector<const Param*> sorted;
  sorted.reserve(params.size());
  for (const Param& param : params) {
    // Inserting behind equal ranks keeps their order from the map. Given height, name and x in
    // turn, the list becomes name, height and then name, x, height. The pointers refer into
    // params, which has to outlive the result.
    const auto place = std::upper_bound(
        sorted.begin(), sorted.end(), rank(param.first),
        [](int32_t mine, const Param* other) { return mine < rank(other->first); });
    sorted.insert(place, &param);
  }
  return sorted;
}

Value UIElementFactory::create(const Value& node) const {
  if (const auto resource = createResource(classNameOf(node), node)) return *resource;
  const Ptr<Object> object = construct(findClass(node), node);
  // Pictures let touches through unless their node says otherwise.
  if (!forEditor_) {
    if (const auto image = std::dynamic_pointer_cast<quorral::Image>(object))
      image->setTouchable(false);
  }
  // Comes after the touch default, so that a touchable among the params wins.
  if (node.has("params")) apply(*object, node["params"].asMap());
  return object;
}

Value UIElementFactory::withFrameNames(const Value& node) const {
  const auto* assets = VorelGlobal::isBuilderMode() ? VorelGlobal::assetManager() : nullptr;
  if (!assets || classNameOf(node) != "quorral.display.FrameClip") return node;
  Value::Map params = node["params"].isMap() ? node["params"].asMap() : Value::Map();
  // These start values replace names already in the node. Each argument with a cls then overwrites
  // them, so the last one counts.
  params["textureNames"] = nullptr;
  params["textureNamePrefix"] = "";
  if (node["constructorParams"].isList()) {
    for (const Value& entry : node["constructorParams"].asList()) {
      if (!isNode(entry)) continue;
      const std::string prefix = entry["value"].toText();
      params["textureNamePrefix"] = prefix;
      params["textureNames"] =
          runtime::Convert<std::vector<std::string>>::to(assets->getTextureNames(prefix));
    }
  }
  Value::Map named = node.asMap();
  named["params"] = params;
  return named;
}

std::optional<Value> UIElementFactory::createResource(std::string_view cls,
                                                      const Value& node) const {
  // A lambda, so that a texture is looked up only for the classes that need one and its absence
  // can't fail the others.
  const auto texture = [&] {
    const std::string name = node["textureName"].toText();
    const Ptr<Texture> found = assetMediator_.getTexture(name);
    if (!found) throw LayoutError("Texture " + name + " not found");
    return found;
  };
  if (cls == "quorral.textures.Texture") return texture();
  if (cls == "tolvane.textures.Scale3Textures" || cls == "tolvane.textures.Scale9Textures") {
    return knownClass(cls).create({texture(), node["scaleRatio"]});
  }
  if (cls == "__RTV__.vec.Vector.<quorral.textures.Texture>") {
    return runtime::Convert<std::vector<Ptr<Texture>>>::to(
        assetMediator_.getTextures(node["value"].toText()));
  }
  if (cls == "XML") {
    const std::string name = node["name"].toText();
    const std::string xml = assetMediator_.getXml(name);
    if (xml.empty()) throw LayoutError("XML " + name + " not found");
    return xml;
  }
  if (cls == "Object") {
    const std::string name = node["name"].toText();
    const Value object = assetMediator_.getObject(name);
    if (object.isNull()) throw LayoutError("Object " + name + " not found");
    return object;
  }
  if (cls == "tolvane.data.ListCollection" || cls == "tolvane.data.HierarchicalCollection") {
    return knownClass(cls).create({node["data"]});
  }
  return std::nullopt;
}

const runtime::ClassInfo& UIElementFactory::findClass(const Value& node) const {
  const std::string custom = node["customParams"]["customComponentClass"].toText();
  // The editor builds the plain cls even when a custom class is named; as the saver writes the
  // class of the object, cls is kept. In the game, a custom class that isn't found is only logged
  // and cls is used.
  if (!forEditor_ && !custom.empty() && custom != "null") {
    if (const auto* info = runtime::classes::find(custom)) return *info;
    runtime::device::debugPrint("Class " + custom + " can't be instantiated.");
  }
  return knownClass(classNameOf(node));
}

Ptr<Object> UIElementFactory::construct(const runtime::ClassInfo& info, const Value& node) const {
  Value::List arguments;
  if (node["constructorParams"].isList()) {
    for (const Value& entry : node["constructorParams"].asList()) {
      arguments.push_back(isNode(entry) ? create(entry) : entry["value"]);
    }
  }
  // The arguments are made before the try, so errors from nested nodes pass unchanged. When the
  // class rejects the list but can do without, the whole list is dropped.
  try {
    return info.create(arguments);
  } catch (const runtime::ValueError& unfit) {
    // The class may still be made without any.
    if (!info.needsArguments()) return info.create();
    throw LayoutError(std::string("arguments: ") + unfit.what());
  }
}

void UIElementFactory::apply(Object& object, const Value::Map& params) const {
  for (const Param* param : sortParams(params)) {
    const auto& [name, value] = *param;
    const runtime::Property* property = object.classOf().find(name);
    // Entries without a settable property are skipped, so a node may carry data that its object
    // has no property for.
    if (!property || !property->set) continue;
    try {
      // A LayoutError from a nested node isn't a ValueError, so it passes on without this
      // property's name.
      property->set(object, isNode(value) ? create(value) : value);
    } catch (const runtime::ValueError& error) {
      throw LayoutError("property " + name + ": " + error.what());
    }
  }
}

}  // namespace quorralbuilder
