/*
 * Checks how game texts are fitted to the player's name and gender, and which font face a language
 * gets. The logged-in player and the locale are global state, so the fixture's destructor resets
 * both for whatever test runs next.
 */
#include "common/YolkmoteTextProcessor.h"

#include <gmock/gmock.h>

#include "data/compati/UserData.h"
#include "data/player/UserDataWrapper.h"
#include "engine/Engine.h"

using namespace yolkmote;

namespace {

class YolkmoteTextProcessorTest : public testing::Test {
 protected:
  ~YolkmoteTextProcessorTest() override {
    UserDataWrapper::shutdown();
    Engine::setLocale("ja");
  }

  static void login(int32_t gender) {
    const auto player = std::make_shared<UserData>();
    player->playerName = "Nao";
    player->gender = gender;
    UserDataWrapper::init(player);
  }

  /// What is left of "a" where a section of the code stands around it.
  bool isShown(const std::string& code) {
    // Plays one section through: initCode() clears the state, setCode() opens the section,
    // skipCharacter() tells whether a character inside is dropped, and unsetCode() must end the
    // skipping.
    text.initCode();
    EXPECT_TRUE(text.setCode(code));
    const bool isShown = !text.skipCharacter();
    EXPECT_TRUE(text.unsetCode(code));
    EXPECT_FALSE(text.skipCharacter());
    return isShown;
  }

  YolkmoteTextProcessor text;
};

// Gender 0 is male. With both sections present the whole text becomes the fitting one, so the A
// and B around them vanish. A lone MALE section stays, tags included, and an unclosed FEMALE
// section runs to the end.
TEST_F(YolkmoteTextProcessorTest, NamesThePlayerAndSuitsHisGender) {
  const struct {
    const char *text, *male, *female;
  } cases[] = {
      {"Hello <PLAYER>, <PLAYER>!", "Hello Nao, Nao!", "Hello Nao, Nao!"},
      {"A<MALE>he</MALE><FEMALE>she</FEMALE>B", "he", "she"},
      {"<FEMALE>she</FEMALE><MALE>he</MALE>", "he", "she"},
      {"<MALE>he</MALE> alone", "<MALE>he</MALE> alone", "<MALE>he</MALE> alone"},
      {"<MALE>he</MALE><FEMALE>she", "he", "she"},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(text.replaceText(each.text), each.text) << "before the login";
    login(0);
    EXPECT_EQ(text.replaceText(each.text), each.male);
    login(1);
    EXPECT_EQ(text.replaceText(each.text), each.female);
    // The next case starts with its check from before the login.
    UserDataWrapper::shutdown();
  }
}

TEST_F(YolkmoteTextProcessorTest, SkipsTheSectionsOfTheOtherGender) {
  EXPECT_TRUE(isShown("FEMALE")) << "before the login";
  login(1);
  EXPECT_TRUE(isShown("FEMALE"));
  EXPECT_FALSE(isShown("MALE2"));
  EXPECT_FALSE(text.setCode("FF0000"));
  EXPECT_FALSE(text.unsetCode(""));
}

// The locale may become a prefix, and for cn "capie" turns bold as well.
TEST_F(YolkmoteTextProcessorTest, ChoosesTheFacesOfTheLanguage) {
  const struct {
    const char *locale, *name, *face;
  } cases[] = {{"ja", "waku", "waku"},
               {"en", "waku", "yuru"},
               {"en", "capie", "capie"},
               {"cn", "capie", "cn_capie_bold"},
               {"th", "capie", "th_capie"},
               {"ko", "round", "round"},
               {"vi", "capie_bold", "vi_capie_bold"}};
  for (const auto& each : cases) {
    Engine::setLocale(each.locale);
    EXPECT_EQ(text.convertFontName(each.name), each.face) << each.locale;
    EXPECT_EQ(text.getDefaultFontName(), "round");
  }
}

}  // namespace
