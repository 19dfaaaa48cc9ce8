/*
 * Shows rewards one page at a time in a modal dialog. show hands the lists to the scene,
 * layoutBuilt fills the first page, and the back button, which btnClose also triggers, hands fill
 * to nextPageOrClose for the pages after it. Items, messages and titles are read by the same page
 * number, so their order must match.
 */
#include "scene/ranking/RankingRewardGetDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/ItemParam.h"
#include "engine/sound/SoundEffectConstants.h"
#include "scene/ranking/RankingNames.h"

namespace yolkmote {

void RankingRewardGetDialog::show(int32_t rankingId, const std::vector<Ptr<ItemParam>>& items,
                                  Later<void()> callback, const std::vector<std::string>& messages,
                                  const std::vector<std::string>& titles) {
  // Without items there is no dialog to close, so the callback runs at once and the caller goes on
  // either way.
  if (items.empty()) return callback();
  push<RankingRewardGetDialog>(rankingId, items, callback, messages, titles);
}

RankingRewardGetDialog::RankingRewardGetDialog(int32_t rankingId, std::vector<Ptr<ItemParam>> items,
                                               const Later<void()>& callback,
                                               std::vector<std::string> messages,
                                               std::vector<std::string> titles)
    : ModalScene({.layout = ofRanking("RankingRewardGetDialog", rankingId),
                  .menu = VISIBLE_ON_WITHOUT_ROOM_BUTTON,
                  .sound = SoundEffectConstants::DIALOG_PRESENT},
                 callback),
      items_(std::move(items)),
      messages_(std::move(messages)),
      titles_(std::move(titles)) {}

void RankingRewardGetDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btnClose");
  fill();
}

void RankingRewardGetDialog::fill() {
  const ItemParam& item = *items_[currentPage()];
  // Titles may run out: with two titles and three items, the third page sets none. messages_ has
  // no such test, and at() throws for an item without a message.
  if (currentPage() < titles_.size()) setText("title", titles_[currentPage()]);
  setText("dialogSprite.text", YolkmoteUtil::getItemParamNameAndNum(item));
  setText("message", messages_.at(currentPage()));
  setPicture("icon", YolkmoteUtil::getItemImageName(item.kind, item.id));
}

void RankingRewardGetDialog::shown() {
  options.sound.clear();
  play("imgToge", "start");
}

void RankingRewardGetDialog::backButtonCallback() {
  nextPageOrClose(items_.size(), [this] { fill(); });
}

}  // namespace yolkmote
