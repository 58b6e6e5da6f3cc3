/*
 * Unpacks the announcements of the server, which all share one message number. fields() handles
 * the code first, and body() then uses it to choose which members follow, in which order and in
 * which width. Members that a code does not use keep their defaults, so whoever shows a notice
 * must look at the code before reading anything else. A new kind of notice needs a number in
 * NoticeCode and a case in body().
 */
#pragma once
// News that the server sends to all players: somebody has forged, won, killed or married.
#include <string>
#include <vector>

#include "protocol/message_type.h"
#include "protocol/player.h"

namespace NoticeCode {
// These numbers are sent, so they must not shift. An entry without a number is one above the entry
// before it: mijingKing is 2 and lianyuNotice is 3. A new entry in the middle of such a run
// renumbers those after it, up to the next explicit number.
enum Code : int {
  dujieKing = 1,
  mijingKing,
  lianyuNotice,
  petStage = 12,
  riderStage = 21,
  longhunStage,
  fazhenStage,
  // The explicit number skips 24, since fazhenStage is 23.
  godStage = 25,
  wingStage,
  spriteStage,
  furnaceStrength = 31,
  leagueWarStreak = 36,
  leagueWarWin,
  furnaceAdvance,
  openBoxNotice,
  // The run from here to bangzhanEnd fills 41 to 59 without a gap. One more entry in it would make
  // bangzhanEnd 60, the same as occupationStone, and the switch in body() would no longer compile.
  worldBossBeKill = 41,
  worldBossKiller,
  jingyinBossKiller,
  worldBossInTen,
  worldBossInFive,
  worldBossFlesh,
  jingyinBossInFive,
  jingyinBossFlesh,
  yuanGuStopKill,
  yuanGuKillCount,
  yuanGuKillMonster1,
  yuanGuKillMonster2,
  drevoKillBoss,
  firstRewardNotice,
  yichuiReawardNotice,
  tanbaoNamedNotice,
  killedDuoduo,
  getOrangeCrystal,
  bangzhanEnd,
  occupationStone = 60,
  occupationFlag,
  hasKilledBoss,
  createClub,
  leagueWarEnd,
  yuanbaoZhuanpan,
  sendFlower,
  marryNotice,
  marryBreak,
  lirevanUpLevel,
  killedCrossBossInfo = 70,
  crossBossAward,
  consumenNotice,
  crossBossComeHere,
  leagueBossGoodsInfo,
  shenMiShopNotice,
  growUpPlanNotice,
  combinedZhuanpanNotice,
  activeImage,
  chaosCollectNotice,
  oathNotice = 80,
  vipScoreMallNotice,
  washGoldNotice,
  washGoldNumNotice,
  jinHuaNotice,
  wakeUp,
  xinfukuizeng,
  farmHarvest,
  sendYanhua,
  sendRedPakectInfo,
  getBestRedPakectInfo = 90,
  sendLingshiBossInfo,
};
}

// What has got a new look: `kind` in the notice activeImage.
enum class NewLook : int { costume = 1, mount = 2, pet = 3, wing = 4, magicCircle = 6, footprints = 7 };

// One record for all codes. A code uses only the few fields that body() lists for it.
struct PlayerNotice {
  // Has no fields() because its layout depends on the code; body() supplies one of three.
  struct Goods {
    int templateId = 0, count = 0, strength = 0, stage = 0;
  };

  NoticeCode::Code code{};
  LinkRecord player;                // the player concerned, if the name is shown as a link
  std::string name, second, third;  // names shown as plain text: of players, of a guild, or of a costume or other appearance
  int templateId = 0;               // an item, or a row of the table that belongs to the code
  int boxId = 0;
  int64_t goodsId = 0;  // one particular item
  int64_t monsterId = 0;
  int value = 0, count = 0;
  int kind = 0;  // depends on the code: a NewLook, a CompanionKind, a camp ...
  int strength = 0, stage = 0;
  std::vector<Goods> goods;

  void fields(auto& io) {
    io.int16(code);
    body(io);
  }

