/*
 * Checks Arfs, an archive that keeps many files in one, down to the bytes on disk. Block 0 holds
 * the header, block 1 the first part of the block table and block 2 the beginning of the
 * directory; files follow, each a chain of blocks linked through the table. The tests write
 * through Arfs, read the raw file with file() and number(), or put() a damaged copy back and open
 * it again. The last test kills a writing process to see that every file survives whole.
 */
#include "engine/resources/archive/Arfs.h"

#include <gmock/gmock.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>

#include "platform/runtime/Clock.h"
#include "platform/runtime/Deferred.h"
#include "support/TestFolder.h"

namespace yolkmote {
namespace {

using arfs::ArfsTable;
using arfs::BLKSIZE;
using runtime::always;
using runtime::DataError;
using runtime::FileError;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

/// Contents that can be told from all others, as well as from a part of themselves.
Ptr<const Bytes> content(uint32_t seed, size_t size) {
  auto bytes = std::make_shared<Bytes>(size);
  // The extra step after every 251 bytes keeps blocks from looking alike: with seed 1, byte 0 is
  // 31, byte 1 is 32, and byte 251 is (2 * 31 + 251) % 256 = 57.
  for (size_t i = 0; i < size; ++i) bytes->at(i) = static_cast<uint8_t>((seed + i / 251) * 31 + i);
  return bytes;
}

class ArfsTest : public testing::Test {
 protected:
  ArfsTest() { runtime::folders().cache = folder; }

  Bytes file() const { return *folder.read("a.arfs"); }
  /// What lies where, as an ArfsTable part tells.
  static int32_t number(const Bytes& bytes, size_t at, size_t width) {
    // Numbers are big-endian and signed, so the first byte carries the sign: ff ff ff gives -1,
    // then -1 * 256 + 255 = -1 again, which marks the end of a chain.
    int32_t value = static_cast<int8_t>(bytes.at(at));
    for (size_t i = 1; i < width; ++i) value = value * 256 + bytes.at(at + i);
    return value;
  }
  int32_t fatEntry(int32_t block) const {
    // A table part has 12 bytes of block header and then three bytes for each entry. With 678
    // entries a part, block 700 is entry 22 of the second part.
    const int32_t part = ArfsTable::placeOf(block / ArfsTable::FATSIZE);
    return number(file(), static_cast<size_t>(part * BLKSIZE + 12 + block % ArfsTable::FATSIZE * 3),
                  3);
  }

  /// Writes a damaged archive, or one from elsewhere.
  void put(Bytes bytes) const { folder.write("a.arfs", bytes); }

  // The result is read as soon as create returns, and the callback refers to a local. These
  // helpers therefore need an archive opened with open(), which answers within the call, not one
  // opened with openAsync().
  static bool create(Arfs& arfs, const std::string& path, Ptr<const Bytes> bytes) {
    bool stored = false;
    arfs.create(path, std::move(bytes), always([&](bool result) { stored = result; }));
    return stored;
  }
  static Ptr<const Bytes> load(Arfs& arfs, const std::string& path) {
    Ptr<const Bytes> loaded;
    arfs.load(path, always([&](const Ptr<const Bytes>& bytes) { loaded = bytes; }));
    return loaded;
  }
  static bool unlink(Arfs& arfs, const std::string& path) {
    bool gone = false;
    arfs.unlink(path, always([&](bool result) { gone = result; }));
    return gone;
  }

