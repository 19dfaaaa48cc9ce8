#pragma once

#include <deque>
#include <set>

#include "engine/Engine.h"
#include "engine/motion/TransitionEffect.h"
#include "engine/resources/AssetMediator.h"
#include "platform/quorral/display/Image.h"

namespace yolkmote {

/// Everything the engine keeps, shared by its source files. One topic after the other, in the order
/// of the files: start, frame, scenes, locks, focus, transitions.
struct Engine::Impl {
  explicit Impl(const Settings& settings) : settings(settings) {}

  // Start and geometry.
  const Settings settings;
  int32_t sceneX = 0, sceneY = 0;
  quorral::Rectangle sceneBounds;
  quorral::AssetManager assetManager;
  AssetMediator assetMediator{assetManager};
  quorralbuilder::UIBuilder uiBuilder{assetMediator};
  Ptr<quorral::Quad> maskObject;  ///< cuts the root to the design canvas; null when it fits

  // Frame loop.
  uint32_t now = 0, currentTime = 0, lastTime = 0, suspendTime = 0;
  int32_t elapsed = 0;
  bool suspendedByFocus = false;
  JugglerEx tweenJuggler, realTimeJuggler;
  std::deque<Later<void()>> sequentialCallbacks;
  Ptr<quorral::DelayedCall> fpsSampler;
  int32_t totalFps = 0, totalCounter = 0;  ///< sum and number of the samples

  // Scene stack.
  std::vector<Ptr<BaseScene>> sceneStack;
  std::vector<Ptr<BaseScene>> leaving;  ///< replaced by a switch whose curtain is still closing
  Ptr<quorral::Sprite> sceneContainer = std::make_shared<quorral::Sprite>();
  Ptr<quorral::Sprite> popupContainer = std::make_shared<quorral::Sprite>();
  std::vector<Ptr<BaseScene>> settingUp;  ///< scenes whose set-up has not completed, earliest first
  bool isSettingUp(const Ptr<BaseScene>& scene) const {
    return std::ranges::count(settingUp, scene) > 0;
  }
  Ptr<BaseScene> nextScene;  ///< whose set-up the time-out watches
  bool sceneTransitioning = false;
  int32_t stackChange = 0;  ///< grows with each switch
  uint32_t nextTimeoutTime = 0;
  Later<void(const BaseScene&)> switchObserver;
  Ptr<quorral::DelayedCall> timeoutCheck;
  Later<void(Later<void()>)> interruptFunctionAtSwitchScene;

  // Locks and touches.
  std::set<LockKey> inputLocks, loadingLocks;
  std::vector<std::pair<LockKey, TouchCallback>> touchStageCallbacks;

  // Focus and recovery.
  Later<void()> hardwareBackKeyFunction;
  Later<void()> recoverSceneFunction;
  bool forceRecoverScene = false, focusGainedProcessing = false;
  int32_t focusLostTime = 0;  ///< milliseconds still to be caught up
  uint32_t focusGainedAdvanceTime = 0;
  std::set<std::string> sentTraces;  ///< by their first hundred characters
  int32_t errorSentCount = 0;

  // Transitions.
  std::vector<std::unique_ptr<TransitionEffect>> transitionEffects;
  TransitionEffect* lastTransitionEffect = nullptr;
};

}  // namespace yolkmote
