#pragma once

#include <functional>

#include "platform/quorral/animation/Tween.h"
#include "platform/quorral/display/DisplayObject.h"

namespace quorralbuilder {

using quorral::DisplayObject;
using runtime::Ptr;
using runtime::Value;

/// Tween data is one entry or a list of them; each entry becomes one tween of one object. An entry
/// that names a template by "std" stands for the template's entries and is their table of
/// variables.
namespace tweendata {
constexpr const char* STD = "std";
constexpr const char* TWNAME = "twname";

/// One entry, or each one of a list; JSON text and objects with "tweenData" are seen through.
void forEachEntry(const Value& data, const std::function<void(const Value& entry)>& visit);

/// The distinct names, in the order of their first appearance.
std::vector<std::string> getTweenNameList(const Value& data);
bool hasNamedTween(const Value& data, const std::string& name);
/// The entries of that name, without the name; null when there is none, a list when there are
/// several.
Value getNamedTween(const Value& data, const std::string& name);

/// What code may set as "onComplete" among the properties of an entry.
struct OnComplete : runtime::Object {
  explicit OnComplete(runtime::Later<void()> call) : call(std::move(call)) {}
  const runtime::Later<void()> call;
};

struct Created {
  Ptr<quorral::Tween> tween;
  Value::Map initialValues;  ///< of every property that the entry touches
};
/// Makes the tween of a resolved entry, which must have a time. What the entry wants the object to
/// begin from is set at once. The caller puts the tween on a clock.
Created createTween(const Ptr<DisplayObject>& object, const Value& entry);

// For those who keep a record of what runs.
/// Whether the object is the root or lies below it.
bool isInside(const DisplayObject& object, const DisplayObject& root);
/// The objects at the paths below the base; `missed` hears of each path that leads nowhere.
std::vector<Ptr<DisplayObject>> findAll(
    const Ptr<DisplayObject>& base, const std::vector<std::string>& paths,
    const std::function<void(const std::string& path)>& missed = {});
/// Lets a looping tween fall in with one of the same template and length, if the records have one.
template <class Record>
bool fallIn(quorral::Tween& tween, const std::string& templateName,
            const std::vector<Record>& records) {
  const auto partner = std::ranges::find_if(records, [&](const Record& record) {
    return record.tween && record.templateName == templateName &&
           record.tween->totalTime() == tween.totalTime();
  });
  if (partner == records.end()) return false;
  tween.synchronize(*partner->tween);
  return true;
}
}  // namespace tweendata

/// The animations that all layouts share, by name, with their variables.
class TweenTemplate {
 public:
  /// Reads the templates, once the assets of the start are there. The first getTween() does it,
  /// too.
  static void setup();
  /// The template's tween data with the variables in place; null when there is no such template.
  /// Without variables (null) it comes as written.
  static Value getTween(const std::string& name, const Value& variables = {});
  /// The data with every variable, default and colour text replaced by its number.
  static Value updateTweenData(const Value& data, const Value& variables,
                               const std::string& tweenName = "");
  /// Whether tweens of this entry run in step with others of the same template: endless ones that
  /// go back and forth.
  static bool needsSynchronize(const Value& entry);
  /// Whether the entry holds a colour written as "0x…".
  static bool hasHexColorDesc(const Value& entry);

  /// Lets the templates be read anew.
  static void clear();
};

}  // namespace quorralbuilder