  TestFolder folder;
};

TEST_F(ArfsTest, aNewArchiveLiesByteByByteAsItShould) {
  Arfs arfs("a.arfs", "others");
  arfs.open();
  Bytes expected(3 * BLKSIZE);
  const auto at = [&](size_t place, std::initializer_list<uint8_t> bytes) {
    std::ranges::copy(bytes, expected.begin() + static_cast<ptrdiff_t>(place));
  };
  // The length 31 counts the bytes from 12 on: 21 of fixed fields, 2 + 6 for the comment "others"
  // and 2 for the empty list of free blocks. Byte 17 is the version, and bytes 21 to 23 name the
  // directory's first block.
  at(8, {0, 0, 0, 31, 0x7c, 0x62, 0xea, 0xb3, 0, 21, 0, 0, 2, 0, 0, 2, 0, 0, 2, 0, 0, 1, 0, 0, 0});
  at(33, {0, 6, 'o', 't', 'h', 'e', 'r', 's'});
  // A block begins with its own number, the next block of its kind (0 for none) and the length of
  // its contents: 0x7f2 = 2034 = 678 * 3 for the table.
  at(2048, {0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 7, 0xf2});
  // Three entries of -1: the header, the table and the directory each take a single block that
  // leads nowhere.
  at(2060, {0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff});
  at(4096, {0, 0, 0, 2, 0, 0, 0, 0, 0, 0, 7, 0xf4});
  EXPECT_EQ(file(), expected);

  // One byte more than a block holds, so the file takes blocks 3 and 4, and the remaining 2047
  // bytes of block 4 must be zero.
  create(arfs, "dir/a.png", content(1, 2049));
  const Bytes bytes = file();
  ASSERT_EQ(bytes.size(), 5u * BLKSIZE);
  EXPECT_EQ(number(bytes, 4096 + 14, 2), 1);
  EXPECT_EQ(std::string(bytes.begin() + 4096 + 16 + 2, bytes.begin() + 4096 + 16 + 12),
            std::string("dir/a.png\0", 10));
  EXPECT_EQ(number(bytes, 4096 + 16 + 67, 4), 2049);
  EXPECT_EQ(number(bytes, 4096 + 16 + 71, 3), 3);
  EXPECT_EQ(fatEntry(3), 4);
  EXPECT_EQ(fatEntry(4), -1);
  EXPECT_TRUE(std::equal(bytes.begin() + 3 * BLKSIZE, bytes.begin() + 3 * BLKSIZE + 2049,
                         content(1, 2049)->begin()));
  EXPECT_EQ(std::count(bytes.end() - 2047, bytes.end(), 0), 2047);
}

TEST_F(ArfsTest, filesComeBackAfterAnotherOpening) {
  const size_t sizes[] = {0, 1, 2048, 2049, 5000, 100'000};
  Arfs arfs("a.arfs", "test");
  arfs.open();
  // The second round replaces every file under its old name with another seed, which is why
  // "100000" is later expected with seed 100'001.
  for (int32_t round = 0; round < 2; ++round) {
    for (size_t size : sizes) {
      const auto seed = static_cast<uint32_t>(size + static_cast<size_t>(round));
      EXPECT_TRUE(create(arfs, std::to_string(size), content(seed, size)));
      EXPECT_EQ(*load(arfs, std::to_string(size)), *content(seed, size)) << "replaced or new";
    }
  }
  EXPECT_TRUE(unlink(arfs, "2049"));
  EXPECT_FALSE(unlink(arfs, "2049"));
  EXPECT_EQ(load(arfs, "2049"), nullptr);
  arfs.close();

  Arfs again("a.arfs", "test");
  again.open();
  EXPECT_THAT(again.list(), UnorderedElementsAre("0", "1", "2048", "5000", "100000"));
  EXPECT_EQ(*load(again, "100000"), *content(100'001, 100'000));
  const size_t before = file().size();
  for (int32_t i = 0; i < 20; ++i) create(again, "5000", content(7, 5000));
  EXPECT_EQ(file().size(), before) << "the room of replaced files is used again";
}

TEST_F(ArfsTest, directoryAndTableGrow) {
  Arfs arfs("a.arfs", "test");
  arfs.open();
  // Small files take one block each, so the first 23 fill blocks 3 to 25 and the directory block.
  // The 24th needs a second directory block, which becomes 26.
  for (int32_t i = 0; i < 24; ++i) create(arfs, "f" + std::to_string(i), content(1, 10));
  const Bytes bytes = file();
  EXPECT_EQ(number(bytes, 2 * BLKSIZE + 14, 2), 23);
  EXPECT_EQ(number(bytes, 2 * BLKSIZE + 4, 4), 26) << "behind the 23 files";
  EXPECT_EQ(fatEntry(2), 26);

  // The first table part covers blocks 0 to 677, the second lies in 677 and the third in 677 + 678
  // = 1355. The file's chain has to step over these, and the table's own chain runs 1, 677, 1355.
  create(arfs, "large", content(9, 1500 * BLKSIZE));
  EXPECT_EQ(fatEntry(676), 678) << "block 677 holds the second part of the table";
  EXPECT_EQ(fatEntry(1), 677);
  EXPECT_EQ(fatEntry(677), 1355);
  arfs.close();
  arfs.open();
  EXPECT_EQ(*load(arfs, "large"), *content(9, 1500 * BLKSIZE));
  EXPECT_EQ(*load(arfs, "f23"), *content(1, 10));
  EXPECT_EQ(arfs.list().size(), 25u);
}

TEST_F(ArfsTest, longPathsGoByTheirEnd) {
  Arfs arfs("a.arfs", "test");
  arfs.open();
  // A path is kept by its last 64 bytes, so "one/" and "two/" drop away and both paths mean the
  // same file.
  const std::string end(64, 'x');
  create(arfs, "one/" + end, content(1, 10));
  EXPECT_TRUE(arfs.exists("two/" + end));
  EXPECT_THAT(arfs.list(), ElementsAre(end));
  std::string umlauts = "y";
  for (int32_t i = 0; i < 40; ++i) umlauts += "ä";
  // In UTF-8 this path has 42 letters but 1 + 40 * 2 + 1 = 82 bytes, and a cut 64 bytes from its
  // end falls inside an ä.
  create(arfs, umlauts + "z", content(2, 10));
  arfs.close();
  arfs.open();
  EXPECT_EQ(*load(arfs, umlauts + "z"), *content(2, 10));
}

TEST_F(ArfsTest, requestsWaitForTheOpeningAndKeepTheirOrder) {
  Arfs arfs("a.arfs", "test");
  EXPECT_THROW(arfs.exists("a"), FileError);
  EXPECT_THROW(arfs.load("a", {}), FileError);
  std::string log;
  arfs.openAsync(always([&](bool ready) { log += ready ? "open " : "broken "; }));
  EXPECT_THROW(arfs.open(), FileError);
  EXPECT_THROW(arfs.dispose(), FileError);
  arfs.create("a", content(1, 10), always([&](bool) {
                log += "created ";
                // A request made from within an answer goes behind those already waiting, so the
                // load below still finds the file.
                arfs.unlink("a", always([&] { log += "gone "; }));
              }));
  arfs.load("a",
            always([&](const Ptr<const Bytes>& bytes) { log += bytes ? "loaded " : "none "; }));
  EXPECT_FALSE(arfs.exists("a"));
  EXPECT_TRUE(arfs.isBusyState());
  EXPECT_EQ(log, "");
  for (int32_t i = 0; i < 3; ++i) runtime::runDeferred();
  EXPECT_EQ(log, "open created loaded gone ");
  EXPECT_FALSE(arfs.isBusyState());

  log.clear();
  // These three are still waiting when close is called, so they answer false or null, in their
  // order, before the closing itself is reported.
  arfs.create("b", content(1, 10), always([&](bool stored) { log += stored ? "!" : "create "; }));
  arfs.unlink("b", always([&](bool gone) { log += gone ? "!" : "unlink "; }));
  arfs.load("b", always([&](const Ptr<const Bytes>& bytes) { log += bytes ? "!" : "load "; }));
  arfs.close(always([&] { log += "closed"; }));
  runtime::runDeferred();
  EXPECT_EQ(log, "create unlink load closed") << "they end without success";
  arfs.dispose();
  EXPECT_FALSE(folder.exists("a.arfs"));
}

TEST_F(ArfsTest, filesThatAreNoArchivesAreRefusedOrMadeAnew) {
  Arfs small("small.arfs", "test");
  // One byte less than the three blocks of the smallest archive.
  folder.write("small.arfs", Bytes(6143, 9));
  small.open();
  EXPECT_EQ(folder.size("small.arfs"), 6144);

  Arfs arfs("a.arfs", "test");
  arfs.open();
  arfs.close();
  const Bytes sound = file();
  const struct {
    size_t place;
    uint8_t value;
    const char* error;
  } cases[] = {{12, 1, "invalid file format"},
               {17, 20, "old version"},
               {17, 22, ""},
               {10, 0xff, "data"},  // the header's length
               {34, 0xff, "data"},  // of the comment
               {39, 0x7f, "data"},  // of the list of free blocks
               {23, 0, "no directory"}};
  for (const auto& damage : cases) {
    // Each case changes a single byte of a sound archive. Only the version may differ upwards: 22
    // opens, 20 does not. For "data" cases any DataError will do, since the text is not compared.
    Bytes bytes = sound;
    bytes[damage.place] = damage.value;
    put(bytes);
    std::string error;
    try {
      arfs.open();
    } catch (const DataError& thrown) {
      error = thrown.what();
    }
    EXPECT_EQ(error.empty(), std::string(damage.error).empty()) << damage.place;
    if (std::string(damage.error) != "data") {
      EXPECT_EQ(error, damage.error);
    }
    if (arfs.isOpened()) arfs.close();
  }
}

TEST_F(ArfsTest, whatIsDamagedCostsNoOtherFile) {
  Arfs arfs("a.arfs", "test");
  arfs.open();
  // Each file takes three blocks, so file 0 lies in 3 to 5 and file 2 in 9 to 11, and the archive
  // ends after block 17. The damage below rests on these places, with the directory entry of file
  // 0 at byte 16 of block 2.
  for (uint32_t i = 0; i < 5; ++i) create(arfs, std::to_string(i), content(i, 3 * BLKSIZE));
  arfs.close();
  const Bytes sound = file();
  const auto follow = [](Bytes& bytes, int32_t block, uint8_t next) {
    const auto entry = bytes.begin() + BLKSIZE + 12 + 3 * block;
    std::ranges::copy(std::initializer_list<uint8_t>{0, 0, next}, entry);
  };
  const struct {
    const char* what;
    std::function<void(Bytes&)> damage;
  } cases[] = {
      {"a chain that returns", [&](Bytes& b) { follow(b, 5, 3); }},
      {"a chain into another file", [&](Bytes& b) { follow(b, 4, 10); }},
      {"a chain that ends early", [&](Bytes& b) { follow(b, 4, 0); }},
      {"a chain that leaves the file", [&](Bytes& b) { follow(b, 4, 200); }},
      {"a beginning outside the file", [&](Bytes& b) { b[2 * BLKSIZE + 16 + 73] = 200; }},
      {"a size below zero", [&](Bytes& b) { b[2 * BLKSIZE + 16 + 67] = 0x80; }},
      {"a size beyond the chain", [&](Bytes& b) { b[2 * BLKSIZE + 16 + 68] = 1; }},
      {"too long a name", [&](Bytes& b) { b[2 * BLKSIZE + 17] = 65; }},
  };
  for (const auto& [what, damage] : cases) {
    SCOPED_TRACE(what);
    Bytes bytes = sound;
    damage(bytes);
    put(bytes);
    arfs.open();
    EXPECT_FALSE(arfs.exists("0"));
    // The new file needs 25 blocks, far more than file 0 had. If dropping the damaged chain freed
    // a block of another file, such as block 10, this would overwrite it and the loop below would
    // notice.
    EXPECT_TRUE(create(arfs, "0", content(70, 50'000)));
    arfs.close();
    arfs.open();
    EXPECT_EQ(*load(arfs, "0"), *content(70, 50'000));
    for (uint32_t i = 1; i < 5; ++i)
      EXPECT_EQ(*load(arfs, std::to_string(i)), *content(i, 3 * BLKSIZE));
    arfs.close();
  }
}

TEST_F(ArfsTest, randomDamageNeverLeadsAstray) {
  Arfs arfs("a.arfs", "test");
  arfs.open();
  for (uint32_t i = 0; i < 30; ++i) create(arfs, std::to_string(i), content(i, 3000));
  arfs.close();
  const Bytes sound = file();
  for (uint32_t seed = 1; seed <= 150; ++seed) {
    runtime::seedRandom(seed);
    Bytes bytes = sound;
    for (int32_t i = 0; i < 20; ++i) {
      // Mostly into the header, the table and the beginning of the directory.
      const double reach = i % 4 == 0 ? static_cast<double>(bytes.size()) : 5000;
      bytes[static_cast<size_t>(runtime::random() * reach)] =
          static_cast<uint8_t>(runtime::random() * 256);
    }
    // With a wrong first byte the format check would refuse the archive at once, and the seed
    // would test nothing further in.
    bytes[12] = sound[12];
    put(bytes);
    try {
      arfs.open();
    } catch (const DataError&) {
      // Refusing the archive is a fair outcome; any other exception fails the test. What does open
      // must load every file it lists, though perhaps with changed bytes, and must take a new one.
      continue;
    }
    for (const std::string& name : arfs.list()) EXPECT_TRUE(load(arfs, name));
    EXPECT_TRUE(create(arfs, "new", content(5, 9000)));
    arfs.close();
    arfs.open();
    EXPECT_EQ(*load(arfs, "new"), *content(5, 9000));
    arfs.close();
  }
}

/// A program that changes an archive is killed at any moment: each file must have its content from
/// before the change that was going on, or from after it.
TEST_F(ArfsTest, aKilledProgramLeavesEveryFileWhole) {
  constexpr uint32_t FILES = 40;
  // The counter lies in shared memory because fork gives the child its own copy of everything
  // else. It tells how many steps are surely finished, counted from step 0.
  struct Progress {
    std::atomic<uint32_t> done;
  };
  auto* progress = static_cast<Progress*>(
      mmap(nullptr, sizeof(Progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  // The step that last changed a file tells its size and content; every seventh deletes it.
  const auto expected = [](int64_t step) {
    // Step 4 deletes, while step 5 writes 5 * 7919 % 30'000 = 9595 bytes. Step -1 stands for a
    // file never written.
    return step < 0 || step % 7 == 4
               ? nullptr
               : content(static_cast<uint32_t>(step), static_cast<size_t>(step * 7919 % 30'000));
  };
  const auto isSame = [](const Ptr<const Bytes>& a, const Ptr<const Bytes>& b) {
    return a && b ? *a == *b : a == b;
  };
  // 31 and 40 have no common factor, so 40 steps in a row touch each file once: 0, 31, 22, 13 and
  // so on.
  const auto fileOf = [](uint32_t step) { return step * 31 % FILES; };
  Arfs arfs("a.arfs", "test");
  uint32_t start = 0;
  std::vector<int64_t> last(FILES, -1);
  for (uint32_t round = 0; round < 25; ++round) {
    progress->done = start;
    const pid_t child = fork();
    if (child == 0) {
      arfs.open();
      for (uint32_t step = start;; ++step) {
        const std::string name = std::to_string(fileOf(step));
        const auto bytes = expected(step);
        bytes ? create(arfs, name, bytes) : unlink(arfs, name);
        progress->done = step + 1;
      }
    }
    const uint32_t end = start + 3 + round * 7 % 50;
    while (progress->done < end) ASSERT_EQ(waitpid(child, nullptr, WNOHANG), 0) << "it crashed";
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    // Read again only after the child is gone, as it may have done more steps between the parent's
    // last look and the kill.
    const uint32_t done = progress->done;
    for (uint32_t step = start; step < done; ++step) last[fileOf(step)] = step;
    arfs.open();
    for (uint32_t i = 0; i < FILES; ++i) {
      const auto found = load(arfs, std::to_string(i));
      // The step numbered done may have been cut short or have finished just before the counter
      // moved. Its new content is accepted and remembered for later rounds; otherwise the file
      // must still show its previous step.
      if (fileOf(done) == i && isSame(found, expected(done))) last[i] = done;
      ASSERT_TRUE(isSame(found, expected(last[i]))) << "file " << i << ", step " << done;
    }
    arfs.close();
    // The step that was cut short is passed over, not repeated, so last keeps telling the truth
    // whether it took effect or not.
    start = done + 1;
  }
  munmap(progress, sizeof(Progress));
}

}  // namespace
}  // namespace yolkmote
