#pragma once
// All that is on the map, and who of them is the own player's target: sceneInfo().
#include <functional>

#include "core/global_data.h"
#include "world/map/scene_map_list.h"
#include "world/objects/afk_info.h"
#include "world/objects/scene_car_list.h"
#include "world/objects/scene_collect_list.h"
#include "world/objects/scene_drop_list.h"
#include "world/objects/scene_follower_list.h"
#include "world/objects/scene_gate_list.h"
#include "world/objects/scene_monster_list.h"
#include "world/objects/scene_npc_list.h"
#include "world/objects/scene_player_list.h"

// What the lists ask before they name somebody. Who knows the rules answers; until then everybody qualifies.
struct SceneRules {
  std::function<bool(const ScenePlayerInfo&)> checkPlayerShow = [](auto&) { return true; };
  std::function<bool(const SceneObjInfo&)> isInSight = [](auto&) { return true; };
  std::function<bool(const ScenePlayerInfo&)> playerCanBeAttack = [](auto&) { return true; };
  std::function<bool(const SceneMonsterInfo&)> monsterCanBeAttack = [](auto& monster) { return monster.isCanBeAttack(); };
  std::function<bool(const SceneDropInfo&)> canPickup = [](auto& drop) { return drop.canPick(); };
};

class SceneInfo : public EventDispatcher {
 public:
  SceneRules rules;
  SceneMapList sceneMapList;
  SceneMonsterList sceneMonsterList;
  SceneNpcList sceneNpcList{sceneMapList};
  ScenePlayerList scenePlayerList;
  SceneGateList sceneGateList{sceneMapList};
  SceneDropList sceneDropList;
  SceneCollectList sceneCollectList;
  ScenePetList scenePetList{scenePlayerList};
  SceneChildList sceneChildList{scenePlayerList};
  SceneCarList sceneCarList;
  AFKInfo afkInfo;
  int cellsReported = 1;          // by the server, each way: what dies further off would stand there for good
  bool playArenaMovie = false;    // a replay of the arena takes the place of the map
  bool autoChangeSelect = false;  // the target was chosen by itself, so another may take its place

  Ref<SceneObjInfo> getCurrentSelectObjInfo() const { return selectObj_; }
  void setCurrentSelectObjInfo(Ref<SceneObjInfo> target, bool automatic = false);  // raises scene_targetChange

  Ref<SceneAttackableInfo> getAttackableRoleInfo(int kind, int64_t id) const;  // of messages; none: not on the map

  struct Kinds {
    bool players = false, monsters = false, npcs = false, collects = false;
  };
  static constexpr float REACH = 600;  // of what is selected by itself
  Ref<SceneObjInfo> getNearlySelectable(Point place, Kinds kinds) const;
  Ref<SceneObjInfo> getNearlyAttackableRoleInfo(Point place) const;

  void clear();  // before a map is entered

 private:
  void followTarget();  // who falls or leaves is nobody's target
  Ref<SceneObjInfo> selectObj_;
};

inline SceneInfo& sceneInfo() { return *globalData.sceneInfo; }
inline Ref<SelfScenePlayerInfo>& selfOnMap() { return sceneInfo().scenePlayerList.selfPlayer; }  // none between two maps
