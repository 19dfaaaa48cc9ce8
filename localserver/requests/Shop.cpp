// The shops and the store.
#include "localserver/Topic.h"

namespace yolkmote::server {

namespace {

/// The simulated store starts with any key.
Value tellStoreKey(Call&) {
  return Value::List{"simulated"};
}

}  // namespace

void shopTopic(Topic& topic) {
  topic.answer(Words::PACKET_GET_ANDROID_PUBLIC_KEY, tellStoreKey);
}

}  // namespace yolkmote::server
