/*
 * Describes what the server reports during the timed dungeons and the requests for it. Standings
 * such as AnswerInfo, TbInfo, CampwarInfo and YcdyInfo are sent on request, whereas the closing
 * results AnswerQuit, TbAward and CampwarAward come unasked. Goods are read with EACH_DROP or
 * EACH_AWARD and a reward is chosen with CopyChoiceRequest, all from copies.h, so a change there
 * alters these messages too.
 */
#pragma once
// Messages of the dungeons that open at certain times: the quiz, the treasure dig, the war of three camps and the butterfly hunt.
#include "core/server_time.h"
#include "protocol/copies.h"
#include "protocol/message_type.h"

struct AnswerInfo {
  static constexpr int LEADER_COUNT = 3;
  struct Leader {
    LinkRecord player;
    int amount = 0;
    void fields(auto& io) { io.record(player).int32(amount); }
  };
  std::vector<Leader> leaders;
  int amount = 0, exp = 0, copper = 0;  // the player's own result
  void fields(auto& io) { io.template list<uint8_t>(leaders).int32(amount).int32(exp).int32(copper); }
};

struct AnswerTopic {
  static constexpr int QUESTION_COUNT = 30;
  // With 30 questions, the number of the current one is 31 minus this value: 30 left means the
  // first, 1 left the last.
  int questionsLeft = 0;  // including this one
  int seconds = 0;
  std::string text;
  void fields(auto& io) { io.byte(questionsLeft).byte(seconds).text(text); }
};

struct AnswerResult {
  int isRight = 0;  // above 0 = yes
  void fields(auto& io) { io.byte(isRight); }
};

struct AnswerFailcount {
  int count = 0;
  void fields(auto& io) { io.int16(count); }
};

struct AnswerQuit {
  int exp = 0, copper = 0;
  void fields(auto& io) { io.int32(exp).int32(copper); }
};

struct TbInfo {
  static constexpr int LEADER_COUNT = 5;
  struct Leader {
    int rank = 0;
    std::string name;
    int copper = 0;
    void fields(auto& io) { io.ubyte(rank).text(name).int32(copper); }
  };
  std::vector<Leader> leaders;
  // Sent apart from the leaders, so a player who is not among them still learns the result. The
  // rank is an unsigned byte and cannot exceed 255.
  int rank = 0, copper = 0, exp = 0;  // the player's own result
  void fields(auto& io) { io.template list<uint8_t>(leaders).ubyte(rank).int32(copper).int32(exp); }
};

struct TbRank {
  struct Digger {
    int rank = 0;
    std::string name;
    int count = 0, copper = 0;
    void fields(auto& io) { io.ubyte(rank).text(name).int16(count).int32(copper); }
  };
  std::vector<Digger> diggers;
  void fields(auto& io) { io.template list<uint8_t>(diggers); }
};

struct TbAward {
  int rank = 0, copper = 0, exp = 0;
  std::vector<GoodsCount> goods;
  // The counts have 16 bits here. EACH_DROP would take two bytes too many for each item and
  // misread whatever follows.
  void fields(auto& io) { io.ubyte(rank).int32(copper).int32(exp).template list<uint8_t>(goods, EACH_AWARD); }
};

struct CampwarInfo {
  struct Camp {
    int camp = 0, players = 0, score = 0;
    void fields(auto& io) { io.byte(camp).int32(players).int32(score); }
  };
  // A player's own score has 16 bits, but the score of a camp has 32.
  int selfRank = 0, selfScore = 0;
  std::vector<Camp> camps;
  void fields(auto& io) { io.int16(selfRank).int16(selfScore).template list<int16_t>(camps); }
};

struct YuanGuRankPlayerInfo {
  int camp = 0, rank = 0;
  int64_t userId = 0;
  std::string nick;
  int level = 0, fight = 0, score = 0;
  void fields(auto& io) { io.byte(camp).int16(rank).number(userId).text(nick).int16(level).int32(fight).int16(score); }
};

struct CampwarRank {
  // One list can hold players of several camps; the camp in each row tells them apart.
  std::vector<YuanGuRankPlayerInfo> players;
  void fields(auto& io) { io.template list<int16_t>(players); }
};

