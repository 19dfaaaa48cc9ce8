// What the resource manager does with whole files: master data, the font module, the cache folder.
#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Files.h"
#include "util/Logger.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote {

using runtime::folders;
using runtime::guard;

namespace {

std::string version() {
  return runtime::toText(CompatibleDataIO::CURRENT_VERSION);
}

std::string packagedName(const std::string& locale) {
  return locale == "ja" ? "rsrc/setting/0.dat" : "rsrc/setting/0." + locale + ".dat";
}
std::string cachedName(const std::string& locale) {
  return (locale == "ja" ? "setting/setting.dat." : "setting/setting_" + locale + ".dat.") +
         version();
}

constexpr const char* FONT_MODULE = "rsrc/font/YolkmoteFont.fonts";
constexpr const char* FONT_KEY = "rsrc/font/YolkmoteFont.pem";

/// The container begins with the length of its signature; the rest is what was signed.
Bytes openSigned(const Bytes& container) {
  const auto key = folders().package.read(FONT_KEY);
  if (!key) throw runtime::DataError("no key for the font module");
  runtime::ByteReader reader(container);
  const Bytes signature = reader.bytes(reader.u16());
  const Bytes content = reader.bytes(reader.remaining());
  if (!runtime::isSignedBy(std::string(key->begin(), key->end()), content, signature)) {
    throw runtime::DataError("the font module is not signed by us");
  }
  return content;
}

}  // namespace

bool RsrcManager::hasLocalGameSetting(const std::string& locale) {
  return folders().package.exists(packagedName(locale)) ||
         folders().cache.exists(cachedName(locale));
}

void RsrcManager::loadLocalGameSetting(Later<void(Ptr<const Bytes>)> callback, bool noUseCache) {
  const std::string locale = Engine::getLocale(), cached = cachedName(locale);
  const bool useCached = !noUseCache && folders().cache.exists(cached);
  const auto context =
      enter(useCached ? cached : packagedName(locale), RsrcLoadContext::TYPE_BYTEARRAY);
  if (useCached) context->loadFrom = RsrcLoadContext::LOADFROM_CACHEFILE;
  context->callbacks = {
      always([callback](const Value& bytes) { callback(bytes.asSharedBytes()); })};
  start(context);
}

void RsrcManager::downloadGameSetting(int32_t gameVersion, bool silent,
                                      Later<void(Ptr<const Bytes>)> callback) {
  // The language may change before the file arrives: it is kept under the one it was asked in.
  const std::string locale = Engine::getLocale();
  const std::string name = "setting/setting.dat." + (locale == "ja" ? "" : locale + ".") +
                           runtime::toText(gameVersion) + "." + version();
  Logger::debug("downloadGameSetting {}", name);
  const auto context = enter(name, RsrcLoadContext::TYPE_BYTEARRAY);
  context->loadFrom = RsrcLoadContext::LOADFROM_HTTP_SERVLET;
  context->noCache = context->neverCancel = true;
  context->silent = silent;
  context->accept = [=, this, weak = std::weak_ptr(context)](const Bytes& bytes) {
    const auto plain = std::make_shared<const Bytes>(GameSetting::checkAndUncompress(bytes));
    try {
      // As it came: the packed form has a checksum, which tells of damage on the disk.
      folders().cache.write(cachedName(locale), bytes);
    } catch (const std::exception& error) {
      Logger::warn("downloadGameSetting createCacheFile failed", error);
    }
    try {
      callback(locale == Engine::getLocale() ? plain : nullptr);
    } catch (const std::exception& error) {
      Logger::error("downloadGameSetting callback failed", error);
      if (const auto failed = weak.lock()) downloadFailed(failed);
    }
  };
  start(context);
}

void RsrcManager::clearGameSettingCache() {
  deleteCacheFile(cachedName(Engine::getLocale()));
}

void RsrcManager::loadFontModule(Later<void(Ptr<const Bytes>)> callback) {
  const auto useSystemFonts = [callback] {
    vorel::PartialBitmapFont::useEmbed = false;
    callback(nullptr);
  };
  if (!hasValidationInfo(FONT_MODULE)) return useSystemFonts();
  const auto context = enter(FONT_MODULE, RsrcLoadContext::TYPE_FONT);
  context->loadFrom = RsrcLoadContext::LOADFROM_CACHEFILE;
  context->needRenameRsrc = true;
  const LockKey key = FONT_MODULE;
  Engine::showLoading(key);
  context->onUnreachable = [=] {
    Engine::hideLoading(key);
    useSystemFonts();
  };
  context->accept = [=, this, giveUp = context->onUnreachable](const Bytes& module) {
    Ptr<const Bytes> fonts;
    try {
      fonts = std::make_shared<const Bytes>(openSigned(module));
    } catch (const std::exception& error) {
      Logger::error("font module refused", error);
      deleteCacheFile(FONT_MODULE);
      return giveUp();
    }
    Engine::hideLoading(key);
    callback(fonts);
  };
  start(context);
}

// ---- the cache folder ----------------------------------------------------------------------

struct RsrcManager::CacheWalk {
  std::vector<std::string> files;  ///< still to be checked, from the end
  Ptr<CacheCheck> check;
  Later<void(bool)> callback;
  bool success = true;
};

void RsrcManager::checkCacheFiles(Ptr<CacheCheck> check, Later<void(bool)> callback) {
  const auto walk = std::make_shared<CacheWalk>();
  walk->files = folders().cache.listAll("rsrc");
  std::reverse(walk->files.begin(), walk->files.end());
  walk->check = std::move(check);
  walk->callback = std::move(callback);
  checkNextFile(walk);
}

/// A file a turn, so that a large cache never holds up the frames.
void RsrcManager::checkNextFile(const Ptr<CacheWalk>& walk) {
  if (walk->check->isCanceled || walk->files.empty()) {
    Logger::info("[_checkPlainCacheDirectory] done. success={}", walk->success);
    return walk->callback(walk->success);
  }
  const std::string path = std::move(walk->files.back());
  walk->files.pop_back();
  walk->check->onChecked();
  if (!checkFile(path, *walk->check)) walk->success = false;
  Engine::addSequentialCallback(guard(this, [=, this] { checkNextFile(walk); }));
}

/// False for a file with the wrong content.
bool RsrcManager::checkFile(const std::string& path, const CacheCheck& check) const {
  if (!hasValidationInfo(path)) {
    Logger::debug("[_doCheckPlainFile] {} has not FileInfo, then removed", path);
    deleteCacheFile(path);
    return true;
  }
  if (!isValidFileSize(path, folders().cache.size(path))) {
    Logger::warn("[_doCheckPlainFile] {} is invalid file size, then removed", path);
    check.onBroken();
    deleteCacheFile(path);
    return true;
  }
  const auto bytes = folders().cache.read(path);
  if (!bytes) {
    Logger::debug("[_checkPlainCacheFile] {} has no data, then removed", path);
    deleteCacheFile(path);
    return true;
  }
  try {
    validateFile(path, *bytes);
    return true;
  } catch (const FileInfoValidationError&) {
    Logger::warn("[_checkPlainCacheFile] {} has invalid data, then removed", path);
    check.onBroken();
    deleteCacheFile(path);
    return false;
  }
}

void RsrcManager::clearFileCache() {
  for (const std::string& name : folders().cache.list()) folders().cache.remove(name);
}

}  // namespace yolkmote
