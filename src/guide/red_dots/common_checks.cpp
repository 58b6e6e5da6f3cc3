/*
 * Registers actions and red dot checks with playerInfoTester(). The actions run directly when
 * their moment comes, while the checks are only queued then and recount within the next frames.
 */
#include "guide/red_dots/common_checks.h"

#include "core/events/daily.h"
#include "core/events/skills.h"
#include "core/global_data.h"
#include "data/model/activities/activity_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/hero/skill_rules.h"
#include "data/static/hero/new_module_level_config.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/items.h"
#include "ui/rules/goods_info_tester.h"

// The bool from any_of becomes 1 or 0, so the dot shows that some award can be taken, not how
// many.
static int checkActivity() {
  return std::ranges::any_of(ActivityInfo::AWARD_POINTS, [](int points) { return models::activityInfo->canTakeAward(points); });
}

static void offerAnItem() {
  GoodsInfoTester::checkBetterEquip();
  if (globalData.isCheckCanUseItem) GoodsInfoTester::checkCanUseItem();
}

void addCommonChecks() {
  auto& checks = playerInfoTester();
  checks.at(Moment::afterLogin, CommonMessageAdder::sendGetExchangeList);
  checks.at(Moment::bag, offerAnItem);
  checks.at(Moment::levelUp, SkillUtils::levelUpCheck);
  // A level-up does not fire Moment::bag by itself, so the equipment check is registered for both
  // moments.
  checks.at(Moment::levelUp, GoodsInfoTester::checkBetterEquip);
  checks.add({.type = PopType::skill, .reminder = Reminder::skill, .count = SkillUtils::skillUpgradeCheck})
      .on(*models::skillList, GlobalEventType::playerInfo_skillList)
      .at(Moment::levelUp, Moment::bag);
  // With no at(), this runs only on activity_award and when the hero's level crosses dailyLevel.
  checks.add({.type = PopType::activity, .level = NewModuleLevelConfig::dailyLevel, .reminder = Reminder::activity, .count = checkActivity})
      .on(*models::activityInfo, GlobalEventType::activity_award);
}
