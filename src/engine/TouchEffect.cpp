/*
 * Takes init, show and clear calls and does nothing on them.
 */
#include "engine/TouchEffect.h"

namespace yolkmote {

void TouchEffect::init(const vorel::Ptr<vorel::TaskQueue>&) {}
void TouchEffect::show(double, double) {}
void TouchEffect::clear() {}

}  // namespace yolkmote
