/*
 * Describes the records for the state, skills, looks and equipment of the child, and the functions
 * that send the player's requests. CHILD_INFO carries the whole state in one ChildInfoRecord,
 * while the equipment arrives separately in CHILD_EQUIP_INFO. Many requests have no answer of
 * their own, so their effect has to be seen in one of the other messages from the server. Where
 * sendUnconfirmed() is used for such a request, the type of that other message is passed along
 * with it.
 */
#pragma once
// Messages about the child companion: its growth, skills, costumes, magic circles and equipment.
// The sandbox saves ChildInfoRecord and ChildPiece: new fields belong at the end of these records, and of those that they contain.
#include <string>
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

// An element of bagSkillList and therefore part of the saved ChildInfoRecord, as are ChildLook,
// ChildGrowth and LearnedSkill. A field added to one of them changes the layout of every element
// in its list.
struct ChildSkill {
  int position = 0, skillId = 0, stage = 0, level = 0, exp = 0;
  bool equipped = false;
  void fields(auto& io) { io.byte(position).int32(skillId).int16(stage).int16(level).int32(exp).flag(equipped); }
};
struct ChildLook {
  int id = 0, kind = 0, level = 0;
  bool worn = false;
  void fields(auto& io) { io.int32(id).byte(kind).byte(level).flag(worn); }
};
struct ChildGrowth {
  int propertyId = 0, value = 0;
  void fields(auto& io) { io.byte(propertyId).int32(value); }
};
struct ChildInfoRecord {
  // fields() does not check these limits; they are there for the code that uses the record.
  static constexpr int MAX_LEVEL = 150, SKILL_BAG_SIZE = 60, MAX_EQUIPPED_SKILLS = 4, SKILLS_UNLOCK_LEVEL = 20;
  static constexpr int SKILL_DRAW_PRICE = 60;  // in gold, or in items with SKILL_PAGE_ITEM_ID
  static constexpr int SKILL_PAGE_ITEM_ID = 160713;
  struct LearnedSkill {
    int id = 0, level = 0;
    void fields(auto& io) { io.int32(id).int16(level); }
  };
  int sex = 0;
  std::string childName;
  int stage = 0, level = 0;  // level 0: the player has no child yet
  ServerTime time{};         // from when the next level is free of charge
  int totleNum = 0, fightNum = 0;
  std::vector<LearnedSkill> skillList;
  std::vector<ChildGrowth> groupUpList;
  std::vector<ChildSkill> bagSkillList;
  ServerTime randomSkillTime{};  // from when one draw is free of charge
  std::vector<ChildLook> outLookList;
  // The same order applies to the message and to the saved data. Two numbers moved here would be
  // read into each other's place without an error.
  void fields(auto& io) {
    io.byte(sex).text(childName).byte(stage).int16(level).int32(time).int32(totleNum).int32(fightNum);
    io.template list<uint8_t>(skillList).template list<uint8_t>(groupUpList).template list<uint8_t>(bagSkillList);
    io.int32(randomSkillTime).template list<uint8_t>(outLookList);
  }
};
// Serves both to activate the child and to rename it; only the message type tells the two apart.
struct ChildName {
  std::string name;
  void fields(auto& io) { io.text(name); }
};
struct ChildSkillDrawRequest {
  int count = 0;
  void fields(auto& io) { io.byte(count); }
};
// Answers ChildSkillDrawRequest under the same message type.
struct ChildDrawnSkills {
  struct Skill {
    int skillId = 0, stage = 0, position = 0;
    void fields(auto& io) { io.int32(skillId).int16(stage).byte(position); }
  };
  std::vector<Skill> skills;
  void fields(auto& io) { io.template list<uint8_t>(skills); }
};
struct ChildSkillRequest {
  // takeOff is 2. An Operation{} is 0 and so neither of the two, which means that the sender has
  // to set it.
  enum Operation : int { equip = 1, takeOff };
  Operation operation{};
  int position = 0;
  // The position is an int16 here but a byte in ChildSkill and ChildDrawnSkills. The width belongs
  // to each message, so they cannot be made equal on one side alone.
  void fields(auto& io) { io.byte(operation).int16(position); }
};
struct ChildSkillResult {
  // Unlike the operations, these codes start at 0, so an unfilled result reads as done.
  enum Code : int { done, sameIsEquipped, allSlotsTaken };
  Code code = done;
  void fields(auto& io) { io.byte(code); }
};
struct ChildFusion {
  int skills = 0, pages = 0;
  bool success = false;
  void fields(auto& io) { io.byte(skills).int16(pages).flag(success); }
};
struct ChildLookRequest {
  int id = 0, kind = 0;
  void fields(auto& io) { io.int32(id).byte(kind); }
};
// Extends a look by a level: the nested record comes first, which gives id, kind and level in this
// order. CHILD_HUANHUA sends the nested record alone.
struct ChildLookStep {
  ChildLookRequest look;
  int level = 0;
  void fields(auto& io) { io.record(look).byte(level); }
};

