#pragma once
// Events of the wheels of fortune.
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
inline constexpr BusEvent<> scene_showOnlineRewardsPanel{140001};
inline constexpr EventType<int> onlineRewards_pick{140002};  // number of the winning cell, counted from 1; 0 = none
inline constexpr EventType<> onlineRewards_timeChange{140003};
inline constexpr EventType<> scene_showWashGold{140004};
inline constexpr BusEvent<> scene_showWashGoldPanel{140005};
inline constexpr EventType<int> washGold_infoUpdate{140006};  // amount of the top prize
inline constexpr EventType<int> washGold_index{140007};       // number of the winning cell, counted from 1
inline constexpr EventType<int> washGold_times{140008};       // number of spins left
inline constexpr EventType<std::vector<GoodsCount>> washGold_awardList{140009};
inline constexpr EventType<WashGoldWinners> washGold_bigAwardList{140010};
inline constexpr BusEvent<> scene_showZhuanpanPanel{140011};
inline constexpr BusEvent<> scene_showZhuanpan3Panel{140012};
inline constexpr EventType<> zhuanpan_infoUpdate{140013};
inline constexpr EventType<int> zhuanpan_pick{140014};  // number of the winning cell, counted from 1; 0 = none
inline constexpr EventType<> zhuanpan_awardUpdate{140015};
inline constexpr EventType<> zhuanpan_exchangeUpdate{140016};
inline constexpr EventType<> zhuanpan_Yuanbao_info{140017};
inline constexpr EventType<> zhuanpan_Yuanbao_infoUpdate{140018};
inline constexpr EventType<> zhuanpan_Yuanbao_pick{140019};
}  // namespace GlobalEventType
