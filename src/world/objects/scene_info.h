#pragma once
// Everything on the map, and the local player's target. Use sceneInfo() to access it.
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

// Rules that the lists in SceneInfo apply when they search for an object. installWorld() sets them; until then nearly everything qualifies.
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
  // The server reports monsters and objects up to this many map cells away from the player, in each direction. A map cell is about
  // half a screen wide. The client removes those farther away, because the server would not report their death or removal.
  int reportedCellRadius = 1;
  bool playArenaMovie = false;    // an arena replay is shown instead of the map
  bool autoChangeSelect = false;  // the target was selected automatically, and may be replaced automatically

  Ref<SceneObjInfo> getCurrentSelectObjInfo() const { return target_; }
  void setCurrentSelectObjInfo(Ref<SceneObjInfo> target, bool automatic = false);  // dispatches the event scene_targetChange

  Ref<SceneAttackableInfo> getAttackableRoleInfo(SceneObjType::Type type, int64_t id) const;

  struct Kinds {
    bool players = false, monsters = false, npcs = false, collects = false;
  };
  static constexpr float MAX_SELECT_DISTANCE = 600;  // for automatic selection
  Ref<SceneObjInfo> getNearlySelectable(Point position, Kinds kinds) const;
  Ref<SceneObjInfo> getNearlyAttackableRoleInfo(Point position) const;

  void clear();  // called before a map is entered

 private:
  void onTargetChange();  // clears the selection when the target dies or leaves the map
  Ref<SceneObjInfo> target_;
};

inline SceneInfo& sceneInfo() { return *globalData.sceneInfo; }
inline Ref<SelfScenePlayerInfo>& selfOnMap() { return sceneInfo().scenePlayerList.selfPlayer; }  // nullptr between two maps
