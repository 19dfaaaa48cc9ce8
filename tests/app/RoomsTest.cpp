/*
 * Reads the files below four rooms of src as text and fails on a quoted include of a folder barred
 * to that room; the paths are relative to the source root.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

TEST(Rooms, IncludeNothingOfWhatStandsAboveThem) {
  const std::pair<const char*, std::vector<std::string>> barred[] = {
      {"util", {"app", "common", "data", "engine", "extensions", "net", "scene", "ui"}},
      {"net", {"app", "scene", "ui"}},
      {"data", {"app", "scene", "ui"}},
      {"engine", {"app", "scene"}}};
  for (const auto& [room, others] : barred) {
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(std::string("src/") + room)) {
      std::ifstream source(file.path());
      for (std::string line; std::getline(source, line);) {
        // The slash keeps "app" from barring a folder whose name merely begins that way.
        for (const std::string& other : others)
          EXPECT_FALSE(line.starts_with("#include \"" + other + "/")) << file << ": " << line;
      }
    }
  }
}

}  // namespace
