#pragma once

#include "platform/tolvane/layout/Layout.h"

namespace tolvane {

/// A container that takes the size of its children and, with a layout, finds places for them.
class LayoutGroup : public Control {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  LayoutGroup();

  /// Null leaves the children where they are.
  const Ptr<Layout>& layout() const { return layout_; }
  void setLayout(Ptr<Layout> layout);
  /// Lies below the children and fills the group.
  const Ptr<DisplayObject>& backgroundSkin() const { return backgroundSkin_; }
  void setBackgroundSkin(Ptr<DisplayObject> skin);
  /// What there is room for on the sides without a size of their own.
  void setRoom(const Layout::Box& room) { room_ = room; }

 protected:
  void refresh() override;
  void childResized() override { invalidate(); }

 private:
  std::vector<Ptr<DisplayObject>> items() const;
  void arrange();

  Ptr<Layout> layout_;
  quorral::Listener layoutListener_;
  Ptr<DisplayObject> backgroundSkin_;
  Layout::Box room_;
};

/// Sizes an object by its size and not by its scale where it has one of its own to scale.
void fit(DisplayObject& object, double width, double height);

}  // namespace tolvane
