// How the master data is loaded.
#include "data/DataHooks.h"
#include "data/GameSetting.h"
#include "data/Links.h"
#include "engine/resources/RsrcManager.h"
#include "net/ApplicationSettings.h"
#include "platform/runtime/Device.h"
#include "util/Logger.h"

namespace yolkmote {

using runtime::always;

namespace {
std::string language;  ///< the device's, at the last setup

Ptr<GameDef> readSetting(const Bytes& bytes) {
  const auto def = GameSetting::decode(bytes);
  fillInLinks(*def, ApplicationSettings::siteUrl());
  Logger::debug("GameSetting#setup done: {}", def);
  return def;
}
}  // namespace

void GameSetting::setup(Later<void()> completed) {
  const auto languages = runtime::device::languages();
  language = languages.empty() ? "" : languages.front();
  Logger::debug("GameSetting#setup {}", language);
  RsrcManager::getInstance().loadLocalGameSetting(
      always([completed](const Ptr<const Bytes>& bytes) {
        try {
          install(readSetting(*bytes));
        } catch (const std::exception& error) {
          Logger::warn("GameSetting#setup failed: ", error);
          RsrcManager::getInstance().clearGameSettingCache();
          RsrcManager::getInstance().loadLocalGameSetting(
              always([completed](const Ptr<const Bytes>& packaged) {
                install(readSetting(*packaged));
                completed();
              }),
              true);
          return;
        }
        completed();
      }));
}

void GameSetting::setupForVersion(int32_t version, Later<void()> completed, bool silent) {
  RsrcManager::getInstance().downloadGameSetting(version, silent,
                                                 always([completed](const Ptr<const Bytes>& bytes) {
                                                   // Null for a language that is no longer spoken.
                                                   if (bytes) {
                                                     replace(readSetting(*bytes));
                                                     dataHooks().masterDataReplaced();
                                                   }
                                                   completed();
                                                 }));
}

bool GameSetting::needsSystemFont() {
  static const std::set<std::string> others = {"ja", "ko", "zh-TW", "zh-CN", "xu", "xv"};
  return others.count(language);
}

}  // namespace yolkmote
