/*
 * Shows one or two comics as pages in a sideways list, with a tab for each. addTasks queues the
 * textures of both comics, and ready chooses the first tab. A tab leads to showComic, which loads
 * the pages and ends in showPage, where the page number, the buttons and the arrow are kept in
 * step.
 */
#include "scene/info/ComicDialog.h"

#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

namespace {

constexpr double TURN_SECS = 0.2;

std::string pictureOf(int32_t page) {
  return "comic-" + std::to_string(page);
}

// A null comic gives an empty list, so the callers need no test of their own.
std::vector<int32_t> pagesOf(const Ptr<ComicDef>& comic) {
  return comic ? orEmpty(comic->rsrcs) : std::vector<int32_t>();
}

}  // namespace

void ComicDialog::show(int32_t rankingId, const Ptr<ComicDef>& storyDef,
                       const Ptr<ComicDef>& howtoDef, Later<void()> callback) {
  Engine::pushScene(std::make_shared<ComicDialog>(rankingId, storyDef, howtoDef, callback));
}

// The layout name counts from 0 while rankingId counts from 1: ranking 1 takes "ComicDialog0".
ComicDialog::ComicDialog(int32_t rankingId, Ptr<ComicDef> story, Ptr<ComicDef> howto,
                         const Later<void()>& callback)
    : ModalScene(
          {.layout = "ComicDialog" + std::to_string(rankingId - 1),
           .menu = Engine::getGuideTalkPanel() ? VISIBLE_ON_LOWER_SPRITE
                                               : VISIBLE_ON_LOWER_SPRITE_WITHOUT_LOWER_ABILITY},
          callback),
      comics_{std::move(story), std::move(howto)} {}

void ComicDialog::addTasks() {
  for (const auto& comic : comics_) {
    for (const int32_t page : pagesOf(comic))
      TextureCollector::loadTextureForTask(queue, pictureOf(page), {});
  }
}

void ComicDialog::layoutBuilt(const BuildResult&) {
  tabs_.emplace(part<quorral::Sprite>("tabGroup"), [this](int32_t tab) { showComic(tab); });
  pages_.setup(*this, "list", "_ComicItem",
               {.gap = 0, .top = 0, .bottom = 0, .direction = ListLook::SIDEWAYS},
               [](Row& row, int32_t page) { row.setPicture("img", pictureOf(page)); });
  onTap("btnPrev", [this] { showPage(page_ - 1); });
  onTap("btnNext", [this] { showPage(page_ + 1); });
  closeOnTap("btnClose");
}

void ComicDialog::ready() {
  // The tab of a null comic stays visible but is dimmed and takes no touch.
  for (const int32_t tab : {TAB_STORY, TAB_HOWTO}) {
    part(TabBar::tab(tab))->setTouchable(!!comics_[tab]);
    part(TabBar::tab(tab))->setAlpha(comics_[tab] ? 1 : 0.4);
  }
  const auto arrow = part<vorel::SpineModel>("arrowSpineModel");
  if (comics_[TAB_STORY] && comics_[TAB_HOWTO]) {
    arrow->hide();
  } else {
    arrow->show();
    arrow->changeAnimation("start_loop");
  }
  // The howto comic is preferred when both exist. TAB_STORY is also the choice when both are null,
  // and then the list is empty.
  tabs_->select(comics_[TAB_HOWTO] ? TAB_HOWTO : TAB_STORY);
}

void ComicDialog::showComic(int32_t tab) {
  pages_.show(pagesOf(comics_[tab]));
  setText("max", std::to_string(pages_.records().size()));
  showPage(0);
}

// `page` counts from 0, the text from 1. On the last of 3 pages, page is 2: btnNext is off because
// 2 < 2 fails, and the text is "3". With no pages both buttons are off, nothing scrolls, and
// min(1, 0) writes "0".
void ComicDialog::showPage(int32_t page) {
  const auto count = static_cast<int32_t>(pages_.records().size());
  page_ = page;
  if (count > 0) pages_.scrollTo(page, TURN_SECS);
  part<vorel::ContainerButton>("btnPrev")->setEnableWithDrawCache(page > 0);
  part<vorel::ContainerButton>("btnNext")->setEnableWithDrawCache(page < count - 1);
  setText("page", std::to_string(std::min(page + 1, count)));
  pose("arrowSpineModel", page < count - 1 ? "pos0" : "pos1");
}

void ComicDialog::closing() {
  part<vorel::SpineModel>("arrowSpineModel")->finish();
}

}  // namespace yolkmote
