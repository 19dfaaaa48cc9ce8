#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// The rooms that the player knows of: his own, those for sale and those still locked.
class DecorationScene : public Screen {
 public:
  DecorationScene() : Screen("DecorationLayout") {}

 private:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void refresh();

  Rows<int32_t> rows_;
};

}  // namespace yolkmote
