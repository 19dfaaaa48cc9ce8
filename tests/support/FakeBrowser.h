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

 private:
  TestFolder folder_;
  std::string path_;
};
