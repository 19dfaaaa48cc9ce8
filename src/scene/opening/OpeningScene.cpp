/*
 * Starts the steps of the first login once the scene's opening transition has finished. A phase of
 * PROGRESS_GENDER_AND_NAME goes straight to the form, and other values ask for the terms first.
 */
#include "scene/opening/OpeningScene.h"

#include "scene/opening/InputGenderAndPlayerNamePhase.h"
#include "scene/opening/agreeTosPhase.h"
#include "ui/kit/GoTo.h"

namespace yolkmote {

OpeningScene::OpeningScene(int32_t phase, const Value& areaIds)
    : Screen("OpeningLayout"), phase_(phase), areaIds_(areaIds) {}

void OpeningScene::layoutBuilt(const BuildResult&) {
  setShown("filter2", false);
}

void OpeningScene::addedToContainer() {
  showResidentMenuUI(VISIBLE_ON_LOWER_SPRITE);
  setBackButtonCallback({});
}

void OpeningScene::transitionOpenFinished() {
  // exchange returns the old flag, so a second finished transition cannot start the steps again.
  if (std::exchange(hasBegun_, true)) return;
  if (phase_ == PROGRESS_GENDER_AND_NAME) return showForm();
  agreeTosPhase::show(guard(this, [this] { showForm(); }));
}

void OpeningScene::showForm() {
  InputGenderAndPlayerNamePhase::show(areaIds_, always(goHome));
}

}  // namespace yolkmote
