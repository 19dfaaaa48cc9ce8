#include "ui/menu/LowerPart.h"

#include "scene/home/HomeScene.h"

namespace yolkmote {

LowerPart::LowerPart(Ptr<quorral::Sprite> display)
    : UIBase(display), ability(display->child<quorral::Sprite>("ability")) {
  child<quorral::DisplayObject>("backButton")->addEventListener(quorral::Event::TRIGGERED, [this] {
    if (const auto callback = backButtonCallback) callback();
  });
  child<quorral::DisplayObject>("roomButton")->addEventListener(quorral::Event::TRIGGERED, [this] {
    if (const auto callback = roomButtonCallback) return callback();
    HomeScene::open();
  });
}

void LowerPart::showButtons(bool back, bool room) {
  child<quorral::DisplayObject>("backButton")->setVisible(back);
  child<quorral::DisplayObject>("roomButton")->setVisible(room);
}

}  // namespace yolkmote
