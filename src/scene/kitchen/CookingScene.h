#pragma once

#include <optional>

#include "scene/kitchen/NavigateParam.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

/// The kitchen: one slot of the player, as a recipe book while it is idle, as a countdown while it
/// cooks, and as a dish that waits for its roulette. Home makes it once, pushes it for each visit
/// and disposes it with itself.
class CookingScene : public Screen {
 public:
  /// The layouts of which its parts make copies.
  struct Templates {
    Ptr<SpriteExtractor> note, lockedNote, noteToBuy, recipe, material;
  };
  /// What moves when the scene shows the slot anew.
  enum Motion { STILL, PAGE_TURNS, COOKING_STARTS };

  /// `showCallback`: the scene has faded in. `backCallback`: the server has accepted the return.
  CookingScene(Later<void()> showCallback, Later<void()> backCallback);
  ~CookingScene() override;

  // ---- for home, in this order ---------------------------------------------------------------
  /// What is loaded once.
  void loadCookingScene(const Ptr<TaskQueue>& homeQueue);
  /// What one visit needs; the caller pushes the scene when its queue is done.
  void setupCookingScene(const Ptr<TaskQueue>& homeQueue, int32_t kitchenwareType,
                         const std::optional<NavigateParam>& navigateParam = {});
  /// Leaves and pops; home calls it after `backCallback`.
  void fadeOut();
  void dispose() override;

  // ---- for its parts -------------------------------------------------------------------------
  const Templates& templates() const { return templates_; }
  /// As a task. When the visit ends or turns to other kitchenware, `loaded` gets null to let go.
  void loadTexture(const std::string& name, Later<void(Ptr<quorral::Texture>)> loaded);
  /// The one road from any view to what the slot's state asks for. A grade below 0 keeps that of
  /// the book.
  void setupForRecipeNote(int32_t grade = -1, Motion motion = STILL, Later<void()> done = {});
  void setupForRecipeWithAnime(int32_t recipeNoteId);
  void setupForConfirm(int32_t yolkmoteId, int32_t recipeNoteId);
  void celebrateUnlock(int32_t yolkmoteId, int32_t recipeNoteId);
  void triggeredPurchaseRecipeNoteItemUICallback(int32_t recipeNoteId);
  using BaseScene::processNoticeTutorial;

  void advanceTime(double seconds) override;
  /// Leaves for home.
  void backButtonCallback() override;

 protected:
  void addTasks() override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void setBackButtonCallback(Later<void()> callback) override;
  void focusLost() override;
  void focusGainedFinish() override;

 private:
  enum SlotState { STATE_NONE, STATE_COOKING, STATE_FINISHED };
  struct Widgets;

  // CookingScene.cpp: the visit and the three states.
  void setupVisit(int32_t kitchenwareType, Later<void()> done);
  void clearCache();
  void enterState(SlotState state);
  void setup(int32_t grade);
  void show(Motion motion);
  void showCookedUI();
  void setupAndShow(int32_t grade, Motion motion, Later<void()> done);
  void refresh();
  void updateScene();
  void openRoulette();
  void backLeadsTo(std::function<void()> action);
  void processTutorial();
  void hurryForTutorial();
  GuidePlace getGuideArrowPos(int32_t index) const;

  // CookingCountdown.cpp
  void wireCountdown();
  void offerHurry();
  void cancelCooking();

  // CookingBook.cpp
  void hideBook();
  void closeBook();  ///< softly, as a task
  void showRecipeNoteUI(bool animated);
  void showRecipeUI(bool animated);
  void bringIn(const std::string& page, Later<void()> done = {});
  void takeAway(const std::string& page);
  void turnLeaf(const std::string& animation);
  void backLeadsToRecipes();

  // CookingPaging.cpp
  void wirePaging();
  void setPageChangeEnable(bool enabled);
  void changePage(int32_t direction);
  void openCurtain(int32_t direction);

  Later<void()> showCallback_, backCallback_;
  Templates templates_;
  std::unique_ptr<Widgets> ui_;
  int32_t kitchenwareType_ = 0;
  std::optional<NavigateParam> navigateParam_;  ///< until the scene has come in
  SlotState state_ = STATE_NONE;
  uint32_t lastTick_ = 0;
  std::vector<std::pair<std::string, Later<void(Ptr<quorral::Texture>)>>> visitPictures_;
};

}  // namespace yolkmote
