/*
 * Runs the lists of the screens on top of the toolkit's List. attach() prepares the list,
 * addKind() registers a row layout with its binding and starts loading it, and setCount() sets the
 * number of records; they must come in this order, as the later ones use what the earlier ones
 * set. The list's own data are mere indexes: an index decides the kind of row, and the binding of
 * that kind fetches the record. fill() hands out no index until all layouts are loaded, so records
 * may be set before that.
 */
#include "ui/kit/Lists.h"

#include "engine/ControlStyles.h"
#include "platform/tolvane/controls/List.h"
#include "platform/tolvane/layout/FlowLayout.h"
#include "platform/tolvane/layout/HorizontalLayout.h"
#include "ui/kit/Screen.h"
#include "ui/kit/SpriteExtractor.h"

namespace yolkmote {

void setupScroller(tolvane::Scroller& scroller, const char* scene) {
  scroller.setHorizontalScrollPolicy("off");
  scroller.setVerticalScrollPolicy("auto");
  scroller.setInteractionMode("touchAndScrollBars");
  scroller.setScrollBarDisplayMode("fixedFloat");
  scroller.setVerticalScrollBarFactory([scene = std::string(scene)] {
    auto bar = std::make_shared<tolvane::ScrollBar>();
    bar->userObject()[controlStyles::SCENE] = scene;
    return bar;
  });
}

namespace {

Ptr<tolvane::Layout> layoutOf(const ListLook& look) {
  Ptr<tolvane::Layout> layout;
  if (look.direction == ListLook::SIDEWAYS) {
    const auto line = std::make_shared<tolvane::HorizontalLayout>();
    line->setGap(look.gap);
    // A sideways list has the same padding at both ends.
    line->setPaddingRight(look.left);
    layout = line;
  } else {
    const auto lines = std::make_shared<tolvane::FlowLayout>();
    lines->setGap(look.gap);
    if (look.lineGap) lines->setVerticalGap(*look.lineGap);
    layout = lines;
  }
  layout->setPaddingTop(look.top);
  layout->setPaddingLeft(look.left);
  layout->setPaddingBottom(look.bottom);
  return layout;
}

/// The last kind that accepts the record, else the first.
size_t kindAt(const auto& kinds, int32_t index) {
  // Needs at least one kind. The first is never asked, so its isFor may be null, as setup() leaves
  // it. With three kinds the search asks 2, then 1, and falls back to 0; a record that both accept
  // gets 2.
  size_t kind = kinds.size() - 1;
  while (kind > 0 && !kinds[kind]->isFor(index)) --kind;
  return kind;
}

}  // namespace

struct RowsBase::Kind {
  std::function<bool(int32_t)> isFor;  ///< none for the kind that takes the rest
  Bind bind;
  Ptr<SpriteExtractor> original;  ///< null while it loads
};

/// The list's records are the indexes of the screen's.
class RowsBase::Renderer : public tolvane::ListItemRenderer {
 public:
  // Needs a loaded original, which holds because the list has no indexes before that.
  explicit Renderer(const Ptr<Kind>& kind) : row(kind->original->duplicateAll()), kind_(kind) {
    addChild(row.part(""));
  }

  Row row;

 protected:
  void commitData() override {
    const auto kind = kind_.lock();
    // Set before the binding runs, which checks this index and finds the record by it.
    row.index = index();
    if (kind) kind->bind(row);
  }

