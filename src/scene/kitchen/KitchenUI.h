#pragma once

#include "scene/kitchen/CookingScene.h"
#include "ui/kit/UIBase.h"

namespace yolkmote {

/// A group of the kitchen's layout. The scene waits for the pictures that it asks for.
class KitchenUI : public UIBase {
 public:
  KitchenUI(CookingScene& owner, std::string_view path)
      : UIBase(owner.part<quorral::Sprite>(path)), scene(owner) {}

 protected:
  Ptr<TaskQueue> loads() const override { return scene.tasks(); }
  /// A picture that only this visit needs, for a part of this group or of a copy that it keeps.
  void setVisitPicture(Parts& parts, const std::string& path, const std::string& name) {
    parts.setTexture(path, nullptr);
    scene.loadTexture(name, guard(this, [&parts, path](const Ptr<quorral::Texture>& texture) {
                        parts.setTexture(path, texture);
                      }));
  }

  CookingScene& scene;
};

}  // namespace yolkmote
