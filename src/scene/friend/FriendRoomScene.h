#pragma once

#include "data/compati/Friends.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// A visit to a friend's room: touches of his creature give him money, which is sent when the room
/// is left, and on the kitchen page his cooking can be helped.
class FriendRoomScene : public Screen {
 public:
  /// Without a way back, "goBackButton" leads to the friend scene.
  explicit FriendRoomScene(Ptr<UserProfileData> profile, Later<void()> backFromRoomFunc = {});
  ~FriendRoomScene() override;
  void dispose() override;
  void advanceTime(double seconds) override;

 private:
  struct Widgets;

  void setupProgress(Later<void(double)> onProgress) override;
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void wireCreature();
  void wireWays();
  void arrange();
  void startGuide();
  void showDetail();
  void showFriendliness();

  void touched(bool isRub);
  void addMoney();
  void setScrollPageIndex(int32_t pageIndex);
  void scrolled(double rate);

  const Ptr<UserProfileData> profile_;
  const Later<void()> backFromRoomFunc_;
  Ptr<UserRoomInfo> userRoomInfo_;  ///< as it was on entry; null when he is no friend any more
  Ptr<SpriteExtractor> touchText_, amountLabel_;
  std::unique_ptr<Widgets> ui_;
};

}  // namespace yolkmote
