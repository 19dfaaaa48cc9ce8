/*
 * Declares a one-page dialog that is pushed through show() and holds its title, description and
 * gain as constants, so one instance shows one result.
 */
#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// How much friendliness a present or an assist has gained.
class FriendlyResultDialog : public ModalScene {
 public:
  static void show(const std::string& title, const std::string& desc, int32_t value,
                   const Later<void()>& callback, int32_t state = VISIBLE_ON_ALL) {
    push<FriendlyResultDialog>(title, desc, value, callback, state);
  }
  FriendlyResultDialog(std::string title, std::string desc, int32_t value,
                       const Later<void()>& callback, int32_t state);

 private:
  void layoutBuilt(const BuildResult&) override;

  const std::string title_, desc_;
  const int32_t value_;
};

}  // namespace yolkmote
