#pragma once

#include "data/compati/Mails.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The item of a mail that was just taken.
class MailPresentDialog : public ModalScene {
 public:
  /// The mail has an item.
  static void show(const Ptr<SystemMailData>& mail, const Later<void()>& callback);

  MailPresentDialog(Ptr<SystemMailData> mail, const Later<void()>& callback);

 private:
  void layoutBuilt(const BuildResult&) override;

  const Ptr<SystemMailData> mail_;
};

}  // namespace yolkmote
