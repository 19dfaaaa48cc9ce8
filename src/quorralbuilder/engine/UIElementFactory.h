#pragma once

#include <stdexcept>

#include "quorralbuilder/engine/IAssetMediator.h"

namespace quorralbuilder {

using runtime::Object;

/// A layout that can't be built; names the node.
class LayoutError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Makes the object of one layout node: a resource, or an instance of the node's class with the
/// node's properties.
class UIElementFactory {
 public:
  explicit UIElementFactory(IAssetMediator& assetMediator, bool forEditor = false)
      : assetMediator_(assetMediator), forEditor_(forEditor) {}

  /// Throws LayoutError for a missing resource or an unknown class.
  Value create(const Value& node) const;

  /// In the layout editor, the node of a frame animation with the names of its frames, by which the
  /// game loads them; every other node as it is.
  Value withFrameNames(const Value& node) const;

  using Param = Value::Map::value_type;
  /// In the order in which they are applied: size after place, scale after size, rotation last,
  /// everything else before them.
  static std::vector<const Param*> sortParams(const Value::Map& params);

 private:
  /// The resource that the node specifies; nothing when it names a class of objects.
  std::optional<Value> createResource(std::string_view cls, const Value& node) const;
  const runtime::ClassInfo& findClass(const Value& node) const;
  Ptr<Object> construct(const runtime::ClassInfo& info, const Value& node) const;
  void apply(Object& object, const Value::Map& params) const;

  IAssetMediator& assetMediator_;
  const bool forEditor_;
};

}  // namespace quorralbuilder
