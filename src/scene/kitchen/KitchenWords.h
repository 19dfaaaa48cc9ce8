#pragma once

#include "data/compati/ItemParam.h"
#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/FeaturePart.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/PacketUtil.h"
#include "util/Logger.h"

/// What the source files of the kitchen all say.
namespace yolkmote::kitchen {

using Words = TuvServletConstants;
using Sounds = SoundEffectConstants;

inline KitchenwarePart& slots() {
  return UserDataWrapper::kitchenwarePart();
}
inline YolkmotePart& creatures() {
  return UserDataWrapper::yolkmotePart();
}
inline bool inTutorial() {
  return !player().isCompletedTutorial();
}

/// A record that the master data or the player's record must have, and keeps.
template <class T>
const T& known(const Ptr<T>& record) {
  if (!record) throw std::runtime_error("the kitchen misses a record");
  return *record;
}

/// The state of a group that shows what a cooking aims at.
inline const char* stateOfTarget(int32_t target) {
  return target == KitchenwareData::TARGET_SUCCESS ? "success" : "happening";
}

/// The code, where a request about a slot was answered with one.
inline std::optional<int32_t> refusalOf(const Value& answer) {
  if (!answer.isList() || !answer.at(0).isInt()) return {};
  return answer.at(0).asInt();
}

/// The tutorial's talk waits for the screen of that name.
inline void resumeTalkIn(const std::string& screen, GuideAction action = {},
                         GuideArrow arrow = {}) {
  if (!Engine::resumeGuideTalk(std::move(action), std::move(arrow)))
    Logger::warn("warn : failed resumeGuideTalk() in " + screen);
}

}  // namespace yolkmote::kitchen
