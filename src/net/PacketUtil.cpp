#include "net/PacketUtil.h"

#include "data/compati/Packet.h"

namespace yolkmote {

using runtime::Ptr;
using runtime::Value;

Ptr<Packet> PacketUtil::create(int32_t type) {
  auto packet = std::make_shared<Packet>();
  packet->type = type;
  return packet;
}

Ptr<Packet> PacketUtil::createWithInt(int32_t type, std::vector<int32_t> numbers) {
  auto packet = create(type);
  packet->payloadInt = std::move(numbers);
  return packet;
}

namespace {
void setObjects(Packet& packet, const Value& object) {
  packet.payloadObj0 = object.isList() ? object.at(0) : object;
  if (object.isList()) packet.payloadObj1 = object.at(1);
}
}  // namespace

Ptr<Packet> PacketUtil::createWithObject(int32_t type, const Value& object) {
  auto packet = create(type);
  setObjects(*packet, object);
  return packet;
}

Ptr<Packet> PacketUtil::createWithIntAndObject(int32_t type, std::vector<int32_t> numbers,
                                               const Value& object) {
  auto packet = createWithInt(type, std::move(numbers));
  packet->payloadObj0 = object;
  return packet;
}

Ptr<Packet> PacketUtil::createWithIntAndArrayObject(int32_t type, std::vector<int32_t> numbers,
                                                    const Value& object) {
  auto packet = createWithInt(type, std::move(numbers));
  setObjects(*packet, object);
  return packet;
}

}  // namespace yolkmote
