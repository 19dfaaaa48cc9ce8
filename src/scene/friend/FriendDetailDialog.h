#pragma once

#include "data/compati/Friends.h"
#include "scene/friend/HeartGaugeGroup.h"
#include "ui/kit/Lists.h"
#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// One friend: who he is, what he wishes for and what he was given.
class FriendDetailDialog : public ModalScene {
 public:
  struct Params {
    Ptr<UserProfileData> profile;
    Later<void()> removeFunc;  ///< the player has confirmed the removal, which the caller sends
    Later<void()> backFromRoomFunc = {};
    bool disabledRoomButton = false;
  };
  static void show(const Params& params, int32_t state = VISIBLE_ON_ALL) {
    push<FriendDetailDialog>(params, state);
  }
  FriendDetailDialog(Params params, int32_t state)
      : ModalScene({.layout = "FriendDetailDialog", .menu = state}), params_(std::move(params)) {}
  void advanceTime(double seconds) override;

 private:
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void shown() override;
  void refresh();
  void showWanted();
  void tapWanted(int32_t yolkmoteId);
  int32_t uid() const { return params_.profile->encodedUid; }

  const Params params_;
  Ptr<FriendInfo> info_;  ///< null when he is no friend any more
  std::optional<HeartGaugeGroup> hearts_;
  Rows<Ptr<PresentLogData>> log_;
};

}  // namespace yolkmote
