/*
 * Turns the events of a skeleton's animation into actions on the stage. Their parameters arrive as
 * text, and the event's name decides whether the model ends, the scene shakes or a child starts. A
 * started child is put at its bone at once and, unless it is fixed, remembered as a pin that is
 * applied again on each tick of the frame clock. Showing the model joins that clock; hiding,
 * removing or disposing it leaves it.
 */
#include "vorel/display/SpineSkitModel.h"

#include "vorel/core/VorelGlobal.h"
#include "vorel/display/EffectPlayer.h"
#include "vorel/display/FrameClock.h"

namespace vorel {

namespace {

std::string textOf(const SpineUtil::EventParams& params, const char* key) {
  const auto found = params.find(key);
  return found == params.end() ? "" : found->second;
}

/// 0 for what is missing or no number.
double numberOf(const SpineUtil::EventParams& params, const char* key) {
  return Value(textOf(params, key)).toNumber();
}

}  // namespace

const runtime::ClassInfo& SpineSkitModel::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<SpineSkitModel>("vorel.display.SpineSkitModel", SpineModel::classInfo());
  return info;
}

void SpineSkitModel::dispose() {
  frameClock().remove(this);
  SpineModel::dispose();
}

void SpineSkitModel::show() {
  SpineModel::show();
  // Pins need bones to follow, so the clock is joined only when there is a skeleton.
  if (skeletonAnimation()) frameClock().add(self<SpineSkitModel>());
}

void SpineSkitModel::hide() {
  SpineModel::hide();
  frameClock().remove(this);
}

bool SpineSkitModel::isLoaded() const {
  const auto loaded = [](const Ptr<quorral::DisplayObject>& child) {
    if (const auto* effect = dynamic_cast<EffectPlayer*>(child.get())) return effect->isLoaded();
    if (const auto* model = dynamic_cast<SpineModel*>(child.get())) return model->isLoaded();
    // Children of other kinds count as loaded, so that they don't hold the answer back.
    return true;
  };
  return SpineModel::isLoaded() && std::ranges::all_of(children(), loaded);
}

void SpineSkitModel::finish(bool) {
  // A copy is walked, because a skit model that finishes takes itself out of the children.
  const auto actors = children();
  for (auto child = actors.rbegin(); child != actors.rend(); ++child) {
    if (auto* effect = dynamic_cast<EffectPlayer*>(child->get())) effect->finishAll();
    if (auto* model = dynamic_cast<SpineModel*>(child->get())) model->finish();
  }
  SpineModel::finish();
  pins_.clear();
  removeFromParent(true);
}

void SpineSkitModel::onRemove(bool) {
  frameClock().remove(this);
  SpineModel::onRemove();
}

void SpineSkitModel::processUpdateEvent(const std::string& eventName,
                                        const SpineUtil::EventParams& params) {
  if (eventName == "finish") {
    // With a listener the model only reports its end and stays until that listener calls finish(),
    // as SpineSkitSprite does.
    if (!hasEventListener(FINISHED_EVENT)) return finish();
    dispatchEventWith(FINISHED_EVENT);
  } else if (eventName == "shake") {
    auto* tweens = VorelGlobal::tweenAnimator();
    // An event without parameters shakes nothing. With "repeat:3,x:10" the call gets repeat 3 and
    // x 10, while y and time are 0.
    if (params.empty() || !tweens) return;
    tweens->shake(VorelGlobal::engine()->getSceneContainer(),
                  runtime::toInt(numberOf(params, "repeat")), numberOf(params, "x"),
                  numberOf(params, "y"), numberOf(params, "time"));
  } else if (eventName.find("effect") != std::string::npos) {
    startEffect(params);
  }
}

void SpineSkitModel::startEffect(const SpineUtil::EventParams& params) {
  // Children without a name, such as the skeleton itself, are none that an event can mean.
  const std::string name = textOf(params, "effect");
  const auto actor = name.empty() ? nullptr : getChildByName(name);
  if (!actor) return;
  const Pin pin = {actor, textOf(params, "bone"), numberOf(params, "x"), numberOf(params, "y")};
  // Comes before the start, so that the child doesn't begin at its old place.
  place(pin);
  if (const auto effect = std::dynamic_pointer_cast<EffectPlayer>(actor)) {
    effect->init(self<SpineSkitModel>());
    effect->start();
  } else if (const auto model = std::dynamic_pointer_cast<SpineModel>(actor)) {
    model->show();
  } else {
    return;
  }
  // Only the exact text "true" fixes the child; a missing or different value lets it follow the
  // bone.
  if (textOf(params, "fix") != "true") pins_.push_back(pin);
}

void SpineSkitModel::place(const Pin& pin) {
  const auto actor = pin.actor.lock();
  const skeleton::Bone* bone = getBoneAtName(pin.bone);
  // The pin doesn't keep its child alive, so the child may be gone. Without such a bone the child
  // stays where it is.
  if (!actor || !bone) return;
  actor->setX(bone->worldX() + pin.offsetX);
  actor->setY(bone->worldY() + pin.offsetY);
}

void SpineSkitModel::advanceTime(double) {
  // Each position is computed afresh from the bone and not added to the last one, so the elapsed
  // time isn't needed and no error builds up.
  for (const Pin& pin : pins_) place(pin);
}

}  // namespace vorel
