#pragma once

#include "ui/items/PrizeDialog.h"

namespace yolkmote {

/// A single prize, credited when it is closed.
class ItemGetDialog : public PrizeDialog {
 public:
  /// `message` and `title` are final texts.
  static void show(const Ptr<GetItemResult>& result, Later<void()> callback,
                   const std::string& message, const std::string& title = "");
  /// The item is owed to the player from this call on, whether or not the answer, which shows it,
  /// is ever called.
  static Later<void()> owe(const Ptr<GetItemResult>& result, Later<void()> callback,
                           const std::string& message, const std::string& title = "");

  using PrizeDialog::PrizeDialog;
};

}  // namespace yolkmote
