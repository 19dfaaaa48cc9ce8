#include "common/DialogSystemMailChecker.h"

#include "common/DialogMail.h"
#include "data/compati/Mails.h"
#include "data/compati/Rankings.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/RsrcManager.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Device.h"
#include "platform/runtime/Shutdown.h"
#include "scene/info/PublicRelationsDialog.h"
#include "scene/ranking/RankingScene.h"
#include "scene/shop/NoticeMonthlyDialog.h"
#include "ui/dialogs/LocalMessageDialog.h"
#include "ui/dialogs/MessageDialog.h"
#include "ui/dialogs/WebViewDialog.h"
#include "ui/items/AcquiredItemDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/Tell.h"
#include "ui/kit/Ways.h"
#include "ui/share/SnsShareDialog.h"

namespace yolkmote {

namespace {

using Next = Later<void()>;
using Local = LocalMessageDialog;
using Words = TuvServletConstants;

/// What waits for the player to come back from a page. A recovery ends its life.
struct Absence {
  const runtime::Life& life() const { return token; }

  Next onFocusGainedCallback;
  runtime::Life token;
};
runtime::Lasting<Absence> absence;

/// A login replaces the record by one that holds all that the server has granted so far.
Next untilNextLogin(Next work) {
  return always([work, record = runtime::Weak<UserData>(UserDataWrapper::data())] {
    if (record.lock() == UserDataWrapper::data()) work();
  });
}

// ---- pages ---------------------------------------------------------------------------------

/// `back` runs when the player has come back, and at once when there is nothing to open.
void visit(const std::string& page, bool inBrowser, Next back) {
  if (page.empty()) return back();
  if (!inBrowser) {
    // While it closes, the view would not take the next page.
    return WebViewDialog::show(page,
                               guard(&*absence, [back] { Engine::addSequentialCallback(back); }));
  }
  if (!runtime::device::openInBrowser(page)) return back();
  DialogSystemMailChecker::setFocusGainedCallback(back);
}

/// The chain ends in the browser, if that opens.
void leaveFor(const std::string& page, Next otherwise) {
  if (!runtime::device::openInBrowser(page)) otherwise();
}

// ---- presents ------------------------------------------------------------------------------

void receive(const Value& answer, Next credit, Next next) {
  const auto items = toRecords<ItemParam>(answer.at(0));
  if (items.empty()) return next();
  credit();
  AcquiredItemDialog::show(items, ConvertDialog::among(answer.at(1).asList()), next);
}

/// The present is claimed before the page opens, and handed over after it. When a silent login has
/// brought it meanwhile, it is only shown.
void accept(const DialogMail& mail, Next next) {
  if (mail.presentId <= 0) return visit(mail.page, mail.external, next);
  sendUnderOverlay(PacketUtil::createWithInt(Words::GENERAL_IDENTIFIED_PRESENT, mail.presentId),
                   always([mail, next](const Value& answer) {
                     const Next credit = untilNextLogin(always([id = mail.presentId, answer] {
                       player().addItems(toRecords<ItemParam>(answer.at(0)), answer.at(1).asList());
                       player().increaseNumAcquiredIdentifiedPresent(id);
                     }));
                     visit(mail.page, mail.external,
                           always([=] { receive(answer, credit, next); }));
                   }));
}

// ---- jumps ---------------------------------------------------------------------------------

void tellNoRanking() {
  tell(uiText("ranking.msg.no.ranking"));
}

void enterRanking(const Value& answer) {
  if (answer.size() == 0) return tellNoRanking();
  std::map<int32_t, std::vector<Ptr<RankingInfo>>> infos;
  for (const auto& [id, list] : answer.asIntMap()) infos[id] = toRecords<RankingInfo>(list);
  goTo(MenuConstants::STATE_RANKING, [infos] { return std::make_shared<RankingScene>(infos); },
       {.keepsGuide = Engine::getGuideTalkPanel() != nullptr});
}

bool goToRanking() {
  const std::vector<int32_t> ids = UserDataWrapper::eventPart().getRankingIds(false, false);
  if (ids.empty()) {
    tellNoRanking();
    return false;
  }
  sendUnderOverlay(PacketUtil::createWithInt(Words::GENERAL_RANKING_INFO, ids),
                   always(enterRanking));
  return true;
}

/// Whether the jump was taken; that ends the chain.
bool moveScene(const std::string& name) {
  if (name == "ranking") return goToRanking();
  if (name == "mission") goToMissions();
  return name == "mission";
}

void share(const DialogMail& mail, Next next) {
  Engine::showLoading();
  RsrcManager::getInstance().loadDialogPicture(
      mail.picture, always([mail, next](const Ptr<runtime::Bitmap>& picture) {
        Engine::hideLoading();
        if (!picture) return next();
        SnsShareDialog::show(picture, YolkmoteConstants::SHARE_DIALOG, false, next, {},
                             mail.flatParam);
      }));
}

// ---- dialogs -------------------------------------------------------------------------------

void askForOpinion(Next next) {
  const auto answered = always([next](int32_t answer) {
    if (answer != Local::RESULT_POSITIVE) return next();
    visit(
        StringUtil::formatFirst(GameSetting::getOtherText("url.contact"), player().getFriendKey()),
        false, next);
  });
  Local::show(Local::TYPE_SYSTEMMAIL_OPINION, uiText("general.message.opinion.message"), answered,
              uiText("general.message.opinion.title"));
}

void askForReview(const std::string& storePage, Next next) {
  const std::string message =
      runtime::replaceFirst(uiText("general.message.review.message.os"), "%STORE%",
                            uiText(Engine::isIosPlatform() ? "store.name.0" : "store.name.1"));
  const auto answered = always([storePage, next](int32_t answer) {
    answer == Local::RESULT_POSITIVE ? leaveFor(storePage, next) : next();
  });
  Local::show(Local::TYPE_SYSTEMMAIL_REVIEW, message, answered,
              uiText("general.message.review.title"));
}

void askWhetherEnjoyed(const DialogMail& mail, Next next) {
  const auto answered = always([mail, next](int32_t answer) {
    answer == Local::RESULT_POSITIVE ? askForReview(mail.page, next) : askForOpinion(next);
  });
  Local::show(Local::TYPE_SYSTEMMAIL_REVIEW_CONFIRM, uiText("general.message.review.confirm"),
              answered, mail.title);
}

void showLocalDialog(const DialogMail& mail, Next next) {
  const auto answered = always([mail, next](int32_t answer) {
    if (answer == Local::RESULT_POSITIVE) {
      if (!moveScene(mail.scene)) accept(mail, next);
    } else if (answer != Local::RESULT_FLAT) {
      next();
    } else if (mail.flat == "share" && !mail.picture.empty()) {
      share(mail, next);
    } else if (!moveScene(mail.flat)) {
      next();
    }
  });
  Local::show(mail.dialogType, mail.message, answered, mail.title, MenuConstants::VISIBLE_ON_ALL,
              mail.picture);
}

void showQueuedDialog(const DialogMail& mail, Next next) {
  const auto goOn = [mail, next](int32_t answer) {
    if (answer == MessageDialog::RESULT_POSITIVE || mail.page.empty()) return accept(mail, next);
    if (answer != MessageDialog::RESULT_FLAT) return next();
    visit(mail.installUrl, mail.installExternal, next);
  };
  // The message answers while it still lies on top.
  const auto answered = always([goOn](int32_t answer) {
    Engine::addSequentialCallback(always([goOn, answer] { goOn(answer); }));
  });
  MessageDialog::show(mail.page.empty() ? MessageDialog::TYPE_SYSTEMMAIL_MESSAGE : mail.messageType,
                      mail.message, answered, mail.title, mail.bgType, mail.picture);
}

void show(const DialogMail& mail, Next next) {
  if (mail.isReview) return askWhetherEnjoyed(mail, next);
  if (mail.premiumId > 0) {
    const auto pass = GameSetting::getMonthlyPremiumBonus(mail.premiumId);
    return pass ? NoticeMonthlyDialog::show(pass, next) : next();
  }
  if (mail.isPr)
    return PublicRelationsDialog::show(mail.message, mail.picture, mail.presentId, next);
  if (mail.direct && !mail.page.empty())
    return mail.external ? leaveFor(mail.page, next) : visit(mail.page, false, next);
  if (mail.page.empty() && mail.dialogType == Local::TYPE_NOT_SHOW && !mail.scene.empty()) {
    if (!moveScene(mail.scene)) next();
    return;
  }
  mail.dialogType >= 0 ? showLocalDialog(mail, next) : showQueuedDialog(mail, next);
}

bool isShown(const SystemMailData& mail) {
  return mail.type == SystemMailData::TYPE_INFO ||
         (mail.type >= SystemMailData::TYPE_DIALOG_MESSAGE &&
          mail.type <= SystemMailData::TYPE_DIALOG_WITH_INFO);
}

}  // namespace

void DialogSystemMailChecker::checkDialogMail(Later<void()> finishCallback) {
  const auto mail = player().popDialogSystemMail();
  if (!mail) return finishCallback();
  processDialogMail(mail, always([finishCallback] { checkDialogMail(finishCallback); }));
}

void DialogSystemMailChecker::processDialogMail(const Ptr<SystemMailData>& data,
                                                Later<void()> callback) {
  const DialogMail mail = DialogMail::read(*data);
  const bool isUsedUp =
      !mail.isPr && mail.presentId > 0 && !player().isAcquirableIdentifiedPresent(mail.presentId);
  if (isUsedUp || !isShown(*data)) return callback();
  show(mail, callback);
}

void DialogSystemMailChecker::onFocusGained() {
  std::exchange(absence->onFocusGainedCallback, {})();
}

void DialogSystemMailChecker::setFocusGainedCallback(Later<void()> callback) {
  absence->onFocusGainedCallback = untilNextLogin(callback);
}

void DialogSystemMailChecker::abandon() {
  absence.reset();
}

}  // namespace yolkmote
