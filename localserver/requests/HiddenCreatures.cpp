// The small visitor who hides in the home.

#include "data/compati/Results.h"
#include "localserver/Topic.h"
#include "localserver/rules/Abilities.h"
#include "localserver/rules/Chance.h"
#include "localserver/rules/Items.h"
#include "localserver/rules/Progress.h"

namespace yolkmote::server {

namespace {

struct Hidden {
  int32_t kind = 0;                ///< 0: nobody hides
  std::optional<int32_t> ordered;  ///< who hides at the next entry, in place of chance
  KEPT(Hidden, kind, ordered)
};

constexpr int32_t HIDDEN_KINDS = 7, ENTRIES_A_HIDDEN_ONE = 5, GUIDES_KIND = 2;

void hide(Call& call, int32_t kind) {
  call.kept<Hidden>().kind = kind;
  call.tell(Words::RESPONSE_EXTRA_HIDE_YOLKO, kind);
}

void maybeHide(Call& call) {
  if (!hasFinishedTutorial(call)) return;
  if (auto& ordered = call.kept<Hidden>().ordered) {
    if (*ordered > 0) hide(call, std::exchange(*ordered, 0));
    return;
  }
  const int32_t percent = 100 + abilityPercent(call, AbilityParam::KIND_HIDDEN_PROB);
  if (oneIn("hidden", std::max(ENTRIES_A_HIDDEN_ONE * 100 / percent, 1)))
    hide(call, draw("hiddenKind", 1, HIDDEN_KINDS));
}

Value hideForGuide(Call& call) {
  require(noticeState(call, NoticeFlagData::NOTICE_HIDE_YOLKO_GUIDE) == NoticeFlagData::FLAG_SET,
          "the guide isn't talking of it");
  hide(call, GUIDES_KIND);
  return nullptr;
}

Value findHidden(Call& call) {
  if (std::exchange(call.kept<Hidden>().kind, 0) == 0) return nullptr;
  std::vector<ItemParam> usefuls;
  for (const auto& [id, def] : call.master.usefulMap) {
    if (def->price && def->price->kind == ItemParam::KIND_MONEY) usefuls.push_back(useful(id));
  }
  const ItemParam prize = !usefuls.empty() && oneIn("hiddenUseful", 3)
                              ? pick("useful", usefuls)
                              : money(50 * std::max(call.data().rank, 1));
  return grantOrPost(call, prize, call.inHisLanguage("server.present.hidden"));
}

}  // namespace

void hiddenCreaturesTopic(Topic& topic) {
  topic.after(Words::GENERAL_ENTER_HOME, maybeHide);
  topic.answer(Words::GENERATE_HIDE_YOLKO_4GUIDE, hideForGuide);
  topic.answer(Words::HOME_HIDE_YOLKO, findHidden);
  // KIND: hides at the next entry, or nobody for 0; from then on nobody does by chance
  topic.order("hiding", [](Call& call) { call.kept<Hidden>().ordered = call.number(); });
}

}  // namespace yolkmote::server
