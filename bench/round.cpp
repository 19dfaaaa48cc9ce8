// Rounds through all main screens and the usual dialogs. A line for each: the main thread's time
// from the tap until it is placed (the median of the warm rounds, without drawing), and the frames
// that it draws at rest. Then what ten rounds leave behind, which should be what two leave.
// Frames count as in vain, too, where all that moves lies under a dialog's card: the display doesn't
// look for that. The camera wants every frame.
#include <malloc.h>

#include <cstdio>
#include <cstring>
#include <ctime>

#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "journeys/harness/OnPhone.h"
#include "journeys/harness/Sight.h"
#include "platform/runtime/Bitmap.h"
#include "platform/tolvane/controls/TextEditor.h"
#include "scene/home/HomeScene.h"

using namespace yolkmote;

namespace {

// Walks a player through the screens and gathers a Station for each class of scene. round() runs
// the wings one by one, and their steps go through open(), which finds the station of the scene
// that has come to the front. There it adds a time or, on a device that draws every frame, lets
// rest() count frames. Both tours share the one list of stations: the first must have timed each
// screen before printStations() reads the list.
constexpr int32_t ROUNDS = 10, FRAMES_AT_REST = 20;
constexpr double MAIN_SCREEN_MILLIS = 150, DIALOG_MILLIS = 50;

struct Station {
  std::string name;
  bool isMainScreen;
  // One time for each opening, in the order they happened, so the front one is the cold start.
  std::vector<double> millis;
  int32_t framesDrawn = 0, framesInVain = 0;  ///< in vain: the picture stayed as it was
};
std::vector<Station> stations;

// Only this thread's work counts, not waiting or other threads. 2 s and 500,000,000 ns give 2000 +
// 500 = 2500 ms.
double cpuMillis() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

class Tour : public Playthrough {
 public:
  explicit Tour(const Device& device) : Playthrough("round", device) {
    startAtHome({{"cooking", {6, 100'000}}, {"friend", 0}, {"noFilmDraws"}, {"quietMissions"}});
    // What time brings comes before the rounds: the friends' favours of the day, the daydream.
    passTime(hours(2));
    restartAtHome();
    run(10);
    restartAtHome();
    for (const auto each : {phone::Permission::CAMERA, phone::Permission::CAMERA_ROLL})
      onPhone::device().allow(each);
  }

  void round() {
    for (const auto wing : {&Tour::atHome, &Tour::kitchen, &Tour::ranking, &Tour::collection,
                            &Tour::shop, &Tour::gacha, &Tour::missions, &Tour::friends,
                            &Tour::profile, &Tour::rooms, &Tour::menu, &Tour::camera}) {
      (this->*wing)();
      // Some wings end at home and others on a screen of their own; from there the way home is
      // opened like any station, so home is measured too.
      if (Engine::frontScene() != opened<HomeScene>()) open("roomButton");
    }
  }

 private:
  void atHome() {
    peek("infoButton");
    peek("usefulButton");
  }
  void kitchen() {
    turnTo(false);
    open("kitchenware0.button");
    peek("hurryButton");
    peek("cancelButton");
  }
  void ranking() {
    open("eventButton");
    peek("btnDeliver");
    peek("btnSingleRanking");
    peek("btnSingleReward");
    goBack();
    arriveAt<HomeScene>();
    // kitchen() has turned home to the left; this turns it right again for the wings that follow.
    turnTo(true);
  }
  void collection() {
    open("collectionButton");
    peek(see(row("list", 1), "button"));
  }
  void shop() {
    open("shopButton");
    for (const char* entry : {"shop.entry.1", "shop.entry.2", "shop.entry.3"})
      peek(see(row(entry), "itemContainer"));
  }
  void gacha() {
    open("gachaButton");
    peek("detailButton");
  }
  void missions() {
    open("challengeButton");
    peek(see(row("list", 0), "detailButton"));
  }
  void friends() {
    open("friendButton");
    peek(see(row("list", 0), "detailButton"));
    open(see(row("list", 0), "roomButton"));
    goBack();
    arriveAt<HomeScene>();
  }
  void profile() {
    open("profileButton");
    for (const char* button : {"avatarButton", "btnComment", "inventoryButton"}) peek(button);
  }
  void rooms() {
    open("usefulButton");
    tap("btn_tab0");
    open("decorationButton");
  }
  void menu() {
    enum { NEWS, CAMPAIGNS, CODE, OPTIONS };
    // The row is looked up at each call, so after the menu is opened a second time the button
    // comes from the menu then on show.
    const auto entry = [this](int32_t index) { return see(row("list", index), "button"); };
    open("menuButton");
    peek(entry(CODE));
    open(entry(CAMPAIGNS));
    open("roomButton");
    open("menuButton");
    open(entry(OPTIONS));
    peek(entry(0));
  }
  void camera() {
    open("cameraButton");
    if (shows("closeBtn")) tap("closeBtn");
    open("homeBtn");
  }

  void turnTo(bool right) {
    if (player().lastHomeScrollPositionIsRight() != right)
      tap(right ? "rightButton.ArrowButton" : "leftButton.ArrowButton");
    run(1);
  }

  /// Opens it and goes back.
  template <class Button>
  void peek(const Button& button) {
    // A type_info lives as long as the program, so the reference outlasts the scene. The way back
    // is checked by class, and the screen must also take touches again before the next step.
    const std::type_info& below = typeid(*Engine::frontScene());
    open(button);
    if (tolvane::TextEditor::focused()) pressBack();  // closes the keyboard
    goBack();
    until("the way back", [&] { return typeid(*Engine::frontScene()) == below && canTouch(); });
  }
  void open(const char* name) { open(reach(name)); }
  void open(const Object& button) {
    const auto below = Engine::frontScene();
    press(button);
    frame();
    release();
    const double began = cpuMillis();
    // A new scene in front isn't enough: it must also be on the stage, or the time would end
    // before it is placed.
    until("the next screen", [&] {
      const auto front = Engine::frontScene();
      return front != below && front->stage();
    });
    // Taken before settle() and the screenshot, so neither adds to the time.
    const double millis = cpuMillis() - began;
    // The reference points into the vector and holds only until a station is added, so nothing
    // between here and its last use may call stationOf().
    Station& station = stationOf(*Engine::frontScene());
    settle();
    run(1);
    // A tour that draws every frame adds no times, so the medians come from the other tour alone.
    if (device.drawsEveryFrame) return rest(station);
    station.millis.push_back(millis);
    quorral::Display::current().screenshot();
  }

  static Station& stationOf(const BaseScene& scene) {
    const std::string name = sight::classNameOf(typeid(scene));
    const auto known = std::ranges::find(stations, name, &Station::name);
    if (known != stations.end()) return *known;
    // Scenes of one class share a station. A new one counts as a main screen if its scene is the
    // first in the stack at that moment, which also decides its time limit.
    return stations.emplace_back(name, &scene == Engine::sceneStack().front().get());
  }

  void rest(Station& station) {
    auto& display = quorral::Display::current();
    run(1);
    // A screen met several times in a round starts again from zero, so the last visit's numbers
    // are printed and neither can pass 20.
    station.framesDrawn = station.framesInVain = 0;
    auto picture = display.screenshot();
    for (int32_t i = 0; i < FRAMES_AT_REST; ++i) {
      // Read anew in each pass, after the last screenshot, so a frame drawn for the screenshot
      // isn't counted.
      const int32_t drawn = display.numFramesDrawn();
      frame();
      if (display.numFramesDrawn() == drawn) continue;
      // picture takes the new screenshot and last the one before it, so each drawn frame is
      // compared with its predecessor.
      const auto last = std::exchange(picture, display.screenshot());
      ++station.framesDrawn;
      station.framesInVain += std::memcmp(last->data(), picture->data(), last->size()) == 0;
    }
  }
};

void printStations() {
  std::printf("%-34s %8s %8s   of %d frames at rest\n", "", "first", "warm", FRAMES_AT_REST);
  for (Station& station : stations) {
    // Must be read before the sort, which loses the order of the rounds. The list can't be empty
    // here.
    const double first = station.millis.front();
    std::ranges::sort(station.millis);
    // Of ten times this is the sixth smallest. The first opening is among them, but one slow value
    // hardly moves a median.
    const double warm = station.millis[station.millis.size() / 2];
    const bool isSlow = warm > (station.isMainScreen ? MAIN_SCREEN_MILLIS : DIALOG_MILLIS);
    std::printf("%-34s %5.0f ms %5.0f ms   %2d drawn, %2d in vain%s\n", station.name.c_str(), first,
                warm, station.framesDrawn, station.framesInVain, isSlow ? "   too slow" : "");
  }
}

void timeRounds() {
  Tour tour({"ios", "en"});
  for (int32_t round = 1; round <= ROUNDS; ++round) {
    tour.round();
    if (round != 2 && round != ROUNDS) continue;
    const struct mallinfo2 heap = mallinfo2();
    // malloc counts large blocks that it maps on their own apart from the rest in use, so the two
    // are added.
    std::printf("after %2d rounds: %.1f MB of heap, %d textures\n", round,
                (heap.uordblks + heap.hblkhd) / 1e6, quorral::Texture::liveCount());
  }
}

}  // namespace

// The first tour ends inside timeRounds(), so the second game starts only after the first is gone.
// One small round is enough for counting frames, and 160 by 284 leaves few pixels to compare.
int main() {
  timeRounds();
  Tour({.phone = "ios", .language = "en", .width = 160, .height = 284, .drawsEveryFrame = true})
      .round();
  printStations();
}
