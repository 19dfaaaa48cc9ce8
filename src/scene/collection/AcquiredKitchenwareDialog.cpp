/*
 * Takes newly activated kitchenware one by one and gives each a page. show pushes the dialog only
 * with the first piece in hand; the base class then calls takeKitchenware on each back press,
 * fills the page again, or closes when null comes back. While the guide is talking, the back
 * button does nothing.
 */
#include "scene/collection/AcquiredKitchenwareDialog.h"

#include "data/GameSetting.h"
#include "data/compati/ProgressData.h"
#include "data/player/KitchenwarePart.h"
#include "data/player/UserDataWrapper.h"
#include "ui/guide/GuideTalkPanel.h"

namespace yolkmote {

namespace {
/// Null when none waits.
Ptr<KitchenwareDef> takeKitchenware() {
  // An id without a definition is popped and passed over, so it doesn't end the search; only an id
  // of 0 or less does.
  for (int32_t id; (id = UserDataWrapper::kitchenwarePart().popNewlyActivatedKitchenware()) > 0;) {
    if (auto kitchenware = GameSetting::getKitchenware(id)) return kitchenware;
  }
  return nullptr;
}
}  // namespace

void AcquiredKitchenwareDialog::show(Later<void()> callback) {
  const auto first = takeKitchenware();
  if (!first) return callback();
  push<AcquiredKitchenwareDialog>(first, callback);
}

AcquiredKitchenwareDialog::AcquiredKitchenwareDialog(Ptr<KitchenwareDef> first,
                                                     const Later<void()>& callback)
    : AcquiredDialog("AcquiredKitchenwareDialog", std::move(first), takeKitchenware, callback) {}

void AcquiredKitchenwareDialog::fill() {
  setText("title", uiText("acquiredKitchenware.title", acquired->name));
  setText("desc", uiText("acquiredKitchenware.desc", acquired->name));
  setPicture("icon", "kitchenware-" + std::to_string(acquired->id) + "-icon");
}

void AcquiredKitchenwareDialog::shown() {
  if (acquired->type == KitchenwareDef::TYPE_EVENT)
    processNoticeTutorial(NoticeFlagData::NOTICE_EVENT_KW_INFO);
}

void AcquiredKitchenwareDialog::backButtonCallback() {
  // The shop's talk waits below while it has the player buy something.
  if (!GuideTalkPanel::isTalking()) AcquiredDialog::backButtonCallback();
}

}  // namespace yolkmote
