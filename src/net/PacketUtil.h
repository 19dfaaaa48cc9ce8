#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/runtime/Value.h"

namespace yolkmote {

struct Packet;

/// Makes request packets and attaches what waits to be sent along.
class PacketUtil {
 public:
  /// Once somebody is logged in, every packet asks the source, and carries what it tells after all
  /// else, in the order of these calls.
  static void alsoSend(std::function<std::vector<std::string>()> source);

  /// The touches that a packet reports go out with the next one instead. Only for a packet that was
  /// never played.
  static void giveBackTouches(Packet& packet);

  static runtime::Ptr<Packet> create(int32_t type);
  static runtime::Ptr<Packet> createWithInt(int32_t type, int32_t number) {
    return createWithInt(type, std::vector<int32_t>{number});
  }
  static runtime::Ptr<Packet> createWithInt(int32_t type, std::vector<int32_t> numbers);
  /// The first two elements of a list become the two payloads; anything else is the first.
  static runtime::Ptr<Packet> createWithObject(int32_t type, const runtime::Value& object);
  static runtime::Ptr<Packet> createWithIntAndObject(int32_t type, std::vector<int32_t> numbers,
                                                     const runtime::Value& object);
  static runtime::Ptr<Packet> createWithIntAndArrayObject(int32_t type,
                                                          std::vector<int32_t> numbers,
                                                          const runtime::Value& object);
};

}  // namespace yolkmote
