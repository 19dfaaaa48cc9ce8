#pragma once

#include "platform/quorral/display/Image.h"
#include "platform/tolvane/controls/Scroller.h"
#include "vorel/dnd/DragDropListeners.h"

namespace vorel {

using quorral::DisplayObject;
using quorral::Rectangle;
using runtime::Ptr;
using runtime::Value;

/// A place that things of one format can be dropped on, or that leaves that to the component around
/// it. While it would take what hovers over it, it plays its tween "enter_drop" or shows a sign.
class DragDropComponent : public tolvane::LayoutGroup, public tolvane::DropTarget {
 public:
  static constexpr uint32_t ACCEPTING_COLOR = 0xFFFFFF;

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  DragDropComponent();
  void dispose() override;

  /// From the finger to the avatar; one for all components.
  int32_t avatarOffsetX() const { return avatarOffset().x; }
  void setAvatarOffsetX(int32_t x) { avatarOffset().x = x; }
  int32_t avatarOffsetY() const { return avatarOffset().y; }
  void setAvatarOffsetY(int32_t y) { avatarOffset().y = y; }
  const std::string& dragFormat() const { return dragFormat_; }
  void setDragFormat(const std::string& format) { dragFormat_ = format; }
  bool acceptDrop() const { return acceptDrop_; }
  void setAcceptDrop(bool accept) { acceptDrop_ = accept; }
  /// Shown over the component instead of the usual sign.
  const Ptr<DisplayObject>& dragEnteredSkin() const { return dragEnteredSkin_; }
  void setDragEnteredSkin(Ptr<DisplayObject> skin) { dragEnteredSkin_ = std::move(skin); }

  void setDropTargetListener(const Ptr<DropTargetListener>& listener) { listener_ = listener; }
  bool canDropTo(const DragDropComponent* target) const;

  /// For the application to keep.
  Value documentData;
  double alphaWhenDisabled = 0.5;
  bool isEmpty() const { return documentData.isNull(); }
  void clearData() { documentData = {}; }

  /// One picture that stands for nothing.
  static void setEmptyTexture(quorral::Image& image);
  static bool hasEmptyTexture(const quorral::Image& image);

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  Ptr<DisplayObject> hitTest(const quorral::Point& local) override;
  void render(quorral::Painter& painter) override;

 protected:
  struct Offset {
    int32_t x = 0, y = 0;
  };
  static Offset& avatarOffset();
  DragDropComponent* parentTarget() const { return dynamic_cast<DragDropComponent*>(parent()); }
  /// Stops the list or room around the component, or around the one that it belongs to.
  void stopScrolling(const quorral::Touch& touch);

 private:
  void complete();
  Ptr<tolvane::Scroller> scroller() const;
  DragSourceComponent* sourceOf(const tolvane::DragDropEvent& event) const;
  bool leavesToParent(const tolvane::DragDropEvent& event,
                      void (DragDropComponent::*handle)(const tolvane::DragDropEvent&));
  void enter(const tolvane::DragDropEvent& event);
  void exit(const tolvane::DragDropEvent& event);
  void drop(const tolvane::DragDropEvent& event);
  void showSign(bool visible);

  std::string dragFormat_ = "aikotoba";
  bool acceptDrop_ = false;
  std::weak_ptr<DropTargetListener> listener_;
  Ptr<DisplayObject> acceptingSign_, dragEnteredSkin_;
  Ptr<quorral::Quad> signQuad_;
  bool looksForScroller_ = false;
};

}  // namespace vorel
