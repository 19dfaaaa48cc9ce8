/*
 * Looks for loose ends in the master data: ids that lead to no record, resources and pages that
 * the package lacks, records with nothing but texts, and languages that lack what others have.
 * Many of the rules are tables of ways, paths with slashes that walk follows through the merged
 * data, calling back at each match. MasterCheck applies them to the data of one language and then
 * goes through its entries for items and pages. To name the file at fault, complain follows the
 * same way through the separate parts. checkLanguages compares the languages with each other, and
 * textsOf gathers their text keys.
 */
#include "MasterCheck.h"

#include "Recipes.h"
#include "data/compati/ItemParam.h"
#include "platform/runtime/Text.h"
#include "util/Program.h"
#include "util/StringUtil.h"

namespace packer {

using runtime::Value;
using yolkmote::StringUtil;
using Kinds = yolkmote::ItemKinds;

namespace {

// In a way "*" stands for every entry, and "#" for the key of every entry.

/// Where ids stand, and the map that they must lead into. An id of 0 or less names nothing.
constexpr std::pair<const char*, const char*> LINKS[] = {
    {"yolkmoteMap/*/kitchenwareId", "kitchenwareMap"},
    {"yolkmoteMap/*/recipeNoteId", "recipeNoteMap"},
    {"yolkmoteMap/*/voices/*", "voiceMap"},
    {"kitchenwareMap/*/recipeNoteIds/*", "recipeNoteMap"},
    {"recipeNoteMap/*/kitchenwareId", "kitchenwareMap"},
    {"recipeNoteMap/*/premises/*", "recipeNoteMap"},
    {"recipeNoteMap/*/defaults/*", "yolkmoteMap"},
    {"recipeNoteMap/*/appends/*", "yolkmoteMap"},
    {"recipeNoteMap/*/happeningIds/*", "yolkmoteMap"},
    {"recipeNoteMap/*/failureIds/*", "yolkmoteMap"},
    {"voiceMap/*/yolkmoteId", "yolkmoteMap"},
    {"touch/voiceEvents/*/voice", "voiceMap"},
    {"touch/itemEvents/*/voice", "voiceMap"},
    {"touch/randomVoiceIds/*/*", "voiceMap"},
    {"questionMap/*/questionVoiceId", "voiceMap"},
    {"questionMap/*/params/*/messageVoiceId", "voiceMap"},
    {"rankingMap/*/storyComicId", "comicMap"},
    {"rankingMap/*/howtoComicId", "comicMap"},
    {"rankingMap/*/content/*/rewardId", "rankingRewardMap"},
    {"rankingMap/*/content/*/deliverTableId", "deliverPointTableMap"},
    {"rankingMap/*/content/*/deliverPtsPercentMap/#", "yolkmoteMap"},
    {"deliverPointTableMap/*/yolkoPointMap/#", "yolkmoteMap"},
    {"rule/promotionVideoIdAndRatio/*/0", "promotionVideoMap"},
};

/// What the game or its server asks for by number, once there is the thing before it.
constexpr std::pair<const char*, const char*> ASKED_FOR[] = {
    {"shareBonusMap", "shareBonusMap/1"},
    {"utensilMap", "utensilMap/1/price"},
    {"recipeNoteMap/6", "kitchenwareMap/6"},
    {"recipeNoteMap/9", "kitchenwareMap/7"},
};

/// Where the definitions of each kind of item stand; the others have none.
constexpr std::pair<int32_t, const char*> ITEMS[] = {
    {Kinds::KIND_KITCHENWARE, "kitchenwareMap"},
    {Kinds::KIND_RECIPE_NOTE, "recipeNoteMap"},
    {Kinds::KIND_RECIPE, "yolkmoteMap"},
    {Kinds::KIND_YOLKMOTE, "yolkmoteMap"},
    {Kinds::KIND_USEFUL, "usefulMap"},
    {Kinds::KIND_DECORATION, "decorationMap"},
    {Kinds::KIND_UTENSIL, "utensilMap"},
    {Kinds::KIND_STAMP, "stampMap"},
    {Kinds::KIND_AVATAR, "avatarMap"},
    {Kinds::KIND_COMMENT, "commentMap"},
    {Kinds::KIND_MONTHLY_BONUS, "monthlyPremiumBonusTable"},
    {Kinds::KIND_ONLY_SHOW, "onlyShowMap"},
    {Kinds::KIND_SET_ITEM, "setItemMap"},
};

/// What the game loads for the number or name that stands there.
struct Resource {
  // Leads to the value that goes into the name. The condition is read from whatever directly holds
  // that value.
  const char* way;
  const char* name;  ///< with "%1" for it, and "%2" for the number before
  /// The field beside it that must be set, or with "!" must not be.
  const char* condition = "";
};

// A kitchenware with id 3 needs "kitchenware-3-icon" and, as "%2" is one less, "recipe0@circle2".
// A way without a match asks for nothing.
constexpr Resource RESOURCES[] = {
    {"yolkmoteMap/*/rsrc", "yolkmote-%1-icon"},
    {"yolkmoteMap/*/rsrc", "yolkmote-%1-icon_ar"},
    {"yolkmoteMap/*/rsrc", "yolkmote-%1-icon_collection"},
    {"yolkmoteMap/*/rsrc", "yolkmote-%1-image", "disabledSpine"},
    {"yolkmoteMap/*/rsrc", "yolkmote-%1-manually_spine", "!disabledSpine"},
    {"recipeNoteMap/*/happeningIds/0", "yolkmote-%1-happening"},
    {"recipeNoteMap/*/happeningIds/0", "yolkmote-%1-happening_b"},
    {"kitchenwareMap/*/rsrc", "kitchenware-%1-bg", "existsImage"},
    {"kitchenwareMap/*/rsrc", "kitchenware-%1-bg_spine2"},
    {"kitchenwareMap/*/rsrc", "kitchenware-%1-icon_s"},
    {"kitchenwareMap/*/rsrc", "kitchenware-%1-image"},
    {"kitchenwareMap/*/id", "kitchenware-%1-icon"},
    {"kitchenwareMap/*/id", "kitchen0@image%1"},
    {"kitchenwareMap/*/id", "recipe0@circle%2"},
    {"voiceMap/*/rsrc", "rsrc/voice/%1.mp3"},
    {"voiceMap/*/params/*/resources/*", "rsrc/voice/%1.mp3"},
    {"usefulMap/*/rsrc", "useful-%1_icon"},
    {"usefulMap/*/rsrc", "useful-%1_image"},
    {"decorationMap/*/id", "room-%1-bg"},
    {"decorationMap/*/rsrc", "room-%1-image"},
    {"utensilMap/*/rsrc", "utensil-%1"},
    {"stampMap/*/rsrc", "stamp-%1-icon"},
    {"stampMap/*/rsrc", "stamp-%1-image"},
    {"stampMap/*/rsrc", "stamp-%1-stamp"},
    {"avatarMap/*/rsrc", "avatar-%1"},
    {"avatarMap/*/rsrc", "avatar-%1_icon"},
    {"avatarMap/*/rsrc", "avatar-%1_image"},
    {"onlyShowMap/*/rsrc", "onlyshow-%1_icon"},
    {"onlyShowMap/*/rsrc", "onlyshow-%1_image"},
    {"setItemMap/*/rsrc", "setitem-setitem_%1_image"},
    {"setItemMap/*/rsrc", "shop0@banner%1"},
    {"setItemMap/*/alternativeParam/rsrc", "setitem-alternative_%1_image"},
    {"monthlyPremiumBonusTable/*/item/rsrc", "shop0@banner%1"},
    {"metalShopTable/2/items/*/rsrc", "shop0@egg0%1"},
    {"gachaMap/*/rsrc", "gacha-%1-machine_image"},
    {"gachaMap/*/rsrc", "gacha-%1-machine_silhouette"},
    {"gachaMap/*/rsrc", "gacha-%1-machine_spine"},
    {"gachaMap/*/prices/*/prices/*/id", "gacha1@ticket%1"},
    {"hideYolkoMap/*/id", "hideYolko-%1"},
    {"comicMap/*/rsrcs/*", "comic-%1"},
    {"rule/yolkmoteTeamIds/*", "yolkmote-%1-icon"},
    {"rule/zadevovIds/*", "zadevov-%1"},
    {"bannerTable/*/bannerID", "%1"},
    {"interTable/*/imageIDs/*", "%1"},
    {"promotionVideoMap/*/movie", "movie-%1"},
    {"promotionVideoMap/*/endcard", "endcard-%1"},
};

/// What the recipe book has places for; nobody could reach the rest.
struct Places {
  const char* way;
  std::vector<std::string> lists;  ///< that share them
  // The most entries that the lists may have together.
  int32_t count;
};

// A recipe note with 4 defaults and 3 appends has 7 entries for 6 places and is reported.
const Places PLACES[] = {{"kitchenwareMap/*", {"recipeNoteIds"}, 4},
                         {"recipeNoteMap/*", {"defaults", "appends"}, 6}};

// Also the file that complain names when none of the parts has the way.
constexpr const char* PLANS = "server/missions.json";

/// What the title, the menu and a closed server show in the words of the language.
std::vector<std::string> resourcesOf(const std::string& language) {
  // The order matters, since checkLanguages compares the lists of two languages index by index.
  // Locale "ja" has a title without a suffix, and "ko" shares the picture "webview0@pr_ja".
  const std::string locale = yolkmote::Program::resourceLocaleFor(language);
  return {"title-title_spine" + (locale == "ja" ? "" : "_" + locale), "title1@text_" + locale,
          "webview0@pr_" + (locale == "ko" ? "ja" : locale),
          "rsrc/html/maintenance_" + locale + ".html"};
}

// An empty way is the root. With a slash after it, walk would look for an empty first step.
std::string joined(const std::string& way, const std::string& step) {
  return way.empty() ? step : way + "/" + step;
}

/// Calls back with each entry, its key and its way.
void forEntries(const Value& value, const std::string& way, const auto& visit) {
  // A plain value has no entries and causes no call, which is what ends checkEntries. Entries of a
  // list get their index as key, so ways through lists and maps look alike.
  if (value.isMap()) {
    for (const auto& [key, entry] : value.asMap()) visit(entry, key, joined(way, key));
  } else if (value.isList()) {
    for (int32_t i = 0; i < value.size(); ++i) {
      const std::string index = std::to_string(i);
      visit(value.at(i), index, joined(way, index));
    }
  }
}

/// Calls back with whatever stands at `rest`, its own way and what it stands in.
void walk(const Value& value, const std::string& way, std::string_view rest,
          const std::function<void(const Value&, const std::string&, const Value&)>& visit) {
  const size_t slash = std::min(rest.find('/'), rest.size());
  const std::string step(rest.substr(0, slash));
  const auto enter = [&](const Value& entry, const std::string& key, const std::string& place) {
    // Hands over the key as a number, with the map as what it stands in. This ends the way: steps
    // behind "#" aren't read.
    if (step == "#") return visit(runtime::toInt(key), place, value);
    slash == rest.size() ? visit(entry, place, value)
                         : walk(entry, place, rest.substr(slash + 1), visit);
  };
  if (step == "*" || step == "#") return forEntries(value, way, enter);
  // A step that leads nowhere makes no call, so a missing field is no error here.
  if (value.has(step)) return enter(value[step], step, joined(way, step));
  // The index must print as the very same text, or "rsrc" and "01" could be taken for places in
  // the list.
  const int32_t index = runtime::toInt(step);
  if (value.isList() && index < value.size() && std::to_string(index) == step)
    enter(value.at(index), step, joined(way, step));
}

// Whether the way has a match at all. The value there isn't looked at, so a 0 counts too, and a
// "*" needs at least one entry.
bool tells(const Value& part, const std::string& way) {
  bool found = false;
  walk(part, "", way, [&](auto&&...) { found = true; });
  return found;
}

// Checks the data of one language against the package. It holds references to the data, the
// package and the faults, which must outlive it. A second run on the same object would keep silent
// about resources missed in the first.
class MasterCheck {
 public:
  MasterCheck(const MasterData& data, Package& package, std::vector<std::string>& faults)
      : data_(data), package_(package), faults_(faults) {}

