#pragma once

#include "platform/tolvane/controls/ToggleButton.h"

namespace tolvane {

/// Buttons of which exactly one is selected; the first that joins begins. Sends Event::CHANGE when
/// the selection moves.
class ToggleGroup : public quorral::EventDispatcher,
                    public std::enable_shared_from_this<ToggleGroup> {
 public:
  int32_t numItems() const { return static_cast<int32_t>(items_.size()); }
  Ptr<ToggleButton> getItemAt(int32_t index) const;
  void addItem(const Ptr<ToggleButton>& item);
  /// When it was the selected one, its neighbour takes over without an event.
  void removeItem(ToggleButton& item);

  int32_t selectedIndex() const;  ///< -1 only while the group has no buttons
  void setSelectedIndex(int32_t index);
  Ptr<ToggleButton> selectedItem() const { return getItemAt(selectedIndex()); }

 private:
  friend class ToggleButton;
  /// The selected button can't be turned off, only another one on.
  bool mayTurn(const ToggleButton& item, bool selected) const;
  /// Turns all others off.
  void onTurned(const ToggleButton& item);

  std::vector<ToggleButton*> items_;  ///< each takes itself out at its end
  bool turning_ = false;
};

}  // namespace tolvane
