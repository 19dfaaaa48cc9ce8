#include "common/ads/InterstitialManager.h"

#include "common/ads/HouseAd.h"
#include "common/ads/RateDraw.h"

namespace yolkmote {

InterstitialManager::Setting InterstitialManager::canShow(const IdMap<Setting>& table) {
  Setting chosen;
  for (const auto& [id, setting] : table) {
    const bool wins = winsDraw(setting->rate);
    if (!houseAd::isOffered(*setting)) continue;
    chosen = houseAd::isInWindow(*setting) ? setting : nullptr;
    if (chosen && wins) break;
  }
  return chosen;
}

InterstitialManager::InterstitialManager(Ptr<vorel::ImageButton> button, Setting setting,
                                         std::function<void()> pressed,
                                         const Ptr<vorel::TaskQueue>& queue)
    : setting_(std::move(setting)), button_(std::move(button), std::move(pressed)) {
  button_.load(orEmpty(setting_->imageIDs), queue, [this] { button_.place(nextPicture()); });
  button_.start([this] {
    // Despite its name the interval counts milliseconds, beyond a first second.
    if (button_.isDue(setting_->intervalSec + 1000.0)) button_.change(nextPicture());
  });
}

/// The first to be shown is the second of the list.
std::string InterstitialManager::nextPicture() {
  const auto& pictures = orEmpty(setting_->imageIDs);
  if (pictures.empty()) return "";
  currentIndex_ = (currentIndex_ + 1) % pictures.size();
  return pictures[currentIndex_];
}

}  // namespace yolkmote
