#pragma once
// Messages about the state and the upgrades of companions.
#include <vector>

#include "engine/services/socket.h"
#include "protocol/companion_kind.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

MESSAGE(FAZHEN_ADVANCE, 20118)
MESSAGE(FAZHEN_CHENGZHANG, 20119)
MESSAGE(FAZHEN_INFO, 20120)
MESSAGE(FAZHEN_QIANGNENG, 20121)
MESSAGE(FAZHEN_SHOW, 20122)
MESSAGE(FAZHEN_SKILLUPDATE, 20123)
MESSAGE(FAZHEN_UPDATE, 20124)
MESSAGE(GOD_ADVANCE, 20135)
MESSAGE(GOD_CHENGZHANG, 20136)
MESSAGE(GOD_QIANGNENG, 20137)
MESSAGE(GOD_SKILLUPDATE, 20138)
MESSAGE(GOD_TALENT_UP_LEVEL, 20139)
MESSAGE(GOD_UPDATE, 20140)
MESSAGE(LONGHUN_ADVANCE, 20188)
MESSAGE(LONGHUN_CHENGZHANG, 20189)
MESSAGE(LONGHUN_INFO, 20190)
MESSAGE(LONGHUN_QIANGNENG, 20191)
MESSAGE(LONGHUN_SHOW, 20192)
MESSAGE(LONGHUN_SKILLUPDATE, 20193)
MESSAGE(LONGHUN_UPDATE, 20194)
MESSAGE(PET_ADVANCE, 20228)
MESSAGE(PET_CHENGZHANG, 20230)
MESSAGE(PET_INFO, 20231)
MESSAGE(PET_QIANGNENG, 20232)
MESSAGE(PET_SKILLUPDATE, 20233)
MESSAGE(PET_UPDATE, 20234)
MESSAGE(RIDER_ADVANCE, 20250)
MESSAGE(RIDER_CHENGZHANG, 20251)
MESSAGE(RIDER_QIANGNENG, 20252)
MESSAGE(RIDER_SKILLUPDATE, 20253)
MESSAGE(RIDER_TALENTUPDATE, 20254)
MESSAGE(RIDER_UPDATE, 20255)
MESSAGE(SPECIAL_JINGLIAN_INFO, 20286)
MESSAGE(SPRITE_ADVANCE, 20287)
MESSAGE(SPRITE_CHENGZHANG, 20288)
MESSAGE(SPRITE_INFO, 20289)
MESSAGE(SPRITE_QIANGNENG, 20290)
MESSAGE(SPRITE_SKILLUPDATE, 20291)
MESSAGE(SPRITE_UPDATE, 20292)
MESSAGE(WING_ADVANCE, 20354)
MESSAGE(WING_CHENGZHANG, 20355)
MESSAGE(WING_INFO, 20356)
MESSAGE(WING_QIANGNENG, 20357)
MESSAGE(WING_SKILLUPDATE, 20358)
MESSAGE(WING_TALENTUPDATE, 20359)
MESSAGE(WING_UPDATE, 20360)
MESSAGE(XIAOFEI_HUANHUA, 20367)
MESSAGE(XIAOFEI_HUAXING, 20368)
MESSAGE(XIAOFEI_JINGHUA, 20369)
MESSAGE(FEISHENG_UPDATE, 20426)
MESSAGE(HOUSE_INFO, 20431)
MESSAGE(WEAPON_INFO, 20447)

// The message types of one kind of companion.
struct CompanionMessages {
  int update, advance, qianNeng, chengZhang, skill;
  int summary;   // describes the companion of an inspected player
  int lookCode;  // code of the kind in XIAOFEI_HUANHUA; all kinds but the pet also use it as their slot in LookRecord::styles
  int show = 0;  // 0 for companions that cannot be hidden
};
const CompanionMessages& companionMessages(CompanionKind::Kind kind);  // all 0 for an unknown kind

struct CompanionValue {
  int propertyId = 0, value = 0;
};
struct TalentLevel {
  int slot = 0;  // counted from 1
  int level = 0;
  void fields(auto& io) { io.ubyte(slot).int16(level); }
};

// --- from the server

struct CompanionUpdate {  // PET_UPDATE, RIDER_UPDATE, GOD_UPDATE and SPRITE_UPDATE
  struct Skill {
    int id = 0, level = 0;
    void fields(auto& io) { io.int32(id).ubyte(level); }
  };
  int stage = 0, wish = 0, wishDate = 0;
  int qianneng = 0, chengzhang = 0, feisheng = 0;
  int fight = 0, huanhua = 0;
  std::vector<Skill> skills;
  std::vector<CompanionValue> values;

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
struct HidingCompanionUpdate : CompanionUpdate {  // FAZHEN_UPDATE and LONGHUN_UPDATE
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
    CompanionUpdate::fields(io);
    io.int16(mainRuneLevel).template list<uint8_t>(runes);
  }
};

