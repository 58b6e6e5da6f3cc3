#include "data/models.h"

#include "core/game.h"
#include "core/global_data.h"
#include "data/model/game_setting.h"
#include "data/model/red_dots.h"
#include "data/model/system_date_info.h"

void installModels(Game& game) {
  redDots().clear();
  globalData.systemDateInfo = &game.keep<SystemDateInfo>();
  globalData.gameSetting = &game.keep<GameSetting>();
}

void clearAllData() {
  globalData.firstUpdateTask = globalData.firstUpdateTitle = true;
  globalData.isCheckCanUseItem = globalData.isShowQuickTip = true;
  globalData.welcomeState = 2;
  globalData.systemDateInfo->clearAllData();
  redDots().clear();
}
