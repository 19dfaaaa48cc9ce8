/*
 * Starts the program with a data folder and an address, and checks where the address ends up when
 * the folder is already in use. In one test the owner is another YolkmoteMain in the same process,
 * in the other a bare pipe named "inbox".
 */
#include "app/YolkmoteMain.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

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
  // The listener is added after this start and still hears "one", so the address has to be held
  // back until then.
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

TEST(YolkmoteMain, LeavesTheDataToAnOlderProgramThatLocksItInAnotherWay) {
  const TestFolder folder;
  const std::string inbox = folder.place() + "/inbox";
  ASSERT_EQ(mkfifo(inbox.c_str(), 0600), 0);
  // Open before the program runs, so its writing finds a reader. Without O_NONBLOCK an empty pipe
  // would hang the read below instead of failing it.
  const int older = open(inbox.c_str(), O_RDWR | O_NONBLOCK);
  program(folder, "yolkmote://new").run();
  char urls[32] = {};
  EXPECT_GT(read(older, urls, sizeof urls), 0);
  EXPECT_STREQ(urls, "yolkmote://new\n");
  close(older);
}

}  // namespace
}  // namespace yolkmote
