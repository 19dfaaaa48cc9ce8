/*
 * Answers questions about component classes from the editor's template, which is passed in with
 * the call; nothing is kept in between. Lookups for one class go through describe(), which
 * searches the "supported_components" list, while what all classes share is read from
 * "default_component". An unknown class yields a null description, which the callers index like a
 * found one.
 */
#include "quorralbuilder/engine/util/ParamUtil.h"

namespace quorralbuilder {

using runtime::Value;

namespace {

/// The first description of the class that has the key; null when there is none.
const Value& describe(const Value& editorTemplate, const std::string& cls,
                      const char* withKey = "cls") {
  // The result is a reference, either to this null or into the template, so it must not be used
  // after the template is gone.
  static const Value none;
  const Value& components = editorTemplate["supported_components"];
  if (!components.isList()) return none;
  const auto fits = [&](const Value& component) {
    // A class may be listed more than once; withKey then passes over descriptions that lack the
    // key, while the default "cls" takes the first.
    return component["cls"].toText() == cls && component.has(withKey);
  };
  const auto& list = components.asList();
  const auto found = std::find_if(list.begin(), list.end(), fits);
  return found == list.end() ? none : *found;
}

void append(Value::List& all, const Value& params) {
  // Anything but a list adds nothing, so a section without "params" needs no check by the caller.
  if (params.isList()) all.insert(all.end(), params.asList().begin(), params.asList().end());
}

}  // namespace

std::string ParamUtil::getClassName(const runtime::Object* object) {
  return object ? object->classOf().name() : "";
}

std::vector<std::string> ParamUtil::getClassNames(
    const std::vector<const runtime::Object*>& objects) {
  std::vector<std::string> names;
  for (const auto* object : objects) names.push_back(getClassName(object));
  return names;
}

Value::List ParamUtil::getParamByClassName(const Value& editorTemplate, const std::string& cls) {
  const Value& component = describe(editorTemplate, cls);
  const std::string tag = component["tag"].toText();
  Value::List params;
  // With 3 shared, 2 library and 4 own parameters, the tag "tolvane" gives 9 in that order,
  // "ignore_default" only the 4 own ones, and another tag 7. Equal names are not merged.
  if (tag != "ignore_default") append(params, editorTemplate["default_component"]["params"]);
  if (tag == "tolvane") append(params, editorTemplate["default_tolvane_component"]["params"]);
  append(params, component["params"]);
  return params;
}

Value ParamUtil::getCustomParams(const Value& editorTemplate) {
  return editorTemplate["default_component"]["customParams"];
}
Value ParamUtil::getTweenParams(const Value& editorTemplate) {
  return editorTemplate["default_component"]["tweenParams"];
}
Value ParamUtil::getEffectParams(const Value& editorTemplate) {
  return editorTemplate["default_component"]["effectParams"];
}

Value ParamUtil::getConstructorParams(const Value& editorTemplate, const std::string& cls) {
  return describe(editorTemplate, cls)["constructorParams"];
}

const runtime::ClassInfo* ParamUtil::getCreateComponentClass(const Value& editorTemplate,
                                                             const std::string& cls) {
  const char* key = "createComponentClass";
  // The key is part of the search, so a description of the class without it doesn't hide a later
  // one that has it.
  return runtime::classes::find(describe(editorTemplate, cls, key)[key].toText());
}

bool ParamUtil::hasFlag(const Value& editorTemplate, const std::string& cls,
                        const std::string& flag) {
  return describe(editorTemplate, cls).has(flag);
}

Value ParamUtil::getFlag(const Value& editorTemplate, const std::string& cls,
                         const std::string& flag) {
  return describe(editorTemplate, cls)[flag];
}

std::string ParamUtil::getDisplayObjectName(const std::string& cls) {
  // Without a dot, rfind() gives npos, and adding 1 wraps it to 0, so the whole name is taken:
  // "Image" becomes "image".
  std::string name = cls.substr(cls.rfind('.') + 1);
  if (!name.empty() && name[0] >= 'A' && name[0] <= 'Z') name[0] += 'a' - 'A';
  return name;
}

}  // namespace quorralbuilder
