/*
 * Reads the JSON files of a folder and walks down each layout in them, looking up in the package
 * the textures, files, texts and tween templates that its nodes name, and their classes in the
 * registry. A second pass takes the skeleton.json files below the content folder and looks up the
 * sounds of their events. Both passes add to one shared list of faults and go on, so a single run
 * can report on many files. A LayoutCheck lives for one file, whose name it puts before its
 * complaints.
 */
#include "LayoutCheck.h"

#include "Files.h"
#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Json.h"
#include "vorel/core/VorelGlobal.h"
#include "vorel/display/PressButton.h"

namespace packer {

using runtime::Folder;
using runtime::Value;
using vorel::VorelGlobal;

namespace {

constexpr const char* TEXTURE_LIST = "__RTV__.vec.Vector.<quorral.textures.Texture>";

class LayoutCheck {
 public:
  LayoutCheck(Package& package, std::string file, std::vector<std::string>& faults)
      : package_(package), file_(std::move(file)), faults_(faults) {}

  // Goes down the tree of children, while checkNames goes into the arguments of a single node. The
  // place grows by a dot and a name at each level, as in "layout.panel.#2".
  void checkNode(const Value& node, const std::string& place) {
    checkNames(node, place);
    const Value& custom = node["customParams"];
    const std::string source = custom["source"].toText();
    // An empty source names no sub-layout and passes; "shop" needs rsrc/json/shop.json.
    require(source.empty() || package_.hasFile("rsrc/json/" + source + ".json"), place,
            "sub-layout", source);
    checkTweens(node["tweenData"], place);
    if (!node["children"].isList()) return;
    int32_t index = 0;
    for (const Value& child : node["children"].asList()) {
      // The fallback is built for named children as well, so the index counts each child: an
      // unnamed one after two named ones is "#2", its position from 0.
      const std::string name = child["params"]["name"].toText("#" + std::to_string(index++));
      // What is marked for the editor is left out together with everything below it.
      if (!child["customParams"]["forEditor"].toBool()) checkNode(child, place + "." + name);
    }
  }

 private:
  /// The node itself and whatever its arguments and properties are made from.
  void checkNames(const Value& node, const std::string& place) {
    const std::string cls = node["cls"].toText();
    const Value& params = node["params"];
    require(isClass(cls), place, "class", cls);
    if (node.has("textureName")) requireTexture(node["textureName"], place);
    // Here the value is the beginning of texture names and not a full name, hence the different
    // lookup.
    if (cls == TEXTURE_LIST) {
      const std::string prefix = node["value"].toText();
      require(package_.hasAssetTextures(prefix), place, "texture beginning with", prefix);
    }
    if (cls == "quorral.display.FrameClip" && params["textureNames"].isList()) {
      for (const Value& name : params["textureNames"].asList()) requireTexture(name, place);
    }
    if (cls == "vorel.display.Particle" && params.has("particleName")) {
      requireTexture(params["textureName"], place);
      requireFile("rsrc/particle/" + params["particleName"].toText() + ".pex", place);
    }
    if (const std::string skeleton = params["resourceName"].toText(); !skeleton.empty()) {
      requireFile(VorelGlobal::makePathFromName(skeleton, ".skel"), place);
    }
    // A text that starts with "%" is a key and is looked up with its "%"; a lone "%" is taken as
    // plain text.
    if (const std::string text = params["text"].toText(); text.size() > 1 && text[0] == '%') {
      require(package_.hasText(text), place, "text", text);
    }
    if (params.has("buttonType")) checkButtonType(params["buttonType"].toText(), place);
    if (node["constructorParams"].isList()) {
      for (const Value& argument : node["constructorParams"].asList()) checkNested(argument, place);
    }
    if (!params.isMap()) return;
    // Properties can be nodes themselves, so this leads back into checkNames. Children and tweens
    // are followed by checkNode alone.
    for (const auto& [name, value] : params.asMap()) checkNested(value, place + "." + name);
  }

