#include "world/objects/scene_info.h"

#include <utility>

#include "data/static/copies/copy_rules.h"

void SceneInfo::setCurrentSelectObjInfo(Ref<SceneObjInfo> target, bool automatic) {
  if (target == selectObj_ || (target && (target->ended() || target == scenePlayerList.selfPlayer.get()))) return;
  autoChangeSelect = automatic;
  auto old = std::exchange(selectObj_, target);
  if (target) {
    target->setIsSelect(true);
    target->addEventListener(GlobalEventType::sceneinfo_target, &SceneInfo::followTarget, this);
  }
  if (old) old->setIsSelect(false);
  dispatch(GlobalEventType::scene_targetChange);
}

void SceneInfo::followTarget() {
  if (selectObj_ && !selectObj_->getIsSelect()) setCurrentSelectObjInfo({});
}

Ref<SceneAttackableInfo> SceneInfo::getAttackableRoleInfo(int kind, int64_t id) const {
  switch (kind) {
    case SceneObjType::player: return scenePlayerList.getPlayer(id);
    case SceneObjType::monster: return sceneMonsterList.getMonster(id);
    case SceneObjType::pet: return scenePetList.getPet(id);
    case SceneObjType::child: return sceneChildList.getChild(id);
  }
  return {};
}

Ref<SceneObjInfo> SceneInfo::getNearlySelectable(Point place, Kinds kinds) const {
  Ref<SceneObjInfo> best;
  float least = REACH;
  auto consider = [&](Ref<SceneObjInfo> candidate) {
    float far = candidate ? distance(place, candidate->getPosition()) : least;
    if (far < least) best = candidate, least = far;
  };
  if (kinds.players) consider(scenePlayerList.getNearlyCanattackPlayer(place));
  if (kinds.monsters) consider(sceneMonsterList.getCanAttackMonsterNearPoint(place));
  if (kinds.npcs) consider(sceneNpcList.getNearlyNpc(place));
  if (kinds.collects) consider(sceneCollectList.getSelectCollectNearPoint(place));
  return best;
}

Ref<SceneObjInfo> SceneInfo::getNearlyAttackableRoleInfo(Point place) const {
  return getNearlySelectable(place, {.players = CopyRules::autoSelectAttackPlayer(globalData.currentCopyId), .monsters = true});
}

void SceneInfo::clear() {
  dispatch(GlobalEventType::scene_beforeClearData);
  setCurrentSelectObjInfo({});
  cellsReported = 1;
  sceneMonsterList.clear();
  sceneNpcList.clear();
  scenePlayerList.clear();
  sceneGateList.clear();
  sceneDropList.clear();
  sceneCollectList.clear();
  scenePetList.clear();
  sceneChildList.clear();
  sceneCarList.clear();
}
