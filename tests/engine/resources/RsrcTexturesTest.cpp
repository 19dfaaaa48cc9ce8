/*
 * Checks how textures, atlases and particles are found by name, gathered from layouts and kept,
 * and how files lying beside each other are looked up. Most tests ask TextureCollector for a name,
 * let run() bring the answer and compare pointers: the same pointer means that a texture came from
 * memory, another one that it was made anew. The pictures served by the fixture differ in width,
 * so that a width tells which one arrived. The later tests work on folders on disk.
 */
#include "engine/resources/AssetLoaderWithOptions.h"
#include "engine/resources/RsrcTest.h"
#include "engine/resources/TextureCollector.h"
#include "platform/quorral/display/Image.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Json.h"
#include "util/FileListingHelper.h"

namespace yolkmote {
namespace {

using runtime::always;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int32_t SCENE = TextureCollector::CACHEMODE_SCENE,
                  GLOBAL = TextureCollector::CACHEMODE_GLOBAL;
constexpr uint32_t RED = 0xffff0000;

/// Pictures and an atlas that only the file server has.
class RsrcTexturesTest : public RsrcTest {
 protected:
  // The dashes of a name lead to its folders: a-b-c lies at rsrc/a/b/a-b-c.png. A name with an @
  // is a frame of an atlas, so box@lid needs box.xml and box.png. The widths are 7 for the
  // picture, 2 for the lid and 3 for the side.
  RsrcTexturesTest() {
    serve("rsrc/a/b/a-b-c.png", runtime::Bitmap(7, 7, true, RED).encodePng());
    serve("rsrc/atlas/box.png", runtime::Bitmap(8, 8).encodePng());
    serve("rsrc/atlas/box.xml",
          bytesOf("<TextureAtlas imagePath='box.png'>"
                  "<SubTexture name='box@lid' x='0' y='0' width='2' height='2'/>"
                  "<SubTexture name='box@side' x='2' y='0' width='3' height='2'/></TextureAtlas>"));
  }
  void serve(const std::string& path, const Bytes& content) { http.files[FILES + path] = content; }

  // Keeps a reference, so the place must live until the answer has come or can't come any more.
  static Later<void(Ptr<Texture>)> into(Ptr<Texture>& place) {
    return always([&place](const Ptr<Texture>& texture) { place = texture; });
  }
  Ptr<Texture> load(const std::string& name, int32_t mode = SCENE) {
    Ptr<Texture> loaded;
    TextureCollector::loadTexture(name, into(loaded), mode);
    run(0.1);
    return loaded;
  }
  /// How many files that took.
  size_t requests() { return http.takeUrls().size(); }
};

TEST_F(RsrcTexturesTest, aLayoutsResourcesAreGatheredAndEachLoadedOnce) {
  serve("rsrc/particle/snow.pex", bytesOf("<snow/>"));
  serve("rsrc/json/_Outer.json", bytesOf(R"({"layout": {"cls": "quorral.textures.Texture",
                                                        "textureName": "a-b-c"}})"));
  // Names textures in each way a layout can here: as constructor parameter, as skin, in a list,
  // through a particle and through the source file _Outer. What is marked forEditor is skipped, so
  // only-editor is neither asked for nor in the table.
  const Value document = runtime::parseJson(R"({"layout": {"cls": "quorral.display.Sprite",
    "children": [
      {"constructorParams": [{"cls": "quorral.textures.Texture", "textureName": "box@lid"}]},
      {"params": {"skin": {"cls": "tolvane.textures.Scale9Textures", "textureName": "box@side"}}},
      {"cls": "quorral.display.FrameClip", "params": {"textureNames": ["box@lid", "box@none"]}},
      {"cls": "vorel.display.Particle",
       "params": {"particleName": "snow", "textureName": "a-b-c"}},
      {"customParams": {"forEditor": true}, "children": [
        {"cls": "quorral.textures.Texture", "textureName": "only-editor"}]},
      {"customParams": {"source": "_Outer"}}]}})");
  Ptr<const TextureCollector::ResourceTable> table;
  const auto collect = [&] {
    table = nullptr;
    TextureCollector::preloadTextures(document, Engine::assetMediator(),
                                      always([&](const auto& loaded) { table = loaded; }));
  };
  collect();
  run(0.2);
  ASSERT_TRUE(table);
  EXPECT_EQ(table->at("box@lid").as<Texture>()->width(), 2);
  EXPECT_EQ(table->at("box@side").as<Texture>()->width(), 3);
  EXPECT_EQ(table->at("box@none").maybe<Texture>(), nullptr);
  EXPECT_EQ(table->at("a-b-c").as<Texture>()->width(), 7);
  EXPECT_EQ(table->at("snow.pex").asText(), "<snow/>");
  // Two frames, the name that the atlas lacks (present, but null), the picture and the particle.
  // Names used twice count once, and _Outer itself isn't entered.
  EXPECT_EQ(table->size(), 5);
  EXPECT_THAT(http.takeUrls(),
              testing::UnorderedElementsAre(std::string(FILES) + "rsrc/atlas/box.xml",
                                            std::string(FILES) + "rsrc/atlas/box.png",
                                            std::string(FILES) + "rsrc/a/b/a-b-c.png",
                                            std::string(FILES) + "rsrc/json/_Outer.json",
                                            std::string(FILES) + "rsrc/particle/snow.pex"));
}

