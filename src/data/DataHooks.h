#pragma once

#include <functional>
#include <string>

#include "platform/runtime/Later.h"

namespace yolkmote {

/// What the data tells and asks those above it. The program fills it in at its start; what is left
/// out does nothing.
struct DataHooks {
  /// Other master data counts from now on.
  std::function<void()> masterDataInstalled = [] {};
  /// The same, but only where the server's copy has replaced that of the start.
  std::function<void()> masterDataReplaced = [] {};
  /// The player's record was set, at a login or as a whole later on.
  std::function<void()> playerLoaded = [] {};
  /// An item that was added or used has changed the balance.
  std::function<void()> moneyChanged = [] {}, metalChanged = [] {};

  /// Asks the server for an installation id; an empty one when it gives none.
  std::function<void(runtime::Later<void(const std::string&)> callback, int32_t retryMax)>
      askForUiid = [](const auto& callback, int32_t) { callback(""); };
  /// The phone is asked for a new token when the next one is needed.
  std::function<void()> forgetPushToken = [] {};
  /// Whether the company's banners run on this phone.
  std::function<bool(const std::string& company)> isBannerEnabled = [](auto&&) { return true; };
};

DataHooks& dataHooks();

}  // namespace yolkmote
