/*
 * Puts heroes into chosen quest states and checks what the server makes of them when a quest is
 * accepted, counted, handed in or loaded again. Some tests act through a client's requests, while
 * others call the quest code or change the hero directly to skip what is not under test. Tests of
 * loading edit the hero, remove the player and log in again, because saved quests are fitted to
 * the tables on that way. Removal ends the life of the player object, so these tests look the hero
 * up anew afterwards. Tests on GameTablesTest use quest ids of the real tables, the others a small
 * world with few quests.
 */
#include "sandbox/tasks/quests.h"

#include "core/trigger_type.h"
#include "data/static/activities/activity_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "protocol/boxes.h"
#include "protocol/daily.h"
#include "protocol/forge.h"
#include "protocol/hero.h"
#include "protocol/outfits.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "protocol/team.h"
#include "protocol/treasure_hunt.h"
#include "sandbox/bag/purse.h"
#include "sandbox/character/growth.h"
#include "sandbox/child/children.h"
#include "sandbox/companions/companions.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/travel.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/support/items.h"

namespace {

// The quest in the table has one mission with one goal of three hares. Each case saves a state
// that such a table could not produce, as if the table had been larger when the hero was saved,
// and expects loading to cut it down.
TEST_F(SmallWorldTest, ASavedQuestFitsTheTablesAfterAChange) {
  struct Case {
    const char* change;
    sandbox::Quest saved;
    // What must be left after loading. An empty list means that nothing is counted, so nothing is
    // missing either.
    std::vector<int64_t> remaining;
  };
  FakePlayer anna(clock, "anna", "安娜");
  // Five hares left become three, the most that the table asks for. Of the goals {1, 2} the second
  // is dropped and the first keeps its 1. Mission index 1 does not exist, so the quest falls back
  // to mission 0 with no counts.
  for (auto& [change, saved, remaining] : {Case{"fewer hares", {.remaining = {5}}, {3}},
                                           {"no second goal", {.remaining = {1, 2}}, {1}},
                                           {"no second mission", {.missionIndex = 1, .remaining = {2}}, {}}}) {
    SCOPED_TRACE(change);
    game.world.player(anna.id)->hero.quests = {{QUEST, saved}};
    // Removing and logging in again makes the world load the hero anew; without it the edited
    // quest would stay as it is.
    game.world.removePlayer(*game.world.player(anna.id));
    anna.login("anna", anna.id);
    auto& quest = game.world.player(anna.id)->hero.quests.at(QUEST);
    EXPECT_EQ(quest.missionIndex, 0);
    EXPECT_EQ(quest.remaining, remaining);
  }
  // Runs after the last case, so it hands in the quest whose list of counts is empty. Falling back
  // to an earlier mission must not leave the hero stuck.
  EXPECT_TRUE(anna.handIn(QUEST));
}

// Two quests that differ in their id and their submit triggers are accepted by a hero who already
// meets the goal. The plain one is finished at once; the one with a closing scene stays open until
// the player hands it in.
TEST_F(SmallWorldTest, AQuestDoneBeforeIsHandedInAsSoonAsItIsAccepted) {
  auto quest = *allTemplates::taskTemplateList->getTemplate(QUEST);
  quest.taskMissions[0].condition = TaskStaticInfo::C_FILLCOUNT;
  quest.taskMissions[0].data = {{MessageType::SKILL_LEARN, 1}};
  // The quest ends where it begins, so there is no walk between accepting it and handing it in.
  quest.taskMissions[0].finishNpc = quest.acceptNpc;
  auto questWithScene = quest;
  questWithScene.taskId = QUEST + 1;
  questWithScene.submitTriggers = {{.type = TriggerEventType::tips, .actionType = TriggerEventType::guideNpcTalk},
                                   {.type = TriggerEventType::walk, .actionType = TriggerEventType::walkToNpc}};
  fill(*allTemplates::taskTemplateList, {quest, questWithScene});
  FakePlayer anna(clock, "anna", "安娜");
  auto& hero = game.world.player(anna.id)->hero;
  // The skill is written into the hero without a SKILL_LEARN request. The goal can therefore be
  // found fulfilled only from the hero's state, not from a record of past requests.
  hero.skills[CUT] = 2;
  anna.send(MessageType::TASK_ACCEPT, {QUEST});
  EXPECT_EQ(anna.expect(MessageType::SYS_MESS).text, "你早已做到了！");
  EXPECT_TRUE(hero.quests.at(QUEST).finishedAtSeconds);
  anna.send(MessageType::TASK_ACCEPT, {questWithScene.taskId});
  // Gives the server time to handle the request. Without this the quest could look unfinished
  // merely because nothing had happened yet.
  clock.advance(100);
  EXPECT_FALSE(hero.quests.at(questWithScene.taskId).finishedAtSeconds) << "the scene would cover the last words";
}

// Anna wins four times while bo has the quest. The count goes 3, 3, 2, 1, 1: nothing for a
// stranger, one for a team mate, one for somebody who has hit the monster, and nothing when the
// level is too far off.
TEST_F(SmallWorldTest, AVictoryCountsForTheQuestsOfTheTeamAndOfAllWhoHaveHitTheMonster) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  bo.send(MessageType::TASK_ACCEPT, {QUEST});
  clock.advance(100);
  // Looks the quest up on each call, so it shows the present count and not a copy from the start.
  auto missing = [&] { return game.world.player(bo.id)->hero.quests.at(QUEST).remaining.at(0); };
  auto& hare = game.world.openZone(MEADOW)->monsters.begin()->second;
  // Calls the hook that follows a victory without a fight, so the same hare can serve for all four
  // victories.
  auto annaWins = [&] { game.world.callHook(&sandbox::Feature::onMonsterKilled, hare, *game.world.player(anna.id)); };
  fill(*allTemplates::activityTemplateList, {{.templateId = 8, .count = 2, .activity = 15}});
  // Messages from accepting the quest are thrown away, so that a BRISK_INFO found below can only
  // come from a victory.
  bo.dropMessages();
  annaWins();
  EXPECT_EQ(missing(), 3);
  EXPECT_FALSE(bo.receive(MessageType::BRISK_INFO));
  game.world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  // The team mates are moved apart before the victory, to show that distance does not matter
  // within a team.
  game.world.travel.relocate(*game.world.player(bo.id), {1900, 1000});
  annaWins();
  EXPECT_EQ(missing(), 2) << "at the other end of the map";
  EXPECT_TRUE(bo.receive(MessageType::BRISK_INFO)) << "the daily activity counts as well";
  // Bo leaves the team first, so that the next victory can count only because of the hit.
  bo.send(MessageType::TEAM_QUIT);
  clock.advance(100);
  game.world.callHook(&sandbox::Feature::onMonsterHit, hare, *game.world.player(bo.id), 1);
  annaWins();
  EXPECT_EQ(missing(), 1);
  game.world.player(bo.id)->level = 20;
  annaWins();
  EXPECT_EQ(missing(), 1) << "the levels differ too much";
}

