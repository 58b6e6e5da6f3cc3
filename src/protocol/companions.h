/*
 * Describes the state of the companions, the requests to upgrade them and the looks they wear.
 * Most upgrades have a separate message type for each kind, which companionMessages() looks up at
 * run time; other requests use one type for all kinds and carry the kind in the record. The state
 * messages differ in their records, so they cannot be part of that table and are reached through
 * withUpdateMessage(), which calls a generic function with the right type. The records of
 * inspected players are separate and shorter.
 */
#pragma once
// Messages about the state and the upgrades of companions.
#include <vector>

#include "core/server_time.h"
#include "engine/services/socket.h"
#include "protocol/companion_kind.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

// Has no fields() method, since the messages encode propertyId differently: as int32 in
// CompanionUpdate, int16 in GodTalentUpdate and ubyte in CompanionSummary. Each list passes a
// lambda with its own layout instead.
struct CompanionValue {
  int propertyId = 0, value = 0;
};
// Used for the talents in TalentUpdate as well as for the runes in WingUpdate.
struct TalentLevel {
  int slotNumber = 0, level = 0;
  void fields(auto& io) { io.ubyte(slotNumber).int16(level); }
};

// --- from the server

struct CompanionUpdate {
  struct Skill {
    int id = 0, level = 0;
    void fields(auto& io) { io.int32(id).ubyte(level); }
  };
  int stage = 0, wish = 0;
  ServerTime wishDate{};
  int qianneng = 0, chengzhang = 0, feisheng = 0;
  int fight = 0, huanhua = 0;
  std::vector<Skill> skills;
  std::vector<CompanionValue> values;

  // Split into two parts because HidingCompanionUpdate has a field between them. A new field
  // common to all kinds goes into one of the parts, not here, or the hiding companions would miss
  // it.
  void fields(auto& io) {
    stageFields(io);
    otherFields(io);
  }

 protected:
  void stageFields(auto& io) { io.int16(stage).int16(wish).int32(wishDate); }
  void otherFields(auto& io) {
    io.int16(qianneng).int16(chengzhang).int16(feisheng).int32(fight).ubyte(huanhua).template list<uint8_t>(skills);
    io.template list<uint8_t>(values, [](auto& each, CompanionValue& value) { each.int32(value.propertyId).int32(value.value); });
  }
};
// fields() replaces the one of the base and is not virtual. Handled as a plain CompanionUpdate,
// the record would be read without isShow, and everything after wishDate would be out of place.
struct HidingCompanionUpdate : CompanionUpdate {
  bool isShow = false;
  void fields(auto& io) {
    stageFields(io);
    io.boolean(isShow);
    otherFields(io);
  }
};
struct WingUpdate : CompanionUpdate {
  int mainRuneLevel = 0;
  std::vector<TalentLevel> runes;
  void fields(auto& io) {
    // The wings add their fields after the complete common part, so the layout of the base can be
    // used unchanged.
    CompanionUpdate::fields(io);
    io.int16(mainRuneLevel).template list<uint8_t>(runes);
  }
};

struct TalentUpdate {
  struct OfKind {
    CompanionKind::Kind kind{};
    std::vector<TalentLevel> levels;
    void fields(auto& io) {
      io.byte(kind);
      // Depends on kind having been read by the line before. An entry for a pet or rider continues
      // with a list; for another kind it consists of the kind alone, and trying to read a list
      // would consume the next entry.
      if (CompanionKind::hasTalents(kind)) io.template list<uint8_t>(levels);
    }
  };
  std::vector<OfKind> kinds;
  void fields(auto& io) { io.template list<uint8_t>(kinds); }
};

struct GodTalentUpdate {
  static constexpr int GOLD_PER_EXTRA_DRAW = 100;  // gold that the player buys
  static constexpr int FULL_WISH = 100;            // with this value, the next draw is a lucky one
  int times = 0, todayTimes = 0, rechargeTimes = 0, recharge = 0, wish = 0;
  std::vector<CompanionValue> values;
  void fields(auto& io) {
    // The widths are mixed: todayTimes and rechargeTimes take an int32, the other three an int16.
    io.int16(times).int32(todayTimes).int32(rechargeTimes).int16(recharge).int16(wish);
    io.template list<uint8_t>(values, [](auto& each, CompanionValue& value) { each.int16(value.propertyId).int32(value.value); });
  }
};

