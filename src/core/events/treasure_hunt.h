/*
 * Declares the events of the treasure cards. Only findTreasureSD_award carries data: a list of
 * goods with counts, which may be empty.
 */
#pragma once
// Events of the daily treasure cards.
#include <vector>

#include "core/event.h"
#include "core/goods_count.h"

namespace GlobalEventType {
inline constexpr BusEvent<> playerInfo_showTreasurePanel{132001};
inline constexpr EventType<> findTreasureInfo_update{132002};
inline constexpr EventType<> findTreasureOpenCard_update{132003};
inline constexpr EventType<std::vector<GoodsCount>> findTreasureSD_award{132004};
}  // namespace GlobalEventType