  void run() {
    for (const auto& [way, map] : LINKS) {
      forEach(way, [&](const Value& id, const std::string& place, auto&&) {
        requireId(map, id, place);
      });
    }
    for (const Resource& resource : RESOURCES) {
      forEach(resource.way, [&](const Value& name, const std::string& place, const Value& record) {
        if (isUsed(resource, name, record))
          requireResource(StringUtil::format(resource.name, name, name.toInt() - 1), place);
      });
    }
    // The lists share their places, so their lengths are added, and a missing list counts as 0.
    // The message names the first list alone, but its number is that of both.
    for (const Places& places : PLACES) {
      forEach(places.way, [&](const Value& record, const std::string& place, auto&&) {
        int32_t count = 0;
        for (const std::string& list : places.lists)
          count += record[list].isList() ? record[list].size() : 0;
        if (count > places.count)
          complain(place, StringUtil::format("%1 %2, and the recipe book has places for %3", count,
                                             places.lists[0], places.count));
      });
    }
    // Data without the asker needs nothing; once there is a recipeNoteMap/6, there must be a
    // kitchenwareMap/6.
    for (const auto& [asker, way] : ASKED_FOR) {
      if (tells(data_.whole, asker) && !tells(data_.whole, way))
        complain(asker, std::string("there is no ") + way);
    }
    checkEntries(data_.whole, "");
    checkPlans();
    checkTexts();
  }

