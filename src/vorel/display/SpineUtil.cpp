/*
 * Loads skeletons by name, shares what was read and gives each caller skeleton data of its own.
 * The first call for a name creates a cache entry and a load that fetches atlas, pages and
 * skeleton in turn; calls made meanwhile wait in the entry. Once the reader is there, later calls
 * are answered from it directly. The pending requests keep the load alive and the entry refers to
 * it weakly, so an expired load without a reader means that nobody will answer any more. The rest
 * swaps a region's picture and splits event text into parameters.
 */
#include "vorel/display/SpineUtil.h"

#include "platform/runtime/Shutdown.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/skeleton/SkeletonBinary.h"
#include "vorel/core/VorelGlobal.h"

namespace vorel {

using runtime::always;
using runtime::Bytes;

namespace {

// Counts all starts, the first included: two failures begin again and the third gives up,
// whichever of the two files failed.
constexpr int32_t MAX_TRIES = 3;

struct CacheObject {
  runtime::Weak<const void> load;        ///< expires without a reader when the load is given up
  Ptr<skeleton::SkeletonBinary> reader;  ///< null until the skeleton was read
  bool lacksPicture = false;             ///< a page couldn't be read: the next load tries again
  std::vector<std::string> atlasNames;
  std::vector<SpineUtil::Callback> callbacks;  ///< who waits for the first load
};

std::map<std::string, Ptr<CacheObject>>& cacheMap() {
  static runtime::Lasting<std::map<std::string, Ptr<CacheObject>>> map;
  return *map;
}

// "hero" with ".skel" becomes "rsrc/hero.skel"; a name with a hyphen has its folders worked out
// from its parts.
std::string makePath(const std::string& name, const char* extension) {
  if (name.find('-') == std::string::npos) return "rsrc/" + name + extension;
  return VorelGlobal::makePathFromName(name, extension);
}

// The mix table is made anew on each call, so mix times set for one model don't reach others of
// the same name.
LoadedSkeleton withMixes(const Ptr<skeleton::SkeletonData>& data) {
  return {data, std::make_shared<skeleton::AnimationStateData>(data)};
}

/// The first load of a name: the atlas text, its pages one after another, the skeleton. It serves
/// everybody who waits, even when the cache has forgotten the name meanwhile.
class SkeletonLoad : public std::enable_shared_from_this<SkeletonLoad> {
 public:
  SkeletonLoad(std::string name, Ptr<CacheObject> entry, int32_t textureCacheMode)
      : name_(std::move(name)), entry_(std::move(entry)), textureCacheMode_(textureCacheMode) {}

  void start() { load(".atlas", &SkeletonLoad::readAtlas); }

 private:
  // The pending request holds the load through self. Nothing else does after start() has returned,
  // so the load ends with its last request.
  void load(const char* extension, void (SkeletonLoad::*next)(const Bytes&)) {
    VorelGlobal::resources()->loadByteArray(
        makePath(name_, extension),
        always([self = shared_from_this(), next](const Ptr<const Bytes>& bytes) {
          (*self.*next)(*bytes);
        }));
  }

  void readAtlas(const Bytes& text) {
    const std::string_view view(reinterpret_cast<const char*>(text.data()), text.size());
    // Only the parsing runs inside succeeds(); trouble in the later steps is not taken for an
    // unreadable atlas.
    if (succeeds([&] { atlas_ = std::make_shared<skeleton::Atlas>(view); })) loadPage(0);
  }

  void loadPage(size_t index) {
    // With two pages, the calls for 0 and 1 load pictures and the call for 2 goes on to the
    // skeleton. An atlas without pages goes there directly.
    if (index == atlas_->pages().size()) {
      load(".skel", &SkeletonLoad::readSkeleton);
      return;
    }
    const Ptr<skeleton::AtlasPage>& page = atlas_->pages()[index];
    VorelGlobal::resources()->loadTextureRsrc(
        page->name.substr(0, page->name.find(".png")),
        always([self = shared_from_this(), page, index](const Ptr<quorral::Texture>& texture) {
          page->texture = texture;
          // A missing picture doesn't stop the load: the skeleton is still delivered, and the mark
          // makes a later call load it again.
          if (!texture) self->entry_->lacksPicture = true;
          self->loadPage(index + 1);
        }),
        textureCacheMode_);
  }

  void readSkeleton(const Bytes& bytes) {
    const auto reader = std::make_shared<skeleton::SkeletonBinary>(
        std::make_shared<skeleton::AtlasAttachmentLoader>(atlas_));
    Ptr<skeleton::SkeletonData> data;
    if (!succeeds([&] { data = reader->readSkeletonData(bytes); })) return;
    // Set before the callbacks run, so that one that asks for the same name again is answered from
    // the reader and doesn't join a list that has already been emptied.
    entry_->reader = reader;
    for (const auto& page : atlas_->pages()) entry_->atlasNames.push_back(page->name);
    for (const auto& callback : std::exchange(entry_->callbacks, {})) {
      // The data just read goes to the first who waits and is null from then on; a second and
      // third get data of their own from the reader.
      callback(withMixes(data ? std::exchange(data, nullptr) : reader->readSkinData()));
    }
  }

