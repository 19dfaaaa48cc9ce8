#pragma once

#include "platform/quorral/display/Sprite.h"
#include "platform/skeleton/SkeletonAnimation.h"
#include "vorel/display/SpineUtil.h"

namespace runtime {
class Bitmap;
}

namespace vorel {

using quorral::Point;
using quorral::Rectangle;
using runtime::Value;
using skeleton::SkeletonAnimation;

/// A skeleton in a layout. Animations repeat when their names contain "loop"; their events named
/// "sound_…" play that effect. It moves from show() on, and is seen from the first animation on.
/// Calls that need a skeleton do nothing until there is one. With one that can't be had it stays
/// empty, and its animations end soon.
class SpineModel : public quorral::Sprite {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }

  SpineModel();
  void dispose() override;

  /// For a later setup().
  static void preload(const std::string& name, SpineUtil::Callback callback);
  /// The callback comes in any case, also when a later load or setup has taken this one's place.
  void load(const std::string& name, Later<void()> callback = {});
  void setup(const std::string& name, const LoadedSkeleton& skeleton);
  virtual bool isLoaded() const { return loaded_; }  ///< or has been once

  /// Lets it move, now or as soon as the layout's skeleton is there.
  virtual void show();
  virtual void hide();
  bool isShown() const { return shown_; }
  /// Hides it and lets go of the skeleton, or keeps it for another show().
  virtual void finish(bool cache = false);
  virtual void onRemove(bool cache = false);

  void changeAnimation(const std::string& state, bool setup = false,
                       Later<void()> completeCallback = {});
  /// Follows what plays; see AnimationState::addAnimation for the delay.
  void appendAnimation(const std::string& state, int32_t trackIndex = 0, double delay = 0,
                       Later<void()> completeCallback = {});
  bool containsAnimation(const std::string& state) const;
  std::vector<std::string> getAniamtionStates() const;
  void setMixAniamtion(const std::string& from, const std::string& to, double seconds);
  void changeTimeScale(double scale);
  void changeSkin(const std::string& skin);
  void changeColor(uint32_t color);
  void changeTexture(const Ptr<quorral::Texture>& texture, const std::string& slotName,
                     const std::string& attachmentName = "",
                     const std::string& skinName = "default");

  /// An animation that is posed from outside, over what plays. Throws when there is none of that
  /// name.
  void setManuallyAnimation(const std::string& state);
  void setManuallyTime(double rate);  ///< 0 to 1
  double getManuallyTrackTime() const;

  /// In the parent's space, without the model's own scale and rotation.
  Point getBonePositionAtName(const std::string& boneName) const;
  const skeleton::Bone* getBoneAtName(const std::string& boneName) const;  ///< null when missing
  bool existsBoneAtName(const std::string& boneName) const { return getBoneAtName(boneName); }
  /// Of what is drawn now, in the model's own space.
  Rectangle getModelBounds() const;
  double getModelHeight() const { return getModelBounds().height; }
  Ptr<runtime::Bitmap> drawToBitmapData();  ///< null when nothing is drawn

  /// Shows another skeleton until it is called without one.
  void changeSkeleton(Ptr<SkeletonAnimation> skeleton = nullptr);
  /// A finger put on the model is sent as Event::TRIGGERED.
  void addTouchEvent(Later<void()> callback);

  const std::string& state() const { return currentState_; }
  void setState(const std::string& state) { currentState_ = state; }
  const std::string& skin() const { return currentSkin_; }
  void setSkin(const std::string& skin) { currentSkin_ = skin; }
  uint32_t color() const { return color_; }
  void setColor(uint32_t color);
  const std::string& resourceName() const { return resourceName_; }
  /// Loads the skeleton as a task of the layout that is being built; an empty name shows none.
  void setResourceName(const std::string& name);
  /// Layouts give every model the size 0, which would scale it away.
  void setWidth(double width) override;
  void setHeight(double height) override;

 protected:
  const Ptr<SkeletonAnimation>& skeletonAnimation() const { return skeletonAnimation_; }
  virtual void processUpdateEvent(const std::string& eventName,
                                  const SpineUtil::EventParams& params);

 private:
  /// Installs what a load brings, unless a newer one has begun meanwhile.
  SpineUtil::Callback newest(void (SpineModel::*install)(const LoadedSkeleton&));
  void install(const LoadedSkeleton& skeleton);
  void installForLayout(const LoadedSkeleton& skeleton);
  void removeSkeleton();
  void setShown(bool shown);
  void listen(const Ptr<skeleton::TrackEntry>& entry, Later<void()> completeCallback);

  Ptr<SkeletonAnimation> skeletonAnimation_;
  Ptr<SkeletonAnimation> firstSkeletonAnimation_;  ///< what changeSkeleton() comes back to
  std::string currentState_, currentSkin_, resourceName_;
  uint32_t color_ = 0xFFFFFF;
  double animeDuration_ = 0;  ///< of the manual animation
  int32_t lastLoad_ = 0;
  bool loaded_ = false, isBroken_ = false, shown_ = false, showWhenLoaded_ = false;
  quorral::Listener touchListener_;
};

}  // namespace vorel
