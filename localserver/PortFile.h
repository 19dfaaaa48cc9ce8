#pragma once

#include <cstdint>
#include <string>

namespace yolkmote::server {

/// Where the server of a data folder tells its port. It is locked for as long as that server lives,
/// and keeps the port for the next one.
class PortFile {
 public:
  explicit PortFile(const std::string& folder);
  PortFile(const PortFile&) = delete;
  ~PortFile();

  /// Whether another server plays on this folder.
  bool isTaken() const { return isTaken_; }
  /// 0 when there was none yet.
  int32_t port() const;
  void write(int32_t port);

 private:
  int file_;
  bool isTaken_;
};

}  // namespace yolkmote::server