TEST_F(RsrcTexturesTest, texturesAndParticlesCanBeNamedOneByOne) {
  serve("rsrc/particle/snow.pex", bytesOf("<snow/>"));
  Ptr<const TextureCollector::ResourceTable> table;
  TextureCollector::getTextures(
      {"box@lid", Value::Map{{"name", "a-b-c"}, {"cls", "quorral.textures.Texture"}},
       Value::Map{{"name", "snow"}, {"cls", TextureCollector::PARTICLE}}},
      always([&](const auto& loaded) { table = loaded; }));
  run(0.2);
  ASSERT_TRUE(table);
  EXPECT_EQ(table->size(), 3);
  EXPECT_EQ(table->at("snow.pex").asText(), "<snow/>");
  int32_t width = 0;
  // Answered within the call, as the picture is in memory by now. The width is taken over if the
  // texture is the very object in the table, so 7 proves both.
  TextureCollector::loadTexture(
      "a-b-c", always([&](const Ptr<Texture>& texture, const Ptr<runtime::Bitmap>& bitmap) {
        if (texture == table->at("a-b-c").as<Texture>()) width = bitmap->width();
      }));
  EXPECT_EQ(width, 7);
}

TEST_F(RsrcTexturesTest, whatIsInMemoryAnswersWithinTheCall) {
  load("box@lid");
  load("a-b-c");
  bool answered = false;
  // box@side was not loaded by name, but the whole atlas came with box@lid. No run() follows, so
  // an answer that needed time would be missed.
  TextureCollector::preloadTextures(R"({"layout": {"children": [
      {"cls": "quorral.textures.Texture", "textureName": "box@side"},
      {"cls": "quorral.textures.Texture", "textureName": "a-b-c"}]}})",
                                    Engine::assetMediator(), always([&] { answered = true; }));
  EXPECT_TRUE(answered);
}

TEST_F(RsrcTexturesTest, theModeDecidesHowLongTexturesAreKept) {
  const auto picture = load("a-b-c", GLOBAL);
  const auto lid = load("box@lid", GLOBAL);
  EXPECT_EQ(requests(), 3);
  // Single pictures are shared between the modes, so the scene gets the global one. Atlases are
  // not, and this frame is loaded again.
  EXPECT_EQ(load("a-b-c", SCENE), picture);
  EXPECT_NE(load("box@lid", SCENE), lid) << "an atlas serves only its own mode";

  TextureCollector::clearAll(SCENE);
  EXPECT_EQ(load("a-b-c", SCENE), picture);
  TextureCollector::clearAtName("a-b-c", GLOBAL);
  // The global entry is gone, so this is loaded anew for the scene. Clearing the global ones then
  // leaves it alone, and a global load finds it.
  const auto another = load("a-b-c", SCENE);
  EXPECT_NE(another, picture);
  TextureCollector::clearAll(GLOBAL);
  EXPECT_EQ(load("a-b-c", GLOBAL), another);
}

