/*
 * Answers whether a name that layouts or master data use can be found in a package. The
 * constructor gathers the textures and template names that are known from the start; other names
 * are looked up in the folder when asked for, and the frames of an atlas are kept after the first
 * look. The folder is held by reference and must outlive the object.
 */
#include "Package.h"

#include <filesystem>

#include "platform/runtime/Json.h"
#include "platform/runtime/Xml.h"
#include "vorel/core/VorelGlobal.h"

namespace packer {

using runtime::Value;

namespace {

std::string stemOf(const std::string& file) {
  return std::filesystem::path(file).stem().string();
}

}  // namespace

Package::Package(const runtime::Folder& folder, std::set<std::string> texts)
    : folder_(folder), texts_(std::move(texts)) {
  // What the game loads whole at its start.
  for (const std::string top : {"assets", "embedded"}) {
    for (const std::string& file : folder.listAll(top)) {
      // A picture counts by its bare name, "assets/a/b.png" as "b", and an XML file by the names
      // of its frames.
      if (file.ends_with(".png")) assetTextures_.insert(stemOf(file));
      if (file.ends_with(".xml")) assetTextures_.merge(framesOf(file));
    }
  }
  const Value document = readJson("assets/tween_template.json");
  for (int32_t i = 0; i < document["template"].size(); i++) {
    templates_.insert(document["template"].at(i)["name"].toText());
  }
}

bool Package::hasFile(const std::string& file) const {
  return folder_.exists(file) || folder_.exists("server/" + file);
}

Value Package::readJson(const std::string& file) const {
  const auto bytes = folder_.read(file);
  return bytes ? runtime::parseJson(*bytes) : Value();
}

bool Package::hasResource(const std::string& name) {
  using vorel::VorelGlobal;
  // The order decides: a path is taken as it is, then "_spine" anywhere in the name means a
  // skeleton, then the prefix a film.
  if (name.starts_with("rsrc/")) return hasFile(name);
  if (name.find("_spine") != name.npos)
    return hasFile(VorelGlobal::makePathFromName(name, ".skel"));
  if (name.starts_with("movie-")) return hasFile(VorelGlobal::makePathFromName(name, ".mp4"));
  return hasTexture(name);
}

bool Package::hasTexture(const std::string& name) {
  if (assetTextures_.contains(name)) return true;
  // For "shop@icon" the atlas is "shop", and the whole name is sought among its frames. Starting
  // at 1 keeps a leading "@" from giving an empty atlas name.
  const size_t at = name.find('@', 1);
  if (at == std::string::npos) return hasFile(vorel::VorelGlobal::makePathFromName(name, ".png"));
  const std::string atlas = name.substr(0, at);
  // A missing atlas is kept as an empty set, so it isn't read again.
  if (!atlases_.contains(atlas)) atlases_[atlas] = framesOf("rsrc/atlas/" + atlas + ".xml");
  return atlases_[atlas].contains(name);
}

bool Package::hasAssetTextures(const std::string& prefix) const {
  // Names with the prefix stand together from this point on, so looking at the first one is
  // enough.
  const auto first = assetTextures_.lower_bound(prefix);
  return first != assetTextures_.end() && first->starts_with(prefix);
}

std::set<std::string> Package::framesOf(const std::string& atlas) const {
  std::set<std::string> frames;
  const auto bytes = folder_.read(atlas);
  if (!bytes) return frames;
  const runtime::XmlDocument xml(*bytes);
  for (const auto& frame : xml.root().children("SubTexture")) {
    frames.insert(frame.attribute("name").value());
  }
  return frames;
}

}  // namespace packer
