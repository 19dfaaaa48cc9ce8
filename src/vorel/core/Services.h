#pragma once

#include <string>
#include <vector>

#include "platform/quorral/display/Image.h"
#include "platform/runtime/Later.h"

namespace runtime {
class Bitmap;
}
namespace quorral {
class Painter;
}

/// What the framework needs of the game above it. The game binds one object for each at its start;
/// a test binds its own.
namespace vorel {

using quorral::DisplayObject;
using quorral::Texture;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

class EffectPlayer;

class EngineService {
 public:
  virtual ~EngineService() = default;
  /// Runs at the end of a frame's update, in turn.
  virtual void addSequentialCallback(Later<void()> callback) = 0;
  virtual uint32_t now() const = 0;  ///< milliseconds of the game clock
  virtual bool isMobilePlatform() const = 0;
  virtual quorral::Rectangle getSceneBounds() const = 0;
  virtual std::string getLocale() const = 0;                 ///< "ja", "en" and so on
  virtual int32_t getUid() const { return -1; }              ///< the player's; -1 without one
  virtual Ptr<DisplayObject> getSceneContainer() const = 0;  ///< holds all scenes that are drawn
};

/// A descendant that a snapshot left out, and where to draw it live on top. What lies between the
/// snapshot's root and the object is taken as it was; the object's own place and look may change.
struct DrawCacheObject {
  Ptr<DisplayObject> object;
  bool wasVisible;
  double alpha;            ///< product of what surrounds the object below the root
  quorral::Matrix matrix;  ///< from the object's parent into the root's space
};

class ImageService {
 public:
  virtual ~ImageService() = default;
  virtual Ptr<runtime::Bitmap> convertToBitmapData(DisplayObject& object,
                                                   std::vector<DrawCacheObject>* liveObjects) = 0;
  virtual void renderDrawCache(quorral::Painter& painter, double alpha, quorral::Image& cache,
                               const std::vector<DrawCacheObject>& liveObjects) = 0;
};

class TweenService {
 public:
  using Callback = Later<void(Ptr<DisplayObject>)>;
  virtual ~TweenService() = default;
  virtual bool startItself(const Ptr<DisplayObject>& object, const std::string& twname,
                           bool once = false, Callback onComplete = {}) = 0;
  virtual bool startItselfWithoutFinish(const Ptr<DisplayObject>& object, const std::string& twname,
                                        bool once = false, Callback onComplete = {}) = 0;
  virtual void startTween(const Ptr<DisplayObject>& target, const std::string& templateName,
                          const Value& variables, Callback onComplete = {}) = 0;
  virtual void shake(const Ptr<DisplayObject>& target, int32_t repeatCount, double dx, double dy,
                     double seconds) = 0;
  virtual void finishTween(const Ptr<DisplayObject>& object) = 0;
  virtual double getTweenTime(const Ptr<DisplayObject>& object, const std::string& twname = "",
                              bool once = false) = 0;
  virtual bool hasNamedTween(const Value& tweenData, const std::string& twname) = 0;
};

class SoundService {
 public:
  virtual ~SoundService() = default;
  virtual void playEffect(const std::string& name) = 0;
};

class LogService {
 public:
  virtual ~LogService() = default;
  virtual void error(const std::string& message) = 0;
  virtual void warn(const std::string& message) = 0;
  virtual void debug(const std::string& message) = 0;
};

/// Cache modes of textures: 0 scene, 1 global, 2 layout.
class ResourceService {
 public:
  virtual ~ResourceService() = default;
  virtual void loadByteArray(const std::string& path,
                             Later<void(Ptr<const runtime::Bytes>)> callback) = 0;
  /// What came from there can't be read: the next load brings a new copy.
  virtual void discard(const std::string& path) = 0;
  virtual void loadTexture(const std::string& name, Later<void(Ptr<Texture>)> callback,
                           int32_t cacheMode = 0) = 0;
  virtual void loadTextureRsrc(const std::string& file, Later<void(Ptr<Texture>)> callback,
                               int32_t cacheMode = 0) = 0;
  /// A particle configuration below rsrc/particle/ and its texture.
  virtual void loadParticle(const std::string& path,
                            Later<void(std::string, Ptr<Texture>)> callback) = 0;
  /// A local file that holds the resource, downloaded when needed; empty when there is none.
  virtual void download(const std::string& path, Later<void(std::string)> callback) = 0;
};

/// A creature as its button shows it.
struct CreatureLook {
  bool disabledSpine = false;  ///< it has no skeleton: a still picture stands in
  int32_t rsrc = 0;
  int32_t imageOffsX = 0, imageOffsY = 0;
  std::string spineName;
};

class EffectService {
 public:
  virtual ~EffectService() = default;
  /// Keeps an effect that has ended for its next use.
  virtual void releaseEffectPlayer(const Ptr<EffectPlayer>& player) = 0;
};

class CreatureService {
 public:
  virtual ~CreatureService() = default;
  virtual CreatureLook getCreature(int32_t id) = 0;
};

}  // namespace vorel
