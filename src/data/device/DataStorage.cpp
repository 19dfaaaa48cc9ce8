/*
 * Holds the installation id, settings, last host, tokens and errors of loading in one shared
 * State, and writes all but the request token to named stores. At the start loadUiid() reads host,
 * id and access token; if there is no usable id, init() asks for one through dataHooks(). Settings
 * are loaded separately and are saved only while an id exists and has itself been written. A store
 * that couldn't be read is put aside before new settings replace it.
 */
#include "data/device/DataStorage.h"

#include <cmath>

#include "data/DataHooks.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/LocalData.h"
#include "data/device/LocalUserBlockData.h"
#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/SecretStore.h"
#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"
#include "util/Program.h"
#include "util/StoreWrapper.h"

namespace yolkmote {

using runtime::always;

namespace {

constexpr const char* SETTINGS_STORE = "yolkmote_storage";
constexpr const char* UIID_STORE = "yolkmote_uiid";
constexpr const char* HOST_STORE = "yolkmote_lasthost";
constexpr const char* TOKEN_STORE = "twitter_token";
constexpr const char* BLOCK_STORE = "yolkmote_block";

constexpr int32_t UIID_LENGTH = TuvServletConstants::UIID_LENGTH;
/// Part of every stored hash id: another value would void them all.
constexpr uint32_t HASH_ID_MASK = 0x5A17C3E9;

struct State {
  State() {
    // Stores find the records that they keep by these names.
    runtime::classes::add(LocalData::classInfo());
    runtime::classes::add(LocalUserBlockData::classInfo());
  }

