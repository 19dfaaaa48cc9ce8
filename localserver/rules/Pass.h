#pragma once

#include "localserver/Call.h"

/// The monthly pass.
namespace yolkmote::server {

/// So that the game, which works the end out by itself, is never the later one.
constexpr int32_t PASS_MARGIN_SECS = 10;

/// One that is paid while another runs begins at that one's end.
void beginPass(Call& call, int32_t id);
/// Posts the day's items of a pass that runs, and ends one that has run out.
void servePass(Call& call);

}  // namespace yolkmote::server