 private:
  void forEach(const char* way, const auto& visit) { walk(data_.whole, "", way, visit); }

  static bool isUsed(const Resource& resource, const Value& name, const Value& record) {
    const std::string_view condition = resource.condition;
    const bool wanted = !condition.starts_with('!');
    // For "!disabledSpine", wanted is false and substr(1) drops the mark, so a record with the
    // flag set is left out. For "disabledSpine", substr(0) keeps the name whole and the flag must
    // be set.
    if (!condition.empty() && record[condition.substr(!wanted)].toBool() != wanted) return false;
    // A number of 0 or less stands for no resource, while a text always counts as a name.
    return name.isText() || name.toInt() > 0;
  }

  /// Finds items, which have a kind and a number, and the addresses of pages.
  void checkEntries(const Value& value, const std::string& way) {
    if (value.has("kind") && value.has("num")) checkItem(value, way);
    if (value.isText()) checkPage(value.asText(), way);
    // Goes on below an item as well, since its fields may hold more items or pages.
    forEntries(value, way, [&](const Value& entry, auto&&, const std::string& place) {
      checkEntries(entry, place);
    });
  }

  /// The server begins no mission without one, and takes its title from the texts.
  void checkPlans() {
    // Without plans the titles of the missions go unchecked too.
    if (plans_.isNull()) return;
    // Ways in the plans start at the root of their own file, so complain normally finds no part
    // for them and names the plans.
    checkEntries(plans_, "");
    // Mission 12 needs the key "12" in the plans and the text "mission.title.12". The ids come
    // from the master data, so a plan without a mission isn't noticed here.
    forEach("missionMap/#", [&](const Value& id, const std::string& place, auto&&) {
      if (!plans_.has(id.toText())) complain(place, std::string("there is no plan in ") + PLANS);
      const std::string title = "mission.title." + id.toText();
      if (!data_.whole["dict"]["uitext"].has(title))
        complain(place, "there is no text \"" + title + "\"");
    });
  }

