/*
 * Pages through the items of the global point rewards and takes further notices from the player as
 * it goes. `takeNotice` turns one notice into pages, `show` opens the dialog if there are some,
 * and the back button asks for another notice once the last page is reached. Pages are added at
 * the end and not removed, so the current page index stays valid.
 */
#include "scene/ranking/AcquiredRankingTotalPointRewardDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/player/UserDataWrapper.h"
#include "engine/sound/SoundEffectConstants.h"

namespace yolkmote {

namespace {

using Pages = std::vector<AcquiredRankingTotalPointRewardDialog::Page>;

/// The items of the latest notice, up to the first threshold that the master data doesn't know.
Pages takeNotice() {
  const auto notice = player().popRankingGlobalPointRewardParam();
  // A missing notice, an unknown ranking, a content index out of range and a missing reward set
  // all give no pages, which callers treat as nothing more to show.
  const auto ranking = notice ? GameSetting::getRanking(notice->rankingId) : nullptr;
  if (!ranking) return {};
  const auto& contents = orEmpty(ranking->content);
  if (notice->contentId < 0 || notice->contentId >= std::ssize(contents)) return {};
  const auto rewards = GameSetting::getRankingReward(contents[notice->contentId]->rewardId);
  if (!rewards) return {};

  Pages pages;
  const auto& steps = orEmpty(rewards->globalRewards);
  // If the points are 100, 200 and 300 and no step has 200, the pages are those of 100 alone.
  for (const int32_t threshold : notice->points) {
    const auto step = std::ranges::find(steps, threshold, &RankingRewardItemDef::argi);
    if (step == steps.end()) break;
    // A step with `sortedIndex` 0 puts 2 into the message. The items of one step share this text.
    const std::string message =
        uiText("ranking.get.level.reward", ranking->title, (*step)->sortedIndex + 2);
    for (const auto& item : orEmpty((*step)->screeningItems)) pages.push_back({item, message});
  }
  return pages;
}

}  // namespace

void AcquiredRankingTotalPointRewardDialog::show(Later<void()> callback) {
  Pages pages = takeNotice();
  // With nothing to show, the callback runs at once and no dialog opens, so `pages_` starts with
  // at least one page.
  if (pages.empty()) return callback();
  push<AcquiredRankingTotalPointRewardDialog>(std::move(pages), callback);
}

AcquiredRankingTotalPointRewardDialog::AcquiredRankingTotalPointRewardDialog(
    Pages pages, const Later<void()>& callback)
    : ModalScene({.layout = "AcquiredRankingTotalPointRewardDialog",
                  .menu = VISIBLE_ON_WITHOUT_ROOM_BUTTON,
                  .sound = SoundEffectConstants::DIALOG_PRESENT},
                 callback),
      pages_(std::move(pages)) {}

void AcquiredRankingTotalPointRewardDialog::layoutBuilt(const BuildResult&) {
  setText("title", uiText("ranking.tab.level.reward"));
  turn("light");
  backOnTap("btnClose");
  fill();
}

void AcquiredRankingTotalPointRewardDialog::fill() {
  const auto& [item, message] = pages_[currentPage()];
  setText("dialogSprite.text", YolkmoteUtil::getItemParamNameAndNum(*item));
  setText("message", message);
  setPicture("icon", YolkmoteUtil::getItemImageName(item->kind, item->id));
}

void AcquiredRankingTotalPointRewardDialog::backButtonCallback() {
  // The next notice is taken before the page count is passed on. With 2 pages, the second one open
  // and 3 more found, the count becomes 5 and the dialog can go on to index 2.
  if (currentPage() + 1 == pages_.size()) {
    const Pages more = takeNotice();
    pages_.insert(pages_.end(), more.begin(), more.end());
  }
  nextPageOrClose(pages_.size(), [this] { fill(); });
}

}  // namespace yolkmote
