#pragma once

#include <set>

#include "engine/resources/RsrcLoadContext.h"
#include "platform/quorral/textures/Texture.h"

namespace runtime {
class Bitmap;
class Folder;
}  // namespace runtime

namespace yolkmote {

/// Brings every file of the game: from the package, the cache or the network, checked against the
/// master data's file list. Loads never report errors to their callers: they try again and end in a
/// dialog of their own.
class RsrcManager {
 public:
  /// Follows a check of the cache, and may end it.
  struct CacheCheck {
    Later<void()> onChecked, onBroken;
    bool isCanceled = false;
  };

  /// Set by the title. What comes from outside the package before it slows the start.
  static inline bool applicationStandUpDone = false;

  static RsrcManager& getInstance();
  static void shutdown();

  // Bytes and layouts are shared: whoever asks for a path again gets the same content.
  void loadBitmapData(const std::string& path, Later<void(Ptr<runtime::Bitmap>)> callback);
  void loadByteArray(const std::string& path, Later<void(Ptr<const Bytes>)> callback);
  void loadLayoutData(const std::string& path, Later<void(const Value&)> callback);
  /// Forgets the content of a path and its cached copy, so that it is loaded anew.
  void discard(const std::string& path);
  /// An atlas document and its picture, which lies beside it.
  void loadTextureAtlas(const std::string& path,
                        Later<void(Ptr<const Bytes>, Ptr<runtime::Bitmap>)> callback);
  /// A particle configuration below rsrc/particle/ and its texture.
  void loadParticle(const std::string& name,
                    Later<void(std::string, Ptr<quorral::Texture>)> callback);
  /// Calls back with the file that holds the resource on this machine.
  void download(const std::string& path, Later<void(std::string)> callback);
  /// A picture from a full address; a copy is left under rsrc/tmp/.
  void loadImageDirectly(const std::string& url, const std::string& name,
                         Later<void(Ptr<runtime::Bitmap>)> callback);
  void loadDialogPicture(const std::string& nameOrUrl, Later<void(Ptr<runtime::Bitmap>)> callback);
  /// The signed container of faces for the current language; null when it can't be had or trusted,
  /// and at once when the file list has none.
  void loadFontModule(Later<void(Ptr<const Bytes>)> callback);

  /// The files that are checked, and taken from the network instead of the package; null checks
  /// none.
  void setupFileCheckMap(const MaybeList<Ptr<FileInfoDef>>& files);
  bool hasValidationInfo(const std::string& path) const;
  bool isValidFileSize(const std::string& path, int64_t size) const;
  /// Throws FileInfoValidationError.
  void validateFile(const std::string& path, const Bytes& bytes) const;

  static bool hasLocalGameSetting(const std::string& locale);
  /// The master-data file of the current language: the cached copy, else the packaged one.
  void loadLocalGameSetting(Later<void(Ptr<const Bytes>)> callback, bool noUseCache = false);
  /// The server's copy, which replaces the cached one. Null when the language has changed
  /// meanwhile.
  void downloadGameSetting(int32_t version, bool silent, Later<void(Ptr<const Bytes>)> callback);
  void clearGameSettingCache();

  /// Where the copies of loaded files lie; below it each has the path of its resource.
  static const runtime::Folder& getCacheDirectory();
  /// The full path of a copy, whether or not there is one; empty for a name that would leave the
  /// folder.
  static std::string getCacheFile(const std::string& path);

  bool isLoading() const { return !outstanding_.empty(); }
  /// Gives up every load that may be given up. Such a load lets go of its callbacks at once.
  void cancelLoading();
  /// Drops the contents kept for sharing; whoever holds one keeps it.
  static void clearCache();
  /// Deletes every cached file that the file list doesn't know or that is broken; true unless one
  /// had the wrong content.
  void checkCacheFiles(Ptr<CacheCheck> check, Later<void(bool)> callback);
  static void clearFileCache();

  static std::string getTraceString();
  /// Resources exist in five languages.
  static std::string getRsrcLocale(const std::string& locale);
  std::string getURL(const RsrcLoadContext& context) const;

  /// Answers that arrive after shutdown() find nobody.
  const runtime::Life& life() const { return life_; }

 private:
  using Context = Ptr<RsrcLoadContext>;

  /// Joins a load of the same path and type, or answers at once from one that is complete.
  bool share(const std::string& path, RsrcLoadContext::Type type,
             const Later<void(const Value&)>& callback);
  Context enter(const std::string& path, RsrcLoadContext::Type type);
  Later<void(const Value&)> counted(const Context& context, Later<void(const Value&)> callback);

  void start(const Context& context);
  void chooseSource(RsrcLoadContext& context) const;
  void request(const Context& context);
  void requestFailed(const Context& context, const std::string& reason);
  void completed(const Context& context, Ptr<const Bytes> bytes);
  void writeBack(const Context& context, const Ptr<const Bytes>& bytes, int32_t writeRetries);
  void process(const Context& context, const Ptr<const Bytes>& bytes);
  void validate(RsrcLoadContext& context, const Bytes& bytes);
  void makeContent(const Context& context, const Ptr<const Bytes>& bytes);
  void pictureDecoded(const Context& context, const Ptr<runtime::Bitmap>& bitmap);
  void completeLoad(const Context& context, Value content);
  void contentFailed(const Context& context, const std::exception& error);
  void downloadFailed(const Context& context);
  void storageFailed(const Context& context);
  void forget(const Context& context);
  void deleteCacheFile(const std::string& path) const;

  struct CacheWalk;
  void checkNextFile(const Ptr<CacheWalk>& walk);
  bool checkFile(const std::string& path, const CacheCheck& check) const;

  std::map<std::string, Context> contexts_;
  /// Each is owned by its own request, which holds it until it is answered or cancelled.
  std::vector<std::weak_ptr<RsrcLoadContext>> downloads_;
  std::set<const RsrcLoadContext*> outstanding_;
  std::optional<std::map<std::string, Ptr<FileInfoDef>>> fileCheckMap_;
  runtime::Life life_;
};

}  // namespace yolkmote