TEST_F(RsrcTexturesTest, clearingTakesNothingFromTheScreen) {
  // The image holds the texture itself, so emptying the caches must not take it from the screen.
  const auto image = std::make_shared<quorral::Image>(load("a-b-c"));
  image->setWidth(640);
  image->setHeight(1136);
  Engine::getSceneContainer()->addChild(image);
  frame();
  EXPECT_EQ(takePicture("textures-kept")->pixel(32, 57), RED);
  Engine::clearCache();
  TextureCollector::clearAll(GLOBAL);
  image->setAlpha(0.999);
  frame();
  // Nearly opaque red may be slightly darker. Shifting by 20 keeps the alpha and the upper half of
  // the red: 0xfffe0000 and 0xffff0000 both become 0xfff.
  EXPECT_EQ(takePicture("textures-kept")->pixel(32, 57) >> 20, RED >> 20);
}

TEST_F(RsrcTexturesTest, whatArrivesAfterAClearingIsAnsweredButNotKept) {
  Ptr<Texture> picture, frameOfAtlas;
  TextureCollector::loadTexture("a-b-c", into(picture));
  TextureCollector::loadTexture("box@lid", into(frameOfAtlas));
  // Comes while both requests are open. The callers still get their textures, but a later load
  // must not find them in memory.
  TextureCollector::clearAll(SCENE);
  run(0.1);
  ASSERT_TRUE(picture);
  ASSERT_TRUE(frameOfAtlas);
  EXPECT_NE(load("a-b-c"), picture);
}

TEST_F(RsrcTexturesTest, whoAsksWhileOthersAreAnsweredIsAnsweredToo) {
  std::vector<int> order;
  // The inner request is answered at once, before the other one that waits, hence 1, 2, 3. The
  // exception must not keep the third callback from its answer, and one download serves all.
  TextureCollector::loadTextureRsrc("a-b-c", always([&] {
                                      order.push_back(1);
                                      TextureCollector::loadTextureRsrc(
                                          "a-b-c", always([&] { order.push_back(2); }));
                                      throw std::runtime_error("a careless screen");
                                    }));
  TextureCollector::loadTextureRsrc("a-b-c", always([&] { order.push_back(3); }));
  run(0.1);
  EXPECT_THAT(order, ElementsAre(1, 2, 3));
  EXPECT_EQ(requests(), 1);
}

TEST_F(RsrcTexturesTest, whatWasGivenUpCanBeLoadedAgain) {
  Ptr<Texture> givenUp;
  TextureCollector::loadTexture("box@lid", into(givenUp));
  // Drops the callback but must also free the name, or the next load would join a request that
  // brings no answer.
  manager().cancelLoading();
  EXPECT_TRUE(load("box@lid"));
  EXPECT_FALSE(givenUp);

  http.play({std::nullopt});
  EXPECT_FALSE(load("x-y"));
  // Lets the remaining tries fail, so that the message is up before it is answered.
  run(1);
  answerMessage(MessageDialog::RESULT_NEGATIVE);
  http.play({runtime::Bitmap(3, 3).encodePng()});
  EXPECT_TRUE(load("x-y"));
}

TEST_F(RsrcTexturesTest, aPictureThatCantBeDecodedIsNull) {
  Bytes broken = runtime::Bitmap(3, 3).encodePng();
  broken.resize(20);
  http.play({broken});
  // Starts as a real texture, so that null afterwards proves that the callback ran and brought
  // null.
  Ptr<Texture> texture = Texture::empty(1, 1);
  TextureCollector::loadTexture("x-y", into(texture));
  run(1);
  EXPECT_EQ(texture, nullptr);
}

