#pragma once
// Events about daily activities, achievements, and promotions that last some days.
#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "core/event.h"

struct BuyerName {
  int64_t userId = 0;
  std::string name;
  int serverId = 0;
};
struct BuyerCounts {
  std::array<int, 3> countList{};
  std::array<bool, 3> isBuyList{};
};

namespace GlobalEventType {
inline constexpr EventType<> activity_info{110001};
inline constexpr EventType<> activity_award{110002};
inline constexpr EventType<> activity_achievement_info{110003};
inline constexpr BusEvent<int> scene_selectMatterItem{110004};  // type of the event to select in the calendar
inline constexpr EventType<> doubleWelfareShow{110005};
inline constexpr BusEvent<> checkOperate{110006};
inline constexpr EventType<> combined_Active_Info{110007};
// The progress towards awards of a new server has changed: dispatched with the id of each such award, then once with nullopt.
inline constexpr EventType<std::optional<int>> playerInfo_openInfo{110008};
inline constexpr EventType<> playerInfo_openTemplate{110009};
inline constexpr EventType<> playerInfo_firstReward{110010};
inline constexpr EventType<> playerInfo_rechargePeople{110011};
inline constexpr EventType<> playerInfo_rechargeRank{110012};
inline constexpr EventType<> playerInfo_rechargeStage{110013};
inline constexpr EventType<> playerInfo_growUpPlaneUpdate{110014};
inline constexpr BusEvent<> playerInfo_doubleFourInforUpdate{110015};
inline constexpr EventType<> redPacket_updateScore{110016};
inline constexpr BusEvent<> scene_show_doubleEleven{110017};
inline constexpr EventType<> scene_show_doubleElevenIcon{110018};
inline constexpr BusEvent<int> doubleElevenJump{110019};                                                  // tab to select, counted from 1
inline constexpr BusEvent<std::map<int, std::vector<BuyerName>>> doubleElevenViewOne_infoUpdate{110020};  // buyers by slot number
inline constexpr BusEvent<BuyerCounts> doubleElevenViewTwo_infoUpdate{110021};
inline constexpr EventType<> doubleElevenViewSix_infoUpdate{110022};
inline constexpr EventType<> newYearGiven{110023};
inline constexpr EventType<> newYearWish{110024};
inline constexpr BusEvent<> scene_showBangzhanRankPanel{110025};  // opens the ranking of the guild war
}  // namespace GlobalEventType
