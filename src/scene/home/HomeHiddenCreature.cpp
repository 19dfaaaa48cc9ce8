// The creature that hides in the room: whether there is one, and the picture of its finding.
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Bitmap.h"
#include "scene/home/HomeWidgets.h"
#include "ui/share/SnsShareDialog.h"

namespace yolkmote {

namespace {
constexpr int32_t GUIDES_HIDDEN_KIND = 2;
}

void HomeScene::createHideYolko() {
  if (!isStartableConditionByNotice(NoticeFlagData::NOTICE_HIDE_YOLKO_GUIDE))
    return placeHideYolko();
  fetch(PacketUtil::createWithInt(TuvServletConstants::GENERATE_HIDE_YOLKO_4GUIDE,
                                  GUIDES_HIDDEN_KIND),
        guard(this, [this] {
          player().hideYolkoId = GUIDES_HIDDEN_KIND;
          placeHideYolko();
        }));
}

void HomeScene::placeHideYolko() {
  const int32_t kind = player().hideYolkoId;
  if (kind != 0) ui_->hideYolko.emplace(*this, kind);
}

void HomeScene::procHideYolkmoteShare(const std::string& optionMsg, Later<void()> closeCallback) {
  const int32_t width = Engine::sceneWidth(), height = Engine::sceneHeight();
  const auto picture = std::make_shared<runtime::Bitmap>(width, height, false);
  if (const auto room = quorral::Display::current().drawToBitmap(
          *displaySprite, {0, 0, 1.0 * width, 1.0 * height}, 1)) {
    picture->blend(*room, room->bounds(), 0, 0);
  }
  SnsShareDialog::show(picture, YolkmoteConstants::SHARE_HIDE_YOLKO, false,
                       std::move(closeCallback), optionMsg);
}

}  // namespace yolkmote
