#pragma once

#include "vorel/display/SpineSkitModel.h"

namespace vorel {

/// A short scene: all models that it holds play the animation of one name, and those that lack it
/// are hidden. It ends when its last model has ended.
class SpineSkitSprite : public quorral::Sprite {
 public:
  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  SpineSkitSprite();

  void show();
  /// Disposes it; `childFinish` ends its skit models first.
  void finish(bool childFinish = false);
  /// The callback runs for each model that plays.
  void changeAnimation(const std::string& state, bool setup = false, Later<void()> callback = {});
  void appendAnimation(const std::string& state, int32_t trackIndex = 0, double delay = 0,
                       Later<void()> callback = {});
  const std::string& state() const { return currentState_; }
  void setState(const std::string& state);  ///< plays it once it is shown

  std::function<void()> finishedCallback;  ///< the last model has ended

 private:
  void onAdded(quorral::DisplayObject& object);
  void onFinished(const Ptr<SpineModel>& model);
  std::vector<Ptr<SpineModel>> models() const;

  std::vector<std::weak_ptr<SpineModel>> skitModelList_;
  std::string currentState_;
  bool showed_ = false;
};

}  // namespace vorel