struct InlaidStone {
  int slotNumber = 0, stage = 0, level = 0, type = 0, shape = 0, templateId = 0;
  void fields(auto& io) { io.byte(slotNumber).byte(stage).byte(level).int16(type).byte(shape).int32(templateId); }
};
struct ChildPiece {
  static constexpr int STONE_SLOTS = 3, STONE_SHAPES = 4;
  // One entry per shape. The ids do not rise with the index (153301 at index 0, 153101 at index
  // 3), so they have to be looked up and not calculated. If STONE_SHAPES grows without a new entry
  // here, the compiler fills the gap with 0.
  static constexpr int STONE_ID_BY_SHAPE[STONE_SHAPES] = {153301, 153401, 153201, 153101};
  struct Bonus {
    int propertyId = 0, value = 0;
    void fields(auto& io) { io.int16(propertyId).int32(value); }
  };
  int position = 0;  // counted from 1
  std::vector<int> suitShapes;
  std::vector<Bonus> suit;
  std::vector<InlaidStone> stones;
  void fields(auto& io) {
    // A plain int has no fields() method, so the lambda tells the list how to handle an element:
    // one byte per shape.
    io.byte(position).template list<uint8_t>(suitShapes, [](auto& each, auto& shape) { each.byte(shape); });
    io.template list<uint8_t>(suit).template list<uint8_t>(stones);
  }
};
// Every piece carries its own position, so a piece is to be found by that number and not by its
// index in the list.
struct ChildEquipRecord {
  std::vector<ChildPiece> pieces;
  void fields(auto& io) { io.template list<uint8_t>(pieces); }
};
struct InlayRequest {
  // takeOff is 2, and an unset action is 0, which is neither of the two.
  enum Action : int { inlay = 1, takeOff };
  int64_t stoneId = 0;
  int pieceNumber = 0;
  Action action{};
  int slotNumber = 0;
  void fields(auto& io) { io.number(stoneId).byte(pieceNumber).byte(action).byte(slotNumber); }
};
struct SuitRefineRequest {  // draws another set bonus for a piece of equipment
  int pieceNumber = 0;
  void fields(auto& io) { io.byte(pieceNumber); }
};
struct StoneMergeRequest {  // uses up two more stones to raise a stone by one level
  // The order decides what happens to each stone: the first id is the stone that is kept and
  // raised, the other two are used up. All three have the same type, so the compiler does not
  // notice a mix-up.
  int64_t raisedId = 0, firstUsedId = 0, secondUsedId = 0;
  void fields(auto& io) { io.number(raisedId).number(firstUsedId).number(secondUsedId); }
};
struct StoneMergeResult {
  bool success = false;
  void fields(auto& io) { io.flag(success); }
};