struct OwnedLooks {
  CompanionKind::Kind kind{};
  std::vector<int> ids;
  void fields(auto& io) {
    io.byte(kind);
    // Only pet, rider, wing and fazhen have a list here. For the other kinds the message ends
    // after the kind and ids stays as it was.
    if (CompanionKind::hasSpecialLooks(kind)) io.template list<uint8_t>(ids, [](auto& each, int& id) { each.int16(id); });
  }
};
struct LookStars {
  struct Look {
    int id = 0, star = 0;
    void fields(auto& io) { io.int32(id).int16(star); }
  };
  CompanionKind::Kind kind{};
  int raisedId = 0;
  std::vector<Look> looks;
  void fields(auto& io) {
    // The kind is an int16 in this message and in its request LookStarRequest, but a byte in
    // OwnedLooks.
    io.int16(kind);
    if (CompanionKind::hasSpecialLooks(kind)) io.int32(raisedId).template list<uint8_t>(looks);
  }
};

struct CompanionSummary {  // the companion of an inspected player
  bool exists = false;
  int stage = 0, qianneng = 0, chengzhang = 0, fight = 0;
  std::vector<CompanionValue> values;
  void fields(auto& io) {
    io.boolean(exists);
    // Without a companion, the message consists of this one boolean. The remaining fields then
    // keep their previous values, so exists has to be checked before they are used.
    if (!exists) return;
    io.int16(stage).int16(qianneng).int16(chengzhang).int32(fight);
    io.template list<uint8_t>(values, [](auto& each, CompanionValue& value) { each.ubyte(value.propertyId).int32(value.value); });
  }
};
struct InspectedPiece {  // part of INFO_QUERY: equipment worn by a companion of the inspected player
  int templateId = 0, level = 0, stage = 0, strengthLevel = 0;
  void fields(auto& io) { io.int32(templateId).ubyte(level).ubyte(stage).ubyte(strengthLevel); }
};

// --- in both directions

struct CompanionShow {
  bool show = false;
  void fields(auto& io) { io.boolean(show); }
};
// lookCode is not a Kind but the code from CompanionMessages: a rider is kind 2 and has code 3, a
// pet is kind 1 and has code 13.
struct WornLook {
  int lookCode = 0, lookId = 0;
  void fields(auto& io) { io.byte(lookCode).ubyte(lookId); }
};

// --- to the server

struct CompanionRequest {
  CompanionKind::Kind kind{};
  void fields(auto& io) { io.byte(kind); }
};
struct AdvanceRequest {
  // sendAdvance() leaves this at 1.
  int mode = 1;
  bool autoBuy = false;  // the server buys the items that are missing
  void fields(auto& io) { io.byte(mode).boolean(autoBuy); }
};
// Does not name the kind, because each kind has its own message types for these requests.
// FeiShengRequest does, as all kinds share FEISHENG_UPDATE.
struct PillRequest {
  int count = 0;
  void fields(auto& io) { io.int16(count); }
};
struct CompanionSkillRequest {
  int skillId = 0;
  int level = 0;  // the level to reach
  void fields(auto& io) { io.int32(skillId).byte(level); }
};
struct FeiShengRequest {
  CompanionKind::Kind kind{};
  int count = 0;
  void fields(auto& io) { io.byte(kind).int16(count); }
};
struct UnlockLookRequest {
  CompanionKind::Kind kind{};
  int lookId = 0;
  void fields(auto& io) { io.byte(kind).ubyte(lookId); }
};
// Here the look comes before the kind, the other way round than in UnlockLookRequest. A swapped
// pair in braces does not compile, since an int does not convert to Kind by itself.
struct LookStarRequest {
  int lookId = 0;
  CompanionKind::Kind kind{};
  void fields(auto& io) { io.int32(lookId).int16(kind); }
};
struct TalentRequest {
  CompanionKind::Kind kind{};
  int slotNumber = 0, levels = 0;
  void fields(auto& io) { io.byte(kind).byte(slotNumber).byte(levels); }
};
struct RuneRequest {
  int slotNumber = 0;  // 0 is the main rune
  int levels = 0;
  void fields(auto& io) { io.byte(slotNumber).int16(levels); }
};

