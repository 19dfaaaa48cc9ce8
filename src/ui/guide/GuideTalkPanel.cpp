/*
 * Runs the guide's talk as a small state machine. nextSentence() takes a sentence, runEvent()
 * carries out its event, and startSentence() opens the window if need be and starts the words.
 * From there advanceTime() moves on by time and touched() by the player's touch, until the
 * sentences run out and finish() closes the panel. A sentence may interrupt the talk, which then
 * rests until the screen calls resumeGuideTalk(). index_ counts all sentences, wordNumber_ only
 * those with words.
 */
#include "ui/guide/GuideTalkPanel.h"

#include <numbers>

#include "data/GameSetting.h"
#include "data/compati/GuideTalkDefs.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/motion/TweenAnimator.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "ui/kit/OnTouch.h"
#include "util/Logger.h"
#include "vorel/text/TypingTextField.h"

namespace yolkmote {

using vorel::TypingTextField;

namespace {

constexpr int32_t FIRST_PLAY = -1, FIRST_NOTICE_TALK = 1000, GOLD_EGG_TALK = 1004;
constexpr double FIRST_SENTENCE_SECS = 0.3, GLYPHS_A_SECOND = 20;
constexpr double ARROW_OVERLAP = 15, ABOVE_CREATURE = 100;
constexpr const char* LOCK = "GuideTalkPanel";

// A missing talk, paragraph or list gives a shared empty list, so callers need no null checks and
// the reference stays valid.
const std::vector<Ptr<GuideTalkSentenceParam>>& sentencesOf(const Ptr<GuideTalkDef>& talk) {
  static const std::vector<Ptr<GuideTalkSentenceParam>> none;
  return talk && talk->paragraph && talk->paragraph->sentences ? *talk->paragraph->sentences : none;
}

/// What "type:start, dir:top" says. Nothing is read behind a pair that leaves the type off.
struct Settings {
  // The order of the pairs matters. "type:start,dir:top" starts with the side top, while
  // "dir:top,type:start" stops at its first pair, since no start has been read by then.
  explicit Settings(const std::string& text) {
    for (const std::string& pair : StringUtil::split(StringUtil::removeAll(text, " "), ',')) {
      const auto words = StringUtil::split(pair, ':');
      if (words.front() == "type") starts = words.back() == "start";
      if (!starts) break;
      if (words.front() == "dir") side = words.back();
    }
  }

