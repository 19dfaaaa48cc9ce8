// The program, its server and their time.
#include <sstream>

#include "app/YolkmoteMain.h"
#include "data/compati/Packet.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "engine/Engine.h"
#include "journeys/harness/PlaythroughState.h"
#include "journeys/harness/Sight.h"
#include "net/HttpConnector.h"
#include "scene/home/HomeScene.h"
#include "scene/title/CautionScene.h"
#include "scene/title/TitleScene.h"
#include "support/Pictures.h"

using runtime::toText;
using yolkmote::DataStorage;
using yolkmote::Engine;

namespace {

constexpr int32_t FRAME_MILLIS = 50, FRAMES_AT_MOST = 60'000 / FRAME_MILLIS;

/// What the server has refused or failed at; the rest of its log repeats the game's.
std::string complaintsIn(const std::string& serverLog) {
  std::istringstream lines(serverLog);
  std::string complaints;
  for (std::string line; std::getline(lines, line);) {
    if (line.starts_with("refused") || line.find(" failed: ") != line.npos)
      complaints += "\nserver: " + line;
  }
  constexpr size_t LONGEST = 1000;
  return complaints.substr(complaints.size() - std::min(complaints.size(), LONGEST));
}

}  // namespace

Order::Order(std::string name, std::initializer_list<int64_t> numbers) : name(std::move(name)) {
  for (const int64_t number : numbers) value += (value.empty() ? "" : ",") + toText(number);
}

Playthrough::Impl::Impl(const std::string& title)
    : title(title), diary("build/logs/" + title + ".log") {
  setenv("TZ", "JST-9", 1);
  tzset();
}

Playthrough::Playthrough(const std::string& title, const Device& device)
    : device(device),
      impl_(std::make_unique<Impl>(title)),
      server({.data = impl_->folder.place() + "/server"}) {
  runtime::installClock(&clock);
  runtime::installHttp(&http);
  http.onRequest = [this](const runtime::HttpRequest& request) {
    const bool isPost = request.method == runtime::HttpRequest::Method::Post;
    const bool isSigned = !request.authorization.empty();
    if (isSigned || (isPost && !request.url.ends_with("/report"))) tellServerTheTime();
  };
}

Playthrough::~Playthrough() {
  shutDown();
  runtime::installHttp(nullptr);
  runtime::installClock(nullptr);
}

// ---- starting and ending ---------------------------------------------------------------------

void Playthrough::startAtHome(Orders orders) {
  quit();
  order({{"veteran"}, {"hiding", "0"}});
  startAtTitle(orders);
  logIn();
  arriveAt<yolkmote::HomeScene>();
}

void Playthrough::startAtTitle(Orders orders) {
  quit();
  order(orders);
  const std::string id = playerId();
  launch();
  // The first screen reads the stores only in a later frame.
  DataStorage::changeUiidByTakeover(id);
  storeSettings();
  hurryToTitle();
}

void Playthrough::storeSettings() {
  DataStorage::getLocalData()->setLocale(device.language);
  DataStorage::saveLocalData();
}

void Playthrough::logIn() {
  arriveAt<yolkmote::TitleScene>();
  tap("imgTap");
}

void Playthrough::launch() {
  quit();
  note("launch " + impl_->deviceName);
  setenv("LANG", device.language == "ja" ? "ja_JP.UTF-8" : device.language.c_str(), 1);
  unsetenv("LANGUAGE");
  std::vector<std::string> words = {
      "yolkmote", "--phone",   device.phone, "--data", folder() + "/" + impl_->deviceName,
      "--server", server.url()};
  words.insert(words.end(), device.options.begin(), device.options.end());
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  impl_->window = std::make_unique<runtime::Window>(
      runtime::Window::Settings{"journey", device.width, device.height, device.drawsEveryFrame});
  yolkmote::YolkmoteMain(static_cast<int>(arguments.size()), arguments.data()).start(window());
}

void Playthrough::hurryToTitle() {
  constexpr int32_t LONG_FRAME = 1000;
  until("the title", [&] {
    if (opened<yolkmote::CautionScene>() && canTouch()) advance(LONG_FRAME);
    return opened<yolkmote::TitleScene>() && canTouch();
  });
}

void Playthrough::restartAtTitle() {
  launch();
  hurryToTitle();
}

void Playthrough::restartAtHome() {
  restartAtTitle();
  logIn();
  arriveAt<yolkmote::HomeScene>();
}

void Playthrough::quit() {
  if (!isRunning()) return;
  note("quit");
  DataStorage::saveLocalData();
  shutDown();
  if (quorral::Texture::liveCount() > 0)
    fail("textures are left:\n" + quorral::Texture::liveList());
}

void Playthrough::kill() {
  namespace files = std::filesystem;
  freeDisk();
  const std::string data = folder() + "/" + impl_->deviceName, kept = data + ".kept";
  note("kill");
  files::create_directory(kept);
  files::copy(data + "/storage", kept, files::copy_options::recursive);
  shutDown();
  files::remove_all(data + "/storage");
  files::rename(kept, data + "/storage");
}

void Playthrough::shutDown() {
  if (!isRunning()) return;
  if (!DataStorage::getUiid().empty()) impl_->ids[impl_->deviceName] = DataStorage::getUiid();
  Engine::shutdown();
  impl_->window = nullptr;
}

bool Playthrough::isRunning() const {
  return impl_->window != nullptr;
}

void Playthrough::useDevice(const std::string& name) {
  quit();
  impl_->deviceName = name;
}

const std::string& Playthrough::folder() const {
  return impl_->folder.place();
}

