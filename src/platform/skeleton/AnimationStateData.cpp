/*
 * Keeps fade times by pair of animation names and falls back to defaultMix.
 */
#include "platform/skeleton/AnimationStateData.h"

namespace skeleton {

void AnimationStateData::setMix(std::string_view from, std::string_view to, double seconds) {
  // The order counts: a pair and its reverse are separate entries.
  mixes_[{std::string(from), std::string(to)}] = seconds;
}

double AnimationStateData::mix(const std::string& from, const std::string& to) const {
  const auto found = mixes_.find({from, to});
  return found == mixes_.end() ? defaultMix : found->second;
}

}  // namespace skeleton
