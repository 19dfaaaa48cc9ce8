/*
 * Expands a short layout into the long form, a tree of maps with a class, parameters, tweens and
 * children. expandLayout prepares the root and passes it to Expander::expand, which resolves a
 * node with the kit, lets a Node compute its long form and then calls itself for the children.
 * Node::place must run before Node::longForm, because it computes the size, parameters and states
 * that longForm completes and writes out. Sizes travel down the tree by state, so a child follows
 * its parent even in states it doesn't mention itself.
 */
#include "ShortLayout.h"

#include <sstream>

#include "platform/runtime/ClassInfo.h"
#include "vorel/core/VorelGlobal.h"

namespace packer {

using runtime::ClassInfo;
using runtime::Value;
using Map = Value::Map;
using List = Value::List;

namespace {

constexpr const char *SPRITE = "quorral.display.Sprite", *IMAGE = "quorral.display.Image",
                     *QUAD = "quorral.display.Quad", *GAUGE = "vorel.display.GeneralGauge",
                     *INPUT = "vorel.display.DisplayTextInput";

using Pair = std::array<double, 2>;  ///< across and down
/// A node's size in each state that changes it, and under "" in all others.
using Sizes = std::map<std::string, Pair>;

bool isOneOf(std::string_view key, std::initializer_list<std::string_view> keys) {
  return std::ranges::find(keys, key) != keys.end();
}
// These keys describe where a node stands. They are worked into coordinates and sizes and are
// never written out as properties under their own names.
bool isPlacing(std::string_view key) {
  return isOneOf(key, {"box", "at", "size", "center", "inset", "pivot"});
}

Pair pairOf(const Value& value) {
  if (value.size() != 2) throw std::runtime_error("two numbers are wanted, not " + value.print());
  return {value.at(0).asNumber(), value.at(1).asNumber()};
}

Value textureNode(const Value& name) {
  return Map{{"cls", "quorral.textures.Texture"}, {"textureName", name.asText()}};
}

/// A map whose keys are names, or several with blanks between them, as one entry for each name.
std::vector<std::pair<std::string, Value>> byName(const Value& map) {
  std::vector<std::pair<std::string, Value>> entries;
  if (map.isNull()) return entries;
  for (const auto& [names, value] : map.asMap()) {
    if (value.isNull()) continue;
    // An empty key holds no word, so the loop below would lose its value.
    if (names.empty()) entries.emplace_back("", value);
    std::istringstream words(names);
    for (std::string name; words >> name;) entries.emplace_back(name, value);
  }
  return entries;
}

// ---- where a node stands ---------------------------------------------------------------------

struct Place {
  Pair corner{}, size{}, pivot{};
  bool sized = false;  ///< false: it has the size of its picture, or none
};

/// `natural` is the size of the node's picture.
Place placeOf(const Value& node, const Pair& parent, const Pair& natural) {
  // The picture's size doesn't count as sized. An inset that fixes both sides of either axis sets
  // the flag later, and then both axes are written out.
  Place place{.size = node.has("size") ? pairOf(node["size"]) : natural, .sized = node.has("size")};
  const Value& inset = node["inset"];
  if (inset.isList() && inset.size() != 4) throw std::runtime_error("an inset takes four numbers");
  for (const int32_t axis : {0, 1}) {
    double &corner = place.corner[axis], &size = place.size[axis], &pivot = place.pivot[axis];
    if (node.has("at")) corner = pairOf(node["at"])[axis];
    // Later keys win over earlier ones: "center" replaces "at", and an inset replaces both.
    if (node.has("center")) corner = pairOf(node["center"])[axis] - size / 2;
    if (!inset.isNull()) {
      // A list runs left, top, right, bottom, so an axis finds its two sides two places apart. A
      // single number holds for all four sides.
      const Value &before = inset.isList() ? inset.at(axis) : inset,
                  &after = inset.isList() ? inset.at(axis + 2) : inset;
      // Two given sides fix the size: in a parent of 640, insets of 20 and 20 leave 600. This must
      // come before the room is computed from the size.
      if (!before.isNull() && !after.isNull()) {
        size = parent[axis] - before.asNumber() - after.asNumber();
        place.sized = true;
      }
      const double room = parent[axis] - size;
      // With a size of 100 in a parent of 640, the room is 540. A left inset of 20 puts the corner
      // at 20, a right one at 520, and with both sides null it is centered at 270.
      corner = !before.isNull() ? before.asNumber()
               : after.isNull() ? room / 2
                                : room - after.asNumber();
    }
    // Comes last because the pivot is half of the final size. A written pair wins over the middle
    // that "center" implies; without either the pivot stays at the corner.
    if (node["pivot"].isList()) {
      pivot = pairOf(node["pivot"])[axis];
    } else if (node.has("center") || node["pivot"] == Value("center")) {
      pivot = size / 2;
    }
  }
  return place;
}

// ---- one node --------------------------------------------------------------------------------

class Expander {
 public:
  Expander(const LayoutKit& kit, const Drawings& drawings) : kit_(kit), drawings_(drawings) {}

