/*
 * Hands the descriptions of the framework's widgets, components and filter to the runtime's class
 * registry, so that they can be found by the names they carry. Classes with a description of their
 * own go first, then a few names that have none. Nothing here makes an object of these classes.
 */
#include "vorel/core/VorelClasses.h"

#include "quorralbuilder/extensions/filters/ColorFilter.h"
#include "vorel/display/CircleGauge.h"
#include "vorel/display/CircleImage.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/display/EffectPlayer.h"
#include "vorel/display/GeneralGauge.h"
#include "vorel/display/ImageButton.h"
#include "vorel/display/ManuallySpineButton.h"
#include "vorel/display/MaskedImage.h"
#include "vorel/display/MoviePlayer.h"
#include "vorel/display/MultidirectionalTileScroller.h"
#include "vorel/display/PagedScrollContainer.h"
#include "vorel/display/Particle.h"
#include "vorel/display/ScalableScrollContainer.h"
#include "vorel/display/SpineModel.h"
#include "vorel/display/SpineSkitSprite.h"
#include "vorel/display/ToggleButton.h"
#include "vorel/dnd/DragSourceComponent.h"
#include "vorel/dnd/DropTargetComponent.h"
#include "vorel/text/DisplayTextInput.h"
#include "vorel/text/MaskedTextField.h"
#include "vorel/text/TypingTextField.h"

namespace vorel {

// The list is written out by hand, so a new widget with a classInfo() is registered here only once
// it has a line below and its header is included.
void registerClasses() {
  // The list holds pointers because an initializer list can't hold references. Where classInfo()
  // keeps its description in a local static, as CircleGauge does, this call also builds it if
  // nobody asked before.
  for (const runtime::ClassInfo* info : {
           &CircleGauge::classInfo(),
           &CircleImage::classInfo(),
           &quorralbuilder::ColorFilter::classInfo(),
           &ColorTextField::classInfo(),
           &ContainerButton::classInfo(),
           &EffectPlayer::classInfo(),
           &DisplayTextInput::classInfo(),
           &DragSourceComponent::classInfo(),
           &DropTargetComponent::classInfo(),
           &GeneralGauge::classInfo(),
           &ImageButton::classInfo(),
           &ManuallySpineButton::classInfo(),
           &MaskedImage::classInfo(),
           &MaskedTextField::classInfo(),
           &MoviePlayer::classInfo(),
           &MultidirectionalTileScroller::classInfo(),
           &PagedScrollContainer::classInfo(),
           &ScalableScrollContainer::classInfo(),
           &Particle::classInfo(),
           &SimpleImageButton::classInfo(),
           &SpineModel::classInfo(),
           &ToggleButton::classInfo(),
           &SpineSkitModel::classInfo(),
           &SpineSkitSprite::classInfo(),
           &TypingTextField::classInfo(),
       }) {
    // The registry gets the same object that classOf() returns, not a second description.
    runtime::classes::add(*info);
  }
  // Documents may name these as well, though no object is made of them.
  static const runtime::ClassInfo services[] = {
      {"vorel.core.EaseTransitions", nullptr},
      {"vorel.text.PartialBitmapFont", nullptr},
      {"vorel.text.CharLocationInfo", nullptr},
      {"quorralbuilder.engine.tween.TweenTemplate", nullptr},
      {"quorralbuilder.engine.tween.TemplateTweenBuilder", nullptr}};
  // The array is static, so these entries live as long as the descriptions above and a reference
  // to one stays valid after this function returns.
  for (const runtime::ClassInfo& info : services) runtime::classes::add(info);
}

}  // namespace vorel
