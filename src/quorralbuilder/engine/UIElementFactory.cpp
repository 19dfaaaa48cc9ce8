#include "quorralbuilder/engine/UIElementFactory.h"

#include "platform/quorral/display/Image.h"
#include "platform/runtime/Window.h"
#include "vorel/core/VorelGlobal.h"

namespace quorralbuilder {

using quorral::Texture;
using vorel::VorelGlobal;

namespace {

int32_t rank(const std::string& name) {
  if (name == "x" || name == "y") return 1;
  if (name == "width" || name == "height") return 2;
  if (name == "scaleX" || name == "scaleY") return 3;
  return name == "rotation" ? 4 : 0;
}

/// A property value or argument that is to be made first.
bool isNode(const Value& value) {
  return value.has("cls");
}

Ptr<Object> makeByName(const std::string& cls, const Value::List& arguments) {
  const runtime::ClassInfo* info = runtime::classes::find(cls);
  if (!info) throw LayoutError("Class " + cls + " is unknown");
  return info->create(arguments);
}

}  // namespace

std::vector<std::string> UIElementFactory::sortParams(const Value::Map& params) {
  std::vector<std::string> names;
  for (const auto& [name, value] : params) names.push_back(name);
  // The map's order settles equal ranks.
  std::stable_sort(names.begin(), names.end(),
                   [](const auto& a, const auto& b) { return rank(a) < rank(b); });
  return names;
}

Value UIElementFactory::create(const Value& node) const {
  if (const auto resource = createResource(node["cls"].toText(), node)) return *resource;
  const Ptr<Object> object = construct(findClass(node), node);
  // Pictures let touches through unless their node says otherwise.
  if (!forEditor_) {
    if (const auto image = std::dynamic_pointer_cast<quorral::Image>(object))
      image->setTouchable(false);
  }
  if (node.has("params")) apply(*object, node["params"].asMap());
  return object;
}

Value UIElementFactory::withFrameNames(const Value& node) const {
  const auto* assets = VorelGlobal::isBuilderMode() ? VorelGlobal::assetManager() : nullptr;
  if (!assets || node["cls"].toText() != "quorral.display.FrameClip") return node;
  Value::Map params = node["params"].isMap() ? node["params"].asMap() : Value::Map();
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

std::optional<Value> UIElementFactory::createResource(const std::string& cls,
                                                      const Value& node) const {
  const auto texture = [&] {
    const std::string name = node["textureName"].toText();
    const Ptr<Texture> found = assetMediator_.getTexture(name);
    if (!found) throw LayoutError("Texture " + name + " not found");
    return found;
  };
  if (cls == "quorral.textures.Texture") return texture();
  if (cls == "tolvane.textures.Scale3Textures" || cls == "tolvane.textures.Scale9Textures") {
    return makeByName(cls, {texture(), node["scaleRatio"]});
  }
  if (cls == "__RTV__.vec.Vector.<quorral.textures.Texture>") {
    return runtime::Convert<std::vector<Ptr<Texture>>>::to(
        assetMediator_.getTextures(node["value"].toText()));
  }
  const std::string name = node["name"].toText();
  if (cls == "XML") {
    const std::string xml = assetMediator_.getXml(name);
    if (xml.empty()) throw LayoutError("XML " + name + " not found");
    return xml;
  }
  if (cls == "Object") {
    const Value object = assetMediator_.getObject(name);
    if (object.isNull()) throw LayoutError("Object " + name + " not found");
    return object;
  }
  if (cls == "tolvane.data.ListCollection" || cls == "tolvane.data.HierarchicalCollection") {
    return makeByName(cls, {node["data"]});
  }
  return std::nullopt;
}

const runtime::ClassInfo& UIElementFactory::findClass(const Value& node) const {
  const std::string custom = node["customParams"]["customComponentClass"].toText();
  if (!forEditor_ && !custom.empty() && custom != "null") {
    if (const auto* info = runtime::classes::find(custom)) return *info;
    runtime::device::debugPrint("Class " + custom + " can't be instantiated.");
  }
  const std::string cls = node["cls"].toText();
  const auto* info = runtime::classes::find(cls);
  if (!info) throw LayoutError("Class " + cls + " is unknown");
  return *info;
}

Ptr<Object> UIElementFactory::construct(const runtime::ClassInfo& info, const Value& node) const {
  Value::List arguments;
  if (node["constructorParams"].isList()) {
    for (const Value& entry : node["constructorParams"].asList()) {
      arguments.push_back(isNode(entry) ? create(entry) : entry["value"]);
    }
  }
  try {
    return info.create(arguments);
  } catch (const runtime::ValueError& unfit) {
    // The class may still be made without any.
    if (!info.needsArguments()) return info.create();
    throw LayoutError(std::string("arguments: ") + unfit.what());
  }
}

void UIElementFactory::apply(Object& object, const Value::Map& params) const {
  for (const std::string& name : sortParams(params)) {
    const runtime::Property* property = object.classOf().find(name);
    if (!property || !property->set) continue;
    const Value& value = params.find(name)->second;
    try {
      property->set(object, isNode(value) ? create(value) : value);
    } catch (const runtime::ValueError& error) {
      throw LayoutError("property " + name + ": " + error.what());
    }
  }
}

}  // namespace quorralbuilder
