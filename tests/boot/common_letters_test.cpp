/*
 * Checks the ranking: 剑 occurs three times, 刀 twice, and spaces are left out.
 */
#include "boot/common_letters.h"

#include <gtest/gtest.h>

TEST(CommonLetters, AreTheCommonest) { EXPECT_EQ(mostFrequentCharacters("刀 剑弓 剑x刀 剑", 2), "剑刀"); }
