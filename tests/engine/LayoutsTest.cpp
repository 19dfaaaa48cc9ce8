/*
 * Builds each layout of the package through a task queue, one after another, and disposes of it
 * before the next.
 */
#include <filesystem>

#include "support/EngineTest.h"

namespace yolkmote {
namespace {

using LayoutsTest = EngineTest;

/// The names of the layouts in a folder of the package.
std::vector<std::string> layoutsIn(const std::string& folder) {
  std::vector<std::string> names;
  // The path is relative, so the test must run from the folder that holds build; a missing folder
  // throws.
  for (const auto& file : std::filesystem::directory_iterator("build/package/" + folder)) {
    if (file.path().extension() == ".json") names.push_back(file.path().stem());
  }
  return names;
}

TEST_F(LayoutsTest, AllOfThePackageCanBeBuilt) {
  for (const std::string& name : layoutsIn("rsrc/json")) {
    SCOPED_TRACE(name);
    const auto queue = std::make_shared<TaskQueue>();
    Ptr<quorral::Sprite> built;
    bool finished = false;
    Engine::setupLayoutForTask(
        queue, name, always([&](const Engine::BuildResult& result) { built = result.sprite(); }));
    queue->startTask(always([&](double progress) { finished = progress >= 1; }));
    // A layout that doesn't finish in 500 frames ends the whole test here, with its name in the
    // trace.
    for (int32_t i = 0; i < 500 && !finished; ++i) frame();
    ASSERT_TRUE(finished);
    ASSERT_NE(built, nullptr);
    built->dispose();
  }
}

}  // namespace
}  // namespace yolkmote
