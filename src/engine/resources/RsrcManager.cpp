// The chain from a path to its content.
#include "engine/resources/RsrcManager.h"

#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "net/ApplicationSettings.h"
#include "net/HttpConnector.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Shutdown.h"
#include "ui/dialogs/MessageDialog.h"
#include "util/Logger.h"
#include "util/ObjectUtil.h"
#include "util/Program.h"
#include "vorel/display/ParticleSettings.h"

namespace yolkmote {

using runtime::folders;
using runtime::guard;

namespace {

constexpr int32_t MAX_RETRY_COUNT = 3;
constexpr int32_t MAX_WRITE_RETRIES = 3;
constexpr double WRITE_RETRY_SECONDS = 0.2;

bool isWebAddress(const std::string& url) {
  return url.starts_with("http://") || url.starts_with("https://");
}

bool isPng(const Bytes& bytes) {
  constexpr uint8_t signature[] = {137, 80, 78, 71, 13, 10, 26, 10};
  return bytes.size() >= 8 && std::equal(std::begin(signature), std::end(signature), bytes.begin());
}

std::unique_ptr<RsrcManager>& instance() {
  static std::unique_ptr<RsrcManager> manager;
  return manager;
}

}  // namespace

RsrcManager& RsrcManager::getInstance() {
  if (!instance()) {
    instance() = std::make_unique<RsrcManager>();
    runtime::atShutdown(shutdown);
  }
  return *instance();
}

void RsrcManager::shutdown() {
  if (!instance()) return;
  for (const auto& download : instance()->downloads_) {
    const Context context = download.lock();
    if (context && context->loader) context->loader->cancel();
  }
  instance() = nullptr;
}

// ---- entries -------------------------------------------------------------------------------

bool RsrcManager::share(const std::string& path, RsrcLoadContext::Type type,
                        const Later<void(const Value&)>& callback) {
  const auto entry = contexts_.find(path);
  if (entry == contexts_.end() || entry->second->type != type) return false;
  const Context context = entry->second;
  // Its dialog may be taken away unanswered, and it would never end.
  if (context->waitsForPlayer) return false;
  if (context->completed) {
    callback(context->content);
  } else {
    context->callbacks.push_back(callback);
  }
  return true;
}

RsrcManager::Context RsrcManager::enter(const std::string& path, RsrcLoadContext::Type type) {
  return contexts_[path] = std::make_shared<RsrcLoadContext>(path, type);
}

Later<void(const Value&)> RsrcManager::counted(const Context& context,
                                               Later<void(const Value&)> callback) {
  outstanding_.insert(context.get());
  return guard(
      this, [this, context = context.get(), callback = std::move(callback)](const Value& content) {
        outstanding_.erase(context);
        callback(content);
      });
}

void RsrcManager::loadBitmapData(const std::string& path,
                                 Later<void(Ptr<runtime::Bitmap>)> callback) {
  const auto context = std::make_shared<RsrcLoadContext>(path, RsrcLoadContext::TYPE_BITMAP);
  context->callbacks = {counted(context, always([callback](const Value& bitmap) {
                                  callback(bitmap.maybe<runtime::Bitmap>());
                                }))};
  start(context);
}

void RsrcManager::loadByteArray(const std::string& path, Later<void(Ptr<const Bytes>)> callback) {
  const Later<void(const Value&)> answer =
      always([callback](const Value& bytes) { callback(bytes.asSharedBytes()); });
  if (share(path, RsrcLoadContext::TYPE_BYTEARRAY, answer)) return;
  const auto context = enter(path, RsrcLoadContext::TYPE_BYTEARRAY);
  context->callbacks = {counted(context, answer)};
  start(context);
}

void RsrcManager::loadLayoutData(const std::string& path, Later<void(const Value&)> callback) {
  if (share(path, RsrcLoadContext::TYPE_LAYOUTDATA, callback)) return;
  const auto context = enter(path, RsrcLoadContext::TYPE_LAYOUTDATA);
  context->callbacks = {counted(context, std::move(callback))};
  start(context);
}

void RsrcManager::discard(const std::string& path) {
  contexts_.erase(path);
  deleteCacheFile(path);
}

void RsrcManager::loadTextureAtlas(const std::string& path,
                                   Later<void(Ptr<const Bytes>, Ptr<runtime::Bitmap>)> callback) {
  loadByteArray(path, guard(this, [=, this](const Ptr<const Bytes>& bytes) {
                  const std::string picture = path.substr(0, path.rfind('.')) + ".png";
                  loadBitmapData(picture,
                                 always([callback, bytes](const Ptr<runtime::Bitmap>& bitmap) {
                                   callback(bytes, bitmap);
                                 }));
                }));
}

void RsrcManager::loadParticle(const std::string& name,
                               Later<void(std::string, Ptr<quorral::Texture>)> callback) {
  loadByteArray("rsrc/particle/" + name, always([callback](const Ptr<const Bytes>& bytes) {
                  const std::string configuration(bytes->begin(), bytes->end());
                  const std::string texture = vorel::ParticleSettings::textureName(configuration);
                  if (texture.empty()) return callback(configuration, nullptr);
                  TextureCollector::loadTexture(
                      texture,
                      always([callback, configuration](const Ptr<quorral::Texture>& loaded) {
                        callback(configuration, loaded);
                      }));
                }));
}

void RsrcManager::download(const std::string& path, Later<void(std::string)> callback) {
  const auto context = enter(path, RsrcLoadContext::TYPE_DOWNLOAD);
  context->callbacks = {always([callback](const Value& file) { callback(file.asText()); })};
  start(context);
}

void RsrcManager::loadImageDirectly(const std::string& url, const std::string& name,
                                    Later<void(Ptr<runtime::Bitmap>)> callback) {
  const auto context =
      std::make_shared<RsrcLoadContext>("rsrc/tmp/" + name, RsrcLoadContext::TYPE_BITMAP);
  context->directlyPath = url;
  context->neverCancel = true;
  context->callbacks = {
      always([callback](const Value& bitmap) { callback(bitmap.maybe<runtime::Bitmap>()); })};
  start(context);
}

void RsrcManager::loadDialogPicture(const std::string& nameOrUrl,
                                    Later<void(Ptr<runtime::Bitmap>)> callback) {
  const bool isUrl = nameOrUrl.find("://", 1) != std::string::npos;
  loadBitmapData(isUrl ? nameOrUrl : "rsrc/dialog/" + nameOrUrl + ".png", std::move(callback));
}

// ---- where from ----------------------------------------------------------------------------

void RsrcManager::start(const Context& context) {
  chooseSource(*context);
  request(context);
}

void RsrcManager::chooseSource(RsrcLoadContext& context) const {
  if (context.loadFrom == RsrcLoadContext::LOADFROM_APPFILE) {
    if (hasValidationInfo(context.path)) {
      const auto& info = fileCheckMap_->find(context.path)->second;
      context.needRenameRsrc = info->hasLocale;
      context.loadFrom = RsrcLoadContext::LOADFROM_CACHEFILE;
    } else if (!folders().package.exists(context.path)) {
      context.loadFrom = RsrcLoadContext::LOADFROM_CACHEFILE;
    }
  }
  if (context.loadFrom == RsrcLoadContext::LOADFROM_CACHEFILE &&
      !folders().cache.exists(context.path)) {
    context.loadFrom = RsrcLoadContext::LOADFROM_HTTP_RESOURCE;
  }
  const bool isEarly = !applicationStandUpDone && context.type != RsrcLoadContext::TYPE_FONT;
  if (isEarly && (context.loadFrom == RsrcLoadContext::LOADFROM_CACHEFILE ||
                  context.loadFrom == RsrcLoadContext::LOADFROM_HTTP_RESOURCE)) {
    Logger::warn("not applicationStandUpDone", context.path);
  }
}

const runtime::Folder& RsrcManager::getCacheDirectory() {
  return folders().cache;
}

std::string RsrcManager::getCacheFile(const std::string& path) {
  return getCacheDirectory().resolve(path);
}

std::string RsrcManager::getRsrcLocale(const std::string& locale) {
  return Program::resourceLocaleFor(locale);
}

std::string RsrcManager::getURL(const RsrcLoadContext& context) const {
  if (!context.directlyPath.empty()) return context.directlyPath;
  if (context.loadFrom == RsrcLoadContext::LOADFROM_APPFILE) return context.path;
  if (context.loadFrom == RsrcLoadContext::LOADFROM_CACHEFILE) return getCacheFile(context.path);
  std::string path = context.path;
  const bool isFont = context.type == RsrcLoadContext::TYPE_FONT;
  const std::string locale = isFont ? Engine::getLocale() : getRsrcLocale(Engine::getLocale());
  if (context.needRenameRsrc && locale != "ja")
    path = runtime::replaceFirst(path, "rsrc", "rsrc_" + locale);
  if (context.loadFrom == RsrcLoadContext::LOADFROM_HTTP_SERVLET)
    return HttpConnector::main().getServletResourceUrl(path);
  return context.isUrl() ? path
                         : ApplicationSettings::getResourceUrl(path, context.retryCount >= 2);
}

void RsrcManager::request(const Context& context) {
  if (context->isFromNetwork() || !context->directlyPath.empty()) {
    const std::string url = getURL(*context);
    // Names and addresses come from outside: nothing but the web is asked, and only for what has a
    // place in the cache.
    const bool hasPlace = context->isUrl() || !getCacheFile(context->path).empty();
    if (!isWebAddress(url) || !hasPlace) {
      Logger::error("loadSecurityErrorOccurred: {}", url);
      return Engine::addSequentialCallback(
          guard(this, [=, this] { requestFailed(context, "refused address"); }));
    }
    std::erase_if(downloads_, [](const auto& download) { return download.expired(); });
    downloads_.push_back(context);
    context->loader =
        runtime::http().get(url, guard(this, [=, this](const runtime::HttpAnswer& answer) {
                              context->loader = nullptr;
                              if (!answer.ok()) return requestFailed(context, answer.message);
                              completed(context, std::make_shared<const Bytes>(answer.body));
                            }));
    return;
  }
  const bool packaged = context->loadFrom == RsrcLoadContext::LOADFROM_APPFILE;
  auto bytes = (packaged ? folders().package : folders().cache).read(context->path);
  if (bytes) {
    completed(context, std::make_shared<const Bytes>(std::move(*bytes)));
  } else {
    Engine::addSequentialCallback(
        guard(this, [=, this] { requestFailed(context, "unreadable file"); }));
  }
}

void RsrcManager::requestFailed(const Context& context, const std::string& reason) {
  if (context->canceled) return;
  const std::string trace = context->getTraceString();
  if (context->retryCount >= 2) {
    Logger::warn("loadErrorOccurred", trace, reason);
  } else {
    Logger::debug("loadErrorOccurred", trace, reason);
  }
  if (context->loadFrom == RsrcLoadContext::LOADFROM_APPFILE) {
    context->loadFrom = RsrcLoadContext::LOADFROM_CACHEFILE;
  } else if (context->loadFrom == RsrcLoadContext::LOADFROM_CACHEFILE) {
    context->loadFrom = RsrcLoadContext::LOADFROM_HTTP_RESOURCE;
  } else if (context->retryCount < MAX_RETRY_COUNT) {
    ++context->retryCount;
  } else if (context->onUnreachable) {
    forget(context);
    return context->onUnreachable();
  } else {
    return downloadFailed(context);
  }
  start(context);
}

// ---- from bytes to content -----------------------------------------------------------------

void RsrcManager::completed(const Context& context, Ptr<const Bytes> bytes) {
  Engine::addSequentialCallback(guard(this, [=, this] {
    if (context->canceled) return;
    if (context->isFromNetwork() && !context->noCache) {
      writeBack(context, bytes, 0);
    } else {
      process(context, bytes);
    }
  }));
}

void RsrcManager::writeBack(const Context& context, const Ptr<const Bytes>& bytes,
                            int32_t writeRetries) {
  if (context->canceled) return;
  try {
    if (!context->isUrl()) folders().cache.write(context->path, *bytes);
  } catch (const std::exception& error) {
    Logger::warn("storage error? context={}, retryCount={} {}", context->getTraceString(),
                 writeRetries, error);
    if (writeRetries < MAX_WRITE_RETRIES) {
      quorral::Display::current().juggler().delayCall(
          guard(this, [=, this] { writeBack(context, bytes, writeRetries + 1); }),
          WRITE_RETRY_SECONDS);
      return;
    }
    // A sound can be played from memory; everything else needs room on the device.
    if (!context->path.ends_with("mp3")) return storageFailed(context);
  }
  context->loadFrom = RsrcLoadContext::LOADFROM_CACHEFILE;
  process(context, bytes);
}

void RsrcManager::process(const Context& context, const Ptr<const Bytes>& bytes) {
  try {
    if (context->loadFrom == RsrcLoadContext::LOADFROM_CACHEFILE) validate(*context, *bytes);
    makeContent(context, bytes);
  } catch (const std::exception& error) {
    contentFailed(context, error);
  }
}

void RsrcManager::validate(RsrcLoadContext& context, const Bytes& bytes) {
  try {
    validateFile(context.path, bytes);
  } catch (const FileInfoValidationError& error) {
    const bool servedTwice = context.retryCount == MAX_RETRY_COUNT && context.fileInfo &&
                             context.fileInfo->sameFile(error);
    if (context.retryCount == MAX_RETRY_COUNT - 1) context.fileInfo = error;
    // The game server's own copy came twice like this: from now on it is what the list should say.
    // A font module is never taken on such grounds.
    if (!servedTwice || context.type == RsrcLoadContext::TYPE_FONT) throw;
    const auto served = std::make_shared<FileInfoDef>(*fileCheckMap_->at(context.path));
    served->size = static_cast<int32_t>(error.size);
    served->hash = error.hash;
    (*fileCheckMap_)[context.path] = served;
    Logger::info("forceUpdateFileInfo. path={}", context.path);
  }
}

void RsrcManager::makeContent(const Context& context, const Ptr<const Bytes>& bytes) {
  if (context->accept) {
    context->accept(*bytes);
    return forget(context);
  }
  switch (context->type) {
    case RsrcLoadContext::TYPE_BITMAP:
      if (context->directlyPath.empty() && context->path.ends_with(".png") && !isPng(*bytes)) {
        throw FileInfoValidationError("Invalid PNG. " + context->path, context->path,
                                      static_cast<int64_t>(bytes->size()), 0);
      }
      runtime::Bitmap::decode(*bytes, guard(this, [=, this](const Ptr<runtime::Bitmap>& bitmap) {
        pictureDecoded(context, bitmap);
      }));
      return;
    case RsrcLoadContext::TYPE_DOWNLOAD: {
      const bool packaged = context->loadFrom == RsrcLoadContext::LOADFROM_APPFILE;
      return completeLoad(context,
                          (packaged ? folders().package : folders().cache).resolve(context->path));
    }
    case RsrcLoadContext::TYPE_LAYOUTDATA:
      return completeLoad(context, runtime::parseJson(*bytes));
    default:
      return completeLoad(context, bytes);
  }
}

/// The check lets small damage to a large file pass.
void RsrcManager::pictureDecoded(const Context& context, const Ptr<runtime::Bitmap>& bitmap) {
  if (context->canceled) return;
  const bool isLastTry = context->retryCount == MAX_RETRY_COUNT;
  if (!bitmap && !isLastTry) return contentFailed(context, runtime::DataError("no picture"));
  if (!bitmap) Logger::error("undecodable picture path={}", context->path);
  Engine::attempt([&] { completeLoad(context, bitmap); });
}

void RsrcManager::completeLoad(const Context& context, Value content) {
  context->content = std::move(content);
  // What a callback throws fails the load, which then tells all of them again.
  // Those who ask for the path from inside a callback join the end of the list.
  for (size_t i = 0; i < context->callbacks.size(); ++i) {
    const auto callback = context->callbacks[i];
    callback(context->content);
  }
  context->callbacks.clear();
  context->completed = true;
}

// ---- failures ------------------------------------------------------------------------------

void RsrcManager::contentFailed(const Context& context, const std::exception& error) {
  if (context->loadFrom == RsrcLoadContext::LOADFROM_CACHEFILE) deleteCacheFile(context->path);
  if (context->retryCount < MAX_RETRY_COUNT) {
    Logger::debug("load failed", context->getTraceString(), error);
    ++context->retryCount;
    return start(context);
  }
  if (dynamic_cast<const FileInfoValidationError*>(&error)) {
    Logger::error("loadCompleted validation error", context->path, error);
    return downloadFailed(context);
  }
  Logger::error("loadCompleted unknown error", context->path, error);
  forget(context);
  MessageDialog::show(MessageDialog::TYPE_ERROR, GameSetting::getUIText("message.error.unknown"),
                      always([] { Engine::recoverScene(); }));
}

void RsrcManager::downloadFailed(const Context& context) {
  if (context->silent) return forget(context);
  context->waitsForPlayer = true;
  MessageDialog::show(MessageDialog::TYPE_CONNECTION_ERROR,
                      GameSetting::getUIText("message.connection.error.download"),
                      guard(this, [=, this](int32_t answer) {
                        context->waitsForPlayer = false;
                        if (answer == MessageDialog::RESULT_POSITIVE) {
                          context->retryCount = 0;
                          return start(context);
                        }
                        forget(context);
                        Engine::recoverScene();
                      }));
}

void RsrcManager::storageFailed(const Context& context) {
  cancelLoading();
  forget(context);
  if (context->silent) return;
  MessageDialog::show(MessageDialog::TYPE_ERROR,
                      GameSetting::getUIText("message.error.storage_failed"),
                      always([] { Engine::recoverScene(); }));
}

void RsrcManager::forget(const Context& context) {
  outstanding_.erase(context.get());
  context->callbacks.clear();
  const auto entry = contexts_.find(context->path);
  if (entry != contexts_.end() && entry->second == context) contexts_.erase(entry);
}

void RsrcManager::deleteCacheFile(const std::string& path) const {
  Engine::attempt([&] { folders().cache.remove(path); });
}

void RsrcManager::cancelLoading() {
  if (GameSetting::hasScreeningFlag(ScreeningDef::FLAG_CANCEL_LOADING_DISABLED)) return;
  std::erase_if(contexts_, [](const auto& entry) {
    const Context& context = entry.second;
    if ((!context->loader && !context->waitsForPlayer) || context->neverCancel) return false;
    Logger::info("cancel loading", context->getTraceString());
    context->canceled = true;
    context->callbacks.clear();
    if (context->loader) context->loader->cancel();
    return true;
  });
  outstanding_.clear();
}

void RsrcManager::clearCache() {
  // Loads on their way go on and answer their callers.
  getInstance().contexts_.clear();
}

// ---- validation ----------------------------------------------------------------------------

void RsrcManager::setupFileCheckMap(const MaybeList<Ptr<FileInfoDef>>& files) {
  fileCheckMap_.reset();
  if (!files) return;
  fileCheckMap_.emplace();
  for (const auto& file : *files) {
    if (file) (*fileCheckMap_)[file->path] = file;
  }
}

bool RsrcManager::hasValidationInfo(const std::string& path) const {
  return fileCheckMap_ && fileCheckMap_->count(path);
}

bool RsrcManager::isValidFileSize(const std::string& path, int64_t size) const {
  return !hasValidationInfo(path) || fileCheckMap_->at(path)->size == size;
}

void RsrcManager::validateFile(const std::string& path, const Bytes& bytes) const {
  if (!hasValidationInfo(path)) return;
  const FileInfoDef& info = *fileCheckMap_->at(path);
  const auto size = static_cast<int64_t>(bytes.size());
  const int32_t hash = ObjectUtil::hashValueExt(bytes);
  if (info.size != size) {
    throw FileInfoValidationError("file size of " + path + " was invalid: " +
                                      runtime::toText(info.size) + " - " + runtime::toText(size),
                                  path, size, hash);
  }
  if (info.hash != hash)
    throw FileInfoValidationError("hash value of " + path + " was invalid", path, size, hash);
}

// ---- traces --------------------------------------------------------------------------------

std::string RsrcLoadContext::getTraceString() const {
  using runtime::toText;
  const std::string seen = fileInfo ? "<" + fileInfo->path + "," + toText(fileInfo->size) + "," +
                                          toText(fileInfo->hash) + ">"
                                    : "_";
  return "LoadContext[" + toText(static_cast<int32_t>(type)) + ", " +
         toText(static_cast<int32_t>(loadFrom)) + ", " + RsrcManager::getInstance().getURL(*this) +
         ", " + seen + ", retry=" + toText(retryCount) + "]";
}

std::string RsrcManager::getTraceString() {
  std::string text = "RsrcManager loading:" +
                     runtime::toText(static_cast<int32_t>(getInstance().outstanding_.size())) +
                     ", arfsLoading:0";
  for (const auto& [path, context] : getInstance().contexts_)
    text += "[" + context->getTraceString() + "], ";
  return text;
}

}  // namespace yolkmote
