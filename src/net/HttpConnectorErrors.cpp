// What the player is told when the server refuses, and the silent login after a closed session.
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Friends.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/FriendPart.h"
#include "data/player/UserDataWrapper.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "util/Logger.h"
#include "util/MessageTypes.h"
#include "util/Program.h"

namespace yolkmote {

using Words = TuvServletConstants;

namespace {
/// A server that keeps closing the sessions it opens would keep the game logging in.
constexpr int32_t SESSIONS_CLOSED_AT_MOST = 2;

bool reportsTouches(const Packet& packet) {
  return std::ranges::any_of(orEmpty(packet.payloadExtra), [](const std::string& extra) {
    return extra.starts_with(Words::SEND_EXTRA_TOUCH);
  });
}

/// An account that has moved to another device leaves its installation id to a new player.
bool isSomebodyElse(const UserData& arrived) {
  return UserDataWrapper::isInitialized() && arrived.uid != player().getUid();
}

}  // namespace

void HttpConnector::handleErrorCode(const RequestPtr& request, const Answer& answer) {
  Logger::warn("error response: {}, sequenceNumber: {}", answer.code,
               static_cast<int32_t>(sequenceNumber_));
  // Whoever waits for the answer still does: his overlay stays.
  if (answer.code == Words::RESPONSE_SESSION_CLOSED && request->packet) return relogin(request);
  hooks_.hideLoading();
  if (answer.code == Words::RESPONSE_MAINTENANCE || answer.code == Words::RESPONSE_CONGESTION) {
    giveBackTouches(request);
    giveBackTouches(interrupted_);
  }

  const bool afterRelogin = afterReloginState_ == RELOGIN_STATE_SEND_PING_SUCCESS ||
                            afterReloginState_ == RELOGIN_STATE_SEND_OTHER;
  afterReloginState_ = RELOGIN_STATE_NONE;
  if (request->sending.refused) return request->sending.refused();
  switch (answer.code) {
    case Words::RESPONSE_MAINTENANCE:
      return showMaintenance();
    case Words::RESPONSE_CONGESTION:
      return showError(GameSetting::getUIText("message.error.congestion"));
    case Words::RESPONSE_REJECT_WITH_MESSAGE:
      return showError(runtime::ByteReader(answer.content).text());
    case Words::RESPONSE_INVALID_REQUEST:
      if (afterRelogin) return leadHome();
      [[fallthrough]];
    case Words::RESPONSE_DECRYPT_ERROR:
      return showError(GameSetting::getUIText("message.error.response_mismatch"));
    default:
      return showError(GameSetting::getUIText("message.error.server_internal"));
  }
}

/// A server that is closed has played nothing.
void HttpConnector::giveBackTouches(const RequestPtr& refused) {
  if (refused && refused->packet && !refused->isInDoubt)
    PacketUtil::giveBackTouches(*refused->packet);
}

Later<void()> HttpConnector::recovery() {
  return guard(this, [this] { hooks_.recover(); });
}

void HttpConnector::showError(const std::string& message) {
  hooks_.showMessage(MessageTypes::TYPE_ERROR, message, guard(this, [this] { hooks_.recover(); }));
}

void HttpConnector::showMaintenance() {
  const auto chosen = [this](int32_t button) {
    button == 0 ? hooks_.showMaintenance(recovery()) : hooks_.recover();
  };
  hooks_.showMessage(MessageTypes::TYPE_CONNECTION_ERROR_ATLOGIN,
                     GameSetting::getUIText("message.error.maintenance"), guard(this, chosen));
}

void HttpConnector::leadHome() {
  if (hooks_.isBeforeHome()) {
    hooks_.showMessage(MessageTypes::TYPE_MESSAGE, GameSetting::getUIText("error.msg.timeout2"),
                       guard(this, [this] { hooks_.recover(); }));
    return;
  }
  hooks_.resetAfterError();
  hooks_.showMessage(MessageTypes::TYPE_MESSAGE, GameSetting::getUIText("error.msg.timeout"),
                     guard(this, [this] { hooks_.returnHome(); }));
}

// ---- silent login --------------------------------------------------------------------------

void HttpConnector::relogin(const RequestPtr& closed) {
  cancelInFlight();
  // When it closes under the request that reloads the player, the first one is still kept.
  if (!interrupted_) interrupted_ = closed;
  if (++interrupted_->sessionsClosed > SESSIONS_CLOSED_AT_MOST) {
    interrupted_ = nullptr;
    return showError(GameSetting::getUIText("message.error.server_internal"));
  }
  loginAgain();
}

void HttpConnector::loginAgain() {
  // What others work on may be done only after this login was given up.
  const auto isCurrent = [this, current = interrupted_] { return interrupted_ == current; };
  const auto reload = [this, isCurrent] {
    if (isCurrent()) reloadPlayer();
  };
  const auto loggedIn = [this, reload](int32_t version) {
    hooks_.updateMasterData(version, guard(this, reload));
  };
  const auto logIn = [this, loggedIn] {
    const std::string& deviceId = DataStorage::getLocalData()->tempIdfv;
    startLogin(std::make_shared<LoginSeries>(LoginSeries{guard(this, loggedIn), deviceId, {}, 0}));
  };
  if (!DataStorage::getLocalData()->tempIdfv.empty()) return logIn();
  hooks_.getDeviceId(guard(this, [isCurrent, logIn](const std::string& deviceId) {
    DataStorage::getLocalData()->tempIdfv = deviceId;
    if (isCurrent()) logIn();
  }));
}

void HttpConnector::reloadPlayer() {
  const auto packet = PacketUtil::createWithIntAndArrayObject(
      Words::GENERAL_RELOGIN, {TimeZoneUtil::epochMillisToOffsetSecs()}, Program::locale());
  start(makeRequest(packet, guard(this, [this](const Value& answer) {
                      if (isSomebodyElse(*answer.at(0).as<UserData>()))
                        return showError(GameSetting::getUIText("message.error.moved"));
                      applyLogin(answer);
                      sendKeptPacket();
                    })));
}

void HttpConnector::applyLogin(const Value& answer, bool withFollowed) {
  const auto record = answer.at(0).as<UserData>();
  const auto& settings = DataStorage::getLocalData();
  // Fresh settings don't know whose device this is: nothing speaks against him.
  const std::string friendKey = UserDataWrapper::toFriendKey(record->encodedUid);
  if (!settings->friendKey.empty() && settings->friendKey != friendKey) {
    DataStorage::forgetAccount();
    DataStorage::resetTwitterToken();
  }
  settings->isTouchStarted = false;
  UserDataWrapper::init(record);
  isLoggedIn_ = true;
  if (withFollowed)
    UserDataWrapper::friendPart().setFollowList(toRecords<UserProfileData>(answer.at(1)));
  hooks_.setServerTimeOffset(answer.at(2).at(0).asInt());
  // After the list, which counts only those whom it names.
  UserDataWrapper::friendPart().setNumFollowers(answer.at(3).at(0).asInt());
  UserDataWrapper::friendPart().setNumFriends(answer.at(3).at(1).asInt());
  for (const Value& friendly : answer.at(4).asList()) {
    player().updateFriendlyData(friendly.as<FriendlyData>());
  }
  settings->friendKey = friendKey;
  if (!player().getPlayerName().empty()) {
    settings->playerName = player().getPlayerName();
    settings->gender = player().getGender();
  }
  DataStorage::saveLocalData();
  hooks_.playerReloaded();
}

void HttpConnector::sendKeptPacket() {
  const RequestPtr kept = std::exchange(interrupted_, nullptr);
  if (!kept) return;
  afterReloginState_ = kept->packet->type == Words::GENERAL_PING ? RELOGIN_STATE_SEND_PING
                                                                 : RELOGIN_STATE_SEND_OTHER;
  kept->packet->relogin = true;
  const RequestPtr request =
      makeRequest(kept->packet, std::move(kept->callback), std::move(kept->sending));
  request->sessionsClosed = kept->sessionsClosed;
  request->isInDoubt = kept->isInDoubt;
  start(request);
  // Touches since then were paid into the record that is gone. The mark has them paid again.
  if (DataStorage::getLocalData()->existsPendingNum())
    sendRequest(PacketUtil::create(Words::GENERAL_PING));
  for (const RequestPtr& waiting : waiting_) {
    if (!reportsTouches(*waiting->packet)) continue;
    waiting->packet->relogin = true;
    ByteWriter body;
    CompatibleDataIO::write(body, waiting->packet);
    waiting->body = body.take();
  }
}

}  // namespace yolkmote