// The server picks the quest of this type itself, whichever id the client asks for. Exchanging or
// cancelling moves on to the other quest, while the amount, which numbers the round, stays 1.
TEST_F(SmallWorldHeroTest, AnExchangedOrCancelledQuestIsNotCountedAsARound) {
  constexpr int FIRST = 11, SECOND = 12;
  auto first = *allTemplates::taskTemplateList->getTemplate(QUEST), second = first;
  first.taskType = second.taskType = TaskStaticInfo::zhenyao;
  first.taskId = FIRST;
  second.taskId = SECOND;
  fill(*allTemplates::taskTemplateList, {first, second});
  // Takes the next update from anna's messages, so each call needs a request before it that causes
  // one.
  auto currentRound = [&] {
    auto update = anna.expect(MessageType::TASK_ZHENYAO_UPDATE);
    return std::pair(update.taskId, update.amount);
  };
  world.give(player, {sandbox::copper(1000), sandbox::gold(1000)});
  // Asks for SECOND but receives FIRST.
  gainBy(MessageType::TASK_ACCEPT, {SECOND});
  EXPECT_EQ(currentRound(), std::pair(FIRST, 1));
  // The gain in gold is 0 because the request is refused, so no price is taken although the hero
  // could pay.
  EXPECT_EQ(gainBy(MessageType::TASK_QUICK_FINISH, {FIRST}, CategoryType::goldItem), 0) << "only VIPs can do that";

  // An exchange costs 1000 copper and replaces the running quest: FIRST leaves the hero's quests
  // and SECOND takes its place.
  EXPECT_EQ(gainBy(MessageType::TASK_ZHENYAO_REFRESH, TaskRefreshRequest{}, CategoryType::copperItem), -1000);
  EXPECT_EQ(currentRound(), std::pair(SECOND, 1));
  EXPECT_FALSE(player.hero.quests.contains(FIRST));

  gainBy(MessageType::TASK_CANCEL, {SECOND});
  EXPECT_TRUE(player.hero.quests.empty());
  // Asks for FIRST, yet the cancelled SECOND comes back. Cancelling is thus no way to draw another
  // quest or to use up a round.
  gainBy(MessageType::TASK_ACCEPT, {FIRST});
  EXPECT_EQ(currentRound(), std::pair(SECOND, 1));
}

