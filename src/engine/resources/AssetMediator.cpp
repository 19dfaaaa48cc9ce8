#include "engine/resources/AssetMediator.h"

#include "engine/resources/RsrcManager.h"
#include "platform/runtime/Files.h"
#include "platform/runtime/Json.h"
#include "platform/runtime/Shutdown.h"
#include "util/FileListingHelper.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {

namespace {

Value readDocument(const std::string& directory, const std::string& name) {
  const runtime::Folder& package = runtime::folders().package;
  for (const std::string& entry : package.list(directory)) {
    if (FileListingHelper::stripPostfix(entry) != name) continue;
    const auto bytes = package.read(directory + entry);
    return bytes ? runtime::parseJson(*bytes) : Value();
  }
  return {};
}

/// By folder and name. The package never changes, and a screen asks for each copy that it holds.
runtime::Lasting<std::map<std::string, Value>> subLayouts;

}  // namespace

AssetMediator::Overlay::Overlay(AssetMediator& mediator,
                                Ptr<const quorralbuilder::ResourceTable> resources)
    : mediator_(mediator), previous_(std::exchange(mediator.overlay_, std::move(resources))) {}
AssetMediator::Overlay::~Overlay() {
  mediator_.overlay_ = std::move(previous_);
}

void AssetMediator::getLayoutData(const std::string& name, Later<void(const Value&)> callback) {
  const Value asset = assets_.getObject(name);
  if (!asset.isNull()) return callback(asset);
  const bool hasFolder = name.find('-') != std::string::npos;
  RsrcManager::getInstance().loadLayoutData(
      hasFolder ? vorel::VorelGlobal::makePathFromName(name, ".json")
                : "rsrc/json/" + name + ".json",
      std::move(callback));
}

Value AssetMediator::fromOverlay(const std::string& name) const {
  if (!overlay_) return {};
  const auto entry = overlay_->find(name);
  return entry == overlay_->end() ? Value() : entry->second;
}

Ptr<quorral::Texture> AssetMediator::getTexture(const std::string& name) {
  const auto texture = fromOverlay(name).maybe<quorral::Texture>();
  return texture ? texture : assets_.getTexture(name);
}

std::vector<Ptr<quorral::Texture>> AssetMediator::getTextures(const std::string& prefix) {
  return assets_.getTextures(prefix);
}

Value AssetMediator::getExternalData(const std::string& name) {
  if (file.empty()) throw std::logic_error("Current Directory not found!");
  const std::string directory = file.substr(0, file.rfind('/') + 1);
  Value& document = (*subLayouts)[directory + name];
  if (document.isNull()) document = readDocument(directory, name);
  return document;
}

std::string AssetMediator::getXml(const std::string& name) {
  const Value xml = fromOverlay(name + ".pex");
  return xml.isText() ? xml.asText() : assets_.getXml(name);
}

}  // namespace yolkmote
