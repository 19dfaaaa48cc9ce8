#include "engine/resources/AssetLoaderWithOptions.h"

#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Json.h"

namespace yolkmote {

AssetLoaderWithOptions::AssetLoaderWithOptions(quorral::AssetManager& assets,
                                               runtime::Folder workspace)
    : assets_(assets), workspace_(std::move(workspace)) {
  const auto options = workspace_.read("settings/texture_options.json");
  if (!options) return;
  const runtime::Value parsed = runtime::parseJson(*options);
  for (const auto& [pattern, option] : parsed.asMap()) {
    const double scale = option["scale"].toNumber();
    if (pattern == DEFAULT_OPTION) {
      defaultScale_ = scale;
    } else {
      scales_.emplace_back(pattern, scale);
    }
  }
}

void AssetLoaderWithOptions::enqueue(const std::string& path) {
  const auto files =
      workspace_.isFolder(path) ? workspace_.listAll(path) : std::vector<std::string>{path};
  for (const std::string& file : files) {
    if (!file.ends_with(".png") && !file.ends_with(".jpg")) continue;
    const auto content = workspace_.read(file);
    if (!content) continue;
    assets_.addTexture(
        file, quorral::Texture::fromBitmap(runtime::Bitmap::decodeNow(*content), scaleOf(file)));
  }
}

double AssetLoaderWithOptions::scaleOf(const std::string& path) const {
  for (const auto& [pattern, scale] : scales_) {
    if (std::regex_search(path, pattern)) return scale;
  }
  return defaultScale_;
}

}  // namespace yolkmote
