/*
 * Checks names and chat messages against word lists that are packed and read back like a table.
 * The fixture writes the lists to bytes, and initData fills the filter from them.
 */
#include <gtest/gtest.h>

#include "data/model/people/word_filters_info.h"
#include "data/static/people/word_filter_lists.h"

namespace {
struct WordFilter : testing::Test {
  WordFiltersInfo filter;
  WordFilter() {
    // The third list has character numbers: 33-47 includes "!", and 12288 is the wide blank. Empty
    // entries must match nothing, or "Anna" would be refused.
    WordFilterLists lists{"客服,GM,,", "外挂,so so", "33-47,12288," + std::string(200, ',')};
    ByteWriter out;
    out.record(lists);
    filter.initData(ByteReader(out.bytes()));
  }
};
}  // namespace

TEST_F(WordFilter, RefusesNames) {
  // Case matters, so "gm" passes. The last two names are incomplete UTF-8.
  for (auto [name, good] : {std::pair{"沈听澜", true},
                            {"Anna", true},
                            {"", true},
                            {"小GM", false},
                            {"gm", true},
                            {"卖外挂的", false},
                            {"a!", false},
                            {"云　雀", false},
                            {"笑\xF0\x9F\x98\x80", false},
                            {"\xE4\xBA", false},
                            {"\x80", false}})
    EXPECT_EQ(filter.checkName(name), good) << name;
}

TEST_F(WordFilter, FindsWordsWithBlanksBetweenTheirLetters) {
  EXPECT_EQ(filter.filtChat("有 外　挂\n吗, soso"), "有**吗,**");
  // Only the pair in the middle is a word. The outer letters that remain are not joined and
  // searched again.
  EXPECT_EQ(filter.filtChat("外外挂挂"), "外**挂");
  EXPECT_EQ(filter.filtChat(" how are\nyou "), "how are you");
  EXPECT_EQ(filter.filtChat(" \n　\t\u1680\u2800\u3164\u200D\uFEFF"), "");
  EXPECT_EQ(filter.filtChat("　好 　\n　\u2003【系统】"), "好 【系统】");
}

TEST(WordFilterTable, AllowsEverythingIfItIsShortOrBroken) {
  WordFiltersInfo filter;
  // The length is given because the bytes contain zeros.
  filter.initData(ByteReader(std::string_view("\1\0\0\0", 4)));
  std::string broken(200, '\xFF');
  filter.initData(ByteReader(broken));
  EXPECT_TRUE(filter.checkName("GM!"));
}
