#include "platform/runtime/WebPage.h"

#include <gmock/gmock.h>

#include "platform/runtime/Clock.h"
#include "platform/runtime/Deferred.h"
#include "platform/runtime/Files.h"
#include "support/FakeHttp.h"
#include "support/SystemFaces.h"
#include "support/TestFolder.h"

namespace runtime {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

constexpr uint32_t RED = 0xFFFF0000, BLUE = 0xFF0000FF, GREEN = 0xFF008000;

Bytes toBytes(std::string_view text) {
  return {text.begin(), text.end()};
}

/// The view is as wide as a phone's page, so that places on it are those of the styles.
class WebPageTest : public testing::Test {
 protected:
  WebPageTest() {
    useSystemFaces();
    folders().package = package_;
    page_.onError = [this](const std::string& message) { errors_.push_back(message); };
  }
  ~WebPageTest() override { folders().package = {}; }

  void answerAll() {
    runDeferred();
    http_.update();
  }

  uint32_t colorAt(int32_t x, int32_t y) {
    page_.render(view_);
    return view_.pixel(x, y);
  }

  /// The columns that hold ink, in some rows of a page without a background.
  std::pair<int32_t, int32_t> inkIn(int32_t top, int32_t bottom) {
    page_.render(view_);
    const uint32_t paper = view_.pixel(359, 599);
    int32_t first = 360, last = -1;
    for (int32_t y = top; y < bottom; ++y) {
      for (int32_t x = 0; x < 360; ++x) {
        if (view_.pixel(x, y) == paper) continue;
        first = std::min(first, x);
        last = std::max(last, x);
      }
    }
    return {first, last};
  }

