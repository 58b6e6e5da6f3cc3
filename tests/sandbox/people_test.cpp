/*
 * Checks what passes between players: letters, gifts of gold, friendship, private and team chat,
 * and teams. Each test builds its heroes on one shared simulated clock, sends requests as a client
 * would, and reads the answers from the connection of the player concerned. Server state is
 * changed directly only to prepare a situation or to read a result. Messages wait in a player's
 * queue until they are read, so the order of send, expect and dropMessages is part of each test.
 */
#include "data/static/goods/box_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/people/channel_type.h"
#include "protocol/friends.h"
#include "protocol/hero.h"
#include "protocol/mail.h"
#include "protocol/system.h"
#include "protocol/team.h"
#include "protocol/welfare.h"
#include "sandbox/chat/talk.h"
#include "sandbox/friends/friends.h"
#include "tests/sandbox/fake_player.h"
#include "tests/sandbox/small_world.h"
#include "tests/support/items.h"

namespace {

// Base classes are constructed before members, so SmallWorld is in place before the game is built
// on it.
struct People : testing::Test, SmallWorld {
  sandbox::Sandbox game;
  Clock clock{game};
  // Leaves the maps to the heroes of the test. The roster of bots still exists, and a test below
  // takes a name from it.
  People() { game.world.bots.botsPerMap = 0; }
};

TEST_F(People, WhatTheBagCannotHoldWaitsInTheMailUntilItIsCollected) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  // The size is set to the number of items already owned, so that a large gift has to overflow.
  player.hero.bagSize = static_cast<int>(player.hero.items.size());
  game.world.give(player, {{SWORD, 500}});
  auto first = anna.expect(MessageType::LETTER_UPDATE).letters.at(0);
  game.world.give(player, {{SWORD, 10}});
  auto letter = anna.expect(MessageType::LETTER_UPDATE).letters.at(0);
  // Equal ids mean that the second gift was added to the waiting letter. The count is compared
  // with the first letter, because the bag may have taken some of the 500 itself.
  EXPECT_EQ(std::pair(letter.letterId, letter.goods.at(0).count), std::pair(first.letterId, first.goods.at(0).count + 10));
  auto collect = [&](int room) {
    player.hero.bagSize += room;
    anna.send(MessageType::LETTER_ATTACH_RECEIVE, {letter.letterId});
    anna.send(MessageType::LETTER_DELETE_ONE, {letter.letterId});
    return anna.expect(MessageType::LETTER_DELETE_ONE).isDeleted;
  };
  // Room for two swords empties the letter only in part, and a letter that still holds goods must
  // survive the request to delete it.
  EXPECT_EQ(collect(2), 0);
  EXPECT_EQ(anna.expect(MessageType::LETTER_UPDATE).letters.at(0).goods.at(0).count, letter.goods.at(0).count - 2);
  EXPECT_EQ(collect(600), 1);
  int64_t swords = game.world.countOwned(player.hero, SWORD);
  // The letter is gone by now, so asking again must add nothing to what the hero owns.
  collect(0);
  EXPECT_GE(swords, 500);
  EXPECT_EQ(game.world.countOwned(player.hero, SWORD), swords);
}

TEST_F(People, AHeroIsFoundByNameEvenIfABotHasTheSameName) {
  std::string name = game.world.bots.roster()[0].name;
  // The hero is only created in the store and never logs in, so the search must cover stored
  // heroes and prefer them to a bot.
  auto* hero = game.world.store.create("anna", 1, name, Career{1}, 0);
  EXPECT_EQ(game.world.heroNamed(name), hero);
}

TEST_F(People, TreasureBoxesThatDoNotFitIntoTheStoreComeByLetter) {
  constexpr int STORE_SIZE = 10;
  GoodsTemplateInfo box;
  box.templateId = WOODEN_BOX;
  box.categoryId = CategoryType::BOX_TYPES;
  // The box needs a row in both tables, one as goods and one as a box, under the same id.
  fill(*allTemplates::goodsTemplateList, {box});
  fill(*allTemplates::boxTemplateList, {{.id = box.templateId}});
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  player.level = NewModuleLevelConfig::boxLevel;
  auto killBoss = [&] { game.world.reportDeed(player, {sandbox::Deed::bossKilled}); };
  // Ten kills bring ten boxes, which just fill the store, so no letter may come yet.
  for (int boss = 1; boss <= STORE_SIZE; ++boss) killBoss();
  EXPECT_FALSE(anna.receive(MessageType::LETTER_UPDATE, 100));
  // The eleventh box opens a letter, and the twelfth must raise the count in that same letter to 2
  // instead of starting another one.
  for (int boxesInLetter : {1, 2}) {
    killBoss();
    auto letters = anna.expect(MessageType::LETTER_UPDATE).letters;
    ASSERT_EQ(letters.size(), 1u);
    EXPECT_EQ(letters[0].letterId, 1);
    EXPECT_EQ(letters[0].goods.at(0).count, boxesInLetter);
  }
}

