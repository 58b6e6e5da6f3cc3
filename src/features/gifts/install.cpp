/*
 * Connects gifts and timed events to the game. Server messages go to the gift model or the red
 * packet display, menu icons read their visibility from the model's flags, and red dots count what
 * can be claimed. Icons and dots each name the events after which they are looked at again, so a
 * condition that reads new data needs the matching event as well.
 */
#include "features/gifts/install.h"

#include <algorithm>

#include "core/events/festival.h"
#include "core/events/gifts.h"
#include "core/events/global.h"
#include "core/events/leaderboards.h"
#include "core/events/player.h"
#include "core/events/wheels.h"
#include "core/game.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "features/gifts/consume_gift_panel.h"
#include "features/gifts/new_server_gift_view.h"
#include "features/gifts/red_bag_panel.h"
#include "features/gifts/red_rain.h"
#include "features/gifts/zhuan_xiang_welfare_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/icons/menu_icons.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

void supplyEventIcons() {
  using namespace GlobalEventType;
  auto& events = *models::consumenGiftInfo;
  // Keeps a reference to the flag, not its value, so that the icon follows later changes. Pass
  // only members of the model: a temporary would be gone by the time the icon is asked for.
  auto visibleWhile = [](const bool& flag) { return [&flag] { return IconState{flag}; }; };
  menuIcons()
      .supply(ActivityIcon::consumenGift, visibleWhile(events.isShow))
      .supply(ActivityIcon::washGold, visibleWhile(events.washGold))
      .supply(ActivityIcon::integralMall, visibleWhile(events.integralMall))
      .supply(ActivityIcon::crossRecharge, visibleWhile(events.crossRechargeIsShow))
      .supply(ActivityIcon::flowerRank, visibleWhile(events.flowerIsShow))
      .supply(ActivityIcon::yanhuaRank, visibleWhile(events.yanhuaIsShow))
      .supply(ActivityIcon::newServerGift, visibleWhile(events.newServerGift))
      .supply(ActivityIcon::doubleEleven, [&] { return IconState{events.doubleEleven || events.consumRank}; })
      .supply(ActivityIcon::zhuanXiang, [&] { return IconState{events.chargeIsShow && !events.chargeTaken}; })
      .on(events, consumen_showUpdate, scene_showWashGold, scene_show_integralMall, crossRecharge_showUpdate, flowerRank_showUpdate)
      .on(events, yanhuaRank_showUpdate, scene_show_newServerGiftIcon, scene_show_doubleElevenIcon, charge_showUpdate, charge_infoUpdate);
}

// True if at least one spending tier is reached and not yet taken. This must agree with the states
// in ConsumeGiftPanel::updateView(), or the dot would point to a window with nothing to claim.
// With 300 spent, a tier of 100 counts until its id is in hasIdList; a tier of 500 does not.
bool hasClaimableSpendingGift() {
  auto& events = *models::consumenGiftInfo;
  return std::ranges::any_of(allTemplates::consumenGiftTemplateList->getTemplates(), [&](auto& tier) {
    return tier.type == ConsumenGiftTemplateInfo::spending && tier.consumen <= events.spent() && !events.hasIdList.contains(tier.id);
  });
}

void addGiftDots() {
  using namespace GlobalEventType;
  auto& events = *models::consumenGiftInfo;
  auto& checks = playerInfoTester();
  // Spending changes with the player's money as well as with gift messages, so the dot listens to
  // both.
  checks.add({.type = PopType::consumenGift, .level = NewModuleLevelConfig::consumenGiftLevel, .count = hasClaimableSpendingGift})
      .on(events, consumen_infoUpdate, consumen_showUpdate)
      .on(selfInfo().moneyInfo, playerInfo_money);
  // The dot goes out once the gift is taken, as does the icon, which depends on the same flag.
  checks.add({.type = PopType::zhuanXiang, .count = [&] { return events.hasRecharged() && !events.chargeTaken; }})
      .on(events, charge_infoUpdate, charge_showUpdate)
      .on(selfInfo().moneyInfo, playerInfo_money);
  // No money event is needed in this list unless newServerIsCanget() comes to depend on one.
  checks.add({.type = PopType::newServerGift, .count = [&] { return events.newServerIsCanget(); }})
      .on(events, scene_show_newServerGiftIcon);
}

}  // namespace

void installGifts(Game& game) {
  using namespace GlobalEventType;
  game.install<PanelSlot<ConsumeGiftPanel>>(scene_showConsumeGiftPanel, inTab(PanelTab::consumenGift));
  game.install<PanelSlot<ZhuanXiangWelfarePanel>>(scene_showZhuanXiangWelfarePanel);
  game.install<PanelSlot<NewServerGiftView>>(scene_show_newServerGift);
  // Unlike the other windows here, this one is stacked and does not dim what lies behind it.
  game.install<PanelSlot<RedBagPanel>>(scene_showRedBag, onStack({.dimmed = false}));
  // The new-server gift depends on the date, so it is checked every hour and not only when a
  // message arrives.
  bus().addEventListener(global_systemHour, &ConsumenGiftInfo::checkNewServerGift, models::consumenGiftInfo.get());
  // Checks the new-server gift again after the login, because the server's date may arrive later than the message about the gift.
  playerInfoTester().at(Moment::afterLogin, [] { models::consumenGiftInfo->checkNewServerGift(); });
  auto& redRain = game.install<RedRain>();
  // The handler keeps a reference to the installed object, so that object must live as long as the
  // handler can be called.
  serverSocket().on(MessageType::RED_PACKET_INFO, [&redRain](RedPacketInfo& packet) { redRain.showPackets(packet); });
  serverSocket().on(MessageType::CONSUMENGIFTINFO, [](auto& gifts) { models::consumenGiftInfo->updateInfo(gifts); });
  serverSocket().on(MessageType::CONSUMENEWSERVERGIFT, [](auto& gift) { models::consumenGiftInfo->newServerGiftUpdate(gift); });
  supplyEventIcons();
  addGiftDots();
}
