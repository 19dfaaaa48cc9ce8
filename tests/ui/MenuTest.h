#pragma once

#include <gmock/gmock.h>

#include "data/GameSetting.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/player/UserDataWrapper.h"
#include "support/EngineTest.h"
#include "support/FakeSession.h"
#include "support/JsonRecord.h"
#include "support/SystemFaces.h"
#include "ui/kit/SpriteExtractor.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/StringUtil.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

/// The running engine with the menu bars, master data and a player from documents, and a game
/// server that the test plays.
class MenuTest : public EngineTest {
 protected:
  using Menu = ResidentMenuUI_Yolkmote;

  explicit MenuTest(int32_t platform = 3) : EngineTest(640, 1136, platform) {
    useSystemFaces();
    define("{}");
    server.login();
  }

  /// `json` is what the test's master data has beside the texts of the menu.
  static void define(const std::string& json) {
    const auto def = record<GameDef>(json);
    if (!def->dict) def->dict = std::make_shared<DictDef>();
    for (const auto& [key, text] : TEXTS) def->dict->uitext.emplace(key, text);
    GameSetting::install(def);
  }
  static UserData& play(const std::string& json) {
    UserDataWrapper::init(record<UserData>(json));
    return *UserDataWrapper::data();
  }

  /// As the title does, and then the first home scene.
  void buildStrip() {
    load(Menu::createAndSetup);
    Menu::getInstance()->completeAdUI();
  }
  void buildBars() {
    if (!Menu::getInstance()) buildStrip();
    load([](const Ptr<TaskQueue>& queue) { Menu::getInstance()->loadMenuUI(queue); });
    Menu::getInstance()->completeMenuUI();
    Menu::show(Menu::VISIBLE_ON_ALL);
    run(0.5);
  }

  /// A part of the menu at a path such as "money.plus", each name searched below the one before.
  template <class T = DisplayObject>
  static Ptr<T> part(const std::string& path) {
    Ptr<DisplayObject> at = Menu::getInstance();
    for (const std::string& name : StringUtil::split(path, '.')) {
      const auto container = std::dynamic_pointer_cast<DisplayObjectContainer>(at);
      at = container ? SpriteExtractor::getChildByNameRecursively(*container, name) : nullptr;
      if (!at) throw std::runtime_error("no part " + path);
    }
    return std::dynamic_pointer_cast<T>(at);
  }
  static std::string text(const std::string& path) {
    return part<vorel::ColorTextField>(path)->text();
  }
  static bool isShown(const std::string& path) {
    for (const DisplayObject* at = part(path).get(); at; at = at->parent()) {
      if (!at->visible()) return false;
    }
    return true;
  }
  void tapOn(const DisplayObject& object) {
    const auto bounds = object.getBounds(nullptr);
    tap(bounds.x + bounds.width / 2, bounds.y + bounds.height / 2);
    run(0.5);
  }

  FakeSession server;

 private:
  void load(const std::function<void(const Ptr<TaskQueue>&)>& addTasks) {
    const auto queue = std::make_shared<TaskQueue>();
    bool done = false;
    addTasks(queue);
    queue->startTask(runtime::always([&](double progress) { done = progress >= 1; }));
    for (int i = 0; i < 500 && !done; ++i) frame();
    if (!done) throw std::runtime_error("the menu does not load");
  }

  static inline const std::map<std::string, std::string> TEXTS = {
      {"add.mark", "+%1"}, {"sub.mark", "-%1"}, {"residentMenu.time", "%1:%2:%3"}};
};

}  // namespace yolkmote
