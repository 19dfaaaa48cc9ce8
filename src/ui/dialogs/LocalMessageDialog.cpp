/*
 * Builds a message dialog whose type number decides its buttons, their colours and a few special
 * layouts. The colour textures are requested in addTasks and used in ready, which sets the title,
 * starts the picture, fits the message and then arranges the buttons. A tap closes the dialog with
 * the index of its button. Once the mission question is shown, it may be tied to a tutorial step
 * that leaves only its first button usable.
 */
#include "ui/dialogs/LocalMessageDialog.h"

#include "data/GameSetting.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "ui/dialogs/DialogButtons.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

using quorral::Image;
using vorel::ColorTextField;
using vorel::ContainerButton;

namespace {

constexpr double DEFAULT_BTN_WIDTH = 161, DEFAULT_TEXT_WIDTH = 141;
constexpr double SHARE_EXTRA_HEIGHT = 100;
constexpr int32_t MISSION_NOTICE = 21;

/// A button: its text, and the colour of its background when it isn't the layout's.
struct Button {
  const char* text = "";
  const char* color = "";
};

// Both addTasks and arrangeButtons read this table, so a colour named here is loaded and applied
// without further code. The order of the entries matters, because the index of a button is also
// its answer.
const std::vector<Button>& buttonsOf(int32_t type) {
  using L = LocalMessageDialog;
  static const std::map<int32_t, std::vector<Button>> buttons = {
      {L::TYPE_MESSAGE, {{"%dialog.button.ok", "green"}}},
      {L::TYPE_MESSAGE_CONFIRM, {{"%dialog.button.yes"}, {"%dialog.button.no"}}},
      {L::TYPE_MESSAGE_YES, {{"%dialog.button.yes"}}},
      {L::TYPE_MESSAGE_PERMISSION_CONFIG,
       {{"%ar.btn.config", "orange"}, {"%common.button.close", "green"}}},
      {L::TYPE_MESSAGE_SCREEN_RECORD, {{"%ar.btn.screenRecord", "red"}}},
      {L::TYPE_CONTINUE, {{"common.continue"}, {"%common.button.close"}}},
      {L::TYPE_SYSTEMMAIL_REVIEW_CONFIRM, {{"%dialog.button.enjoy"}, {"%dialog.button.bored"}}},
      {L::TYPE_SYSTEMMAIL_REVIEW, {{"%dialog.button.review"}, {"%dialog.button.close"}}},
      {L::TYPE_SYSTEMMAIL_OPINION, {{"%dialog.button.toform"}, {"%dialog.button.close"}}},
      {L::TYPE_MESSAGE_CLOSE, {{"%dialog.button.close", "green"}}},
      {L::TYPE_MESSAGE_CONFIRM_MISSION,
       {{"%dialog.button.mission"}, {"%dialog.button.close", "green"}}},
      {L::TYPE_MESSAGE_CONFIRM_PREMIUM, {{"%shop.metal.buy"}, {"%dialog.button.close"}}},
      {L::TYPE_MESSAGE_SHARE,
       {{"%dialog.button.check"}, {"%dialog.button.close"}, {"%ar.btn.share", "yellow"}}}};
  // This holds one button with empty text, not zero buttons: a type without an entry, such as
  // TYPE_NOT_SHOW, shows a single button with the layout's own label.
  static const std::vector<Button> plain = {{}};
  const auto entry = buttons.find(type);
  return entry == buttons.end() ? plain : entry->second;
}

std::string buttonPath(size_t i) {
  return "dialogSprite.buttonSprite.btn" + std::to_string(i);
}

}  // namespace

void LocalMessageDialog::show(int32_t type, const std::string& message,
                              Later<void(int32_t)> callback, const std::string& title,
                              int32_t state, const std::string& imagePath) {
  push<LocalMessageDialog>(type, message, callback, title, state, imagePath);
}

// The picture path alone chooses the layout, so fillPicture may look for "dialogSprite.image" only
// when the path isn't empty. The menu state is kept in the options, where shown reads it again.
LocalMessageDialog::LocalMessageDialog(int32_t type, std::string message,
                                       Later<void(int32_t)> callback, std::string title,
                                       int32_t state, std::string imagePath)
    : ModalScene(
          {.layout = imagePath.empty() ? "LocalMessageDialog" : "LocalImageDialog", .menu = state},
          std::move(callback)),
      type_(type),
      message_(std::move(message)),
      title_(std::move(title)),
      imagePath_(std::move(imagePath)) {}

void LocalMessageDialog::addTasks() {
  for (const Button& button : buttonsOf(type_)) {
    const std::string color = button.color;
    // Without a colour name there is no texture to load, and colors_ gets no entry under the empty
    // name. arrangeButtons relies on that to keep the layout's background.
    if (color.empty()) continue;
    TextureCollector::loadTextureForTask(
        queue, "common1@btn_" + color,
        guard(this,
              [this, color](const Ptr<quorral::Texture>& texture) { colors_[color] = texture; }));
  }
}

// The message comes before the buttons: fitHeight moves the button group as a whole, then
// arrangeButtons places the single buttons inside it.
void LocalMessageDialog::ready() {
  part<ColorTextField>("dialogSprite.title")->setText(title_);
  if (title_.empty()) pose("dialogSprite", "untitled");
  if (!imagePath_.empty()) fillPicture();
  fillMessage();
  arrangeButtons();
}

void LocalMessageDialog::fillPicture() {
  const auto image = part<Image>("dialogSprite.image");
  // The image stays hidden until its bitmap arrives. If none comes, the dialog works on without a
  // picture.
  image->setVisible(false);
  const auto arrived = guard(this, [image](const Ptr<runtime::Bitmap>& bitmap) {
    if (!bitmap) return;
    image->setTexture(quorral::Texture::fromBitmap(bitmap));
    image->setVisible(true);
  });
  RsrcManager::getInstance().loadDialogPicture(imagePath_, arrived);
}