// The UPDATE message of a kind activates the companion on the way to the server and describes its
// state on the way back. The INFO messages only come from the server; those of rider and god are
// named HOUSE_INFO and WEAPON_INFO.
MESSAGE(FAZHEN_ADVANCE, 20118, AdvanceRequest, Unread)
MESSAGE(FAZHEN_CHENGZHANG, 20119, PillRequest, NotSent)
MESSAGE(FAZHEN_INFO, 20120, NotSent, CompanionSummary)
MESSAGE(FAZHEN_QIANGNENG, 20121, PillRequest, NotSent)
MESSAGE(FAZHEN_SHOW, 20122, CompanionShow, CompanionShow)
MESSAGE(FAZHEN_SKILLUPDATE, 20123, CompanionSkillRequest, NotSent)
MESSAGE(FAZHEN_UPDATE, 20124, CompanionShow, HidingCompanionUpdate)
MESSAGE(GOD_ADVANCE, 20135, AdvanceRequest, Unread)
MESSAGE(GOD_CHENGZHANG, 20136, PillRequest, NotSent)
MESSAGE(GOD_QIANGNENG, 20137, PillRequest, NotSent)
MESSAGE(GOD_SKILLUPDATE, 20138, CompanionSkillRequest, NotSent)
MESSAGE(GOD_TALENT_UP_LEVEL, 20139, NoFields, GodTalentUpdate)
MESSAGE(GOD_UPDATE, 20140, NoFields, CompanionUpdate)
MESSAGE(LONGHUN_ADVANCE, 20188, AdvanceRequest, Unread)
MESSAGE(LONGHUN_CHENGZHANG, 20189, PillRequest, NotSent)
MESSAGE(LONGHUN_INFO, 20190, NotSent, CompanionSummary)
MESSAGE(LONGHUN_QIANGNENG, 20191, PillRequest, NotSent)
MESSAGE(LONGHUN_SHOW, 20192, CompanionShow, CompanionShow)
MESSAGE(LONGHUN_SKILLUPDATE, 20193, CompanionSkillRequest, NotSent)
MESSAGE(LONGHUN_UPDATE, 20194, CompanionShow, HidingCompanionUpdate)
MESSAGE(PET_ADVANCE, 20228, AdvanceRequest, Unread)
MESSAGE(PET_CHENGZHANG, 20230, PillRequest, NotSent)
MESSAGE(PET_INFO, 20231, NotSent, CompanionSummary)
MESSAGE(PET_QIANGNENG, 20232, PillRequest, NotSent)
MESSAGE(PET_SKILLUPDATE, 20233, CompanionSkillRequest, NotSent)
MESSAGE(PET_UPDATE, 20234, NoFields, CompanionUpdate)
MESSAGE(RIDER_ADVANCE, 20250, AdvanceRequest, Unread)
MESSAGE(RIDER_CHENGZHANG, 20251, PillRequest, NotSent)
MESSAGE(RIDER_QIANGNENG, 20252, PillRequest, NotSent)
MESSAGE(RIDER_SKILLUPDATE, 20253, CompanionSkillRequest, NotSent)
MESSAGE(RIDER_TALENTUPDATE, 20254, TalentRequest, TalentUpdate)
MESSAGE(RIDER_UPDATE, 20255, NoFields, CompanionUpdate)
MESSAGE(SPRITE_ADVANCE, 20287, AdvanceRequest, Unread)
MESSAGE(SPRITE_CHENGZHANG, 20288, PillRequest, NotSent)
MESSAGE(SPRITE_INFO, 20289, NotSent, CompanionSummary)
MESSAGE(SPRITE_QIANGNENG, 20290, PillRequest, NotSent)
MESSAGE(SPRITE_SKILLUPDATE, 20291, CompanionSkillRequest, NotSent)
MESSAGE(SPRITE_UPDATE, 20292, NoFields, CompanionUpdate)
MESSAGE(WING_ADVANCE, 20354, AdvanceRequest, Unread)
MESSAGE(WING_CHENGZHANG, 20355, PillRequest, NotSent)
MESSAGE(WING_INFO, 20356, NotSent, CompanionSummary)
MESSAGE(WING_QIANGNENG, 20357, PillRequest, NotSent)
MESSAGE(WING_SKILLUPDATE, 20358, CompanionSkillRequest, NotSent)
MESSAGE(WING_TALENTUPDATE, 20359, RuneRequest, NotSent)
MESSAGE(WING_UPDATE, 20360, NoFields, WingUpdate)
MESSAGE(XIAOFEI_HUANHUA, 20367, WornLook, WornLook)
MESSAGE(XIAOFEI_HUAXING, 20368, UnlockLookRequest, OwnedLooks)
MESSAGE(XIAOFEI_JINGHUA, 20369, LookStarRequest, LookStars)
MESSAGE(FEISHENG_UPDATE, 20426, FeiShengRequest, NotSent)
MESSAGE(HOUSE_INFO, 20431, NotSent, CompanionSummary)
MESSAGE(WEAPON_INFO, 20447, NotSent, CompanionSummary)

