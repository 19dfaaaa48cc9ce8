/*
 * Turns the short form of a layout node into the full one. Parts and colours are gathered from
 * files first; resolve then follows the "use" of a node from part to part, fills the blanks of
 * each and lays the node over it with overlay. Afterwards it applies "with" and "if" to the
 * children, which stay unresolved and need calls of their own. Bad input ends in a
 * std::runtime_error.
 */
#include "LayoutKit.h"

#include "Files.h"

namespace packer {

using runtime::Value;

namespace {

// Rival ways to place a node: one of them in the changes drives out all three of the base.
constexpr const char* POSITIONS[] = {"at", "center", "inset"};
/// Deeper than any chain of parts that ends.
constexpr int32_t MOST_USES = 20;

/// A null stays, so that it also holds over the part that this one is made from.
Value::Map mergeMaps(Value::Map base, const Value::Map& changes) {
  for (const auto& [key, value] : changes) {
    Value& entry = base[key];
    // Two maps are merged key by key; anything else, lists included, is replaced whole.
    entry = entry.isMap() && value.isMap() ? mergeMaps(entry.asMap(), value.asMap()) : value;
  }
  return base;
}

// A box of [10, 20, 300, 40] becomes "at" [10, 20] and "size" [300, 40], so merges meet a single
// spelling. Both overwrite an "at" or "size" beside the box.
Value::Map unboxed(const Value& node) {
  Value::Map map = node.asMap();
  const Value box = node["box"];
  if (box.isNull()) return map;
  if (box.size() != 4) throw std::runtime_error("a box takes four numbers");
  map.erase("box");
  map["at"] = Value::List{box.at(0), box.at(1)};
  map["size"] = Value::List{box.at(2), box.at(3)};
  return map;
}

/// Every "$name" in the value replaced by what the blank holds.
Value fill(const Value& value, const Value::Map& blanks) {
  if (value.isText() && value.asText().starts_with('$')) {
    const auto blank = blanks.find(value.asText().substr(1));
    // An unknown name keeps its text with the "$". A blank may hold a number, list or map as well,
    // and what it holds isn't filled again.
    return blank == blanks.end() ? value : blank->second;
  }
  if (value.isList()) {
    Value::List list = value.asList();
    for (Value& element : list) element = fill(element, blanks);
    return list;
  }
  if (!value.isMap()) return value;
  Value::Map map = value.asMap();
  for (auto& [key, entry] : map) entry = fill(entry, blanks);
  return map;
}

/// The node laid over its part; its "use" is that of the part now.
Value applyPart(const Value& node, const Value& part) {
  Value::Map own = node.asMap(), body = part.asMap();
  Value::Map blanks = part.has("blanks") ? part["blanks"].asMap() : Value::Map();
  own.erase("use");
  body.erase("blanks");
  for (auto& [name, value] : blanks) {
    // A key named like a blank is an argument: it replaces the default and leaves the node, or it
    // would end up as a property of the result.
    if (auto given = own.extract(name)) value = given.mapped();
  }
  // The body is filled first, so the arguments it hands to the next part are ready by then.
  return overlay(blanks.empty() ? Value(body) : fill(body, blanks), own);
}

/// Without the children whose "if" is null, and with the changes of "with" made to the others.
Value::List finishedChildren(const Value& node) {
  Value::List children = node["children"].isNull() ? Value::List() : node["children"].asList();
  // With "if": "$icon", a null in the blank makes the child vanish.
  std::erase_if(children,
                [](const Value& child) { return child.has("if") && child["if"].isNull(); });
  if (node["with"].isNull()) return children;
  // Names are looked up in a copy, so a change that renames a child can't hide it from later
  // entries. Removed children stay as nulls until the end to keep the positions of both lists
  // equal.
  const Value::List unchanged = children;
  for (const auto& [name, changes] : node["with"].asMap()) {
    const auto found =
        std::ranges::find(unchanged, Value(name), [](const Value& child) { return child["name"]; });
    if (found == unchanged.end()) throw std::runtime_error("there is no child \"" + name + "\"");
    Value& child = children[found - unchanged.begin()];
    child = changes.isNull() ? Value() : overlay(child, changes);
  }
  std::erase(children, Value());
  return children;
}

}  // namespace

Value overlay(const Value& node, const Value& changes) {
  Value::Map base = unboxed(node), own = unboxed(changes);
  if (std::ranges::any_of(POSITIONS, [&](const char* key) { return own.contains(key); })) {
    for (const char* key : POSITIONS) base.erase(key);
  }
  // mergeMaps would replace one list by the other, so the joined list goes into the changes.
  if (!node["children"].isNull() && !changes["children"].isNull()) {
    Value::List children = node["children"].asList();
    std::ranges::copy(changes["children"].asList(), std::back_inserter(children));
    own["children"] = children;
  }
  if (node["with"].isMap() && changes["with"].isMap()) {
    Value::Map with = node["with"].asMap();
    for (const auto& [name, change] : changes["with"].asMap())
      with[name] = with[name].isMap() && change.isMap() ? overlay(with[name], change) : change;
    // Left in the base, the old "with" would be merged in again and bring back an "at" that a
    // "center" had driven out.
    base.erase("with");
    own["with"] = with;
  }
  return mergeMaps(std::move(base), own);
}

bool LayoutKit::owns(const std::filesystem::path& file) {
  return file.parent_path().filename() == "kit" || file.filename() == "parts.json";
}

void LayoutKit::read(const std::filesystem::path& file) {
  const Value document = readJson(file);
  // Colours replace those read before, while the parts of several files add up.
  if (file.filename() != "colors.json") return addParts(document);
  colors_ = document.asMap();
}

void LayoutKit::addParts(const Value& parts) {
  for (const auto& [name, part] : parts.asMap()) {
    if (!parts_.emplace(name, part).second)
      throw std::runtime_error("there is a part \"" + name + "\" already");
  }
}

Value LayoutKit::resolve(const Value& given) const {
  Value node = unboxed(given);
  for (int32_t uses = 0; node.has("use"); ++uses) {
    const std::string name = node["use"].asText();
    const auto part = parts_.find(name);
    if (part == parts_.end()) throw std::runtime_error("there is no part \"" + name + "\"");
    // Twenty parts may follow one another; the need for one more is taken as a loop.
    if (uses == MOST_USES) throw std::runtime_error("the part \"" + name + "\" is made of itself");
    node = applyPart(node, part->second);
  }
  Value::Map resolved = node.asMap();
  resolved["children"] = finishedChildren(node);
  // Nulls had to last until the chain of parts ended, to hide what a later part says.
  std::erase_if(resolved, [](const auto& entry) {
    return entry.second.isNull() || entry.first == "with" || entry.first == "if";
  });
  return resolved;
}

int32_t LayoutKit::color(const std::string& name) const {
  const auto named = colors_.find(name);
  const std::string& hex = named == colors_.end() ? name : named->second.asText();
  // Checked first, because std::stoi would read "12xyz9" as far as the "12". "#FF8000" gives
  // 16744448.
  if (hex.size() != 7 || hex[0] != '#' ||
      hex.find_first_not_of("0123456789abcdefABCDEF", 1) != hex.npos)
    throw std::runtime_error("there is no colour \"" + name + "\"");
  return std::stoi(hex.substr(1), nullptr, 16);
}

}  // namespace packer
