/*
 * Celebrates an unlocked recipe with a spine animation around the creature's picture. setup()
 * queues the loading of the model, show() starts it, and a touch calls close(), which works only
 * once the "show" animation has ended and closed_ is set. release() hides the page, finishes the
 * model and removes the cached spine data that setup() had loaded.
 */
#include "scene/kitchen/book/UnlockUI.h"

#include "scene/collection/CreatureParts.h"
#include "scene/kitchen/KitchenWords.h"
#include "ui/kit/OnTouch.h"
#include "util/Chance.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using namespace kitchen;
using vorel::SpineModel;

namespace {
constexpr const char* UNLOCK_SPINE_NAME = "efx_spine-unlock";
}

UnlockUI::UnlockUI(CookingScene& owner, std::string_view path) : KitchenUI(owner, path) {
  onTouch(part("quad"), quorral::TouchPhase::ENDED, [this] { close(); });
}

void UnlockUI::setup(int32_t yolkmoteId) {
  const YolkmoteDef& creature = known(GameSetting::getYolkmote(yolkmoteId));
  setText("number", uiText("yolkmoteDetail.number", creature.number));
  setText("name", creature.name);
  setVisitPicture(*this, "icon", largeIconName(creature));
  // The load's callback holds the queue itself, so it can report the task as done without using
  // this page.
  loads()->addTask(guard(this, [this, task = loads()] {
    part<SpineModel>("spineModel")->load(UNLOCK_SPINE_NAME, always([task] { task->taskDone(); }));
  }));
}

void UnlockUI::show(Later<void()> shown, Later<void()> closed) {
  setVisible(true);
  SoundManager::playEffect(Sounds::COOKING_LEARNING_DIALOG);
  const auto model = part<SpineModel>("spineModel");
  model->show();
  model->changeAnimation("start", true);
  model->appendAnimation("loop");
  play("sprite", "show", guard(this, [this, shown, closed] {
         SoundManager::playEffect(
             oneOf({Sounds::COOKING_LEARNING_VOICE_A, Sounds::COOKING_LEARNING_VOICE_B,
                    Sounds::COOKING_LEARNING_VOICE_C}));
         // Set before shown() runs, so that whoever is told there can already close the page.
         closed_ = closed;
         shown();
       }));
}

void UnlockUI::close() {
  // Copied first because release() empties the member; the copy is called last, when the page is
  // already hidden.
  const auto closed = closed_;
  if (!closed) return;
  release();
  closed();
}

void UnlockUI::release() {
  setVisible(false);
  closed_ = {};
  part<SpineModel>("spineModel")->finish();
  Engine::removeSpineCache(UNLOCK_SPINE_NAME);
}

}  // namespace yolkmote
