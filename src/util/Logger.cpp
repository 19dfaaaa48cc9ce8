/*
 * Builds a line from a head and a filled format, prints it, and hands it to the posting callback
 * if the level allows. The templates in the header turn the arguments into text first, so log()
 * and fill() deal with strings alone. Until the callbacks are set, nothing is posted and the user
 * id reads -1.
 */
#include "util/Logger.h"

#include "platform/runtime/Clock.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Text.h"
#include "util/Program.h"
#include "util/TypeName.h"

namespace yolkmote {

namespace {
// Indexed by Level, so the order must follow that enum.
constexpr const char* TAG_NAME[] = {"ERROR", "WARN", "INFO", "DEBUG"};

// Inside a function it is built on first use, and so is ready even for code that runs before
// main().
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

std::string Logger::text(const std::exception& error) {
  return typeName(error) + ": " + error.what();
}
std::string Logger::text(const runtime::Value& value) {
  constexpr size_t LONGEST = 4000;
  const std::string text = value.print();
  if (text.size() <= LONGEST) return text;
  // If a three-byte letter starts at 3999, byte 4000 is its second, and the cut moves back to
  // 3999.
  size_t end = LONGEST;
  while ((text[end] & 0xC0) == 0x80) --end;  // no half letters
  return text.substr(0, end) + "… (" + std::to_string(text.size()) + " bytes)";
}

void Logger::log(Level level, const std::string& format, const std::vector<std::string>& args) {
  using runtime::toText;
  const std::string line = "[" + runtime::stampText(runtime::localTime(runtime::unixMillis())) +
                           "] [" + TAG_NAME[level] + "] [u:" + toText(uid() ? uid()() : -1) +
                           "] [v:" + Program::version() + "] [p:" + toText(Program::platform()) +
                           "]\t" + fill(format, args);
  runtime::device::debugPrint(line);
  if (level <= LEVEL_INFO && post()) post()(line);
}

}  // namespace yolkmote
