#include "ui/share/Sns.h"

#include "engine/Engine.h"
#include "ui/kit/Parts.h"

namespace yolkmote {

namespace {

constexpr struct {
  const char *type, *hashtag;
} WORDS[] = {{"twitter", "twitter"}, {"instagram", "instagram"}, {"line", "line"},
             {"fb", "facebook"},     {"kakao", nullptr},         {"plurk", "plurk"},
             {"weibo", "weibo"},     {"wechat", nullptr}};

}  // namespace

std::vector<Sns> offeredSns() {
  using enum Sns;
  const std::string& locale = Engine::getLocale();
  if (locale == "ja") return {TWITTER, INSTAGRAM, LINE, FACEBOOK};
  if (locale == "ko") return {FACEBOOK, INSTAGRAM, KAKAO, TWITTER};
  if (locale == "tw") return {PLURK, FACEBOOK, INSTAGRAM, LINE, TWITTER};
  if (locale == "cn") return {INSTAGRAM, WECHAT, FACEBOOK, WEIBO, TWITTER};
  return {TWITTER, INSTAGRAM, FACEBOOK};
}

std::string snsTypeText(Sns sns) {
  return WORDS[static_cast<size_t>(sns)].type;
}

std::string hashtagOf(Sns sns) {
  const char* word = WORDS[static_cast<size_t>(sns)].hashtag;
  return word ? uiText(std::string("common.hashtag.") + word) : "";
}

void showSns(Parts& parts, const std::string& button, Sns sns) {
  parts.setPicture(button + ".icon", "ar0@btn_" + snsTypeText(sns));
  parts.setText(button + ".text", uiText("share.sns." + snsTypeText(sns)));
}

}  // namespace yolkmote
