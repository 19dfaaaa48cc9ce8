/*
 * Turns a live object back into the layout node it could be built from. save() starts from the
 * object's class, takes over what the node table recorded for it, then reads the current
 * properties through the editor template and descends into the children. Plain values are read
 * afresh from the object, while resources fall back on the recorded node. The table is held by
 * reference, so it has to outlive the saver.
 */
#include "quorralbuilder/engine/LayoutSaver.h"

#include "quorralbuilder/engine/util/ObjectLocaterUtil.h"
#include "quorralbuilder/engine/util/ParamUtil.h"
#include "quorralbuilder/engine/util/SaveUtil.h"

namespace quorralbuilder {

namespace {

/// What a node only names: it is saved as its node says, not as the object that came of it.
bool isResource(const Value& value) {
  const auto object = value.maybe<runtime::Object>();
  if (!object || std::dynamic_pointer_cast<quorral::Texture>(object)) return true;
  const std::string cls = ParamUtil::getClassName(object.get());
  return cls == "tolvane.data.ListCollection" || cls == "tolvane.data.HierarchicalCollection";
}

// Rounds to two decimals with halves going up: 0.125 becomes 0.13 and -0.125 becomes -0.12. Angles
// stay exact, as a rotation of 0.7854 would otherwise turn into 0.79.
Value rounded(const std::string& name, const Value& value) {
  static const std::set<std::string> notRoundable = {"rotation", "rotationX", "rotationY", "angle"};
  if (!value.isNumber() || notRoundable.count(name)) return value;
  return std::floor(value.asNumber() * 100 + 0.5) / 100;
}

// Without a default in the template no value counts as default. The template spells not-a-number
// as text, and NaN needs its own test because it never equals itself. An object counts as default
// by its class alone.
bool isDefault(const Value& param, const Value& value) {
  const Value& standard = param["default_value"];
  if (standard.isNull()) return false;
  if (standard == Value("NaN") && value.isNumber() && std::isnan(value.asNumber())) return true;
  const auto object = value.maybe<runtime::Object>();
  if (object && standard.has("cls"))
    return standard["cls"].toText() == ParamUtil::getClassName(object.get());
  return standard == value;
}

}  // namespace

bool LayoutSaver::isContainer(const Value& editorTemplate, const Value& node) {
  return ParamUtil::isContainer(editorTemplate, node["cls"].toText()) &&
         node["customParams"]["source"].toText().empty();
}

Value LayoutSaver::save(const Ptr<runtime::Object>& object) const {
  if (!object) return {};
  Value::Map node = {{"cls", ParamUtil::getClassName(object.get())},
                     {"constructorParams", Value::List()},
                     {"customParams", Value::Map()}};
  // An object without an entry in the table keeps the empty constructorParams and customParams set
  // above.
  const auto entry = params_.find(std::dynamic_pointer_cast<DisplayObject>(object));
  const Value recorded = entry == params_.end() ? Value() : entry->second;
  for (const char* key : {"constructorParams", "customParams", "tweenData", "effectData"}) {
    if (recorded.has(key)) node[key] = recorded[key];
  }
  // Has to be settled before the node goes to saveParams() and to isContainer(), which reads the
  // source in it.
  node["customParams"] = withoutDefaults(node["customParams"]);
  node["params"] = saveParams(*object, recorded, node);

  const auto container = std::dynamic_pointer_cast<DisplayObjectContainer>(object);
  if (container && isContainer(template_, node)) {
    Value::List children;
    for (int32_t i = 0; i < container->numChildren(); ++i)
      children.push_back(save(container->getChildAt(i)));
    node["children"] = children;
  }
  return node;
}

Value LayoutSaver::withoutDefaults(Value customParams) const {
  const Value described = ParamUtil::getCustomParams(template_);
  if (!described.isList()) return customParams;
  for (const Value& param : described.asList()) {
    const std::string name = param["name"].toText();
    if (ObjectLocaterUtil::get(customParams, name) == param["default_value"])
      customParams = ObjectLocaterUtil::del(customParams, name);
  }
  return customParams;
}

Value::Map LayoutSaver::saveParams(const runtime::Object& object, const Value& recorded,
                                   const Value& node) const {
  Value::Map saved;
  // The game loads the frames of a clip by these names, which no property of the clip holds.
  for (const char* name : {"textureNames", "textureNamePrefix"}) {
    if (recorded["params"].has(name)) saved[name] = recorded["params"][name];
  }
  for (const Value& param : ParamUtil::getParams(template_, object)) {
    const std::string name = param["name"].toText();
    const runtime::Property* property = object.classOf().find(name);
    if (!property || param["read_only"].toBool()) continue;
    const Value value = property->get(object);
    if (isDefault(param, value) || !SaveUtil::willSave(object, param, node)) continue;
    // What was cleared is named, or it would come back with the object.
    const Value& before = recorded["params"][name];
    // A property that the node recorded and that is null now is saved as an explicit null. If
    // neither the node nor the template had a value for it, it is left out.
    const bool wasCleared = value.isNull() && !(before.isNull() && param["default_value"].isNull());
    const Value written = saveParam(param, value, before);
    if (!written.isNull() || wasCleared) saved[name] = written;
  }
  return saved;
}

// A resource isn't described from the object; its recorded node is returned instead. That is null
// if the node named none, and the property is then left out.
Value LayoutSaver::saveParam(const Value& param, const Value& value, const Value& recorded) const {
  if (value.isNull()) return {};
  if (!param.has("cls")) return rounded(param["name"].toText(), value);
  return isResource(value) ? recorded : save(value.as<runtime::Object>());
}

}  // namespace quorralbuilder
