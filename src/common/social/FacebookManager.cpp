#include "common/social/FacebookManager.h"

#include "common/social/FacebookClient.h"
#include "common/social/SnsAccount.h"
#include "data/compati/Constants.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "platform/runtime/Shutdown.h"
#include "platform/tolvane/controls/WebView.h"
#include "ui/dialogs/WebViewDialog.h"
#include "vorel/util/QuorralUtil.h"

namespace yolkmote {

namespace {

using vorel::QuorralUtil;

constexpr int32_t FACEBOOK = TuvConstants::SNS_FACEBOOK;

runtime::Lasting<std::string> myFacebookId;  ///< once known in this run

/// One load(), from its start to its close; the session ends with it.
class Errand {
 public:
  void start(SnsFriendCallback friendCallback, bool force, SnsResultCallback resultCallback);
  void removePage();
  const runtime::Life& life() const { return life_; }

 private:
  void goOnInSession();
  void buildPage();
  void login(const Ptr<quorral::Sprite>& layout);
  void loggedIn();
  /// False when the friends have to be asked for.
  bool answerWithoutAsking();
  void askWhoHeIs();
  void registerId(const std::string& id);
  void loadFriends();
  Later<void()> closing(int32_t result) {
    return guard(this, [this, result] { close(result); });
  }
  /// Destroys the errand.
  void close(int32_t result);

  SnsFriendCallback friendCallback_;
  SnsResultCallback resultCallback_;
  bool force_ = false;
  FacebookClient client_;
  Ptr<quorral::Sprite> popup_;
  runtime::Life life_;
};
runtime::Lasting<Errand> errand;

void Errand::start(SnsFriendCallback friendCallback, bool force, SnsResultCallback resultCallback) {
  Engine::showLoading();
  friendCallback_ = friendCallback;
  resultCallback_ = resultCallback;
  force_ = force;
  if (!client_.userId().empty()) return goOnInSession();
  if (force && !FacebookManager::isLinked()) return close(sns::FAILED);
  const bool hasList = !DataStorage::getLocalData()->getSnsFacebookUids().empty();
  if (!(force && hasList && answerWithoutAsking())) buildPage();
}

void Errand::goOnInSession() {
  if (!FacebookManager::isLinked()) {
    sns::ask("sns.link.facebook", guard(this, [this] { registerId(client_.userId()); }),
             closing(sns::FAILED));
  } else if (!force_) {
    sns::ask("sns.link.facebook.update", guard(this, [this] { loadFriends(); }),
             closing(sns::REFRESH_DECLINED));
  } else if (!answerWithoutAsking()) {
    loadFriends();
  }
}

bool Errand::answerWithoutAsking() {
  const std::vector<std::string> found = DataStorage::getLocalData()->getSnsFacebookUids();
  const SnsFriendCallback callback = friendCallback_;
  if (callback && found.empty()) return false;
  close(sns::LINKED);
  callback(FACEBOOK, found);
  return true;
}

// ---- the login page ------------------------------------------------------------------------

void Errand::buildPage() {
  Engine::setupLayout("WebViewDialogLayout", guard(this, [this](const Engine::BuildResult& built) {
                        login(built.sprite());
                      }));
}

void Errand::login(const Ptr<quorral::Sprite>& layout) {
  removePage();
  const Later<void()> cancel = closing(sns::FAILED);
  QuorralUtil::find(*layout, "back")->setVisible(false);
  QuorralUtil::find(*layout, "close")->addEventListener(Event::TRIGGERED, [cancel] {
    Engine::addSequentialCallback(cancel);
  });
  const auto view = WebViewDialog::addPage(*layout, 0);
  popup_ = std::make_shared<quorral::Sprite>();
  popup_->addChild(layout);
  const auto show = guard(popup_.get(), [this, cancel] { Engine::addPopUp(popup_, true, cancel); });
  const auto mustShow = guard(view.get(), [show, cancel] {
    Engine::hideLoading();
    sns::ask("sns.link.facebook", show, cancel);
  });
  client_.login({view, &view->page()}, mustShow, guard(this, [this](bool isAllowed) {
                  isAllowed ? loggedIn() : close(sns::FAILED);
                }));
}

void Errand::removePage() {
  const auto popup = std::exchange(popup_, nullptr);
  if (!popup) return;
  Engine::removePopUp(popup);
  popup->dispose();  // The question may still be open.
}

// ---- with a session ------------------------------------------------------------------------

void Errand::loggedIn() {
  removePage();
  if (!FacebookManager::isLinked()) return force_ ? close(sns::FAILED) : askWhoHeIs();
  if (!force_) {
    sns::ask("sns.link.facebook.update", guard(this, [this] { askWhoHeIs(); }),
             closing(sns::REFRESH_DECLINED));
  } else if (!answerWithoutAsking()) {
    askWhoHeIs();
  }
}

void Errand::askWhoHeIs() {
  Engine::showLoading();
  client_.request("/me", guard(this, [this] {
                    client_.userId().empty() ? close(sns::FAILED) : registerId(client_.userId());
                  }));
}

void Errand::registerId(const std::string& id) {
  const Later<void(bool)> registered = guard(this, [this](bool isLinked) {
    if (!isLinked) return close(sns::FAILED);
    friendCallback_ ? loadFriends() : close(sns::LINKED);
  });
  const bool isKnown = std::exchange(*myFacebookId, id) == id;
  if (isKnown && id == sns::linkedId(FACEBOOK)) return registered(true);
  sns::link(FACEBOOK, id, FacebookClient::pictureUrl(id), registered);
}

void Errand::loadFriends() {
  Engine::showLoading();
  client_.request("/me/friends", guard(this, [this](const Value& page) {
                    const auto ids = sns::noteFriends(FACEBOOK, page["data"], "id");
                    const Later<void()> end = closing(sns::LINKED);
                    const SnsFriendCallback callback = friendCallback_;
                    callback(FACEBOOK, ids);
                    end();
                  }));
}

void Errand::close(int32_t result) {
  const SnsResultCallback callback = resultCallback_;
  Engine::hideLoading();
  FacebookManager::abandon();
  callback(FACEBOOK, result);
}

}  // namespace

bool FacebookManager::isLinked() {
  return !sns::linkedId(FACEBOOK).empty();
}

void FacebookManager::load(SnsFriendCallback friendCallback, bool force,
                           SnsResultCallback resultCallback) {
  errand->start(friendCallback, force, resultCallback);
}

void FacebookManager::unlink(SnsResultCallback resultCallback) {
  sns::unlink(FACEBOOK, always([resultCallback] {
                myFacebookId->clear();
                abandon();
                resultCallback(FACEBOOK, sns::UNLINKED);
              }));
}

void FacebookManager::abandon() {
  errand->removePage();
  errand.reset();
}

void FacebookManager::loadProfileImage(const std::string& uid,
                                       Later<void(Ptr<quorral::Texture>)> callback) {
  if (uid.empty()) return;
  if (myFacebookId->empty()) *myFacebookId = uid;
  sns::fetchPicture(FACEBOOK, FacebookClient::pictureUrl(uid), callback);
}

}  // namespace yolkmote
