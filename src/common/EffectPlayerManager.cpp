#include "common/EffectPlayerManager.h"

#include <deque>

#include "engine/Engine.h"
#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"
#include "vorel/display/EffectPlayerWrapper.h"

namespace yolkmote {

using runtime::always;
using vorel::EffectPlayer;
using vorel::EffectPlayerWrapper;

namespace {

struct Pool {
  ~Pool() {
    for (const auto& [name, players] : byName) {
      for (const auto& player : players) player->dispose();
    }
  }
  std::map<std::string, std::deque<Ptr<EffectPlayer>>> byName;
};
runtime::Lasting<Pool> pool;

/// The idle players of a name, without those that somebody disposed while they waited.
std::deque<Ptr<EffectPlayer>>& idlePlayers(const std::string& name) {
  auto& idle = pool->byName[name];
  std::erase_if(idle, [](const auto& player) { return player->isDisposed(); });
  return idle;
}

/// Looks every frame whether new effects have loaded; on the frame clock only while some load.
class LoadingObserver : public quorral::Animatable {
 public:
  void observe(Ptr<EffectPlayer> player, EffectPlayerManager::Callback onLoaded) {
    pending_.push_back({std::move(player), std::move(onLoaded)});
  }
  void clear() {
    pending_.clear();
    life_.emplace();
  }
  /// Ends with each clear().
  const runtime::Life& life() const { return *life_; }

  /// The latest first. A callback may observe another effect, or clear all.
  void advanceTime(double) override {
    for (size_t i = pending_.size(); i-- > 0 && i < pending_.size();) {
      if (!pending_[i].first->isLoaded()) continue;
      const auto [player, onLoaded] = pending_[i];
      pending_.erase(pending_.begin() + static_cast<ptrdiff_t>(i));
      onLoaded(player);
    }
  }
  bool isFinished() const override { return pending_.empty(); }

 private:
  std::vector<std::pair<Ptr<EffectPlayer>, EffectPlayerManager::Callback>> pending_;
  std::optional<runtime::Life> life_{std::in_place};
};

const Ptr<LoadingObserver>& observer() {
  static runtime::Lasting<Ptr<LoadingObserver>> observer;
  if (!*observer) *observer = std::make_shared<LoadingObserver>();
  return *observer;
}

/// The layout's player, which is the first child of its root.
Ptr<EffectPlayer> takePlayer(const Engine::BuildResult& built, const std::string& name) {
  const auto root = built.sprite();
  const auto player = std::dynamic_pointer_cast<EffectPlayer>(root ? root->getChildAt(0) : nullptr);
  if (!player) throw std::runtime_error("the layout " + name + " holds no effect");
  player->effectName = name;
  player->setup(built.data["layout"]["children"].at(0));
  return player;
}

void whenLoaded(const Ptr<EffectPlayer>& player, const EffectPlayerManager::Callback& onLoaded) {
  observer()->observe(player, onLoaded);
  quorral::Display::current().juggler().add(observer());
}

/// `queue` may be null.
Ptr<EffectPlayer> create(const Ptr<vorel::TaskQueue>& queue, const std::string& name,
                         bool enableCache, const EffectPlayerManager::Callback& onLoaded) {
  // What the caller gets: the effect when its layout is at hand, else something to wait in.
  const auto given = std::make_shared<Ptr<EffectPlayer>>();
  const Later<void()> observe =
      runtime::guard(observer().get(), [=] { whenLoaded(*given, onLoaded); });
  const auto built = always([=](const Engine::BuildResult& result) {
    const auto player = takePlayer(result, name);
    if (*given) {
      std::static_pointer_cast<EffectPlayerWrapper>(*given)->wrap(player);
    } else {
      *given = player;
    }
    if (onLoaded) observe();
  });
  if (queue) {
    Engine::setupLayoutForTask(queue, name, built);
  } else {
    Engine::setupLayout(name, built);
  }
  if (!*given) *given = std::make_shared<EffectPlayerWrapper>(name, enableCache);
  return *given;
}

}  // namespace

Ptr<EffectPlayer> EffectPlayerManager::acquireEffectPlayer(const std::string& effectName,
                                                           bool enableCache, Callback onLoaded) {
  auto& idle = idlePlayers(effectName);
  if (idle.empty()) {
    Logger::debug("acquireEffectPlayer create: {}", effectName);
    return create(nullptr, effectName, enableCache, onLoaded);
  }
  const Ptr<EffectPlayer> player = idle.front();
  idle.pop_front();
  onLoaded(player);
  return player;
}

Ptr<EffectPlayer> EffectPlayerManager::acquireEffectPlayerForTask(
    const Ptr<vorel::TaskQueue>& queue, const std::string& effectName, bool enableCache,
    Callback onLoaded) {
  auto& idle = idlePlayers(effectName);
  if (idle.empty()) return create(queue, effectName, enableCache, onLoaded);
  const Ptr<EffectPlayer> player = idle.back();
  idle.pop_back();
  onLoaded(player);
  return player;
}

void EffectPlayerManager::prepareEffectPlayersForTask(const Ptr<vorel::TaskQueue>& queue,
                                                      const std::vector<std::string>& effectNames) {
  for (const std::string& name : effectNames)
    create(queue, name, true, always(releaseEffectPlayer));
}

void EffectPlayerManager::releaseEffectPlayer(const Ptr<EffectPlayer>& player) {
  Ptr<EffectPlayer> real = player;
  while (const auto wrapper = std::dynamic_pointer_cast<EffectPlayerWrapper>(real)) {
    real = wrapper->wrappee();
  }
  if (!real) return;
  auto& idle = pool->byName[real->effectName];
  if (std::ranges::count(idle, real) == 0) idle.push_back(real);
}

void EffectPlayerManager::disposeCache() {
  observer()->clear();
  pool.reset();
}

}  // namespace yolkmote
