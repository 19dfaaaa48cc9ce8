#include "util/Logger.h"

#include <cstdio>

#include "platform/runtime/Clock.h"
#include "platform/runtime/Text.h"
#include "platform/runtime/Window.h"
#include "util/Program.h"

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

std::string timeText() {
  const runtime::CalendarTime t = runtime::localTime(runtime::unixMillis());
  char text[96];
  std::snprintf(text, sizeof text, "%d-%02d-%02d %02d:%02d:%02d,%03d", t.year, t.month, t.day,
                t.hours, t.minutes, t.seconds, t.millis);
  return text;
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
  const std::string line = "[" + timeText() + "] [" + TAG_NAME[level] +
                           "] [u:" + toText(uid() ? uid()() : -1) + "] [v:" + Program::version() +
                           "] [p:" + toText(Program::platform()) + "]\t" + fill(format, args);
  runtime::device::debugPrint(line);
  if (level <= LEVEL_INFO && post()) post()(line);
}

}  // namespace yolkmote
