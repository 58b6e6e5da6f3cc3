/*
 * Carries requests and state for several dungeons that share little but the form of their
 * messages. The client sends an empty message or one small number and, where there is an answer,
 * gets a record with the cards, the counters, the boss times or the standings. The results of the
 * mine sweeper and the awards of the contest come unasked, since their messages have no request.
 * Opening a card and clearing the open ones go through sendPaid; the other senders use the plain
 * send.
 */
#pragma once
// Messages of particular dungeons: treasure hunt, mine sweeper, guard dungeon, bosses, contests and events.
#include "core/server_time.h"
#include "protocol/copies.h"
#include "protocol/message_type.h"

struct CopyFindtreasureInfo {
  struct Card {
    enum MapType : int { chest = 1, monster = 2 };
    int position = 0;  // number of the card, counted from 1
    MapType mapType{};
    bool isDone = false;  // the player has taken what the card gives
    int icon = 0;
    void fields(auto& io) { io.byte(position).byte(mapType).boolean(isDone).int32(icon); }
  };
  std::vector<Card> cards;
  void fields(auto& io) { io.template list<uint8_t>(cards); }
};
struct CopyFindtreasureOpencard {
  int layer = 1, hard = 1;
  std::vector<int> cards;
  int openCardNum = 0;
  void fields(auto& io) {
    // The cards travel as bare one-byte numbers here, not as Card records. openCardNum follows the
    // list, so its place in the message depends on the list's length.
    io.byte(layer).byte(hard).template list<uint8_t>(cards, [](auto& each, int& card) { each.byte(card); }).byte(openCardNum);
  }
};
struct CopyFindtreasureSaodand {  // goods from the open cards, which the player has cleared for gold without a fight
  std::vector<GoodsCount> goods;
  // Uses EACH_DROP, while the other goods lists of this header use EACH_AWARD on the same
  // GoodsCount type: choose by the message, not by the element type.
  void fields(auto& io) { io.template list<uint8_t>(goods, EACH_DROP); }
};

struct MineSweepInfo {
  int monstersLeft = 0, score = 0, secondsLeft = 0, skillTimes = 0;
  void fields(auto& io) { io.ubyte(monstersLeft).int16(score).int16(secondsLeft).int16(skillTimes); }
};
struct MineSweepResultInfo {
  int exp = 0;
  std::vector<GoodsCount> goods;
  void fields(auto& io) { io.int32(exp).template list<uint8_t>(goods, EACH_AWARD); }
};

struct CopyTeamMatch {
  enum Result : int { failed = 0, waiting = 2 };
  // An empty record reads as failed, because Result{} is 0. The value 1 has no name here, so "not
  // failed" does not mean the same as waiting.
  Result result{};
  void fields(auto& io) { io.byte(result); }
};

struct CopyWorldbossvip {
  struct Boss {
    int copyId = 0;
    // A span counted from the answer, so it grows stale while the record is kept; the endTime of
    // SandaCopyInfo is a point in time and does not.
    int seconds = 0;  // until the boss returns
    void fields(auto& io) { io.int32(copyId).int32(seconds); }
  };
  std::vector<Boss> bosses;
  void fields(auto& io) { io.template list<uint8_t>(bosses); }
};

// A contest of the spirit realm, in which players compete for the most damage to three bosses, one after the other.
struct SandaCopyInfo {
  static constexpr int BOSS_COUNT = 3;
  struct Damage {
    int64_t id = 0;
    int serverId = 0;
    std::string name;
    int64_t heartHp = 0;
    void fields(auto& io) { io.number(id).int16(serverId).text(name).number(heartHp); }
  };
  // Runs from 0 to BOSS_COUNT: since the bosses come one after the other, 1 means that the second
  // is next and 3 that none is left.
  int sign = 0;  // number of defeated bosses
  ServerTime endTime{};
  std::vector<Damage> damages;
  void fields(auto& io) { io.byte(sign).int32(endTime).template list<uint8_t>(damages); }
};
struct SandaAward {
  std::vector<GoodsCount> goods;
  void fields(auto& io) { io.template list<uint8_t>(goods, EACH_AWARD); }
};

