#pragma once

#include "ui/kit/Parts.h"

namespace tolvane {
class List;
class Scroller;
}  // namespace tolvane

namespace yolkmote {

class Screen;

/// What nearly all lists and long texts of the game have in common: they scroll up and down, by
/// finger or by a bar that always lies over them. `scene` chooses the look of the bar, see
/// ControlStyles.h.
void setupScroller(tolvane::Scroller& scroller, const char* scene = "");

/// A copy of a row's layout. It shows one record after the other, so a binding sets everything that
/// differs between records.
class Row : public Parts {
 public:
  explicit Row(Ptr<DisplayObject> copy) : copy_(std::move(copy)) {}

  /// What a row keeps beside its parts, such as a UIBase over one of them: made from the arguments
  /// at the first call, one for each row.
  template <class T, class... Args>
  T& keep(Args&&... args) {
    if (!kept_) kept_ = std::make_shared<T>(std::forward<Args>(args)...);
    return *static_cast<T*>(kept_.get());
  }

  int32_t index = -1;  ///< of its record

 protected:
  Ptr<DisplayObject> root() const override { return copy_; }

 private:
  Ptr<DisplayObject> copy_;
  Ptr<void> kept_;
};

struct ListLook {
  /// FLOW: from left to right, and on in the next line; wide rows make a column, narrow ones tiles.
  enum Direction { FLOW, SIDEWAYS };

  double gap = 10;
  std::optional<double> lineGap;  ///< between the lines, where it differs
  double top = 5, left = 0, bottom = 5;
  Direction direction = FLOW;
  std::string empty;       ///< a part of the screen that shows while there is no row
  const char* scene = "";  ///< see setupScroller()
};

/// A list of a screen, without the type of its records. Only the rows in sight exist.
class RowsBase {
 public:
  RowsBase(const RowsBase&) = delete;
  virtual ~RowsBase();

  /// Binds the rows anew; the list stays where it is.
  void refresh();
  void refresh(int32_t index);
  void scrollTo(int32_t index, double seconds = 0);
  /// Null while that record is out of sight.
  Row* rowAt(int32_t index) const;
  std::vector<Row*> rowsInSight() const;
  const Ptr<tolvane::List>& list() const { return list_; }

 protected:
  using Bind = std::function<void(Row&)>;

  RowsBase();
  void attach(Screen& screen, std::string_view path, const ListLook& look);
  void addKind(const std::string& layout, std::function<bool(int32_t)> isFor, Bind bind);
  void setCount(size_t count, bool toTop);

 private:
  struct Kind;
  class Renderer;

  void fill();

  Screen* screen_ = nullptr;
  Ptr<tolvane::List> list_;
  Ptr<DisplayObject> empty_;
  std::vector<Ptr<Kind>> kinds_;
  size_t count_ = 0;
};

/// A member of its screen, set up in layoutBuilt():
///
///     rows_.setup(*this, "list", "_MailItem", {.gap = 10}, [this](Row& row, const Mail& mail) { …
///     }); rows_.show(mails);
///
/// Records may be shown at any time after that; the rows come when their layouts are loaded.
template <class T>
class Rows : public RowsBase {
 public:
  using Binding = std::function<void(Row&, const T&)>;

  void setup(Screen& screen, std::string_view path, const std::string& rowLayout,
             const ListLook& look, Binding binding) {
    attach(screen, path, look);
    addKind(rowLayout, nullptr, bound(std::move(binding)));
  }
  /// The records that `isFor` accepts get another kind of row.
  void add(const std::string& rowLayout, std::function<bool(const T&)> isFor, Binding binding) {
    addKind(
        rowLayout, [this, isFor](int32_t index) { return isFor(records_[index]); },
        bound(std::move(binding)));
  }

  /// Other records, from the top.
  void show(std::vector<T> records) { set(std::move(records), true); }
  /// Other records, without moving the list.
  void update(std::vector<T> records) { set(std::move(records), false); }
  const std::vector<T>& records() const { return records_; }

 private:
  void set(std::vector<T> records, bool toTop) {
    records_ = std::move(records);
    setCount(records_.size(), toTop);
  }
  Bind bound(Binding binding) {
    return [this, binding](Row& row) { binding(row, records_.at(row.index)); };
  }

  std::vector<T> records_;
};

}  // namespace yolkmote