// ---- files beside each other ---------------------------------------------------------------

TEST_F(RsrcTexturesTest, subLayoutsLieBesideTheNamedFile) {
  folder.write("package/deep/_Row.old.json", bytesOf(R"({"is": "row"})"));
  runtime::folders().package = runtime::Folder(folder.place() + "/package");
  AssetMediator mediator(Engine::assetManager());
  EXPECT_TRUE(mediator.getExternalData("_Row").isNull());
  // Only the folder of this name counts; dummy.json itself doesn't exist. _Row then finds
  // deep/_Row.old.json, although more follows the name there.
  mediator.file = "deep/dummy.json";
  EXPECT_EQ(mediator.getExternalData("_Row")["is"].toText(), "row");
  mediator.file = "";
  EXPECT_THROW(mediator.getExternalData("_Row"), std::logic_error);
}

TEST_F(RsrcTexturesTest, optionsScaleThePicturesThatTheyMatch) {
  // The first key is a pattern for the path, default_option is for the rest. The scale divides the
  // size: 4 pixels at scale 2 give a width of 2, at 0.5 a width of 8. The text file beside them
  // yields no texture.
  folder.write("settings/texture_options.json",
               bytesOf(R"({"^in/big": {"scale": 2}, "default_option": {"scale": 0.5}})"));
  for (const char* name : {"in/big/a.png", "in/b.png"})
    folder.write(name, runtime::Bitmap(4, 4).encodePng());
  folder.write("in/notes.txt", {});
  quorral::AssetManager assets;
  AssetLoaderWithOptions(assets, folder).enqueue("in");
  EXPECT_THAT(assets.getTextureNames(), ElementsAre("in/b.png", "in/big/a.png"));
  EXPECT_EQ(assets.getTexture("in/big/a.png")->width(), 2);
  EXPECT_EQ(assets.getTexture("in/b.png")->width(), 8);
}

TEST_F(RsrcTexturesTest, listsFilesWithoutTheirEndings) {
  // The hidden file is left out, and one without an ending is listed as it is. The filter png also
  // finds x.PNG, and a missing folder gives an empty list.
  for (const char* name : {"in/x.PNG", "in/y.jpg", "in/.hidden.png", "in/z"})
    folder.write(name, {});
  EXPECT_THAT(FileListingHelper::getFileList(folder, "in"), ElementsAre("x", "y", "z"));
  EXPECT_THAT(FileListingHelper::getFileList(folder, "in", {{"png"}}), ElementsAre("x"));
  EXPECT_THAT(FileListingHelper::getFileList(folder, "missing"), IsEmpty());
}

TEST_F(RsrcTexturesTest, aLongListLeavesOnlyWhatStillShows) {
  // Weak pointers count what is still alive without keeping it so. Of the 500 made in the loop
  // nobody but the collector can hold any, and at most 200 may remain. The first one is held by
  // shown, so it must still be found under its name instead of being made again.
  std::vector<runtime::Weak<Texture>> made;
  const auto make = [&](const TextureCollector::TextureCallback& loaded) {
    const auto texture = Texture::fromBitmap(std::make_shared<runtime::Bitmap>(1, 1));
    made.push_back(texture);
    loaded(texture);
  };
  Ptr<Texture> shown, again;
  TextureCollector::loadMade("shown", make, into(shown));
  for (int32_t i = 0; i < 500; ++i) TextureCollector::loadMade(std::to_string(i), make, {});
  EXPECT_LE(std::ranges::count_if(made, [](const auto& each) { return !each.expired(); }), 200);
  TextureCollector::loadMade("shown", make, into(again));
  EXPECT_EQ(again, shown);
}

}  // namespace
}  // namespace yolkmote
