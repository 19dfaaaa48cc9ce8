#pragma once

#include <string>
#include <vector>

#include "platform/runtime/Value.h"

namespace yolkmote {

class ObjectUtil {
 public:
  /// The file hash that the master data's file list carries. Large files are sampled.
  static int32_t hashValueExt(const runtime::Bytes& bytes);
  static int32_t samplingHash(const runtime::Bytes& bytes, int32_t samples);
  static int32_t hashCode(const std::string& text);
  /// The index of the key in an ascending list, or -(insertion point + 1).
  static int32_t binarySearch(const std::vector<int32_t>& list, int32_t key);
  /// Every value of a list or map in braces, each followed by a comma.
  static std::string concatString(const runtime::Value& values);
  /// Tells objects apart in log lines, while they live.
  static std::string getInstanceId(const runtime::Value& value);
  /// Prints a value and all below it on the debug console.
  static void dumpObject(const runtime::Value& value, const std::string& indent = "");
  static bool isDynamic(const runtime::Value& value) { return value.size() > 0; }
};

}  // namespace yolkmote
