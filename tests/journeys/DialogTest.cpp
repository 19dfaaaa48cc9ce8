#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "journeys/Journey.h"
#include "journeys/harness/Sight.h"
#include "platform/quorral/core/Display.h"
#include "platform/runtime/Bitmap.h"
#include "scene/title/InitialScene.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/dialogs/SmallMessageDialog.h"
#include "ui/dialogs/WebViewDialog.h"
#include "ui/kit/GoTo.h"
#include "vorel/text/ColorTextField.h"

using runtime::always;
using yolkmote::Engine;
using yolkmote::GameSetting;
using yolkmote::LocalMessageDialog;
using yolkmote::MessageDialog;
using yolkmote::SmallMessageDialog;
using yolkmote::WebViewDialog;

namespace {

/// The texts of a dialog's buttons from the first on, by the last part of their keys, and what the
/// back key answers.
struct Dialog {
  int32_t type;
  std::vector<std::string> buttons;
  int32_t back;
};

class DialogTest : public Journey {
 protected:
  runtime::Later<void(int32_t)> answer() {
    return always([this](int32_t result) { answers.push_back(result); });
  }
  void expectAnswer(int32_t expected) {
    until("an answer", [&] { return !answers.empty(); });
    EXPECT_EQ(answers, std::vector{expected});
    answers.clear();
  }
  /// Answers with the button, or behind the last one with the back key.
  void press(const Dialog& dialog, size_t button, const std::string& keys) {
    SCOPED_TRACE(testing::Message() << "type " << dialog.type << ", button " << button);
    read(GameSetting::getUIText(keys + dialog.buttons[0]));
    EXPECT_EQ(shows("btn1"), dialog.buttons.size() > 1);
    EXPECT_EQ(shows("btn2"), dialog.buttons.size() > 2);
    if (button == dialog.buttons.size()) {
      pressBack();
      return expectAnswer(dialog.back);
    }
    tap(read(GameSetting::getUIText(keys + dialog.buttons[button])));
    expectAnswer(static_cast<int32_t>(button));
  }

  std::vector<int32_t> answers;
};

TEST_F(DialogTest, MessagesAnswerOneAfterTheOther) {
  const std::vector<Dialog> dialogs = {
      {0, {"close"}, 0},
      {1, {"ok"}, 0},
      {2, {"yes", "no"}, 1},
      {3, {"redraw"}, 0},
      {4, {"continue", "leave"}, 1},
      {5, {"check", "close"}, 1},
      {6, {"ok"}, 0},
      {7, {"review", "close"}, 1},
      {8, {"tweet", "close"}, 1},
      {9, {"close"}, 0},
      {10, {"ok"}, 0},
      {11, {"retry", "totitle"}, 1},
      {12, {"maintenance", "close"}, 1},
      {13, {"continue", "totitle"}, 1},
      {15, {"enjoy", "bored"}, 1},
      {16, {"toform", "close"}, 1},
      {17, {"close"}, 0},
      {21, {"yes", "no", "cancel"}, 1},
      {22, {"tos.yes", "tos.no", "tos"}, 1},
      {23, {"yes", "cancel"}, 1},
      {24, {"yes", "totitle"}, 1},
      {25, {"close"}, 0},
      {26, {"formation", "close"}, 1},
      {27, {"check", "close", "install"}, 1},
      {-1, {"close"}, 0},
  };
  startAtTitle();
  for (const Dialog& dialog : dialogs) {
    for (size_t i = 0; i <= dialog.buttons.size(); ++i)
      MessageDialog::show(dialog.type, "message", answer());
  }
  for (const Dialog& dialog : dialogs) {
    for (size_t i = 0; i <= dialog.buttons.size(); ++i) press(dialog, i, "%dialog.button.");
  }
  EXPECT_FALSE(MessageDialog::isShow());

  // One that can't be closed stays even when the screen below changes.
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_NOT_CLOSE, "message", answer());
  tap("btn0");
  pressBack();
  yolkmote::InitialScene::switchNextScene();
  run(5);
  EXPECT_TRUE(MessageDialog::isShow());
  MessageDialog::hide();
  expectAnswer(0);
  // The back key belongs to the new title now.
  pressBack();
  read(GameSetting::getInitUIText("common.app.quit"));
}

