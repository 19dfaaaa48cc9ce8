#include "ui/share/SnsShareDialog.h"

#include "common/NativeExtensions.h"
#include "common/YolkmoteUtil.h"
#include "common/ads/BannerAdvertisingManager.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/ValueLists.h"
#include "engine/Engine.h"
#include "extensions/ARExtension.h"
#include "extensions/ShareExtension.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Http.h"
#include "ui/items/BulkItemResultDialog.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

namespace {

using Words = TuvServletConstants;
using Share = SnsShareDialog::Share;

constexpr int32_t NO_QUERY = 0, MAX_VARIANTS = 19, NUM_BUTTONS = 5;
constexpr double ROW_WIDTH = 520;

/// By share type.
constexpr struct {
  int32_t query, report;
  const char *subject, *blank;  ///< in the keys of its texts; what `optionMsg` replaces
} KINDS[] = {
    {Words::PACKET_GET_SHARE_BONUS_PARAM, Words::PACKET_SHARED, "ar.image", nullptr},
    {NO_QUERY, Words::PACKET_SHARED, "ar.movie", nullptr},
    {Words::HOME_GET_HIDE_YOLKO_SHARE_BONUS, Words::HOME_HIDE_YOLKO_SHARE, "hide",
     "<YOLKMOTE_NAME>"},
    {NO_QUERY, Words::PACKET_TRIED_SHARE, "wanted", "<ID>"},
    {Words::PACKET_GET_SHARE_BONUS_PARAM, Words::PACKET_SHARED, "yolko.image", nullptr},
    {Words::GENERAL_GET_DIALOG_SHARE_BONUS, Words::GENERAL_SHARED_DIALOG, nullptr, nullptr}};

void open(Share share) {
  Engine::pushScene(std::make_shared<SnsShareDialog>(std::move(share)));
}

/// The answer is [item], or [id of a bonus, id of one that is taken], or null.
void openAfter(Ptr<Packet> query, const Share& asked) {
  sendUnderOverlay(std::move(query), always([asked](const Value& answer) {
                     Share share = asked;
                     share.bonusItem = answer.at(0).maybe<ItemParam>();
                     if (answer.at(0).isInt() && share.picture) {
                       const auto def = GameSetting::getShareBonus(answer.at(0).asInt());
                       if (def && def->item) share.bonusDef = def;
                       share.waitingBonusId = answer.at(1).toInt();
                     }
                     open(std::move(share));
                   }));
}

bool isMissing(const std::string& text) {
  return text.starts_with('?');
}

bool reportsFirst() {
  return GameSetting::getRule().snsShareBonusType == RuleDef::TYPE_SHARE_BONUS_BEFORE;
}

std::string about(const ItemParam& item, const std::string& text) {
  return StringUtil::format(text, YolkmoteUtil::getItemParamName(item),
                            YolkmoteUtil::getItemParamNum(item));
}

std::string messageOf(const ShareBonusDef& bonus) {
  if (YolkmoteUtil::isAlternativeItem(bonus.item) && !isMissing(bonus.alternativeMessage))
    return bonus.alternativeMessage;
  return isMissing(bonus.message) ? uiText("ar.shareBonus.msg") : bonus.message;
}

std::string oneOfTheTexts(const std::string& prefix) {
  int32_t count = 0;
  while (count < MAX_VARIANTS && !isMissing(uiText(prefix + std::to_string(count + 1)))) ++count;
  return uiText(prefix + std::to_string(1 + static_cast<int32_t>(runtime::random() * count)));
}

void later(double seconds, Later<void()> call) {
  quorral::Display::current().juggler().delayCall(std::move(call), seconds);
}

}  // namespace

void SnsShareDialog::show(const Ptr<runtime::Bitmap>& picture, int32_t shareType, bool withSave,
                          Later<void()> closeCallback, const std::optional<std::string>& optionMsg,
                          int32_t argi) {
  const int32_t query = KINDS[shareType].query;
  const Share share = {.type = shareType,
                       .picture = picture,
                       .withSave = withSave,
                       .closeCallback = std::move(closeCallback),
                       .optionMsg = optionMsg.value_or(""),
                       .argi = query == NO_QUERY ? 0 : argi};
  query == NO_QUERY ? open(share) : openAfter(PacketUtil::createWithInt(query, argi), share);
}

