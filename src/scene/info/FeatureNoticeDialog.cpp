/*
 * Presents one feature by its type number and, on the back button, closes. Three of the types have
 * a talk that resumes after the close; the others just close.
 */
#include "scene/info/FeatureNoticeDialog.h"

#include "data/compati/FeatureDefs.h"
#include "data/compati/UserData.h"
#include "engine/sound/SoundEffectConstants.h"

namespace yolkmote {

void FeatureNoticeDialog::show(int32_t type) {
  push<FeatureNoticeDialog>(type);
}

FeatureNoticeDialog::FeatureNoticeDialog(int32_t type)
    : ModalScene({.layout = "FeatureNoticeDialog", .sound = SoundEffectConstants::DIALOG_PRESENT}),
      type_(type) {}

void FeatureNoticeDialog::layoutBuilt(const BuildResult&) {
  // The number is the suffix of two text keys and a picture name, so a new type needs all three:
  // type 7 would take "home1@feature7".
  const std::string type = std::to_string(type_);
  setText("title", uiText("featureNotice.title." + type));
  setText("desc", uiText("featureNotice.desc." + type));
  setPicture("icon", "home1@feature" + type);
  turn("rotate");
  backOnTap("btn_back");
}

void FeatureNoticeDialog::backButtonCallback() {
  static const std::map<int32_t, int32_t> talks = {
      {FeatureDef::TYPE_AR, NoticeFlagData::NOTICE_AR_CAMERA_HOME_INDUCTION},
      {FeatureDef::TYPE_GACHA, NoticeFlagData::NOTICE_GACHA_INFO},
      {FeatureDef::TYPE_SNS_ICON, NoticeFlagData::NOTICE_SNS_ICON}};
  const auto talk = talks.find(type_);
  if (talk == talks.end()) return close();
  // The closure holds the dialog itself, because resumeNoticeTutorial is called on it after it has
  // closed.
  closeThen(always([gone = self<FeatureNoticeDialog>(), notice = talk->second] {
    gone->resumeNoticeTutorial(notice);
  }));
}

}  // namespace yolkmote
