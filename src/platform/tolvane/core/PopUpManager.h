#pragma once

#include "platform/quorral/display/DisplayObjectContainer.h"
#include "platform/runtime/Later.h"

namespace tolvane {

using quorral::DisplayObject;
using runtime::Ptr;

struct PopUpManner {
  /// Of two popups the one of the higher level lies on top, whichever came first. A cover only
  /// keeps touches away; what lies above it waits for the player's answer.
  enum Level { COVER, USUAL, MESSAGE };

  bool isModal = true;  ///< lies over a blocker that takes the touches meant for what is below
  bool isCentered = true;
  Level level = USUAL;
  runtime::Later<void()> onBack;  ///< what the back key does while no other lies above it
};

/// The layer above everything on the stage, and the one place that says what lies on top there.
/// Removing a popup does not dispose it unless asked: it may come again.
class PopUpManager {
 public:
  /// What lies in a popup hears of a new size of the stage, once the popup has its place on it.
  static constexpr const char* STAGE_RESIZED = "stageResized";

  static void addPopUp(const Ptr<DisplayObject>& popup, const PopUpManner& manner = {});
  static void removePopUp(const Ptr<DisplayObject>& popup, bool dispose = false);
  static bool isPopUp(const DisplayObject* object);
  static void centerPopUp(DisplayObject& popup);
  /// Popups from the lowest to the topmost.
  static std::vector<Ptr<DisplayObject>> popUps();

  /// The topmost modal popup waits for an answer, and nothing below can be touched before.
  static bool awaitsAnswer();
  /// What the back key does then.
  static runtime::Later<void()> backAction();
  /// The stage has another size.
  static void fitStage();
};

}  // namespace tolvane
