/*
 * Stands in for an asset source by answering from maps that a test fills beforehand.
 */
#pragma once

#include "platform/runtime/Bitmap.h"
#include "quorralbuilder/engine/IAssetMediator.h"

namespace quorralbuilder {

/// Has the textures, sub-layouts and objects that a test gives it.
struct FakeMediator : IAssetMediator {
  void addTexture(const std::string& name, int32_t width, int32_t height) {
    textures[name] = quorral::Texture::fromBitmap(std::make_shared<runtime::Bitmap>(width, height));
  }

  Ptr<quorral::Texture> getTexture(const std::string& name) override {
    const auto texture = textures.find(name);
    // An unknown name yields null, and the map stays as it was.
    return texture == textures.end() ? nullptr : texture->second;
  }
  std::vector<Ptr<quorral::Texture>> getTextures(const std::string& prefix) override {
    std::vector<Ptr<quorral::Texture>> found;
    // The map is sorted, so textures come back in the order of their names, whatever order they
    // were added in.
    for (const auto& [name, texture] : textures) {
      if (name.starts_with(prefix)) found.push_back(texture);
    }
    return found;
  }
  // Looking up an unknown name adds a null value to the map and returns it, which is why the
  // method cannot be const.
  Value getExternalData(const std::string& name) override { return external[name]; }
  std::string getXml(const std::string&) override { return ""; }
  Value getObject(const std::string& name) override { return objects[name]; }
  Ptr<const runtime::Bytes> getByteArray(const std::string&) override { return nullptr; }

  std::map<std::string, Ptr<quorral::Texture>> textures;
  std::map<std::string, Value> external, objects;
};

}  // namespace quorralbuilder
