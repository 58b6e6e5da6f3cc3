/*
 * Checks the list of daily events: which ones appear today, which one is selected, where the list
 * is scrolled and what the join button does. The constructor sets the clock to noon on a Monday in
 * time zone 8. The open helper fills the event table before it opens the page, and runs some
 * frames so that the list has settled.
 */
#include "core/events/daily.h"
#include "core/words.h"
#include "data/model/activities/activity_icon_list.h"
#include "data/model/people/league_info.h"
#include "data/model/system_date_info.h"
#include "data/static/activities/matter_template.h"
#include "engine/scene/scroll.h"
#include "features/calendar/install.h"
#include "protocol/guild_war.h"
#include "tests/support/belongings.h"
#include "tests/support/game_data.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct CalendarTest : BelongingsTest {
  // The large number is Monday noon in UTC. Eight hours less make it noon in the time zone that
  // the constructor sets.
  static constexpr int HOUR = 3600, MONDAY_NOON = 1'704'715'200 - 8 * HOUR;
  CalendarTest() : BelongingsTest({installCalendar}) {
    models::systemDateInfo->setTimeZone(8);
    models::systemDateInfo->syncSystemDate(MONDAY_NOON);
  }
  // An event lasts two hours. The day 0 means every day, 1 is Monday, and an empty list means that
  // it never takes place.
  static MatterTemplateInfo event(int type, int hour, std::string name, std::vector<int64_t> days = {0}, int level = 1) {
    return {.type = type, .level = level, .startTime = hour * HOUR, .endTime = (hour + 2) * HOUR, .day = days, .name = name};
  }
  static void open(std::vector<MatterTemplateInfo> events) {
    fill(*allTemplates::matterTemplateList, events);
    openPage(PanelTab::matter);
    app().runFrames(10);
  }
};

TEST_F(CalendarTest, ListsTodaysEventsAndSelectsTheFirstThatIsNotOver) {
  open({event(2, 15, "晚"), event(3, 11, "午", {1, 3}, 61), event(15, 8, "早"), event(16, 9, "周二", {2}), event(17, 9, "从不", {}),
        event(MatterTemplateInfo::UNLISTED_TYPE, 9, "隐藏")});
  // Left are the events at 8, 11 and 15 o'clock; the others belong to Tuesday, to no day or to the
  // unlisted type. The one at 8 is over by noon, so the one at 11 is selected. Selecting type 16
  // changes nothing, because it is not in the list.
  EXPECT_EQ(scene().find<ListView>("matterList")->count(), 3);
  bus().dispatch(GlobalEventType::scene_selectMatterItem, 16);
  EXPECT_EQ(text("eventLabel"), "午");
  tap("joinBtn");
  EXPECT_EQ(takeTip(), texts(Word::needsLevel, 61));
}

TEST_F(CalendarTest, ScrollsToAnEventThatAnotherWindowSelects) {
  std::vector<MatterTemplateInfo> events;
  for (int type = 2; type < 14; ++type) events.push_back(event(type, 20, "晚"));
  open(events);
  EXPECT_GT(std::abs(scene().find<ListView>("matterList")->offset().y), 100) << "the list starts at its top";
  bus().dispatch(GlobalEventType::scene_selectMatterItem, 13);
  // The offset is 0 at the lower end of the list, so this means that the last of the twelve events
  // is in view.
  EXPECT_NEAR(scene().find<ListView>("matterList")->offset().y, 0, 1);
}

TEST_F(CalendarTest, SelectsTheRunningEventAndListsTheNextDayAtMidnight) {
  auto allDay = event(2, 0, "整天");
  allDay.endTime = 24 * HOUR;
  open({allDay, event(3, 8, "早"), event(15, 9, "午前"), event(16, 11, "正午"), event(17, 6, "周二", {2})});
  // The event of the whole day is running too and stands first, but the one that began at 11 is
  // preferred.
  EXPECT_EQ(text("eventLabel"), "正午");
  // One second before midnight four events are listed. The fifth is Tuesday's and has to appear
  // without the page being opened again.
  models::systemDateInfo->syncSystemDate(MONDAY_NOON + 12 * HOUR - 1);
  EXPECT_TRUE(app().runUntil([&] { return scene().find<ListView>("matterList")->count() == 5; }));
}

TEST_F(CalendarTest, OpensScrolledToTheRunningEvent) {
  std::vector<MatterTemplateInfo> events;
  for (int hour = 0; hour < 22; ++hour) events.push_back(event(hour + 2, hour, std::to_string(hour)));
  // The open helper is not used here, because its ten frames would hide a list that only scrolls
  // into place after it has appeared. The row has to be at the upper edge after one frame and must
  // not move in the next thirty.
  fill(*allTemplates::matterTemplateList, events);
  openPage(PanelTab::matter);
  auto& list = *scene().find<ListView>("matterList");
  app().runFrames(1);
  Widget& running = *list.item(10);
  float place = running.windowRect().y;
  EXPECT_NEAR(place + running.size().h, list.windowRect().top(), 5);
  app().runFrames(30);
  EXPECT_EQ(running.windowRect().y, place);
}

TEST_F(CalendarTest, AGuildAppliesForTheWarOnceFromItsSecondLevel) {
  open({event(ActivityIconList::BANGZHANAPLLICANT, 11, "报名")});
  tap("joinBtn");
  EXPECT_EQ(takeTip(), texts("MatterPanel.text6"));
  // Membership needs both numbers, the hero's and the guild's. At level 1 the guild is still
  // refused, with another tip than a player without a guild gets.
  selfInfo().uniteId = models::leagueInfo->id = 1;
  models::leagueInfo->level = 1;
  tap("joinBtn");
  EXPECT_EQ(takeTip(), texts("MatterPanel.text7"));
  models::leagueInfo->level = 2;
  tap("joinBtn");
  // The second tap comes before any answer from the server and must not send a second application.
  tap("joinBtn");
  EXPECT_EQ(server.takeRequestCount(MessageType::CLUB_WAR_APPLICANT), 1);
}
