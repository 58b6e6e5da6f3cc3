/*
 * Checks how language packs and description files are read and looked up, how stages and amounts
 * are worded, and the helpers for markup, splitting and paths. The Texts fixture collects log
 * lines in a string, so that a test can compare what was reported as well as what was returned.
 * The texts are global, so the fixture's destructor empties them for the next test.
 */
#include "core/texts.h"

#include <gtest/gtest.h>

#include "core/markup.h"
#include "core/paths.h"
#include "core/split.h"
#include "engine/base/bytes.h"
#include "engine/base/log.h"

namespace {
struct Texts : testing::Test {
  Texts() {
    // Without this, a message that an earlier test has already caused would be missing from the
    // log of this one.
    resetLogOnce();
    setLogSink([this](std::string_view line) { (log += line) += '\n'; });
  }
  ~Texts() override {
    // The sink writes to a member of this fixture, so it must be replaced before the fixture is
    // gone.
    setLogSink({});
    clearTexts();
  }
  std::string log;
};
}  // namespace

TEST_F(Texts, AreFilledInOrder) {
  // The pack holds a backslash and an n, which become a line break. %s is replaced only if an
  // argument is passed.
  readTexts("a.text1=两行\\n第%s行\na.text2=100%\n");
  EXPECT_EQ(texts("a.text1", 2), "两行\n第2行");
  EXPECT_EQ(texts("a.text1"), "两行\n第%s行");
  EXPECT_EQ(texts("a.text2"), "100%");
  EXPECT_EQ(log, "");
}

TEST_F(Texts, ADamagedPackLosesOnlyWhatIsDamaged) {
  // A value begins after the first equals sign, and the later of two equal keys wins. The blank
  // line counts too, so the damaged lines are 3 and 4. The literal is split after \xFF because the
  // b would otherwise be read as another hex digit.
  readTexts(
      "\xEF\xBB\xBF"
      "first=1=1\r\n\r\nno equals sign\n=no key\n twice =old\ntwice=new\nbroken=a\xFF"
      "b\nlast=end");
  EXPECT_EQ(texts("first"), "1=1");
  EXPECT_EQ(texts("twice"), "new");
  EXPECT_EQ(texts("broken"),
            "a\uFFFD"
            "b");
  EXPECT_EQ(texts("last"), "end");
  EXPECT_NE(log.find("line 3"), log.npos);
  EXPECT_NE(log.find("line 4"), log.npos);
}

TEST_F(Texts, AMissingKeyIsLoggedOnce) {
  readTexts("");
  EXPECT_EQ(texts("gone", 1), "");
  EXPECT_EQ(texts("gone"), "");
  EXPECT_EQ(log, "-------------语言包中未找到gone对应的配置信息---------------------\n");
}

TEST_F(Texts, DescriptionsAreReadWholeOrNotAtAll) {
  DescriptionFile file{{{"10059", "规则\\n"}, {"10060", "old"}, {"10060", "new"}}};
  ByteWriter out;
  out.record(file);
  readDescriptions(out.bytes());
  EXPECT_EQ(descriptions("10059"), "规则\\n");
  EXPECT_EQ(descriptions("10060"), "new");
  EXPECT_EQ(descriptions("1"), "");
  // With the last byte missing, nothing is taken over, and the entries of the earlier call are
  // gone as well.
  readDescriptions(std::string_view(out.bytes()).substr(0, out.bytes().size() - 1));
  EXPECT_EQ(descriptions("10059"), "");
}

TEST_F(Texts, StagesAreCountedInSteps) {
  readTexts("common.btnlabel45=阶\ncommon.btnlabel68=星");
  EXPECT_EQ(stageText(3), "一阶3星");
  EXPECT_EQ(stageText(4), "二阶1星");
  // Three stars make a stage: 44 / 3 + 1 = 15 and 44 % 3 + 1 = 3.
  EXPECT_EQ(stageText(45), "十五阶3星");
  EXPECT_EQ(stageText(0), "");
  EXPECT_EQ(stageText(2147483647), "715827883阶1星");  // a server may send any number
}

TEST_F(Texts, LargeAmountsAreWrittenInTenThousands) {
  readTexts("common.btnlabel44=万");
  EXPECT_EQ(amountText(9999), "9999");
  EXPECT_EQ(amountText(10000), "1万");
  // Decimals are cut off, not rounded: 1.9999 becomes 1.9.
  EXPECT_EQ(amountText(19999), "1.9万");
  EXPECT_EQ(amountText(19999, 0), "1万");
  EXPECT_EQ(amountText(10001, ALL_DECIMALS), "1.0001万");
  EXPECT_EQ(amountText(10000, ALL_DECIMALS, Shorten::aboveTenThousand), "10000");
  EXPECT_EQ(amountText(500, ALL_DECIMALS, Shorten::always), "0.05万");
  EXPECT_EQ(amountText(20000, ALL_DECIMALS, Shorten::never), "20000");
}

TEST(Markup, EscapedNamesAreRestored) {
  std::string name = "{5$1[0xff]#01} 龙";
  std::string escaped = escapeMarkup(name);
  EXPECT_EQ(escaped.find_first_of("{}$[]#"), escaped.npos);
  EXPECT_EQ(unescapeMarkup(escaped), name);
  EXPECT_EQ(escapeMarkup("龙 Long"), "龙 Long");
}

TEST(Split, LeavesOutEmptyPiecesAndThoseThatAreNoNumbers) {
  using List = std::vector<std::string>;
  using Numbers = std::vector<int64_t>;
  EXPECT_EQ(splitString("a,,b,", ","), (List{"a", "b"}));
  EXPECT_EQ(splitString(",", ","), List{});
  EXPECT_EQ(splitString("1|2#3", "|#"), (List{"1", "2", "3"}));
  // The last number is 2^53 + 1, which a double cannot hold, so a detour through floating point
  // would show here.
  EXPECT_EQ(splitStringToInt("1,x, -3 ,2.9,9007199254740993", ","), (Numbers{1, -3, 2, 9007199254740993}));
  EXPECT_EQ(changeStrToPoint("10,20"), (Point{10, 20}));
  EXPECT_EQ(changeStrToPoint("10,20,30"), Point());
  EXPECT_EQ(changeStrToPointList("1,2|3,4"), (std::vector<Point>{{1, 2}, {3, 4}}));
  EXPECT_EQ(changeStrToIntList("1,2|3,4"), (std::vector<Numbers>{{1, 2}, {3, 4}}));
  EXPECT_EQ(changeStrToIntList(""), std::vector<Numbers>{});
  // The semicolon separates the outer lists and the bar their entries. Only an entry with a comma
  // becomes numbers, so "3" stays text until numbersOf reads it.
  EXPECT_EQ(changeStr1("a|1,2;3"), (std::vector<std::vector<TextOrNumbers>>{{"a", Numbers{1, 2}}, {"3"}}));
  EXPECT_EQ(numbersOf("3"), Numbers{3});
  // A plus sign and escapes without two hex digits stay as they are.
  EXPECT_EQ(unescape("1%E5%8C%BA+%5f%zz%4"), "1区+_%zz%4");
}

TEST(Paths, LeadToTheFiles) {
  EXPECT_EQ(paths::getUIJson("loginView"), "res/GameUI_vlmr/loginView.ExportJson");
  EXPECT_EQ(paths::getPlatFromPath("", "logo.png"), "res/image/platForm/default/logo.png");
  EXPECT_EQ(paths::getMapPiecePath("city", 3, 7), "res/image/map/city/3_7.jpg");
  EXPECT_EQ(paths::getEffectPicPath(12, 10), "7_12_1009");
}
