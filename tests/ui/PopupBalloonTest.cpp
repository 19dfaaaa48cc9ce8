/*
 * Puts speech balloons over two targets in the scene container and counts the children of the
 * popup container. A touch clears the balloons, after which the same words may appear again;
 * disposeCache also removes one that is still showing.
 */
#include "ui/dialogs/PopupBalloon.h"

#include "support/Pictures.h"
#include "ui/MenuTest.h"

namespace yolkmote {

class PopupBalloonTest : public MenuTest {
 protected:
  static int32_t shown() { return Engine::getPopupContainer()->numChildren(); }
  Ptr<DisplayObject> placeTarget(double x) {
    const auto target = std::make_shared<quorral::Quad>(40, 40, 0xF2684A);
    target->setX(x);
    target->setY(600);
    return Engine::getSceneContainer()->addChild(target);
  }
};

TEST_F(PopupBalloonTest, SpeaksUntilTheNextTouchAndSaysNothingTwice) {
  quorral::Display::current().stage().setColor(0xFCE7C3);
  const auto left = placeTarget(100), right = placeTarget(500);
  PopupBalloon::fromPool("おなかすいた？", left);
  run(0.5);
  // Repetition is judged by the words, not the target, so these three calls leave two balloons.
  PopupBalloon::fromPool("おなかすいた？", right);
  PopupBalloon::fromPool("いっしょに たべよう。\nきょうは めだまやき。", right);
  run(0.5);
  EXPECT_EQ(shown(), 2);
  takePicture("balloons");

  tap(300, 900);
  run(0.1);
  EXPECT_EQ(shown(), 0);
  PopupBalloon::fromPool("おなかすいた？", right);
  run(0.5);
  EXPECT_EQ(shown(), 1) << "the same words may be said again";
  PopupBalloon::disposeCache();
  EXPECT_EQ(shown(), 0);
}

}  // namespace yolkmote
