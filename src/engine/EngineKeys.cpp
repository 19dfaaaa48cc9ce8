// The back key, and the debug keys.
#include "engine/EngineState.h"
#include "engine/YolkmoteTouchProcessor.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Window.h"
#include "platform/tolvane/controls/TextEditor.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "ui/guide/GuideTalkPanel.h"
#include "util/Logger.h"
#include "util/StringUtil.h"
#include "vorel/util/QuorralUtil.h"

namespace yolkmote {

using quorral::Display;
using tolvane::PopUpManager;

namespace {

/// The lines that only one of two lists has: "-" before those that went, "+" before those that
/// came.
std::string difference(const std::string& before, const std::string& now) {
  auto old = StringUtil::split(before, '\n'), present = StringUtil::split(now, '\n');
  std::ranges::sort(old);
  std::ranges::sort(present);
  std::string lines;
  const auto addOnly = [&](const char* sign, const auto& in, const auto& notIn) {
    std::vector<std::string> only;
    std::ranges::set_difference(in, notIn, std::back_inserter(only));
    for (const std::string& line : only) lines += sign + line + "\n";
  };
  addOnly("- ", old, present);
  addOnly("+ ", present, old);
  return lines;
}

}  // namespace

void Engine::setHardwareBackKeyFunction(Later<void()> callback) {
  if (singleton()) state().hardwareBackKeyFunction = std::move(callback);
}

Later<void()> Engine::getHardwareBackKeyFunction() {
  return backActionOver(state().hardwareBackKeyFunction);
}

Later<void()> Engine::backActionOver(Later<void()> sceneAction) {
  if (PopUpManager::awaitsAnswer()) return PopUpManager::backAction();
  const auto front = frontScene();
  return (front && front->isBusy()) || GuideTalkPanel::isTalking() ? Later<void()>() : sceneAction;
}

void Engine::onKeyDown(Event& event) {
  if (static_cast<quorral::WindowEvent&>(event).input.key != runtime::keys::BACK) return;
  event.preventDefault();
  // It closes the keyboard first.
  if (tolvane::TextEditor::focused()) return;
  if (hasLocks() && !PopUpManager::awaitsAnswer()) return;
  attempt(getHardwareBackKeyFunction());
}

void Engine::onKeyUp(Event& event) {
  const runtime::InputEvent& input = static_cast<quorral::WindowEvent&>(event).input;
  if (!input.ctrl || tolvane::TextEditor::focused()) return;
  static std::string captured;
  switch (input.key) {
    case 'T':
      Logger::debug("textures:\n{}", input.shift
                                         ? difference(captured, quorral::Texture::liveList())
                                         : quorral::Texture::liveList());
      break;
    case 'R':
      captured = quorral::Texture::liveList();
      break;
    case 'N':
      Logger::debug("numChildren: {}", vorel::QuorralUtil::countChildren(*singleton()));
      break;
    case 'J':
      Logger::debug("{}", static_cast<int32_t>(Display::current().juggler().objects().size()));
      break;
    case 'P': {
      auto& touches = static_cast<YolkmoteTouchProcessor&>(Display::current().touchProcessor());
      Logger::debug(touches.toggleShowTouchTarget() ? "<<< Tracing Touch started >>>"
                                                    : ">>> Tracing Touch stopped <<<");
      break;
    }
  }
}

}  // namespace yolkmote
