#include "core/events/global.h"
#include "core/global_data.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "core/texts.h"
#include "core/unfinished.h"
#include "data/model/game_setting.h"
#include "data/model/self_player_info.h"
#include "engine/services.h"
#include "features/settings/install.h"
#include "tests/support/screen_test.h"

namespace {
struct LoginModule : Module<int> {
  static inline int screen = 0;
  void configure(int number) override { screen = number; }
};
void installLogin(Game&) {
  LoginModule::screen = 0;
  modules().add<LoginModule>(ModuleType::startLib);
}
}

struct SettingsTest : ScreenTest {
  SettingsTest() : ScreenTest({installSettings, installLogin}) {
    globalData.selfPlayerInfo->shortAccount = "qingxi";
    modules().open(ModuleType::setting);
  }
};

TEST_F(SettingsTest, ASwitchFlipsWhenTouchedAndIsStored) {
  EXPECT_EQ(text("nameLabel"), "当前账号：qingxi");
  EXPECT_EQ(widget("musicToggle/slider").x(), 247);
  finger.press(widget("musicToggle/hitArea").windowRect().centre());
  EXPECT_FALSE(globalData.gameSetting->musicToggle);
  EXPECT_FALSE(storage().flag("musicToggle"));
  finger.move({5, 5});                                      // lifted elsewhere: it stays flipped
  finger.lift();
  app().frames(6);
  EXPECT_EQ(widget("musicToggle/slider").x(), 218);
  EXPECT_FALSE(widget("musicToggle/boardBg").enabled());
}

TEST_F(SettingsTest, LeavingWithNothingOpenGoesStraightToTheLogin) {
  tap("changeIdBtn");
  EXPECT_EQ(LoginModule::screen, 1);
}

TEST_F(SettingsTest, LeavingRemindsOfWhatIsStillOpenToday) {
  unfinished().add(Unfinished::materialCopy, [] { return std::vector<Unfinished::Line>{{"copy\n"}, {"second\n"}, {"third\n"}}; });
  unfinished().add(Unfinished::openQuests, [] { return std::vector<Unfinished::Line>{{"side\n"}, {"main\n", true}}; });
  EXPECT_EQ(unfinished().text(), "main\nside\ncopy\nsecond\n");
  tap("changeIdBtn");
  tap("nomalBtn1");                                         // play on
  EXPECT_EQ(LoginModule::screen, 0);
  tap("changeIdBtn");
  tap("nomalBtn2");
  EXPECT_EQ(LoginModule::screen, 1);
}

TEST(SettingsPicture, Looks) {
  screenPicture("sign_out", {installSettings, installLogin}, [] {
    unfinished().add(Unfinished::arena, [] { return std::vector<Unfinished::Line>{{texts("SignOutTipsView.text3", 5)}}; });
    unfinished().add(Unfinished::treasureHunt, [] { return std::vector<Unfinished::Line>{{texts("SignOutTipsView.text8")}}; });
    modules().open(ModuleType::setting);
    finger.tap(*app().scene()->find<Widget>("changeIdBtn"));
  });
  screenPicture("settings", {installSettings}, [] {
    globalData.selfPlayerInfo->shortAccount = "qingxi";
    globalData.gameSetting->setValue("showOtherPlayer", false);
    modules().open(ModuleType::setting);
  });
}
