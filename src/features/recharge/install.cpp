/*
 * Connects buying gold to the rest of the game. It ties the windows to the events that open them,
 * passes two server messages on to the models, and supplies the menu icons of the gifts. The icon
 * functions keep no state of their own but read models::rechargeGifts at each call.
 */
#include "features/recharge/install.h"

#include <algorithm>

#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/game.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "features/recharge/add_up_recharge_panel.h"
#include "features/recharge/first_gift_panel.h"
#include "features/recharge/pay_item_list.h"
#include "features/recharge/pay_panel.h"
#include "features/recharge/vip_panel.h"
#include "features/recharge/vip_tips_view.h"
#include "hud/icons/menu_icons.h"
#include "protocol/system.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

// The other windows are installed directly under their event. This one needs a check first: if
// globalData.isPay is false at the time of the event, the player gets a tip instead of the window.
class PayPanelOpener : public Owner {
 public:
  PayPanelOpener() { bus().addEventListener(GlobalEventType::scene_showPayPanel, &PayPanelOpener::open, this); }

 private:
  void open() {
    if (globalData.isPay) panel_.open();
    else notice().showTip(texts(Synonym::rechargeClosed));
  }
  PanelSlot<PayPanel> panel_;
};

// A gift without a table row does not count as unclaimed, so no icon appears for a gift that could
// not be displayed.
bool isUnclaimed(const RechargeGift& gift) { return gift.state != RechargeGift::CLAIMED && RechargeGifts::rowOf(gift); }

IconState firstGiftIcon() {
  auto& gift = models::rechargeGifts->firstItem;
  return {.isShown = isUnclaimed(gift), .canClaim = RechargeGifts::canAccept(gift)};
}

// The icon of the gifts for further purchases of gold. It replaces the icon of the first gift once the first gift has been claimed.
IconState laterGiftsIcon() {
  auto& gifts = *models::rechargeGifts;
  bool hasUnclaimedGift = std::ranges::any_of(gifts.addUpInfoList, [](auto& tier) { return isUnclaimed(tier.second); });
  return {.isShown = gifts.firstItem.state == RechargeGift::CLAIMED && hasUnclaimedGift, .canClaim = !gifts.claimableTiers().empty()};
}

}  // namespace

void installRecharge(Game& game) {
  using namespace GlobalEventType;
  game.install<PayPanelOpener>();
  game.install<PanelSlot<VipPanel>>(scene_showVipPanel);
  game.install<PanelSlot<VipTipsView>>(scene_showVipTipsView, onStack({.dimmed = false}));
  game.install<PanelSlot<FirstGiftPanel>>(online_firstPanel);
  auto& tiers = game.install<PanelSlot<AddUpRechargePanel>>(online_addUpPanel);
  // The close event goes to the very slot that opens the pop-up, which is why the result of
  // install() is kept above.
  bus().addEventListener(online_hideAddUpPanel, &PanelSlot<AddUpRechargePanel>::close, &tiers);
  serverSocket().on(MessageType::PAY_INFO, [](auto& paid) { models::payItemList->apply(paid); });
  serverSocket().on(MessageType::PP_DAY_PAY_UPDATE, [](auto& gifts) { models::rechargeGifts->setFirstValue(gifts); });
  // Both icons depend on the gifts and on the player's money, so events of both models are named
  // here. Without them an icon could keep an outdated state.
  menuIcons()
      .supply(ActivityIcon::first, firstGiftIcon)
      .supply(ActivityIcon::addUp, laterGiftsIcon)
      .on(*models::rechargeGifts, playerInfo_firstReward)
      .on(selfInfo().moneyInfo, playerInfo_gold, playerRechargeInfo_update);
}