TEST_F(DialogTest, AMessageIsAsLargeAsIfItWereTheFirst) {
  const std::string brief = "message", title = "title";
  std::string endless = brief, longTitle = title;
  for (int i = 0; i < 60; ++i) endless += "\n" + brief;
  for (int i = 0; i < 9; ++i) longTitle += " " + title;
  startAtTitle();
  const auto sizesOf = [&](const std::string& message, const std::string& title) {
    MessageDialog::show(MessageDialog::TYPE_MESSAGE, message, answer(), title);
    std::pair<double, double> sizes = {see<vorel::ColorTextField>("message")->fontSize(), 0};
    if (!title.empty()) sizes.second = see<vorel::ColorTextField>("title")->fontSize();
    tap("btn0");
    expectAnswer(0);
    return sizes;
  };
  for (const auto& heading : {std::string(), title}) {
    const auto first = sizesOf(brief, heading);
    const auto smaller = sizesOf(endless, heading.empty() ? heading : longTitle);
    EXPECT_LT(smaller, first);
    EXPECT_EQ(sizesOf(endless, heading.empty() ? heading : longTitle), smaller);
    EXPECT_EQ(sizesOf(brief, heading), first);
  }
}

TEST_F(DialogTest, AMessageIsAnsweredWhateverHappensAroundIt) {
  http.pages = {{"https://yolkmote.example/info", "<p>info</p>"}};
  startAtHome();
  const std::pair<const char*, std::function<void()>> events[] = {
      {"a lock", [] { Engine::lockTouchInput("lock"); }},
      {"a request", [] { Engine::showLoading("request"); }},
      {"an absence",
       [this] {
         loseFocus();
         regainFocus();
       }},
      {"a wide window", [this] { resize(1136, 500); }},
      {"a tall window", [this] { resize(400, 1136); }},
      {"a web page", [] { WebViewDialog::show("https://yolkmote.example/info"); }},
      {"another screen", yolkmote::goHome},
  };
  for (const auto& [name, happen] : events) {
    SCOPED_TRACE(name);
    MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM, "message", answer());
    happen();
    tap("btn0");
    expectAnswer(0);
    MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM, "message", answer());
    happen();
    run(1);
    pressBack();
    expectAnswer(1);
    WebViewDialog::hide();
    Engine::unlockTouchInputForce();
    Engine::hideLoadingForce();
  }
}

TEST_F(DialogTest, PagesFollowTheWindow) {
  http.pages = {{"https://yolkmote.example/info",
                 "<a href='https://elsewhere.example/'><div style='height:3000px'>info</div></a>"}};
  device.width = 900;
  device.height = 1400;
  startAtTitle();
  WebViewDialog::show("https://yolkmote.example/info", answer());
  for (const auto& [width, height] : {std::pair(900, 700), {640, 1400}}) {
    resize(width, height);
    look("web-" + std::to_string(width));
    const double page = sight::areaOf(*see("page")).width;
    EXPECT_EQ(page, Engine::getSceneBounds().width);
  }
  tap("page");
  expectAnswer(1);
}

TEST_F(DialogTest, LocalAndSmallMessagesAnswer) {
  const std::vector<Dialog> dialogs = {
      {0, {"%dialog.button.ok"}, 1},
      {1, {"%dialog.button.yes", "%dialog.button.no"}, 1},
      {2, {"%dialog.button.yes"}, 1},
      {3, {"%ar.btn.config", "%common.button.close"}, 1},
      {4, {"%ar.btn.screenRecord"}, 1},
      {5, {"common.continue", "%common.button.close"}, 1},
      {6, {"%dialog.button.enjoy", "%dialog.button.bored"}, 1},
      {7, {"%dialog.button.review", "%dialog.button.close"}, 1},
      {8, {"%dialog.button.toform", "%dialog.button.close"}, 1},
      {9, {"%dialog.button.close"}, 1},
      {10, {"%dialog.button.mission", "%dialog.button.close"}, 1},
      {12, {"%shop.metal.buy", "%dialog.button.close"}, 1},
      {13, {"%dialog.button.check", "%dialog.button.close", "%ar.btn.share"}, 1},
  };
  startAtTitle();
  for (const Dialog& dialog : dialogs) {
    for (size_t i = 0; i <= dialog.buttons.size(); ++i) {
      LocalMessageDialog::show(dialog.type, "message", answer());
      press(dialog, i, "");
    }
  }
  for (const int32_t button : {0, 1}) {
    SmallMessageDialog::show("title", answer());
    tap("btn" + std::to_string(button));
    expectAnswer(button);
  }
  SmallMessageDialog::show("title", answer(), "message");
  see("btn0");
  pressBack();
  expectAnswer(1);
}

