/*
 * Lists the players found among the contacts of one social network at a time, below a header row
 * for linking. toggleSns() resets the list to that header and, if the network is linked, starts
 * procLink(); the manager's ids go through getSnsFriend() to the server, and playersFound() fills
 * the rows. These steps share currentSnsType_, which may change while an answer is on its way, so
 * late answers are compared with it.
 */
#include "scene/friend/SnsFriendListDialog.h"

#include "common/social/FacebookManager.h"
#include "common/social/SnsAccount.h"
#include "common/social/TwitterManager.h"
#include "data/compati/Constants.h"
#include "data/compati/ValueLists.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/controls/ToggleButton.h"
#include "platform/tolvane/core/ToggleGroup.h"
#include "platform/tolvane/layout/VerticalLayout.h"
#include "scene/friend/FriendWords.h"
#include "scene/friend/sns/SnsFriendDetailDialog.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

namespace {

constexpr int32_t TWITTER = TuvConstants::SNS_TWITTER, FACEBOOK = TuvConstants::SNS_FACEBOOK;
constexpr double LONE_RADIO_X = 215;

bool isLinked(int32_t snsType) {
  return snsType == TWITTER ? TwitterManager::isLinked() : FacebookManager::isLinked();
}

}  // namespace

// Twitter is the first choice when the rules use it, Facebook otherwise. The scene is held weakly,
// so this dialog does not keep it alive.
SnsFriendListDialog::SnsFriendListDialog(const Ptr<FriendScene_Yolkmote>& friendScene,
                                         const Later<void()>& callback)
    : ModalScene({.layout = "SnsFriendListDialog"}, callback),
      friendScene_(friendScene),
      currentSnsType_(GameSetting::getRule().useSnsTwitter ? TWITTER : FACEBOOK) {}

void SnsFriendListDialog::layoutBuilt(const BuildResult&) {
  wireRadios();
  rows_.setup(*this, "list", "_SnsFriendListItem", {},
              [this](Row& row, const Profile& profile) { bindPlayer(row, profile); });
  // A null profile marks the header row, which keeps it away from bindPlayer(), where the profile
  // is dereferenced.
  rows_.add(
      "_SnsLinkTitle", [](const Profile& profile) { return !profile; },
      [this](Row& row, const Profile&) { bindHeader(row); });
  const auto column = std::make_shared<tolvane::VerticalLayout>();
  column->setPadding(5);
  column->setGap(20);
  column->setFirstGap(-20);
  rows_.list()->setLayout(column);
  showOnlyHeader("sns.link.desc");
  // showOnlyHeader() has just shown "empty"; a linked network hides it again, as its list is still
  // to be loaded.
  setShown("empty", !isLinked(currentSnsType_));
  closeOnTap("btn_close");
}

void SnsFriendListDialog::wireRadios() {
  const RuleDef& rule = GameSetting::getRule();
  const auto group = std::make_shared<tolvane::ToggleGroup>();
  for (const int32_t snsType : {TWITTER, FACEBOOK}) {
    const char* name = snsType == TWITTER ? "radioTw" : "radioFb";
    const auto radio = part<tolvane::ToggleButton>(name);
    radio->setVisible(snsType == TWITTER ? rule.useSnsTwitter : rule.useSnsFacebook);
    if (!radio->visible()) continue;
    // Exactly one network is in use, so its radio stands alone and gets its own position.
    if (rule.useSnsTwitter != rule.useSnsFacebook) radio->setX(LONE_RADIO_X);
    radio->setToggleGroup(group);
    radio->setIsSelected(snsType == currentSnsType_);
    onTap(name, [this, snsType] {
      SoundManager::playEffect(SoundEffectConstants::BUTTON_NORMAL);
      // The exchange yields the former type, so a tap on the network already chosen plays the
      // sound but does not reload.
      if (std::exchange(currentSnsType_, snsType) != snsType) toggleSns();
    });
  }
}

// ---- the rows ----------------------------------------------------------------------------------

void SnsFriendListDialog::bindHeader(Row& row) {
  const bool isTwitter = currentSnsType_ == TWITTER;
  const uint32_t color = isTwitter ? TWITTER_COLOR : FACEBOOK_COLOR;
  row.pose("spLink", "ios");
  row.part<quorral::Image>("imgMat")->setColor(color);
  row.setTextColor("spLink.text", color);
  row.setText("title", isTwitter ? "%sns.link.twitter.follower" : "%sns.link.facebook.follower");
  // The link state is read at binding, so a link or unlink becomes visible once the rows are shown
  // again.
  row.setShown("spLink", isLinked(currentSnsType_));
  row.setShown("spNoLink", !isLinked(currentSnsType_));
  row.onTap("btnLink", [this] { procLink(false); });
  row.onTap("btnUpdate", [this] { procLink(false); });
  row.onTap("btnDissolve", [this] { procLinkDissolve(); });
}

