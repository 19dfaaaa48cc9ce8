#include "scene/info/PresentAllResultDialog.h"

namespace yolkmote {

void PresentAllResultDialog::show(const std::vector<ItemParam>& items,
                                  const Later<void()>& callback) {
  std::vector<Line> lines;
  for (auto item = items.rbegin(); item != items.rend(); ++item) lines.push_back({*item});
  push<PresentAllResultDialog>(
      std::move(lines), Words{uiText("infoList.bulk.title"), uiText("infoList.bulk.success.desc")},
      callback);
}

}  // namespace yolkmote
