#pragma once

namespace yolkmote {

/// Ties together what must not know each other: gives the way to the server its dialogs and
/// screens, and the log its way to the server.
void wireGame();

}  // namespace yolkmote
