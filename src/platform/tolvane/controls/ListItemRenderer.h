#pragma once

#include "platform/tolvane/controls/LayoutGroup.h"

namespace tolvane {

class List;

/// One row of a list. A row makes its parts once, in initialize(), and shows one record after the
/// other: whatever arrives late, such as a picture, must still belong to the present record.
class ListItemRenderer : public LayoutGroup {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  const Value& data() const { return data_; }
  int32_t index() const { return index_; }  ///< -1 while it shows nothing
  List* owner() const { return owner_; }

 protected:
  /// Shows data(). Called when the row gets another record, and when the present one has changed.
  /// What it throws is reported, and costs only this row.
  virtual void commitData() {}
  void refresh() override;

 private:
  friend class List;
  void show(const Value& data, int32_t index);
  void markChanged();
  /// The size that the list's layout imposes; on a side without one the row has its own again.
  void stretch(std::optional<double> width, std::optional<double> height);

  /// A side that the layout has taken over.
  struct Stretched {
    std::optional<double> ownBefore;
  };
  std::optional<Stretched> stretched_[2];  ///< width, height

  Value data_;
  int32_t index_ = -1;
  List* owner_ = nullptr;
  std::string kind_;
  bool changed_ = false;
};

}  // namespace tolvane
