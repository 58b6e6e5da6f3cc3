/*
 * Pairs plain records with message numbers and wraps the sending in one-line functions. A record's
 * fields method visits its members in wire order, and the same template serves whatever io object
 * is passed in, so one list of calls fixes the layout. The senders build the request from a braced
 * list, in the order in which its members are declared. They return nothing: an answer comes in
 * separately, as the record that MESSAGE names last.
 */
#pragma once
// Messages about the rankings and goals of a new server, the rewards after a merge of servers, and the new year event.
#include <string>
#include <vector>

#include "engine/services/socket.h"
#include "protocol/message_type.h"
#include "protocol/paid_request.h"

// Asks for a ranking or for a stage: the record is the same, and the message number alone tells
// the two apart. Both answers carry kind too, so an answer can be matched to its question.
struct OpenKindRequest {
  int kind = 0;
  void fields(auto& io) { io.int16(kind); }
};

struct OpenRankInfo {
  int64_t userId = 0;
  int condition = 0, fight = 0;
  std::string nick;
  void fields(auto& io) { io.number(userId).int32(condition).int32(fight).text(nick); }
};

struct OpenRank {
  int kind = 0;
  std::vector<OpenRankInfo> players;
  // The word template is needed because the type of io depends on the caller: without it the <
  // after list would be read as "less than". The type in the brackets is that of the length, not
  // of the elements; lists with uint8_t hold at most 255 entries.
  void fields(auto& io) { io.int16(kind).template list<int32_t>(players); }
};

struct OpenStage {
  int kind = 0, value = 0;
  void fields(auto& io) { io.int16(kind).int16(value); }
};

struct OpenTotalPay {  // how many players have bought gold today
  int people = 0;
  void fields(auto& io) { io.int16(people); }
};

struct CombinedActiveRecord {
  static constexpr int GOLD_PER_REBATE = 1000, GOLD_PER_DRAW = 200, WHEEL_SLOTS = 10, GUILD_TIERS = 3;
  static constexpr int OFFER_DAYS = 5, GUILD_RANKING_DAYS = 3;  // counted from the merge
  // The value is sent as one byte. The names count on from rebate, so the wheel is 2, the guild
  // ranking 3, the gift packs 4 and the merge gift 5; a kind inserted in the middle would renumber
  // those after it.
  enum Kind : int { rebate = 1, wheel, guildRanking, giftPacks, mergeGift };
  int recharge = 0;
  int mergeAward = 0;          // the merge gift: 0 = ready, 1 = claimed, any other value = neither
  int clubAward = 0;           // the tier that the guild may claim
  int clubSign = 0;            // the tier that was claimed
  std::vector<int> hasIdList;  // gift packs that were claimed
  void fields(auto& io) {
    io.int32(recharge).byte(mergeAward).byte(clubAward).byte(clubSign);
    io.template list<uint8_t>(hasIdList, [](auto& each, int& id) { each.byte(id); });
  }
};

struct CombinedActiveRequest {
  CombinedActiveRecord::Kind kind{};
  int step = 0;  // of the rebate or the guild ranking; 0 for the merge gift
  void fields(auto& io) { io.byte(kind).int16(step); }
};

struct XunBaoPick {  // the slot at which the wheel stops
  int slotNumber = 0;
  void fields(auto& io) { io.byte(slotNumber); }
};

struct NewYearScore {
  int score = 0;
  void fields(auto& io) { io.int32(score); }
};

struct NewYearWishInfo {
  struct Prize {
    int position = 0, templateId = 0, count = 0;
    void fields(auto& io) { io.byte(position).int32(templateId).int32(count); }
  };
  std::vector<Prize> offered, wished;
  void fields(auto& io) { io.template list<uint8_t>(offered).template list<uint8_t>(wished); }
};

struct NewYearAwardRequest {
  enum Kind : int { withItem = 1, withGold = 2 };
  Kind kind = withItem;
  void fields(auto& io) { io.byte(kind); }
};

