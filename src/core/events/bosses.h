#pragma once
// Events about world bosses, elite bosses, VIP bosses and cross-server bosses.
#include "core/event.h"

namespace BossMapKind {
enum Kind : int { world = 1, elite = 2 };
}

namespace GlobalEventType {
inline constexpr BusEvent<> worldboss_showPanel{127001};
inline constexpr BusEvent<> worldboxx_showJingYing{127002};
inline constexpr BusEvent<> worldbossVip_showVip{127003};
inline constexpr EventType<> sceneInfo_worldBossList{127004};
inline constexpr EventType<BossMapKind::Kind> sceneInfo_worldBossKiller{127005};  // a damage list has arrived
inline constexpr EventType<> playerInfo_worldBossVipTime{127006};
inline constexpr EventType<> crossBoss_allBossInfo{127007};
inline constexpr EventType<> crossBoss_hurtBossInfo{127008};
}  // namespace GlobalEventType