  /// `way` names the node in messages; `shift` moves it.
  Value expand(const Value& node, const Sizes& parent, const std::string& way,
               Pair shift = {}) const;

  /// The value of a property or a tween's key in the long form.
  Value longValue(const std::string& key, const Value& value) const {
    if (value.isText() && (key == "color" || key.ends_with("Color")))
      return kit_.color(value.asText());
    // The four numbers are x, y, width and height. Other lists are returned as they are, without a
    // look at their entries.
    if (value.isList() && key.ends_with("Grid")) {
      return Map{{"cls", "lumex.geom.Rectangle"},
                 {"params", Map{{"x", value.at(0)},
                                {"y", value.at(1)},
                                {"width", value.at(2)},
                                {"height", value.at(3)}}}};
    }
    if (!value.isMap()) return value;
    if (value.has("texture")) return textureNode(value["texture"]);
    const bool isLong =
        value.has("params") || value.has("textureName") || value.has("value") || value.has("data");
    // A short node inside a value is expanded like a node of the tree. It has no parent, so its
    // place is computed in a space of 0 by 0.
    if (!isLong && (value.has("cls") || value.has("use") || value.has("picture")))
      return expand(value, {{"", {}}}, key);
    Map map = value.asMap();
    // Each entry is converted under its own name, so a color is found at whatever depth of nested
    // maps.
    for (auto& [name, entry] : map) entry = longValue(name, entry);
    return map;
  }

  const Drawings& drawings() const { return drawings_; }

 private:
  const LayoutKit& kit_;
  const Drawings& drawings_;
};

/// A resolved node on its way to the long form, without its children.
class Node {
 public:
  // Without "cls" a node is an Image if it has a picture and a Sprite if not.
  Node(const Expander& expander, const Value& node)
      : expander_(expander),
        node_(node),
        cls_(node["cls"].toText(node.has("picture") ? IMAGE : SPRITE)),
        info_(runtime::classes::find(cls_)),
        drawing_(expander.drawings().of(node["picture"].toText())) {
    if (!info_) throw std::runtime_error("there is no class \"" + cls_ + "\"");
  }

  /// Answers the sizes that the children are placed by.
  Sizes place(const Sizes& parent, const Pair& shift) {
    std::map<std::string, Map> changes;
    // The states of the parent are taken over even without changes of the node's own: if a state
    // resizes the parent, insets and centering give other results here too.
    for (const auto& [state, size] : parent) changes[state];
    for (const auto& [state, keys] : byName(node_["states"])) {
      for (const auto& [key, value] : keys.asMap()) {
        if (isPlacing(key)) {
          // A change of place can't be written as it stands, because it may affect several
          // properties. It is collected and computed with the whole node below.
          changes[state][key] = value;
        } else if (!value.isNull()) {
          states_[state][known(key)] =
              value.isBool() ? Value(int32_t{value.asBool()}) : expander_.longValue(key, value);
        }
      }
    }
    Sizes sizes;
    std::map<std::string, Map> properties;
    for (const auto& [state, keys] : changes) {
      // A state that the parent doesn't know uses the parent's size under "", which each Sizes
      // must therefore have.
      Place place = placeOf(keys.empty() ? node_ : overlay(node_, keys),
                            parent.at(parent.contains(state) ? state : ""),
                            {drawing_.width, drawing_.height});
      for (const int32_t axis : {0, 1}) place.corner[axis] += shift[axis];
      sizes[state] = place.size;
      properties[state] = propertiesOf(place);
    }
    size_ = sizes.at("");
    // Taking the entry out leaves only the named states for addToStates.
    params_ = properties.extract("").mapped();
    addToStates(properties);
    // Zeros may go only after addToStates, which treats a key missing from params_ as changed and
    // would add it to each state.
    std::erase_if(params_, [](const auto& entry) { return entry.second == Value(0); });
    return sizes;
  }