// Some things can be done only a few times a day, so the quest would otherwise make the player wait.
TEST_F(GameTablesTest, AQuestCountsWhatTheHeroHasDoneBefore) {
  constexpr int THREE_CARDS = 76;
  auto turnCard = [&] { game.world.reportDeed(player, {MessageType::COPY_FINDTREASURE_OPENCARD}); };
  turnCard();
  turnCard();
  // The quest asks for three cards. Two were turned before it started, so one is left, and the
  // next card brings it to zero.
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(THREE_CARDS));
  // A reference into the hero's quest, so the check after the third card sees the new count.
  auto& remaining = player.hero.quests.at(THREE_CARDS).remaining;
  EXPECT_EQ(remaining, std::vector<int64_t>{1});
  turnCard();
  EXPECT_EQ(remaining, std::vector<int64_t>{0});

  // Done before any quest asked for it: a dungeon that can be won only once a day, and what can be raised only to the top.
  constexpr int BONE_RIDGE_QUEST = 49, BONE_RIDGE = 20002, SKILL_QUEST = 47, SWEEPING_BLOW = 102;
  constexpr int PET_QUEST = 48, VEIN_QUEST = 55, SOUL_QUEST = 66;
  // A next mission behind the ridge means that the ridge has been won. It is set directly, so no
  // deed tells of the victory.
  game.world.feature<sandbox::Copies>().progress(player).nextMissionId[BONE_RIDGE] = BONE_RIDGE + 1;
  player.hero.skills[SWEEPING_BLOW] = 3;
  game.world.feature<sandbox::Companions>().stateOf(player, CompanionKind::pet).stage = 2;
  // Level and money are for the attempts below, which raise the vein and the soul through the
  // usual requests.
  player.level = 60;
  player.hero.gold = 100'000;
  player.hero.copper = 1'000'000;
  for (int attempt = 0; attempt < 30; ++attempt) {  // handled directly, so that these deeds are not recorded
    game.world.requests.handle(MessageType::LINGMAI_UPDATE, std::string(1, '\0'), player);
    game.world.requests.handle(MessageType::WUHUN_UPDATE, {}, player);
  }
  // None of these five goals has a recorded deed, so each quest must read the hero's present state
  // to start with nothing left to do.
  for (int quest : {BONE_RIDGE_QUEST, SKILL_QUEST, PET_QUEST, VEIN_QUEST, SOUL_QUEST}) {
    game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(quest));
    EXPECT_EQ(player.hero.quests.at(quest).remaining, std::vector<int64_t>{0}) << quest;
  }
  game.world.give(player, {{CategoryType::SKILL_BOOK, 20}});
  // Starting the quest again computes its count anew. With books in the bag another raise is
  // possible, so the hero is asked for it and the count goes from 0 to 1.
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(SKILL_QUEST));
  EXPECT_EQ(player.hero.quests.at(SKILL_QUEST).remaining, std::vector<int64_t>{1}) << "a skill can be raised further";
  // The books are still there but the raise can no longer be paid. A goal that cannot be reached
  // now counts as done, or the hero would be stuck.
  player.hero.copper = 0;
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(SKILL_QUEST));
  EXPECT_EQ(player.hero.quests.at(SKILL_QUEST).remaining, std::vector<int64_t>{0}) << "the client would refuse";

  // Saved when the quest asked for more: the client would show a negative number.
  constexpr int EXPEDITION_QUEST = 57;
  // The table asks for three, so the saved 4 must come back as 3.
  player.hero.quests[EXPEDITION_QUEST].remaining = {4};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  EXPECT_EQ(game.world.player(anna.id)->hero.quests.at(EXPEDITION_QUEST).remaining, std::vector<int64_t>{3});
}

