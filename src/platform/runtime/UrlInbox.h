#pragma once

#include <string>
#include <vector>

namespace runtime {

/// Where a second start of the program leaves the address it was called with, for the first: a
/// named pipe that only this user can open.
class UrlInbox {
 public:
  /// Hands the address to the program that reads this inbox; false when none does.
  static bool send(const std::string& path, const std::string& url);

  explicit UrlInbox(const std::string& path);  ///< throws std::runtime_error with the reason
  ~UrlInbox();
  UrlInbox(const UrlInbox&) = delete;

  /// What arrived since the last call; empty for a start without an address.
  std::vector<std::string> take();

 private:
  const std::string path_;
  int pipe_;
  std::string unfinished_;
};

}  // namespace runtime
