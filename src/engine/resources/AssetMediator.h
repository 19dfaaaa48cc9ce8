#pragma once

#include "platform/quorral/textures/AssetManager.h"
#include "platform/runtime/Later.h"
#include "quorralbuilder/engine/UIBuilder.h"

namespace yolkmote {

using runtime::Later;
using runtime::Ptr;
using runtime::Value;

/// The layout builder's source of resources: what was loaded for the layout at hand first, then the
/// assets of the start.
class AssetMediator : public quorralbuilder::IAssetMediator {
 public:
  explicit AssetMediator(quorral::AssetManager& assets) : assets_(assets) {}

  /// A file of the package; sub-layouts are looked for beside it.
  std::string file = "rsrc/json/dummy.json";

  /// Lays a table of resources over the assets for as long as it stands.
  class Overlay {
   public:
    Overlay(AssetMediator& mediator, Ptr<const quorralbuilder::ResourceTable> resources);
    ~Overlay();
    Overlay(const Overlay&) = delete;

   private:
    AssetMediator& mediator_;
    Ptr<const quorralbuilder::ResourceTable> previous_;
  };

  /// The document of a layout name; null when it can't be had.
  void getLayoutData(const std::string& name, Later<void(const Value&)> callback);

  Ptr<quorral::Texture> getTexture(const std::string& name) override;
  std::vector<Ptr<quorral::Texture>> getTextures(const std::string& prefix) override;
  Value getExternalData(const std::string& name) override;
  std::string getXml(const std::string& name) override;
  Value getObject(const std::string& name) override { return assets_.getObject(name); }
  Ptr<const runtime::Bytes> getByteArray(const std::string& name) override {
    return assets_.getByteArray(name);
  }

 private:
  Value fromOverlay(const std::string& name) const;

  quorral::AssetManager& assets_;
  Ptr<const quorralbuilder::ResourceTable> overlay_;
};

}  // namespace yolkmote
