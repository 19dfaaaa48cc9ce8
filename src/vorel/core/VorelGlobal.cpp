/*
 * Keeps the framework's shared state in one place: the bound services, the interface texts and the
 * queue that collects loads. The state is made at its first use, which also registers the easing
 * curves. Services are null until the game binds them, whereas getTaskQueue() gives a usable queue
 * even when none was set.
 */
#include "vorel/core/VorelGlobal.h"

#include "platform/runtime/Text.h"
#include "vorel/core/EaseTransitions.h"

namespace vorel {

namespace {
struct State {
  VorelGlobal::Services services;
  std::map<std::string, std::string, std::less<>> uitext;
  Ptr<TaskQueue> currentQueue;
};

// The initializer runs once, even when several threads arrive together. It must not lead back
// here, as entering a static's initialization again is undefined.
State& state() {
  static State state = [] {
    // Before any tween names one of the curves.
    EaseTransitions::setup();
    return State();
  }();
  return state;
}
}  // namespace

// Replaces the whole set: a service left out of the argument becomes null, even if it was bound
// before.
void VorelGlobal::bind(const Services& services) {
  state().services = services;
}

// Null until bound, and isBuilderMode() takes that for the layout editor.
EngineService* VorelGlobal::engine() {
  return state().services.engine;
}
quorral::AssetManager* VorelGlobal::assetManager() {
  return state().services.assetManager;
}
quorralbuilder::IAssetMediator* VorelGlobal::assetMediator() {
  return state().services.assetMediator;
}
ImageService* VorelGlobal::imageUtil() {
  return state().services.imageUtil;
}
TweenService* VorelGlobal::tweenAnimator() {
  return state().services.tweenAnimator;
}
SoundService* VorelGlobal::soundManager() {
  return state().services.soundManager;
}
LogService* VorelGlobal::logger() {
  return state().services.logger;
}
ResourceService* VorelGlobal::resources() {
  return state().services.resources;
}
CreatureService* VorelGlobal::creatures() {
  return state().services.creatures;
}
EffectService* VorelGlobal::effects() {
  return state().services.effects;
}

void VorelGlobal::setUIText(std::map<std::string, std::string, std::less<>> texts) {
  state().uitext = std::move(texts);
}

// The pointer goes into the stored map, so it must not be kept beyond the next setUIText().
const std::string* VorelGlobal::getUIText(std::string_view keyword) {
  const auto text = state().uitext.find(keyword);
  return text == state().uitext.end() ? nullptr : &text->second;
}

std::string VorelGlobal::makePathFromName(const std::string& name, const std::string& extension) {
  if (extension.empty() || name.empty()) return "";
  const size_t dash = name.rfind('-');
  // The check for an empty name above keeps size() - 1 from wrapping around.
  std::string folder = name.substr(0, dash == std::string::npos ? name.size() - 1 : dash);
  std::replace(folder.begin(), folder.end(), '-', '/');
  return "rsrc/" + folder + "/" + name + extension;
}

// The path depends on the resource alone: 12 gives "rsrc/voice/12.mp3".
std::string VorelGlobal::makePathFromVoiceName(int32_t, int32_t resource) {
  return "rsrc/voice/" + runtime::toText(resource) + ".mp3";
}

void VorelGlobal::setCurrentQueue(Ptr<TaskQueue> queue) {
  state().currentQueue = std::move(queue);
}

// Takes the queue by reference, so that a finished one is also dropped from the state. One that
// hasn't started doesn't count as finished and goes on collecting tasks.
Ptr<TaskQueue> VorelGlobal::getTaskQueue() {
  Ptr<TaskQueue>& queue = state().currentQueue;
  if (queue && queue->isFinished()) queue = nullptr;
  return queue ? queue : TaskQueue::immediate();
}

}  // namespace vorel
