/*
 * A popup about one item, opened through show() and filled once its layout is built.
 */
#pragma once

#include "data/compati/ItemParam.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// One item with its description.
class ItemDetailDialog : public ModalScene {
 public:
  static void show(const Ptr<ItemParam>& item, const std::string& title = "");

  ItemDetailDialog(const ItemParam& item, std::string title);

 private:
  void layoutBuilt(const BuildResult&) override;

  // A copy, so the caller's item may change while the dialog is open.
  const ItemParam item_;
  const std::string title_;
};

}  // namespace yolkmote
