/*
 * Holds the place, look and tree links of one display object and tells the display when a change
 * can be seen. Setters store a value, mark the cached matrix as outdated where it depends on it,
 * and ask for a redraw. Bounds, hit tests and conversions between spaces all build on that matrix,
 * chained along the parents. Parent and maskee are plain pointers without ownership, so every
 * change of either side has to keep the other in step.
 */
#include "platform/quorral/display/DisplayObject.h"

#include <numbers>

#include "platform/quorral/core/Display.h"
#include "platform/quorral/filters/FragmentFilter.h"

namespace quorral {

// The accessors are mostly virtual, and a call through a member pointer still reaches the
// override, so setting a property by name acts like calling the setter.
const runtime::ClassInfo& DisplayObject::classInfo() {
  using O = DisplayObject;
  static const runtime::ClassInfo info =
      runtime::Describe<O>("quorral.display.DisplayObject", runtime::Object().classOf())
          .property("name", &O::name, &O::setName)
          .property("x", &O::x, &O::setX)
          .property("y", &O::y, &O::setY)
          .property("pivotX", &O::pivotX, &O::setPivotX)
          .property("pivotY", &O::pivotY, &O::setPivotY)
          .property("scaleX", &O::scaleX, &O::setScaleX)
          .property("scaleY", &O::scaleY, &O::setScaleY)
          .property("skewX", &O::skewX, &O::setSkewX)
          .property("skewY", &O::skewY, &O::setSkewY)
          .property("rotation", &O::rotation, &O::setRotation)
          .property("width", &O::width, &O::setWidth)
          .property("height", &O::height, &O::setHeight)
          .property("alpha", &O::alpha, &O::setAlpha)
          .property("visible", &O::visible, &O::setVisible)
          .property("touchable", &O::touchable, &O::setTouchable)
          .property("blendMode", &O::blendMode, &O::setBlendMode)
          .property("filter", &O::filter, &O::setFilter)
          .property("mask", &O::mask, &O::setMask)
          .property("dynamic", &O::dynamic, &O::setDynamic);
  return info;
}

std::vector<DisplayObject*>& DisplayObject::frameListeners() {
  static std::vector<DisplayObject*> objects;
  return objects;
}

// The frame list and the mask's back pointer don't keep this object alive, so both must forget it
// here, even when dispose was never called.
DisplayObject::~DisplayObject() {
  std::erase(frameListeners(), this);
  if (mask_) mask_->maskee_ = nullptr;
}

// Leaves the parent first, while its listeners are still there to hear of the removal. Only then
// does the life end and the rest get cleared.
void DisplayObject::dispose() {
  if (isDisposed()) return;
  removeFromParent();
  life_.end();
  removeEventListeners();
  std::erase(frameListeners(), this);
  setMask(nullptr);
  filter_ = nullptr;
  userObject_.clear();
  // Unlike shared_from_this, lock() gives null instead of throwing when no shared pointer owns the
  // object.
  runtime::keepForNow(weak_from_this().lock());
}

// The list must be filled before the base stores the listener, since afterwards hasEventListener
// would already be true. Further listeners of the same type don't enter the object again.
void DisplayObject::addEventListener(const std::string& type, Listener listener) {
  if (type == Event::ENTER_FRAME && !hasEventListener(type) && !isDisposed())
    frameListeners().push_back(this);
  EventDispatcher::addEventListener(type, std::move(listener));
}

void DisplayObject::transformChanged() {
  matrixValid_ = false;
  setRequiresRedraw();
}

// Climbs until something settles the question: a mask, a hidden or fully transparent object, or
// the top of the tree. A child moving inside a container with alpha 0 stops there and asks for
// nothing.
void DisplayObject::setRequiresRedraw() {
  Display* const display = Display::ifCurrent();
  if (!display || display->requiresRedraw()) return;
  const DisplayObject* at = this;
  while (at->parent_ && !at->maskee_ && at->visible_ && at->alpha_ > 0) at = at->parent_;
  // What is hidden or off the stage moves without a picture. But a mask is seen by what it leaves,
  // and an object without a parent may be drawn by another one, as a button's face is.
  const bool isSeen = at->maskee_ || (at->visible_ && at->alpha_ > 0 &&
                                      (at == this || dynamic_cast<const Stage*>(at)));
  if (isSeen) display->setRequiresRedraw();
}

namespace {
/// NaN is kept out: one bad number would make a whole tree vanish.
bool update(double& field, double value) {
  if (field == value || std::isnan(value)) return false;
  field = value;
  return true;
}
}  // namespace

void DisplayObject::setX(double x) {
  if (update(x_, x)) transformChanged();
}
void DisplayObject::setY(double y) {
  if (update(y_, y)) transformChanged();
}
void DisplayObject::setPivotX(double x) {
  if (update(pivotX_, x)) transformChanged();
}
void DisplayObject::setPivotY(double y) {
  if (update(pivotY_, y)) transformChanged();
}
void DisplayObject::setScaleX(double scale) {
  if (update(scaleX_, scale)) transformChanged();
}
void DisplayObject::setScaleY(double scale) {
  if (update(scaleY_, scale)) transformChanged();
}
void DisplayObject::setSkewX(double radians) {
  if (update(skewX_, radians)) transformChanged();
}
void DisplayObject::setSkewY(double radians) {
  if (update(skewY_, radians)) transformChanged();
}
void DisplayObject::setRotation(double radians) {
  constexpr double PI = std::numbers::pi;
  // Takes off whole turns: 1.5 pi becomes -0.5 pi. The clamp catches rounding just past the
  // limits. An infinite angle turns into NaN here, which update refuses.
  if (std::abs(radians) > PI)
    radians = std::clamp(radians - 2 * PI * std::rint(radians / (2 * PI)), -PI, PI);
  if (update(rotation_, radians)) transformChanged();
}

double DisplayObject::width() const {
  return bounds().width;
}
double DisplayObject::height() const {
  return bounds().height;
}

// Measures at scale 1 and divides, so 200 points of content set to 100 get the scale 0.5 whatever
// it was before; even an object scaled to 0 can come back. The cached matrix must be dropped both
// times, as measuring fills it with the temporary scale. The fit is exact only without rotation or
// skew.
void DisplayObject::setWidth(double width) {
  const double scale = std::exchange(scaleX_, 1);
  matrixValid_ = false;
  const double natural = bounds().width;
  scaleX_ = scale;
  matrixValid_ = false;
  if (natural != 0) setScaleX(width / natural);
}

void DisplayObject::setHeight(double height) {
  const double scale = std::exchange(scaleY_, 1);
  matrixValid_ = false;
  const double natural = bounds().height;
  scaleY_ = scale;
  matrixValid_ = false;
  if (natural != 0) setScaleY(height / natural);
}

// The alpha is 1 during the redraw request, because setRequiresRedraw would take an object that
// has just reached 0 for unseen and leave its old picture standing.
void DisplayObject::setAlpha(double alpha) {
  if (!update(alpha_, std::clamp(alpha, 0.0, 1.0))) return;
  // Its going is seen, too.
  const double after = std::exchange(alpha_, 1);
  setRequiresRedraw();
  alpha_ = after;
}

// Visible is true during the request for the same reason as in setAlpha: hiding must be drawn as
// well.
void DisplayObject::setVisible(bool visible) {
  if (std::exchange(visible_, true) != visible) setRequiresRedraw();
  visible_ = visible;
}

void DisplayObject::setBlendMode(const std::string& mode) {
  blendMode_ = mode;
  setRequiresRedraw();
}

void DisplayObject::setFilter(Ptr<FragmentFilter> filter) {
  filter_ = std::move(filter);
  setRequiresRedraw();
}

// A mask serves one object at a time, so it is taken from its former one. The old mask loses its
// back pointer, without which hasVisibleArea would go on treating it as a mask and keep it from
// being drawn.
void DisplayObject::setMask(Ptr<DisplayObject> mask) {
  if (mask == mask_) return;
  if (mask_) mask_->maskee_ = nullptr;
  if (mask && mask->maskee_) mask->maskee_->mask_ = nullptr;
  mask_ = std::move(mask);
  if (mask_) mask_->maskee_ = this;
  setRequiresRedraw();
}

DisplayObject* DisplayObject::base() {
  DisplayObject* object = this;
  while (object->parent_) object = object->parent_;
  return object;
}

Stage* DisplayObject::stage() {
  return dynamic_cast<Stage*>(base());
}

// Without a parent there is nothing to leave, but a wanted dispose still happens.
void DisplayObject::removeFromParent(bool dispose) {
  if (parent_) {
    parent_->removeChild(self(), dispose);
  } else if (dispose) {
    this->dispose();
  }
}

// Scales, then skews and rotates, and shifts last so that the pivot lands on x and y: with scale
// 2, pivot 50 and x 100, tx is 100 - 2 * 50 = 0, and the local point 50 comes out at 100. With
// equal skews both axes share one sine and cosine.
Matrix DisplayObject::transformationMatrix() const {
  if (matrixValid_) return matrix_;
  const double sineY = std::sin(rotation_ + skewY_), cosineY = std::cos(rotation_ + skewY_);
  const bool skewed = skewX_ != skewY_;
  const double sineX = skewed ? std::sin(rotation_ + skewX_) : sineY,
               cosineX = skewed ? std::cos(rotation_ + skewX_) : cosineY;
  matrix_ = {cosineY * scaleX_, sineY * scaleX_, -sineX * scaleY_, cosineX * scaleY_, 0, 0};
  matrix_.tx = x_ - matrix_.a * pivotX_ - matrix_.c * pivotY_;
  matrix_.ty = y_ - matrix_.b * pivotX_ - matrix_.d * pivotY_;
  matrixValid_ = true;
  return matrix_;
}

// Applies one matrix after the other on the way up and stops at the target if it is an ancestor;
// the object itself as target gives the identity.
Matrix DisplayObject::getTransformationMatrix(const DisplayObject* targetSpace) const {
  Matrix matrix;
  for (const DisplayObject* object = this; object; object = object->parent_) {
    if (object == targetSpace) return matrix;
    matrix = matrix.then(object->transformationMatrix());
  }
  // The target is no ancestor: up to the common top, and down again.
  return targetSpace ? matrix.then(targetSpace->getTransformationMatrix(nullptr).inverted())
                     : matrix;
}

Rectangle DisplayObject::bounds() const {
  return getBounds(parent_);
}

Point DisplayObject::globalToLocal(const Point& global) const {
  return getTransformationMatrix(nullptr).inverted().transform(global);
}

Point DisplayObject::localToGlobal(const Point& local) const {
  return getTransformationMatrix(nullptr).transform(local);
}

// Works on the content's own space: content from -10 with a width of 40 gets the pivot 10 for
// "center" and 30 for "right". Any word besides "left", "top" and "center" means the far edge. As
// x and y stay, the picture itself shifts.
void DisplayObject::alignPivot(const std::string& horizontal, const std::string& vertical) {
  const Rectangle content = getBounds(this);
  setPivotX(horizontal == "left" ? content.x
                                 : content.x + content.width / (horizontal == "center" ? 2 : 1));
  setPivotY(vertical == "top" ? content.y
                              : content.y + content.height / (vertical == "center" ? 2 : 1));
}

Ptr<DisplayObject> DisplayObject::hitTest(const Point& local) {
  if (!visible_ || !touchable_ || !hitTestMask(local)) return nullptr;
  return getBounds(this).contains(local) ? self() : nullptr;
}

bool DisplayObject::hitTestMask(const Point& local) const {
  if (!mask_) return true;
  // A mask without a parent lies in this object's space, so its own matrix is enough; one in a
  // tree is reached through the tree.
  const Matrix toMask = mask_->parent_ ? getTransformationMatrix(mask_.get())
                                       : mask_->transformationMatrix().inverted();
  // A mask lets touches in wherever it has content, even when it takes none itself.
  const bool visible = std::exchange(mask_->visible_, true),
             touchable = std::exchange(mask_->touchable_, true);
  const bool inside = mask_->hitTest(toMask.transform(local)) != nullptr;
  // Both flags were changed for the test only and must be put back before returning.
  mask_->visible_ = visible;
  mask_->touchable_ = touchable;
  return inside;
}

bool DisplayObject::hasVisibleArea() const {
  return visible_ && alpha_ > 0 && scaleX_ != 0 && scaleY_ != 0 && !maskee_;
}

// Nearest parent first. The shared pointers fix the route, and keep it alive, before any listener
// can change the tree.
std::vector<Ptr<EventDispatcher>> DisplayObject::bubbleTargets() {
  std::vector<Ptr<EventDispatcher>> parents;
  for (DisplayObject* object = parent_; object; object = object->parent_) {
    // A parent that is still in its constructor has nobody who could listen.
    if (auto parent = object->weak_from_this().lock()) parents.push_back(std::move(parent));
  }
  return parents;
}

}  // namespace quorral
