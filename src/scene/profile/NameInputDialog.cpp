/*
 * Lets the player type a name and keeps asking until the server accepts one or he leaves it
 * unchanged. The button sends the text through decide. An accepted answer updates the player and
 * runs the callback, then closes the dialog; a refusal shows its message and leaves the field open
 * for another try.
 */
#include "scene/profile/NameInputDialog.h"

#include "data/compati/TuvServletConstants.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/Inputs.h"

namespace yolkmote {

using Words = TuvServletConstants;

namespace {

// Text keys for the server's refusals. The accepting code is absent, as judged handles it before
// looking here.
const std::map<int32_t, const char*> REFUSALS = {
    {Words::RESPONSE_SET_PLAYERNAME_INVALID, "nameinput.errorcode.invalid"},
    {Words::RESPONSE_SET_PLAYERNAME_OVER, "nameinput.errorcode.over"},
    {Words::RESPONSE_SET_PLAYERNAME_NOT_ENOUGH, "nameinput.errorcode.zero"},
    {Words::RESPONSE_SET_PLAYERNAME_BAD, "%openingScene.wrong.playerName"}};

/// The answer is [[code], the name as it was accepted].
int32_t codeOf(const Value& answer) {
  return answer.at(0).at(0).asInt();
}

}  // namespace

void NameInputDialog::show(const std::string& name, Callback callback, bool isOpening) {
  push<NameInputDialog>(name, std::move(callback), isOpening);
}

NameInputDialog::NameInputDialog(std::string name, Callback callback, bool isOpening)
    : ModalScene({.layout = "NameInputDialog"}),
      oldName_(std::move(name)),
      callback_(std::move(callback)),
      isOpening_(isOpening) {
  if (isOpening) options.menu.reset();
}

void NameInputDialog::layoutBuilt(const BuildResult&) {
  using tolvane::TextEditor;
  auto* input = setupInput(*this, "nameInput", Words::PLAYERNAME_LENGTH_MAX).get();
  input->setText(oldName_);
  setShown("txtBlank", false);
  // The blank hint follows the text on each change and again when the keyboard goes away, since
  // opening the keyboard hides it even over an empty field.
  for (const char* event : {Event::CHANGE, TextEditor::SOFT_KEYBOARD_DEACTIVATE}) {
    input->addEventListener(
        event, guard(this, [this, input] { setShown("txtBlank", input->text().empty()); }));
  }
  input->addEventListener(TextEditor::SOFT_KEYBOARD_ACTIVATE,
                          [this] { setShown("txtBlank", false); });
  // This button submits the name; it does not discard it.
  onTap("btn_back", [this, input] { decide(input->text()); });
}

void NameInputDialog::shown() {
  part<tolvane::TextInput>("nameInput")->setFocus();
}

void NameInputDialog::decide(const std::string& typed) {
  // An unchanged name needs no request. With no old name the shortcut is off, so an empty field
  // goes to the server and cannot close the dialog as unchanged.
  if (!oldName_.empty() && typed == oldName_) return close();
  const int32_t type = isOpening_ ? Words::GENERAL_PROFILE_NAME : Words::PROFILE_NAME;
  request(PacketUtil::createWithObject(type, typed),
          always([callback = callback_](const Value& answer) {
            // The name at index 1 is read only after the code says that it was accepted.
            if (codeOf(answer) != Words::RESPONSE_SET_PLAYERNAME_CORRECT) return;
            // Takes the name from the answer and not the typed text, because the server decides
            // its final form.
            player().setPlayerName(answer.at(1).asText());
            callback(answer.at(1).asText());
          }),
          guard(this, [this](const Value& answer) { judged(codeOf(answer)); }));
}

void NameInputDialog::judged(int32_t code) {
  if (code == Words::RESPONSE_SET_PLAYERNAME_CORRECT) return close();
  // A code outside the table brings up no message, and the dialog stays open.
  if (REFUSALS.contains(code))
    MessageDialog::show(MessageDialog::TYPE_MESSAGE_CHECK, uiText(REFUSALS.at(code)));
}

}  // namespace yolkmote
