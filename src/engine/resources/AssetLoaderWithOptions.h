#pragma once

#include <regex>

#include "platform/quorral/textures/AssetManager.h"
#include "platform/runtime/Files.h"

namespace yolkmote {

/// Brings pictures into the asset store at the scale that settings/texture_options.json names for
/// them: {"REGULAR EXPRESSION": {"scale": 2}, "default_option": {"scale": 1}}.
class AssetLoaderWithOptions {
 public:
  static constexpr const char* DEFAULT_OPTION = "default_option";

  AssetLoaderWithOptions(quorral::AssetManager& assets, runtime::Folder workspace);

  /// A picture of the workspace, or all below a folder; each is named by its path.
  void enqueue(const std::string& path);

 private:
  double scaleOf(const std::string& path) const;

  quorral::AssetManager& assets_;
  const runtime::Folder workspace_;
  std::vector<std::pair<std::regex, double>> scales_;
  double defaultScale_ = 1;
};

}  // namespace yolkmote
