#include "common/YolkmoteUtil.h"

#include <algorithm>

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Friends.h"
#include "data/compati/Mails.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/DeliverPoints.h"
#include "data/player/EventPart.h"
#include "data/player/FeaturePart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "engine/sound/SoundEffectConstants.h"
#include "engine/sound/SoundManager.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "platform/quorral/core/Display.h"
#include "platform/quorral/textures/Texture.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Faces.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/dialogs/WebViewDialog.h"
#include "util/Program.h"
#include "util/StringUtil.h"
#include "vorel/text/PartialBitmapFont.h"

namespace yolkmote {

// ---- languages -----------------------------------------------------------------------------

std::string YolkmoteUtil::getEnableLocal(const std::string& language) {
  return Program::localeFor(language);
}

std::vector<std::string> YolkmoteUtil::getLanguages() {
  return StringUtil::split(GameSetting::getInitOtherText("langs"), ',');
}

bool YolkmoteUtil::isOffered(const std::string& language) {
  // A game in one language is in Japanese.
  return isMultiLang() ? std::ranges::count(getLanguages(), language) > 0 : language == "ja";
}

bool YolkmoteUtil::isTranslateByTf(const std::string& locale) {
  return Program::resourceLocaleFor(locale) == locale;
}

namespace {

/// The module holds sets of faces, one for each language.
void addFaces(const Bytes& module, const std::string& locale) {
  RecordReader input(module);
  const Value faces = CompatibleDataIO::read(input)["YolkmoteFont_" + locale];
  if (faces.isNull()) return;
  for (const auto& [name, font] : faces.asMap()) runtime::faces::add(name, font.asSharedBytes());
  vorel::PartialBitmapFont::useEmbed = true;
}

bool hasPackagedFaces(const std::string& locale) {
  return locale == "ja" || locale == "en" || locale == "pt" || locale == "id" || locale == "th";
}

}  // namespace

void YolkmoteUtil::initFont(Later<void()> callback) {
  const std::string locale = Engine::getLocale();
  if (hasPackagedFaces(locale) || !isMultiLang()) {
    vorel::PartialBitmapFont::useEmbed = true;
    vorel::PartialBitmapFont::checkCombine = locale == "th";
    return callback();
  }
  if (Engine::isIosPlatform()) {
    vorel::PartialBitmapFont::useEmbed = false;
    return callback();
  }
  RsrcManager::getInstance().loadFontModule(
      always([locale, callback](const Ptr<const Bytes>& module) {
        if (module) addFaces(*module, locale);
        callback();
      }));
}

// ---- rankings ------------------------------------------------------------------------------

Ptr<RankingContentDef> YolkmoteUtil::getRankingContent(const UserData& player,
                                                       const RankingDef& ranking,
                                                       int32_t contentType) {
  return rankingContent(player.area, ranking, contentType);
}

Ptr<RankingContentDef> YolkmoteUtil::getRankingContent(const UserProfileData& player,
                                                       const RankingDef& ranking,
                                                       int32_t contentType) {
  return rankingContent(player.area, ranking, contentType);
}

int32_t YolkmoteUtil::getDeliverPoint(const UserProfileData& profile, int32_t yolkmoteId,
                                      bool isPresent) {
  for (const int32_t id : UserDataWrapper::eventPart().getRankingIds(true)) {
    const auto points = deliverPoints(GameSetting::def(), id, profile.area, yolkmoteId, isPresent);
    if (points) return *points;
  }
  return 0;
}

bool YolkmoteUtil::isOpenRanking(int32_t contentType) {
  return std::ranges::any_of(UserDataWrapper::eventPart().getRankingIds(true), [&](int32_t id) {
    const auto ranking = GameSetting::getRanking(id);
    return ranking && getRankingContent(*UserDataWrapper::data(), *ranking, contentType);
  });
}

// ---- texts, pages, sounds ------------------------------------------------------------------

std::string YolkmoteUtil::getSystemMailMessage(const SystemMailData& mail) {
  const std::string_view present = SystemMailData::MSG_PREFIX_USER_PRESENT;
  if (!mail.message.starts_with(present)) return mail.message;
  return StringUtil::formatFirst(GameSetting::getUIText("mail.present.yolkmote"),
                                 mail.message.substr(present.size()));
}

std::string YolkmoteUtil::getFriendUnlockConditionText() {
  return StringUtil::formatFirst(GameSetting::getUIText("common.unlock.use.level"),
                                 GameSetting::getInitOtherInt("friend.unlock.lv"));
}

std::string YolkmoteUtil::convertEuro(const std::string& price) {
  if (!price.ends_with("€")) return price;
  std::string result = price;
  const size_t comma = price.find(','), point = price.find('.');
  if (comma != price.npos) result[comma] = '.';
  if (point != price.npos) result[point] = ',';
  return result;
}

bool YolkmoteUtil::decorationEnbale() {
  return hasFeature(FeatureDef::TYPE_ROOM_DECO) &&
         GameSetting::hasScreeningFlag(ScreeningDef::FLAG_DECORATION_ENABLED);
}

void YolkmoteUtil::confirmGameExit() {
  if (Engine::isIosPlatform()) return;
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM,
                      GameSetting::getInitUIText("common.app.quit"), always([](int32_t answer) {
                        if (answer == MessageDialog::RESULT_POSITIVE)
                          quorral::Display::current().quit();
                      }));
}

