#pragma once
// Events of the local player's values, state and titles.
#include "core/event.h"
#include "engine/base/ref.h"

struct BuffItemInfo;
class TitleInfo;

namespace GlobalEventType {
inline constexpr EventType<> playerInfo_level{111001};
inline constexpr EventType<> playerInfo_exp{111003};
inline constexpr EventType<> playerInfo_honour{111005};
inline constexpr EventType<> playerInfo_combat{111006};
inline constexpr EventType<> playerInfo_vip{111007};
inline constexpr BusEvent<> playerInfo_selfInfo{111008};  // the values of the chosen hero have arrived
inline constexpr EventType<> playerInfo_property{111009};
inline constexpr EventType<> playerInfo_money{111010};
inline constexpr EventType<> playerInfo_gold{111011};
inline constexpr EventType<> playerInfo_bindGold{111012};
inline constexpr EventType<> playerRechargeInfo_update{111013};
inline constexpr EventType<> playerInfo_prestige{111014};
inline constexpr EventType<> playerInfo_qinmiduUpdate{111015};
inline constexpr EventType<> playerInfo_charmUpdate{111016};
inline constexpr EventType<> playerInfo_renqiUpdate{111017};
inline constexpr EventType<> playerInfo_wakeUpStateUpdate{111018};
inline constexpr EventType<> playerInfo_changeNick{111019};
inline constexpr EventType<> playerInfo_modeUpdate{111020};
inline constexpr EventType<> playerInfo_drevoFlag{111021};
inline constexpr EventType<> playerInfo_style{111022};
inline constexpr EventType<> playerInfo_clientState{111023};
inline constexpr EventType<> playerInfo_serverState{111024};
inline constexpr BusEvent<bool> playerInfo_riderUpAndDown{111025};  // true to mount, false to dismount; ignored where it is not allowed
inline constexpr EventType<Ref<BuffItemInfo>> playerInfo_addBuff{111026};
inline constexpr EventType<Ref<BuffItemInfo>> playerInfo_removeBuff{111027};
inline constexpr EventType<> playerInfo_updateBuff{111028};
inline constexpr BusEvent<> playerInfo_updateSelfBuff{111029};
inline constexpr EventType<Ref<TitleInfo>> playerInfo_addTitle{111030};
inline constexpr EventType<Ref<TitleInfo>> playerInfo_removeTitle{111031};
inline constexpr EventType<int> playerInfo_changeTitle{111032};  // id of the worn title
inline constexpr EventType<> playerInfo_vipWeekAwardUpdate{111033};
inline constexpr BusEvent<> isWakeUp{111034};  // the hero has just awakened, so the skill bar shows the button for skill plans
inline constexpr BusEvent<int> scene_showTitleItemPanel{111037};  // id of a title that was just won
inline constexpr BusEvent<> scene_showRenamePanel{111035};
inline constexpr BusEvent<> scene_showChangeProfessionPanl{111036};
}  // namespace GlobalEventType
