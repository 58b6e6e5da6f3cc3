#include "hud/icons/daily_windows.h"

#include <algorithm>
#include <array>
#include <utility>

#include "core/events/modules.h"
#include "core/events/player.h"
#include "core/events/promotions.h"
#include "core/events/recharge.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/ticks.h"
#include "data/model/activities/open_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/recharge_gifts.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "engine/app/touches.h"
#include "engine/base/find.h"
#include "hud/icons/menu_icons.h"
#include "hud/quiet_moment.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/loading_view.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int LOGIN_FRAMES = 180;                               // after the login
constexpr int IDLE_FRAMES = 1800;                               // after the player was busy, or after an event that calls for a check
constexpr std::array CONTEST_PAGES{9, 12, 11, 10, 13, 23, 24};  // pages of the contests, one for each day since the server's opening

// Whether the daily windows must wait. They fill the screen, and would replace a window that the player has opened or is about to open.
bool isBusy() {
  bool isOccupied = selfOnMap() && selfOnMap()->isOccupied();
  bool isUsingScreen = layers().hasWindow() || touches().isScreenTouched();
  return isOccupied || isUsingScreen || !isQuietMoment();
}

bool openOnceToday(std::string_view key, WindowPage page) {
  if (selfInfo().level < NewModuleLevelConfig::openLevel || !NoAlertUtils::getIsShow(key)) return false;
  NoAlertUtils::setNotShow(key);
  openPage(page);
  return true;
}
}  // namespace

DailyWindows::DailyWindows() {
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &DailyWindows::onLogin, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &DailyWindows::stopDelay, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &DailyWindows::scheduleContestCheck, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_gold, &DailyWindows::scheduleContestCheck, this);
  models::rechargeGifts->addEventListener(GlobalEventType::playerInfo_firstReward, &DailyWindows::scheduleContestCheck, this);
  models::openInfo->addEventListener(GlobalEventType::playerInfo_openInfo, &DailyWindows::scheduleContestCheck, this);
  models::openInfo->addEventListener(GlobalEventType::playerInfo_openTemplate, &DailyWindows::scheduleContestCheck, this);
  startDelay(LOGIN_FRAMES);
}

void DailyWindows::onLogin() {
  if (isFirstCheck_) startDelay(LOGIN_FRAMES);
}

void DailyWindows::scheduleContestCheck() {
  if (!isFirstCheck_ && framesLeft_ == 0) startDelay(IDLE_FRAMES);
}

void DailyWindows::startDelay(int frames) {
  framesLeft_ = frames;
  ticks().addTick(&DailyWindows::tick, this);
}

void DailyWindows::stopDelay() {
  framesLeft_ = 0;
  ticks().removeTick(&DailyWindows::tick, this);
}

void DailyWindows::tick() {
  if (LoadingView::isShown()) return startDelay(std::max(framesLeft_, LOGIN_FRAMES));
  if (isBusy()) {
    framesLeft_ = IDLE_FRAMES;  // a short pause is part of what the player is doing: reading, looking around, choosing the next window
    return;
  }
  if (--framesLeft_ > 0) return;
  stopDelay();
  bool wasFirstCheck = std::exchange(isFirstCheck_, false);
  if (checkOpenRank() || !wasFirstCheck) return;
  if (menuIcons().get(ActivityIcon::operate).isShown) openOnceToday("isFristLogin", PanelTab::operateActive);
}

bool DailyWindows::checkOpenRank() {
  if (!bus().hasListener(ModuleType::open)) return false;  // tests install only the features that they need
  // One second more, because a day begins with its first second, not after it.
  int64_t day = daysBegunSinceOpening(serverTime() + 1, globalData.openTime);
  auto* page = findNth(CONTEST_PAGES, day);
  return page && openOnceToday("isFristLoginFanli", OpenPageType::Type{*page});
}
