#include "common/DialogMail.h"

#include <span>

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/Mails.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "net/ApplicationSettings.h"
#include "platform/runtime/ByteStream.h"
#include "platform/runtime/Http.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Text.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

using runtime::toInt;
using Text = const std::string&;

std::string filledIn(Text text) {
  return runtime::replaceFirst(runtime::replaceFirst(text, "%FRIENDKEY%", player().getFriendKey()),
                               "{server}", ApplicationSettings::siteUrl());
}

std::string lookedUp(Text text) {
  return text.starts_with('%') ? GameSetting::getUIText(text) : text;
}

struct Key {
  std::string_view word;
  void (*apply)(DialogMail& mail, Text value);
  bool isJsonField = false;
};

constexpr Key KEYS[] = {
    {"navigate", [](DialogMail& mail, Text) { mail.external = true; }},
    {"color", [](DialogMail& mail, Text value) { mail.bgType = toInt(value); }},
    {"image", [](DialogMail& mail, Text value) { mail.picture = value; }, true},
    {"direct", [](DialogMail& mail, Text) { mail.direct = true; }},
    {"adjust", [](DialogMail&, Text) {}},
    {"adjustWithUid", [](DialogMail&, Text) {}},
    {"type", [](DialogMail& mail, Text value) { mail.dialogType = toInt(value); }, true},
    {"scene", [](DialogMail& mail, Text value) { mail.scene = value; }, true},
    {"present", [](DialogMail& mail, Text value) { mail.presentId = toInt(value); }, true},
    {"premium", [](DialogMail& mail, Text value) { mail.premiumId = toInt(value); }, true},
    {"pr", [](DialogMail& mail, Text) { mail.isPr = true; }},
    {"flat", [](DialogMail& mail, Text value) { mail.flat = value; }, true},
    {"fparam", [](DialogMail& mail, Text value) { mail.flatParam = toInt(value); }, true}};

constexpr Key ANDROID_KEYS[] = {
    {"message", [](DialogMail& mail, Text value) { mail.message = lookedUp(value); }},
    {"install",
     [](DialogMail& mail, Text value) {
       mail.installUrl = value;
       mail.messageType = MessageTypes::TYPE_SYSTEMMAIL_URL_WITH_INSTALL;
     }},
    {"navigate", [](DialogMail& mail, Text) { mail.installExternal = true; }}};

/// The first key whose word occurs anywhere in a prefix takes it, even when that is in its value.
void cutPrefixes(DialogMail& mail, std::span<const Key> keys) {
  for (size_t taken = 0; taken < keys.size(); ++taken) {
    const size_t end = mail.page.find('!');
    if (end == std::string::npos) return;
    const std::string prefix = mail.page.substr(0, end);
    const auto key = std::ranges::find_if(
        keys, [&](const Key& each) { return prefix.find(each.word) != std::string::npos; });
    if (key == keys.end()) return;
    const size_t mark = prefix.find('#');
    key->apply(mail, mark == std::string::npos ? "" : prefix.substr(mark + 1));
    mail.page.erase(0, end + 1);
  }
}

void askForReview(DialogMail& mail) {
  mail.isReview = mail.external = true;
  mail.page =
      GameSetting::getOtherText(Engine::isAndroidPlatform() ? "url.googleplay" : "url.appstore");
}

void askForTweet(DialogMail& mail, Text tweet) {
  mail.page =
      StringUtil::formatFirst(GameSetting::getOtherText("url.twitter"), runtime::urlEncode(tweet));
  mail.external = true;
  mail.messageType = MessageTypes::TYPE_SYSTEMMAIL_TWITTER;
}

void readAddress(DialogMail& mail) {
  constexpr std::string_view TWEET = "twitter:";
  if (mail.page == "store") return askForReview(mail);
  if (mail.page.starts_with(TWEET)) return askForTweet(mail, mail.page.substr(TWEET.size()));
  cutPrefixes(mail, KEYS);
}

void readFields(DialogMail& mail, const Value& json) {
  const auto field = [&](std::string_view name) {
    const Value& value = json[name];
    return value == Value(0) || value == Value(false) ? "" : value.toText();
  };
  mail.message = field("message");
  mail.title = field("title");
  mail.page = field("url");
  if (mail.page == "store") askForReview(mail);
  if (!field("tweet").empty()) askForTweet(mail, field("tweet"));
  if (mail.page.starts_with("twitter://")) {
    mail.external = true;
    mail.messageType = MessageTypes::TYPE_SYSTEMMAIL_TWITTER;
  } else if (!mail.page.empty()) {
    mail.messageType = MessageTypes::TYPE_SYSTEMMAIL_URL;
  }
  if (!field("browser").empty()) mail.external = field("browser") == "navigate";
  if (!field("pr").empty()) mail.isPr = json["pr"] == Value("true");
  for (const Key& key : KEYS) {
    if (key.isJsonField && !field(key.word).empty()) key.apply(mail, field(key.word));
  }
  if (Engine::isAndroidPlatform() && !field("urlAndroid").empty()) {
    mail.page = field("urlAndroid");
    cutPrefixes(mail, ANDROID_KEYS);
  }
  mail.direct = mail.message.empty() && mail.picture.empty();
}

/// Null for a plain message, whatever it begins with.
Value fieldsIn(Text message) {
  try {
    return message.starts_with('{') ? runtime::parseJson(message) : Value();
  } catch (const runtime::DataError&) {
    return nullptr;
  }
}

}  // namespace

DialogMail DialogMail::read(const SystemMailData& data) {
  DialogMail mail;
  mail.title = data.title;
  mail.message = filledIn(YolkmoteUtil::getSystemMailMessage(data));
  mail.page = filledIn(data.url);
  readAddress(mail);
  if (const Value fields = fieldsIn(mail.message); fields.isMap()) readFields(mail, fields);
  for (std::string* text : {&mail.title, &mail.message, &mail.page}) *text = lookedUp(*text);
  return mail;
}

}  // namespace yolkmote
