#include "scene/title/LanguageSelectDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

void LanguageSelectDialog::show(Later<void(const std::string&)> callback, bool needCancel) {
  push<LanguageSelectDialog>(callback, needCancel);
}

LanguageSelectDialog::LanguageSelectDialog(Later<void(const std::string&)> callback,
                                           bool needCancel)
    : ModalScene({.layout = "LanguageSelectDialog", .menu = VISIBLE_ON_LOWER_SPRITE}),
      callback_(std::move(callback)),
      needCancel_(needCancel) {}

void LanguageSelectDialog::layoutBuilt(const BuildResult&) {
  setShown("btnCancel", needCancel_);
  backOnTap("btnCancel");
  languages_.setup(*this, "list", "_LanguageItem", {.gap = 20, .top = 20, .left = 30, .bottom = 20},
                   [this](Row& row, const std::string& language) {
                     row.setText("name", GameSetting::getInitUIText("lang." + language));
                     row.onTap("button", [this, language] { confirm(language); });
                   });
  const std::vector<std::string> languages = YolkmoteUtil::getLanguages();
  if (languages.size() == 2) pose("", "two");
  languages_.show(languages);
}

void LanguageSelectDialog::confirm(const std::string& language) {
  const std::string question = StringUtil::format(GameSetting::getInitUIText("lang.select.confirm"),
                                                  GameSetting::getInitUIText("lang." + language));
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM2, question,
                      guard(this, [this, language](int32_t choice) {
                        if (choice == YES) answer(language);
                      }));
}

void LanguageSelectDialog::backButtonCallback() {
  if (needCancel_) answer("");
}

void LanguageSelectDialog::answer(const std::string& language) {
  closeThen(always([callback = callback_, language] { callback(language); }));
}

}  // namespace yolkmote
