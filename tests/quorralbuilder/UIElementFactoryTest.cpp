/*
 * Checks how single nodes of a layout become objects: the order in which properties are set,
 * defaults that differ between game and editor, substitute classes, split textures and the frame
 * names of clips. Most tests go through make, which parses a node, builds it with a new factory
 * and casts the result to the wanted class. Textures come from the fake mediator, and the frame
 * names come from the globally bound asset manager.
 */
#include "quorralbuilder/engine/UIElementFactory.h"

#include "platform/quorral/core/Classes.h"
#include "platform/quorral/display/Image.h"
#include "platform/runtime/Json.h"
#include "platform/tolvane/core/Classes.h"
#include "platform/tolvane/textures/Scale3Textures.h"
#include "quorralbuilder/FakeMediator.h"
#include "support/DisplayTest.h"
#include "support/FakeEngine.h"

namespace quorralbuilder {
namespace {

using quorral::Image;
using runtime::parseJson;

struct UIElementFactoryTest : DisplayTest {
  UIElementFactoryTest() {
    quorral::registerClasses();
    tolvane::registerClasses();
    mediator.addTexture("bar", 90, 30);
    // The name begins with "bar" too, so that a search by prefix finds two textures.
    mediator.addTexture("bar2", 9, 3);
  }
  template <class T>
  Ptr<T> make(const std::string& node, bool forEditor = false) {
    return UIElementFactory(mediator, forEditor).create(parseJson(node)).as<T>();
  }

  FakeMediator mediator;
  FakeEngine engine;
};

TEST_F(UIElementFactoryTest, PlaceThenSizeThenScaleThenRotation) {
  // The values don't matter here, since the names alone decide the order: first the rest by
  // alphabet, then x and y, then the size, the scale and at last the rotation.
  const Value params = parseJson(
      R"({"y": 0, "name": 0, "width": 0, "x": 0, "scaleY": 0, "alpha": 0, "rotation": 0})");
  std::string order;
  // The sorted list holds pointers to the entries of the map, so params is a named value that
  // outlives the loop.
  for (const auto* param : UIElementFactory::sortParams(params.asMap()))
    order += param->first + " ";
  EXPECT_EQ(order, "alpha name x y width scaleY rotation ");
}

TEST_F(UIElementFactoryTest, PicturesLetTouchesThroughInTheGame) {
  // The JSON object is left open so that the calls can close it at once or add params first.
  const std::string start =
      R"({"cls": "quorral.display.Image", "constructorParams":
          [{"cls": "quorral.textures.Texture", "textureName": "bar"}])";
  EXPECT_FALSE(make<Image>(start + "}")->touchable());
  EXPECT_TRUE(make<Image>(start + "}", true)->touchable());
  // A value in the document wins over the default for the game, and a property that the class
  // doesn't have is passed over without an exception.
  EXPECT_TRUE(
      make<Image>(start + R"(, "params": {"touchable": true, "unknown": 1}})")->touchable());
}

// Outside the editor an object of the customComponentClass is made in place of the cls. The cls is
// used in the editor, for the text "null", and for a class that isn't registered.
TEST_F(UIElementFactoryTest, AComponentOfTheGameStandsInUnlessItIsMissing) {
  const auto nameOf = [&](const std::string& custom, bool forEditor) {
    return make<Object>(R"({"cls": "quorral.display.Sprite", "constructorParams": [{"value": 1}],
                            "customParams": {"customComponentClass": ")" +
                            custom + "\"}}",
                        forEditor)
        ->classOf()
        .name();
  };
  EXPECT_EQ(nameOf("quorral.text.TextField", false), "quorral.text.TextField");
  EXPECT_EQ(nameOf("quorral.text.TextField", true), "quorral.display.Sprite");
  EXPECT_EQ(nameOf("null", false), "quorral.display.Sprite");
  EXPECT_EQ(nameOf("game.Missing", false), "quorral.display.Sprite");
}

// The ratios apply to the width of the 90 by 30 texture, giving 30 and 60, or with "vertical" to
// its height, giving 10 and 20. The results are rounded because 0.333333333 times 90 falls just
// short of 30.
TEST_F(UIElementFactoryTest, TexturesInThreeParts) {
  const auto sizes = [&](const std::string& ratio) {
    const auto bar = make<tolvane::Scale3Textures>(
        R"({"cls": "tolvane.textures.Scale3Textures", "textureName": "bar", "scaleRatio": )" +
        ratio + "}");
    return std::pair(std::lround(bar->firstRegionSize), std::lround(bar->secondRegionSize));
  };
  EXPECT_EQ(sizes("[0.333333333, 0.666666667]"), std::pair(30l, 60l));
  EXPECT_EQ(sizes(R"([0.333333333, 0.666666667, "vertical"])"), std::pair(10l, 20l));
}

TEST_F(UIElementFactoryTest, TheEditorKeepsTheFrameNamesOfClips) {
  quorral::AssetManager assets;
  for (const auto& [name, texture] : mediator.textures) assets.addTexture(name, texture);
  const Value clip = parseJson(R"({"cls": "quorral.display.FrameClip", "constructorParams":
      [{"cls": "__RTV__.vec.Vector.<quorral.textures.Texture>", "value": "bar"}]})");
  const UIElementFactory factory(mediator, true);
  // Without an asset manager there is nothing to look names up in, and the clip comes back
  // unchanged. The same factory finds the names after the bind, so it looks the manager up at each
  // call.
  EXPECT_EQ(factory.withFrameNames(clip), clip);
  vorel::VorelGlobal::bind({.assetManager = &assets});
  EXPECT_EQ(factory.withFrameNames(clip)["params"],
            parseJson(R"({"textureNamePrefix": "bar", "textureNames": ["bar", "bar2"]})"));
}

}  // namespace
}  // namespace quorralbuilder
