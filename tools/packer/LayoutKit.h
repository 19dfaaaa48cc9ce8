#pragma once

#include <filesystem>

#include "platform/runtime/Value.h"

namespace packer {

/// The folder of content/ with the layouts in their short form; its README.md tells the form.
constexpr const char* LAYOUTS_FOLDER = "layouts";

/// The parts and colours that layouts name.
class LayoutKit {
 public:
  /// Whether a file below the layouts' folder holds parts or colours, and so is no layout.
  static bool owns(const std::filesystem::path& file);
  void read(const std::filesystem::path& file);
  /// Throws for a name that is taken.
  void addParts(const runtime::Value& parts);

  /// The node with all that its part brings: no "use" and no "with" is left in it, though its
  /// children still have theirs.
  runtime::Value resolve(const runtime::Value& node) const;
  /// Of a name or of "#RRGGBB".
  int32_t color(const std::string& name) const;

 private:
  runtime::Value::Map parts_, colors_;
};

/// What `changes` says holds, what it leaves unsaid stays, and null takes a key away; its children
/// follow those of `node`. "box" comes out as "at" and "size".
runtime::Value overlay(const runtime::Value& node, const runtime::Value& changes);

}  // namespace packer
