#pragma once

#include <string>
#include <vector>

namespace vorel {

/// Loads skeletons and keeps them by name.
class SpineUtil {
 public:
  static void clearCache();
  /// Forgets one skeleton; answers the names of its atlas pages, none when it was not kept.
  static std::vector<std::string> removeCache(const std::string& name);
};

}  // namespace vorel
