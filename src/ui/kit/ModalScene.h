#pragma once

#include "engine/Engine.h"

namespace yolkmote {

/// A dialog on the scene stack, built from one layout. It comes with the layout's tween "show",
/// answers once and leaves with "hide"; meanwhile and while it comes, touches wait. A dialog states
/// its layout, wires its parts in layoutBuilt() and calls close() with its answer.
class ModalScene : public BaseScene {
 public:
  void backButtonCallback() override { close(backResult); }

 protected:
  /// `menuFlags` are the menu bars shown above the dialog.
  ModalScene(std::string layout, int32_t menuFlags, Later<void(int32_t)> callback,
             Type type = TYPE_MODAL);

  void setupProgress(Later<void(double)> onProgress) override;
  void addedToContainer() override;
  void transitionOpenFinished() override;

  /// Further loads of the dialog, as tasks of `queue`; called before the queue starts.
  virtual void addTasks() {}
  /// The layout is there, hidden, and other tasks may still run. Loads added here are waited for.
  virtual void layoutBuilt(const Engine::BuildResult&) {}
  /// Everything is loaded; the dialog is about to be placed.
  virtual void ready() {}
  /// The tween "show" has ended and touches are free.
  virtual void shown() {}

  /// Hides and pops the dialog, then calls back with the result. Only the first call counts.
  void close(int32_t result);

  const int32_t menuFlags;
  int32_t backResult = 1;  ///< the answer of the back key

 private:
  void play(const std::string& twname, const Later<void()>& done);
  LockKey lockKey() const { return LockKey("dialog " + layout_); }

  const std::string layout_;
  Later<void(int32_t)> callback_;
  bool closing_ = false;
};

}  // namespace yolkmote
