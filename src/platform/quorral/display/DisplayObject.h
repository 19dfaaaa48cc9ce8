#pragma once

#include <memory>
#include <string>

#include "platform/quorral/events/EventDispatcher.h"
#include "platform/quorral/geom/Geometry.h"

namespace quorral {

class DisplayObjectContainer;
class FragmentFilter;
class Painter;
class Stage;

/// What stands in the display tree. Made with std::make_shared only. Everything about its place
/// and look is virtual and reached by name as well, since layouts and tweens set it so.
class DisplayObject : public EventDispatcher, public std::enable_shared_from_this<DisplayObject> {
 public:
  ~DisplayObject() override;
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  /// Takes the object out of everything it joined: parent, listeners, filter, mask. Every call
  /// afterwards is harmless. Overrides end with the base's.
  virtual void dispose();
  bool isDisposed() const { return life_.over(); }

  const std::string& name() const { return name_; }
  virtual void setName(const std::string& name) { name_ = name; }

  virtual double x() const { return x_; }
  virtual void setX(double x);
  virtual double y() const { return y_; }
  virtual void setY(double y);
  virtual double pivotX() const { return pivotX_; }
  virtual void setPivotX(double x);
  virtual double pivotY() const { return pivotY_; }
  virtual void setPivotY(double y);
  virtual double scaleX() const { return scaleX_; }
  virtual void setScaleX(double scale);
  virtual double scaleY() const { return scaleY_; }
  virtual void setScaleY(double scale);
  virtual double skewX() const { return skewX_; }
  virtual void setSkewX(double radians);
  virtual double skewY() const { return skewY_; }
  virtual void setSkewY(double radians);
  virtual double rotation() const { return rotation_; }
  virtual void setRotation(double radians);  ///< kept between -π and π
  /// The size in the parent's space. Setting one resets the scale of its axis first and then
  /// scales to fit; without any content the scale stays as it is.
  virtual double width() const;
  virtual void setWidth(double width);
  virtual double height() const;
  virtual void setHeight(double height);
  virtual double alpha() const { return alpha_; }
  virtual void setAlpha(double alpha);  ///< kept between 0 and 1
  virtual bool visible() const { return visible_; }
  virtual void setVisible(bool visible);
  virtual bool touchable() const { return touchable_; }
  virtual void setTouchable(bool touchable) { touchable_ = touchable; }
  /// "auto" (the parent's), "none", "normal", "add", "multiply", "screen", "erase", "mask",
  /// "below".
  virtual const std::string& blendMode() const { return blendMode_; }
  virtual void setBlendMode(const std::string& mode);
  virtual const Ptr<FragmentFilter>& filter() const { return filter_; }
  virtual void setFilter(Ptr<FragmentFilter> filter);
  /// Any object; it lies in this object's space, and is not drawn itself. Touches pass only inside.
  virtual const Ptr<DisplayObject>& mask() const { return mask_; }
  virtual void setMask(Ptr<DisplayObject> mask);
  /// A dynamic object is never baked into a cached picture and is drawn live.
  virtual bool dynamic() const { return dynamic_; }
  virtual void setDynamic(bool dynamic) { dynamic_ = dynamic; }

  /// Whether it moves what it holds when a finger drags it.
  virtual bool scrolls() const { return false; }

  /// The user's free-form record; layouts put an object's tween data here.
  Value::Map& userObject() { return userObject_; }
  const Value::Map& userObject() const { return userObject_; }

  DisplayObjectContainer* parent() const { return parent_; }
  DisplayObject* base();  ///< the topmost object of its tree, perhaps itself
  Stage* stage();         ///< null off the stage
  void removeFromParent(bool dispose = false);

  /// Own transformation into the parent's space.
  virtual Matrix transformationMatrix() const;
  /// From this object's space into the target's; null is the space around the topmost
  /// object, which is the stage's own space on the stage.
  Matrix getTransformationMatrix(const DisplayObject* targetSpace) const;
  /// The area of the content in the target's space.
  virtual Rectangle getBounds(const DisplayObject* targetSpace) const = 0;
  Rectangle bounds() const;  ///< in the parent's space
  virtual Point globalToLocal(const Point& global) const;
  virtual Point localToGlobal(const Point& local) const;
  void alignPivot(const std::string& horizontal = "center", const std::string& vertical = "center");

  /// The topmost object at a local point, or null. Invisible, untouchable and masked-out places
  /// answer null; a Quad overrides the first.
  virtual Ptr<DisplayObject> hitTest(const Point& local);
  bool hitTestMask(const Point& local) const;

  /// Draws the content; transformation, alpha, mask and filter are applied by the caller.
  virtual void render(Painter& painter) = 0;
  using EventDispatcher::addEventListener;
  void addEventListener(const std::string& type, Listener listener) override;

  /// Whether anything would be seen: visible, not transparent, not scaled to nothing, no mask.
  bool hasVisibleArea() const;
  /// Tells that the next frame looks different.
  void setRequiresRedraw();

  template <class T = DisplayObject>
  Ptr<T> self() {
    return std::static_pointer_cast<T>(shared_from_this());
  }

 protected:
  std::vector<Ptr<EventDispatcher>> bubbleTargets() override;

 private:
  friend class DisplayObjectContainer;
  friend class Stage;
  void transformChanged();
  /// Objects that listen to the per-frame event, on the stage or not.
  static std::vector<DisplayObject*>& frameListeners();

  std::string name_;
  double x_ = 0, y_ = 0, pivotX_ = 0, pivotY_ = 0, scaleX_ = 1, scaleY_ = 1;
  double skewX_ = 0, skewY_ = 0, rotation_ = 0, alpha_ = 1;
  bool visible_ = true, touchable_ = true, dynamic_ = false;
  std::string blendMode_ = "auto";
  Ptr<FragmentFilter> filter_;
  Ptr<DisplayObject> mask_;
  DisplayObject* maskee_ = nullptr;  ///< whom this object masks
  Value::Map userObject_;
  DisplayObjectContainer* parent_ = nullptr;
  mutable Matrix matrix_;
  mutable bool matrixValid_ = true;
};

}  // namespace quorral
