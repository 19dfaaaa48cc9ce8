#pragma once

#include "engine/BaseScene.h"
#include "ui/menu/MenuConstants.h"

namespace yolkmote {

/// How a switch differs from the usual one.
struct Way {
  bool keepsGuide = false;   ///< a talk goes on above the new screen
  bool extrasFirst = false;  ///< the answer's extras are applied before the screen is made
};
using MakeScreen = std::function<Ptr<BaseScene>()>;

/// The one way to another main screen: tells the server the state, waits, and switches. Whatever
/// asks for another way meanwhile is ignored.
void goTo(MenuConstants::State state, Way way = {});
/// The same for a screen that is made with arguments.
void goTo(MenuConstants::State state, MakeScreen make, Way way = {});
inline void goHome() {
  goTo(MenuConstants::STATE_HOME);
}
/// The back action of most main screens: nothing while the guide talks.
void goHomeUnlessGuided();

/// The program's table: the screen of each state.
void setMainScreens(Ptr<BaseScene> (*make)(MenuConstants::State));

}  // namespace yolkmote
