/*
 * Turns the tween data of a built tree into running tweens on the display's juggler and keeps a
 * record of them by object. start() first drops the old records of what it is about to start;
 * launch() then resolves templates, creates the tween and stores it with the object's earlier
 * values. stop() uses those records to cancel the tweens and restore the object. A root that
 * leaves the stage goes through the same stop(), called by one shared listener.
 */
#include "quorralbuilder/engine/tween/TemplateTweenBuilder.h"

#include "platform/quorral/core/Display.h"
#include "platform/runtime/Device.h"

namespace quorralbuilder {

using quorral::Event;
using runtime::device::debugPrint;

TemplateTweenBuilder::TemplateTweenBuilder() {
  using Call = quorral::Listener::element_type;
  onRemoved_ = std::make_shared<Call>(runtime::guard(this, [this](Event& event) {
    const auto root = static_cast<DisplayObject*>(event.currentTarget)->self();
    // The listener is taken off after one use, so a tree that returns to the stage needs a new
    // start().
    root->removeEventListener(Event::REMOVED_FROM_STAGE, onRemoved_);
    debugPrint("[TemplateTweenBuilder] onSpriteRemoved:" + root->name());
    stop(root);
  }));
}

void TemplateTweenBuilder::start(const Ptr<DisplayObject>& root, const NodeTable& params,
                                 const std::vector<std::string>& names) {
  // Old tweens go without restoring, so the new ones begin from the values the objects have now,
  // and a later stop() returns to those.
  stopBelow(root, names, false);
  std::vector<Ptr<DisplayObject>> objects = tweendata::findAll(root, names);
  if (names.empty()) {
    for (const auto& [object, node] : params) objects.push_back(object);
  }
  for (const auto& object : objects) {
    const auto node = params.find(object);
    if (node == params.end()) continue;
    tweendata::forEachEntry(node->second["tweenData"],
                            [&](const Value& entry) { launch(object, entry); });
  }
  root->addEventListener(Event::REMOVED_FROM_STAGE, onRemoved_);
}

void TemplateTweenBuilder::launch(const Ptr<DisplayObject>& object, const Value& entry,
                                  const std::string& templateName) {
  if (entry.has(tweendata::TWNAME)) return;
  if (entry.has(tweendata::STD)) {
    const std::string name = entry[tweendata::STD].toText();
    const Value data = TweenTemplate::getTween(name, entry);
    if (data.isNull()) return debugPrint("[TemplateTweenBuilder] Missing std name: " + name);
    // The template's entries come back through launch() under its name, which makes them
    // candidates for synchronizing.
    return tweendata::forEachEntry(data,
                                   [&](const Value& single) { launch(object, single, name); });
  }
  if (!entry.has("time")) return debugPrint("[TemplateTweenBuilder] Missing tween param: time");
  // An entry written in place has no variables to fill in, so it only needs resolving, with an
  // empty table, when it holds colour texts.
  const Value resolved = TweenTemplate::hasHexColorDesc(entry)
                             ? TweenTemplate::updateTweenData(entry, Value::Map())
                             : entry;
  auto created = tweendata::createTween(object, resolved);
  const bool inStep = !templateName.empty() && TweenTemplate::needsSynchronize(resolved);
  // This must come before the tween is recorded, or it could find itself as its own partner.
  if (inStep) synchronize(*created.tween, templateName);
  quorral::Display::current().juggler().add(created.tween);
  // An empty name keeps the tween from being matched later, since synchronize() is only called
  // with a name that is not empty.
  records_[object].push_back(
      {created.tween, std::move(created.initialValues), inStep ? templateName : ""});
}

void TemplateTweenBuilder::synchronize(quorral::Tween& tween,
                                       const std::string& templateName) const {
  for (const auto& [object, records] : records_) {
    if (tweendata::fallIn(tween, templateName, records))
      return debugPrint("Tween: " + templateName + " synchronized");
  }
}

void TemplateTweenBuilder::stop(const Ptr<DisplayObject>& root,
                                const std::vector<std::string>& names) {
  stopBelow(root, names, true);
}

void TemplateTweenBuilder::stopBelow(const Ptr<DisplayObject>& root,
                                     const std::vector<std::string>& names, bool restore) {
  std::vector<Ptr<DisplayObject>> objects = tweendata::findAll(root, names);
  if (names.empty()) {
    // Objects are collected first because stopOne() erases from records_, which would invalidate
    // this loop's iterator.
    for (const auto& [object, records] : records_) {
      if (tweendata::isInside(*object, *root)) objects.push_back(object);
    }
  }
  for (const auto& object : objects) stopOne(object, restore);
}

void TemplateTweenBuilder::stopOne(const Ptr<DisplayObject>& object, bool restore) {
  const auto entry = records_.find(object);
  if (entry == records_.end()) return;
  for (const Record& record : entry->second) {
    for (const auto& [name, value] : record.init) {
      // createTween() records only properties that it found settable, so the lookup needs no check
      // here.
      if (restore) object->classOf().find(name)->set(*object, value);
    }
    record.tween->cancel();
    quorral::Display::current().juggler().remove(record.tween);
  }
  records_.erase(entry);
}

}  // namespace quorralbuilder
