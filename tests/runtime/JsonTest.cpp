/*
 * Checks the JSON reader and writer against fixed texts and then against each other. Reading gives
 * a Value tree or throws a DataError whose message names the line and column; writing has a
 * compact and an indented form. The noise test joins both: whatever the reader accepts must be
 * equal after it is written and read once more.
 */
#include "platform/runtime/Json.h"

#include <gmock/gmock.h>

#include <cmath>
#include <random>

#include "platform/runtime/ByteStream.h"

namespace runtime {
namespace {

using testing::HasSubstr;

TEST(Json, ReadsEveryKindOfValue) {
  const Value value = parseJson(
      "\xEF\xBB\xBF{\"a\":[1,-2.5,3000000000,18446744073709551615,1e3],\"b\":{\"たまご\":\"\\u5375"
      "\\ud83e\\udd5a\\n\"},\"c\":[true,false,null],\"a b\":[],\"c\":{}} \n");
  EXPECT_TRUE(value["a"].at(0).isInt());
  EXPECT_EQ(value["a"], Value(Value::List{1, -2.5, 3e9, 18446744073709551615.0, 1000}));
  EXPECT_EQ(value["b"]["たまご"].asText(), "卵🥚\n");
  EXPECT_EQ(value["a b"], Value(Value::List{}));
  EXPECT_EQ(value["c"], Value(Value::Map{})) << "the last of equal keys holds";
  EXPECT_EQ(parseJson("12").asInt(), 12);
  EXPECT_EQ(parseJson(" \"x\" ").asText(), "x");
  EXPECT_TRUE(parseJson("null").isNull());
}

TEST(Json, TellsWhereTextIsBroken) {
  // Columns count characters and not bytes: in {"卵" 1} the 1 is at column 6, though it is the
  // eighth byte. An unclosed string is reported at its opening quote, a raw tab at the tab itself.
  const std::pair<const char*, const char*> cases[] = {
      {"", "line 1, column 1"},           {"{\"a\":1,\n \"b\":tru}", "line 2, column 6"},
      {"[1,\n2,,3]", "line 2, column 3"}, {"{\"a\":[1,2}", "line 1, column 10"},
      {"{\"卵\" 1}", "line 1, column 6"}, {"[1]\n]", "line 2, column 1"},
      {"nul", "line 1, column 1"},        {"[01]", "line 1, column 2"},
      {"{\n\"open}", "line 2, column 1"}, {"[\"a\",\"b\tc\"]", "line 1, column 8"},
      {"[1,\n\"\xFF\"]", "line 2"},       {"[1,\n\"\\x\"]", "line 2"},
  };
  for (const auto& [text, place] : cases) {
    try {
      parseJson(text);
      ADD_FAILURE() << text;
    } catch (const DataError& error) {
      EXPECT_THAT(error.what(), HasSubstr(place)) << text;
    }
  }
}

TEST(Json, RefusesWhatIsNestedTooDeeply) {
  const auto nested = [](size_t depth) {
    return std::string(depth, '[') + std::string(depth, ']');
  };
  // 300 levels are the most that is read. Far deeper text must end in the same exception and not
  // in an overflowing stack.
  EXPECT_TRUE(parseJson(nested(300)).isList());
  EXPECT_THROW(parseJson(nested(301)), DataError);
  EXPECT_THROW(parseJson(nested(100'000)), DataError);
  EXPECT_THROW(parseJson(std::string(100'000, '[')), DataError);
}

TEST(Json, WritesCompactAndPretty) {
  const Value value(Value::Map{{"b", Value::List{1, 0.5, Value::Map{{"x", "\t\x1F\"é/"}}}},
                               {"B", std::nan("")},
                               {"a", Value::IntMap{{9, true}, {10, nullptr}}},
                               {"e", Value::List{}},
                               {"f", Value::Map{}}});
  // Keys are sorted as text, so "B" comes before "a" and the integer key 10 before 9. NaN has no
  // form in JSON and is written as null.
  EXPECT_EQ(toJson(value),
            "{\"B\":null,\"a\":{\"10\":null,\"9\":true},"
            "\"b\":[1,0.5,{\"x\":\"\\t\\u001f\\\"é/\"}],\"e\":[],\"f\":{}}");
  EXPECT_EQ(
      toJson(Value::Map{{"a", Value::List{1, Value::Map{{"b", 2}}}}, {"c", Value::List{}}}, 2),
      "{\n  \"a\":[\n    1,\n    {\n      \"b\":2\n    }\n  ],\n  \"c\":[]\n}");
}

/// Cut and noisy documents must either be read or be refused, never crash.
TEST(Json, SurvivesNoise) {
  const std::string text =
      R"({"layout":{"cls":"quorral.display.Image","params":{"x":1.5e2,"name":"\u5375"},)"
      R"("children":[{"cls":"a"},[true,false,null,-12]]},"version":2})";
  // The outer brace closes with the last character, so no shorter piece is a whole document.
  for (size_t length = 0; length < text.size(); ++length)
    EXPECT_THROW(parseJson(text.substr(0, length)), DataError) << length;
  // The fixed seed makes the same noise in each run, so a failure can be repeated.
  std::mt19937 chance(7);
  for (int round = 0; round < 5'000; ++round) {
    std::string noisy = text;
    // About half of the changes put in one of 11 characters that matter to JSON, which gets deeper
    // into the reader than random bytes do.
    for (int i = 0; i < 3; ++i)
      noisy[chance() % noisy.size()] =
          chance() % 2 ? "[]{}\",:\\0e-"[chance() % 11] : char(chance());
    try {
      const Value value = parseJson(noisy);
      EXPECT_EQ(parseJson(toJson(value)), value);
    } catch (const DataError&) {
    }
  }
}

}  // namespace
}  // namespace runtime
