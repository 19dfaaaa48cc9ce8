/*
 * Declares the settings screen and the table that its list is made from. A new button needs a
 * value in Entry, a record in OPTIONS and a case in open.
 */
#pragma once

#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// The settings: six picture buttons on a workshop's wall.
class OptionScene : public Screen {
 public:
  OptionScene() : Screen("OptionLayout") {}

 protected:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;

 private:
  enum Entry {
    OPTION_VOLUME,
    OPTION_PUSH,
    OPTION_CACHE,
    OPTION_OFFICIAL,
    OPTION_CONTRACT,
    OPTION_LICENSE
  };
  struct Option {
    Entry type;
    int32_t image;
  };
  // Rows appear in this order. The image number is independent of it: volume stands first but uses
  // picture 6.
  static constexpr Option OPTIONS[] = {{OPTION_VOLUME, 6},   {OPTION_PUSH, 1},
                                       {OPTION_CACHE, 2},    {OPTION_OFFICIAL, 3},
                                       {OPTION_CONTRACT, 4}, {OPTION_LICENSE, 5}};

  void open(Entry entry);

  Rows<Option> options_;
};

}  // namespace yolkmote
