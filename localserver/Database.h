#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/runtime/Value.h"

struct sqlite3;

namespace yolkmote::server {

/// The file in which the server keeps everything. Every failure throws.
class Database {
 public:
  /// Makes the folder and the file where they are missing.
  explicit Database(const std::string& folder);

  /// Runs one statement whose "?" stand for the arguments: ints, texts or bytes. Answers the first
  /// column of each row.
  runtime::Value::List run(const char* statement, const runtime::Value::List& arguments = {});
  /// Ends a transaction without its changes, if one is open.
  void rollBack() noexcept;

 private:
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection_;
};

}  // namespace yolkmote::server