// The deed may cost materials, or one of the day's attempts, once more.
TEST_F(GameTablesTest, NobodyIsLedToADeedOnceMore) {
  using namespace TaskStaticInfo;
  FakePlayer ben{clock, "ben", "阿本"};  // has done nothing yet
  // Starts a quest and returns what the client is told about it. Older messages are dropped first,
  // so the update belongs to this start.
  auto acceptance = [&](FakePlayer& client, const TaskTemplateInfo& quest) {
    client.dropMessages();
    game.world.quests.start(*game.world.player(client.id), quest);
    return client.expect(MessageType::TASK_UPDATE).tasks.at(0);
  };
  for (auto& quest : allTemplates::taskTemplateList->getTemplates()) {
    SCOPED_TRACE(quest.title);
    auto& mission = quest.taskMissions.at(0);
    int goalId = static_cast<int>(entryAt(mission.data, 0).id);
    // Says which deed fulfils a mission of each condition. For C_FILLCOUNT the goal's id is itself
    // the kind of deed; for the two dungeon conditions it is the target of the deed.
    const std::map<int, int> deeds{{C_CLIENT, sandbox::Deed::copyEntered}, {C_COPY, sandbox::Deed::copyWon}, {C_FILLCOUNT, goalId}};
    auto* deed = findIn(deeds, mission.condition);
    // Missions to collect items have no deed but are tested as well, with items in the bag. Other
    // conditions are passed over.
    if (!deed && mission.condition != C_COLLECTITEM) continue;
    EXPECT_TRUE(mission.notFinishTrigger.empty()) << "the client always runs these";
    EXPECT_FALSE(quest.acceptTriggers.empty());
    if (!deed) game.world.give(player, {{goalId, static_cast<int>(mission.requiredCount())}});
    // Reports the deed as often as the mission requires, one at a time: a mission that requires 3
    // gets three reports.
    for (int64_t i = 0; deed && i < mission.requiredCount(); ++i) game.world.reportDeed(player, {*deed, 1, goalId});
    // Ben is the control. The same quest must start as newly accepted for him, or the result for
    // anna would prove nothing about her earlier deeds.
    EXPECT_TRUE(acceptance(ben, quest).justAccepted);
    auto done = acceptance(anna, quest);
    EXPECT_FALSE(done.justAccepted);
    EXPECT_EQ(done.needCounts, "0");
  }
}

// A finished quest is sent with kind 2 while its lesson is still needed and with kind 0
// afterwards. The map names the request that shows, for each quest, that the player has learnt the
// lesson.
TEST_F(GameTablesTest, ALessonThatFollowsAQuestIsOnlyForWhoNeedsIt) {
  constexpr int RUNS_LESSON = 2;
  const std::map<int, int> requests{{16, MessageType::GOODS_STRENGTH}, {44, MessageType::RIDER_ADVANCE}, {22, MessageType::BOX_MOVE}};
  player.hero.quests[22] = {.finishedAtSeconds = 1};
  // Quest 22 teaches how to open a box, so without a box its lesson is left out even for a player
  // who has never done it.
  anna.dropMessages();
  game.world.quests.sendQuest(player, 22);
  EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.at(0).kind, 0) << "there is no box to open";
  game.world.give(player, {{WOODEN_BOX, 1}});
  for (auto [quest, request] : requests)
    for (int kind : {RUNS_LESSON, 0}) {
      // The quest is written anew in both rounds, so that only the deed reported at the end of the
      // first round can change the kind from 2 to 0.
      player.hero.quests[quest] = {.finishedAtSeconds = 1};
      anna.dropMessages();
      game.world.quests.sendQuest(player, quest);
      EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.at(0).kind, kind) << quest;
      game.world.reportDeed(player, {request});
    }
  player.hero.quests[44].finishedAtSeconds = game.world.nowSeconds() + 1;  // later than all other quests
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  // Passes over the first update after the login; the second is the one that must hold a single
  // quest.
  anna.expect(MessageType::TASK_UPDATE);
  EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.size(), 1) << "the client may still wait to begin the last lesson";
}

// The child reached level 5 before the login, so no deed will ever report it. Loading must compare
// the saved count of 1 with the child itself and set it to 0.
TEST_F(GameTablesTest, AChildThatIsOlderThanItsQuestCounts) {
  // A quest of the real tables, not the QUEST of the small world used above.
  constexpr int QUEST = 98;
  game.world.feature<sandbox::Children>().stateOf(player).child.level = 5;
  player.hero.quests[QUEST] = {.missionIndex = 1, .remaining = {1}};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  EXPECT_EQ(game.world.player(anna.id)->hero.quests.at(QUEST).remaining, std::vector<int64_t>{0});
}

