/*
 * Carries combat between client and server: attack requests, their outcome, updates of health,
 * buffs and revival, and the skills with their plans. Attacks by the player, the pet and the child
 * and those with lent skills share one request struct, and the message number alone tells them
 * apart. The outcome comes separately in TargetAttack, which nests hits in targets and targets in
 * one attack. Some records leave out members depending on an earlier one, so that one has to be
 * handled first.
 */
#pragma once
#include <vector>

#include "engine/services/socket.h"
#include "protocol/behavior_type.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"
#include "protocol/scene_obj_type.h"
#include "protocol/values.h"

// Figures are identified by kind and id. Pets and child companions have the id of their owner.

struct AttackRequest {
  int64_t targetId = 0;
  int targetType = 0;  // 1 = player; for a monster, the serverMonsterType of its table row
  int skillId = 0, x = 0, y = 0;
  void fields(auto& io) { io.number(targetId).byte(targetType).int32(skillId).int32(x).int32(y); }
};

struct TargetAttack {
  struct Hit {
    int currentHP = 0;  // health after the hit
    BehaviorType::Result result{};
    void fields(auto& io) { io.int32(currentHP).int16(result); }
  };
  struct Target {
    int64_t id = 0;
    SceneObjType::Type kind{};
    std::vector<Hit> hits;
    JumpType::Type hitBack = JumpType::none;  // otherwise the target is thrown to `hitBackTo`
    MapPoint hitBackTo;
    uint32_t state = 0;
    void fields(auto& io) {
      io.number(id).byte(kind).template list<int16_t>(hits).byte(hitBack);
      // The landing point is present only for a target that is thrown. hitBack has to be handled
      // before this test, because its value decides whether a point comes next or already the
      // state. Without a throw, hitBackTo keeps its default.
      if (hitBack > JumpType::none) io.record(hitBackTo);
      io.uint32(state);
    }
  };
  SceneObjType::Type kind{};
  int64_t attackerId = 0;
  int skillId = 0, skillLevel = 0, x = 0, y = 0;
  uint32_t state = 0;
  std::vector<Target> targets;
  void fields(auto& io) {
    // Here the kind comes before the id, while ChangeFightState, WarstateUpdate and PlayerJump
    // have them the other way round. The order belongs to the individual message and must not be
    // made uniform.
    io.byte(kind).number(attackerId).int32(skillId).byte(skillLevel).int32(x).int32(y).uint32(state);
    io.template list<int32_t>(targets);
  }
};

struct ChangeFightState {
  int64_t roleId = 0;
  SceneObjType::Type kind{};
  uint32_t state = 0;
  void fields(auto& io) { io.number(roleId).byte(kind).uint32(state); }
};

struct TargetAttackedWaiting {  // a figure prepares an attack that takes some time
  SceneObjType::Type kind{};
  int64_t roleId = 0;
  uint32_t state = 0;
  // Both must keep their places in the message, since durationMs would otherwise be taken from the
  // wrong bytes.
  int unused1 = 0, unused2 = 0;
  int durationMs = 0;  // 0: the preparation has ended or was interrupted
  void fields(auto& io) { io.byte(kind).number(roleId).uint32(state).int32(unused1).byte(unused2).int32(durationMs); }
};

struct WarstateUpdate {  // the figure's side in a war of camps
  int64_t roleId = 0;
  SceneObjType::Type kind{};
  int warState = 0;
  void fields(auto& io) { io.number(roleId).byte(kind).int32(warState); }
};

struct PlayerJump {
  int64_t roleId = 0;
  SceneObjType::Type kind{};
  JumpType::Type type{};
  MapPoint landing;
  // The landing point is present whatever the type is, unlike hitBackTo in TargetAttack.
  void fields(auto& io) { io.number(roleId).byte(kind).byte(type).record(landing); }
};

struct ComboKill {
  int count = 0;
  void fields(auto& io) { io.int16(count); }
};

struct TargetUpdateBlood {
  SceneObjType::Type kind{};
  int64_t roleId = 0;
  bool show = false;
  int currentHP = 0;
  void fields(auto& io) { io.byte(kind).number(roleId).boolean(show).int32(currentHP); }
};

struct BuffUpdate {
  struct Buff {
    // The flag belongs to the single id, so one message can report buffs that were added together
    // with others that were not.
    int id = 0;
    bool added = false;
    void fields(auto& io) { io.int32(id).boolean(added); }
  };
  SceneObjType::Type kind{};
  int64_t roleId = 0;
  std::vector<Buff> buffs;
  void fields(auto& io) { io.byte(kind).number(roleId).template list<int16_t>(buffs); }
};

struct PlayerRevivalRequest {
  // The default of kind is 0, which is neither of these values, so a sender has to set it.
  enum Kind : int { atPoint = 1, inPlace = 3 };
  static constexpr int GOLD_IN_PLACE = 10;
  Kind kind{};
  void fields(auto& io) { io.byte(kind); }
};
struct PlayerRevival {
  int64_t userId = 0;
  int x = 0, y = 0, currentHP = 0;
  void fields(auto& io) { io.number(userId).int32(x).int32(y).int32(currentHP); }
};

