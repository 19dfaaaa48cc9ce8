#pragma once

#include "data/compati/Friends.h"
#include "data/compati/KitchenwareDefs.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

class AssistListDialog;

/// The friend's kitchenware and the help with it: the five buttons, the day's counter on the
/// kitchen page, and the button on the room page that tells how many can be helped. It lives as
/// long as its room.
class RoomKitchen {
 public:
  RoomKitchen(Screen& room, Ptr<UserProfileData> owner);
  void setup(const Ptr<UserRoomInfo>& info);
  /// How much of each page's panels is to be seen.
  void fade(double roomPage, double kitchenPage);
  void advanceTime(double seconds);

 private:
  static constexpr int32_t TYPES = KitchenwareDef::TYPE_NUM;
  static constexpr double UPDATE_INTERVAL = 1;

  Ptr<KitchenwareData> slot(int32_t type) const;
  void take(const Ptr<UserRoomInfo>& info);
  void refresh(int32_t type);
  int32_t assistsToday() const;
  bool hasAssistsLeft() const;
  int32_t getNumAssistable() const;
  void updateCounters();

  void openList(int32_t type);
  void offer(int32_t type, int32_t usefulId);
  void send(int32_t type, int32_t usefulId);
  void assisted(int32_t type, int32_t usefulId, const FriendAssistResult& result);
  void showPopup(int32_t type, int32_t usefulId);

  Screen& room_;
  const Ptr<UserProfileData> owner_;
  Ptr<UserRoomInfo> info_;  ///< each answer replaces it; its slots count down from their arrival
  std::array<bool, TYPES> cooking_{};
  runtime::Weak<AssistListDialog> list_;
  int32_t numAssistable_ = 0;  ///< on the button, which is hidden at 0
  double sinceCheck_ = 0;
};

}  // namespace yolkmote
