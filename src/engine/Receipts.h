#pragma once

#include <string>

#include "platform/runtime/Later.h"

/// A paid purchase stays in the phone's store until the server has accepted it, and the store
/// brings it again at each login. The device only lists what is still to be sent.
namespace yolkmote::receipts {

constexpr int32_t ACCEPTED = 0;
/// The store can't verify a receipt at the moment; it is kept for a later try.
constexpr int32_t LATER = 21005;

/// Stores a receipt of iOS for the present player; false when it is in memory only.
bool keep(const std::string& receipt);

/// `answered` gets the server's last word on that receipt, as soon as it comes and before anything
/// is shown.
void whenAnswered(const std::string& receipt, runtime::Later<void(int32_t code)> answered);

/// The server has answered for that receipt. Hands back who was waiting for it.
runtime::Later<void(int32_t code)> forget(const std::string& receipt);

}  // namespace yolkmote::receipts
