/*
 * Starts tweens from layout data, templates or raw data and keeps a table of what runs on which
 * object. Each start goes through launch(), which puts the tween on the engine's juggler and a
 * record into the table; each end goes through endTweens(), whether the tween ran out or was ended
 * early. That function takes the records out of the table first and only then touches tweens and
 * runs callbacks, because these may start or end others. A callback for several objects is wrapped
 * in a Countdown, which must be armed after all launches.
 */
#include "engine/motion/TweenAnimator.h"

#include "engine/Engine.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Shutdown.h"
#include "quorralbuilder/engine/UIBuilder.h"
#include "quorralbuilder/engine/tween/TweenTemplate.h"
#include "util/Logger.h"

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
  Ptr<Tween> tween;
  SharedCallback callback;
  std::string templateName;  ///< only of tweens that run in step with others
  Later<void()> onComplete;  ///< of the tween data
  bool isEndless() const { return tween->repeatCount == 0; }
};

// The table's share in the object keeps it alive while it has records. The initial values sit
// behind a pointer of their own because startedOf() hands them out, and they must outlast this
// entry.
struct Animated {
  Ptr<DisplayObject> object;
  std::vector<Record> records;
  Ptr<std::vector<Value::Map>> initialValues = std::make_shared<std::vector<Value::Map>>();
};

/// Every object with tweens that the facade started, in the order of their first one.
std::vector<Animated>& table() {
  static runtime::Lasting<std::vector<Animated>> animated;
  return *animated;
}

// The result points into the table's vector, so it must not be used after anything that may add or
// erase an entry.
Animated* find(const DisplayObject* object) {
  const auto same = [&](const Animated& entry) { return entry.object.get() == object; };
  const auto entry = std::find_if(table().begin(), table().end(), same);
  return entry == table().end() ? nullptr : &*entry;
}

using Way = TweenAnimator::PostProcess;
constexpr Way FINISH = TweenAnimator::POSTPROCESS_FINISH;

void endTween(const Ptr<Tween>& tween, Way way) {
  // Cleared first: otherwise forcing the tween to its end would call the listener from launch()
  // and enter endTweens() a second time.
  tween->onComplete = nullptr;
  // Only finishing drives the tween to its end, and a tween that ran out by itself needs no push.
  // The other ways skip this step.
  if (way == FINISH && !tween->isFinished()) {
    tween->forceFinish();
    tween->advanceTime(0.001);
  }
  tween->cancel();
  Engine::tweenJuggler().remove(tween.get());
}

/// Ends one tween of the object, or all, and calls back for what has thereby come to its end. A
/// callback waits while a tween that does end still carries it.
void endTweens(const Ptr<DisplayObject>& object, Way way, const Tween* only = nullptr,
               const std::vector<std::string>& exceptTemplates = {}) {
  Animated* entry = find(object.get());
  if (!entry) return;
  const auto stays = [&](const Record& record) {
    // A record has a template name only if launch() marked it as running in step, so
    // exceptTemplates can spare no other tweens.
    return (only && record.tween.get() != only) ||
           (!record.templateName.empty() &&
            std::ranges::count(exceptTemplates, record.templateName) > 0);
  };
  // What a tween sets and whom it calls may start others, so these leave the table first.
  std::vector<Record> staying, ending;
  for (const Record& record : entry->records) (stays(record) ? staying : ending).push_back(record);
  std::vector<SharedCallback> ended;
  for (const Record& record : ending) {
    // Say two tweens of 0.3 and 0.5 seconds share a callback on this object. When the first ends,
    // the second is among the staying ones and holds the callback back; when the second ends,
    // nothing does. An endless tween that stays holds nothing back, as it might never end.
    const auto carriesOn = [&](const Record& other) {
      return other.callback == record.callback && !other.isEndless();
    };
    // Callbacks are compared by pointer, so one that several ending tweens share is noted once and
    // called once.
    if (record.callback && std::ranges::count(ended, record.callback) == 0 &&
        std::ranges::none_of(staying, carriesOn))
      ended.push_back(record.callback);
  }
  // An object without records must have no entry, since isRunning() takes the entry itself as
  // proof that something runs. From here on the entry pointer is no longer used: it may be erased
  // now, and the calls below may move the table.
  if (staying.empty()) {
    std::erase_if(table(), [&](const Animated& other) { return other.object == object; });
  } else {
    entry->records = std::move(staying);
  }
  for (const Record& record : ending) {
    endTween(record.tween, way);
    // The callback from the tween data belongs to a finished tween only; stopping and cancelling
    // leave it out.
    if (way == FINISH) record.onComplete();
  }
  // Cancelling is silent, whereas a stop still reports to the callers' callbacks.
  if (way == TweenAnimator::POSTPROCESS_CANCEL) return;
  for (const SharedCallback& callback : ended) (*callback)(object);
}

