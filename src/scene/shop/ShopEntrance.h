#pragma once

namespace yolkmote {

/// Asks whether to go to the shop, which then opens on its useful items.
void offerUsefulShop();

}  // namespace yolkmote
