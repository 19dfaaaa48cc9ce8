/*
 * Offers a video ad and books its reward. A tap refreshes the ad data if needed, then offer() asks
 * the player or shows the waiting dialog. A positive answer leads to claim(), whose result dialog
 * is given triggered() as its follow-up, so that the round can begin again.
 */
#include "scene/home/ui/MovieButton.h"

#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/VideoAdPart.h"
#include "net/PacketUtil.h"
#include "scene/home/HomeScene.h"
#include "ui/ads/VideoAdConfirmDialog.h"
#include "ui/ads/VideoAdWaitingDialog.h"
#include "ui/items/AcquiredItemDialog.h"
#include "ui/items/ConvertDialog.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

struct Reward {
  std::vector<Ptr<ItemParam>> items;
  Value::List acquired;
};

/// Gives the player what the answer holds; nothing, when it is malformed.
std::optional<Reward> takeReward(const Value& answer) {
  VideoAdPart& videos = UserDataWrapper::videoAdPart();
  try {
    // The answer is laid out as [items, acquired, [taken, restSecs]]. All of it is read before the
    // player gets anything, so a part that fails to convert throws while the record is still
    // unchanged.
    const Reward reward = {toRecords<ItemParam>(answer.at(0)), answer.at(1).asList()};
    const int32_t taken = answer.at(2).at(0).asInt(), restSecs = answer.at(2).at(1).asInt();
    player().addItems(reward.items, reward.acquired);
    videos.updateNumAcquiredReward(taken);
    videos.updateRestTimeSecs(restSecs);
    return reward;
  } catch (const std::exception& error) {
    Logger::warn("MovieButton.videoAdRewardCallback response:{} videoAdPart:{} trace:{}", answer,
                 videos.getRestNum(), error);
    return {};
  }
}

}  // namespace

MovieButton::MovieButton(HomeScene& home) : HomePart(home, "movieButton") {
  onFirmTap("button", [this] { triggered(); });
}

void MovieButton::update() {
  const int32_t rest = UserDataWrapper::videoAdPart().getRestNum();
  setShown("balloonGroup", rest > 0);
  setText("num", uiText("home.movieButton.num", rest));
}

void MovieButton::triggered() {
  // With current data the offer comes straight away; otherwise it waits for the request, since
  // offer() decides from that data.
  if (!UserDataWrapper::videoAdPart().needsUpdate()) return offer();
  home.request(PacketUtil::create(TuvServletConstants::GENERAL_EXTRA), {.extrasFirst = true}, {},
               guard(this, [this] {
                 Screen::updateScenes();
                 offer();
               }));
}

void MovieButton::offer() {
  const VideoAdPart& videos = UserDataWrapper::videoAdPart();
  if (!videos.isAcquirable()) return VideoAdWaitingDialog::show();
  VideoAdConfirmDialog::show(
      VideoAdConfirmDialog::TYPE_ZADEVOV, uiText("videoAdConfirm.title"),
      uiText(videos.isLast() ? "videoAdConfirm.zadevov.last.desc" : "videoAdConfirm.zadevov.desc"),
      uiText("videoAdConfirm.zadevov.caution"),
      guard(this,
            [this](int32_t answer) {
              // Any other result ends the round without a request.
              if (answer == VideoAdConfirmDialog::RESULT_POSITIVE) claim();
            }),
      videos.getRestNum());
}

void MovieButton::claim() {
  // Both callbacks share this: the first stores the parsed reward, the second reads it. It lives
  // on the heap because claim() may have returned by the time the answer comes.
  const auto reward = std::make_shared<std::optional<Reward>>();
  const Later<void()> again = guard(this, [this] {
    ResidentMenuUI_Yolkmote::updateUserInfo();
    triggered();
  });
  home.request(PacketUtil::create(TuvServletConstants::HOME_VIDEO_AD_REWARD),
               always([reward](const Value& answer) { *reward = takeReward(answer); }),
               guard(this, [reward, again] {
                 // Empty after a malformed answer: then there is no dialog and no new round.
                 if (!*reward) return;
                 Screen::updateScenes();
                 AcquiredItemDialog::show((*reward)->items,
                                          ConvertDialog::among((*reward)->acquired), again);
               }));
}

}  // namespace yolkmote