// Collects into a list of its own, because endAll() changes the table while it goes through the
// objects. The copied pointers also keep them alive when their entries go.
std::vector<Ptr<DisplayObject>> animatedBelow(const DisplayObject& root) {
  std::vector<Ptr<DisplayObject>> objects;
  for (const Animated& entry : table()) {
    if (tweendata::isInside(*entry.object, root)) objects.push_back(entry.object);
  }
  return objects;
}

void endAll(const Ptr<DisplayObject>& root, Way way) {
  for (const auto& object : animatedBelow(*root)) {
    if (object->userObject().count("noStopAll") == 0) endTweens(object, way);
  }
}

std::vector<Ptr<DisplayObject>> findOrWarn(const Ptr<DisplayObject>& base,
                                           const TweenAnimator::Paths& paths) {
  return tweendata::findAll(base, paths, [](const std::string& path) {
    Logger::warn("[TweenAnimator] sprite: {} not found", path);
  });
}

// Creates one tween and records it. An entry without a time is skipped with a warning, and the
// remaining entries of the same data still start.
void launch(const Ptr<DisplayObject>& object, const Value& entry, const std::string& templateName,
            const SharedCallback& callback) {
  if (!entry.has("time")) return Logger::warn("Missing tween param: time");
  const auto [tween, initialValues] = tweendata::createTween(object, entry);
  // Sets aside the callback that createTween() took from the data, because the tween's own
  // onComplete is replaced below. endTweens() calls it later.
  Record record{tween, callback, "", tween->onComplete};
  if (!templateName.empty() && TweenTemplate::needsSynchronize(entry)) {
    // Looks for an object that already plays this template and lets the new tween fall in with it;
    // the first match is enough. With no match the tween runs on its own, and later ones can join
    // it.
    for (const Animated& other : table()) {
      if (tweendata::fallIn(*tween, templateName, other.records)) break;
    }
    record.templateName = templateName;
  }
  // Natural endings take the same path as forced ones. The listener holds plain pointers, so it
  // doesn't keep the object alive; if the entry is gone by then, nothing happens.
  tween->onComplete = always([object = object.get(), tween = tween.get()] {
    if (const Animated* entry = find(object))
      endTweens(Ptr<DisplayObject>(entry->object), FINISH, tween);
  });
  Engine::tweenJuggler().add(tween);
  Animated* animated = find(object.get());
  if (!animated) animated = &table().emplace_back(Animated{object, {}});
  animated->records.push_back(std::move(record));
  animated->initialValues->push_back(initialValues);
}

// An object on which nothing was launched has no entry and is left out of the result. The value
// lists are shared, so later launches on the same entry appear in them too.
TweenAnimator::Started startedOf(const std::vector<Ptr<DisplayObject>>& objects) {
  TweenAnimator::Started started;
  for (const auto& object : objects) {
    if (const Animated* entry = find(object.get())) started[object] = entry->initialValues;
  }
  return started;
}

void launchAll(const Ptr<DisplayObject>& object, const Value& data, const std::string& templateName,
               const SharedCallback& callback) {
  tweendata::forEachEntry(
      data, [&](const Value& entry) { launch(object, entry, templateName, callback); });
}

