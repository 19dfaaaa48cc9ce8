#pragma once

#include <filesystem>
#include <mutex>

#include "platform/runtime/Value.h"

namespace packer {

/// What layouts need to know of the drawings in content/, by the names of their textures. Several
/// threads may ask at once.
class Drawings {
 public:
  struct Facts {
    double width = 0, height = 0;
    /// Where it stretches: x, y, width and height from the root's attribute data-grid, or empty.
    runtime::Value::List grid;
  };

  explicit Drawings(const std::filesystem::path& content);
  /// Of no size when there is no such drawing.
  Facts of(const std::string& name) const;

 private:
  std::map<std::string, std::filesystem::path> files_;
  mutable std::mutex mutex_;
  mutable std::map<std::string, Facts> known_;
};

}  // namespace packer