  std::string uiid, lastUiid;
  // Set when saveUiid() fails; saveLocalData() then tries the id again before it writes settings.
  bool isUiidUnsaved = false;
  Ptr<LocalData> localData = std::make_shared<LocalData>();
  bool isLocalDataUnread = false;  ///< the store may still hold settings that couldn't be reached
  std::string lastHost;
  std::optional<OAuthToken> accessToken, requestToken;
};

State& state() {
  static runtime::Lasting<State> state;
  return *state;
}

// Empty text is stored as null, so clearing a value and setting one share the same code.
Value textOrNull(const std::string& text) {
  return text.empty() ? Value() : Value(text);
}

/// An id that can't be written now is written again with the next settings.
bool saveUiid() {
  StoreWrapper store;
  bool isSaved = store.bindSecret(UIID_STORE);
  if (isSaved) {
    store.data().set("uiid", textOrNull(state().uiid));
    // Loading doesn't bring lastUiid back, so after a restart it is empty here. Skipping it then
    // keeps an earlier entry from being overwritten with null.
    if (!state().lastUiid.empty()) store.data().set("lastUiid", state().lastUiid);
    // Binding alone isn't enough: the id counts as saved only when close() reports success.
    isSaved = store.close();
  }
  state().isUiidUnsaved = !isSaved;
  if (isSaved) {
    Logger::info("[DataStorage] uiid saved");
  } else {
    Logger::warn("[DataStorage] uiid not saved");
  }
  return isSaved;
}

void loadLastHost() {
  StoreWrapper store;
  if (!store.bind(HOST_STORE)) return Logger::warn("DataStorage can't load {}", HOST_STORE);
  const std::string host = store.data().get("lastConnectedServletHost").toText();
  if (!host.empty()) state().lastHost = host;
}

/// Empty when this device has none.
std::string readUiid() {
  // Failures are thrown instead of becoming an empty id, because loadUiid() would return false for
  // that and init() would ask for a new id. PlayerLostError is also a StorageError, so a caller
  // that tells them apart must catch it first.
  try {
    return runtime::SecretStore(UIID_STORE).get("uiid").toText();
  } catch (const runtime::StoreLostError& error) {
    throw PlayerLostError(error.what());
  } catch (const runtime::FileError& error) {
    throw StorageError(error.what());
  }
}

void loadAccessToken() {
  StoreWrapper store;
  if (!store.bindSecret(TOKEN_STORE)) return Logger::warn("DataStorage can't load {}", TOKEN_STORE);
  const OAuthToken token{store.data().get("accessTokenkey").toText(),
                         store.data().get("accessTokensecret").toText()};
  // Half a token is ignored; key and secret count only together.
  if (!token.key.empty() && !token.secret.empty()) state().accessToken = token;
}

void saveAccessToken(const OAuthToken& token, const char* done) {
  StoreWrapper store;
  if (!store.bindSecret(TOKEN_STORE)) return;
  store.data().set("accessTokenkey", textOrNull(token.key));
  store.data().set("accessTokensecret", textOrNull(token.secret));
  if (store.close()) Logger::info(done);
}

/// Takes the language that was chosen, or else that of the device until the player chooses.
void settleLocale(LocalData& settings) {
  // With no choice stored and a device list that starts with "fr", localeFor() gets "fr" and
  // needSelectLocale becomes true. If the resulting locale isn't "ja", the first resource download
  // is flagged as well. If the device lists no language either, localeFor() gets the empty choice.
  const std::string chosen = settings.getLocale();
  const auto ofDevice = runtime::device::languages();
  settings.needSelectLocale = chosen.empty();
  Program::setLocale(
      Program::localeFor(chosen.empty() && !ofDevice.empty() ? ofDevice.front() : chosen));
  // Writes back what localeFor() made of the choice, so the setting and the running program agree.
  if (!chosen.empty()) return settings.setLocale(Program::locale());
  if (Program::locale() != "ja") settings.setNeedDownloadFirstRsrc(true);
}

}  // namespace

void DataStorage::shutdown() {
  // With the id gone from memory, the next loadUiid() reads the stores again instead of returning
  // early.
  state() = {};
}

// ---- installation id ----------------------------------------------------------------------

void DataStorage::init(Later<void(bool)> callback) {
  // With an id at hand the callback runs before init() returns; otherwise it is handed on to the
  // request.
  loadUiid() ? callback(true) : generateAndSetUiid(std::move(callback));
}

bool DataStorage::loadUiid() {
  if (!getUiid().empty()) return true;
  loadLastHost();
  // This may throw while state().uiid is still empty, so a repeated call goes through all the
  // reading again.
  const std::string uiid = readUiid();
  loadAccessToken();
  if (!isValidUiid(uiid)) return false;
  state().uiid = uiid;
  return true;
}

void DataStorage::generateAndSetUiid(Later<void(bool)> callback, int32_t retryMax) {
  dataHooks().askForUiid(always([callback](const std::string& uiid) {
                           // An empty answer means that no id was given; the state stays as it
                           // was.
                           if (uiid.empty()) return callback(false);
                           state().uiid = uiid;
                           // The result isn't needed here: a failed write is remembered in
                           // isUiidUnsaved, and the callback still hears true because the id is
                           // usable in memory.
                           saveUiid();
                           callback(true);
                         }),
                         retryMax);
}

const std::string& DataStorage::getUiid() {
  return state().uiid;
}

bool DataStorage::isValidUiid(const std::string& uiid) {
  if (uiid.empty()) return false;
  // The length must match exactly, and a text of nothing but '0' characters is refused.
  const bool isValid = uiid.size() == UIID_LENGTH && uiid != std::string(UIID_LENGTH, '0');
  if (!isValid) Logger::warn("uiid is invalid");
  return isValid;
}

void DataStorage::changeUiidByTakeover(const std::string& newUiid) {
  // Going from id A to B leaves A in lastUiid and B in uiid. This comes before forgetAccount(),
  // whose save of the settings must happen under the new id.
  state().lastUiid = std::exchange(state().uiid, newUiid);
  saveUiid();
  forgetAccount(true);
}

void DataStorage::forgetAccount(bool resetLocale) {
  getLocalData()->reset(resetLocale);
  saveLocalData();
  dataHooks().forgetPushToken();
  std::make_shared<LocalUserBlockData>()->reset();
}

uint32_t DataStorage::RSHash(const std::string& text) {
  // Each product is rounded to a double before it is cut to 32 bits: what is stored relies on it.
  constexpr double RANGE = 4294967296.0, FACTOR = 378551;
  double hash = 0, factor = 63689;
  // Works on UTF-16 units, so a character outside the basic plane counts as two. For "AB", 'A'
  // gives 65 and factor becomes 2634698159; 'B' then gives 65 * 2634698159 + 66, which is
  // 3751655857 after the cut to 32 bits.
  for (const char16_t unit : runtime::toUtf16(text)) {
    // Two values below 2^32 can have a product beyond the 53 bits that a double holds exactly, so
    // integer arithmetic would give other hashes for longer texts.
    hash = std::fmod(hash * factor + unit, RANGE);
    factor = std::fmod(factor * FACTOR, RANGE);
  }
  return static_cast<uint32_t>(hash);
}
uint32_t DataStorage::getHashId() {
  return RSHash(getUiid()) ^ HASH_ID_MASK;
}

// ---- settings -----------------------------------------------------------------------------

const Ptr<LocalData>& DataStorage::getLocalData() {
  return state().localData;
}

void DataStorage::loadLocalData() {
  StoreWrapper store;
  state().isLocalDataUnread = !store.bind(SETTINGS_STORE);
  if (state().isLocalDataUnread) Logger::warn("DataStorage can't load {}", SETTINGS_STORE);
  const Value stored = state().isLocalDataUnread ? Value() : store.data().get("localData");
  // If as() throws, the former settings stay in place and isLocalDataUnread is already false;
  // resetLocalData() raises it again.
  state().localData = stored.isNull() ? std::make_shared<LocalData>() : stored.as<LocalData>();
  getLocalData()->restorationSnsImageByByteArray();
  settleLocale(*getLocalData());
}

bool DataStorage::saveLocalData(Later<void(bool)> callback) {
  if (getUiid().empty()) return false;
  // Settings can only be read again under the id they were written with.
  if (state().isUiidUnsaved && !saveUiid()) return false;
  StoreWrapper store;
  if (!store.bind(SETTINGS_STORE)) return false;
  // The unread store is put aside before anything is set, and the flag falls only after that
  // worked, so a failed attempt is repeated by the next save.
  if (state().isLocalDataUnread && !store.putAside()) return false;
  state().isLocalDataUnread = false;
  store.data().set("localData", getLocalData());
  // Captures callback by reference, which relies on close() calling it before this method returns.
  // A failed write still returns true and is told through the callback.
  const auto saved = [&](bool isSaved) {
    if (isSaved) Logger::debug("save completed {}", SETTINGS_STORE);
    callback(isSaved);
  };
  store.close(saved);
  return true;
}

void DataStorage::resetLocalData() {
  state().localData = std::make_shared<LocalData>();
  // Makes the next save put the stored settings aside instead of writing over them.
  state().isLocalDataUnread = true;
  settleLocale(*getLocalData());
}

// ---- last host ----------------------------------------------------------------------------

const std::string& DataStorage::getLastConnectedServletHost() {
  return state().lastHost;
}

void DataStorage::setLastConnectedServletHost(const std::string& host) {
  StoreWrapper store;
  if (host == getLastConnectedServletHost() || !store.bind(HOST_STORE)) return;
  store.data().set("lastConnectedServletHost", textOrNull(host));
  // The message needs the former host, so memory is updated after it. Memory takes the new host
  // even when the write failed.
  store.close([&](bool isSaved) {
    if (isSaved) {
      Logger::info("[DataStorage] lastConnectedServletHost saved: {} -> {}",
                   getLastConnectedServletHost(), host);
    }
    state().lastHost = host;
  });
}

// ---- social network -----------------------------------------------------------------------

const std::optional<OAuthToken>& DataStorage::getAccessToken() {
  return state().accessToken;
}
void DataStorage::setAccessToken(const OAuthToken& token) {
  saveAccessToken(token, "[DataStorage] accessToken saved");
  state().accessToken = token;
}
void DataStorage::resetTwitterToken() {
  // The empty token stores null for both parts, in place of the former key and secret.
  saveAccessToken({}, "[DataStorage] accessToken reset");
  state().accessToken.reset();
  resetRequestToken();
}

const std::optional<OAuthToken>& DataStorage::getRequestToken() {
  return state().requestToken;
}
void DataStorage::setRequestToken(const std::string& key, const std::string& secret) {
  state().requestToken = OAuthToken{key, secret};
}
void DataStorage::resetRequestToken() {
  state().requestToken.reset();
}

// ---- blocked players ----------------------------------------------------------------------

Ptr<LocalUserBlockData> DataStorage::loadUserBlockData() {
  StoreWrapper store;
  try {
    if (store.bind(BLOCK_STORE)) {
      const Value list = store.data().get("blockData");
      // Nothing stored yet is a normal case and gives an empty list without a warning.
      return list.isNull() ? std::make_shared<LocalUserBlockData>() : list.as<LocalUserBlockData>();
    }
  } catch (const runtime::DataError& error) {
    Logger::warn("blocked players: {}", error);
  }
  Logger::warn("DataStorage can't load {}", BLOCK_STORE);
  return std::make_shared<LocalUserBlockData>();
}

void DataStorage::saveUserBlockData(const Ptr<LocalUserBlockData>& list) {
  StoreWrapper store;
  bool isSaved = store.bind(BLOCK_STORE);
  if (isSaved) {
    store.data().set("blockData", list);
    // A failure to bind or to close ends in the warning below; the caller isn't told.
    isSaved = store.close();
  }
  if (isSaved) {
    Logger::debug("save completed {}", BLOCK_STORE);
  } else {
    Logger::warn("save failed {}", BLOCK_STORE);
  }
}

}  // namespace yolkmote
