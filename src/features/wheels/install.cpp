/*
 * Connects the wheels to the game: panels to the events that open them, server messages to the
 * models, and the models to menu icons and red dots. installWheels() does all of it in one call.
 * The callbacks registered here keep no results of their own but read the models whenever they
 * run, and the events passed to on() are the model changes they depend on.
 */
#include "features/wheels/install.h"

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
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

IconState onlineIcon() {
  auto* draw = models::onlineRewardsInfo->findNextDraw();
  // No draw is found before the server has sent its first number, nor after the last draw. In both
  // cases the icon state stays empty.
  if (!draw) return {};
  int64_t wait = models::onlineRewardsInfo->secondsUntilNext();
  // A paid draw has no waiting time, so canClaim is true for it too, and needsPayment tells it
  // from a free one.
  return {.isShown = true, .canClaim = wait == 0, .needsPayment = draw->fee > 0, .secondsLeft = wait};
}

void registerFortuneWheelMessages() {
  auto& server = serverSocket();
  server.on(MessageType::ZHUANPAN_INFO, [](auto& wheel) { models::zhuanPanInfo->infoUpdate(wheel); });
  server.on(MessageType::ZHUANPAN_PICK, [](auto& pick) { models::zhuanPanInfo->pickReturn(pick); });
  server.on(MessageType::ZHUANPAN_EXCHANGE, [](auto& offers) { models::zhuanPanInfo->exchangeUpdate(offers); });
  server.on(MessageType::ZHUANPAN_AWARD, [](auto& award) { models::zhuanPanInfo->awardListUpdate(award); });
  server.on(MessageType::ZHUANPAN_YUANBAO_ISOPEN, [](auto& wheel) { models::zhuanPanInfo->isOpenUpdate(wheel); });
  server.on(MessageType::ZHUANPAN_YUANBAO_PICK, [](auto& pick) { models::zhuanPanInfo->pickAwardReturn(pick); });
  server.on(MessageType::ZHUANPAN_YUANBAO_INFO, [](auto& winners) { models::zhuanPanInfo->getInfoReturnUpdate(winners); });
}

}  // namespace

void installWheels(Game& game) {
  using namespace GlobalEventType;
  game.install<PanelSlot<ZhuanpanPanel>>(scene_showZhuanpanPanel, inTab(PanelTab::zhuanpan));
  game.install<PanelSlot<Zhuanpan3Panel>>(scene_showZhuanpan3Panel, inTab(PanelTab::zhuanpan3));
  game.install<PanelSlot<OnlineRewardsPanel>>(scene_showOnlineRewardsPanel, inTab(PanelTab::onlineRewards));
  game.install<PanelSlot<WashGoldPanel>>(scene_showWashGoldPanel);
  registerFortuneWheelMessages();
  registerOnlineRewardsMessages();
  registerWashGoldMessages();

  // The lambdas below run after this function has returned. They refer to the model object itself,
  // which must therefore live as long as the icons and the tester use them.
  auto& wheels = *models::zhuanPanInfo;
  menuIcons()
      .supply(ActivityIcon::zhuanpan, [&] { return IconState{wheels.isShow}; })
      .supply(ActivityIcon::zhuanpan3, [&] { return IconState{wheels.isYuanbaoShow}; })
      .on(wheels, zhuanpan_infoUpdate, zhuanpan_Yuanbao_infoUpdate)
      .supply(ActivityIcon::online, onlineIcon)
      .on(*models::onlineRewardsInfo, onlineRewards_timeChange);
  // The comparison makes this count 0 or 1, however many chances are left, whereas the wash entry
  // below passes its number of times unchanged.
  playerInfoTester()
      .add({.type = PopType::yuanbaoPanel,
            .level = NewModuleLevelConfig::yuanbaoPanelLevel,
            .count = [&] { return wheels.chancesLeft() > 0; }})
      .on(wheels, zhuanpan_Yuanbao_pick, zhuanpan_infoUpdate);
  playerInfoTester()
      .add({.type = PopType::wash, .count = [] { return models::washGoldInfo->times; }})
      .on(*models::washGoldInfo, washGold_times);
}
