#pragma once

#include "data/compati/RecordClasses.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Object.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;

/// Shows the mails that the server wants shown as dialogs.
class DialogSystemMailChecker {
 public:
  /// Works off the queue of mails, oldest first.
  static void checkDialogMail(Later<void()> finishCallback = {});
  /// Shows one mail; `callback` goes on from there, unless the mail leads to another screen.
  static void processDialogMail(const Ptr<SystemMailData>& mail, Later<void()> callback = {});
  /// Goes on with a mail that had sent the player to the browser.
  static void onFocusGained();
  /// The callback runs once, at the next return to the game, unless another takes its place or the
  /// player's record is rebuilt before.
  static void setFocusGainedCallback(Later<void()> callback);
  /// At a recovery: a mail whose page is open never goes on.
  static void abandon();
};

}  // namespace yolkmote
