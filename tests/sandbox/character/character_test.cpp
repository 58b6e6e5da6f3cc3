/*
 * Checks what becomes of a saved hero when the rules or its career have changed since the last
 * visit. The tests share one pattern: create a hero or use an existing one, alter its stored state
 * or career, log in again and read what the server made of it. Changes to a saved hero must be
 * made before the new login, because that is when experience and level are adjusted.
 */
#include "data/static/hero/experience_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/table/table_loader.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/find.h"
#include "protocol/hero.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

TEST_F(SmallWorldTest, AHeroKeepsALevelThatNowNeedsMoreExperience) {
  // The client is a temporary that is gone after this statement, so the hero is offline when its
  // stored level is changed.
  int64_t id = FakeClient(clock).enter("anna", "安娜")->userId;
  clock.advance(100);
  game.store.hero(id)->level = 3;
  FakeClient anna(clock);
  anna.login("anna");
  anna.send(MessageType::ACCOUNT_SELECT, {id});
  EXPECT_EQ(anna.expect(MessageType::LOGIN).self.exp, 1060);
}

// The hero was saved by an older version, in which a level needed less experience and the main quests began at lower levels.
TEST(GameTables, AHeroSavedWithCheaperLevelsLosesNothingAndGainsAtMostOneLevelAtOnce) {
  ASSERT_TRUE(loadTables());
  auto& levels = *allTemplates::experienceTemplateList;
  struct Case {
    int level, lastQuest, levelNow;
  };
  for (auto [level, lastQuest, levelNow] : {Case{67, 45, 67}, Case{50, 30, 52}}) {
    sandbox::Sandbox game;
    Clock clock{game};
    int64_t id = FakeClient(clock).enter("anna", "安娜").value().userId;
    clock.advance(2000);
    auto& saved = *game.world.hero(id);
    ASSERT_FALSE(game.world.player(id));
    saved.level = level;
    saved.exp = 1'000'000;
    saved.quests[lastQuest].finishedAtSeconds = 1;

    FakeClient again(clock);
    again.send(MessageType::ACCOUNT_LOGIN, reconnectRequest(id));
    auto& hero = game.world.player(again.expect(MessageType::LOGIN).userId)->hero;
    EXPECT_EQ(hero.level, levelNow);
    // The hero ends one point short of the next level: the second case rises from 50 to 52 and
    // holds totalExpAt(53) - 1. A reward then lifts it by a level at once, but must not carry it
    // further.
    EXPECT_EQ(hero.exp, levels.totalExpAt(levelNow + 1) - 1);

    auto next = static_cast<int>(allTemplates::taskTemplateList->getTemplate(lastQuest)->nextTaskIds.at(0));
    int64_t before = hero.exp;
    hero.quests[next] = {};
    again.dropMessages();
    EXPECT_TRUE(again.handIn(next));
    EXPECT_GT(hero.exp, before);
    EXPECT_LE(hero.level, levelNow + 1);
  }
}

TEST_F(TrialServerTest, SkillPlansOutlastAChangeOfCareer) {
  auto skillsOf = [](Career career) { return allTemplates::skillTemplateList->getCareerSkill(CareerType::getCareer(career)); };
  auto* skill = skillsOf(WOMAN).back();
  world.hero(anna.id)->career = CareerType::career9;  // the second form of the same career
  // Plans are numbered from 1 in the messages, so plan 2 is read back below as plans.at(1).
  anna.send(MessageType::CHANGE_SKILL_OF_PLAN, {.skillId = skill->templateId, .toSlotNumber = 3, .plan = 2});
  anna.send(MessageType::CHOOSE_SKILL_PLAN, {1, 2});
  anna.send(MessageType::CHANGE_PROFESSION, {MAN});
  clock.advance(200);
  FakeClient back(clock, SERVER);
  back.login("anna", anna.id);
  auto plan = back.expect(MessageType::SKILL_PLAN_INIT).plans.at(1);
  EXPECT_TRUE(plan.chosen);
  auto* now = allTemplates::skillTemplateList->getTemplate(plan.slots.at(0).skillId);
  ASSERT_TRUE(now);
  // The skill itself cannot survive, as it belongs to the former career. The plan must hold the
  // new career's skill with the same place instead.
  EXPECT_EQ(now->place, skill->place);
  EXPECT_TRUE(contains(skillsOf(MAN), now));
}

}  // namespace
