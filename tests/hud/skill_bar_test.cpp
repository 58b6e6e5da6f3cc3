#include "core/events/scene.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/system_date_info.h"
#include "data/static/world/collect_template.h"
#include "tests/hud/world_screen.h"

struct SkillBarTest : HudTest {
  SkillItemList& skills = *models::skillList;
  explicit SkillBarTest(int level = 12) : HudTest(level) {}
  void cool(int skill) { skills.getSkillByGroupId(skill)->setLastUseTime(models::systemDateInfo->getSystemTime()); }
  void learn(std::vector<SkillInit::Skill> list) { world.server.say(MessageType::SKILL_INIT, SkillInit{std::move(list)}); }
  bool announces() { return ScreenTest::scene().find("skill_icon"); }
};

TEST_F(SkillBarTest, ShowsTheRemainingCooldown) {
  cool(102);
  EXPECT_EQ(text("skillIcon2/seconds"), "6");
  app().frames(130);
  EXPECT_EQ(text("skillIcon2/seconds"), "4");
  app().frames(250);
  EXPECT_FALSE(widget("skillIcon2").find("seconds"));
}

TEST_F(SkillBarTest, ASkillReportedBeforeTheServersTimeIsReady) {
  constexpr int64_t NOW = 1'700'000'000;
  models::systemDateInfo->syncSystemDate(5);  // as before the server has sent its time, when the clock counts from 0
  learn({{102, true, (NOW - 3600) * 1000, 1}});
  models::systemDateInfo->syncSystemDate(NOW);
  app().frames(5);
  EXPECT_FALSE(widget("skillIcon2").find("seconds"));
}

TEST_F(SkillBarTest, ANewSkillFliesToItsPlace) {
  EXPECT_FALSE(shown("skillBtn3"));
  EXPECT_FALSE(announces());  // skills that the player already had are not announced
  learn({{103, true, 1, 1}});
  EXPECT_TRUE(announces());
  finger.tap({480, 500});  // a tap anywhere closes the announcement
  app().frames(32);
  EXPECT_FALSE(announces());
  EXPECT_TRUE(shown("skillBtn3"));
  bus().dispatch(GlobalEventType::scene_reConnect);
  EXPECT_FALSE(shown("skillBtn2"));
  learn({{101, true, 1, 1}, {102, true, 1, 1}});
  EXPECT_TRUE(shown("skillBtn2"));
  EXPECT_FALSE(announces());
}

TEST_F(SkillBarTest, TheBasicAttackBecomesGatheringWhileAPlantIsSelected) {
  auto* herb = allTemplates::collectTemplateList->getTemplate(1001);
  ASSERT_TRUE(herb);
  // Waits, because another thread loads the picture.
  auto comes = [this](const char* icon) { return app().until([&] { return widget("skillIcon1").picture() == icon; }); };
  auto plant = make<SceneCollectInfo>(1, *herb);
  plant->setScenePos(selfOnMap()->getPosition());
  sceneInfo().setCurrentSelectObjInfo(plant);
  EXPECT_TRUE(comes("res/image/goods/300005/skillIcon.png"));
  sceneInfo().setCurrentSelectObjInfo({});
  EXPECT_TRUE(comes("res/image/goods/300001/skillIcon.png"));
}

TEST_F(SkillBarTest, ATapOnASkillSelectsAnEnemyAndAttacks) {
  world.monster(5, 2001, 50);
  tap("skillBtn2");
  app().frames(30);
  auto blow = world.server.heard<AttackRequest>(MessageType::PLAYER_ATTACK);
  ASSERT_TRUE(blow);
  EXPECT_EQ(blow->skillId, 102);
  EXPECT_TRUE(widget("skillIcon2").find("seconds"));
}

TEST_F(SkillBarTest, ASkillThatTheTablesLackIsNotAnnounced) {
  selfInfo().setCareer(11);
  world.server.say(MessageType::SKILL_PLAN_INIT, SkillPlanInit{{{.type = 1, .chosen = true, .slots = {{4, 0, 9999}}}}});
  learn({{9999, true, 1, 1}});
  EXPECT_FALSE(announces());
}

// Heroes whose career has its second form choose between three skill plans.
TEST_F(SkillBarTest, AnotherPlanCannotBeChosenWhileASkillCoolsDown) {
  selfInfo().setCareer(11);
  SkillPlanInit plans{{{.type = 1, .chosen = true, .slots = {{2, 0, 102}}}, {.type = 2, .slots = {{2, 0, 103}}}}};
  learn({{103, true, 1, 1}});
  world.server.say(MessageType::SKILL_PLAN_INIT, plans);
  auto choose = [&](const char* plan) {
    if (!shown("bg")) tap("mainBtn");
    tap(plan);
    return world.server.heard<ChooseSkillPlanRequest>(MessageType::CHOOSE_SKILL_PLAN);
  };
  EXPECT_FALSE(choose("Button_3"));  // the third plan has no skills
  cool(102);
  EXPECT_FALSE(choose("Button_2"));
  app().frames(360);
  auto request = choose("Button_2");
  ASSERT_TRUE(request);
  EXPECT_EQ(request->to, 2);
  EXPECT_EQ(widget("skillIcon2").picture(), "res/image/goods/103/skillIcon.png");
}
