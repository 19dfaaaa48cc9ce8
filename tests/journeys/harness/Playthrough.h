#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "journeys/harness/PatientHttp.h"
#include "platform/runtime/Clock.h"
#include "support/LocalServer.h"

namespace quorral {
class DisplayObject;
}
namespace runtime {
class Window;
}
namespace yolkmote {
class BaseScene;
struct Packet;
struct UserData;
}  // namespace yolkmote

struct Device {
  std::string phone = "android";  ///< "ios" and "none", too
  std::string language = "ja";    ///< one of content/texts
  int32_t width = 640, height = 1136;
  std::vector<std::string> options;  ///< further words for the program's start
  bool drawsEveryFrame = false;      ///< and not only for a picture
};

/// One order of the server's `control`: {"veteran"}, {"rank", 5}, {"give", {4, 1, 10}}.
struct Order {
  Order(std::string name, std::string value = "") : name(name), value(value) {}
  Order(std::string name, int64_t number) : Order(name, std::to_string(number)) {}
  Order(std::string name, std::initializer_list<int64_t> numbers);

  std::string name, value;
};
using Orders = std::initializer_list<Order>;

constexpr double minutes(double count) {
  return count * 60;
}
constexpr double hours(double count) {
  return count * minutes(60);
}
constexpr double days(double count) {
  return count * hours(24);
}

/// Plays the whole program like a player, against a game server of its own and on one clock that
/// waits for every answer. Times are seconds of the game. What goes wrong throws, tells what is on
/// the screen and leaves a picture: a wait in vain, or a warning that wasn't announced.
///
/// Things on the screen are meant by a `name`: that of their layout ("btn0"), with names of what
/// holds them ("card.btn0"), or the key of the text that they show ("%dialog.button.ok").
class Playthrough {
 public:
  using Object = runtime::Ptr<quorral::DisplayObject>;

  /// The title names its log in build/logs and the picture of a failure.
  explicit Playthrough(const std::string& title, const Device& device = {});
  virtual ~Playthrough();

  // ---- starting and ending -------------------------------------------------------------------
  /// With a veteran, whom the orders change before he logs in.
  void startAtHome(Orders orders = {});
  /// With the language chosen and a new player, whom the orders change.
  void startAtTitle(Orders orders = {});
  /// Taps the title.
  void logIn();
  /// Only starts the program, with whatever the device has stored: at first nothing.
  void launch();
  // Quit, start again with what is stored, and go that far.
  void restartAtTitle();
  void restartAtHome();
  void quit();
  /// Ends the program without letting it save.
  void kill();
  bool isRunning() const;
  /// Quits; further starts are those of this device, which has a player of its own. The first one
  /// is "phone".
  void useDevice(const std::string& name);

  // ---- the server ----------------------------------------------------------------------------
  /// The installation id that a device of this name begins with. Any name will do for a player who
  /// has no device: order({{"player", idOf("friend")}, {"veteran"}}).
  static std::string idOf(const std::string& name);
  /// They concern the player of this device, until "player" chooses another.
  runtime::Value order(Orders orders);
  /// A request of the player of that name, without a game: [answer, extras].
  runtime::Value ask(const std::string& name, const runtime::Ptr<yolkmote::Packet>& packet);
  /// What the server keeps of a player; without a name, of this device's.
  runtime::Ptr<yolkmote::UserData> serverRecord(const std::string& name = "");
  /// The server plays the next requests, and their answers never come. The game asks again after 7
  /// seconds, and after 18 it asks the player.
  void loseAnswers(int32_t count = 1);
  void closeSessions();
  /// Another phone takes the player's account over; this one learns it from its next request.
  void moveAccount();
  /// Announces the warnings that follow from it; `server.start()` brings it back.
  void stopServer();
  /// How many requests of a type the game has made; sending one again doesn't count.
  int32_t sent(int32_t type) const;

  // ---- the phone's disk: as it is until `freeDisk`, or until the program is killed ------------
  /// No file grows beyond so many bytes.
  void fillDisk(int32_t bytes);
  /// Nothing can be written, made or deleted.
  void lockDisk();
  void freeDisk();

  // ---- time ----------------------------------------------------------------------------------
  void frame();
  void run(double seconds);
  /// In one leap, for the game and the server; also while the program doesn't run.
  void passTime(double seconds);
  /// Leaps to the next time that the phone's clock shows this hour. It begins on a Wednesday
  /// morning, 7:13 in Japan.
  void passTimeUntilHour(int32_t hour);
  /// So many seconds ahead of the server's, which goes on as before. At first they agree.
  void setPhoneClock(double ahead);
  /// Runs until the condition holds, for a minute at most.
  void until(const std::string& what, const std::function<bool()>& condition);

