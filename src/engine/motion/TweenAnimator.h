#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/runtime/Later.h"
#include "quorralbuilder/engine/UIBuilder.h"

namespace yolkmote {

using quorral::DisplayObject;
using runtime::Later;
using runtime::Ptr;
using runtime::Value;

/// Plays the named tweens of layouts and the shared templates, on the engine's tween clock. A path
/// is a dotted one of names below an object.
class TweenAnimator {
 public:
  using Callback = Later<void(Ptr<DisplayObject>)>;
  using Paths = std::vector<std::string>;
  /// What the properties of each started object were before each of its tweens; goes on growing
  /// while the object has tweens.
  using Started = std::map<Ptr<DisplayObject>, Ptr<const std::vector<Value::Map>>>;

  /// Ends what runs on the object (and, unless `once`, below it), then starts its layout tweens of
  /// that name; an empty name starts the unnamed ones. False, and no callback, when there are none.
  static bool startItself(const Ptr<DisplayObject>& object, const std::string& twname = "",
                          bool once = false, Callback onComplete = {});
  /// The same beside what already runs.
  static bool startItselfWithoutFinish(const Ptr<DisplayObject>& object,
                                       const std::string& twname = "", bool once = false,
                                       Callback onComplete = {});
  /// Plays a template; `variables` is a map. Nothing when there is no such template.
  static std::optional<Started> startTween(const Ptr<DisplayObject>& target,
                                           const std::string& templateName,
                                           const Value& variables = {}, Callback onComplete = {});
  // These three end the tweens of their targets first, and what they start ends with the base's
  // leaving the stage.
  /// Plays a template on the objects at the paths.
  static std::optional<Started> start(const Ptr<DisplayObject>& base, const Paths& targets,
                                      const std::string& templateName, const Value& variables = {},
                                      Callback onComplete = {});
  /// Plays raw tween data: one entry, a list of them, or their JSON text.
  static Started startPrimevally(const Ptr<DisplayObject>& base, const Ptr<DisplayObject>& target,
                                 const Value& tweenData, Callback onComplete = {});
  /// Plays the tweens of that name from the nodes of a built layout: those of the objects at the
  /// paths, or of all.
  static void startBuiltin(const Ptr<DisplayObject>& base, const quorralbuilder::NodeTable& params,
                           const Paths& targets = {}, const std::string& twname = "",
                           Callback onComplete = {});
  static void shake(const Ptr<DisplayObject>& target, int32_t repeatCount, double dx, double dy,
                    double seconds);
  static void shakeRandom(const Ptr<DisplayObject>& target, int32_t repeatCount, double maxX,
                          double minX, double maxY, double minY, double seconds);

  enum PostProcess {
    POSTPROCESS_FINISH = 0,  ///< jumps to its end and calls back
    POSTPROCESS_CANCEL = 1,  ///< stays where it is; nobody is called back
    POSTPROCESS_STOP = 2     ///< stays where it is and calls back
  };
  // These three end the object's own tweens.
  static void finishTween(const Ptr<DisplayObject>& target,
                          const std::vector<std::string>& exceptTemplates = {});
  static void stopTween(const Ptr<DisplayObject>& target);
  static void cancelTween(const Ptr<DisplayObject>& target);
  /// What startPrimevally() has started jumps to its end, and so does all else on the target.
  static void stopPrimevally(const Ptr<DisplayObject>&, const Ptr<DisplayObject>& target) {
    finishTween(target);
  }
  /// With everything below it, objects marked "noStopAll" excepted.
  static void finishItself(const Ptr<DisplayObject>& object);
  /// The own tweens of the objects at the paths, or all from the base downwards.
  static void stop(const Ptr<DisplayObject>& base, const Paths& targets = {},
                   PostProcess way = POSTPROCESS_FINISH);
  static void finish(const Ptr<DisplayObject>& base, const Paths& targets = {}) {
    stop(base, targets, POSTPROCESS_FINISH);
  }
  static void cancel(const Ptr<DisplayObject>& base, const Paths& targets = {}) {
    stop(base, targets, POSTPROCESS_CANCEL);
  }

  /// Adds amounts to properties of the objects at the paths.
  static void applyDelta(const Ptr<DisplayObject>& base, const Paths& targets,
                         const Value::Map& amounts);
  /// Puts back what was before an earlier start: of the objects at the paths, or of all with tweens
  /// from the base downwards.
  static void recoverInitial(const Ptr<DisplayObject>& base, const Started& started,
                             const Paths& targets = {});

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