  TestFolder package_;
  FakeHttp http_;
  Bitmap view_{360, 600, false};
  WebPage page_{360, 600};
  std::vector<std::string> errors_;
};

TEST_F(WebPageTest, linesEndWhereJapaneseTextAllows) {
  const std::string style = "<body style='margin:0;font-size:20px;line-height:30px'>";
  std::string seventeen;
  for (int32_t i = 0; i < 17; ++i) seventeen += "国";
  struct Case {
    std::string text;
    int32_t secondLine;  ///< width of its ink
  };
  for (const Case& line : {
           Case{"国国国", 40},  // a line holds 18
           Case{"国。", 30},    // the full stop takes a character with it
           Case{"「国国", 60},  // a bracket goes with what it opens
           Case{"国 cd", 22},   // words stay whole
           Case{"<br>国国国", 60},
       }) {
    SCOPED_TRACE(line.text);
    page_.show(style + seventeen + line.text);
    const auto [first, last] = inkIn(30, 60);
    EXPECT_LT(first, 14);
    EXPECT_NEAR(last, line.secondLine, 5);
    EXPECT_GT(inkIn(0, 30).second, 300);
  }
}

TEST_F(WebPageTest, aLineEndsBetweenWordsAndTheLastIsNeverAlone) {
  const std::string style = "<body style='margin:0;font-size:20px;line-height:30px'>";
  const auto widthOf = [&](int32_t line) { return inkIn(30 * line, 30 * line + 30).second; };
  page_.show(style + "もうすこしまって、もういちどあそびにきてね。");  // a line holds 18
  EXPECT_LT(widthOf(0), 180);
  EXPECT_GT(widthOf(1), 200);
  page_.show(style + "<div style='width:130px'>One or two, or it.</div>");
  EXPECT_GT(widthOf(1), 40);
}

TEST_F(WebPageTest, thaiLinesEndBeforeASyllable) {
  // No blank stands in a sentence, but a vowel that is written first begins a syllable.
  page_.show(
      "<body style='margin:0;font-size:20px;line-height:30px'><div style='width:100px'>"
      "\u0e01\u0e32\u0e23\u0e40\u0e25\u0e48\u0e19\u0e40\u0e01\u0e21\u0e43\u0e19\u0e41"
      "\u0e2d\u0e1b\u0e43\u0e2b\u0e21\u0e48\u0e41\u0e25\u0e30\u0e43\u0e2b\u0e0d\u0e48");
  EXPECT_LT(inkIn(0, 30).second, 100);
  EXPECT_GT(inkIn(30, 60).second, 20);
}

TEST_F(WebPageTest, drawsBoxesPicturesAndStylesAsTheyCome) {
  package_.write("html/style.css", toBytes("#a { background: red }"));
  package_.write("html/img/blue.png", Bitmap(10, 10, false, BLUE).encodePng());
  package_.write("html/page.html", toBytes(R"(
      <link rel="stylesheet" href="style.css"><link rel="stylesheet" href="http://web/b.css">
      <body style="margin:0"><div id="a" style="height:50px;border-radius:20px"></div>
      <div id="b" style="height:50px"></div>
      <img src="img/blue.png" style="display:block;width:40px;height:40px">
      <img src="http://web/red.png" style="display:block">
      <div style="height:10px;background:green"></div>)"));
  page_.load("html/page.html");
  EXPECT_EQ(page_.address(), "") << "answers never come inside the call";
  runDeferred();
  EXPECT_EQ(page_.address(), "html/page.html");
  const uint32_t paper = colorAt(0, 0);
  EXPECT_EQ(colorAt(180, 25), paper) << "nothing is shown before all styles are there";
  EXPECT_FALSE(page_.changed());
  ASSERT_EQ(http_.calls().size(), 2u);
  http_.answer(0, toBytes("#b { background: blue }"));
  http_.update();

  EXPECT_TRUE(page_.changed());
  EXPECT_EQ(colorAt(180, 25), RED);
  EXPECT_EQ(colorAt(1, 1), paper) << "the round corner";
  EXPECT_EQ(colorAt(180, 75), BLUE);
  EXPECT_EQ(colorAt(39, 139), BLUE);
  EXPECT_EQ(colorAt(41, 120), paper);
  EXPECT_EQ(colorAt(5, 145), GREEN);
  EXPECT_FALSE(page_.changed());

  http_.answer(1, Bitmap(30, 30, false, RED).encodePng());
  http_.update();
  EXPECT_TRUE(page_.changed());
  EXPECT_EQ(colorAt(5, 145), RED) << "the page makes room for a picture that comes late";
  EXPECT_EQ(colorAt(5, 175), GREEN);
  EXPECT_EQ(http_.calls().size(), 2u);
}

TEST_F(WebPageTest, followsLinksAndGoesBackToWhereItWas) {
  std::vector<std::string> asked;
  bool allowed = false;
  page_.onNavigate = [&](const std::string& address) {
    asked.push_back(address);
    return allowed;
  };
  page_.load("http://web/news/list.html");
  http_.answer(toBytes(R"(<body style="margin:0">
      <div style="height:700px"><a href="#far" style="display:block">down</a></div>
      <a href="../one.html?a=1" style="display:block" id="far">one</a>
      <div style="height:2000px">)"));
  answerAll();
  EXPECT_FALSE(page_.canGoBack());
  page_.tap(200, 300);
  EXPECT_THAT(asked, ElementsAre()) << "there is no link";
  page_.tap(10, 10);
  EXPECT_TRUE(page_.changed());
  EXPECT_THAT(asked, ElementsAre()) << "a link within the page needs no leave";
  page_.tap(10, 10);
  EXPECT_THAT(asked, ElementsAre("http://web/one.html?a=1"));
  EXPECT_EQ(http_.calls().size(), 1u) << "it was not allowed";

  allowed = true;
  page_.scrollBy(-5);
  page_.tap(10, 10);
  http_.answer(toBytes("<body style='margin:0'><div style='height:700px;background:red'>"));
  EXPECT_EQ(page_.address(), "http://web/news/list.html");
  answerAll();
  EXPECT_EQ(page_.address(), "http://web/one.html?a=1");
  page_.scrollBy(1e9);
  EXPECT_EQ(colorAt(0, 599), RED) << "not beyond the end";
  page_.render(view_);
  page_.scrollBy(10);
  EXPECT_FALSE(page_.changed());

  ASSERT_TRUE(page_.canGoBack());
  page_.goBack();
  EXPECT_FALSE(page_.canGoBack());
  EXPECT_TRUE(page_.changed());
  asked.clear();
  page_.tap(10, 2);
  EXPECT_THAT(asked, ElementsAre()) << "five pixels above the link";
  page_.tap(10, 8);
  EXPECT_THAT(asked, ElementsAre("http://web/one.html?a=1"));
}

TEST_F(WebPageTest, failedPagesLeaveThePresentOne) {
  page_.show("<p>here", "here");
  page_.load("html/missing.html");
  page_.load("market://details?id=1");
  runDeferred();
  EXPECT_THAT(errors_, ElementsAre(HasSubstr("market://details?id=1"))) << "only the latest counts";
  page_.load("html/missing.html");
  runDeferred();
  page_.load("http://web/late.html");
  page_.load("http://web/gone.html");
  http_.fail(FakeHttp::Error::Status, 404);
  http_.answer(0, toBytes("late"));
  answerAll();
  page_.load("http://web/deep.html");
  std::string deep;
  for (int32_t i = 0; i < 2000; ++i) deep += "<div>";
  http_.answer(toBytes(deep));
  answerAll();
  ASSERT_EQ(errors_.size(), 4u);
  for (size_t i = 1; i < 4; ++i) EXPECT_THAT(errors_[i], testing::Not(HasSubstr("://")));
  EXPECT_EQ(page_.address(), "here");
}

TEST_F(WebPageTest, stylesThatNeverEndStopNobody) {
  package_.write("html/open.css", toBytes("a/* never closed"));
  package_.write("html/a.css", toBytes("@import url(b.css); #a { background: red }"));
  package_.write("html/b.css",
                 toBytes("@import url(a.css); @import url(b.css); #b { background: blue }"));
  std::string nested;
  for (int32_t i = 0; i < 100'000; ++i) nested += "@media all{";
  package_.write("html/nested.css", toBytes(nested));
  for (const std::string& style : {std::string("<link rel='stylesheet' href='open.css'>"),
                                   std::string("<style>a/* never closed</style>"),
                                   std::string("<link rel='stylesheet' href='nested.css'>"),
                                   "<style>" + nested + "</style>",
                                   std::string("<link rel='stylesheet' href='a.css'>")}) {
    SCOPED_TRACE(style);
    package_.write("html/page.html",
                   toBytes(style + "<style>#a,#b { height: 50px }</style>"
                                   "<body style='margin:0'><div id=a></div><div id=b>"));
    page_.load("html/page.html");
    runDeferred();
    EXPECT_THAT(errors_, ElementsAre());
  }
  EXPECT_EQ(colorAt(180, 25), RED);
  EXPECT_EQ(colorAt(180, 75), BLUE);
}

/// Such boxes are laid out twice, and what they hold as often again.
TEST_F(WebPageTest, boxesInBoxesAreRefusedWhenTheyWouldTakeForEver) {
  for (const std::string style : {"display:table", "display:inline-table", "display:table-cell",
                                  "display:inline-block", "float:left"}) {
    SCOPED_TRACE(style);
    const auto nested = [&](int32_t depth) {
      std::string page = "<style>div{" + style + "}</style>";
      for (int32_t i = 0; i < depth; ++i) page += "<div>a ";
      return page;
    };
    errors_.clear();
    page_.show(nested(5));
    EXPECT_THAT(errors_, ElementsAre());
    page_.show(nested(200));
    EXPECT_EQ(errors_.size(), 1u);
  }
}

TEST_F(WebPageTest, aPageThatIsTooWideIsShownSmaller) {
  page_.show("<body style='margin:0'><div style='width:720px;height:100px;background:red'>");
  EXPECT_EQ(colorAt(359, 49), RED);
  EXPECT_NE(colorAt(359, 51), RED);
}

TEST_F(WebPageTest, brokenPagesAreShownAsFarAsTheyCanBe) {
  const std::string whole = R"(<html><style>@media (max-width: 600px) { p { color: red } }
      .a { border: 3px dashed #123456; border-radius: 10px; float: left; width: 50% }
      </style><body><p class="a" style="overflow:hidden;height:30px">文字<b>abc</b><br>文字</p>
      <table cellpadding="3"><tr><th colspan="2">a</th><td rowspan=2>b</td></tr><tr><td>c</table>
      <ul><li>一<ol start="3"><li>二</ol></ul><a href="x.html"><img src="x.png" width="9"></a>)";
  const std::string numbers[] = {"-1", "0", "-99999", "2147483647", "1e30"};
  for (uint32_t seed = 1; seed <= 60; ++seed) {
    SCOPED_TRACE(seed);
    seedRandom(seed);
    auto any = [](size_t count) { return static_cast<size_t>(random() * double(count)); };
    std::string html = whole;
    for (size_t i = 0; i < 6; ++i) {
      size_t at = any(html.size());
      if (i % 3 == 0) {
        html[at] = static_cast<char>(any(256));
      } else if (i % 3 == 1) {
        html.erase(at, any(30));
      } else if ((at = html.find_first_of("0123456789", at)) != html.npos) {
        html.replace(at, 1, numbers[any(5)]);
      }
    }
    WebPage page(360, 600);
    page.show(html);
    page.scrollBy(20);
    page.render(view_);
    for (int32_t y = 0; y < 200; y += 20) page.tap(30, y);
  }
}

}  // namespace
}  // namespace runtime
