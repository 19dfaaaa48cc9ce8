#include "Recipes.h"

#include <algorithm>

#include "Atlas.h"
#include "Files.h"
#include "Sound.h"
#include "platform/runtime/Json.h"

namespace packer {

using runtime::Bytes;
using Made = std::vector<Bytes>;

namespace {

Made copy(const Source& source) {
  return {readFile(source.path)};
}

Made copyJson(const Source& source) {
  Bytes bytes = readFile(source.path);
  runtime::parseJson(bytes);
  return {std::move(bytes)};
}

Made makePicture(const Source& source) {
  return {toPng(drawSvg(readFile(source.path)))};
}

/// Layouts address the frames of rsrc/ as "atlas@frame", and those that are loaded with assets/ as
/// "folder-frame". Everywhere else a frame is named by its file.
std::string framePrefix(const Source& source) {
  if (source.place.starts_with("rsrc/")) return source.name() + "@";
  if (source.place.starts_with("assets/")) {
    return std::filesystem::path(source.place).parent_path().filename().string() + "-";
  }
  return "";
}

Made makeAtlas(const Source& source) {
  std::vector<Frame> frames;
  for (const auto& file : filesBelow(source.path)) {
    if (file.extension() != ".svg")
      throw std::runtime_error(file.filename().string() + " is no SVG");
    Frame& frame = frames.emplace_back();
    frame.name = framePrefix(source) + file.stem().string();
    frame.picture = inFile(file, [&] { return drawSvg(readFile(file)); });
  }
  const Picture page = makePage(frames);
  return {toPng(page), toBytes(atlasXml(source.name() + ".png", frames))};
}

Made makeSound(const Source& source) {
  return {toMp3(render(readScore(runtime::parseJson(readFile(source.path)))))};
}

const Recipe RECIPES[] = {
    {".notes.json", 1, {".mp3"}, makeSound},
    {".atlas/", 1, {".png", ".xml"}, makeAtlas},
    {".svg", 1, {".png"}, makePicture},
    {".json", 1, {".json"}, copyJson},
    {".txt", 1, {".txt"}, copy},
    {".html", 1, {".html"}, copy},
    {".png", 1, {".png"}, copy},
    {".pex", 1, {".pex"}, copy},
};

}  // namespace

const Recipe* recipeFor(std::string_view name, bool folder) {
  const std::string whole = std::string(name) + (folder ? "/" : "");
  const auto found =
      std::find_if(std::begin(RECIPES), std::end(RECIPES), [&](const Recipe& recipe) {
        return whole.size() > recipe.ending.size() && whole.ends_with(recipe.ending);
      });
  return found == std::end(RECIPES) ? nullptr : found;
}

}  // namespace packer
