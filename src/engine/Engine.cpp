#include "engine/Engine.h"

#include "common/NativeExtensions.h"
#include "common/YolkmoteTextProcessor.h"
#include "data/DataHooks.h"
#include "engine/ControlStyles.h"
#include "engine/EngineServices.h"
#include "engine/EngineState.h"
#include "engine/LoadingDialog.h"
#include "engine/LocalizationHandler.h"
#include "engine/YolkmoteTouchProcessor.h"
#include "engine/sound/SoundManager.h"
#include "platform/quorral/core/Classes.h"
#include "platform/quorral/display/Quad.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Shutdown.h"
#include "platform/runtime/Window.h"
#include "platform/tolvane/controls/Callout.h"
#include "platform/tolvane/core/Classes.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "quorralbuilder/engine/localization/DefaultLocalization.h"
#include "quorralbuilder/engine/tween/TemplateTweenBuilder.h"
#include "quorralbuilder/engine/util/StageUtil.h"
#include "util/Logger.h"
#include "util/Program.h"
#include "vorel/core/VorelClasses.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/text/ApplicationContext.h"

namespace yolkmote {

using quorral::Display;
using quorral::WindowEvent;

namespace {
/// Shows before the first screen, and around what leaves room.
constexpr uint32_t PAPER = 0xFFF6E3;

std::unique_ptr<Display> display;
Ptr<Engine> engine;
}  // namespace

const Ptr<Engine>& Engine::singleton() {
  return engine;
}
Engine* Engine::ifRunning() {
  return engine.get();
}

Engine::Impl& Engine::state() {
  if (!engine) throw std::logic_error("there is no engine");
  return *engine->impl_;
}

// ---- start ---------------------------------------------------------------------------------

void Engine::init(runtime::Window& window, const Settings& settings) {
  if (engine) throw std::logic_error("the engine runs already");
  window.setFrameRate(60);
  display = std::make_unique<Display>(window, settings.width, settings.height);
  display->onError = [](const std::exception& error) { traceLog(error); };
  display->stage().setColor(PAPER);
  quorral::Texture::onError = [](const std::string& error) {
    Logger::error("error : {}, \nDumpRegister:\n{}", error, quorral::Texture::liveList());
  };
  Program::start(settings.applicationVersion, settings.platform);
  runtime::atShutdown([] { quorral::Texture::onError = nullptr; });
  engine = std::make_shared<Engine>(settings);
  display->setTouchProcessor(std::make_unique<YolkmoteTouchProcessor>(display->stage()));
  display->setRoot(engine);
  display->setSkipUnchangedFrames(true);
  engine->bindServices();
  LoadingDialog::create();
  engine->fit();
  engine->listen();
  engine->loadAssets();
  NativeExtensions::setup();
}

Engine::Engine(const Settings& settings) : impl_(std::make_unique<Impl>(settings)) {}
Engine::~Engine() = default;

void Engine::shutdown() {
  if (!engine) return;
  for (auto* scenes : {&state().leaving, &state().sceneStack}) {
    for (const auto& scene : std::exchange(*scenes, {})) scene->dispose();
  }
  runtime::shutDown();
  engine->dispose();
  engine = nullptr;
  display = nullptr;
  runtime::releaseKept();
}

void Engine::bindServices() {
  quorral::registerClasses();
  tolvane::registerClasses();
  vorel::registerClasses();
  controlStyles::install();
  static EngineServices services;
  vorel::VorelGlobal::bind(services.all(impl_->assetManager, impl_->assetMediator));
  dataHooks().masterDataInstalled = EngineServices::useMasterData;
  static YolkmoteTextProcessor texts;
  vorel::ApplicationContext::setApplicationTextControl(&texts);
  runtime::atShutdown([] {
    vorel::VorelGlobal::bind({});
    vorel::VorelGlobal::setCurrentQueue(nullptr);
    vorel::ApplicationContext::setApplicationTextControl(nullptr);
  });
  impl_->uiBuilder.setLocalizationHandler(std::make_shared<LocalizationHandler>());
  impl_->uiBuilder.setTweenBuilder(std::make_shared<quorralbuilder::TemplateTweenBuilder>());
  // The tweens of a layout node travel with its object.
  impl_->uiBuilder.setDisplayObjectHandler([](quorral::DisplayObject& object, const Value& node) {
    for (const char* key : {"tweenData", "effectData"}) {
      if (node.has(key)) object.userObject()[key] = node[key];
    }
  });
}

void Engine::listen() {
  auto& window = display->windowEvents();
  window.addEventListener(WindowEvent::KEY_DOWN, [](Event& event) { onKeyDown(event); });
  window.addEventListener(WindowEvent::KEY_UP, [](Event& event) { onKeyUp(event); });
  window.addEventListener(WindowEvent::DEACTIVATED, [] { onFocusLost(); });
  window.addEventListener(WindowEvent::ACTIVATED, [] { onFocusGained(); });
  window.addEventListener(WindowEvent::RESIZED, [this] { fit(); });
  window.addEventListener(WindowEvent::CONTEXT_RENEWED,
                          [] { Logger::info("DEVICE CONTEXT LOST", Engine::platform()); });
  display->stage().addEventListener(quorral::TouchEvent::TOUCH,
                                    [](Event& event) { onStageTouch(event); });
  addEventListener(Event::ENTER_FRAME, [] { update(); });
}

void Engine::loadAssets() {
  addChildAt(impl_->sceneContainer, 0);
  addChild(impl_->popupContainer);
  auto& assets = impl_->assetManager;
  assets.enqueue("embedded");
  const std::string& folder = impl_->settings.assetsDir;
  assets.enqueue(folder.empty() ? Settings().assetsDir : folder);
  assets.loadQueue(guard(this, [this](double progress) {
    if (progress < 1) return;
    impl_->uiBuilder.setLocalization(std::make_shared<quorralbuilder::DefaultLocalization>(
        impl_->assetManager.getObject("strings"), "en_US"));
    SoundManager::init(impl_->assetManager);
    fit();  // The pattern of the letterbox bars is there now.
    for (int32_t type = 0; type < TransitionEffect::MAX; ++type) {
      impl_->transitionEffects.push_back(TransitionEffect::factory(type));
      impl_->transitionEffects.back()->setup();
    }
    startInitialScene();
  }));
}

void Engine::startInitialScene() {
  const Ptr<BaseScene> scene = impl_->settings.initialScene();
  // It is on no stack, and the program may end while it loads.
  runtime::atShutdown([weak = std::weak_ptr(scene)] {
    if (const auto loading = weak.lock()) loading->dispose();
  });
  scene->processSetupProgress(guard(this, [scene](double progress) {
    if (progress < 1 || containsScene(scene)) return;
    state().sceneStack.push_back(scene);
    refreshSceneContainer(scene);
    hideLoading();
  }));
}

// ---- geometry ------------------------------------------------------------------------------

namespace {

void addBar(const Ptr<quorral::Sprite>& bars, const Ptr<quorral::Texture>& pattern,
            const quorral::Rectangle& area) {
  const auto bar = std::make_shared<quorral::Image>(pattern);
  bar->setTileGrid(quorral::Rectangle{0, 0, 128, 96});
  bar->setX(area.x);
  bar->setY(area.y);
  bar->setWidth(area.width);
  bar->setHeight(area.height);
  bars->addChild(bar);
}

}  // namespace

void Engine::fit() {
  Impl& s = *impl_;
  const auto& window = display->window();
  const double width = s.settings.width, height = s.settings.height, margin = s.settings.margin;
  const quorral::Point size =
      quorralbuilder::StageUtil::getScaledStageSize(window.width(), window.height(), width, height);
  display->setViewPort(
      {0, 0, static_cast<double>(window.width()), static_cast<double>(window.height())});
  display->stage().setStageSize(size.x, size.y);

  const bool taller = size.x / width < size.y / height;
  s.sceneX = taller ? 0 : static_cast<int32_t>((size.x - width) / 2);
  s.sceneY = taller ? static_cast<int32_t>((size.y - height) / 2) : 0;
  s.sceneContainer->setX(s.sceneX);
  s.sceneContainer->setY(s.sceneY);
  s.sceneBounds = {static_cast<double>(s.sceneX), static_cast<double>(s.sceneY),
                   width + 2 * std::min<double>(s.sceneX, margin), height};

  if (bars_) bars_->dispose();
  bars_ = std::make_shared<quorral::Sprite>();
  bars_->setTouchable(false);
  display->stage().addChildAt(bars_, display->stage().getChildIndex(this) + 1);
  s.maskObject = nullptr;
  const auto pattern = s.assetManager.getTexture("pat");
  // The offset was cut to a whole number: the rest is below.
  const double canvasEnd = s.sceneY + height;
  if (pattern && size.y > canvasEnd)
    addBar(bars_, pattern, {0, canvasEnd, width + 2 * margin, size.y - canvasEnd});
  if (s.sceneY > 0) {
    s.maskObject = std::make_shared<quorral::Quad>(width, height);
    if (pattern) addBar(bars_, pattern, {0, 0, width + 2 * margin, static_cast<double>(s.sceneY)});
  } else if (s.sceneX > margin) {
    s.maskObject = std::make_shared<quorral::Quad>(width + 2 * margin, height);
    if (pattern) {
      const double side = s.sceneX - margin;
      addBar(bars_, pattern, {0, 0, side, size.y});
      // One point wider: the offset was cut to a whole number.
      addBar(bars_, pattern, {s.sceneX + width + margin, 0, side + 1, size.y});
    }
  }
  // Callouts stay off the bars.
  tolvane::Callout::stagePaddingLeft = tolvane::Callout::stagePaddingRight =
      std::max(s.sceneX - margin, 0.0);
  if (s.maskObject) {
    s.maskObject->setX(s.sceneX > margin ? s.sceneX - margin : s.sceneX);
    s.maskObject->setY(s.sceneY);
  }
  for (const auto& effect : s.transitionEffects) effect->fit();
  resetMask();
  tolvane::PopUpManager::fitStage();
}

void Engine::resetMask() {
  const TransitionEffect* covering = state().lastTransitionEffect;
  const Ptr<quorral::DisplayObject> curtain = covering ? covering->mask() : nullptr;
  engine->setMask(curtain ? curtain : state().maskObject);
}

int32_t Engine::sceneX() {
  return state().sceneX;
}
int32_t Engine::sceneY() {
  return state().sceneY;
}
int32_t Engine::sceneWidth() {
  return state().settings.width;
}
int32_t Engine::sceneHeight() {
  return state().settings.height;
}
int32_t Engine::sceneWidthMargin() {
  return state().settings.margin;
}
int32_t Engine::sceneHeightMargin() {
  return 0;
}
int32_t Engine::sceneWidthAndMargin() {
  return sceneWidth() + 2 * sceneWidthMargin();
}
const quorral::Rectangle& Engine::getSceneBounds() {
  return state().sceneBounds;
}

quorral::Point Engine::getCoordGlobal(const quorral::DisplayObject& object, double x, double y) {
  const quorral::Point point = object.localToGlobal({x, y});
  return {point.x - sceneX(), point.y - sceneY()};
}

// ---- platform and services -----------------------------------------------------------------

int32_t Engine::platform() {
  return Program::platform();
}

const std::string& Engine::applicationVersion() {
  return Program::version();
}

const std::string& Engine::getLocale() {
  return Program::locale();
}
void Engine::setLocale(const std::string& code) {
  Program::setLocale(code);
}

quorral::AssetManager& Engine::assetManager() {
  return state().assetManager;
}
AssetMediator& Engine::assetMediator() {
  return state().assetMediator;
}
quorralbuilder::UIBuilder& Engine::uiBuilder() {
  return state().uiBuilder;
}
int32_t Engine::getCountryCode() {
  return Program::countryCode();
}
void Engine::setCountryCode(int32_t code) {
  Program::setCountryCode(code);
}

}  // namespace yolkmote
