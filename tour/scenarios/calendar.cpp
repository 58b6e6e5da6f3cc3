/*
 * Opens the event calendar in the afternoon, checks the marked events and joins one from its
 * entry.
 */
#include "data/static/copies/copy_id.h"
#include "tour/kit/copies.h"

namespace tour {

SCENARIO(calendar) {
  advanceClockTo(15, 1);
  open("dailyIcon");
  tap(named("container") / text("活动日历"));
  screenshot("today", "matterPanel");
  waitFor(row("matterList", text("远古战场")) / text(texts("MatterItemView.running")));  // events are always open on the trial server

  tap(named("matterList") / text("百花捕蝶"));
  EXPECT_SOON_EQ(readText("eventLabel"), "百花捕蝶");

  tap(named("matterList") / text("荒原挖宝"));
  screenshot("running");
  // Joining must lead into the copy and also close the calendar.
  tap("joinBtn");
  waitForCopy(CopyId::TANBAO);
  waitUntilGone("matterPanel");
}

}  // namespace tour