  /// The whole would have a record for it, without a picture, and others could lead there.
  void checkTexts() {
    for (const auto& [file, part] : data_.parts) {
      if (!file.starts_with(TEXTS_FOLDER)) continue;
      for (const auto& [map, records] : part.asMap()) {
        // Keys with other endings aren't taken for maps of records.
        if (!map.ends_with("Map") && !map.ends_with("Table")) continue;
        for (const auto& [id, texts] : records.asMap()) {
          const std::string way = joined(map, id);
          // Goes past complain because the file is known here and needs no search.
          if (!isDefined(way))
            faults_.push_back(file + ": " + way + ": there are only texts for it");
        }
      }
    }
  }

  // Asks the parts and not the whole, where texts are merged with records and would make the way
  // exist by themselves.
  bool isDefined(const std::string& way) const {
    return std::ranges::any_of(data_.parts, [&](const auto& part) {
      return part.first.starts_with(MASTER_DATA_FOLDER) && tells(part.second, way);
    });
  }

  void checkItem(const Value& item, const std::string& way) {
    const int32_t kind = item["kind"].toInt();
    if (kind < 0 || kind >= Kinds::KIND_NUM)
      return complain(way, "there are no items of kind " + std::to_string(kind));
    // A kind that has no entry in ITEMS passes with any id.
    const auto defined = std::ranges::find(ITEMS, kind, &std::pair<int32_t, const char*>::first);
    if (defined != std::end(ITEMS)) requireId(defined->second, item["id"], way);
  }

  void checkPage(const std::string& text, const std::string& way) {
    constexpr std::string_view ENDING = ".html";
    // Without a start the search for the ending begins at npos and finds nothing either. Out of
    // "rsrc/html/help.html?x=1" comes "rsrc/html/help.html". Only the first address in a text is
    // read.
    const size_t start = text.find("rsrc/html/"), end = text.find(ENDING, start);
    if (start != text.npos && end != text.npos)
      requireResource(text.substr(start, end + ENDING.size() - start), way);
  }

  void requireId(const char* map, const Value& id, const std::string& way) {
    // Records are keyed by text, so the id 12 is looked up as "12".
    if (id.toInt() > 0 && !data_.whole[map].has(id.toText()))
      complain(way, StringUtil::format("there is no %1 in the %2", id, map));
  }

  /// Each is missed once.
  void requireResource(const std::string& name, const std::string& way) {
    // The insert happens only for a resource that is lacking, and succeeds the first time. The
    // complaint thus names the first way that asked for it. The set belongs to one MasterCheck, so
    // the next language reports the same resource again.
    if (!package_.hasResource(name) && missed_.insert(name).second)
      complain(way, "there is no \"" + name + "\"");
  }

