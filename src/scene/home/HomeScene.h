#pragma once

#include "scene/kitchen/NavigateParam.h"
#include "ui/kit/Screen.h"

namespace yolkmote {

class CookingScene;
struct HomeWidgets;
struct QuestionInfo;
struct TouchEventParam;

/// The screen to which all others return, always to a new one: the kitchen wall at the left, the
/// room with the placed creature at the right. Its methods stand in one source file for each topic.
class HomeScene : public Screen {
 public:
  static constexpr uint32_t UPDATE_INTERVAL = 1000;  ///< milliseconds between the slow ticks
  static constexpr int32_t TIME_TYPE_MORNING = 0, TIME_TYPE_NOON = 1, TIME_TYPE_NIGHT = 2;
  /// The two creatures that the guide introduces.
  static constexpr std::array<int32_t, 2> TUTORIAL_YOLKMOTE_LIST = {10, 17};

  /// With a kitchenware type it opens on the kitchen wall and goes on into that kitchenware.
  explicit HomeScene(int32_t kitchenwareType = -1, std::optional<NavigateParam> navigateParam = {});
  ~HomeScene() override;
  void dispose() override;
  void advanceTime(double seconds) override;

  /// Tells the server, then leaves all other screens for a new home.
  static void open() { openKitchen(-1); }
  /// The same, and on into a kitchenware.
  static void openKitchen(int32_t kitchenwareType, std::optional<NavigateParam> navigateParam = {});
  /// The files of all that these creatures may say when they are touched, each once.
  static std::vector<std::string> getVoicePaths(const std::vector<int32_t>& yolkmoteIds);
  /// Whether home would begin the guide's talk of that notice now.
  static bool isStartableConditionByNotice(int32_t notice);
  static void usefulButtonSE();
  /// By the hour of the device.
  static int32_t getTimeType();
  /// Sky, hills and weather of the hour, for any layout with a home's backdrop.
  static void showTimeOfDay(Parts& room);

  // For the widgets.
  /// Pays and counts one reward of the rules' `touchRewards`.
  void addMoneyByIndex(int32_t index, const std::string& animation = "start");
  void setHorizontalScrollPolicy(const std::string& policy);
  void showInfoListDialog(int32_t noticeIconId = 0);
  /// From a slot of the wall, into which the view zooms when it is given.
  void showCookingScene(int32_t kitchenwareType, const std::optional<NavigateParam>& navigateParam,
                        const Ptr<DisplayObject>& zoomTo = nullptr);
  void scrollToKitchen(std::function<void()> arrived);
  void updateInfoButton();
  void procHideYolkmoteShare(const std::string& optionMsg, Later<void()> closeCallback);

 protected:
  void setupProgress(Later<void(double)> onProgress) override;
  void addTasks() override;
  void layoutBuilt(const BuildResult&) override;
  void ready() override;
  void addedToContainer() override;
  void transitionOpenFinished() override;
  void removedPushedSceneFromContainer() override;

 private:
  friend HomeWidgets;

  // Loading and clocks: HomeScene.cpp
  static bool isTutorial();
  static void playHomeMusic();
  void takeInfo(const Value& answer);
  void loadRoom();
  void arrangeAroundCreature();
  void setup();
  void updateScene();
  void tick();
  void setScrollPageIndex(int32_t pageIndex);
  void scrolled(double rate);

  // Buttons: HomeButtons.cpp
  void wireButtons();
  void updateButtons();
  void updateEventButton();
  void showProfilePicture();
  void triggeredCameraButton();

  // To the kitchen and back: HomeCooking.cpp
  void cookingShown();
  void cookingLeft();
  void processZoomOut();
  void cookingGone();

  // Notices: HomeNotices.cpp
  void checkVariousDialog(bool callCookingBack, size_t step = 0);
  bool checkNoticeTutorial();
  bool checkNoticeTargetTutorial(int32_t notice);
  void setTouchableButton4Tutorial(bool touchable);
  void noticeTutorialAction(int32_t index);
  void showRankingStory();
  GuidePlace getGuideArrowPos(int32_t index) const;

  // The hidden creature: HomeHiddenCreature.cpp
  void createHideYolko();
  void placeHideYolko();

  // The first play: HomeTutorial.cpp
  void preloadTutorialCreatures();
  void hideButton4Tutorial();
  void processTutorial();
  void nextTutorial();
  void checkTutorialGuideTalk(int32_t progress, int32_t packetId);
  void tutorialAction(int32_t index);
  void fetchTutorialEvent(int32_t packetId);
  void resumeTutorial();
  void completeTutorial();

  // The creature: HomeTouches.cpp
  void wireCreature();
  void touched(bool isRub);
  void released();
  void shieldTouched(Event& event);
  void checkTouchParam();
  /// No touch counts towards an event until the answer is called.
  Later<void()> lockTouchEvent();
  bool isTouchEventLocked() const;
  void processAnime();
  /// Touch events wait meanwhile.
  void playOnCreature(const std::string& tween, const std::function<void()>& then = {});
  void processDropItem(const Ptr<TouchEventParam>& param);
  void triggeredDropItemButton();
  void processHeaven(const Ptr<TouchEventParam>& param);
  void heavenEnded();

  // Its voices: HomeVoices.cpp
  void processPlayVoice(const TouchEventParam& param);
  void unlockVoice(int32_t voice, int32_t index);

  const int32_t kitchenwareType_;
  const std::optional<NavigateParam> navigateParam_;
  Ptr<CookingScene> cookingScene_;
  std::unique_ptr<HomeWidgets> ui_;  ///< from the layout's coming until dispose()
  Ptr<SpriteExtractor> heavenItem_, delusionItem_, touchText_;
  std::map<int32_t, std::function<void()>> tutorialCreatures_;  ///< by id; each shows itself

  Ptr<QuestionInfo> questionData_;
  std::vector<int32_t> delusionRestTimes_;
  bool enabledGachaFreePlay_ = false;

  std::string roomName_, mountainName_;  ///< of the pictures that show
  std::optional<uint32_t> nextUpdateTime_;
  int32_t scrollPageIndex_ = 0;
  int32_t touchEventLocks_ = 0;
  bool inKitchen_ = false;  ///< from the tap on a slot until the view has zoomed out again
  bool appearHideYolkoCookingBack_ = false;
};

}  // namespace yolkmote
