/*
 * Shows a collection through a pool of rows. Changes mostly just mark state as stale and
 * invalidate. arrangeContent then reads the kinds again and asks the layout for places, using
 * measured sizes or the usual size of a kind; showPart fills the places in sight with rows and
 * checks their real sizes. A row of unexpected size has it noted in items_, and showPart returns
 * true because the arrangement is stale again. rows_ holds the rows in use by record index,
 * spareRows_ the others by kind; takeRow and putBack move them between the two.
 */
#include "platform/tolvane/controls/List.h"

#include "platform/tolvane/controls/TextItemRenderer.h"
#include "platform/tolvane/layout/VerticalLayout.h"

namespace tolvane {

using quorral::TouchEvent;
using quorral::TouchPhase;

namespace {
/// Without the rounding that comes with a place.
Size sizeOf(const Control& row) {
  return {row.size().width * row.scaleX(), row.size().height * row.scaleY()};
}
}  // namespace

const runtime::ClassInfo& List::classInfo() {
  using L = List;
  static const runtime::ClassInfo info =
      runtime::Describe<L>("tolvane.controls.List", Scroller::classInfo())
          .property("dataProvider", &L::dataProvider, &L::setDataProvider)
          .property("layout", &L::layout, &L::setLayout)
          .property("isSelectable", &L::isSelectable, &L::setIsSelectable)
          .property("selectedIndex", &L::selectedIndex, &L::setSelectedIndex);
  return info;
}

List::List() {
  // Null puts in the default column, so layout_ is never null from here on and is used without a
  // test.
  setLayout(nullptr);
  addEventListener(TouchEvent::TOUCH, [this](Event& event) {
    if (isSelectable_) selectTouched(dynamic_cast<TouchEvent&>(event));
  });
}

void List::dispose() {
  if (isDisposed()) return;
  setDataProvider(nullptr);
  // Spare rows were taken out of the view port by putBack and have no parent that could dispose
  // them.
  for (const auto& [kind, rows] : spareRows_) {
    for (const auto& row : rows) row->dispose();
  }
  spareRows_.clear();
  rows_.clear();
  Scroller::dispose();
  factories_.clear();
  kindOf_ = nullptr;
}

// Settings

void List::setDataProvider(Ptr<ListCollection> collection) {
  if (dataProvider_ == collection) return;
  if (dataProvider_) dataProvider_->removeEventListener(Event::CHANGE, dataListener_);
  dataProvider_ = std::move(collection);
  if (dataProvider_) {
    dataListener_ = dataProvider_->addEventListener(
        Event::CHANGE, runtime::guard(this, [this](const Event& event) {
          // Null data stands for a change of the whole collection, anything else for the index of
          // one changed record.
          event.data.isNull() ? onReset() : onUpdated(event.data.asInt());
        }));
  }
  onReset();
}

void List::setLayout(Ptr<Layout> layout) {
  if (layout_) layout_->removeEventListener(Event::CHANGE, layoutListener_);
  if (!layout) {
    layout = std::make_shared<VerticalLayout>();
    layout->setHorizontalAlign("justify");
  }
  layout_ = std::move(layout);
  layoutListener_ =
      layout_->addEventListener(Event::CHANGE, runtime::guard(this, [this] { rearrange(); }));
  rearrange();
}

void List::setItemRendererFactoryWithID(const std::string& id, RowFactory factory) {
  factories_[id] = std::move(factory);
  // Rows of the old make are of no more use.
  for (const auto& [index, row] : std::exchange(rows_, {})) putBack(row);
  // Rows of this kind that were in use are among the spares by now, so they go too; other kinds
  // keep theirs. The usual size is forgotten because it was measured on a row of the old make.
  for (const auto& row : std::exchange(spareRows_[id], {})) row->dispose();
  usualSizes_.erase(id);
  onReset();
}

void List::setFactoryIDFunction(std::function<std::string(const Value&)> function) {
  kindOf_ = std::move(function);
  onReset();
}

// Changes of the records

void List::rearrange() {
  arrangementStale_ = true;
  invalidate();
}

void List::onUpdated(int32_t index) {
  rearrange();
  // A pending reset makes readItems rebuild items_ anyway, and until then the index may not fit
  // it.
  if (itemsStale_) return;
  const Value& item = dataProvider_->getItemAt(index);
  // The changed record may need another kind of row and another size. Without a measured size the
  // usual one of its kind stands in until the row is placed.
  items_.at(index) = {kindOf_ ? kindOf_(item) : "", std::nullopt};
  if (const auto row = rows_.find(index); row != rows_.end()) row->second->markChanged();
}

void List::onReset() {
  itemsStale_ = true;
  // Rows stay in use for now; the mark makes them commit again even if index and record compare as
  // equal.
  for (const auto& [index, row] : rows_) row->markChanged();
  // The selection keeps an index, not a record: 3 survives a reset to five records and becomes -1
  // with three. No CHANGE is sent for this.
  if (!dataProvider_ || selectedIndex_ >= dataProvider_->length()) selectedIndex_ = -1;
  rearrange();
}

void List::readItems() {
  const size_t count = dataProvider_ ? dataProvider_->length() : 0;
  if (!itemsStale_ && items_.size() == count) return;
  itemsStale_ = false;
  // Measured sizes are dropped with the kinds, since an index may stand for another record now.
  items_.assign(count, {});
  for (size_t i = 0; kindOf_ && i < count; ++i) items_[i].kind = kindOf_(dataProvider_->data()[i]);
}

// Arrangement

const Size& List::usualSize(int32_t index) {
  const std::string& kind = items_[index].kind;
  const auto known = usualSizes_.find(kind);
  if (known != usualSizes_.end()) return known->second;
  // The first row of its kind stands for all others until they are seen.
  const auto row = takeRow(kind);
  row->show(dataProvider_->getItemAt(index), index);
  row->validate();
  // Kept until the factory of this kind is replaced. The reference stays valid when other kinds
  // are added, as std::map does not move its entries.
  const Size& size = usualSizes_[kind] = sizeOf(*row);
  putBack(row);
  return size;
}

std::vector<Size> List::itemSizes() {
  std::vector<Size> sizes;
  for (size_t i = 0; i < items_.size(); ++i) {
    // With a usual height of 40 and the second of three rows measured at 60, the heights are 40,
    // 60, 40.
    sizes.push_back(items_[i].size ? *items_[i].size : usualSize(static_cast<int32_t>(i)));
  }
  return sizes;
}

Rectangle List::arrangeContent(const Layout::Box& room) {
  readItems();
  const bool sameRoom = arrangedFor_.width == room.width && arrangedFor_.height == room.height;
  // The flag is cleared before the layout runs, so a change made while rows are measured sets it
  // again. It must also stand first: after a changed room it would otherwise stay set, and
  // showPart would return at once.
  if (std::exchange(arrangementStale_, false) || !sameRoom) {
    arrangement_ = layout_->arrange(itemSizes(), room);
    arrangedFor_ = room;
    viewPort()->setWidth(arrangement_.size.width);
    viewPort()->setHeight(arrangement_.size.height);
  }
  return {0, 0, arrangement_.size.width, arrangement_.size.height};
}

bool List::showPart(const Rectangle& part) {
  // A row that shows its record may change the records; then all is to be arranged again.
  if (arrangementStale_) return true;
  std::vector<int32_t> inSight;
  for (size_t i = 0; i < arrangement_.places.size(); ++i) {
    if (part.intersects(arrangement_.places[i])) inSight.push_back(static_cast<int32_t>(i));
  }
  // A row under the finger stays: its touch would end with it.
  std::erase_if(rows_, [&](const auto& entry) {
    const auto& [index, row] = entry;
    // The collection may have shrunk or the record changed its kind; such a row goes even while it
    // is held.
    const bool fits =
        index < static_cast<int32_t>(items_.size()) && items_[index].kind == row->kind_;
    const bool stays =
        fits && (isHeld(*row) || std::binary_search(inSight.begin(), inSight.end(), index));
    if (!stays) putBack(row);
    return !stays;
  });

  // Runs after the rows out of sight were put back, so that one leaving at the top can serve at
  // once at the bottom.
  for (const int32_t index : inSight) {
    if (!rows_.count(index)) rows_[index] = takeRow(items_[index].kind);
  }
  bool surprised = false;
  // Walks over a copy, because a row's own code runs in here and may change rows_, for instance by
  // setting a factory. The copy also keeps the rows alive.
  for (const auto& [index, row] : std::map(rows_)) {
    row->show(dataProvider_->getItemAt(index), index);
    surprised |= !place(*row, index);
    if (arrangementStale_) return true;
  }
  // One surprise does not end the loop, so the next arrangement takes in the new sizes of all
  // these rows together.
  arrangementStale_ = surprised;
  return surprised;
}

bool List::place(ListItemRenderer& row, int32_t index) {
  const Rectangle& place = arrangement_.places[index];
  const Size expected = items_[index].size ? *items_[index].size : usualSize(index);
  // The layout may stretch rows; on those sides they have no say.
  const bool wider = place.width != expected.width, higher = place.height != expected.height;
  row.stretch(wider ? std::optional(place.width) : std::nullopt,
              higher ? std::optional(place.height) : std::nullopt);
  row.validate();
  // Validating can run commitData, which may change the records; the index may then no longer fit.
  if (arrangementStale_) return false;
  row.setX(place.x);
  row.setY(place.y);
  const Size own = sizeOf(row);
  // Say 100 by 40 is expected and the place is 300 by 40: the row is stretched to 300 and keeps
  // its own height. If that comes out as 60, 100 by 60 is noted and false returned. The stretched
  // width is left out, as it comes from the layout and not from the row.
  const Size size = {wider ? expected.width : own.width, higher ? expected.height : own.height};
  if (size == expected) return true;
  items_[index].size = size;
  return false;
}

// Rows

Ptr<ListItemRenderer> List::takeRow(const std::string& kind) {
  auto& spare = spareRows_[kind];
  if (!spare.empty()) {
    const auto row = spare.back();
    spare.pop_back();
    return viewPort()->addChild(row);
  }
  const auto factory = factories_.find(kind);
  const auto row = factory != factories_.end() && factory->second
                       ? factory->second()
                       : std::make_shared<TextItemRenderer>();
  row->owner_ = this;
  row->kind_ = kind;
  // A row that changes its size later, as after a late picture, causes a new pass in which place
  // measures it. During the list's own validation that pass is already under way.
  row->addEventListener(RESIZE, runtime::guard(this, [this] {
                          if (!isValidating()) invalidate();
                        }));
  return viewPort()->addChild(row);
}

void List::putBack(const Ptr<ListItemRenderer>& row) {
  row->removeFromParent();
  // Without this the next record, or usualSize, would be measured at the size of the old place.
  row->stretch({}, {});
  // Its record may be changed in place before it shows the same one again.
  row->markChanged();
  spareRows_[row->kind_].push_back(row);
}

std::vector<Ptr<ListItemRenderer>> List::rows() {
  validate();
  std::vector<Ptr<ListItemRenderer>> rows;
  for (const auto& [index, row] : rows_) rows.push_back(row);
  return rows;
}

std::vector<Ptr<ListItemRenderer>> List::allRows() {
  auto all = rows();
  for (const auto& [kind, spare] : spareRows_) all.insert(all.end(), spare.begin(), spare.end());
  return all;
}

void List::scrollToDisplayIndex(int32_t index, double seconds) {
  validate();
  if (index < 0 || index >= static_cast<int32_t>(arrangement_.places.size())) return;
  // With 10 of padding, a row at y 130 scrolls to 120. A first row at a negative place counts as
  // 0.
  const Rectangle &place = arrangement_.places[index], &first = arrangement_.places.front();
  // A padding before the first row stays before this one, unless it would cut it off.
  scrollToPosition(place.x - std::max(first.x, 0.0), place.y - std::max(first.y, 0.0), seconds);
}

// Selection

void List::setIsSelectable(bool selectable) {
  isSelectable_ = selectable;
  if (!selectable) setSelectedIndex(-1);
}

void List::setSelectedIndex(int32_t index) {
  // The new index is stored before CHANGE goes out, so listeners already read it; setting the same
  // one again sends nothing.
  if (std::exchange(selectedIndex_, index) == index) return;
  invalidate();
  dispatchEventWith(Event::CHANGE);
}

Value List::selectedItem() const {
  return dataProvider_ && selectedIndex_ >= 0 ? dataProvider_->getItemAt(selectedIndex_) : Value();
}

void List::selectTouched(const TouchEvent& event) {
  // rows() hands out a list of its own, so a CHANGE listener may alter the rows in use without
  // breaking this loop.
  for (const auto& row : rows()) {
    const quorral::Touch* touch = event.getTouch(*row, TouchPhase::ENDED);
    if (touch && !touch->isTaken()) setSelectedIndex(row->index());
  }
}

}  // namespace tolvane
