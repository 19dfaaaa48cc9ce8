/*
 * Decides by a parameter's name whether it is saved: "text", "width" and "height" have conditions,
 * and other names are saved.
 */
#include "quorralbuilder/engine/util/SaveUtil.h"

#include <cmath>

namespace quorralbuilder {

using runtime::Value;

namespace {
bool followsContent(const runtime::Object& object, const char* explicitSize) {
  const auto* property = object.classOf().find(explicitSize);
  // NaN stands for a size that was not set explicitly. An object without the property counts as
  // having a fixed size, so its size is saved.
  return property && std::isnan(property->get(object).toNumber());
}
}  // namespace

bool SaveUtil::willSave(const runtime::Object& object, const Value& param, const Value& node) {
  const std::string name = param["name"].toText();
  if (name == "text") return node["customParams"]["localizeKey"].toText().empty();
  if (name == "width") return !followsContent(object, "explicitWidth");
  if (name == "height") return !followsContent(object, "explicitHeight");
  return true;
}

}  // namespace quorralbuilder
