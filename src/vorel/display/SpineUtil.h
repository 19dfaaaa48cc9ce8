#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Later.h"
#include "platform/skeleton/AnimationStateData.h"

namespace skeleton {
class Skeleton;
}

namespace vorel {

using runtime::Later;
using runtime::Ptr;

/// A skeleton of its own for one model. Bones, animations and textures are shared with the others
/// of its name.
struct LoadedSkeleton {
  Ptr<skeleton::SkeletonData> skeleton;
  Ptr<skeleton::AnimationStateData> state;
};

/// Loads skeletons and keeps them by name. "yolkmote-3-manually_spine" has its files in
/// rsrc/yolkmote/3/: the atlas text, its pages and the skeleton.
class SpineUtil {
 public:
  using Callback = Later<void(const LoadedSkeleton&)>;

  /// Answers within the call when the skeleton is kept. A broken one is loaded again; after the
  /// last try the answer holds none, and the next call begins anew. The cache mode is that of the
  /// textures and counts for the call that starts the load.
  static void loadSkeletonAnimation(const std::string& name, Callback callback,
                                    int32_t textureCacheMode = 0);
  static void clearCache();
  /// Forgets one skeleton; answers the names of its atlas pages, none when it was not kept.
  static std::vector<std::string> removeCache(const std::string& name);

  /// Shows another picture in place of a region, in the same place. The attachment is by default
  /// named like the slot.
  static void changeSkeletonAttachmentTexture(skeleton::Skeleton& skeleton,
                                              const Ptr<quorral::Texture>& texture,
                                              const std::string& slotName,
                                              const std::string& attachmentName = "",
                                              const std::string& skinName = "default");

  /// What an event of an animation carries: "repeat:3,x:10" and so on.
  using EventParams = std::map<std::string, std::string, std::less<>>;
  static EventParams parsEventString(std::string_view value);
};

}  // namespace vorel
