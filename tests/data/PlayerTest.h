#pragma once

#include <gmock/gmock.h>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/player/UserDataWrapper.h"
#include "platform/runtime/Clock.h"
#include "support/JsonRecord.h"
#include "support/TestFolder.h"

namespace yolkmote {

/// A test with a storage folder, a clock that only the test moves, and the master data and the
/// player that it describes.
class PlayerTest : public testing::Test {
 protected:
  using Ints = std::vector<int32_t>;

  PlayerTest() {
    runtime::installClock(&clock);
    runtime::folders().storage = storage;
  }
  ~PlayerTest() override {
    UserDataWrapper::shutdown();
    DataStorage::shutdown();
    runtime::folders().storage = {};
    runtime::installClock(nullptr);
  }

  static void define(const std::string& json) { GameSetting::install(record<GameDef>(json)); }
  static UserData& login(const std::string& json = "{}") {
    UserDataWrapper::init(record<UserData>(json));
    return *UserDataWrapper::data();
  }
  void pass(int32_t seconds) { clock.advance(int64_t{seconds} * 1000); }

  TestFolder storage;
  runtime::ManualClock clock;
};

}  // namespace yolkmote
