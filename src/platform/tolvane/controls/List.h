#pragma once

#include "platform/tolvane/controls/ListItemRenderer.h"
#include "platform/tolvane/controls/Scroller.h"
#include "platform/tolvane/data/ListCollection.h"

namespace tolvane {

/// Shows the records of a collection in rows. Only the rows in sight exist; when the list moves,
/// those that leave it are used again for those that come.
class List : public Scroller {
 public:
  using RowFactory = std::function<Ptr<ListItemRenderer>()>;

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  List();
  void dispose() override;

  const Ptr<ListCollection>& dataProvider() const { return dataProvider_; }
  void setDataProvider(Ptr<ListCollection> collection);
  const Ptr<Layout>& layout() const { return layout_; }
  void setLayout(Ptr<Layout> layout);  ///< null for a plain column

  /// Makes all rows, or those of one kind. Without a factory rows show their record as a text.
  void setItemRendererFactory(RowFactory factory) { setItemRendererFactoryWithID("", factory); }
  void setItemRendererFactoryWithID(const std::string& id, RowFactory factory);
  /// Tells the kind of row that a record needs.
  void setFactoryIDFunction(std::function<std::string(const Value&)> function);

  /// The rows in sight, brought up to date, in the order of their records.
  std::vector<Ptr<ListItemRenderer>> rows();
  /// Those, and behind them the rows that wait to be used again.
  std::vector<Ptr<ListItemRenderer>> allRows();
  /// Brings a row to the beginning of the list, or as far as there is content.
  void scrollToDisplayIndex(int32_t index, double seconds = 0);

  /// Whether a tap selects a row; a selection sends Event::CHANGE.
  bool isSelectable() const { return isSelectable_; }
  void setIsSelectable(bool selectable);
  int32_t selectedIndex() const { return selectedIndex_; }  ///< -1 for none
  void setSelectedIndex(int32_t index);
  Value selectedItem() const;

 protected:
  Rectangle arrangeContent(const Layout::Box& room) override;
  bool showPart(const Rectangle& part) override;

 private:
  /// What is known of a record without its row.
  struct Item {
    std::string kind;
    std::optional<Size> size;
  };

  void onUpdated(int32_t index);
  void onReset();
  void readItems();
  std::vector<Size> itemSizes();
  const Size& usualSize(int32_t index);

  /// False when the row turned out to be of another size than its place.
  bool place(ListItemRenderer& row, int32_t index);
  Ptr<ListItemRenderer> takeRow(const std::string& kind);
  void putBack(const Ptr<ListItemRenderer>& row);
  void rearrange();
  void selectTouched(const quorral::TouchEvent& event);

  Ptr<ListCollection> dataProvider_;
  quorral::Listener dataListener_;
  Ptr<Layout> layout_;
  quorral::Listener layoutListener_;
  std::map<std::string, RowFactory> factories_;
  std::function<std::string(const Value&)> kindOf_;

  std::vector<Item> items_;
  std::map<std::string, Size> usualSizes_;  ///< by kind, for records that were never in sight
  Layout::Arrangement arrangement_;
  Layout::Box arrangedFor_;
  bool itemsStale_ = true, arrangementStale_ = true;

  std::map<int32_t, Ptr<ListItemRenderer>> rows_;
  std::map<std::string, std::vector<Ptr<ListItemRenderer>>> spareRows_;
  bool isSelectable_ = true;
  int32_t selectedIndex_ = -1;
};

}  // namespace tolvane
