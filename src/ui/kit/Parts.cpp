#include "ui/kit/Parts.h"

#include "common/YolkmoteUtil.h"
#include "data/GameSetting.h"
#include "data/compati/ItemParam.h"
#include "engine/Engine.h"
#include "engine/motion/TweenAnimator.h"
#include "engine/resources/TextureCollector.h"
#include "platform/tolvane/controls/Scroller.h"
#include "ui/kit/Lists.h"
#include "ui/kit/RoundPicture.h"
#include "ui/kit/SpriteExtractor.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

using quorral::Image;
using quorral::TextField;

std::string uiText(const std::string& key) {
  return GameSetting::getUIText(key);
}

// ---- finding -------------------------------------------------------------------------------

Ptr<DisplayObject> Parts::findPart(std::string_view path) const {
  Ptr<DisplayObject> found = root();
  if (path.empty()) return found;
  for (const std::string& name : StringUtil::split(path, '.')) {
    const auto* group = dynamic_cast<const DisplayObjectContainer*>(found.get());
    if (!group) return nullptr;
    found = SpriteExtractor::getChildByNameRecursively(*group, name);
  }
  return found;
}

void Parts::missing(std::string_view path) {
  throw std::runtime_error("the layout has no fitting \"" + std::string(path) + "\"");
}

std::array<double, 4> Parts::placeOf(std::string_view path) const {
  const quorral::Rectangle box = part(path)->getBounds(Engine::getSceneContainer().get());
  return {box.x + box.width / 2, box.y + box.height / 2, box.width, box.height};
}

void Parts::releaseParts() {
  frames_.clear();
  actions_.clear();
  onelineTexts_.clear();
}

// ---- texts and buttons ---------------------------------------------------------------------

namespace {

/// A name, say, which shrinks to one line rather than break. What is longer is an address, or a
/// sentence in a script without blanks.
bool isOneWord(const std::string& text) {
  constexpr size_t LONGEST = 20;
  const std::u16string units = runtime::toUtf16(text);
  return units.size() <= LONGEST && units.find_first_of(u" \n、。…！？「（") == units.npos;
}

}  // namespace

void Parts::setText(std::string_view path, const std::string& text) {
  const auto field = part<TextField>(path);
  const auto ours = std::dynamic_pointer_cast<vorel::ColorTextField>(field);
  if (ours && ours->autoScale() && ours->text() != text) {
    const bool isOneline = onelineTexts_.try_emplace(field, ours->onelineMode()).first->second;
    ours->restoreFontSize();
    ours->setOnelineMode(isOneline || isOneWord(text));
  }
  field->setText(text);
}

void Parts::setTextColor(std::string_view path, uint32_t color) {
  part<TextField>(path)->format()->setColor(color);
}

void Parts::setLongText(std::string_view scroller, std::string_view path, const std::string& text) {
  constexpr double UNLIMITED = 99999;
  const auto field = part<TextField>(path);
  field->setHeight(UNLIMITED);
  field->setText(text);
  field->setHeight(field->textBounds().height + field->format()->size());
  const auto window = part<tolvane::Scroller>(scroller);
  setupScroller(*window);
  window->invalidate();
  window->setVerticalScrollPosition(0);
}

void Parts::setEnabled(std::string_view path, bool enabled) {
  const auto button = part(path);
  const auto* property = button->classOf().find("enabled");
  if (!property) property = button->classOf().find("isEnabled");
  if (!property) missing(path);
  property->set(*button, enabled);
}

void Parts::onTap(std::string_view path, std::function<void()> action) {
  const auto button = part(path);
  auto& kept = actions_[button];
  if (!kept) {
    kept = std::make_shared<std::function<void()>>();
    button->addEventListener(Event::TRIGGERED, [weak = std::weak_ptr(kept)](Event& event) {
      const auto current = weak.lock();
      if (!current || !*current) return;
      event.stopPropagation();
      std::function<void()>{*current}();
    });
  }
  *kept = std::move(action);
}

// ---- pictures ------------------------------------------------------------------------------

/// An image as the layout made it. Pictures change its size and its pivot, never its scale or its
/// place, which belong to the tweens.
struct Parts::Frame {
  explicit Frame(Ptr<Image> shown)
      : image(std::move(shown)),
        own(image->texture()),
        box(image->pivotX(), image->pivotY(), image->quadWidth(), image->quadHeight()) {
    if (image->scaleX() != 0 && image->scaleY() != 0)
      stretch = std::abs(image->scaleX() / image->scaleY());
  }

