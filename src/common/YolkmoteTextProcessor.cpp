#include "common/YolkmoteTextProcessor.h"

#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"
#include "engine/sound/SoundManager.h"
#include "util/StringUtil.h"

namespace yolkmote {

namespace {

/// What stands between the last of each tag; the whole rest where the closing one is missing.
std::string section(const std::string& text, const std::string& tag) {
  const size_t start = text.rfind("<" + tag + ">") + tag.size() + 2;
  const size_t end = text.rfind("</" + tag + ">");
  return text.substr(start, end == std::string::npos || end < start ? end : end - start);
}

using FaceNames = std::map<std::string, std::string>;

/// The faces of the languages that don't use the design's own.
const std::map<std::string, FaceNames>& facesByLocale() {
  static const FaceNames latin = {{"waku", "yuru"}};
  static const std::map<std::string, FaceNames> faces = {{"en", latin},
                                                         {"pt", latin},
                                                         {"id", latin},
                                                         {"ko",
                                                          {{"capie", "ko_capie"},
                                                           {"capie_bold", "ko_capie_bold"},
                                                           {"yuru", "ko_yuru"},
                                                           {"waku", "ko_yuru"}}},
                                                         {"cn",
                                                          {{"capie", "cn_capie_bold"},
                                                           {"capie_bold", "cn_capie_bold"},
                                                           {"yuru", "cn_yuru"},
                                                           {"waku", "cn_yuru"}}},
                                                         {"tw",
                                                          {{"capie", "tw_capie_bold"},
                                                           {"capie_bold", "tw_capie_bold"},
                                                           {"yuru", "tw_yuru"},
                                                           {"waku", "tw_yuru"}}},
                                                         {"th",
                                                          {{"capie", "th_capie"},
                                                           {"capie_bold", "th_capie_bold"},
                                                           {"yuru", "th_yuru"},
                                                           {"waku", "th_yuru"}}},
                                                         {"vi",
                                                          {{"capie", "vi_capie"},
                                                           {"capie_bold", "vi_capie_bold"},
                                                           {"yuru", "vi_yuru"},
                                                           {"waku", "vi_yuru"}}}};
  return faces;
}

}  // namespace

std::string YolkmoteTextProcessor::replaceText(const std::string& text) {
  if (!UserDataWrapper::isInitialized()) return text;
  const std::string named = StringUtil::replaceAll(text, "<PLAYER>", player().getPlayerName());
  const bool hasBoth =
      named.find("<MALE>") != std::string::npos && named.find("<FEMALE>") != std::string::npos;
  return hasBoth ? section(named, player().getGender() == MALE ? "MALE" : "FEMALE") : named;
}

int32_t YolkmoteTextProcessor::genderOf(const std::string& code) {
  return code.starts_with("MALE") ? MALE : code.starts_with("FEMALE") ? FEMALE : NONE;
}

void YolkmoteTextProcessor::initCode() {
  gender_ = NONE;
}
bool YolkmoteTextProcessor::setCode(const std::string& code) {
  const int32_t gender = genderOf(code);
  if (gender != NONE) gender_ = gender;
  return gender != NONE;
}
bool YolkmoteTextProcessor::unsetCode(const std::string& code) {
  const bool isOurs = genderOf(code) != NONE;
  if (isOurs) gender_ = NONE;
  return isOurs;
}
bool YolkmoteTextProcessor::skipCharacter() {
  return gender_ != NONE && UserDataWrapper::isInitialized() && gender_ != player().getGender();
}

void YolkmoteTextProcessor::playSound(const std::string& name) {
  SoundManager::playEffect(name);
}

std::string YolkmoteTextProcessor::getDefaultFontName() {
  return convertFontName("round");
}

std::string YolkmoteTextProcessor::convertFontName(const std::string& name) {
  const auto faces = facesByLocale().find(Engine::getLocale());
  if (faces == facesByLocale().end()) return name;
  const auto face = faces->second.find(name);
  return face == faces->second.end() ? name : face->second;
}

}  // namespace yolkmote
