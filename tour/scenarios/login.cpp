#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(login, .server = Start::first, .atSplash = true) {
  waitSeconds(1);  // until the title has faded in
  station("splash", "splash");
  tap("splash");
  station("login", "quickBtn");
  tap("quickBtn");
  waitForNotice(texts("StartLoginView.text3"));
  type("accountInput", HERO);
  type("passwordInput", PASSWORD);
  tap("passwordLayer");
  station("servers", "chooseServerItem");
  tap(named("chooseServerItem") / text("S1"));
  tap("quickBtn");
  station("new_hero", "createBtn");
  tap("career4btn");
  type("nickLabel", HERO);
  station("another_career");
  tap("createBtn");
  waitFor("loadingView");
  stationAtOnce("loading");
  waitForArrival();
  station("town");
  EXPECT_SOON_EQ(level(), 1);

  logOut();
  type("passwordInput", PASSWORD);
  tap("quickBtn");
  station("heroes", HERO);
  tap("chooseRoleItem");
  stationAtOnce("raised_sword");
  tap("enterBtn");
  waitForArrival();
  EXPECT_SOON_EQ(readText("headIcon/nameLabel"), HERO);
}

SCENARIO(slow_server) {
  logOut();
  type("passwordInput", PASSWORD);
  server().trouble.delayMs = 2000;
  tap("quickBtn");
  station("waiting", "busyView");
  server().trouble.delayMs = 0;
  tap("enterBtn");
  waitForArrival();
}

}  // namespace tour
