// From one type of kitchenware to the next, behind a curtain. A direction is 1 or -1.
#include "scene/kitchen/CookingWidgets.h"
#include "scene/kitchen/KitchenWords.h"

namespace yolkmote {

using namespace kitchen;

namespace {
constexpr double LEAST_CURTAIN_SECONDS = 0.3;

/// The same type again when the player can use no other.
int32_t usableTypeAfter(int32_t type, int32_t direction) {
  constexpr int32_t TYPES = KitchenwareDef::TYPE_NUM;
  for (int32_t step = 1; step < TYPES; ++step) {
    const int32_t next = (type + direction * step + TYPES) % TYPES;
    if (slots().isAvailable(next, 0, !slots().isCooking(next))) return next;
  }
  return type;
}
}  // namespace

void CookingScene::wirePaging() {
  onTap("btnL.ArrowButton", [this] { changePage(-1); });
  onTap("btnR.ArrowButton", [this] { changePage(1); });
  Engine::setSwipeGestureDefaultParam(ui_->swipe);
  ui_->swipe.onSwipe = [this](const quorral::Point& offset) {
    if (Engine::isTouchInputLocked() || offset.x == 0) return;
    Engine::cancelTouches();
    changePage(offset.x > 0 ? -1 : 1);
  };
}

void CookingScene::setPageChangeEnable(bool enabled) {
  ui_->swipe.enabled = enabled && slots().hasKitchenwareTypes();
  setShown("spPageBtn", ui_->swipe.enabled);
}

void CookingScene::changePage(int32_t direction) {
  lockInput(true);
  play("spCurtain", direction > 0 ? "r2c" : "l2c", guard(this, [this, direction] {
         clearCache();
         setupVisit(usableTypeAfter(kitchenwareType_, direction),
                    guard(this, [this, direction, closedAt = Engine::now()] {
                      const double passed = (Engine::now() - closedAt) / 1000.0;
                      after(std::max(LEAST_CURTAIN_SECONDS - passed, 0.0),
                            [this, direction] { openCurtain(direction); });
                    }));
       }));
  // Last: the move before this one may still have been opening it, and hides it at its end.
  setShown("spCurtain", true);
}

void CookingScene::openCurtain(int32_t direction) {
  play("spCurtain", direction > 0 ? "c2l" : "c2r",
       guard(this, [this] { setShown("spCurtain", false); }));
  load([this] { show(PAGE_TURNS); }, guard(this, [this] { lockInput(false); }));
}

}  // namespace yolkmote
