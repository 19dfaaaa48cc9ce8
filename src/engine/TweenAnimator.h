#pragma once

#include <string>
#include <vector>

#include "platform/quorral/display/DisplayObjectContainer.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

using quorral::DisplayObject;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

/// Plays the named tweens of layouts and the shared templates, on the engine's tween clock.
class TweenAnimator {
 public:
  using Callback = Later<void(Ptr<DisplayObject>)>;

  /// Ends what runs on the object (and, unless `once`, below it), then starts its layout tweens of
  /// that name; an empty name starts the unnamed ones. False, and no callback, when there are none.
  static bool startItself(const Ptr<DisplayObject>& object, const std::string& twname = "",
                          bool once = false, Callback onComplete = {});
  /// The same beside what already runs.
  static bool startItselfWithoutFinish(const Ptr<DisplayObject>& object,
                                       const std::string& twname = "", bool once = false,
                                       Callback onComplete = {});
  /// Plays a template; `variables` is a map. False when there is no such template.
  static bool startTween(const Ptr<DisplayObject>& target, const std::string& templateName,
                         const Value& variables = {}, Callback onComplete = {});
  /// Plays a template on children named by paths below `base`, after ending their tweens.
  static bool start(const Ptr<DisplayObject>& base, const std::vector<std::string>& targets,
                    const std::string& templateName, const Value& variables = {},
                    Callback onComplete = {});
  /// Plays raw tween data: one entry, a list of them, or their JSON text.
  static bool startPrimevally(const Ptr<DisplayObject>& target, const Value& tweenData,
                              Callback onComplete = {});
  static void shake(const Ptr<DisplayObject>& target, int32_t repeatCount, double dx, double dy,
                    double seconds);
  static void shakeRandom(const Ptr<DisplayObject>& target, int32_t repeatCount, double maxX,
                          double minX, double maxY, double minY, double seconds);

  /// Finished tweens jump to their end and complete; stopped ones go back to their start values;
  /// cancelled ones stay where they are. These three end the object's own tweens.
  static void finishTween(const Ptr<DisplayObject>& target,
                          const std::vector<std::string>& exceptTemplates = {});
  static void stopTween(const Ptr<DisplayObject>& target);
  static void cancelTween(const Ptr<DisplayObject>& target);
  /// With everything below it, objects marked "noStopAll" excepted.
  static void finishItself(const Ptr<DisplayObject>& object);
  static void finish(const Ptr<DisplayObject>& base, const std::vector<std::string>& targets = {});
  static void stop(const Ptr<DisplayObject>& base, const std::vector<std::string>& targets = {});
  static void cancel(const Ptr<DisplayObject>& base, const std::vector<std::string>& targets = {});

  static bool isRunning(const Ptr<DisplayObject>& base, const std::string& path = "");
  /// The longest delay plus time among the tweens that startItself() would start, in seconds.
  static double getTweenTime(const Ptr<DisplayObject>& object, const std::string& twname = "",
                             bool once = false);
  static std::vector<std::string> getTweenNameList(const Value& tweenData);
  static bool hasNamedTween(const Value& tweenData, const std::string& name);

  /// After the tween clock was emptied: nothing runs any more.
  static void forgetAll();
};

}  // namespace yolkmote
