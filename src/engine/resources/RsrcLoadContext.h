#pragma once

#include <functional>
#include <vector>

#include "data/compati/GameDef.h"
#include "platform/runtime/Http.h"

namespace yolkmote {

using runtime::Later;

/// What a file turned out to be where the file list wanted something else.
struct FileInfoValidationError : std::runtime_error {
  FileInfoValidationError(const std::string& message, std::string path, int64_t size, int32_t hash)
      : runtime_error(message), path(std::move(path)), size(size), hash(hash) {}

  bool sameFile(const FileInfoValidationError& other) const {
    return path == other.path && size == other.size && hash == other.hash;
  }

  std::string path;
  int64_t size;
  int32_t hash;
};

/// One load on its way from a path to content.
struct RsrcLoadContext {
  enum Type {
    TYPE_BITMAP = 0,
    TYPE_BYTEARRAY = 1,
    TYPE_DOWNLOAD = 3,
    TYPE_LAYOUTDATA = 4,
    TYPE_FONT = 5
  };
  enum Source {
    LOADFROM_APPFILE = 0,
    LOADFROM_CACHEFILE = 1,
    LOADFROM_HTTP_RESOURCE = 2,
    LOADFROM_HTTP_SERVLET = 3
  };

  RsrcLoadContext(std::string path, Type type) : path(std::move(path)), type(type) {}

  bool isUrl() const { return path.find("://") != std::string::npos; }
  bool isFromNetwork() const { return loadFrom >= LOADFROM_HTTP_RESOURCE; }
  std::string getTraceString() const;

  const std::string path;  ///< below the package and the cache, or a whole address
  const Type type;
  Source loadFrom = LOADFROM_APPFILE;
  int32_t retryCount = 0;
  bool needRenameRsrc = false;  ///< the servers keep a copy for each language
  bool noCache = false;         ///< a network answer is neither kept nor checked
  bool neverCancel = false;
  bool silent = false;          ///< a final failure is not told
  bool waitsForPlayer = false;  ///< who decides in a dialog whether it goes on
  std::string directlyPath;     ///< when set, the address that every request asks

  /// Called with the content: bytes, a bitmap (null when it can't be decoded), a document, a path.
  std::vector<Later<void(const Value&)>> callbacks;
  /// For loads that make something of the bytes themselves; what it throws is a failed load.
  std::function<void(const Bytes&)> accept;
  std::function<void()> onUnreachable;  ///< instead of the dialog when no server has the file
  Ptr<runtime::HttpCall> loader;
  Value content;
  bool completed = false, canceled = false;
  std::optional<FileInfoValidationError>
      fileInfo;  ///< what was served before, compared at the last retry
};

}  // namespace yolkmote
