/*
 * Runs a single popup that is reused for one message after another. show puts a request into a
 * queue, and presentNext takes the front one, chooses one of three preloaded layouts and fills it.
 * A button or the back key goes through answer to close, which plays the hiding tween and ends in
 * finish. There the callback runs, the layout is put back into its original state and the next
 * request is presented. Since the layouts are shared by all messages, whatever one message changes
 * must be undone or set anew for the next.
 */
#include "ui/dialogs/MessageDialog.h"

#include "common/ads/InterstitialAdvertisingManager.h"
#include "data/GameSetting.h"
#include "engine/motion/TweenAnimator.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "platform/runtime/Shutdown.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "ui/dialogs/DialogButtons.h"
#include "util/Logger.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

using quorralbuilder::UIBuilder;
using tolvane::PopUpManager;

namespace {

// Returned by reference, so that createSingleton and clearSingleton can fill and empty the pointer
// itself.
Ptr<MessageDialog>& singleton() {
  static Ptr<MessageDialog> dialog;
  return dialog;
}

/// The labels of a type's buttons, as many as it has.
const std::vector<std::string>& labelsOf(int32_t type) {
  using M = MessageDialog;
  // The entries are the ends of text keys: arrangeButtons puts "%dialog.button." in front, so
  // "yes" becomes "%dialog.button.yes". Their number also decides the pose of the body and what
  // the back key answers.
  static const std::map<int32_t, std::vector<std::string>> labels = {
      {M::TYPE_MESSAGE_CHECK, {"ok"}},
      {M::TYPE_MESSAGE_CONFIRM, {"yes", "no"}},
      {M::TYPE_MESSAGE_REDRAW, {"redraw"}},
      {M::TYPE_MESSAGE_CONNECTION, {"continue", "leave"}},
      {M::TYPE_SYSTEMMAIL_URL, {"check", "close"}},
      {M::TYPE_SYSTEMMAIL_MESSAGE, {"ok"}},
      {M::TYPE_SYSTEMMAIL_REVIEW, {"review", "close"}},
      {M::TYPE_SYSTEMMAIL_TWITTER, {"tweet", "close"}},
      {M::TYPE_ERROR, {"ok"}},
      {M::TYPE_CONNECTION_ERROR, {"retry", "totitle"}},
      {M::TYPE_CONNECTION_ERROR_ATLOGIN, {"maintenance", "close"}},
      {M::TYPE_SCENE_TIMEOUT_ERROR, {"continue", "totitle"}},
      {M::TYPE_SYSTEMMAIL_REVIEW_CONFIRM, {"enjoy", "bored"}},
      {M::TYPE_SYSTEMMAIL_OPINION, {"toform", "close"}},
      {M::TYPE_MESSAGE_THREE_CHOICES, {"yes", "no", "cancel"}},
      {M::TYPE_MESSAGE_THREE_CHOICES_TOS, {"tos.yes", "tos.no", "tos"}},
      {M::TYPE_MESSAGE_CONFIRM2, {"yes", "cancel"}},
      {M::TYPE_MESSAGE_REENTER, {"yes", "totitle"}},
      {M::TYPE_MESSAGE_FORMATION, {"formation", "close"}},
      {M::TYPE_SYSTEMMAIL_URL_WITH_INSTALL, {"check", "close", "install"}}};
  // Types without an entry get one button, "close". TYPE_MESSAGE_NOT_CLOSE is among them, though
  // answer ignores its taps.
  static const std::vector<std::string> close = {"close"};
  const auto entry = labels.find(type);
  return entry == labels.end() ? close : entry->second;
}

}  // namespace

// ---- the one dialog ------------------------------------------------------------------------

void MessageDialog::createSingleton() {
  if (singleton()) return;
  singleton() = std::make_shared<MessageDialog>();
  runtime::atShutdown(clearSingleton);
}

void MessageDialog::clearSingleton() {
  // The pointer is emptied before dispose runs, so code reached from there already finds no
  // dialog.
  if (const auto dialog = std::exchange(singleton(), nullptr)) dialog->dispose();
}

void MessageDialog::show(int32_t type, const std::string& message, Later<void(int32_t)> callback,
                         const std::string& title, int32_t, const std::string& imagePath,
                         bool resize) {
  Engine::unlockTouchInputForce();
  createSingleton();
  MessageDialog& dialog = *singleton();
  dialog.waiting_.push_back({type, message, std::move(callback), title, imagePath, resize});
  // While a message is on screen the new one just stays queued, and finish fetches it. If the
  // layouts are still loading, load fetches it instead.
  if (!dialog.current_) dialog.presentNext();
}

void MessageDialog::removeAllStackedDialog() {
  if (singleton()) singleton()->waiting_.clear();
}

void MessageDialog::hide(int32_t result) {
  // This goes to close directly and not through answer, so it is the way to take down a
  // TYPE_MESSAGE_NOT_CLOSE message.
  if (isShow()) singleton()->close(result);
}

