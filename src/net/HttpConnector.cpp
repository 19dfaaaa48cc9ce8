// Requests of a session: their order, numbers, second tries and answers.
#include "net/HttpConnector.h"

#include "data/GameSetting.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "data/device/DataStorage.h"
#include "data/player/UserDataWrapper.h"
#include "net/ApplicationSettings.h"
#include "net/ResponseMismatchError.h"
#include "platform/quorral/core/Display.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Shutdown.h"
#include "util/Logger.h"
#include "util/MessageTypes.h"
#include "util/ObjectUtil.h"
#include "util/Program.h"

namespace yolkmote {

using runtime::HttpAnswer;
using Words = TuvServletConstants;

namespace {

constexpr double RETRY_TIME = 7, CONFIRM_RETRY_TIME = 18;  // seconds
constexpr double WAITING_CHECK = 0.03, SUSPENSION_CHECK = 0.2;

runtime::Lasting<HttpConnector> connector;

/// Takeover codes give the account to whoever knows them; everything else may be logged.
bool isSecret(const Packet* packet) {
  return !packet || packet->type == Words::GENERAL_REQUEST_TAKEOVER_CODE ||
         packet->type == Words::GENERAL_CHECK_TAKEOVER_CODE;
}

std::string print(const MaybeList<int32_t>& numbers) {
  return numbers ? Value(Value::List(numbers->begin(), numbers->end())).print() : "null";
}

}  // namespace

HttpConnector& HttpConnector::main() {
  return *connector;
}

HttpConnector::HttpConnector(ConnectorHooks hooks)
    : hooks_(std::move(hooks)), servletHost_(ApplicationSettings::getDefaultServletHost()) {}

HttpConnector::~HttpConnector() {
  if (inFlight_) end(inFlight_);
}

void HttpConnector::setExtraResponseCallback(std::function<bool(const Value&)> handler) {
  extraResponseCallback_ = std::move(handler);
}

void HttpConnector::sendTraceLog(const std::string& line) {
  const auto failed = [line](const HttpAnswer& answer) {
    // Only printed: a posted line would fail in its turn.
    if (!answer.ok()) {
      runtime::device::debugPrint("sendTraceLog failed. IO_ERROR " + answer.message + "\n" + line);
    }
  };
  runtime::http().post(main().servletUrl("report"),
                       {{Words::REQUEST_PARAM_UID, runtime::toText(player().getUid())},
                        {Words::REQUEST_PARAM_UIID, DataStorage::getUiid()},
                        {Words::REQUEST_PARAM_LOG, line}},
                       runtime::always(failed));
}

// ---- sending -------------------------------------------------------------------------------

void HttpConnector::sendRequest(Ptr<Packet> packet, Callback callback, Sending sending) {
  if (sessionId_.empty()) throw std::logic_error("a request before the login");
  const RequestPtr request =
      makeRequest(std::move(packet), std::move(callback), std::move(sending));
  if (isFree()) return start(request);
  Logger::debug("request {} waits", request->sequence);
  waiting_.push_back(request);
  if (waiting_.size() == 1) waitForTurn([this] { startNextWaiting(); });
}

HttpConnector::RequestPtr HttpConnector::makeRequest(Ptr<Packet> packet, Callback callback,
                                                     Sending sending) {
  const auto request = std::make_shared<Request>();
  request->servlet = "main";
  request->callback = std::move(callback);
  request->sending = std::move(sending);
  request->sequence = ++sequenceNumber_;
  packet->sequence = sequenceNumber_;
  Logger::debug("sendRequest {}, type={}, payloadInt={}", request->sequence, packet->type,
                print(packet->payloadInt));
  ByteWriter body;
  CompatibleDataIO::write(body, packet);
  request->body = body.take();
  request->packet = std::move(packet);
  return request;
}

void HttpConnector::startNextWaiting() {
  if (!inFlight_ && !interrupted_) {
    const RequestPtr next = waiting_.front();
    waiting_.pop_front();
    start(next);
  }
  if (!waiting_.empty()) waitForTurn([this] { startNextWaiting(); });
}

void HttpConnector::waitForTurn(std::function<void()> retry) {
  delay(WAITING_CHECK, [this, retry, dropped = dropped_] {
    if (dropped == dropped_) retry();
  });
}

void HttpConnector::logOut() {
  isLoggedIn_ = false;
  ++dropped_;
  waiting_.clear();
}

void HttpConnector::start(const RequestPtr& request) {
  inFlight_ = request;
  if (request->packet) {
    // The session may have changed while the request waited.
    request->form = {{Words::REQUEST_PARAM_SESSION, sessionId_},
                     {Words::REQUEST_PARAM_ENCRYPTED, encryptor_.encryptForBase64(request->body)}};
  }
  open(request);
}

void HttpConnector::open(const RequestPtr& request) {
  post(request, false);
  if (!request->packet || request->sending.forwardTitle) return;
  const auto resend = [this, request] {
    Logger::debug("doRequest retry {}", request->sequence);
    post(request, true);
  };
  request->timers = {delay(RETRY_TIME, resend),
                     delay(CONFIRM_RETRY_TIME, [this, request] { askToRetry(request); })};
}

void HttpConnector::post(const RequestPtr& request, bool isResend) {
  lastResponseCode_ = -1;
  isServerReached_ = false;
  request->isInDoubt |= !request->calls.empty();
  const uint32_t opened = runtime::getTimer();
  const std::string url = servletUrl(request->servlet);
  Logger::debug("request.url {}", url);
  request->calls.push_back(runtime::http().post(
      url, request->form,
      guard(this, [this, request, isResend, opened](const HttpAnswer& received) {
        if (received.ok()) return receive(request, received, isResend);
        const auto millis = static_cast<int32_t>(runtime::getTimer() - opened);
        connectionLost(request, received.message + " time: " + runtime::toText(millis));
      })));
}

void HttpConnector::askToRetry(const RequestPtr& request) {
  const auto chosen = [this, request, wasLocked = hooks_.isInputLocked()](int32_t button) {
    if (button != 0) return hooks_.recover();
    if (request != inFlight_) return;
    request->locksInput = wasLocked;
    if (wasLocked) hooks_.lockInput(true);
    open(request);
  };
  hooks_.showMessage(MessageTypes::TYPE_CONNECTION_ERROR,
                     GameSetting::getUIText("message.connection.error"), guard(this, chosen));
}

void HttpConnector::end(const RequestPtr& request) {
  for (const auto& timer : std::exchange(request->timers, {})) timer->cancel();
  for (const auto& call : std::exchange(request->calls, {})) call->cancel();
  if (std::exchange(request->locksInput, false)) hooks_.lockInput(false);
  if (inFlight_ == request) inFlight_ = nullptr;
}

bool HttpConnector::cancel() {
  interrupted_ = nullptr;
  return cancelInFlight();
}

bool HttpConnector::cancelInFlight() {
  lastResponseCode_ = -1;
  ++sequenceNumber_;
  if (!inFlight_) return false;
  end(RequestPtr(inFlight_));
  return true;
}

// ---- answers -------------------------------------------------------------------------------

void HttpConnector::connectionLost(const RequestPtr& request, const std::string& why) {
  Logger::warn("IO_ERROR {}", why);
  afterReloginState_ = RELOGIN_STATE_NONE;
  if (request != inFlight_) return;
  if (request->sending.forwardTitle) {
    end(request);
    whenAwake([this] { hooks_.recover(); });
  } else if (!request->packet) {
    end(request);
    request->lost();
  }
}

void HttpConnector::receive(const RequestPtr& request, const HttpAnswer& received, bool isResend) {
  const Answer answer = unwrap(received.body);
  lastResponseCode_ = answer.code;
  isServerReached_ = true;
  if (request != inFlight_ || (isResend && answer.code < 0)) return;
  if (answer.code == Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE && !answer.broken &&
      answer.content.front() != request->sequence) {
    Logger::debug("an answer to {} came for {}", static_cast<int32_t>(answer.content.front()),
                  request->sequence);
    return;
  }
  // A packet makes room for the next at once. A login keeps its place until its next step begins.
  if (request->packet) end(request);
  const auto handle = [this, request, answer] {
    if (!request->packet) {
      if (request != inFlight_) return;
      end(request);
    }
    handleComplete(request, answer);
  };
  Program::isMobile() ? handle() : whenAwake(handle);
}

HttpConnector::Answer HttpConnector::unwrap(const runtime::Bytes& received) const {
  Answer answer{.code = -1, .content = {}, .broken = {}};
  try {
    if (received.empty()) throw runtime::DataError("an empty answer");
    answer.code = static_cast<int8_t>(received.front());
    answer.content.assign(received.begin() + 1, received.end());
    if (answer.code == Words::RESPONSE_ENCRYPTED ||
        answer.code == Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE) {
      answer.content = encryptor_.decrypt(answer.content);
      if (answer.content.empty()) throw runtime::DataError("an answer without content");
    }
  } catch (const std::exception&) {
    answer.broken = std::current_exception();
  }
  return answer;
}

void HttpConnector::handleComplete(const RequestPtr& request, const Answer& answer) {
  try {
    if (answer.broken) std::rethrow_exception(answer.broken);
    answer.code < 0 ? handleErrorCode(request, answer) : handleValue(request, answer);
  } catch (const std::exception& error) {
    Logger::warn("handleComplete failed: {}", error);
    showError(GameSetting::getUIText("message.error.response_mismatch"));
  }
}

void HttpConnector::handleValue(const RequestPtr& request, const Answer& answer) {
  RecordReader reader(answer.content);
  const bool isNumbered = answer.code == Words::RESPONSE_ENCRYPTED_WITH_SEQUENCE;
  if (isNumbered) reader.skip(1);
  const Value value = CompatibleDataIO::read(reader);
  Logger::debug("__HttpConnector#handleComplete seq: {}, {}, {}",
                isNumbered ? request->sequence : -1,
                isSecret(request->packet.get()) ? "(not shown)" : value.print(),
                static_cast<int32_t>(reader.position()));
  Value extras;
  if (reader.remaining() > 0) {
    extras = CompatibleDataIO::read(reader);
    Logger::debug("___HttpConnector#handleComplete extra {}", extras);
    if (!extras.isList()) throw ResponseMismatchError("responseObjExtra " + extras.print());
  }
  afterReloginState_ = afterReloginState_ == RELOGIN_STATE_SEND_PING
                           ? RELOGIN_STATE_SEND_PING_SUCCESS
                           : RELOGIN_STATE_NONE;
  if (request->sending.extrasFirst) handleExtras(*request, value, extras);
  std::exchange(request->callback, {})(value);
  if (!request->sending.extrasFirst) handleExtras(*request, value, extras);
}

void HttpConnector::handleExtras(const Request& request, const Value& value, const Value& extras) {
  const auto handler = extraResponseCallback_;
  if (!handler || extras.isNull()) return;
  for (const Value& extra : extras.asList()) {
    if (handler(extra)) continue;
    if (isSecret(request.packet.get())) {
      Logger::error("UserData not set yet: {}", request.sequence);
    } else {
      Logger::error("UserData not set yet: {}", request.sequence, value,
                    ObjectUtil::concatString(value));
    }
  }
}

// ---- time ----------------------------------------------------------------------------------

Ptr<quorral::DelayedCall> HttpConnector::delay(double seconds, std::function<void()> call) {
  auto& clock = hooks_.clock ? *hooks_.clock : quorral::Display::current().juggler();
  return clock.delayCall(guard(this, std::move(call)), seconds);
}

void HttpConnector::whenAwake(std::function<void()> call) {
  if (!hooks_.isSuspended()) return call();
  delay(SUSPENSION_CHECK, [this, call] { whenAwake(call); });
}

}  // namespace yolkmote
