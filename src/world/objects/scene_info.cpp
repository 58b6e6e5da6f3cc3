/*
 * Manages the local player's target, resolves a type and id to a record in the matching list, and
 * picks the nearest candidate from several lists. Target changes go through one function, which
 * updates the selected state of the new and the previous target and then notifies listeners.
 * Clearing drops the target before it empties the lists.
 */
#include "world/objects/scene_info.h"

#include <utility>

#include "data/static/copies/copy_rules.h"

void SceneInfo::setCurrentSelectObjInfo(Ref<SceneObjInfo> target, bool automatic) {
  // An empty target is valid and means deselecting. An object that has ended, or the local player,
  // is refused and the current target stays.
  bool canSelect = !target || (!target->hasEnded() && target != scenePlayerList.selfPlayer.get());
  if (target == target_ || !canSelect) return;
  autoChangeSelect = automatic;
  auto previous = std::exchange(target_, target);
  if (target) {
    target->setIsSelect(true);
    target->addEventListener(GlobalEventType::sceneinfo_target, &SceneInfo::onTargetChange, this);
  }
  // target_ already holds the new target here, so if this call leads to onTargetChange, the check
  // there sees a selected object and does not clear it.
  if (previous) previous->setIsSelect(false);
  dispatch(GlobalEventType::scene_targetChange);
}

void SceneInfo::onTargetChange() {
  if (target_ && !target_->getIsSelect()) setCurrentSelectObjInfo({});
}

Ref<SceneAttackableInfo> SceneInfo::getAttackableRoleInfo(SceneObjType::Type type, int64_t id) const {
  switch (type) {
    case SceneObjType::player: return scenePlayerList.getPlayer(id);
    case SceneObjType::monster: return sceneMonsterList.getMonster(id);
    case SceneObjType::pet: return scenePetList.getPet(id);
    case SceneObjType::child: return sceneChildList.getChild(id);
    default: return {};
  }
}

Ref<SceneObjInfo> SceneInfo::getNearlySelectable(Point position, Kinds kinds) const {
  Ref<SceneObjInfo> nearest;
  float minDistance = MAX_SELECT_DISTANCE;
  auto consider = [&](Ref<SceneObjInfo> candidate) {
    // Accepted candidates tighten the limit: after one at 400, one at 450 is refused. At equal
    // distances the kind considered first wins, and an object exactly 600 away is out of range.
    if (!candidate || distance(position, candidate->getPosition()) >= minDistance) return;
    nearest = candidate;
    minDistance = distance(position, candidate->getPosition());
  };
  if (kinds.players) consider(scenePlayerList.getNearlyCanattackPlayer(position));
  if (kinds.monsters) consider(sceneMonsterList.getCanAttackMonsterNearPoint(position));
  if (kinds.npcs) consider(sceneNpcList.getNearlyNpc(position));
  if (kinds.collects) consider(sceneCollectList.getSelectCollectNearPoint(position));
  return nearest;
}

Ref<SceneObjInfo> SceneInfo::getNearlyAttackableRoleInfo(Point position) const {
  return getNearlySelectable(position, {.players = CopyRules::autoSelectAttackPlayer(globalData.currentCopyId), .monsters = true});
}

void SceneInfo::clear() {
  // Sent first, so that listeners can still read the target and the filled lists.
  dispatch(GlobalEventType::scene_beforeClearData);
  setCurrentSelectObjInfo({});
  reportedCellRadius = 1;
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
