#include "core/global_data.h"
#include "data/static/hero/new_module_level_config.h"
#include "tour/kit/journal.h"
#include "tour/kit/stage.h"
#include "tour/tour.h"
#include "ui/kit/windows/no_alert_utils.h"

namespace tour {

static void chooseServer(Start::Server wanted) {
  Target title = text(globalData.config.server_list.at(static_cast<size_t>(wanted) - 1).title);
  if (sees(named("server_label") / title)) return;
  tap("passwordLayer");
  tap(named("chooseServerItem") / title);
}

void logOut() {
  open("setupBtn");
  tap("changeIdBtn");
  tapIfThere("signOutTipsView/nomalBtn2");
  see("loginView");
}

// After each of the first two logins of a day, a window with activities opens shortly after the hero's arrival.
constexpr double UNTIL_THEY_OPEN = 3;  // seconds
static bool activitiesWillOpen() {
  return level() >= NewModuleLevelConfig::openLevel &&
         (NoAlertUtils::getIsShow("isFristLoginFanli") || NoAlertUtils::getIsShow("isFristLogin"));
}

// The account has the same name as its hero.
void logIn(const std::string& name, const Start& start) {
  stage().hero = name;
  type("accountInput", name);
  type("passwordInput", PASSWORD);
  chooseServer(start.server);
  tap("quickBtn");
  UNTIL(sees("createBtn") || sees("enterBtn"));
  if (!tapIfThere("enterBtn")) {
    tap(filled("career%sbtn", start.career));
    type("nickLabel", name);
    tap("createBtn");
  }
  arrive();
  if (start.keepPopUps) return;
  pass(0.5);
  if (tapIfThere("GuideWelcomeView/accept_btn")) see("npcPanel");  // after the welcome, the hero walks to the mayor
  if (activitiesWillOpen()) stage().wait([] { return sees("openPanel"); }, UNTIL_THEY_OPEN);
  closeAll();
}

void logIn(const std::string& name) { logIn(name, stage().start); }

void playAs(const std::string& name) {
  logOut();
  logIn(name);
}

void relogin() { playAs(std::string(stage().hero)); }

}  // namespace tour
