/*
 * Turns server messages about fights into changes of the fighters and drops on the map. Handlers
 * look up the fighter by kind and id, and skip the changes to it if it is not on the map. For an
 * attack, one record describes the attacker, and each target gets a copy with its own hits.
 * Animations are passed to the fighter's behaviors, while state and hit points are set on its
 * data.
 */
#include "world/scene/fight_messages.h"

#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "protocol/fight.h"
#include "protocol/items.h"
#include "ui/kit/windows/container_manager.h"
#include "world/fight/attack_behavior_list.h"
#include "world/fight/scene_blood_view.h"
#include "world/objects/scene_info.h"

namespace {

bool isLocalPlayer(const SceneObjInfo& role) { return &role == selfOnMap().get(); }

void playBehavior(SceneAttackableInfo& role, const BehaviorInfo& record) {
  // A fighter without behaviors just shows no animation. Its state and hit points are still
  // updated by the callers.
  if (role.behaviors) role.behaviors->doBehavior(record);
}

BehaviorInfo recordOf(const TargetAttack& attack) {
  BehaviorInfo record;
  record.attackId = attack.attackerId;
  record.attackType = attack.kind;
  record.skillTemplateId = attack.skillId;
  record.skillLevel = attack.skillLevel;
  // If either coordinate is -1, the attack has no aimed point, and aimedPosition keeps its
  // default.
  if (attack.x != -1 && attack.y != -1) record.aimedPosition = Point(MapPoint{attack.x, attack.y});
  return record;
}

// Plays a hit on one target of an attack, and updates the target's state and hit points.
void applyHit(BehaviorInfo record, const TargetAttack::Target& target) {
  auto role = sceneInfo().getAttackableRoleInfo(target.kind, target.id);
  if (!role) return;
  // The record is a copy, so what is filled in here for one target does not reach the next target
  // or the attacker's own animation.
  record.type = BehaviorType::behit;
  record.behitId = target.id;
  record.behitType = target.kind;
  record.behitName = role->getName();
  // The server sends the hit points left after each hit, so the change is the difference from the
  // value before. From 100, hits that leave 70 and 45 are recorded as -30 and -25, and currentHp
  // ends at 45.
  record.currentHp = role->getCurrentHp();
  for (auto& each : target.hits) {
    record.hits.push_back({int64_t{each.currentHP} - record.currentHp, each.result});
    record.currentHp = each.currentHP;
  }
  record.hitBack = target.hitBack;
  record.hitBackPos = target.hitBackTo;
  if (target.hitBack > 0 && isLocalPlayer(*role)) bus().dispatch(GlobalEventType::trigger_stopMoving);
  role->stateInfo.setServerState(target.state);
  playBehavior(*role, record);
  // Set only after the loop, which needs the old value as its start. Without hits, the value stays
  // as it was.
  role->setCurrentHp(record.currentHp);
}

// Plays the hits of an attack, and the attacker's animation. This animation is left out for the local player, for whom it was played when
// the client sent the request, and for fighters who hit themselves.
void targetAttack(const TargetAttack& attack) {
  // Until the local player is on the map, attacks are ignored altogether.
  if (!selfOnMap()) return;
  auto record = recordOf(attack);
  auto attacker = sceneInfo().getAttackableRoleInfo(attack.kind, attack.attackerId);
  // Filled in before the loop, so that the copies for the targets contain the name too.
  if (attacker) record.attackName = attacker->getName();
  bool hitsItself = false;
  for (auto& target : attack.targets) {
    if (target.id == attack.attackerId && target.kind == attack.kind) hitsItself = true;
    applyHit(record, target);
  }
  // An unknown attacker does not prevent the hits: the targets have already been updated, just
  // without an attacker's name.
  if (!attacker) return;
  attacker->stateInfo.setServerState(attack.state);
  if (!hitsItself && !isLocalPlayer(*attacker)) playBehavior(*attacker, record);
}

void targetAttackedWaiting(const TargetAttackedWaiting& message) {
  auto role = sceneInfo().getAttackableRoleInfo(message.kind, message.roleId);
  if (role) role->stateInfo.setServerState(message.state);
  // A duration of 0 or less means that the waiting is over. This has to come before the check for
  // a missing fighter, or the bar would remain on the screen.
  if (message.durationMs <= 0) return layers().hideProgressBar(BaseProgressBar::Ready);  // also if the fighter has died and left the map
  if (!role) return;
  if (selfOnMap()) selfOnMap()->setCollectId(-1);  // ends the player's gathering, whose progress bar is replaced by this one
  layers().showProgressBar(message.durationMs, BaseProgressBar::Ready, texts("scene.attackTips5", role->getName()));
}

void targetUpdateBlood(const TargetUpdateBlood& message) {
  auto role = sceneInfo().getAttackableRoleInfo(message.kind, message.roleId);
  if (!role) return;
  // The number floats up only for the local player. It is worked out before the hit points are
  // replaced: from 500 to 620, it shows 120.
  if (message.show && role->behaviors && message.roleId == selfInfo().userId)
    SceneBloodView::show(*role, {{int64_t{message.currentHP} - role->getCurrentHp(), BehaviorType::addBlood}}, SceneBloodView::Player);
  role->setCurrentHp(message.currentHP);
}

void buffUpdate(const BuffUpdate& message) {
  auto role = sceneInfo().getAttackableRoleInfo(message.kind, message.roleId);
  if (!role) return;
  for (auto& buff : message.buffs) {
    // A buff that is already present is left as it is, so a repeated message does not add it
    // twice.
    if (!buff.added) role->buffInfo.removeBuff(buff.id);
    else if (!role->buffInfo.getBuff(buff.id)) role->buffInfo.addBuff(make<BuffItemInfo>(buff.id));
  }
  // Once for the whole message, after all its buffs have been added or removed.
  role->buffInfo.updateBuffState();
}

void targetDropitemAdd(const TargetDropitemAdd& message) {
  for (auto& entry : message.drops) {
    // The drop is filled in completely before it is added to the list, so that nobody sees it
    // without its position or owner.
    auto drop = make<SceneDropInfo>();
    drop->setObjId(entry.dropId);
    drop->type = entry.kind;
    drop->stateType = entry.state;
    drop->templateId = entry.templateId;
    drop->ownerId = entry.ownerId;
    drop->setScenePos(MapPoint{entry.x, entry.y});
    sceneInfo().sceneDropList.addDrop(drop);
  }
}

void targetDropitemRemove(const TargetDropitemRemove& message) {
  for (int id : message.dropIds) sceneInfo().sceneDropList.removeDrop(id);
}

void targetDropitemUpdate(const TargetDropitemUpdate& message) {
  if (auto drop = sceneInfo().sceneDropList.getItem(message.dropId)) drop->stateType = message.state;
}
}  // namespace

// Has to run before the first of these messages arrives. The combo count changes no fighter and is
// just passed on to the bus.
void registerFightMessages() {
  auto& server = serverSocket();
  server.on(MessageType::TARGET_ATTACK, targetAttack);
  server.on(MessageType::TARGET_ATTACKED_WAITING, targetAttackedWaiting);
  server.on(MessageType::TARGET_UPDATE_BLOOD, targetUpdateBlood);
  server.on(MessageType::BUFF_UPDATE, buffUpdate);
  server.on(MessageType::COMBO_KILL, [](auto& kills) { bus().dispatch(GlobalEventType::scene_comboKill, kills.count); });
  server.on(MessageType::TARGET_DROPITEM_ADD, targetDropitemAdd);
  server.on(MessageType::TARGET_DROPITEM_REMOVE, targetDropitemRemove);
  server.on(MessageType::TARGET_DROPITEM_UPDATE, targetDropitemUpdate);
}
