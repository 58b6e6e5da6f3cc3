/*
 * Declares the events of the timed dungeons. The yichui_ events and tanbao_overView go through
 * bus(); the others are raised on the object concerned and mostly carry no data.
 */
#pragma once
// Events of the dungeons that open at certain times.
#include "core/event.h"
#include "core/goods_count.h"
#include "engine/base/ref.h"

class CopyTBInfo;

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_datiCopyTiMu{133001};
inline constexpr EventType<> playerInfo_datiCopyUpdate{133002};
inline constexpr EventType<bool> playerInfo_datiShowRight{133003};
inline constexpr EventType<> tanbao_infoUpdate{133004};
inline constexpr EventType<> tanbao_rankUpdate{133005};
// Code that reads the record needs the definition of CopyTBInfo, which is just declared here.
inline constexpr BusEvent<Ref<CopyTBInfo>> tanbao_overView{133006};
inline constexpr BusEvent<> yichui_info{133007};
inline constexpr BusEvent<> yichui_monster{133008};
inline constexpr BusEvent<> yichui_card{133009};
inline constexpr BusEvent<GoodsCount> yichui_cardAward{133010};
inline constexpr EventType<> yuangu_info{133011};
inline constexpr EventType<> yuangu_rank{133012};
}  // namespace GlobalEventType