void YolkmoteUtil::showHelpPage() {
  if (!runtime::device::openInBrowser(GameSetting::getInitOtherText("url.help")))
    MessageDialog::show(MessageDialog::TYPE_MESSAGE, GameSetting::getUIText("browser.error"));
}
void YolkmoteUtil::showInfoPage() {
  WebViewDialog::show(GameSetting::getOtherText("url.info"));
}

namespace {

void playOneOf(const std::vector<const char*>& voices) {
  const double place = runtime::random() * static_cast<double>(voices.size());
  SoundManager::playEffect(voices[static_cast<size_t>(place)]);
}

}  // namespace

void YolkmoteUtil::playFriendSE() {
  playOneOf({SoundEffectConstants::HOME_FRIEND_BUTTON1, SoundEffectConstants::HOME_FRIEND_BUTTON2});
}
void YolkmoteUtil::cameraButtonSE() {
  playOneOf({SoundEffectConstants::HOME_CAMERA_BUTTON1, SoundEffectConstants::HOME_CAMERA_BUTTON2,
             SoundEffectConstants::HOME_CAMERA_BUTTON3, SoundEffectConstants::HOME_CAMERA_BUTTON4});
}

std::array<double, 4> YolkmoteUtil::getCenterPosAndWHOnEngine(const quorral::DisplayObject& object,
                                                              double offsetX, double offsetY) {
  const quorral::Matrix place = object.getTransformationMatrix(Engine::getSceneContainer().get());
  const double width = object.width(), height = object.height();
  return {place.tx - object.pivotX() + width / 2 + offsetX,
          place.ty - object.pivotY() + height / 2 + offsetY, width, height};
}

void YolkmoteUtil::loadByteArray2Texture(const Bytes& picture,
                                         Later<void(Ptr<quorral::Texture>)> callback) {
  runtime::Bitmap::decode(picture, always([callback](const Ptr<runtime::Bitmap>& bitmap) {
                            if (!bitmap) return callback(nullptr);
                            const auto onWhite = std::make_shared<runtime::Bitmap>(
                                bitmap->width(), bitmap->height(), false, 0xFFFFFFFF);
                            onWhite->blend(*bitmap, bitmap->bounds(), 0, 0);
                            callback(quorral::Texture::fromBitmap(onWhite));
                          }));
}

void YolkmoteUtil::registerSnsId(const std::string& snsUserId, int32_t snsType,
                                 const std::string& pictureUrl, const std::string& cachePath,
                                 Later<void(bool)> callback) {
  const auto link = [=] {
    HttpConnector::main().sendRequest(
        PacketUtil::createWithIntAndObject(TuvServletConstants::GENERAL_LINK_SNS, {snsType},
                                           snsUserId),
        always([=](const Value&) {
          UserDataWrapper::data()->linkedId(snsType) = snsUserId;
          callback(true);
        }));
  };
  RsrcManager::getInstance().loadImageDirectly(
      pictureUrl, cachePath, always([=](const Ptr<runtime::Bitmap>& picture) {
        if (!picture) return callback(false);
        DataStorage::getLocalData()->setSnsImageByteArray(snsType, picture->encodePng(), true);
        link();
      }));
}

}  // namespace yolkmote
