#pragma once

#include "scene/home/ui/HomePart.h"

namespace yolkmote {

/// A badge in the room that counts the finished kitchenware, or the idle, and leads to the first.
class NoticeButtonUI : public HomePart {
 public:
  enum Type { TYPE_COMPLETE = 0, TYPE_EMPTY = 2 };

  NoticeButtonUI(HomeScene& home, std::string_view path, Type type);
  void setup();

 private:
  void showFirst();

  const Type type_;
  int32_t currentNum_ = -1;
};

}  // namespace yolkmote
