/*
 * Puts one ranking record on screen and leads on to its lists, deliveries, shop and comics. The
 * constructor picks the record, layoutBuilt hides the scene and wires the buttons, ready fills in
 * the figures, and addedToContainer shows the result or sends the player home. A null view_ passes
 * through the first two steps untouched and ends in a message. After a delivery the next prize and
 * the standing are worked out again from view_.
 */
#include "scene/ranking/RankingScene.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/RankingInfoWrapper.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/ItemParam.h"
#include "data/compati/ProgressData.h"
#include "data/compati/UserData.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "platform/quorral/text/TextField.h"
#include "scene/home/HomeScene.h"
#include "scene/home/useful/UsefulListDialog.h"
#include "scene/info/ComicDialog.h"
#include "scene/ranking/DeliverDialogs.h"
#include "scene/ranking/RankingListDialogs.h"
#include "scene/ranking/RankingNames.h"
#include "scene/shop/ShopEntrance.h"
#include "ui/guide/GuideTalkPanel.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "vorel/display/GeneralGauge.h"

namespace yolkmote {

namespace {

constexpr int32_t NOTICE = NoticeFlagData::NOTICE_RANKING_EVENT_INFO;

// Goes through the rankings in ascending id, as the map is ordered, and takes the first record
// whose contentIndex fits the ranking's contents. With two contents, an index of 2 or -1 is
// skipped. Null means that no record fits.
Ptr<RankingInfoWrapper> firstView(const std::map<int32_t, std::vector<Ptr<RankingInfo>>>& infos) {
  for (const auto& [id, records] : infos) {
    const auto ranking = GameSetting::getRanking(id);
    if (!ranking) continue;
    const auto& contents = orEmpty(ranking->content);
    for (const auto& record : records) {
      if (record->contentIndex >= 0 && record->contentIndex < std::ssize(contents))
        return std::make_shared<RankingInfoWrapper>(record, id, contents[record->contentIndex]);
    }
  }
  return nullptr;
}

Ptr<ComicDef> comic(int32_t id) {
  const auto& comics = GameSetting::def().comicMap;
  return comics.contains(id) ? comics.at(id) : nullptr;
}

}  // namespace

RankingScene::RankingScene(const std::map<int32_t, std::vector<Ptr<RankingInfo>>>& infosByRanking)
    : RankingScene(firstView(infosByRanking)) {}

// Ranking 3 gets "RankingLayout2_1". Without a view the layout of ranking 1 stands in, since the
// base class needs one. The base is built before view_, so the parameter is still intact when its
// id is read.
RankingScene::RankingScene(Ptr<RankingInfoWrapper> view)
    : Screen(ofRanking("RankingLayout", view ? view->rankingId : 1) + "_1"),
      view_(std::move(view)) {}

// ---- opening -------------------------------------------------------------------------------

void RankingScene::layoutBuilt(const BuildResult&) {
  // Stays hidden until addedToContainer, which shows it again only when there is a view.
  setShown("", false);
  if (!view_) return;
  const std::string unit = UserDataWrapper::eventPart().getRankingPointText(false);
  // A label whose layout text begins with '%' keeps that text.
  if (!part<quorral::TextField>("lblNextReward")->text().starts_with('%'))
    setText("lblNextReward", uiText("ranking.next.pts.reward", unit));
  if (findPart("spPts.lbl")) setText("spPts.lbl", unit);
  setText("lblDeliver", uiText("ranking.btn.deliver", unit));
  wireButtons();
}

void RankingScene::wireButtons() {
  // Wires a button only where the layout has it. The buttons passed straight to onTap below are
  // expected in the layout of every ranking.
  const auto offer = [this](const char* button, std::function<void()> action) {
    if (findPart(button)) onTap(button, std::move(action));
  };
  offer("btnRanking", [this] { RankingRecordAndRewardDialog::show(view_); });
  offer("btnSingleRanking", [this] { RankingRecordDialog::show(view_); });
  offer("btnSingleReward", [this] { RankingRewardDialog::show(view_); });
  offer("btnGoShop", offerUsefulShop);
  // nextPrize_ is read at the tap, not at the wiring, so a delivery made in between counts. The
  // flag is true when no prize is left or the next one is of another kind.
  offer("btnUseful", [this] {
    HomeScene::usefulButtonSE();
    UsefulListDialog::show(!nextPrize_ || nextPrize_->kind != ItemParam::KIND_USEFUL);
  });
  onTap("btnHowToPlay", [this] { showComics(); });
  // Both ways lead to the rewards by points, which sit in a different dialog for single and for
  // team rankings.
  onTap("btnNextReward", [this] {
    if (!view_->isTeamRanking())
      return RankingRewardDialog::show(view_, RankingRewardDialog::TAB_POINT);
    RankingRecordAndRewardDialog::show(view_, RankingRecordAndRewardDialog::TAB_PTS_REWARD);
  });
  // A delivery can change the points, so prize and standing are both redone. The prize may need a
  // new picture and therefore goes through load; the standing is only text and gauge.
  onTap("btnDeliver", [this] {
    DeliverListDialog::show(view_, guard(this, [this] {
                              load([this] { showNextPrize(); });
                              showStanding();
                            }));
  });
}

void RankingScene::ready() {
  if (!view_) return;
  // firstView accepts only rankings that GameSetting knows, which is why the result is used
  // without a null test.
  const auto ranking = GameSetting::getRanking(view_->rankingId);
  const auto event = UserDataWrapper::eventPart().getEventDataByRankingId(view_->rankingId);
  // A missing event counts as finished too. Then showNextPrize is not called, nextPrize_ stays
  // null, and neither the next reward nor the delivery is offered.
  const bool finished = !event || event->endTallyRestTimeSecs <= 0 || view_->showOnly();
  if (findPart("spTeam")) showTeam();
  setShown("btnHowToPlay", ranking->storyComicId > 0 || ranking->howtoComicId > 0);
  setText("lblTerm", ranking->desc);
  setText("lblRest", finished ? uiText("ranking.finished")
                              : TimeZoneUtil::getRestTimeText(event->endTallyRestTimeSecs));
  finished ? setShown("btnNextReward", false) : showNextPrize();
  view_->checkTopRecordsIn();
  showStanding();
  setShown("btnDeliver", view_->isDeliverRanking() && !finished);
  if (findPart("btnGoShop")) setShown("btnGoShop", GameSetting::getRule().usefulShopShortcut);
}

// The order of the cases matters: a missing view comes first because the later ones use it, and a
// pending notice starts its tutorial even when the ranking can't be attended yet.
void RankingScene::addedToContainer() {
  setBackButtonCallback(guard(this, goHomeUnlessGuided));
  showResidentMenuUI(view_ && view_->isTeamRanking() ? VISIBLE_ON_ALL : VISIBLE_ON_LOWER_UI_ALL);
  if (!view_) return tell(uiText("ranking.msg.no.ranking"), "", always(goHome));
  setShown("", true);
  if (HomeScene::isStartableConditionByNotice(NOTICE)) {
    resumeNoticeTutorial(
        NOTICE, guard(this, [this](int32_t) { showComics(); }),
        guard(this, [this](int32_t) -> GuidePlace { return placeOf("btnHowToPlay"); }));
  } else if (!view_->isAttendable()) {
    tell(uiText("ranking.yet.dialog.desc"), uiText("ranking.yet.dialog.title"), always(goHome));
  } else {
    ResidentMenuUI_Yolkmote::showRankingGlobalPointRewards();
  }
}

// ---- the figures ---------------------------------------------------------------------------

void RankingScene::revealWith(const std::string& path, const std::string& image,
                              const std::string& picture) {
  // The wish is noted before loading, and also when it is empty. If A is asked for and then B, a
  // late A finds B in awaited_ and is dropped; after an empty wish, a late A can't bring the part
  // back.
  setShown(path, false);
  awaited_[path] = picture;
  if (picture.empty()) return;
  const auto shown = guard(this, [=, this](const Ptr<quorral::Texture>& texture) {
    if (awaited_[path] != picture) return;
    setTexture(image, texture);
    setShown(path, texture != nullptr);
  });
  TextureCollector::loadTextureForTask(queue, picture, shown);
}

void RankingScene::showTeam() {
  const auto& teams = orEmpty(GameSetting::getRule().yolkmoteTeamIds);
  const int32_t area = player().getArea();
  // The area is an index into the team ids, so with four teams only 0 to 3 show an icon.
  if (!view_->isTeamRanking() || area < 0 || area >= std::ssize(teams))
    return setShown("spTeam", false);
  setText("lblTeam", uiText("profile.area." + std::to_string(area)));
  revealWith("spTeam", "imgTeam", YolkmoteUtil::getYolkmoteRsrcIconName(teams[area]));
}

void RankingScene::showNextPrize() {
  const auto& steps = orEmpty(view_->rewards().pointRewards);
  // Takes the first step in list order that lies above the player's points and has an item, so the
  // steps must ascend for it to be the nearest. With steps at 100 and 200 and exactly 100 points,
  // the first counts as reached and 100 points remain to the second.
  const auto next = std::ranges::find_if(steps, [&](const auto& step) {
    return step->argi > view_->myPoint() && !orEmpty(step->screeningItems).empty();
  });
  nextPrize_ = next == steps.end() ? nullptr : (*next)->screeningItems->front();
  revealWith("btnNextReward", "imgReward",
             nextPrize_ ? YolkmoteUtil::getItemIconName(nextPrize_->kind, nextPrize_->id) : "");
  if (!nextPrize_) return;

  const std::string common = "ranking.next.pts.reward.rest",
                    own = common + "." + std::to_string(view_->rankingId);
  // Ranking 3 first tries "ranking.next.pts.reward.rest.3". A result starting with '?' is taken as
  // a missing text, and the common key is used instead.
  setText("lblRestNext", uiText(uiText(own).starts_with('?') ? common : own,
                                withCommas((*next)->argi - view_->myPoint())));
  if (findPart("lblNumReward"))
    setText("lblNumReward", uiText("ranking.next.pts.reward.num", nextPrize_->num));
}

void RankingScene::showStanding() {
  if (findPart("lblRank")) setText("lblRank", view_->getMyRankText());
  if (findPart("lblPts")) setText("lblPts", withCommas(view_->myPoint()));
  if (findPart("gauge")) showLevel();
}

// Measures the progress within the current level only. With a total of 1500, a last maximum of
// 1000 and a span of 2000, value is 500 and the gauge stands at a quarter. Without a current
// global reward the figures give way to a fixed text and the gauge is full.
void RankingScene::showLevel() {
  const bool rises = view_->currentRankingGlobalReward() != nullptr;
  const double value = std::max(0, view_->totalPoint() - view_->lastMaxPoint()),
               span = view_->restMaxPoint();
  const auto figure = [&](double points) {
    return rises ? withCommas(points) : uiText("ranking.total.point.none");
  };
  setText("point", uiText("ranking.total.point", figure(value), figure(span)));
  setText("level", std::to_string(view_->currentLevel()));
  // value is never negative, so value < span also means that span is above zero, and the division
  // is sound.
  part<vorel::GeneralGauge>("gauge")->setPercent(rises && value < span ? value / span : 1);
}

// ---- ways on -------------------------------------------------------------------------------

void RankingScene::showComics() {
  const auto ranking = GameSetting::getRanking(view_->rankingId);
  const auto guide = Engine::getSceneFromStack<GuideTalkPanel>();
  // The guide has told the story at home.
  const auto story = guide ? nullptr : comic(ranking->storyComicId);
  const auto howto = comic(ranking->howtoComicId);
  if (story || howto) {
    // The tutorial goes on only after the comics are closed, and only if the guide is still there.
    ComicDialog::show(ranking->id, story, howto, guard(this, [this] {
                        if (Engine::getGuideTalkPanel()) resumeNoticeTutorial(NOTICE);
                      }));
  } else if (guide) {
    // No comic means no closing callback to resume the tutorial, so the guide is ended here.
    guide->finish();
  }
}

}  // namespace yolkmote
