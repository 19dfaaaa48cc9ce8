// How the master data is loaded.
#include "data/DataHooks.h"
#include "data/GameSetting.h"
#include "engine/resources/RsrcManager.h"
#include "platform/runtime/Window.h"
#include "util/Logger.h"

namespace yolkmote {

using runtime::always;

namespace {
std::string language;  ///< the device's, at the last setup
}

void GameSetting::setup(Later<void()> completed) {
  const auto languages = runtime::device::languages();
  language = languages.empty() ? "" : languages.front();
  Logger::debug("GameSetting#setup {}", language);
  RsrcManager::getInstance().loadLocalGameSetting(
      always([completed](const Ptr<const Bytes>& bytes) {
        try {
          install(decode(*bytes));
        } catch (const std::exception& error) {
          Logger::warn("GameSetting#setup failed: ", error);
          RsrcManager::getInstance().clearGameSettingCache();
          RsrcManager::getInstance().loadLocalGameSetting(
              always([completed](const Ptr<const Bytes>& packaged) {
                install(decode(*packaged));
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
                                                     install(decode(*bytes));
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