void SnsFriendListDialog::bindPlayer(Row& row, const Profile& profile) {
  row.setPlayer("icon", *profile);
  row.setText("name", profile->playerName);
  row.onTap("btnDetail", [this, profile] {
    // The scene is looked up at the tap and may be gone by then. When the detail dialog calls
    // back, the list is loaded anew.
    SnsFriendDetailDialog::show(profile, currentSnsType_, friendScene_.lock(),
                                guard(this, [this] { toggleSns(); }));
  });
}

void SnsFriendListDialog::showOnlyHeader(const std::string& descKey) {
  rows_.show({nullptr});
  setText("desc", uiText(descKey));
  setShown("empty", true);
}

// ---- the networks ------------------------------------------------------------------------------

void SnsFriendListDialog::toggleSns() {
  showOnlyHeader("sns.link.desc");
  // Without a link the header and "empty" stay as just set, and no manager is called.
  if (!isLinked(currentSnsType_)) return;
  setShown("empty", false);
  procLink(true);
}

/// With `force` the manager asks the player nothing.
void SnsFriendListDialog::procLink(bool force) {
  // The manager's overlay must go even when this dialog has.
  const Later<void(int32_t, const Ids&)> search =
      guard(this, [this](int32_t snsType, const Ids& ids) { getSnsFriend(snsType, ids); });
  // getSnsFriend() hides the overlay itself, so only the other branch has to do it here.
  const auto found = always([search](int32_t snsType, const Ids& ids) {
    search.isAlive() ? search(snsType, ids) : Engine::hideLoading();
  });
  const auto load = currentSnsType_ == TWITTER ? TwitterManager::load : FacebookManager::load;
  load(found, force, force ? Later<void(int32_t, int32_t)>() : resultHandler());
}

void SnsFriendListDialog::procLinkDissolve() {
  const bool isTwitter = currentSnsType_ == TWITTER;
  MessageDialog::show(
      MessageDialog::TYPE_MESSAGE_CONFIRM,
      uiText(isTwitter ? "sns.link.twitter.confirm.unlink" : "sns.link.facebook.confirm.unlink"),
      guard(this, [this, isTwitter](int32_t answer) {
        if (answer != MessageDialog::RESULT_POSITIVE) return;
        (isTwitter ? TwitterManager::unlink : FacebookManager::unlink)(resultHandler());
      }));
}

Later<void(int32_t, int32_t)> SnsFriendListDialog::resultHandler() {
  return guard(this, [this](int32_t snsType, int32_t result) {
    // Other results, or results for the network that is not chosen, leave the rows alone.
    if (snsType == currentSnsType_ && (result == sns::LINKED || result == sns::UNLINKED))
      showOnlyHeader("sns.link.desc");
  });
}

void SnsFriendListDialog::getSnsFriend(int32_t snsType, const Ids& ids) {
  Engine::hideLoading();
  // Without ids the server is not asked, and the null answer leaves just the header and its text.
  if (ids.empty()) return playersFound(snsType, nullptr);
  const std::string joined = Value(Value::List(ids.begin(), ids.end())).print();
  request(PacketUtil::createWithIntAndObject(Words::GENERAL_SEARCH_SNS_PROFILE, {snsType}, joined),
          nullptr,
          guard(this, [this, snsType](const Value& answer) { playersFound(snsType, answer); }));
}

void SnsFriendListDialog::playersFound(int32_t snsType, const Value& answer) {
  // Switching radios during a request would otherwise put one network's players under the other's
  // header.
  if (snsType != currentSnsType_ || isClosing()) return;
  showOnlyHeader(isLinked(snsType) ? "sns.link.noplayer" : "sns.link.desc");
  // A null answer ends here, before the saved ids are replaced.
  if (answer.isNull()) return;
  std::vector<Profile> profiles = toRecords<UserProfileData>(answer);
  Ids ids;
  for (const Profile& profile : profiles) ids.push_back(profile->snsId);
  snsType == TWITTER ? settings().setSnsTwitterUids(ids) : settings().setSnsFacebookUids(ids);
  DataStorage::saveLocalData();
  // Judged before the header is inserted, after which the list has at least one entry.
  setShown("empty", profiles.empty());
  // The null for the header goes in only after the loop above, which dereferences each profile.
  profiles.insert(profiles.begin(), nullptr);
  rows_.show(std::move(profiles));
}

}  // namespace yolkmote