void LocalMessageDialog::fillMessage() {
  const auto body = part("dialogSprite"), back = part("dialogSprite.message_mat");
  const auto message = part<ColorTextField>("dialogSprite.message");
  // This has to run before anything is measured, since the heights and positions read below depend
  // on the chosen arrangement.
  const bool hasLook =
      dialogbuttons::arrangeBody(body, !message_.empty(), type_ == TYPE_MESSAGE_SHARE);
  message->setText(message_);
  message->setVisible(!message_.empty());
  if (message_.empty()) return;
  if (hasLook) {
    // A layout with arrangements of its own keeps its size, and the message is only centred on its
    // mat: with a mat of 200 and a text of 120 it moves down by 40.
    message->setY(message->y() + (back->height() - message->height()) / 2);
  } else {
    fitHeight();
  }
}

// Stretches mat and frame to the message and moves the buttons down by the same amount. With a mat
// of 200, a frame of 400 and a message of 300, the mat becomes 320, the frame 520, the buttons go
// down 120 and the body goes up 60. A message that fits leaves the mat alone and is centred on it.
void LocalMessageDialog::fitHeight() {
  const auto body = part("dialogSprite"), back = part("dialogSprite.message_mat"),
             frame = part(title_.empty() ? "dialogSprite.plainFrame" : "dialogSprite.frame");
  const auto message = part<ColorTextField>("dialogSprite.message");
  const auto buttons = part("dialogSprite.buttonSprite");
  const double extra = type_ == TYPE_MESSAGE_SHARE ? SHARE_EXTRA_HEIGHT : 0, room = back->height();
  // The 20 is the margin added around the text further down. With a mat of 200 and a frame of 400
  // the limit is 640; a text of that height makes the frame grow by 460, to exactly TALLEST.
  const double most = room + dialogbuttons::TALLEST - frame->height() - extra - 20;
  if (message->height() > most) {
    // The text field must stop following its content before it gets a fixed height; scaling then
    // fits the letters into it.
    message->setAutoSize("none");
    message->setAutoScale(true);
    message->setHeight(most);
  }
  // The height is read again here because the limit above may have changed it.
  const double needed = message->height();
  const double more = needed > room ? needed + 20 - room : 0;
  if (more > 0) back->setHeight(needed + 20);
  message->setY(message->y() + (more > 0 ? 10 : (room - needed) / 2));
  // The frame grows by the extra height too, but the buttons move only by the message's share,
  // which leaves the additional room of the share dialog beneath them.
  frame->setHeight(frame->height() + more + extra);
  buttons->setY(buttons->y() + more);
  // The dialog stays in the middle of the screen.
  body->setY(body->y() - (more + extra) / 2);
}

void LocalMessageDialog::arrangeButtons() {
  const auto& looks = buttonsOf(type_);
  Ptr<quorral::DisplayObjectContainer> buttons[3];
  std::vector<std::string> labels;
  for (size_t i = 0; i < 3; ++i) {
    // The button is stored before the check for missing entries, because dialogbuttons::arrange
    // needs the surplus ones to hide them.
    buttons[i] = part<ContainerButton>(buttonPath(i));
    onTap(buttonPath(i), [this, i] { close(static_cast<int32_t>(i)); });
    if (i >= looks.size()) continue;
    const std::string key = looks[i].text;
    // An empty key stays an empty label, which keeps the layout's text. TYPE_CONTINUE appears
    // before the login and so takes its texts from the initial set.
    labels.push_back(key.empty()              ? ""
                     : type_ == TYPE_CONTINUE ? GameSetting::getInitUIText(key)
                                              : GameSetting::getUIText(key));
    const auto color = colors_.find(looks[i].color);
    if (color != colors_.end())
      std::static_pointer_cast<ContainerButton>(buttons[i])->setBackground(color->second);
  }
  // The changes of width and position have to follow this call, since it poses the buttons and
  // would move them again.
  dialogbuttons::arrange(buttons, labels);
  const auto widen = [&](double width, double textWidth, double left) {
    buttons[0]->setWidth(width);
    buttons[0]->getChildByName("text")->setWidth(textWidth);
    buttons[0]->setX(buttons[0]->x() - left);
  };
  // Widening by 30 and moving left by 15 turns 161 into 191 around the same centre.
  if (type_ == TYPE_MESSAGE_SCREEN_RECORD)
    widen(DEFAULT_BTN_WIDTH + 30, DEFAULT_TEXT_WIDTH + 30, 15);
  if (type_ == TYPE_MESSAGE_CONFIRM_MISSION) {
    // Both widths are worked out from the old width before widen changes it: a button of 161
    // becomes 211, with a text of 191.
    widen(buttons[0]->width() + 50, buttons[0]->width() + 30, 35);
    buttons[1]->setX(buttons[1]->x() - 15);
  }
}

void LocalMessageDialog::shown() {
  if (type_ != TYPE_MESSAGE_CONFIRM_MISSION) return;
  const auto arrow = guard(this, [this] { return placeOf(buttonPath(0)); });
  // When the tutorial has nothing to resume here, the dialog remains an ordinary question with
  // both buttons and the way back.
  if (!resumeNoticeTutorial(MISSION_NOTICE, always([] {}), arrow)) return;
  // The talk wants the first button pressed: there is no other way on.
  part(buttonPath(1))->setTouchable(false);
  // The back key and the back button of the menu are separate ways out, so both are shut. Only the
  // BTN_BACK bit is cleared; the other menu bars stay as the caller asked.
  setBackButtonCallback({});
  setVisibleState(*options.menu & ~BTN_BACK);
}

}  // namespace yolkmote
