/*
 * Checks the hero's skills from learning to auto-fight, with a fake server that collects the
 * requests. The fixture fills a table of five career skills and a common one; learn() plays the
 * server's answer, which changes the shared skill list and raises events. Plans and cooldowns then
 * decide which skill auto-fight picks, and SkillUtils compares the next level's needs with the
 * player, the bag and the learned skills.
 */
#include "core/events/skills.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/hero/skill_rules.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/skill_template.h"
#include "protocol/fight.h"
#include "protocol/items.h"
#include "tests/support/fake_server.h"
#include "tests/support/models.h"

using namespace GlobalEventType;

class SkillListTest : public ModelTest {
 protected:
  enum { BASIC = 101, SLASH, ROAR, STORM, WALL, COMMON = 500 };
  FakeServer server;
  SkillItemList& skills = *models::skillList;
  SelfPlayerInfo& player = selfInfo();

  SkillListTest() {
    std::vector<SkillTemplateInfo> rows;
    for (int place = 1; place <= 5; ++place) {
      auto& row = rows.emplace_back();
      row.templateId = BASIC + place - 1;
      row.place = place;
      row.needCareer = BaseCareer{1};
      row.kind = place == 1 ? SkillTemplateInfo::defaultSkill : SkillTemplateInfo::Kind{};
      // These lists hold one value per skill level: level 1 cools down for 3000 ms and level 2 for
      // 2000. Level 1 needs a player level equal to the place, level 2 needs 10.
      row.coldDownTime = {3000, 2000};
      row.upgradeNeedLevel = {place, 10};
      row.needCopper = {0, 100};
      // WALL, at place 5, is the one skill of these five that auto-fight must leave out.
      row.isAFKUse = place != WALL - BASIC + 1;
    }
    rows[1].needBooks = {{CategoryType::SKILL_BOOK, 0}, {CategoryType::SKILL_BOOK, 2}};
    rows[1].needSkill = {{{BASIC, 1}}, {{ROAR, 1}}};
    auto& common = rows.emplace_back();
    common.templateId = COMMON;
    common.upgradeNeedCon = {1};
    common.coldDownTime = {5000};
    common.wakeUpItem = {{7, 3}};
    common.isAFKUse = true;
    fill(*allTemplates::skillTemplateList, rows);
    readTexts(
        "SkillInitMessageHandler.text1=learned\nSkillUtils.text1=from %s\nSkillUtils.text2=books\nSkillUtils.text3=first %s %s\n"
        "SkillPanel.text4=top\ncommon.btnlabel12=copper\n");
    models::systemDateInfo->syncSystemDate(1000);
    player.career = Career{1};
  }
  void learn(std::initializer_list<int> ids, int level = 1) {
    SkillInit message;
    for (int id : ids) message.skills.push_back({id, true, 0, level});
    skills.apply(message);
  }
  void putGoods(int templateId, int count) {
    // The goods always go to place 30, so a second call replaces the earlier item instead of
    // adding to it.
    models::goodsInfoList->updateGoods({{{30, true, 0, {.templateId = templateId, .count = count, .position = 30}}}});
  }
};

TEST_F(SkillListTest, RaisesEventsAndTellsOnceThatARequestedSkillWasLearned) {
  recordEvent(skills, playerInfo_addSkill, "new", &SkillItemInfo::templateId);
  recordEvent(skills, playerInfo_askillUpdate, "changed", &SkillItemInfo::templateId);
  recordEvent(skills, playerInfo_removeSkill, "gone");
  skills.learn(SLASH);
  EXPECT_EQ(server.takeRequest(MessageType::SKILL_LEARN)->skillId, SLASH);
  // The text "learned" appears just for SLASH, which was requested; BASIC comes unasked and raises
  // its events alone.
  learn({BASIC, SLASH});
  EXPECT_EQ(takeRecorded(), "new 101, changed 101, learned, new 102, changed 102");
  EXPECT_EQ(skills.defaultSkill->templateId, BASIC);
  // The copy skills are in the list without being learned, so they are added to the two learned
  // ones.
  EXPECT_EQ(skills.getSkills().size(), 2 + SkillTemplateList::copySkillList.size());
  learn({SLASH}, 2);
  // The unknown skill 999 is skipped without an event, and losing BASIC also empties defaultSkill.
  skills.apply(SkillInit{{{BASIC, false}, {999, false}}});
  EXPECT_EQ(takeRecorded(), "changed 102, gone 101");
  EXPECT_FALSE(skills.defaultSkill);

  skills.learn(ROAR);  // the server refuses, and then another hero enters the world
  // Clearing must also forget the pending request for ROAR, or the next hero's first skill could
  // be announced as learned.
  clearAllData();
  learn({BASIC});
  EXPECT_EQ(takeRecorded(), "new 101, changed 101");
}

