#pragma once

#include <cmath>
#include <functional>
#include <optional>

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace tolvane {

using quorral::DisplayObject;
using quorral::Event;
using quorral::Point;
using quorral::Rectangle;
using runtime::Ptr;
using runtime::Value;

struct Size {
  double width = 0, height = 0;
  friend bool operator==(const Size&, const Size&) = default;
};

/// What all controls have in common: a size that is laid out and not scaled, a style that is given
/// once, and a look that is brought up to date once before a picture, however much has changed.
class Control : public quorral::DisplayObjectContainer {
 public:
  /// The size changed, by a setter or by the content.
  static constexpr const char* RESIZE = Event::RESIZE;
  /// The control has its style and its parts.
  static constexpr const char* CREATION_COMPLETE = "creationComplete";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  Control();

  bool enabled() const { return enabled_; }
  virtual void setEnabled(bool enabled);

  void setWidth(double width) override;
  void setHeight(double height) override;
  /// The size before scaling; without one that was set, that of the content at the last look.
  const Size& size() const { return size_; }
  bool hasOwnWidth() const { return ownWidth_.has_value(); }
  bool hasOwnHeight() const { return ownHeight_.has_value(); }
  /// The size that was set; NaN while the content decides.
  double explicitWidth() const { return ownWidth_.value_or(NAN); }
  double explicitHeight() const { return ownHeight_.value_or(NAN); }

  /// Marks the look as stale.
  void invalidate();
  /// Brings the look up to date now, on the stage or not.
  void validate();
  bool isInitialized() const { return initialized_; }

  /// Gives every control of T's kind its look, once, before it is first seen. Null takes it away.
  template <class T>
  static void setStyle(std::function<void(T&)> style) {
    setStyleOf(T::classInfo(), style
                                   ? [style](Control& control) { style(static_cast<T&>(control)); }
                                   : std::function<void(Control&)>());
  }

  Rectangle getBounds(const DisplayObject* targetSpace) const override;
  /// A control takes touches throughout its area, also where nothing is drawn.
  Ptr<DisplayObject> hitTest(const Point& local) override;

 protected:
  /// Makes the parts; runs once, before the style is given.
  virtual void initialize() {}
  /// Arranges the parts; ends with resize() when the content decides on the size.
  virtual void refresh() {}
  /// A control inside took another size by itself.
  virtual void childResized() {}
  /// The kind whose style the control takes.
  virtual const runtime::ClassInfo* styleKind() const { return nullptr; }

  /// Sets a field that the look depends on.
  template <class T>
  void change(T& field, const std::type_identity_t<T>& value) {
    if (field == value) return;
    field = value;
    invalidate();
  }
  bool isValidating() const { return validating_; }
  /// Takes the content's size on the sides for which none was set.
  void resize(const Size& content);
  std::optional<double> ownWidth() const { return ownWidth_; }
  std::optional<double> ownHeight() const { return ownHeight_; }
  /// On a side without a size the content decides again.
  void setOwnSize(std::optional<double> width, std::optional<double> height);

 private:
  static void setStyleOf(const runtime::ClassInfo& kind, std::function<void(Control&)> style);
  void schedule();
  void setSize(const Size& size);

  std::optional<double> ownWidth_, ownHeight_;
  Size size_;
  bool enabled_ = true, initialized_ = false, stale_ = true, validating_ = false,
       scheduled_ = false;
};

}  // namespace tolvane