  void show(const Ptr<Texture>& texture) {
    image->setTexture(texture);
    if (!texture || image->scale9Grid() || box.width == 0 || box.height == 0) return;
    const double width = texture->width() / stretch, height = texture->height();
    const double scale = std::min(box.width / width, box.height / height);
    image->readjustSize(width * scale, height * scale);
    image->setPivotX(box.x - (box.width - width * scale) / 2);
    image->setPivotY(box.y - (box.height - height * scale) / 2);
  }
  /// Shows the picture unless another was asked for by then.
  TextureCollector::TextureCallback receiver() {
    return guard(this, [this](const Ptr<Texture>& texture) { show(texture); });
  }
  const runtime::Life& life() const { return *request; }

  const Ptr<Image> image;
  const Ptr<Texture> own;
  const quorral::Rectangle box;  ///< the pivot, and the size before scaling
  double stretch = 1;            ///< how much more the layout scales it across than down
  std::optional<runtime::Life> request;
};

Ptr<Parts::Frame> Parts::emptyFrame(std::string_view path) {
  const auto image = part<Image>(path);
  auto& frame = frames_[image];
  if (!frame) frame = std::make_shared<Frame>(image);
  frame->request.emplace();
  frame->show(nullptr);
  return frame;
}

void Parts::setTexture(std::string_view path, const Ptr<Texture>& texture) {
  emptyFrame(path)->show(texture);
}

void Parts::setPicture(std::string_view path, const std::string& name) {
  const auto frame = emptyFrame(path);
  if (!name.empty()) TextureCollector::loadTextureForTask(loads(), name, frame->receiver());
}

void Parts::setPictureOrOwn(std::string_view path, const std::string& name) {
  if (!name.empty()) return setPicture(path, name);
  const auto frame = emptyFrame(path);
  frame->show(frame->own);
}

void Parts::setPlayer(std::string_view path, int32_t avatar,
                      const std::optional<runtime::Bytes>& snsPicture, int32_t snsType) {
  if (findPart("imgSns")) {
    const auto mark = emptyFrame("imgSns");
    mark->image->setVisible(snsPicture.has_value());
    if (snsPicture) TextureCollector::loadSnsImage(snsType, loads(), mark->receiver());
  }
  if (!snsPicture) {
    // Another player may have one that this game doesn't know yet.
    constexpr int32_t FIRST_AVATAR = 1;
    const auto own = GameSetting::getAvatar(avatar);
    const auto def = own ? own : GameSetting::getAvatar(FIRST_AVATAR);
    return setPicture(path, def ? "avatar-" + std::to_string(def->rsrc) : "");
  }
  const auto queue = loads();
  queue->addTask(always([queue, bytes = *snsPicture, show = emptyFrame(path)->receiver()] {
    loadRoundPicture(bytes, always([queue, show](const Ptr<Texture>& texture) {
                       show(texture);
                       queue->taskDone();
                     }));
  }));
}

void Parts::setItem(const ItemParam& item, std::string_view icon, std::string_view name,
                    std::string_view count) {
  if (!icon.empty()) setPictureOrOwn(icon, YolkmoteUtil::getItemIconName(item.kind, item.id));
  if (!name.empty()) setText(name, YolkmoteUtil::getItemParamName(item));
  if (!count.empty()) setText(count, withCommas(item.num));
}

// ---- motion --------------------------------------------------------------------------------

void Parts::play(std::string_view path, const std::string& tween, const Later<void()>& done) {
  if (!TweenAnimator::startItself(part(path), tween, false, always([done] { done(); }))) done();
}

namespace {
void poseAll(const Ptr<DisplayObject>& object, const std::string& tween) {
  if (TweenAnimator::startItselfWithoutFinish(object, tween, true))
    TweenAnimator::finishTween(object);
  if (const auto* group = dynamic_cast<const DisplayObjectContainer*>(object.get())) {
    for (const auto& child : std::vector(group->children())) poseAll(child, tween);
  }
}
}  // namespace

void Parts::pose(std::string_view path, const std::string& tween) {
  poseAll(part(path), tween);
}

}  // namespace yolkmote
