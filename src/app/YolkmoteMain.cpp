#include "app/YolkmoteMain.h"

#include <cstdlib>
#include <filesystem>

#include "app/Wiring.h"
#include "data/GameSetting.h"
#include "data/StoreProducts.h"
#include "data/device/DataStorage.h"
#include "engine/Engine.h"
#include "net/ApplicationSettings.h"
#include "platform/phone/Screen.h"
#include "platform/phone/SimulatedPhone.h"
#include "platform/runtime/Faces.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Keyring.h"
#include "platform/runtime/SoundMixer.h"
#include "platform/runtime/Window.h"
#include "scene/title/InitialScene.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

/// Where the desktop wants a program's data.
std::string defaultDataFolder() {
  const char* data = std::getenv("XDG_DATA_HOME");
  if (data && *data) return std::string(data) + "/yolkmote";
  const char* home = std::getenv("HOME");
  return std::string(home ? home : "/tmp") + "/.local/share/yolkmote";
}

int32_t platformOf(const std::string& phone) {
  if (phone == "ios") return 0;
  if (phone == "android") return 1;
  if (phone == "none") return 3;
  throw std::invalid_argument("there is no phone " + phone);
}

/// The phone's store sells the products of the master data, in yen.
std::optional<std::string> storePriceOf(const std::string& productId) {
  const auto product = findProduct(GameSetting::def(), productId).def;
  if (!product) return std::nullopt;
  return "¥" + StringUtil::getNumStringCommas(product->price);
}

/// Its memory lies in the storage folder.
std::shared_ptr<phone::SimulatedPhone> newPhone(int32_t platform,
                                                const std::vector<std::string>& troubles) {
  if (platform != 0 && platform != 1) return nullptr;
  auto phone = std::make_shared<phone::SimulatedPhone>(phone::Platform(platform), storePriceOf);
  for (const std::string& name : troubles) phone->device().setTrouble(phone::troubleNamed(name));
  return phone;
}

std::string versionOfPackage() {
  const auto description = runtime::folders().package.read("application.json");
  return description ? runtime::parseJson(*description)["version"].toText() : "";
}

}  // namespace

YolkmoteMain::YolkmoteMain(int argc, char** argv) : data_(defaultDataFolder()) {
  const std::map<std::string, std::string*> options = {
      {"--phone", &phone_},   {"--package", &package_}, {"--data", &data_},
      {"--server", &server_}, {"--twitter", &twitter_}, {"--facebook", &facebook_}};
  for (int i = 1; i < argc; ++i) {
    const std::string word = argv[i];
    if (!word.starts_with("-")) {
      url_ = word;
      continue;
    }
    const bool isTrouble = word == "--trouble";
    if (!isTrouble && !options.contains(word))
      throw std::invalid_argument("there is no option " + word);
    if (++i == argc) throw std::invalid_argument(word + " needs a value");
    (isTrouble ? troubles_.emplace_back() : *options.at(word)) = argv[i];
  }
  platformOf(phone_);
  for (const std::string& name : troubles_) phone::troubleNamed(name);
}

void YolkmoteMain::run() {
  if (!claimData()) return;
  // The keyring has room for one player; any other folder keeps its secrets to itself.
  if (data_ == defaultDataFolder())
    runtime::installKeyring(std::make_shared<runtime::DesktopKeyring>("yolkmote"));
  runtime::Window window({.title = "Yolkmote"});
  runtime::soundMixer().openDevice();
  start(window);
  quorral::Display::current().run();
  DataStorage::saveLocalData();
  Engine::shutdown();
}

bool YolkmoteMain::claimData() {
  std::filesystem::create_directories(data_);
  const std::string inbox = data_ + "/inbox";
  // A program from before an update may hold it in another way: what counts is who answers.
  if (!inbox_ && runtime::UrlInbox::send(inbox, url_)) return false;
  try {
    if (!inbox_) inbox_ = std::make_unique<runtime::UrlInbox>(inbox);
  } catch (const std::runtime_error&) {
    // Another program has it, and may not even have a window yet.
    if (!runtime::UrlInbox::send(inbox, url_)) throw;
  }
  return inbox_ != nullptr;
}

void YolkmoteMain::start(runtime::Window& window) {
  using runtime::Folder;
  if (!claimData()) throw std::runtime_error("another program uses " + data_);
  window.receiveUrls(std::move(inbox_));
  if (!url_.empty()) window.push({.type = runtime::InputEvent::OPENED_URL, .text = url_});
  runtime::folders() = {Folder(package_, Folder::Access::ReadOnly), Folder(data_ + "/storage"),
                        Folder(data_ + "/cache")};
  runtime::faces::addPackage(package_ + "/fonts");
  if (!server_.empty()) ApplicationSettings::setServletHostPattern(server_);
  ApplicationSettings::setSnsUrls(twitter_, facebook_);

  Engine::Settings settings;
  settings.width = DESIGN_WIDTH;
  settings.height = DESIGN_HEIGHT;
  settings.margin = DESIGN_WIDTH_MARGIN;
  settings.platform = platformOf(phone_);
  settings.applicationVersion = versionOfPackage();
  settings.initialScene = [] { return std::make_shared<InitialScene>(); };
  const auto phone = newPhone(settings.platform, troubles_);
  phone::install(phone);
  Engine::init(window, settings);
  if (phone) phone->device().screen().attach(quorral::Display::current());
  wireGame();
}

}  // namespace yolkmote
