#include "app/MainScreens.h"

#include "scene/home/HomeScene.h"

namespace yolkmote {

Ptr<BaseScene> mainScreenOf(MenuConstants::State state) {
  switch (state) {
    case MenuConstants::STATE_HOME:
      return std::make_shared<HomeScene>();
    default:
      throw std::logic_error("no main screen for state " + std::to_string(state));
  }
}

}  // namespace yolkmote
