// What only Android's extensions do.
#include "common/NativeExtensions.h"
#include "engine/sound/SoundManager.h"
#include "extensions/ShareExtension.h"
#include "journeys/Journey.h"
#include "journeys/harness/OnPhone.h"
#include "platform/runtime/SoundMixer.h"

using namespace yolkmote;
using runtime::always;

namespace {

using Bridges = Journey;

TEST_F(Bridges, AndroidPlaysEffectsThroughItsSoundPool) {
  startAtHome();
  SoundManager::Handle handle;
  runtime::soundMixer().stopAll();
  SoundManager::playEffect("btn_normal", 0, 0,
                           always([&](SoundManager::Handle given) { handle = given; }));
  const float peak = hear(0.3);
  EXPECT_TRUE(std::holds_alternative<int32_t>(handle));
  EXPECT_GT(peak, 0.01);
}

TEST_F(Bridges, AndroidSharesNoPictureWithoutTheStoragePermission) {
  startAtHome();
  onPhone::setTrouble(phone::Trouble::REFUSE);
  NativeExtensions::Share()->showShareBitmapData(std::make_shared<runtime::Bitmap>(8, 8, false), {},
                                                 always([] { ADD_FAILURE() << "permitted"; }));
  tap("btn0");  // on the game's own request
  read("%ar.permissionRequest.title");
  look("refused");
  goBack();
  settle();
  EXPECT_EQ(onPhone::views(), "");
}

}  // namespace
