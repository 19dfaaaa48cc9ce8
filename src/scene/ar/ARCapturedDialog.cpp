#include "scene/ar/ARCapturedDialog.h"

#include "common/NativeExtensions.h"
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/ControlStyles.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "extensions/ARExtension.h"
#include "net/PacketUtil.h"
#include "platform/tolvane/controls/Scroller.h"
#include "scene/ar/CameraTalk.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/OnTouch.h"
#include "ui/kit/SpriteExtractor.h"
#include "ui/share/SnsShareDialog.h"

namespace yolkmote {

using quorral::Image;
using quorral::TouchPhase;

namespace {

using Words = TuvServletConstants;

constexpr double MIN_SCALE = 0.2, MAX_SCALE = 3, SCALE_PER_POINT = 0.01;

/// It lies over the photo, which shows through.
Ptr<tolvane::ScrollBar> veiledScrollBar() {
  const auto bar = std::make_shared<tolvane::ScrollBar>();
  bar->userObject()[controlStyles::SCENE] = controlStyles::AR_SCENE;
  bar->addEventListener(tolvane::Control::CREATION_COMPLETE, [&styled = *bar] {
    for (const auto& piece : {styled.thumb(), styled.minimumTrack()}) piece->setAlpha(0.6);
  });
  return bar;
}

}  // namespace

void ARCapturedDialog::show(Ptr<runtime::Bitmap> photo, Later<void(bool)> callback) {
  Engine::pushScene(std::make_shared<ARCapturedDialog>(std::move(photo), std::move(callback)));
}

ARCapturedDialog::ARCapturedDialog(Ptr<runtime::Bitmap> photo, Later<void(bool)> callback)
    : Screen("_ARCapturedDialogLayout"),
      photo_(quorral::Texture::fromBitmap(std::move(photo))),
      callback_(std::move(callback)) {}

void ARCapturedDialog::dispose() {
  saving_.end();
  palette_.reset();
  editUI_.reset();
  stamps_.clear();
  selected_ = nullptr;
  photo_ = nullptr;
  Screen::dispose();
}

void ARCapturedDialog::addTasks() {
  fetch(
      PacketUtil::createWithInt(Words::AR_CAPTURE, DataStorage::getLocalData()->isARMode() ? 1 : 0),
      {});
  fetch(PacketUtil::create(Words::PACKET_GET_SHARE_BONUS_PARAM),
        guard(this,
              [this](const Value& answer) { shareBonusItem_ = answer.at(0).maybe<ItemParam>(); }));
  loadTemplate("_ARStamp",
               guard(this, [this](Ptr<SpriteExtractor> made) { stampTemplate_ = made; }));
}

void ARCapturedDialog::layoutBuilt(const BuildResult&) {
  showPhoto();
  palette_.emplace(*this, "stampListContainer", Capacity{ARExpansionGoodsDef::TYPE_PLACE_STAMP},
                   [this](int32_t id) { createStamp(id); });
  editUI_.emplace(
      *this, EditUI::Insets{.remove = 20, .handles = 30}, [this] { removeStamp(selected_); },
      [this](const EditUI::Pull& pull) { pullHandle(pull); });
  onTap("resetBtn", [this] {
    palette_->tellReset();
    while (!stamps_.empty()) removeStamp(stamps_.begin()->first);
  });
  onTap("saveAndShareBtn", [this] { saveAndShare(); });
  onTap("backBtn", [this] { backButtonCallback(); });
  onTap("homeBtn", [this] {
    std::exchange(callback_, {})(true);
    goHome();
  });
}

void ARCapturedDialog::showPhoto() {
  const auto image = part<Image>("capturedImage");
  image->setTexture(photo_);
  image->readjustSize(CAPTURED_IMAGE_WIDTH,
                      CAPTURED_IMAGE_WIDTH * photo_->height() / photo_->width());
  onTouch(image, TouchPhase::ENDED, [this] { setSelectedStamp(nullptr); });
  const auto scroller = part<tolvane::Scroller>("scrollRenderLayer");
  setupScroller(*scroller);
  scroller->setHasElasticEdges(false);
  scroller->setVerticalScrollBarFactory(veiledScrollBar);
}

void ARCapturedDialog::addedToContainer() {
  setVisibleState(0);
  setBackButtonCallback(guard(this, [this] { backButtonCallback(); }));
}

void ARCapturedDialog::transitionOpenFinished() {
  const Later<void()> talk = guard(this, [this] {
    resumeNoticeTutorial(NoticeFlagData::NOTICE_AR_CAMERA_INTRO,
                         guard(this, [this](int32_t index) { noticeTutorialAction(index); }));
  });
  if (!shareBonusItem_) return talk();
  SnsShareDialog::showShareBonus(shareBonusItem_, uiText("ar.shareBonus.msg"), talk);
}

void ARCapturedDialog::noticeTutorialAction(int32_t index) {
  if (index != 0) return;
  continueTutorialAfterTalk(
      *this, guard(this, [this](int32_t next) { noticeTutorialAction(next); }),
      guard(this, [this](int32_t arrow) {
        return arrow == ARROW_AT_HOME ? GuidePlace(placeOf("homeBtn")) : std::nullopt;
      }));
}

void ARCapturedDialog::backButtonCallback() {
  if (!callback_) return;
  Engine::showLoading(classKey<ARCapturedDialog>());
  after(0.5, [this, callback = std::exchange(callback_, {})] {
    Engine::hideLoading(classKey<ARCapturedDialog>());
    callback(false);
    Engine::popScene(self<ARCapturedDialog>(), TransitionEffect::TYPE_FADE);
  });
}

// ---- stamps --------------------------------------------------------------------------------

void ARCapturedDialog::createStamp(int32_t stampId) {
  const auto stamp = stampTemplate_->duplicateAll()->self<quorral::Sprite>()->child<Image>("stamp");
  stamps_[stamp] = stampId;
  palette_->notifyAdded(stampId);
  stamp->addEventListener(quorral::TouchEvent::TOUCH, [this, on = stamp.get()](Event& event) {
    if (const auto* touch = static_cast<quorral::TouchEvent&>(event).getTouch(*on))
      touchStamp(on->self<Image>(), *touch);
  });
  Engine::showLoading(classKey<ARCapturedDialog>());  // or he taps again, and gets another one
  const auto loaded = guard(this, [this, stamp](const Ptr<quorral::Texture>& texture) {
    Engine::hideLoading(classKey<ARCapturedDialog>());
    if (!stamps_.contains(stamp)) return;
    if (!texture) return removeStamp(stamp);
    stamp->setTexture(texture);
    stamp->readjustSize();
    stamp->alignPivot();
    stamp->setX(CAPTURED_IMAGE_WIDTH / 2);
    stamp->setY(part("capturedImage")->height() / 2);
    setSelectedStamp(stamp);
  });
  TextureCollector::loadTexture(YolkmoteUtil::getARStampName(stampId), loaded);
}

/// Null selects none. Also brings the frame up to date with the stamp.
void ARCapturedDialog::setSelectedStamp(Ptr<Image> stamp) {
  if (stamp && stamp != selected_) part<quorral::Sprite>("stampLayer")->addChild(stamp);
  selected_ = std::move(stamp);
  editUI_->setVisible(selected_ != nullptr);
  if (selected_) editUI_->update(*selected_, selected_->width(), selected_->height());
}

void ARCapturedDialog::removeStamp(Ptr<Image> stamp) {
  if (!stamps_.contains(stamp)) return;
  if (stamp == selected_) setSelectedStamp(nullptr);
  palette_->notifyRemoved(stamps_.at(stamp));
  stamps_.erase(stamp);
  stamp->dispose();
}

void ARCapturedDialog::touchStamp(const Ptr<Image>& stamp, const quorral::Touch& touch) {
  if (touch.phase == TouchPhase::HOVER) return;
  changeScrollEnable(touch.phase == TouchPhase::ENDED);
  if (touch.phase == TouchPhase::MOVED) {
    const quorral::Point step = touch.getMovement(stamp->parent());
    stamp->setX(stamp->x() + step.x);
    stamp->setY(stamp->y() + step.y);
  }
  setSelectedStamp(stamp);
}

void ARCapturedDialog::pullHandle(const EditUI::Pull& pull) {
  if (pull.phase == TouchPhase::HOVER) return;
  changeScrollEnable(pull.phase == TouchPhase::ENDED);
  if (pull.phase != TouchPhase::MOVED || !selected_) return;
  const double scale =
      std::clamp(selected_->scaleX() + (pull.distance - pull.previousDistance) * SCALE_PER_POINT,
                 MIN_SCALE, MAX_SCALE);
  selected_->setRotation(selected_->rotation() + pull.turn);
  selected_->setScaleX(scale);
  selected_->setScaleY(scale);
  setSelectedStamp(selected_);
}

void ARCapturedDialog::changeScrollEnable(bool on) {
  part<tolvane::Scroller>("scrollRenderLayer")->setVerticalScrollPolicy(on ? "on" : "off");
}

// ---- saving --------------------------------------------------------------------------------

void ARCapturedDialog::saveAndShare() {
  if (!Engine::isMobilePlatform()) return;
  setSelectedStamp(nullptr);
  const double scale = photo_->width() / CAPTURED_IMAGE_WIDTH;
  const auto picture =
      composePhoto(std::make_shared<Image>(photo_), *part<quorral::Sprite>("stampLayer"), scale,
                   [scale](const DisplayObject& stamp) -> std::optional<quorral::Point> {
                     if (!stamp.visible()) return std::nullopt;
                     return quorral::Point{stamp.x() * scale, stamp.y() * scale};
                   });
  saving_.begin("ar.save.failed");
  NativeExtensions::AR()->save(picture, guard(&saving_, [this, picture] {
                                 if (!saving_.end()) return;
                                 SnsShareDialog::show(picture, YolkmoteConstants::SHARE_AR_IMAGE,
                                                      true);
                               }));
}

}  // namespace yolkmote
