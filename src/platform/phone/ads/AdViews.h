#pragma once

#include "platform/phone/View.h"

/// What the simulated networks show: our own drawings with the company's key on them. A view is
/// called by its kind and company, as "banner Nend"; its buttons are "skip", "task" and "close".
/// No view closes itself: that is its owner's answer to the action.
namespace phone::adViews {

using Action = std::function<void()>;

/// At the bottom of the screen.
Ptr<View> banner(const std::string& company);
/// In an area of the stage.
Ptr<View> banner(const std::string& company, const Rectangle& area);

Ptr<View> interstitial(const std::string& company, bool takesFocus, Action close);
/// The card alone, which leaves room for a close button of the program below it.
Ptr<View> bareInterstitial(const std::string& company);

constexpr int32_t TASK_POINTS = 5;
Ptr<View> offerwall(const std::string& company, Action taskDone, Action close);

constexpr uint32_t FILM_MILLIS = 5000;
struct FilmActions {
  Action skip;  ///< without it, the film can't be skipped
  Action ended, close;
};
Ptr<View> film(const std::string& company, bool takesFocus, FilmActions actions);

}  // namespace phone::adViews
