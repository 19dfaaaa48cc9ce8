#pragma once

#include "platform/quorral/display/Sprite.h"
#include "platform/tolvane/controls/ListItemRenderer.h"
#include "ui/kit/SpriteExtractor.h"

namespace yolkmote {

/// A row of a list that looks like a template of the layout. It copies the template once and then
/// shows one record after the other.
class ListItemRendererBase : public tolvane::ListItemRenderer {
 public:
  explicit ListItemRendererBase(Ptr<SpriteExtractor> extractor)
      : extractor_(std::move(extractor)) {}
  void dispose() override;

 protected:
  void initialize() override;
  /// Finds and wires the parts of `displaySprite`.
  virtual void createItemUI() {}
  /// Lets go of them; the copy itself is disposed with the row.
  virtual void disposeItemUI() {}

  Ptr<quorral::Sprite> displaySprite;  ///< this row's copy; null before initialize()

 private:
  Ptr<SpriteExtractor> extractor_;
};

}  // namespace yolkmote