// The story's order is not that of the ids: 48 lies between 28 and 29. The hero is already at 29,
// so 48 is marked as finished on loading, while 50 still lies ahead and gets no entry.
TEST_F(GameTablesTest, NewQuestsBehindASavedHeroAreNotOffered) {
  constexpr int DONE = 28, NEW = 48, RUNNING = 29, AHEAD = 50;  // in the order of the story
  player.hero.quests = {{DONE, {.finishedAtSeconds = 1}}, {RUNNING, {}}};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  auto& quests = game.world.player(anna.id)->hero.quests;
  EXPECT_TRUE(quests.at(NEW).finishedAtSeconds);
  EXPECT_FALSE(quests.at(RUNNING).finishedAtSeconds);
  EXPECT_FALSE(quests.contains(AHEAD));
}

// An older version had one more quest on the way to this one, which gave the rest of the experience.
TEST_F(GameTablesTest, AHeroSavedBelowTheLevelOfTheNextMainQuestReachesIt) {
  constexpr int LAST_QUEST = 82, NEXT_LEVEL = 50;
  auto& levels = *allTemplates::experienceTemplateList;
  player.hero.quests[LAST_QUEST].finishedAtSeconds = 1;
  player.hero.level = NEXT_LEVEL - 1;
  // One point short of level 50, the smallest gap there can be. Loading must fill exactly this
  // gap, so the experience ends at the threshold and not above it.
  player.hero.exp = levels.totalExpAt(NEXT_LEVEL) - 1;
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  auto& hero = game.world.player(anna.id)->hero;
  EXPECT_EQ(hero.level, NEXT_LEVEL);
  EXPECT_EQ(hero.exp, levels.totalExpAt(NEXT_LEVEL));
}

TEST_F(GameTablesTest, AHeroSavedAfterAnEarlierEndOfTheStoryStillComesHome) {
  constexpr int DRAGON = 36, LAMP = 119, WAY_HOME = 118, PATROL = 37, TITLE = 102;
  game.world.growth.addExperience(player, allTemplates::experienceTemplateList->totalExpAt(70));
  player.hero.quests[DRAGON].finishedAtSeconds = 1;
  // A quest still running beside the finished one must not keep the hero from going on with the
  // story.
  player.hero.quests[PATROL].remaining = {8};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  anna.dropMessages();
  anna.send(MessageType::TASK_ACCEPT, {LAMP});
  EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.at(0).taskId, LAMP);
  // The goal of this quest is not under test, so its count is set to zero by hand.
  game.world.player(anna.id)->hero.quests[LAMP].remaining = {0};
  EXPECT_TRUE(anna.handIn(LAMP));
  anna.send(MessageType::TASK_ACCEPT, {WAY_HOME});
  // The last quest has four missions, and each submission ends one of them. The title comes with
  // the last.
  for (int mission = 0; mission < 4; ++mission) anna.send(MessageType::TASK_SUBMIT, {WAY_HOME});
  EXPECT_EQ(anna.expect(MessageType::PLAYER_TITLE_INFO).titles.at(0).id, TITLE);
}

// The same hero ends the story twice, first with no room in the bag and then with 60 places. With
// room the coat is worn at once; without it the coat goes by letter and nothing is worn.
TEST_F(GameTablesTest, AtTheEndOfTheStoryFriendsPutTheCoatOnTheHeroUnlessItComesByLetter) {
  constexpr int WAY_HOME = 118, LAST_MISSION = 3;
  game.world.growth.addExperience(player, allTemplates::experienceTemplateList->totalExpAt(70));
  for (bool hasRoom : {false, true}) {
    player.hero.bagSize = hasRoom ? 60 : 0;
    // Puts the quest back to its last mission, so that it can be handed in a second time.
    player.hero.quests[WAY_HOME] = {.missionIndex = LAST_MISSION};
    anna.dropMessages();
    ASSERT_TRUE(anna.handIn(WAY_HOME));
    auto wardrobe = anna.receive(MessageType::FASHION_INFO);
    EXPECT_EQ(wardrobe && wardrobe->current, hasRoom);
    // Keeps the last message, as others may come before it. With room there must be no message at
    // all, so it stays empty.
    std::string lastTip;
    while (auto tip = anna.receive(MessageType::SYS_MESS, 100)) lastTip = tip->text;
    EXPECT_EQ(lastTip, hasRoom ? "" : "背包已满，放不下的物品已通过邮件寄出");
  }
}

}  // namespace
