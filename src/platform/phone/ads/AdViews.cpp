/*
 * Builds the views of the simulated advertisements from pictures, the company's key and buttons
 * that run the caller's actions. Banners share bannerIn, and interstitials and offerwalls share
 * card, while a film is put together on its own. A film moves its drawings in onFrame by the time
 * since it was made, and gets its close button when that time is over.
 */
#include "platform/phone/ads/AdViews.h"

#include <numbers>

#include "platform/runtime/Clock.h"

namespace phone::adViews {

namespace {

constexpr Rectangle BELOW_THE_CARD = {200, 880, 240, 88}, UPPER_CORNER = {440, 24, 176, 80};

Ptr<View> bannerIn(const std::string& company, View::Place place, const Rectangle& area) {
  const auto view = std::make_shared<View>("banner " + company, View::Manner{.place = place});
  view->addPicture(place == View::FREE ? "banner_tall" : "banner", area);
  // Measures are those of a banner as wide as the stage: at half that width the text is 85 wide
  // and ends 5 before the right edge.
  const double scale = area.width / View::WIDTH;
  view->addText(company, {area.right() - 180 * scale, area.y, 170 * scale, area.height}, 22 * scale,
                View::PAPER);
  return view;
}

Ptr<View> card(const std::string& kind, const std::string& company, View::Manner manner) {
  const auto view = std::make_shared<View>(kind + " " + company, manner);
  view->addPicture(kind, {50, 150, 540, 700});
  view->addText(company, {50, 150, 540, 72}, 30, View::PAPER);
  return view;
}

}  // namespace

Ptr<View> banner(const std::string& company) {
  return bannerIn(company, View::BOTTOM, {0, View::HEIGHT - 100, View::WIDTH, 100});
}

Ptr<View> banner(const std::string& company, const Rectangle& area) {
  return bannerIn(company, View::FREE, area);
}

Ptr<View> interstitial(const std::string& company, bool takesFocus, Action close) {
  const auto view = card("interstitial", company, {.isModal = true, .takesFocus = takesFocus});
  view->addButton("close", "Close", BELOW_THE_CARD, close);
  view->onBack = close;
  return view;
}

Ptr<View> bareInterstitial(const std::string& company) {
  return card("interstitial", company, {});
}

Ptr<View> offerwall(const std::string& company, Action taskDone, Action close) {
  const auto view = card("offerwall", company, {.isModal = true, .takesFocus = true});
  // The task's action uses this text by plain pointer after taskDone, so the view must outlive
  // that call. The action keeps the sum itself: 5, 10, 15.
  const auto earned = view->addText("", {90, 760, 460, 60}, 26);
  view->addButton("task", "Water it: +" + std::to_string(TASK_POINTS), {150, 660, 340, 88},
                  [taskDone, earned = earned.get(), points = 0]() mutable {
                    taskDone();
                    earned->setText(std::to_string(points += TASK_POINTS) + " points earned");
                  });
  view->addButton("close", "Close", BELOW_THE_CARD, close);
  view->onBack = close;
  return view;
}

Ptr<View> film(const std::string& company, bool takesFocus, FilmActions actions) {
  const auto view = std::make_shared<View>("film " + company,
                                           View::Manner{.isModal = true, .takesFocus = takesFocus});
  view->addPicture("film", {0, 0, View::WIDTH, View::HEIGHT});
  view->addText(company, {0, 1040, View::WIDTH, 72}, 30, View::PAPER);
  const auto balloon = view->addPicture("balloon", {0, 0, 260, 380});
  const auto countdown = view->addText("", {24, 24, 80, 80}, 44);
  if (actions.skip) view->addButton("skip", "Skip", UPPER_CORNER, actions.skip);

  // A shared pointer to the view in its own onFrame would be a cycle, hence the plain one.
  view->onFrame = [=, view = view.get(), start = runtime::getTimer()] {
    const uint32_t played = std::min(runtime::getTimer() - start, FILM_MILLIS);
    const double part = static_cast<double>(played) / FILM_MILLIS;
    // One and a half swings: x goes from 190 to 300, to 80, to 300 and back to 190.
    balloon->setX(190 + 110 * std::sin(part * 3 * std::numbers::pi));
    balloon->setY(620 - 280 * part);
    // Rounds up, so 1 stands until the very end: 4001 played gives 1998 / 1000 = 1, and 5000 gives
    // 0.
    countdown->setText(std::to_string((FILM_MILLIS - played + 999) / 1000));
    if (played < FILM_MILLIS) return;
    view->onFrame = nullptr;
    view->onBack = actions.close;
    // Both buttons take the same corner, so this one has to go first.
    if (const auto skip = view->getChildByName("skip")) skip->dispose();
    view->addButton("close", "Close", UPPER_CORNER, actions.close);
    // Comes last, so that its owner finds a film that can already be closed.
    actions.ended();
  };
  return view;
}

}  // namespace phone::adViews