struct CopyChoiceRequest {  // a card, a tier of awards or a kind of guard
  int choice = 0;
  void fields(auto& io) { io.byte(choice); }
};

MESSAGE(COPY_TIMEUPDATE, 12044, NoFields, CopyTimeupdate)
MESSAGE(COPY_FINDTREASURE_ENTER, 20076, NoFields, NotSent)
MESSAGE(COPY_FINDTREASURE_INFO, 20077, NoFields, CopyFindtreasureInfo)
MESSAGE(COPY_FINDTREASURE_OPENCARD, 20078, CopyChoiceRequest, CopyFindtreasureOpencard)
MESSAGE(COPY_FINDTREASURE_SAODAND, 20079, NoFields, CopyFindtreasureSaodand)
MESSAGE(COPY_NPCCALL, 20083, CopyChoiceRequest, NotSent)
MESSAGE(COPY_NPCUPDATE, 20087, CopyChoiceRequest, NotSent)
MESSAGE(COPY_TEAM_MATCH, 20091, CopyRequest, CopyTeamMatch)
MESSAGE(COPY_TEAM_QUIT, 20092, NoFields, NotSent)
MESSAGE(COPY_WORLDBOSSVIP, 20093, NoFields, CopyWorldbossvip)
MESSAGE(MINE_SWEEP_INFO, 20201, NoFields, MineSweepInfo)
MESSAGE(MINE_SWEEP_RESULT_INFO, 20202, NotSent, MineSweepResultInfo)
MESSAGE(SANDA_AWARD, 20257, NotSent, SandaAward)
MESSAGE(SANDA_CANEL_MATCH, 20258, NoFields, NotSent)
MESSAGE(SANDA_COPY_INFO, 20259, NoFields, SandaCopyInfo)
MESSAGE(SANDA_MATCHING, 20260, CopyRequest, Unread)

namespace CommonMessageAdder {
inline void findTreasureInfo() { serverSocket().send(MessageType::COPY_FINDTREASURE_INFO); }
// Takes Card::position, not an index into the list of cards: positions start at 1, indexes at 0.
inline bool findTreasureOpenCard(int cardNumber) { return sendPaid(MessageType::COPY_FINDTREASURE_OPENCARD, {cardNumber}); }
// Sends no layer number, so the client does not say which layer it expects.
inline void findTreasureNext() { serverSocket().send(MessageType::COPY_FINDTREASURE_ENTER); }
inline void findTreasureSaoDang() { sendPaid(MessageType::COPY_FINDTREASURE_SAODAND); }
inline void getWorldBossVipInfo() { serverSocket().send(MessageType::COPY_WORLDBOSSVIP); }
inline void sendSanDaMatching(int copyId) { serverSocket().send(MessageType::SANDA_MATCHING, {copyId}); }
inline void sendCancelSanDaMatching() { serverSocket().send(MessageType::SANDA_CANEL_MATCH); }
inline void sendGetSandaCopyInfo() { serverSocket().send(MessageType::SANDA_COPY_INFO); }
}  // namespace CommonMessageAdder

namespace SceneMessageSender {
inline void sendMineSweeperInfo() { serverSocket().send(MessageType::MINE_SWEEP_INFO); }
inline void sendTeamMatch(int copyId) { serverSocket().send(MessageType::COPY_TEAM_MATCH, {copyId}); }
inline void sendTeamQuit() { serverSocket().send(MessageType::COPY_TEAM_QUIT); }
inline void sendCopyNpcHp() { serverSocket().send(MessageType::COPY_NPCHPUPDATE); }
inline void sendCopyTimeUpdate() { serverSocket().send(MessageType::COPY_TIMEUPDATE); }
// The kind of guard fills the same one-byte choice field that carries a card number in the
// treasure hunt.
inline void sendCopyNpcCall(GuardKind::Kind kind) { serverSocket().send(MessageType::COPY_NPCCALL, {kind}); }
inline void sendCopyNpcUpdate(GuardKind::Kind kind) { serverSocket().send(MessageType::COPY_NPCUPDATE, {kind}); }
}  // namespace SceneMessageSender