  bool starts = false;
  std::optional<std::string> side;
};

}  // namespace

// ---- coming --------------------------------------------------------------------------------

Ptr<GuideTalkDef> GuideTalkPanel::talkOfStep(int32_t tutorialProgress) {
  return valueAt(GameSetting::def().guideTalkTable, tutorialProgress);
}

Ptr<GuideTalkDef> GuideTalkPanel::talkOfNotice(int32_t noticeFlag) {
  // Notices share the table with the steps of the first play: flag 4 is looked up at 1004.
  return talkOfStep(FIRST_NOTICE_TALK + noticeFlag);
}

bool GuideTalkPanel::isTalking() {
  const auto& stack = Engine::sceneStack();
  // Free scenes other than a guide panel are passed over; the first scene that remains decides.
  // The panel is of the free type itself and so needs the cast.
  const auto top = std::find_if(stack.rbegin(), stack.rend(), [](const auto& scene) {
    return scene->getType() != TYPE_FREE || dynamic_cast<const GuideTalkPanel*>(scene.get());
  });
  const auto guide =
      top == stack.rend() ? nullptr : dynamic_cast<const GuideTalkPanel*>(top->get());
  return guide && !guide->isInterrupted();
}

void GuideTalkPanel::showTutorial(Ptr<GuideTalkDef> talk, GuideAction action, GuideArrow arrow,
                                  Later<void()> showFinished, int32_t resumeIndex) {
  Engine::pushScene(
      std::make_shared<GuideTalkPanel>(FIRST_PLAY, talk, action, arrow, showFinished, resumeIndex));
}

void GuideTalkPanel::showNoticeTutorial(int32_t noticeFlag, Ptr<GuideTalkDef> talk,
                                        GuideAction action, GuideArrow arrow,
                                        Later<void()> showFinished) {
  Engine::pushScene(
      std::make_shared<GuideTalkPanel>(noticeFlag, talk, action, arrow, showFinished, 0));
}

GuideTalkPanel::GuideTalkPanel(int32_t noticeFlag, Ptr<GuideTalkDef> talk, GuideAction action,
                               GuideArrow arrow, Later<void()> showFinished, int32_t resumeIndex)
    : Screen("GuideTalkPanelLayout", TYPE_FREE),
      noticeFlag_(noticeFlag),
      talk_(std::move(talk)),
      action_(std::move(action)),
      arrow_(std::move(arrow)),
      showFinished_(std::move(showFinished)) {
  // Skipped sentences still use up their word numbers, or the resumed talk would fetch the wrong
  // texts. Resuming at 3 when one of the first three has no words leaves index_ at 3 and
  // wordNumber_ at 2.
  for (const auto& sentence : sentencesOf(talk_)) {
    if (index_ >= resumeIndex) break;
    ++index_;
    if (sentence && sentence->word) ++wordNumber_;
  }
  // A missing talk is only logged here; its empty list makes nextSentence() finish the panel at
  // once.
  if (talk_) return;
  Logger::error("GuideTalkDef is not exists. defId:{}  tutorialProgress:{}", noticeFlag,
                player().getTutorialProgress());
}

void GuideTalkPanel::layoutBuilt(const BuildResult&) {
  for (const char* hidden : {"arrow", "spGuideArrow", "pictureSprite"}) setShown(hidden, false);
  onTouch(part("touchableFieldGroup"), quorral::TouchPhase::ENDED, [this] { touched(); });
  hasPicture_ = talk_ && talk_->id == GOLD_EGG_TALK;
  if (hasPicture_) setPicture("picture", "guide-goldegg");
}

void GuideTalkPanel::ready() {
  after(FIRST_SENTENCE_SECS, [this] {
    std::exchange(showFinished_, {})();
    // The callback just run may have finished the talk already.
    if (state_ == WAITING) nextSentence();
  });
}

// ---- talking -------------------------------------------------------------------------------

void GuideTalkPanel::nextSentence() {
  const auto& sentences = sentencesOf(talk_);
  // An empty entry ends the talk just as the end of the list does.
  if (index_ >= std::ssize(sentences) || !sentences[index_]) return finish();
  state_ = WAITING;
  sentence_ = sentences[index_++];
  runEvent();
  // WAITING was set before the event, so any other state means that the event interrupted or
  // finished the talk, or has already started this sentence. Starting it here again would use up a
  // second word number.
  if (state_ == WAITING && !isDisposed()) startSentence();
}

void GuideTalkPanel::runEvent() {
  switch (sentence_->event) {
    case GuideTalkDef::EVENT_TWEEN:
      if (sentence_->paramInt == GuideTalkDef::WINDOW)
        TweenAnimator::startItself(part("windowGroup"), sentence_->paramStr, true);
      break;
    case GuideTalkDef::EVENT_PICTURE_IMAGE:
      return showPicture();
    case GuideTalkDef::EVENT_CALLBACK:
      // A copy is called, so the function survives even if the call disposes the panel that holds
      // action_.
      return GuideAction(action_)(sentence_->paramInt);
    case GuideTalkDef::EVENT_INTERRUPTION:
      // The state must change before an early resume is replayed, since resumeGuideTalk() would
      // otherwise only store it again.
      state_ = INTERRUPTED;
      part("touchableFieldGroup")->setTouchable(false);
      if (auto early = std::exchange(early_, {}))
        resumeGuideTalk(std::move(early->first), std::move(early->second));
      return;
    case GuideTalkDef::EVENT_GUIDE_ARROW:
      return pointArrow();
  }
}

void GuideTalkPanel::startSentence() {
  sentenceBegan_ = Engine::now();
  state_ = sentence_->word ? OPENING : SILENT;
  if (!sentence_->word) return;
  const auto window = part("windowGroup");
  // A window that is visible or still moving needs no opening of its own.
  if (window->alpha() > 0 || TweenAnimator::isRunning(window)) return startWords();
  setText("text", "");
  setShown("arrow", false);
  // The sentence may be forced on before the window has opened. The index captured here keeps a
  // late end of the tween from starting the words of another sentence.
  play("windowGroup", "show", guard(this, [this, opened = index_] {
         if (state_ == OPENING && index_ == opened) startWords();
       }));
}

void GuideTalkPanel::startWords() {
  // Numbers start at 0, so the third sentence with words in talk 1004 reads "guideTalk.1004.2".
  const std::string words =
      GameSetting::getGuideText(StringUtil::format("guideTalk.%1.%2", talk_->id, wordNumber_++));
  const auto field = part<TypingTextField>("text");
  // Reads what the previous sentence asked for and stores this one's wish for the next: joined
  // words are added to the text instead of replacing it.
  if (std::exchange(connectsWords_, sentence_->nextWordsConnect)) {
    field->setOnelineMode(false);  // the first part may have been a single word
    field->addText(words);
    field->restartText(GLYPHS_A_SECOND);
  } else {
    setText("text", words);
    field->startText(GLYPHS_A_SECOND);
  }
  setShown("arrow", false);
  state_ = TALKING;
}

bool GuideTalkPanel::isWaiting() const {
  // Counted from the start of the sentence, so the typing is part of the wait. A waitTime of 1.5
  // becomes 1500 on the engine's clock.
  return static_cast<int32_t>(Engine::now() - sentenceBegan_) <
         runtime::toInt(sentence_->waitTime * 1000);
}

void GuideTalkPanel::advanceTime(double seconds) {
  Screen::advanceTime(seconds);
  // Before the first sentence sentence_ is still null. An interrupted talk does pass here, as its
  // arrow has to keep moving.
  if (state_ == WAITING || state_ == FINISHED || isDisposed()) return;
  keepMoving();
  if (state_ == SILENT && !isWaiting()) return nextSentence();
  if (state_ != OPENING && state_ != TALKING) return;
  // Zero or less sets no limit. A positive forceTime ends the sentence even while its words are
  // being typed.
  const int32_t forced = runtime::toInt(sentence_->forceTime * 1000);
  if (state_ == TALKING && !part<TypingTextField>("text")->getTyping() && !isWaiting()) {
    if (sentence_->forceWordsFinish) return nextSentence();
    setShown("arrow", true);
  }
  if (forced <= 0 || static_cast<int32_t>(Engine::now() - sentenceBegan_) < forced) return;
  // Words that are cut off before they began still have their number.
  if (state_ == OPENING) startWords();
  nextSentence();
}

/// A switch of scenes ends all tweens, also those of a panel that stays.
void GuideTalkPanel::keepMoving() {
  const auto marker = part("arrow"), pointer = part("spGuideArrow");
  if (marker->visible() && !TweenAnimator::isRunning(marker)) play("arrow", "start");
  if (pointsAt_ && !TweenAnimator::isRunning(pointer)) play("spGuideArrow", "move");
}

// A touch during the typing acts on the text alone. Once the words are out, touches are ignored
// until waitTime is over, and then one leads to the next sentence.
void GuideTalkPanel::touched() {
  if (state_ != TALKING) return;
  const auto field = part<TypingTextField>("text");
  if (field->getTyping()) return field->startText(-1);
  if (isWaiting()) return;
  SoundManager::playEffect(SoundEffectConstants::BUTTON_NORMAL);
  nextSentence();
}

void GuideTalkPanel::resumeGuideTalk(GuideAction action, GuideArrow arrow) {
  if (state_ != INTERRUPTED) {
    // Kept until the interrupting sentence comes; a later call replaces an earlier one.
    early_ = {std::move(action), std::move(arrow)};
    return;
  }
  // Cleared before the tween is finished, because the function at the tween's end shows or hides
  // the arrow by this value.
  pointsAt_.reset();
  TweenAnimator::finishItself(part("spGuideArrow"));
  setShown("spGuideArrow", false);
  part("touchableFieldGroup")->setTouchable(true);
  if (action) action_ = std::move(action);
  if (arrow) arrow_ = std::move(arrow);
  // The sentence that interrupted has run only its event so far; its words come now.
  startSentence();
}

// ---- showing -------------------------------------------------------------------------------

void GuideTalkPanel::followTarget() {
  if (pointsAt_) placeArrow(*pointsAt_, arrowSide_);
}

bool GuideTalkPanel::placeArrow(int32_t targetIndex, const std::string& side) {
  const auto target = GuideArrow(arrow_)(targetIndex);
  if (!target) return false;
  auto [x, y, width, height] = *target;
  const auto image = part<quorral::Image>("guideArrow");
  // Measured between centres: a target 100 wide and an arrow 60 wide give 80 - 15 = 65, so their
  // edges overlap by 15.
  const double across = (width + image->quadWidth()) / 2 - ARROW_OVERLAP;
  const double down = (height + image->quadHeight()) / 2 - ARROW_OVERLAP;
  double quarterTurns = 0;
  if (side == "top") y -= down, quarterTurns = 2;
  if (side == "bottom") y += down;
  if (side == "left") x -= across, quarterTurns = 1;
  if (side == "right") x += across, quarterTurns = -1;
  // Takes back the overlap and leaves a further ABOVE_CREATURE between the two.
  if (side == "yolkmote") y -= down + ARROW_OVERLAP + ABOVE_CREATURE, quarterTurns = 2;
  const auto pointer = part("spGuideArrow");
  pointer->setX(x);
  pointer->setY(y);
  pointer->setRotation(quarterTurns * std::numbers::pi / 2);
  return true;
}

void GuideTalkPanel::pointArrow() {
  const Settings settings(sentence_->paramStr);
  const auto pointer = part("spGuideArrow");
  if (settings.side) {
    // With an unknown target the arrow, its side and pointsAt_ all stay as they were.
    if (!placeArrow(sentence_->paramInt, *settings.side)) return;
    arrowSide_ = *settings.side;
  }
  pointsAt_ = settings.starts ? std::optional(sentence_->paramInt) : std::nullopt;
  if (pointsAt_) pointer->setVisible(true);
  // The function reads pointsAt_ when the tween ends, not when it starts, so a late "hide" does
  // not remove an arrow that has a new target by then.
  play("spGuideArrow", pointsAt_ ? "show" : "hide",
       guard(this, [this] { setShown("spGuideArrow", pointsAt_.has_value()); }));
}

void GuideTalkPanel::showPicture() {
  // The flag first says that the talk has a picture, and after the first event that the picture is
  // on. Once it has been hidden, further picture events do nothing.
  if (!hasPicture_) return;
  hasPicture_ = Settings(sentence_->paramStr).starts;
  setShown("pictureSprite", true);
  TweenAnimator::startTween(part("pictureSprite"), hasPicture_ ? "DIALOG_SHOW" : "DIALOG_HIDE", {},
                            guard(this, [this] { setShown("pictureSprite", hasPicture_); }));
}

// ---- going ---------------------------------------------------------------------------------

void GuideTalkPanel::finish() {
  if (std::exchange(state_, FINISHED) == FINISHED) return;
  // The lock holds until leave() has played the hiding, and for a notice also while the server's
  // answer is awaited.
  Engine::lockTouchInput(LOCK);
  pointsAt_.reset();
  if (displaySprite) setShown("spGuideArrow", false);
  if (noticeFlag_ == FIRST_PLAY) return leave();
  HttpConnector::main().sendRequest(
      PacketUtil::createWithInt(TuvServletConstants::PACKET_DONE_NOTICE_GUIDE, noticeFlag_),
      guard(this, [this] {
        std::exchange(finished_, {})();
        leave();
      }));
}

void GuideTalkPanel::leave() {
  const Later<void()> hidden = guard(this, [this] {
    Engine::unlockTouchInput(LOCK);
    Engine::popScene(self<GuideTalkPanel>());
  });
  // Without a layout there is nothing to animate, so the panel goes at once.
  displaySprite ? play("", "hide", hidden) : hidden();
}

}  // namespace yolkmote
