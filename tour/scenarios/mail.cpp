#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(mail) {
  auto& world = server().world;
  world.mail(heroId(), {"维护公告", "服务器将于周四上午九点停机维护，预计一个小时。给各位少侠带来不便，敬请谅解。", {}});
  world.mail(heroId(), {"活动奖励", "恭喜你在活动中名列前茅！", {{RARE_POTION, 3}}});
  WAIT_UNTIL(readNumber("mailIcon") == 3);
  tap("mailIcon");
  screenshot("box", "letterPanel");

  auto before = purse();
  tap("欢迎来到江湖");
  screenshot("letter", "letterContent");
  tap("backBtn_Copy0");
  waitForNotice("附件已领取");
  EXPECT_SOON_EQ(purse().copper, before.copper + 10'000);
  tap("维护公告");
  screenshot("plain", "letterContent");
  tap("backBtn_Copy0");
  WAIT_UNTIL(count("letterItem") == 1);

  relogin();
  tap("mailIcon");
  waitFor("活动奖励");
  // No screenshot() may follow, because it may test a reconnection, for which the login is too old after 36 days.
  for (int i = 0; i < 6; ++i) advanceClock(6 * DAYS);
  waitUntilGone("活动奖励");
}

}  // namespace tour
