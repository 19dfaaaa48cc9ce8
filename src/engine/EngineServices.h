/*
 * Declares the one class through which the framework reaches the game, by deriving from eight
 * service interfaces at once. The owner creates an object, passes the result of all() to the
 * framework, and from then on calls arrive through the interfaces. useMasterData() is static and
 * needs no object, so it can run independently of that. The overrides must match the signatures in
 * the framework's headers, which `override` makes the compiler check.
 */
#pragma once

#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

/// The game's services as the framework asks for them.
class EngineServices : public vorel::EngineService,
                       public vorel::ImageService,
                       public vorel::TweenService,
                       public vorel::SoundService,
                       public vorel::LogService,
                       public vorel::ResourceService,
                       public vorel::CreatureService,
                       public vorel::EffectService {
 public:
  /// Hands the current master data's texts, list of files and address to those that work with them.
  static void useMasterData();

  // One object fills all the slots but two; the assets and the mediator come from the caller, who
  // keeps ownership of both.
  vorel::VorelGlobal::Services all(quorral::AssetManager& assets,
                                   quorralbuilder::IAssetMediator& mediator);

  // The callback is taken by value and moved into the engine's queue, so a caller that still needs
  // it has to pass a copy.
  void addSequentialCallback(runtime::Later<void()> callback) override;
  uint32_t now() const override;
  std::string getLocale() const override;
  int32_t getUid() const override;
  bool isMobilePlatform() const override;
  quorral::Rectangle getSceneBounds() const override;
  runtime::Ptr<quorral::DisplayObject> getSceneContainer() const override;

  // Objects marked dynamic are left out of the bitmap and appended to `liveObjects`, unless that
  // is null.
  runtime::Ptr<runtime::Bitmap> convertToBitmapData(
      quorral::DisplayObject& object, std::vector<vorel::DrawCacheObject>* liveObjects) override;
  // Counterpart of convertToBitmapData(): draws the cached picture first and the live objects over
  // it, with `alpha` applied to the latter.
  void renderDrawCache(quorral::Painter& painter, double alpha, quorral::Image& cache,
                       const std::vector<vorel::DrawCacheObject>& liveObjects) override;

  using Target = runtime::Ptr<quorral::DisplayObject>;
  bool startItself(const Target& object, const std::string& twname, bool once,
                   Callback onComplete) override;
  bool startItselfWithoutFinish(const Target& object, const std::string& twname, bool once,
                                Callback onComplete) override;
  void startTween(const Target& target, const std::string& templateName,
                  const runtime::Value& variables, Callback onComplete) override;
  void shake(const Target& target, int32_t repeatCount, double dx, double dy,
             double seconds) override;
  void finishTween(const Target& object) override;
  double getTweenTime(const Target& object, const std::string& twname, bool once) override;
  bool hasNamedTween(const runtime::Value& tweenData, const std::string& twname) override;

  void playEffect(const std::string& name) override;
  void error(const std::string& message) override;
  void warn(const std::string& message) override;
  void debug(const std::string& message) override;

  void loadByteArray(const std::string& path,
                     runtime::Later<void(runtime::Ptr<const runtime::Bytes>)> callback) override;
  void discard(const std::string& path) override;
  void loadTexture(const std::string& name,
                   runtime::Later<void(runtime::Ptr<quorral::Texture>)> callback,
                   int32_t cacheMode) override;
  void loadTextureRsrc(const std::string& file,
                       runtime::Later<void(runtime::Ptr<quorral::Texture>)> callback,
                       int32_t cacheMode) override;
  // The callback receives a text together with its texture, unlike the texture loaders above,
  // which deliver the texture alone.
  void loadParticle(
      const std::string& path,
      runtime::Later<void(std::string, runtime::Ptr<quorral::Texture>)> callback) override;
  void download(const std::string& path, runtime::Later<void(std::string)> callback) override;

  // Throws std::invalid_argument when the master data has no creature with this id.
  vorel::CreatureLook getCreature(int32_t id) override;
  void releaseEffectPlayer(const runtime::Ptr<vorel::EffectPlayer>& player) override;
};

}  // namespace yolkmote
