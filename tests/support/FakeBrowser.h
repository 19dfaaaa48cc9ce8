#pragma once

#include <string>

#include "support/TestFolder.h"

/// Stands in for the system's browser while it lives, and notes what it is asked to open.
class FakeBrowser {
 public:
  FakeBrowser();
  FakeBrowser(const FakeBrowser&) = delete;
  FakeBrowser& operator=(const FakeBrowser&) = delete;
  ~FakeBrowser();

  /// A line for each call, "NUMBER OF ARGUMENTS:FIRST ARGUMENT". Waits for the first.
  std::string calls() const;
  /// That of one call, from 0 on. Waits for it; empty when it doesn't come.
  std::string address(size_t call) const;

 private:
  TestFolder folder_;
  std::string path_;
};
