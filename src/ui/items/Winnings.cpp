/*
 * Holds the results of an answer until they are credited to the player data that was current when
 * they came. credit() can be reached directly, through settle() or from the destructor; whichever
 * comes first takes the owner out of owedTo_, and later calls find none.
 */
#include "ui/items/Winnings.h"

#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "ui/items/ConvertDialog.h"

namespace yolkmote {

Winnings::Winnings(std::vector<Ptr<GetItemResult>> results)
    : results_(std::move(results)), owedTo_(UserDataWrapper::data()) {
  // The rest of the code dereferences results and their items without a check and relies on this.
  std::erase_if(results_, [](const auto& result) { return !result || !result->item; });
}

Winnings::~Winnings() {
  if (Engine::ifRunning()) Engine::attempt([this] { credit(); });
}

void Winnings::credit() {
  const auto owner = std::exchange(owedTo_, {}).lock();
  if (!owner || owner != UserDataWrapper::data()) return;
  for (const auto& result : results_) {
    if (!result->toMail) player().addItem(*result->item, result->param);
  }
}

Later<void()> Winnings::settle(Ptr<Winnings> winnings, Later<void()> callback) {
  return always([winnings, callback] {
    ConvertDialog::Params conversions;
    for (const auto& result : winnings->results_) {
      if (!result->toMail) conversions.push_back(result->param.maybe<ConvertParam>());
    }
    // Without a conversion this calls back at once, so the credit follows directly.
    ConvertDialog::show(conversions, always([winnings, callback] {
                          winnings->credit();
                          callback();
                        }));
  });
}

}  // namespace yolkmote