bool MessageDialog::isShow() {
  // It stays true during the hiding tween and the callback, until finish clears current_. A
  // message that still waits for the layouts doesn't count.
  return singleton() && singleton()->current_;
}

MessageDialog::MessageDialog() : BaseScene(TYPE_FREE) {
  load(text_, "DialogLayout");
  load(titled_, "InformationDialog");
  load(picture_, "InformationImageDialog");
}

// Looks up the parts of one layout once and keeps them for all later messages. The layout is
// captured by reference, which works because all three are members of the dialog.
void MessageDialog::load(Layout& layout, const std::string& name) {
  const auto built = guard(this, [this, &layout](const Engine::BuildResult& result) {
    const auto root = layout.root = result.sprite();
    const auto find = [&](const std::string& path) {
      return UIBuilder::find(root, "dialogSprite." + path);
    };
    layout.body = std::dynamic_pointer_cast<quorral::Sprite>(UIBuilder::find(root, "dialogSprite"));
    layout.frame = find("imgFrame");
    layout.messageBack = find("imgMsgBG");
    layout.buttonGroup = find("spButton");
    layout.title = std::dynamic_pointer_cast<vorel::ColorTextField>(find("title"));
    layout.message = std::dynamic_pointer_cast<vorel::ColorTextField>(find("message"));
    layout.image = std::dynamic_pointer_cast<quorral::Image>(find("image"));
    // In a layout without the group "spButton" the buttons lie directly in "dialogSprite".
    const std::string group = layout.buttonGroup ? "spButton." : "";
    for (int32_t i = 0; i < 3; ++i) {
      auto& button = layout.buttons[i];
      button = std::dynamic_pointer_cast<quorral::DisplayObjectContainer>(
          find(group + "btn" + std::to_string(i)));
      // The listeners are attached once per layout and know only their index; which message is
      // answered depends on request_ at the moment of the tap.
      if (button) button->addEventListener(Event::TRIGGERED, [this, i] { answer(i); });
    }
    root->setVisible(false);
    addChild(root);
    // A message that came before the layouts does not get lost.
    if (!current_) presentNext();
  });
  Engine::setupLayout(name, built, TextureCollector::CACHEMODE_GLOBAL);
}

// ---- showing -------------------------------------------------------------------------------

void MessageDialog::presentNext() {
  // All three layouts must be there, whichever the message needs, because the code below and
  // finish touch each of them.
  if (waiting_.empty() || !text_.root || !titled_.root || !picture_.root) return;
  request_ = std::move(waiting_.front());
  waiting_.pop_front();
  // Without this reset the flag left by the previous message would make close return at once.
  closing_ = false;
  // A picture takes precedence over a title: a request with both uses the picture layout, which
  // shows the title if it has a field for it.
  current_ = !request_.imagePath.empty() ? &picture_ : !request_.title.empty() ? &titled_ : &text_;
  for (Layout* layout : {&text_, &titled_, &picture_}) layout->root->setVisible(layout == current_);
  Layout& layout = *current_;
  for (const auto& text : {layout.title, layout.message}) {
    // The fields are reused, so the font size is restored before the new text goes in.
    if (text) text->restoreFontSize();
  }
  if (layout.title) layout.title->setText(request_.title);
  layout.message->setText(request_.message);
  if (layout.image) fillPicture(layout);
  arrangeButtons(layout);
  // With several buttons the back key means the negative answer; with a single one it does the
  // same as that button.
  const int32_t back = labelsOf(request_.type).size() > 1 ? RESULT_NEGATIVE : RESULT_POSITIVE;
  PopUpManager::addPopUp(self(), {.level = tolvane::PopUpManner::MESSAGE,
                                  .onBack = guard(this, [this, back] { answer(back); })});
  InterstitialAdvertisingManager::makeWay();
  TweenAnimator::startItself(self(), "show");
}

void MessageDialog::fillPicture(Layout& layout) {
  const bool three = labelsOf(request_.type).size() == 3, hasMessage = !request_.message.empty();
  dialogbuttons::arrangeBody(layout.body, hasMessage, three);
  layout.message->setVisible(hasMessage);
  layout.image->setVisible(false);
  // Each request for a picture takes a new ticket, and finish raises the counter once more. A
  // bitmap asked for with ticket 1 that arrives after its message has closed finds 2 and is
  // dropped.
  const auto arrived =
      guard(this, [this, &layout, ticket = ++pictureTicket_](const Ptr<runtime::Bitmap>& bitmap) {
        if (!bitmap || ticket != pictureTicket_) return;
        layout.image->setTexture(quorral::Texture::fromBitmap(bitmap));
        layout.image->setVisible(true);
      });
  RsrcManager::getInstance().loadDialogPicture(request_.imagePath, arrived);
}

