/*
 * Lets picture words pop up at random places around a creature when it is touched or rubbed.
 * setup() brings the template and loads the pictures ahead; without a template show() does
 * nothing. Each show() takes a hidden word or makes a new one, gives it a picture, place and tilt,
 * and starts its tween. The end of the tween hides the word, which frees it for the next show().
 */
#include "ui/room/TouchTextGroup.h"

#include "data/GameSetting.h"
#include "engine/motion/TweenAnimator.h"
#include "engine/resources/TextureCollector.h"
#include "platform/quorral/display/Image.h"
#include "ui/kit/SpriteExtractor.h"
#include "util/Chance.h"

namespace yolkmote {

using runtime::guard;

namespace {

constexpr double MOST_TILT = 0.3;

std::string pictureOf(int32_t number) {
  return "home1@touch0_" + std::to_string(number);
}

void drawPicture(const Ptr<quorral::Image>& image, const std::vector<std::vector<int32_t>>& lists) {
  // Only the first list is drawn from, although setup() loads the pictures of all of them.
  if (lists.empty() || lists[0].empty()) return;
  TextureCollector::loadTexture(pictureOf(oneOf(lists[0])),
                                guard(image.get(), [image = image.get()](const auto& texture) {
                                  if (!texture) return;
                                  image->setTexture(texture);
                                  // The new picture may differ in size from the last one, so the
                                  // size comes first and the pivot is then set to match it.
                                  image->readjustSize();
                                  image->alignPivot();
                                }));
}

}  // namespace

TouchTextGroup::TouchTextGroup(Ptr<quorral::Sprite> group)
    : group_(std::move(group)),
      area_(group_->child<DisplayObject>("quad")),
      exclusive_(group_->child<DisplayObject>("exclusive")) {}

// With the template gone, show() stays without effect until the next setup().
void TouchTextGroup::dispose() {
  life_.end();
  for (const auto& word : std::exchange(words_, {})) word->removeFromParent(true);
  extractor_ = nullptr;
  displayCount_ = 0;
}

void TouchTextGroup::setup(const Ptr<vorel::TaskQueue>& queue, int32_t yolkmoteId,
                           Ptr<SpriteExtractor> extractor, const quorral::Rectangle& rect) {
  extractor_ = std::move(extractor);
  creature_ = GameSetting::getYolkmote(yolkmoteId);
  updateRect(rect);
  // An unknown creature has no pictures to load, but its words still appear, with the picture they
  // already have.
  if (!creature_) return;
  for (const auto* lists : {&creature_->touchTextParams, &creature_->rubTextParams}) {
    for (const auto& numbers : orEmpty(*lists)) {
      for (const int32_t number : numbers)
        TextureCollector::loadTextureForTask(queue, pictureOf(number), {});
    }
  }
}

void TouchTextGroup::updateRect(const quorral::Rectangle& rect) {
  // The top rises by MARGIN and the height grows by as much, so the lower edge stays where it was.
  // exclusive_ follows last because it is placed by the new height.
  group_->setY(rect.y - MARGIN);
  area_->setHeight(rect.height + MARGIN);
  exclusive_->setY(area_->bounds().bottom());
}

void TouchTextGroup::show(bool isRub) {
  if (!extractor_) return;
  const auto word = takeWord();
  if (creature_) {
    drawPicture(word->child<quorral::Image>("image"),
                orEmpty(isRub ? creature_->rubTextParams : creature_->touchTextParams));
  }
  const quorral::Point place = drawPlace();
  word->setX(place.x);
  word->setY(place.y);
  word->setRotation(between(-MOST_TILT, MOST_TILT));
  word->setVisible(true);
  ++displayCount_;
  TweenAnimator::startItself(word, "show", false, guard(this, [this, word = word.get()] {
                               // Invisible means free: takeWord() looks for just this.
                               word->setVisible(false);
                               --displayCount_;
                             }));
}

// Picks a place in the area, but moves it out of the exclusive box.
quorral::Point TouchTextGroup::drawPlace() const {
  const quorral::Point place = {between(0, area_->width()), between(0, area_->height())};
  const quorral::Rectangle box = exclusive_->bounds();
  if (!box.contains(place)) return place;
  // Straight outwards, onto the circle through the box's corners.
  const double x = box.x + box.width / 2, y = box.y + box.height / 2;
  // Half the diagonal reaches the corners, so no point of the circle lies within the box. A box of
  // 60 by 80 at 0, 0 has its middle at 30, 40 and radius 50; the place 40, 40 lies straight to the
  // right and moves to 80, 40.
  const double radius = std::hypot(box.width, box.height) / 2;
  const double direction = std::atan2(place.y - y, place.x - x);
  return {x + radius * std::cos(direction), y + radius * std::sin(direction)};
}

Ptr<quorral::Sprite> TouchTextGroup::takeWord() {
  // The list grows only when every word is showing, so it is as long as the most words seen at
  // once since dispose().
  const auto free = std::ranges::find(words_, false, &DisplayObject::visible);
  if (free != words_.end()) return group_->addChild(*free);
  return group_->addChild(words_.emplace_back(extractor_->duplicateAll()->self<quorral::Sprite>()));
}

}  // namespace yolkmote
