#pragma once

#include "engine/resources/DynamicTextureAtlas.h"
#include "vorel/display/ImageButton.h"

namespace yolkmote {

/// A button of some layout while it shows the pictures of a house ad. The button stays the
/// layout's, and is left without these listeners.
class HouseAdButton {
 public:
  HouseAdButton(Ptr<vorel::ImageButton> button, std::function<void()> pressed);
  HouseAdButton(const HouseAdButton&) = delete;
  ~HouseAdButton();

  vorel::ImageButton* operator->() const { return button_.get(); }

  /// As one task of the queue, which ends after `loaded`.
  void load(const std::vector<std::string>& pictures, const Ptr<vorel::TaskQueue>& queue,
            std::function<void()> loaded);
  /// Gives the button the size of a picture, and that picture; false when it isn't loaded.
  bool place(const std::string& picture);
  /// Shows another picture in the same place; one that isn't loaded leaves the old, and an empty
  /// name hides the button.
  void change(const std::string& picture);

  /// From now on `check` runs in every frame; a second start changes nothing.
  void start(std::function<void()> check);
  /// True once whenever more than that has passed since the last time. The clock stands before the
  /// login.
  bool isDue(double periodMillis);

 private:
  const Ptr<vorel::ImageButton> button_;
  quorral::Listener pressed_, check_;
  DynamicTextureAtlas atlas_;
  double updatetime_;
};

}  // namespace yolkmote
