/*
 * Lists system mails in two tabs, news and presents, and lets the player read the one and take the
 * other. Every fetched answer goes through list, which sorts the mails into mails_; count then
 * passes the totals to the player's record and the badges, and showTab or rows_ redraws. A change
 * to mails_ or to a mail's read state must therefore be followed by count. A tap goes through open
 * to read or take, while the bulk button takes presents with one request and receives a fresh mail
 * list.
 */
#include "scene/info/InfoListDialog.h"

#include "common/DialogSystemMailChecker.h"
#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/TimeZoneUtil.h"
#include "data/compati/Friends.h"
#include "data/compati/Results.h"
#include "data/compati/RuleDef.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/ValueLists.h"
#include "data/player/UserDataWrapper.h"
#include "net/PacketUtil.h"
#include "platform/runtime/Json.h"
#include "scene/friend/FriendPresentDialog.h"
#include "scene/info/MailDataWrapper.h"
#include "scene/info/MailPresentDialog.h"
#include "scene/info/PresentAllResultDialog.h"
#include "ui/kit/Tell.h"
#include "ui/menu/ResidentMenuUI_Yolkmote.h"
#include "util/Logger.h"

namespace yolkmote {

namespace {

using Words = TuvServletConstants;

bool isInformation(const SystemMailData& mail) {
  return mail.type == SystemMailData::TYPE_INFO;
}

// A present without an item cannot be taken, nor can one that the player has no room for.
bool canTake(const Ptr<SystemMailData>& present) {
  return present->item && player().isItemAddable(*present->item);
}

// Adds what the server granted to the player's record. It touches no dialog, so the requests wrap
// it in always and leave guard to the callbacks that use the dialog.
void credit(const Value& received) {
  const auto result = received.as<MailPresentResult>();
  player().addItems(orEmpty(result->items), orEmpty(result->params));
}

Later<void()> thenConversions(ConvertDialog::Params conversions) {
  return always([conversions] {
    ConvertDialog::show(conversions, always(ResidentMenuUI_Yolkmote::updateUserInfo));
  });
}

/// A message that is a JSON object holds the title.
void takeTitleFromMessage(SystemMailData& mail) {
  // Other messages leave the title as it came. A JSON title that is not text becomes empty, and
  // showMail then falls back to the system mail message. If parsing throws, the old title stays
  // and the mail is still listed.
  if (!mail.message.starts_with('{')) return;
  try {
    const Value title = runtime::parseJson(mail.message)["title"];
    mail.title = title.isText() ? title.asText() : "";
  } catch (const std::exception& error) {
    Logger::warn("mail {} has a broken message: {}", mail.uniqueKey, error);
  }
}

std::string dateText(const char* key, int32_t secs) {
  const runtime::CalendarTime date = TimeZoneUtil::getDateInstance(secs);
  return uiText(key, date.year, date.month, date.day);
}

std::string limitText(const SystemMailData& present) {
  // Only an item without a number is free of a term, and only while the screening flag is on. Any
  // other present shows the received time plus MAX_KEEP_PRESENT_SECS.
  const bool keeps = present.item && !present.item->hasNumber() &&
                     GameSetting::hasScreeningFlag(ScreeningDef::FLAG_PRESENT_WITHOUT_TERM);
  if (keeps) return uiText("infoList.present.date.none");
  return dateText("infoList.present.date", present.receivedSecs + UserData::MAX_KEEP_PRESENT_SECS);
}

void showMail(Row& row, const SystemMailData& mail) {
  // A present counts as a reward even when its item is null; news does so only when it carries an
  // item.
  const bool isNews = isInformation(mail), hasReward = !isNews || mail.item;
  row.setShown("kind", isNews);
  if (isNews) row.setText("type", uiText("mail.kind." + std::to_string(mail.kind)));
  row.setText("date", isNews ? dateText("infoList.info.date", mail.receivedSecs) : limitText(mail));
  row.setText("title", mail.title.empty() ? YolkmoteUtil::getSystemMailMessage(mail) : mail.title);
  row.setShown("letter", !hasReward);
  row.setShown("reward", hasReward);
  row.setShown("acquired", isNews && mail.alreadyRead);
  row.setShown("new", isNews && !mail.alreadyRead);
}

}  // namespace

void InfoListDialog::show(Later<void()> callback, int32_t noticeIconId) {
  push<InfoListDialog>(callback, noticeIconId);
}

InfoListDialog::InfoListDialog(const Later<void()>& callback, int32_t noticeIconId)
    : ModalScene({.layout = "InfoListDialog"}, callback), noticeIconId_(noticeIconId) {}

// ---- opening -------------------------------------------------------------------------------

void InfoListDialog::addTasks() {
  fetch(PacketUtil::create(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS),
        guard(this, [this](const Value& answer) { list(answer); }));
}

void InfoListDialog::layoutBuilt(const BuildResult&) {
  tabs_.emplace(part<quorral::Sprite>("tabGroup"), [this](int32_t type) { showTab(type); });
  rows_.setup(*this, "list", "_InfoItem", {.top = 12, .empty = "empty"},
              [this](Row& row, const Mail& mail) {
                showMail(row, *mail);
                row.onTap("button", [this, mail] { open(mail); });
              });
  onTap("updateButton", [this] { triggeredUpdateButtonCallback(); });
  onTap("bulkButton", [this] { triggeredBulkButtonCallback(); });
  closeOnTap("btn_back");
}

void InfoListDialog::ready() {
  // count sets the badges on tabs_, so it can run only after layoutBuilt has made them.
  count();
  const Mail navigated = findNavigated();
  const bool allRead = std::ranges::all_of(mails_[TYPE_INFORMATION], &SystemMailData::alreadyRead);
  // A navigated mail decides the tab by its own type. Otherwise presents open first only if no
  // news is unread and a present waits. all_of is true for an empty list, so 0 news and 1 present
  // opens the presents.
  const bool presents =
      navigated ? !isInformation(*navigated) : allRead && !mails_[TYPE_PRESENT].empty();
  tabs_->select(presents ? TYPE_PRESENT : TYPE_INFORMATION);
}

void InfoListDialog::shown() {
  if (const Mail navigated = findNavigated()) open(navigated);
}

InfoListDialog::Mail InfoListDialog::findNavigated() const {
  // 0 or less means that no mail was asked for, and shown then opens nothing. The news are
  // searched before the presents.
  if (noticeIconId_ <= 0) return nullptr;
  for (const auto& mails : mails_) {
    const auto found = std::ranges::find(mails, noticeIconId_, &SystemMailData::noticeIconId);
    if (found != mails.end()) return *found;
  }
  return nullptr;
}

// ---- listing -------------------------------------------------------------------------------

void InfoListDialog::list(const Value& mails) {
  // The lists are emptied first because updates and bulk taking come here too, and the old mails
  // would otherwise appear twice.
  mails_ = {};
  for (const Mail& mail : toRecords<SystemMailData>(mails)) {
    takeTitleFromMessage(*mail);
    mails_[isInformation(*mail) ? TYPE_INFORMATION : TYPE_PRESENT].push_back(mail);
  }
}

void InfoListDialog::count() {
  const auto& presents = mails_[TYPE_PRESENT];
  const auto unread = static_cast<int32_t>(
      std::ranges::count(mails_[TYPE_INFORMATION], false, &SystemMailData::alreadyRead));
  const auto waiting = static_cast<int32_t>(presents.size());
  // The set drops repeated icon ids, and ids of 0 or less are left out: 5, 0, 5, 3 gives 3, 5.
  std::set<int32_t> icons;
  for (const auto& mails : mails_) {
    for (const Mail& mail : mails) {
      if (mail->noticeIconId > 0) icons.insert(mail->noticeIconId);
    }
  }
  // Unread news and all presents share one total: 2 unread and 3 presents give 5. News already
  // read does not count.
  player().setNumUnreadInfoAndPresents(unread + waiting);
  player().setNumFriendPresents(static_cast<int32_t>(
      std::ranges::count(presents, SystemMailData::TYPE_PRESENT_TO_FRIEND, &SystemMailData::type)));
  player().updateMailNoticeIconIds(std::vector(icons.begin(), icons.end()));
  tabs_->setBadge(TYPE_INFORMATION, unread);
  tabs_->setBadge(TYPE_PRESENT, waiting);
  updateScenes();
}

std::vector<InfoListDialog::Mail> InfoListDialog::newestFirst(int32_t type) const {
  // The reverse iterators build a reversed copy, so mails_ keeps its order.
  return {mails_[type].rbegin(), mails_[type].rend()};
}

void InfoListDialog::showTab(int32_t type) {
  setShown("bulkButton", type == TYPE_PRESENT);
  pose("updateButton", type == TYPE_PRESENT ? "beside" : "alone");
  setText("empty.text",
          uiText(type == TYPE_PRESENT ? "infoList.present.none" : "infoList.info.none"));
  rows_.show(newestFirst(type));
}

void InfoListDialog::triggeredUpdateButtonCallback() {
  request(PacketUtil::create(Words::GENERAL_GET_AVAILABLE_SYSTEM_MAILS), nullptr,
          guard(this, [this](const Value& answer) {
            list(answer);
            count();
            // Showing the selected tab again keeps the player where they were.
            showTab(tabs_->selected());
          }));
}

// ---- reading and taking --------------------------------------------------------------------

void InfoListDialog::open(const Mail& mail) {
  // Only unread news needs a request before its text is shown; news already read opens directly.
  if (!isInformation(*mail)) return take(mail);
  if (mail->alreadyRead) return DialogSystemMailChecker::processDialogMail(mail);
  read(mail);
}

void InfoListDialog::read(const Mail& mail) {
  const auto opened = guard(this, [this, mail](const Value& answer) {
    // An empty item list in the answer means that nothing was credited, which wasRead needs to
    // know for a mail that carries an item.
    const bool isReceived = !orEmpty(answer.as<MailPresentResult>()->items).empty();
    DialogSystemMailChecker::processDialogMail(
        mail, guard(this, [this, mail, isReceived] { wasRead(mail, isReceived); }));
  });
  request(PacketUtil::createWithInt(Words::GENERAL_READ_INFORMATION, mail->uniqueKey),
          always(credit), opened);
}

void InfoListDialog::wasRead(const Mail& mail, bool isReceived) {
  // The mail is shared with the rows, so this one change reaches both the refresh and the count
  // below, and has to come before them.
  mail->alreadyRead = true;
  rows_.refresh();
  count();
  if (!mail->item) return;
  // A received item gets the present dialog. Otherwise the player is told about it, and the list
  // is fetched again afterwards.
  if (isReceived)
    return MailPresentDialog::show(mail, always(ResidentMenuUI_Yolkmote::updateUserInfo));
  // There was no room for it.
  tell(YolkmoteUtil::getItemParamNameAndNum(*mail->item) + "\n\n" + uiText("common.tomail"),
       mail->title, guard(this, [this] { triggeredUpdateButtonCallback(); }));
}

void InfoListDialog::take(const Mail& present) {
  // Checked before the request, so a present that does not fit stays in the box.
  if (!canTake(present)) return tell(uiText("warning.item.upperLimit"));
  const auto taken = guard(this, [this, present](const Value& answer) {
    // The pointers are compared, so just this mail goes, even if another has the same content.
    std::erase(mails_[TYPE_PRESENT], present);
    rows_.update(newestFirst(TYPE_PRESENT));
    const auto result = answer.at(0).as<MailPresentResult>();
    const Later<void()> then = thenConversions(ConvertDialog::among(orEmpty(result->params)));
    // For a friend's present the answer's second element may hold the sender's profile; the first
    // is the result in both cases.
    if (present->type == SystemMailData::TYPE_PRESENT_TO_FRIEND) {
      FriendPresentDialog::show(present, answer.at(1).maybe<UserProfileData>(), then);
    } else {
      MailPresentDialog::show(present, then);
    }
    count();
  });
  request(PacketUtil::createWithInt(Words::GENERAL_GET_PRESENT, present->uniqueKey),
          always([](const Value& answer) { credit(answer.at(0)); }), taken);
}

void InfoListDialog::triggeredBulkButtonCallback() {
  // One present that fits is enough to send the request.
  if (std::ranges::none_of(mails_[TYPE_PRESENT], canTake)) {
    return tell(uiText("infoList.bulk.none.desc"), uiText("infoList.bulk.title"));
  }
  const auto taken = guard(this, [this](const Value& answer) {
    // The answer holds the new mail list at 0 and the result at 2, so the tabs are rebuilt from
    // the server's list instead of erasing the taken mails one by one.
    list(answer.at(0));
    count();
    showTab(TYPE_PRESENT);
    ResidentMenuUI_Yolkmote::updateUserInfo();
    const auto result = answer.at(2).as<MailPresentResult>();
    const auto& items = orEmpty(result->items);
    auto conversions = ConvertDialog::among(orEmpty(result->params));
    // Items and conversions are paired by index. The resize pads with null, so 3 items with 1
    // conversion leave two nulls and conversions[i] exists for every item.
    conversions.resize(items.size());
    MailDataWrapper merged;
    for (size_t i = 0; i < items.size(); ++i) {
      if (items[i]) merged.addItemParam(*items[i], conversions[i]);
    }
    PresentAllResultDialog::show(merged.getItemList(), thenConversions(merged.getConversions()));
  });
  request(PacketUtil::create(Words::GENERAL_GET_PRESENT_BULK),
          always([](const Value& answer) { credit(answer.at(2)); }), taken);
}

}  // namespace yolkmote