  void body(auto& io) {
    using namespace NoticeCode;
    // The three layouts of an item in a list. `drop` sends the count in 16 bits and `piece` in 32.
    // `amount` sends no strength or stage, so these stay 0.
    auto drop = [](auto& each, Goods& item) { each.int32(item.templateId).int16(item.count).int16(item.strength).int16(item.stage); };
    auto piece = [](auto& each, Goods& item) { each.int32(item.templateId).int32(item.count).int16(item.strength).int16(item.stage); };
    auto amount = [](auto& each, Goods& item) { each.int32(item.templateId).int32(item.count); };
    // Takes up a number that some codes contain but no member keeps. It must still be handled, or
    // the fields behind it would be read from the wrong place.
    int64_t unused = 0;
    // A code without a case adds nothing after its number.
    switch (code) {
      case dujieKing:
      case mijingKing: io.record(player).byte(value); break;
      case lianyuNotice: io.record(player).int16(value); break;
      case petStage:
      case riderStage:
      case longhunStage:
      case fazhenStage:
      case godStage:
      case wingStage:
      // The width of templateId depends on the code: 16 bits here, 32 in the shop notices and 8
      // for drevoKillBoss and consumenNotice.
      case spriteStage: io.record(player).int16(templateId); break;
      case furnaceStrength:
      case furnaceAdvance: io.record(player).number(goodsId).int32(templateId).int32(value).byte(stage); break;
      case shenMiShopNotice:
      case vipScoreMallNotice: io.record(player).int32(templateId); break;

      case leagueWarStreak:
      case tanbaoNamedNotice:
      case killedDuoduo: io.text(name); break;
      case getOrangeCrystal:
      case occupationStone:
      case marryBreak: io.text(name).text(second); break;
      case leagueWarWin:
      case lirevanUpLevel: io.text(name).int32(value); break;
      case leagueWarEnd:
      case washGoldNumNotice: io.int32(value); break;
      case wakeUp:
      case farmHarvest: io.text(name).byte(kind); break;
      case sendRedPakectInfo:
      case getBestRedPakectInfo: io.text(name).int32(value).byte(kind); break;
      case drevoKillBoss:
      case consumenNotice: io.byte(templateId).text(name); break;
      case sendFlower:
      case sendYanhua: io.text(name).int32(templateId).text(second); break;
      case openBoxNotice: io.text(name).int32(boxId).int32(templateId).int16(count).byte(strength).byte(stage); break;
      case yuanbaoZhuanpan: io.text(name).int32(templateId).int32(count); break;
      case bangzhanEnd: io.byte(kind).int32(value); break;
      case createClub: io.number(unused).text(name).text(second); break;
      case marryNotice: io.text(name).text(second).byte(kind); break;
      case oathNotice: io.text(name).text(second).text(third).byte(kind); break;
      case activeImage: io.int32(value).text(name).text(second).byte(kind); break;
      case jinHuaNotice: io.text(name).text(second).int16(stage).int32(value).byte(kind); break;
      case chaosCollectNotice: io.byte(kind).text(name).int32(templateId); break;
      // Here `second` comes before `name`: if the texts are "A" and "B", second is "A" and name is
      // "B".
      case yuanGuStopKill: io.text(second).text(name).int16(count); break;
      case yuanGuKillCount: io.text(name).int16(count); break;
      case yuanGuKillMonster1: io.byte(kind); break;
      case yuanGuKillMonster2: io.byte(kind).text(name).int32(monsterId).int16(count); break;

      case jingyinBossInFive:
      case jingyinBossFlesh:
      case crossBossComeHere: io.int32(monsterId); break;
      case occupationFlag: io.text(name).text(second).int32(monsterId); break;
      case hasKilledBoss: io.text(name).int32(monsterId).int32(templateId); break;
      case killedCrossBossInfo: io.int16(value).text(name).int32(monsterId); break;
      case crossBossAward: io.int32(monsterId).int32(templateId).text(name).int16(value); break;
      // monsterId travels as a number here but as int32 in the other codes that have it.
      case sendLingshiBossInfo: io.text(name).number(unused).number(monsterId); break;

      case worldBossBeKill:
      case worldBossKiller:
      case jingyinBossKiller: io.int32(monsterId).text(name).template list<uint8_t>(goods, drop); break;
      case yichuiReawardNotice: io.text(name).template list<uint8_t>(goods, drop); break;
      case firstRewardNotice: io.text(name).template list<uint8_t>(goods, piece); break;
      case leagueBossGoodsInfo: io.text(name).text(second).template list<uint8_t>(goods, amount); break;
      case growUpPlanNotice:
      case combinedZhuanpanNotice:
      case washGoldNotice:
      case xinfukuizeng: io.text(name).template list<uint8_t>(goods, amount); break;

      case worldBossInTen:
      case worldBossInFive:
      // The code is the whole message; no fields follow it.
      case worldBossFlesh: break;
    }
  }
};

MESSAGE(PLAYER_NOTICE, 20239, NotSent, PlayerNotice)
