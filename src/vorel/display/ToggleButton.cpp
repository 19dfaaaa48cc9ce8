/*
 * Shows one of two pictures by selection and lightens them through the colour offsets of their
 * styles. Whatever affects the look, be it a new texture, another offset or a change of state,
 * ends in brighten(), which sets both pictures again from the current state. A tap goes through
 * the base class first and then to the toggle callback.
 */
#include "vorel/display/ToggleButton.h"

namespace vorel {

using quorral::Image;

namespace {

constexpr double PRESSED_OFFSET = 0.15;

Ptr<Image> makePicture(Ptr<Texture> texture = nullptr) {
  auto picture = std::make_shared<Image>(std::move(texture));
  // Each picture needs a style of its own, since lighten() writes into it; a shared one would
  // carry one picture's offset over to the other.
  picture->setStyle(std::make_shared<quorral::MeshStyle>());
  return picture;
}

void lighten(const Image& picture, double offset) {
  std::fill_n(picture.style()->offset, 3, static_cast<float>(offset));
}

}  // namespace

const runtime::ClassInfo& ToggleButton::classInfo() {
  using B = ToggleButton;
  static const runtime::ClassInfo info =
      runtime::Describe<B>("vorel.display.ToggleButton", tolvane::ToggleButton::classInfo())
          .property("defaultTexture", &B::defaultTexture, &B::setDefaultTexture)
          .property("selectedTexture", &B::selectedTexture, &B::setSelectedTexture)
          .property("defaultColorOffset", &B::defaultColorOffset, &B::setDefaultColorOffset);
  return info;
}

// Both pictures exist from the start, so the texture getters and brighten() work before a texture
// is set.
ToggleButton::ToggleButton() : default_(makePicture()), selected_(makePicture()) {
  addEventListener(quorral::TouchEvent::TOUCH, [this](quorral::Event& event) {
    if (stopPropagation_) event.stopPropagation();
  });
}

void ToggleButton::setDefaultTexture(Ptr<Texture> texture) {
  default_ = makePicture(std::move(texture));
  setDefaultSkin(default_);
  brighten();
}

void ToggleButton::setSelectedTexture(Ptr<Texture> texture) {
  selected_ = makePicture(std::move(texture));
  setDefaultSelectedSkin(selected_);
  brighten();
}

void ToggleButton::setDefaultColorOffset(double offset) {
  defaultColorOffset_ = offset;
  brighten();
}

void ToggleButton::changeState(const std::string& state) {
  // The base class goes first, because brighten() reads the current state.
  tolvane::ToggleButton::changeState(state);
  brighten();
}

void ToggleButton::brighten() {
  const bool pressed = currentState() == DOWN;
  // The pressed value replaces the default offset and isn't added to it: with -0.2 the unselected
  // picture goes to 0.15 under the finger, not to -0.05.
  lighten(*default_, pressed ? PRESSED_OFFSET : defaultColorOffset_);
  lighten(*selected_, pressed ? PRESSED_OFFSET : 0);
  // The offsets are written straight into the style, so the redraw has to be asked for.
  setRequiresRedraw();
}

void ToggleButton::trigger() {
  tolvane::ToggleButton::trigger();
  // A copy is called, so that the callback may replace itself while it runs. The base class's
  // trigger() may have led to the button's disposal, in which case nothing is reported.
  const auto callback = onToggle_;
  if (!isDisposed()) callback(isSelected());
}

}  // namespace vorel
