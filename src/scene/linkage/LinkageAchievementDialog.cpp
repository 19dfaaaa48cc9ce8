/*
 * Gathers the campaigns whose record is not yet marked as notified, and shows them page by page.
 * Each page is reported to the server when it is filled: the first by layoutBuilt(), the later
 * ones by backButtonCallback(). The local record is marked by the request's answer handler, not at
 * the moment of showing.
 */
#include "scene/linkage/LinkageAchievementDialog.h"

#include "data/GameSetting.h"
#include "data/compati/OwnedData.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/LinkagePart.h"
#include "data/player/UserDataWrapper.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"

namespace yolkmote {

namespace {

Ptr<Packet> report(int32_t id) {
  return PacketUtil::createWithInt(TuvServletConstants::HOME_LINKAGE_NOTIFY, id);
}

Screen::Answer markNotified(int32_t id) {
  return always([id] { UserDataWrapper::linkagePart().notify(id); });
}

void reportMeanwhile(int32_t id) {
  HttpConnector::main().sendRequest(report(id), markNotified(id));
}

}  // namespace

void LinkageAchievementDialog::show(Later<void()> callback) {
  std::vector<Ptr<LinkageDef>> pages;
  for (const auto& [id, record] : UserDataWrapper::linkagePart().getLinkageMap()) {
    if (record->notified) continue;
    const auto def = GameSetting::getLinkage(id);
    // A campaign without a definition cannot have a page, but is reported all the same; otherwise
    // it would be found unnotified at each show().
    def ? pages.push_back(def) : reportMeanwhile(id);
  }
  if (pages.empty()) return callback();
  push<LinkageAchievementDialog>(std::move(pages), callback);
}

void LinkageAchievementDialog::layoutBuilt(const BuildResult&) {
  backOnTap("btn_back");
  fillPage();
  reportMeanwhile(pages_[currentPage()]->id);
}

void LinkageAchievementDialog::backButtonCallback() {
  nextPageOrClose(pages_.size(), [this] {
    const int32_t id = pages_[currentPage()]->id;
    fillPage();
    fetch(report(id), markNotified(id));
  });
}

void LinkageAchievementDialog::fillPage() {
  setText("desc", uiText("linkageAchievement.desc", pages_[currentPage()]->title));
}

}  // namespace yolkmote
