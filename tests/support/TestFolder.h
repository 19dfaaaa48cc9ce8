#pragma once

#include <filesystem>
#include <string>

#include "platform/runtime/Files.h"

/// An empty folder of its own for one test, deleted at its end.
class TestFolder : public runtime::Folder {
 public:
  TestFolder() : TestFolder(makePlace()) {}
  TestFolder(const TestFolder&) = delete;
  TestFolder& operator=(const TestFolder&) = delete;
  ~TestFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(place_, ignored);
  }

  const std::string& place() const { return place_; }

 private:
  explicit TestFolder(const std::string& place) : Folder(place), place_(place) {}

  static std::string makePlace();

  std::string place_;
};
