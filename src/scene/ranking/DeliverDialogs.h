#pragma once

#include "ui/kit/ModalScene.h"

namespace yolkmote {

class RankingInfoWrapper;

/// Hears the server's figures after a delivery.
using Delivered = Later<void(int32_t myPoint, int32_t rank, int32_t totalPoint)>;

struct DeliverPointInfo {
  int32_t index, yolkmoteId, points;
};

/// The creatures that a ranking asks for, as posters on a board.
class DeliverListDialog : public ModalScene {
 public:
  /// `callback` is called after every delivery, when the view has the new figures.
  static void show(const Ptr<RankingInfoWrapper>& view, Later<void()> callback);
  DeliverListDialog(Ptr<RankingInfoWrapper> view, Later<void()> callback);

 private:
  void layoutBuilt(const BuildResult&) override;
  void shown() override;

  void setupSlot(const std::string& slot, const DeliverPointInfo& entry);
  void refresh();
  void confirmAll();
  /// Writes the figures into the view, tells the scene, and then calls `then`.
  Delivered recordThen(Later<void()> then) const;

  const Ptr<RankingInfoWrapper> view_;
  const Later<void()> callback_;
  const std::vector<DeliverPointInfo> entries_;  ///< in their order; those past the slots count too
};

/// A dialog that sends one delivery, and closes whatever came of it.
class DeliverDialog : public ModalScene {
 protected:
  DeliverDialog(const std::string& layout, int32_t rankingId, Delivered callback);
  /// `take` removes what was delivered from the player.
  void deliver(Ptr<Packet> packet, std::function<void()> take = {});

  const int32_t rankingId;

 private:
  const Delivered callback_;
};

/// How many of one creature to deliver, and the ways to more of it.
class DeliverNumSelectDialog : public DeliverDialog {
 public:
  static void show(int32_t rankingId, int32_t yolkmoteId, int32_t points, Delivered callback) {
    push<DeliverNumSelectDialog>(rankingId, yolkmoteId, points, callback);
  }
  DeliverNumSelectDialog(int32_t rankingId, int32_t yolkmoteId, int32_t points, Delivered callback);

 private:
  void layoutBuilt(const BuildResult&) override;

  /// Kept between 1 and the number held.
  void setCount(int32_t count);
  void setupWantButton();
  void setupPresentButton();
  /// Grey for the one state that a tap explains, hidden for all others.
  void setupShortcut(const char* button, int32_t states, int32_t explained,
                     std::function<void()> explain, std::function<void()> act);

  const int32_t yolkmoteId_, points_;
  int32_t count_ = 0;
};

class DeliverAllConfirmDialog : public DeliverDialog {
 public:
  static void show(int32_t rankingId, int64_t points, int64_t count, Delivered callback) {
    push<DeliverAllConfirmDialog>(rankingId, points, count, callback);
  }
  DeliverAllConfirmDialog(int32_t rankingId, int64_t points, int64_t count, Delivered callback);

 private:
  void layoutBuilt(const BuildResult&) override;

  const int64_t points_, count_;
};

}  // namespace yolkmote
