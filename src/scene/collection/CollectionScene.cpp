/*
 * Shows the creature collection in tabs and pages, and leads the player through a guided first
 * visit. Choosing a tab runs sortBy, which builds the pages anew and resets the page bar; the
 * bar's listener calls changePage, and the rows are drawn by showEntry. The page bar must exist
 * before ready, because selecting the first tab there uses it. During the guide's talk setGuided
 * restricts the controls, and showEntry reads onlyTutorialCreature_ to decide which cards take
 * touches.
 */
#include "scene/collection/CollectionScene.h"

#include "data/GameSetting.h"
#include "data/compati/ProgressData.h"
#include "data/player/UserDataWrapper.h"
#include "data/player/YolkmotePart.h"
#include "platform/tolvane/controls/List.h"
#include "scene/collection/CreatureParts.h"
#include "scene/collection/YolkmoteDetailDialog.h"
#include "ui/kit/GoTo.h"
#include "ui/kit/PageManager.h"
#include "vorel/display/PressButton.h"

namespace yolkmote {

namespace {
constexpr int32_t BAR_WIDTH = 400, BAR_BUTTONS = 5, BAR_BELOW_LIST = 15;
constexpr int32_t NOTICE = NoticeFlagData::NOTICE_FIRST_PICTURE_BOOK;
// What the guide's talk asks for.
constexpr int32_t TALK_ENDS = 0, ARROW_ON_CREATURE = 1;

bool isCooked(const Ptr<YolkmoteDef>& creature) {
  return UserDataWrapper::yolkmotePart().isCooked(creature->id);
}
}  // namespace

void CollectionScene::layoutBuilt(const BuildResult&) {
  tabs_.emplace(
      part<Sprite>("tabGroup"), [this](int32_t tab) { sortBy(tab); }, true);
  rows_.setup(*this, "list", "_CollectionYolkmoteIcon", {.gap = 2, .lineGap = 10, .left = 16},
              [this](Row& row, const Line& line) { showEntry(row, line); });
  // Lines without a creature are headers and get this template, so showEntry may dereference the
  // creature unchecked.
  rows_.add(
      "_CollectionYolkmoteLabel", [](const Line& line) { return !line.creature; },
      [](Row& row, const Line& line) {
        row.setText("title", line.title);
        row.setText("label", line.label);
      });
  loadTemplate("_PageButton",
               guard(this, [this](Ptr<SpriteExtractor> button) { addPageBar(std::move(button)); }));
}

void CollectionScene::addPageBar(Ptr<SpriteExtractor> button) {
  const auto& list = rows_.list();
  pageBar_ = std::make_shared<PageManager>(BAR_WIDTH, std::move(button), BAR_BUTTONS);
  // Centres the bar under the list: a list at x = 100 with width 600 puts it at 100 + (600 - 400)
  // / 2 = 200.
  pageBar_->setX(list->x() + (list->width() - BAR_WIDTH) / 2);
  pageBar_->setY(list->y() + list->height() + BAR_BELOW_LIST);
  pageBar_->setListener(guard(this, [this](int32_t page) { changePage(page); }));
  part<Sprite>("dialogSprite")->addChild(pageBar_);
}

void CollectionScene::ready() {
  gatherCreatures();
  offerTabs();
}

void CollectionScene::gatherCreatures() {
  for (const auto& [id, creature] : GameSetting::def().yolkmoteMap) {
    if (creature->type == YolkmoteDef::TYPE_NUMBERING) numbered_.push_back(creature);
    if (creature->type == YolkmoteDef::TYPE_EVENT && isCooked(creature))
      ofEvents_.push_back(creature);
  }
  // Event creatures are gathered only once cooked, so they raise both figures alike: 40 of 100
  // numbered ones and 3 of events show as 43 and 103.
  setText("achieve", std::to_string(std::ranges::count_if(numbered_, isCooked) + ofEvents_.size()));
  setText("maxAchieve", std::to_string(numbered_.size() + ofEvents_.size()));
}

void CollectionScene::offerTabs() {
  std::vector<int32_t> offered = orEmpty(GameSetting::getRule().collectionTypes);
  std::erase_if(offered, [this](int32_t tab) {
    return tab < 0 || tab >= tabs_->count() || (tab == CollectionPages::EVENT && ofEvents_.empty());
  });
  // Taken before sorting, since the rule's first entry names the tab to open with, while the bar
  // shows them in ascending order. {2, 0, 1} opens tab 2 and spreads 0, 1, 2. If nothing is left,
  // the number tab is used.
  const int32_t first = offered.empty() ? CollectionPages::NUMBER : offered.front();
  std::ranges::sort(offered);
  tabs_->spread(offered);
  tabs_->select(first);
}

void CollectionScene::addedToContainer() {
  showResidentMenuUI(VISIBLE_ON_ALL);
  // A card that opened during the fade would lie under the talk that waits for one.
  const bool talkPends = player().isCanStartNoticeFlag(NOTICE);
  setGuided(talkPends);
  setTouchable(!talkPends);
}

// ---- browsing ------------------------------------------------------------------------------

void CollectionScene::sortBy(int32_t tab) {
  // Choosing the current tab again flips the order; any other tab starts ascending. The exchange
  // compares with the old tab while storing the new one.
  descending_ = tab == std::exchange(tab_, tab) && !descending_;
  const bool isEvent = tab == CollectionPages::EVENT;
  sorted_ = {isEvent ? ofEvents_ : numbered_, static_cast<CollectionPages::Tab>(tab), descending_};
  setShown("achieveGroup", !isEvent);
  pageBar_->updatePageInfo(static_cast<int32_t>(sorted_.pages.size()), 0);
}

void CollectionScene::changePage(int32_t page) {
  // A tab without creatures has no pages, so even page 0 has to be answered with an empty list.
  rows_.show(page < std::ssize(sorted_.pages) ? sorted_.pages[page] : std::vector<Line>());
}

void CollectionScene::showEntry(Row& row, const Line& line) {
  const YolkmoteDef& creature = *line.creature;
  const bool viewable = line.position >= 0;
  const int32_t voices = UserDataWrapper::yolkmotePart().getNumUnlockedVoice(creature.id);
  if (viewable) showTile(row, creature);
  row.pose("", !viewable ? "locked" : isCooked(line.creature) ? "cooked" : "shape");
  row.setShown("voiceGroup", voices > 0);
  row.setText("voice", std::to_string(voices));
  const auto button = row.part<vorel::PressButton>("button");
  button->setHitMargin(-5, -10);
  button->setTouchable(viewable && (!onlyTutorialCreature_ || creature.id == TUTORIAL_YOLKMOTE_ID));
  // The position is copied because the handler runs after this call, when the reference to the
  // line may no longer hold.
  row.onTap("button", [this, position = line.position] {
    if (position >= 0) YolkmoteDetailDialog::show(sorted_.viewable, position);
  });
}

// ---- the first visit -----------------------------------------------------------------------

void CollectionScene::transitionOpenFinished() {
  const GuideAction action = guard(this, [this](int32_t step) {
    if (step == TALK_ENDS) setGuided(false);
  });
  const GuideArrow arrow = guard(this, [this](int32_t step) {
    return step == ARROW_ON_CREATURE ? placeOfTutorialCreature() : std::nullopt;
  });
  setTouchable(true);
  // Guiding is applied again after the opening, so the tutorial creature is looked up anew among
  // the rows now in sight.
  if (processNoticeTutorial(NOTICE, action, arrow)) setGuided(true);
}

void CollectionScene::setGuided(bool guided) {
  setBackButtonCallback(guided ? Later<void()>() : always(goHome));
  setVisibleState(guided ? VISIBLE_ON_WITHOUT_LOWER_BUTTON : VISIBLE_ON_ALL);
  tabs_->setTouchable(!guided);
  // Any card goes on with the talk, so a player who can't reach that one may take another.
  onlyTutorialCreature_ = guided && placeOfTutorialCreature();
  // Paging and scrolling are held still as well, since either could take the creature out of sight
  // while it is the only one to take touches.
  pageBar_->setTouchable(!onlyTutorialCreature_);
  rows_.list()->setVerticalScrollPolicy(onlyTutorialCreature_ ? "off" : "auto");
  // Cards get their touchability in showEntry, so they have to be drawn again for the new state to
  // count.
  rows_.refresh();
}

GuidePlace CollectionScene::placeOfTutorialCreature() const {
  const auto [listX, listY, listWidth, listHeight] = placeOf("list");
  for (const Row* row : rows_.rowsInSight()) {
    if (row->index < 0) continue;
    const Line& line = rows_.records().at(row->index);
    // Headers have position -1, so testing the position first also keeps their null creature from
    // being dereferenced.
    if (line.position < 0 || line.creature->id != TUTORIAL_YOLKMOTE_ID) continue;
    const auto place = row->placeOf("button");
    // The button has to lie less than half the list's height from listY: with a height of 600,
    // less than 300 away. Otherwise the arrow would point at a card that is in the rows but hardly
    // visible.
    if (std::abs(place[1] - listY) < listHeight / 2) return place;
  }
  return std::nullopt;
}

}  // namespace yolkmote
