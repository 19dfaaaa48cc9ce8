#include "journeys/Journey.h"

#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/device/DataStorage.h"
#include "data/device/LocalData.h"
#include "data/player/UserDataWrapper.h"
#include "journeys/harness/Inspection.h"
#include "journeys/harness/Stock.h"
#include "net/HttpConnector.h"
#include "net/PacketUtil.h"
#include "scene/title/TitleScene.h"
#include "support/Pictures.h"
#include "ui/dialogs/MessageDialog.h"

using namespace yolkmote;

namespace {

const testing::TestInfo& test() {
  return *testing::UnitTest::GetInstance()->current_test_info();
}

std::string titleOfTest() {
  std::string title = std::string(test().test_suite_name()) + "." + test().name();
  std::ranges::replace(title, '/', '-');
  return title;
}

std::string sizeOf(const Device& device) {
  return std::to_string(device.width) + "x" + std::to_string(device.height);
}

bool hasOwnSize(const Device& device) {
  return sizeOf(device) != sizeOf(Device());
}

/// SCREEN=768x1024 in the environment gives that size to every device that has none of its own,
/// TEXTS=de that language to all.
Device asWanted(Device device) {
  const char* screen = std::getenv("SCREEN");
  if (screen && !hasOwnSize(device)) std::sscanf(screen, "%dx%d", &device.width, &device.height);
  if (const char* language = std::getenv("TEXTS")) device.language = language;
  return device;
}

}  // namespace

void PrintTo(const Device& device, std::ostream* out) {
  *out << device.phone << "_" << device.language
       << (hasOwnSize(device) ? "_" + sizeOf(device) : "");
}

Journey::Journey(const Device& device) : Playthrough(titleOfTest(), asWanted(device)) {}

void Journey::TearDown() {
  if (HasFailure() || !isRunning()) return;
  settle();
  // Back at the title, the record in the game is an old one.
  if (UserDataWrapper::isInitialized() && !opened<TitleScene>() && server.isRunning())
    expectSameStock();
  quit();
}

void Journey::expectSameStock() {
  settle();
  if (DataStorage::getLocalData()->existsPendingNum()) {
    // The server hears of touches with the next request.
    HttpConnector::main().sendRequest(PacketUtil::create(TuvServletConstants::GENERAL_PING));
    settle();
  }
  for (const std::string& line : stockDifferences(*UserDataWrapper::data(), *serverRecord()))
    ADD_FAILURE() << line;
}

void Journey::look(const std::string& name) {
  constexpr double LAST_TWEENS = 0.6;
  until("free touches", [] { return canTouch() || MessageDialog::isShow(); });
  run(LAST_TWEENS);
  glimpse(name);
  report(pictureName(name), inspection::ofControls());
}

void Journey::glimpse(const std::string& name) {
  takePicture(pictureName(name));
  report(pictureName(name), inspection::ofTexts());
}

void Journey::tolerate(const std::string& words, const char*) {
  tolerated_.push_back(words);
}

void Journey::report(const std::string& picture, const std::vector<std::string>& faults) const {
  std::string lines;
  for (const std::string& fault : faults) {
    const auto isMeant = [&](const std::string& words) { return fault.find(words) != fault.npos; };
    if (std::ranges::none_of(tolerated_, isMeant)) lines += "\n  " + fault;
  }
  if (!lines.empty()) ADD_FAILURE() << "build/pictures/" << picture << ".png:" << lines;
}

std::string Journey::pictureName(const std::string& name) const {
  std::string picture = test().test_suite_name() + ("-" + name);
  std::ranges::replace(picture, '/', '-');
  if (device.language != Device().language) picture += "-" + device.language;
  if (device.phone != Device().phone) picture += "-" + device.phone;
  return hasOwnSize(device) ? picture + "-" + sizeOf(device) : picture;
}
