#pragma once

#include "ui/items/PrizeDialog.h"

namespace yolkmote {

/// The prizes of one request, which it credits as it opens.
class BulkItemResultDialog : public PrizeDialog {
 public:
  /// `message` and `title` are keys; the message's "%1" is the prize.
  static void show(const Ptr<Winnings>& winnings, Later<void()> callback,
                   const std::string& message, const std::string& title = "");

  using PrizeDialog::PrizeDialog;

 private:
  std::string messageFor(const ItemParam& item) const override;
};

}  // namespace yolkmote
