/*
 * Starts tweens on display objects, from layout entries, named templates or raw data, and ends
 * them again. Every started tween gets a record in one table that all calls share, and runs on the
 * engine's tween juggler. A tween's own completion and a call from outside both go through
 * endTweens, which takes it out of table and juggler and brings the callback. Where one callback
 * serves many objects, all tweens are launched first and the Countdown is armed afterwards,
 * because arming counts what stands in the table.
 */
#include "engine/TweenAnimator.h"

#include "engine/Engine.h"
#include "engine/Logger.h"
#include "platform/runtime/Clock.h"
#include "quorralbuilder/engine/UIBuilder.h"
#include "quorralbuilder/engine/tween/TweenTemplate.h"

namespace yolkmote {

using quorral::DisplayObjectContainer;
using quorral::Tween;
using quorralbuilder::TweenTemplate;
using quorralbuilder::UIBuilder;
namespace tweendata = quorralbuilder::tweendata;

namespace {

/// Shared, so that one callback can be told from another.
using SharedCallback = Ptr<const TweenAnimator::Callback>;

struct Record {
  Ptr<Tween> tween;  ///< null once released
  SharedCallback callback;
  std::string templateName;  ///< only of tweens that run in step with others
  // Reads through the tween, so callers first check that it isn't released.
  bool isEndless() const { return tween->repeatCount == 0; }
};

// Keeps its object alive. An entry goes with its last record, so its mere presence means that the
// object has tweens.
struct Animated {
  Ptr<DisplayObject> object;
  std::vector<Record> records;
};

/// Every object with tweens that the facade started, in the order of their first one.
std::vector<Animated>& table() {
  static std::vector<Animated> animated;
  return animated;
}

// Null when the object has no tweens. The pointer is into the vector and holds only until an entry
// is added or removed. The address is just compared, so it may be that of an object already gone.
Animated* find(const DisplayObject* object) {
  const auto same = [&](const Animated& entry) { return entry.object.get() == object; };
  const auto entry = std::find_if(table().begin(), table().end(), same);
  return entry == table().end() ? nullptr : &*entry;
}

// FINISH brings a tween to its end and calls back, STOP leaves the object where it is and calls
// back, CANCEL leaves it there and stays silent.
enum class End { FINISH, CANCEL, STOP };

void endTween(const Ptr<Tween>& tween, End way) {
  // Cleared first, as finishing could otherwise fire it and enter endTweens a second time for the
  // same tween.
  tween->onComplete = nullptr;
  if (way == End::FINISH && !tween->isFinished()) {
    tween->forceFinish();
    tween->advanceTime(0.001);
  }
  tween->cancel();
  Engine::tweenJuggler().remove(tween.get());
}

/// Ends one tween of the object, or all, and calls back for what has thereby come to its end. A
/// callback waits while a tween that does end still carries it.
void endTweens(const Ptr<DisplayObject>& object, End way, const Tween* only = nullptr,
               const std::vector<std::string>& exceptTemplates = {}) {
  Animated* entry = find(object.get());
  if (!entry) return;
  // The callbacks may change the table, so the object's records are worked on apart from it.
  std::vector<Record> records = entry->records;
  std::vector<SharedCallback> ended;
  bool untouched = false;
  for (Record& record : records) {
    if (!record.tween) continue;
    // A record has a template name only if its tween runs in step with others. An exception
    // therefore protects such looping tweens, while other tweens of the same template end.
    const bool excepted =
        !record.templateName.empty() && std::find(exceptTemplates.begin(), exceptTemplates.end(),
                                                  record.templateName) != exceptTemplates.end();
    if (excepted || (only && record.tween.get() != only)) {
      untouched = true;
      continue;
    }
    endTween(record.tween, way);
    // Several tweens of an object may share one callback; it is noted once and so comes once.
    if (record.callback && std::find(ended.begin(), ended.end(), record.callback) == ended.end()) {
      ended.push_back(record.callback);
    }
    record.tween = nullptr;
  }
  // With tweens of 1 and 3 seconds under one callback, the end of the first finds the second still
  // alive and drops the callback from the list; the end of the second brings it. An endless tween
  // doesn't hold it back, as it would do so forever.
  std::erase_if(ended, [&](const SharedCallback& callback) {
    return std::any_of(records.begin(), records.end(), [&](const Record& record) {
      return record.tween && record.callback == callback && !record.isEndless();
    });
  });
  // The table is brought up to date before any callback runs, so a callback that asks isRunning or
  // starts a new tween meets the new state.
  if (untouched) {
    std::erase_if(records, [](const Record& record) { return !record.tween; });
    find(object.get())->records = std::move(records);
  } else {
    std::erase_if(table(), [&](const Animated& other) { return other.object == object; });
  }
  if (way == End::CANCEL) return;
  for (const SharedCallback& callback : ended) (*callback)(object);
}

// An object counts as inside itself.
bool isInside(const DisplayObject& object, const DisplayObject& root) {
  for (const DisplayObject* at = &object; at; at = at->parent()) {
    if (at == &root) return true;
  }
  return false;
}

// The objects are gathered first, since ending tweens erases table entries and callbacks may add
// some. An object whose tweens have ended meanwhile is passed over by endTweens. "noStopAll"
// exempts an object here, but not when it is ended directly.
void endAll(const Ptr<DisplayObject>& root, End way) {
  std::vector<Ptr<DisplayObject>> objects;
  for (const Animated& entry : table()) {
    if (isInside(*entry.object, *root) && entry.object->userObject().count("noStopAll") == 0) {
      objects.push_back(entry.object);
    }
  }
  for (const auto& object : objects) endTweens(object, way);
}

// No paths means the base and everything below it. With paths, only the named objects themselves
// are ended, not their children, and a path that leads nowhere is skipped.
void endNamed(const Ptr<DisplayObject>& base, const std::vector<std::string>& paths, End way) {
  if (paths.empty()) return endAll(base, way);
  for (const std::string& path : paths) {
    if (const auto object = UIBuilder::find(base, path)) endTweens(object, way);
  }
}

/// A looping tween falls in with one of the same template and length that runs already.
void synchronize(Tween& tween, const std::string& templateName) {
  for (const Animated& entry : table()) {
    for (const Record& record : entry.records) {
      // The lengths must be exactly equal. The first match will do, as later tweens of that
      // template and length fell in with it when they started.
      if (record.tween && record.templateName == templateName &&
          record.tween->totalTime() == tween.totalTime()) {
        return tween.synchronize(*record.tween);
      }
    }
  }
}

// Creates one tween and enters it in juggler and table. An entry without "time" starts nothing.
void launch(const Ptr<DisplayObject>& object, const Value& entry, const std::string& templateName,
            const SharedCallback& callback) {
  if (!entry.has("time")) return Logger::warn("Missing tween param: time");
  const auto tween = tweendata::createTween(object, entry).tween;
  Record record{tween, callback, ""};
  // Done before the record enters the table, so the tween can't find itself as its partner.
  if (!templateName.empty() && TweenTemplate::needsSynchronize(entry)) {
    synchronize(*tween, templateName);
    record.templateName = templateName;
  }
  // Raw pointers, because a tween that owned itself through its own onComplete would never be
  // freed. If the table has forgotten the object by then, nothing happens.
  tween->onComplete = always([object = object.get(), tween = tween.get()] {
    // The new Ptr keeps the object alive while endTweens erases the entry it was taken from.
    if (const Animated* entry = find(object))
      endTweens(Ptr<DisplayObject>(entry->object), End::FINISH, tween);
  });
  Engine::tweenJuggler().add(tween);
  Animated* animated = find(object.get());
  if (!animated) animated = &table().emplace_back(Animated{object, {}});
  animated->records.push_back(std::move(record));
}

// Data with several entries becomes several tweens under one callback, which thus waits for the
// last finite one.
void launchAll(const Ptr<DisplayObject>& object, const Value& data, const std::string& templateName,
               const SharedCallback& callback) {
  tweendata::forEachEntry(
      data, [&](const Value& entry) { launch(object, entry, templateName, callback); });
}

/// Starts a layout entry if it has the name that was asked for; false when it doesn't.
bool launchNamed(const Ptr<DisplayObject>& object, const Value& entry, const std::string& twname,
                 const SharedCallback& callback) {
  if (entry[tweendata::TWNAME].toText() != twname) return false;
  // An entry without a template describes the tween itself. It gets no template name, so it never
  // runs in step with others.
  if (!entry.has(tweendata::STD)) {
    launch(object, TweenTemplate::updateTweenData(entry, Value::Map()), "", callback);
    return true;
  }
  // The entry also serves as the variables that fill in the template.
  const std::string name = entry[tweendata::STD].toText();
  const Value data = TweenTemplate::getTween(name, entry);
  if (data.isNull()) {
    Logger::warn("[TemplateTweenBuilder] Missing std name:{}", name);
    return false;
  }
  launchAll(object, data, name, callback);
  return true;
}

/// Visits the layout's tween entries of an object and, unless `once`, of everything below it.
void forEachLayoutEntry(const Ptr<DisplayObject>& object, bool once,
                        const std::function<void(const Ptr<DisplayObject>&, const Value&)>& visit) {
  const auto data = object->userObject().find("tweenData");
  if (data != object->userObject().end()) {
    tweendata::forEachEntry(Value(data->second), [&](const Value& entry) { visit(object, entry); });
  }
  const auto* container =
      once ? nullptr : dynamic_cast<const DisplayObjectContainer*>(object.get());
  if (!container) return;
  // Works on a copy of the children, so that a visit may change the container without breaking the
  // loop.
  for (const auto& child : std::vector<Ptr<DisplayObject>>(container->children())) {
    forEachLayoutEntry(child, once, visit);
  }
}

/// One callback for the tweens of many objects: the last object that ends brings it.
struct Countdown {
  explicit Countdown(TweenAnimator::Callback callback) {
    // Without a callback `shared` stays null, and endTweens has nothing to call for these tweens.
    if (!callback) return;
    shared = std::make_shared<const TweenAnimator::Callback>(
        always([count = count, callback = std::move(callback)](Ptr<DisplayObject> object) {
          if (--*count == 0) callback(std::move(object));
        }));
  }
  /// Counts the objects whose tweens will end. Called once all are launched.
  void arm() {
    // Of three objects, one with two finite tweens, one with a finite and an endless one, and one
    // with only an endless one, the count is 2. If it is 0, as when no object was found, the first
    // end would make it -1 and the callback never comes.
    const auto waits = [&](const Record& record) {
      return record.tween && record.callback == shared && !record.isEndless();
    };
    *count = static_cast<int32_t>(
        std::count_if(table().begin(), table().end(), [&](const Animated& entry) {
          return std::any_of(entry.records.begin(), entry.records.end(), waits);
        }));
  }