  void complain(const std::string& way, const std::string& what) {
    // The merged data doesn't tell where an entry came from, so the parts are searched, and the
    // first one with the way is named. The way must be one that walk can follow.
    const auto part = std::ranges::find_if(
        data_.parts, [&](const auto& part) { return tells(part.second, way); });
    const std::string file = part == data_.parts.end() ? PLANS : part->first;
    faults_.push_back(file + ": " + way + ": " + what);
  }

  const MasterData& data_;
  Package& package_;
  // Members are initialised in the order of their declaration, so package_ has to stand above this
  // one.
  const Value plans_ = package_.readJson(PLANS);
  std::vector<std::string>& faults_;
  std::set<std::string> missed_;
};

/// The ways of all texts below `value`.
void listTexts(const Value& value, const std::string& way, std::set<std::string>& ways) {
  // Whatever isn't a map counts as one text, a list included; an empty map adds no way.
  if (!value.isMap()) return void(ways.insert(way));
  forEntries(value, way, [&](const Value& entry, auto&&, const std::string& place) {
    listTexts(entry, place, ways);
  });
}

}  // namespace

std::set<std::string> textsOf(const std::vector<MasterData>& all) {
  std::set<std::string> keys;
  for (const MasterData& data : all) {
    for (const char* dictionary : {"dict", "initDict"}) {
      const Value& texts = data.whole[dictionary]["uitext"];
      if (!texts.isMap()) continue;
      // A key counts even if a single language has it; duplicates fall together in the set.
      for (const auto& [key, text] : texts.asMap()) keys.insert(key);
    }
  }
  return keys;
}

void checkMasterData(const std::vector<MasterData>& all, Package& package,
                     std::vector<std::string>& faults) {
  for (const MasterData& data : all) MasterCheck(data, package, faults).run();
}

void checkLanguages(const std::vector<MasterData>& all, Package& package,
                    std::vector<std::string>& faults) {
  using Ways = std::set<std::string>;
  Ways ofAll;
  // The first holds what a language has in all its text files together, the second what stands in
  // one file. Each language is later held against each file.
  std::map<std::string, Ways> byLanguage, byFile;
  for (const MasterData& data : all) {
    for (const auto& [file, part] : data.parts) {
      if (!file.starts_with(TEXTS_FOLDER)) continue;
      listTexts(part, "", byFile[file]);
      byLanguage[data.language].insert(byFile[file].begin(), byFile[file].end());
    }
    // merge moves entries out of its source, so it gets a copy; the set of the language is still
    // needed below.
    ofAll.merge(Ways(byLanguage[data.language]));
  }
  const std::string nameOf = "initDict/uitext/lang.", folder = std::string(TEXTS_FOLDER) + "/";
  for (const MasterData& data : all) {
    const std::string name = nameOf + data.language;
    // If the first language's name is among the texts but this one's is in none of them, a set
    // with just that name is put in. As no language has it, the comparison below reports it for
    // each of them.
    if (ofAll.contains(nameOf + FIRST_LANGUAGE) && !ofAll.contains(name))
      byFile[folder + data.language] = {name};
  }
  for (const MasterData& data : all) {
    for (const auto& [file, ways] : byFile) {
      std::vector<std::string> lacking;
      // set_difference needs sorted input, which std::set gives. A text that the language keeps in
      // another of its files doesn't count as lacking.
      std::ranges::set_difference(ways, byLanguage[data.language], std::back_inserter(lacking));
      // A language without any of the 30 texts of a file gets one line instead of 30. If the file
      // has a single text, that text is named.
      if (lacking.size() > 1 && lacking.size() == ways.size()) lacking = {"all of it"};
      for (const std::string& way : lacking)
        faults.push_back(file + ": " + data.language + " lacks " + way);
    }
    // Who has chosen it would play in another one from his next start on.
    if (yolkmote::Program::localeFor(data.language) != data.language)
      faults.push_back(folder + data.language + ": Program::localeFor doesn't know it");
    const auto first = resourcesOf(FIRST_LANGUAGE), own = resourcesOf(data.language);
    // What the first language lacks too isn't expected of the others. Compared with itself, the
    // first language yields no fault.
    for (size_t i = 0; i < own.size(); ++i) {
      if (package.hasResource(first[i]) && !package.hasResource(own[i]))
        faults.push_back(folder + data.language + ": there is no \"" + own[i] + "\"");
    }
  }
}

}  // namespace packer