TEST_F(DialogTest, WebPagesStayOrLeaveForTheBrowser) {
  const auto link = [](const std::string& to) {
    return "<a href='" + to + "'><div style='height:3000px'>" + to + "</div></a>";
  };
  http.pages = {{"https://yolkmote.example/info", link("https://yolkmote.example/app/news")},
                {"https://yolkmote.example/app/news", link("https://elsewhere.example/")}};
  startAtTitle();
  tap("btnInfo");
  tap("close");

  WebViewDialog::show("https://yolkmote.example/info", answer());
  tap("page");
  tap("back");
  EXPECT_TRUE(answers.empty()) << "it went back to the first page";
  pressBack();
  expectAnswer(0);

  WebViewDialog::show("https://yolkmote.example/app/news", answer());
  WebViewDialog::showMaintenance(answer());
  expectAnswer(0);
  tap("close");
  expectAnswer(0);

  WebViewDialog::show("https://yolkmote.example/app/news", answer());
  tap("page");
  expectAnswer(1);
  EXPECT_EQ(addressInBrowser(), "https://elsewhere.example/");
  announce("not found path");
  WebViewDialog::show("rsrc/html/missing.html", answer());
  expectAnswer(1);
}

class DialogLooksTest : public Journey {
 protected:
  void look(const std::string& name) {
    run(0.3);
    Journey::look(name);
    const auto middle = [] {
      const auto screen = quorral::Display::current().screenshot();
      return screen->pixel(screen->width() / 2, screen->height() / 2);
    };
    const uint32_t withDialog = middle();
    pressBack();
    run(0.6);
    EXPECT_NE(withDialog, middle()) << name << " covers the middle of the title";
  }
};

TEST_F(DialogLooksTest, Pictures) {
  const std::string text = "きょうのごはんは めだまやき。\nいっしょに つくろうね。";
  std::string longText = text;
  for (int i = 0; i < 4; ++i) longText += "\n" + text;
  startAtTitle();
  MessageDialog::show(MessageDialog::TYPE_MESSAGE, text);
  look("message-1");
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_THREE_CHOICES, text);
  look("message-3");
  MessageDialog::show(MessageDialog::TYPE_MESSAGE, longText);
  look("message-long");
  MessageDialog::show(MessageDialog::TYPE_MESSAGE, longText + "\n" + longText);
  look("message-endless");
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM, text, {}, "おしらせ");
  look("message-title");
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM, text, {}, "おしらせ", 0,
                      server.url() + "/ykm/static/rsrc/room/1/room-1-bg.png");
  look("message-picture");
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE, text, {}, "おしらせ");
  look("local-1");
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_CONFIRM_MISSION, text, {}, "おしらせ");
  look("local-2-mission");
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_SHARE, longText, {}, "おしらせ");
  look("local-3-long");
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE, longText + "\n" + longText);
  look("local-endless");
  LocalMessageDialog::show(LocalMessageDialog::TYPE_MESSAGE_CONFIRM, text, {}, "おしらせ", 94,
                           server.url() + "/ykm/static/rsrc/room/1/room-1-bg.png");
  look("local-picture");
  SmallMessageDialog::show("チケットで ひきますか？", {});
  look("small-title");
  SmallMessageDialog::show("チケットで ひきますか？", {}, text);
  look("small-message");
  tap("btnInfo");
  look("web");
}

}  // namespace
