#include "common/ads/HouseAdButton.h"

#include "data/player/UserDataWrapper.h"

namespace yolkmote {

using quorral::Event;
using runtime::guard;

namespace {

double now() {
  return player().getTimeZoneTimeInMillis() - player().getTimeZoneOffset();
}

}  // namespace

HouseAdButton::HouseAdButton(Ptr<vorel::ImageButton> button, std::function<void()> pressed)
    : button_(std::move(button)),
      pressed_(button_->addEventListener(Event::TRIGGERED, std::move(pressed))),
      updatetime_(now()) {}

HouseAdButton::~HouseAdButton() {
  button_->removeEventListener(Event::TRIGGERED, pressed_);
  if (check_) button_->removeEventListener(Event::ENTER_FRAME, check_);
  atlas_.dispose();
}

void HouseAdButton::load(const std::vector<std::string>& pictures,
                         const Ptr<vorel::TaskQueue>& queue, std::function<void()> loaded) {
  // The load holds the queue, but the queue's own task must not.
  queue->addTask(guard(&atlas_, [=, this, weak = std::weak_ptr(queue)] {
    atlas_.recreateLoadTask();
    for (const std::string& name : std::set(pictures.begin(), pictures.end()))
      atlas_.loadSubTexBitmapData(name);
    atlas_.setCompleteCallback(guard(&atlas_, loaded));
    atlas_.createTextureAtlas(weak.lock());
  }));
}

bool HouseAdButton::place(const std::string& picture) {
  const auto texture = atlas_.getTexture(picture);
  if (!texture) return false;
  button_->setWidth(texture->width());
  button_->setHeight(texture->height());
  button_->placeTopImage(texture);
  return true;
}

void HouseAdButton::change(const std::string& picture) {
  button_->setVisible(!picture.empty());
  if (picture.empty()) return;
  button_->setAlpha(1);
  const auto texture = atlas_.getTexture(picture);
  if (texture != button_->topImage()) button_->setTopImage(texture);
}

void HouseAdButton::start(std::function<void()> check) {
  if (!check_) check_ = button_->addEventListener(Event::ENTER_FRAME, std::move(check));
}

bool HouseAdButton::isDue(double periodMillis) {
  if (now() - updatetime_ <= periodMillis) return false;
  updatetime_ = now();
  return true;
}

}  // namespace yolkmote
