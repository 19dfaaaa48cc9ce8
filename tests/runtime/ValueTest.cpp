#include "platform/runtime/Value.h"

#include <gtest/gtest.h>

#include "platform/runtime/ClassInfo.h"
#include "platform/runtime/Later.h"
#include "platform/runtime/Text.h"

namespace runtime {
namespace {

TEST(Value, AccessorsRefuseWrongShapes) {
  const Value value(Value::Map{{"n", 3}, {"half", 0.5}, {"list", Value::List{1, "two"}}});
  EXPECT_EQ(value["n"].asInt(), 3);
  EXPECT_EQ(value["list"].at(1).asText(), "two");
  EXPECT_TRUE(value["none"]["deeper"].isNull());
  EXPECT_TRUE(value["list"].at(2).isNull());
  EXPECT_THROW(value["half"].asInt(), ValueError);
  EXPECT_THROW(value["n"]["deeper"], ValueError);
  EXPECT_THROW(value["n"].asList(), ValueError);
  EXPECT_EQ(value["list"].print(), "1,two");
}

TEST(Text, NumbersInShortestForm) {
  const std::pair<double, const char*> cases[] = {{24, "24"},
                                                  {0.1, "0.1"},
                                                  {-0.0, "0"},
                                                  {1e21, "1e+21"},
                                                  {1e20, "100000000000000000000"},
                                                  {1e-7, "1e-7"},
                                                  {-3.25, "-3.25"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(toText(number), text);
  EXPECT_EQ(toInt(-1.9), -1);
  EXPECT_EQ(toInt(std::nan("")), 0);
  EXPECT_EQ(toInt("12px"), 12);
}

TEST(Text, Utf16KeepsPairsAndMendsBrokenText) {
  const std::string text = "aé卵🥚";
  EXPECT_EQ(utf16Length(text), 5);
  EXPECT_EQ(toUtf8(toUtf16(text)), text);
  EXPECT_EQ(toUtf8(toUtf16("\xE5\x8D")), "\xEF\xBF\xBD");
  EXPECT_EQ(toUtf8(u"\xD83E"), "\xEF\xBF\xBD");
}

class Egg : public Object {
 public:
  Egg() = default;
  explicit Egg(double size) : size_(size) {}
  static const ClassInfo& classInfo() {
    static const ClassInfo info = Describe<Egg>("test.Egg", Object().classOf())
                                      .constructor<double>()
                                      .property("size", &Egg::size, &Egg::setSize);
    return info;
  }
  const ClassInfo& classOf() const override { return classInfo(); }
  double size() const { return size_; }
  void setSize(double size) { size_ = size; }

 private:
  double size_ = 1;
};

TEST(ClassInfo, MakesObjectsAndReachesTheirProperties) {
  const auto egg = Egg::classInfo().create({2.5});
  const Property* size = egg->classOf().find("size");
  EXPECT_EQ(size->get(*egg).asNumber(), 2.5);
  size->set(*egg, "4");
  EXPECT_EQ(size->get(*egg).asNumber(), 4);
  EXPECT_THROW(Egg::classInfo().create({1, 2}), ValueError);
}

struct Owner {
  const Life& life() const { return token; }
  Life token;
};

TEST(Later, GuardedCallsEndWithTheirOwnerAndOthersDoNot) {
  Owner owner;
  int calls = 0;
  const Later<void(int)> guarded = guard(&owner, [&](int by) { calls += by; });
  const Later<void(int)> kept = always([&] { ++calls; });
  guarded(10);
  owner.token.end();
  guarded(10);
  kept(10);
  EXPECT_EQ(calls, 11);
}

}  // namespace
}  // namespace runtime