/// Starts a layout entry if it has the name that was asked for; false when it doesn't.
bool launchNamed(const Ptr<DisplayObject>& object, const Value& entry, const std::string& twname,
                 const SharedCallback& callback) {
  if (entry[tweendata::TWNAME].toText() != twname) return false;
  if (!entry.has(tweendata::STD)) {
    launch(object, TweenTemplate::updateTweenData(entry, Value::Map()), "", callback);
    return true;
  }
  const std::string name = entry[tweendata::STD].toText();
  // The entry itself serves as the variables of the template, so a layout can adjust the template
  // it names.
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
  // Walks over a copy of the children, so the loop stays valid even if a visit changes the
  // container.
  for (const auto& child : std::vector<Ptr<DisplayObject>>(container->children())) {
    forEachLayoutEntry(child, once, visit);
  }
}

/// One callback for the tweens of many objects: the last object that ends brings it.
struct Countdown {
  explicit Countdown(TweenAnimator::Callback callback) {
    // Without a callback, shared stays null and nothing ever reads the count.
    if (!callback) return;
    shared = std::make_shared<const TweenAnimator::Callback>(
        always([count = count, callback = std::move(callback)](Ptr<DisplayObject> object) {
          // Three objects with two finite tweens each give a count of 3, not 6, because
          // endTweens() calls once per object. The calls bring it to 2, 1 and 0, and the third one
          // passes its object on. If only loops were launched, the count starts at 0 and the first
          // call makes it -1, so the callback never comes.
          if (--*count == 0) callback(std::move(object));
        }));
  }
  /// Counts the objects whose tweens will end. Called once all are launched.
  void arm() {
    const auto waits = [&](const Record& record) {
      return record.callback == shared && !record.isEndless();
    };
    *count = static_cast<int32_t>(
        std::count_if(table().begin(), table().end(), [&](const Animated& entry) {
          return std::any_of(entry.records.begin(), entry.records.end(), waits);
        }));
  }

  // Shared with the wrapped callback, which lives on in the records after this struct has gone out
  // of scope.
  Ptr<int32_t> count = std::make_shared<int32_t>(0);
  SharedCallback shared;
};

Value getTemplate(const std::string& name, const Value& variables) {
  const Value data = TweenTemplate::getTween(name, variables);
  if (data.isNull()) Logger::warn("[TweenAnimator] {} not found", name);
  return data;
}

SharedCallback share(TweenAnimator::Callback callback) {
  return callback ? std::make_shared<const TweenAnimator::Callback>(std::move(callback)) : nullptr;
}

/// Ends everything from an object downwards when it leaves the stage the next time.
void finishWhenRemoved(const Ptr<DisplayObject>& base) {
  static const char* const type = quorral::Event::REMOVED_FROM_STAGE;
  // One listener serves all objects and finds the one concerned through currentTarget. Being
  // static, it can also name itself for removal.
  static const quorral::Listener listener =
      std::make_shared<quorral::Listener::element_type>(always([](quorral::Event& event) {
        const auto object = static_cast<DisplayObject*>(event.currentTarget)->self();
        // Removed before the tweens end, because their callbacks may start new ones on the same
        // object and register the listener again; removing it afterwards would undo that.
        object->removeEventListener(type, listener);
        endAll(object, FINISH);
      }));
  base->addEventListener(type, listener);
}

/// Launches on several objects with one callback, brought by the last of them that ends. With a
/// single object the callback is its tweens' own: loops call back, too, when they are ended.
void launchTogether(
    const std::vector<Ptr<DisplayObject>>& objects, bool single, TweenAnimator::Callback onComplete,
    const std::function<void(const Ptr<DisplayObject>&, const SharedCallback&)>& launchOne) {
  if (single) {
    const SharedCallback callback = share(std::move(onComplete));
    for (const auto& object : objects) launchOne(object, callback);
    return;
  }
  Countdown countdown(std::move(onComplete));
  for (const auto& object : objects) launchOne(object, countdown.shared);
  countdown.arm();
}

}  // namespace