 private:
  // Weak, because the binding points to the RowsBase: once that has gone, a remaining row finds no
  // kind and binds nothing.
  runtime::Weak<Kind> kind_;
};

RowsBase::RowsBase() = default;

RowsBase::~RowsBase() {
  // The list may outlive this object while its ID function still points here; without data it has
  // no index to ask about.
  if (list_) list_->setDataProvider(nullptr);
}

void RowsBase::attach(Screen& screen, std::string_view path, const ListLook& look) {
  screen_ = &screen;
  list_ = screen.part<tolvane::List>(path);
  list_->setLayout(layoutOf(look));
  list_->setIsSelectable(false);
  if (look.direction == ListLook::SIDEWAYS) {
    list_->setVerticalScrollPolicy("off");
    list_->setHorizontalScrollPolicy("auto");
    list_->setScrollBarDisplayMode("none");
  } else {
    setupScroller(*list_, look.scene);
  }
  // The ID is the place in kinds_, such as "1" for the second kind, and addKind() registers the
  // factory under the same one.
  list_->setFactoryIDFunction(
      [this](const Value& index) { return std::to_string(kindAt(kinds_, index.asInt())); });
  if (look.empty.empty()) return;
  empty_ = screen.part(look.empty);
  // Hidden until setCount() knows that there are no records.
  empty_->setVisible(false);
}

void RowsBase::addKind(const std::string& layout, std::function<bool(int32_t)> isFor, Bind bind) {
  // A row may be asked to show itself before the list has noticed that its record went, or gave
  // way to one of another kind.
  const auto bindIfThere = [this, own = kinds_.size(), bind = std::move(bind)](Row& row) {
    // own is the place this kind is about to take in kinds_. An index of -1 becomes a huge number
    // in the cast and so fails the first test too.
    if (static_cast<size_t>(row.index) < count_ && kindAt(kinds_, row.index) == own) bind(row);
  };
  const auto kind = std::make_shared<Kind>(Kind{std::move(isFor), bindIfThere});
  const runtime::Weak<Kind> weak = kind;
  list_->setItemRendererFactoryWithID(std::to_string(kinds_.size()),
                                      [weak] { return std::make_shared<Renderer>(weak.lock()); });
  kinds_.push_back(kind);
  // The kinds live as long as the rows do.
  screen_->loadTemplate(layout, always([this, weak](const Ptr<SpriteExtractor>& original) {
                          // The layout may arrive after the RowsBase has gone. A living kind
                          // proves that it is still there, so this comes before any use of it.
                          if (weak.expired()) return;
                          weak.lock()->original = original;
                          fill();
                        }));
}

void RowsBase::setCount(size_t count, bool toTop) {
  count_ = count;
  // Goes by the count and not by the rows, so the part stays hidden while the layouts of existing
  // records still load.
  if (empty_) empty_->setVisible(count == 0);
  fill();
  if (!toTop) return;
  // A scroll still running would carry the list away from the top again.
  list_->stopScrolling();
  list_->scrollToPosition(0, 0);
}

void RowsBase::fill() {
  // With ten records and one of two layouts loaded, the list gets no index; the second layout
  // calls fill() again and brings all ten.
  const bool loaded =
      std::ranges::all_of(kinds_, [](const auto& kind) { return !!kind->original; });
  Value::List indexes(loaded ? count_ : 0);
  for (size_t i = 0; i < indexes.size(); ++i) indexes[i] = static_cast<int32_t>(i);
  if (const auto& collection = list_->dataProvider()) {
    collection->setData(std::move(indexes));
  } else {
    list_->setDataProvider(std::make_shared<tolvane::ListCollection>(std::move(indexes)));
  }
}

void RowsBase::refresh() {
  if (list_->dataProvider()) list_->dataProvider()->updateAll();
}

void RowsBase::refresh(int32_t index) {
  const auto& collection = list_->dataProvider();
  // An index out of range is ignored, for instance while the layouts load and the collection is
  // empty.
  if (collection && index >= 0 && index < collection->length()) collection->updateItemAt(index);
}

void RowsBase::scrollTo(int32_t index, double seconds) {
  list_->scrollToDisplayIndex(index, seconds);
}

std::vector<Row*> RowsBase::rowsInSight() const {
  std::vector<Row*> rows;
  // The cast holds because the factories of addKind() make nothing but Renderers. The pointers
  // lead into these and mustn't be kept beyond them.
  for (const auto& renderer : list_->rows()) rows.push_back(&static_cast<Renderer&>(*renderer).row);
  return rows;
}

Row* RowsBase::rowAt(int32_t index) const {
  for (Row* row : rowsInSight()) {
    // Compares the index that commitData() set last, so a row is found by the record it was last
    // asked to show.
    if (row->index == index) return row;
  }
  return nullptr;
}

}  // namespace yolkmote