  // ---- seeing: these wait until it is in sight and touches are free ---------------------------
  Object see(const std::string& name);
  Object see(const Object& holder, const std::string& name);
  template <class T>
  runtime::Ptr<T> see(const std::string& name) {
    const Object object = see(name);
    return {object, &dynamic_cast<T&>(*object)};
  }
  /// The field that shows these words, or the text of a key with or without "%".
  Object read(const std::string& words);
  std::string textOf(const std::string& name);
  static std::string textOf(const Object& field);
  /// The row of a list that shows these words, or that of an index; scrolls it into sight.
  Object row(const std::string& words);
  Object row(const std::string& list, int32_t index);
  /// Waits until a screen or dialog of this class is open, or no longer.
  template <class Scene>
  runtime::Ptr<Scene> arriveAt() {
    waitForScene(typeid(Scene), [] { return opened<Scene>() != nullptr; });
    return opened<Scene>();
  }
  template <class Scene>
  void leave() {
    waitForScene(typeid(Scene), [] { return opened<Scene>() == nullptr; });
  }
  void waitUntilGone(const std::string& name);
  /// Goes on for so long, and answers the loudest sample that was heard meanwhile.
  float hear(double seconds);
  /// Until touches are free and no request is out.
  void settle();

  // ---- seeing: these tell how it is now ------------------------------------------------------
  static bool shows(const std::string& name);
  static bool shows(const Object& holder, const std::string& name);
  static bool says(const std::string& words);
  /// Of the control of that name, or the one that holds it; false when none is in sight.
  static bool isEnabled(const std::string& name);
  /// Whether a touch would reach the scene.
  static bool canTouch();
  /// Null when there is none.
  template <class Scene>
  static runtime::Ptr<Scene> opened() {
    for (const auto& scene : scenes()) {
      if (auto found = std::dynamic_pointer_cast<Scene>(scene)) return found;
    }
    return nullptr;
  }

  // ---- doing ---------------------------------------------------------------------------------
  /// Waits until a finger can reach it and it is enabled; scrolls a column to it.
  Object reach(const std::string& name);
  void tap(const std::string& name) { tap(reach(name)); }
  void tap(const Object& holder, const std::string& name) { tap(see(holder, name)); }
  /// At once and on its middle, whatever lies there.
  void tap(const Object& object);
  /// Places are those of the layouts, 640 by 1136.
  void tapAt(double x, double y);
  /// Twice, as fast as can be, while the answers to the first tap are still out.
  void doubleTap(const std::string& name);
  void hold(const std::string& name, double seconds);
  /// From its middle: a quick sweep, or a slow drag that ends at rest.
  void swipe(const std::string& name, double dx, double dy = 0);
  void drag(const std::string& name, double dx, double dy = 0);
  // A finger that stays for a while.
  void press(const Object& object);
  void pressAt(double x, double y);
  void move(double dx, double dy = 0);
  void release();
  /// Replaces the text of a field and closes the keyboard.
  void type(const std::string& name, const std::string& text);
  /// The same with letters that an input method hasn't decided on yet, so the keyboard stays.
  void compose(const std::string& name, const std::string& text);
  /// At once; `goBack` waits until touches are free.
  void pressBack();
  void goBack();
  /// Through whatever presents itself, until the condition holds.
  void goBackUntil(const std::string& what, const std::function<bool()>& condition);
  void holdKey(uint32_t key, double seconds);
  void loseFocus();
  void regainFocus();
  /// Pulls the window to another size, in pixels.
  void resize(int32_t width, int32_t height);
  /// The system hands the program an address of its scheme.
  void openUrl(const std::string& url);
  /// Waits until the system's browser has been given a further address, and answers it.
  std::string addressInBrowser();

  // ---- the log -------------------------------------------------------------------------------
  /// Warnings, errors and traces with these words belong to the story.
  void announce(const std::string& words);
  /// How many lines have these words.
  int32_t logged(const std::string& words) const;
  /// Throws with all that helps to understand it.
  [[noreturn]] void fail(const std::string& why);

  /// Of this run, deleted at its end: "server" and one folder for each device lie in it.
  const std::string& folder() const;
  runtime::Window& window();

  Device device;  ///< of the next start

 private:
  struct Impl;
  const std::unique_ptr<Impl> impl_;

 public:
  runtime::ManualClock clock;
  PatientHttp http;
  LocalServer server;

 private:
  using Fits = std::function<bool(quorral::DisplayObject&)>;

  static const std::vector<runtime::Ptr<yolkmote::BaseScene>>& scenes();
  void note(const std::string& step);
  void advance(int64_t millis);
  void storeSettings();
  void hurryToTitle();
  void shutDown();
  std::string playerId() const;
  std::string serverTime() const;
  void tellServerTheTime();
  Object waitFor(const std::string& what, const std::function<Object()>& find);
  void waitForScene(const std::type_info& type, const std::function<bool()>& condition);
  void sweep(const std::string& name, double dx, double dy, int32_t frames, double rest);
  void touch(int32_t type);
  void openEmptied(const std::string& name);
  void pressKey(uint32_t key);
};