bool TweenAnimator::startItselfWithoutFinish(const Ptr<DisplayObject>& object,
                                             const std::string& twname, bool once,
                                             Callback onComplete) {
  Countdown countdown(std::move(onComplete));
  bool started = false;
  forEachLayoutEntry(object, once, [&](const Ptr<DisplayObject>& target, const Value& entry) {
    started |= launchNamed(target, entry, twname, countdown.shared);
  });
  // Only now is the number of objects with finite tweens known, so arming can't come before the
  // walk.
  countdown.arm();
  return started;
}

bool TweenAnimator::startItself(const Ptr<DisplayObject>& object, const std::string& twname,
                                bool once, Callback onComplete) {
  // With once, the object's own tweens end even if it is marked "noStopAll"; endAll() respects
  // that mark. Either way, callbacks of the old tweens run before the new ones start.
  if (once) {
    endTweens(object, FINISH);
  } else {
    endAll(object, FINISH);
  }
  return startItselfWithoutFinish(object, twname, once, std::move(onComplete));
}

std::optional<TweenAnimator::Started> TweenAnimator::startTween(const Ptr<DisplayObject>& target,
                                                                const std::string& templateName,
                                                                const Value& variables,
                                                                Callback onComplete) {
  // Unlike start(), this leaves running tweens alone, so a caller who wants to replace them ends
  // them first, as shake() does.
  const Value data = getTemplate(templateName, variables);
  if (data.isNull()) return std::nullopt;
  launchAll(target, data, templateName, share(std::move(onComplete)));
  return startedOf({target});
}

std::optional<TweenAnimator::Started> TweenAnimator::start(const Ptr<DisplayObject>& base,
                                                           const Paths& targets,
                                                           const std::string& templateName,
                                                           const Value& variables,
                                                           Callback onComplete) {
  // Looked up before anything is ended, so a missing template leaves the running tweens untouched.
  const Value data = getTemplate(templateName, variables);
  if (data.isNull()) return std::nullopt;
  const auto objects = findOrWarn(base, targets);
  finishWhenRemoved(base);
  // Has to be done before launching, as endTweens() would end the new tweens as well.
  for (const auto& object : objects) endTweens(object, FINISH);
  launchTogether(objects, targets.size() == 1, std::move(onComplete),
                 [&](const Ptr<DisplayObject>& object, const SharedCallback& callback) {
                   launchAll(object, data, templateName, callback);
                 });
  return startedOf(objects);
}

TweenAnimator::Started TweenAnimator::startPrimevally(const Ptr<DisplayObject>& base,
                                                      const Ptr<DisplayObject>& target,
                                                      const Value& tweenData, Callback onComplete) {
  endTweens(target, FINISH);
  finishWhenRemoved(base);
  // The empty template name means that these tweens are never put in step with others.
  launchAll(target, tweenData, "", share(std::move(onComplete)));
  return startedOf({target});
}

void TweenAnimator::startBuiltin(const Ptr<DisplayObject>& base,
                                 const quorralbuilder::NodeTable& params, const Paths& targets,
                                 const std::string& twname, Callback onComplete) {
  stop(base, targets);
  auto objects = tweendata::findAll(base, targets);
  // No targets means every object in the table of nodes. The entries come from that table and not
  // from the object's own data, and an object it doesn't hold is passed over.
  if (targets.empty()) {
    for (const auto& [object, node] : params) objects.push_back(object);
  }
  launchTogether(objects, targets.size() == 1, std::move(onComplete),
                 [&](const Ptr<DisplayObject>& object, const SharedCallback& callback) {
                   const auto node = params.find(object);
                   if (node == params.end()) return;
                   tweendata::forEachEntry(node->second["tweenData"], [&](const Value& entry) {
                     launchNamed(object, entry, twname, callback);
                   });
                 });
  finishWhenRemoved(base);
}

void TweenAnimator::shake(const Ptr<DisplayObject>& target, int32_t repeatCount, double dx,
                          double dy, double seconds) {
  // Brings a shake that is still running to its end first, so the new one starts from there and
  // not from a position in mid-movement.
  endTweens(target, FINISH);
  startTween(
      target, "SHAKE",
      Value::Map{{"repeatCount", repeatCount}, {"deltaX", dx}, {"deltaY", dy}, {"time", seconds}});
}

