/*
 * Checks that the record classes read and write their fields in the order and width that the
 * binary format has. Filled records make a round trip through encoded() and Io::read(), and
 * laidOut() builds bodies from a string of type letters to pin single fields to their position.
 * Other tests cover reading by field name, values of an unexpected kind, records made from JSON,
 * unknown tags and too deep nesting. The last one damages encoded records at random and goes on
 * until its time is up.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>
#include <iostream>
#include <random>

#include "FilledRecords.h"
#include "data/compati/CompatibleDataIO.h"
#include "data/compati/Constants.h"
#include "data/compati/FeatureDefs.h"
#include "data/compati/Friends.h"
#include "data/compati/GameDef.h"
#include "data/compati/GuideTalkDefs.h"
#include "data/compati/ItemDefs.h"
#include "data/compati/ItemParam.h"
#include "data/compati/KitchenwareDefs.h"
#include "data/compati/Mails.h"
#include "data/compati/OwnedData.h"
#include "data/compati/Packet.h"
#include "data/compati/ProgressData.h"
#include "data/compati/PromotionDefs.h"
#include "data/compati/RankingDefs.h"
#include "data/compati/Rankings.h"
#include "data/compati/Results.h"
#include "data/compati/RuleDef.h"
#include "data/compati/ShopDefs.h"
#include "data/compati/TuvServletConstants.h"
#include "data/compati/UserData.h"
#include "data/compati/YolkmoteDefs.h"
#include "platform/runtime/Json.h"

namespace yolkmote {
namespace {

using Io = CompatibleDataIO;
using runtime::DataError;

// Uses writeAny(), so that a record, list or map needs no tag from the caller.
Bytes encoded(const Value& value) {
  ByteWriter out;
  Io::writeAny(out, value);
  return out.take();
}

TEST(Records, EveryFieldSurvivesARoundTrip) {
  // The tags of the records follow ID_SHORT without a gap. Counting up from there checks the order
  // of filledRecords() as well, and the count has to end right before ID_END.
  int32_t tag = Io::ID_SHORT;
  for (const Ptr<Record>& record : filledRecords()) {
    const std::string name = record->classOf().name();
    // The macro evaluates ++tag once, so the checks below see the tag of this record.
    EXPECT_EQ(record->classId(), ++tag) << name;
    const Bytes bytes = encoded(record);
    RecordReader in(bytes);
    const Value back = Io::read(in);
    EXPECT_EQ(in.remaining(), 0u) << name;
    EXPECT_EQ(back.as<Record>()->classId(), tag) << name;
    // Comparing the bytes of a second writing covers the nested records too, without the need to
    // compare objects field by field.
    EXPECT_EQ(encoded(back), bytes) << name;
  }
  EXPECT_EQ(tag + 1, Io::ID_END);
}

/// Reads a record from a body that is laid out by one letter for each field. The value of a field
/// is its number, counted from 1.
template <class T>
Ptr<T> laidOut(std::string_view letters) {
  ByteWriter out;
  int32_t n = 0;
  // Writes the tag and a count of one; the caller adds the element.
  const auto list = [&](int32_t tag) {
    out.u16(static_cast<uint32_t>(tag));
    out.u16(1);
  };
  for (const char letter : letters) {
    // The number goes up for '0' as well, so the fields behind a null keep their positions as
    // values.
    const std::string text = std::to_string(++n);
    // clang-format off
    switch (letter) {
      // A null is a bare tag. It fits only where a field brings its own tag, not in place of an
      // 'i' or 's', which are written without one.
      case '0': out.u16(Io::ID_NULL); break;
      case 'b':
      // Flags take one byte like small numbers: the 7 for the seventh field of GachaResult reads
      // as true.
      case 't': out.u8(n); break;
      case 'h': out.i16(n); break;
      case 'i': out.i32(n); break;
      case 'f': out.f32(static_cast<float>(n)); break;
      case 'd': out.f64(n); break;
      case 's': out.text(text); break;
      // Lists of one element:
      case 'I': list(Io::ID_INT_ARRAY); out.i32(n); break;
      case 'H': list(Io::ID_SHORT_ARRAY); out.i16(n); break;
      case 'F': list(Io::ID_FLOAT_ARRAY); out.f32(static_cast<float>(n)); break;
      case 'L': list(Io::ID_OBJECT_ARRAY); out.u16(Io::ID_String); out.text(text); break;
      // The length of a byte array takes four bytes, while the counts of the other lists take two.
      case 'B': out.u16(Io::ID_ByteArray); out.i32(1); out.u8(n); break;
      // Without a tag in front: a list of an int, maps to a list of ints and to a text.
      case 'c': out.u16(1); out.u16(Io::ID_INT); out.i32(n); break;
      // The number serves as key and as element: field 26 becomes {26, {26}}.
      case 'm': out.u16(1); out.i32(n); list(Io::ID_INT_ARRAY); out.i32(n); break;
      case 'M': out.u16(1); out.text(text); out.u16(Io::ID_String); out.text(text); break;
      // Reports the letter but goes on, so the reading below may fail as a consequence.
      default: ADD_FAILURE() << letter;
    }
    // clang-format on
  }
  const Bytes bytes = out.take();
  RecordReader in(bytes);
  auto record = std::make_shared<T>();
  // Reads the body alone; there is no tag in front, as the type is given by T.
  record->read(in);
  // Left over bytes mean that the class reads fewer or narrower fields than the letters describe.
  EXPECT_EQ(in.remaining(), 0u);
  return record;
}

TEST(Records, AreReadByNameWhereTheirFieldsWereOthers) {
  const auto shapesWith = [](const std::string& shape) {
    RecordShapes shapes = Io::recordShapes();
    // The shapes are ordered by tag and start with the first one after ID_SHORT, hence the - 1.
    shapes[Io::ID_KitchenwareParam - Io::ID_SHORT - 1] = shape;
    // The added shape gets the tag ID_END, which no present class has. It stands for a class that
    // only the data still knows.
    shapes.push_back("iid, MtextsOfAClassThatIsGone");
    return shapes;
  };
  // Each shape names the fields as they lie in the data, with a type letter in front, followed by
  // the bytes and the id and available expected from them. A field that the data lacks keeps its
  // default, one that the class lacks is passed over, and a text where a number is due leaves 0.
  // The short FF FE gives -2. The double 41 F0 and six zeros is 2 to the power of 32, which is cut
  // to INT32_MAX. The int 256 has to count as true, although its lowest byte is 0.
  const std::tuple<const char*, Bytes, int32_t, bool> cases[] = {
      {"iid, bavailable", {0, 0, 0, 5, 1}, 5, true},
      {"iid", {0, 0, 0, 5}, 5, false},
      {"bavailable, iid", {1, 0, 0, 0, 5}, 5, true},
      {"iid, sname, bavailable", {0, 0, 0, 5, 0, 1, 'x', 1}, 5, true},
      {"sid, bavailable", {0, 1, 'x', 1}, 0, true},
      {"hid, bavailable", {0xFF, 0xFE, 1}, -2, true},
      {"did, iavailable", {0x41, 0xF0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0}, INT32_MAX, true},
      {"vother, bavailable",
       {0, Io::ID_END, 0, 0, 0, 7, 0, 1, 0, 1, 'a', 0, 6, 0, 1, 'b', 1},
       0,
       true},
  };
  for (const auto& [shape, fields, id, available] : cases) {
    SCOPED_TRACE(shape);
    ByteWriter out;
    out.i16(Io::ID_KitchenwareParam);
    out.append(fields);
    const Bytes bytes = out.take();
    RecordReader in(bytes);
    const RecordShapes shapes = shapesWith(shape);
    // An unknown tag would throw now instead of reading as null, so the case with ID_END passes
    // only if its shape is used.
    in.refuseUnknownTags();
    in.expectShapes(shapes);
    const auto read = Io::read(in).as<KitchenwareParam>();
    // Shows that fields without a counterpart were skipped by their exact length.
    EXPECT_EQ(in.remaining(), 0u);
    EXPECT_EQ(std::tie(read->id, read->available), std::tie(id, available));
  }
}

using Ints = std::vector<int32_t>;
using Texts = std::vector<std::string>;

TEST(Records, PacketIsWrittenAsTheServerReadsIt) {
  Packet packet;
  packet.type = TuvServletConstants::GENERAL_PING;
  packet.sequence = 181;
  // Copies the packet at each call, so the second call sees the fields set in between.
  const auto bytes = [&] {
    ByteWriter out;
    Io::write(out, std::make_shared<Packet>(packet));
    return out.take();
  };
  // Tag 14, the type 59 in four bytes, six nulls for the payloads, the sequence 181 in two bytes
  // and one byte for relogin.
  EXPECT_EQ(bytes(), Bytes({0, 14, 0, 0, 0, 59, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 181, 0}));
  packet.payloadInt = {{7}};
  packet.payloadObj0 = "ja";
  packet.payloadExtra = {{"x"}};
  packet.relogin = true;
  // The six payload places stay in order: payloadInt is the third, payloadObj0 the fourth,
  // payloadExtra the sixth. The others remain 00 00.
  EXPECT_EQ(bytes(), Bytes({0, 14, 0, 0,   0,   59, 0, 0, 0, 0, 0, 2, 0, 1, 0, 0,   0, 7,   0,
                            6, 0,  2, 'j', 'a', 0,  0, 0, 1, 0, 1, 0, 6, 0, 1, 'x', 0, 181, 1}));
}

TEST(Records, ResultsAndMails) {
  const auto gacha = laidOut<GachaResult>("0000IIt0");
  // Two int lists stand side by side, at 5 and 6. The value 6 proves that they aren't mixed up.
  EXPECT_EQ(gacha->worthFlags, Ints{6});
  EXPECT_TRUE(gacha->onceMore);
  // A null in the data leaves the field unset, which is not the same as an empty list.
  EXPECT_FALSE(gacha->items);

  const auto first = laidOut<FirstLoginInfo>("siissiii");
  EXPECT_EQ(first->timeZone, "4");
  EXPECT_EQ(first->comment, 7);

  const auto mail = laidOut<SystemMailData>("bbi0ssstiisi");
  EXPECT_EQ(mail->kind, 2);
  EXPECT_EQ(mail->url, "6");
  EXPECT_EQ(mail->uniqueKey, 10);
  EXPECT_EQ(mail->receivedSecs, 12);

  EXPECT_EQ(laidOut<CheckedMessageInfo>("Hii")->target, 3);
  EXPECT_EQ(laidOut<RankingInfo>("iisittsii0i0ii")->totalPoint, 14);
  const auto row = laidOut<RankingRecord>("iisiiB");
  EXPECT_EQ(row->snsType, 5);
  // A byte array comes back as its bytes, here the single byte 6.
  EXPECT_EQ(row->snsProfileImage, Bytes{6});
}

TEST(Records, Friends) {
  const auto profile = laidOut<UserProfileData>("isiiiiibiBisb");
  EXPECT_EQ(profile->comment, 7);
  EXPECT_EQ(profile->followRequestSecs, 9);
  EXPECT_EQ(profile->snsId, "12");
  EXPECT_EQ(laidOut<PresentLogData>("iisiiiiBb")->itemId, 5);
  // Three fields of this layout are null, and the list at the end still has to be found at place
  // 7.
  EXPECT_EQ(laidOut<FriendPresentResult>("00ii0iI")->deliveredEventIds, Ints{7});
  const auto assist = laidOut<AssistInfo>("disiiiiiiiBb");
  EXPECT_EQ(assist->aid, 1);
  EXPECT_EQ(assist->usefulId, 8);
  EXPECT_EQ(laidOut<UserPresentMoneyData>("disiiiiBb")->money, 5);
  EXPECT_EQ(laidOut<QuestionInfo>("iisiiBb")->choiceIndex, 5);
  const auto room = laidOut<UserRoomInfo>("iim0iI0i");
  EXPECT_EQ(room->friendPresentMoneyParam, Ints{6});
  EXPECT_EQ(room->decorationId, 8);
}

TEST(Records, PlayerData) {
  // The checks are spread over the record. A field that is added, lost or of another width moves
  // the ones behind it, so the first wrong number tells about where the layout broke.
  const auto user = laidOut<UserData>("iisitidi0siiiiiiimihimmmmmmmmmi0ii00000iimmibssmhhciiimmm");
  EXPECT_EQ(user->pushFlags, 6);
  EXPECT_EQ(user->timeZoneOffset, 8);
  EXPECT_EQ(user->chargeMetal, 12);
  EXPECT_EQ(user->subMetal, 14);
  EXPECT_EQ(user->freeMoney, 16);
  EXPECT_EQ(user->comment, 20);
  EXPECT_EQ(user->friendPresentMoneyParamMap, (IdMap<Ints>{{26, {26}}}));
  EXPECT_EQ(user->decorationId, 31);
  EXPECT_EQ(user->numAcquiredVideoAdReward, 40);
  EXPECT_EQ(user->numPurchaseMap, (IdMap<Ints>{{43, {43}}}));
  EXPECT_EQ(user->snsTwitterUid, "46");
  EXPECT_EQ(user->placeStampExpansionCount, 50);
  EXPECT_EQ(user->commentList, Counted<int32_t>{51});
  EXPECT_EQ(user->sendTouchCount, 54);
  // An 'm' has a single entry, so a size of 1 shows that the map was read at all.
  EXPECT_EQ(user->numFriendPresentForYPWhileEventMap.size(), 1u);

  const auto creature = laidOut<YolkmoteData>("ihhbtttttiii");
  EXPECT_EQ(creature->num, 3);
  EXPECT_EQ(creature->currentValue, 11);
  EXPECT_EQ(laidOut<RecipeNoteData>("itttii")->targetValue, 5);
  const auto slot = laidOut<KitchenwareData>("imiiiIIi");
  EXPECT_EQ(slot->recipeNoteId, 3);
  EXPECT_EQ(slot->assistEncodedUids, Ints{7});
  EXPECT_EQ(slot->target, 8);
  EXPECT_EQ(laidOut<UserGachaData>("ii0bb")->freePlayCount, 5);
  EXPECT_EQ(laidOut<NoticeFlagData>("Bii")->bitFlags, 3);

  const auto mission = laidOut<MissionParam>("ibbhhisss00i");
  EXPECT_EQ(mission->goalValue, 5);
  EXPECT_EQ(mission->titleKey, "8");
  EXPECT_EQ(laidOut<MissionData>("i0hh")->id, 4);
  const auto event = laidOut<EventData>("iisssssiiiiILst");
  EXPECT_EQ(event->url, "7");
  EXPECT_EQ(event->rankingId, 10);
  EXPECT_EQ(event->chBGM, Texts{"13"});
  // The text joins the four fields in their order, so one comparison covers the whole record.
  EXPECT_EQ(laidOut<TouchEventParam>("iiib")->toString(), "1,2,3,4");
}

TEST(Records, MasterData) {
  const auto game = laidOut<GameDef>("i0000mmmmmmmmmmm00000mmmmmmmmiimmmmm0ssmmmmmmm");
  EXPECT_EQ(game->version, 1);
  EXPECT_EQ(game->battleItemIdMax, 31);
  EXPECT_EQ(game->resourceUrl, "39");
  const auto dict = laidOut<DictDef>("MMMMMMIIILi");
  // Key and text are both the number of the field, here the fourth.
  EXPECT_EQ(dict->others, (TextMap<std::string>{{"4", "4"}}));
  EXPECT_EQ(dict->notice, Texts{"10"});

  // The two literals join to one layout, so counting goes on across the line break. A change of
  // RuleDef has to be made in the letters at the same place, and the numbers expected behind it
  // move along.
  const auto rule = laidOut<RuleDef>(
      "biBbsLiiIItIIIiiiiiIhhIiiiIiIiiiHHiiiLLssLLLLiitMssssiLLssLLssssLLLLL0iiiiLLLLiiLLLLLLsssttb"
      "tii");
  EXPECT_EQ(rule->touchRewards, Ints{9});
  EXPECT_EQ(rule->collectionTypes, Ints{14});
  EXPECT_EQ(rule->cookingTooMatchTimeHours, 17);
  EXPECT_EQ(rule->friendsExtensionValue, 22);
  EXPECT_EQ(rule->friendPresentYp, 32);
  EXPECT_EQ(rule->maxAssistPerDay, 37);
  EXPECT_EQ(rule->fiveAdsIOSId, "41");
  EXPECT_EQ(rule->bannerCircleSec, 47);
  EXPECT_EQ(rule->maioAdsZoneIOSId, "53");
  EXPECT_EQ(rule->tapjoyAdsIOSId, Texts{"56"});
  EXPECT_EQ(rule->chartboosVideoIOSIds, Texts{"68"});
  EXPECT_EQ(rule->videoLodingIntervalMillisec, 73);
  EXPECT_EQ(rule->interstitiaIntervalSecs, 79);
  EXPECT_EQ(rule->facebook_Key, "89");
  EXPECT_EQ(rule->snsShareBonusType, 95);

  const auto creature = laidOut<YolkmoteDef>("iittiiiibisssiibbbhIbitis0iit000");
  EXPECT_EQ(creature->recipeNoteId, 8);
  EXPECT_EQ(creature->desc, "13");
  EXPECT_EQ(creature->category, 17);
  EXPECT_EQ(creature->dropAnime, 22);
  EXPECT_EQ(creature->cookingResultType, 28);
  const auto voice = laidOut<VoiceDef>("iiibisiI0");
  EXPECT_EQ(voice->number, 5);
  EXPECT_EQ(voice->offset, Ints{8});

  EXPECT_EQ(laidOut<KitchenwareDef>("iiiissIstIiI")->materialLayer, 11);
  const auto note = laidOut<RecipeNoteDef>("iiissiIsiiIIII");
  EXPECT_EQ(note->price, 10);
  EXPECT_EQ(note->happeningIds, Ints{13});
  const auto useful = laidOut<UsefulDef>("iitssit00isi0t");
  EXPECT_EQ(useful->friendlyValue, 10);
  EXPECT_EQ(useful->sortIndex, 12);
  EXPECT_EQ(laidOut<AvatarDef>("iisss0t")->conditionDesc, "5");
  EXPECT_EQ(laidOut<StampDef>("iitsss0t")->conditionDesc, "6");
  EXPECT_EQ(laidOut<SetItemDef>("ib0ii0hi0")->endTimeSec, 5);

  EXPECT_EQ(laidOut<GachaDef>("iiisss0ii0I")->numOnceMore, 9);
  EXPECT_EQ(laidOut<GachaPriceDef>("i0it")->numDaily, 3);
  const auto product = laidOut<MetalShopItemDef>("ibiiiis0i0");
  EXPECT_EQ(product->campaign, 5);
  EXPECT_EQ(product->limit, 9);
  EXPECT_EQ(laidOut<MonthlyPremiumBonusDef>("hh00")->validDays, 2);
  EXPECT_EQ(laidOut<ARExpansionGoodsDef>("hh0")->type, 2);

  EXPECT_EQ(laidOut<FriendlyParam>("ii0")->max, 2);
  EXPECT_EQ(laidOut<QuestionParam>("ssi")->messageVoiceId, 3);
  EXPECT_EQ(laidOut<MissionDef>("hiii")->eventId, 4);
  EXPECT_EQ(laidOut<LinkageDef>("iissssLs")->linkUrl, Texts{"7"});
  EXPECT_EQ(laidOut<ShareBonusDef>("i0ss")->message, "3");
  const auto sentence = laidOut<GuideTalkSentenceParam>("tbisfftt");
  EXPECT_EQ(sentence->waitTime, 5);
  EXPECT_EQ(sentence->forceTime, 6);

  const auto ranking = laidOut<RankingDef>("issii0imt");
  EXPECT_EQ(ranking->howtoComicId, 5);
  EXPECT_EQ(ranking->groupType, 7);
  // The map at place 7 has the key 7 and the list {7}, so asking for 7 finds 7.
  EXPECT_EQ(laidOut<RankingContentDef>("iiittim")->getDeliverPtsPercent(7), 7);
  const auto table = laidOut<LinearTable>("ffiIF");
  EXPECT_EQ(table->rate, 2);
  // A list of floats has its own tag, 'F' instead of 'I'; the int list right before it holds 4.
  EXPECT_EQ(table->values, std::vector<float>{5});

  const auto video = laidOut<PromotionVideoDef>("iiitsssL");
  EXPECT_EQ(video->endcard, 3);
  EXPECT_EQ(video->link, "7");
  EXPECT_EQ(laidOut<PromotionBannerSettingDef>("iILstiisbL")->limitTimeSecs, 7);
  EXPECT_EQ(laidOut<PromotionInterstitialSettingDef>("iILLtiisbLii")->rate, 11);
}

/// Writes with `write`, reads as a T.
template <class T, class Write>
Ptr<T> from(Write write) {
  ByteWriter out;
  write(out);
  const Bytes bytes = out.take();
  RecordReader in(bytes);
  auto record = std::make_shared<T>();
  record->read(in);
  EXPECT_EQ(in.remaining(), 0u);
  return record;
}

TEST(Records, ValuesOfAnotherKindAreLeftOut) {
  const auto text = [](ByteWriter& out) { Io::write(out, "text"); };
  const auto item = Value(std::make_shared<ItemParam>(1, 2, 3));

  // A text where a list is due, a record where another one is.
  const auto ability = from<AbilityParam>([&](ByteWriter& out) {
    out.i32(7);
    // The text carries its own tag and length, so it can be read to its end and dropped, and secs
    // behind it is still found.
    text(out);
    out.i32(9);
  });
  EXPECT_FALSE(ability->values);
  EXPECT_EQ(ability->secs, 9);
  const auto running = from<UserAbilityData>([&](ByteWriter& out) {
    // An ItemParam where an AbilityParam is due: the tag is known, but the class is the wrong one,
    // so the pointer stays null.
    Io::write(out, item);
    out.i32(5);
  });
  EXPECT_FALSE(running->ability);
  EXPECT_EQ(running->restTimeSecs, 5);

  // Any kind of list will do, and keeps its nulls.
  const Value mixed(Value::List{3, nullptr, 2});
  const auto comic = from<ComicDef>([&](ByteWriter& out) {
    out.i32(1);
    Io::writeAny(out, mixed);
  });
  // The null becomes 0 instead of being dropped, which keeps the 2 at its position.
  EXPECT_EQ(comic->rsrcs, (Ints{3, 0, 2}));
  const auto mail = from<MailPresentResult>([&](ByteWriter& out) {
    Io::write(out, Value::List{nullptr, item, "text"}, Io::ID_ARRAYLIST);
    Io::write(out, Value::List{4}, Io::ID_SHORT_ARRAY);
  });
  // The list keeps its length. The null and the text both turn into null records, and the item
  // stays at position 1, so code that walks such a list has to expect nulls.
  ASSERT_EQ(mail->items->size(), 3u);
  EXPECT_FALSE(mail->items->at(0));
  EXPECT_EQ(mail->items->at(1)->num, 3);
  EXPECT_FALSE(mail->items->at(2));
  // The numbers came as a short array, though the other results send their ints in an int array.
  EXPECT_EQ(mail->params->at(0), 4);

  // A map has no entry for what can't be used, so that whoever walks it meets records only.
  const auto feature = from<FeatureDef>([&](ByteWriter& out) {
    out.u16(3);
    // Key 1 comes twice with a fitting record, key 2 once with an ItemParam, which is the wrong
    // class here.
    for (const int32_t key : {1, 2, 1}) {
      out.i32(key);
      Io::write(out, key == 2 ? item : Value(std::make_shared<FeatureParam>()));
    }
  });
  EXPECT_TRUE(feature->exists(1));
  EXPECT_FALSE(feature->exists(2));
}

TEST(Records, AreMadeFromDocuments) {
  const auto made = [](const char* document) {
    auto game = std::make_shared<GameDef>();
    // set() takes fields by name from a parsed map, so a document may leave out the ones that keep
    // their defaults.
    game->set(runtime::parseJson(document).asMap());
    return game;
  };
  const auto game = made(R"({
    "version": 3,
    "screening": {"flags": [0, 255]},
    "initDict": {"others": {"friend.unlock.lv": 5}},
    "yolkmoteMap": {"12": {"id": 12, "name": "卵", "rarity": -1, "voices": [1, 2], "dish": true,
                           "requiredYolkmotes": [{"kind": 7, "num": 2}], "roulettes": null}}
  })");
  EXPECT_EQ(game->version, 3);
  EXPECT_EQ(game->screening->getFlagValue(1), 255);
  EXPECT_EQ(game->initDict->others.at("friend.unlock.lv"), 5);
  // The keys of a JSON object are texts; "12" has to become the number 12.
  const auto& creature = *game->yolkmoteMap.at(12);
  EXPECT_EQ(creature.name, "卵");
  EXPECT_EQ(creature.rarity, -1);
  EXPECT_EQ(creature.voices, Ints({1, 2}));
  EXPECT_EQ(creature.requiredYolkmotes->front()->num, 2);
  // A null in the document means the same as in the binary data: not set.
  EXPECT_FALSE(creature.roulettes);

  // An error tells the place.
  const std::pair<const char*, const char*> wrong[] = {
      {R"({"yolkmoteMap": {"12": {"rarity": 128}}})", "yolkmoteMap: 12: rarity: "},
      {R"({"yolkmoteMap": {"12": {"colour": 1}}})", "yolkmoteMap: 12: there is no field"},
      {R"({"yolkmoteMap": {"1x": {}}})", "yolkmoteMap: 1x: "},
      {R"({"fileInfos": {}})", "fileInfos: "}};
  // The message has to start with the path from the outside in. 128 is one more than a signed byte
  // holds, while the -1 above is accepted; "1x" is no whole number and can't be a key.
  for (const auto& [document, place] : wrong) {
    // A lambda can't portably capture a structured binding by its bare name before C++20, so
    // document gets a capture with an initializer.
    const auto make = [&made, &document = document] { made(document); };
    EXPECT_THAT(make, testing::ThrowsMessage<runtime::ValueError>(testing::StartsWith(place)));
  }
}

TEST(Records, UnknownTagBreaksMasterDataOnly) {
  // A list with one element of tag 131, which no kind of value has.
  const Bytes unknown = {0, 1, 0, 1, 0, 131};
  RecordReader in(unknown);
  EXPECT_EQ(Io::read(in), Value(Value::List{nullptr}));

  // The same tag, now in the second field of a GameDef, right behind the version 1. Nobody could
  // tell how many bytes belong to it, and the fields that follow would be read from the wrong
  // place.
  const Bytes master = {0, Io::ID_GameDef, 0, 0, 0, 1, 0, 131};
  RecordReader masterIn(master);
  EXPECT_THROW(Io::read(masterIn), DataError);
}

TEST(Records, DeepestNestingOfTheLargestRecordFitsTheStack) {
  // Each GameDef stands among the texts of the one before.
  Bytes bytes;
  // A level takes 14 bytes: the tag of a GameDef, its version, a null, the tag of an InitDictDef
  // and the start of a map with one entry. The GameDef of the next level is the value of that
  // entry.
  for (int i = 0; i < 1000; ++i) {
    const Bytes level = {0, Io::ID_GameDef, 0, 0, 0, 1, 0, 0, 0, Io::ID_InitDictDef, 0, 1, 0, 0};
    bytes.insert(bytes.end(), level.begin(), level.end());
  }
  RecordReader in(bytes);
  // The data also ends too early, which is a DataError as well. Only the text "deep" shows that
  // the limit of levels stopped the reading.
  EXPECT_THAT([&] { Io::read(in); }, testing::ThrowsMessage<DataError>(testing::HasSubstr("deep")));
}

TEST(Records, AShortFileNeverBecomesGigabytes) {
  // Lists of nulls pack to nothing, and each null may become a large element.
  ByteWriter out;
  Io::write(out, Value::List(100, Value::List(30'000)));
  const Bytes bytes = out.take();
  RecordReader in(bytes);
  EXPECT_THROW(Io::read(in), DataError);
}

/// Damaged data gives errors or other values, never a crash. FUZZ_SECONDS makes it go on for
/// longer.
TEST(Records, HoldUpAgainstDamagedData) {
  std::vector<Bytes> samples;
  for (const Ptr<Record>& record : filledRecords()) samples.push_back(encoded(record));
  // Without the variable it runs for one second; atoi() turns a text that is no number into 0,
  // which skips the loop and fails the last check.
  const char* seconds = std::getenv("FUZZ_SECONDS");
  const auto end =
      std::chrono::steady_clock::now() + std::chrono::seconds(seconds ? std::atoi(seconds) : 1);
  // Without a buffer, what goes to std::clog is dropped. The old buffer has to be put back behind
  // the loop, or later tests would log nothing.
  std::streambuf* const log = std::clog.rdbuf(nullptr);

  // The seed is fixed, so the damages come in the same order in each run and only the time decides
  // how far it gets.
  std::mt19937 random(1);
  int64_t refused = 0;
  while (std::chrono::steady_clock::now() < end) {
    Bytes bytes = samples[random() % samples.size()];
    // One sample in four is cut, possibly down to nothing. The remainder needs a sample that isn't
    // empty, which holds since an encoded record has at least its tag.
    if (random() % 4 == 0) bytes.resize(random() % bytes.size());
    // Changes one to four bytes. An empty sample has to skip this, as there would be a division by
    // zero.
    for (size_t damages = random() % 4 + 1; damages > 0 && !bytes.empty(); --damages) {
      // The four fixed values are the extremes of a byte: they turn counts and lengths into 0,
      // huge or negative numbers far more often than chance would.
      const uint8_t values[] = {0, 1, 0x7F, 0xFF, static_cast<uint8_t>(random())};
      bytes[random() % bytes.size()] = values[random() % std::size(values)];
    }
    RecordReader in(bytes);
    try {
      const Value value = Io::read(in);
      // What could be read is written again, so odd values from damaged data also pass through the
      // writer.
      encoded(value);
    } catch (const std::runtime_error&) {
      ++refused;
    }
  }
  std::clog.rdbuf(log);
  // If nothing was refused, the damage never had an effect and the loop has proved nothing.
  EXPECT_GT(refused, 0);
}

}  // namespace
}  // namespace yolkmote
