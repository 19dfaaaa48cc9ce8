/*
 * Wraps one SQLite connection. A statement is prepared, gets its arguments, is stepped through to
 * its end and finalized within a single run, so none stays open between calls. Transactions are
 * left to the caller, who begins and commits them through run as well.
 */
#include "localserver/Database.h"

#include <sqlite3.h>

#include <filesystem>

namespace yolkmote::server {

using runtime::Value;

namespace {

constexpr int BUSY_MILLIS = 5000;

// Places count from 1. SQLITE_STATIC makes SQLite read the value's own memory, so the arguments
// must outlive the statement; in run they do.
int bind(sqlite3_stmt* statement, int place, const Value& value) {
  if (value.isInt()) return sqlite3_bind_int(statement, place, value.asInt());
  if (value.isText()) {
    const std::string& text = value.asText();
    return sqlite3_bind_text64(statement, place, text.data(), text.size(), SQLITE_STATIC,
                               SQLITE_UTF8);
  }
  const runtime::Bytes& bytes = value.asBytes();
  return sqlite3_bind_blob64(statement, place, bytes.data(), bytes.size(), SQLITE_STATIC);
}

// Anything but an integer comes back as bytes, texts too; NULL becomes empty bytes.
Value firstColumn(sqlite3_stmt* statement) {
  if (sqlite3_column_type(statement, 0) == SQLITE_INTEGER) return sqlite3_column_int(statement, 0);
  const auto* bytes = static_cast<const uint8_t*>(sqlite3_column_blob(statement, 0));
  return runtime::Bytes(bytes, bytes + sqlite3_column_bytes(statement, 0));
}

}  // namespace

Database::Database(const std::string& folder) : connection_(nullptr, sqlite3_close) {
  std::filesystem::create_directories(folder);
  sqlite3* opened = nullptr;
  const int result = sqlite3_open((folder + "/game.sqlite").c_str(), &opened);
  // Owned before the result is checked, since a failed open can also leave a handle that must be
  // closed.
  connection_.reset(opened);
  if (result != SQLITE_OK) throw DatabaseError(folder + ": " + sqlite3_errstr(result));
  sqlite3_busy_timeout(opened, BUSY_MILLIS);
  // A commit then outlives the program without waiting for the disk.
  run("PRAGMA journal_mode = WAL");
  run("PRAGMA synchronous = NORMAL");
}

Value::List Database::run(const char* text, const Value::List& arguments) {
  const auto check = [&](int result, int expected) {
    if (result != expected) throw DatabaseError(sqlite3_errmsg(connection_.get()));
  };
  sqlite3_stmt* statement = nullptr;
  check(sqlite3_prepare_v2(connection_.get(), text, -1, &statement, nullptr), SQLITE_OK);
  // Finalizes the statement on every way out, also when a check below throws.
  const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> owner(statement, sqlite3_finalize);
  int place = 0;
  for (const Value& argument : arguments) check(bind(statement, ++place, argument), SQLITE_OK);
  Value::List rows;
  int result;
  while ((result = sqlite3_step(statement)) == SQLITE_ROW) rows.push_back(firstColumn(statement));
  check(result, SQLITE_DONE);
  return rows;
}

void Database::rollBack() noexcept {
  // Autocommit is on when no transaction is open, for instance because SQLite has already rolled
  // it back after an error.
  if (sqlite3_get_autocommit(connection_.get())) return;
  sqlite3_exec(connection_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
}

}  // namespace yolkmote::server
