/*
 * Writes small content folders, runs packer::pack over them and looks at the package, the number
 * of files made and removed, and the list of faults. Each test starts with empty folders, and
 * within a test the runs build on each other: a later pack sees what the earlier one left, which
 * is how the tests tell changed files from unchanged ones. The first tests cover files, atlases,
 * skeletons and languages, the later ones the checks that names in master data, texts and layouts
 * lead somewhere. Faults are compared as whole lists in order, so an additional fault fails a test
 * too.
 */
#include "packer/Packer.h"

#include <gmock/gmock.h>

#include <fstream>
#include <pugixml.hpp>

#include "data/GameSetting.h"
#include "packer/Files.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "platform/skeleton/Atlas.h"

namespace fs = std::filesystem;
using namespace testing;

namespace {

class PackerTest : public Test {
 protected:
  void SetUp() override {
    // The process id keeps test programs that run at the same time out of each other's folders,
    // and the removal clears what a broken run with the same id left behind.
    folder_ = fs::path(TempDir()) / ("packer-" + std::to_string(getpid()));
    fs::remove_all(folder_);
    fs::create_directories(folder_ / "content");
  }
  void TearDown() override { fs::remove_all(folder_); }

  void write(const std::string& name, const std::string& text) {
    runtime::Folder(folder_ / "content").write(name, packer::toBytes(text));
  }
  std::string read(const std::string& name) {
    const auto bytes = packer::readFile(folder_ / "package" / name);
    return std::string(bytes.begin(), bytes.end());
  }
  bool made(const std::string& name) { return fs::exists(folder_ / "package" / name); }
  packer::Report pack() { return packer::pack(folder_ / "content", folder_ / "package"); }

  // The size is written out because a drawing without one is a fault, as sizeless.svg shows
  // further down.
  static std::string box(int width, int height, const std::string& inside) {
    return "<svg xmlns='http://www.w3.org/2000/svg' width='" + std::to_string(width) +
           "' height='" + std::to_string(height) + "'>" + inside + "</svg>";
  }

