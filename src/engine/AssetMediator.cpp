#include "engine/AssetMediator.h"

namespace yolkmote {

AssetMediator::Overlay::Overlay(AssetMediator& mediator,
                                Ptr<const quorralbuilder::ResourceTable> resources)
    : mediator_(mediator), previous_(std::exchange(mediator.overlay_, std::move(resources))) {}
AssetMediator::Overlay::~Overlay() {
  mediator_.overlay_ = std::move(previous_);
}

void AssetMediator::getLayoutData(const std::string& name, Later<void(Value)> callback) {
  callback(assets_.getObject(name));
}
Ptr<quorral::Texture> AssetMediator::getTexture(const std::string& name) {
  return assets_.getTexture(name);
}
std::vector<Ptr<quorral::Texture>> AssetMediator::getTextures(const std::string& prefix) {
  return assets_.getTextures(prefix);
}
Value AssetMediator::getExternalData(const std::string& name) {
  return assets_.getObject(name);
}
std::string AssetMediator::getXml(const std::string& name) {
  return assets_.getXml(name);
}

}  // namespace yolkmote
