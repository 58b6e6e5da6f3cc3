/*
 * Checks how table text splits into entries at bars and fields at commas, with entries like "7"
 * dropped.
 */
#include "data/static/hero/property_info.h"

#include <gtest/gtest.h>

TEST(TableLists, SkipEntriesWithFewerThanTwoParts) {
  EXPECT_EQ(parseProperty("1001,50|7|12,2.5,1"), (std::vector<PropertyInfo>{{1001, 50, -1}, {12, 2.5, 1}}));
  // Text that is no number reads as 0, and a third field of 2 does not count as true.
  EXPECT_EQ(parseGoodsTemplate("200,5,1|300,2|x,1|4,6,2,1"),
            (std::vector<GoodsEntry>{{200, 5, true, 0}, {300, 2, false, 0}, {0, 1, false, 0}, {4, 6, false, 1}}));
  EXPECT_TRUE(parseProperty("").empty());
}
