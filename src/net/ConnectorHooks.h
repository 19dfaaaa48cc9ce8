#pragma once

#include <functional>
#include <string>

#include "platform/quorral/animation/Juggler.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

using runtime::Later;

/// What the connector asks of the engine, the dialogs and the screens. The program fills it in at
/// its start; what is left out does nothing.
struct ConnectorHooks {
  /// The clock of all delays; null takes that of the display.
  runtime::Ptr<quorral::Juggler> clock;

  /// A dialog of a type of MessageTypes; the callback gets the chosen button.
  std::function<void(int32_t type, const std::string& message, Later<void(int32_t)> callback)>
      showMessage = [](auto&&...) {};
  /// The packaged maintenance page; the callback comes when the player closes it.
  std::function<void(Later<void()> callback)> showMaintenance = [](auto&&...) {};
  std::function<void(const std::string& url)> openInBrowser = [](auto&&...) {};

  std::function<void()> hideLoading = [] {};
  std::function<void()> hideAllLoading = [] {};
  std::function<bool()> isInputLocked = [] { return false; };
  /// Takes or releases the connector's own lock.
  std::function<void(bool locks)> lockInput = [](bool) {};
  std::function<bool()> isSuspended = [] { return false; };
  /// Drops locks, queued dialogs and loads, and cancels the request in flight.
  std::function<void()> resetAfterError = [] {};
  /// resetAfterError(), then back to the title.
  std::function<void()> recover = [] {};

  /// The title or the first login is on screen.
  std::function<bool()> isBeforeHome = [] { return false; };
  /// Announces the home scene to the server and switches to a new one.
  std::function<void()> returnHome = [] {};
  /// The player's data was replaced as a whole.
  std::function<void()> playerReloaded = [] {};

  std::function<void(int32_t code)> setCountryCode = [](auto&&...) {};
  std::function<void(int32_t seconds)> setServerTimeOffset = [](auto&&...) {};
  /// The id that the phone gives this program.
  std::function<void(Later<void(const std::string&)> callback)> getDeviceId =
      [](const Later<void(const std::string&)>& callback) { callback(std::string(36, '0')); };
  /// Brings the master data to a version under the loading overlay; at once when it has it.
  std::function<void(int32_t version, Later<void()> callback)> updateMasterData =
      [](int32_t, const Later<void()>& callback) { callback(); };
};

}  // namespace yolkmote
