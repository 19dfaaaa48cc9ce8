/*
 * Builds the creature button out of the real home layout and drives it with taps, holds and drags.
 * The constructor installs two definitions, cuts the button's node out of the layout and counts
 * taps and rubs from its callbacks. Each test then calls show for one of the two ids before it
 * touches the button, since the bounds it aims at are read after that.
 */
#include "data/GameSetting.h"
#include "platform/runtime/Json.h"
#include "support/EngineTest.h"
#include "vorel/display/ManuallySpineButton.h"

using namespace yolkmote;

namespace {

/// A creature from its packed files, on the button of the home screen.
class CreatureTest : public EngineTest {
 protected:
  CreatureTest() {
    const auto def = std::make_shared<GameDef>();
    for (const int32_t id : {3, 8}) {
      const auto creature = std::make_shared<YolkmoteDef>();
      creature->id = creature->rsrc = id;
      // Creature 8 has its spine switched off, which is the case MayBeAPicture shows; 3 keeps it.
      creature->disabledSpine = id == 8;
      def->yolkmoteMap[id] = creature;
    }
    GameSetting::install(def);

    const runtime::Value home =
        runtime::parseJson(*runtime::folders().package.read("rsrc/json/HomeLayout_1.json"));
    const runtime::Value& node = findButton(home["layout"]);
    Engine::setupLayout(runtime::Value::Map{{"layout", node}},
                        runtime::always([this](const quorralbuilder::BuildResult& built) {
                          button =
                              std::dynamic_pointer_cast<vorel::ManuallySpineButton>(built.object);
                        }));
    // The button stays null until the build callback has run, so frames must pass before it is
    // added.
    run(0.2);
    Engine::getSceneContainer()->addChild(button);
    quorral::Display::current().stage().setColor(0xFFE9C8);
    button->addEventListener(quorral::Event::TRIGGERED, [this] { ++taps; });
    button->setRubCallback([this] { ++rubs; });
  }

  // Searches depth first and gives a reference into the layout, which must outlive it. The null
  // value is static so that a failed search can return a reference too.
  static const runtime::Value& findButton(const runtime::Value& node) {
    static const runtime::Value none;
    if (node["cls"].toText() == "vorel.display.ManuallySpineButton") return node;
    if (!node.has("children")) return none;
    for (const auto& child : node["children"].asList()) {
      if (const auto& found = findButton(child); !found.isNull()) return found;
    }
    return none;
  }

  void show(int32_t id) {
    const auto queue = std::make_shared<vorel::TaskQueue>();
    button->setup(queue, id);
    queue->startTask();
    run(0.5);
    // A failed ASSERT leaves just this helper; the calling test goes on.
    ASSERT_TRUE(queue->isFinished());
  }

  runtime::Ptr<vorel::ManuallySpineButton> button;
  int32_t taps = 0, rubs = 0;
};

TEST_F(CreatureTest, IsTappedTurnedAndRubbed) {
  show(3);
  const quorral::Rectangle area = button->bounds();
  const double x = area.x + area.width / 2, y = area.y + area.height / 2;
  takePicture("creature-idle");
  press(x, y);
  run(0.1);
  takePicture("creature-pressed");
  release(x, y);
  run(0.1);
  takePicture("creature-released");
  EXPECT_EQ(taps, 1);
  run(0.6);

  press(x, y);
  run(0.25);
  move(x + 80, y);
  takePicture("creature-turned-right");
  move(x - 80, y);
  takePicture("creature-turned-left");
  // Both drags belong to one press, 80 to the right and then 80 to the left of the middle, and
  // count as a single rub.
  EXPECT_EQ(rubs, 1);
  release(x, y);
}

TEST_F(CreatureTest, MayBeAPicture) {
  show(8);
  takePicture("creature-picture");
  const quorral::Rectangle area = button->bounds();
  tap(area.x + area.width / 2, area.y + area.height / 2);
  EXPECT_EQ(taps, 1);
}

}  // namespace
