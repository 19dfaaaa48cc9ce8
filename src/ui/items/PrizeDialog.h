#pragma once

#include "ui/items/Winnings.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Prizes over a turning light, one page each; they are settled when the last has gone.
class PrizeDialog : public ModalScene {
 public:
  PrizeDialog(const Ptr<Winnings>& winnings, Later<void()> callback, std::string message,
              std::string title);
  void backButtonCallback() override;

 protected:
  virtual std::string messageFor(const ItemParam&) const { return message; }

  const std::string message;

 private:
  void layoutBuilt(const BuildResult&) override;
  void fill();

  const std::vector<Ptr<GetItemResult>> results_;
  const std::string title_;
};

}  // namespace yolkmote
