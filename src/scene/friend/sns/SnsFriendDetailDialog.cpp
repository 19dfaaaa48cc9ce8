#include "scene/friend/sns/SnsFriendDetailDialog.h"

#include "data/compati/Constants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "scene/friend/Following.h"
#include "scene/friend/FriendScene_Yolkmote.h"
#include "scene/friend/FriendWords.h"

namespace yolkmote {

SnsFriendDetailDialog::SnsFriendDetailDialog(Profile profile, int32_t snsType,
                                             const Ptr<FriendScene_Yolkmote>& friendScene,
                                             Later<void()> asked)
    : ModalScene({.layout = "SnsFriendDetailDialog"}),
      profile_(std::move(profile)),
      snsType_(snsType),
      friendScene_(friendScene),
      asked_(std::move(asked)) {}

void SnsFriendDetailDialog::layoutBuilt(const BuildResult&) {
  const bool isTwitter = snsType_ == TuvConstants::SNS_TWITTER;
  const LocalData& settings = *DataStorage::getLocalData();
  setText("level", std::to_string(profile_->playerRank));
  setText("name", profile_->playerName);
  setText("snsName", isTwitter ? settings.getTwitterName(profile_->snsId)
                               : settings.getFacebookName(profile_->snsId));
  setText("snsDesc", isTwitter ? "%sns.link.twitter.friend" : "%sns.link.facebook.friend");
  setPlayer("imgAvatar", profile_->avatar);
  if (profile_->snsProfileImage) setPlayer("imgSnsProf", *profile_);
  // Here the mark is the list's, and shows beside any picture.
  setPictureOrOwn("imgSns", isTwitter ? "friend1@btn_tw_off" : "");
  setShown("imgSns", true);
  onTap("btnApply", [this] { apply(); });
  closeOnTap("btnCancel");
}

bool SnsFriendDetailDialog::isBusy() const {
  const auto scene = friendScene_.lock();
  return ModalScene::isBusy() || (scene && scene->isBusy());
}

void SnsFriendDetailDialog::apply() {
  const Later<void(int32_t)> answered = guard(this, [this](int32_t code) {
    closeThen(code >= 0 || code == Words::FAIL_ALREADY_FOLLOW ? asked_ : Later<void()>());
  });
  const auto scene = friendScene_.lock();
  scene ? scene->processRecommended(FriendScene_Yolkmote::LIST_SEARCH, profile_, answered)
        : requestFollow(*this, profile_, false, {}, answered);
}

}  // namespace yolkmote