  fs::path folder_;
};

TEST_F(PackerTest, makesOnlyWhatChangedAndRemovesWhatIsGone) {
  // Even an empty content folder gives some files, so this run gets them out of the way and the
  // counts below concern only the three files written next.
  EXPECT_GT(pack().made, 3) << "the fonts";
  write("assets/a.json", "{\"a\": 1}");
  write("assets/b.txt", "b");
  write("rsrc/c/c-d.svg", box(4, 4, ""));
  EXPECT_EQ(pack().made, 3);
  EXPECT_EQ(pack().made, 0);

  write("assets/b.txt", "new");
  fs::remove(folder_ / "content/assets/a.json");
  // This removes a result and not its source, so the picture has to be made again although the
  // drawing is unchanged. With the changed b.txt that makes two, and the one removal is a.json.
  fs::remove(folder_ / "package/rsrc/c/c-d.png");
  const packer::Report report = pack();
  EXPECT_EQ(report.made, 2);
  EXPECT_EQ(report.removed, 1);
  EXPECT_EQ(read("assets/b.txt"), "new");
  EXPECT_TRUE(made("rsrc/c/c-d.png"));
  EXPECT_FALSE(made("assets/a.json"));

  // The old file comes back with its old time, after a run that found a fault.
  const fs::path text = folder_ / "content/assets/b.txt";
  // Renaming keeps the time of the file, so it returns older than the run in between, and both
  // texts have three bytes. Neither a newer time nor another size gives the change away, yet the
  // file must be made again.
  fs::rename(text, folder_ / "kept");
  write("assets/b.txt", "odd");
  write("assets/odd.xyz", "");
  EXPECT_EQ(pack().faults.size(), 1u);
  fs::remove(folder_ / "content/assets/odd.xyz");
  fs::rename(folder_ / "kept", text);
  EXPECT_EQ(pack().made, 1);
  EXPECT_EQ(read("assets/b.txt"), "new");
}

TEST_F(PackerTest, namesTheFileOfEveryFault) {
  // The three bytes in front are a UTF-8 byte order mark, which must not count as broken JSON.
  write("assets/good.json", "\xEF\xBB\xBF{}");
  write("assets/half.json", "{\"a\": ");
  write("assets/odd.xyz", "");
  write("assets/sizeless.svg", "<svg xmlns='http://www.w3.org/2000/svg'/>");
  // The drawing below would be packed under this same name, so the two claim one place in the
  // package.
  write("assets/twice.png", "");
  write("assets/twice.svg", box(1, 1, ""));
  // Two elements share one id, which is a fault even though the drawing is well formed.
  write("assets/twins.svg", box(1, 1, R"(<g id="a"/><g id="a"/>)"));
  // At 3000 units the drawing is too much for an atlas, and the fault names the atlas folder
  // instead of the drawing.
  write("rsrc/atlas/wide.atlas/big.svg", box(3000, 10, "<rect width='3000' height='10'/>"));
  EXPECT_THAT(pack().faults,
              ElementsAre(StartsWith("assets/half.json: "), StartsWith("assets/odd.xyz: "),
                          StartsWith("assets/sizeless.svg: "), HasSubstr("makes assets/twice.png"),
                          StartsWith("assets/twins.svg: "), StartsWith("rsrc/atlas/wide.atlas: ")));
  // Faults in other files don't keep a good one out of the package.
  EXPECT_TRUE(made("assets/good.json"));
}

TEST_F(PackerTest, namesAtlasFramesByTheirPlaceInThePackage) {
  // Only 4 by 1 of the 8 by 8 units are visible, starting at 2,3. The atlas stores the trimmed
  // size and gives the offset as negative numbers, hence frameX -2 and frameY -3, while
  // frameHeight keeps the full 8.
  const std::string dot = box(8, 8, "<rect x='2' y='3' width='4' height='1'/>");
  write("rsrc/atlas/home1.atlas/touch0_1.svg", dot);
  write("assets/ui.atlas/wipe.svg", dot);
  write("embedded/Loading1.atlas/loading_0.svg", dot);
  ASSERT_THAT(pack().faults, IsEmpty());

  // The prefix of a frame depends on the top folder: the atlas name and an @ under rsrc/atlas,
  // "assets-" under assets, and nothing under embedded.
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
  // The slot has no attachment of its own, so its name alone leads to egg.svg.
  write("rsrc/a/a-b.skeleton/skeleton.json",
        R"({"bones": [{"name": "root"}], "slots": [{"name": "egg", "bone": "root"}]})");
  write("rsrc/a/a-b.skeleton/egg.svg", box(30, 20, "<rect x='10' width='5' height='5'/>"));
  ASSERT_THAT(pack().faults, IsEmpty());

  const skeleton::Atlas atlas(read("rsrc/a/a-b.atlas"));
  ASSERT_TRUE(atlas.find("egg"));
  // The rectangle covers only 5 of the 30 units, so a trimmed frame would be 5 wide. Skeleton
  // drawings stay whole, unlike the frames of ordinary atlases.
  EXPECT_EQ(atlas.find("egg")->width, 30) << "meshes cover the whole drawing";
  EXPECT_EQ(atlas.pages().front()->name, "a-b.png");
  EXPECT_TRUE(made("rsrc/a/a-b.png"));
  EXPECT_TRUE(made("rsrc/a/a-b.skel"));

  // Now the slot asks for a drawing that isn't there. The egg.svg that no slot uses any more is no
  // fault, so the list holds just one entry.
  write("rsrc/a/a-b.skeleton/skeleton.json",
        R"({"bones": [{"name": "root"}], "slots": [{"name": "hat", "bone": "root"}]})");
  EXPECT_THAT(pack().faults, ElementsAre(HasSubstr("there is no drawing \"hat\"")));
}

TEST_F(PackerTest, drawsWordsForEachLanguageAndListsWhatIsFetched) {
  for (const std::string language : {"ja", "en", "ko", "th"})
    write("texts/" + language + "/a.json", "{}");
  // The English sign is a filled square and the Japanese one an empty group. The Japanese picture
  // must therefore equal the blank a-plain.png, which shows that the choice by language took
  // place.
  write("rsrc/a/a-sign.svg", box(4, 4,
                                 "<rect systemLanguage='en' width='4' height='4'/>"
                                 "<g systemLanguage='ja'/>"));
  write("rsrc/a/a-plain.svg", box(4, 4, ""));
  write("rsrc/zadevov/zadevov-1.svg", box(4, 4, ""));
  // The unknown language is reported, but the rest of the package is still made, and the checks
  // below rely on that.
  ASSERT_THAT(pack().faults, ElementsAre("texts/th: Program::localeFor doesn't know it"));
  EXPECT_EQ(read("rsrc/a/a-sign.png"), read("rsrc/a/a-plain.png"));
  EXPECT_NE(read("rsrc_en/a/a-sign.png"), read("rsrc/a/a-plain.png"));
  EXPECT_EQ(read("rsrc_ko/a/a-sign.png"), read("rsrc_en/a/a-sign.png")) << "it has no words yet";
  EXPECT_FALSE(made("rsrc_th/a/a-sign.png")) << "the game asks for the English one";

  // Thai has no picture of its own, so its list must give the size of the English one, the same as
  // the English list does.
  for (const std::string language : {"en", "th"}) {
    const auto game =
        yolkmote::GameSetting::decode(packer::toBytes(read("rsrc/setting/0." + language + ".dat")));
    EXPECT_EQ(game->initDict->others.at("langs"), "ja,en,ko,th");
    const auto& files = game->fileInfos.value();
    // Three pictures were written and two are listed, so not everything in the package is on the
    // list of files to fetch.
    ASSERT_EQ(files.size(), 2u);
    EXPECT_EQ(files[0]->path, "rsrc/a/a-sign.png");
    EXPECT_TRUE(files[0]->hasLocale);
    EXPECT_EQ(files[0]->size, std::ssize(read("rsrc_en/a/a-sign.png")));
    EXPECT_FALSE(files[1]->hasLocale);
  }
}

TEST_F(PackerTest, putsTheMasterDataTogetherForEachLanguage) {
  // The rarity comes from the master data and the name from the texts, and both meet in entry 3 of
  // the same map. Entry 4 comes from a subfolder and has no text at all.
  write("master/creatures.json", R"({"yolkmoteMap": {"3": {"id": 3, "rarity": 2}}})");
  write("master/more/rules.json", R"({"yolkmoteMap": {"4": {"id": 4}}})");
  write("texts/ja/world.json", R"({"yolkmoteMap": {"3": {"name": "ベーコン"}}})");
  write("texts/en/world.json", R"({"yolkmoteMap": {"3": {"name": "Bacon"}}})");
  ASSERT_THAT(pack().faults, IsEmpty());
  EXPECT_EQ(pack().made, 0);

  // Reads the Japanese file afresh on each call, so it can be compared before and after a run.
  const auto version = [this] {
    return yolkmote::GameSetting::decode(packer::toBytes(read("rsrc/setting/0.dat")))->version;
  };
  const std::pair<std::string, std::string> cases[] = {{"0.dat", "ベーコン"},
                                                       {"0.en.dat", "Bacon"}};
  for (const auto& [file, name] : cases) {
    const std::string packed = read("rsrc/setting/" + file);
    const auto game = yolkmote::GameSetting::decode(packer::toBytes(packed));
    // The files of both languages carry one version.
    EXPECT_EQ(game->version, version());
    EXPECT_EQ(game->yolkmoteMap.at(3)->name, name);
    EXPECT_EQ(game->yolkmoteMap.at(3)->rarity, 2);
    EXPECT_TRUE(game->yolkmoteMap.contains(4));
    EXPECT_LT(packed.size(), 1000u);
  }

  const int32_t before = version();
  write("texts/en/world.json", R"({"yolkmoteMap": {"3": {"name": "Ham"}}})");
  // Only the English name changed, yet both setting files are made again, since the version they
  // share has to change in both.
  EXPECT_EQ(pack().made, 2);
  EXPECT_NE(version(), before) << "the other language's is the same";

  // The id is text where a number belongs. The fault gives the whole path down to the field, so
  // that the place can be found in a large file.
  write("master/more/rules.json", R"({"yolkmoteMap": {"4": {"id": "four"}}})");
  EXPECT_THAT(pack().faults, Contains(HasSubstr("rules.json: yolkmoteMap: 4: id: ")));
  // The file creatures.json already sets this rarity to 2. Files may add to the same entry, but no
  // two may set the same field.
  write("master/more/rules.json", R"({"yolkmoteMap": {"3": {"rarity": 5}}})");
  EXPECT_THAT(pack().faults, Contains(HasSubstr("two files tell yolkmoteMap.3.rarity")));
}

TEST_F(PackerTest, findsTextsThatOnlyOneLanguageHas) {
  // Languages are compared key by key and not file by file: %shop.title counts as translated
  // although the English one is in another file. Only shop.empty is missing, and the short keys
  // are reported by their full place under dict/uitext.
  write("texts/ja/shop.json", R"({"%shop.title": "おみせ", "shop.empty": "からっぽ"})");
  write("texts/en/common.json", R"({"%shop.title": "Shop"})");
  EXPECT_THAT(pack().faults, ElementsAre("texts/ja/shop.json: en lacks dict/uitext/shop.empty"));
}

TEST_F(PackerTest, tellsWhatANewLanguageNeeds) {
  write("texts/ja/title.json", R"({"initDict": {"uitext": {"lang.ja": "にほんご"}}})");
  write("texts/ja/shop.json", R"({"%shop.title": "おみせ", "shop.empty": "からっぽ"})");
  // The {lang} stands for each language in turn, so this one link needs a page for every language
  // that has texts. With Japanese alone, help_ja.html is enough.
  write("master/links.json", R"({"dict": {"others": {"url.help": "rsrc/html/help_{lang}.html"}}})");
  for (const std::string page : {"help_ja", "maintenance_ja", "maintenance_en"})
    write("rsrc/html/" + page + ".html", "");
  write("rsrc/atlas/title1.atlas/text_ja.svg", box(1, 1, ""));
  ASSERT_THAT(pack().faults, IsEmpty());

  // A single empty file makes Korean a language of the game, and everything it needs becomes a
  // fault at once.
  write("texts/ko/title.json", "{}");
  // A file without any counterpart gets one line, as with shop.json, instead of one for each key.
  // The language's own name is wanted in both languages, so lang.ko is missing twice. The
  // maintenance page and the title frame are named in no data file here, so those faults go to
  // texts/ko.
  EXPECT_THAT(pack().faults, ElementsAre("master/links.json: dict/others/url.help: there is no "
                                         "\"rsrc/html/help_ko.html\"",
                                         "texts/ja/shop.json: ko lacks all of it",
                                         "texts/ja/title.json: ko lacks initDict/uitext/lang.ja",
                                         "texts/ko: ja lacks initDict/uitext/lang.ko",
                                         "texts/ko: ko lacks initDict/uitext/lang.ko",
                                         "texts/ko: there is no \"rsrc/html/maintenance_ko.html\"",
                                         "texts/ko: there is no \"title1@text_ko\""));
}

TEST_F(PackerTest, findsWhatTheMasterDataNamesInVain) {
  // Missions 1 and 2 have a title, and missions 1 and 3 have a plan on the server. So mission 1 is
  // complete, 2 lacks only its plan and 3 only its title, which gives each case below exactly one
  // fault.
  write("texts/ja/a.json", R"({"mission.title.1": "Cook", "mission.title.2": "Cook more"})");
  write("rsrc/atlas/kitchen0.atlas/image1.svg", box(1, 1, ""));
  write("server/missions.json", R"({"1": {"deed": "cooked"}, "3": {"deed": "cooked"}})");
  // Each part breaks a single rule. For the recipe book the two lists count together: 4 defaults
  // and 3 appends make 7 for 6 places. The parts with entry 2 of shareBonusMap, with utensilMap
  // and with recipe note 9 show entries that are needed only once the map or the note is there,
  // because the other cases leave them out without a fault.
  const std::pair<const char*, const char*> cases[] = {
      {R"("yolkmoteMap": {"3": {"recipeNoteId": 0, "voices": [7]}})",
       "yolkmoteMap/3/voices/0: there is no 7 in the voiceMap"},
      {R"("deliverPointTableMap": {"1": {"yolkoPointMap": {"8": [1, 1]}}})",
       "deliverPointTableMap/1/yolkoPointMap/8: there is no 8 in the yolkmoteMap"},
      {R"("shareBonusMap": {"1": {"item": {"kind": 8, "id": 3, "num": 1}}})",
       "shareBonusMap/1/item: there is no 3 in the usefulMap"},
      {R"("shareBonusMap": {"1": {"item": {"kind": 19, "id": 3, "num": 1}}})",
       "shareBonusMap/1/item: there are no items of kind 19"},
      {R"("voiceMap": {"1": {"rsrc": 6}})", "voiceMap/1/rsrc: there is no \"rsrc/voice/6.mp3\""},
      {R"("missionMap": {"1": {}, "2": {}})",
       "missionMap/2: there is no plan in server/missions.json"},
      {R"("missionMap": {"3": {}})", "missionMap/3: there is no text \"mission.title.3\""},
      {R"("bannerTable": {"1": {"bannerID": "bnr-1"}})",
       "bannerTable/1/bannerID: there is no \"bnr-1\""},
      {R"("yolkmoteMap": {"1": {}}, "recipeNoteMap": {"1": {"defaults": [1, 1, 1, 1], "appends": [1, 1, 1]}})",
       "recipeNoteMap/1: 7 defaults, and the recipe book has places for 6"},
      {R"("shareBonusMap": {"2": {}})", "shareBonusMap: there is no shareBonusMap/1"},
      {R"("utensilMap": {"1": {"id": 1}})", "utensilMap: there is no utensilMap/1/price"},
      {R"("recipeNoteMap": {"9": {}})", "recipeNoteMap/9: there is no kitchenwareMap/7"},
  };
  for (const auto& [part, fault] : cases) {
    // Every case overwrites the same file, so no fault of the case before remains.
    write("master/a.json", std::string("{") + part + "}");
    EXPECT_THAT(pack().faults, ElementsAre("master/a.json: " + std::string(fault)));
  }
}

TEST_F(PackerTest, findsTextsOfAThingThatIsGone) {
  // The set names kind 11 with id 2, for which the stampMap has only a Japanese name. The one
  // fault expected is that of the texts, without a second one for the set.
  write("master/a.json", R"({"stampMap": {"1": {}}, "setItemMap": {"1": {"items": [
      {"kind": 11, "id": 2, "num": 1}]}}})");
  write("texts/ja/a.json", R"({"stampMap": {"1": {"name": "Star"}, "2": {"name": "Heart"}}})");
  EXPECT_THAT(pack().faults,
              ElementsAre("texts/ja/a.json: stampMap/2: there are only texts for it"));
}

