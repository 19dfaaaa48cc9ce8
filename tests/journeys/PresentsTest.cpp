#include "common/YolkmoteUtil.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "net/PacketUtil.h"
#include "scene/info/AssistNoticeDialog.h"
#include "scene/info/ComicDialog.h"
#include "scene/info/FeatureNoticeDialog.h"
#include "scene/info/InfoListDialog.h"
#include "scene/info/LevelUpDialog.h"
#include "scene/info/MailPresentDialog.h"
#include "scene/info/PresentAllResultDialog.h"
#include "scene/info/PublicRelationsDialog.h"
#include "scene/kitchen/CookingCancelDialog.h"
#include "ui/items/AcquiredItemDialog.h"
#include "ui/items/BulkItemResultDialog.h"
#include "ui/items/ItemDetailDialog.h"
#include "ui/items/ItemGetDialog.h"
#include "ui/items/ItemsGetDialog.h"
#include "ui/items/ItemsShowDialog.h"
#include "ui/kit/GoTo.h"

using namespace yolkmote;
using Words = TuvServletConstants;

namespace {

Ptr<GetItemResult> prize(int32_t kind, int32_t id, int32_t num, bool toMail) {
  const auto result = std::make_shared<GetItemResult>();
  result->param = result->item = std::make_shared<ItemParam>(kind, id, num);
  result->toMail = toMail;
  return result;
}

using Box = Journeys;
ON_BOTH_PHONES(Box);

TEST_P(Box, NewsAreReadAndPresentsTaken) {
  constexpr int32_t TREAT = 1, FULL = 99'999;
  startAtHome({{"hold", {ItemParam::KIND_USEFUL, TREAT, FULL}}, {"quietMissions"}});
  order({{"present", {ItemParam::KIND_USEFUL, TREAT, 1}}, {"welcome"}});
  const int32_t metal = player().getMetal();
  tap("infoButton");
  arriveAt<InfoListDialog>();
  look("news");
  tap(row("list", 0), "button");
  until("the news' item", [&] { return player().getMetal() == metal + 5; });
  goBackUntil("the mail's present", [] { return opened<MailPresentDialog>() != nullptr; });
  look("mail");
  goBack();
  leave<MailPresentDialog>();

  tap("%infoList.tab.present");
  look("presents");
  tap(row("list", 8), "button");  // of which he has all that he can
  read("warning.item.upperLimit");
  EXPECT_EQ(sent(Words::GENERAL_GET_PRESENT), 0);
  goBack();

  tap("bulkButton");
  arriveAt<PresentAllResultDialog>();
  EXPECT_EQ(textOf(see(row("list", 0), "lblNum")), "500") << "both kinds of money, the last on top";
  look("all");
  goBack();
  arriveAt<ConvertDialog>();
  look("conversion");
  goBack();
  leave<ConvertDialog>();
  tap("bulkButton");
  read("infoList.bulk.none.desc");
  goBack();

  const int32_t waiting = std::stoi(textOf("btn_tab1.num"));
  order({{"present", {0, 0, 77}}});
  tap("updateButton");
  settle();
  EXPECT_EQ(textOf("btn_tab1.num"), std::to_string(waiting + 1));
  goBack();
  leave<InfoListDialog>();
}

using Presents = Journey;

TEST_F(Presents, WhatTheNewsBringWithoutRoomForItWaitsInTheBox) {
  startAtHome({{"hold", {ItemParam::KIND_FREE_METAL, 0, UserData::METAL_MAX}}, {"quietMissions"}});
  tolerate("999,999,999", "more than anybody has");
  order({{"welcome"}});
  tap("infoButton");
  tap(row("list", 0), "button");
  goBackUntil("what went to the box", [] { return says(uiText("common.tomail")); });
  look("to-the-box");
  const std::string waiting = textOf("btn_tab1.num");
  goBack();
  until("the box with it", [&] { return textOf("btn_tab1.num") != waiting; });
}

TEST_F(Presents, EachIsCreditedOnceWhateverBecomesOfItsAnswer) {
  startAtHome({{"present", {0, 0, 100}}, {"present", {0, 0, 20}}, {"quietMissions"}});
  const int32_t money = player().getMoney();
  tap("infoButton");
  const auto first = see(row("list", 0), "button");
  loseAnswers(3);
  tap(first);
  tap(first);
  tap("%dialog.button.retry");
  tap(first);
  arriveAt<MailPresentDialog>();
  EXPECT_EQ(sent(Words::GENERAL_GET_PRESENT), 1);
  EXPECT_EQ(player().getMoney(), money + 20);
  EXPECT_TRUE(player().existsUnreadInfoOrPresent());
  goBack();
  leave<MailPresentDialog>();

  closeSessions();
  tap(row("list", 0), "button");
  arriveAt<MailPresentDialog>();
  goBack();
  read("infoList.present.none");
  look("empty");
  EXPECT_EQ(player().getMoney(), money + 120);
  EXPECT_FALSE(player().existsUnreadInfoOrPresent());
}

TEST_F(Presents, OneWaitsUntilTheDayThatItsRowNamesIsOver) {
  startAtHome({{"present", {0, 0, 100}}, {"present", {0, 0, 20}}, {"quietMissions"}});
  passTimeUntilHour(23);
  quit();
  passTime(days(30));
  restartAtHome();
  tap("infoButton");
  const auto today = TimeZoneUtil::getDateInstance(TimeZoneUtil::epochMillisToOffsetSecs());
  read(uiText("infoList.present.date", today.year, today.month, today.day));
  tap(row("list", 0), "button");
  arriveAt<MailPresentDialog>();
  quit();
  passTime(days(1));
  restartAtHome();
  tap("infoButton");
  tap("btn_tab1");
  read("infoList.present.none");
}

TEST_F(Presents, ARecipeCanBeTakenThoughItsNoteHasComeMeanwhile) {
  constexpr int32_t RAMEN = 8, ITS_NOTE = 3;
  startAtTitle({{"step", 7},
                {"present", {ItemParam::KIND_RECIPE, RAMEN, 1}},
                {"give", {ItemParam::KIND_RECIPE_NOTE, ITS_NOTE, 1}},
                {"notices", 2},
                {"hiding", 0}});
  logIn();
  tap("infoButton");
  tap("btn_tab1");
  tap(row("list", 8), "button");  // below those that welcome him
  arriveAt<MailPresentDialog>();
  EXPECT_TRUE(player().isScreenableInCollection(RAMEN));
}

TEST_F(Presents, OddMailsDoNoHarm) {
  startAtHome({{"oddMails"}, {"quietMissions"}});
  announce("broken message");
  tap("infoButton");
  tap(row("Smile"), "button");
  read("{:-)");
  tap("btn0");
  tap("btn_tab1");
  tap(row("Nothing"), "button");
  read("warning.item.upperLimit");
  goBack();
  tap("bulkButton");
  read("infoList.bulk.none.desc");
}

TEST_F(Presents, AnAnswerCountsThoughItsScreenIsGone) {
  startAtHome({{"present", {0, 0, 100}}, {"quietMissions"}});
  const int32_t money = player().getMoney();
  tap("infoButton");
  const auto button = see(row("list", 0), "button");
  http.delay = 2;
  tap(button);
  Engine::popScene(opened<InfoListDialog>());
  until("the money", [&] { return player().getMoney() == money + 100; });
}

TEST_F(Presents, APrizeIsCreditedOnceHoweverItsPopupEnds) {
  startAtHome({{"quietMissions"}});
  const std::function<void()> endings[] = {[&] { goBack(); }, [&] { goHome(); },
                                           [&] {
                                             closeSessions();
                                             sendUnderOverlay(
                                                 PacketUtil::create(Words::GENERAL_PING), {});
                                             settle();
                                             goBack();
                                           }};
  for (const auto& end : endings) {
    const int32_t money = player().getMoney();
    order({{"present", {0, 0, 1234}}});
    ask("phone", PacketUtil::create(Words::GENERAL_GET_PRESENT_BULK));
    ItemsGetDialog::ofPurchase(Value::List{prize(0, 0, 1234, false), prize(8, 1, 2, true)}, {})();
    arriveAt<ItemsGetDialog>();
    EXPECT_EQ(player().getMoney(), money);
    look("purchase");
    end();
    leave<ItemsGetDialog>();
    settle();
    EXPECT_EQ(player().getMoney(), money + 1234);
  }
}

TEST_F(Presents, EveryKindOfItemHasItsOwnPictureOrNone) {
  device.language = "en";
  startAtHome({{"quietMissions"}});
  std::vector<Ptr<GetItemResult>> results;
  std::vector<Ptr<ItemParam>> items;
  for (int32_t kind = 0; kind < ItemParam::KIND_NUM; ++kind) {
    results.push_back(prize(kind, 1, 3, true));
    items.push_back(results.back()->item);
  }
  const auto picture = [&] { return see<quorral::Image>("dialogSprite.icon")->texture(); };
  const auto hasName = [](const ItemParam& item) {
    return !YolkmoteUtil::getItemImageName(item.kind, item.id).empty();
  };

  BulkItemResultDialog::show(std::make_shared<Winnings>(results), {}, "ar.shareBonus.get.msg",
                             "ar.shareBonus.title");
  for (const auto& item : items) {
    settle();
    EXPECT_EQ(!!opened<BulkItemResultDialog>()->part<quorral::Image>("icon")->texture(),
              hasName(*item))
        << item->kind;
    if (item->kind == ItemParam::KIND_YOLKMOTE) look("prize");
    goBack();
  }
  leave<BulkItemResultDialog>();

  AcquiredItemDialog::show(items, {});
  Ptr<quorral::Texture> wrapped;
  for (const auto& item : items) {
    if (!hasName(*item) && !wrapped) wrapped = picture();
    EXPECT_EQ(picture() == wrapped, !hasName(*item)) << item->kind;
    if (item->kind == ItemParam::KIND_USEFUL) look("acquired");
    goBack();
  }
  leave<AcquiredItemDialog>();

  ItemsShowDialog::show(items, {}, uiText("common.msg.getitems"), uiText("%common.detail"));
  look("list");
  for (int32_t i = 0; i < ItemParam::KIND_NUM; ++i) row("list", i);
  goBack();
  leave<ItemsShowDialog>();
  for (const auto& item : items) {
    ItemDetailDialog::show(item, uiText("%common.detail"));
    if (item->kind == ItemParam::KIND_USEFUL) look("detail");
    goBack();
    leave<ItemDetailDialog>();
  }
}

TEST_F(Presents, TheRoomStaysDimBetweenTwoPages) {
  startAtHome({{"quietMissions"}});
  const auto turnPage = [this] {
    settle();
    const Object dim = see("bg");
    const double alpha = dim->alpha();
    pressBack();
    for (int32_t i = 0; i < 40; ++i) {
      frame();
      ASSERT_TRUE(dim->visible() && dim->alpha() == alpha) << i;
    }
    goBack();
  };
  const auto item = prize(ItemParam::KIND_USEFUL, 1, 2, true);
  BulkItemResultDialog::show(std::make_shared<Winnings>(std::vector{item, item}), {},
                             "ar.shareBonus.get.msg", "ar.shareBonus.title");
  turnPage();
  leave<BulkItemResultDialog>();
  AcquiredItemDialog::show({item->item, item->item}, {});
  turnPage();
  leave<AcquiredItemDialog>();
}

TEST_F(Presents, WhatFriendsDidIsToldOnce) {
  startAtHome({{"visited", 1}, {"quietMissions"}});
  arriveAt<AssistNoticeDialog>();
  look("friends");
  tap(row("list", 0), "detailButton");
  tap("removeButton");
  tap("%dialog.button.yes");
  until("no detail button",
        [&] { return canTouch() && !shows("detailButton") && shows("tabGroup"); });
  tap("closeButton");
  leave<AssistNoticeDialog>();
  goHome();
  run(3);
  EXPECT_FALSE(opened<AssistNoticeDialog>());
}

TEST_P(Box, NoticesAndComics) {
  startAtHome({{"quietMissions"}});
  int32_t closed = 0;
  const auto count = always([&] { ++closed; });
  LevelUpDialog::show(player().getRank() - 1, count);
  settle();
  run(1);
  look("level");
  goBack();
  leave<LevelUpDialog>();
  FeatureNoticeDialog::show(10);
  look("feature");
  goBack();
  leave<FeatureNoticeDialog>();
  for (const char* picture : {"../../secret", "pr-1"}) {
    PublicRelationsDialog::show(uiText("featureNotice.desc.1"), picture, 1, count);
    look("picnic");
    goBack();
    leave<PublicRelationsDialog>();
  }

  const auto& comics = GameSetting::def().comicMap;
  ComicDialog::show(2, comics.at(1), comics.at(2), count);
  EXPECT_EQ(textOf("max"), "1");
  EXPECT_FALSE(isEnabled("btnPrev") || isEnabled("btnNext"));
  tap("%comic.story");
  EXPECT_EQ(textOf("max"), "2");
  tap("btnClose");
  leave<ComicDialog>();
  ComicDialog::show(1, comics.at(1), nullptr, count);
  look("comic");
  tap("btnNext");
  EXPECT_EQ(textOf("page"), "2");
  look("comic-end");
  goBack();
  leave<ComicDialog>();
  EXPECT_EQ(closed, 5);
}

TEST_F(Presents, TwoDialogsThatCloseTogetherGiveHomeItsBarsBack) {
  startAtHome({{"quietMissions"}});
  LevelUpDialog::show(1, {});
  const auto lower = arriveAt<LevelUpDialog>();
  ComicDialog::show(1, GameSetting::def().comicMap.at(1), nullptr, {});
  arriveAt<ComicDialog>()->backButtonCallback();
  lower->backButtonCallback();
  leave<LevelUpDialog>();
  EXPECT_TRUE(says(withCommas(player().getMoney())));
}

TEST_F(Presents, DialogsWithoutBarsHaveThoseOfTheScreenBelow) {
  startAtHome({{"quietMissions"}});
  LevelUpDialog::show(1, {});
  const auto lower = arriveAt<LevelUpDialog>();
  CookingCancelDialog::show({});
  arriveAt<CookingCancelDialog>();
  CookingCancelDialog::show({});
  run(1);
  ComicDialog::show(1, GameSetting::def().comicMap.at(1), nullptr, {});
  arriveAt<ComicDialog>()->backButtonCallback();
  leave<ComicDialog>();
  lower->backButtonCallback();
  leave<LevelUpDialog>();
  goBack();
  goBack();
  leave<CookingCancelDialog>();
  EXPECT_TRUE(says(withCommas(player().getMoney())));
}

class SlowDialog : public ModalScene {
 public:
  explicit SlowDialog(double seconds)
      : ModalScene({.layout = "LevelUpDialog"}), seconds_(seconds) {}