  void checkButtonType(const std::string& type, const std::string& place) {
    using vorel::PressButton;
    const auto& types = PressButton::TYPE_STRINGS;
    const auto found = std::find(std::begin(types), std::end(types), type);
    require(found != std::end(types), place, "button type", type);
    // Past the end there is no sound to index. The two tables run in parallel: the type at index 2
    // has the sound at index 2, and an empty sound needs no file.
    if (found == std::end(types)) return;
    const std::string sound = PressButton::TYPE_SOUND_EFFECT[found - std::begin(types)];
    if (!sound.empty()) requireFile("rsrc/sound/" + sound + ".mp3", place);
  }

  /// What the layout builder makes of resources needs no class.
  static bool isClass(const std::string& cls) {
    constexpr std::string_view RESOURCES[] = {"quorral.textures.Texture", TEXTURE_LIST, "XML",
                                              "Object"};
    return std::find(std::begin(RESOURCES), std::end(RESOURCES), cls) != std::end(RESOURCES) ||
           runtime::classes::find(cls);
  }

  void checkNested(const Value& value, const std::string& place) {
    if (value.has("cls")) checkNames(value, place);
  }

  // Lists may stand in lists and are opened until something else is reached. A tween without "std"
  // names no template and passes.
  void checkTweens(const Value& tweens, const std::string& place) {
    if (tweens.isList()) {
      for (const Value& tween : tweens.asList()) checkTweens(tween, place);
    } else if (tweens.has("std")) {
      const std::string name = tweens["std"].toText();
      require(package_.hasTemplate(name), place, "tween template", name);
    }
  }

  void requireTexture(const Value& name, const std::string& place) {
    require(package_.hasTexture(name.toText()), place, "texture", name.toText());
  }
  void requireFile(const std::string& file, const std::string& place) {
    require(package_.hasFile(file), place, "file", file);
  }
  // A miss doesn't stop the caller, so several faults of one node are reported together.
  void require(bool found, const std::string& place, const char* kind, const std::string& name) {
    if (found) return;
    faults_.push_back(file_ + ": " + place + ": there is no " + kind + " \"" + name + "\"");
  }

  // The package and the list of faults belong to the caller and must outlive this object.
  Package& package_;
  const std::string file_;
  std::vector<std::string>& faults_;
};

/// Skeletons play the sound that an event names.
void checkSounds(const std::filesystem::path& content, const std::filesystem::path& file,
                 const Package& package, std::vector<std::string>& faults) {
  // An event "sound_bell" needs rsrc/sound/bell.mp3; events without the prefix are passed over.
  constexpr std::string_view SOUND = "sound_";
  const Value skeleton = readJson(file);
  if (!skeleton["animations"].isMap()) return;
  for (const auto& [animation, parts] : skeleton["animations"].asMap()) {
    if (!parts["events"].isList()) continue;
    for (const Value& event : parts["events"].asList()) {
      const std::string name = event.at(1).toText();
      if (!name.starts_with(SOUND)) continue;
      const std::string sound = "rsrc/sound/" + name.substr(SOUND.size()) + ".mp3";
      if (package.hasFile(sound)) continue;
      faults.push_back(file.lexically_relative(content).string() + ": " + animation +
                       ": there is no file \"" + sound + "\"");
    }
  }
}

}  // namespace

void checkLayouts(const std::filesystem::path& content, const Folder& folder, Package& package,
                  std::vector<std::string>& faults) {
  // Keeps a file that throws from ending the run. Faults found before the throw stay in the list,
  // and the message of the exception follows them.
  const auto attempt = [&](const std::string& file, auto check) {
    try {
      check();
    } catch (const std::exception& error) {
      faults.push_back(file + ": " + error.what());
    }
  };
  for (const std::string& file : folder.listAll()) {
    if (!file.ends_with(".json")) continue;
    attempt(file, [&] {
      const Value document = runtime::parseJson(*folder.read(file));
      // A file without a layout is still parsed, so bad syntax in it is reported too.
      if (!document.has("layout")) return;
      LayoutCheck(package, file, faults).checkNode(document["layout"], "layout");
    });
  }
  for (const auto& file : filesBelow(content)) {
    if (file.filename() != "skeleton.json") continue;
    attempt(file.string(), [&] { checkSounds(content, file, package, faults); });
  }
}

}  // namespace packer
