#pragma once
// Events of the map and the figures on it.
#include <cstdint>
#include <vector>

#include "core/event.h"
#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class SceneCarInfo;
class SceneChildInfo;
class SceneCollectInfo;
class SceneDropInfo;
class SceneGateInfo;
class SceneMonsterInfo;
class SceneNpcInfo;
class ScenePetInfo;
class ScenePlayerInfo;
namespace PKmodeType {
enum Mode : int;
}

// The flowers and fireworks that celebrate something.
namespace SkyShow {
enum Show : int { flowers = 1, oathFlowers, awakening, smallFirework = 97, firework, greatFirework };
}

namespace GlobalEventType {
inline constexpr BusEvent<> scene_reConnect{114001};        // all data is about to be cleared: pop-ups close without sending anything
inline constexpr BusEvent<> scene_closeOtherPanel{114002};  // pop-ups close, for example because of a change of map or a dialog
inline constexpr EventType<> scene_beforeClearData{114003};
inline constexpr EventType<> scene_targetChange{114004};
inline constexpr EventType<> scene_skillChange{114005};
inline constexpr BusEvent<PKmodeType::Mode> scene_changeMode{114006};  // the requested mode
inline constexpr BusEvent<> scene_stopAfk{114007};
inline constexpr BusEvent<> scene_stopJump{114008};
inline constexpr BusEvent<std::vector<Point>> scene_pathChange{114010};  // path of the local player
inline constexpr BusEvent<int64_t> scene_monsterHpZero{114011};          // monster id
inline constexpr BusEvent<int64_t> scene_monsterOwnerChange{114012};     // monster id
inline constexpr BusEvent<int> scene_comboKill{114013};                  // number of kills in a row
inline constexpr BusEvent<SkyShow::Show> scene_flyflower{114014};
inline constexpr EventType<int> sceneInfo_mapData{114015};  // number of the folder of the map whose data has been loaded
inline constexpr EventType<> scene_mapMissing{114049};      // the data of the current map cannot be loaded
inline constexpr BusEvent<> scene_worldEntered{114050};     // the player's hero has entered the world: the HUD appears
inline constexpr BusEvent<> scene_mapReady{114051};         // the local player is on the map and the loading screen has closed
inline constexpr BusEvent<> scene_mapLeft{114052};          // the player goes to another map; scene_closeOtherPanel follows
inline constexpr EventType<> sceneInfo_selfInfo{114016};    // the local player is on the map
inline constexpr EventType<Ref<ScenePlayerInfo>> sceneInfo_addPlayer{114017};
inline constexpr EventType<Ref<SceneMonsterInfo>> sceneInfo_addMonster{114019};
inline constexpr EventType<Ref<SceneMonsterInfo>> sceneInfo_addMonsterToDeadList{114021};
inline constexpr EventType<Ref<SceneNpcInfo>> sceneInfo_addNpc{114022};
inline constexpr EventType<Ref<ScenePetInfo>> sceneInfo_addPet{114024};
inline constexpr EventType<Ref<SceneChildInfo>> sceneInfo_addChild{114026};
inline constexpr EventType<Ref<SceneCarInfo>> sceneInfo_addCar{114028};
inline constexpr EventType<Ref<SceneGateInfo>> sceneInfo_addGate{114030};
inline constexpr EventType<Ref<SceneDropInfo>> sceneInfo_addDrop{114032};
inline constexpr EventType<Ref<SceneCollectInfo>> sceneInfo_addCollect{114034};
inline constexpr EventType<> sceneInfo_hpUpdate{114036};
inline constexpr EventType<> sceneInfo_levelUp{114037};
inline constexpr EventType<> sceneInfo_collect{114039};
inline constexpr EventType<> sceneInfo_otherCollect{114040};
inline constexpr EventType<> sceneInfo_npcState{114041};
inline constexpr EventType<> sceneInfo_marryUpdate{114042};
inline constexpr EventType<> sceneInfo_jieyiUpdate{114043};
inline constexpr EventType<> sceneinfo_move{114044};
inline constexpr EventType<> sceneinfo_target{114046};
}  // namespace GlobalEventType
