/*
 * Shows one web page at a time in a single dialog that is created on demand and reused. A request
 * that comes before the layout is kept and opened once the layout is there. Each opening adds a
 * fresh web view, whose navigation and error handlers decide whether the page stays, is tried
 * again or goes to the browser. Every way out ends in close(), which reports the result and
 * disposes the view, while the dialog itself remains.
 */
#include "ui/dialogs/WebViewDialog.h"

#include "data/GameSetting.h"
#include "engine/resources/RsrcManager.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundManager.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Shutdown.h"
#include "platform/tolvane/controls/WebView.h"
#include "platform/tolvane/core/PopUpManager.h"
#include "util/Logger.h"
#include "vorel/util/QuorralUtil.h"

namespace yolkmote {

using vorel::QuorralUtil;

namespace {

constexpr double FOOT = 132;  ///< points that stay free below the page
constexpr double RETRY_SECS = 0.5;

Ptr<WebViewDialog>& webDialog() {
  static Ptr<WebViewDialog> dialog;
  return dialog;
}

/// The address in an error's text, if it tells one.
std::string addressIn(const std::string& message) {
  const size_t separator = message.find("://");
  if (separator == std::string::npos) return "";
  size_t start = separator;
  while (start > 0 && message[start - 1] >= 'a' && message[start - 1] <= 'z') --start;
  return message.substr(start);
}

}  // namespace

void WebViewDialog::createSingleton() {
  if (webDialog()) return;
  webDialog() = std::make_shared<WebViewDialog>();
  runtime::atShutdown(clearSingleton);
}

void WebViewDialog::clearSingleton() {
  // The holder is emptied before the dialog is disposed, so nobody can reach it through the holder
  // meanwhile.
  if (const auto dialog = std::exchange(webDialog(), nullptr)) dialog->dispose();
}

void WebViewDialog::show(const std::string& pathOrUrl, Later<void(int32_t)> callback) {
  createSingleton();
  webDialog()->open(pathOrUrl, std::move(callback));
}

void WebViewDialog::showMaintenance(Later<void(int32_t)> callback) {
  // open() refuses a request while a page is shown, so the current one has to go first; its
  // callback gets 0.
  hide();
  show("rsrc/html/maintenance_" + RsrcManager::getRsrcLocale(Engine::getLocale()) + ".html",
       std::move(callback));
}

void WebViewDialog::hide() {
  if (webDialog() && webDialog()->view_) webDialog()->close(0);
}

WebViewDialog::WebViewDialog() : BaseScene(TYPE_FREE) {
  Engine::setupLayout("WebViewDialogLayout",
                      guard(this,
                            [this](const Engine::BuildResult& result) {
                              displaySprite = result.sprite();
                              addChild(displaySprite);
                              const auto onTap = [this](const char* name,
                                                        std::function<void()> action) {
                                QuorralUtil::find(*displaySprite, name)
                                    ->addEventListener(Event::TRIGGERED, std::move(action));
                              };
                              onTap("back", [this] { goBack(); });
                              onTap("close", [this] { close(0); });
                              // The waiting path must be emptied before open() is called, which
                              // would otherwise take it for a request under way and return.
                              const std::string waiting = std::exchange(waitingPath_, "");
                              if (!waiting.empty()) open(waiting, std::exchange(callback_, {}));
                            }),
                      TextureCollector::CACHEMODE_GLOBAL);
}

void WebViewDialog::open(const std::string& pathOrUrl, Later<void(int32_t)> callback) {
  // A request during another one is dropped along with its callback.
  if (view_ || !waitingPath_.empty()) return;
  callback_ = std::move(callback);
  if (!displaySprite) {
    waitingPath_ = pathOrUrl;
    return;
  }
  view_ = addPage(*displaySprite, FOOT);
  view_->page().onNavigate = [this](const std::string& url) {
    if (isOwnPage(url)) return true;
    leave(url);
    return false;
  };
  view_->page().onError = [this, pathOrUrl](const std::string& message) {
    loadFailed(pathOrUrl, message);
  };
  addPopup(self(), guard(this, [this] { goBack(); }));
  SoundManager::pauseInApp();
  // Loading comes last: a failure reported at once may close the page, which needs the popup, the
  // sound and the handlers in place.
  view_->page().load(pathOrUrl);
}

Ptr<tolvane::WebView> WebViewDialog::addPage(quorral::Sprite& layout, double foot) {
  const double bar = QuorralUtil::find(layout, "topImage")->height();
  const auto page = layout.addChild(std::make_shared<tolvane::WebView>());
  page->setName("page");
  page->setY(bar);
  // With a scene height of 960, a bar of 88 and a foot of 132, the page is 740 high.
  page->setHeight(Engine::sceneHeight() - foot - bar);
  // The page holds this function as its own listener, so it captures a plain pointer; a shared one
  // would keep the page alive for ever.
  const auto fit = [page = page.get()] {
    // A wide window shows some of the margins beside the design canvas.
    const double width = Engine::getSceneBounds().width;
    page->setWidth(width);
    page->setX((Engine::sceneWidthAndMargin() - width) / 2);
    page->invalidate();  // It is drawn in the window's own pixels.
  };
  fit();
  // The window may change while the page waits to be shown, and is told nothing of it.
  page->addEventListener(Event::ADDED_TO_STAGE, fit);
  page->addEventListener(tolvane::PopUpManager::STAGE_RESIZED, fit);
  return page;
}

bool WebViewDialog::isOwnPage(const std::string& url) {
  return url.find(GameSetting::getOtherText("url.official.app")) != std::string::npos;
}

void WebViewDialog::leave(const std::string& url) {
  runtime::device::openInBrowser(url);
  close(1);
}

// Without an address in the message there is nothing to try again, so the page closes with 1. A
// foreign address goes to the browser, and one of the game's own is loaded again after RETRY_SECS.
void WebViewDialog::loadFailed(const std::string& pathOrUrl, const std::string& message) {
  const std::string url = addressIn(message);
  if (url.empty()) {
    Logger::error("[WebView] not found path or url:{} {}", pathOrUrl, message);
    return close(1);
  }
  if (!isOwnPage(url)) return leave(url);
  // It may fail at once and for ever: each try gets a frame of its own.
  quorral::Display::current().juggler().delayCall(
      guard(view_.get(), [view = view_.get(), url] { view->page().load(url); }), RETRY_SECS);
}

void WebViewDialog::goBack() {
  if (!view_) return;
  if (view_->page().canGoBack()) {
    view_->page().goBack();
  } else {
    close(0);
  }
}

void WebViewDialog::close(int32_t result) {
  // view_ stays set while the callback runs, so the flag stops a callback that calls hide() from
  // closing a second time.
  if (!view_ || std::exchange(closing_, true)) return;
  SoundManager::resumeInApp();
  const auto callback = std::exchange(callback_, {});
  Engine::attempt([&] { callback(result); });
  removePopup(self(), false);
  std::exchange(view_, nullptr)->dispose();
  closing_ = false;
}

}  // namespace yolkmote
