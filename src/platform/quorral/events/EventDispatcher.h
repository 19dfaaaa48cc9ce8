#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "platform/quorral/events/Event.h"
#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Later.h"

namespace quorral {

/// A listener that can be compared: adding the same one twice registers it once. It goes with its
/// owner, if it has one.
using Listener = std::shared_ptr<const runtime::Later<void(Event&)>>;

/// Sends named events to whoever listens. Listeners may add and remove listeners, and dispose the
/// dispatcher, while they are called: a running dispatch goes on over the list as it was.
class EventDispatcher : public runtime::Object {
 public:
  virtual void addEventListener(const std::string& type, Listener listener);
  /// Listens with `call`, a lambda that may leave out the event; keep the answer to remove it.
  /// A listener on something that its owner does not own is made with guard(this, …).
  template <class F>
  Listener addEventListener(const std::string& type, F call);
  void removeEventListener(const std::string& type, const Listener& listener);
  /// Of one type, or of all types when it is empty.
  void removeEventListeners(const std::string& type = "");
  bool hasEventListener(const std::string& type) const;

  /// Calls the listeners; a bubbling event then climbs to the parents (see bubbleTargets). The
  /// event's target stays as it is when it has one, so that an event can be passed on.
  virtual void dispatchEvent(Event& event);
  void dispatchEventWith(const std::string& type, bool bubbles = false, runtime::Value data = {});
  /// Calls the own listeners only, without climbing to the parents.
  void invokeListeners(Event& event);

  const runtime::Life& life() const { return life_; }

 protected:
  /// Where a bubbling event goes after this object, nearest first.
  virtual std::vector<runtime::Ptr<EventDispatcher>> bubbleTargets() { return {}; }

  runtime::Life life_;

 private:
  std::map<std::string, std::vector<Listener>> listeners_;
};

template <class F>
Listener EventDispatcher::addEventListener(const std::string& type, F call) {
  using Call = runtime::Later<void(Event&)>;
  Listener listener;
  if constexpr (std::is_convertible_v<F, Call>) {
    listener = std::make_shared<const Call>(call);
  } else {
    listener = std::make_shared<const Call>(runtime::always(std::move(call)));
  }
  addEventListener(type, Listener(listener));
  return listener;
}

}  // namespace quorral
