/*
 * Checks that settings are stored on the device and read by the next GameSetting, and that only
 * some of them raise an event.
 */
#include "data/model/game_setting.h"

#include <gtest/gtest.h>

#include "core/events/settings.h"
#include "engine/services/services.h"

namespace {
struct Settings : testing::Test, Owner {
  // Without this flag the next GameSetting stores the defaults, whatever earlier tests have left.
  Settings() { storage().remove("userDataSaveFlag"); }
  void countChange() { ++changeCount; }
  int changeCount = 0;
};
}  // namespace

TEST_F(Settings, AreKeptOnTheDevice) {
  GameSetting first;
  EXPECT_TRUE(storage().flag("showNpcTitle"));
  EXPECT_FALSE(storage().flag("showMonsterTitle"));
  EXPECT_EQ(storage().number("lifeAutoFactor"), 80);
  // Assigned directly and not by setValue, so it is not stored.
  first.tempRequest = false;  // as the server may do for one session
  first.setValue("showOtherPet", false);
  first.setValue("showMonsterTitle", true);
  // Defaults are not written a second time, so the missing entry reads as false below.
  storage().remove("showNpcTitle");
  GameSetting next;
  EXPECT_TRUE(next.tempRequest);
  EXPECT_FALSE(next.getValue("showOtherPet"));
  EXPECT_TRUE(next.getValue("showMonsterTitle"));
  EXPECT_FALSE(next.showNpcTitle);
  EXPECT_EQ(next.lifeAutoFactor, 80);
}

TEST_F(Settings, RaiseAnEventOnlyIfTheSceneDependsOnThem) {
  GameSetting setting;
  setting.addEventListener(GlobalEventType::setting_otherPlayer, &Settings::countChange, this);
  setting.setValue("autoBuyDrug", false);
  // An unknown name is ignored, without an event.
  setting.setValue("no such setting", true);
  EXPECT_EQ(changeCount, 0);
  setting.setValue("showOtherPlayer", false);
  EXPECT_EQ(changeCount, 1);
  EXPECT_FALSE(setting.showOtherPlayer);
}
