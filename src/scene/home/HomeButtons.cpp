// The buttons that lead away from home, and what they show.
#include "common/DialogSystemMailChecker.h"
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundEffectConstants.h"
#include "scene/ar/CameraEntrance.h"
#include "scene/collection/AcquiredDialog.h"
#include "scene/home/HomeWidgets.h"
#include "scene/home/useful/UsefulAndDecorationListDialog.h"
#include "scene/info/InfoListDialog.h"
#include "scene/menu/MenuDialog.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Ways.h"
#include "util/Chance.h"

namespace yolkmote {

using Notice = NoticeFlagData;
using Sound = SoundEffectConstants;

namespace {

void triggeredShopButton() {
  SoundManager::playEffect(
      oneOf({Sound::HOME_SHOP_BUTTON1, Sound::HOME_SHOP_BUTTON2, Sound::HOME_SHOP_BUTTON3}));
  goTo(MenuConstants::STATE_SHOP, {.keepsGuide = Engine::getGuideTalkPanel() != nullptr});
}

void triggeredGachaButton() {
  SoundManager::playEffect(Sound::HOME_GACHA_BUTTON1);
  goTo(MenuConstants::STATE_GACHA);
}

void triggeredCollectionButton() {
  SoundManager::playEffect(oneOf({Sound::HOME_COLLECTION_BUTTON1, Sound::HOME_COLLECTION_BUTTON2,
                                  Sound::HOME_COLLECTION_BUTTON3}));
  goTo(MenuConstants::STATE_COLLECTION);
}

void triggeredChallengeButton() {
  SoundManager::playEffect(Sound::HOME_CHALLENGE_BUTTON);
  goToMissions();
}

void triggeredProfileButton() {
  SoundManager::playEffect(Sound::HOME_PROFILE_BUTTON1);
  goTo(MenuConstants::STATE_PROFILE);
}

void triggeredUsefulButton() {
  HomeScene::usefulButtonSE();
  YolkmoteUtil::decorationEnbale() ? UsefulAndDecorationListDialog::show()
                                   : UsefulListDialog::show();
}

void triggeredEventButton() {
  SoundManager::playEffect(oneOf({Sound::HOME_YOLKMOTE_TAP_1, Sound::HOME_YOLKMOTE_TAP_2}));
  if (const auto mail = UserDataWrapper::eventPart().getSystemMailData())
    DialogSystemMailChecker::processDialogMail(mail);
}

void showBadge(Parts& parts, const std::string& badge, int32_t number) {
  parts.setShown(badge, number > 0);
  parts.setText(badge + ".num", std::to_string(number));
}

}  // namespace

void HomeScene::usefulButtonSE() {
  SoundManager::playEffect(Sound::HOME_USEFUL_BUTTON1);
}

void HomeScene::wireButtons() {
  const std::pair<const char*, std::function<void()>> buttons[] = {
      {"shopButton", triggeredShopButton},
      {"menuButton", [] { MenuDialog::show(); }},
      {"gachaButton", triggeredGachaButton},
      {"collectionButton", triggeredCollectionButton},
      {"challengeButton", triggeredChallengeButton},
      {"friendButton", goToFriends},
      {"profileButton", triggeredProfileButton},
      {"usefulButton", triggeredUsefulButton},
      {"cameraButton", [this] { triggeredCameraButton(); }},
      {"infoButton", [this] { showInfoListDialog(); }}};
  for (const auto& [name, action] : buttons) {
    part<vorel::PressButton>(name)->setStopPropagation(true);
    onTap(name, action);
  }
  onTap("eventButton", triggeredEventButton);
}

void HomeScene::updateButtons() {
  setShown("collectionButton", hasFeature(FeatureDef::TYPE_COLLECTION));
  setShown("challengeButton", hasFeature(FeatureDef::TYPE_MISSION));
  setShown("cameraButton", hasFeature(FeatureDef::TYPE_AR));

  setShown("friendButton", hasFeature(FeatureDef::TYPE_FRIEND));
  const auto& friends = UserDataWrapper::friendPart();
  showBadge(*this, "friendButton.noticeGroup",
            friends.getNumNewFriend() + friends.getNumFollowers());

  setShown("usefulGroup",
           hasFeature(FeatureDef::TYPE_USEFUL) || hasFeature(FeatureDef::TYPE_ROOM_DECO));
  play("usefulButton", YolkmoteUtil::decorationEnbale() ? "show" : "useful");

  setShown("gachaButton", hasFeature(FeatureDef::TYPE_GACHA));
  setShown("playableGroup", enabledGachaFreePlay_);
  if (enabledGachaFreePlay_) play("playableGroup", "show");

  const bool pack = player().isNoticeMonthlyBonus();
  pose("shopButton", pack ? "pack" : "none");
  if (pack) play("shopButton", "show");

  updateInfoButton();
  updateEventButton();
}

void HomeScene::updateInfoButton() {
  setShown("infoButton.new", player().existsUnreadInfoOrPresent());
  showBadge(*this, "infoButton.friendPresent", player().getNumFriendPresents());
}

void HomeScene::updateEventButton() {
  std::string name = UserDataWrapper::eventPart().getButtonImageName();
  const bool withText = name.starts_with('&');
  if (withText) name.erase(0, 1);
  pose("eventButton", name.empty() ? "pos0" : "pos1");
  // The button is as large as its picture, and both stand on the middle of their feet.
  const auto show = guard(this, [this, withText](const Ptr<Texture>& texture) {
    if (!texture) return;
    const auto image = part<quorral::Image>("eventButton.image");
    image->setTexture(texture);
    image->readjustSize();
    image->alignPivot("center", "bottom");
    const auto button = part("eventButton"), sprite = part("eventButton.sprite");
    button->setWidth(texture->width());
    button->setHeight(texture->height());
    button->setPivotX(texture->width() / 2);
    button->setPivotY(texture->height());
    sprite->setX(button->pivotX());
    sprite->setY(button->pivotY());
    setShown("eventButton.imgText", withText);
  });
  TextureCollector::loadTextureForTask(queue, name.empty() ? "home1@drink" : name, show);
}

void HomeScene::showProfilePicture() {
  if (!player().isExtraAvatar()) return ui_->profile.setPlayer("icon", player().getCurrentAvatar());
  const int32_t network = player().getCurrentExtraAvatar();
  if (const auto picture = DataStorage::getLocalData()->getSnsImageByteArray(network))
    ui_->profile.setPlayer("icon", 0, *picture, network);
}

void HomeScene::showInfoListDialog(int32_t noticeIconId) {
  // What was taken from the box may be kitchenware, a note, or the first useful item.
  const Later<void()> talk =
      guard(this, [this] { checkNoticeTargetTutorial(Notice::NOTICE_FIRST_ITEM_INFO); });
  InfoListDialog::show(guard(this, [talk] { showAcquired(talk); }), noticeIconId);
}

// ---- the camera ----------------------------------------------------------------------------

void HomeScene::triggeredCameraButton() {
  enterCamera(*this, guard(this, [this] {
    if (isTutorial()) nextTutorial();
  }));
}

}  // namespace yolkmote
