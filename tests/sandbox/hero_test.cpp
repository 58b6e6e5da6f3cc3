// Tests how the server responds to what a single hero does, and whom it tells.

#include "protocol/hero.h"

#include "data/static/hero/skill_template.h"
#include "data/static/tasks/task_ring_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/find.h"
#include "protocol/daily.h"
#include "protocol/friends.h"
#include "protocol/items.h"
#include "protocol/notices.h"
#include "sandbox/bag/bag.h"
#include "sandbox/chat/talk.h"
#include "sandbox/companions/companions.h"
#include "sandbox/home/homes.h"
#include "sandbox/tasks/quests.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/game_data.h"

namespace {

// Anna is the listener throughout; the achievements belong to bo and cai. Bo's stage 4 is replaced
// by stage 7, which also moves behind cai's news, so two notices arrive instead of three.
TEST_F(TrialServerTest, EverybodyHearsOfAchievementsAndOfSeveralInARowOnlyTheLast) {
  using namespace NoticeCode;
  constexpr int MAP = 2101, HOUR = sandbox::World::SECONDS_PER_HOUR;
  auto receiveNotice = [this] { return anna.expect(MessageType::PLAYER_NOTICE, 40'000); };
  for (auto [hero, stage] : {std::pair{&bo, 4}, {&cai, 4}, {&bo, 7}})
    world.talk.announceLater(*world.hero(hero->id), {.code = riderStage, .templateId = stage});
  for (auto [hero, stage] : {std::pair{&cai, 4}, {&bo, 7}}) {
    auto news = receiveNotice();
    EXPECT_EQ(std::pair(news.player.userId, news.templateId), std::pair(hero->id, stage));
  }
  advanceTo(11 * HOUR);
  EXPECT_TRUE(receiveNotice().code) << "bots achieve something too";

  // Reports each monster of the zone as killed by bo, without a fight, to bring about the notice
  // of the boss's death.
  for (auto& [id, boss] : world.openZone(MAP)->monsters) world.callHook(&sandbox::Feature::onMonsterKilled, boss, *world.player(bo.id));
  EXPECT_EQ(receiveNotice().code, worldBossBeKill);
  for (auto [minutes, code] : {std::pair{10, worldBossInTen}, {5, worldBossInFive}, {0, worldBossFlesh}}) {
    // Stops one second before the notice is due: for 10 minutes at 13:49:59, for 5 at 13:54:59,
    // for 0 at 13:59:59. Dropping the messages there keeps notices from the hours between from
    // being taken for the awaited one.
    advanceTo(14 * HOUR - minutes * 60 - 1);
    anna.dropMessages();
    EXPECT_EQ(receiveNotice().code, code);
  }
}

TEST_F(TrialServerTest, AnExpeditionEnteredWithoutTheTutorialCountsForItsQuest) {
  constexpr int LESSON = 43;
  auto& player = *world.player(anna.id);
  // The quest must be running before the hero enters, because the entry itself is what has to
  // count.
  world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(LESSON));
  ASSERT_TRUE(world.feature<sandbox::Copies>().enter(player, CopyId::EXPEDITION));
  EXPECT_TRUE(player.hero.quests[LESSON].remaining.empty());
}

TEST_F(TrialServerTest, ASavedHeroPlaysOnAfterTheTablesHaveLostRows) {
  constexpr int LAND = 1, LOST_SEED = 99999, LOST_HALL_LEVEL = 99, LOST_PET_STAGE = 99;
  auto& quests = *allTemplates::taskTemplateList;
  // Asks for the first quest of this type that the table still holds and returns the one the
  // server assigned. Older messages are dropped, so that the answer belongs to this request.
  auto takeDailyTask = [&] {
    anna.dropMessages();
    anna.send(MessageType::TASK_ACCEPT, {findBy(quests.getTemplates(), TaskStaticInfo::zhenyao, &TaskTemplateInfo::taskType)->taskId});
    return anna.expect(MessageType::TASK_ZHENYAO_UPDATE).taskId;
  };
  int lostTask = takeDailyTask();
  // A copy, because fill() replaces the very rows that are being filtered.
  std::vector<TaskTemplateInfo> rows(quests.getTemplates().begin(), quests.getTemplates().end());
  std::erase_if(rows, [=](auto& row) { return row.taskId == lostTask; });
  fill(quests, rows);
  auto& homes = world.feature<sandbox::Homes>();
  auto& home = homes.stateOf(*world.player(anna.id));
  // From here on the saved state points to a seed, a hall level and a pet stage that the tables
  // are meant to lack.
  home.plants[LAND] = {LAND, LOST_SEED};
  home.hallLevel = LOST_HALL_LEVEL;
  auto& companions = world.feature<sandbox::Companions>();
  companions.stateOf(*world.player(anna.id), CompanionKind::pet).stage = LOST_PET_STAGE;

  // The repair is expected on the way back in, so the checks come after it. They read the home
  // through the reference taken before, so the state has to stay in its place in memory.
  reconnect({&anna});
  EXPECT_NE(takeDailyTask(), lostTask);
  EXPECT_TRUE(home.plants.empty()) << "the player can sow again";
  // A level above the table's end is brought down to the highest one there is.
  EXPECT_EQ(homes.hall(*world.hero(anna.id)).hallLevel, allTemplates::homeTemplateList->getHallMaxLevel());
  EXPECT_GT(companions.combatPower(*world.hero(anna.id), CompanionKind::pet), 0);
}

// The bag has a single slot and the gift fills it. The gift must therefore leave before its
// contents are put in; otherwise they would find no room.
TEST_F(TrialServerTest, TheLastGiftOfAStackMakesRoomForItsContents) {
  auto& hero = world.player(anna.id)->hero;
  hero.items.clear();
  hero.bagSize = 1;
  world.give(*world.player(anna.id), {{TaskRingTemplateInfo::LOOP_GIFT, 1}});
  anna.send(MessageType::GOODS_USE, {sandbox::Bag::FIRST_BAG_SLOT});
  clock.advance(100);
  ASSERT_EQ(hero.items.size(), 1u);
  EXPECT_NE(hero.items.begin()->second.templateId, TaskRingTemplateInfo::LOOP_GIFT);
}

TEST_F(TrialServerTest, AFriendRequestWaitsUntilBothHaveRoomForAFriend) {
  // Anna and bo start as friends, so the friendship is ended before bo can ask again.
  bo.send(MessageType::FRIEND_DELETE, {anna.id});
  bo.send(MessageType::FRIEND_UPDATE, {SERVER, "安娜"});
  EXPECT_EQ(anna.expect(MessageType::FRIEND_RESPONSE).userId, bo.id);
  auto& friends = world.feature<sandbox::Friends>();
  int64_t stranger = 10'000;
  for (auto* full : {&anna, &bo}) {
    // Fills the list up to 100, first anna's, then bo's. In the second round anna has 99 friends
    // and bo 100, so it is bo's full list that prevents the friendship.
    for (size_t count = friends.friendsOf(full->id).size(); count < 100; ++count) {
      ++stranger;
      friends.befriend(full->id, stranger);
    }
    anna.send(MessageType::FRIEND_ACCEPT, {bo.id, true});
    // The request comes back instead of being used up by the failed attempt, so anna can accept it
    // later.
    EXPECT_EQ(anna.expect(MessageType::FRIEND_RESPONSE).userId, bo.id);
    // After the loop, stranger is the last friend added to this list, so deleting it frees exactly
    // one place.
    full->send(MessageType::FRIEND_DELETE, {stranger});
    clock.advance(100);
  }
  anna.send(MessageType::FRIEND_ACCEPT, {bo.id, true});
  clock.advance(100);
  EXPECT_TRUE(friends.areFriends(anna.id, bo.id));
}

TEST_F(TrialServerTest, ARevivedHeroCannotBeHurtForAMomentInABattle) {
  auto &fallen = *world.player(anna.id), &foe = *world.player(bo.id);
  // Returns the health lost in ten blows. It really wounds the hero, so each call changes hp.
  auto woundsOfTenBlows = [&] {
    int before = fallen.hp;
    for (int i = 0; i < 10; ++i) world.fight.strike(foe, {&fallen}, *sandbox::Fight::basicAttackOf(MAN), 1, fallen.place);
    return before - fallen.hp;
  };
  world.give(fallen, {sandbox::gold(10)});
  constexpr auto BACK = PlayerRevivalRequest::atPoint, HERE = PlayerRevivalRequest::inPlace;
  for (auto [side, kind] : {std::pair{0, BACK}, {1, BACK}, {1, HERE}}) {  // side 0: in the open world; side 1: in a battle
    fallen.side = side;
    fallen.hp = 0;
    // Clears the protection left from the round before, which would otherwise hide whether this
    // revival grants its own.
    fallen.invulnerableUntilMs = 0;
    anna.send(MessageType::PLAYER_RELIVE, {kind});
    // Going back to the revival point makes the server send a map, which the client has to take
    // in; on the spot there is none to wait for.
    if (kind == BACK) anna.receiveMap();
    else clock.advance(100);
    ASSERT_TRUE(fallen.isAlive());
    // Compares two truths: full health must go with a battle, and less than full with the open
    // world.
    EXPECT_EQ(fallen.hp == fallen.powers.maxHP, side != 0) << "full health only in a battle, as for the bots";
    EXPECT_EQ(woundsOfTenBlows() > 0, side == 0);
  }
  // The last round leaves the hero protected in a battle. Time runs on until a blow wounds again,
  // which shows that the protection ends.
  clock.waitUntil([&] { return woundsOfTenBlows() > 0; });
}

TEST_F(TrialServerTest, AChosenOlderMountStaysWhenTheNextStageIsReached) {
  // Looks the state up on each call. Without the auto& the lambda would return a copy, and the
  // assignments below would be lost.
  auto horse = [&]() -> auto& { return world.feature<sandbox::Companions>().stateOf(*world.player(anna.id), CompanionKind::rider); };
  // The mount rises from stage 3 to 4. A look of 1 was an older choice and stays; a look of 3 was
  // the current stage and is reset to 0.
  for (auto [chosen, after] : {std::pair{1, 1}, {3, 0}}) {
    horse().stage = 3;
    horse().look = chosen;
    horse().wish = 100'000;
    anna.send(companionMessages(CompanionKind::rider).advance, AdvanceRequest{.autoBuy = true});
    clock.advance(100);
    EXPECT_EQ(std::pair(horse().stage, horse().look), std::pair(4, after));
  }
}

TEST_F(TrialServerTest, SkillPlansOutlastAChangeOfCareer) {
  auto skillsOf = [](Career career) { return allTemplates::skillTemplateList->getCareerSkill(CareerType::getCareer(career)); };
  auto* skill = skillsOf(WOMAN).back();
  world.hero(anna.id)->career = CareerType::career9;  // the second form of the same career
  anna.send(MessageType::CHANGE_SKILL_OF_PLAN, {.skillId = skill->templateId, .toSlotNumber = 3, .plan = 2});
  anna.send(MessageType::CHOOSE_SKILL_PLAN, {1, 2});
  anna.send(MessageType::CHANGE_PROFESSION, {MAN});
  clock.advance(200);
  // A new connection for the same hero, because the plans are read from what the server sends at
  // login.
  FakeClient back(clock, SERVER);
  back.login("anna", anna.id);
  // Plans are numbered from 1 in the requests but stand from 0 in the list, so plan 2 is at(1).
  auto plan = back.expect(MessageType::SKILL_PLAN_INIT).plans.at(1);
  EXPECT_TRUE(plan.chosen);
  auto* now = allTemplates::skillTemplateList->getTemplate(plan.slots.at(0).skillId);
  ASSERT_TRUE(now);
  // The skill is exchanged for the one at the same place in the new career, so the plan keeps its
  // shape although the skill's id changes.
  EXPECT_EQ(now->place, skill->place);
  EXPECT_TRUE(contains(skillsOf(MAN), now));
}

}  // namespace
