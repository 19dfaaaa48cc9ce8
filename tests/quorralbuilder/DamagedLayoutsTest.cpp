/*
 * Feeds real layouts with single values replaced to the builder and accepts two outcomes: the
 * layout is built and drawn, or a standard exception is thrown. valuesOf() finds the replaceable
 * places in the text, a fixed random sequence picks the place and the new value, and the mediator
 * answers every texture request, so that missing textures are not what stops a layout.
 */
#include <random>

#include "platform/quorral/core/Classes.h"
#include "platform/runtime/Files.h"
#include "platform/tolvane/core/Classes.h"
#include "quorralbuilder/FakeMediator.h"
#include "quorralbuilder/engine/UIBuilder.h"
#include "support/SystemFaces.h"
#include "vorel/core/VorelClasses.h"
#include "vorel/models/ModelsTest.h"

namespace quorralbuilder {
namespace {

/// Has whatever a layout asks for.
struct RichMediator : FakeMediator {
  RichMediator() { addTexture("any", 20, 20); }
  Ptr<quorral::Texture> getTexture(const std::string&) override { return textures["any"]; }
  Value getExternalData(const std::string&) override {
    return R"({"layout": {"cls": "quorral.display.Sprite"}})";
  }
};

/// Where the numbers, texts and words of a JSON text stand, keys left out.
std::vector<std::pair<size_t, size_t>> valuesOf(const std::string& json) {
  // In {"x": 12} the key is passed over because a colon follows it, and 12 is kept as the range
  // from 6 to 8. The text has to be an object or a list, as something must follow the last value.
  std::vector<std::pair<size_t, size_t>> places;
  for (size_t at = 0; at < json.size();) {
    const size_t begin = json.find_first_not_of(" \n\t,:[]{}", at);
    if (begin == std::string::npos) break;
    size_t end = json[begin] == '"' ? json.find('"', begin + 1) + 1
                                    : json.find_first_of(" \n\t,:[]{}", begin);
    while (json[begin] == '"' && json[end - 2] == '\\') end = json.find('"', end) + 1;
    at = end;
    if (json[json.find_first_not_of(" \n\t", end)] != ':') places.emplace_back(begin, end);
  }
  return places;
}

struct DamagedLayoutsTest : DisplayTest {
  DamagedLayoutsTest() {
    useSystemFaces();
    quorral::registerClasses();
    tolvane::registerClasses();
    vorel::registerClasses();
    engine.bind({.resources = &resources});
  }
  // The order matters: the builder takes the mediator as it is constructed, and the engine holds a
  // pointer to the resources.
  FakeResources resources;
  FakeEngine engine;
  RichMediator mediator;
  UIBuilder builder{mediator};
};

/// With some values exchanged for others, a layout is built and drawn or refused.
TEST_F(DamagedLayoutsTest, AreBuiltOrRefused) {
  // These are pieces of JSON, quotes included, so the text stays well-formed and only the type or
  // range of a value goes wrong. -2147483649 is one below the smallest 32-bit integer.
  const char* others[] = {"0",     "-1", "1e300", "-2147483649", "0.5",  "\"\"",
                          "\"x\"", "[]", "{}",    "null",        "true", "9999"};
  // The fixed seed repeats the same damage in each run, so a failure can be reproduced.
  std::mt19937 chance(1);
  const runtime::Folder package("build/package", runtime::Folder::Access::ReadOnly);
  for (const char* name : {"rsrc/json/HomeLayout_1.json", "rsrc/json/TitleLayout_Yolkmote.json",
                           "assets/MenuLayout_Yolkmote.json", "assets/DialogLayout.json"}) {
    // Read outside the try block, so a layout that cannot be read ends the test and is not counted
    // as refused.
    const runtime::Bytes bytes = package.read(name).value();
    const std::string whole(bytes.begin(), bytes.end());
    const auto places = valuesOf(whole);
    int32_t built = 0, refused = 0;
    for (int32_t round = 0; round < 60; ++round) {
      std::string text = whole;
      const auto [begin, end] = places[chance() % places.size()];
      text.replace(begin, end - begin, others[chance() % std::size(others)]);
      try {
        const auto object = builder.create(text);
        stage().addChild(object);
        frame();
        object->dispose();
        ++built;
      } catch (const std::exception&) {
        ++refused;
      }
      // An exception from frame() leaves the object on the stage, where it would spoil the next
      // round.
      stage().removeChildren(0, -1, true);
    }
    // Both outcomes have to occur, or the damage would be too heavy or too light to prove
    // anything.
    EXPECT_GT(built, 0) << name;
    EXPECT_GT(refused, 0) << name;
  }
}

}  // namespace
}  // namespace quorralbuilder
