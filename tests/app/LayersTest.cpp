/*
 * Reads the sources as text and fails on a quoted include that reaches outside the folders its own
 * layer may use. A table pairs a folder with a regex for the allowed include paths; the test
 * builds one pattern per row and holds the folder's files against it, line by line. The folders
 * are relative paths, so the test has to run from the root of the source tree.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace {

/// Folders, the lowest first, and what their files include.
const std::pair<const char*, const char*> LAYERS[] = {
    {"src/platform/runtime", "platform/runtime"},
    {"src/platform/quorral", "platform/(runtime|quorral)"},
    {"src/platform/tolvane", "platform/(runtime|quorral|tolvane)"},
    {"src/platform/skeleton", "platform/(runtime|quorral|skeleton)"},
    {"src/platform/phone", "platform/(runtime|quorral|phone)"},

    {"src/quorralbuilder", "platform|quorralbuilder|vorel"},
    {"src/vorel", "platform|quorralbuilder|vorel"},

    {"src/util", "platform|util"},
    {"src/data", "platform|util|data"},
    {"src/net", "platform|util|data|net"},

    {"localserver", "platform|util|data|net|localserver"},
    {"tools/packer", "platform|quorralbuilder|vorel|util|data|packer"},

    // The engine knows the menu, the guide and the messages that belong to every screen.
    {"src/engine", "(?!scene|app).*"},
    {"src/extensions", "(?!scene|app).*"},
    {"src/common", "(?!app).*"},
    {"src/ui", "(?!app).*"},
    {"src/scene", "(?!app).*"},
};

TEST(Layers, IncludeNothingOfWhatStandsAboveThem) {
  for (const auto& [folder, allowed] : LAYERS) {
    // The slash after the group ends the folder's name: with "platform|util", "util/A.h" matches
    // but "utility/A.h" doesn't. The lookahead rows bar by beginnings instead.
    const std::regex include("#include [\"<](" + std::string(allowed) + ")/.*");
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      std::ifstream source(file.path());
      for (std::string line; std::getline(source, line);) {
        if (!line.starts_with("#include \"") || line.find('/') == std::string::npos) continue;
        EXPECT_TRUE(std::regex_match(line, include)) << file.path() << ": " << line;
      }
    }
  }
}

}  // namespace