// The messages of one kind of companion, except for its state; see withUpdateMessage().
struct CompanionMessages {
  // The table in companions.cpp fills these members by position, so both must change together.
  Message<AdvanceRequest, Unread> advance;  // the server announces a new stage
  // Both have the same type, so exchanging them in the table would compile and send the wrong
  // upgrade.
  ClientMessage<PillRequest> qianNeng, chengZhang;
  ClientMessage<CompanionSkillRequest> skill;
  ServerMessage<CompanionSummary> summary;
  int lookCode;  // code of the kind in XIAOFEI_HUANHUA; all kinds but the pet also use it as their slot in LookRecord::styles
  Message<CompanionShow, CompanionShow> show;  // 0 for companions that cannot be hidden
};
// The result refers to a static table and stays valid for the whole run of the program.
const CompanionMessages& companionMessages(CompanionKind::Kind kind);  // all 0 for an unknown kind

// Calls `act` with the message that activates a companion and that describes its state. Its record differs between the kinds.
void withUpdateMessage(CompanionKind::Kind kind, auto act) {
  // Each case passes a value of a different type, so `act` must accept all of them, for example as
  // a generic lambda, and must return void. A number that is not in the enum matches no case and
  // does nothing.
  switch (kind) {
    case CompanionKind::none: return;
    case CompanionKind::pet: return act(MessageType::PET_UPDATE);
    case CompanionKind::rider: return act(MessageType::RIDER_UPDATE);
    case CompanionKind::wing: return act(MessageType::WING_UPDATE);
    case CompanionKind::god: return act(MessageType::GOD_UPDATE);
    case CompanionKind::sprite: return act(MessageType::SPRITE_UPDATE);
    case CompanionKind::fazhen: return act(MessageType::FAZHEN_UPDATE);
    case CompanionKind::longhun: return act(MessageType::LONGHUN_UPDATE);
  }
}

// If the kind has no message for a request, nothing is sent.
namespace XiaofeiMessageSender {
void sendAdvance(CompanionKind::Kind kind, bool autoBuy);
void sendQianNeng(CompanionKind::Kind kind, int count);
void sendChengZhang(CompanionKind::Kind kind, int count);
// Has an effect only for fazhen and longhun, the kinds with a show message.
void sendShow(CompanionKind::Kind kind, bool show);
}  // namespace XiaofeiMessageSender

namespace CommonMessageAdder {
void requestCompanionSkill(CompanionKind::Kind kind, int skillId, int level);
// Sends the UPDATE message of the kind with an empty record.
void requestCompanionActivation(CompanionKind::Kind kind);
// Expects a known kind: the table gives code 0 for others, and the message is sent regardless.
inline void changeHuanhua(CompanionKind::Kind kind, int lookId) {
  serverSocket().send(MessageType::XIAOFEI_HUANHUA, {companionMessages(kind).lookCode, lookId});
}
inline void changeHuaXing(CompanionKind::Kind kind, int lookId) { serverSocket().send(MessageType::XIAOFEI_HUAXING, {kind, lookId}); }
inline void sendEvolutionInfo(int lookId, CompanionKind::Kind kind) { serverSocket().send(MessageType::XIAOFEI_JINGHUA, {lookId, kind}); }
// Used for pets too, despite the name of the message type: the record carries the kind, and both
// pet and rider have talents.
inline void promtTalentLevel(CompanionKind::Kind kind, int slotNumber, int levels) {
  serverSocket().send(MessageType::RIDER_TALENTUPDATE, {kind, slotNumber, levels});
}
inline void wingRuneLevle(int slotNumber, int levels) { serverSocket().send(MessageType::WING_TALENTUPDATE, {slotNumber, levels}); }
// GOD_TALENT_UP_LEVEL brings its own answer, GodTalentUpdate, so no other message type is named.
inline void sendGodTalentUpLevel() { sendUnconfirmed(MessageType::GOD_TALENT_UP_LEVEL); }
inline void sendUseFeiShengDan(CompanionKind::Kind kind, int count) { serverSocket().send(MessageType::FEISHENG_UPDATE, {kind, count}); }
}  // namespace CommonMessageAdder
