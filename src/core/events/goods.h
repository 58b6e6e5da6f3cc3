#pragma once
// Events about the player's possessions, such as the bag, worn equipment, boxes and gems.
#include <vector>

#include "core/event.h"
#include "engine/base/ref.h"

class GoodsInfo;
namespace CategoryType {
enum class Category : int;
}

namespace GlobalEventType {
inline constexpr EventType<std::vector<int>> playerInfo_goodsUpdate{117001};      // the changed positions
inline constexpr EventType<std::vector<int>> playerInfo_equipmentUpdate{117002};  // the changed positions
inline constexpr EventType<std::vector<int>> playerInfo_boxUpdate{117003};        // the changed positions
inline constexpr EventType<Ref<GoodsInfo>> playerInfo_goodsGain{117025};          // the new item; dispatched after the three events above
inline constexpr EventType<> playerInfo_goodsLock{117005};
inline constexpr EventType<CategoryType::Category> playerInfo_goodsCDUpdate{117006};  // whose cool-down began
inline constexpr EventType<> playerInfo_goodsExchange{117007};
inline constexpr BusEvent<Ref<GoodsInfo>> playerInfo_goodsQuery{117008};        // the item whose details the server has sent
inline constexpr BusEvent<int> playerInfo_gridClick{117009};                    // position in the bag
inline constexpr BusEvent<int> playerInfo_gridDoubleClick{117010};              // position in the bag
inline constexpr BusEvent<Ref<GoodsInfo>> playerInfo_furnaceGridClick{117013};  // the piece of equipment selected on the forge page
inline constexpr EventType<> playerInfo_baoshiUpdate{117014};
inline constexpr EventType<> playerInfo_baoshiUpgrade{117015};
inline constexpr EventType<int> playerInfo_baoshiExpUpdate{117016};  // gained experience
inline constexpr EventType<> playerInfo_fabaoInfo{117017};
inline constexpr EventType<bool> playerInfo_wuhunInfo{117018};  // true = the level has risen; false = the first message after a login
inline constexpr EventType<> playerInfo_wuhunWish{117019};
inline constexpr EventType<> playerInfo_lingMai{117020};
inline constexpr EventType<> playerInfo_xiaoFeiEquipUpdate{117021};
inline constexpr BusEvent<> five_strengthLevel_update{117022};
}  // namespace GlobalEventType