TEST_F(PackerTest, findsNamesInLayoutsThatLeadNowhere) {
  // Puts the tested keys into an image named "it", so that the faults can be checked to lead to
  // layout.it.
  const auto layout = [](const std::string& inside) {
    return R"({"layout": {"cls": "quorral.display.Sprite", "children": [
               {"cls": "quorral.display.Image", "params": {"name": "it"}, )" +
           inside + "}]}}";
  };
  const auto texture = [](const std::string& name) {
    return R"({"cls": "quorral.textures.Texture", "textureName": ")" + name + "\"}";
  };
  const auto button = [](const std::string& params) {
    return R"("children": [{"cls": "vorel.display.ContainerButton", "params": {)" + params + "}}]";
  };
  // These are the things that the good layout refers to; the bad ones miss them by a letter or a
  // number.
  write("assets/tween_template.json", R"({"template": [{"name": "FADE_IN"}]})");
  write("assets/assets-dot.svg", box(1, 1, ""));
  write("rsrc/atlas/home1.atlas/dot.svg", box(1, 1, ""));
  write("rsrc/room/1/room-1-bg.svg", box(1, 1, ""));
  write("rsrc/json/_Part.json", "{}");
  // The three textures are found in three ways: as a frame of an atlas, as a picture of the assets
  // and as a single file under rsrc. The tween with only a time needs no template.
  write("rsrc/json/Good.json",
        layout(R"("constructorParams": [)" + texture("home1@dot") + "," + texture("assets-dot") +
               "," + texture("room-1-bg") + R"(], "customParams": {"source": "_Part"},
                 "tweenData": [{"std": "FADE_IN"}, {"time": 1}])"));
  ASSERT_THAT(pack().faults, IsEmpty());
  // The layout itself didn't change, so this fault shows that names are checked again on each run
  // and not just when their file is made anew.
  fs::remove(folder_ / "content/rsrc/room/1/room-1-bg.svg");
  EXPECT_THAT(pack().faults, ElementsAre(HasSubstr("texture \"room-1-bg\"")));
  write("rsrc/room/1/room-1-bg.svg", box(1, 1, ""));

  // A button can fail in two ways: LOUD is no type at all, while OK is a known type whose sound
  // file isn't there.
  const std::pair<std::string, std::string> cases[] = {
      {R"("constructorParams": [)" + texture("home1@dash") + "]", "texture \"home1@dash\""},
      {R"("constructorParams": [)" + texture("room-2-bg") + "]", "texture \"room-2-bg\""},
      {R"("customParams": {"source": "_Parts"})", "sub-layout \"_Parts\""},
      {R"("tweenData": {"std": "FADE"})", "tween template \"FADE\""},
      {R"("children": [{"cls": "quorral.display.Sprit"}])", "class \"quorral.display.Sprit\""},
      {button(R"("buttonType": "LOUD")"), "button type \"LOUD\""},
      {button(R"("buttonType": "OK")"), "file \"rsrc/sound/btn_ok.mp3\""},
      {button(R"("resourceName": "a-b")"), "file \"rsrc/a/a-b.skel\""},
  };
  for (const auto& [inside, missing] : cases) {
    write("rsrc/json/Bad.json", layout(inside));
    EXPECT_THAT(pack().faults, ElementsAre(AllOf(StartsWith("rsrc/json/Bad.json: layout.it"),
                                                 EndsWith("there is no " + missing))));
  }
}

