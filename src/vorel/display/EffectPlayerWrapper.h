#pragma once

#include "vorel/display/EffectPlayer.h"

namespace vorel {

/// Stands in for an effect whose layout is still loading, and passes on what it is asked.
class EffectPlayerWrapper : public EffectPlayer {
 public:
  static constexpr const char* WRAP_EVENT = "wrap_event";

  using EffectPlayer::EffectPlayer;

  const Ptr<EffectPlayer>& wrappee() const { return wrappee_; }
  void wrap(const Ptr<EffectPlayer>& content);

  bool isLoaded() const override { return wrappee_ && wrappee_->isLoaded(); }
  void init(const Ptr<DisplayObjectContainer>& parent,
            const Ptr<DisplayObjectContainer>& targetSpace = nullptr) override;
  void start() override;
  void finishAll() override;
  void changeColor(uint32_t color) override;

  void addEventListenerToWrappee(const std::string& type, quorral::Listener listener);
  void removeEventListenerFromWrappee(const std::string& type, const quorral::Listener& listener);

 private:
  /// Now, or as soon as there is something inside.
  void whenWrapped(std::function<void()> call);

  Ptr<EffectPlayer> wrappee_;
};

}  // namespace vorel
