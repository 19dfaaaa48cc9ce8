#pragma once

#include <random>
#include <vector>

/// All that is left to chance in a run: one seed gives one run.
class Chance {
 public:
  explicit Chance(uint32_t seed) : numbers_(seed) {}

  double between(double least, double most) {
    return std::uniform_real_distribution(least, most)(numbers_);
  }
  bool oneIn(int32_t count) { return numbers_() % count == 0; }
  template <class T>
  size_t anyIndex(const std::vector<T>& weights) {
    return std::discrete_distribution<size_t>(weights.begin(), weights.end())(numbers_);
  }
  /// Of choices that have a weight, each is as much likelier than others.
  template <class List>
  const auto& anyOf(const List& choices) {
    if constexpr (requires { std::begin(choices)->weight; }) {
      std::vector<int32_t> weights;
      for (const auto& choice : choices) weights.push_back(choice.weight);
      return std::begin(choices)[anyIndex(weights)];
    } else {
      return std::begin(choices)[numbers_() % std::size(choices)];
    }
  }
  template <class T>
  T anyOf(std::initializer_list<T> choices) {
    return choices.begin()[numbers_() % choices.size()];
  }

 private:
  std::mt19937 numbers_;
};
