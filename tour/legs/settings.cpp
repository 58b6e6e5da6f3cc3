#include "data/model/game_setting.h"
#include "tour/tour.h"

namespace tour {

LEG(settings, .server = Start::first) {  // only a new hero has an open quest to be reminded of
  open("setupBtn");
  station("settings", "SettingPanel");
  bool shakes = models::gameSetting->shakeToggle;
  tap("shakeToggle/hitArea");
  EXPECT_EQ(models::gameSetting->shakeToggle, !shakes);

  tap("changeIdBtn");
  station("still_open", "signOutTipsView");
  tap("nomalBtn2");
  logIn();
  EXPECT_EQ(models::gameSetting->shakeToggle, !shakes);
}

}  // namespace tour
