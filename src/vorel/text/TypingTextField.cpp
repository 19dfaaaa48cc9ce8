#include "vorel/text/TypingTextField.h"

#include "platform/runtime/Clock.h"
#include "platform/runtime/Text.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/text/ApplicationContext.h"
#include "vorel/text/TextWalk.h"

namespace vorel {

namespace {
uint32_t now() {
  const EngineService* engine = VorelGlobal::engine();
  return engine ? engine->now() : runtime::getTimer();
}
}  // namespace

const runtime::ClassInfo& TypingTextField::classInfo() {
  using F = TypingTextField;
  static const runtime::ClassInfo info =
      runtime::Describe<F>("vorel.text.TypingTextField", GlyphTextField::classInfo())
          .property("typingSpeed", &F::typingSpeed, &F::setTypingSpeed);
  return info;
}

void TypingTextField::setText(const std::string& text) {
  typing_ = false;
  ticks_ = shown_ = nextWait_ = 0;
  GlyphTextField::setText(text);
}

void TypingTextField::addText(const std::string& text) {
  typing_ = false;
  GlyphTextField::setText(this->text() + text);
}

void TypingTextField::startText(double speed, runtime::Later<void()> callback) {
  ticks_ = shown_ = 0;
  restartText(speed, std::move(callback));
}

void TypingTextField::restartText(double speed, runtime::Later<void()> callback) {
  speed_ = (speed == 0 ? baseSpeed_ : speed) * 0.001;
  done_ = std::move(callback);
  typing_ = active_ = true;
  lastCount_ = now();
  nextWait_ = 0;
  if (!std::exchange(listening_, true))
    addEventListener(quorral::Event::ENTER_FRAME, [this] { advance(); });
}

void TypingTextField::setTypingSpeed(double speed) {
  baseSpeed_ = speed;
  speed_ = speed * 0.001;
}

void TypingTextField::advance() {
  if (!active_) return;
  validate();  // the typing ends in the composing, which must not wait for a frame that is drawn
  if (!typing_) {
    active_ = false;
    std::exchange(done_, {})();
  } else if (speed_ >= 0) {
    count(now() - lastCount_);
  } else if (hasLayout() && shown_ < numGlyphs()) {
    shown_ = numGlyphs();
    ticks_ = shown_ + glyphs_.back().waitCount;
    requestDrawing();
  } else if (hasLayout()) {
    typing_ = false;
  }
}

/// The fraction of a tick is dropped each time.
void TypingTextField::count(uint32_t elapsed) {
  constexpr double MOST = 1e6;
  const auto gained = static_cast<int32_t>(std::min(speed_ * elapsed, MOST));
  if (gained == 0) return;
  ticks_ = std::min(ticks_, std::numeric_limits<int32_t>::max() - gained) + gained;
  lastCount_ += elapsed;
  if (ticks_ - nextWait_ < shown_) return;
  shown_ = ticks_ - nextWait_;
  requestDrawing();
}

void TypingTextField::drawGlyphs(bool isNew) {
  if (VorelGlobal::isBuilderMode()) shown_ = numGlyphs();
  show(shown_);
  if (shown_ >= numGlyphs()) {
    typing_ = false;
  } else {
    const CharLocationInfo& next = glyphs_[shown_];
    nextWait_ = next.waitCount;
    if (next.typingSpeed != 0 && next.typingSpeed != baseSpeed_) setTypingSpeed(next.typingSpeed);
  }
  if (!isNew && !sound_.empty()) ApplicationContext::playSound(sound_);
}

std::string TypingTextField::getTypingWord() const {
  if (!typing_ || shown_ < 1 || shown_ > numGlyphs()) return "";
  return characterText(glyphs_[shown_ - 1].glyph->key);
}

int32_t TypingTextField::getTypingWaitCount() const {
  if (!typing_ || shown_ < 1 || shown_ >= numGlyphs()) return 0;
  return glyphs_[shown_].waitCount - glyphs_[shown_ - 1].waitCount;
}

void TypingTextField::updateValuesFrom(const ColorTextField& from) {
  GlyphTextField::updateValuesFrom(from);
  if (const auto* typing = dynamic_cast<const TypingTextField*>(&from)) {
    shown_ = typing->shown_;
    requestDrawing();
  }
}

}  // namespace vorel
