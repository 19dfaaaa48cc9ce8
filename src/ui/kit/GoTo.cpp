/*
 * Switches main screens, one request at a time: the screen is made only when the server has
 * answered. The weak underWay serves as the lock; after goTo() returns, just the callback keeps
 * its target alive.
 */
#include "ui/kit/GoTo.h"

#include "ui/menu/ResidentMenuUI_Yolkmote.h"

namespace yolkmote {

namespace {
// Must be set before a goTo() without its own maker is answered, as it is called unchecked.
Ptr<BaseScene> (*mainScreen)(MenuConstants::State) = nullptr;
}

void setMainScreens(Ptr<BaseScene> (*make)(MenuConstants::State)) {
  mainScreen = make;
}

void goTo(MenuConstants::State state, Way way) {
  goTo(
      state, [state] { return mainScreen(state); }, way);
}

void goTo(MenuConstants::State state, MakeScreen make, Way way) {
  // The request holds it, so that one which is dropped opens the way again.
  static runtime::Weak<MakeScreen> underWay;
  if (!underWay.expired()) return;
  const auto screen = std::make_shared<MakeScreen>(std::move(make));
  underWay = screen;
  const auto answered = always([screen, way] {
    // Opened before the screen is made, so that making it may already ask for another way.
    underWay.reset();
    Engine::switchScene((*screen)(), TransitionEffect::TYPE_FADE, 0.5, way.keepsGuide);
  });
  ResidentMenuUI_Yolkmote::sendChangeState(state, answered, true, way.extrasFirst);
}

void goHomeUnlessGuided() {
  if (!Engine::getGuideTalkPanel()) goHome();
}

}  // namespace yolkmote
