#include "ui/ads/MovieDialog.h"

#include <numbers>

#include "common/ads/BannerAdvertisingManager.h"
#include "data/GameSetting.h"
#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundManager.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Files.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/MoviePlayer.h"

namespace yolkmote {

namespace {
constexpr double FORCED_FINISH_SECONDS = 30;
}

void MovieDialog::show(int32_t id, const Later<void()>& callback) {
  push<MovieDialog>(GameSetting::getPromotionVideo(id), callback);
}

MovieDialog::MovieDialog(Ptr<PromotionVideoDef> video, const Later<void()>& callback)
    : ModalScene({.layout = "MovieDialog",
                  .menu = VISIBLE_ON_LOWER_SPRITE,
                  .type = TYPE_CAPTURED_COVER,
                  .backKey = BACK_IGNORED},
                 callback),
      video_(std::move(video)) {
  animatedPart = "bg";  // the end card has a "show" of its own, for later
}

std::string MovieDialog::movieName() const {
  return "movie-" + std::to_string(video_->movie);
}

std::string MovieDialog::endCardName() const {
  return "endcard-" + std::to_string(video_->endcard);
}

// ---- loading -------------------------------------------------------------------------------

void MovieDialog::addTasks() {
  const std::string path = vorel::VorelGlobal::makePathFromName(movieName(), ".mp4");
  if (runtime::folders().cache.exists(path) || runtime::folders().package.exists(path)) return;
  Engine::showLoading(classKey<MovieDialog>());
  queue->addTask(guard(this, [this, path] {
    RsrcManager::getInstance().download(path, guard(this, [task = queue] {
                                          Engine::hideLoading(classKey<MovieDialog>());
                                          task->taskDone();
                                        }));
  }));
}

void MovieDialog::layoutBuilt(const BuildResult&) {
  for (const char* name : {"bg", "timer", "endCard"}) setShown(name, false);
  if (video_->endcard > 0) setupEndCard();
  pose("", video_->landscape ? "landscape" : "portrait");
}

void MovieDialog::setupEndCard() {
  TextureCollector::loadTextureForTask(
      queue, endCardName(),
      guard(this, [this](const Ptr<quorral::Texture>& texture) { placeEndCard(texture); }));
  closeOnTap("closeButton");
  const std::string url = Engine::isIosPlatform() ? video_->urlApple : video_->urlGoogle;
  for (const std::string button : {"portraitLinkButton", "landscapeLinkButton"}) {
    setShown(button, !url.empty());
    setText(button + ".text", video_->link.empty() ? uiText("movie.button.link") : video_->link);
    onTap(button, [url] { runtime::device::openInBrowser(url); });
  }
}

/// Like the film, the picture lies on its side. "upper" fills what it leaves free above.
void MovieDialog::placeEndCard(const Ptr<quorral::Texture>& texture) {
  if (!texture) return;
  const auto image = part<quorral::Image>("endCard.image");
  image->setTexture(texture);
  image->readjustSize();
  image->alignPivot();
  const double scale = std::min(1.0, Engine::sceneWidth() / texture->height());
  image->setScaleX(scale);
  image->setScaleY(scale);
  const auto upper = part("endCard.upper");
  upper->setPivotY(upper->height() - (image->y() - image->width() / 2));
  image->setRotation(std::numbers::pi / 2);
}

// ---- playing -------------------------------------------------------------------------------

void MovieDialog::addedToContainer() {
  ModalScene::addedToContainer();
  Engine::showLoading(classKey<MovieDialog>());
}

void MovieDialog::transitionOpenFinished() {
  ModalScene::transitionOpenFinished();
  player_ = std::make_shared<vorel::MoviePlayer>(FORCED_FINISH_SECONDS);
  player_->setReadyCallback([this] { startPlaying(); });
  player_->setFinishedCallback([this] { finished(); });
  player_->setup(movieName());
  if (player_->resource().empty()) after(0, [this] { finished(); });
}

void MovieDialog::startPlaying() {
  Engine::hideLoading(classKey<MovieDialog>());
  player_->play();
  const auto backdrop = part("bg");
  backdrop->parent()->addChildAt(player_, backdrop->parent()->getChildIndex(backdrop.get()) + 1);
  backdrop->setVisible(true);
  setShown("timer", true);
  setVisibleState(VISIBLE_NONE);
  SoundManager::pauseInApp();
  hasPausedSound_ = true;
  BannerAdvertisingManager::hideAllBanner();
}

void MovieDialog::advanceTime(double seconds) {
  ModalScene::advanceTime(seconds);
  if (!player_ || !player_->isPlaying()) return;
  const auto left = static_cast<int32_t>(player_->getPlayTime() - player_->getTime());
  if (std::exchange(secondsShown_, left) != left) setText("timer.text", std::to_string(left));
}

void MovieDialog::finished() {
  Engine::hideLoading(classKey<MovieDialog>());
  if (video_->endcard <= 0) return close();
  setShown("timer", false);
  setShown("endCard", true);
  play("endCard", "show");
}

// ---- leaving -------------------------------------------------------------------------------

void MovieDialog::dropPlayer() {
  if (player_) std::exchange(player_, nullptr)->dispose();
  if (std::exchange(hasPausedSound_, false)) SoundManager::resumeInApp();
}

void MovieDialog::closing() {
  dropPlayer();
  BannerAdvertisingManager::showBannerAds();
}

void MovieDialog::dispose() {
  dropPlayer();
  if (video_->endcard > 0) TextureCollector::clearAtName(endCardName());
  ModalScene::dispose();
}

}  // namespace yolkmote
