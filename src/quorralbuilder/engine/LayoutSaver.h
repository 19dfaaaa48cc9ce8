#pragma once

#include "quorralbuilder/engine/UIBuilder.h"

namespace quorralbuilder {

/// Writes objects back into layout nodes, by the editor's template of what each class has.
class LayoutSaver {
 public:
  LayoutSaver(const Value& editorTemplate, const NodeTable& params)
      : template_(editorTemplate), params_(params) {}

  /// The node of an object with everything below it; null for null.
  Value save(const Ptr<runtime::Object>& object) const;

  /// Whether children are saved: not for content that comes from another layout.
  static bool isContainer(const Value& editorTemplate, const Value& node);

 private:
  Value::Map saveParams(const runtime::Object& object, const Value& recorded,
                        const Value& node) const;
  Value saveParam(const Value& param, const Value& value, const Value& recorded) const;
  Value withoutDefaults(Value customParams) const;

  const Value template_;
  const NodeTable& params_;
};

}  // namespace quorralbuilder
