// How the pages of the recipe book come and go. Each move locks the input until its page is there.
#include "scene/collection/AcquiredDialog.h"
#include "scene/collection/PurchaseRecipeDialog.h"
#include "scene/kitchen/CookingWidgets.h"
#include "scene/kitchen/KitchenWords.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

using namespace kitchen;

namespace {
constexpr const char *NOTES = "recipeNote", *BOOK = "recipeGroup", *RECIPES = "recipeGroup.recipe",
                     *CONFIRM = "recipeGroup.confirm", *UNLOCK = "recipeGroup.unlock";

void showAtOnce(DisplayObject& page) {
  page.setVisible(true);
  page.setAlpha(1);
}

/// A task that lasts as long as the page's own tween of that name.
void addTween(const Ptr<TaskQueue>& queue, const Ptr<DisplayObject>& page, const char* tween,
              const Later<void()>& ended) {
  queue->addTask(always([=] {
    TweenAnimator::startItself(page, tween, true, always([=] {
                                 ended();
                                 queue->taskDone();
                               }));
  }));
}
}  // namespace

// ---- steps, each a task of the scene's queue -------------------------------------------------

void CookingScene::bringIn(const std::string& page, Later<void()> done) {
  setShown(page, true);
  addTween(queue, part(page), "show", done);
}

void CookingScene::takeAway(const std::string& page) {
  if (part(page)->visible())
    addTween(queue, part(page), "hide", guard(this, [this, page] { setShown(page, false); }));
}

void CookingScene::turnLeaf(const std::string& animation) {
  queue->addTask(guard(this, [this, animation, task = queue] {
    const auto leaf = part<vorel::SpineModel>("recipeGroup.page");
    leaf->show();
    leaf->changeAnimation(animation, true, guard(this, [leaf = leaf.get(), task] {
                            leaf->hide();
                            task->taskDone();
                          }));
  }));
}

void CookingScene::hideBook() {
  for (const char* page : {NOTES, BOOK, RECIPES, CONFIRM, UNLOCK}) setShown(page, false);
}

void CookingScene::closeBook() {
  addTween(queue, part(BOOK), "hide", guard(this, [this] { hideBook(); }));
}

void CookingScene::showRecipeNoteUI(bool animated) {
  if (!animated) {
    hideBook();
    showAtOnce(*part(NOTES));
    return ui_->notes.show();
  }
  SoundManager::playEffect(Sounds::COOKING_PAGE_NEXT);
  bringIn(NOTES, guard(this, [this] {
            ui_->notes.show();
            processTutorial();
          }));
  for (const char* page : {RECIPES, CONFIRM, BOOK}) takeAway(page);
}

/// With animation the caller deals the cards, once everything rests.
void CookingScene::showRecipeUI(bool animated) {
  setPageChangeEnable(false);
  if (!animated) {
    hideBook();
    for (const char* page : {BOOK, RECIPES}) showAtOnce(*part(page));
    return ui_->recipes.show();
  }
  SoundManager::playEffect(Sounds::COOKING_PAGE_NEXT);
  takeAway(NOTES);
  if (!part(BOOK)->visible()) bringIn(BOOK, guard(this, [this] { processTutorial(); }));
  if (!part(RECIPES)->visible()) bringIn(RECIPES);
  if (part(CONFIRM)->visible()) turnLeaf("start2");
  takeAway(CONFIRM);
  setShown(UNLOCK, false);
}

// ---- moves ---------------------------------------------------------------------------------

void CookingScene::setupForRecipeWithAnime(int32_t recipeNoteId) {
  lockInput(true);
  const auto arrived = guard(this, [this] {
    ui_->recipes.show();
    backLeadsTo([this] { setupForRecipeNote(-1, PAGE_TURNS); });
    lockInput(false);
  });
  load([&] { ui_->recipes.setup(recipeNoteId); },
       guard(this, [this, arrived] { load([this] { showRecipeUI(true); }, arrived); }));
}

void CookingScene::setupForConfirm(int32_t yolkmoteId, int32_t recipeNoteId) {
  lockInput(true);
  const auto fill = [&] {
    ui_->confirm.setup(yolkmoteId, recipeNoteId);
    processTutorial();
  };
  const auto comeIn = [this] {
    lockInput(true);  // a talk that has begun meanwhile has taken all locks away
    takeAway(RECIPES);
    bringIn(CONFIRM);
    turnLeaf("start");
  };
  const auto arrived = guard(this, [this] {
    backLeadsToRecipes();
    lockInput(false);
  });
  load(fill, guard(this, [this, comeIn, arrived] { load(comeIn, arrived); }));
}

void CookingScene::backLeadsToRecipes() {
  backLeadsTo([this] { setupForRecipeWithAnime(ui_->recipes.currentRecipeNoteId()); });
}

void CookingScene::celebrateUnlock(int32_t yolkmoteId, int32_t recipeNoteId) {
  lockInput(true);
  setShown(CONFIRM, false);
  const auto fill = [&] {
    ui_->confirm.setup(yolkmoteId, recipeNoteId);
    ui_->unlock.setup(yolkmoteId);
  };
  load(fill, guard(this, [this] {
         updateScene();
         lockInput(false);
         setBackButtonCallback({});
         ui_->unlock.show(guard(this, [this] { backLeadsTo([this] { ui_->unlock.close(); }); }),
                          guard(this, [this] {
                            setShown(CONFIRM, true);
                            backLeadsToRecipes();
                          }));
       }));
}

void CookingScene::triggeredPurchaseRecipeNoteItemUICallback(int32_t recipeNoteId) {
  PurchaseRecipeDialog::show(recipeNoteId, guard(this, [this] {
                               setupForRecipeNote(-1, STILL, always([] { showAcquired(); }));
                             }));
}

}  // namespace yolkmote
