#pragma once

#include <exception>
#include <functional>
#include <string>
#include <vector>

#include "platform/runtime/Value.h"

namespace yolkmote {

/// One line for each event worth knowing, printed and, from INFO up, posted to the server. No line
/// carries a token, a key, a password or the installation id.
class Logger {
 public:
  enum Level { LEVEL_ERROR = 0, LEVEL_WARN = 1, LEVEL_INFO = 2, LEVEL_DEBUG = 3 };

  /// Fills each "{}" of the format with the next argument; further arguments follow after a blank.
  template <class... Args>
  static void error(const std::string& format, const Args&... args) {
    log(LEVEL_ERROR, format, {text(args)...});
  }
  template <class... Args>
  static void warn(const std::string& format, const Args&... args) {
    log(LEVEL_WARN, format, {text(args)...});
  }
  template <class... Args>
  static void info(const std::string& format, const Args&... args) {
    log(LEVEL_INFO, format, {text(args)...});
  }
  template <class... Args>
  static void debug(const std::string& format, const Args&... args) {
    log(LEVEL_DEBUG, format, {text(args)...});
  }

  /// Where posted lines go, and whose id stands in the head of a line; set by the program.
  static void setPost(std::function<void(const std::string&)> post);
  static void setUid(std::function<int32_t()> uid);

  /// The message as it is logged, without its head.
  static std::string fill(const std::string& format, const std::vector<std::string>& args);

 private:
  static std::string text(const std::exception& error);
  /// The beginning of one that is longer than anybody reads.
  static std::string text(const runtime::Value& value);
  static void log(Level level, const std::string& format, const std::vector<std::string>& args);
};

}  // namespace yolkmote
