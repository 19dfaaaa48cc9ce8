#pragma once

namespace yolkmote {

/// Shows the mails that the server wants shown as dialogs.
class DialogSystemMailChecker {
 public:
  /// Goes on with a mail that had sent the player to the browser.
  static void onFocusGained();
};

}  // namespace yolkmote
