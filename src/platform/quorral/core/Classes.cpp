/*
 * Enters the class descriptions of the framework's display objects, filters and value types into
 * the runtime's class registry, from which they can be found by name.
 */
#include "platform/quorral/core/Classes.h"

#include "platform/quorral/display/Button.h"
#include "platform/quorral/display/Canvas.h"
#include "platform/quorral/display/FrameClip.h"
#include "platform/quorral/display/Sprite3D.h"
#include "platform/quorral/filters/FragmentFilter.h"
#include "platform/quorral/text/TextField.h"

namespace quorral {

void registerClasses() {
  // The list is written out by hand: a new class that should be found by name needs its own line
  // here.
  for (const runtime::ClassInfo* info : {
           &BlurFilter::classInfo(),
           &Button::classInfo(),
           &Canvas::classInfo(),
           &DropShadowFilter::classInfo(),
           &FrameClip::classInfo(),
           &GlowFilter::classInfo(),
           &Image::classInfo(),
           &Quad::classInfo(),
           &RectangleObject::classInfo(),
           &Sprite3D::classInfo(),
           &Sprite::classInfo(),
           &TextField::classInfo(),
           &TextFormat::classInfo(),
       }) {
    runtime::classes::add(*info);
  }
}

}  // namespace quorral
