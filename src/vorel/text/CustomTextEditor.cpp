/*
 * Works out where on the screen the editor's text entry lies. The editor's place on the stage is
 * scaled by view height over stage height and moved by the view's origin, then rounded to whole
 * pixels and kept within the range above.
 */
#include "vorel/text/CustomTextEditor.h"

#include "platform/quorral/core/Display.h"

namespace vorel {

namespace {

constexpr double FIRST_PLACE = -8192, LAST_PLACE = 8191;  ///< that the system takes

double rounded(double value) {
  return std::floor(value + 0.5);
}
double placed(double place, double size) {
  place = rounded(place);
  // A place of 8150 with size 100 becomes 8091, so that the far edge stops at 8191.
  return place + size > LAST_PLACE ? LAST_PLACE - size : std::max(place, FIRST_PLACE);
}

}  // namespace

const runtime::ClassInfo& CustomTextEditor::classInfo() {
  static const runtime::ClassInfo info = runtime::Describe<CustomTextEditor>(
      "vorel.text.CustomTextEditor", tolvane::TextEditor::classInfo());
  return info;
}

quorral::Rectangle CustomTextEditor::entryArea() const {
  auto& display = quorral::Display::current();
  const quorral::Rectangle& view = display.viewPort();
  const double scale = view.height / display.stage().stageHeight();
  const quorral::Matrix toStage = getTransformationMatrix(nullptr);
  const auto length = [&](double size, double stretch) {
    const double pixels = rounded(size * scale * stretch);
    return pixels >= 1 ? pixels : 1;  // Also for what is no number.
  };
  // The hypotenuse gives the stretch along an axis even when the editor is turned: a = 0 and b = 2
  // still double the width.
  const double width = length(size().width, std::hypot(toStage.a, toStage.b)),
               height = length(size().height, std::hypot(toStage.c, toStage.d));
  return {placed(view.x + toStage.tx * scale, width), placed(view.y + toStage.ty * scale, height),
          width, height};
}

}  // namespace vorel
