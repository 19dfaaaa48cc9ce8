/*
 * Reads queued package files and sorts them by ending into maps of textures, atlases, JSON
 * objects, XML texts and raw bytes, which the getters then search by name. enqueue() gathers
 * paths, loadQueue() takes them over, and loadPart() calls load() for one file after another,
 * deferring itself when its time is used up. Pictures have to be loaded before the atlases that
 * cut them up, so XML files are moved to the end. A later file with the same name and kind
 * replaces the earlier one.
 */
#include "platform/quorral/textures/AssetManager.h"

#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Xml.h"

namespace quorral {

namespace {

/// Milliseconds of a frame that loading may take.
constexpr uint32_t PART = 20;

// Gives the text after the last dot, or an empty one without a dot. Case is kept, so load() does
// not take "PNG" for "png".
std::string ending(std::string_view path) {
  const size_t dot = path.rfind('.');
  return std::string(dot == std::string_view::npos ? "" : path.substr(dot + 1));
}

// Turns "ui/icons/a.b.png" into "a.b". Without a slash, rfind gives npos and adding 1 wraps to 0,
// so nothing is cut off in front; without a dot the whole name stays.
std::string baseName(std::string_view path) {
  path.remove_prefix(path.rfind('/') + 1);
  return std::string(path.substr(0, path.rfind('.')));
}

// A missing name gives a default T, which is a null pointer or an empty string. The maps compare
// with std::less<>, so a string_view is looked up without making a string.
template <class T>
T find(const std::map<std::string, T, std::less<>>& map, std::string_view name) {
  const auto found = map.find(name);
  return found == map.end() ? T() : found->second;
}

}  // namespace

void AssetManager::enqueue(const std::string& folder) {
  for (std::string& file : runtime::folders().package.listAll(folder))
    queue_.push_back(std::move(file));
}

void AssetManager::loadQueue(runtime::Later<void(double)> onProgress) {
  // Taking the list out leaves the queue empty, so folders queued from now on wait for the next
  // loadQueue().
  auto files = std::exchange(queue_, {});
  // An atlas needs its picture.
  std::stable_partition(files.begin(), files.end(),
                        [](const std::string& file) { return ending(file) != "xml"; });
  runtime::defer(runtime::guard(
      this, [this, files = std::move(files), onProgress] { loadPart(files, 0, onProgress); }));
}

// The clock is looked at before each file, not during one, so a large file can run past PART. An
// empty list reports 1 at once.
void AssetManager::loadPart(std::vector<std::string> files, size_t next,
                            runtime::Later<void(double)> onProgress) {
  const uint32_t start = runtime::getTimer();
  while (next < files.size() && runtime::getTimer() - start < PART) load(files[next++]);
  if (next == files.size()) return onProgress(1);
  // Has to be worked out before the lambda below moves the list away, after which files.size()
  // would no longer count. With 3 of 12 files done it is 0.25.
  const double progress = static_cast<double>(next) / static_cast<double>(files.size());
  runtime::defer(runtime::guard(this, [this, files = std::move(files), next, onProgress] {
    loadPart(files, next, onProgress);
  }));
  // Comes last, so that this object is not touched again after the callback returns.
  onProgress(progress);
}

void AssetManager::load(const std::string& path) {
  const auto content = runtime::folders().package.read(path);
  const std::string type = ending(path), name = baseName(path);
  if (!content) return runtime::device::debugPrint(path + " can't be read");
  // Values are built before they are stored, so a file that throws leaves its map as it was, and
  // loading goes on with the next file.
  try {
    if (type == "png" || type == "jpg") {
      addTexture(name, Texture::fromBitmap(runtime::Bitmap::decodeNow(*content)));
    } else if (type == "json") {
      addObject(name, runtime::parseJson(*content));
    } else if (type == "xml") {
      loadXml(name, *content);
    } else {
      bytes_[name] = std::make_shared<const runtime::Bytes>(*content);
    }
  } catch (const std::exception& error) {
    runtime::device::debugPrint(path + ": " + error.what());
  }
}

// The name of the root element decides: a TextureAtlas becomes an atlas, and other documents are
// kept as text.
void AssetManager::loadXml(const std::string& name, const runtime::Bytes& content) {
  const runtime::XmlDocument document(content);
  if (std::string_view(document.root().name()) != "TextureAtlas") {
    xmls_[name] = std::string(content.begin(), content.end());
    return;
  }
  // The folder and ending are dropped just as for the loaded pictures, so "ui/heroes.png" is
  // looked up as "heroes".
  const std::string picture = baseName(document.root().attribute("imagePath").as_string());
  const auto texture = textures_.find(picture);
  if (texture == textures_.end()) throw std::runtime_error("there is no picture " + picture);
  addTextureAtlas(name, std::make_shared<TextureAtlas>(texture->second, content));
  // Erased only after the atlas was built, so a broken atlas leaves its picture as a plain
  // texture. The atlas holds its own pointer to the texture, which therefore lives on.
  textures_.erase(texture);
}

void AssetManager::addTexture(const std::string& name, Ptr<Texture> texture) {
  textures_[name] = std::move(texture);
}

void AssetManager::addTextureAtlas(const std::string& name, Ptr<TextureAtlas> atlas) {
  atlases_[name] = std::move(atlas);
}

void AssetManager::addObject(const std::string& name, Value object) {
  objects_[name] = std::move(object);
}

// A single texture wins over an atlas region of the same name. Among atlases the first in the
// order of their own names wins.
Ptr<Texture> AssetManager::getTexture(std::string_view name) const {
  if (auto texture = find(textures_, name)) return texture;
  for (const auto& [_, atlas] : atlases_) {
    if (auto texture = atlas->getTexture(name)) return texture;
  }
  return nullptr;
}

std::vector<Ptr<Texture>> AssetManager::getTextures(std::string_view prefix) const {
  std::vector<Ptr<Texture>> textures;
  for (const std::string& name : getTextureNames(prefix)) textures.push_back(getTexture(name));
  return textures;
}

// The set sorts the names and merges duplicates: a texture "b" and an atlas with "a" and "b" give
// "a", "b". getTextures() therefore returns one texture for each name, the one that getTexture()
// prefers.
std::vector<std::string> AssetManager::getTextureNames(std::string_view prefix) const {
  std::set<std::string> names;
  for (const auto& [name, _] : textures_) {
    if (name.starts_with(prefix)) names.insert(name);
  }
  for (const auto& [_, atlas] : atlases_) {
    for (std::string& name : atlas->getNames(prefix)) names.insert(std::move(name));
  }
  return {names.begin(), names.end()};
}

Ptr<TextureAtlas> AssetManager::getTextureAtlas(std::string_view name) const {
  return find(atlases_, name);
}

Value AssetManager::getObject(std::string_view name) const {
  return find(objects_, name);
}

std::string AssetManager::getXml(std::string_view name) const {
  return find(xmls_, name);
}

Ptr<const runtime::Bytes> AssetManager::getByteArray(std::string_view name) const {
  return find(bytes_, name);
}

}  // namespace quorral
