#pragma once

#include "quorralbuilder/engine/UIBuilder.h"
#include "quorralbuilder/engine/tween/TweenTemplate.h"

namespace quorralbuilder {

/// Runs the unnamed tweens of built trees on the display's own clock, as the layout editor shows
/// them. The game plays its tweens on its own clock.
class TemplateTweenBuilder {
 public:
  TemplateTweenBuilder();

  /// Starts the tweens of the objects at these paths below the root, or of the whole tree. They end
  /// when the root leaves the stage.
  void start(const Ptr<DisplayObject>& root, const NodeTable& params,
             const std::vector<std::string>& names = {});
  /// Takes the tweens off and puts every property back to where it was before they began.
  void stop(const Ptr<DisplayObject>& root, const std::vector<std::string>& names = {});

 private:
  struct Record {
    Ptr<quorral::Tween> tween;
    Value::Map init;           ///< what the properties were before
    std::string templateName;  ///< only of tweens that run in step with others
  };

  void launch(const Ptr<DisplayObject>& object, const Value& entry,
              const std::string& templateName = "");
  void synchronize(quorral::Tween& tween, const std::string& templateName) const;
  void stopBelow(const Ptr<DisplayObject>& root, const std::vector<std::string>& names,
                 bool restore);
  void stopOne(const Ptr<DisplayObject>& object, bool restore);

  std::map<Ptr<DisplayObject>, std::vector<Record>> records_;
  quorral::Listener onRemoved_;
  runtime::Life life_;

 public:
  const runtime::Life& life() const { return life_; }
};

}  // namespace quorralbuilder