struct NewYearChoiceRequest {
  std::vector<int> positions;
  void fields(auto& io) {
    io.template list<uint8_t>(positions, [](auto& each, int& position) { each.byte(position); });
  }
};

struct OffSale {
  // What remains to be paid, not what is taken off: with 80, goods that usually cost 200 cost 160.
  int percent = 0;  // of the usual price
  void fields(auto& io) { io.byte(percent); }
};

// The first record is what the client sends, the second what it receives. NotSent marks a
// direction that is not used, NoFields a message without content: ACTIVE_OS_TOTAL_PAY goes out
// empty and comes back as OpenTotalPay.
MESSAGE(ACTIVE_OS_RANK, 20006, OpenKindRequest, OpenRank)
MESSAGE(ACTIVE_OS_STAGE, 20007, OpenKindRequest, OpenStage)
MESSAGE(ACTIVE_OS_TOTAL_PAY, 20008, NoFields, OpenTotalPay)
MESSAGE(COMBINEDACTIVE_GET, 20069, CombinedActiveRequest, NotSent)
MESSAGE(COMBINEDACTIVE_INFO, 20070, NotSent, CombinedActiveRecord)
MESSAGE(NEW_YEAR_AWARD, 20209, NewYearAwardRequest, NotSent)
MESSAGE(NEW_YEAR_CHOICE, 20210, NewYearChoiceRequest, NotSent)
MESSAGE(NEW_YEAR_GET_PERCENT, 20211, NoFields, NewYearScore)
MESSAGE(NEW_YEAR_GIVE, 20212, NoFields, NotSent)
MESSAGE(NEW_YEAR_WISH_INFO, 20213, NoFields, NewYearWishInfo)
MESSAGE(ZHUANPAN_XUNBAO_GET, 20379, NoFields, NotSent)
MESSAGE(ZHUANPAN_XUNBAO_INFO, 20380, NotSent, XunBaoPick)
MESSAGE(ZHUANPAN_XUNBAO_PICK, 20381, NoFields, NotSent)
MESSAGE(OFF_SALE, 20437, NotSent, OffSale)

namespace CommonMessageAdder {
inline void sendGetRank(int kind) { serverSocket().send(MessageType::ACTIVE_OS_RANK, {kind}); }
inline void sendGetStage(int kind) { serverSocket().send(MessageType::ACTIVE_OS_STAGE, {kind}); }
inline void sendGetPeople() { serverSocket().send(MessageType::ACTIVE_OS_TOTAL_PAY); }
inline void sendCombinedActiveGet(CombinedActiveRecord::Kind kind, int step) {
  serverSocket().send(MessageType::COMBINEDACTIVE_GET, {kind, step});
}
inline void sendXunBaoPick() { sendPaid(MessageType::ZHUANPAN_XUNBAO_PICK); }
inline void sendXunBaoGet() { serverSocket().send(MessageType::ZHUANPAN_XUNBAO_GET); }
}  // namespace CommonMessageAdder

namespace OperateMessageSender {
inline void newYearGive() { serverSocket().send(MessageType::NEW_YEAR_GIVE); }
inline void newYearPercent() { serverSocket().send(MessageType::NEW_YEAR_GET_PERCENT); }
inline void newYearWishInfo() { serverSocket().send(MessageType::NEW_YEAR_WISH_INFO); }
// NEW_YEAR_AWARD has no answer record of its own, so the third argument names NEW_YEAR_WISH_INFO,
// the message that brings the prizes.
inline void newYearRandomGoods(NewYearAwardRequest::Kind kind) {
  sendPaid(MessageType::NEW_YEAR_AWARD, {kind}, MessageType::NEW_YEAR_WISH_INFO);
}
inline void newYearOK(const std::vector<int>& positions) { serverSocket().send(MessageType::NEW_YEAR_CHOICE, {positions}); }
}  // namespace OperateMessageSender
