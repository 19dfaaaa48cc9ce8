#pragma once

#include "ui/kit/Screen.h"

namespace yolkmote {

/// A dialog on the scene stack. It loads hidden, comes with the layout's tween "show", answers once
/// and leaves with "hide"; while it comes and goes, touches wait. A dialog states how it differs in
/// its options, wires its parts in layoutBuilt() and calls close() with its answer.
class ModalScene : public Screen {
 public:
  static constexpr int32_t YES = 0, NO = 1;

  enum BackKey { BACK_CLOSES, BACK_IGNORED };
  enum Answering {
    AFTER_POP,
    BEFORE_HIDE,  ///< as soon as it is closed
    NEVER_POPS    ///< after "hide"; the dialog stays on the stack, for a switch to take it
  };
  struct Options {
    std::string layout;
    std::optional<int32_t> menu = VISIBLE_ON_ALL;  ///< none leaves the bars as they are
    Type type = TYPE_MODAL;
    std::string sound;  ///< played with every "show"
    BackKey backKey = BACK_CLOSES;
    int32_t backAnswer = NO;
    Answering answering = AFTER_POP;
    bool locks = true;  ///< false: touches don't wait for "show"
  };

  /// Makes a dialog and pushes it, without transition or overlay.
  template <class Dialog, class... Args>
  static Ptr<Dialog> push(Args&&... args) {
    const auto dialog = std::make_shared<Dialog>(std::forward<Args>(args)...);
    place(dialog);
    return dialog;
  }

  /// What the back key and the menu's back button do.
  void backButtonCallback() override { close(options.backAnswer); }
  bool isClosing() const override { return closing_; }
  bool hasMenuBars() const override { return options.menu.has_value(); }
  void dispose() override;

 protected:
  explicit ModalScene(Options options);
  ModalScene(Options options, Later<void(int32_t)> answer);
  ModalScene(Options options, const Later<void()>& closed);

  void addedToContainer() override;
  void transitionOpenFinished() override;
  void setupProgress(Later<void(double)> onProgress) override;

  /// A "show" has ended and touches are free.
  virtual void shown() {}
  /// The dialog was closed; "hide" is about to begin.
  virtual void closing() {}

  /// Hides and pops the dialog, and answers. Only the first close counts.
  void close(int32_t answer = YES);
  /// The same for an answer of any other type, or for what follows the dialog: `then` takes the
  /// place of the constructor's callback, and outlives the dialog.
  void closeThen(Later<void()> then);
  void closeOnTap(std::string_view path, int32_t answer = YES);
  /// The button does what the back key does.
  void backOnTap(std::string_view path);
  /// The next page: "hide", then `fill` and what it loads, then "show".
  void turnPage(std::function<void()> fill);
  /// Turns to the next of so many pages; the last one closes the dialog.
  void nextPageOrClose(size_t numPages, std::function<void()> fill);
  size_t currentPage() const { return currentPage_; }

  /// A constructor may still change them.
  Options options;
  /// The part on which "show" and "hide" are played, and the one that a page turns: the card, while
  /// the dim around it stays.
  std::string animatedPart, page = "dialogSprite";

 private:
  static void place(Ptr<BaseScene> dialog);
  void appear();

  Later<void(int32_t)> answer_;
  size_t currentPage_ = 0;
  bool closing_ = false, turning_ = false;
};

}  // namespace yolkmote
