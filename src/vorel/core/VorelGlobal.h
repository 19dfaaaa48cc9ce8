#pragma once

#include <string>

#include "platform/quorral/textures/AssetManager.h"
#include "vorel/core/Services.h"
#include "vorel/core/TaskQueue.h"

namespace quorralbuilder {
class IAssetMediator;
}

namespace vorel {

/// The framework's service locator: its only way up to the game.
class VorelGlobal {
 public:
  struct Services {
    EngineService* engine = nullptr;
    quorral::AssetManager* assetManager = nullptr;
    quorralbuilder::IAssetMediator* assetMediator = nullptr;
    ImageService* imageUtil = nullptr;
    TweenService* tweenAnimator = nullptr;
    SoundService* soundManager = nullptr;
    LogService* logger = nullptr;
    ResourceService* resources = nullptr;
    CreatureService* creatures = nullptr;
    EffectService* effects = nullptr;
  };
  /// The services stay owned by the caller, who binds empty ones before they go.
  static void bind(const Services& services);

  /// Whether the layout editor hosts the framework, which is so while no engine is bound. Widgets
  /// then skip loads, sounds and tweens.
  static bool isBuilderMode() { return !engine(); }

  static EngineService* engine();
  static quorral::AssetManager* assetManager();
  static quorralbuilder::IAssetMediator* assetMediator();
  static ImageService* imageUtil();
  static TweenService* tweenAnimator();
  static SoundService* soundManager();
  static LogService* logger();
  static ResourceService* resources();
  static CreatureService* creatures();
  static EffectService* effects();

  /// The texts that a field shows for a text beginning with "%".
  static void setUIText(std::map<std::string, std::string, std::less<>> texts);
  /// Null when there is no such text.
  static const std::string* getUIText(std::string_view keyword);

  /// "yolkmote-1-icon", ".png" is "rsrc/yolkmote/1/yolkmote-1-icon.png"; a name without "-" has the
  /// folder of its name less the last character: "roulette0" is "rsrc/roulette/roulette0.png".
  /// Empty for an empty extension.
  static std::string makePathFromName(const std::string& name, const std::string& extension);
  static std::string makePathFromVoiceName(int32_t voiceId, int32_t resource);

  /// The queue which components that are created now add their loads to.
  static void setCurrentQueue(Ptr<TaskQueue> queue);
  /// The current queue while it is unfinished, else the immediate one.
  static Ptr<TaskQueue> getTaskQueue();
};

}  // namespace vorel
