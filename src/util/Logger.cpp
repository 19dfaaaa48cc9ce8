#include "util/Logger.h"

#include "data/TimeZoneUtil.h"
#include "engine/Engine.h"
#include "platform/runtime/Window.h"

namespace yolkmote {

namespace {
constexpr const char* TAG_NAME[] = {"ERROR", "WARN", "INFO", "DEBUG"};

std::function<void(const std::string&)>& post() {
  static std::function<void(const std::string&)> callback;
  return callback;
}
std::function<int32_t()>& uid() {
  static std::function<int32_t()> callback;
  return callback;
}
}  // namespace

void Logger::setPost(std::function<void(const std::string&)> callback) {
  post() = std::move(callback);
}
void Logger::setUid(std::function<int32_t()> callback) {
  uid() = std::move(callback);
}

std::string Logger::fill(const std::string& format, const std::vector<std::string>& args) {
  std::string message = format;
  for (const std::string& arg : args) {
    const size_t place = message.find("{}");
    if (place == std::string::npos) {
      message += " " + arg;
    } else {
      message.replace(place, 2, arg);
    }
  }
  return message;
}

void Logger::log(Level level, const std::string& format, const std::vector<std::string>& args) {
  using runtime::toText;
  const std::string line = "[" + TimeZoneUtil::getCurrentDateTime() + "] [" + TAG_NAME[level] +
                           "] [u:" + toText(uid() ? uid()() : -1) +
                           "] [v:" + Engine::applicationVersion() +
                           "] [p:" + toText(Engine::platform()) + "]\t" + fill(format, args);
  runtime::device::debugPrint(line);
  if (level <= LEVEL_INFO && post()) post()(line);
}

}  // namespace yolkmote
