/*
 * Plays one animation name on several models together and ends when they have ended. Models
 * register themselves by being added as direct children, and are held weakly, so the display list
 * decides how long they live. A change of state shows and starts the models that know the
 * animation and hides the others. Each model's finished event ends that model and takes it off the
 * list; the last one ends the sprite too.
 */
#include "vorel/display/SpineSkitSprite.h"

namespace vorel {

using quorral::Event;

const runtime::ClassInfo& SpineSkitSprite::classInfo() {
  static const runtime::ClassInfo info =
      runtime::Describe<SpineSkitSprite>("vorel.display.SpineSkitSprite", Sprite::classInfo())
          .property("state", &SpineSkitSprite::state, &SpineSkitSprite::setState);
  return info;
}

SpineSkitSprite::SpineSkitSprite() {
  addEventListener(Event::ADDED, [this](Event& event) {
    onAdded(dynamic_cast<quorral::DisplayObject&>(*event.target));
  });
}

void SpineSkitSprite::onAdded(quorral::DisplayObject& object) {
  const auto model = std::dynamic_pointer_cast<SpineModel>(object.self());
  // The event also reports objects added deeper down, and those belong to their own parent.
  if (!model || model->parent() != this) return;
  skitModelList_.push_back(model);
  model->addEventListener(SpineSkitModel::FINISHED_EVENT,
                          runtime::guard(this, [this](Event& event) {
                            onFinished(dynamic_cast<SpineModel&>(*event.target).self<SpineModel>());
                          }));
}

// Gives strong pointers in a list of its own, so models stay alive and the loop stays valid even
// if a call in it ends one of them.
std::vector<Ptr<SpineModel>> SpineSkitSprite::models() const {
  std::vector<Ptr<SpineModel>> models;
  for (const auto& entry : skitModelList_) {
    if (auto model = entry.lock()) models.push_back(std::move(model));
  }
  return models;
}

void SpineSkitSprite::changeAnimation(const std::string& state, bool setup,
                                      Later<void()> callback) {
  currentState_ = state;
  for (const auto& model : models()) {
    if (model->containsAnimation(state)) {
      model->show();
      model->changeAnimation(state, setup, callback);
    } else {
      model->hide();
    }
  }
}

void SpineSkitSprite::appendAnimation(const std::string& state, int32_t trackIndex, double delay,
                                      Later<void()> callback) {
  for (const auto& model : models()) {
    // Unlike changeAnimation(), this leaves models that lack the animation as they are, and
    // doesn't touch the current state.
    if (!model->containsAnimation(state)) continue;
    model->show();
    model->appendAnimation(state, trackIndex, delay, callback);
  }
}

void SpineSkitSprite::show() {
  showed_ = true;
  changeAnimation(currentState_, true);
}

void SpineSkitSprite::setState(const std::string& state) {
  // The name is stored in any case. Before show() that is all, and show() plays it later;
  // afterwards only a different name starts anything, so setting the same one doesn't restart it.
  if (std::exchange(currentState_, state) != state && showed_) changeAnimation(state, true);
}

void SpineSkitSprite::finish(bool childFinish) {
  if (childFinish) {
    const auto actors = children();
    for (auto child = actors.rbegin(); child != actors.rend(); ++child) {
      if (auto* model = dynamic_cast<SpineSkitModel*>(child->get())) model->finish();
    }
  }
  showed_ = false;
  removeFromParent(true);
}

void SpineSkitSprite::onFinished(const Ptr<SpineModel>& model) {
  model->finish();
  // The pointer passed in keeps the model alive through its own finish(), so its entry can still
  // be found here.
  std::erase_if(skitModelList_, [&](const auto& entry) { return entry.lock() == model; });
  if (!skitModelList_.empty()) return;
  finish();
  // Comes last, when the sprite has already left its parent.
  if (finishedCallback) finishedCallback();
}

}  // namespace vorel
