#pragma once

#include "ui/kit/Screen.h"

namespace yolkmote {

/// The first login: the terms of service, then the form, then home.
class OpeningScene : public Screen {
 public:
  static constexpr int32_t OPENING_PHASE_TERMS_OF_SERVICE = 0, PROGRESS_GENDER_AND_NAME = 1;

  /// `areaIds` are those that the form offers; null for all.
  OpeningScene(int32_t phase, const Value& areaIds);

 protected:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;

 private:
  void showForm();

  const int32_t phase_;
  const Value areaIds_;
  bool hasBegun_ = false;
};

}  // namespace yolkmote
