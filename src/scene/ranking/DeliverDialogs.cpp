/*
 * Lets a player hand in creatures to a ranking, either some of one kind or everything that he
 * holds of the kinds asked for. The list dialog shows the entries and opens one of the two
 * delivery dialogs, which send their packets through the shared `deliver`. A list as the answer
 * means success: its three figures go back through `recordThen` into the ranking's view, then to
 * the scene's callback, and last to the list dialog's own follow-up. Changes to the player's stock
 * and to the view are kept apart from what touches a dialog, so that they don't depend on the
 * dialog being open when the answer comes.
 */
#include "scene/ranking/DeliverDialogs.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/RankingInfoWrapper.h"
#include "data/YolkoActUtil.h"
#include "data/compati/ItemParam.h"
#include "data/compati/TuvServletConstants.h"
#include "data/player/EventPart.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "engine/Engine.h"
#include "net/PacketUtil.h"
#include "scene/collection/CreatureActs.h"
#include "scene/collection/YolkmoteDetailDialog.h"
#include "scene/friend/FriendPresentListDialog.h"
#include "scene/ranking/RankingNames.h"
#include "ui/kit/Tell.h"
#include "vorel/display/ContainerButton.h"

namespace yolkmote {

namespace {

using Act = YolkoActUtil;
using Player = UserDataWrapper;
using Words = TuvServletConstants;

// The list layout's parts run from "spDeliver0" to "spDeliver8".
constexpr int32_t SLOTS = 9;

// Read anew at each use and not cached, since deliveries and presents change it while the dialogs
// are open.
int32_t held(int32_t yolkmoteId) {
  return Player::yolkmotePart().getNumYolkmote(yolkmoteId);
}

std::string slotName(int32_t index) {
  return "spDeliver" + std::to_string(index);
}

std::vector<DeliverPointInfo> entriesOf(const RankingContentDef& content) {
  std::vector<DeliverPointInfo> entries;
  const auto& tables = GameSetting::def().deliverPointTableMap;
  // A table id that isn't in the master data gives an empty board.
  if (!tables.contains(content.deliverTableId)) return entries;
  // The map's key is the creature, and its value holds the points first and the place in the order
  // second: key 7 with {50, 2} becomes index 2, creature 7, 50 points.
  for (const auto& [id, pair] : tables.at(content.deliverTableId)->yolkoPointMap)
    entries.push_back({pair.at(1), id, pair.at(0)});
  // A stable sort, so entries with the same index keep the order that they had in the map.
  std::ranges::stable_sort(entries, {}, &DeliverPointInfo::index);
  return entries;
}

/// Null for a creature without a recipe note.
Ptr<KitchenwareDef> kitchenwareOfNote(int32_t yolkmoteId) {
  // An unknown creature gives null as well, so callers test the result before they read it.
  const auto creature = GameSetting::getYolkmote(yolkmoteId);
  const auto note = creature ? GameSetting::getRecipeNote(creature->recipeNoteId) : nullptr;
  return note ? GameSetting::getKitchenware(note->kitchenwareId) : nullptr;
}

/// The event's own dishes have a poster of their own.
std::string poster(int32_t rankingId, const std::string& frame, int32_t yolkmoteId) {
  // With the frame "poster_l_", an event dish gets a name ending in "@poster_l_02". Others,
  // including creatures without kitchenware, get "@poster_l_01".
  const auto kitchenware = kitchenwareOfNote(yolkmoteId);
  const bool isEventDish = kitchenware && kitchenware->type == KitchenwareDef::TYPE_EVENT;
  return ofRanking("event", rankingId) + "@" + frame + (isEventDish ? "02" : "01");
}

void showCreature(Parts& parts, const std::string& picture, const std::string& name, int32_t id) {
  parts.setPicture(picture, YolkmoteUtil::getItemImageName(ItemParam::KIND_YOLKMOTE, id));
  parts.setText(name, YolkmoteUtil::getItemName(ItemParam::KIND_YOLKMOTE, id));
}

// Changes the colour alone and leaves the button open to taps, which a grey shortcut needs in
// order to explain itself. `setUsable` also disables the button.
void setGrey(Parts& parts, const char* button, bool grey) {
  parts.part<vorel::ContainerButton>(button)->setColor(grey ? 0x808080 : 0xFFFFFF);
}

void setUsable(Parts& parts, const char* button, bool usable) {
  setGrey(parts, button, !usable);
  parts.setEnabled(button, usable);
}

std::string errorText(int32_t code, int32_t rankingId) {
  const std::string key = "ranking.err.deliver." + std::to_string(code);
  // The other codes have a text without gaps to fill, while this one's text takes the ranking's
  // title and the name of its points.
  if (code != Words::FAIL_RANKING_INVALID) return uiText(key);
  return uiText(key, GameSetting::getRanking(rankingId)->title,
                Player::eventPart().getRankingPointText());
}

}  // namespace

// ---- the list ------------------------------------------------------------------------------

void DeliverListDialog::show(const Ptr<RankingInfoWrapper>& view, Later<void()> callback) {
  // `shown` takes the loading sign down again under the same key, so the class named in both
  // places must be the same.
  Engine::showLoading(classKey<DeliverListDialog>());
  push<DeliverListDialog>(view, callback);
}

// The layout's name is taken from `view` before it is moved into `view_`. `entries_` reads
// `view_`, so it has to stay declared after it: members are initialised in the order of their
// declaration.
DeliverListDialog::DeliverListDialog(Ptr<RankingInfoWrapper> view, Later<void()> callback)
    : ModalScene({.layout = ofRanking("DeliverListDialog", view->rankingId),
                  .menu = VISIBLE_ON_LOWER_UI_ALL,
                  .type = TYPE_CAPTURED_COVER}),
      view_(std::move(view)),
      callback_(std::move(callback)),
      entries_(entriesOf(*view_->content)) {}

void DeliverListDialog::layoutBuilt(const BuildResult&) {
  for (int32_t i = 0; i < SLOTS; ++i) {
    // Slots without an entry are hidden: 4 entries leave "spDeliver4" to "spDeliver8" out.
    setShown(slotName(i), i < std::ssize(entries_));
    if (i < std::ssize(entries_)) setupSlot(slotName(i), entries_[i]);
  }
  setText("btnAll.text", uiText("ranking.btn.deliver.all"));
  onTap("btnAll", [this] { confirmAll(); });
  backOnTap("btnClose");
  onUpdate([this] { refresh(); });
  // `setupSlot` doesn't write the number held, so this call is what first fills it in.
  refresh();
}

void DeliverListDialog::shown() {
  Engine::hideLoading(classKey<DeliverListDialog>());
}

void DeliverListDialog::setupSlot(const std::string& slot, const DeliverPointInfo& entry) {
  const int32_t id = entry.yolkmoteId;
  showCreature(*this, slot + ".imgIcon", slot + ".lblName", id);
  setPicture(slot + ".imgPoster", poster(view_->rankingId, "poster", id));
  // The picture's number is one below the id: kitchenware 3 takes "recipe0@circle2". Without
  // kitchenware the part is left as the layout has it.
  if (const auto kitchenware = kitchenwareOfNote(id))
    setPicture(slot + ".imgKw", "recipe0@circle" + std::to_string(kitchenware->id - 1));
  setText(slot + ".lblPts", withCommas(entry.points));
  onTap(slot + ".button", [this, entry] {
    DeliverNumSelectDialog::show(view_->rankingId, entry.yolkmoteId, entry.points,
                                 recordThen(guard(this, [this] { refresh(); })));
  });
}

void DeliverListDialog::refresh() {
  setText("spRank.lblRank", view_->getMyRankText());
  setText("spPts.lblPts", withCommas(view_->myPoint()));
  bool holdsAny = false;
  // The loop runs over all entries and not just those with a slot, because a creature past the
  // ninth also makes the delivery of everything possible. The label is written just where a slot
  // exists.
  for (int32_t i = 0; i < std::ssize(entries_); ++i) {
    const int32_t count = held(entries_[i].yolkmoteId);
    holdsAny = holdsAny || count > 0;
    if (i < SLOTS) setText(slotName(i) + ".lblNum", uiText("mult.mark", withCommas(count)));
  }
  setUsable(*this, "btnAll", holdsAny);
}

void DeliverListDialog::confirmAll() {
  // The sums are 64 bits wide, and the points are widened before the multiplication: 50,000 points
  // times 50,000 creatures make 2,500,000,000, which an int32_t can't hold.
  int64_t points = 0, count = 0;
  for (const DeliverPointInfo& entry : entries_) {
    count += held(entry.yolkmoteId);
    points += int64_t{entry.points} * held(entry.yolkmoteId);
  }
  // The stock may have run out since the last `refresh`, so the button's state alone isn't relied
  // on.
  if (count == 0) return;
  // The entries are copied and closing is guarded on its own, so the stock is emptied even if the
  // list dialog has gone. It sets to 0 what is held when the answer arrives, not the count shown
  // in the confirmation.
  const auto takeAll =
      always([entries = entries_, leave = Later<void()>(guard(this, [this] { close(); }))] {
        for (const DeliverPointInfo& entry : entries) {
          if (held(entry.yolkmoteId) > 0)
            Player::yolkmotePart().setYolkmoteNum(entry.yolkmoteId, 0);
        }
        leave();
      });
  DeliverAllConfirmDialog::show(view_->rankingId, points, count, recordThen(takeAll));
}

Delivered DeliverListDialog::recordThen(Later<void()> then) const {
  // Captures copies and not `this`. The order matters: the view gets its figures before `tell` and
  // `then` run, so that both see the new standing, and `then` comes last because it may close the
  // list dialog.
  return always([view = view_, tell = callback_, then](int32_t own, int32_t rank, int32_t total) {
    view->setStanding(own, rank, total);
    view->checkTopRecordsIn();
    tell();
    then();
  });
}

// ---- delivering ----------------------------------------------------------------------------

DeliverDialog::DeliverDialog(const std::string& layout, int32_t rankingId, Delivered callback)
    : ModalScene({.layout = ofRanking(layout, rankingId),
                  .menu = VISIBLE_ON_LOWER_SPRITE_WITHOUT_LOWER_ABILITY,
                  .type = TYPE_CAPTURED_COVER}),
      rankingId(rankingId),
      callback_(std::move(callback)) {}

void DeliverDialog::deliver(Ptr<Packet> packet, std::function<void()> take) {
  // Runs `take` before the callback, so that a refresh started by the callback already counts the
  // smaller stock. The callback is copied from the member because the dialog may be gone by then.
  const auto apply = always([take, callback = callback_](const Value& answer) {
    if (!answer.isList()) return;
    if (take) take();
    callback(answer.at(0).asInt(), answer.at(1).asInt(), answer.at(2).asInt());
  });
  request(std::move(packet), apply, guard(this, [this](const Value& answer) {
            // A list closes the dialog straight away. A number is an error code, whose text is
            // told first; the dialog then closes through that notice's callback.
            if (answer.isList()) return close();
            if (!answer.isNumber()) return;
            tell(errorText(answer.asInt(), rankingId), "", guard(this, [this] { close(); }));
          }));
}

// ---- one kind ------------------------------------------------------------------------------

DeliverNumSelectDialog::DeliverNumSelectDialog(int32_t rankingId, int32_t yolkmoteId,
                                               int32_t points, Delivered callback)
    : DeliverDialog("DeliverNumSelectDialog", rankingId, std::move(callback)),
      yolkmoteId_(yolkmoteId),
      points_(points) {}

void DeliverNumSelectDialog::layoutBuilt(const BuildResult&) {
  const auto creature = GameSetting::getYolkmote(yolkmoteId_);
  showCreature(*this, "dialogSprite.icon", "lblName", yolkmoteId_);
  setPicture("imgPoster", poster(rankingId, "poster_l_", yolkmoteId_));
  setText("lblCost", withCommas(creature->cost));
  setText("lblUnitYP", uiText("item.name.0"));
  setText("lblDeliver", uiText("ranking.btn.deliver", Player::eventPart().getRankingPointText()));
  // Starts with the whole stock chosen. `setCount` brings a number back into range, so the two
  // step buttons can pass one that is too high or too low.
  setCount(held(yolkmoteId_));
  onTap("btnAdd", [this] { setCount(count_ + 1); });
  onTap("btnSub", [this] { setCount(count_ - 1); });
  onTap("btnDeliver", [this] {
    // The id and the count are copied at the tap, so the amount taken off is the one that was
    // sent, even if `count_` changes before the answer.
    deliver(PacketUtil::createWithInt(Words::RANKING_DELIVER, {rankingId, yolkmoteId_, count_}),
            [id = yolkmoteId_, count = count_] {
              // The stock may have shrunk since the tap: with 5 sent and 3 still held, 3 are
              // removed, and with none held nothing is consumed.
              if (const int32_t taken = std::min(count, held(id)); taken > 0)
                Player::yolkmotePart().consumeYolkmote(id, taken);
            });
  });
  backOnTap("btnClose");

  setupWantButton();
  setupPresentButton();
  // Any state that `checkState` reports hides this button, whereas the two shortcuts above turn
  // grey for one of them.
  setShown("btnCook", !Act::checkState(yolkmoteId_, Act::getCookCheckStates(), false, true, true));
  onTap("btnCook", [creature] { YolkmoteDetailDialog::tryCook(creature); });
  // A present to a friend leaves one fewer.
  onUpdate([this] {
    // Passing the old choice again fits it to the new stock: 5 chosen with 4 left becomes 4, while
    // 2 stays 2.
    setCount(count_);
    setupPresentButton();
  });
}

void DeliverNumSelectDialog::setCount(int32_t count) {
  const int32_t most = held(yolkmoteId_);
  // The upper limit is applied last, so an empty stock gives 0 and not 1. With 3 held, 0 becomes 1
  // and 4 becomes 3. `std::clamp` wouldn't do here, as it is undefined when the lower bound, 1, is
  // above the upper one, 0.
  count_ = std::min(std::max(count, 1), most);
  setText("lblHas", withCommas(most));
  setText("lblNum", withCommas(count_));
  // Multiplied as doubles, because the product of two int32_t values may not fit into one.
  setText("lblPts", withCommas(static_cast<double>(count_) * points_));
  for (const char* button : {"btnAdd", "btnSub", "btnDeliver"}) setUsable(*this, button, most > 0);
}

void DeliverNumSelectDialog::setupShortcut(const char* button, int32_t states, int32_t explained,
                                           std::function<void()> explain,
                                           std::function<void()> act) {
  // The states are bits, so the button is grey as soon as the explained one is among them,
  // whatever else is set. The handler is replaced on each call, so a button that is no longer grey
  // gets its real action.
  const bool isGrey = states & explained;
  setShown(button, states == Act::STATE_ENABLED || isGrey);
  setGrey(*this, button, isGrey);
  onTap(button, isGrey ? explain : act);
}

void DeliverNumSelectDialog::setupWantButton() {
  // Once the creature has been added to the wanted list, the callback comes back here, so that the
  // button shows the new state.
  setupShortcut(
      "btnWant", wantStates(*GameSetting::getYolkmote(yolkmoteId_)), Act::STATE_DISABLED,
      [] {
        explain("yolkmoteDetail.message.list.disabled.desc", "yolkmoteDetail.message.list.title");
      },
      [this] {
        YolkmoteDetailDialog::addWantedYolkmote(*this, GameSetting::getYolkmote(yolkmoteId_),
                                                guard(this, [this] { setupWantButton(); }));
      });
}

void DeliverNumSelectDialog::setupPresentButton() {
  // The check depends on the number held, so this runs again on each update: after the last
  // creature is given away, the button has to change.
  setupShortcut(
      "btnPresent",
      Act::checkState(yolkmoteId_, Act::getPresentCheckStates(), areFriendsLocked(),
                      held(yolkmoteId_) > 0),
      Act::STATE_LOCKED, [] { explainFriendLock("yolkmoteDetail.message.present.title"); },
      [this] { FriendPresentListDialog::show(yolkmoteId_, true); });
}

// ---- all -----------------------------------------------------------------------------------

DeliverAllConfirmDialog::DeliverAllConfirmDialog(int32_t rankingId, int64_t points, int64_t count,
                                                 Delivered callback)
    : DeliverDialog("DeliverAllConfirmDialog", rankingId, std::move(callback)),
      points_(points),
      count_(count) {}

void DeliverAllConfirmDialog::layoutBuilt(const BuildResult&) {
  // The conversion to double is exact for whole numbers up to 2^53, about 9,000,000,000,000,000.
  setText("lblPts", withCommas(static_cast<double>(points_)));
  setText("lblConsume", uiText("ranking.deliver.consume.num"));
  setText("lblHas", withCommas(static_cast<double>(count_)));
  setText("lblDeliver", uiText("ranking.btn.deliver.all"));
  // The packet carries the ranking's id and not the totals, which are here for display alone. No
  // `take` is passed, because the callback from `confirmAll` empties the stock itself.
  onTap("btnDeliver",
        [this] { deliver(PacketUtil::createWithInt(Words::RANKING_DELIVER_ALL, rankingId)); });
  backOnTap("btnClose");
}

}  // namespace yolkmote
