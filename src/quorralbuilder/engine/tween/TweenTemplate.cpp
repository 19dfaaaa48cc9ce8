/*
 * Reads tween data, fills in the variables of shared templates and builds tweens from the result.
 * An entry that names a template goes from getTween() through updateTweenData(), resolveEntry()
 * and resolve(), which put values in the place of names; createTween() then sets the starting
 * values and collects the targets. The templates sit in one static map that setup() fills on first
 * use and clear() empties.
 */
#include "quorralbuilder/engine/tween/TweenTemplate.h"

#include <charconv>

#include "platform/runtime/Device.h"
#include "platform/runtime/Json.h"
#include "quorralbuilder/engine/UIBuilder.h"
#include "vorel/core/VorelGlobal.h"

namespace quorralbuilder {

namespace tweendata {

// Wrappers come off by recursion: text is parsed first, then "tweenData" is followed, so JSON text
// of an object with "tweenData" works too. Null and other plain values visit nothing.
void forEachEntry(const Value& data, const std::function<void(const Value&)>& visit) {
  if (data.isText()) return forEachEntry(runtime::parseJson(data.asText()), visit);
  if (data.has("tweenData")) return forEachEntry(data["tweenData"], visit);
  if (data.isMap()) return visit(data);
  if (!data.isList()) return;
  // Items of a list are passed on as they stand, without being unwrapped.
  for (const Value& entry : data.asList()) visit(entry);
}

std::vector<std::string> getTweenNameList(const Value& data) {
  std::vector<std::string> names;
  forEachEntry(data, [&](const Value& entry) {
    const std::string name = entry[TWNAME].toText();
    if (!name.empty() && std::find(names.begin(), names.end(), name) == names.end())
      names.push_back(name);
  });
  return names;
}

bool hasNamedTween(const Value& data, const std::string& name) {
  const auto names = getTweenNameList(data);
  return std::find(names.begin(), names.end(), name) != names.end();
}

Value getNamedTween(const Value& data, const std::string& name) {
  Value::List found;
  forEachEntry(data, [&](const Value& entry) {
    if (!entry.has(TWNAME) || entry[TWNAME].toText() != name) return;
    Value::Map copy = entry.asMap();
    // With the name gone, TemplateTweenBuilder::launch() no longer skips the entry.
    copy.erase(TWNAME);
    found.push_back(copy);
  });
  if (found.size() > 1) return found;
  return found.empty() ? Value() : found[0];
}

namespace {

using Section = Value::Map;

const Section& sectionOf(const Value& entry, const char* name) {
  // The result is a reference, so an absent section needs an empty map that outlives the call.
  static const Section none;
  return entry[name].isMap() ? entry[name].asMap() : none;
}

const runtime::Property* settable(const DisplayObject& object, const std::string& name) {
  const auto* property = object.classOf().find(name);
  return property && property->set ? property : nullptr;
}

// The name must have passed settable() on this object, because the lookup is dereferenced
// unchecked.
double valueOf(const DisplayObject& object, const std::string& name) {
  return object.classOf().find(name)->get(object).toNumber();
}

/// The entry's "properties" hold settings of the tween beside the object's properties.
bool applySetting(quorral::Tween& tween, const std::string& name, const Value& value) {
  // The transition has already gone to the tween's constructor; answering true keeps it from being
  // animated as a property.
  if (name == "transition") return true;
  if (name == "onComplete") {
    // A value that is not an OnComplete, such as a text from JSON, is dropped and not animated.
    if (const auto complete = value.maybe<OnComplete>()) tween.onComplete = complete->call;
    return true;
  }
  if (name == "delay") return tween.delay = value.toNumber(), true;
  if (name == "repeatCount") return tween.repeatCount = value.toInt(), true;
  if (name == "repeatDelay") return tween.repeatDelay = value.toNumber(), true;
  if (name == "reverse") return tween.reverse = value.toBool(), true;
  return false;
}

}  // namespace

Created createTween(const Ptr<DisplayObject>& object, const Value& entry) {
  const Section &properties = sectionOf(entry, "properties"), &delta = sectionOf(entry, "delta"),
                &from = sectionOf(entry, "from"), &fromDelta = sectionOf(entry, "fromDelta");
  Created created;
  // This pass must finish before a start value is set, since it records where the object stood. A
  // name found in several sections is recorded once, and names that are no settable property, such
  // as "delay", are left out.
  for (const Section* section : {&properties, &delta, &from, &fromDelta}) {
    for (const auto& [name, value] : *section) {
      if (settable(*object, name))
        created.initialValues.emplace(name, object->classOf().find(name)->get(*object));
    }
  }
  // What is set at once runs back to where it was, unless another target is given.
  Section targets;
  // With x at 100, "from" x 20 puts x at 20 and makes 100 the target, while "fromDelta" x -30 puts
  // it at 70 with the same target. If both name x, "fromDelta" counts from the value that "from"
  // has just set.
  for (const Section* section : {&from, &fromDelta}) {
    for (const auto& [name, value] : *section) {
      const auto* property = settable(*object, name);
      if (!property) continue;
      const double start =
          section == &from ? value.toNumber() : valueOf(*object, name) + value.toNumber();
      property->set(*object, start);
      targets[name] = created.initialValues[name];
    }
  }
  // Targets given here replace the way back. Settings such as "repeatCount" come along and are
  // sorted out by applySetting() below.
  for (const auto& [name, value] : properties) targets[name] = value;
  // The delta counts from the start value if one was set above: x at 100 with "from" 20 and
  // "delta" 50 ends at 70. It also replaces a target that "properties" gives for the same name.
  for (const auto& [name, value] : delta) {
    if (settable(*object, name)) targets[name] = valueOf(*object, name) + value.toNumber();
  }

  const std::string transition = entry["properties"]["transition"].toText("linear");
  created.tween = std::make_shared<quorral::Tween>(object, entry["time"].toNumber(), transition);
  for (const auto& [name, value] : targets) {
    if (!applySetting(*created.tween, name, value)) created.tween->animate(name, value.toNumber());
  }
  return created;
}

// Climbs the parents from the object until it meets the root or runs out, so the root counts as
// inside itself.
bool isInside(const DisplayObject& object, const DisplayObject& root) {
  const DisplayObject* at = &object;
  while (at && at != &root) at = at->parent();
  return at != nullptr;
}

std::vector<Ptr<DisplayObject>> findAll(const Ptr<DisplayObject>& base,
                                        const std::vector<std::string>& paths,
                                        const std::function<void(const std::string&)>& missed) {
  std::vector<Ptr<DisplayObject>> found;
  for (const std::string& path : paths) {
    if (auto object = UIBuilder::find(base, path)) {
      found.push_back(std::move(object));
    } else if (missed) {
      missed(path);
    }
  }
  return found;
}

}  // namespace tweendata

namespace {

std::map<std::string, Value>& templates() {
  static std::map<std::string, Value> byName;
  return byName;
}

bool isHexColor(const Value& value) {
  return value.isText() && value.asText().starts_with("0x");
}

/// The low 24 bits; 0 for a text that is no number.
int32_t parseColor(const std::string& text) {
  uint64_t color = 0;
  // The text must have passed isHexColor(), since its first two characters are skipped. Reading
  // stops at the first character that is no hex digit, and the mask then cuts off higher bytes:
  // "0xFF336699" gives 0x336699.
  std::from_chars(text.data() + 2, text.data() + text.size(), color, 16);
  return static_cast<int32_t>(color & 0xFFFFFF);
}

constexpr const char* SECTIONS[] = {"from", "properties", "delta", "fromDelta"};

/// A number stays; a text, or an object with a text as "value", names a variable, and a name that
/// begins with "-" the negative of one.
Value resolve(const std::string& key, const Value& value, const Value& variables,
              const std::string& tweenName) {
  if (isHexColor(value)) return parseColor(value.asText());
  std::string name;
  Value otherwise = 0;
  if (value.isText()) {
    name = value.asText();
  } else if (value.isMap() && value.has("value")) {
    // An object whose "value" is no text already holds its result, so its "default_value" plays no
    // part.
    if (!value["value"].isText()) return value["value"];
    name = value["value"].asText();
    if (value.has("default_value")) otherwise = value["default_value"];
  } else {
    return value;
  }
  // The full name is tried first, so a variable that is itself called "-dist" wins over the
  // negative of "dist". Otherwise "-dist" with dist at 40 gives -40.
  if (variables.has(name)) return variables[name];
  // Many entries leave the time of their template at 0.
  if (key == "time") return otherwise;
  if (name.starts_with("-") && variables.has(name.substr(1)))
    return -variables[name.substr(1)].toNumber();
  runtime::device::debugPrint("TweenTemplate " + tweenName + " variable: " + key + "=" + name +
                              " not found. default value " + otherwise.print() + " assumed !");
  return otherwise;
}

Value resolveEntry(const Value& entry, const Value& variables, const std::string& tweenName) {
  // Starting from a copy keeps members that are not resolved here, such as the entry's name.
  Value::Map resolved = entry.asMap();
  for (const char* section : SECTIONS) {
    if (!entry[section].isMap()) continue;
    Value::Map values;
    for (const auto& [key, value] : entry[section].asMap()) {
      // An "rgb" written as a colour text is stored as "color"; one that holds a number or a
      // variable's name keeps its key.
      const bool asColor = key == "rgb" && isHexColor(value);
      // The text of a transition is the value itself and must not be looked up as a variable.
      values[asColor ? "color" : key] =
          key == "transition" ? value : resolve(key, value, variables, tweenName);
    }
    resolved[section] = values;
  }
  if (entry.has("time")) resolved["time"] = resolve("time", entry["time"], variables, tweenName);
  // The flag is carried over because needsSynchronize() sees only the resolved entry, not the
  // variables.
  if (variables.has("noSync")) resolved["noSync"] = variables["noSync"];
  return resolved;
}

}  // namespace

void TweenTemplate::setup() {
  // A filled map is not read again until clear(); as long as it is empty, each call asks the asset
  // manager anew.
  if (!templates().empty()) return;
  const Value file = vorel::VorelGlobal::assetManager()->getObject("tween_template");
  if (!file["template"].isList()) return;
  // When two templates share a name, the later one replaces the earlier.
  for (const Value& entry : file["template"].asList())
    templates()[entry["name"].toText()] = entry["tweenData"];
}

Value TweenTemplate::getTween(const std::string& name, const Value& variables) {
  setup();
  const auto found = templates().find(name);
  if (found == templates().end()) return {};
  return variables.isNull() ? found->second : updateTweenData(found->second, variables, name);
}

Value TweenTemplate::updateTweenData(const Value& data, const Value& variables,
                                     const std::string& tweenName) {
  // The shape is kept: a map gives a map, and a list gives a list of the same length.
  if (data.isMap()) return resolveEntry(data, variables, tweenName);
  Value::List resolved;
  for (const Value& entry : data.asList())
    resolved.push_back(resolveEntry(entry, variables, tweenName));
  return resolved;
}

bool TweenTemplate::needsSynchronize(const Value& entry) {
  const Value& properties = entry["properties"];
  // A missing repeatCount counts as 1, so an entry qualifies only with an explicit 0 together with
  // "reverse", and without "noSync".
  return !entry["noSync"].toBool() && properties["repeatCount"].toInt(1) == 0 &&
         properties["reverse"].toBool();
}

// Looks only at texts that stand directly in the four sections, not at the time or at a "value"
// inside an object.
bool TweenTemplate::hasHexColorDesc(const Value& entry) {
  return std::any_of(std::begin(SECTIONS), std::end(SECTIONS), [&](const char* section) {
    if (!entry[section].isMap()) return false;
    const auto& values = entry[section].asMap();
    return std::any_of(values.begin(), values.end(),
                       [](const auto& value) { return isHexColor(value.second); });
  });
}

void TweenTemplate::clear() {
  templates().clear();
}

}  // namespace quorralbuilder
