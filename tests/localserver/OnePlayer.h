#pragma once

#include <gtest/gtest.h>

#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "support/LocalServer.h"
#include "support/TestFolder.h"

using namespace yolkmote;
using Words = TuvServletConstants;
using Ints = std::vector<int32_t>;

inline const std::string ME(36, 'm');
constexpr int64_t DAY = 86'400'000;
/// Noon in Japan, on the first day of an even round.
constexpr int64_t START = 1'262'271'600'000 + 800 * 7 * DAY + DAY / 2;

inline Ptr<Packet> packet(int32_t type, Ints numbers = {}, Value object = {}) {
  const auto made = std::make_shared<Packet>();
  made->type = type;
  made->payloadInt = std::move(numbers);
  made->payloadObj0 = std::move(object);
  return made;
}

/// A player of the sample world who speaks with the server by plain requests.
class OnePlayer : public testing::Test {
 protected:
  OnePlayer() : server({.data = folder.place()}) { setClock(0); }

  void setClock(int64_t millis) { server.order({{"now", std::to_string(START + millis)}}); }
  Value order(runtime::HttpForm orders) {
    orders.insert(orders.begin(), {"player", ME});
    return server.order(orders);
  }
  Ptr<UserData> record() { return order({{"record", ""}}).as<UserData>(); }
  Value ask(const Ptr<Packet>& packet) {
    const Value reply = server.ask(ME, packet);
    extras = reply.at(1).asList();
    return reply.at(0);
  }
  Value ask(int32_t type, Ints numbers = {}) { return ask(packet(type, std::move(numbers))); }
  void logIn(int32_t type = Words::GENERAL_INIT_AT_LOGIN) { ask(packet(type, {0}, "en")); }

  /// Of the last answer: the list that begins with the key, or what follows the key in a text.
  Value told(const std::string& key) const {
    for (const Value& extra : extras) {
      if (extra.isList() && extra.at(0) == Value(key)) return extra;
      if (extra.isText() && extra.asText().starts_with(key))
        return extra.asText().substr(key.size());
    }
    return nullptr;
  }

  TestFolder folder;
  LocalServer server;
  Value::List extras;
};
