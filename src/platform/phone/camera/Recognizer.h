#pragma once

#include <map>
#include <optional>

#include "platform/quorral/geom/Geometry.h"
#include "platform/runtime/Value.h"

namespace phone {

/// Little-endian words of 32 bits, as the camera answers.
runtime::Bytes blockOf(const std::vector<int32_t>& words);

/// Follows points of the simulated table. It finds the table after a second, and loses it while the
/// lens is covered.
class Recognizer {
 public:
  static constexpr double FIXED_ONE = 10000;

  Recognizer() { search(); }

  void setEnabled(bool enabled);
  void setCovered(bool covered);
  bool isCovered() const { return coveredAt_.has_value(); }
  void reset();

  void add(int32_t id);
  void remove(int32_t id) { targets_.erase(id); }
  void place(int32_t id, quorral::Point rates);
  void startAppearance(int32_t id);

  /// The block of this frame; it tells each landing once.
  runtime::Bytes update();

 private:
  struct Target {
    quorral::Point rest;  ///< where it would stand without the sway
    std::optional<uint32_t> fallsSince;
  };

  void search();
  int32_t state() const;

  std::map<int32_t, Target> targets_;
  bool isEnabled_ = true;
  uint32_t searchesSince_ = 0;
  bool isSearchingBlind_ = false;  ///< the search began under the cover
  std::optional<uint32_t> coveredAt_;
};

}  // namespace phone
