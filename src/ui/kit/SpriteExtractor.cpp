/*
 * Copies parts of a built layout by finding the node an object was built from and building that
 * node again. The factories take a list of the container's children and set a type, which decides
 * the duplicate functions that are accepted; these all end in duplicate(). A copy therefore starts
 * with the values of the layout, and copyValues() is there to bring over what another object shows
 * at the moment.
 */
#include "ui/kit/SpriteExtractor.h"

#include "engine/Engine.h"
#include "engine/resources/AssetMediator.h"
#include "platform/quorral/display/Button.h"
#include "platform/tolvane/controls/ScrollContainer.h"
#include "vorel/display/ContainerButton.h"
#include "vorel/display/ImageButton.h"
#include "vorel/display/Particle.h"
#include "vorel/text/ColorTextField.h"

namespace yolkmote {

namespace {
/// Those that were given to it: a scroll container keeps them in a part of itself.
std::vector<Ptr<DisplayObject>> childrenOf(const DisplayObjectContainer& container) {
  // The list shares ownership, so the templates outlive their removal from the container.
  std::vector<Ptr<DisplayObject>> children;
  for (int32_t i = 0; i < container.numChildren(); ++i) children.push_back(container.getChildAt(i));
  return children;
}
}  // namespace

Ptr<SpriteExtractor> SpriteExtractor::forGross(const Ptr<DisplayObjectContainer>& container,
                                               const BuildResult& built) {
  auto extractor = std::make_shared<SpriteExtractor>();
  extractor->container_ = container;
  extractor->items_ = childrenOf(*container);
  extractor->built_ = built;
  return extractor;
}

Ptr<SpriteExtractor> SpriteExtractor::forPart(const Ptr<DisplayObjectContainer>& container,
                                              const BuildResult& built, bool discardChildren) {
  auto extractor = std::make_shared<SpriteExtractor>();
  extractor->type_ = TYPE_PART;
  extractor->container_ = container;
  // The children must be listed before removeChildren(), or there would be no templates left to
  // copy.
  extractor->items_ = childrenOf(*container);
  extractor->built_ = built;
  if (discardChildren) container->removeChildren();
  return extractor;
}

Ptr<SpriteExtractor> SpriteExtractor::forScrollContainer(
    const Ptr<tolvane::ScrollContainer>& scrollContainer, const BuildResult& built,
    bool discardItems) {
  auto extractor = forPart(scrollContainer, built, discardItems);
  extractor->type_ = TYPE_SCROLL_CONTAINER;
  // Without a container, duplicateAll() throws for this type, and the extractor doesn't keep the
  // scroll container alive.
  extractor->container_ = nullptr;
  return extractor;
}

void SpriteExtractor::refuse(bool isWrong) const {
  // Indexed by type_, so the order must be that of the enum Type.
  constexpr const char* NAMES[] = {"TYPE_GROSS", "TYPE_PART", "TYPE_SCROLL_CONTAINER"};
  if (isWrong) throw std::runtime_error(std::string("invalid call for ") + NAMES[type_]);
}

Ptr<DisplayObject> SpriteExtractor::duplicateAll() const {
  return duplicate(container_);
}

Ptr<DisplayObject> SpriteExtractor::duplicateContainerAt(int32_t index) const {
  refuse(type_ == TYPE_SCROLL_CONTAINER);
  return duplicateAt(index);
}

Ptr<DisplayObject> SpriteExtractor::duplicateContainer(const std::string& name) const {
  refuse(type_ == TYPE_SCROLL_CONTAINER);
  // For TYPE_GROSS the name may be at any depth that the search enters; for TYPE_PART it must
  // belong to a direct child.
  return type_ == TYPE_GROSS ? duplicate(getChildByNameRecursively(*container_, name))
                             : duplicateNamed(name);
}

Ptr<DisplayObject> SpriteExtractor::duplicateScrollContainerItemAt(int32_t index) const {
  refuse(type_ != TYPE_SCROLL_CONTAINER);
  return duplicateAt(index);
}

Ptr<DisplayObject> SpriteExtractor::duplicateScrollContainerItem(const std::string& name) const {
  refuse(type_ != TYPE_SCROLL_CONTAINER);
  return duplicateNamed(name);
}

Ptr<DisplayObject> SpriteExtractor::duplicateAt(int32_t index) const {
  // An index outside the list becomes null, which duplicate() turns into an exception: with 3
  // items, both -1 and 3 throw.
  return duplicate(index >= 0 && index < numContents() ? items_[index] : nullptr);
}

Ptr<DisplayObject> SpriteExtractor::duplicateNamed(const std::string& name) const {
  // When several items share a name, the first one is copied.
  const auto item =
      std::ranges::find(items_, name, [](const auto& child) { return child->name(); });
  return duplicate(item == items_.end() ? nullptr : *item);
}

Ptr<DisplayObject> SpriteExtractor::duplicate(const Ptr<DisplayObject>& item) const {
  if (!item) throw std::runtime_error("item not available.");
  // The node is looked up by the object itself and not by its name, so an object that was added by
  // code has none and throws.
  const auto node = built_.params->find(item);
  if (node == built_.params->end()) throw std::runtime_error("layout data was not found for item");
  // The overlay has to be a named local: it must last until create() has returned, so that the
  // node is built with the layout's own texture cache in place.
  const AssetMediator::Overlay overlay(Engine::assetMediator(), built_.textureCache);
  return Engine::uiBuilder().create(Value::Map{{"layout", node->second}}, false);
}

namespace {
/// Whether the parts of an object are its own affair. Container buttons are mere containers.
bool isOnePiece(const DisplayObjectContainer& object) {
  // The search doesn't look inside these, but they can still be found by their own name.
  return dynamic_cast<const quorral::TextField*>(&object) ||
         dynamic_cast<const quorral::Button*>(&object) ||
         dynamic_cast<const vorel::SimpleImageButton*>(&object) ||
         dynamic_cast<const vorel::Particle*>(&object);
}
}  // namespace

Ptr<DisplayObject> SpriteExtractor::getChildByNameRecursively(
    const DisplayObjectContainer& container, const std::string& name) {
  // Goes through the tree breadth first. With the name on a grandchild in the first branch and on
  // a child further on, the child is returned. The name of the container itself isn't compared.
  std::vector<const DisplayObjectContainer*> level = {&container};
  while (!level.empty()) {
    std::vector<const DisplayObjectContainer*> next;
    for (const auto* parent : level) {
      for (const auto& child : parent->children()) {
        if (child->name() == name) return child;
        const auto* inner = dynamic_cast<const DisplayObjectContainer*>(child.get());
        if (inner && !isOnePiece(*inner)) next.push_back(inner);
      }
    }
    level = std::move(next);
  }
  return nullptr;
}

namespace {
// The target is null unless both objects are a T, so testing it alone is enough at the callers.
template <class T>
std::pair<const T*, T*> both(const DisplayObject& from, DisplayObject& to) {
  const auto* source = dynamic_cast<const T*>(&from);
  return {source, source ? dynamic_cast<T*>(&to) : nullptr};
}
}  // namespace

bool SpriteExtractor::copyValues(const DisplayObject& from, DisplayObject& to) {
  // The order matters: a pair in which just one is a ColorTextField falls through to the plain
  // text test below.
  if (const auto [source, target] = both<vorel::ColorTextField>(from, to); target) {
    target->updateValuesFrom(*source);
    return true;
  }
  if (const auto [source, target] = both<quorral::TextField>(from, to); target) {
    target->setText(source->text());
    return true;
  }
  if (const auto [source, target] = both<vorel::ContainerButton>(from, to); target) {
    // Children are paired by place, up to the shorter list: with 3 and 2 children, places 0 and 1
    // are compared. Pairs with different names are skipped, and what the inner calls return
    // doesn't change the result.
    for (int32_t i = 0; i < std::min(source->numChildren(), target->numChildren()); ++i) {
      const auto child = source->getChildAt(i), copy = target->getChildAt(i);
      if (child->name() == copy->name()) copyValues(*child, *copy);
    }
    return true;
  }
  if (const auto [source, target] = both<quorral::Image>(from, to); target) {
    // Two images that both have a scale-9 grid keep their own texture and size, yet count as
    // alike. In other pairs the target takes the texture and the size that goes with it.
    if (!source->scale9Grid() || !target->scale9Grid()) {
      target->setTexture(source->texture());
      target->readjustSize();
    }
    return true;
  }
  // Of buttons nothing is copied.
  return both<vorel::ImageButton>(from, to).second != nullptr;
}

}  // namespace yolkmote
