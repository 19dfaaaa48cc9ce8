/*
 * Assembles the phone's own views from drawings in the package, texts and buttons. Each add method
 * builds an object, places it on the canvas and adds it to the view, then returns it so that the
 * caller can adjust it further.
 */
#include "platform/phone/View.h"

#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Files.h"

namespace phone {

namespace {

// The patch of the button's drawing that stretches both ways; the corners outside it keep their
// size on a button of any width.
constexpr Rectangle BUTTON_MIDDLE = {38, 38, 4, 4};

// A missing drawing throws a FileError instead of leaving a gap in the view.
Ptr<quorral::Texture> drawing(const std::string& name) {
  const auto file = runtime::folders().package.read("phone/" + name + ".png");
  if (!file) throw runtime::FileError("the phone has no drawing " + name);
  return quorral::Texture::fromBitmap(runtime::Bitmap::decodeNow(*file));
}

template <class T>
Ptr<T> placed(Ptr<T> object, const Rectangle& box) {
  object->setX(box.x);
  object->setY(box.y);
  object->setWidth(box.width);
  object->setHeight(box.height);
  return object;
}

}  // namespace

View::View(const std::string& name, Manner manner) : manner(manner) {
  setName(name);
}

void View::dispose() {
  // Cleared first, so that neither a back key nor a frame reaches the owner through a view that is
  // being disposed.
  onBack = onFrame = nullptr;
  Sprite::dispose();
}

Ptr<quorral::Image> View::addPicture(const std::string& name, const Rectangle& box) {
  return addChild(placed(std::make_shared<quorral::Image>(drawing(name)), box));
}

Ptr<quorral::TextField> View::addText(const std::string& text, const Rectangle& box, double size,
                                      uint32_t color) {
  const auto format = std::make_shared<quorral::TextFormat>("verdana_embed", size, color);
  return addChild(
      placed(std::make_shared<quorral::TextField>(box.width, box.height, text, format), box));
}

Ptr<quorral::DisplayObject> View::addButton(const std::string& name, const std::string& label,
                                            const Rectangle& box, std::function<void()> action) {
  const auto button = addChild(std::make_shared<quorral::Sprite>());
  button->setName(name);
  button->setTouchGroup(true);
  // addPicture and addText first add to the view itself; addChild then moves the result into the
  // button. The box still fits because the button stays at the view's origin.
  button->addChild(addPicture("button", box))->setScale9Grid(BUTTON_MIDDLE);
  button->addChild(addText(label, box, 28, PAPER));
  button->addEventListener(quorral::Event::TRIGGERED, std::move(action));
  return button;
}

}  // namespace phone
