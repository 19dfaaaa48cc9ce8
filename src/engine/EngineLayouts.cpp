// From a layout's name to its display tree; popups; memory caches; the guide talk on the stack.
#include "engine/EngineState.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "platform/runtime/Json.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/guide/GuideTalkPanel.h"
#include "util/Logger.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/SpineUtil.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote {

using tolvane::PopUpManager;

void Engine::setupLayout(const Value& layout, Later<void(const BuildResult&)> callback,
                         int32_t cacheMode) {
  buildLayout(nullptr, layout, std::move(callback), cacheMode);
}

void Engine::buildLayout(const Ptr<TaskQueue>& queue, const Value& layout,
                         Later<void(const BuildResult&)> callback, int32_t cacheMode) {
  if (layout.isText() && layout.asText().find('{') == std::string::npos) {
    const std::string name = layout.asText();
    assetMediator().getLayoutData(name, always([=](const Value& document) {
                                    if (document.isNull())
                                      return Logger::error("no layout {}", name);
                                    buildLayout(queue, document, callback, cacheMode);
                                  }));
    return;
  }
  const Value document = layout.isText() ? runtime::parseJson(layout.asText()) : layout;
  TextureCollector::preloadTextures(
      document, assetMediator(),
      always([=](const Ptr<const quorralbuilder::ResourceTable>& resources) {
        BuildResult result;
        {
          const AssetMediator::Overlay overlay(assetMediator(), resources);
          // Another set-up may have come between.
          if (queue) vorel::VorelGlobal::setCurrentQueue(queue);
          result = uiBuilder().load(document, false);
        }
        result.textureCache = resources;
        callback(result);
      }),
      cacheMode);
}

void Engine::setupLayoutForTask(const Ptr<TaskQueue>& queue, const Value& layout,
                                Later<void(const BuildResult&)> callback, int32_t cacheMode) {
  vorel::VorelGlobal::setCurrentQueue(queue);
  queue->addTask(always([=] {
    buildLayout(queue, layout, always([=](const BuildResult& result) {
                  // What the callback adds counts before this task is done.
                  callback(result);
                  queue->taskDone();
                }),
                cacheMode);
  }));
}

void Engine::addPopUp(const Ptr<quorral::DisplayObject>& popup, bool isModal,
                      Later<void()> backAction) {
  PopUpManager::addPopUp(popup, {.isModal = isModal, .onBack = std::move(backAction)});
}

void Engine::removePopUp(const Ptr<quorral::DisplayObject>& popup, bool dispose, bool all) {
  if (all) {
    for (const auto& object : PopUpManager::popUps()) {
      if (!std::dynamic_pointer_cast<BaseScene>(object)) continue;
      // The message dialog is used again.
      const bool isMessage = std::dynamic_pointer_cast<MessageDialog>(object) != nullptr;
      PopUpManager::removePopUp(object, dispose && !isMessage);
    }
    return;
  }
  const auto& children = quorral::Display::current().stage().children();
  PopUpManager::removePopUp(popup ? popup : children.back(), dispose);
}

void Engine::clearCache() {
  vorel::PartialBitmapFont::disposeKeepBitmapData();
  TextureCollector::clearAll(TextureCollector::CACHEMODE_SCENE);
  RsrcManager::clearCache();
  vorel::SpineUtil::clearCache();
}

void Engine::removeSpineCache(const std::string& name, int32_t cacheMode) {
  for (const std::string& page : vorel::SpineUtil::removeCache(name)) {
    TextureCollector::clearAtName(page.substr(0, page.find(".png")), cacheMode);
  }
}

Ptr<GuideTalkPanel> Engine::getGuideTalkPanel() {
  return getSceneFromStack<GuideTalkPanel>();
}

bool Engine::resumeGuideTalk(GuideAction callback, GuideArrow guideCallback) {
  const auto panel = getGuideTalkPanel();
  if (!panel) return false;
  sceneMoveToMostFront(panel);
  refreshSceneContainer(panel);
  panel->resumeGuideTalk(std::move(callback), std::move(guideCallback));
  return true;
}

}  // namespace yolkmote