// Most changes to the child or its equipment are declared with NotSent as the answer.
// CHILD_EQUIP_INFO is the reverse: it only comes from the server and has no request.
MESSAGE(CHILD_ACTIVE, 20040, ChildName, NotSent)
MESSAGE(CHILD_CHANGE_NAME, 20042, ChildName, NotSent)
MESSAGE(CHILD_EQUIP_CHANGE, 20043, SuitRefineRequest, NotSent)
MESSAGE(CHILD_EQUIP_INFO, 20044, NotSent, ChildEquipRecord)
MESSAGE(CHILD_EQUIP_LINGSHI_EQUIP, 20045, InlayRequest, NotSent)
MESSAGE(CHILD_FUSION_SKILL, 20046, NoFields, ChildFusion)
MESSAGE(CHILD_HUANHUA, 20047, ChildLookRequest, NotSent)
MESSAGE(CHILD_HUANHUA_DOWN, 20048, NoFields, NotSent)
MESSAGE(CHILD_INFO, 20049, NoFields, ChildInfoRecord)
MESSAGE(CHILD_OPERATE_SKILL, 20050, ChildSkillRequest, ChildSkillResult)
MESSAGE(CHILD_OUT_ACTIVE_OR_LEVEL_UP, 20051, ChildLookStep, NotSent)
MESSAGE(CHILD_RANDOM_SKILL, 20052, ChildSkillDrawRequest, ChildDrawnSkills)
MESSAGE(CHILD_TEACH, 20053, NoFields, NotSent)
MESSAGE(CHILD_UP_LEVEL, 20054, NoFields, NotSent)
MESSAGE(LINGSHI_OPERATE, 20434, StoneMergeRequest, StoneMergeResult)

namespace ChildMessageSender {
inline void getChildInfo() { serverSocket().send(MessageType::CHILD_INFO); }
inline void activeChild(const std::string& name) { serverSocket().send(MessageType::CHILD_ACTIVE, {name}); }
inline void reChangeChildName(const std::string& name) { serverSocket().send(MessageType::CHILD_CHANGE_NAME, {name}); }
// CHILD_UP_LEVEL has no record from the server, hence CHILD_INFO as the third argument.
// childTeach() does the same.
inline void childUpLevel() { sendUnconfirmed(MessageType::CHILD_UP_LEVEL, {}, MessageType::CHILD_INFO); }
inline void childTeach() { sendUnconfirmed(MessageType::CHILD_TEACH, {}, MessageType::CHILD_INFO); }
// Needs no third argument, as CHILD_RANDOM_SKILL has an answer of its own.
inline void randomSkill(int count) { sendUnconfirmed(MessageType::CHILD_RANDOM_SKILL, {count}); }
inline void fusionSkill() { serverSocket().send(MessageType::CHILD_FUSION_SKILL); }
inline void operateSkill(const ChildSkillRequest& request) { serverSocket().send(MessageType::CHILD_OPERATE_SKILL, request); }
inline void childOutActiveOrLevelUp(const ChildLookStep& step) { serverSocket().send(MessageType::CHILD_OUT_ACTIVE_OR_LEVEL_UP, step); }
inline void childHuanhua(const ChildLookRequest& look) { serverSocket().send(MessageType::CHILD_HUANHUA, look); }
inline void childOutLookDown() { serverSocket().send(MessageType::CHILD_HUANHUA_DOWN); }
// The new set bonus is part of ChildPiece, which arrives with CHILD_EQUIP_INFO, so that type is
// named here.
inline void childEquipChange(int pieceNumber) {
  sendUnconfirmed(MessageType::CHILD_EQUIP_CHANGE, {pieceNumber}, MessageType::CHILD_EQUIP_INFO);
}
inline void childEquipOnLingshi(const InlayRequest& request) { serverSocket().send(MessageType::CHILD_EQUIP_LINGSHI_EQUIP, request); }
inline void lingshiOperate(const StoneMergeRequest& request) { serverSocket().send(MessageType::LINGSHI_OPERATE, request); }
}  // namespace ChildMessageSender
