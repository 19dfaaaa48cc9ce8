#pragma once

#include "vorel/display/SpineModel.h"

namespace vorel {

/// A model that acts in a skit. Events of its animations start effects and further models among its
/// children, keep them on its bones, shake the screen and end the model; see processUpdateEvent().
class SpineSkitModel : public SpineModel, public quorral::Animatable {
 public:
  /// Sent at the event "finish". Whoever listens ends the model; without a listener it ends itself.
  static constexpr const char* FINISHED_EVENT = "finished";

  static const runtime::ClassInfo& classInfo();
  const runtime::ClassInfo& classOf() const override { return classInfo(); }
  void dispose() override;

  void show() override;
  void hide() override;
  bool isLoaded() const override;  ///< with all that acts with it
  /// Ends it with all that acts with it, and disposes it.
  void finish(bool cache = false) override;
  void onRemove(bool cache = false) override;
  void advanceTime(double seconds) override;

 protected:
  /// "finish"; "shake" with repeat, x, y and time; any name with "effect" in it with
  ///   effect: the child to start      bone: where it stands, by default where it is
  ///   x, y: its distance from there   fix: "true" leaves it there while the bone moves on
  void processUpdateEvent(const std::string& eventName,
                          const SpineUtil::EventParams& params) override;

 private:
  /// A child that goes with a bone.
  struct Pin {
    std::weak_ptr<quorral::DisplayObject> actor;
    std::string bone;
    double offsetX, offsetY;
  };

  void startEffect(const SpineUtil::EventParams& params);
  void place(const Pin& pin);

  std::vector<Pin> pins_;
};

}  // namespace vorel
