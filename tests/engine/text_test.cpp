#include "engine/base/text.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/chance.h"
#include "engine/base/md5.h"

TEST(Text, CountsAndCutsByCharacters) {
  EXPECT_EQ(utf8::length("a剑b𠀀"), 4);
  EXPECT_EQ(utf8::substring("a剑b𠀀", 1, 2), "剑b");
  EXPECT_EQ(utf8::substring("a剑b𠀀", 3), "𠀀");
  EXPECT_EQ(utf8::substring("剑", 5, 1), "");
}

TEST(Text, BrokenBytesAreReplacedOneByOne) {
  struct {
    const char* from;
    const char* to;
  } cases[] = {
      {"plain text 剑 of good bytes", "plain text 剑 of good bytes"},
      {"\x80"
       "a",
       "\uFFFDa"},                                                       // a continuation byte without its first byte
      {"\xC0\xAF", "\uFFFD\uFFFD"},                                      // a longer encoding than needed
      {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},                            // half of a surrogate pair
      {"12345678\xF4\x90\x80\x80", "12345678\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond the last Unicode character
      {"\xE5\x89", "\uFFFD\uFFFD"},                                      // a character that is cut off
  };
  for (auto& one : cases) EXPECT_EQ(utf8::replaceInvalid(one.from), one.to);
  std::string text;
  for (char32_t c : {U'a', U'é', U'剑', U'𠀀', char32_t{0xD800}}) utf8::append(text, c);
  EXPECT_EQ(text, "aé剑𠀀\uFFFD");
}

TEST(Text, PlaceholdersTakeTheirValuesInOrder) {
  EXPECT_EQ(formatText("%s has %d%% of %s", "剑", 50, 9007199254740993), "剑 has 50% of 9007199254740993");
  EXPECT_EQ(formatText("%s|%s", "%s"), "%s|");  // a placeholder in a value is kept; one without a value is removed
  EXPECT_EQ(formatText("100% sure %", 1), "100% sure %");
  EXPECT_EQ(formatText("%s %s %s %s", 0.1, 2.0, 1.0 / 3, -0.0), "0.1 2 0.33333333333333 0");
}

TEST(Text, Md5) {  // examples from RFC 1321, of one and of two blocks
  const std::pair<const char*, const char*> CASES[] = {
      {"", "d41d8cd98f00b204e9800998ecf8427e"},
      {"message digest", "f96b697d7cb7938d525a2f31aaf161d0"},
      {"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", "d174ab98d277d9f5a5611c2c9f419d9f"},
      {"12345678901234567890123456789012345678901234567890123456789012345678901234567890", "57edf4a22be3c955ac49da2e2107b67a"}};
  for (auto [text, digest] : CASES) EXPECT_EQ(md5(text), digest) << text;
}

TEST(Chance, IsEvenIncludesBothEndsAndFollowsItsSeed) {
  chance::seed(7);
  int counts[3] = {};
  for (int i = 0; i < 3000; ++i) ++counts[chance::integer(-1, 1) + 1];
  for (int count : counts) EXPECT_NEAR(count, 1000, 150);
  for (int i = 0; i < 1000; ++i) EXPECT_LT(std::abs(chance::fraction() - 0.5), 0.5000001);
  chance::integer(INT64_MIN, INT64_MAX);
  EXPECT_EQ(chance::integer(5, 5), 5);
  chance::seed(7);
  auto first = chance::integer(0, 1 << 30);
  chance::seed(7);
  EXPECT_EQ(chance::integer(0, 1 << 30), first);
}
