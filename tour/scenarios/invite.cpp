#include "core/global_data.h"
#include "sandbox/invite/invite_code.h"
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(invite) {
  constexpr int EDITION_WITH_CODES = 32;
  Guest ming("小明");
  globalData.sdkId = EDITION_WITH_CODES;
  advanceClock(1 * HOURS);  // until the client checks again which icons to show
  open("inviteFriendsIcon");
  globalData.sdkId = 0;  // the tour's login works only without an SDK
  waitFor("已邀请3位好友");
  auto pills = ownedCount(LARGE_POTION);
  tap(row("itemView", 0) / "okBtn");
  WAIT_UNTIL(ownedCount(LARGE_POTION) == pills + 5);
  screenshot("own_code", "invitFriendPanel");

  tap("btn2");
  type("input", "0000000000");
  tap("codePanel/okBtn");
  waitForNotice("不存在");
  type("input", sandbox::inviteCodeOf(ming.id));
  tap("codePanel/okBtn");
  waitFor(named("quitBtn") / "可领取");
  screenshot("friends_code");
  tap("quitBtn");
  WAIT_UNTIL(ownedCount(LARGE_POTION) == pills + 15);
  waitFor(named("quitBtn") / "已领取");
}

}  // namespace tour