struct CampwarAward {
  bool won = false;
  int exp = 0, honour = 0, rank = 0;
  std::vector<GoodsCount> goods;
  // Unlike in TbAward, the number of goods has 16 bits instead of 8. The two layouts look alike
  // but are not interchangeable.
  void fields(auto& io) { io.boolean(won).int32(exp).int32(honour).int16(rank).template list<int16_t>(goods, EACH_AWARD); }
};

struct YcdyInfo {
  // At level 50, the full 1200 points are worth 1200 * 12 * 50 = 720000 experience.
  static constexpr int MAX_SCORE = 1200, EXP_PER_POINT = 12;  // EXP_PER_POINT is multiplied by the hero's level
  struct Catch {
    int monsterId = 0, count = 0;
    void fields(auto& io) { io.int32(monsterId).int16(count); }
  };
  int score = 0;
  std::vector<Catch> catches;
  // A tier has 16 bits here but a single byte in CopyChoiceRequest, so only tiers that fit into a
  // byte can be claimed.
  std::vector<int> claimed;  // tiers whose reward was claimed
  void fields(auto& io) {
    io.int16(score).template list<uint8_t>(catches).template list<uint8_t>(claimed, [](auto& each, int& tier) { each.int16(tier); });
  }
};

struct YcdyCard {
  // Starts as true, so no card is on offer until YCDY_CARD says otherwise.
  bool hadCard = true;  // the player has already drawn a card
  void fields(auto& io) { io.flag(hadCard); }
};

struct YcdyCardAward {
  GoodsCount goods;
  // A single item without a count of entries in front, hence the direct call; its amount has 32
  // bits.
  void fields(auto& io) { EACH_DROP(io, goods); }
};

struct YcdyMonTime {
  ServerTime time{};  // when the next swarm appears
  void fields(auto& io) { io.int32(time); }
};

MESSAGE(ANSWER_FAILCOUNT, 20009, NotSent, AnswerFailcount)
MESSAGE(ANSWER_INFO, 20010, NoFields, AnswerInfo)
MESSAGE(ANSWER_QUIT, 20011, NotSent, AnswerQuit)
MESSAGE(ANSWER_RESULT, 20012, NotSent, AnswerResult)
MESSAGE(ANSWER_TOPIC, 20013, NotSent, AnswerTopic)
MESSAGE(CAMPWAR_AWARD, 20033, NotSent, CampwarAward)
MESSAGE(CAMPWAR_INFO, 20034, NoFields, CampwarInfo)
MESSAGE(CAMPWAR_RANK, 20035, NoFields, CampwarRank)
MESSAGE(TB_AWARD, 20322, NotSent, TbAward)
MESSAGE(TB_INFO, 20323, NoFields, TbInfo)
MESSAGE(TB_RANK, 20324, NoFields, TbRank)
MESSAGE(YCDY_AWARD, 20370, CopyChoiceRequest, Unread)
MESSAGE(YCDY_CARD, 20371, NotSent, YcdyCard)
MESSAGE(YCDY_CARD_AWARD, 20372, NoFields, YcdyCardAward)
MESSAGE(YCDY_INFO, 20373, NoFields, YcdyInfo)
MESSAGE(YCDY_MON_TIME, 20374, NotSent, YcdyMonTime)

namespace SceneMessageSender {
inline void sendAnswerInfo() { serverSocket().send(MessageType::ANSWER_INFO); }
inline void sendTanbaoInfo() { serverSocket().send(MessageType::TB_INFO); }
inline void sendTanbaoRank() { serverSocket().send(MessageType::TB_RANK); }
inline void requestCampWarInfo() { serverSocket().send(MessageType::CAMPWAR_INFO); }
inline void requestCampWarRank() { serverSocket().send(MessageType::CAMPWAR_RANK); }
// Asks with YCDY_CARD_AWARD, whose answer holds the item. YCDY_CARD is never sent by the client;
// it only reports whether a card was drawn.
inline void requestYiChuiCard() { serverSocket().send(MessageType::YCDY_CARD_AWARD); }
}  // namespace SceneMessageSender

namespace CommonMessageAdder {
inline void yichuiInfo() { serverSocket().send(MessageType::YCDY_INFO); }
// awardId is the tier, sent as the choice of a CopyChoiceRequest. The answer is declared Unread,
// so the claimed tiers have to be taken from YcdyInfo.
inline void yichuiGetAward(int awardId) { serverSocket().send(MessageType::YCDY_AWARD, {awardId}); }
}  // namespace CommonMessageAdder
