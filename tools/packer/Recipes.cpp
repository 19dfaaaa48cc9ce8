/*
 * Turns one source, a file or a folder, into the bytes of the files made from it. recipeFor finds
 * the row of RECIPES by the ending of the name, and the function in that row returns one Bytes for
 * each ending the row lists, in the same order. Pictures, atlases and skeletons go through draw,
 * which settles the language of the words before anything is rendered. The functions keep no state
 * between calls, so sources can be made in whatever order.
 */
#include "Recipes.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "Atlas.h"
#include "Files.h"
#include "Film.h"
#include "SkeletonWriter.h"
#include "Sound.h"
#include "platform/runtime/Json.h"

namespace packer {

using runtime::Bytes;
using Made = std::vector<Bytes>;

namespace {

Made copy(const Source& source) {
  return {readFile(source.path)};
}

// The parsed value is dropped; the bytes go out exactly as they were read.
Made copyJson(const Source& source) {
  Bytes bytes = readFile(source.path);
  runtime::parseJson(bytes);
  return {std::move(bytes)};
}

constexpr const char *LANGUAGE = "systemLanguage", *LANGUAGE_OF_ALL = "en";

Picture draw(const std::filesystem::path& file, const std::string& language) {
  const Bytes drawing = readFile(file);
  pugi::xml_document xml;
  // The search for the bare attribute name spares most work: a drawing without it is never parsed.
  // One that pugixml can't load is drawn from its own bytes too.
  if (!hasWords(drawing) || !xml.load_buffer(drawing.data(), drawing.size()))
    return drawSvg(drawing);
  const auto words = xml.select_nodes("//*[@systemLanguage]");
  // One element in the wanted language switches the whole drawing to it. With "en" and "de"
  // elements, "de" hides the English ones, while "fr" finds nothing and shows them.
  const bool isTranslated = std::ranges::any_of(
      words, [&](const auto& word) { return word.node().attribute(LANGUAGE).value() == language; });
  for (const auto& word : words) {
    pugi::xml_node element = word.node();
    if (element.attribute(LANGUAGE).value() != (isTranslated ? language : LANGUAGE_OF_ALL))
      element.append_attribute("display") = "none";
    // The choice is made by now. Left in place, the attribute could make an SVG renderer choose
    // again by a language of its own.
    element.remove_attribute(LANGUAGE);
  }
  std::ostringstream text;
  xml.save(text, "", pugi::format_raw);
  return drawSvg(toBytes(text.str()));
}

Made makePicture(const Source& source) {
  return {toPng(draw(source.path, source.language))};
}

/// The drawings of a folder, named by their files.
std::vector<Frame> drawFolder(const Source& source, const std::string& prefix = "") {
  std::vector<Frame> frames;
  for (const auto& file : filesBelow(source.path)) {
    if (file.extension() != ".svg") continue;
    Frame& frame = frames.emplace_back();
    frame.name = prefix + file.stem().string();
    frame.picture = inFile(file, [&] { return draw(file, source.language); });
  }
  return frames;
}

Made makeAtlas(const Source& source) {
  std::vector<Frame> frames = drawFolder(source, framePrefix(source.place));
  const Picture page = makePage(frames);
  return {toPng(page), toBytes(atlasXml(source.name() + ".png", frames))};
}

Made makeSkeleton(const Source& source) {
  const auto file = source.path / "skeleton.json";
  const runtime::Value description = inFile(file, [&] { return readJson(file); });
  std::vector<Frame> frames = drawFolder(source);
  const Picture page = makePage(frames, true);

  // Answers in units of the drawing, not in pixels: 200 pixels at scale 2 give 100.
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

// The first row that fits wins, so ".notes.json" must stay above ".json"; below it, scores would
// be copied as plain JSON.
const Recipe RECIPES[] = {
    {".notes.json", 3, {".mp3"}, makeSound},
    {".atlas/", 1, {".png", ".xml"}, makeAtlas},
    {".skeleton/", 1, {".skel", ".atlas", ".png"}, makeSkeleton},
    {".film/", 1, {".mp4"}, [](const Source& source) { return Made{makeFilm(source.path)}; }},
    {".svg", 1, {".png"}, makePicture},
    {".json", 1, {".json"}, copyJson},
    {".txt", 1, {".txt"}, copy},
    {".html", 1, {".html"}, copy},
    {".css", 1, {".css"}, copy},
    {".png", 1, {".png"}, copy},
    {".pex", 1, {".pex"}, copy},
};

}  // namespace

// "rsrc/atlas/home1" gives "home1@", and "assets/atlas/home1" gives "atlas-".
std::string framePrefix(const std::string& place) {
  const std::filesystem::path path(place);
  if (place.starts_with("rsrc/")) return path.filename().string() + "@";
  return place.starts_with("assets/") ? path.parent_path().filename().string() + "-" : "";
}

// Replaces the first folder, whichever it is: "rsrc/atlas/home1" becomes "rsrc_en/atlas/home1" for
// "en". The place needs a slash, or substr throws.
std::string placeIn(const std::string& language, const std::string& place) {
  if (language == FIRST_LANGUAGE) return place;
  return "rsrc_" + language + place.substr(place.find('/'));
}

bool hasWords(const Bytes& drawing) {
  return !std::ranges::search(drawing, std::string_view(LANGUAGE)).empty();
}

const Recipe* recipeFor(std::string_view name, bool folder) {
  const std::string whole = std::string(name) + (folder ? "/" : "");
  const auto found =
      std::find_if(std::begin(RECIPES), std::end(RECIPES), [&](const Recipe& recipe) {
        // The name must be longer than the ending, so a file called just ".svg" has no recipe.
        return whole.size() > recipe.ending.size() && whole.ends_with(recipe.ending);
      });
  return found == std::end(RECIPES) ? nullptr : found;
}

}  // namespace packer