TEST_F(SkillListTest, PlansSwapSkillsAndEmptySlotsAreFilled) {
  skills.setSkillPlan(1, 2, SLASH);
  skills.setSkillPlan(1, 3, ROAR);
  // ROAR already sits in slot 3, so it changes places with SLASH instead of appearing twice.
  skills.setSkillPlan(1, 2, ROAR);
  EXPECT_EQ(skills.getSkillByPlanType(1), (SkillItemList::Plan{0, ROAR, SLASH, 0, 0}));
  skills.setSkillPlan(1, 3, 0);  // empties the slot
  skills.setSkillPlan(4, 1, SLASH);
  // A plan has five slots, so slot 6 is ignored, and the call for plan 4 leaves plan 1 untouched.
  skills.setSkillPlan(1, 6, SLASH);
  EXPECT_EQ(skills.getSkillByPlanType(1), (SkillItemList::Plan{0, ROAR, 0, 0, 0}));

  recordEvent(bus(), changeSkill, "plan");
  skills.apply(SkillPlanInit{{{1, false, {{2, 0, 0}}}, {2, true, {{4, 0, COMMON}, {200, 0, 1}}}}});
  EXPECT_EQ(takeRecorded(), "");  // only heroes with the second form of their career choose between skill plans
  // Empty slots take the skill whose own place matches: SLASH at 2 up to WALL at 5. Slot 1 stays
  // 0, since place 1 belongs to the default skill.
  EXPECT_EQ(skills.getSkillByPlanType(1), (SkillItemList::Plan{0, SLASH, ROAR, STORM, WALL}));
  EXPECT_EQ(server.takeRequestCount(MessageType::CHANGE_SKILL_OF_PLAN), 4);

  player.career = Career{11};
  learn({BASIC, SLASH, COMMON});
  // The message names no slots for plan 2, so COMMON stays there from the message before, and
  // auto-fight finds it.
  skills.apply(SkillPlanInit{{{2, true, {}}}});
  EXPECT_EQ(takeRecorded(), "plan 2");
  EXPECT_EQ(server.takeRequestCount(MessageType::CHANGE_SKILL_OF_PLAN), 0);
  EXPECT_EQ(skills.getAFKSkill()->templateId, COMMON);
  skills.setSkillPlan(2, 4, SLASH);
  EXPECT_EQ(skills.getAFKSkill()->templateId, SLASH) << "auto-fight follows the plan at once";
  // Plan 3 holds no skills, and auto-fight does not fall back on learned skills outside the plan
  // in use.
  skills.usePlan(3);
  EXPECT_FALSE(skills.getAFKSkill());
}

TEST_F(SkillListTest, AutoFightUsesReadySkillsInTurn) {
  learn({BASIC, SLASH, ROAR, WALL});
  auto slash = skills.getAFKSkill();
  EXPECT_EQ(slash->templateId, SLASH);
  skills.setAFKSkillToBack(slash);
  auto roar = skills.getAFKSkill();
  EXPECT_EQ(roar->templateId, ROAR);
  // The clock stands at second 1000, or 1,000,000 ms. One of the 3000 ms has passed as a full
  // second, so 2000 ms are left.
  roar->setLastUseTime(999'000);
  EXPECT_EQ(roar->getLeftCoolingTime(), 2000);
  // SLASH was moved to the back, but it is picked again because ROAR is cooling down.
  EXPECT_EQ(skills.getAFKSkill(), slash);
  slash->setCommonCD();
  EXPECT_EQ(slash->getLeftCoolingTime(), 600);
  // The common cooldown of 600 ms must not shorten a longer one, so ROAR keeps its 2000.
  roar->setCommonCD();
  EXPECT_EQ(roar->getLeftCoolingTime(), 2000);
  // Both usable skills are cooling; BASIC is the default skill and WALL is barred from auto-fight,
  // so nothing is left.
  EXPECT_FALSE(skills.getAFKSkill());
  auto sweep = skills.getSkillByGroupId(SkillTemplateList::SAOLEI2);
  sweep->setCommonCD();
  EXPECT_EQ(sweep->getLeftCoolingTime(), 600) << "this skill has no cooldown of its own";
  skills.setSweepSkillEnable(false);
  EXPECT_TRUE(sweep->isInCooling());
}

TEST_F(SkillListTest, OffersAnUpgradeIfAllRequirementsAreMet) {
  auto* slash = allTemplates::skillTemplateList->getTemplate(SLASH);
  player.level = 2;
  SkillUtils::levelUpCheck();
  EXPECT_EQ(server.takeRequest(MessageType::SKILL_LEARN)->skillId, BASIC);
  learn({BASIC, SLASH});
  dropRecorded();
  SkillUtils::levelUpCheck();  // the third skill requires a higher level
  EXPECT_EQ(server.takeRequestCount(MessageType::SKILL_LEARN), 0);

  // The obstacles are reported one at a time, in the order level, copper, books, required skill.
  // Each step below removes the first one and so uncovers the next.
  EXPECT_EQ(SkillUtils::findSkillObstacle(*slash), "from 10");
  player.level = 10;
  EXPECT_EQ(SkillUtils::findSkillObstacle(*slash), "copper");
  player.moneyInfo.copper = 100;
  EXPECT_EQ(SkillUtils::findSkillObstacle(*slash), "books");
  putGoods(CategoryType::SKILL_BOOK, 2);
  // The skill rows have no name, which leaves two spaces before the required level 1 of ROAR.
  EXPECT_EQ(SkillUtils::findSkillObstacle(*slash), "first  1");
  learn({ROAR});
  EXPECT_EQ(SkillUtils::findSkillObstacle(*slash), "");
  EXPECT_TRUE(SkillUtils::skillUpgradeCheck());
  learn({SLASH}, 2);
  // The lists end at level 2, so there is no further level to reach.
  EXPECT_EQ(SkillUtils::findSkillObstacle(*slash), "top");
  // The level selects an entry in the lists, and a negative one must not reach before their start.
  learn({SLASH}, -1);  // a faulty server may send this
  EXPECT_EQ(SkillUtils::findSkillObstacle(*slash), "");

  auto* common = allTemplates::skillTemplateList->getTemplate(COMMON);
  EXPECT_EQ(SkillUtils::findSkillObstacle(*common), "books");
  // Three of item 7 meet the wakeUpItem of the common skill, whose lack is also reported as
  // missing books.
  putGoods(7, 3);
  EXPECT_EQ(SkillUtils::findSkillObstacle(*common), "");
}
