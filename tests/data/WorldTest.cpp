// The world that the package brings: whatever a definition names is there, in every language.
#include <filesystem>
#include <regex>

#include "PlayerTest.h"
#include "common/YolkmoteUtil.h"
#include "data/compati/FeatureDefs.h"
#include "data/compati/GuideTalkDefs.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/PromotionDefs.h"
#include "data/compati/RankingDefs.h"
#include "data/compati/RuleDef.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/YolkmoteDefs.h"
#include "vorel/core/VorelGlobal.h"

namespace yolkmote {
namespace {

using namespace testing;
using runtime::toText;

// The paths here and in languages() are relative, so the tests have to run from the folder that
// holds build/package and content/texts.
const runtime::Folder PACKAGE("build/package", runtime::Folder::Access::ReadOnly);

/// Calls `see` for every item in the record, however deep it lies.
template <class T>
void eachItem(T& part, const std::function<void(const ItemParam&)>& see) {
  // The order of the branches matters: an item is taken whole before the check for CLASS_ID could
  // open it like another record. Maps, lists and pointers are walked through, null pointers are
  // skipped, and plain values match no branch. The records must not point back to themselves, or
  // the recursion would not end.
  if constexpr (std::is_same_v<T, ItemParam>) {
    see(part);
  } else if constexpr (requires { T::CLASS_ID; }) {
    part.fields([&](auto&... fields) { (eachItem(fields, see), ...); });
  } else if constexpr (requires { typename T::mapped_type; }) {
    for (auto& [key, element] : part) eachItem(element, see);
  } else if constexpr (requires { part.push_back({}); }) {
    // Lists of numbers end here, and so do texts, since a std::string has push_back() too.
    if constexpr (std::is_class_v<typename T::value_type>) {
      for (auto& element : part) eachItem(element, see);
    }
  } else if constexpr (requires { *part; }) {
    if (part) eachItem(*part, see);
  }
}

class WorldTest : public TestWithParam<std::string> {
 protected:
  static Ptr<GameDef> read(const std::string& language) {
    // Japanese has no language in its file name: "ja" reads 0.dat, "en" would read 0.en.dat.
    const std::string file = "rsrc/setting/0." + (language == "ja" ? "" : language + ".") + "dat";
    return GameSetting::decode(PACKAGE.read(file).value());
  }
  // GameSetting and world_ get the same record, so a test can walk the definitions in one and look
  // them up through the other.
  void SetUp() override { GameSetting::install(world_ = read(GetParam())); }

  static void expectPicture(const std::string& name) {
    EXPECT_TRUE(PACKAGE.exists(vorel::VorelGlobal::makePathFromName(name, ".png"))) << name;
  }
  static void expectText(const std::string& text, const std::string& place) {
    EXPECT_FALSE(text.empty() || text.starts_with("?")) << place << " has no text " << text;
  }