  Map longForm() {
    addProperties();
    Map result{{"cls", cls_}};
    if (!params_.empty()) result["params"] = params_;
    if (const Value made = arguments(); !made.isNull()) result["constructorParams"] = made;
    Map custom = node_.has("customParams") ? node_["customParams"].asMap() : Map();
    // The name of a nested layout travels as "source" and replaces one written in customParams.
    if (node_.has("layout")) custom["source"] = node_["layout"];
    if (!custom.empty()) result["customParams"] = custom;
    if (const List all = tweens(); !all.empty()) result["tweenData"] = all;
    return result;
  }

 private:
  bool has(std::string_view property) const { return info_->find(property) != nullptr; }
  const std::string& known(const std::string& property) const {
    if (has(property)) return property;
    throw std::runtime_error("there is no property \"" + property + "\" in " + cls_);
  }

  Map propertiesOf(const Place& place) const {
    const auto [width, height] = place.size;
    // The position is that of the pivot: a corner at 100 with a pivot of 50 gives x 150, which
    // keeps the corner at 100.
    Map map{{"x", place.corner[0] + place.pivot[0]},
            {"y", place.corner[1] + place.pivot[1]},
            {"pivotX", place.pivot[0]},
            {"pivotY", place.pivot[1]}};
    // A Sprite uses its size only to place its children, so no width or height is written for it.
    // The same holds for nodes that keep the size of their picture.
    if (!place.sized || cls_ == SPRITE) return map;
    // These are scaled to their size, so their pivot counts in the units of their drawing.
    if ((has("tileGrid") || cls_ == GAUGE) && drawing_.width > 0 && width > 0 && height > 0) {
      // A drawing 200 wide, shown 100 wide with its pivot at 50, gets pivotX 50 * 200 / 100 = 100.
      // The conditions above keep these divisions from meeting a 0.
      map["pivotX"] = place.pivot[0] * drawing_.width / width;
      map["pivotY"] = place.pivot[1] * drawing_.height / height;
    }
    if (cls_ == GAUGE) {
      map.insert({{"scaleX", width / drawing_.width}, {"scaleY", height / drawing_.height}});
    } else if (cls_ == INPUT) {
      map.insert({{"imageWidth", width},
                  {"textWidth", width - 2 * node_["textX"].toNumber()},
                  {"imageHeight", height},
                  {"textHeight", height - 2 * node_["textY"].toNumber()}});
    } else {
      map.insert({{"width", width}, {"height", height}});
    }
    return map;
  }

  /// What one of these states changes, all of them set: so each undoes the others.
  void addToStates(const std::map<std::string, Map>& places) {
    std::set<std::string> changed;
    for (const auto& [state, place] : places) {
      for (const auto& [key, value] : place) {
        // If one state changes x and another the width, both keys land in both states, so going
        // from one state straight to the other leaves nothing behind.
        if (!params_.contains(key) || params_.at(key) != value) changed.insert(key);
      }
    }
    for (const auto& [state, place] : places) {
      for (const auto& [key, value] : place) {
        // emplace keeps a value that the state already has, so a property written directly in the
        // state wins over the computed one.
        if (changed.contains(key)) states_[state].emplace(key, value);
      }
    }
  }

  void addProperties() {
    static const Map FORMAT = {
        {"font", "font"},       {"fontSize", "size"},         {"color", "color"},
        {"leading", "leading"}, {"align", "horizontalAlign"}, {"valign", "verticalAlign"}};
    Map format;
    // Set before the loop, so that a scale9Grid written in the node replaces the one of the
    // drawing.
    if (!drawing_.grid.empty() && has("scale9Grid") && !node_.has("tileGrid"))
      params_["scale9Grid"] = expander_.longValue("scale9Grid", drawing_.grid);
    for (const auto& [key, value] : node_.asMap()) {
      if (isPlacing(key) ||
          isOneOf(key, {"cls", "picture", "layout", "children", "step", "states", "tweens",
                        "params", "constructorParams", "customParams", "tweenData"}))
        continue;
      // Only classes with a format collect these keys in it, renamed by the table. Elsewhere a key
      // like "color" is an ordinary property.
      if (has("format") && FORMAT.contains(key)) {
        format[FORMAT.at(key).asText()] = expander_.longValue(key, value);
      } else {
        // Replaces what place computed if the node names the same property, such as "x".
        params_[known(key)] = expander_.longValue(key, value);
      }
    }
    // emplace leaves a basefont that the node itself names.
    if (format.contains("font") && has("basefont")) params_.emplace("basefont", format["font"]);
    if (!format.empty())
      params_["format"] = Map{{"cls", "quorral.text.TextFormat"}, {"params", format}};
    // Entries written under "params" come last and win over all others. Their names aren't checked
    // against the class.
    if (!node_.has("params")) return;
    for (const auto& [key, value] : node_["params"].asMap())
      params_[key] = expander_.longValue(key, value);
  }

