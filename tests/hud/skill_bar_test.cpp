/*
 * Tests the skill buttons: cooldowns, newly learned skills, the changing basic attack and the
 * choice between skill plans. Skills reach the bar through server messages, cooldowns start from
 * the time of last use stored in the skill list, and taps lead to requests that the fake server
 * hands back. Pictures, walking and animations take time, so many checks wait with runUntil rather
 * than after a fixed number of frames.
 */
#include "core/events/scene.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/collect_template.h"
#include "tests/hud/fake_world.h"

struct SkillBarTest : HudTest {
  SkillItemList& skills = *models::skillList;
  explicit SkillBarTest(int level = 12) : HudTest(level) {}
  // Sets the last use to the present server time, which starts a cooldown without an attack or a
  // target.
  void startCooldown(int skill) { skills.getSkillByGroupId(skill)->setLastUseTime(serverMs()); }
  void learn(std::vector<SkillInit::Skill> list) { world.server.send(MessageType::SKILL_INIT, {std::move(list)}); }
  bool isAnnouncing() { return has("skill_icon"); }
};

TEST_F(SkillBarTest, ShowsTheRemainingCooldown) {
  startCooldown(102);
  EXPECT_EQ(text("skillIcon2/seconds"), "6");
  app().runFrames(130);
  // 130 frames are a little over two seconds, so about 3.8 of the 6 are left, and the label rounds
  // up to 4.
  EXPECT_EQ(text("skillIcon2/seconds"), "4");
  EXPECT_TRUE(app().runUntil([&] { return !widget("skillIcon2").find("seconds"); }));
}

TEST_F(SkillBarTest, ASkillReportedBeforeTheServersTimeIsReady) {
  constexpr int64_t NOW = 1'700'000'000;
  models::systemDateInfo->syncSystemDate(5);  // as before the server has sent its time, when the clock counts from 0
  // The third value is the time of last use in milliseconds, here an hour before NOW. Against a
  // clock at 5 seconds it lies far in the future, and the skill must still become ready once the
  // clock is right.
  learn({{102, true, (NOW - 3600) * 1000, 1}});
  models::systemDateInfo->syncSystemDate(NOW);
  app().runFrames(5);
  EXPECT_FALSE(widget("skillIcon2").find("seconds"));
}

TEST_F(SkillBarTest, ANewSkillFliesToItsPlace) {
  EXPECT_FALSE(isShown("skillBtn3"));
  EXPECT_FALSE(isAnnouncing());  // skills that the player already had are not announced
  learn({{103, true, 1, 1}});
  EXPECT_TRUE(isAnnouncing());
  finger.tap({480, 500});  // a tap anywhere closes the announcement
  EXPECT_TRUE(app().runUntil([&] { return !isAnnouncing(); }));
  EXPECT_TRUE(isShown("skillBtn3"));
  // A reconnection empties the bar. The skills that come next are old ones, so they appear without
  // an announcement.
  bus().dispatch(GlobalEventType::scene_reConnect);
  EXPECT_FALSE(isShown("skillBtn2"));
  learn({{101, true, 1, 1}, {102, true, 1, 1}});
  EXPECT_TRUE(isShown("skillBtn2"));
  EXPECT_FALSE(isAnnouncing());
}

TEST_F(SkillBarTest, TheBasicAttackBecomesGatheringWhileAPlantIsSelected) {
  auto* herb = allTemplates::collectTemplateList->getTemplate(1001);
  // The template is dereferenced below, so the test has to stop here if it is missing.
  ASSERT_TRUE(herb);
  // Waits, because another thread loads the picture.
  auto comes = [this](const char* icon) { return app().runUntil([&] { return widget("skillIcon1").picture() == icon; }); };
  auto plant = make<SceneCollectInfo>(1, *herb);
  plant->setScenePos(selfOnMap()->getPosition());
  sceneInfo().setCurrentSelectObjInfo(plant);
  EXPECT_TRUE(comes("res/image/goods/300005/skillIcon.png"));
  sceneInfo().setCurrentSelectObjInfo({});
  EXPECT_TRUE(comes("res/image/goods/300001/skillIcon.png"));
}

TEST_F(SkillBarTest, ATapOnASkillSelectsAnEnemyAndAttacks) {
  world.addMonster(5, 2001, 50);
  tap("skillBtn2");
  // No enemy was selected, so the hero first has to find one, and the cooldown shows that he
  // struck.
  EXPECT_TRUE(app().runUntil([&] { return widget("skillIcon2").find("seconds"); }));
  auto blow = world.server.takeRequest(MessageType::PLAYER_ATTACK);
  ASSERT_TRUE(blow);
  EXPECT_EQ(blow->skillId, 102);
}

TEST_F(SkillBarTest, InTheFirstDungeonsAFingerPointsAtAutoFightUntilThePlayerStrikes) {
  globalData.currentCopyId = CopyId::NEWLY.front();
  auto& button = widget("hangup_btn");
  // The finger is added as a child of the button, so this count tells whether it is there.
  auto partCount = button.children().size();
  tap("hangup_btn");
  tap("hangup_btn");
  EXPECT_EQ(button.children().size(), partCount + 1);
  tap("skillBtn1");
  EXPECT_EQ(button.children().size(), partCount);
}

TEST_F(SkillBarTest, ASkillThatTheTablesLackIsNotAnnounced) {
  selfInfo().setCareer(Career{11});
  // Puts skill 9999, which has no template, in a slot of the chosen plan before it is learned.
  world.server.send(MessageType::SKILL_PLAN_INIT, {{{.number = 1, .chosen = true, .slots = {{4, 0, 9999}}}}});
  learn({{9999, true, 1, 1}});
  EXPECT_FALSE(isAnnouncing());
}

// Heroes whose career has its second form choose between three skill plans.
TEST_F(SkillBarTest, AnotherPlanCannotBeChosenWhileASkillCoolsDown) {
  selfInfo().setCareer(Career{11});
  // A slot starts with its place on the bar and ends with the skill. Both plans fill place 2, the
  // first with 102 and the second with 103, so the picture there tells which plan is in use.
  SkillPlanInit plans{{{.number = 1, .chosen = true, .slots = {{2, 0, 102}}}, {.number = 2, .slots = {{2, 0, 103}}}}};
  learn({{103, true, 1, 1}});
  world.server.send(MessageType::SKILL_PLAN_INIT, plans);
  auto choose = [&](const char* plan) {
    // Opens the choice of plans unless an earlier call left it open.
    if (!isShown("bg")) tap("mainBtn");
    tap(plan);
    return world.server.takeRequest(MessageType::CHOOSE_SKILL_PLAN);
  };
  EXPECT_FALSE(choose("Button_3"));  // the third plan has no skills
  startCooldown(102);
  EXPECT_FALSE(choose("Button_2"));
  // As long as the cooldown of skill 102.
  runSeconds(6);
  auto request = choose("Button_2");
  ASSERT_TRUE(request);
  EXPECT_EQ(request->toPlan, 2);
  EXPECT_EQ(widget("skillIcon2").picture(), "res/image/goods/103/skillIcon.png");
}
