#pragma once

#include <functional>
#include <set>
#include <string>

#include "platform/runtime/Value.h"

// clang-format off
/// Writes binary skeleton files from a description that an artist can write by hand.
///
/// Places are those of the drawing: x to the right, y down, angles in degrees clockwise. What is
/// left out has the value shown; names in lists refer to what stands before them.
///
/// {
///   "bones": [                                   parents before their children
///     {"name": "root"},
///     {"name": "body", "parent": "root", "x": 0, "y": 0, "rotation": 0, "length": 0,
///      "scaleX": 1, "scaleY": 1, "shearX": 0, "shearY": 0,
///      "inherit": "normal"}                      or "onlyTranslation", "noRotationOrReflection",
///   ],                                           "noScale", "noScaleOrReflection"
///   "slots": [                                   from the back to the front
///     {"name": "egg", "bone": "body",
///      "shows": "egg",                           an attachment or null; by default the slot's name
///      "blend": "normal",                        or "additive", "multiply", "screen"
///      "attachments": {                          by default one region that is named like the slot
///        "egg": {"drawing": "egg",               a region; the drawing has the attachment's name
///                "x": 0, "y": 0,                 its centre, as seen from the slot's bone
///                "rotation": 0, "scaleX": 1, "scaleY": 1, "color": "ffffffff",
///                "width": …, "height": …},       by default those of the drawing
///        "jelly": {"type": "mesh",               as a region, on a grid that can bend
///                  "columns": 4, "rows": 4,
///                  "bones": ["body", "tip"]},    bends with these bones, each point with the near
///                                                ones; by default it moves with the slot's bone
///        "jelly2": {"type": "linked", "mesh": "jelly", "skin": "default",
///                   "drawing": "jelly2",         another drawing on the grid of this slot's mesh
///                   "color": "ffffffff", "deforms": true},
///        "touch": {"type": "box", "points": [x, y, …], "bones": […]},
///        "rail": {"type": "path", "points": [x, y, …], "bones": […],
///                 "closed": false,               a smooth line through all points
///                 "constantSpeed": true}
///      }}
///   ],
///   "skins": {"winter": {"egg": {"egg": {"drawing": "egg-snow"}}}},   skin, slot, attachment
///   "ik": [{"name": "reach", "bones": ["arm", "hand"], "target": "ball", "mix": 1, "bend": 1}],
///   "transform": [{"name": "follow", "bones": ["hat"], "target": "head",
///                  "x": 0, "y": 0, "rotation": 0, "scaleX": 0, "scaleY": 0, "shearY": 0,
///                  "rotateMix": 1, "translateMix": 1, "scaleMix": 1, "shearMix": 1}],
///   "path": [{"name": "ride", "bones": ["a", "b"], "slot": "track",
///             "positionMode": "percent",         or "fixed"
///             "spacingMode": "length",           or "fixed", "percent"
///             "rotateMode": "tangent",           or "chain", "chainScale"
///             "rotation": 0, "position": 0, "spacing": 0, "rotateMix": 1, "translateMix": 1}],
///   Constraints work in this order: ik, transform, path; "order": number changes it.
///   "animations": {
///     "idle_loop": {                             keys are [seconds, values…, curve]
///       "bones": {"body": {"rotate": [[0, 0], [0.5, 10, "ease"], [1, 0]],    added to the bone's
///                          "translate": [[0, x, y], …], "shear": [[0, x, y], …],
///                          "scale": [[0, x, y], …]}},                        times the bone's
///       "slots": {"eyes": {"attachment": [[0, "open"], [0.9, "shut"], [1, null]],
///                          "color": [[0, "ffffffff"], [1, "ffffff00"]]}},
///       "ik": {"reach": [[0, mix, bend], …]},
///       "transform": {"follow": [[0, rotateMix, translateMix, scaleMix, shearMix], …]},
///       "path": {"ride": {"position": [[0, 0], [1, 1]], "spacing": [[0, 5]],
///                         "mix": [[0, rotateMix, translateMix], …]}},
///       "deform": [{"skin": "default", "slot": "egg", "attachment": "jelly",
///                   "keys": [[0, []], [1, [dx, dy, …]]]}],    for each point, row by row
///       "drawOrder": [[0.5, {"hat": -2}], [1, {}]],           places that a slot moves forward
///       "events": [[0.5, "sound_egg_shake", "key:value,key:value"]]
///     }
///   }
/// }
///
/// The curve leads to the next key: "linear" when left out, "step", "ease", "easeIn", "easeOut", or
/// the two handles [x1, y1, x2, y2] between 0 and 1. A bone turns the shorter way between two keys.
/// Animations whose names contain "loop" repeat in the game.
// clang-format on
namespace skeleton {

struct Size {
  float width = 0, height = 0;
};

/// The drawings that the skeleton shows. Its atlas must hold each under its name and untrimmed,
/// since meshes cover the whole drawing.
std::set<std::string> drawingsOf(const runtime::Value& description);

/// The binary file. `sizeOf` tells the size of a drawing in the skeleton's units. Throws DataError
/// that names the faulty part of the description.
runtime::Bytes writeSkeleton(const runtime::Value& description,
                             const std::function<Size(const std::string& drawing)>& sizeOf);

}  // namespace skeleton
