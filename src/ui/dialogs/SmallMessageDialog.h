/*
 * Declares a modal question that callers open through show(). The texts are copied into the
 * dialog, because the layout that displays them is filled in later, in layoutBuilt().
 */
#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// A short question with OK and cancel.
class SmallMessageDialog : public ModalScene {
 public:
  static constexpr int32_t RESULT_POSITIVE = 0, RESULT_NEGATIVE = 1;

  static void show(const std::string& title, Later<void(int32_t)> callback,
                   const std::string& message = "");

  SmallMessageDialog(std::string title, std::string message, Later<void(int32_t)> callback);

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  const std::string title_, message_;
};

}  // namespace yolkmote