  Ptr<GameDef> world_;
};

std::vector<std::string> languages() {
  std::vector<std::string> names;
  for (const auto& folder : std::filesystem::directory_iterator("content/texts"))
    names.push_back(folder.path().filename());
  return names;
}

// The folder's name becomes part of the test's name, for which GoogleTest accepts only letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(In, WorldTest, ValuesIn(languages()),
                         [](const auto& language) { return language.param; });

TEST_P(WorldTest, hasEveryItemThatIsSoldWonOrGiven) {
  // The set keeps each pair of kind and id once, however many definitions name it. The three maps
  // are added whole, so their entries are checked even if no item refers to them.
  std::set<std::pair<int32_t, int32_t>> items;
  eachItem(*world_, [&](const ItemParam& item) { items.emplace(item.kind, item.id); });
  for (const auto& [id, def] : world_->usefulMap) items.emplace(ItemParam::KIND_USEFUL, id);
  for (const auto& [id, def] : world_->avatarMap) items.emplace(ItemParam::KIND_AVATAR, id);
  for (const auto& [id, def] : world_->yolkmoteMap) items.emplace(ItemParam::KIND_YOLKMOTE, id);
  // Guards against a walk that finds next to nothing and lets the checks below pass on an almost
  // empty set.
  EXPECT_GT(items.size(), 30);
  for (const auto& [kind, id] : items) {
    if (kind == ItemParam::KIND_SET_ITEM) {  // looks like its contents, which are among the items
      EXPECT_TRUE(GameSetting::getSetItem(id)) << id;
      continue;
    }
    const std::string place = "item " + toText(kind) + "/" + toText(id);
    SCOPED_TRACE(place);
    expectText(YolkmoteUtil::getItemName(kind, id), place);
    expectPicture(YolkmoteUtil::getItemIconName(kind, id));
  }
}

TEST_P(WorldTest, cooksEveryCreatureByOneRecipeNote) {
  for (const auto& [id, creature] : world_->yolkmoteMap) {
    SCOPED_TRACE("creature " + toText(id));
    if (creature->type == YolkmoteDef::TYPE_PRIVATELY) continue;
    // What goes wrong belongs to a kitchenware, and needs no note of its own.
    const auto failedIn = GameSetting::getKitchenware(creature->kitchenwareId);
    // Only a creature of a failure may lead to a kitchenware, whose first note it then borrows.
    // The others bring their own note.
    EXPECT_EQ(failedIn != nullptr, creature->cookingResultType == YolkmoteDef::ROULETTE_FAILURE);
    const auto note = GameSetting::getRecipeNote(failedIn ? failedIn->recipeNoteIds->front()
                                                          : creature->recipeNoteId);
    ASSERT_TRUE(note);
    const auto kitchenware = GameSetting::getKitchenware(note->kitchenwareId);
    ASSERT_TRUE(kitchenware);
    // The note and its kitchenware have to name each other.
    EXPECT_THAT(orEmpty(kitchenware->recipeNoteIds), Contains(note->id));
    switch (creature->cookingResultType) {
      case YolkmoteDef::ROULETTE_SUCCESS:
        EXPECT_TRUE(note->existsInRecipe(id)) << "recipe note " << note->id << " lacks it";
        break;
      case YolkmoteDef::ROULETTE_HAPPENING:
        EXPECT_THAT(orEmpty(note->happeningIds), Contains(id));
        break;
      default:
        EXPECT_THAT(orEmpty(note->failureIds), Contains(id));
    }
    // The sectors of a creature cooked on purpose must fill the whole roulette, while the others
    // must add up to nothing. A sector for a happening must be there exactly when the note lists
    // happenings.
    int32_t percent = 0;
    for (const auto& sector : orEmpty(creature->roulettes)) percent += sector->percent;
    const bool isCookedOnPurpose = creature->cookingResultType == YolkmoteDef::ROULETTE_SUCCESS;
    EXPECT_EQ(percent, isCookedOnPurpose ? YolkmoteDef::MAX_PERCENT : 0);
    EXPECT_EQ(creature->existsHappening(),
              isCookedOnPurpose && !orEmpty(note->happeningIds).empty())
        << "its roulette has a sector for the happening of recipe note " << note->id;
  }
}

TEST_P(WorldTest, letsTheFirstMetalBuyEveryNoteAndEveryDishPayForItself) {
  constexpr int32_t FIRST_METAL = 30;
  int32_t prices = 0;
  for (const auto& [id, note] : world_->recipeNoteMap) prices += note->price;
  EXPECT_LE(prices, FIRST_METAL);
  for (const auto& [id, creature] : world_->yolkmoteMap) {
    for (const auto& sector : orEmpty(creature->roulettes)) {
      if (sector->type != YolkmoteDef::ROULETTE_SUCCESS) continue;
      // The reward is weighed by its chance: 10 at 80 percent is worth 8, so the cost has to be
      // below 8.
      EXPECT_GT(creature->reward * sector->percent / 100, creature->cost) << id;
    }
  }
  const int32_t first = world_->recipeNoteMap.at(1)->defaults->at(1);
  EXPECT_EQ(GameSetting::getYolkmote(first)->cost, 0) << "who has nothing can still cook";
}

TEST_P(WorldTest, letsEveryVoiceBeHeard) {
  // Gathers the ids used by creatures, random touches, touch and item events, and questions with
  // their choices.
  std::set<int32_t> voices;
  for (const auto& [id, creature] : world_->yolkmoteMap) {
    EXPECT_EQ(orEmpty(creature->voices).size(), YolkmoteDef::MAX_NUM_VOICE) << id;
    voices.insert(creature->voices->begin(), creature->voices->end());
  }
  for (const auto& group : *world_->touch->randomVoiceIds)
    voices.insert(group.begin(), group.end());
  for (const auto* events : {&world_->touch->voiceEvents, &world_->touch->itemEvents}) {
    for (const auto& event : **events) {
      // An event with 0 or less here brings no voice to look up.
      if (event->voice > 0) voices.insert(event->voice);
    }
  }
  for (const auto& [id, question] : world_->questionMap) {
    voices.insert(question->questionVoiceId);
    for (const auto& choice : *question->params) voices.insert(choice->messageVoiceId);
  }
  // The loop below looks up each gathered id. If all are found and the numbers are equal, the map
  // holds no voice that nothing uses.
  EXPECT_EQ(voices.size(), world_->voiceMap.size());
  for (const int32_t id : voices) {
    const auto voice = GameSetting::getVoice(id);
    ASSERT_TRUE(voice) << id;
    for (int32_t step = 0; step < voice->length(); ++step) {
      const auto clips = voice->getResources(step);
      for (const int32_t clip : *clips) {
        EXPECT_TRUE(PACKAGE.exists("rsrc/voice/" + toText(clip) + ".mp3")) << id;
      }
      const auto names = voice->getNames(step);
      for (const std::string& words : *names) expectText(words, "voice " + toText(id));
    }
  }
}

TEST_P(WorldTest, drawsWithTheRatesThatItTells) {
  for (const auto& [id, machine] : world_->gachaMap) {
    std::map<int32_t, int32_t> rates;
    int32_t all = 0;
    for (const auto& prize : *machine->screeningItems) {
      // Prizes of one kind add up: two with 300 and 200 make 500, which getRateAtKind() has to
      // give. Of the 10000 in all, that is 5 percent.
      rates[prize->item->kind] += prize->rate;
      all += prize->rate;
    }
    EXPECT_EQ(all, 10000) << id;
    for (const auto& [kind, rate] : rates) EXPECT_EQ(machine->getRateAtKind(kind), rate) << id;
  }
}

TEST_P(WorldTest, leadsFromAnEventToItsRewardsTablesAndComics) {
  for (const auto& [id, ranking] : world_->rankingMap) {
    for (const int32_t comic : {ranking->storyComicId, ranking->howtoComicId}) {
      for (const int32_t page : *world_->comicMap.at(comic)->rsrcs)
        expectPicture("comic-" + toText(page));
    }
    for (const auto& content : *ranking->content) {
      const auto reward = GameSetting::getRankingReward(content->rewardId);
      ASSERT_TRUE(reward);
      // The table names its reward steps by number, stored as float, and each has to match the
      // argi of a step.
      std::set<int32_t> keys;
      for (const auto& step : *reward->rankingRewards) keys.insert(step->argi);
      for (const float key : *reward->rewardIdTable->values)
        EXPECT_THAT(keys, Contains(static_cast<int32_t>(key)));
      for (const auto& [creature, points] :
           world_->deliverPointTableMap.at(content->deliverTableId)->yolkoPointMap) {
        EXPECT_TRUE(GameSetting::getYolkmote(creature)) << creature;
      }
    }
  }
  for (const auto& [id, banner] : world_->bannerTable) expectPicture(banner->bannerID);
  for (const auto& [id, creature] : world_->hideYolkoMap) expectPicture("hideYolko-" + toText(id));
}

TEST_P(WorldTest, givesTheGuideWords) {
  size_t words = 0;
  for (const auto& [key, talk] : world_->guideTalkTable) {
    // Counts only the sentences with a word, so the keys have no gaps: word, none, word gives ".0"
    // and ".1".
    int32_t next = 0;
    for (const auto& step : *talk->paragraph->sentences) {
      if (!step->word) continue;
      const std::string text = "guideTalk." + toText(talk->id) + "." + toText(next++);
      expectText(GameSetting::getGuideText(text), text);
      ++words;
    }
  }
  EXPECT_EQ(words, world_->dict->guide.size()) << "some are never spoken";
}

/// What a text leaves open: "%1", "<VALUE_1>".
std::set<std::string> gaps(const std::string& text) {
  // The matches go into a set because a translation may put the gaps in another order or repeat
  // one.
  static const std::regex gap("%[1-9]|<[A-Z_0-9]+>|%[A-Z]+%");
  return {std::sregex_token_iterator(text.begin(), text.end(), gap), {}};
}

TEST_P(WorldTest, saysTheSameAsInJapanese) {
  // Decoded but not installed, so GameSetting goes on answering in the language under test.
  const auto japanese = read("ja");
  // The loop asks only for Japanese keys; equal sizes catch a text that the translation has in
  // addition.
  ASSERT_EQ(world_->dict->uitext.size(), japanese->dict->uitext.size());
  for (const auto& [key, text] : japanese->dict->uitext) {
    EXPECT_EQ(gaps(GameSetting::getUIText(key)), gaps(text)) << key;
  }
  for (const auto& [key, text] : japanese->initDict->uitext) {
    EXPECT_EQ(gaps(GameSetting::getInitUIText(key)), gaps(text)) << key;
  }
}

void findTexts(const Value& part, std::set<std::string>& found) {
  if (part.isMap()) {
    for (const auto& [key, value] : part.asMap()) {
      // Only a text that starts with "%" is a key to look up, and a lone "%" is not one. The value
      // is searched as well, because further parts may be nested in it.
      const std::string text = key == "text" ? value.toText() : "";
      if (text.size() > 1 && text.starts_with("%")) found.insert(text);
      findTexts(value, found);
    }
  } else if (part.isList()) {
    for (const Value& element : part.asList()) findTexts(element, found);
  }
}

TEST_P(WorldTest, knowsTheTextsOfAllLayouts) {
  for (const std::string folder : {"assets", "rsrc/json"}) {
    for (const std::string& file : PACKAGE.listAll(folder)) {
      if (!file.ends_with(".json")) continue;
      // Collected for each file, so that a failure can name the layout.
      std::set<std::string> texts;
      findTexts(runtime::parseJson(*PACKAGE.read(file)), texts);
      for (const std::string& text : texts) expectText(GameSetting::getUIText(text), file);
    }
  }
}

}  // namespace
}  // namespace yolkmote
