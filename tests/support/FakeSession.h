#pragma once

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/TuvServletConstants.h"
#include "net/HttpConnector.h"
#include "support/FakeHttp.h"

/// A game server that the test plays for the main connector, in plain text.
class FakeSession {
 public:
  ~FakeSession() { yolkmote::HttpConnector::shutdown(); }

  void login() {
    using runtime::Value;
    yolkmote::HttpConnector::main().login({}, "device");
    const Value::List codes = {yolkmote::TuvServletConstants::ENTRANCE_RESPONSE_OK, 1, 1};
    answer(Value::List{codes, "session", runtime::Bytes(16, 1), "http://files.test/"});
  }

  /// Answers the last request.
  void answer(const runtime::Value& value) {
    runtime::ByteWriter body;
    body.u8(static_cast<uint8_t>(yolkmote::TuvServletConstants::RESPONSE_PLAIN));
    yolkmote::CompatibleDataIO::writeAny(body, value);
    http.answer(body.take());
    http.update();
  }

  FakeHttp http;
};