struct SkillInit {
  struct Skill {
    int skillId = 0;
    bool learned = false;
    int64_t lastUseTime = 0;  // server time in ms
    int level = 0;
    void fields(auto& io) {
      io.int32(skillId).boolean(learned);
      // An entry for a skill that has not been learned ends after the flag, and its time and level
      // stay 0. For example, skillId 7 with learned false is followed directly by the next
      // skillId.
      if (learned) io.number(lastUseTime).int16(level);
    }
  };
  std::vector<Skill> skills;
  void fields(auto& io) { io.template list<int32_t>(skills); }
};

struct SkillPlanInit {
  struct Slot {
    int number = 0, unused = 0, skillId = 0;
    void fields(auto& io) { io.int16(number).byte(unused).int32(skillId); }
  };
  struct Plan {
    int number = 0;  // of the plan, 1 to 3
    bool chosen = false;
    std::vector<Slot> slots;
    void fields(auto& io) { io.byte(number).flag(chosen).template list<uint8_t>(slots); }
  };
  std::vector<Plan> plans;
  void fields(auto& io) { io.template list<uint8_t>(plans); }
};

struct SkillLearnRequest {
  int skillId = 0, levels = 1;
  void fields(auto& io) { io.int32(skillId).int16(levels); }
};
struct ChangeSkillOfPlanRequest {
  int operation = 1;  // always 1
  int skillId = 0;
  int fromSlotNumber = -1;  // always -1
  int toSlotNumber = 0, plan = 0;
  void fields(auto& io) { io.byte(operation).int32(skillId).int16(fromSlotNumber).int16(toSlotNumber).byte(plan); }
};
struct ChooseSkillPlanRequest {
  int fromPlan = 0, toPlan = 0;
  void fields(auto& io) { io.byte(fromPlan).byte(toPlan); }
};

// The attack requests have no answer under their own numbers. Their outcome comes as
// TARGET_ATTACK, which the client itself does not send.
MESSAGE(PLAYER_RELIVE, 12013, PlayerRevivalRequest, PlayerRevival)
MESSAGE(WARSTATE_UPDATE, 12019, NotSent, WarstateUpdate)
MESSAGE(PLAYER_JUMP, 12510, NotSent, PlayerJump)
MESSAGE(CHANGE_FIGHT_STATE, 20036, NotSent, ChangeFightState)
MESSAGE(CHANGE_SKILL_OF_PLAN, 20039, ChangeSkillOfPlanRequest, NotSent)
MESSAGE(CHILD_ATTACK, 20041, AttackRequest, NotSent)
MESSAGE(PET_ATTACK, 20229, AttackRequest, NotSent)
MESSAGE(PLAYER_ATTACK, 20235, AttackRequest, NotSent)
MESSAGE(SKILL_INIT, 20277, NotSent, SkillInit)
MESSAGE(SKILL_LEARN, 20278, SkillLearnRequest, NotSent)
MESSAGE(SKILL_PLAN_INIT, 20279, NotSent, SkillPlanInit)
MESSAGE(TARGET_ATTACK, 20305, NotSent, TargetAttack)
MESSAGE(TARGET_ATTACKED_WAITING, 20306, NotSent, TargetAttackedWaiting)
MESSAGE(TARGET_UPDATE_BLOOD, 20310, NotSent, TargetUpdateBlood)
MESSAGE(BUFF_UPDATE, 20409, NotSent, BuffUpdate)
MESSAGE(CHOOSE_SKILL_PLAN, 20414, ChooseSkillPlanRequest, NotSent)
MESSAGE(COMBO_KILL, 20416, NotSent, ComboKill)
MESSAGE(DATISKILL, 20422, AttackRequest, NotSent)  // all skills that a dungeon lends to its players, not only those of the quiz

namespace SceneMessageSender {
inline void sendPlayerAttack(const AttackRequest& attack) { serverSocket().send(MessageType::PLAYER_ATTACK, attack); }
inline void sendPetAttack(const AttackRequest& attack) { serverSocket().send(MessageType::PET_ATTACK, attack); }
inline void sendChildAttack(const AttackRequest& attack) { serverSocket().send(MessageType::CHILD_ATTACK, attack); }
inline void sendDatiPlayerAttack(const AttackRequest& attack) { serverSocket().send(MessageType::DATISKILL, attack); }
inline void sendRelive() { serverSocket().send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint}); }
// Uses the same message as sendRelive, but with kind 3, and goes through sendPaid because this
// revival costs gold. The price is not part of the message.
inline bool requestRevivalInPlace() { return sendPaid(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::inPlace}); }
}  // namespace SceneMessageSender
namespace CommonMessageAdder {
inline void sendSkillLearn(int skillId, int levels = 1) { serverSocket().send(MessageType::SKILL_LEARN, {skillId, levels}); }
inline void sendChooseSkillPlan(int fromPlan, int toPlan) { serverSocket().send(MessageType::CHOOSE_SKILL_PLAN, {fromPlan, toPlan}); }
// All five values are passed on, so the defaults of the struct do not apply and callers supply the
// constant 1 and -1 themselves. They are all ints in the order of the struct's members, so the
// compiler does not notice two that are swapped.
inline void sendChangeSkillPlan(int operation, int skillId, int fromSlotNumber, int toSlotNumber, int plan) {
  serverSocket().send(MessageType::CHANGE_SKILL_OF_PLAN, {operation, skillId, fromSlotNumber, toSlotNumber, plan});
}
}  // namespace CommonMessageAdder
