// What the resource manager does with whole files: master data, the font module, the cache folder.
#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "engine/Engine.h"
#include "engine/Logger.h"
#include "engine/RsrcManager.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Files.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote {

using runtime::folders;

namespace {

// Both forms of the cached name end in this, so files kept under an earlier CURRENT_VERSION are no
// longer found once it changes.
std::string version() {
  return runtime::toText(CompatibleDataIO::CURRENT_VERSION);
}

// Japanese has the bare name; "en" gives rsrc/setting/0.en.dat.
std::string packagedName(const std::string& locale) {
  return locale == "ja" ? "rsrc/setting/0.dat" : "rsrc/setting/0." + locale + ".dat";
}
// With "en" and version 7 this is setting/setting_en.dat.7, with "ja" setting/setting.dat.7.
// Reading, writing and clearing take the name from here, so they meet on the same file.
std::string cachedName(const std::string& locale) {
  return (locale == "ja" ? "setting/setting.dat." : "setting/setting_" + locale + ".dat.") +
         version();
}

constexpr const char* FONT_MODULE = "rsrc/font/YolkmoteFont.fonts";
constexpr const char* FONT_KEY = "rsrc/font/YolkmoteFont.pem";

/// The container begins with the length of its signature; the rest is what was signed.
Bytes openSigned(const Bytes& container) {
  // The key is read from the package, while the module itself is loaded from the cache.
  const auto key = folders().package.read(FONT_KEY);
  if (!key) throw runtime::DataError("no key for the font module");
  runtime::ByteReader reader(container);
  // A container of 300 bytes that begins with the number 128 has 128 bytes of signature and 300 -
  // 2 - 128 = 170 of content. The reads must keep this order, as each moves the reader on.
  const Bytes signature = reader.bytes(reader.u16());
  const Bytes content = reader.bytes(reader.remaining());
  if (!runtime::isSignedBy(std::string(key->begin(), key->end()), content, signature)) {
    throw runtime::DataError("the font module is not signed by us");
  }
  return content;
}

}  // namespace

// Takes the cached file of the present language if there is one, else the packaged one;
// `noUseCache` goes straight to the package.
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
  // For "en", game version 12 and data version 7 the server is asked for
  // setting/setting.dat.en.12.7, for "ja" for setting/setting.dat.12.7.
  const std::string name = "setting/setting.dat." + (locale == "ja" ? "" : locale + ".") +
                           runtime::toText(gameVersion) + "." + version();
  Logger::debug("downloadGameSetting {}", name);
  const auto context = enter(name, RsrcLoadContext::TYPE_BYTEARRAY);
  context->loadFrom = RsrcLoadContext::LOADFROM_HTTP_SERVLET;
  context->noCache = context->neverCancel = true;
  context->silent = silent;
  // The context owns this function, so the function holds the context weakly; a strong pointer
  // would keep both alive for good.
  context->accept = [=, this, weak = std::weak_ptr(context)](const Bytes& bytes) {
    const auto plain = std::make_shared<const Bytes>(GameSetting::uncompress(bytes));
    // The cache gets the uncompressed data. A failed write costs only a warning, since the
    // callback is served from memory.
    try {
      folders().cache.write(cachedName(locale), *plain);
    } catch (const std::exception& error) {
      Logger::warn("downloadGameSetting createCacheFile failed", error);
    }
    try {
      // The caller gets null if the language has changed meanwhile; the file stays cached for the
      // language it belongs to.
      callback(locale == Engine::getLocale() ? plain : nullptr);
    } catch (const std::exception& error) {
      Logger::error("downloadGameSetting callback failed", error);
      // An exception from the callback counts as a failed download, provided the context still
      // exists.
      if (const auto failed = weak.lock()) downloadFailed(failed);
    }
  };
  start(context);
}

// Removes only the file of the present language and data version.
void RsrcManager::clearGameSettingCache() {
  folders().cache.remove(cachedName(Engine::getLocale()));
}

// The loading display goes up before the start and comes down on either way out, under the same
// key. The caller gets the signed content, or null.
void RsrcManager::loadFontModule(Later<void(Ptr<const Bytes>)> callback) {
  const auto context = enter(FONT_MODULE, RsrcLoadContext::TYPE_FONT);
  context->loadFrom = RsrcLoadContext::LOADFROM_CACHEFILE;
  context->needRenameRsrc = true;
  const LockKey key = FONT_MODULE;
  Engine::showLoading(key);
  context->onFailure = [=] {
    Engine::hideLoading(key);
    vorel::PartialBitmapFont::useEmbed = false;
    callback(nullptr);
  };
  context->accept = [=](const Bytes& bytes) {
    Ptr<const Bytes> fonts;
    try {
      fonts = std::make_shared<const Bytes>(openSigned(bytes));
    } catch (const std::exception& error) {
      Logger::error("font module refused", error);
      // The refused file must leave the cache, or the next load would meet it again. onFailure
      // then hides the loading display and answers null.
      folders().cache.remove(FONT_MODULE);
      return context->onFailure();
    }
    Engine::hideLoading(key);
    callback(fonts);
  };
  start(context);
}

void RsrcManager::checkCacheFiles(Ptr<CacheCheck> check, Later<void(bool)> callback) {
  const auto files = std::make_shared<std::deque<std::string>>();
  for (const std::string& name : folders().cache.listAll("rsrc")) files->push_back(name);
  const auto success = std::make_shared<bool>(true);
  // The function refers to itself weakly, and each queued turn holds it strongly. It thus lives as
  // long as a turn is pending and goes after the last one.
  const auto next = std::make_shared<std::function<void()>>();
  // A file a turn, so that a large cache never holds up the frames.
  *next = [=, this, weak = std::weak_ptr(next)] {
    // A canceled check calls back too, with the result so far. Only content that fails validation
    // turns that result false.
    if (check->isCanceled || files->empty()) {
      Logger::info("cache check done. success={}", *success);
      return callback(*success);
    }
    const std::string path = files->front();
    files->pop_front();
    check->onChecked();
    const auto broken = [&](const char* why) {
      Logger::warn("{} {}, then removed", path, why);
      check->onBroken();
      folders().cache.remove(path);
    };
    // A file without validation info is removed without a report to onBroken. The size is compared
    // before the content is read, which spares reading a file that is already known to be bad.
    if (!hasValidationInfo(path)) {
      folders().cache.remove(path);
    } else if (!isValidFileSize(path, folders().cache.size(path))) {
      broken("is invalid file size");
    } else if (const auto bytes = folders().cache.read(path)) {
      try {
        validateFile(path, *bytes);
      } catch (const FileInfoValidationError&) {
        *success = false;
        broken("has invalid data");
      }
    }
    Engine::addSequentialCallback(always([again = weak.lock()] { (*again)(); }));
  };
  (*next)();
}

void RsrcManager::clearFileCache() {
  folders().cache.remove("rsrc");
  folders().cache.remove("setting");
}

}  // namespace yolkmote
