#include "features/wheels/install.h"

#include "core/events/welfare.h"
#include "core/game.h"
#include "data/model/welfare/zhuan_pan_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/welfare/wheel_template.h"
#include "features/wheels/online_rewards_info.h"
#include "features/wheels/online_rewards_panel.h"
#include "features/wheels/wash_gold_info.h"
#include "features/wheels/wash_gold_panel.h"
#include "features/wheels/zhuanpan3_panel.h"
#include "features/wheels/zhuanpan_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/icons/menu_icons.h"
#include "ui/panel_tab.h"

namespace {

class WheelPanels : public Owner {
 public:
  WheelPanels() {
    using namespace GlobalEventType;
    bus().addEventListener(scene_showZhuanpanPanel, &WheelPanels::showDaily, this);
    bus().addEventListener(scene_showZhuanpan3Panel, &WheelPanels::showGold, this);
    bus().addEventListener(scene_showOnlineRewardsPanel, &WheelPanels::showOnline, this);
    bus().addEventListener(scene_showWashGoldPanel, &WheelPanels::showWash, this);
  }

 private:
  void showDaily() { daily_.open(); }
  void showGold() { gold_.open(); }
  void showOnline() { online_.open(); }
  void showWash() { wash_.open(); }

  PanelSlot<ZhuanpanPanel> daily_{inTab(PanelTab::zhuanpan)};
  PanelSlot<Zhuanpan3Panel> gold_{inTab(PanelTab::zhuanpan3)};
  PanelSlot<OnlineRewardsPanel> online_{inTab(PanelTab::onlineRewards)};
  PanelSlot<WashGoldPanel> wash_;
};

IconState onlineIcon() {
  auto* draw = models::onlineRewardsInfo->nextDraw();
  if (!draw) return {};
  int64_t wait = models::onlineRewardsInfo->secondsUntilNext();
  return {.shown = true, .claimable = wait == 0, .paid = draw->fee > 0, .secondsLeft = wait};
}

}  // namespace

void installWheels(Game& game) {
  using namespace GlobalEventType;
  game.keep<WheelPanels>();
  hearOnlineRewards();
  hearWashGold();

  auto& wheels = *models::zhuanPanInfo;
  menuIcons()
      .supply(ActivityIcon::zhuanpan, [&] { return IconState{wheels.isShow}; })
      .supply(ActivityIcon::zhuanpan3, [&] { return IconState{wheels.isYuanbaoShow}; })
      .on(wheels, zhuanpan_infoUpdate, zhuanpan_Yuanbao_infoUpdate)
      .supply(ActivityIcon::online, onlineIcon)
      .on(*models::onlineRewardsInfo, onlineRewards_timeChange);
  playerInfoTester()
      .add({.type = PopType::yuanbaoPanel,
            .level = NewModuleLevelConfig::yuanbaoPanelLevel,
            .count = [&] { return wheels.chancesLeft() > 0; }})
      .on(wheels, zhuanpan_Yuanbao_pick, zhuanpan_infoUpdate);
  playerInfoTester()
      .add({.type = PopType::wash, .count = [] { return models::washGoldInfo->times; }})
      .on(*models::washGoldInfo, washGold_times);
}
