/*
 * Gives a list row its looks from one copy of a template; repeated calls of either method do
 * nothing.
 */
#include "ui/kit/ListItemRendererBase.h"

namespace yolkmote {

void ListItemRendererBase::initialize() {
  if (displaySprite) return;
  displaySprite = std::dynamic_pointer_cast<quorral::Sprite>(extractor_->duplicateAll());
  createItemUI();
  addChild(displaySprite);
}

void ListItemRendererBase::dispose() {
  if (isDisposed()) return;
  extractor_ = nullptr;
  displaySprite = nullptr;
  // displaySprite is already null here, so an override must work with its own references.
  disposeItemUI();
  ListItemRenderer::dispose();
}

}  // namespace yolkmote
