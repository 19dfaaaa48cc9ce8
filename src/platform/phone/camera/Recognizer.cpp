/*
 * Plays the part of image recognition with timers instead of looking at pictures. Targets are kept
 * without the sway, and update() adds the present one, so they move with the scene that Lens
 * draws. The state is worked out anew from the times at which the search and the cover began.
 */
#include "platform/phone/camera/Recognizer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/phone/camera/Lens.h"
#include "platform/runtime/Clock.h"

namespace phone {

using runtime::getTimer;

namespace {

// The numbers themselves go into the block, so their order must stay.
enum State { IDLE, SEARCH, TRACKING, LOCALIZE, LOCALIZE_IMPOSSIBLE };
enum Flags { FALLS = 1, LANDS = 2 };
constexpr uint32_t SEARCH_MILLIS = 1000, LOCALIZE_MILLIS = 2000;
constexpr double FALL_MILLIS = 600, FALL_HEIGHT = 0.4;

int32_t fixed(double value) {
  return static_cast<int32_t>(std::lround(value * Recognizer::FIXED_ONE));
}

}  // namespace

runtime::Bytes blockOf(const std::vector<int32_t>& words) {
  runtime::Bytes block;
  for (const int32_t word : words) {
    // Lowest byte first: 258 becomes 2, 1, 0, 0.
    for (const int32_t shift : {0, 8, 16, 24}) block.push_back(static_cast<uint8_t>(word >> shift));
  }
  return block;
}

void Recognizer::search() {
  searchesSince_ = getTimer();
  isSearchingBlind_ = isCovered();
}

void Recognizer::setEnabled(bool enabled) {
  if (enabled && !isEnabled_) search();
  isEnabled_ = enabled;
}

void Recognizer::setCovered(bool covered) {
  // A held key may repeat; without this the time under the cover would start again.
  if (covered == isCovered()) return;
  coveredAt_ = covered ? std::optional(getTimer()) : std::nullopt;
  // A search begun in the light keeps its time, so tracking is back at once if its second has
  // passed.
  if (!covered && isSearchingBlind_) search();
}

void Recognizer::reset() {
  targets_.clear();
  search();
}

int32_t Recognizer::state() const {
  if (!isEnabled_) return IDLE;
  if (isSearchingBlind_) return SEARCH;
  // Covered at 5000, it tries to localize until 6999 and gives up at 7000.
  if (coveredAt_)
    return getTimer() - *coveredAt_ < LOCALIZE_MILLIS ? LOCALIZE : LOCALIZE_IMPOSSIBLE;
  return getTimer() - searchesSince_ < SEARCH_MILLIS ? SEARCH : TRACKING;
}

void Recognizer::add(int32_t id) {
  // An id that is already there starts afresh, without its fall.
  targets_[id] = {};
  place(id, {0.5, 0.5});
}

void Recognizer::place(int32_t id, quorral::Point rates) {
  const quorral::Point sway = Lens::sway();
  // Placed at 0.5 with a sway of 0.02, it rests at 0.48. Unknown ids are ignored, as the brackets
  // alone would add them.
  if (targets_.contains(id)) targets_[id].rest = {rates.x - sway.x, rates.y - sway.y};
}

void Recognizer::startAppearance(int32_t id) {
  if (targets_.contains(id)) targets_[id].fallsSince = getTimer();
}

runtime::Bytes Recognizer::update() {
  const quorral::Point sway = Lens::sway();
  // Eight words of header, then six for each target in the order of ids: two targets make 80
  // bytes.
  std::vector<int32_t> words = {fixed(0.5 + sway.x),
                                fixed(0.5 + sway.y),
                                fixed(1),
                                0,
                                fixed(sway.x),
                                state(),
                                state() == TRACKING,
                                static_cast<int32_t>(targets_.size())};
  for (auto& [id, target] : targets_) {
    const double x = target.rest.x + sway.x, y = target.rest.y + sway.y;
    double lift = 0;
    int32_t flags = 0;
    if (target.fallsSince) {
      const double fallen = std::min((getTimer() - *target.fallsSince) / FALL_MILLIS, 1.0);
      // Speeds up like a real fall: the lift is 0.4 at first, 0.3 after 300 ms and 0 after 600.
      lift = FALL_HEIGHT * (1 - fallen * fallen);
      flags = fallen < 1 ? FALLS : LANDS;
      // Forgotten once told, so the next block has no flag for it.
      if (flags == LANDS) target.fallsSince.reset();
    }
    // From 0.1 at the upper edge to 0.033 at the lower one; the clamp holds targets outside the
    // picture to these ends. The angle below runs from 45 to 135 degrees.
    const double distance = 0.05 / (0.5 + std::clamp(y, 0.0, 1.0));
    const double theta = std::numbers::pi * (0.25 + 0.5 * std::clamp(x, 0.0, 1.0));
    words.insert(words.end(),
                 {id, fixed(x), fixed(y - lift), fixed(distance), fixed(theta), flags});
  }
  return blockOf(words);
}

}  // namespace phone
