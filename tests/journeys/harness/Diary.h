#pragma once

#include <fstream>
#include <string>
#include <vector>

/// While it lives, all that the program prints goes here and into a file, among the player's steps.
class Diary {
 public:
  explicit Diary(const std::string& file);
  Diary(const Diary&) = delete;
  ~Diary();

  void write(const std::string& line);
  /// Warnings, errors and traces with these words are no surprise from now on.
  void announce(const std::string& words) { announced_.push_back(words); }
  /// The first surprise since the last call; empty for none.
  std::string takeSurprise();

  int32_t count(const std::string& words) const;
  /// The last lines, and where to read on.
  std::string tail() const;

 private:
  const std::string path_;
  std::ofstream file_;
  std::vector<std::string> lines_, announced_;
  std::string surprise_;
};
