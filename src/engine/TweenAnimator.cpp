#include "engine/TweenAnimator.h"

namespace yolkmote {

bool TweenAnimator::startItself(const Ptr<DisplayObject>&, const std::string&, bool, Callback) {
  return false;
}
bool TweenAnimator::startItselfWithoutFinish(const Ptr<DisplayObject>&, const std::string&, bool,
                                             Callback) {
  return false;
}
bool TweenAnimator::startTween(const Ptr<DisplayObject>&, const std::string&, const Value&,
                               Callback) {
  return false;
}
void TweenAnimator::shake(const Ptr<DisplayObject>&, int32_t, double, double, double) {}
void TweenAnimator::finishTween(const Ptr<DisplayObject>&, const std::vector<std::string>&) {}
double TweenAnimator::getTweenTime(const Ptr<DisplayObject>&, const std::string&, bool) {
  return 0;
}

}  // namespace yolkmote
