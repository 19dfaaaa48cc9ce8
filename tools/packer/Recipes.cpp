#include "Recipes.h"

#include <algorithm>

#include "Atlas.h"
#include "Files.h"
#include "Sound.h"
#include "platform/runtime/Json.h"
#include "platform/skeleton/SkeletonWriter.h"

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

/// The drawings of a folder, named by their files.
std::vector<Frame> drawFolder(const std::filesystem::path& folder, const std::string& prefix = "") {
  std::vector<Frame> frames;
  for (const auto& file : filesBelow(folder)) {
    if (file.extension() != ".svg") continue;
    Frame& frame = frames.emplace_back();
    frame.name = prefix + file.stem().string();
    frame.picture = inFile(file, [&] { return drawSvg(readFile(file)); });
  }
  return frames;
}

Made makeAtlas(const Source& source) {
  std::vector<Frame> frames = drawFolder(source.path, framePrefix(source.place));
  const Picture page = makePage(frames);
  return {toPng(page), toBytes(atlasXml(source.name() + ".png", frames))};
}

Made makeSkeleton(const Source& source) {
  const auto file = source.path / "skeleton.json";
  const runtime::Value description = inFile(file, [&] { return readJson(file); });
  std::vector<Frame> frames = drawFolder(source.path);
  const Picture page = makePage(frames, true);

  const auto sizeOf = [&](const std::string& drawing) {
    const auto frame = std::find_if(frames.begin(), frames.end(),
                                    [&](const Frame& frame) { return frame.name == drawing; });
    if (frame == frames.end()) throw std::runtime_error("there is no drawing \"" + drawing + "\"");
    const Picture& picture = frame->picture;
    return skeleton::Size{static_cast<float>(picture.width / picture.scale),
                          static_cast<float>(picture.height / picture.scale)};
  };
  return {inFile(file, [&] { return skeleton::writeSkeleton(description, sizeOf); }),
          toBytes(atlasText(source.name() + ".png", page, frames)), toPng(page)};
}

Made makeSound(const Source& source) {
  return {toMp3(render(readScore(readJson(source.path))))};
}

const Recipe RECIPES[] = {
    {".notes.json", 2, {".mp3"}, makeSound},
    {".atlas/", 1, {".png", ".xml"}, makeAtlas},
    {".skeleton/", 1, {".skel", ".atlas", ".png"}, makeSkeleton},
    {".svg", 1, {".png"}, makePicture},
    {".json", 1, {".json"}, copyJson},
    {".txt", 1, {".txt"}, copy},
    {".html", 1, {".html"}, copy},
    {".css", 1, {".css"}, copy},
    {".png", 1, {".png"}, copy},
    {".pex", 1, {".pex"}, copy},
};

}  // namespace

std::string framePrefix(const std::string& place) {
  const std::filesystem::path path(place);
  if (place.starts_with("rsrc/")) return path.filename().string() + "@";
  return place.starts_with("assets/") ? path.parent_path().filename().string() + "-" : "";
}

const Recipe* recipeFor(std::string_view name, bool folder) {
  const std::string whole = std::string(name) + (folder ? "/" : "");
  const auto found =
      std::find_if(std::begin(RECIPES), std::end(RECIPES), [&](const Recipe& recipe) {
        return whole.size() > recipe.ending.size() && whole.ends_with(recipe.ending);
      });
  return found == std::end(RECIPES) ? nullptr : found;
}

}  // namespace packer
