#include "common/ads/BannerManager.h"

#include "common/ads/BannerAdvertisingManager.h"
#include "common/ads/HouseAd.h"
#include "data/GameSetting.h"
#include "data/compati/TuvServletConstants.h"
#include "engine/Engine.h"

namespace yolkmote {

BannerManager::BannerManager(Ptr<vorel::ImageButton> button,
                             const IdMap<Ptr<PromotionBannerSettingDef>>& banners,
                             const Ptr<TaskQueue>& queue)
    : stripHeight_(button->parent()->height()), button_(std::move(button), [this] {
        if (isVisible_ && currentBannerSetting_)
          houseAd::press(*currentBannerSetting_, TuvServletConstants::GENERAL_TOUCH_BANNER);
      }) {
  button_->setVisible(false);
  std::vector<std::string> pictures;
  for (const auto& [id, setting] : banners) {
    settings_.push_back(setting);
    pictures.push_back(setting->bannerID);
  }
  button_.load(pictures, queue, [this] { selectNext(); });
}

void BannerManager::start() {
  button_.start([this] {
    if (isVisible_ && button_.isDue(GameSetting::getRule().eventBannerUpdateTime)) selectNext();
  });
}

void BannerManager::setVisible(bool visible) {
  isVisible_ = visible;
  button_->setVisible(visible && currentBannerSetting_);
}

/// The first that may be shown, from the selected one on; that one itself comes last.
std::optional<size_t> BannerManager::findNext() const {
  const size_t first = currentIndex_ + (currentBannerSetting_ ? 1 : 0);
  for (size_t step = 0; step < settings_.size(); ++step) {
    const size_t index = (first + step) % settings_.size();
    if (houseAd::isInWindow(*settings_[index]) && houseAd::isOffered(*settings_[index]))
      return index;
  }
  return std::nullopt;
}

void BannerManager::selectNext() {
  const auto next = findNext();
  const auto before = std::exchange(currentBannerSetting_, next ? settings_[*next] : nullptr);
  if (next) {
    currentIndex_ = *next;
    if (isVisible_ && currentBannerSetting_ != before)
      BannerAdvertisingManager::updateTallowfinBannerShowingCount(currentBannerSetting_->id);
    showSelected();
  }
  setVisible(isVisible_);
}

/// The first picture spans the scene and stands on the foot of the strip; the others take its
/// place.
void BannerManager::showSelected() {
  if (isPlaced_) return button_.change(currentBannerSetting_->bannerID);
  isPlaced_ = button_.place(currentBannerSetting_->bannerID);
  if (!isPlaced_) return;
  const quorral::Texture& picture = *button_->topImage();
  const double scale = Engine::sceneWidth() / picture.width();
  button_->setPivotX(picture.width() / 2);
  button_->setScaleX(scale);
  button_->setScaleY(scale);
  button_->setY(stripHeight_ - picture.height() * scale);
}

}  // namespace yolkmote
