/*
 * Defines the base class of the events that an EventDispatcher passes to its listeners. Type,
 * bubbling and data are fixed at construction, whereas the targets and the two flags change while
 * the event is under way.
 */
#pragma once

#include <string>

#include "platform/runtime/Value.h"

namespace quorral {

class EventDispatcher;

class Event {
 public:
  static constexpr const char* ADDED = "added";
  static constexpr const char* ADDED_TO_STAGE = "addedToStage";
  static constexpr const char* ENTER_FRAME =
      "enterFrame";  ///< data: the seconds since the last one
  static constexpr const char* REMOVED = "removed";
  static constexpr const char* REMOVED_FROM_STAGE = "removedFromStage";
  static constexpr const char* TRIGGERED = "triggered";
  static constexpr const char* RESIZE = "resize";
  static constexpr const char* COMPLETE = "complete";
  static constexpr const char* CHANGE = "change";
  static constexpr const char* OPEN = "open";
  static constexpr const char* CLOSE = "close";
  static constexpr const char* CANCEL = "cancel";
  static constexpr const char* SCROLL = "scroll";

  explicit Event(std::string type, bool bubbles = false, runtime::Value data = {})
      : type(std::move(type)), bubbles(bubbles), data(std::move(data)) {}
  virtual ~Event() = default;

  // Takes effect between dispatchers: the remaining listeners of the current one still get the
  // event, its parents don't.
  void stopPropagation() { stopped_ = true; }
  // Only sets a flag, which has no influence on the dispatch itself; the sender has to ask
  // isDefaultPrevented() afterwards.
  void preventDefault() { prevented_ = true; }
  bool isStopped() const { return stopped_; }
  bool isDefaultPrevented() const { return prevented_; }

  const std::string type;
  const bool bubbles;
  const runtime::Value data;
  EventDispatcher* target = nullptr;         ///< where it was dispatched
  EventDispatcher* currentTarget = nullptr;  ///< whose listener is being called

 private:
  friend class EventDispatcher;
  bool stopped_ = false;
  bool prevented_ = false;
};

}  // namespace quorral
