/*
 * Gives the tests of resources a fixture with a scripted network, definitions that point to it and
 * a way to read and answer the message on screen. A test names the files with list(), or calls
 * reset() for none, scripts http and then loads through manager(). Locale and definitions are
 * static, so the destructor puts them back for the next test.
 */
#pragma once

#include <gmock/gmock.h>

#include "data/GameSetting.h"
#include "engine/resources/RsrcManager.h"
#include "net/ApplicationSettings.h"
#include "support/EngineTest.h"
#include "support/ScriptedHttp.h"
#include "ui/dialogs/MessageDialog.h"
#include "util/ObjectUtil.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

inline Bytes bytesOf(const std::string& text) {
  return {text.begin(), text.end()};
}

/// A test of loads from a scripted network, with two servers: that of the files and that of the
/// game.
class RsrcTest : public EngineTest {
 protected:
  static constexpr const char* FILES = "http://files.test/";
  static constexpr const char* GAME = "http://game.test/ykm/static/";

  RsrcTest() : EngineTest(64, 114) {
    ApplicationSettings::setServletHostPattern("http://game.test");
    reset();
  }
  ~RsrcTest() override {
    Engine::setLocale("ja");
    GameSetting::install(std::make_shared<GameDef>());
  }

  static RsrcManager& manager() { return RsrcManager::getInstance(); }

  // Writes the file server's address into the definitions it is given and replaces the installed
  // ones whole.
  static void reset(const Ptr<GameDef>& def = std::make_shared<GameDef>()) {
    def->resourceUrl = FILES;
    GameSetting::install(def);
  }
  // Size and hash are those of content, so a test gets a mismatch by serving something else. Each
  // call drops the earlier listing, as it installs new definitions with this one file.
  static void list(const std::string& path, const Bytes& content, bool hasLocale = false) {
    auto info = std::make_shared<FileInfoDef>();
    info->path = path;
    info->size = static_cast<int32_t>(content.size());
    info->hash = ObjectUtil::hashValueExt(content);
    info->hasLocale = hasLocale;
    const auto def = std::make_shared<GameDef>();
    def->fileInfos = {{info}};
    reset(def);
  }
  static std::vector<std::string> cached() { return runtime::folders().cache.listAll(); }

  /// The key of the message on screen, without its first word; empty when there is none.
  static std::string message() {
    return MessageDialog::isShow() ? messageIn(quorral::Display::current().stage()) : "";
  }
  // The clock runs on here, so answers for a new try must be scripted before the call.
  void answerMessage(int32_t button) {
    MessageDialog::hide(button);
    run(1);
  }

  ScriptedHttp http;

 private:
  // Searches depth first and skips invisible children with all they contain. A field counts if its
  // text equals one of the three messages in the current definitions; other texts give an empty
  // result.
  static std::string messageIn(const quorral::DisplayObjectContainer& container) {
    for (const auto& child : container.children()) {
      if (!child->visible()) continue;
      if (const auto* field = dynamic_cast<vorel::ColorTextField*>(child.get())) {
        for (const char* key :
             {"connection.error.download", "error.unknown", "error.storage_failed"}) {
          if (field->text() == GameSetting::getUIText("message." + std::string(key))) return key;
        }
      }
      const auto* inner = dynamic_cast<quorral::DisplayObjectContainer*>(child.get());
      const std::string found = inner ? messageIn(*inner) : "";
      if (!found.empty()) return found;
    }
    return "";
  }
};

}  // namespace yolkmote
