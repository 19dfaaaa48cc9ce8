#include "platform/runtime/UrlInbox.h"

#include <fcntl.h>
#include <limits.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstring>
#include <stdexcept>

namespace runtime {

namespace {

/// Opens the path only if it is a pipe; -1 otherwise.
int openPipe(const std::string& path, int mode) {
  const int file = open(path.c_str(), mode | O_NONBLOCK | O_CLOEXEC | O_NOFOLLOW);
  struct stat status {};
  if (file >= 0 && (fstat(file, &status) != 0 || !S_ISFIFO(status.st_mode))) {
    close(file);
    errno = EEXIST;
    return -1;
  }
  return file;
}

bool isAt(const std::string& path, int file) {
  struct stat opened, named;
  return fstat(file, &opened) == 0 && lstat(path.c_str(), &named) == 0 &&
         opened.st_ino == named.st_ino && opened.st_dev == named.st_dev;
}

/// Of two programs that start at once, only one gets it; -1 for the other.
int claimPipe(const std::string& path) {
  if (mkfifo(path.c_str(), 0600) != 0 && errno != EEXIST) return -1;
  // Open for writing too, so that the pipe never ends when a sender leaves.
  const int file = openPipe(path, O_RDWR);
  if (file < 0) return -1;
  const bool isFree = flock(file, LOCK_EX | LOCK_NB) == 0;
  if (isFree && isAt(path, file)) return file;
  close(file);
  // Where the name is gone, the program that had the pipe has just ended.
  if (isFree) return claimPipe(path);
  errno = EWOULDBLOCK;
  return -1;
}

}  // namespace

bool UrlInbox::send(const std::string& path, const std::string& url) {
  // Without a reader, a pipe can't be opened for writing only.
  const int file = openPipe(path, O_WRONLY);
  if (file < 0) return false;
  const std::string line = url.substr(0, url.find('\n')) + "\n";
  const bool sent = line.size() <= PIPE_BUF &&
                    write(file, line.data(), line.size()) == static_cast<ssize_t>(line.size());
  close(file);
  return sent;
}

UrlInbox::UrlInbox(const std::string& path) : path_(path), pipe_(claimPipe(path)) {
  if (pipe_ < 0) throw std::runtime_error("can't open the inbox " + path + ": " + strerror(errno));
}

UrlInbox::~UrlInbox() {
  unlink(path_.c_str());
  close(pipe_);
}

std::vector<std::string> UrlInbox::take() {
  char buffer[PIPE_BUF];
  for (ssize_t length; (length = read(pipe_, buffer, sizeof buffer)) > 0;)
    unfinished_.append(buffer, length);
  std::vector<std::string> urls;
  for (size_t end; (end = unfinished_.find('\n')) != std::string::npos;) {
    urls.push_back(unfinished_.substr(0, end));
    unfinished_.erase(0, end + 1);
  }
  return urls;
}

}  // namespace runtime
