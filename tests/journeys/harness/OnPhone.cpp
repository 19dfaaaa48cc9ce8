#include "journeys/harness/OnPhone.h"

#include "engine/Engine.h"
#include "platform/phone/Screen.h"
#include "platform/phone/SimulatedPhone.h"

namespace onPhone {

phone::SimulatedDevice& device() {
  if (!phone::current()) throw std::logic_error("this machine is no phone");
  return dynamic_cast<phone::SimulatedPhone&>(*phone::current()).device();
}

bool shows(const std::string& name) {
  return device().screen().find(name) != nullptr;
}

std::string views() {
  std::string names;
  for (const auto& view : device().screen().views())
    names += (names.empty() ? "" : ",") + view->name();
  return names;
}

bool isCovered() {
  const auto views = device().screen().views();
  return !views.empty() && views.back()->manner.isModal;
}

void see(Playthrough& story, const std::string& name) {
  story.until("\"" + name + "\" on the phone's screen", [&] { return shows(name); });
}

void tap(Playthrough& story, const std::string& name) {
  see(story, name);
  const quorral::Rectangle box = device().screen().find(name)->getBounds(nullptr);
  story.tapAt(box.x + box.width / 2 - yolkmote::Engine::sceneX(),
              box.y + box.height / 2 - yolkmote::Engine::sceneY());
}

void watchFilm(Playthrough& story) {
  story.tap("btn_ok");
  tap(story, "close");
}

}  // namespace onPhone
