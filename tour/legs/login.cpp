/*
 * Logs in as a new player, creates a hero, and then returns with the same account to pick that
 * hero from the list. A second leg slows the server down to bring up the client's waiting view.
 */
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

LEG(login, .server = Start::first, .atSplash = true) {
  pass(1);  // until the title has faded in
  station("splash", "splash");
  tap("splash");
  station("login", "quickBtn");
  tap("quickBtn");
  told(texts("StartLoginView.text3"));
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
  see("loadingView");
  glimpse("loading");
  arrive();
  station("town");
  EXPECT_EQ(level(), 1);

  logOut();
  type("passwordInput", PASSWORD);
  tap("quickBtn");
  station("heroes", HERO);
  tap("chooseRoleItem");
  glimpse("raised_sword");
  tap("enterBtn");
  arrive();
  EXPECT_EQ(read("headIcon/nameLabel"), HERO);
}

LEG(slow_server) {
  logOut();
  type("passwordInput", PASSWORD);
  // Set before the tap, so that the login itself is delayed, and cleared again before the hero
  // enters.
  server().trouble.delay = 2000;
  tap("quickBtn");
  station("waiting", "busyView");
  server().trouble.delay = 0;
  tap("enterBtn");
  arrive();
}

}  // namespace tour
