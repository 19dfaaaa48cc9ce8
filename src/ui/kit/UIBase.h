#pragma once

#include "engine/motion/TweenAnimator.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

/// A group of a screen's layout with a behaviour of its own. The sprite stays the screen's.
class UIBase : public Parts {
 public:
  explicit UIBase(Ptr<quorral::Sprite> display) : display_(std::move(display)) {}

  const Ptr<quorral::Sprite>& getDisplaySprite() const { return display_; }
  void setTouchable(bool touchable) { display_->setTouchable(touchable); }
  /// Groups with a visibility of their own override these two.
  virtual void setVisible(bool visible) { display_->setVisible(visible); }
  virtual bool isVisible() const { return display_->visible(); }
  void setAlpha(double alpha) { display_->setAlpha(alpha); }

  /// Plays the layout's tweens of that name on the sprite and, unless `once`, on all below it.
  bool startTween(const std::string& twname, bool once = false,
                  TweenAnimator::Callback onComplete = {}) {
    return TweenAnimator::startItself(display_, twname, once, std::move(onComplete));
  }
  void finishTween() { TweenAnimator::finishItself(display_); }

  const runtime::Life& life() const { return life_; }

 protected:
  Ptr<DisplayObject> root() const override { return display_; }
  template <class T>
  Ptr<T> child(std::string_view name) const {
    return display_->child<T>(name);
  }

 private:
  Ptr<quorral::Sprite> display_;
  runtime::Life life_;
};

}  // namespace yolkmote
