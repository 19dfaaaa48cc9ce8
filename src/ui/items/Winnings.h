#pragma once

#include "data/compati/ItemParam.h"
#include "data/compati/Results.h"
#include "platform/runtime/Later.h"

namespace yolkmote {

struct UserData;

/// What an answer has given and the player's record doesn't hold yet. It is credited exactly once:
/// by credit(), or when its last holder goes, as a popup does that is left by the room button.
/// A record that a later login has brought holds it already, and gets nothing.
class Winnings {
 public:
  explicit Winnings(std::vector<Ptr<GetItemResult>> results);
  Winnings(const Winnings&) = delete;
  ~Winnings();

  const std::vector<Ptr<GetItemResult>>& results() const { return results_; }
  /// Leaves out what went to the present box.
  void credit();
  /// What follows a popup: the notice of conversions, the credit, and then the callback.
  static runtime::Later<void()> settle(Ptr<Winnings> winnings, runtime::Later<void()> callback);

 private:
  std::vector<Ptr<GetItemResult>> results_;
  runtime::Weak<UserData> owedTo_;
};

}  // namespace yolkmote
