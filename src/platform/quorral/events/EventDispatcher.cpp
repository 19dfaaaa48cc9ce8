/*
 * Keeps a list of listeners for each event type and calls them in the order they were added.
 * dispatchEvent() runs the object's own through invokeListeners(), then those of its bubble
 * targets until the event is stopped.
 */
#include "platform/quorral/events/EventDispatcher.h"

namespace quorral {

void EventDispatcher::addEventListener(const std::string& type, Listener listener) {
  if (life_.over() || !listener) return;
  auto& list = listeners_[type];
  // Listeners whose owner is gone are cleared out on adding, which keeps the list from filling up
  // with them. The living ones keep their order.
  const auto dead =
      std::ranges::stable_partition(list, [](const auto& other) { return other->isAlive(); });
  // What they hold ends after the list is whole again, since it may listen here itself.
  const std::vector<Listener> gone(dead.begin(), dead.end());
  list.erase(dead.begin(), dead.end());
  if (std::find(list.begin(), list.end(), listener) == list.end())
    list.push_back(std::move(listener));
}

void EventDispatcher::removeEventListener(const std::string& type, const Listener& listener) {
  const auto entry = listeners_.find(type);
  if (entry == listeners_.end()) return;
  std::erase(entry->second, listener);
  // An emptied list has to go, because hasEventListener() looks for the key alone.
  if (entry->second.empty()) listeners_.erase(entry);
}

void EventDispatcher::removeEventListeners(const std::string& type) {
  if (type.empty()) {
    listeners_.clear();
  } else {
    listeners_.erase(type);
  }
}

bool EventDispatcher::hasEventListener(const std::string& type) const {
  return listeners_.count(type) != 0;
}

void EventDispatcher::dispatchEvent(Event& event) {
  if (!event.bubbles && !hasEventListener(event.type)) return;
  if (!event.target) event.target = this;
  // Gathered before any listener runs, so that the path and its objects last even if a listener
  // changes the tree.
  const auto parents =
      event.bubbles ? bubbleTargets() : std::vector<runtime::Ptr<EventDispatcher>>();
  invokeListeners(event);
  for (const auto& parent : parents) {
    if (event.stopped_) return;
    parent->invokeListeners(event);
  }
}

void EventDispatcher::dispatchEventWith(const std::string& type, bool bubbles,
                                        runtime::Value data) {
  if (!bubbles && !hasEventListener(type)) return;
  Event event(type, bubbles, std::move(data));
  dispatchEvent(event);
}

void EventDispatcher::invokeListeners(Event& event) {
  const auto entry = listeners_.find(event.type);
  if (entry == listeners_.end()) return;
  event.currentTarget = this;
  // Runs over a copy, since a listener that removes itself would otherwise upset the loop.
  for (const Listener& listener : std::vector<Listener>(entry->second)) (*listener)(event);
}

}  // namespace quorral
