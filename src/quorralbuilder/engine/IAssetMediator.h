#pragma once

#include <string>
#include <vector>

#include "platform/quorral/textures/Texture.h"

namespace quorralbuilder {

using runtime::Ptr;
using runtime::Value;

/// Where the layout builder takes resources from. All of them must be there when it builds.
class IAssetMediator {
 public:
  virtual ~IAssetMediator() = default;
  virtual Ptr<quorral::Texture> getTexture(
      const std::string& name) = 0;  ///< null when there is none
  /// The textures whose names begin with the prefix, in the order of the names.
  virtual std::vector<Ptr<quorral::Texture>> getTextures(const std::string& prefix) = 0;
  /// The sub-layout of that name, parsed or as JSON text; null when there is none.
  virtual Value getExternalData(const std::string& name) = 0;
  virtual std::string getXml(const std::string& name) = 0;  ///< empty when there is none
  virtual Value getObject(const std::string& name) = 0;
  virtual Ptr<const runtime::Bytes> getByteArray(const std::string& name) = 0;
};

}  // namespace quorralbuilder
