#include "journeys/Journey.h"
#include "scene/home/HomeScene.h"
#include "scene/title/TitleScene.h"
#include "support/Pictures.h"

namespace {

class LaunchTest : public Journey {};

TEST_F(LaunchTest, FromTheLogoOverTheTitleHome) {
  launch();
  tap(read("日本語"));
  takePicture("launch-0-language");
  tap(read("Yes"));
  see("logoGroup");
  run(1);
  takePicture("launch-1-logo");
  see("spCaution");
  run(1);
  takePicture("launch-2-caution");
  arriveAt<yolkmote::TitleScene>();
  run(4);
  takePicture("launch-3-title");
  tap("imgTap");
  arriveAt<yolkmote::HomeScene>();
  run(2);
  takePicture("launch-4-home");
}

}  // namespace