void SnsShareDialog::showShareVideo(const std::string& path, int32_t shareType, bool withSave,
                                    Later<void()> closeCallback,
                                    const std::optional<std::string>& optionMsg) {
  openAfter(PacketUtil::create(Words::PACKET_GET_SHARE_BONUS_PARAM),
            {.type = shareType,
             .moviePath = path,
             .withSave = withSave,
             .closeCallback = std::move(closeCallback),
             .optionMsg = optionMsg.value_or("")});
}

void SnsShareDialog::showShareBonus(const Ptr<ItemParam>& item, const std::string& message,
                                    Later<void()> callback) {
  open({.closeCallback = std::move(callback), .notice = about(*item, message), .bonusItem = item});
}

SnsShareDialog::SnsShareDialog(Share share)
    : ModalScene(
          {.layout = "SnsShareDialogLayout",
           .menu = std::nullopt,
           .type = share.type == SHARE_NOTICE || share.type == YolkmoteConstants::SHARE_AR_VIDEO
                       ? TYPE_MODAL
                       : TYPE_CAPTURED_COVER}),
      share_(std::move(share)) {
  BannerAdvertisingManager::visibleBanner(false);
}

void SnsShareDialog::dispose() {
  if (!isDisposed()) BannerAdvertisingManager::visibleBanner(true);
  share_.picture = nullptr;
  ModalScene::dispose();
}

// ---- showing -------------------------------------------------------------------------------

void SnsShareDialog::layoutBuilt(const BuildResult&) {
  const bool hasBonus = share_.bonusItem || share_.bonusDef, isNotice = share_.type == SHARE_NOTICE;
  pose("", std::string(hasBonus ? "bonus" : "default") + (share_.withSave ? "WithSave" : "") +
               (isNotice ? "Message" : ""));
  setText("title", uiText(hasBonus ? "ar.shareBonus.title" : "ar.share.title"));
  setText("message", isNotice ? share_.notice : invitation());
  setShown("eggImage", hasBonus);
  if (const auto& def = share_.bonusDef)
    setPicture("eggImage", YolkmoteUtil::getItemImageName(def->item->kind, def->item->id));
  isNotice ? setShown("snsButtonSprite", false) : showButtons();
  backOnTap("closeBtn");
  resize();
}

std::string SnsShareDialog::invitation() const {
  std::string text;
  if (share_.withSave) {
    text = uiText("ar.save.msg",
                  uiText(share_.type == YolkmoteConstants::SHARE_AR_VIDEO ? "ar.save.video"
                                                                          : "ar.save.image"),
                  uiText("%ar.savedImage.locate." + Engine::getPlatform())) +
           "\n\n";
  }
  if (share_.bonusItem) return text + about(*share_.bonusItem, uiText("ar.shareBonus.msg"));
  if (share_.bonusDef) return text + about(*share_.bonusDef->item, messageOf(*share_.bonusDef));
  return text + uiText("ar.share.msg");
}

void SnsShareDialog::showButtons() {
  const std::vector<Sns> offered = offeredSns();
  const auto count = static_cast<int32_t>(offered.size());
  const double width = part("btnSns1")->width(), gap = (ROW_WIDTH - count * width) / (count + 1);
  for (int32_t index = 0; index < NUM_BUTTONS; ++index) {
    const std::string button = "btnSns" + std::to_string(index + 1);
    setShown(button, index < count);
    if (index >= count) continue;
    showSns(*this, button, offered[index]);
    if (count < NUM_BUTTONS) part(button)->setX(gap + index * (gap + width));
    onTap(button, [this, sns = offered[index]] { press(sns); });
  }
}

/// The card grows with a message that is too long for it.
void SnsShareDialog::resize() {
  const auto field = part<vorel::ColorTextField>("message");
  const double height = field->height();
  field->restoreFontSize();
  field->setHeight(Engine::sceneHeight());
  const double more = std::max(field->textBounds().height + field->format()->size() - height, 0.0);
  field->setHeight(height + more);
  for (const char* ground : {"frame_mat", "message_mat"})
    part(ground)->setHeight(part(ground)->height() + more);
  part("buttons")->setY(part("buttons")->y() + more);
  part("dialogSprite")->setPivotY(part("frame_mat")->height() / 2);
}

