#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/skeleton/SkeletonData.h"

namespace skeleton {

/// How long one animation of a skeleton takes to fade into another.
class AnimationStateData {
 public:
  explicit AnimationStateData(Ptr<const SkeletonData> data) : data_(std::move(data)) {}

  const Ptr<const SkeletonData>& skeletonData() const { return data_; }
  void setMix(std::string_view from, std::string_view to, double seconds);
  double mix(const std::string& from, const std::string& to) const;

  double defaultMix = 0;  ///< seconds, for animations without a mix of their own

 private:
  Ptr<const SkeletonData> data_;
  std::map<std::pair<std::string, std::string>, double> mixes_;
};

}  // namespace skeleton
