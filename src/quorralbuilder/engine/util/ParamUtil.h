#pragma once

#include <string>
#include <vector>

#include "platform/runtime/ClassInfo.h"

namespace quorralbuilder {

/// Answers what the layout editor's template says about the components it offers: which parameters
/// each has, and their defaults. Class names are those of layout documents.
class ParamUtil {
 public:
  using Value = runtime::Value;

  static std::string getClassName(const runtime::Object* object);  ///< empty for null
  static std::vector<std::string> getClassNames(const std::vector<const runtime::Object*>& objects);

  /// The parameters that all components share, then those of its library, then its own.
  static Value::List getParamByClassName(const Value& editorTemplate, const std::string& cls);
  static Value::List getParams(const Value& editorTemplate, const runtime::Object& object) {
    return getParamByClassName(editorTemplate, getClassName(&object));
  }
  // What else a node of any class may carry.
  static Value getCustomParams(const Value& editorTemplate);
  static Value getTweenParams(const Value& editorTemplate);
  static Value getEffectParams(const Value& editorTemplate);

  static Value getConstructorParams(const Value& editorTemplate, const std::string& cls);
  /// The class that makes new components of this one in the editor; null when there is none.
  static const runtime::ClassInfo* getCreateComponentClass(const Value& editorTemplate,
                                                           const std::string& cls);
  /// A flag is set when the class has the key, whatever its value.
  static bool hasFlag(const Value& editorTemplate, const std::string& cls, const std::string& flag);
  static Value getFlag(const Value& editorTemplate, const std::string& cls,
                       const std::string& flag);
  static bool createButton(const Value& editorTemplate, const std::string& cls) {
    return hasFlag(editorTemplate, cls, "createButton");
  }
  static bool scale3Data(const Value& editorTemplate, const std::string& cls) {
    return hasFlag(editorTemplate, cls, "scale3Data");
  }
  static bool scale9Data(const Value& editorTemplate, const std::string& cls) {
    return hasFlag(editorTemplate, cls, "scale9Data");
  }
  static bool isContainer(const Value& editorTemplate, const std::string& cls) {
    return hasFlag(editorTemplate, cls, "container");
  }

  /// How the editor names new objects: "image" for "quorral.display.Image".
  static std::string getDisplayObjectName(const std::string& cls);
};

}  // namespace quorralbuilder