struct TalentUpdate {  // RIDER_TALENTUPDATE
  struct OfKind {
    CompanionKind::Kind kind{};
    std::vector<TalentLevel> levels;
    void fields(auto& io) {
      io.byte(kind);
      if (CompanionKind::hasTalents(kind)) io.template list<uint8_t>(levels);
    }
  };
  std::vector<OfKind> kinds;
  void fields(auto& io) { io.template list<uint8_t>(kinds); }
};

struct GodTalentUpdate {  // GOD_TALENT_UP_LEVEL
  int times = 0, todayTimes = 0, rechargeTimes = 0, recharge = 0, wish = 0;
  std::vector<CompanionValue> values;
  void fields(auto& io) {
    io.int16(times).int32(todayTimes).int32(rechargeTimes).int16(recharge).int16(wish);
    io.template list<uint8_t>(values, [](auto& each, CompanionValue& value) { each.int16(value.propertyId).int32(value.value); });
  }
};

struct OwnedLooks {  // XIAOFEI_HUAXING
  CompanionKind::Kind kind{};
  std::vector<int> ids;
  void fields(auto& io) {
    io.byte(kind);
    if (CompanionKind::hasSpecialLooks(kind)) io.template list<uint8_t>(ids, [](auto& each, int& id) { each.int16(id); });
  }
};
struct LookStars {  // XIAOFEI_JINGHUA
  struct Look {
    int id = 0, star = 0;
    void fields(auto& io) { io.int32(id).int16(star); }
  };
  CompanionKind::Kind kind{};
  int raisedId = 0;
  std::vector<Look> looks;
  void fields(auto& io) {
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

struct CompanionShow {  // FAZHEN_SHOW and LONGHUN_SHOW; also FAZHEN_UPDATE and LONGHUN_UPDATE, to activate the companion
  bool show = false;
  void fields(auto& io) { io.boolean(show); }
};
struct WornLook {  // XIAOFEI_HUANHUA
  int lookCode = 0, lookId = 0;
  void fields(auto& io) { io.byte(lookCode).ubyte(lookId); }
};

// --- to the server

struct CompanionRequest {
  CompanionKind::Kind kind{};
  void fields(auto& io) { io.byte(kind); }
};
struct AdvanceRequest {
  int mode = 1;
  bool autoBuy = false;  // the server buys the items that are missing
  void fields(auto& io) { io.byte(mode).boolean(autoBuy); }
};
struct PillRequest {
  int count = 0;
  void fields(auto& io) { io.int16(count); }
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
struct LookStarRequest {
  int lookId = 0;
  CompanionKind::Kind kind{};
  void fields(auto& io) { io.int32(lookId).int16(kind); }
};
struct TalentRequest {
  CompanionKind::Kind kind{};
  int slot = 0, levels = 0;
  void fields(auto& io) { io.byte(kind).byte(slot).byte(levels); }
};
struct RuneRequest {
  int slot = 0;  // 0 is the main rune
  int levels = 0;
  void fields(auto& io) { io.byte(slot).int16(levels); }
};

// If the kind has no message for a request, nothing is sent.
namespace XiaofeiMessageSender {
void sendAdvance(CompanionKind::Kind kind, bool autoBuy);
void sendQianNeng(CompanionKind::Kind kind, int count);
void sendChengZhang(CompanionKind::Kind kind, int count);
void sendShow(CompanionKind::Kind kind, bool show);
inline void sendGetJingLianInfo(CompanionKind::Kind kind) {
  serverSocket().send(MessageType::SPECIAL_JINGLIAN_INFO, CompanionRequest{kind});
}
}  // namespace XiaofeiMessageSender

namespace CommonMessageAdder {
void requestCompanionActivation(CompanionKind::Kind kind);
inline void changeHuanhua(CompanionKind::Kind kind, int lookId) {
  serverSocket().send(MessageType::XIAOFEI_HUANHUA, WornLook{companionMessages(kind).lookCode, lookId});
}
inline void changeHuaXing(CompanionKind::Kind kind, int lookId) {
  serverSocket().send(MessageType::XIAOFEI_HUAXING, UnlockLookRequest{kind, lookId});
}
inline void sendEvolutionInfo(int lookId, CompanionKind::Kind kind) {
  serverSocket().send(MessageType::XIAOFEI_JINGHUA, LookStarRequest{lookId, kind});
}
inline void promtTalentLevel(CompanionKind::Kind kind, int slot, int levels) {
  serverSocket().send(MessageType::RIDER_TALENTUPDATE, TalentRequest{kind, slot, levels});
}
inline void wingRuneLevle(int slot, int levels) { serverSocket().send(MessageType::WING_TALENTUPDATE, RuneRequest{slot, levels}); }
inline void sendGodTalentUpLevel() { sendUnconfirmed(MessageType::GOD_TALENT_UP_LEVEL); }
inline void sendUseFeiShengDan(CompanionKind::Kind kind, int count) {
  serverSocket().send(MessageType::FEISHENG_UPDATE, FeiShengRequest{kind, count});
}
}  // namespace CommonMessageAdder
