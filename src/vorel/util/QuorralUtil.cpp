#include "vorel/util/QuorralUtil.h"

#include <bit>

#include "platform/runtime/Text.h"
#include "vorel/core/VorelGlobal.h"

namespace vorel {

Ptr<DisplayObject> QuorralUtil::find(const DisplayObjectContainer& parent, std::string_view name) {
  return quorral::findInDepth<DisplayObject>(
      parent, [&](const DisplayObject& object) { return object.name() == name; });
}

void QuorralUtil::moveChildToFront(const Ptr<DisplayObject>& child) {
  if (child && child->parent())
    child->parent()->setChildIndex(child, child->parent()->numChildren() - 1);
}

Ptr<DisplayObject> QuorralUtil::findParentScroller(DisplayObject* object) {
  while (object && !object->scrolls()) object = object->parent();
  return object ? object->self() : nullptr;
}

Point QuorralUtil::getCoordGlobal(const DisplayObject& object, double x, double y) {
  return object.localToGlobal({x, y});
}
Point QuorralUtil::getCoordLocal(const DisplayObject& object, double x, double y) {
  return object.globalToLocal({x, y});
}

Point QuorralUtil::getCenter(const DisplayObject& object, const DisplayObject* targetSpace) {
  const Rectangle bounds = object.getBounds(targetSpace);
  return {bounds.x + bounds.width / 2, bounds.y + bounds.height / 2};
}

namespace {
/// How far to move, in whole points, from low..high into least..most; the low edge wins.
int32_t shift(double low, double high, double least, double most) {
  const int32_t up = runtime::toInt(least - low);
  return up > 0 ? up : std::min(runtime::toInt(most - high), 0);
}
}  // namespace

void QuorralUtil::reviseInBounds(DisplayObject& object, const DisplayObject* area) {
  const Rectangle box = object.getBounds(area);
  const Rectangle room = area ? area->getBounds(nullptr) : VorelGlobal::engine()->getSceneBounds();
  object.setX(object.x() + shift(box.left(), box.right(), room.left(), room.right()));
  object.setY(object.y() + shift(box.top(), box.bottom(), room.top(), room.bottom()));
}

int32_t QuorralUtil::countChildren(const DisplayObject& object) {
  int32_t count = 1;
  if (const auto* container = dynamic_cast<const DisplayObjectContainer*>(&object)) {
    for (const auto& child : container->children()) count += countChildren(*child);
  }
  return count;
}

int32_t QuorralUtil::bitCount(uint32_t bits) {
  return std::popcount(bits);
}

int32_t QuorralUtil::absForInt(int32_t i) {
  return i == std::numeric_limits<int32_t>::min() ? i : std::abs(i);
}

std::string QuorralUtil::toObjectKeyString(const runtime::Value& map) {
  std::string keys;
  if (map.isMap()) {
    for (const auto& [key, value] : map.asMap()) keys += key + ",";
  }
  return keys;
}

bool QuorralUtil::safeDispose(const Ptr<DisplayObject>& object) {
  if (object) object->dispose();
  return object != nullptr;
}

int32_t QuorralUtil::compareSeq(const std::vector<int32_t>& a, const std::vector<int32_t>& b) {
  if (a.empty() || b.empty())
    return static_cast<int32_t>(b.empty()) - static_cast<int32_t>(a.empty());
  // Parts come from signed 16-bit fields; missing ones in front are 0.
  const auto part = [](const std::vector<int32_t>& parts, size_t fromEnd) {
    const int32_t value = fromEnd <= parts.size() ? parts[parts.size() - fromEnd] : 0;
    return value < 0 ? value + 65536 : value;
  };
  for (size_t fromEnd = 4; fromEnd > 0; --fromEnd) {
    const int32_t left = part(a, fromEnd), right = part(b, fromEnd);
    if (left != right) return left < right ? -1 : 1;
  }
  return 0;
}

double QuorralUtil::distance2(double x1, double y1, double x2, double y2) {
  return (x2 - x1) * (x2 - x1) + (y2 - y1) * (y2 - y1);
}
double QuorralUtil::distance(double x1, double y1, double x2, double y2) {
  return std::sqrt(distance2(x1, y1, x2, y2));
}
double QuorralUtil::gridDistance(double x1, double y1, double x2, double y2) {
  return std::abs(x2 - x1) + std::abs(y2 - y1);
}

double QuorralUtil::angleOf2Vector(const Point& a, const Point& b) {
  const double lengths = vectorLength(a) * vectorLength(b);
  return lengths > 0 ? std::acos(std::clamp(dotProduct(a, b) / lengths, -1.0, 1.0)) : 0;
}

}  // namespace vorel
