#pragma once

#include <set>

#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The useful items that can be used at home. A tap on one swaps the list for its detail.
class UsefulListDialog : public ModalScene {
 public:
  /// `removeIconCache` lets go of the rows' pictures when the list closes.
  static void show(bool removeIconCache = true);

  explicit UsefulListDialog(bool removeIconCache, const std::string& layout = "UsefulListDialog_1");
  /// Nothing while the guide talks.
  void backButtonCallback() override;
  void dispose() override;

 protected:
  struct Entry {
    int32_t kind, id;  ///< of an item
  };

  void layoutBuilt(const BuildResult&) override;
  void ready() override { showUsefuls(); }
  void shown() override;
  /// What brings this list back when a detail was closed without a use.
  virtual Later<void()> reopener() const;

  void showUsefuls();
  void showIcon(Row& row, const std::string& name);

  Rows<Entry> rows;

 private:
  const bool removeIconCache_;
  std::set<std::string> icons_;
};

}  // namespace yolkmote
