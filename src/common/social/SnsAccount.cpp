#include "common/social/SnsAccount.h"

#include "common/YolkmoteUtil.h"
#include "data/compati/Constants.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Bitmap.h"
#include "platform/runtime/Json.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/kit/Screen.h"

namespace yolkmote::sns {

namespace {
bool isTwitter(int32_t snsType) {
  return snsType == TuvConstants::SNS_TWITTER;
}
}  // namespace

std::string& linkedId(int32_t snsType) {
  return UserDataWrapper::data()->linkedId(snsType);
}

void ask(const std::string& textKey, Later<void()> yes, Later<void()> no) {
  MessageDialog::show(MessageDialog::TYPE_MESSAGE_CONFIRM, uiText(textKey),
                      always([yes, no](int32_t answer) {
                        answer == MessageDialog::RESULT_POSITIVE ? yes() : no();
                      }));
}

Value objectIn(const runtime::HttpAnswer& answer) {
  try {
    const Value json = answer.ok() ? runtime::parseJson(answer.body) : Value();
    return json.isMap() ? json : Value();
  } catch (const runtime::DataError&) {
    return nullptr;
  }
}

std::vector<std::string> noteFriends(int32_t snsType, const Value& accounts, const char* idField) {
  if (!accounts.isList()) return {};
  std::vector<std::string> ids;
  TextMap<std::string> names;
  for (const Value& account : accounts.asList()) {
    if (!account.isMap() || !account[idField].isText()) continue;
    ids.push_back(account[idField].asText());
    names[ids.back()] = account["name"].toText();
  }
  if (ids.empty()) return ids;
  LocalData& settings = *DataStorage::getLocalData();
  isTwitter(snsType) ? settings.setTwitterNameMap(names) : settings.setFacebookFriendNameMap(names);
  return ids;
}

void link(int32_t snsType, const std::string& id, const std::string& pictureUrl,
          Later<void(bool)> callback) {
  // The id comes from outside, and becomes the name of a file.
  const std::string cachePath =
      (isTwitter(snsType) ? "twitter/" : "facebook/") + runtime::urlEncode(id) + ".png";
  YolkmoteUtil::registerSnsId(id, snsType, pictureUrl, cachePath, std::move(callback));
}

void unlink(int32_t snsType, Later<void()> callback) {
  sendUnderOverlay(PacketUtil::createWithInt(TuvServletConstants::GENERAL_UNLINK_SNS, snsType),
                   always([=](const Value& answer) {
                     linkedId(snsType).clear();
                     if (answer.at(0) == Value(1))
                       UserDataWrapper::data()->snsInterlockType = TuvConstants::SNS_NONE;
                     LocalData& settings = *DataStorage::getLocalData();
                     isTwitter(snsType) ? settings.resetSnsTwitterLink()
                                        : settings.resetFacebookLink();
                     DataStorage::saveLocalData();
                     callback();
                   }));
}

void fetchPicture(int32_t snsType, const std::string& url,
                  Later<void(Ptr<quorral::Texture>)> callback) {
  const auto decoded = always([=](const Ptr<runtime::Bitmap>& picture) {
    if (!picture) return;
    DataStorage::getLocalData()->setSnsImageByteArray(snsType, picture->encodePng(), true,
                                                      callback);
  });
  runtime::http().get(url, always([decoded](const runtime::HttpAnswer& answer) {
                        if (answer.ok()) runtime::Bitmap::decode(answer.body, decoded);
                      }));
}

}  // namespace yolkmote::sns
