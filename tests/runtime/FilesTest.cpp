/*
 * Checks file access that is confined to a folder: which names are accepted, what reading, listing
 * and deleting give, and what a failed write leaves behind. The tests work on real files in a
 * temporary folder, and one of them changes limits of the whole process for a moment. The streams
 * at the end read and write at any position of a file.
 */
#include "platform/runtime/Files.h"

#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>

#include "support/TestFolder.h"

namespace runtime {
namespace {

using testing::ElementsAre;
using namespace std::string_literals;

// A std::string keeps its zero bytes here, which the "..."s literals below rely on.
Bytes bytes(std::string_view text) {
  return {text.begin(), text.end()};
}

TEST(Folder, RefusesNamesThatLeadOutOfIt) {
  const TestFolder outer;
  outer.write("secret", bytes("s"));
  const Folder folder = outer.folder("inside");
  folder.write("a/b..png", bytes("b"));
  // Even "a/.." is refused, although it would end in the folder itself. The name with a zero byte
  // needs the s suffix, or it would end before the zero and be a valid name.
  const std::string refused[] = {
      "../secret", "a/../../secret", "..",           outer.resolve("secret"),
      "/a/b..png", "a\\b..png",      "a/b..png\0x"s, "a/.."};
  for (const std::string& name : refused) {
    EXPECT_EQ(folder.resolve(name), "") << name;
    EXPECT_FALSE(folder.exists(name)) << name;
    EXPECT_FALSE(folder.read(name)) << name;
    EXPECT_THROW(folder.write(name, {}), FileError) << name;
    EXPECT_FALSE(folder.folder(name).exists("secret")) << name;
    // Removing a refused name must do nothing and not throw; that "secret" is still there is
    // checked at the end.
    folder.remove(name);
  }
  // A single dot and a doubled slash are harmless, and so are two dots inside a name.
  EXPECT_EQ(folder.read("./a//b..png"), bytes("b"));
  EXPECT_THROW(folder.remove("."), FileError);
  EXPECT_TRUE(outer.exists("secret"));
}

TEST(Folder, WritesReadsListsAndDeletes) {
  const TestFolder folder;
  folder.write("rsrc/b/1.png", bytes("one"));
  folder.write("rsrc/b/1.png", bytes("three"));
  folder.write("rsrc/a.json", {});
  EXPECT_EQ(folder.read("rsrc/b/1.png"), bytes("three"));
  // An empty file gives empty bytes, whereas a folder, as checked below, gives no value.
  EXPECT_EQ(folder.read("rsrc/a.json"), Bytes());
  EXPECT_EQ(folder.size("rsrc/b/1.png"), 5);
  EXPECT_EQ(folder.size("rsrc/none"), -1);
  EXPECT_FALSE(folder.read("rsrc/b"));
  EXPECT_THAT(folder.list("rsrc"), ElementsAre("a.json", "b"));
  // Unlike list, this goes into subfolders and gives paths from the outer folder, files only.
  EXPECT_THAT(folder.listAll("rsrc"), ElementsAre("rsrc/a.json", "rsrc/b/1.png"));
  EXPECT_THAT(folder.listAll("none"), ElementsAre());
  struct stat status;
  // If stat failed, status would hold no values, so the test has to stop here.
  ASSERT_EQ(stat(folder.resolve("rsrc/a.json").c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0600u);

  const Folder readOnly(folder.place(), Folder::Access::ReadOnly);
  // A subfolder takes over the read-only access of the folder it came from.
  EXPECT_THROW(readOnly.folder("rsrc").write("a.json", bytes("x")), FileError);
  EXPECT_THROW(readOnly.remove("rsrc"), FileError);
  folder.remove("rsrc");
  EXPECT_FALSE(folder.exists("rsrc"));
  EXPECT_THROW(Folder().write("a", {}), FileError);
}

TEST(Folder, AFailedWriteLeavesTheOldContentAndNoRest) {
  const TestFolder folder;
  folder.write("a", bytes("old"));
  // A limit on the size of files stands in for a full disk.
  rlimit before;
  getrlimit(RLIMIT_FSIZE, &before);
  // By default this signal ends the process. Ignored, it lets the write fail with an error that
  // the code can handle.
  const auto handler = std::signal(SIGXFSZ, SIG_IGN);
  // Only the soft limit is lowered, because without special rights a lowered hard limit couldn't
  // be raised again.
  const rlimit full{1000, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  EXPECT_THROW(folder.write("a", Bytes(2000)), FileError);
  // The limit is lifted before the checks, as it holds for every file the process writes,
  // including a test log.
  setrlimit(RLIMIT_FSIZE, &before);
  std::signal(SIGXFSZ, handler);
  EXPECT_EQ(folder.read("a"), bytes("old"));
  // A second entry here would be the rest of the failed write.
  EXPECT_THAT(folder.list(), ElementsAre("a"));
}

// The second part is written first, so the position decides and not the order of the calls.
TEST(FileStream, ReadsAndWritesAnywhere) {
  const TestFolder folder;
  EXPECT_EQ(folder.openToRead("grid/store"), nullptr);
  const auto file = folder.openToWrite("grid/store");
  file->write(4, bytes("tail").data(), 4);
  file->write(0, bytes("head").data(), 4);
  EXPECT_EQ(file->size(), 8);
  Bytes read(6);
  // Six bytes are asked for at position 4 of 8, so four arrive and the last two stay zero.
  EXPECT_EQ(folder.openToRead("grid/store")->read(4, read.data(), 6), 4u);
  EXPECT_EQ(read, bytes("tail\0\0"s));
  // Opening an existing file for writing keeps its content.
  EXPECT_EQ(folder.openToWrite("grid/store")->size(), 8);
}

}  // namespace
}  // namespace runtime
