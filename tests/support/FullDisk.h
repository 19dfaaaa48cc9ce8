#pragma once

#include <signal.h>
#include <sys/resource.h>

/// While it lives, no file of this process grows beyond so many bytes: a longer one is cut off in
/// the middle, as on a device without room.
class FullDisk {
 public:
  explicit FullDisk(rlim_t bytes) : onSignal_(signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit now = {bytes, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &now);
  }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before_);
    signal(SIGXFSZ, onSignal_);
  }

 private:
  sighandler_t onSignal_;
  rlimit before_;
};
