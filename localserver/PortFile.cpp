/*
 * Keeps one descriptor on a folder's port file: the constructor opens and tries to lock it, and
 * reads and writes of the port go through it.
 */
#include "localserver/PortFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <stdexcept>

#include "platform/runtime/Text.h"

namespace yolkmote::server {

PortFile::PortFile(const std::string& folder)
    : file_(open((folder + "/port").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600)) {
  if (file_ < 0) throw std::runtime_error("can't open " + folder + "/port");
  // LOCK_NB makes a held lock fail at once instead of waiting.
  isTaken_ = flock(file_, LOCK_EX | LOCK_NB) != 0;
}

PortFile::~PortFile() {
  // Closing the descriptor also gives up the lock.
  close(file_);
}

int32_t PortFile::port() const {
  char text[16] = {};
  return pread(file_, text, sizeof text - 1, 0) > 0 ? runtime::toInt(text) : 0;
}

void PortFile::write(int32_t port) {
  const std::string text = runtime::toText(port) + "\n";
  const auto length = static_cast<ssize_t>(text.size());
  if (ftruncate(file_, 0) != 0 || pwrite(file_, text.data(), text.size(), 0) != length)
    throw std::runtime_error("can't write the port down");
}

}  // namespace yolkmote::server
