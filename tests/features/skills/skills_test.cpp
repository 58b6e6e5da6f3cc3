/*
 * Drives the skill page through widget taps and checks upgrades, skill plans and cooldowns. Career
 * and skills go into the models before the page opens. Results are read from labels, from requests
 * taken off the fake server, and from shownPlans, which gathers the plan numbers carried by
 * changeSkill events.
 */
#include "core/events/skills.h"

#include "data/model/hero/skill_item_list.h"
#include "data/model/server_clock.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/skill_template.h"
#include "features/skills/install.h"
#include "protocol/fight.h"
#include "tests/support/belongings.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct SkillsTest : BelongingsTest, Owner {
  SkillsTest() : BelongingsTest({installSkills}) {
    bus().addEventListener(GlobalEventType::changeSkill, &SkillsTest::onSkillsChanged, this);
  }
  static void openAs(int career, int levelOfTheSecondSkill = 1) {
    models::systemDateInfo->syncSystemDate(1'700'000'000);
    selfInfo().career = Career{career};
    models::skillList->apply(SkillInit{{{101, true, 0, 1}, {102, true, 0, levelOfTheSecondSkill}}});
    openPage(PanelTab::skill);
  }
  void onSkillsChanged(int plan) { shownPlans.push_back(plan); }
  std::vector<int> shownPlans;
};

TEST_F(SkillsTest, ASkillThatCanBeUpgradedIsSelectedAndStopsAtItsTopLevel) {
  putGoods({.templateId = CategoryType::SKILL_BOOK, .count = 3, .position = 30});
  openAs(1, 2);
  EXPECT_EQ(text("count_label"), "3/3");
  tap("promte_btn");
  // The request names 102 although 101 comes first in the list, and no skill was tapped, so the
  // page itself made the selection.
  EXPECT_EQ(server.takeRequest(MessageType::SKILL_LEARN).value().skillId, 102);
  int topLevel = allTemplates::skillTemplateList->getTemplate(102)->totalLevel();
  models::skillList->apply(SkillInit{{{102, true, 0, topLevel}}});
  EXPECT_EQ(text("details/level_label"), texts("SkillPanel.text4"));
  EXPECT_FALSE(widget("promte_btn").touchable());
}

TEST_F(SkillsTest, AnEmptyPlanIsFilledOnceAndTheSkillBarShowsTheChosenPlan) {
  openAs(11);
  tap("planBtn2");
  tap("planBtn2");
  // The first tap fills the four places of the plan with one request each; the second finds it
  // filled and adds none.
  EXPECT_EQ(server.takeRequestCount(MessageType::CHANGE_SKILL_OF_PLAN), 4);
  // Looking at a plan and filling it must not raise changeSkill; that waits for chooseBtn.
  EXPECT_TRUE(shownPlans.empty());
  tap("chooseBtn");
  auto request = server.takeRequest(MessageType::CHOOSE_SKILL_PLAN).value();
  EXPECT_EQ(std::pair(request.fromPlan, request.toPlan), std::pair(1, 2));
  EXPECT_EQ(shownPlans, std::vector{2});

  tap("skillBtn5");
  tap("ScrollView/card");
  // Index 0 stays 0, and no skill may appear twice after the change.
  EXPECT_EQ(models::skillList->getSkillByPlanType(2), (SkillItemList::Plan{0, 105, 103, 104, 102}));
  EXPECT_EQ(shownPlans, (std::vector{2, 2}));
}

TEST_F(SkillsTest, OnlyThePlanInUseCannotBeChangedDuringACooldown) {
  openAs(11);
  tap("planBtn1");
  // Starts the cooldown of a skill while plan 1 is in use, which blocks both editing plan 1 and
  // switching to plan 3.
  models::skillList->getSkillByGroupId(102)->setLastUseTime(serverMs());
  tap("skillBtn2");
  EXPECT_EQ(takeTip(), texts("AwakenSkillPanel.text9"));
  tap("planBtn3");
  tap("chooseBtn");
  EXPECT_EQ(takeTip(), texts("AwakenSkillPanel.text9"));
  tap("skillBtn2");
  EXPECT_TRUE(has("ScrollView"));
}
