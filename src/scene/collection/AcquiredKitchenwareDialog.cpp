#include "scene/collection/AcquiredKitchenwareDialog.h"

#include "data/GameSetting.h"
#include "data/KitchenwarePart.h"
#include "data/UserDataWrapper.h"
#include "data/compati/ProgressData.h"
#include "engine/Engine.h"

namespace yolkmote {

namespace {
/// Null when none waits.
Ptr<KitchenwareDef> takeNext() {
  for (int32_t id; (id = UserDataWrapper::kitchenwarePart().popNewlyActivatedKitchenware()) > 0;) {
    if (auto kitchenware = GameSetting::getKitchenware(id)) return kitchenware;
  }
  return nullptr;
}
}  // namespace

void AcquiredKitchenwareDialog::show(Later<void()> callback) {
  const auto first = takeNext();
  if (!first) return callback();
  push<AcquiredKitchenwareDialog>(first, callback);
}

AcquiredKitchenwareDialog::AcquiredKitchenwareDialog(Ptr<KitchenwareDef> first,
                                                     const Later<void()>& callback)
    : ModalScene({.layout = "AcquiredKitchenwareDialog", .sound = "MaxComboSuccess"}, callback),
      kitchenware_(std::move(first)) {}

void AcquiredKitchenwareDialog::layoutBuilt(const BuildResult&) {
  turn("rotate");
  backOnTap("btn_back");
  fill();
}

void AcquiredKitchenwareDialog::fill() {
  setText("title", uiText("acquiredKitchenware.title", kitchenware_->name));
  setText("desc", uiText("acquiredKitchenware.desc", kitchenware_->name));
  setPicture("icon", "kitchenware-" + std::to_string(kitchenware_->id) + "-icon");
}

void AcquiredKitchenwareDialog::shown() {
  options.sound.clear();
  if (kitchenware_->type == KitchenwareDef::TYPE_EVENT)
    processNoticeTutorial(NoticeFlagData::NOTICE_EVENT_KW_INFO);
}

void AcquiredKitchenwareDialog::backButtonCallback() {
  if (Engine::getGuideTalkPanel()) return;
  const auto next = takeNext();
  if (!next) return close();
  kitchenware_ = next;
  turnPage([this] { fill(); });
}

}  // namespace yolkmote