  // Shared with the callback, which still needs it when the Countdown itself is gone.
  Ptr<int32_t> count = std::make_shared<int32_t>(0);
  SharedCallback shared;
};

// An empty callback becomes null, so endTweens needs no other check before it calls.
SharedCallback share(TweenAnimator::Callback callback) {
  return callback ? std::make_shared<const TweenAnimator::Callback>(std::move(callback)) : nullptr;
}

/// Ends everything below an object once it leaves the stage.
void finishWhenRemoved(const Ptr<DisplayObject>& base) {
  // One listener serves all objects: it captures nothing and takes the object from the event.
  static const quorral::Listener listener =
      std::make_shared<const std::function<void(quorral::Event&)>>([](quorral::Event& event) {
        auto* object = static_cast<DisplayObject*>(event.currentTarget);
        endAll(object->self(), End::FINISH);
      });
  base->addEventListener(quorral::Event::REMOVED_FROM_STAGE, listener);
}

}  // namespace

// Leaves running tweens alone and adds the new ones beside them. False means that no entry of that
// name could be started.
bool TweenAnimator::startItselfWithoutFinish(const Ptr<DisplayObject>& object,
                                             const std::string& twname, bool once,
                                             Callback onComplete) {
  Countdown countdown(std::move(onComplete));
  bool started = false;
  forEachLayoutEntry(object, once, [&](const Ptr<DisplayObject>& target, const Value& entry) {
    // With |= launchNamed runs for every entry; a || would skip it after the first success.
    started |= launchNamed(target, entry, twname, countdown.shared);
  });
  countdown.arm();
  return started;
}

// `once` limits both steps to the object itself; otherwise everything below it is finished and
// searched too.
bool TweenAnimator::startItself(const Ptr<DisplayObject>& object, const std::string& twname,
                                bool once, Callback onComplete) {
  if (once) {
    endTweens(object, End::FINISH);
  } else {
    endAll(object, End::FINISH);
  }
  return startItselfWithoutFinish(object, twname, once, std::move(onComplete));
}

// Neither ends what runs on the target nor listens for its removal. With an unknown template the
// callback never comes.
bool TweenAnimator::startTween(const Ptr<DisplayObject>& target, const std::string& templateName,
                               const Value& variables, Callback onComplete) {
  const Value data = TweenTemplate::getTween(templateName, variables);
  if (data.isNull()) {
    Logger::warn("[TweenAnimator] {} not found", templateName);
    return false;
  }
  launchAll(target, data, templateName, share(std::move(onComplete)));
  return true;
}

bool TweenAnimator::start(const Ptr<DisplayObject>& base, const std::vector<std::string>& targets,
                          const std::string& templateName, const Value& variables,
                          Callback onComplete) {
  // Looked up before anything is touched, so an unknown name leaves the running tweens as they
  // are. A missing target is only skipped, and the result is still true.
  const Value data = TweenTemplate::getTween(templateName, variables);
  if (data.isNull()) {
    Logger::warn("[TweenAnimator] {} not found", templateName);
    return false;
  }
  std::vector<Ptr<DisplayObject>> objects;
  for (const std::string& path : targets) {
    if (const auto object = UIBuilder::find(base, path)) {
      objects.push_back(object);
    } else {
      Logger::warn("[TweenAnimator] sprite: {} not found", path);
    }
  }
  finishWhenRemoved(base);
  // All old tweens end, and their callbacks run, before the first new one starts.
  for (const auto& object : objects) endTweens(object, End::FINISH);
  Countdown countdown(std::move(onComplete));
  for (const auto& object : objects) launchAll(object, data, templateName, countdown.shared);
  // Armed before the launches, the count would be 0 and the callback would be lost.
  countdown.arm();
  return true;
}

// Takes tween data as it stands, without a template, so its loops don't run in step with others.
// With a single object the shared callback needs no Countdown.
bool TweenAnimator::startPrimevally(const Ptr<DisplayObject>& target, const Value& tweenData,
                                    Callback onComplete) {
  endTweens(target, End::FINISH);
  finishWhenRemoved(target);
  launchAll(target, tweenData, "", share(std::move(onComplete)));
  return true;
}

void TweenAnimator::shake(const Ptr<DisplayObject>& target, int32_t repeatCount, double dx,
                          double dy, double seconds) {
  // startTween doesn't end what runs, so an earlier shake is finished here.
  endTweens(target, End::FINISH);
  startTween(
      target, "SHAKE",
      Value::Map{{"repeatCount", repeatCount}, {"deltaX", dx}, {"deltaY", dy}, {"time", seconds}});
}

void TweenAnimator::shakeRandom(const Ptr<DisplayObject>& target, int32_t repeatCount, double maxX,
                                double minX, double maxY, double minY, double seconds) {
  // With maxX 10.7, minX 3 and a random value of 0.5, dx is 10 * 0.5 = 5; with 0.2 it would be 2
  // and is raised to 3. maxY is used without truncation.
  shake(target, repeatCount, std::max(std::trunc(maxX) * runtime::random(), minX),
        std::max(maxY * runtime::random(), minY), seconds);
}

// Only the target's own tweens end; finishItself includes everything below it.
void TweenAnimator::finishTween(const Ptr<DisplayObject>& target,
                                const std::vector<std::string>& exceptTemplates) {
  endTweens(target, End::FINISH, nullptr, exceptTemplates);
}
void TweenAnimator::stopTween(const Ptr<DisplayObject>& target) {
  endTweens(target, End::STOP);
}
void TweenAnimator::cancelTween(const Ptr<DisplayObject>& target) {
  endTweens(target, End::CANCEL);
}
void TweenAnimator::finishItself(const Ptr<DisplayObject>& object) {
  endAll(object, End::FINISH);
}

void TweenAnimator::finish(const Ptr<DisplayObject>& base,
                           const std::vector<std::string>& targets) {
  endNamed(base, targets, End::FINISH);
}
void TweenAnimator::stop(const Ptr<DisplayObject>& base, const std::vector<std::string>& targets) {
  endNamed(base, targets, End::STOP);
}
void TweenAnimator::cancel(const Ptr<DisplayObject>& base,
                           const std::vector<std::string>& targets) {
  endNamed(base, targets, End::CANCEL);
}

// An empty path asks for the base itself. Tweens of children don't count, and an object that isn't
// found is not running.
bool TweenAnimator::isRunning(const Ptr<DisplayObject>& base, const std::string& path) {
  const auto object = path.empty() ? base : UIBuilder::find(base, path);
  return object && find(object.get());
}

// Starts nothing, only adds up the data: entries of 0.5 s with a delay of 0.2 and of 0.6 s without
// one give 0.7. Repeats are not counted, and 0 means that no entry has the name.
double TweenAnimator::getTweenTime(const Ptr<DisplayObject>& object, const std::string& twname,
                                   bool once) {
  double longest = 0;
  forEachLayoutEntry(object, once, [&](const Ptr<DisplayObject>&, const Value& entry) {
    if (entry[tweendata::TWNAME].toText() != twname) return;
    const std::string name = entry[tweendata::STD].toText();
    const Value data = name.empty() ? TweenTemplate::updateTweenData(entry, Value::Map())
                                    : TweenTemplate::getTween(name, entry);
    tweendata::forEachEntry(data, [&](const Value& single) {
      longest =
          std::max(longest, single["time"].toNumber() + single["properties"]["delay"].toNumber());
    });
  });
  return longest;
}

std::vector<std::string> TweenAnimator::getTweenNameList(const Value& tweenData) {
  return tweendata::getTweenNameList(tweenData);
}
bool TweenAnimator::hasNamedTween(const Value& tweenData, const std::string& name) {
  return tweendata::hasNamedTween(tweenData, name);
}

// Drops the records without ending a tween or calling back. A tween that completes later finds no
// entry and does nothing more.
void TweenAnimator::forgetAll() {
  // The objects go only after the table is empty: their destructors may ask it.
  const auto animated = std::exchange(table(), {});
}

}  // namespace yolkmote
