#include "vorel/display/Effect.h"

#include "platform/quorral/display/FrameClip.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/EffectPlayer.h"
#include "vorel/display/FrameClock.h"
#include "vorel/display/Particle.h"
#include "vorel/display/SpineModel.h"

namespace vorel {

using quorral::FrameClip;
using quorral::Image;
using runtime::guard;

class Effect::Actor {
 public:
  static std::unique_ptr<Actor> make(const Ptr<DisplayObject>& child, const Value& effectData);

  virtual ~Actor() = default;
  virtual bool isLoaded() const { return true; }
  virtual void prepare() {}
  virtual void show() {}
  virtual void hide(Later<void()> onGone) { onGone(); }
  virtual void finish(bool /*cache*/) {}
};

namespace {

class ParticleActor : public Effect::Actor {
 public:
  explicit ParticleActor(Ptr<Particle> particle) : particle_(std::move(particle)) {}
  bool isLoaded() const override { return particle_->isLoaded(); }
  void show() override { particle_->show(); }
  void hide(Later<void()> onGone) override {
    particle_->setRemoveCallback(std::move(onGone));
    particle_->hide();
  }
  void finish(bool) override {
    particle_->hide();
    particle_->onRemove();
  }

 private:
  const Ptr<Particle> particle_;
};

class ClipActor : public Effect::Actor {
 public:
  explicit ClipActor(Ptr<FrameClip> clip) : clip_(std::move(clip)) {}
  void show() override {
    frameClock().add(clip_);
    clip_->play();
  }
  void hide(Later<void()> onGone) override {
    finish(true);
    onGone();
  }
  void finish(bool) override {
    clip_->stop();
    frameClock().remove(clip_);
  }

 private:
  const Ptr<FrameClip> clip_;
};

class ImageActor : public Effect::Actor {
 public:
  explicit ImageActor(Ptr<Image> image) : image_(std::move(image)) {}
  void show() override { image_->setVisible(true); }
  void hide(Later<void()> onGone) override {
    image_->setVisible(false);
    onGone();
  }

 private:
  const Ptr<Image> image_;
};

class ModelActor : public Effect::Actor {
 public:
  ModelActor(Ptr<SpineModel> model, const Value& customParams) : model_(std::move(model)) {
    const bool many = customParams.isList();
    for (const Value& entry : many ? customParams.asList() : Value::List{customParams}) {
      const Value& state = entry["state"];
      if (!state.isNull()) states_.push_back({state["time"].toNumber(), state["name"].toText()});
    }
    std::stable_sort(states_.begin(), states_.end(),
                     [](const State& a, const State& b) { return a.time < b.time; });
  }
  bool isLoaded() const override { return model_->isLoaded(); }
  /// The first pose is seen at once; it moves from show() on.
  void prepare() override {
    for (const State& state : states_) {
      if (&state == &states_.front()) {
        model_->changeAnimation(state.name);
      } else {
        model_->appendAnimation(state.name, 0, state.time);
      }
    }
  }
  void show() override { model_->show(); }
  void hide(Later<void()> onGone) override {
    model_->hide();
    onGone();
  }
  void finish(bool cache) override { model_->finish(cache); }

 private:
  struct State {
    double time;
    std::string name;
  };
  const Ptr<SpineModel> model_;
  std::vector<State> states_;
};

bool hasTween(const Value& node, const std::string& name) {
  auto* tweens = VorelGlobal::tweenAnimator();
  return tweens && tweens->hasNamedTween(node["tweenData"], name);
}

}  // namespace

std::unique_ptr<Effect::Actor> Effect::Actor::make(const Ptr<DisplayObject>& child,
                                                   const Value& effectData) {
  if (auto particle = std::dynamic_pointer_cast<Particle>(child))
    return std::make_unique<ParticleActor>(std::move(particle));
  if (auto model = std::dynamic_pointer_cast<SpineModel>(child))
    return std::make_unique<ModelActor>(std::move(model), effectData["customParams"]);
  // A clip is an image too.
  if (auto clip = std::dynamic_pointer_cast<FrameClip>(child))
    return std::make_unique<ClipActor>(std::move(clip));
  if (auto image = std::dynamic_pointer_cast<Image>(child))
    return std::make_unique<ImageActor>(std::move(image));
  return std::make_unique<Actor>();
}

Effect::Effect(Ptr<DisplayObject> child, const Value& node)
    : child_(std::move(child)),
      player_(std::dynamic_pointer_cast<EffectPlayer>(child_)),
      actor_(Actor::make(child_, node["effectData"])),
      appearTime_(node["effectData"]["appearTime"].toNumber(HUGE_VAL)),
      disappearTime_(node["effectData"]["disappearTime"].toNumber()),
      loop_(node["effectData"]["loop"] == Value(true)),
      hasStartTween_(hasTween(node, "start")),
      hasFinishTween_(hasTween(node, "finish")) {}

Effect::~Effect() = default;

void Effect::dispose() {
  life_.end();
  onEnd_ = {};
  actor_->finish(false);
  leaveClock();
}

bool Effect::isLoaded() const {
  return player_ ? player_->isLoaded() : actor_->isLoaded();
}

bool Effect::hasEnded() const {
  return player_ ? player_->hasEnded() : ended_;
}

void Effect::start(Later<void(Effect&)> onEnd) {
  if (player_) return player_->startEffects(onEnd);
  reset();
  ended_ = false;
  onEnd_ = std::move(onEnd);
  actor_->prepare();
  frameClock().add(shared_from_this());
}

void Effect::reset() {
  currentTime_ = 0;
  state_ = State::NONE;
}

void Effect::advanceTime(double seconds) {
  auto* tweens = VorelGlobal::tweenAnimator();
  if (state_ == State::NONE && currentTime_ >= appearTime_) {
    state_ = State::SHOW;
    actor_->show();
    if (hasStartTween_) tweens->startItself(child_, "start");
  }
  if (state_ == State::SHOW && disappearTime_ > 0 && currentTime_ >= disappearTime_) {
    state_ = State::HIDE;
    const auto vanish = guard(this, [this] { hide(); });
    if (!hasFinishTween_ || !tweens->startItself(child_, "finish", false, vanish)) hide();
  }
  currentTime_ += seconds;
}

void Effect::hide() {
  if (loop_) return reset();
  leaveClock();
  actor_->hide(guard(this, [this] { tellEnd(); }));
}

void Effect::finish(bool cache) {
  if (player_) return player_->finishEffects(cache);
  if (std::exchange(ended_, true)) return;
  leaveClock();
  actor_->finish(cache);
  tellEnd();
}

void Effect::leaveClock() {
  frameClock().remove(this);
}

void Effect::tellEnd() {
  const auto onEnd = std::exchange(onEnd_, {});
  onEnd(*this);
}

}  // namespace vorel