void MessageDialog::arrangeButtons(Layout& layout) {
  const auto& labels = labelsOf(request_.type);
  std::vector<std::string> texts;
  for (const std::string& label : labels)
    texts.push_back(GameSetting::getUIText("%dialog.button." + label));
  dialogbuttons::arrange(layout.buttons, texts);
  // A layout without a frame ends here: it has no poses for the number of buttons and never grows.
  if (!layout.frame) return;
  // The pose is set for every message, as the previous one may have left "threeButton" behind. It
  // is finished before grow measures the heights.
  TweenAnimator::startItself(layout.body, labels.size() == 3 ? "threeButton" : "def");
  TweenAnimator::finishItself(layout.body);
  if (request_.resize) grow(layout);
}

// ---- the height follows the message --------------------------------------------------------

void MessageDialog::grow(Layout& layout) {
  constexpr double UNLIMITED = 9999;
  const double room = layout.message->height();
  // The field is made very tall for the moment, so that its own height doesn't limit the measured
  // text. The font size is added as a margin.
  layout.message->setHeight(UNLIMITED);
  const double needed = layout.message->textBounds().height + layout.message->fontSize();
  // With a message field of 200 and a frame of 400 the limit is 660, which lets the frame reach
  // exactly TALLEST. The layout's frame must not be taller than TALLEST, or the upper bound of the
  // clamp would fall below the lower one.
  const double most = room + dialogbuttons::TALLEST - layout.frame->height();
  layout.message->setAutoScale(needed > most);
  layout.message->setHeight(std::clamp(needed, room, most));
  if (needed <= room) return;
  const double more = std::min(needed, most) - room;
  // The old values are saved before anything is stretched. The message's height has already
  // changed by now, so room stands in for it.
  grown_ = {layout.frame->height(), layout.messageBack->height(), room, layout.buttonGroup->y()};
  layout.frame->setHeight(grown_->frame + more);
  layout.messageBack->setHeight(grown_->messageBack + more);
  layout.buttonGroup->setY(grown_->buttonsY + more);
  // Moving the pivot by half the growth keeps the dialog centred: a message needing 304 in a field
  // of 200 adds 104 to the frame and 52 to the pivot.
  layout.body->setPivotY(layout.body->pivotY() + more / 2);
}

void MessageDialog::shrink(Layout& layout) {
  // Taking the record out makes a second call harmless, and a message that didn't grow has none.
  const auto grown = std::exchange(grown_, {});
  if (!grown) return;
  // The pivot comes first because its shift is derived from the stretched frame: 504 against 400
  // gives back the 52. Once the frame is reset, the difference would be 0.
  layout.body->setPivotY(layout.body->pivotY() - (layout.frame->height() - grown->frame) / 2);
  layout.frame->setHeight(grown->frame);
  layout.messageBack->setHeight(grown->messageBack);
  layout.message->setHeight(grown->message);
  layout.message->setAutoScale(false);
  layout.buttonGroup->setY(grown->buttonsY);
}

// ---- answering -----------------------------------------------------------------------------

void MessageDialog::answer(int32_t result) {
  if (current_ && request_.type != TYPE_MESSAGE_NOT_CLOSE) close(result);
}

void MessageDialog::close(int32_t result) {
  // Only the first answer counts: further taps during the hiding tween, or a call of hide, change
  // nothing.
  if (std::exchange(closing_, true)) return;
  const Later<void()> done = guard(this, [this, result] { finish(result); });
  // If the layout can't start the tween, finish is called right away; otherwise the message would
  // stay and block the queue.
  if (!TweenAnimator::startItself(self(), "hide", false, always([done] { done(); }))) done();
}

/// A font of its own for each text would stay in memory for the next message.
void MessageDialog::releaseFonts(Layout& layout) {
  layout.message->flush();
  if (layout.title) layout.title->flush();
  for (const auto& button : layout.buttons) {
    if (button) button->child<vorel::ColorTextField>("text")->flush();
  }
}

void MessageDialog::finish(int32_t result) {
  // The callback is taken out of the request, so that what it holds is released when finish ends
  // and not with the next message.
  const auto callback = std::exchange(request_.callback, {});
  // It had taken all locks away, but a screen that still loads keeps the others closed.
  Engine::lockWhileLoading();
  // While the callback runs this message still counts as shown, so that one of its own waits.
  try {
    callback(result);
  } catch (const std::exception& error) {
    // An exception is only logged, since the cleanup below has to run or the popup would stay on
    // screen for good.
    Logger::error("MessageDialog callback: {}", error);
  }
  removePopup(self(), false);
  // The layout must be restored while current_ still points to it.
  shrink(*current_);
  ++pictureTicket_;
  if (current_->image) current_->image->setTexture(nullptr);
  releaseFonts(*current_);
  for (const auto* layout : {&text_, &titled_, &picture_}) {
    layout->body->setScaleX(1);
    layout->body->setScaleY(1);
  }
  // With an empty queue presentNext returns early, so current_ has to be null by then for isShow
  // to report false and the next show to present at once.
  current_ = nullptr;
  presentNext();
}

}  // namespace yolkmote
