#include "ui/share/PRShareDialog.h"

#include "common/NativeExtensions.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "extensions/ShareExtension.h"
#include "net/PacketUtil.h"
#include "ui/items/AcquiredItemDialog.h"

namespace yolkmote {

namespace {

using Words = TuvServletConstants;

std::vector<Ptr<ItemParam>> itemsOf(const Value& answer) {
  std::vector<Ptr<ItemParam>> items;
  for (int32_t index = 0; index < answer.at(0).size(); ++index)
    items.push_back(answer.at(0).at(index).as<ItemParam>());
  return items;
}

Value::List recordsOf(const Value& answer) {
  return answer.at(1).isList() ? answer.at(1).asList() : Value::List();
}

}  // namespace

PRShareDialog::PRShareDialog(int32_t identifiedPresentId, Ptr<runtime::Bitmap> picture,
                             const Later<void()>& callback)
    : ModalScene({.layout = "PRShareDialog", .menu = VISIBLE_ON_LOWER_SPRITE}, callback),
      presentId_(GameSetting::getIdentifiedPresent(identifiedPresentId) ? identifiedPresentId : 0),
      picture_(std::move(picture)) {}

void PRShareDialog::layoutBuilt(const BuildResult&) {
  const std::vector<Sns> offered = offeredSns();
  for (size_t index = 0; index < offered.size(); ++index) {
    const std::string button = "button" + std::to_string(index);
    showSns(*this, button, offered[index]);
    onTap(button, [this, sns = offered[index]] { press(sns); });
  }
  pose("", "num" + std::to_string(offered.size() - 1));
  setShown("rewardGroup", paysPresent());
  setShown("plainGroup", !paysPresent());
  backOnTap("closeButton");
}

bool PRShareDialog::paysPresent() const {
  return presentId_ > 0 && player().isAcquirableIdentifiedPresent(presentId_);
}

std::optional<std::string> PRShareDialog::message() const {
  const auto present = GameSetting::getIdentifiedPresent(presentId_);
  if (!present) return std::nullopt;
  const std::string text = uiText(present->url + "." + snsTypeText(currentType_));
  return text.find(present->url) == text.npos ? text : uiText(present->url + ".default");
}

void PRShareDialog::press(Sns sns) {
  currentType_ = sns;
  if (!Engine::isMobilePlatform()) return complete();
  ShareExtension* sheet = NativeExtensions::Share();
  const auto words = message();
  if (!sheet || (!picture_ && !words)) return;
  sheet->setSharedCallback(guard(this, [this](bool isShared) {
    if (isShared) complete();
  }));
  if (picture_ && !(Engine::isAndroidPlatform() && sns == Sns::FACEBOOK)) {
    return sheet->showShareBitmapData(picture_, words,
                                      guard(this, [this] { isHandedOver_ = true; }));
  }
  isHandedOver_ = true;
  sheet->showShareMessage(words.value_or(""));
}

void PRShareDialog::focusGainedFinish() {
  if (Engine::isAndroidPlatform() && std::exchange(isHandedOver_, false)) complete();
}

void PRShareDialog::complete() {
  if (isClosing()) return;
  const auto target = static_cast<int32_t>(currentType_);
  const Later<void()> leave = guard(this, [this] { close(); });
  if (!paysPresent()) {
    return request(PacketUtil::createWithInt(Words::PACKET_TRIED_SHARE, target), nullptr,
                   always([leave] { leave(); }));
  }
  const auto credit = always([id = presentId_](const Value& answer) {
    if (itemsOf(answer).empty()) return;
    player().addItems(itemsOf(answer), recordsOf(answer));
    player().increaseNumAcquiredIdentifiedPresent(id);
  });
  request(PacketUtil::createWithInt(Words::GENERAL_IDENTIFIED_PRESENT, {presentId_, target}),
          credit, guard(this, [leave](const Value& answer) {
            if (itemsOf(answer).empty()) return leave();
            AcquiredItemDialog::show(itemsOf(answer), ConvertDialog::among(recordsOf(answer)),
                                     leave);
          }));
}

}  // namespace yolkmote
