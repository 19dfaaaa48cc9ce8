// The bonuses for sharing.

#include "data/compati/Results.h"
#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"
#include "localserver/rules/Items.h"

namespace yolkmote::server {

namespace {

constexpr int32_t PICTURE_BONUS = 1, HIDDEN_BONUS = 2;

struct Shares {
  int32_t pictureDay = -1, hiddenDay = -1;  ///< on which each bonus was last taken
  std::vector<int32_t> dialogBonuses;       ///< that were taken
  KEPT(Shares, pictureDay, hiddenDay, dialogBonuses)
};

/// `day` is when he last took it.
bool isOffered(Call& call, int32_t id, int32_t day) {
  return day != today() && call.master.shareBonusMap.contains(id);
}

Value grantBonus(Call& call, int32_t id) {
  Value::List results;
  for (const auto& item : contentsOf(call, *call.master.shareBonusMap.at(id)->item)) {
    results.push_back(grantOrPost(call, *item, call.inHisLanguage("server.present.share")));
  }
  return results;
}

/// A creature's card is answered with the bonus's id, the camera with its item.
Value pictureBonus(Call& call) {
  if (!isOffered(call, PICTURE_BONUS, call.kept<Shares>().pictureDay)) return nullptr;
  if (!call.numbers().empty() && call.number() != 0) return Value::List{PICTURE_BONUS};
  return Value::List{call.master.shareBonusMap.at(PICTURE_BONUS)->item};
}

Value sharedPicture(Call& call) {
  int32_t& day = call.kept<Shares>().pictureDay;
  if (!isOffered(call, PICTURE_BONUS, day)) return nullptr;
  day = today();
  return grantBonus(call, PICTURE_BONUS);
}

Value hiddenBonus(Call& call) {
  if (!isOffered(call, HIDDEN_BONUS, call.kept<Shares>().hiddenDay)) return nullptr;
  return Value::List{HIDDEN_BONUS};
}

Value sharedHidden(Call& call) {
  int32_t& day = call.kept<Shares>().hiddenDay;
  if (!isOffered(call, HIDDEN_BONUS, day)) return nullptr;
  day = today();
  return grantBonus(call, HIDDEN_BONUS);
}

bool offersDialogBonus(Call& call, int32_t id) {
  return call.master.shareBonusMap.contains(id) &&
         std::ranges::count(call.kept<Shares>().dialogBonuses, id) == 0;
}

Value dialogBonus(Call& call) {
  const int32_t id = call.number();
  return offersDialogBonus(call, id) ? Value::List{id} : Value::List{0, id};
}

Value sharedDialog(Call& call) {
  const int32_t id = call.number(1);
  if (!offersDialogBonus(call, id)) return nullptr;
  call.kept<Shares>().dialogBonuses.push_back(id);
  return grantBonus(call, id);
}

}  // namespace

void sharesTopic(Topic& topic) {
  topic.answer(Words::PACKET_TRIED_SHARE, nothing);
  topic.answer(Words::PACKET_GET_SHARE_BONUS_PARAM, pictureBonus);
  topic.answer(Words::PACKET_SHARED, sharedPicture);
  topic.answer(Words::HOME_GET_HIDE_YOLKO_SHARE_BONUS, hiddenBonus);
  topic.answer(Words::HOME_HIDE_YOLKO_SHARE, sharedHidden);
  topic.answer(Words::GENERAL_GET_DIALOG_SHARE_BONUS, dialogBonus);
  topic.answer(Words::GENERAL_SHARED_DIALOG, sharedDialog);
  topic.order("neverShared", [](Call& call) { call.kept<Shares>() = {}; });
}

}  // namespace yolkmote::server
