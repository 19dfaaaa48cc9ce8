#include "common/social/TwitterManager.h"

#include "common/social/SnsAccount.h"
#include "common/social/TwitterClient.h"
#include "data/compati/Constants.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "platform/quorral/events/WindowEvent.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Shutdown.h"
#include "ui/dialogs/MessageDialog.h"

namespace yolkmote {

namespace {

constexpr int32_t TWITTER = TuvConstants::SNS_TWITTER;
using Token = std::optional<OAuthToken>;

/// A second load() takes the place of the first.
struct Waiting {
  SnsFriendCallback friendCallback;
  SnsResultCallback resultCallback;
  bool isListening = false;
};
runtime::Lasting<Waiting> waiting;

void showError() {
  Engine::hideLoading();
  MessageDialog::show(MessageDialog::TYPE_MESSAGE,
                      GameSetting::getUIText("sns.link.twitter.error.1"));
}

// ---- profile and friends -------------------------------------------------------------------

void handOver(const std::vector<std::string>& ids) {
  const SnsFriendCallback callback = std::exchange(waiting->friendCallback, {});
  callback.isAlive() ? callback(TWITTER, ids) : Engine::hideLoading();
}

/// Unless `anew`, those who were found at the last search will do.
void loadFriendIds(bool anew) {
  const Token& access = DataStorage::getAccessToken();
  if (!access) return Engine::hideLoading();
  const std::vector<std::string> found = DataStorage::getLocalData()->getTwitterUids();
  if (!anew && !found.empty() && waiting->friendCallback) return handOver(found);
  twitter::friendsList(*access, sns::linkedId(TWITTER), always([](const Value& page) {
    page.isNull() ? showError() : handOver(sns::noteFriends(TWITTER, page["users"], "id_str"));
  }));
}

void readOwnUser(Later<void(const std::string& id, const std::string& pictureUrl)> callback) {
  const Token& access = DataStorage::getAccessToken();
  if (!access) return showError();
  twitter::verifyCredentials(*access, always([callback](const Value& user) {
    const std::string id = user["id_str"].toText();
    id.empty() ? showError() : callback(id, user["profile_image_url_https"].toText());
  }));
}

/// `otherwise` follows where nobody waits for the friends.
void registerProfile(Later<void()> otherwise) {
  readOwnUser(always([otherwise](const std::string& id, const std::string& pictureUrl) {
    sns::link(TWITTER, id, pictureUrl, always([otherwise](bool isLinked) {
                if (!isLinked) return showError();
                waiting->friendCallback ? loadFriendIds(true) : otherwise();
              }));
    const SnsResultCallback callback = waiting->resultCallback;
    callback(TWITTER, sns::LINKED);
  }));
}

void refresh() {
  Engine::showLoading();  // a question takes the overlay away
  registerProfile(always([] { loadFriendIds(true); }));
}

// ---- signing in ----------------------------------------------------------------------------

std::string callbackUrl() {
  return Engine::isAndroidPlatform() ? "yolkmote://auth" : "tfyolkmote://auth";
}

/// Any program can open the game with an address: only one that names the held token counts.
void completeSignIn(const std::string& url) {
  const Token request = DataStorage::getRequestToken();
  const size_t mark = url.find('?');
  if (!request || mark == std::string::npos) return;
  const std::string address = url.substr(0, mark);
  if (address != callbackUrl() && address != callbackUrl() + "/") return;
  const runtime::HttpForm query = runtime::readForm(url.substr(mark + 1));
  const bool isDenied = runtime::formField(query, "denied") == request->key;
  if (!isDenied && runtime::formField(query, "oauth_token") != request->key) return;
  DataStorage::resetRequestToken();
  if (isDenied) return handOver({});

  Engine::showLoading();
  twitter::accessToken(*request, runtime::formField(query, "oauth_verifier"),
                       always([](const Token& access) {
                         if (!access) return showError();
                         DataStorage::setAccessToken(*access);
                         registerProfile(always([] { Engine::hideLoading(); }));
                       }));
}

void signIn() {
  Engine::showLoading();
  DataStorage::resetRequestToken();
  if (!std::exchange(waiting->isListening, true)) {
    quorral::Display::current().windowEvents().addEventListener(
        quorral::WindowEvent::OPENED_URL,
        [](Event& event) { completeSignIn(static_cast<quorral::WindowEvent&>(event).input.text); });
  }
  twitter::requestToken(callbackUrl(), always([](const Token& request) {
                          if (!request) return showError();
                          if (!runtime::device::openInBrowser(twitter::authorizationPage(*request)))
                            return showError();
                          DataStorage::setRequestToken(request->key, request->secret);
                          Engine::hideLoading();
                        }));
}

}  // namespace

bool TwitterManager::isLinked() {
  return DataStorage::getAccessToken().has_value();
}

void TwitterManager::load(SnsFriendCallback friendCallback, bool force,
                          SnsResultCallback resultCallback) {
  Engine::showLoading();
  waiting->friendCallback = friendCallback;
  waiting->resultCallback = resultCallback;
  if (!isLinked())
    return sns::ask("sns.link.twitter", always(signIn), always([] { handOver({}); }));
  if (sns::linkedId(TWITTER).empty()) return refresh();
  if (force) return loadFriendIds(false);
  sns::ask("sns.link.twitter.update", always(refresh), always([resultCallback] {
             Engine::hideLoading();
             resultCallback(TWITTER, sns::REFRESH_DECLINED);
           }));
}

void TwitterManager::unlink(SnsResultCallback resultCallback) {
  sns::unlink(TWITTER, always([resultCallback] {
                DataStorage::resetTwitterToken();
                resultCallback(TWITTER, sns::UNLINKED);
              }));
}

void TwitterManager::loadMyProfileImage(SnsFriendCallback friendCallback) {
  if (friendCallback) waiting->friendCallback = friendCallback;
  if (!isLinked()) return;
  readOwnUser(always([](const std::string&, const std::string& pictureUrl) {
    sns::fetchPicture(TWITTER, pictureUrl);
  }));
}

void TwitterManager::sendTweet(const std::string& text) {
  if (isLinked() && !sns::linkedId(TWITTER).empty())
    twitter::updateStatus(*DataStorage::getAccessToken(), text);
}

}  // namespace yolkmote
