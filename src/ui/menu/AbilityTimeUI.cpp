/*
 * Shows the remaining time of one ability at a time and moves on through the living ones. look()
 * is called often but draws only when nextUpdateTime_ has come, while a second timer moves the
 * index. wanted_ holds what the menu asked for, apart from whether the sprite is shown at the
 * moment.
 */
#include "ui/menu/AbilityTimeUI.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/player/AbilityPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "ui/kit/TimeTexts.h"
#include "util/StringUtil.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

namespace {

constexpr uint32_t UPDATE_INTERVAL = 1000, SWITCH_INTERVAL = 5000;  ///< milliseconds

/// The background of each ability type that has a timer.
const std::map<int32_t, const char*> BACKGROUNDS = {{AbilityParam::TYPE_HEAVEN, "bg_heaven"},
                                                    {AbilityParam::TYPE_TOUCH, "bg_bomb"},
                                                    {AbilityParam::TYPE_VOICE_PROB, "bg_extract"},
                                                    {AbilityParam::TYPE_HIDDEN_PROB, "bg_perfume"},
                                                    {AbilityParam::TYPE_GET_PTS_COOK, "spRanking"}};

}  // namespace

AbilityTimeUI::AbilityTimeUI(Ptr<quorral::Sprite> display) : UIBase(std::move(display)) {
  getDisplaySprite()->setVisible(false);
}

void AbilityTimeUI::setVisible(bool visible) {
  wanted_ = visible;
  getDisplaySprite()->setVisible(visible);
  // Makes the update due at once, so that look() corrects the visibility just set if there is
  // nothing to show.
  nextUpdateTime_ = Engine::now();
  look();
}

void AbilityTimeUI::look() {
  if (!UserDataWrapper::isInitialized()) return getDisplaySprite()->setVisible(false);
  if (!wanted_) return;
  auto& abilities = UserDataWrapper::abilityPart();
  const bool exists = abilities.existsAbility();
  // The first ability after a time without one is drawn at once instead of at the next update.
  if (exists && !existed_) nextUpdateTime_ = Engine::now();
  existed_ = exists;
  if (!Engine::hasCome(nextUpdateTime_)) return;
  nextUpdateTime_ = Engine::now() + UPDATE_INTERVAL;

  // Fetched before the index moves, so a switch shows at the following update, about a second
  // later.
  const auto ability = abilities.getAlive(nextIndex_);
  if (Engine::hasCome(nextSwitchTime_)) {
    ++nextIndex_;
    nextSwitchTime_ = Engine::now() + SWITCH_INTERVAL;
  }
  // An ability whose type has no background hides the timer until a later update finds one that
  // has.
  const bool shown = ability && ability->ability && BACKGROUNDS.count(ability->ability->type);
  getDisplaySprite()->setVisible(shown);
  if (shown) show(*ability->ability, ability->restTimeSecs - abilities.getDt());
}

void AbilityTimeUI::show(const AbilityParam& ability, int32_t restSeconds) {
  // Exactly one background stays on, as look() lets through just the types in this map.
  for (const auto& [type, name] : BACKGROUNDS) setShown(name, type == ability.type);
  setText("spRanking.lblValue", runtime::toText(ability.getValue(0)) + "%");
  setText("time", countdownText("residentMenu.time", restSeconds));
}

}  // namespace yolkmote
