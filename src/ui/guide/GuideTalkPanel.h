#pragma once

#include "ui/kit/Screen.h"

namespace yolkmote {

struct GuideTalkDef;
struct GuideTalkSentenceParam;

/// The guide's talk above a screen. It types its sentences, points at what to touch, and calls the
/// screen back. It takes every touch, save while a sentence has interrupted it: then the player
/// acts, and the screen resumes the talk.
class GuideTalkPanel : public Screen {
 public:
  /// A talk of the first play, from the sentence `resumeIndex` on.
  static void showTutorial(Ptr<GuideTalkDef> talk, GuideAction action, GuideArrow arrow = {},
                           Later<void()> showFinished = {}, int32_t resumeIndex = 0);
  /// The talk of a notice; at its end the server is told that the notice is done.
  static void showNoticeTutorial(int32_t noticeFlag, Ptr<GuideTalkDef> talk, GuideAction action,
                                 GuideArrow arrow = {}, Later<void()> showFinished = {});
  /// Null when the master data has no such talk.
  static Ptr<GuideTalkDef> talkOfStep(int32_t tutorialProgress);
  static Ptr<GuideTalkDef> talkOfNotice(int32_t noticeFlag);

  /// Whether it lies over the front scene and takes every touch there, and so the ways back and
  /// home.
  static bool isTalking();

  /// Goes on after a sentence that interrupted the talk. Empty arguments keep the panel's own.
  void resumeGuideTalk(GuideAction action = {}, GuideArrow arrow = {});
  /// Moves the arrow to where its target is by now.
  void followTarget();
  void finish();
  /// Called when the server has confirmed the end of a notice.
  void setFinishCallback(Later<void()> callback) { finished_ = std::move(callback); }

  /// Of the next sentence.
  int32_t getCurrentIndex() const { return index_; }
  const Ptr<GuideTalkDef>& getGuideTalkDef() const { return talk_; }
  const GuideAction& getCallback() const { return action_; }
  const GuideArrow& getGuideArrowCallback() const { return arrow_; }
  bool isInterrupted() const { return state_ == INTERRUPTED; }
  /// Whether it waits for the player to do this: what its arrow points at, or anything without one.
  bool waitsFor(int32_t arrowIndex) const {
    return isInterrupted() && pointsAt_.value_or(arrowIndex) == arrowIndex;
  }

  GuideTalkPanel(int32_t noticeFlag, Ptr<GuideTalkDef> talk, GuideAction action, GuideArrow arrow,
                 Later<void()> showFinished, int32_t resumeIndex);
  void advanceTime(double seconds) override;

 protected:
  void layoutBuilt(const BuildResult&) override;
  void ready() override;

 private:
  enum State {
    WAITING,  ///< for the first sentence
    OPENING,  ///< the window comes, then the words
    TALKING,
    SILENT,  ///< a sentence without words
    INTERRUPTED,
    FINISHED
  };

  void nextSentence();
  void runEvent();
  void startSentence();
  void startWords();
  void touched();
  bool isWaiting() const;
  void pointArrow();
  /// False when the screen knows no such target.
  bool placeArrow(int32_t target, const std::string& side);
  void showPicture();
  void keepMoving();
  void leave();

  const int32_t noticeFlag_;  ///< -1 in the first play
  const Ptr<GuideTalkDef> talk_;
  GuideAction action_;
  GuideArrow arrow_;
  Later<void()> showFinished_, finished_;
  /// A long frame may bring what the talk is about to wait for before its sentence.
  std::optional<std::pair<GuideAction, GuideArrow>> early_;

  State state_ = WAITING;
  Ptr<GuideTalkSentenceParam> sentence_;
  int32_t index_ = 0, wordNumber_ = 0;
  uint32_t sentenceBegan_ = 0;  ///< by the engine's clock
  bool connectsWords_ = false, hasPicture_ = false;
  std::optional<int32_t> pointsAt_;
  std::string arrowSide_;  ///< of its target
};

}  // namespace yolkmote
