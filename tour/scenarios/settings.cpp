#include "data/model/game_setting.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(settings, .server = Start::first) {  // the log-out warning lists an open quest, which only a new hero has
  open("setupBtn");
  screenshot("settings", "SettingPanel");
  bool shakes = models::gameSetting->shakeToggle;
  tap("shakeToggle/hitArea");
  EXPECT_SOON_EQ(models::gameSetting->shakeToggle, !shakes);

  tap("changeIdBtn");
  screenshot("still_open", "signOutTipsView");
  tap("nomalBtn2");
  logIn();
  EXPECT_SOON_EQ(models::gameSetting->shakeToggle, !shakes);
}

}  // namespace tour
