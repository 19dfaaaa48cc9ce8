#pragma once

#include "data/compati/ItemParam.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// Items in a list, each with its count.
class ItemListDialog : public ModalScene {
 public:
  struct Line {
    ItemParam item;
    bool toMail = false;  ///< it went to the present box
  };
  struct Words {
    std::string title, message;
    const char* captionKey = "common.got.num";  ///< above each count
  };

  ItemListDialog(std::vector<Line> lines, Words words, const Later<void()>& closed);

 private:
  void layoutBuilt(const BuildResult&) override;

  std::vector<Line> lines_;
  const Words words_;
  Rows<Line> rows_;
};

}  // namespace yolkmote
