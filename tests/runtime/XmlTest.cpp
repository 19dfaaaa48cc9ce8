#include "platform/runtime/Xml.h"

#include <gmock/gmock.h>

#include <random>

#include "platform/runtime/ByteStream.h"

namespace runtime {
namespace {

Bytes bytes(std::string_view text) {
  return {text.begin(), text.end()};
}

const std::string ATLAS =
    "\xEF\xBB\xBF<?xml version=\"1.0\"?>\n<TextureAtlas imagePath='home1.png'>\n"
    "  <SubTexture name='卵&amp;a' x='1'/>\n  <SubTexture name='b'/>\n</TextureAtlas>\n";

TEST(Xml, ReadsElementsAndAttributes) {
  const XmlDocument atlas(bytes(ATLAS));
  EXPECT_STREQ(atlas.root().name(), "TextureAtlas");
  EXPECT_STREQ(atlas.root().child("SubTexture").attribute("name").value(), "卵&a");
  EXPECT_EQ(atlas.root().child("SubTexture").attribute("x").as_int(), 1);
}

TEST(Xml, RefusesBrokenTextAndTellsTheLine) {
  try {
    XmlDocument(bytes("<a>\n<b>\n</a>"));
    ADD_FAILURE();
  } catch (const DataError& error) {
    EXPECT_THAT(error.what(), testing::HasSubstr("line 3"));
  }
  EXPECT_THROW(XmlDocument(bytes("")), DataError);
  std::mt19937 chance(7);
  for (int round = 0; round < 5'000; ++round) {
    Bytes noisy = bytes(ATLAS);
    noisy.resize(chance() % noisy.size() + 1);
    for (int i = 0; i < 3; ++i) noisy[chance() % noisy.size()] = "<>/='&;\0?!"[chance() % 10];
    try {
      XmlDocument(noisy).root().child("SubTexture").attribute("name").value();
    } catch (const DataError&) {
    }
  }
}

}  // namespace
}  // namespace runtime
