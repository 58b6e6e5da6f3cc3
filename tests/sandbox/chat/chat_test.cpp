/*
 * Follows private messages, team invitations and public notices from the server to the clients.
 * The private chat tests log heroes in and out to see what is repeated, while the notice test
 * queues achievements and moves the clock to the hours at which bosses are announced. Old messages
 * are dropped before a check wherever they could hide the expected one.
 */
#include "protocol/chat.h"

#include "data/static/people/channel_type.h"
#include "protocol/notices.h"
#include "protocol/system.h"
#include "protocol/team.h"
#include "sandbox/chat/talk.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

TEST_F(SmallWorldTest, AMessageToAFriendWhoHasJustLeftIsAnsweredWithAHint) {
  FakePlayer anna(clock, "anna", "安娜");
  // Only the id outlives this statement; the player object is destroyed and bo is offline.
  int64_t boId = FakePlayer(clock, "bo", "阿波").id;
  clock.advance(100);
  anna.dropMessages();
  anna.send(MessageType::CHAT, {.channel = ChannelType::PRIVATE, .userId = boId, .message = "在吗"});
  anna.expect(MessageType::SYS_MESS);
}

TEST_F(SmallWorldTest, WhatAPlayerHasNotAnsweredComesAgainAfterAChangeOfHero) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto enterAs = [&](int64_t heroId) {
    anna.login("anna");
    anna.dropMessages();
    anna.send(MessageType::ACCOUNT_SELECT, {heroId});
    anna.expect(MessageType::LOGIN);
  };
  auto hears = [&] { return anna.receive(MessageType::CHAT).value_or(Chat{}).message; };
  bo.send(MessageType::CHAT, {.channel = ChannelType::PRIVATE, .userId = anna.id, .message = "在吗"});
  bo.send(MessageType::TEAM_INVITE, {1, "安娜"});
  EXPECT_EQ(hears(), "在吗");
  // Entering again as the same hero must not repeat the line. Entering as another hero in between
  // does bring it back, together with the invitation, until anna answers.
  enterAs(anna.id);
  EXPECT_EQ(hears(), "") << "the client still shows the line";
  int64_t otherId = anna.enter("anna", "安妮").value().userId;
  enterAs(anna.id);
  EXPECT_EQ(hears(), "在吗");
  EXPECT_EQ(anna.expect(MessageType::TEAM_RESPONSE).userId, bo.id);
  anna.send(MessageType::CHAT, {.channel = ChannelType::PRIVATE, .userId = bo.id, .message = "在"});
  enterAs(otherId);
  enterAs(anna.id);
  EXPECT_EQ(hears(), "") << "the player has answered";
}

TEST_F(TrialServerTest, EverybodyHearsOfAchievementsAndOfSeveralInARowOnlyTheLast) {
  using namespace NoticeCode;
  constexpr int MAP = 2101, HOUR = sandbox::World::SECONDS_PER_HOUR;
  auto receiveNotice = [this] { return anna.expect(MessageType::PLAYER_NOTICE, 40'000); };
  // Bo's stage 4 is still waiting when stage 7 is added, so it is replaced. What remains is cai
  // with 4 and then bo with 7.
  for (auto [hero, stage] : {std::pair{&bo, 4}, {&cai, 4}, {&bo, 7}})
    world.talk.announceLater(*world.hero(hero->id), {.code = riderStage, .templateId = stage});
  for (auto [hero, stage] : {std::pair{&cai, 4}, {&bo, 7}}) {
    auto news = receiveNotice();
    EXPECT_EQ(std::pair(news.player.userId, news.templateId), std::pair(hero->id, stage));
  }
  advanceTo(11 * HOUR);
  EXPECT_TRUE(receiveNotice().code) << "bots achieve something too";

  for (auto& [id, boss] : world.openZone(MAP)->monsters) world.callHook(&sandbox::Feature::onMonsterKilled, boss, *world.player(bo.id));
  EXPECT_EQ(receiveNotice().code, worldBossBeKill);
  for (auto [minutes, code] : {std::pair{10, worldBossInTen}, {5, worldBossInFive}, {0, worldBossFlesh}}) {
    // Stops one second early, so that the notice is still to come after the queue is emptied. For
    // ten minutes before 14:00 that is second 50400 - 600 - 1 = 49799 of the day.
    advanceTo(14 * HOUR - minutes * 60 - 1);
    anna.dropMessages();
    EXPECT_EQ(receiveNotice().code, code);
  }
}

}  // namespace
