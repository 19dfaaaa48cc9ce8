#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// The campaigns with partners: a banner for each, grey while it is locked.
class LinkageScene : public Screen {
 public:
  LinkageScene() : Screen("LinkageLayout") {}

 protected:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;

 private:
  Rows<int32_t> campaigns_;
};

}  // namespace yolkmote