  // When this answers false, tryAgain() has already begun the next try or told everybody of the
  // failure, so the caller must stop there.
  bool succeeds(const std::function<void()>& read) {
    try {
      read();
      return true;
    } catch (const std::exception& error) {
      tryAgain("The skeleton " + name_ + " can't be read: " + error.what());
    }
    return false;
  }

  void tryAgain(const std::string& failure) {
    for (const char* extension : {".atlas", ".skel"})
      VorelGlobal::resources()->discard(makePath(name_, extension));
    if (++tries_ < MAX_TRIES) {
      VorelGlobal::logger()->debug(failure);
      return start();
    }
    VorelGlobal::logger()->error(failure);
    const auto kept = cacheMap().find(name_);
    // The name may have been removed and loaded anew meanwhile; that newer entry must not be
    // erased. Erasing comes before the callbacks, so one that asks again begins a new load.
    if (kept != cacheMap().end() && kept->second == entry_) cacheMap().erase(kept);
    for (const auto& callback : std::exchange(entry_->callbacks, {})) callback({});
  }

  const std::string name_;
  const Ptr<CacheObject> entry_;
  const int32_t textureCacheMode_;
  int32_t tries_ = 0;
  Ptr<skeleton::Atlas> atlas_;
};

}  // namespace

void SpineUtil::loadSkeletonAnimation(const std::string& name, Callback callback,
                                      int32_t textureCacheMode) {
  // A name asked for the first time gets a null entry here, which is filled below.
  Ptr<CacheObject>& kept = cacheMap()[name];
  // While its load still hands it out, it goes to all who ask, even without a picture.
  if (kept && kept->reader && !(kept->lacksPicture && kept->load.expired())) {
    callback(withMixes(kept->reader->readSkinData()));
    return;
  }
  if (kept && !kept->load.expired()) {
    kept->callbacks.push_back(std::move(callback));
    return;
  }
  kept = std::make_shared<CacheObject>();
  kept->callbacks.push_back(std::move(callback));
  const auto load = std::make_shared<SkeletonLoad>(name, kept, textureCacheMode);
  // Set before start(), which may answer within the call: a callback that asks for the same name
  // must find this load alive. A failure may also erase the entry, so kept is not used after
  // start().
  kept->load = load;
  load->start();
}

void SpineUtil::clearCache() {
  cacheMap().clear();
}

std::vector<std::string> SpineUtil::removeCache(const std::string& name) {
  const auto removed = cacheMap().extract(name);
  // The page names are filled in only once the skeleton was read, so a name still loading also
  // gives an empty list.
  return removed ? removed.mapped()->atlasNames : std::vector<std::string>();
}

void SpineUtil::changeSkeletonAttachmentTexture(skeleton::Skeleton& skeleton,
                                                const Ptr<quorral::Texture>& texture,
                                                const std::string& slotName,
                                                const std::string& attachmentName,
                                                const std::string& skinName) {
  const skeleton::SkeletonData& data = skeleton.data();
  const Ptr<skeleton::Skin> skin =
      skinName == "default" ? data.defaultSkin : data.findSkin(skinName);
  if (!skin) throw std::runtime_error("skeleton.skin == null");
  const std::string& name = attachmentName.empty() ? slotName : attachmentName;
  const int32_t slot = data.rig->findSlot(slotName);
  // Only regions can be replaced; another kind of attachment ends in the exception below, as a
  // missing one does.
  const auto old = std::dynamic_pointer_cast<skeleton::RegionAttachment>(skin->find(slot, name));
  if (!old) throw std::runtime_error("no region " + name + " in the slot " + slotName);

  skeleton::TextureAttachmentLoader loader(texture, static_cast<float>(texture->width()),
                                           static_cast<float>(texture->height()));
  const Ptr<skeleton::RegionAttachment> shown = loader.newRegion(*skin, name, name);
  // Place, rotation, scale and opacity come from the old region; its size and tint are not taken
  // over.
  shown->x = old->x;
  shown->y = old->y;
  shown->rotation = old->rotation;
  shown->scaleX = old->scaleX;
  shown->scaleY = old->scaleY;
  shown->color.a = old->color.a;
  // Works out the corners from the values above, so it has to follow them.
  shown->updateOffset();
  skin->set(slot, name, shown);
  skeleton.setSkin(skin);
  skeleton.setToSetupPose();
  // The setup pose may put another attachment or none in the slot, so the new one is set after it.
  skeleton.pose().slots[slot].attachment = shown;
}

// "repeat:3,x:10" gives repeat "3" and x "10". A piece without a colon gets an empty value, text
// after a second colon is dropped, and the last of equal keys wins. Spaces are kept as part of
// keys and values.
SpineUtil::EventParams SpineUtil::parsEventString(std::string_view value) {
  EventParams params;
  while (!value.empty()) {
    const std::string_view piece = value.substr(0, value.find(','));
    // The piece goes together with its comma. The last piece has none, and the limit keeps the cut
    // within the text.
    value.remove_prefix(std::min(value.size(), piece.size() + 1));
    const size_t colon = piece.find(':');
    const std::string_view text = colon == std::string_view::npos ? "" : piece.substr(colon + 1);
    params[std::string(piece.substr(0, colon))] = text.substr(0, text.find(':'));
  }
  return params;
}

}  // namespace vorel
