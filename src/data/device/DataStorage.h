#pragma once

#include <optional>
#include <stdexcept>
#include <string>

#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

class LocalData;
class LocalUserBlockData;
using runtime::Later;
using runtime::Ptr;

/// The start can't go on: nobody knows whether this device has a player. Once the cause is mended,
/// the start may be tried again.
class StorageError : public std::runtime_error {
 public:
  explicit StorageError(const std::string& message = "")
      : std::runtime_error("StorageError: " + message) {}
};

/// The device has lost what told its player: the next start begins with a new one.
class PlayerLostError : public StorageError {
 public:
  using StorageError::StorageError;
};

/// Key and secret that a social network gave.
struct OAuthToken {
  std::string key;
  std::string secret;
};

/// What lasts on this device: the installation id, the settings, the last host, the token of a
/// social network, the block list. Id and token are secrets; neither may be logged.
class DataStorage {
 public:
  /// Opens the stores; the callback hears whether there is an installation id, which the server
  /// gives when the device has none. Throws StorageError.
  static void init(Later<void(bool)> callback);
  /// The first half of init(), which asks no server: false when the device has no id.
  static bool loadUiid();
  /// Forgets what is in memory, as the end of the program does.
  static void shutdown();

  /// The installation id, the player's identity at login; empty until there is one.
  static const std::string& getUiid();
  static bool isValidUiid(const std::string& uiid = getUiid());
  static void generateAndSetUiid(Later<void(bool)> callback, int32_t retryMax = 4);
  /// Becomes the player of another account.
  static void changeUiidByTakeover(const std::string& newUiid);
  /// What is kept here of an account goes, as another one may be on this device from now on. The
  /// token of a social network stays until it is.
  static void forgetAccount(bool resetLocale = false);
  static uint32_t RSHash(const std::string& text);
  /// Ties what is stored to the installation id.
  static uint32_t getHashId();

  /// Never null. Ask for it each time: loading puts another one in place.
  static const Ptr<LocalData>& getLocalData();
  /// Reads the settings and settles the language. Throws when they are broken or belong to another
  /// installation.
  static void loadLocalData();
  /// False when nothing could be written now; the callback then isn't called. Else the callback
  /// hears whether the settings are on the device, before this returns.
  static bool saveLocalData(Later<void(bool)> callback = {});
  /// After a failed loadLocalData(): fresh settings, in the device's language. The stored ones are
  /// put aside by the first save that works.
  static void resetLocalData();

  /// The game server that answered the last login; empty for none.
  static const std::string& getLastConnectedServletHost();
  static void setLastConnectedServletHost(const std::string& host);

  static const std::optional<OAuthToken>& getAccessToken();
  static void setAccessToken(const OAuthToken& token);
  static void resetTwitterToken();
  /// Of a sign-in that waits for the browser; never stored.
  static const std::optional<OAuthToken>& getRequestToken();
  static void setRequestToken(const std::string& key, const std::string& secret);
  static void resetRequestToken();

  static Ptr<LocalUserBlockData> loadUserBlockData();
  static void saveUserBlockData(const Ptr<LocalUserBlockData>& list);
};

/// This device's settings.
inline LocalData& settings() {
  return *DataStorage::getLocalData();
}

}  // namespace yolkmote
