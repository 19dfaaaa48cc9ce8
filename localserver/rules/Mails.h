#pragma once

#include "data/compati/Friends.h"
#include "data/compati/Mails.h"
#include "localserver/Call.h"

/// What waits for a player. His game is told the counts by itself.
namespace yolkmote::server {

using Mails = std::vector<Ptr<SystemMailData>>;

/// Gives the mail its key and its time. A present or an information goes to the box; a dialog mail
/// is shown once, when the player next comes home.
void post(Call& call, SystemMailData mail);
/// Its title and message become fields of a JSON message, beside those given.
void putTextsIntoJson(SystemMailData& mail, Value::Map fields = {});
void postPresent(Call& call, const ItemParam& item, const std::string& title);

/// The presents and informations, oldest first, without those that have run out, which no unread
/// information does. A present of what he owns by now, or nobody can own any more, has become sub
/// metal.
Mails& box(Call& call);
Mails& dialogMails(Call& call);

/// What friends have done for the player and he has not seen yet, oldest first. Of a friend it
/// holds only the public id.
struct FriendsDeeds {
  std::vector<Ptr<AssistInfo>> assists;
  std::vector<Ptr<UserPresentMoneyData>> money;
  KEPT(FriendsDeeds, assists, money)
};

}  // namespace yolkmote::server
