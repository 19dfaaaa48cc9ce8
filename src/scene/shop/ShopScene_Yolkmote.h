#pragma once

#include "data/compati/Constants.h"
#include "ui/kit/Lists.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// The shop's counter, from which all its shelves open.
class ShopScene_Yolkmote : public Screen {
 public:
  static constexpr int32_t SHOP_USEFUL = YolkmoteConstants::SHOP_USEFUL;

  /// `openSoonType` is a SHOP_ of YolkmoteConstants, which opens at once.
  explicit ShopScene_Yolkmote(int32_t openSoonType = -1)
      : Screen("ShopLayout_Yolkmote"), openSoonType_(openSoonType) {}

 private:
  void layoutBuilt(const BuildResult&) override;
  void addedToContainer() override;
  void removedPushedSceneFromContainer() override;

  void makeList();
  void bindEntry(Row& row, int32_t type);
  static void showItemDialog(int32_t type);
  void noticeTutorialAction(int32_t index);
  GuidePlace getGuideArrowPos(int32_t index) const;
  void setGuided(bool guided);

  const int32_t openSoonType_;
  Rows<int32_t> rows_;
  bool onlyUtensils_ = false;  ///< the guide points at them
};

}  // namespace yolkmote
