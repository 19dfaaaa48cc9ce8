#pragma once

#include <string>

#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Value.h"

namespace runtime {
class Bitmap;
}

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;
using runtime::Value;

/// Brings every file of the game: from the package, the cache or the resource server, checked
/// against the master data's file list. Loads never report errors to their callers; they retry and
/// end in a dialog of their own.
class RsrcManager {
 public:
  static RsrcManager& getInstance();

  void loadBitmapData(const std::string& path, Later<void(Ptr<runtime::Bitmap>)> callback);
  void loadByteArray(const std::string& path, Later<void(Ptr<const runtime::Bytes>)> callback);
  void loadLayoutData(const std::string& path, Later<void(Value)> callback);
  /// A particle configuration below rsrc/particle/ and its texture.
  void loadParticle(const std::string& path,
                    Later<void(std::string, Ptr<quorral::Texture>)> callback);
  /// Calls back with the file that holds the resource on this machine.
  void download(const std::string& path, Later<void(std::string)> callback);

  bool isLoading() const;
  /// Gives up every load that may be given up.
  void cancelLoading();
  /// Drops the contents kept for sharing.
  static void clearCache();
  static std::string getTraceString();
  static std::string getRsrcLocale(const std::string& locale);
};

}  // namespace yolkmote
