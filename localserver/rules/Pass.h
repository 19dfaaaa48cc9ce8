#pragma once

#include "localserver/Call.h"

/// The monthly pass.
namespace yolkmote::server {

/// One that begins while another runs makes that one longer.
void beginPass(Call& call, const Ptr<MonthlyPremiumBonusDef>& terms);
/// Posts the items of each day since the last visit, and ends a pass that has run out.
void servePass(Call& call);
/// Until when it runs, and until when the game offers another.
void tellPass(Call& call);

}  // namespace yolkmote::server
