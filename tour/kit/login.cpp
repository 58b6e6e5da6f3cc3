#include "core/global_data.h"
#include "data/static/hero/new_module_level_config.h"
#include "tour/kit/journal.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace tour {

static void chooseServer(Start::Server wanted) {
  Target title = text(globalData.config.server_list.at(wanted - 1).title);
  if (isVisible(named("server_label") / title)) return;
  tap("passwordLayer");
  tap(named("chooseServerItem") / title);
}

void logOut() {
  open("setupBtn");
  tap("changeIdBtn");
  tapIfThere("signOutTipsView/nomalBtn2");
  waitFor("loginView");
}

// After the first login of a day, a window with activities opens shortly after the hero's arrival: three seconds after the last message
// that could change which one.
constexpr double MAX_ACTIVITIES_DELAY_SECONDS = 5;
static bool willActivitiesOpen() { return level() >= NewModuleLevelConfig::openLevel && NoAlertUtils::getIsShow("isFristLoginFanli"); }

// The account has the same name as its hero.
void logIn(const std::string& name, const Start& start) {
  stage().heroName = name;
  type("accountInput", name);
  type("passwordInput", PASSWORD);
  chooseServer(start.server);
  tap("quickBtn");
  WAIT_UNTIL(isVisible("createBtn") || isVisible("enterBtn"));
  if (!tapIfThere("enterBtn")) {
    tap(formatText("career%sbtn", start.career));
    type("nickLabel", name);
    tap("createBtn");
  }
  waitForArrival();
  if (start.keepPopUps) return;
  waitSeconds(0.5);
  if (tapIfThere("GuideWelcomeView/accept_btn")) waitFor("npcPanel");  // after the welcome, the hero walks to the mayor
  if (willActivitiesOpen()) stage().runUntil([] { return isVisible("openPanel"); }, MAX_ACTIVITIES_DELAY_SECONDS);
  closeAll();
}

void logIn(const std::string& name) { logIn(name, stage().start); }

void playAs(const std::string& name) {
  logOut();
  logIn(name);
}

void relogin() { playAs(std::string(stage().heroName)); }

}  // namespace tour
