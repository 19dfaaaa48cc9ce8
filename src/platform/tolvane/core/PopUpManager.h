#pragma once

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace tolvane {

using quorral::DisplayObject;
using runtime::Ptr;

/// The layer above everything on the stage. A modal popup lies over a blocker that takes the
/// touches meant for what is below. Removing a popup does not dispose it unless asked: it may come
/// again.
class PopUpManager {
 public:
  static void addPopUp(const Ptr<DisplayObject>& popup, bool isModal = true,
                       bool isCentered = true);
  static void removePopUp(const Ptr<DisplayObject>& popup, bool dispose = false);
  static bool isPopUp(const DisplayObject* object);
  /// A popup with no modal one above it.
  static bool isTopLevelPopUp(const DisplayObject* object);
  static void centerPopUp(DisplayObject& popup);
  /// Popups from the lowest to the topmost.
  static std::vector<Ptr<DisplayObject>> popUps();
};

}  // namespace tolvane
