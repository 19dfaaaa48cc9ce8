/*
 * Binds a group of home's layout to the scene and gives its subclasses money booking, the scene's
 * loading queue and taps that stay on their button.
 */
#include "scene/home/ui/HomePart.h"

#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "scene/home/HomeScene.h"
#include "vorel/display/PressButton.h"

namespace yolkmote {

HomePart::HomePart(HomeScene& home, std::string_view path)
    : UIBase(home.part<quorral::Sprite>(path)), home(home) {}

int32_t HomePart::earn(double amount) {
  // With 200 of room, an amount of 500 earns 200. Money at or over the maximum leaves no room, and
  // the clamp to 0 keeps the result from going negative.
  const double room = UserData::MONEY_MAX - player().getMoney();
  const int32_t earned = runtime::toInt(std::max(std::min(amount, room), 0.0));
  if (earned > 0) player().addFreeMoney(earned);
  return earned;
}

Ptr<TaskQueue> HomePart::loads() const {
  return home.tasks();
}

void HomePart::onFirmTap(std::string_view path, std::function<void()> action) {
  part<vorel::PressButton>(path)->setStopPropagation(true);
  onTap(path, std::move(action));
}

}  // namespace yolkmote