TEST_F(PackerTest, expandsTheShortFormOfLayouts) {
  // The picture is 40 by 20, and data-grid holds the part that stretches as x, y, width and
  // height.
  write("rsrc/a/a-face.svg", "<svg width='40' height='20' data-grid='10 5 20 10'/>");
  write("layouts/kit/colors.json", R"({"cocoa": "#4A3328"})");
  // The label is a blank that the user of the part fills in through $label. The dark plate is
  // built on the plain one and changes just the child named "text".
  write("layouts/kit/parts.json", R"({
    "plate": {"blanks": {"label": "none"}, "size": [100, 50], "children": [
      {"picture": "a-face", "name": "face", "inset": 0, "pivot": "center"},
      {"cls": "vorel.text.ColorTextField", "name": "text", "inset": 5, "text": "$label"}]},
    "plate.dark": {"use": "plate", "with": {"text": {"inset": 9, "color": "cocoa"}}}})");
  // Changes are laid over each other: the box given here wins over the inset 9 of plate.dark,
  // which wins over the 5 of plate, while the colour set by plate.dark stays.
  write("layouts/shop/Shop.json", R"({"children": [
    {"use": "plate.dark", "center": [320, 500], "size": [200, 100], "label": "Hi",
     "with": {"text": {"box": [1, 2, 3, 4]}}, "states": {"high": {"size": [200, 300]}},
     "children": [{"picture": "a-face", "inset": [null, null, null, 10]}]}]})");
  ASSERT_THAT(pack().faults, IsEmpty());

  // The children of the part come first and those added by the layout after them, so the foot is
  // at index 2.
  const auto plate = runtime::parseJson(read("rsrc/json/Shop.json"))["layout"]["children"].at(0);
  const auto &face = plate["children"].at(0), &text = plate["children"].at(1)["params"],
             &foot = plate["children"].at(2);
  // The plate of 200 by 100 turns about its centre, so its pivot is 100,50, and 150 in the state
  // that is 300 high. The face fills it and follows to y 150 and height 300. The foot is centred
  // at (200 - 40) / 2 = 80 and ends 10 above the lower edge: 300 - 20 - 10 = 270. The colour
  // #4A3328 is 4862760 as a number.
  const std::pair<runtime::Value, const char*> cases[] = {
      {plate["params"], R"({"x": 320, "y": 500, "pivotX": 100, "pivotY": 50})"},
      {plate["tweenData"], R"([{"twname": "high", "time": 0, "properties": {"pivotY": 150}}])"},
      {face["params"]["pivotX"], "20"},  // in the drawing's units
      {face["params"]["scale9Grid"]["params"], R"({"x": 10, "y": 5, "width": 20, "height": 10})"},
      {face["tweenData"].at(0)["properties"], R"({"y": 150, "height": 300})"},
      {text["text"], R"("Hi")"},
      {text["width"], "3"},
      {text["format"]["params"], R"({"color": 4862760})"},
      {foot["params"]["x"], "80"},
      {foot["tweenData"].at(0)["properties"], R"({"y": 270})"},
  };
  for (const auto& [found, wanted] : cases)
    EXPECT_EQ(runtime::toJson(found), runtime::toJson(runtime::parseJson(wanted)));

  // A misspelt name of any of these kinds must be reported and not passed over in silence, as the
  // mistake would otherwise show only as something absent on the screen.
  const std::pair<std::string, std::string> faulty[] = {
      {R"("use": "plait")", "part \"plait\""},
      {R"("picture": "a-face", "color": "coco")", "colour \"coco\""},
      {R"("visble": false)", "property \"visble\""},
      {R"("use": "plate", "with": {"txt": null})", "child \"txt\""},
      {R"("use": "plate", "label": "%shop.hello")", "text \"%shop.hello\""},
  };
  for (const auto& [keys, missing] : faulty) {
    write("layouts/shop/Shop.json", R"({"children": [{"name": "it", )" + keys + "}]}");
    EXPECT_THAT(pack().faults, ElementsAre(AllOf(HasSubstr("Shop.json: layout.it"),
                                                 HasSubstr("there is no " + missing))));
  }
}

TEST_F(PackerTest, findsSkeletonsThatPlayAMissingSound) {
  write("rsrc/a/a-b.skeleton/egg.svg", box(9, 9, ""));
  // The event name sound_boing stands for the file boing.mp3, and the fault names the animation
  // that plays it.
  write("rsrc/a/a-b.skeleton/skeleton.json", R"({"bones": [{"name": "root"}], "slots": [],
        "animations": {"jump": {"events": [[0.5, "sound_boing"]]}}})");
  EXPECT_THAT(pack().faults,
              ElementsAre("rsrc/a/a-b.skeleton/skeleton.json: jump: there is no file "
                          "\"rsrc/sound/boing.mp3\""));
}

}  // namespace
