#pragma once
// Events of gifts, shops, payments and the wheels of fortune.
#include <string>
#include <vector>

#include "core/event.h"
#include "core/goods_count.h"

struct WashGoldWinner {
  int templateId = 0;
  int amount = 0;
  std::string name;
  int serverId = 0;
};
struct WashGoldWinners {
  std::vector<WashGoldWinner> goods, gold;
};

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_signUpdate{128001};
inline constexpr EventType<> playerInfo_loginUpdate{128002};
inline constexpr EventType<> playerInfo_lossExp{128003};
inline constexpr EventType<> playerInfo_levelAward{128004};
inline constexpr EventType<> playerInfo_monthInfo{128005};
inline constexpr EventType<> playerInfo_expBuyUpdate{128006};
inline constexpr BusEvent<> scene_showPayPanel{128007};
inline constexpr BusEvent<> scene_showVipPanel{128008};
inline constexpr BusEvent<int> scene_vipPanelSetValue{128009};  // VIP level to show
inline constexpr BusEvent<int> scene_showVipTipsView{128505};   // VIP level whose privileges to show
inline constexpr BusEvent<> scene_showSevenDayPanel{128010};
inline constexpr BusEvent<> scene_hideSevenDayPanel{128011};
inline constexpr BusEvent<> scene_showZhuanXiangWelfarePanel{128012};
inline constexpr BusEvent<> scene_show_newServerGift{128013};
inline constexpr EventType<> scene_show_newServerGiftIcon{128014};
inline constexpr EventType<> scene_show_integralMall{128015};
inline constexpr BusEvent<> scene_showRedBag{128016};
inline constexpr BusEvent<> online_firstPanel{128017};
inline constexpr BusEvent<> online_addUpPanel{128018};
inline constexpr BusEvent<> online_hideAddUpPanel{128019};
inline constexpr BusEvent<> scene_showOnlineRewardsPanel{128020};
inline constexpr EventType<int> onlineRewards_pick{128021};  // number of the winning cell, counted from 1; 0 = none
inline constexpr EventType<> onlineRewards_timeChange{128022};
inline constexpr EventType<> charge_infoUpdate{128023};
inline constexpr EventType<> charge_showUpdate{128024};
inline constexpr EventType<> consumen_infoUpdate{128025};
inline constexpr EventType<> consumen_showUpdate{128026};
inline constexpr BusEvent<> scene_showConsumeGiftPanel{128027};
inline constexpr EventType<> shop_discount{128028};
inline constexpr EventType<> shop_discountCount{128029};
inline constexpr EventType<> update_ShenmiShopInfo{128030};
inline constexpr EventType<int> update_ShenmiShopBuy{128031};  // position of the bought offer, counted from 1
inline constexpr EventType<> update_VipMallInfo{128032};
inline constexpr EventType<> scene_showWashGold{128033};
inline constexpr BusEvent<> scene_showWashGoldPanel{128034};
inline constexpr EventType<int> washGold_infoUpdate{128035};  // amount of the top prize
inline constexpr EventType<int> washGold_index{128036};       // number of the winning cell, counted from 1
inline constexpr EventType<int> washGold_times{128037};       // number of spins left
inline constexpr EventType<std::vector<GoodsCount>> washGold_awardList{128038};
inline constexpr EventType<WashGoldWinners> washGold_bigAwardList{128039};
inline constexpr BusEvent<> scene_showZhuanpanPanel{128040};
inline constexpr BusEvent<> scene_showZhuanpan3Panel{128041};
inline constexpr EventType<> zhuanpan_infoUpdate{128042};
inline constexpr EventType<int> zhuanpan_pick{128043};         // number of the winning cell, counted from 1; 0 = none
inline constexpr EventType<int> zhuanpan_XunBao_pick{128044};  // number of the winning cell, counted from 1
inline constexpr EventType<> zhuanpan_awardUpdate{128045};
inline constexpr EventType<> zhuanpan_exchangeUpdate{128046};
inline constexpr EventType<> zhuanpan_Yuanbao_info{128047};
inline constexpr EventType<> zhuanpan_Yuanbao_infoUpdate{128048};
inline constexpr EventType<> zhuanpan_Yuanbao_pick{128049};
inline constexpr BusEvent<> giftCode_taken{128050};
inline constexpr EventType<> consumen_eventsUpdate{128051};  // the set of running timed events has changed
}  // namespace GlobalEventType
