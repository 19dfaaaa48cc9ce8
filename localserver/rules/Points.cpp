#include "localserver/rules/Points.h"

#include "localserver/Topic.h"
#include "localserver/rules/Calendar.h"

namespace yolkmote::server {

namespace {

struct Points {
  IdMap<int32_t> byRound;
  KEPT(Points, byRound)
};

}  // namespace

void addPoints(Call& call, int32_t points) {
  call.kept<Points>().byRound[thisRound()] += points;
  call.tellExtra(
      Value::List{Words::RESPONSE_EXTRA_RANKING_POINT_ADD, rankingOf(thisRound()), points});
}

}  // namespace yolkmote::server
