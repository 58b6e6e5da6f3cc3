/*
 * Plays through the small test world as a client would and checks the server's messages. One hero
 * takes a quest, fights, grows and logs in again; shorter tests cover repeated taps, counted
 * requests and impossible ones. Messages of a type are read in the order they came, so a test
 * drops the old ones where it wants to see just the next answer.
 */
#include "protocol/hero.h"
#include "protocol/items.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "protocol/team.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldTest, AHeroTakesAQuestWinsAndGrows) {
  FakePlayer anna(clock, "anna", "安娜");
  EXPECT_EQ(anna.mapId, CITY);
  anna.send(MessageType::TASK_ACCEPT, {QUEST});
  EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.at(0).needCounts, "3");

  anna.walk({{980, 100}, {1060, 100}, {1800, 200}});  // through the gap in the wall
  ASSERT_TRUE(anna.enterMap(TO_MEADOW));
  EXPECT_EQ(anna.mapId, MEADOW);
  anna.walk({{600, 500}});
  anna.enterMap(-1);  // enters again, to get all monsters around in one message
  auto hares = anna.receive(MessageType::MAP_MONSTER_INFO_UPDATE);
  ASSERT_TRUE(hares);
  ASSERT_GE(hares->monsters.size(), 3u);
  // left is both the index of the hare and the number still needed after its death: 3 falls to 2,
  // 1, 0.
  for (int left : {2, 1, 0}) {
    auto& hare = hares->monsters[left];
    anna.walk({{hare.x, hare.y}});
    EXPECT_TRUE(anna.killMonster(hare, HARE_TYPE, CUT));
    auto quest = anna.receive(MessageType::TASK_UPDATE);
    ASSERT_TRUE(quest);
    EXPECT_EQ(quest->tasks.at(0).needCounts, std::to_string(left));
  }
  auto drops = anna.receive(MessageType::TARGET_DROPITEM_ADD);
  ASSERT_TRUE(drops);
  // Done only after the drops have been read, so that the money message below is the one for
  // picking up.
  anna.dropMessages();
  anna.send(MessageType::PLAYER_GET_DROPITEM, {drops->drops[0].dropId});
  EXPECT_TRUE(anna.receive(MessageType::TARGET_DROPITEM_REMOVE));
  EXPECT_GT(anna.expect(MessageType::UPDATE_SELF_MONEY).copper, 1000);

  EXPECT_TRUE(anna.handIn(QUEST));
  int swordAt = 0;
  auto gained = anna.expect(MessageType::ITEM_PLACE_UPDATE);
  for (auto& place : gained.slots)
    if (place.goods.templateId == SWORD) swordAt = place.goods.position;
  EXPECT_EQ(anna.expect(MessageType::UPDATE_PLAYER_LEVEL).level, 2);
  int before = anna.expect(MessageType::UPDATE_USER_INFO).attack;
  anna.send(MessageType::GOODS_FUSION, {swordAt});
  EXPECT_EQ(anna.expect(MessageType::UPDATE_USER_INFO).attack, before + 50);
  // This update is older than the one for the sword; a wait of 0 takes what is already there.
  EXPECT_EQ(anna.expect(MessageType::PLAYER_STYLE_UPDATE, 0).look.styles.size(), 0u) << "the hero wears nothing yet";
  EXPECT_EQ(anna.expect(MessageType::PLAYER_STYLE_UPDATE).look.styles.at(0).id, SWORD);

  FakeClient again(clock);  // a login from another device
  again.send(MessageType::ACCOUNT_LOGIN, reconnectRequest(anna.id));
  auto login = again.receive(MessageType::LOGIN);
  ASSERT_TRUE(login);
  EXPECT_EQ(login->mapId, MEADOW);
  EXPECT_EQ(login->self.detail.figure.level, 2);
  EXPECT_EQ(login->self.detail.attack, before + 50);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(SmallWorldTest, ASecondQuickTapIsRefusedWithoutAMessage) {
  FakePlayer anna(clock, "anna", "安娜");
  // The first quit ends the team just created, and its answers are dropped; the second comes after
  // the given time. After 150 ms it is refused with an empty text, after 1000 ms it is handled and
  // finds no team.
  auto answerAfter = [&](int64_t between) {
    anna.send(MessageType::TEAM_CREATE);
    anna.send(MessageType::TEAM_QUIT);
    clock.advance(between);
    anna.dropMessages();
    anna.send(MessageType::TEAM_QUIT);
    return anna.expect(MessageType::SYS_MESS, 200).text;
  };
  EXPECT_EQ(answerAfter(150), "") << "a refusal without text releases the button";
  EXPECT_EQ(answerAfter(1000), "你还没有队伍");
}