TEST_F(People, NobodyBecomesAFriendWithoutARequestAndOnlyFriendsGetGold) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto& giver = game.world.player(anna.id)->hero;
  giver.level = 55;
  giver.gold = 100;
  auto give = [&](int gold) {
    anna.send(MessageType::LETTER_SEND, {1, gold, "阿波"});
    return anna.expect(MessageType::LETTER_SEND).success;
  };
  // Bo has never asked, so this answer must not make the two friends, and the gift that follows is
  // refused.
  anna.send(MessageType::FRIEND_ACCEPT, {bo.id, true});
  EXPECT_EQ(give(50), 0);
  game.world.feature<sandbox::Friends>().befriend(anna.id, bo.id);
  // With 100 gold in her purse, -50 would take gold from the friend, 49 is too small a gift, and
  // 101 is more than she owns.
  for (int wrong : {-50, 49, 101}) EXPECT_EQ(give(wrong), 0);
  EXPECT_EQ(give(60), 1);
  EXPECT_EQ(giver.gold, 40);
  EXPECT_EQ(anna.expect(MessageType::UPDATE_SELF_MONEY).payValue, 0) << "a gift earns no rewards for spending";
  EXPECT_EQ(bo.expect(MessageType::LETTER_UPDATE).letters.at(0).gold, 60);
  giver.server = sandbox::TRIAL_SERVER;
  giver.gold = 300;
  EXPECT_EQ(give(50), 0) << "free gold stays on the trial server";
  // The packet is paid for, which lowers 300 gold to 100, but bo plays on another server and must
  // not hear of it.
  anna.send(MessageType::RED_PACKET_INFO, {RedPacketRequest::world, 1});
  EXPECT_FALSE(bo.receive(MessageType::RED_PACKET_INFO));
  EXPECT_EQ(giver.gold, 100);
}

TEST_F(People, AMessageToAFriendWhoHasJustLeftIsAnsweredWithAHint) {
  FakePlayer anna(clock, "anna", "安娜");
  // The FakePlayer is a temporary that is destroyed at the end of this line, so bo leaves at once
  // and only the id remains.
  int64_t boId = FakePlayer(clock, "bo", "阿波").id;
  clock.advance(100);
  anna.dropMessages();
  anna.send(MessageType::CHAT, {.channel = ChannelType::PRIVATE, .userId = boId, .message = "在吗"});
  anna.expect(MessageType::SYS_MESS);
}

TEST_F(People, WhatAPlayerHasNotAnsweredComesAgainAfterAChangeOfHero) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  // Logs in to the account again and then selects a hero. What arrives before the selection is
  // dropped, so a test hears only what the selected hero is told.
  auto enterAs = [&](int64_t heroId) {
    anna.login("anna");
    anna.dropMessages();
    anna.send(MessageType::ACCOUNT_SELECT, {heroId});
    anna.expect(MessageType::LOGIN);
  };
  // Gives an empty text if no chat message comes.
  auto hears = [&] { return anna.receive(MessageType::CHAT).value_or(Chat{}).message; };
  bo.send(MessageType::CHAT, {.channel = ChannelType::PRIVATE, .userId = anna.id, .message = "在吗"});
  bo.send(MessageType::TEAM_INVITE, {1, "安娜"});
  EXPECT_EQ(hears(), "在吗");
  enterAs(anna.id);
  EXPECT_EQ(hears(), "") << "the client still shows the line";
  // The account gets a second hero here, and entering with that hero is the change after which the
  // unanswered line and the invitation must be sent again.
  int64_t otherId = anna.enter("anna", "安妮").value().userId;
  enterAs(anna.id);
  EXPECT_EQ(hears(), "在吗");
  EXPECT_EQ(anna.expect(MessageType::TEAM_RESPONSE).userId, bo.id);
  anna.send(MessageType::CHAT, {.channel = ChannelType::PRIVATE, .userId = bo.id, .message = "在"});
  // The detour through the other hero is needed, because returning as the same hero would bring no
  // line in any case.
  enterAs(otherId);
  enterAs(anna.id);
  EXPECT_EQ(hears(), "") << "the player has answered";
}

TEST_F(People, AFriendHearsOfANewLevel) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  game.world.feature<sandbox::Friends>().befriend(anna.id, bo.id);
  // Becoming friends already sends an update; its level is the one to compare with, and reading it
  // leaves the queue free for the next update.
  int before = anna.expect(MessageType::FRIEND_UPDATE).level;
  game.world.give(*game.world.player(bo.id), {sandbox::experience(100'000)});
  EXPECT_GT(anna.expect(MessageType::FRIEND_UPDATE).level, before);
}

TEST_F(People, ATeamCanBeFoundedJoinedAndDisbandedAndItsChatIsPrivate) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波"), cai(clock, "cai", "小蔡");
  anna.send(MessageType::TEAM_CREATE);
  clock.advance(100);
  bo.send(MessageType::TEAM_NOFULL_INFO);
  // Inviting the leader of a listed team serves as a request to join it. Anna's yes goes to the id
  // named in the TEAM_RESPONSE that reaches her.
  bo.send(MessageType::TEAM_INVITE, {1, bo.expect(MessageType::TEAM_NOFULL_INFO).teams.at(0).nick});
  anna.send(MessageType::TEAM_RESPONSE, {true, anna.expect(MessageType::TEAM_RESPONSE).userId});
  EXPECT_EQ(bo.expect(MessageType::TEAM_UPDATE).leaderId, anna.id);

  cai.send(MessageType::TEAM_RESPONSE, {true, anna.id});  // anna has not invited cai
  bo.send(MessageType::TEAM_KICK, {anna.id});             // bo is not the leader
  // An update would show that one of the two forbidden requests had changed the team.
  EXPECT_FALSE(bo.receive(MessageType::TEAM_UPDATE));
  bo.send(MessageType::CHAT, {.channel = ChannelType::TEAM, .message = "走"});
  EXPECT_EQ(anna.expect(MessageType::CHAT).message, "走");
  EXPECT_FALSE(cai.receive(MessageType::CHAT));

  anna.send(MessageType::TEAM_DISBAND);
  // A member learns of the end of the team by finding its own id among those who left.
  EXPECT_EQ(bo.expect(MessageType::TEAM_UPDATE).leftIds, std::vector{bo.id});
  cai.send(MessageType::TEAM_NOFULL_INFO);
  EXPECT_TRUE(cai.expect(MessageType::TEAM_NOFULL_INFO).teams.empty());
}

}  // namespace
