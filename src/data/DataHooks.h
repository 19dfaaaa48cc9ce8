#pragma once

#include <functional>

namespace yolkmote {

/// What the data tells whoever shows it; the menu fills it in.
struct DataHooks {
  std::function<void()> masterDataReplaced = [] {};
  /// An item that was added or used has changed the balance.
  std::function<void()> moneyChanged = [] {}, metalChanged = [] {};
};

DataHooks& dataHooks();

}  // namespace yolkmote
