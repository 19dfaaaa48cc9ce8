/*
 * Plays the server's side of a session over FakeHttp: login() lets the connector ask and hands it
 * a session and key, packet() decrypts what it sent last, and answer() replies at once.
 */
#pragma once

#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "net/HttpConnector.h"
#include "platform/runtime/Crypto.h"
#include "platform/runtime/Shutdown.h"
#include "support/FakeHttp.h"

/// A game server that the test plays for the main connector. It answers in plain text.
class FakeSession {
 public:
  using Value = runtime::Value;

  // Runs before the members are destroyed, so the HTTP client is still installed during the
  // shutdown.
  ~FakeSession() { runtime::shutDown(); }

  void login() {
    yolkmote::HttpConnector::main().login({}, "device");
    const Value::List codes = {yolkmote::TuvServletConstants::ENTRANCE_RESPONSE_OK, 1, 1};
    answer(Value::List{codes, "session", KEY, "http://files.test/"});
  }

  /// The last request of the session.
  runtime::Ptr<yolkmote::Packet> packet() const {
    yolkmote::AESEncryptor cipher;
    cipher.setKeyBytes(KEY);
    // The packet is in the form field "e", encrypted and then in base64. A request without that
    // field gives null.
    for (const auto& [name, value] : http.last().request().form) {
      if (name != "e") continue;
      const runtime::Bytes body = cipher.decrypt(runtime::fromBase64(value));
      yolkmote::RecordReader reader(body);
      return yolkmote::CompatibleDataIO::read(reader).as<yolkmote::Packet>();
    }
    return nullptr;
  }

  /// Answers the last request.
  void answer(const Value& value, const Value& extras = {}) {
    runtime::ByteWriter body;
    // The first byte says that the rest isn't encrypted. The value follows, and the extras only if
    // there are some.
    body.u8(static_cast<uint8_t>(yolkmote::TuvServletConstants::RESPONSE_PLAIN));
    yolkmote::CompatibleDataIO::writeAny(body, value);
    if (!extras.isNull()) yolkmote::CompatibleDataIO::writeAny(body, extras);
    http.answer(body.take());
    http.update();
  }

  FakeHttp http;

 private:
  // Handed out by login() and used again by packet(); both must have the same.
  inline static const runtime::Bytes KEY = runtime::Bytes(16, 1);
};
