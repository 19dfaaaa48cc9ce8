#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/quorral/display/DisplayObject.h"

/// What a player sees on the screen and can reach with a finger. Places are those of the stage.
namespace sight {

using quorral::DisplayObject;
using runtime::Ptr;
using Fits = std::function<bool(DisplayObject&)>;

/// Everything that fits and isn't hidden or transparent, the lowest first; also what is scrolled
/// away. Without `within`, of the whole screen.
std::vector<Ptr<DisplayObject>> all(const Fits& fits, DisplayObject* within = nullptr);
/// The topmost one that fits and is in sight, or null.
Ptr<DisplayObject> find(const Fits& fits, DisplayObject* within = nullptr);

/// By its name; in "card.ok" the names before the last are those of what holds it, at any depth.
Fits named(const std::string& path);
/// A text field that shows these words. "%1" and the like stand for anything.
Fits saying(const std::string& words);
/// Where the first of them stands in a text.
size_t findBlank(std::string_view text);

/// What masks and the edges of the screen leave of an object.
quorral::Rectangle areaOf(const DisplayObject& object);
quorral::Point middleOf(const DisplayObject& object);
/// The text as it is drawn; empty for what is no text field.
std::string textOf(const DisplayObject& object);

/// Buttons of every kind, sliders and fields to type in.
bool isControl(const DisplayObject& object);
bool isEnabled(const DisplayObject& control);
/// The object itself or the nearest control that holds it; null for none.
DisplayObject* controlOf(DisplayObject& object);
bool isWithin(const DisplayObject* object, const DisplayObject& holder);
/// What a touch would hit, or null.
Ptr<DisplayObject> objectAt(const quorral::Point& place);
/// It is or lies on an enabled control, which a finger on its middle would hit.
bool isInReach(DisplayObject& object);

/// A curtain between two screens is up.
bool isInTransition();
/// Its names from its screen down, such as "TitleScene.buttons.btnInfo".
std::string pathOf(const DisplayObject& object);
std::string classNameOf(const std::type_info& type);
/// Screens, controls and texts in a few lines, for a failure to tell.
std::string describe();

}  // namespace sight
