#pragma once
// Events of the dungeons: in their lobbies and inside them.
#include <optional>
#include <vector>

#include "core/event.h"
#include "core/goods_count.h"

struct CopyEnterAgree;
struct CopyEnterApply;
struct CopyEntry {
  int copyId = 0;
  int choice = 1;  // see EnterCopyRequest
};
struct CopyWheel {
  int copyId = 0;
  int mission = 0;  // id
  GoodsCount item;
  int exp = 0;
  int copper = 0;
};
struct TowerResult {
  int floor = 0;  // where the climb has ended
  int copper = 0;
  int exp = 0;
};
struct BossKill {
  int exp = 0;
  int copper = 0;
};

namespace GlobalEventType {
inline constexpr BusEvent<CopyEntry> playerInfo_enterCopy{125001};
inline constexpr BusEvent<> playerInfo_exitCopy{125002};
inline constexpr BusEvent<> copy_left{125049};       // the server has confirmed that the player has left
inline constexpr BusEvent<int> copy_result{125050};  // id of the dungeon, which is over; opens the screen with the rewards
inline constexpr BusEvent<CopyEnterApply> playerInfo_enterCopyPanel{125003};  // opens the vote of the team on entering a dungeon
inline constexpr BusEvent<CopyEnterAgree> copy_voteAnswer{125051};
inline constexpr BusEvent<int> copy_raceMatching{125053};  // CopyId of the contest that the player wants to join; opens the waiting pop-up
inline constexpr BusEvent<> playerInfo_hideEnterPanel{125004};
inline constexpr BusEvent<> playerInfo_showTryCopyPanel{125005};
inline constexpr EventType<> playerInfo_copyDataUpdate{125007};
inline constexpr EventType<> playerInfo_copyCount{125008};
inline constexpr EventType<> playerInfo_copyTodayMax{125009};
inline constexpr EventType<std::vector<GoodsCount>> playerInfo_copyEntrus{125010};
inline constexpr EventType<> playerInfo_copyMissionAward{125011};
inline constexpr EventType<BossKill> playerInfo_copyBossKill{125012};
inline constexpr EventType<CopyWheel> playerInfo_copyShowZhuangPan{125013};
inline constexpr EventType<std::optional<TowerResult>> playerInfo_copyComplete{125014};  // nullopt except in the purgatory tower
inline constexpr EventType<> playerInfo_copyExpUpdate{125015};
inline constexpr EventType<> playerInfo_copyKing{125016};
inline constexpr EventType<> playerInfo_copyMonster{125017};
inline constexpr EventType<> playerInfo_copyMonsterBall{125018};
inline constexpr EventType<> playerInfo_copySweep{125019};
inline constexpr EventType<> playerInfo_copyTime{125020};
inline constexpr EventType<> playerInfo_score{125021};
inline constexpr EventType<> playerInfo_materialBoxNum{125023};
inline constexpr EventType<> playerInfo_expeditionAwardState{125024};
inline constexpr EventType<> playerInfo_demonRestTime{125025};
inline constexpr BusEvent<> playerInfo_lianyuCopyUpdate{125026};
inline constexpr EventType<> sweepSkillTime{125030};
inline constexpr BusEvent<int> select_lingjingBtn{125047};
}  // namespace GlobalEventType
