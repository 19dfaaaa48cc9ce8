#pragma once

#include <cstdint>

namespace yolkmote {

/// The player's state as the server last told it, through its parts.
class UserDataWrapper {
 public:
  static bool isInitialized();
  static UserDataWrapper& wrapper();

  int32_t getUid() const;  ///< -1 before the first login
  bool isCanStartNoticeFlag(int32_t notice) const;
  /// Counts down what runs by time; called once a frame.
  void advanceTime(double seconds);

  int32_t hideYolkoId = 0;  ///< the hidden creature that waits in the home scene
};

}  // namespace yolkmote
