/*
 * Drives the mailbox through a player's connection: goods that overflow the bag become a letter,
 * letters with equal text merge, and old letters are cleared when a hero comes back. The first
 * test talks to a running world through a FakePlayer, while the other two write letters to a hero
 * who is away and read what arrives after comeBackAfter.
 */
#include "protocol/mail.h"

#include "tests/sandbox/returning_hero_test.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/support/items.h"

namespace {

TEST_F(SmallWorldTest, WhatTheBagCannotHoldWaitsInTheMailUntilItIsCollected) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  player.hero.bagSize = static_cast<int>(player.hero.items.size());
  game.world.give(player, {{SWORD, 500}});
  auto first = anna.expect(MessageType::LETTER_UPDATE).letters.at(0);
  game.world.give(player, {{SWORD, 10}});
  auto letter = anna.expect(MessageType::LETTER_UPDATE).letters.at(0);
  // Compared with the first count and not with 500, because the bag may have taken part of the
  // gift. The ten new swords must join the same letter.
  EXPECT_EQ(std::pair(letter.letterId, letter.goods.at(0).count), std::pair(first.letterId, first.goods.at(0).count + 10));
  auto collect = [&](int room) {
    player.hero.bagSize += room;
    anna.send(MessageType::LETTER_ATTACH_RECEIVE, {letter.letterId});
    anna.send(MessageType::LETTER_DELETE_ONE, {letter.letterId});
    return anna.expect(MessageType::LETTER_DELETE_ONE).isDeleted;
  };
  // Two new slots take two swords, so the letter still holds goods and must not be deleted.
  EXPECT_EQ(collect(2), 0);
  EXPECT_EQ(anna.expect(MessageType::LETTER_UPDATE).letters.at(0).goods.at(0).count, letter.goods.at(0).count - 2);
  EXPECT_EQ(collect(600), 1);
  int64_t swords = game.world.countOwned(player.hero, SWORD);
  // Repeats both requests for a letter that is already gone; no sword may be handed out twice.
  collect(0);
  EXPECT_GE(swords, 500);
  EXPECT_EQ(game.world.countOwned(player.hero, SWORD), swords);
}

TEST_F(ReturningHeroTest, OnlyLettersWithTheSameTextAreMerged) {
  for (auto* words : {"第一名", "第二名", "第一名"}) world.mail(id, {"榜", words, {{STRENGTH_STONE, 1}}, true});
  comeBackAfter(0);
  EXPECT_EQ(anna->expect(MessageType::LETTER_UPDATE).letters.size(), 3u)
      << "the two equal letters are merged; the third letter is the welcome";
}

TEST_F(ReturningHeroTest, OldLettersAreKeptForAPlayerWhoWasAwayAndDeletedOtherwise) {
  // 150 letters do not fit into one message of at most 100, so the helper below reads until no
  // further message comes.
  constexpr int MANY = 150;
  auto letters = [&] {
    int count = 0;
    while (auto update = anna->receive(MessageType::LETTER_UPDATE, 200)) {
      EXPECT_LE(update->letters.size(), 100u) << "a message has at most 100 letters";
      count += static_cast<int>(std::ranges::count(update->letters, "旧信", &LetterRecord::title));
    }
    return count;
  };
  for (int i = 0; i < MANY; ++i) world.mail(id, {"旧信", std::to_string(i), {}});
  comeBackAfter(60);
  EXPECT_EQ(letters(), MANY);
  for (int week = 0; week < 6; ++week) comeBackAfter(6);
  EXPECT_EQ(letters(), 0);
}

}  // namespace