 protected:
  void addTasks() override {
    queue->addTask(always([this] { after(seconds_, [this] { queue->taskDone(); }); }));
  }

 private:
  const double seconds_;
};

TEST_F(Presents, WhoWaitsOnForADialogOpensNothingElse) {
  startAtHome({{"quietMissions"}});
  ModalScene::push<SlowDialog>(minutes(1.2));
  tap("%dialog.button.continue");
  run(0.5);
  EXPECT_FALSE(canTouch());
  arriveAt<SlowDialog>();
  goBack();
  leave<SlowDialog>();
}

TEST_F(Presents, ADialogThatArrivesBeneathLeavesBarsAndKeysToTheUpperOne) {
  startAtHome({{"quietMissions"}});
  ModalScene::push<SlowDialog>(2);
  CookingCancelDialog::show({});
  arriveAt<CookingCancelDialog>();
  run(3);
  EXPECT_TRUE(shows("backButton"));
  goBack();
  leave<CookingCancelDialog>();
  EXPECT_TRUE(shows("backButton"));
  goBack();
  leave<SlowDialog>();
}

TEST_F(Presents, APrizeTakesTapsWhileADialogLeavesBeneathIt) {
  startAtHome({{"quietMissions"}});
  LevelUpDialog::show(1, {});
  const auto lower = arriveAt<LevelUpDialog>();
  ItemGetDialog::show(prize(0, 0, 1, true), {}, "");
  const auto button = reach("btnClose");
  lower->backButtonCallback();
  tap(button);
  leave<ItemGetDialog>();
  tap("infoButton");
  arriveAt<InfoListDialog>();
}

TEST_F(Presents, HeMayQuitWhileTheirPicturesAreDownloaded) {
  const Order gift("present", {ItemParam::KIND_YOLKMOTE, 3, 2});
  startAtHome({gift, gift});
  tap("infoButton");
  tap("InfoListDialog.btn_tab1");
  tap("bulkButton");
  quit();  // which leaves no texture
}

}  // namespace
