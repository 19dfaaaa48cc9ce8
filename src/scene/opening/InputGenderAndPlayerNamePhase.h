#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

/// The form of the first login: look, name, area and comment.
class InputGenderAndPlayerNamePhase : public ModalScene {
 public:
  /// The callback runs when the server has made the player.
  static void show(const Value& areaIds, Later<void()> callback);

  InputGenderAndPlayerNamePhase(Value areaIds, const Later<void()>& callback);

 protected:
  void layoutBuilt(const BuildResult&) override;

 private:
  static constexpr int32_t NONE = -1;

  void chooseAvatar(int32_t avatar);
  void takeName(const std::string& name);
  void takeArea(int32_t area);
  void takeComment(int32_t comment);

  void check();
  std::string caution() const;
  std::string question() const;
  void send();
  /// A message, after which the form may be sent again.
  void objectTo(int32_t type, const std::string& message, const std::string& title = "");
  void enableOk(bool enabled);

  const Value areaIds_;
  std::string playerName_;
  int32_t avatar_ = NONE, area_ = NONE, comment_ = 0;
};

}  // namespace yolkmote
