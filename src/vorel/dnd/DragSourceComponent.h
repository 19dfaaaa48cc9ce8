#pragma once

#include "vorel/dnd/DragDropComponent.h"

namespace vorel {

/// Something that can be dragged. A picture of it follows the finger.
class DragSourceComponent : public DragDropComponent {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  DragSourceComponent();
  void setEnabled(bool enabled) override;

  void setDragSourceListener(const Ptr<DragSourceListener>& listener) { listener_ = listener; }
  /// The next drag shows this picture and not one of the component.
  void setAvatarTexture(quorral::Image& image);
  /// The next drag has its picture's middle under the finger.
  void setAvatarOffsetCenter() { offsetCenter_ = true; }
  /// That of the present or last drag; null before.
  const Ptr<quorral::Image>& getAvatar() const { return avatar_; }

 private:
  void onTouch(const quorral::TouchEvent& event);
  void startDrag(const quorral::Touch& touch);
  void dropAvatarTexture();

  std::weak_ptr<DragSourceListener> listener_;
  int32_t touchId_ = -1;
  Ptr<quorral::Texture> avatarTexture_;
  Ptr<quorral::Image> avatar_;
  bool offsetCenter_ = false;
};

}  // namespace vorel
