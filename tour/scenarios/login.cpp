/*
 * Takes a new player from the splash screen through account, server and career to the town, then
 * logs out and enters again with the hero just made. A second scenario logs in while the server
 * answers late. Both end by waiting for the hero's arrival.
 */
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(login, .server = Start::first, .atSplash = true) {
  waitSeconds(1);  // until the title has faded in
  screenshot("splash", "splash");
  tap("splash");
  screenshot("login", "quickBtn");
  tap("quickBtn");
  waitForNotice(texts("StartLoginView.text3"));
  type("accountInput", HERO);
  type("passwordInput", PASSWORD);
  tap("passwordLayer");
  screenshot("servers", "chooseServerItem");
  tap(named("chooseServerItem") / text("S1"));
  tap("quickBtn");
  screenshot("new_hero", "createBtn");
  tap("career4btn");
  type("nickLabel", HERO);
  screenshot("another_career");
  tap("createBtn");
  waitFor("loadingView");
  screenshotAtOnce("loading");
  waitForArrival();
  screenshot("town");
  EXPECT_SOON_EQ(level(), 1);

  logOut();
  type("passwordInput", PASSWORD);
  tap("quickBtn");
  screenshot("heroes", HERO);
  tap("chooseRoleItem");
  screenshotAtOnce("raised_sword");
  tap("enterBtn");
  waitForArrival();
  EXPECT_SOON_EQ(readText("headIcon/nameLabel"), HERO);
}

SCENARIO(slow_server) {
  logOut();
  type("passwordInput", PASSWORD);
  // Set after logOut() and reset before enterBtn, so that the login itself is slow enough for a
  // picture of the busy view.
  server().injectedFaults.delayMs = 2000;
  tap("quickBtn");
  screenshot("waiting", "busyView");
  server().injectedFaults.delayMs = 0;
  tap("enterBtn");
  waitForArrival();
}

}  // namespace tour
