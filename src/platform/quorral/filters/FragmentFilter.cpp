#include "platform/quorral/filters/FragmentFilter.h"

#include "platform/quorral/display/DisplayObject.h"
#include "platform/quorral/rendering/Painter.h"

namespace quorral {

void FragmentFilter::render(DisplayObject& object, Painter& painter) {
  Rectangle area = object.getBounds(&object);
  if (area.isEmpty()) return;
  const double margin = padding();
  area = {area.x - margin, area.y - margin, area.width + 2 * margin, area.height + 2 * margin};
  const auto picture = Texture::target(area.width, area.height, resolution);
  painter.beginTarget(*picture, area);
  object.render(painter);
  painter.endTarget();
  draw(painter, picture, area);
}

}  // namespace quorral
