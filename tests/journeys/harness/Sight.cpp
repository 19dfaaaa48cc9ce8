/*
 * Finds objects on the stage by name, text or kind and tells whether a finger could hit them. A
 * search walks the display tree from the bottom up and tests each visible object with a `Fits`
 * predicate, which `named` and `saying` build. Geometry then decides what can be touched: `areaOf`
 * clips an object to stage and masks, `middleOf` picks the point to tap, and `isInReach` asks the
 * stage what lies there. `describe` puts the same answers into words. No state is kept here; each
 * call reads the stage as it stands.
 */
#include "journeys/harness/Sight.h"

#include <cxxabi.h>

#include "engine/Engine.h"
#include "platform/quorral/display/Button.h"
#include "platform/tolvane/controls/Button.h"
#include "platform/tolvane/controls/TextInput.h"
#include "platform/tolvane/controls/TrackControl.h"
#include "vorel/display/PressButton.h"
#include "vorel/text/ColorTextField.h"

namespace sight {

using quorral::Display;
using quorral::Rectangle;
using yolkmote::Engine;

namespace {

// Depth first, a holder before its children, so later entries are drawn above earlier ones. A
// hidden or fully transparent object drops its whole branch, since nothing below it can show
// either.
void collect(DisplayObject& object, const Fits& fits, std::vector<Ptr<DisplayObject>>& found) {
  if (!object.visible() || object.alpha() == 0) return;
  if (fits(object)) found.push_back(object.self());
  if (const auto* container = dynamic_cast<quorral::DisplayObjectContainer*>(&object)) {
    // Looking at a text may make its meshes.
    for (const auto& child : std::vector(container->children())) collect(*child, fits, found);
  }
}

// The object must have a mask. One with a parent knows its own place on the stage. One without
// lies in the coordinates of the masked object, so its bounds go through both matrices: a mask at
// x = 10, 100 wide, on an object at x = 50 covers 60 to 160.
Rectangle maskAreaOf(const DisplayObject& masked) {
  const DisplayObject& mask = *masked.mask();
  if (mask.parent()) return mask.getBounds(nullptr);
  return masked.getTransformationMatrix(nullptr).transform(
      mask.transformationMatrix().transform(mask.getBounds(&mask)));
}

// Eats the path from its end while climbing, and passes over holders whose names don't match. For
// "card.ok" the button takes "ok", an unnamed group in between takes nothing, and "card" empties
// the path.
bool hasHolders(const DisplayObject* object, std::string_view path) {
  for (; object && !path.empty(); object = object->parent()) {
    const size_t dot = path.rfind('.');
    if (object->name() == path.substr(dot + 1)) path = path.substr(0, dot == path.npos ? 0 : dot);
  }
  return path.empty();
}

/// Whether the pieces between the blanks of a pattern stand in the text, in their order.
bool matches(std::string_view text, std::string_view pattern) {
  // "%1 item(s) left" fits "3 items left": the empty piece before the blank is found at once, then
  // " item", then " left" behind the plural's "s". Neither end is anchored, so the text may hold
  // more before and after.
  for (;;) {
    const size_t ending = pattern.find("(s)"), blank = std::min(findBlank(pattern), ending);
    const std::string_view piece = pattern.substr(0, blank);
    const size_t place = text.find(piece);
    if (place == text.npos || blank == pattern.npos) return place != text.npos;
    text.remove_prefix(place + piece.size());
    // "(s)" takes three characters of the pattern, "%1" two.
    pattern.remove_prefix(blank + (blank == ending ? 3 : 2));
  }
}

}  // namespace

size_t findBlank(std::string_view text) {
  const auto blank = std::ranges::adjacent_find(
      text, [](char first, char second) { return first == '%' && second >= '1' && second <= '9'; });
  // The place of the percent sign. A sign without a digit from 1 to 9 behind it, as in "100%", is
  // no blank.
  return blank == text.end() ? text.npos : blank - text.begin();
}

std::vector<Ptr<DisplayObject>> all(const Fits& fits, DisplayObject* within) {
  std::vector<Ptr<DisplayObject>> found;
  collect(within ? *within : Display::current().stage(), fits, found);
  return found;
}

// Searches from the end of `all`, where the topmost objects are, so a button in a popup wins over
// one of the same name on the screen below.
Ptr<DisplayObject> find(const Fits& fits, DisplayObject* within) {
  const auto found = all(fits, within);
  const auto topmost = std::find_if(found.rbegin(), found.rend(), [](const auto& object) {
    // A group that is still empty has no area to be out of sight with.
    return !areaOf(*object).isEmpty() || object->getBounds(object.get()).isEmpty();
  });
  return topmost == found.rend() ? nullptr : *topmost;
}

Fits named(const std::string& path) {
  return [path, last = path.substr(path.rfind('.') + 1)](DisplayObject& object) {
    // The name has to be compared first: `hasHolders` skips names that don't match, so alone it
    // would also accept a label somewhere inside "card.ok".
    return object.name() == last && hasHolders(&object, path);
  };
}

Fits saying(const std::string& words) {
  // Colour codes are taken out of the pattern as `textOf` takes them out of the field, or the two
  // could not be compared. Empty words fit any field that shows some text.
  return [pattern = vorel::ColorTextField::getPlainText(words)](DisplayObject& object) {
    const std::string text = textOf(object);
    return !text.empty() && matches(text, pattern);
  };
}

Rectangle areaOf(const DisplayObject& object) {
  const quorral::Stage& stage = Display::current().stage();
  Rectangle area =
      object.getBounds(nullptr).intersection({0, 0, stage.stageWidth(), stage.stageHeight()});
  // The object's own mask counts as well as those of all its holders, so a list entry scrolled out
  // of its frame ends up with an empty area.
  for (const DisplayObject* holder = &object; holder; holder = holder->parent()) {
    if (holder->mask()) area = area.intersection(maskAreaOf(*holder));
  }
  return area;
}

quorral::Point middleOf(const DisplayObject& object) {
  Rectangle area = areaOf(object);
  // The middle is that of the visible part: a button from x = 600 to 700 on a stage 640 wide gives
  // 620, not 650. With nothing in sight it falls back to the full bounds, so the point may be off
  // the stage.
  if (area.isEmpty()) area = object.getBounds(nullptr);
  return {area.x + area.width / 2, area.y + area.height / 2};
}

std::string textOf(const DisplayObject& object) {
  const auto* field = dynamic_cast<const quorral::TextField*>(&object);
  if (!field) return "";
  const bool hasCodes = dynamic_cast<const vorel::ColorTextField*>(field) != nullptr;
  return hasCodes ? vorel::ColorTextField::getPlainText(field->text()) : field->text();
}

bool isControl(const DisplayObject& object) {
  return dynamic_cast<const vorel::PressButton*>(&object) ||
         dynamic_cast<const quorral::Button*>(&object) ||
         dynamic_cast<const tolvane::Button*>(&object) ||
         dynamic_cast<const tolvane::TrackControl*>(&object) ||
         dynamic_cast<const tolvane::TextInput*>(&object);
}

// Expects something for which `isControl` holds. The `tolvane` kinds share a base class, and the
// cast to that reference throws for any other object.
bool isEnabled(const DisplayObject& control) {
  if (const auto* button = dynamic_cast<const vorel::PressButton*>(&control))
    return button->enabled();
  if (const auto* button = dynamic_cast<const quorral::Button*>(&control)) return button->enabled();
  return dynamic_cast<const tolvane::Control&>(control).enabled();
}

DisplayObject* controlOf(DisplayObject& object) {
  DisplayObject* holder = &object;
  while (holder && !isControl(*holder)) holder = holder->parent();
  return holder;
}

bool isWithin(const DisplayObject* object, const DisplayObject& holder) {
  while (object && object != &holder) object = object->parent();
  return object != nullptr;
}

Ptr<DisplayObject> objectAt(const quorral::Point& place) {
  return Display::current().stage().hitTest(place);
}

bool isInReach(DisplayObject& object) {
  // The hit test may return a label or picture inside the button, so it is enough that the hit
  // lies within the control. `control` is tested for null before it is dereferenced.
  const DisplayObject* control = controlOf(object);
  return !areaOf(object).isEmpty() && control && isEnabled(*control) &&
         isWithin(objectAt(middleOf(object)).get(), *control);
}

bool isInTransition() {
  // The scenes and the engine's popups always stay; a curtain comes on top of them.
  return Engine::ifRunning()->numChildren() > 2;
}

std::string classNameOf(const std::type_info& type) {
  const std::unique_ptr<char, void (*)(void*)> full(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
  const std::string name = full.get();
  // Cuts the namespaces off; a name without a colon stays whole, as `npos + 1` is 0.
  return name.substr(name.rfind(':') + 1);
}

std::string pathOf(const DisplayObject& object) {
  if (dynamic_cast<const yolkmote::BaseScene*>(&object)) return classNameOf(typeid(object));
  const std::string above = object.parent() ? pathOf(*object.parent()) : "";
  // Unnamed groups add neither a name nor a dot. The climb ends at the scene, which stands in the
  // path with its class name.
  return above.empty() || object.name().empty() ? above + object.name()
                                                : above + "." + object.name();
}

std::string describe() {
  std::string text = "screens:";
  for (const auto& scene : Engine::sceneStack()) text += " " + classNameOf(typeid(*scene));
  if (Engine::isTouchInputLocked()) text += " (touches are locked)";
  if (isInTransition()) text += " (behind a curtain)";
  text += "\ncontrols:";
  for (const auto& control : all(isControl)) {
    if (areaOf(*control).isEmpty()) continue;
    // Something else would take a tap on its middle, such as a popup above it.
    const bool isCovered = !isWithin(objectAt(middleOf(*control)).get(), *control);
    text += " " + control->name();
    text += !isEnabled(*control) ? "(off)" : isCovered ? "(covered)" : "";
  }
  text += "\ntexts:";
  for (const auto& field : all(saying(""))) {
    if (!areaOf(*field).isEmpty()) text += " \"" + textOf(*field) + "\"";
  }
  return text;
}

}  // namespace sight
