#include "scene/opening/InputGenderAndPlayerNamePhase.h"

#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Results.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"
#include "scene/opening/AreaSelectDialog.h"
#include "scene/profile/CommentSelectDialog.h"
#include "scene/profile/NameInputDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

using Form = InputGenderAndPlayerNamePhase;
using Words = TuvServletConstants;

namespace {
constexpr const char* AVATARS[] = {"man", "woman", "none"};
}

void Form::show(const Value& areaIds, Later<void()> callback) {
  Engine::pushScene(std::make_shared<Form>(areaIds, callback), TransitionEffect::TYPE_FADE);
}

Form::InputGenderAndPlayerNamePhase(Value areaIds, const Later<void()>& callback)
    : ModalScene({.layout = "_TitleProfileSettingDialog",
                  .menu = VISIBLE_ON_LOWER_SPRITE,
                  .type = TYPE_CAPTURED_COVER,
                  .backKey = BACK_IGNORED,
                  .answering = NEVER_POPS,
                  .locks = false},
                 callback),
      areaIds_(std::move(areaIds)) {}

// ---- filling it in -------------------------------------------------------------------------

void Form::layoutBuilt(const BuildResult&) {
  for (int32_t i = 0; i < std::ssize(AVATARS); ++i) {
    pose(AVATARS[i], "off");
    onTap(std::string(AVATARS[i]) + ".btn", [this, i] { chooseAvatar(i); });
  }
  onTap("btnName", [this] {
    NameInputDialog::show(playerName_,
                          guard(this, [this](const std::string& name) { takeName(name); }), true);
  });
  onTap("btnArea", [this] {
    AreaSelectDialog::show(areaIds_, guard(this, [this](int32_t area) { takeArea(area); }));
  });
  onTap("btnComment", [this] {
    CommentSelectDialog::show(guard(this, [this](int32_t id) { takeComment(id); }), true);
  });
  onTap("btn_ok", [this] { check(); });
  takeComment(player().getComment());
}

void Form::chooseAvatar(int32_t avatar) {
  if (std::exchange(avatar_, avatar) == avatar) return;
  for (int32_t i = 0; i < std::ssize(AVATARS); ++i) pose(AVATARS[i], i == avatar ? "on" : "off");
}

void Form::takeName(const std::string& name) {
  playerName_ = name;
  setText("txtName", name);
}

void Form::takeArea(int32_t area) {
  area_ = area;
  setText("txtArea",
          AreaSelectDialog::nameOf(area) + "  " + AreaSelectDialog::creatureNameOf(area));
}

void Form::takeComment(int32_t comment) {
  comment_ = comment;
  setText("txtComment", GameSetting::getComment(comment));
}

// ---- sending it ----------------------------------------------------------------------------

void Form::check() {
  enableOk(false);
  if (const std::string lacks = caution(); !lacks.empty())
    return objectTo(MessageDialog::TYPE_MESSAGE_CHECK, lacks, uiText("openingScene.caution.title"));
  MessageDialog::show(
      MessageDialog::TYPE_MESSAGE_CONFIRM, question(),
      guard(this, [this](int32_t answer) { answer == YES ? send() : enableOk(true); }));
}

std::string Form::caution() const {
  std::string lines;
  const auto add = [&](const char* key) { lines += (lines.empty() ? "" : "\n") + uiText(key); };
  const int32_t length = runtime::utf16Length(playerName_);
  if (length < Words::PLAYERNAME_LENGTH_MIN || length > Words::PLAYERNAME_LENGTH_MAX)
    add("openingScene.caution.name");
  if (area_ == NONE) add("openingScene.caution.area");
  if (avatar_ == NONE) add("openingScene.caution.avatar");
  return lines;
}

std::string Form::question() const {
  return uiText("%openingScene.confirm.name") + playerName_ + "\n" +
         uiText("%openingScene.confirm.area") + AreaSelectDialog::nameOf(area_) + " " +
         AreaSelectDialog::creatureNameOf(area_) + "\n" + uiText("%openingScene.confirm.message");
}

void Form::send() {
  const auto info = std::make_shared<FirstLoginInfo>();
  info->name = playerName_;
  info->area = area_;
  info->timeZone = TimeZoneUtil::getTimeZone();
  info->locale = Engine::getLocale();
  info->deckIndex = -1;
  info->comment = comment_;
  info->avatar = avatar_;
  request(PacketUtil::createWithObject(Words::PACKET_SET_FIRSTLOGIN_INFO, info),
          always([name = playerName_](const Value& answer) {
            if (answer.isNull()) return;
            UserDataWrapper::init(answer.at(0).as<UserData>());
            player().setPlayerName(name);
            DataStorage::getLocalData()->playerName = name;
            DataStorage::saveLocalData();
          }),
          guard(this, [this](const Value& answer) {
            if (!answer.isNull()) return close();
            objectTo(MessageDialog::TYPE_MESSAGE, uiText("%openingScene.wrong.playerName"));
          }));
}

void Form::objectTo(int32_t type, const std::string& message, const std::string& title) {
  MessageDialog::show(type, message, guard(this, [this] { enableOk(true); }), title);
}

void Form::enableOk(bool enabled) {
  part<vorel::ContainerButton>("btn_ok")->setEnableWithDrawCache(enabled);
}

}  // namespace yolkmote
