/*
 * Loads a skeleton from its atlas, picture and skeleton file, and checks who is answered, in what
 * order and after how many requests. Callers that ask during a load share it, later ones are
 * served from a cache, and failed or incomplete results are not kept there. The fixture notes each
 * answer under the caller's name, while resources.asked lists the files requested, so a test can
 * tell a cached answer from a new load.
 */
#include "vorel/display/SpineUtil.h"

#include "ModelsTest.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/skeleton/Skin.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;
using vorel::LoadedSkeleton;
using vorel::SpineUtil;

namespace {

// The attachment's offset of 7 and its double width show up in the bounds expected further down.
constexpr const char* EGG = R"({"bones": [{"name": "root"}], "slots": [
    {"name": "egg", "bone": "root", "attachments": {"egg": {"x": 7, "scaleX": 2}}}],
  "animations": {"idle_loop": {"bones": {"root": {"rotate": [[0, 0], [1, 90]]}}}}})";

class SpineUtilTest : public ModelsTest {
 protected:
  SpineUtilTest() { addSkeleton("pet-1-egg", EGG); }

  // The callback may run long after this call, so it copies the name rather than keep the
  // reference.
  void load(const std::string& who) {
    SpineUtil::loadSkeletonAnimation("pet-1-egg", runtime::always([=, this](const auto& loaded) {
                                       answers.emplace_back(who, loaded);
                                     }));
  }
  std::vector<std::string> served() const {
    std::vector<std::string> names;
    for (const auto& [who, loaded] : answers) names.push_back(who);
    return names;
  }

  std::vector<std::pair<std::string, LoadedSkeleton>> answers;
};

TEST_F(SpineUtilTest, LoadsOnceForEverybody) {
  load("first");
  load("second");
  EXPECT_THAT(served(), IsEmpty());
  resources.deliver();
  load("third");
  EXPECT_THAT(served(), ElementsAre("first", "second", "third"));
  EXPECT_THAT(resources.asked,
              ElementsAre("rsrc/pet/1/pet-1-egg.atlas", "pet-1-egg", "rsrc/pet/1/pet-1-egg.skel"));

  // The first was answered by the load and the third from the cache. They share the animations,
  // which do not change, but have their own attachments and state, so that one model can be
  // altered without the other.
  const auto& [one, other] = std::pair(answers[0].second, answers[2].second);
  EXPECT_EQ(one.skeleton->animations, other.skeleton->animations);
  EXPECT_NE(one.skeleton->defaultSkin->find(0, "egg"), other.skeleton->defaultSkin->find(0, "egg"));
  EXPECT_NE(one.state, other.state);
}

TEST_F(SpineUtilTest, ForgettingKeepsNobodyWaiting) {
  load("first");
  load("second");
  EXPECT_THAT(SpineUtil::removeCache("pet-1-egg"), IsEmpty());
  // The load for the first two has been forgotten, so this starts a second one. Those who wait on
  // a forgotten load are still answered, and in the order they asked.
  load("third");
  SpineUtil::clearCache();
  resources.deliver();
  EXPECT_THAT(served(), ElementsAre("first", "second", "third"));

  load("fourth");
  resources.deliver();
  // One load for the first two, one for the third and one for the fourth, at three files each.
  EXPECT_THAT(resources.asked, SizeIs(9)) << "three loads of three files";
  EXPECT_THAT(SpineUtil::removeCache("pet-1-egg"), ElementsAre("pet-1-egg.png"));
  EXPECT_THAT(SpineUtil::removeCache("pet-1-egg"), IsEmpty());
}

TEST_F(SpineUtilTest, WhatLacksItsPictureIsLoadedAgain) {
  // With its picture taken away the first load still answers, but its result must not serve the
  // next caller.
  const auto picture = std::exchange(resources.textures["pet-1-egg"], nullptr);
  resources.atOnce = true;
  load("first");
  resources.textures["pet-1-egg"] = picture;
  resources.asked.clear();
  load("second");
  load("third");
  EXPECT_THAT(resources.asked, SizeIs(3)) << "once more, and then no more";
  EXPECT_THAT(served(), ElementsAre("first", "second", "third"));
}

TEST_F(SpineUtilTest, TriesABrokenFileAgainAndGivesItUp) {
  for (const char* path : {"rsrc/pet/1/pet-1-egg.atlas", "rsrc/pet/1/pet-1-egg.skel"}) {
    // A reference, so that cutting the file short and restoring it changes what the resources hand
    // out.
    auto& file = resources.files[path];
    const auto whole = file;
    file.resize(file.size() / 2);
    resources.asked.clear();
    load("unlucky");
    resources.deliver();
    // Each of the three tries asks for the path twice, once plainly and once anew. Then the caller
    // gets a null skeleton, and one error is reported for the whole load.
    EXPECT_EQ(std::ranges::count(resources.asked, path), 3);
    EXPECT_EQ(std::ranges::count(resources.asked, std::string(path) + " (anew)"), 3);
    EXPECT_EQ(answers.back().second.skeleton, nullptr);

    file = whole;
    load("lucky");
    resources.deliver();
    EXPECT_NE(answers.back().second.skeleton, nullptr);
    // Without this the second round would be served from the cache and never read its broken file.
    SpineUtil::clearCache();
  }
  EXPECT_THAT(served(), ElementsAre("unlucky", "lucky", "unlucky", "lucky"));
  EXPECT_THAT(reports.errors, SizeIs(2));
}

TEST_F(SpineUtilTest, ChangesThePictureOfOneModel) {
  resources.atOnce = true;
  load("changed");
  load("other");
  const auto texture = quorral::Texture::empty(50, 30);
  skeleton::Skeleton changed(answers[0].second.skeleton), other(answers[1].second.skeleton);
  SpineUtil::changeSkeletonAttachmentTexture(changed, texture, "egg");
  changed.updateWorldTransform();
  // The attachment takes the new picture's size: 50 doubled is 100 wide and 30 high, centred on x
  // 7. The other model keeps 20 doubled, 40 by 20.
  EXPECT_EQ(changed.bounds(), (quorral::Rectangle{7 - 50, -15, 100, 30}));
  EXPECT_EQ(other.bounds(), (quorral::Rectangle{7 - 20, -10, 40, 20}));
  EXPECT_THROW(SpineUtil::changeSkeletonAttachmentTexture(changed, texture, "egg", "", "winter"),
               std::runtime_error);
}

TEST_F(SpineUtilTest, ReadsWhatEventsCarry) {
  // The result is sorted by key, a key without a colon gets an empty value, and the x given twice
  // ends as 10.
  EXPECT_THAT(SpineUtil::parsEventString("repeat:3,x:1:2,b,x:10"),
              ElementsAre(Pair("b", ""), Pair("repeat", "3"), Pair("x", "10")));
  EXPECT_THAT(SpineUtil::parsEventString(""), IsEmpty());
}

}  // namespace
