#include "packer/Packer.h"

#include <gmock/gmock.h>

#include <fstream>
#include <pugixml.hpp>

#include "packer/Files.h"
#include "platform/skeleton/Atlas.h"

namespace fs = std::filesystem;
using namespace testing;

namespace {

class PackerTest : public Test {
 protected:
  void SetUp() override {
    folder_ = fs::path(TempDir()) / ("packer-" + std::to_string(getpid()));
    fs::remove_all(folder_);
    fs::create_directories(folder_ / "content");
  }
  void TearDown() override { fs::remove_all(folder_); }

  void write(const std::string& name, const std::string& text) {
    packer::writeFile(folder_ / "content" / name, packer::toBytes(text));
  }
  std::string read(const std::string& name) {
    const auto bytes = packer::readFile(folder_ / "package" / name);
    return std::string(bytes.begin(), bytes.end());
  }
  bool made(const std::string& name) { return fs::exists(folder_ / "package" / name); }
  packer::Report pack() { return packer::pack(folder_ / "content", folder_ / "package"); }

  static std::string box(int width, int height, const std::string& inside) {
    return "<svg xmlns='http://www.w3.org/2000/svg' width='" + std::to_string(width) +
           "' height='" + std::to_string(height) + "'>" + inside + "</svg>";
  }

  fs::path folder_;
};

TEST_F(PackerTest, makesOnlyWhatChangedAndRemovesWhatIsGone) {
  write("assets/a.json", "{\"a\": 1}");
  write("assets/b.txt", "b");
  write("rsrc/c/c-d.svg", box(4, 4, ""));
  EXPECT_EQ(pack().made, 3);
  EXPECT_EQ(pack().made, 0);

  write("assets/b.txt", "new");
  fs::remove(folder_ / "content/assets/a.json");
  fs::remove(folder_ / "package/rsrc/c/c-d.png");
  const packer::Report report = pack();
  EXPECT_EQ(report.made, 2);
  EXPECT_EQ(report.removed, 1);
  EXPECT_EQ(read("assets/b.txt"), "new");
  EXPECT_TRUE(made("rsrc/c/c-d.png"));
  EXPECT_FALSE(made("assets/a.json"));
}

TEST_F(PackerTest, namesTheFileOfEveryFault) {
  write("assets/good.json", "\xEF\xBB\xBF{}");
  write("assets/half.json", "{\"a\": ");
  write("assets/odd.xyz", "");
  write("assets/sizeless.svg", "<svg xmlns='http://www.w3.org/2000/svg'/>");
  write("assets/twice.png", "");
  write("assets/twice.svg", box(1, 1, ""));
  write("rsrc/atlas/wide.atlas/big.svg", box(3000, 10, "<rect width='3000' height='10'/>"));
  EXPECT_THAT(pack().faults,
              ElementsAre(StartsWith("assets/half.json: "), StartsWith("assets/odd.xyz: "),
                          StartsWith("assets/sizeless.svg: "), HasSubstr("makes assets/twice.png"),
                          StartsWith("rsrc/atlas/wide.atlas: ")));
  EXPECT_TRUE(made("assets/good.json"));
}

TEST_F(PackerTest, namesAtlasFramesByTheirPlaceInThePackage) {
  const std::string dot = box(8, 8, "<rect x='2' y='3' width='4' height='1'/>");
  write("rsrc/atlas/home1.atlas/touch0_1.svg", dot);
  write("assets/ui.atlas/wipe.svg", dot);
  write("embedded/Loading1.atlas/loading_0.svg", dot);
  ASSERT_THAT(pack().faults, IsEmpty());

  const std::pair<std::string, std::string> cases[] = {
      {"rsrc/atlas/home1.xml", "home1@touch0_1"},
      {"assets/ui.xml", "assets-wipe"},
      {"embedded/Loading1.xml", "loading_0"},
  };
  for (const auto& [file, name] : cases) {
    pugi::xml_document xml;
    xml.load_string(read(file).c_str());
    const auto frame = xml.child("TextureAtlas").child("SubTexture");
    EXPECT_EQ(frame.attribute("name").value(), name);
    EXPECT_EQ(frame.attribute("width").as_int(), 4);
    EXPECT_EQ(frame.attribute("frameX").as_int(), -2);
    EXPECT_EQ(frame.attribute("frameY").as_int(), -3);
    EXPECT_EQ(frame.attribute("frameHeight").as_int(), 8);
  }
}

TEST_F(PackerTest, packsSkeletonsWithTheirDrawings) {
  write("rsrc/a/a-b.skeleton/skeleton.json",
        R"({"bones": [{"name": "root"}], "slots": [{"name": "egg", "bone": "root"}]})");
  write("rsrc/a/a-b.skeleton/egg.svg", box(30, 20, "<rect x='10' width='5' height='5'/>"));
  ASSERT_THAT(pack().faults, IsEmpty());

  const skeleton::Atlas atlas(read("rsrc/a/a-b.atlas"));
  ASSERT_TRUE(atlas.find("egg"));
  EXPECT_EQ(atlas.find("egg")->width, 30) << "meshes cover the whole drawing";
  EXPECT_EQ(atlas.pages().front()->name, "a-b.png");
  EXPECT_TRUE(made("rsrc/a/a-b.png"));
  EXPECT_TRUE(made("rsrc/a/a-b.skel"));

  write("rsrc/a/a-b.skeleton/skeleton.json",
        R"({"bones": [{"name": "root"}], "slots": [{"name": "hat", "bone": "root"}]})");
  EXPECT_THAT(pack().faults, ElementsAre(HasSubstr("there is no drawing \"hat\"")));
}

}  // namespace
