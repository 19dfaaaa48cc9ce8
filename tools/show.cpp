// Draws layouts of build/package without their screens; tools/show runs it.

#include <iostream>

#include "common/YolkmoteUtil.h"
#include "engine/Engine.h"
#include "engine/motion/TweenAnimator.h"
#include "platform/runtime/Clock.h"
#include "platform/runtime/Faces.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Window.h"
#include "platform/tolvane/controls/List.h"

namespace {

using namespace yolkmote;
using quorral::DisplayObjectContainer;
using runtime::Bitmap;
using runtime::Folder;

constexpr int32_t WIDTH = 640, HEIGHT = 1136, SHEET_COLUMNS = 4, MOST_ON_SHEET = 20;
constexpr uint32_t WALL = 0xFCE7C3;

// Time moves only in frame(), so what is drawn doesn't depend on how fast the machine is.
runtime::ManualClock frameClock;

void frame() {
  frameClock.advance(100);
  Engine::nextFrame();
}

void runUntil(const std::function<bool()>& done, const std::string& what) {
  for (int32_t frames = 0; !done(); ++frames) {
    // The limit counts frames, not seconds, and turns a wait that would never end into an error.
    if (frames == 2000) throw std::runtime_error("can't load " + what);
    frame();
  }
}

// The callbacks write into local variables, so the function waits until the queue reports full
// progress before it returns.
Ptr<quorral::Sprite> build(const std::string& name) {
  const auto queue = std::make_shared<TaskQueue>();
  Ptr<quorral::Sprite> built;
  bool finished = false;
  Engine::setupLayoutForTask(
      queue, name, always([&](const Engine::BuildResult& result) { built = result.sprite(); }));
  queue->startTask(always([&](double progress) { finished = progress >= 1; }));
  runUntil([&] { return finished; }, name);
  return built;
}

// Searches depth first in the order of the children, and gives null if there is no list.
tolvane::List* firstList(const DisplayObjectContainer& container) {
  for (const auto& child : container.children()) {
    if (auto* list = dynamic_cast<tolvane::List*>(child.get())) return list;
    const auto* inner = dynamic_cast<DisplayObjectContainer*>(child.get());
    if (auto* list = inner ? firstList(*inner) : nullptr) return list;
  }
  return nullptr;
}

/// Lays as many copies over the list as fit in whole.
void addRows(const DisplayObjectContainer& layout, const std::string& name) {
  constexpr double GAP = 10;
  tolvane::List* list = firstList(layout);
  if (!list) throw std::runtime_error("there is no list for " + name);
  for (double x = 0, y = GAP / 2;;) {
    const auto row = build(name);
    // In a list 600 wide, rows of 290 stand at 0 and 300, and the third starts a new line. The
    // check for x > 0 keeps a row that is wider than the list from being moved down from an empty
    // line.
    if (x > 0 && x + row->width() > list->width()) x = 0, y += row->height() + GAP;
    // The size is known only once a row is built, so the one that no longer fits is built too and
    // thrown away. This is the only way out of the loop.
    if (y + row->height() > list->height()) return row->dispose();
    row->setX(list->x() + x);
    row->setY(list->y() + y);
    // The rows become siblings of the list, not its children, which is why its own position is
    // added above.
    list->parent()->addChild(row);
    x += row->width() + GAP;
  }
}

/// What follows the last `mark`, which is cut off the text.
std::string cut(std::string& text, char mark) {
  const size_t at = text.rfind(mark);
  if (at == std::string::npos) return "";
  const std::string rest = text.substr(at + 1);
  text.resize(at);
  return rest;
}

Ptr<Bitmap> draw(std::string name) {
  // The row is cut off first because it stands last, as in "menu:open,on+item"; otherwise it would
  // end up in the last state.
  const std::string row = cut(name, '+');
  // The leading comma gives each state a mark to be cut at. ",open,on" yields "on" and then
  // "open", so the states start from the last to the first; without states only the comma is left
  // and none starts.
  std::string states = "," + cut(name, ':');
  const auto layout = build(name);
  if (!row.empty()) addRows(*layout, row);
  Engine::getSceneContainer()->addChild(layout);
  while (states.size() > 1) TweenAnimator::startItself(layout, cut(states, ','));
  TweenAnimator::finishItself(layout);
  frame();
  frame();
  const auto picture = quorral::Display::current().screenshot();
  // Must go before the next layout is drawn, or it would be in that picture as well.
  layout->removeFromParent(true);
  return picture;
}

void show(std::vector<std::string> names) {
  std::string language = "en";
  if (names.front().starts_with('-')) {
    language = names.front().substr(1);
    names.erase(names.begin());
  }
  const auto count = static_cast<int32_t>(names.size());
  runtime::faces::addPackage("build/package/fonts");
  runtime::Window window({.title = "show", .width = WIDTH, .height = HEIGHT});
  Engine::init(window, {.initialScene = [] {
                 return std::make_shared<BaseScene>(BaseScene::TYPE_COVER_ALL);
               }});
  runUntil([] { return !Engine::sceneStack().empty(); }, "the assets");
  // Japanese is the language without a part of its own: its file is 0.dat, the English one
  // 0.en.dat.
  const std::string part = language == "ja" ? "" : language + ".";
  const auto data = runtime::folders().package.read("rsrc/setting/0." + part + "dat");
  if (!data) throw std::runtime_error("there is no language " + language);
  const auto master = GameSetting::decode(*data);
  master->fileInfos.reset();  // there is no server to fetch from
  GameSetting::install(master);
  Engine::setLocale(language);
  YolkmoteUtil::initFont();
  for (int32_t i = 0; i < 10; ++i) frame();  // the first screen fades in
  // Covers the first screen and stays behind each layout, as these are added after it.
  Engine::getSceneContainer()->addChild(std::make_shared<quorral::Quad>(WIDTH, HEIGHT, WALL));

  const Folder pictures("build/pictures");
  // Six names make a sheet of four columns and (6 - 1) / 4 + 1 = 2 rows; from 20 names on it stays
  // at five rows.
  Bitmap sheet(WIDTH * std::min(count, SHEET_COLUMNS),
               HEIGHT * ((std::min(count, MOST_ON_SHEET) - 1) / SHEET_COLUMNS + 1), false,
               0xFFFFFF);
  for (int32_t i = 0; i < count; ++i) {
    const auto picture = draw(names[i]);
    // States and row are left out of the file name, so one layout asked for in two states leads to
    // the same name.
    pictures.write("layout-" + names[i].substr(0, names[i].find_first_of(":+")) + ".png",
                   picture->encodePng());
    sheet.copy(*picture, picture->bounds(), i % SHEET_COLUMNS * WIDTH, i / SHEET_COLUMNS * HEIGHT);
  }
  pictures.write("layouts.png", sheet.encodePng());
  // Has to run while the window still exists. An exception skips it, and main then ends the
  // process without cleaning up.
  Engine::shutdown();
}

}  // namespace

int main(int argc, char** argv) {
  // Ensures that show() gets at least one name, whose first entry it reads unchecked.
  if (argc < 2) {
    std::cerr << "usage: show [-LANGUAGE] NAME[:STATE,...][+ROW]...\n";
    return 2;
  }
  // Clock and folders are set before show() starts the engine, which loads its assets from the
  // package and runs on this clock.
  runtime::installClock(&frameClock);
  runtime::folders().package = Folder("build/package", Folder::Access::ReadOnly);
  runtime::folders().storage = Folder("build/show/storage");
  runtime::folders().cache = Folder("build/show/cache");
  try {
    show({argv + 1, argv + argc});
  } catch (const std::exception& error) {
    std::cerr << "show: " << error.what() << std::endl;
    std::_Exit(1);  // the engine still holds what lay in the window
  }
}
