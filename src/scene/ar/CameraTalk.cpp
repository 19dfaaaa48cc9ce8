#include "scene/ar/CameraTalk.h"

#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"
#include "ui/guide/GuideTalkPanel.h"

namespace yolkmote {

using Words = TuvServletConstants;

void continueTutorialAfterTalk(Screen& screen, GuideAction action, GuideArrow arrow) {
  const auto panel = Engine::getGuideTalkPanel();
  if (!panel || player().isCompletedTutorial()) return;
  panel->setFinishCallback(guard(&screen, [&screen, action, arrow] {
    const int32_t step = player().getTutorialProgress() + 1;
    screen.setTouchable(false);
    screen.request(PacketUtil::createWithInt(Words::PACKET_CHECK_AND_START_TUTORIAL_GUIDE, step),
                   nullptr, guard(&screen, [&screen, action, arrow, step] {
                     GuideTalkPanel::showTutorial(
                         GuideTalkPanel::talkOfStep(step), action, arrow,
                         guard(&screen, [&screen] { screen.setTouchable(true); }));
                   }));
  }));
}

}  // namespace yolkmote