// ---- sharing -------------------------------------------------------------------------------

void SnsShareDialog::press(Sns sns) {
  if (!Engine::isMobilePlatform() || isLeaving_) return;
  selectSns_ = sns;
  if (!reportsFirst()) return handOver();
  if (!prizes_) report(guard(this, [this] { handOver(); }));
}

std::string SnsShareDialog::message() const {
  if (share_.type == YolkmoteConstants::SHARE_DIALOG) {
    const int32_t id = share_.bonusDef ? share_.bonusDef->id : share_.waitingBonusId;
    return (id > 0 ? uiText("share.all.msg.dialog." + std::to_string(id)) : "") + "\n";
  }
  const auto& kind = KINDS[share_.type];
  const std::string subject = kind.subject;
  std::string text = oneOfTheTexts("share.main.msg." + subject + ".");
  if (kind.blank) text = runtime::replaceFirst(text, kind.blank, share_.optionMsg);
  return text + "\n" + uiText("share.sub.msg.install.url") + "\n" +
         GameSetting::getInitOtherText("url.store.share." + subject) + "\n\n" +
         hashtagOf(selectSns_);
}

void SnsShareDialog::handOver() {
  const bool isIos = Engine::isIosPlatform();
  if (!share_.picture) {
    sharedAR_ = true;
    if (isIos && selectSns_ == Sns::TWITTER) {
      runtime::device::openInBrowser(StringUtil::formatFirst(
          GameSetting::getOtherText("url.twitter"), runtime::urlEncode(message())));
    } else if (isIos && selectSns_ == Sns::INSTAGRAM) {
      runtime::device::openInBrowser(GameSetting::getOtherText("url.instagram"));
    } else {
      NativeExtensions::AR()->shareScreenRecording(share_.moviePath, message());
    }
    return;
  }
  ShareExtension* sheet = NativeExtensions::Share();
  if (!sheet) return;
  sheet->setSharedCallback(guard(this, [this](bool isShared) {
    if (isShared) complete();
  }));
  const bool isWordless = isIos && selectSns_ == Sns::INSTAGRAM;
  sheet->showShareBitmapData(share_.picture, isWordless ? std::nullopt : std::optional(message()),
                             guard(this, [this] { sharedAR_ = true; }));
}

void SnsShareDialog::focusGainedFinish() {
  if (std::exchange(sharedAR_, false)) complete();
}

void SnsShareDialog::report(Later<void()> answered) {
  const auto prizes = std::make_shared<Ptr<Winnings>>();
  request(PacketUtil::createWithInt(KINDS[share_.type].report,
                                    {static_cast<int32_t>(selectSns_), share_.argi}),
          always([prizes](const Value& answer) {
            if (answer.size() == 0) return;
            *prizes = std::make_shared<Winnings>(toRecords<GetItemResult>(answer));
          }),
          guard(this, [this, prizes, answered] {
            prizes_ = *prizes;
            answered();
          }));
}

void SnsShareDialog::complete() {
  if (isLeaving_) return;
  if (!reportsFirst()) {
    return report(guard(this, [this] {
      if (prizes_) leaveToPrizes();
    }));
  }
  if (!prizes_) return;
  isLeaving_ = true;
  Engine::lockTouchInput(classKey<SnsShareDialog>());
  later(1, guard(this, [this] {
          Engine::unlockTouchInput(classKey<SnsShareDialog>());
          leaveToPrizes();
        }));
}

// ---- leaving -------------------------------------------------------------------------------

void SnsShareDialog::showPrizes(Later<void()> then) {
  BulkItemResultDialog::show(std::exchange(prizes_, nullptr), std::move(then),
                             "ar.shareBonus.get.msg", "ar.shareBonus.title");
}

void SnsShareDialog::leaveToPrizes() {
  isLeaving_ = true;
  showPrizes(std::exchange(share_.closeCallback, {}));
  later(0.5, guard(this, [this] { closeThen({}); }));
}

void SnsShareDialog::backButtonCallback() {
  if (std::exchange(isLeaving_, true)) return;
  const Later<void()> leave = guard(this, [this] {
    BaseScene::backButtonCallback();
    closeThen(std::exchange(share_.closeCallback, {}));
  });
  prizes_ ? showPrizes(leave) : leave();
}

}  // namespace yolkmote
