#pragma once

#include <string>
#include <vector>

#include "platform/quorral/display/DisplayObjectContainer.h"

namespace vorel {

using quorral::DisplayObject;
using quorral::DisplayObjectContainer;
using quorral::Point;
using quorral::Rectangle;
using runtime::Ptr;

/// Chores around the display tree.
class QuorralUtil {
 public:
  static constexpr double RAD_DEG = 57.29577951308232, DEG_RAD = 0.017453292519943295;

  /// The first object of that name below the parent, depth first; null when there is none.
  static Ptr<DisplayObject> find(const DisplayObjectContainer& parent, std::string_view name);
  static void moveChildToFront(const Ptr<DisplayObject>& child);

  /// The object itself or the nearest one around it that scrolls; null when there is none.
  static Ptr<DisplayObject> findParentScroller(DisplayObject* object);

  /// For whoever fills one in; they are values, so nobody else gets the same.
  static Point getPointFromPool() { return {}; }
  static Rectangle getRectangleFromPool() { return {}; }
  static Point getCoordGlobal(const DisplayObject& object, double x = 0, double y = 0);
  static Point getCoordLocal(const DisplayObject& object, double x = 0, double y = 0);
  static Point getCenter(const DisplayObject& object, const DisplayObject* targetSpace);
  /// Moves the object by whole points into the bounds of `area`, or into the visible scene.
  static void reviseInBounds(DisplayObject& object, const DisplayObject* area = nullptr);

  static int32_t countChildren(const DisplayObject& object);  ///< the object itself included
  static int32_t bitCount(uint32_t bits);
  static int32_t absForInt(int32_t i);  ///< the most negative stays itself
  static std::string toObjectKeyString(const runtime::Value& map);  ///< "a,b,", for log lines
  /// Disposes what there is; false for null.
  static bool safeDispose(const Ptr<DisplayObject>& object);

  /// -1, 0 or 1 by the last four parts of two version sequences, aligned at their ends.
  static int32_t compareSeq(const std::vector<int32_t>& a, const std::vector<int32_t>& b);

  static double distance2(double x1, double y1, double x2, double y2);
  static double distance(double x1, double y1, double x2, double y2);
  static double gridDistance(double x1, double y1, double x2, double y2);
  static double vectorLength(const Point& v) { return distance(0, 0, v.x, v.y); }
  static double dotProduct(const Point& a, const Point& b) { return a.x * b.x + a.y * b.y; }
  static double cross(const Point& a, const Point& b) { return a.x * b.y - a.y * b.x; }
  /// Radians between two vectors; 0 when one has no length.
  static double angleOf2Vector(const Point& a, const Point& b);
};

}  // namespace vorel
