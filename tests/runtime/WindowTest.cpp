#include "platform/runtime/Device.h"
#include "platform/runtime/Window.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>
#include <thread>

#include "support/FakeBrowser.h"
#include "support/TestFolder.h"

namespace runtime {
namespace {

TEST(UrlInbox, HandsTheAddressOfASecondStartToTheFirst) {
  const TestFolder folder;
  const std::string path = folder.place() + "/inbox";
  EXPECT_FALSE(UrlInbox::send(path, "game://early"));
  {
    Window window({.title = "first", .width = 20, .height = 20});
    window.receiveUrls(std::make_unique<UrlInbox>(path));
    EXPECT_THROW(UrlInbox{path}, std::runtime_error);
    EXPECT_TRUE(UrlInbox::send(path, "game://one"));
    EXPECT_TRUE(UrlInbox::send(path, ""));
    EXPECT_TRUE(UrlInbox::send(path, "game://two\ngame://three"));
    EXPECT_FALSE(UrlInbox::send(path, std::string(100'000, 'x')));
    std::vector<std::string> urls;
    for (const InputEvent& event : window.takeInput()) {
      if (event.type == InputEvent::OPENED_URL) urls.push_back(event.text);
    }
    EXPECT_EQ(urls, (std::vector<std::string>{"game://one", "game://two"}));
  }
  EXPECT_FALSE(UrlInbox::send(path, "game://late"));
  // A program that crashed leaves its pipe behind; any other file there is left alone.
  folder.write("inbox", {1, 2});
  EXPECT_FALSE(UrlInbox::send(path, "game://late"));
  EXPECT_THROW(UrlInbox{path}, std::runtime_error);
  EXPECT_EQ(folder.size("inbox"), 2);
}

TEST(Window, KeysOfForeignLayoutsCountByTheirPlace) {
  Window window({.title = "keys", .width = 20, .height = 20});
  window.takeInput();
  const struct {
    SDL_Keycode key;
    SDL_Scancode place;
    uint32_t expected;
  } cases[] = {{SDLK_v, SDL_SCANCODE_V, 'V'},
               {0x43C, SDL_SCANCODE_V, 'V'},   // Russian
               {SDLK_a, SDL_SCANCODE_Q, 'A'},  // French
               {0xF6, SDL_SCANCODE_SEMICOLON, 0}};
  for (const auto& [key, place, expected] : cases) {
    SDL_Event event{.type = SDL_KEYDOWN};
    event.key.keysym = {.scancode = place, .sym = key, .mod = KMOD_CTRL};
    SDL_PushEvent(&event);
    const auto input = window.takeInput();
    EXPECT_EQ(input.empty() ? 0 : input[0].key, expected) << key;
  }
}

TEST(Window, NothingOfTheLastEntryIsTypedIntoTheNext) {
  Window window({.title = "entries", .width = 20, .height = 20});
  window.takeInput();
  const std::string longWord = "たまごかけごはんがだいすきです";
  const auto compose = [&] {
    SDL_Event event{.type = SDL_TEXTEDITING_EXT};
    event.editExt.text = SDL_strdup(longWord.c_str());
    SDL_PushEvent(&event);
  };
  for (const uint32_t type : {SDL_TEXTEDITING, SDL_TEXTINPUT}) {
    SDL_Event late{.type = type};
    SDL_PushEvent(&late);
  }
  compose();
  window.startTextInput(0, 0, 10, 10);
  EXPECT_TRUE(window.takeInput().empty());
  compose();
  EXPECT_EQ(window.takeInput().at(0).text, longWord);
}

TEST(Window, FingersAreToldApartWhateverTheirNumbers) {
  Window window({.title = "fingers", .width = 20, .height = 20});
  window.takeInput();
  const auto pointerOf = [&window](uint32_t type, SDL_FingerID finger) {
    SDL_Event event{.type = type};
    event.tfinger.fingerId = finger;
    SDL_PushEvent(&event);
    const auto input = window.takeInput();
    return input.empty() ? 0 : input[0].pointer;
  };
  EXPECT_EQ(pointerOf(SDL_FINGERDOWN, 0), 1);
  EXPECT_EQ(pointerOf(SDL_FINGERDOWN, 1), 2);
  EXPECT_EQ(pointerOf(SDL_FINGERUP, 0), 1);
  EXPECT_EQ(pointerOf(SDL_FINGERMOTION, 1), 2);
  EXPECT_EQ(pointerOf(SDL_FINGERDOWN, 7), 1);
}

TEST(Device, StartsTheBrowserWithWebAddressesOnlyAndNeverAShell) {
  const FakeBrowser browser;
  device::openInBrowser("file:///etc/passwd");
  device::openInBrowser("/bin/true");
  device::openInBrowser("--help");
  device::openInBrowser("HTTPS://example.org/a b;$(touch x)");
  EXPECT_EQ(browser.calls(), "1:HTTPS://example.org/a b;$(touch x)\n");
}

TEST(Device, TellsWhetherABrowserStarts) {
  const FakeBrowser browser;  // puts the path back
  EXPECT_TRUE(device::openInBrowser("https://example.org/"));
  browser.calls();
  setenv("PATH", "/nowhere", 1);
  EXPECT_FALSE(device::openInBrowser("https://example.org/"));
}

}  // namespace
}  // namespace runtime