runtime::Window& Playthrough::window() {
  if (!isRunning()) fail("the program doesn't run");
  return *impl_->window;
}

// ---- the server ------------------------------------------------------------------------------

std::string Playthrough::idOf(const std::string& name) {
  constexpr size_t LENGTH = 36;
  return (name + std::string(LENGTH, '-')).substr(0, LENGTH);
}

std::string Playthrough::playerId() const {
  if (isRunning() && !DataStorage::getUiid().empty()) return DataStorage::getUiid();
  const auto known = impl_->ids.find(impl_->deviceName);
  return known == impl_->ids.end() ? idOf(impl_->deviceName) : known->second;
}

std::string Playthrough::serverTime() const {
  return toText(clock.unixMillis() - impl_->phoneIsAhead);
}

void Playthrough::tellServerTheTime() {
  if (server.isRunning()) server.order({{"now", serverTime()}});
}

runtime::Value Playthrough::order(Orders orders) {
  runtime::HttpForm form = {{"now", serverTime()}, {"player", playerId()}};
  for (const Order& order : orders) form.emplace_back(order.name, order.value);
  return server.order(std::move(form));
}

runtime::Value Playthrough::ask(const std::string& name,
                                const runtime::Ptr<yolkmote::Packet>& packet) {
  tellServerTheTime();
  return server.ask(idOf(name), packet);
}

runtime::Ptr<yolkmote::UserData> Playthrough::serverRecord(const std::string& name) {
  return order({{"player", name.empty() ? playerId() : idOf(name)}, {"record"}})
      .as<yolkmote::UserData>();
}

void Playthrough::loseAnswers(int32_t count) {
  announce("IO_ERROR");
  order({{"lose", count}});
}

void Playthrough::closeSessions() {
  announce("error response");
  order({{"close", 1}});
}

void Playthrough::moveAccount() {
  using Words = yolkmote::TuvServletConstants;
  const auto asksForCode = std::make_shared<yolkmote::Packet>();
  asksForCode->type = Words::GENERAL_REQUEST_TAKEOVER_CODE;
  asksForCode->payloadObj0 = "eggs";
  tellServerTheTime();
  server.takeOver(server.ask(playerId(), asksForCode).at(0).asText(), "eggs", idOf("new"));
}

void Playthrough::stopServer() {
  announce("IO_ERROR");
  announce("loadErrorOccurred");
  announce("error response");
  server.stop();
}

int32_t Playthrough::sent(int32_t type) const {
  return logged(", type=" + toText(type) + ", ");
}

// ---- the phone's disk ------------------------------------------------------------------------

void Playthrough::fillDisk(int32_t bytes) {
  freeDisk();
  impl_->fullDisk.emplace(bytes);
}

void Playthrough::lockDisk() {
  freeDisk();
  impl_->lockedDisk.emplace(folder() + "/" + impl_->deviceName);
}

void Playthrough::freeDisk() {
  impl_->fullDisk.reset();
  impl_->lockedDisk.reset();
}

// ---- time ------------------------------------------------------------------------------------

void Playthrough::advance(int64_t millis) {
  clock.advance(millis);
  if (!isRunning()) return;
  Engine::nextFrame();
  const std::string surprise = impl_->diary.takeSurprise();
  if (!surprise.empty()) fail("nobody announced this: " + surprise);
}

void Playthrough::frame() {
  advance(FRAME_MILLIS);
}

void Playthrough::run(double seconds) {
  for (double left = seconds * 1000; left > 0; left -= FRAME_MILLIS) frame();
}

void Playthrough::passTime(double seconds) {
  note("pass " + toText(seconds) + " seconds");
  // The program's timer tells differences of some weeks only; the calendar takes the rest.
  const auto timed = static_cast<int64_t>(std::min(seconds, days(7)) * 1000);
  clock.setUnixMillis(clock.unixMillis() + static_cast<int64_t>(seconds * 1000) - timed);
  advance(timed);
}

void Playthrough::passTimeUntilHour(int32_t hour) {
  const runtime::CalendarTime now = runtime::localTime(clock.unixMillis());
  const int32_t ahead = (hour - now.hours + 23) % 24 + 1;
  passTime(hours(ahead) - minutes(now.minutes) - now.seconds);
}

void Playthrough::setPhoneClock(double ahead) {
  const auto millis = static_cast<int64_t>(ahead * 1000);
  const int64_t change = millis - std::exchange(impl_->phoneIsAhead, millis);
  clock.setUnixMillis(clock.unixMillis() + change);
}

void Playthrough::until(const std::string& what, const std::function<bool()>& condition) {
  for (int32_t i = 0; i < FRAMES_AT_MOST; ++i) {
    if (condition()) return;
    frame();
  }
  fail("waited in vain for " + what);
}

void Playthrough::settle() {
  until("free touches and the last answer",
        [] { return canTouch() && !yolkmote::HttpConnector::main().isResponseWaiting(); });
}

// ---- the log ---------------------------------------------------------------------------------

void Playthrough::note(const std::string& step) {
  impl_->diary.write("> " + step);
}

void Playthrough::announce(const std::string& words) {
  impl_->diary.announce(words);
}

int32_t Playthrough::logged(const std::string& words) const {
  return impl_->diary.count(words);
}

void Playthrough::fail(const std::string& why) {
  freeDisk();  // the picture needs room
  std::string report = why + "\n";
  if (isRunning()) {
    const std::string picture = "failed-" + impl_->title;
    takePicture(picture);
    report += sight::describe() + "\npicture: build/pictures/" + picture + ".png\n";
  }
  throw std::runtime_error(report + impl_->diary.tail() + complaintsIn(server.log()));
}
