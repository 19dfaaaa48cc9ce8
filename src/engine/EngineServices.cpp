/*
 * Answers the framework's requests by passing them on to the game's own classes: Engine,
 * ImageUtil, TweenAnimator, SoundManager, Logger, RsrcManager, TextureCollector and the master
 * data. A single object stands behind all the interfaces, and all() builds the table through which
 * the framework reaches it. The class declares no data of its own, so state lives in the classes
 * behind it, and those must be ready before a request arrives. Callbacks are moved along rather
 * than called here, so when they run is decided by the class that receives them. Data flows the
 * other way in useMasterData(), which pushes settings out to their users.
 */
#include "engine/EngineServices.h"

#include "common/EffectPlayerManager.h"
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/ImageUtil.h"
#include "engine/motion/TweenAnimator.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundManager.h"
#include "net/ApplicationSettings.h"
#include "util/Logger.h"

namespace yolkmote {

using runtime::Ptr;

// Works on what GameSetting holds at the moment of the call, so it has to run after the master
// data is in place there, and again when that data is replaced.
void EngineServices::useMasterData() {
  const GameDef& def = GameSetting::def();
  RsrcManager::getInstance().setupFileCheckMap(def.fileInfos);
  vorel::VorelGlobal::setUIText(GameSetting::getLayoutTexts());
  // An empty address keeps the base that was set before, while the list of files and the texts are
  // handed over in either case.
  if (!def.resourceUrl.empty()) ApplicationSettings::setResourceUrlBase(def.resourceUrl);
}

// The table refers to this object, the assets and the mediator by address, so all three must
// outlive its use by the framework.
vorel::VorelGlobal::Services EngineServices::all(quorral::AssetManager& assets,
                                                 quorralbuilder::IAssetMediator& mediator) {
  // Filled by position: the assets and the mediator have to stay second and third. Each `this`
  // converts to the interface that its slot asks for, which works because the class derives from
  // all eight.
  return {this, &assets, &mediator, this, this, this, this, this, this, this};
}

void EngineServices::addSequentialCallback(Later<void()> callback) {
  Engine::addSequentialCallback(std::move(callback));
}
std::string EngineServices::getLocale() const {
  return Engine::getLocale();
}
// Asks the player data anew at each call, so nothing here has to be updated when the id changes.
int32_t EngineServices::getUid() const {
  return player().getUid();
}
uint32_t EngineServices::now() const {
  return Engine::now();
}
bool EngineServices::isMobilePlatform() const {
  return Engine::isMobilePlatform();
}
quorral::Rectangle EngineServices::getSceneBounds() const {
  return Engine::getSceneBounds();
}
Ptr<DisplayObject> EngineServices::getSceneContainer() const {
  return Engine::getSceneContainer();
}

// `liveObjects` may be null; the live objects are then still missing from the picture, but nobody
// is told which they were.
Ptr<runtime::Bitmap> EngineServices::convertToBitmapData(
    DisplayObject& object, std::vector<vorel::DrawCacheObject>* liveObjects) {
  return ImageUtil::convertToBitmapData(object, liveObjects);
}
// `liveObjects` should be the list that convertToBitmapData() filled for this same picture, since
// the cache has gaps where those objects belong.
void EngineServices::renderDrawCache(quorral::Painter& painter, double alpha, quorral::Image& cache,
                                     const std::vector<vorel::DrawCacheObject>& liveObjects) {
  ImageUtil::renderDrawCache(painter, alpha, cache, liveObjects);
}

// The result is the animator's own, and `onComplete` is moved there, so this layer neither calls
// nor keeps it.
bool EngineServices::startItself(const Target& object, const std::string& twname, bool once,
                                 Callback onComplete) {
  return TweenAnimator::startItself(object, twname, once, std::move(onComplete));
}
bool EngineServices::startItselfWithoutFinish(const Target& object, const std::string& twname,
                                              bool once, Callback onComplete) {
  return TweenAnimator::startItselfWithoutFinish(object, twname, once, std::move(onComplete));
}
void EngineServices::startTween(const Target& target, const std::string& templateName,
                                const Value& variables, Callback onComplete) {
  TweenAnimator::startTween(target, templateName, variables, std::move(onComplete));
}
void EngineServices::shake(const Target& target, int32_t repeatCount, double dx, double dy,
                           double seconds) {
  TweenAnimator::shake(target, repeatCount, dx, dy, seconds);
}
void EngineServices::finishTween(const Target& object) {
  TweenAnimator::finishTween(object);
}
double EngineServices::getTweenTime(const Target& object, const std::string& twname, bool once) {
  return TweenAnimator::getTweenTime(object, twname, once);
}
bool EngineServices::hasNamedTween(const Value& tweenData, const std::string& twname) {
  return TweenAnimator::hasNamedTween(tweenData, twname);
}

void EngineServices::playEffect(const std::string& name) {
  SoundManager::playEffect(name);
}
void EngineServices::error(const std::string& message) {
  Logger::error(message);
}
void EngineServices::warn(const std::string& message) {
  Logger::warn(message);
}
void EngineServices::debug(const std::string& message) {
  Logger::debug(message);
}

void EngineServices::loadByteArray(const std::string& path,
                                   Later<void(Ptr<const runtime::Bytes>)> callback) {
  RsrcManager::getInstance().loadByteArray(path, std::move(callback));
}
void EngineServices::discard(const std::string& path) {
  RsrcManager::getInstance().discard(path);
}
void EngineServices::loadTexture(const std::string& name,
                                 Later<void(Ptr<quorral::Texture>)> callback, int32_t cacheMode) {
  TextureCollector::loadTexture(name, std::move(callback), cacheMode);
}
void EngineServices::loadTextureRsrc(const std::string& file,
                                     Later<void(Ptr<quorral::Texture>)> callback,
                                     int32_t cacheMode) {
  TextureCollector::loadTextureRsrc(file, std::move(callback), cacheMode);
}
void EngineServices::loadParticle(const std::string& path,
                                  Later<void(std::string, Ptr<quorral::Texture>)> callback) {
  RsrcManager::getInstance().loadParticle(path, std::move(callback));
}
void EngineServices::download(const std::string& path, Later<void(std::string)> callback) {
  RsrcManager::getInstance().download(path, std::move(callback));
}

// Gathers the look from two places: the definition supplies the resource, the offsets and the
// spine switch, and YolkmoteUtil derives the spine's name from the id.
vorel::CreatureLook EngineServices::getCreature(int32_t id) {
  const Ptr<YolkmoteDef> def = GameSetting::getYolkmote(id);
  // An unknown id throws with the id in the message, so a caller never receives a half-filled
  // look.
  if (!def) throw std::invalid_argument("there is no creature " + runtime::toText(id));
  // Designated initializers must follow the order in which CreatureLook declares its fields.
  return {.disabledSpine = def->disabledSpine,
          .rsrc = def->rsrc,
          .imageOffsX = def->imageOffsX,
          .imageOffsY = def->imageOffsY,
          .spineName = YolkmoteUtil::getSpineName(id)};
}

void EngineServices::releaseEffectPlayer(const Ptr<vorel::EffectPlayer>& player) {
  EffectPlayerManager::releaseEffectPlayer(player);
}

}  // namespace yolkmote
