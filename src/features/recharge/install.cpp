#include "features/recharge/install.h"

#include <algorithm>

#include "core/events/activity.h"
#include "core/events/player.h"
#include "core/events/welfare.h"
#include "core/game.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/welfare/recharge_gifts.h"
#include "features/recharge/add_up_recharge_panel.h"
#include "features/recharge/first_gift_panel.h"
#include "features/recharge/pay_panel.h"
#include "features/recharge/vip_panel.h"
#include "features/recharge/vip_tips_view.h"
#include "hud/icons/menu_icons.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

class RechargePanels : public Owner {
 public:
  RechargePanels() {
    using namespace GlobalEventType;
    bus().addEventListener(scene_showPayPanel, &RechargePanels::showPayPanel, this);
    bus().addEventListener(scene_showVipPanel, &RechargePanels::showVipPanel, this);
    bus().addEventListener(scene_showVipTipsView, &RechargePanels::showVipTips, this);
    bus().addEventListener(online_firstPanel, &RechargePanels::showFirstPanel, this);
    bus().addEventListener(online_addUpPanel, &RechargePanels::showAddUpPanel, this);
    bus().addEventListener(online_hideAddUpPanel, &RechargePanels::hideAddUpPanel, this);
  }

 private:
  void showPayPanel() {
    if (globalData.isPay) pay_.open();
    else notice().tip(texts("SceneController.text2"));
  }
  void showVipPanel() { vip_.open(); }
  void showVipTips(int vipLevel) { tips_.reopen(vipLevel); }
  void showFirstPanel() { first_.open(); }
  void showAddUpPanel() { addUp_.open(); }
  void hideAddUpPanel() { addUp_.close(); }

  PanelSlot<PayPanel> pay_;
  PanelSlot<VipPanel> vip_;
  PanelSlot<VipTipsView> tips_{onStack({.dimmed = false})};
  PanelSlot<FirstGiftPanel> first_;
  PanelSlot<AddUpRechargePanel> addUp_;
};

bool stillToBeTaken(const RechargeGift& gift) { return gift.state != RechargeGift::TAKEN && RechargeGifts::rowOf(gift); }

IconState firstGiftIcon() {
  auto& gift = models::rechargeGifts->firstItem;
  return {.shown = stillToBeTaken(gift), .claimable = RechargeGifts::canAccept(gift)};
}

// It takes the place of the first gift's icon.
IconState tiersIcon() {
  auto& gifts = *models::rechargeGifts;
  bool tierLeft = std::ranges::any_of(gifts.addUpInfoList, [](auto& tier) { return stillToBeTaken(tier.second); });
  return {.shown = gifts.firstItem.state == RechargeGift::TAKEN && tierLeft, .claimable = !gifts.claimableTiers().empty()};
}

}  // namespace

void installRecharge(Game& game) {
  game.keep<RechargePanels>();
  menuIcons()
      .supply(ActivityIcon::first, firstGiftIcon)
      .supply(ActivityIcon::addUp, tiersIcon)
      .on(*models::rechargeGifts, GlobalEventType::playerInfo_firstReward)
      .on(selfInfo().moneyInfo, GlobalEventType::playerInfo_gold, GlobalEventType::playerRechargeInfo_update);
}
