#include "vorel/display/EffectPlayerWrapper.h"

namespace vorel {

void EffectPlayerWrapper::wrap(const Ptr<EffectPlayer>& content) {
  wrappee_ = content;
  content->cacheEnabled = cacheEnabled;
  content->effectName = effectName;
  addChild(content);
  content->addEventListener(EFFECT_COMPLETED, runtime::guard(this, [this] { removeFromParent(); }));
  dispatchEventWith(WRAP_EVENT);
}

void EffectPlayerWrapper::whenWrapped(std::function<void()> call) {
  if (wrappee_) return call();
  addEventListener(WRAP_EVENT, std::move(call));
}

void EffectPlayerWrapper::start() {
  whenWrapped([this] { wrappee_->start(); });
}

void EffectPlayerWrapper::init(const Ptr<DisplayObjectContainer>& parent,
                               const Ptr<DisplayObjectContainer>& targetSpace) {
  if (wrappee_) return wrappee_->init(parent, targetSpace);
  parent->addChild(self());
  whenWrapped([this, targetSpace] { wrappee_->setTargetSpace(targetSpace); });
}

void EffectPlayerWrapper::finishAll() {
  if (wrappee_) wrappee_->finishAll();
}

void EffectPlayerWrapper::changeColor(uint32_t color) {
  if (wrappee_) wrappee_->changeColor(color);
}

void EffectPlayerWrapper::addEventListenerToWrappee(const std::string& type,
                                                    quorral::Listener listener) {
  whenWrapped([this, type, listener] { wrappee_->addEventListener(type, listener); });
}

void EffectPlayerWrapper::removeEventListenerFromWrappee(const std::string& type,
                                                         const quorral::Listener& listener) {
  if (wrappee_) wrappee_->removeEventListener(type, listener);
}

}  // namespace vorel
