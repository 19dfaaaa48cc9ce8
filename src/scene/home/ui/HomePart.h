#pragma once

#include "ui/kit/UIBase.h"

namespace yolkmote {

class HomeScene;

/// A group of home's layout. Its pictures load with the scene.
class HomePart : public UIBase {
 public:
  HomePart(HomeScene& home, std::string_view path);

  /// Gives the player as much of the money as he has room for, and answers how much that was.
  static int32_t earn(double amount);

 protected:
  Ptr<vorel::TaskQueue> loads() const override;
  /// A drag that begins on such a button doesn't turn the page.
  void onFirmTap(std::string_view path, std::function<void()> action);

  HomeScene& home;
};

}  // namespace yolkmote
