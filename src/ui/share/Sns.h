#pragma once

#include <string>
#include <vector>

namespace yolkmote {

class Parts;

/// Where a share goes, by the numbers that the server knows.
enum class Sns { TWITTER, INSTAGRAM, LINE, FACEBOOK, KAKAO, PLURK, WEIBO, WECHAT };

/// Those that the player's language is offered, in their order; five at most.
std::vector<Sns> offeredSns();
/// Its word in the names of pictures and texts.
std::string snsTypeText(Sns sns);
/// Empty for one that has none.
std::string hashtagOf(Sns sns);
/// Dresses a part "share.button".
void showSns(Parts& parts, const std::string& button, Sns sns);

}  // namespace yolkmote