  Value arguments() const {
    if (node_.has("constructorParams")) return node_["constructorParams"];
    if (node_.has("picture")) return List{textureNode(node_["picture"])};
    if (cls_ != QUAD) return {};
    // A Quad takes its size under "" as two numbers; states change it through their tweens.
    return List{Map{{"type", "Number"}, {"value", size_[0]}},
                Map{{"type", "Number"}, {"value", size_[1]}}};
  }

  List tweens() const {
    const auto listOf = [](const Value& data) {
      return data.isList() ? data.asList() : List{data};
    };
    List all = node_.has("tweenData") ? listOf(node_["tweenData"]) : List();
    for (const auto& [name, data] : byName(node_["tweens"])) {
      for (const Value& entry : listOf(data)) {
        // A plain text is short for a map with that text under "std".
        Map tween = entry.isText() ? Map{{"std", entry}} : expander_.longValue("", entry).asMap();
        if (!name.empty()) tween["twname"] = name;
        all.push_back(tween);
      }
    }
    // Each state becomes a tween of time 0 under the state's name, after the written ones.
    for (const auto& [name, properties] : states_)
      all.push_back(Map{{"twname", name}, {"time", 0}, {"properties", properties}});
    return all;
  }

  const Expander& expander_;
  const Value node_;
  const std::string cls_;
  // Initialized from cls_, so it must stay declared below it: members are initialized in the order
  // of their declaration.
  const ClassInfo* const info_;
  const Drawings::Facts drawing_;
  Pair size_{};
  Map params_;
  std::map<std::string, Map> states_;
};

Value Expander::expand(const Value& given, const Sizes& parent, const std::string& way,
                       Pair shift) const {
  Value node;
  Sizes sizes;
  Map result;
  Pair step{};
  try {
    node = kit_.resolve(given);
    Node own(*this, node);
    sizes = own.place(parent, shift);
    result = own.longForm();
    if (node.has("step")) step = pairOf(node["step"]);
  } catch (const std::exception& error) {
    // Only the node's own work lies in the try block. Children are expanded outside it, so a
    // message carries the full way once, such as "layout.list.#2: ...", and isn't prefixed again
    // at each level.
    throw std::runtime_error(way + ": " + error.what());
  }
  List children;
  for (const Value& child : node["children"].asList()) {
    const double index = static_cast<double>(children.size());
    const std::string name = child["name"].toText("#" + std::to_string(children.size()));
    // Each child is moved by its index times the step: with a step of 0 and 50 the third child
    // moves down by 100, on top of its own place and in each of its states.
    children.push_back(expand(child, sizes, way + "." + name, {index * step[0], index * step[1]}));
  }
  if (!children.empty()) result["children"] = children;
  return result;
}

}  // namespace

std::string layoutFile(const std::string& name, const Value& shortForm) {
  // "atStart" decides before the name is looked at. Otherwise a hyphen in the name leaves the path
  // to VorelGlobal, and "home" becomes "rsrc/json/home.json".
  if (shortForm["atStart"].toBool()) return "assets/" + name + ".json";
  const bool hasFolder = name.find('-') != std::string::npos;
  return hasFolder ? vorel::VorelGlobal::makePathFromName(name, ".json")
                   : "rsrc/json/" + name + ".json";
}

Value expandLayout(const std::string& name, const Value& shortForm, LayoutKit kit,
                   const Drawings& drawings) {
  constexpr Pair SCREEN = {640, 1136};
  Map root = shortForm.asMap();
  // "atStart" and "parts" must be out of the root before it is expanded, or they would be taken
  // for properties of its class.
  root.erase("atStart");
  if (const auto parts = root.extract("parts")) kit.addParts(parts.mapped());
  // emplace keeps a name or size that the root already has. The size of the screen is filled in
  // only for a root without "use".
  root.emplace("name", name);
  if (!root.contains("use")) root.emplace("size", List{SCREEN[0], SCREEN[1]});
  const Value layout = Expander(kit, drawings).expand(root, {{"", SCREEN}}, "layout");
  // The canvas gets the size of the root under no state. If the resolved root tells none, the
  // screen's 640 by 1136 stands in for the picture's size.
  const Pair size = placeOf(kit.resolve(root), SCREEN, SCREEN).size;
  return Map{{"version", "2.0"},
             {"setting",
              Map{{"canvasColor", 0xFFFFFF}, {"canvasSize", Map{{"x", size[0]}, {"y", size[1]}}}}},
             {"layout", layout}};
}

}  // namespace packer
