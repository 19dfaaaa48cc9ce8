#include "common/NativeExtensions.h"
#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Obliging.h"
#include "journeys/harness/OnPhone.h"
#include "platform/runtime/Files.h"
#include "scene/ar/ARCapturedDialog.h"
#include "scene/ar/ARExpansionDialog.h"
#include "scene/ar/ARScene.h"
#include "scene/ar/StampDetailDialog.h"
#include "scene/home/HomeScene.h"
#include "scene/title/TitleScene.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/share/PRShareDialog.h"
#include "ui/share/SnsShareDialog.h"

using namespace yolkmote;
using phone::Trouble;
using Words = TuvServletConstants;

namespace {

constexpr uint32_t COVER_LENS = 113;

class Camera : public Journeys {
 protected:
  void openCamera(Orders orders = {{"quietMissions"}}) {
    startAtHome(orders);
    for (const auto each : {phone::Permission::CAMERA, phone::Permission::CAMERA_ROLL})
      onPhone::device().allow(each);
    tap("cameraButton");
    if (device.phone == "android") tap("btn0");
    read("ar.shareBonus.title");
    tap("closeBtn");
    see("removeBtn");
  }

  std::string placed() { return textOf("plusContainer.numText"); }

  static std::vector<std::string> filesIn(const std::string& folder) {
    return runtime::folders().storage.listAll("phone/" + folder);
  }

  /// The first visit, up to the words of the guide.
  void openWithGuide() {
    startAtHome({{"notice", {14, 1}}, {"quietMissions"}});
    goThroughToGuide();
  }

  void goThroughToGuide() {
    tap("cameraButton");
    tap("btn0");
    read(device.phone == "android" ? "%ar.permissionRequest.android"
                                   : "May the game use the camera");
    tap("btn0");
    read("ar.shareBonus.title");
    tap("closeBtn");
    arriveAt<GuideTalkPanel>();
    obliging::listen(*this);
  }

