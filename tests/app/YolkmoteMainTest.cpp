#include "app/YolkmoteMain.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "platform/quorral/events/WindowEvent.h"
#include "support/FakeHttp.h"
#include "support/TestFolder.h"

namespace yolkmote {
namespace {

YolkmoteMain program(const TestFolder& folder, std::string url) {
  std::string name = "yolkmote", option = "--data", data = folder.place();
  char* arguments[] = {name.data(), option.data(), data.data(), url.data()};
  return YolkmoteMain(4, arguments);
}

TEST(YolkmoteMain, HearsTheAddressItWasOpenedByAlsoWhileItRuns) {
  const TestFolder folder;
  FakeHttp http;
  runtime::Window window({.title = "test", .width = 64, .height = 114});
  program(folder, "yolkmote://one").start(window);
  std::string urls;
  quorral::Display::current().windowEvents().addEventListener(
      quorral::WindowEvent::OPENED_URL, [&](quorral::Event& event) {
        urls += static_cast<quorral::WindowEvent&>(event).input.text + " ";
      });
  program(folder, "yolkmote://two").run();
  Engine::nextFrame();
  EXPECT_EQ(urls, "yolkmote://one yolkmote://two ");
  Engine::shutdown();
}

}  // namespace
}  // namespace yolkmote