TEST_F(SmallWorldTest, ARequestCountsAsADeedUnlessItsSenderIsRefused) {
  constexpr ClientMessage<NoFields> REQUEST(MessageType::SYS_MESS);  // clients do not send it, so no server feature handles it
  // A copy, so the template in the list stays as it is until fill puts the changed one there.
  auto quest = *allTemplates::taskTemplateList->getTemplate(QUEST);
  quest.taskMissions[0].condition = TaskStaticInfo::C_FILLCOUNT;
  quest.taskMissions[0].data = {{REQUEST, 9}};
  fill(*allTemplates::taskTemplateList, {quest});
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  int64_t refusedId = 0;
  // anna is the sender each time, but the one refused is whoever refusedId names: refusing her
  // keeps the count at 9, refusing bo lets it fall to 8.
  game.world.requests.on(REQUEST, [&](sandbox::Player&) { game.world.refuse(*game.world.player(refusedId), "不行"); });
  anna.send(MessageType::TASK_ACCEPT, {QUEST});
  auto missingAfterRefusalOf = [&](const FakePlayer& refused) {
    refusedId = refused.id;
    anna.send(REQUEST);
    clock.advance(100);
    return game.world.player(anna.id)->hero.quests.at(QUEST).remaining.at(0);
  };
  EXPECT_EQ(missingAfterRefusalOf(anna), 9);
  EXPECT_EQ(missingAfterRefusalOf(bo), 8);
}

TEST_F(SmallWorldTest, ImpossibleRequestsAreComplainedAbout) {
  FakePlayer anna(clock, "anna", "安娜");
  // 900 is too far for one step; 100 is slow enough but leads through the wall.
  auto step = [&](int distance) { anna.send(MessageType::PLAYER_MOVE_STEP, {{anna.place.x + distance, anna.place.y}, 0}); };
  // type_identity_t takes the request out of deduction, so Request comes from the message type and
  // the cases can pass plain braces.
  auto send = [&]<class Request>(ClientMessage<Request> type, const std::type_identity_t<Request>& request) {
    // type and request are copied because the function runs later, when the parameters are gone.
    return [&anna, type, request] { anna.send(type, request); };
  };
  struct Case {
    const char* complaint;
    std::function<void()> sin;
  };
  const Case cases[] = {
      {"is faster than it can be", [&] { step(900); }},
      {"walks through a wall", [&] { step(100); }},
      {"takes gate 1, which is not there", send(MessageType::MAP_ENTER, {TO_MEADOW})},
      {"travels to map 5, which is not there", send(MessageType::JUMP_MAP, {5})},
      {"strikes with skill 7, which it has not learned", send(MessageType::PLAYER_ATTACK, AttackRequest{1, 11, 7, 0, 0})},
      {"uses what is not in its bag", send(MessageType::GOODS_USE, {1})},
      {"puts something where it does not belong", send(MessageType::GOODS_MOVE, {30, 5, 1})},
      {"sells what it cannot sell", send(MessageType::GOODS_SELL, {30, 1})},
      {"takes quest 9, which does not exist", send(MessageType::TASK_ACCEPT, TaskRequest{9})},
      {"hands in quest 1, which it does not have", send(MessageType::TASK_SUBMIT, {QUEST})},
  };
  for (auto& one : cases) {
    // Each case starts with an empty list and a new entry to the map, so exactly its own complaint
    // has to be left.
    game.complaints.lines.clear();
    anna.enterMap(-1);
    one.sin();
    clock.advance(100);
    EXPECT_EQ(game.complaints.lines, std::vector<std::string>{std::string("安娜 ") + one.complaint});
  }
}

}  // namespace
