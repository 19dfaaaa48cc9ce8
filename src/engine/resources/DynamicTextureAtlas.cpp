#include "engine/resources/DynamicTextureAtlas.h"

#include <algorithm>

#include "engine/resources/RsrcManager.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

using runtime::always;
using runtime::Bitmap;
using runtime::guard;
using runtime::Later;
using runtime::PixelRect;

namespace {

/// An area of the atlas: free, taken by a picture, or cut in two.
class Node {
 public:
  explicit Node(const PixelRect& area) : area_(area) {}

  /// Gives the region its place; false when there is no room for it.
  bool insert(PixelRect& region) {
    if (first_) return first_->insert(region) || second_->insert(region);
    const int32_t restWidth = area_.width - region.width, restHeight = area_.height - region.height;
    if (isTaken_ || restWidth < 0 || restHeight < 0) return false;
    if (restWidth == 0 && restHeight == 0) {
      region = area_;
      return isTaken_ = true;
    }
    PixelRect first = area_, second = area_;
    if (restWidth > restHeight) {
      first.width = region.width;
      second.x += region.width;
      second.width = restWidth;
    } else {
      first.height = region.height;
      second.y += region.height;
      second.height = restHeight;
    }
    first_ = std::make_unique<Node>(first);
    second_ = std::make_unique<Node>(second);
    return first_->insert(region);
  }

 private:
  PixelRect area_;
  bool isTaken_ = false;
  std::unique_ptr<Node> first_, second_;
};

}  // namespace

void DynamicTextureAtlas::loadSubTexBitmapData(const std::string& name) {
  if (data_.bitmapTable.count(name)) return;
  const std::string path = vorel::VorelGlobal::makePathFromName(name, ".png");
  const Later<void(const Ptr<Bitmap>&)> add =
      guard(this, [=, this](const Ptr<Bitmap>& bitmap) { addSubTexBitmapData(name, bitmap); });
  // The load holds the queue, but the queue's own task must not.
  loadQueue_->addTask(always([=, weak = std::weak_ptr(loadQueue_)] {
    RsrcManager::getInstance().loadBitmapData(
        path, always([add, queue = weak.lock()](const Ptr<Bitmap>& bitmap) {
          add(bitmap);
          queue->taskDone();
        }));
  }));
}

void DynamicTextureAtlas::addSubTexBitmapData(const std::string& name, const Ptr<Bitmap>& bitmap) {
  if (!bitmap || !data_.bitmapTable.emplace(name, bitmap).second) return;
  data_.regions.push_back({name, bitmap->bounds()});
  isCreated_ = false;
}

void DynamicTextureAtlas::createTextureAtlas(const Ptr<vorel::TaskQueue>& queue) {
  // Newer master data may replace the atlas meanwhile; whoever waits for the queue goes on.
  const Later<void()> finish = guard(this, [this] { build(); });
  loadQueue_->startTask(always([finish, queue](double progress) {
    if (progress < 1) return;
    finish();
    if (queue) queue->taskDone();
  }));
}

std::unique_ptr<DynamicTextureAtlas::Data> DynamicTextureAtlas::recreateAtlas() {
  build();
  if (overflow_.empty()) return nullptr;
  auto rest = std::make_unique<Data>();
  rest->regions = std::exchange(overflow_, {});
  for (const AtlasRegion& region : rest->regions)
    rest->bitmapTable[region.textureName] = data_.bitmapTable.at(region.textureName);
  return rest;
}

void DynamicTextureAtlas::build() {
  const auto size = [](const AtlasRegion& region) {
    const auto& [x, y, width, height] = region.area;
    return int64_t{width} * width + int64_t{height} * height;
  };
  std::ranges::stable_sort(data_.regions, std::greater(), size);
  pack();

  const auto packed = std::make_shared<Bitmap>(width_, height_);
  atlasTexture_ = quorral::Texture::fromBitmap(packed);
  subTextures_.clear();
  for (const auto& [name, area, isPlaced] : data_.regions) {
    const Bitmap& source = *data_.bitmapTable.at(name);
    packed->copy(source, source.bounds(), area.x, area.y);
    subTextures_[name] = quorral::Texture::region(
        atlasTexture_, quorral::Rectangle(area.x, area.y, area.width, area.height));
  }
  isCreated_ = true;
  completed_();
}

void DynamicTextureAtlas::pack() {
  while (!placeAll()) {
    int32_t& side = width_ == height_ ? width_ : height_;
    if (side == MAX_SIZE) break;
    side *= 2;
  }
  for (const AtlasRegion& region : data_.regions) {
    if (!region.isPlaced) overflow_.push_back(region);
  }
  std::erase_if(data_.regions, [](const AtlasRegion& region) { return !region.isPlaced; });
}

bool DynamicTextureAtlas::placeAll() {
  Node root({0, 0, width_, height_});
  for (AtlasRegion& region : data_.regions) region.isPlaced = root.insert(region.area);
  return std::ranges::all_of(data_.regions, &AtlasRegion::isPlaced);
}

Ptr<quorral::Texture> DynamicTextureAtlas::getTexture(const std::string& name) const {
  return runtime::valueAt(subTextures_, name);
}

void DynamicTextureAtlas::reset() {
  data_ = {};
  overflow_.clear();
  width_ = height_ = MIN_SIZE;
  subTextures_.clear();
  atlasTexture_ = nullptr;
  isCreated_ = false;
  recreateLoadTask();
}

void DynamicTextureAtlas::dispose() {
  life_.end();
  reset();
}

}  // namespace yolkmote
