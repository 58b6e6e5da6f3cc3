/*
 * Checks what surrounds the game world on screen: teasers, reminders, notices, event icons and the
 * hero's corner. The hero's growth comes from experience given on the sandbox server, and some
 * messages are sent directly to the client without the events that normally cause them. The
 * scenarios then wait until the client's models or labels have caught up. The growth scenario
 * depends on its order, because each teaser belongs to the level just reached.
 */
#include "data/model/activities/activity_icon_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/hero/skill_item_list.h"
#include "data/model/red_dots.h"
#include "data/static/goods/category_type.h"
#include "data/static/hero/experience_template.h"
#include "protocol/companion_kind.h"
#include "protocol/companions.h"
#include "protocol/daily.h"
#include "protocol/notices.h"
#include "sandbox/character/growth.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

// Gives the difference between the level's total experience and what the hero has: with 5,000
// needed and 1,200 owned, 3,800. The wanted level must lie above the current one. The total is
// read from the server, but the wait is for the client to show the level.
static void growTo(int wanted) {
  int64_t missing = allTemplates::experienceTemplateList->getTemplate(wanted)->totalExp - heroOnServer().hero.exp;
  giveHero({sandbox::experience(static_cast<int>(missing))});
  WAIT_UNTIL(level() == wanted);
}

SCENARIO(growing_up, .server = Start::first) {
  tap("tipIcon");
  screenshot("teaser_of_the_mount", "bubble");
  waitUntilGone("bubble");

  constexpr int THIRD_SKILL = 103, PEACH_WOOD = 2002;
  // The skill must be missing at first, or its presence at level 5 would prove nothing.
  EXPECT_SOON(!models::skillList->getSkillByGroupId(THIRD_SKILL));
  int town = mapId();
  travelTo(PEACH_WOOD);  // the town has no skill bar
  growTo(5);
  WAIT_UNTIL(models::skillList->getSkillByGroupId(THIRD_SKILL));
  screenshot("new_skill", "guideNewSkillView");
  waitUntilGone("guideNewSkillView");
  travelTo(town);

  for (auto kind : {CompanionKind::rider, CompanionKind::pet, CompanionKind::wing, CompanionKind::god, CompanionKind::sprite}) {
    // Starting from level 5, the five kinds are given at levels 10, 15, 20, 25 and 30.
    growTo(level() + 5);
    CommonMessageAdder::requestCompanionActivation(kind);  // as the tutorial does when it gives a companion
    WAIT_UNTIL(selfInfo().companionStages[kind] > 0);
    // Windows opened by the new companion would cover the icon of the teaser.
    closeAll();
    tap("tipIcon");
    screenshot("teaser_at_" + std::to_string(level()), "bubble");
  }
  for (int next : {32, 35, 40, 42}) {
    growTo(next);
    closeAll();
    tap("tipIcon");
    screenshot("teaser_at_" + std::to_string(next), "bubble");
  }
  // Copper and books are what raising a skill needs, so the reminder can appear.
  giveHero({sandbox::copper(1000), {CategoryType::SKILL_BOOK, 3}});
  growTo(46);
  waitUntilGone("tipIcon");
  closeAll();
  screenshot("a_skill_can_be_raised", "playerBtn/dot");
  int64_t reminders = readNumber("warmIcon");
  tap("warmIcon");
  screenshot("reminders", "WarmTipsView");
  tap("reminder1/bg");  // reminds of the skill that can be raised
  // Opening the reminder settles it, so the count falls by one from the number noted before the
  // list was opened.
  EXPECT_SOON_EQ(redDots().getShowCount(), reminders - 1);
  closeAll();

  screenshot("chores", "choreItem");
  tap("chore10/bg");  // this daily activity is to fight monsters, so the hero travels to them
  WAIT_UNTIL(mapId() != town);
}

SCENARIO(crowded_display) {
  heroOnServer().send(MessageType::PLAYER_NOTICE, {.code = NoticeCode::worldBossInTen});
  tap("menuBtn");
  screenshot("notice_above_the_menu", "marquee");
  tap("moreIcon");
  screenshot("folded_icons", "moreIconsView");
  closeAll();
}

SCENARIO(long_name_and_great_wealth) {
  playAs("小楼一夜听雨");
  giveHero({sandbox::gold(12'345'678), sandbox::boundGold(12'345'678)});
  heroOnServer().lentCombat = 12'345'678;
  // The lent combat is set directly in the hero's data, so it takes a refresh to enter the total.
  server().world.growth.refresh(heroOnServer());
  WAIT_UNTIL(combat() > 12'345'678);
  // The label counts in units of ten thousand: 1254.5 stands for about 12,545,000, which is the
  // lent 12,345,678 plus roughly 200,000 of the hero's own.
  screenshot("corner", named("headIcon") / "1254.5万");
}

SCENARIO(timed_events) {
  // Builds the message from the server's current second, so an event always starts now and ends
  // after the given time.
  auto announce = [](int id, WarTime::TimeType timeType, int seconds) {
    int now = server().world.secondOfDay();
    heroOnServer().send(MessageType::WAR_TIME, {id, timeType, now, now + seconds});
  };
  announce(ActivityIconList::DATI, WarTime::announced, 1800);
  // Four seconds are enough for the picture, and then the icon must vanish without another
  // message.
  announce(ActivityIconList::TANBAO, WarTime::running, 4);
  screenshot("announced_and_running", "activityIcon17/txtTime");
  waitFor(named("activityIcon2") / "10:30开启");
  waitUntilGone("activityIcon17");
  tap("activityIcon2/icon");
  waitFor("matterPanel");
  closeAll();
  // The other event still has most of its 1800 seconds left, so its icon goes because of this
  // message and not because of the time.
  heroOnServer().send(MessageType::BROADCAST_QUIT_MAP, {ActivityIconList::DATI});
  waitUntilGone("activityIcon2");
}

}  // namespace tour