  void shareAndTakePrize(const std::string& button) {
    tap(button);
    onPhone::tap(*this, "share");
    read("ar.shareBonus.get.msg");
    leave<SnsShareDialog>();
    tap("btnClose");
    settle();
  }
};
ON_BOTH_PHONES(Camera);

/// The network brings the pictures of this language.
using CameraAbroad = Camera;
ON_DEVICES(CameraAbroad, Device{"ios", "en"});

TEST_P(Camera, APhotoWithAStampIsSavedUprightAndPaysItsBonusOnce) {
  openCamera();
  drag("yolkmoteButton", 90, 130);
  tap("yolkmoteListBtn");
  tap(row("list", 1), "iconBtn");
  waitUntilGone("plusBtn");
  run(1.5);
  tap("yolkmoteListBtn");
  EXPECT_EQ(placed(), "2/3");
  glimpse("palette");

  tap("captureBtn");
  read("ar.shareBonus.title");
  glimpse("notice");
  tap("closeBtn");
  leave<SnsShareDialog>();
  tap(row("list", 0), "iconBtn");
  const auto stamp = see("stamp");
  pressAt(478, 552);  // its lower right handle
  move(-30, -30);
  release();
  EXPECT_NEAR(stamp->scaleX(), 0.58, 0.02);
  drag("stamp", 0, -200);
  EXPECT_EQ(placed(), "1/3");
  glimpse("editor");
  tap("saveAndShareBtn");
  see("btnSns1");
  look("share");

  const auto photo = runtime::Bitmap::decodeNow(
      runtime::folders().storage.read(filesIn("camera-roll").at(0)).value());
  EXPECT_EQ(photo->bounds(), (runtime::PixelRect{0, 0, 1080, 1920}));
  const uint32_t cup = photo->pixel(170, 620);
  EXPECT_GT(cup >> 16 & 0xFF, 2 * (cup & 0xFF)) << "the red cup stands at the upper left";

  shareAndTakePrize("btnSns1");
  EXPECT_EQ(filesIn("shared").size(), 2u);
  tap("saveAndShareBtn");
  read("ar.share.title");
  tap("closeBtn");
  leave<SnsShareDialog>();
  tap("backBtn");
  leave<ARCapturedDialog>();
  tap("homeBtn");
  arriveAt<HomeScene>();
  EXPECT_EQ(sent(Words::PACKET_SHARED), 1);
}

TEST_P(CameraAbroad, AStampThatTakesLongComesOnce) {
  openCamera();
  tap("captureBtn");
  read("ar.shareBonus.title");
  tap("closeBtn");
  leave<SnsShareDialog>();
  const Object icon = see(row("list", 0), "iconBtn");
  http.delay = 2;
  for (int32_t taps = 0; taps < 3; ++taps) {
    tap(icon);
    run(0.3);
  }
  http.delay = 0;
  see("stamp");
  EXPECT_EQ(placed(), "1/3");
}

TEST_P(Camera, CreaturesOutlastLostTrackingAndAFilmIsShared) {
  openCamera();
  tap("yolkmoteListBtn");
  tap("plusBtn");
  see("exchangeBtn");
  look("expansion");
  doubleTap("exchangeBtn");
  leave<ARExpansionDialog>();
  EXPECT_EQ(placed(), "1/5");
  EXPECT_EQ(serverRecord()->placeYolkmoteExpansionCount, 1);

  holdKey(COVER_LENS, 4.5);
  EXPECT_EQ(placed(), "0/5");
  run(2);
  EXPECT_EQ(placed(), "1/5");

  onPhone::setTrouble(Trouble::NO_ANSWER);
  tap("captureBtn");
  read("ar.capture.failed");
  goBack();

  tap("changeCameraBtn");
  run(0.5);
  pressBack();
  EXPECT_EQ(placed(), "0/5");
  EXPECT_FALSE(isEnabled("arOnOffBtn"));
  const auto place = [this](int32_t index) {
    tap(row("list", index), "iconBtn");
    waitUntilGone("plusBtn");
    return reach("yolkmoteButton");
  };
  const Object first = place(0);
  tap("yolkmoteListBtn");
  const Object second = place(1);
  EXPECT_NE(first, second) << "the new one stands before the other";
  EXPECT_EQ(first->x(), second->x());
  tap("lightingBtn");
  see("slider");
  run(0.5);
  glimpse("front");

  tap("startRecordBtn");
  see("btn0");
  look("record");
  tap("btn0");
  see("stopRecordBtn");
  run(1.2);
  tap("stopRecordBtn");
  see("btnSns3");
  EXPECT_TRUE(filesIn("camera-roll").at(0).ends_with(".mp4"));
  shareAndTakePrize("btnSns3");
  EXPECT_TRUE(filesIn("shared").at(0).ends_with(".mp4"));
}

TEST_P(Camera, AFilmThatTheDiskHasNoRoomForIsGivenUp) {
  openCamera();
  tap("startRecordBtn");
  tap("btn0");
  see("stopRecordBtn");
  run(1.2);
  announce("FileError");
  fillDisk(0);
  pressBack();
  waitUntilGone("stopRecordBtn");
  freeDisk();
  EXPECT_TRUE(filesIn("camera-roll").empty());
  tap("yolkmoteListBtn");
  goBack();
  waitUntilGone("yolkmoteListContainer");
  tap("captureBtn");
  arriveAt<ARCapturedDialog>();
}

TEST_P(Camera, ARecoveryEndsTheCameraAndNothingOpensOverTheTitle) {
  openCamera();
  tap("captureBtn");  // the still comes during the fade
  Engine::recoverScene();
  const auto title = arriveAt<TitleScene>();
  run(2);
  EXPECT_TRUE(Engine::isTopScene(title.get()));
  EXPECT_FALSE(NativeExtensions::AR()->update());
}

TEST_P(Camera, TheGuideLeadsFromThePaletteToThePhoto) {
  openWithGuide();
  tap("yolkmoteListBtn");
  obliging::listen(*this);
  glimpse("guide");
  const auto arrow = [] { return opened<GuideTalkPanel>()->part("spGuideArrow")->y(); };
  const double atTile = arrow();
  tap("yolkmoteListBtn");
  waitUntilGone("plusBtn");
  run(0.5);
  EXPECT_GT(arrow(), atTile);
  glimpse("guide-palette-closed");
  tap("yolkmoteListBtn");
  run(1);
  EXPECT_EQ(arrow(), atTile);
  tap(row("list", 1), "iconBtn");
  run(1);
  obliging::listen(*this);

  tap("removeBtn");
  tap("yolkmoteButton");
  tap("removeBtn");
  tap("captureBtn");
  read("%ar.notCapture.notPlacedYolkmote");
  goBack();
  tap("yolkmoteListBtn");
  tap(row("list", 1), "iconBtn");
  waitUntilGone("plusBtn");

  tap("captureBtn");
  read("ar.shareBonus.title");
  glimpse("first-photo");
  tap("closeBtn");
  leave<SnsShareDialog>();
  obliging::listen(*this);
  settle();
  EXPECT_TRUE(player().isDoneNoticeFlag(14));
  tap("backBtn");
  leave<ARCapturedDialog>();
  for (const char* button : {"yolkmoteListBtn", "lightingBtn", "changeCameraBtn", "homeBtn"})
    tap(button);
  arriveAt<HomeScene>();
}

TEST_P(Camera, TheGuideHoldsNobodyWhoHasNoneToPlace) {
  startAtHome({{"notice", {14, 1}}, {"quietMissions"}});
  const auto record = serverRecord();
  for (const auto& [id, owned] : record->yolkmoteMap)
    order({{"hold", {ItemParam::KIND_YOLKMOTE, id, 0}}});
  goThroughToGuide();
  tap("yolkmoteListBtn");
  obliging::listen(*this);
  glimpse("nobody");
  tap("homeBtn");
  arriveAt<HomeScene>();
}

TEST_P(Camera, AQuickFingerDoesNotSkipThePhotoOfTheGuide) {
  openWithGuide();
  tap("yolkmoteListBtn");
  obliging::listen(*this);
  const Object palette = reach("yolkmoteListBtn");
  tap(row("list", 1), "iconBtn");
  for (int32_t taps = 0; taps < 3; ++taps) tap(palette);
  run(1.5);
  obliging::listen(*this);
  ASSERT_TRUE(opened<GuideTalkPanel>());
  tap("captureBtn");
  arriveAt<ARCapturedDialog>();
}

TEST_P(Camera, AnAnnouncementPaysItsPresentForAShare) {
  startAtHome({{"quietMissions"}});
  onPhone::device().allow(phone::Permission::CAMERA_ROLL);
  const int32_t metal = player().getMetal();
  PRShareDialog::show(1, std::make_shared<runtime::Bitmap>(64, 64, false, 0xFFFFAE33), {});
  see("button0");
  look("announcement");
  tap("button0");
  onPhone::see(*this, "share");
  glimpse("sheet");
  onPhone::tap(*this, "share");
  until("the present", [&] { return player().getMetal() == metal + 3; });
  run(1);
  goBack();
  leave<PRShareDialog>();
}

TEST_P(Camera, CardsAndMailsPayTheirBonusesBeforeOrAfterTheSheet) {
  startAtHome({{"quietMissions"}});
  onPhone::device().allow(phone::Permission::CAMERA_ROLL);
  const auto picture = std::make_shared<runtime::Bitmap>(64, 64, false, 0xFFFFAE33);
  int32_t closed = 0;
  const auto open = [&](int32_t type, int32_t subject) {
    SnsShareDialog::show(picture, type, false, always([&] { ++closed; }), "Mochi", subject);
    read("ar.shareBonus.title");
  };
  open(YolkmoteConstants::SHARE_HIDE_YOLKO, 0);
  shareAndTakePrize("btnSns1");
  open(YolkmoteConstants::SHARE_DIALOG, 1);
  shareAndTakePrize("btnSns2");

  GameSetting::def().rule->snsShareBonusType = RuleDef::TYPE_SHARE_BONUS_BEFORE;
  open(YolkmoteConstants::SHARE_YOLKO_IMAGE, 1);
  tap("btnSns1");
  onPhone::tap(*this, "cancel");
  if (device.phone == "ios") tap("closeBtn");  // on Android any return counts as shared
  read("ar.shareBonus.get.msg");
  tap("btnClose");
  leave<SnsShareDialog>();
  until("each has called back once", [&] { return closed == 3; });
}

/// Its stock is compared with the server's at the end, as every journey's is.
TEST_P(Camera, ABonusIsPaidThoughTheDialogHasGone) {
  startAtHome({{"quietMissions"}});
  onPhone::device().allow(phone::Permission::CAMERA_ROLL);
  SnsShareDialog::show(std::make_shared<runtime::Bitmap>(64, 64, false, 0xFFFFAE33),
                       YolkmoteConstants::SHARE_HIDE_YOLKO, false, {}, "Mochi");
  read("ar.shareBonus.title");
  http.delay = 2;
  tap("btnSns1");
  onPhone::tap(*this, "share");
  until("the share is reported", [&] { return sent(Words::HOME_HIDE_YOLKO_SHARE) > 0; });
  Engine::switchScene(std::make_shared<HomeScene>());
  run(4);
  http.delay = 0;
  settle();
}

TEST_P(Camera, AStampLeadsToTheCameraUnlessThePlayerRefuses) {
  startAtHome({{"quietMissions"}});
  StampDetailDialog::show(1);
  see("shopButton");
  look("stamp");
  onPhone::setTrouble(Trouble::REFUSE);
  tap("arButton");
  if (device.phone == "android") tap("btn0");
  read("%ar.permissionRequest.title");
  goBack();
  onPhone::setTrouble(Trouble::REFUSE, false);
  tap("arButton");
  tap("btn0");
  arriveAt<ARScene>();
}

}  // namespace
