/*
 * Declares the events of the companions, with a separate constant for each kind instead of one
 * event that names it. All are EventTypes, so a listener must be added to the object that
 * dispatches them, never to bus(). The Template, Info and Huanhua groups cover all seven kinds;
 * the other groups cover fewer.
 */
#pragma once
// The seven companions. The data of a ...JinHua event is the companion's kind.
#include <vector>

#include "core/event.h"
#include "engine/base/ref.h"

class FiveEquipInfo;
// Scoped, so it does not convert to int by itself; a value-initialized owner is nobody.
enum class FiveEquipOwner { nobody, self, other };

// The order of the fields matters to brace initialization: RefineEntry{2, 5, 30, 0, 8} sets value
// to 8, but without the 0 the 8 would land in unused and value would stay 0.
struct RefineEntry {
  int place = 0;
  int level = 0;
  int progress = 0;
  int unused = 0;
  int value = 0;
};
struct RefineInfo {
  int type = 0;
  std::vector<RefineEntry> list;
};

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_addPet{120001};
inline constexpr EventType<> playerInfo_addRider{120002};
inline constexpr EventType<> playerInfo_addGod{120003};
inline constexpr EventType<> playerInfo_addWing{120004};
inline constexpr EventType<> playerInfo_addSprite{120005};
// From here to 120026 the numbers run in three blocks of seven in the same order, so one
// companion's events lie 7 apart: god has 120008, 120015 and 120022.
inline constexpr EventType<> playerInfo_petTemplate{120006};
inline constexpr EventType<> playerInfo_riderTemplate{120007};
inline constexpr EventType<> playerInfo_godTemplate{120008};
inline constexpr EventType<> playerInfo_wingTemplate{120009};
inline constexpr EventType<> playerInfo_spriteTemplate{120010};
inline constexpr EventType<> playerInfo_fazhenTemplate{120011};
inline constexpr EventType<> playerInfo_longhunTemplate{120012};
inline constexpr EventType<> playerInfo_petInfo{120013};
inline constexpr EventType<> playerInfo_riderInfo{120014};
inline constexpr EventType<> playerInfo_godInfo{120015};
inline constexpr EventType<> playerInfo_wingInfo{120016};
inline constexpr EventType<> playerInfo_spriteInfo{120017};
inline constexpr EventType<> playerInfo_fazhenInfo{120018};
inline constexpr EventType<> playerInfo_longhunInfo{120019};
inline constexpr EventType<> playerInfo_petHuanhua{120020};
inline constexpr EventType<> playerInfo_riderHuanhua{120021};
inline constexpr EventType<> playerInfo_godHuanhua{120022};
inline constexpr EventType<> playerInfo_wingHuanhua{120023};
inline constexpr EventType<> playerInfo_spriteHuanhua{120024};
inline constexpr EventType<> playerInfo_fazhenHuanhua{120025};
inline constexpr EventType<> playerInfo_longhunHuanhua{120026};
// The blocks shrink to four kinds here, so the step becomes 4: wing has 120029 and 120033.
inline constexpr EventType<> playerInfo_petHuaXing{120027};
inline constexpr EventType<> playerInfo_riderHuaXing{120028};
inline constexpr EventType<> playerInfo_wingHuaXing{120029};
inline constexpr EventType<> playerInfo_fazhenHuaXing{120030};
inline constexpr EventType<int> playerInfo_petJinHua{120031};
inline constexpr EventType<int> playerInfo_riderJinHua{120032};
inline constexpr EventType<int> playerInfo_wingJinHua{120033};
inline constexpr EventType<int> playerInfo_fazhenJinHua{120034};
inline constexpr EventType<> playerInfo_petTalentUpdate{120035};
inline constexpr EventType<> playerInfo_riderTalentUpdate{120036};
inline constexpr EventType<> god_talent_update{120037};
inline constexpr EventType<RefineInfo> xiaofei_jingLianInfo{120038};
// Carries two values, so dispatch() needs both, in this order.
inline constexpr EventType<Ref<FiveEquipInfo>, FiveEquipOwner> xiaofei_showFiveEquip{120505};  // its tip
inline constexpr EventType<> openRiderHuaXingPanel{120039};
// Shares its C++ type with the JinHua events, so the compiler would not notice a mix-up of a
// look's id and a kind.
inline constexpr EventType<int> pop_to_huaxing{120040};  // id of the look
}  // namespace GlobalEventType
