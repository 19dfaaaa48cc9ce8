#include "scene/title/DownloadFirstRsrcDialog.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/resources/TextureCollector.h"
#include "engine/sound/SoundManager.h"
#include "scene/home/HomeScene.h"
#include "vorel/display/GeneralGauge.h"
#include "vorel/display/SpineModel.h"

namespace yolkmote {

namespace {

/// A frame of each atlas.
constexpr const char* FRAMES[] = {
    "ar0@bar_light01",       "benri0@mat_number", "challenge0@bg01",   "common1@arrow",
    "friend1@balloon_item0", "friendroom0@door",  "home1@balloon1",    "picturebook0@page_icon",
    "profile0@balloon",      "recipe0@card",      "roulette0@booster", "setting0@push_1",
    "shop0@frame",           "gacha1@nest",       "present0@present"};
constexpr const char* EFFECTS[] = {
    "arrow",        "zadevov",       "delusion_spine",     "level_up",
    "luckey_spine", "miss_spine",    "recipe_page",        "retry_chance",
    "unlock",       "weather_spine", "workmanship_result", "workmanship_start"};
constexpr const char* LAYOUTS[] = {"HomeLayout_1", "_HeavenItem", "_DelusionItem"};
constexpr int32_t FIRST_COOKED = 6, FIRST_KITCHENWARE = 1;

void addOnce(std::vector<int32_t>& ids, int32_t id) {
  if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
}

}  // namespace

void DownloadFirstRsrcDialog::show(bool isTutorial, Later<void()> callback) {
  const Later<void()> closed = always([callback] {
    TextureCollector::clearAll(TextureCollector::CACHEMODE_SCENE);
    callback();
  });
  push<DownloadFirstRsrcDialog>(isTutorial, closed);
}

DownloadFirstRsrcDialog::DownloadFirstRsrcDialog(bool isTutorial, const Later<void()>& closed)
    : ModalScene({.layout = "DownloadFirstRsrcDialog",
                  .menu = VISIBLE_ON_LOWER_SPRITE,
                  .backKey = BACK_IGNORED},
                 closed),
      isTutorial_(isTutorial) {}

void DownloadFirstRsrcDialog::layoutBuilt(const BuildResult&) {
  setText("lblDesc", uiText("first.part.rsrc.dl"));
  part<vorel::GeneralGauge>("gauge")->setPercent(0);
  setEnabled("btnClose", false);
  closeOnTap("btnClose");
}

void DownloadFirstRsrcDialog::shown() {
  Engine::showLoading(classKey<DownloadFirstRsrcDialog>());
  load([this] { queueLoads(); });
  queue->registerOnProgress(guard(this, [this](double progress) { showProgress(progress); }));
}

void DownloadFirstRsrcDialog::showProgress(double progress) {
  part<vorel::GeneralGauge>("gauge")->setPercent(progress);
  if (progress < 1) return;
  Engine::hideLoading(classKey<DownloadFirstRsrcDialog>());
  DataStorage::getLocalData()->setNeedDownloadFirstRsrc(false);
  DataStorage::saveLocalData();
  setText("lblDesc", uiText("first.part.rsrc.dl.end"));
  setEnabled("btnClose", true);
  setBackButtonCallback(guard(this, [this] { close(); }));
}

// ---- what is fetched -----------------------------------------------------------------------

void DownloadFirstRsrcDialog::queueLoads() {
  for (const char* frame : FRAMES) loadTexture(frame);
  for (const char* effect : EFFECTS) loadSpine(std::string("efx_spine-") + effect);

  std::vector<int32_t> creatures = {player().getPlacedYolkmoteId()};
  if (isTutorial_) addOnce(creatures, FIRST_COOKED);
  for (const std::string& path : HomeScene::getVoicePaths(creatures))
    SoundManager::loadVoiceForTask(queue, path);
  if (isTutorial_) {
    // These are only seen, not heard.
    for (const int32_t id : HomeScene::TUTORIAL_YOLKMOTE_LIST) addOnce(creatures, id);
  }
  loadYolkmoteRsrc(creatures);

  if (isTutorial_) loadLayoutOnly("_TitleProfileSettingDialog");
  for (const char* layout : LAYOUTS) loadLayoutOnly(layout);
  for (const int32_t id : orEmpty(GameSetting::getRule().zadevovIds))
    loadTexture("zadevov-" + std::to_string(id));
  if (isTutorial_) queueTutorialLoads();
}

void DownloadFirstRsrcDialog::queueTutorialLoads() {
  for (const char* name :
       {"bg-tutorial", "bg-background_kitchenware0", "cooking-0", "bg-background_workmanship"})
    loadTexture(name);
  if (const auto def = GameSetting::getKitchenware(FIRST_KITCHENWARE)) {
    loadTexture("kitchenware-" + std::to_string(def->rsrc) + "-bg");
    loadSpine("kitchenware-" + std::to_string(def->rsrc) + "-bg_spine2");
  }
}

void DownloadFirstRsrcDialog::loadTexture(const std::string& name) {
  TextureCollector::loadTextureForTask(queue, name, {});
}

/// It stays hidden and goes with the dialog: its parts may still be loading when it is built.
void DownloadFirstRsrcDialog::loadLayoutOnly(const std::string& name) {
  Engine::setupLayoutForTask(queue, name, guard(this, [this](const BuildResult& result) {
                               addChild(result.sprite())->setVisible(false);
                             }));
}

void DownloadFirstRsrcDialog::loadSpine(const std::string& name) {
  queue->addTask(always([tasks = queue, name] {
    vorel::SpineModel::preload(name, always([tasks] { tasks->taskDone(); }));
  }));
}

void DownloadFirstRsrcDialog::loadYolkmoteRsrc(const std::vector<int32_t>& ids) {
  for (const int32_t id : ids) {
    const auto def = GameSetting::getYolkmote(id);
    if (!def) continue;
    def->disabledSpine ? loadTexture("yolkmote-" + std::to_string(def->rsrc) + "-image")
                       : loadSpine(YolkmoteUtil::getSpineName(id));
  }
}

}  // namespace yolkmote
