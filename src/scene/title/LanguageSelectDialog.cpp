#include "scene/title/LanguageSelectDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "platform/quorral/text/TextField.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/layout/VerticalLayout.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/ListItemRendererBase.h"
#include "ui/kit/ListSetup.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

constexpr int32_t CANCELLED = -1;

std::string nameOf(const std::string& language) {
  return GameSetting::getInitUIText("lang." + language);
}

class LanguageListItemRenderer : public ListItemRendererBase {
 public:
  LanguageListItemRenderer(Ptr<SpriteExtractor> extractor, std::function<void(int32_t)> callback)
      : ListItemRendererBase(std::move(extractor)), callback_(std::move(callback)) {}

 protected:
  void createItemUI() override {
    const auto button = displaySprite->child<quorral::DisplayObjectContainer>("button");
    button->addEventListener(Event::TRIGGERED, [this] { callback_(index()); });
    name_ = std::dynamic_pointer_cast<quorral::TextField>(
        SpriteExtractor::getChildByNameRecursively(*button, "name"));
  }
  void commitData() override {
    if (data().isText()) name_->setText(nameOf(data().asText()));
  }

 private:
  std::function<void(int32_t)> callback_;
  Ptr<quorral::TextField> name_;
};

}  // namespace

void LanguageSelectDialog::show(Later<void(const std::string&)> callback, bool needCancel) {
  const Later<void(int32_t)> chosen = always([callback](int32_t index) {
    callback(index == CANCELLED ? "" : YolkmoteUtil::getLanguages()[static_cast<size_t>(index)]);
  });
  Engine::pushScene(std::make_shared<LanguageSelectDialog>(chosen, needCancel),
                    Engine::TRANSITION_NONE, false);
}

LanguageSelectDialog::LanguageSelectDialog(Later<void(int32_t)> callback, bool needCancel)
    : ModalScene("LanguageSelectDialog", ResidentMenuUI_Yolkmote::VISIBLE_ON_LOWER_SPRITE,
                 std::move(callback)),
      needCancel_(needCancel) {}

void LanguageSelectDialog::addTasks() {
  Engine::setupLayoutForTask(queue, "_LanguageItem",
                             guard(this, [this](const Engine::BuildResult& result) {
                               row_ = SpriteExtractor::forGross(result.sprite(), result);
                             }));
}

void LanguageSelectDialog::layoutBuilt(const Engine::BuildResult&) {
  part("dialogSprite.btnCancel")->setVisible(needCancel_);
  onTap("dialogSprite.btnCancel", [this] { close(CANCELLED); });
}

void LanguageSelectDialog::ready() {
  const auto column = std::make_shared<tolvane::VerticalLayout>();
  column->setGap(20);
  column->setPaddingTop(20);
  column->setPaddingLeft(30);
  column->setPaddingBottom(20);

  const auto list = part<tolvane::List>("dialogSprite.list");
  list->setLayout(column);
  list->setIsSelectable(false);
  setupScroller(*list);
  list->setItemRendererFactory([this] {
    return std::make_shared<LanguageListItemRenderer>(row_,
                                                      [this](int32_t index) { confirm(index); });
  });
  Value::List languages;
  for (const std::string& language : YolkmoteUtil::getLanguages()) languages.push_back(language);
  list->setDataProvider(std::make_shared<tolvane::ListCollection>(languages));
}

void LanguageSelectDialog::confirm(int32_t index) {
  const std::string question =
      StringUtil::format(GameSetting::getInitUIText("lang.select.confirm"),
                         nameOf(YolkmoteUtil::getLanguages()[static_cast<size_t>(index)]));
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM2, question,
                      guard(this, [this, index](int32_t answer) {
                        if (answer == MessageDialog::RESULT_POSITIVE) close(index);
                      }));
}

void LanguageSelectDialog::backButtonCallback() {
  if (needCancel_) close(CANCELLED);
}

}  // namespace yolkmote
