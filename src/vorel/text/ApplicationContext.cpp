/*
 * Passes the questions of the text classes on to one text control, held in a file-level pointer.
 * While there is none, each call has a neutral result: the text or name as given, false, an empty
 * name or no action. The two checks at the end go by font name and engine locale instead.
 */
#include "vorel/text/ApplicationContext.h"

#include "vorel/core/VorelGlobal.h"
#include "vorel/text/PartialBitmapFont.h"

namespace vorel {

namespace {
ApplicationTextControl* control = nullptr;

std::string getLocale() {
  const EngineService* engine = VorelGlobal::engine();
  return engine ? engine->getLocale() : "ja";
}
}  // namespace

void ApplicationContext::setApplicationTextControl(ApplicationTextControl* newControl) {
  control = newControl;
}

std::string ApplicationContext::replaceText(const std::string& text) {
  return control ? control->replaceText(text) : text;
}
void ApplicationContext::initCode() {
  if (control) control->initCode();
}
// False also when there is no control, so the caller handles the code itself.
bool ApplicationContext::setCode(const std::string& code) {
  return control && control->setCode(code);
}
bool ApplicationContext::unsetCode(const std::string& code) {
  return control && control->unsetCode(code);
}
bool ApplicationContext::skipCharacter() {
  return control && control->skipCharacter();
}
void ApplicationContext::playSound(const std::string& name) {
  if (control) control->playSound(name);
}
std::string ApplicationContext::getDefaultFontName() {
  return control ? control->getDefaultFontName() : "";
}
std::string ApplicationContext::getFontName(const std::string& name) {
  return control ? control->convertFontName(name) : name;
}

bool ApplicationContext::isNeedCheckPositionFont(const std::string& fontName) {
  static const std::set<std::string, std::less<>> always = {
      "waku",          "ko_capie", "ko_capie_bold", "cn_capie",
      "cn_capie_bold", "cn_yuru",  "vi_capie",      "vi_capie_bold"};
  // Without embedded fonts the answer is yes for each name. With them, "ko_capie" is always moved,
  // "capie" only in the locale "pt", and a name in neither list not at all.
  if (!PartialBitmapFont::useEmbed || always.contains(fontName)) return true;
  const bool isLatinDesign = fontName == "capie" || fontName == "capie_bold" || fontName == "yuru";
  return isLatinDesign && getLocale() == "pt";
}

bool ApplicationContext::needCheckMultiByteChar() {
  const std::string locale = getLocale();
  return locale == "ja" || locale == "ko" || locale == "cn" || locale == "tw";
}

}  // namespace vorel
