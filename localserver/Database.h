#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/runtime/Value.h"

struct sqlite3;

namespace yolkmote::server {

/// The server itself has failed, as on a full disk: nobody asked for anything wrong.
struct DatabaseError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// The file in which the server keeps everything. Every failure throws DatabaseError.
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