void TweenAnimator::shakeRandom(const Ptr<DisplayObject>& target, int32_t repeatCount, double maxX,
                                double minX, double maxY, double minY, double seconds) {
  // Each axis gets its own draw, raised to the minimum if it falls below. With maxX 10.8, minX 3
  // and a draw of 0.25, dx is max(10 * 0.25, 3) = 3; a draw of 0.5 gives 5.
  shake(target, repeatCount, std::max(std::trunc(maxX) * runtime::random(), minX),
        std::max(maxY * runtime::random(), minY), seconds);
}

void TweenAnimator::finishTween(const Ptr<DisplayObject>& target,
                                const std::vector<std::string>& exceptTemplates) {
  endTweens(target, FINISH, nullptr, exceptTemplates);
}
void TweenAnimator::stopTween(const Ptr<DisplayObject>& target) {
  endTweens(target, POSTPROCESS_STOP);
}
void TweenAnimator::cancelTween(const Ptr<DisplayObject>& target) {
  endTweens(target, POSTPROCESS_CANCEL);
}
void TweenAnimator::finishItself(const Ptr<DisplayObject>& object) {
  endAll(object, FINISH);
}

void TweenAnimator::stop(const Ptr<DisplayObject>& base, const Paths& targets, PostProcess way) {
  // Without targets the whole subtree ends except objects marked "noStopAll"; an object named by
  // its path ends in spite of the mark. Paths that lead nowhere are passed over without a warning.
  if (targets.empty()) return endAll(base, way);
  for (const auto& object : tweendata::findAll(base, targets)) endTweens(object, way);
}

void TweenAnimator::applyDelta(const Ptr<DisplayObject>& base, const Paths& targets,
                               const Value::Map& amounts) {
  for (const auto& object : findOrWarn(base, targets)) {
    for (const auto& [name, amount] : amounts) {
      // Names that the class doesn't know or can't set are skipped. The amount is added to the
      // present value: an x of 100 with an amount of -20 becomes 80.
      const auto* property = object->classOf().find(name);
      if (property && property->set)
        property->set(*object, property->get(*object).toNumber() + amount.toNumber());
    }
  }
}

void TweenAnimator::recoverInitial(const Ptr<DisplayObject>& base, const Started& started,
                                   const Paths& targets) {
  for (const auto& object :
       targets.empty() ? animatedBelow(*base) : tweendata::findAll(base, targets)) {
    const auto entry = started.find(object);
    if (entry == started.end()) continue;
    for (const Value::Map& values : *entry->second) {
      // Relies on every recorded name being a settable property of the object; there is no check
      // as in applyDelta().
      for (const auto& [name, value] : values) object->classOf().find(name)->set(*object, value);
    }
  }
}

bool TweenAnimator::isRunning(const Ptr<DisplayObject>& base, const std::string& path) {
  const auto object = path.empty() ? base : UIBuilder::find(base, path);
  // Asks only about the object itself, not what lies below it. A path that finds nothing counts as
  // not running.
  return object && find(object.get());
}

double TweenAnimator::getTweenTime(const Ptr<DisplayObject>& object, const std::string& twname,
                                   bool once) {
  double longest = 0;
  forEachLayoutEntry(object, once, [&](const Ptr<DisplayObject>&, const Value& entry) {
    if (entry[tweendata::TWNAME].toText() != twname) return;
    // Times of its own stand for those of its template.
    const std::string name = entry.has("time") ? "" : entry[tweendata::STD].toText();
    const Value data = name.empty() ? TweenTemplate::updateTweenData(entry, Value::Map())
                                    : TweenTemplate::getTween(name, entry);
    tweendata::forEachEntry(data, [&](const Value& single) {
      // A time of 0.5 with a delay of 0.2 counts as 0.7 and beats a plain 0.6. Repeats are not
      // included, and without a matching entry the result is 0.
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

// Cancels nothing and calls nobody back. A tween that completed after this would find no entry in
// its listener and end silently.
void TweenAnimator::forgetAll() {
  // The objects go only after the table is empty: their destructors may ask it.
  const auto animated = std::exchange(table(), {});
}

}  // namespace yolkmote
